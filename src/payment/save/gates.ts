import type { CustomFeature } from '#/sale/types';

import { sellingEntry } from './activity';
import type { Kept, Payment, World } from './payment';

const notLogged = (code: 'L00' | 'L01') => `Gagal menyimpan penjualan, silakan coba kembali. [${code}]`;

export class NotSaved extends Error {}
export class GivenUp extends Error {}

/**
 * The cashier's way out of steps that are tried for good: offered after the third failure, or half a minute. Without it one
 * cart that a server can't take would hold up the till for ever.
 */
export function wayOut(world: World) {
  let failures = 0;
  let giveUp = () => {};
  const givenUp = new Promise<never>((_, failed) => {
    giveUp = () => failed(new GivenUp());
  });
  givenUp.catch(() => {});
  const offer = () => world.offerCancel(giveUp);
  let stop = world.later(30_000, offer);
  const unlessGivenUp = <T>(step: Promise<T>): Promise<T> => Promise.race([givenUp, step]);
  return {
    unlessGivenUp,
    /** After a failure: waits for the next try. */
    again: (ms: number): Promise<void> => {
      failures += 1;
      if (failures >= 3) offer();
      return unlessGivenUp(world.wait(ms));
    },
    /** The request goes out: a server at its limit may need a while, but a connection may also have died in silence. */
    sent: () => {
      stop();
      world.offerCancel(undefined);
      stop = world.later(60_000, offer);
    },
    close: () => {
      stop();
      world.offerCancel(undefined);
    },
  };
}
export type WayOut = ReturnType<typeof wayOut>;

/** An empty list means that the server can't tell yet. */
export async function askFeatures({ identitas }: Payment, world: World, exit: WayOut): Promise<CustomFeature[]> {
  for (;;) {
    const features = await exit.unlessGivenUp(world.features(identitas));
    if (features.length) return features;
    await exit.again(5000);
  }
}

/** No sale is sent that isn't in the activity log. */
export async function logSelling(payment: Payment, world: World, exit: WayOut, date: Date): Promise<void> {
  const logged = world.log(sellingEntry(payment, date)).catch((error: Error) => {
    console.log('activity log:', error.message);
    throw new NotSaved(notLogged('L01'));
  });
  const { status } = await exit.unlessGivenUp(logged);
  if (Number(status) !== 1) throw new NotSaved(notLogged('L00'));
}

/** Ends a payment here that the phone no longer keeps: its sale was paid meanwhile, by a code that was shown before, or given up. */
export async function goesOn({ identitas, ts }: Payment, world: World, all = world.kept(identitas)): Promise<void> {
  if (!(await all).some(({ payment }) => payment.ts === ts)) throw new GivenUp();
}

/** Writes down how far a payment has come, if it goes on. It ends with `surely` also when the phone has no room. */
export async function putDown(one: Kept, world: World, surely = true): Promise<void> {
  const { identitas, ts } = one.payment;
  const change = (all: Kept[]) => all.map((other) => (other.payment.ts === ts ? { ...other, ...one } : other));
  await goesOn(one.payment, world, world.kept(identitas, change, surely));
}

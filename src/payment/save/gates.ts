import type { CustomFeature } from '#/sale/types';
import { sellingEntry } from './activity';
import type { Options, Payment, World } from './payment';

const notLogged = (code: 'L00' | 'L01') => `Gagal menyimpan penjualan, silakan coba kembali. [${code}]`;

export class NotSaved extends Error {}
export class GivenUp extends Error {}

/** An empty list means that the server can't tell yet; after the third the cashier may give up. */
export async function askFeatures({ identitas }: Payment, world: World, { offerCancel = () => {} }: Options): Promise<CustomFeature[]> {
  let giveUp = () => {};
  const givenUp = new Promise<never>((_, failed) => {
    giveUp = () => failed(new GivenUp());
  });
  givenUp.catch(() => {});
  try {
    for (let asked = 1; ; asked++) {
      const features = await Promise.race([givenUp, world.features(identitas)]);
      if (features.length) return features;
      if (asked === 3) offerCancel(giveUp);
      await Promise.race([givenUp, world.wait(5000)]);
    }
  } finally {
    offerCancel(undefined);
  }
}

/** No sale is sent that isn't in the activity log. */
export async function logSelling(payment: Payment, world: World, date: Date): Promise<void> {
  const { status } = await world.log(sellingEntry(payment, date)).catch((error: Error) => {
    console.log('activity log:', error.message);
    throw new NotSaved(notLogged('L01'));
  });
  if (Number(status) !== 1) throw new NotSaved(notLogged('L00'));
}

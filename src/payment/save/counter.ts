import type { Identitas } from '#/core/session/identity';
import type { Cancelled, qrisCodes } from '#/payment/qris/codes';
import { createQris, type QrisCode, type QrisOutcome, type QrisWorld, soldItems } from '#/payment/qris/createQris';
import { saleStamp } from '#/sale/saleStamp';
import type { CartLine, Id } from '#/sale/types';

import type { Confirmed, Kept, Payment } from './payment';
import { type SaleOutcome, saveSale } from './saveSale';

/** What the cashier hears of a payment. `earlier`: it isn't the one that she has just confirmed. */
export type News =
  | { kind: 'waiting'; code: QrisCode }
  /** Without its payment, when another phone has made the code. changed: what was changed in the cart since isn't paid. */
  | { kind: 'paid'; code: QrisCode; payment?: Payment; changed: boolean }
  /** Another user of this phone has left these without an end: sold here as well they would be sold twice. */
  | { kind: 'elsewhere'; payments: Payment[] }
  | ({ payment: Payment; earlier: boolean } & (
      | { kind: 'saved'; pjid: Id; faktur: string; changed: boolean }
      | { kind: 'failed'; message: string }
      /** open: it may have been saved. */
      | { kind: 'no-shift' | 'given-up' | 'open' }
    ));

/** The till as the cashier sees it. */
export type Till = {
  /** False once somebody else is signed in. */
  here: () => boolean;
  /** When the sale on the screen began; the till gets another one whenever it is emptied. */
  start: () => number;
  cart: () => readonly CartLine[];
  clear: () => void;
  /** The next sale begins, with an empty cart and the same customer. */
  beginAnew: () => void;
  putBack: (payment: Payment) => void;
  /** Resolves once the cashier can read it. */
  tell: (news: News) => Promise<void>;
  /** Asks whether the sale on the screen is another one than this, which is saved, or may be. */
  isAnother: (payment: Payment, saved: boolean) => Promise<boolean>;
  /** Asks whether the customer has surely not paid this code, which can't be taken back. */
  isUnpaid: (code: QrisCode, message?: string) => Promise<boolean>;
  newStamp: () => string;
};

/** An unpaid sale whose code merely ran out is forgotten after a week. */
const longest = 7 * 24 * 3_600_000;

type Codes = Pick<ReturnType<typeof qrisCodes>, 'watchPayment' | 'cancelQris' | 'findWaitingQris'>;

/** What a customer takes along and pays for it. */
const goods = (cart: readonly CartLine[]) =>
  JSON.stringify(cart.map(({ obatid, sodid, pjjumlah, pjtotal }) => [obatid, sodid, pjjumlah, pjtotal]));

const notSaved = (outcome: SaleOutcome | QrisOutcome) =>
  outcome.kind === 'failed' ? outcome.message : outcome.kind === 'no-shift' ? 'Shift belum dibuka' : 'Pembayaran dibatalkan';

/** What happens to confirmed payments, from "Ya" until the cashier knows the end, whatever she does meanwhile. */
export function counter(user: Pick<Identitas, 'appid' | 'uid'>, world: QrisWorld, till: Till, codes: Codes) {
  const forgotten = ({ ts }: Payment) => ts < saleStamp(new Date(world.now().getTime() - longest));
  const kept = (change?: (all: Kept[]) => Kept[]) => world.kept(user, change);
  /** Puts others in the place of one. */
  const replace = ({ ts }: Payment, by: (one: Kept) => Kept[]) =>
    kept((all) => all.flatMap((one) => (one.payment.ts === ts ? by(one) : [one])));

  /**
   * A sale keeps its time stamp until the server has stored it, so that a try which arrives late can't make a second one. What
   * was stored for a code needs another.
   */
  const stamped = (before: Kept, { kind, payment }: Confirmed): Kept => {
    const { ts } = before.payment;
    if (kind === 'sale' && before.kind === 'sale') return { kind, payment: { ...payment, ts } };
    return { kind, payment: payment.ts === ts ? { ...payment, ts: till.newStamp() } : payment };
  };

  /** The sale is paid. Says whether its cart has been changed since; `cart` is what it became, unless the till shows it. */
  function paidFor(payment: Payment, cart = payment.sale.cart): boolean {
    const onScreen = till.start() === payment.start;
    const now = onScreen ? till.cart() : cart;
    if (onScreen) till.clear();
    return now.length > 0 && goods(now) !== goods(payment.sale.cart);
  }

  /** Forgets what was tried for a sale that is paid, unless the server may have it: of that only the payment `ts` is known. */
  const forget = (start: number, ts?: string) =>
    kept((all) =>
      all.flatMap((one): Kept[] => {
        if (one.payment.start !== start) return [one];
        return one.payment.ts !== ts && (one.request || one.saved) ? [{ ...one, next: undefined, back: undefined }] : [];
      }),
    );

  /** The phone lets a payment go only after its end was told. `cart`: what comes back when the till is empty. */
  async function end(payment: Payment, outcome: SaleOutcome | QrisOutcome, earlier: boolean, cart = payment): Promise<void> {
    if (!till.here()) return;
    if (outcome.kind === 'saved') {
      await till.tell({ ...outcome, payment, earlier, changed: paidFor(payment, cart.sale.cart) });
      await forget(payment.start, payment.ts);
      return;
    }
    if (outcome.kind === 'waiting') {
      await codes.watchPayment(outcome.code);
      return till.tell(outcome);
    }
    if (outcome.kind !== 'open') {
      await replace(payment, ({ kind, saved }) => [{ kind, payment, back: notSaved(outcome), ...(saved && { saved, unwanted: true }) }]);
    }
    if (!till.cart().length) till.putBack(cart);
    await till.tell({ ...outcome, payment, earlier });
  }

  /** Takes back what the server holds unpaid. With a reason its cart returns once the till is empty. */
  const cancel = async ({ payment, saved, code }: Kept, reason?: string): Promise<Cancelled> => {
    const cancelled = await codes.cancelQris({ ...saved!, ...code });
    if (cancelled.kind === 'cancelled') {
      await replace(payment, ({ kind, back = reason, next }) =>
        next ? [{ kind, payment, next }] : back === undefined ? [] : [{ kind, payment, back }],
      );
    }
    return cancelled;
  };

  const cancelAgain = async (one: Kept) => {
    try {
      await cancel(one);
      if (one.code) await codes.watchPayment(one.code);
    } catch (error) {
      console.log('code not cancelled:', (error as Error).message);
    }
  };

  /** The same sale was paid anew. Says whether that payment may go out, now that the one before it is known. */
  async function superseded(one: Kept): Promise<boolean> {
    const { payment, request, saved, code, next } = one;
    if (one.kind === 'sale' && request) {
      const outcome = await saveSale(payment, world, request);
      if (!till.here()) return false;
      if (outcome.kind === 'open') await replace(payment, () => [{ ...one, next: undefined }]);
      if (outcome.kind === 'saved' || outcome.kind === 'open') {
        await end(payment, outcome, true, next!.payment);
        return false;
      }
    }
    const cancelled = saved && (await cancel(one));
    if (code && cancelled && cancelled.kind !== 'cancelled') {
      const unreachable = cancelled.kind === 'unknown' ? `Kode QRIS faktur ${code.pjnofaktur} belum bisa dibatalkan.` : undefined;
      if (!(await till.isUnpaid(code, cancelled.kind === 'refused' ? cancelled.message : unreachable))) {
        await replace(payment, () => [{ ...one, next: undefined }]);
        return false;
      }
    }
    const left: Kept[] = saved && cancelled?.kind !== 'cancelled' ? [{ ...one, next: undefined, unwanted: true }] : [];
    await replace(payment, () => [...left, stamped(one, next!)]);
    return till.here();
  }

  const giveUp = (start: number) =>
    kept((all) =>
      all.flatMap((one): Kept[] => {
        if (one.payment.start !== start) return [one];
        if (one.code) return [{ ...one, emptied: true }];
        return one.back === undefined ? [one] : one.saved ? [{ ...one, back: undefined }] : [];
      }),
    );

  /** How many other sales have waited for one that the server may never be able to take. */
  const heldUp = new Map<string, number>();
  let cancelling: Promise<unknown> = Promise.resolve();
  let running: Promise<void> | undefined;
  /** The till may be left and opened again meanwhile. */
  const once = (run: () => Promise<void>) =>
    (running ??= run().finally(() => {
      running = undefined;
    }));

  /** Brings payments to their end, the oldest first: one that may be on the server is asked for before another is paid. */
  async function work(confirmed?: Payment): Promise<void> {
    const current = await kept((all) => all.filter(({ saved, payment }) => !saved || !forgotten(payment)));
    for (const start of new Set(current.map(({ payment }) => payment.start))) {
      const all = (await kept()).filter(({ payment }) => payment.start === start);
      const now = start === confirmed?.start;
      const cancelled = Promise.all(all.filter(({ unwanted }) => unwanted).map(cancelAgain));
      // nobody waits for the codes of other sales
      if (now) await cancelled;
      else cancelling = Promise.all([cancelling, cancelled]);
      let one = all.find(({ unwanted }) => !unwanted);
      if (one?.next) {
        if (!(await superseded(one))) {
          if (now) return;
          continue;
        }
        one = (await kept()).find(({ payment, unwanted }) => payment.start === start && !unwanted);
      }
      if (!till.here()) return;
      if (one?.code) await codes.watchPayment(one.code);
      if (!one || one.code || one.back !== undefined) continue;
      const { kind, payment, request, saved } = one;
      const another = confirmed !== undefined && !now;
      const held = heldUp.get(payment.ts) ?? 0;
      if (another && (kind === 'qris' || held === 3)) continue;
      if (!now && !request && !saved) {
        // it may be a sale that was typed again: the cashier has to see it before it goes out
        await replace(payment, () => [{ kind, payment, back: 'Aplikasi tertutup sebelum penjualan ini terkirim.' }]);
        continue;
      }
      const outcome = await (kind === 'qris'
        ? createQris(payment, world, { request, saved })
        : saveSale(payment, world, request, another ? 2 : undefined));
      if (!till.here()) return;
      const mayBeSaved = outcome.kind === 'saved' || outcome.kind === 'open';
      if (another && mayBeSaved && !(await till.isAnother(payment, outcome.kind === 'saved'))) {
        // the same sale, typed again
        await forget(confirmed.start);
        if (outcome.kind === 'saved' && till.start() === confirmed.start) till.clear();
        return end(payment, outcome, true, confirmed);
      }
      // the question has said already that it may be saved
      if (another && outcome.kind === 'open') heldUp.set(payment.ts, held + 1);
      else await end(payment, outcome, !now);
      if (!till.here() || now) return;
    }
  }

  /** Writes a payment down before anything else happens. */
  async function take(kind: Kept['kind'], payment: Payment): Promise<void> {
    await running;
    // paid meanwhile, or its user is gone: once more would be twice, or a sale of nothing
    if (till.start() !== payment.start || !payment.sale.cart.length) return;
    const written = kept((all) => {
      const before = all.find((one) => one.payment.start === payment.start && !one.unwanted);
      // what is still to be cancelled doesn't bring its cart back any more
      const others = all
        .filter((one) => one !== before)
        .map((one) => (one.payment.start === payment.start ? { ...one, back: undefined } : one));
      if (!before) return [...others, { kind, payment }];
      return [...others, before.request || before.saved ? { ...before, next: { kind, payment } } : stamped(before, { kind, payment })];
    });
    try {
      await written;
    } catch (error) {
      console.log('payment not written down:', (error as Error).message);
      if (till.here())
        await till.tell({ kind: 'failed', message: '[CH0] Terjadi kesalahan pada proses simpan file', payment, earlier: false });
      return;
    }
    await once(() => work(payment));
  }

  /** A sale that isn't on the server comes back once the till is empty. */
  async function bringBack(): Promise<void> {
    let all = await kept();
    if (!till.here() || till.cart().length) return;
    const start = till.start();
    if (all.some(({ payment }) => payment.start === start)) {
      // whoever takes out the last line has emptied the till
      till.beginAnew();
      all = await giveUp(start);
    }
    const one = all.find(({ back }) => back !== undefined);
    if (!one || !till.here() || till.cart().length) return;
    till.putBack(one.payment);
    await till.tell({ kind: 'failed', message: one.back!, payment: one.payment, earlier: true });
  }

  let taken: { start: number; end: Promise<void> } | undefined;

  return {
    /** The cashier has confirmed a payment. Confirmed again while it is under way, it stays one. */
    pay(kind: Kept['kind'], payment: Payment): Promise<void> {
      if (taken?.start !== payment.start) {
        const end = take(kind, payment).finally(() => (taken = undefined));
        taken = { start: payment.start, end };
      }
      return taken.end;
    },

    /** The till opens: what was left behind is brought to its end. */
    goOn: (): Promise<void> =>
      once(async () => {
        // first: it has to be known before anything is sold here
        const payments = (await world.others(user))
          .filter(
            ({ kind, payment, back, next }) => back === undefined && !forgotten(payment) && (kind === 'sale' || next?.kind === 'sale'),
          )
          .map(({ payment }) => payment);
        if (payments.length) await till.tell({ kind: 'elsewhere', payments });
        await work();
      }),

    /** A code that this phone left waiting is shown again. Nobody has to wait for it. */
    async findCode(): Promise<void> {
      await cancelling;
      const unwanted = (await kept()).flatMap((one) => (one.unwanted && one.code ? one.code.ReferenceId : []));
      const code = await codes.findWaitingQris(unwanted);
      if (code && till.here()) await till.tell({ kind: 'waiting', code });
    },

    bringBack,

    /** The cashier doesn't want the sale on the screen any more. What may be on the server stays. */
    async giveUpSale(): Promise<void> {
      await giveUp(till.start());
      till.clear();
    },

    /** The cashier takes an unpaid code back; its cart is hers again. */
    async takeBack(code: QrisCode): Promise<Cancelled> {
      const one = (await kept()).find((other) => other.code?.ReferenceId === code.ReferenceId);
      if (!one) return codes.cancelQris(code);
      // after a restart its cart isn't in the till any more
      const away = !one.emptied && till.start() !== one.payment.start;
      const cancelled = await cancel(one, away ? 'Kode QRIS dibatalkan.' : undefined);
      if (away && cancelled.kind === 'cancelled') await bringBack();
      return cancelled;
    },

    /** A customer has paid a code, whatever is on the screen. */
    async paid(code: QrisCode): Promise<void> {
      const one = (await kept()).find((other) => other.code?.ReferenceId === code.ReferenceId);
      if (!till.here()) throw new Error('its user was signed out');
      await till.tell({ kind: 'paid', code, payment: one?.payment, changed: one !== undefined && paidFor(one.payment) });
      if (!one) return;
      world.sold(soldItems(one.payment.sale.cart), one.payment.identitas);
      await forget(one.payment.start, one.payment.ts);
    },
  };
}

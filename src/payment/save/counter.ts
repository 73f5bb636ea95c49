import { readAmount } from '#/core/format/numbers';
import type { Identitas } from '#/core/session/identity';
import type { Cancelled, qrisCodes } from '#/payment/qris/codes';
import { createQris, type QrisCode, type QrisOutcome, type QrisWorld, soldItems } from '#/payment/qris/createQris';
import type { CartLine, Id, Invoice } from '#/sale/types';

import * as after from './kept';
import { isForgotten, isSale, mayExist } from './kept';
import { type Changed, type Confirmed, type Kept, type Payment, paymentTotals } from './payment';
import { type SaleOutcome, saveSale } from './saveSale';

/** What the cashier hears of a payment. `earlier`: it isn't the one that she has just confirmed. `last`: what she has confirmed since. */
export type News =
  | { kind: 'waiting'; code: QrisCode }
  /** A code that couldn't be cancelled at first: nobody can pay it any more. */
  | { kind: 'cancelled'; code: QrisCode }
  /** Without its payment, when another phone has made the code. `others`: codes of the same sale, which nobody is to pay as well. */
  | { kind: 'paid'; code: QrisCode; payment?: Payment; changed?: Changed; last?: Payment; others?: QrisCode[] }
  /** Another user of this phone has left these without an end: sold here as well they would be sold twice. */
  | { kind: 'elsewhere'; payments: Payment[] }
  | ({ payment: Payment; earlier: boolean } & (
      | { kind: 'saved'; pjid: Id; faktur: string; changed?: Changed; last?: Payment }
      | { kind: 'failed'; message: string }
      /** open: it may have been saved. */
      | { kind: 'no-shift' | 'given-up' | 'open' }
    ));

/** A sale is paid. */
export type PaidNews = Extract<News, { kind: 'saved' | 'paid' }>;

/** The till as the cashier sees it. */
export type Till = {
  /** False once somebody else is signed in. */
  here: () => boolean;
  /** When the sale on the screen began; the till gets another one whenever it is emptied. */
  start: () => number;
  cart: () => readonly CartLine[];
  /** Nobody is being served, nothing is looked up for the next sale, and no receipt lies over it. */
  isFree: () => boolean;
  clear: () => void;
  /** The next sale begins, with an empty cart and the same customer. */
  beginAnew: () => void;
  putBack: (payment: Payment) => void;
  /** Resolves once the cashier can read it. */
  tell: (news: News) => Promise<void>;
  /** Asks whether the sale on the screen is another one than this, which is saved, or may be, or whose code waits. */
  isAnother: (payment: Payment, is: 'saved' | 'open' | 'unpaid') => Promise<boolean>;
  /** Asks whether the customer has bought this sale after all, which may be saved and is given up. */
  isSold: (payment: Payment) => Promise<boolean>;
  /** The cashier waits for the end of an earlier sale, and sells nothing meanwhile. */
  waitFor: (end: Promise<void>) => Promise<void>;
  /** Names what users have left who are no longer signed in here. Says whether somebody has looked up what became of it. */
  isChecked: (payments: Payment[]) => Promise<boolean>;
  /** Asks whether the customer has surely not paid this code, which can't be taken back. */
  isUnpaid: (code: QrisCode, message?: string) => Promise<boolean>;
  newStamp: () => string;
};

type Codes = Pick<ReturnType<typeof qrisCodes>, 'watchPayment' | 'cancelQris' | 'findWaitingQris' | 'isKnown' | 'mayBePaid'>;

/** What a customer takes along, and pays for it, in whatever order it was scanned. */
const goods = (cart: readonly CartLine[], priced = true) =>
  cart
    .map(({ obatid, sodid, pjjumlah, pjtotal }) => [obatid, sodid, pjjumlah, priced && pjtotal].join())
    .sort()
    .join('\n');

/** What it comes to, how it is paid, and who has to do with it. */
const terms = (payment: Payment) => {
  const { pjjenis, durasihari, bankid, pjket, pjfakturpajak, ...amounts } = payment.fakturdetail;
  const { detail, sales } = payment.sale;
  const money = [amounts.pjdp, amounts.pjkartu, amounts.jmltunai, pjjenis === 'tunai' && amounts.pjtunai].map(readAmount);
  const people = [detail.pasid, detail.dokid, sales.user_id];
  return [paymentTotals(payment).total, pjjenis, durasihari, bankid, pjket, pjfakturpajak, ...money, ...people].join('\n');
};

/** Another payment of the same sale. */
const isBeside = ({ start, ts }: Payment, { payment }: Kept) => payment.start === start && payment.ts !== ts;

const notSaved = (outcome: SaleOutcome | QrisOutcome) =>
  outcome.kind === 'failed' ? outcome.message : outcome.kind === 'no-shift' ? 'Shift belum dibuka' : 'Pembayaran dibatalkan';

const notCancelled = ({ pjnofaktur }: QrisCode) => `Kode QRIS faktur ${pjnofaktur} belum bisa dibatalkan.`;

/** What happens to confirmed payments, from "Ya" until the cashier knows the end, whatever she does meanwhile. */
export function counter(user: Pick<Identitas, 'appid' | 'uid'>, world: QrisWorld, till: Till, codes: Codes) {
  const kept = (change?: (all: Kept[]) => Kept[], surely?: boolean) => world.kept(user, change, surely);
  /** Puts others in the place of one, whoever of this phone's users has it. */
  const replace = ({ ts, identitas }: Payment, by: (one: Kept) => Kept[]) =>
    world.kept(identitas, (all) => all.flatMap((one) => (one.payment.ts === ts ? by(one) : [one])));
  /** A code is shown to every user of the phone that made it. */
  const withCodes = async () => [...(await kept()), ...(await world.others(user))].filter(({ code }) => code);
  const madeFor = async ({ ReferenceId }: QrisCode) => (await withCodes()).find(({ code }) => code!.ReferenceId === ReferenceId);

  /** What is being paid. `last`: what the cashier has confirmed since, which may not be written down yet. */
  let taken: { start: number; end: Promise<void>; last?: Confirmed } | undefined;

  const lastOf = ({ payment, next }: Kept) => ((taken?.start === payment.start && taken.last) || next)?.payment;
  /** What was changed after this payment. The till knows the cart best, then what was confirmed last. */
  const changedSince = (one: Kept): Changed | undefined => {
    const { payment, changed } = one;
    if (changed === 'twice') return changed;
    const last = lastOf(one);
    const now = till.start() === payment.start ? till.cart() : last?.sale.cart;
    const isOther = (priced: boolean) => Boolean(now?.length) && goods(now!, priced) !== goods(payment.sale.cart, priced);
    if (now ? isOther(false) : changed === 'cart') return 'cart';
    return isOther(true) || (last ? terms(last) !== terms(payment) : changed === 'payment') ? 'payment' : undefined;
  };

  /** Sales whose payment is known here. Another try of one may still be ending. */
  const paidSales = new Set<number>();
  let lastPaid: PaidNews | undefined;
  /** For whoever has confirmed something else since. */
  const tellUnsaved = ({ changed = 'payment', ...paid }: PaidNews, last: Payment) => till.tell({ ...paid, changed, last });
  /** Gives a cart back to an empty till. Says whether it is there. */
  function putBack(payment: Payment): boolean {
    const free = till.here() && !till.cart().length && !paidSales.has(payment.start);
    if (free) till.putBack(payment);
    return free;
  }

  /** A sale is paid. The phone lets it go only after that was told, with all that the cashier has to know. */
  async function tellPaid(one: Kept, news: (changed?: Changed) => PaidNews): Promise<void> {
    const { payment } = one;
    paidSales.add(payment.start);
    const change = (paid?: (now: Kept) => Kept[]) => world.kept(payment.identitas, (all) => after.salePaid(all, payment, paid));
    let changed = changedSince(one);
    const last = lastOf(one);
    lastPaid = { ...news(changed), last };
    if (till.start() === payment.start) till.clear();
    // for an app that closes before the cashier has read it
    const left = await change((now) => {
      if (now.changed === 'twice') changed = 'twice';
      return [{ ...now, next: undefined, changed, emptied: true }];
    });
    const paid = (lastPaid = { ...news(changed), last });
    const others = left.filter((other) => other.unwanted && other.saved && isBeside(payment, other));
    others.forEach((other) => void cancelAgain(other));
    await till.tell(paid.kind === 'paid' ? { ...paid, others: others.flatMap(({ code }) => code ?? []) } : paid);
    await change();
  }

  /** Tells the end of a payment, unless its sale was paid meanwhile by another. */
  async function end({ payment: confirmed }: Kept, outcome: SaleOutcome | QrisOutcome, earlier: boolean): Promise<void> {
    if (!till.here()) return;
    const one = (await kept()).find(({ payment }) => payment.ts === confirmed.ts);
    if (!one) {
      // a code of the same sale was paid while this was on its way: that both may be saved was told with it
      if (outcome.kind === 'saved' && paidSales.has(confirmed.start)) await till.tell({ ...outcome, payment: confirmed, earlier });
      return;
    }
    const { payment, next } = one;
    if (outcome.kind === 'saved') return tellPaid(one, (changed) => ({ ...outcome, payment, earlier, changed }));
    if (outcome.kind === 'waiting') {
      if (one.unwanted) return void (await cancelAgain(one));
      await codes.watchPayment(outcome.code);
      return till.tell(outcome);
    }
    let wanted = false;
    await replace(payment, (now) => {
      wanted = !now.emptied;
      return outcome.kind === 'open' ? after.unanswered(now, changedSince(now)) : after.notSaved(now, notSaved(outcome));
    });
    // its sale may have been paid while that was written down
    wanted &&= !paidSales.has(payment.start);
    // what was scanned for the next customer may be on its way: it comes back, and is told, once the till is free
    if (wanted && earlier && !till.cart().length && !till.isFree()) return;
    if (wanted) putBack((next ?? one).payment);
    if (wanted || outcome.kind === 'open') await till.tell({ ...outcome, payment, earlier });
  }

  /** Takes back what the server holds unpaid. With a reason its cart returns once the till is empty. */
  const cancel = async ({ payment, saved, code }: Kept, reason?: string): Promise<Cancelled> => {
    const cancelled = await codes.cancelQris({ ...saved!, ...code });
    if (cancelled.kind === 'cancelled') await replace(payment, (now) => after.cancelled(now, reason));
    if (cancelled.kind === 'unknown' && code) cancelLater(code);
    return cancelled;
  };

  const waiting = new Set<string>();
  /** Once the network is back, somebody could still pay it. */
  function cancelLater(code: QrisCode): void {
    const { ReferenceId } = code;
    if (waiting.has(ReferenceId)) return;
    waiting.add(ReferenceId);
    const again = async () => {
      waiting.delete(ReferenceId);
      const one = await madeFor(code);
      if (!one || !till.here()) return;
      // the cashier is being asked about it
      if (one.next) cancelLater(code);
      else if ((await takeBack(code)).kind === 'cancelled') await till.tell({ kind: 'cancelled', code });
    };
    world.later(10_000, () => void again().catch((error: Error) => console.log('code not cancelled:', error.message)));
  }

  /** Gives what the server says when it is paid: its receipt opens as soon as the gateway tells. */
  const cancelAgain = async (one: Kept): Promise<string | undefined> => {
    try {
      const cancelled = await cancel(one);
      const paid = cancelled.kind === 'refused' && cancelled.paid;
      if (paid) paidSales.add(one.payment.start);
      if (one.code) await codes.watchPayment(one.code);
      return paid ? cancelled.message : undefined;
    } catch (error) {
      console.log('code not cancelled:', (error as Error).message);
      return undefined;
    }
  };

  /**
   * Tells what became of an earlier payment. Says whether the one that was confirmed since may still go out: it may be the
   * same sale, typed again.
   */
  async function endEarlier(one: Kept, outcome: SaleOutcome | QrisOutcome, confirmed?: Confirmed): Promise<boolean> {
    const { payment } = one;
    if (confirmed && (outcome.kind === 'saved' || outcome.kind === 'open')) {
      const { start } = confirmed.payment;
      if (!(await till.isAnother(payment, outcome.kind))) {
        // from now on they are one sale: nobody is asked again
        const same = { ...confirmed.payment, start: payment.start };
        await kept((all) => after.typedAgain(all, payment, start, { ...confirmed, payment: same }));
        if (till.start() === start) till.putBack(same);
        await end(one, outcome, true);
        return false;
      }
      // the question has said already that it may be saved
      if (outcome.kind === 'open') {
        heldUp.set(payment.ts, (heldUp.get(payment.ts) ?? 0) + 1);
        return till.here();
      }
    }
    await end(one, outcome, true);
    return till.here();
  }

  /** The same sale was paid anew. Says whether that payment may go out, now that the one before isn't on the server. */
  async function superseded(one: Kept): Promise<boolean> {
    const { payment, saved, code } = one;
    const cancelled = saved && (await cancel(one));
    if (code && cancelled && cancelled.kind !== 'cancelled') {
      if (cancelled.kind === 'refused' && cancelled.paid) {
        await codes.watchPayment(code);
        await till.tell({ kind: 'failed', message: cancelled.message, payment, earlier: false });
        return false;
      }
      const unreachable = cancelled.kind === 'unknown' ? notCancelled(code) : undefined;
      if (!(await till.isUnpaid(code, cancelled.kind === 'refused' ? cancelled.message : unreachable))) {
        await replace(payment, (now) => [{ ...now, next: undefined }]);
        return false;
      }
      // during the question
      if (paidSales.has(payment.start)) return false;
    }
    await replace(payment, () => after.superseded(one, Boolean(saved) && cancelled?.kind !== 'cancelled', till.newStamp));
    return till.here();
  }

  /**
   * The cashier empties the till: `clear` does, before she is asked anything, since what is scanned meanwhile is the next customer's. What
   * may be on the server stays, unless nobody buys it: asked for again, a sale that isn't there would be made.
   */
  async function giveUp(start: number, clear = () => {}): Promise<void> {
    const written = kept((all) => after.tillEmptied(all, start));
    clear();
    const left = await written;
    const open = left.find(({ kind, payment }) => kind === 'sale' && payment.start === start);
    if (!open) return;
    // it may never have got there, and the customer is about to leave with the goods
    if (await till.isSold(open.payment)) {
      const ended = inTurn(async () => void (await bringOn(start)));
      // it goes on when its user is back
      return till.waitFor(ended.catch((error: Error) => console.log('sale not ended:', error.message)));
    }
    await replace(open.payment, () => []);
    // refused during the question, it has come back
    if (till.start() === start) till.clear();
  }

  /** How many other sales have waited for one that the server may never be able to take. */
  const heldUp = new Map<string, number>();
  let cancelling: Promise<unknown> = Promise.resolve();
  let running: Promise<void> | undefined;
  /** The till may be left and opened again meanwhile. */
  const once = (run: () => Promise<void>) =>
    (running ??= run().finally(() => {
      running = undefined;
    }));
  const inTurn = async (run: () => Promise<void>) => {
    while (running) await running;
    await once(run);
  };

  /** `another` sale waits for this one. */
  const ask = ({ payment, request }: Kept, another?: Confirmed) => saveSale(payment, world, request, another ? 2 : undefined);

  /** Sends a payment, or asks what became of it, unless it waits for its customer or for the cashier. Gives what `bringOn` gives. */
  async function send(one: Kept, now: boolean, another?: Confirmed): Promise<boolean> {
    if (!till.here()) return false;
    const { kind, payment, code, qris, back } = one;
    // the app may have closed before anybody could see it
    if (code && (!qris || (await codes.isKnown(code)))) {
      await codes.watchPayment(code);
      return true;
    }
    if (back !== undefined) return true;
    if (!now && !mayExist(one)) {
      // it may be a sale that was typed again: the cashier has to see it before it goes out
      await replace(payment, () => [{ kind, payment, back: 'Aplikasi tertutup sebelum penjualan ini terkirim.' }]);
      return true;
    }
    const outcome = await (kind === 'qris' ? createQris(payment, world, one) : ask(one, another));
    if (!now) return till.here() && endEarlier(one, outcome, another);
    await end(one, outcome, false);
    return false;
  }

  /** Brings the payments of one sale on. Says whether other sales are to be looked at as well. */
  async function bringOn(start: number, confirmed?: Confirmed): Promise<boolean> {
    const find = async () => (await kept()).filter(({ payment }) => payment.start === start);
    const all = await find();
    const one = all.find(({ unwanted }) => !unwanted);
    const now = start === confirmed?.payment.start;
    const another = now ? undefined : confirmed;

    const cancelled = Promise.all(all.filter(({ unwanted }) => unwanted).map(cancelAgain));
    cancelling = Promise.all([cancelling, cancelled]);
    // nobody waits for the codes of other sales; but once one of them is paid, what was tried instead must not be saved as well
    if (now || one?.request) await cancelled;
    if (paidSales.has(start)) {
      const message = now ? (await cancelled).find(Boolean) : undefined;
      // unless its receipt has opened by now
      if (message && till.start() === start) await till.tell({ kind: 'failed', message, payment: confirmed!.payment, earlier: false });
      return !now;
    }
    if (!till.here()) return false;
    if (!one) return true;

    // the next customer doesn't wait for a code, nor for a sale that the server may never be able to take
    if (another && (one.kind === 'qris' || heldUp.get(one.payment.ts) === 3)) {
      if (one.code) await codes.watchPayment(one.code);
      return true;
    }
    if (!one.next) return send(one, now, another);

    // the payment before comes first
    const before = one.kind === 'sale' && one.request ? await ask(one, another) : undefined;
    if (!till.here()) return false;
    if (before?.kind === 'saved' || before?.kind === 'open') return (await endEarlier(one, before, another)) && !now;
    if (!(await superseded(one))) return !now;
    const next = (await find()).find(({ unwanted }) => !unwanted);
    return next ? send(next, now, another) : till.here();
  }

  /** Brings payments to their end, the oldest first: one that may be on the server is asked for before another is paid. */
  async function work(confirmed?: Confirmed): Promise<void> {
    const current = await kept((all) => after.tidied(all, world.now()));
    for (const start of new Set(current.map(({ payment }) => payment.start))) if (!(await bringOn(start, confirmed))) return;
  }

  /** The day on which the cashier has heard of them: named whenever the till opens, nobody would read them any more. */
  const named = new Map<string, string>();
  /** What other users of this phone have left without an end. */
  async function leftByOthers(): Promise<Payment[]> {
    const unfinished = (await world.others(user)).filter(
      ({ payment, back, unwanted }) => back === undefined && !unwanted && !isForgotten(payment, world.now()),
    );
    const open = await Promise.all(unfinished.map((one) => isSale(one) || (one.code && codes.mayBePaid(one.code))));
    return unfinished.filter((_, at) => open[at]).map(({ payment }) => payment);
  }

  /**
   * Their users may never come back to finish them. Somebody else has to look them up, and sells again what isn't there: from then on
   * nothing of them goes out any more.
   */
  async function letGo(payments: Payment[]): Promise<void> {
    if (!payments.length || !(await till.isChecked(payments))) return;
    for (const { identitas, start } of payments) {
      const left = await world.kept(identitas, (all) => after.salePaid(all, { start }));
      left.filter(({ payment, unwanted }) => unwanted && payment.start === start).forEach((one) => void cancelAgain(one));
    }
  }

  let finding: Promise<void> | undefined;
  async function findCode(): Promise<void> {
    await cancelling;
    // also by the phone's next user
    for (const { takenBack, code, payment } of await withCodes()) {
      if (!takenBack) continue;
      const wasHere = till.start() === payment.start;
      const { kind } = await takeBack(code!);
      if (kind === 'cancelled' || wasHere || till.start() !== payment.start) continue;
      // it may be paid: nobody knows that its sale isn't saved
      const message = `${notCancelled(code!)} Periksa apakah pelanggan sudah membayar.`;
      await till.tell({ kind: 'failed', message, payment, earlier: false });
    }
    for (;;) {
      const unwanted = (await withCodes()).flatMap((one) => (one.unwanted || one.takenBack ? one.code!.ReferenceId : []));
      const code = await codes.findWaitingQris(unwanted);
      if (!code || !till.here()) return;
      // whoever is being served by now isn't to pay the code of another sale
      if (till.isFree() || till.start() === (await madeFor(code))?.payment.start) return till.tell({ kind: 'waiting', code });
      while (till.here() && !till.isFree()) await world.wait(1000);
    }
  }

  /** Codes of other sales with the same goods as one that was paid since. */
  const otherSales = new Set<string>();
  /**
   * A code may still be on its way to the screen after the app has closed, and its sale typed again meanwhile. That one goes on
   * then: its customer isn't to pay both.
   */
  async function sameSale(payment: Payment): Promise<Payment> {
    const isTyped = (one: Kept) =>
      one.kind === 'qris' && mayExist(one) && !one.emptied && !one.unwanted && goods(one.payment.sale.cart) === goods(payment.sale.cart);
    const before = (await kept()).find((one) => isTyped(one) && !otherSales.has(one.payment.ts))?.payment;
    if (!before || before.start === payment.start) return payment;
    if (await till.isAnother(before, 'unpaid')) {
      otherSales.add(before.ts);
      return payment;
    }
    const same = { ...payment, start: before.start };
    if (till.start() === payment.start) till.putBack(same);
    return same;
  }

  /** Writes a payment down before anything else happens. */
  async function take(kind: Kept['kind'], confirmed: Payment): Promise<void> {
    if (!confirmed.sale.cart.length) {
      // the sale was paid during the last question: its receipt may have opened, and gone, below that
      const handed = ({ pjjenis, pjtunai }: Invoice) => `${pjjenis} ${readAmount(pjtunai)}`;
      const isOther = !lastPaid?.payment || handed(lastPaid.payment.fakturdetail) !== handed(confirmed.fakturdetail);
      if (till.here() && lastPaid) void (isOther ? tellUnsaved(lastPaid, confirmed) : till.tell(lastPaid));
      return;
    }
    await running;
    const payment = await sameSale(confirmed);
    // paid meanwhile, or its user is gone: once more would be twice
    if (till.start() !== payment.start) return;
    const written = kept((all) => after.confirmed(all, { kind, payment }, till.newStamp), true);
    try {
      await written;
    } catch (error) {
      console.log('payment not written down:', (error as Error).message);
      if (till.here())
        await till.tell({ kind: 'failed', message: '[CH0] Terjadi kesalahan pada proses simpan file', payment, earlier: false });
      return;
    }
    await inTurn(() => work({ kind, payment }));
  }

  /** A sale that isn't on the server comes back once the till is empty. */
  async function bringBack(): Promise<void> {
    let all = await kept();
    if (!till.here() || !till.isFree()) return;
    const start = till.start();
    if (all.some(({ payment }) => payment.start === start)) {
      // whoever takes out the last line has emptied the till
      till.beginAnew();
      await giveUp(start);
      // something may have been scanned during the question
      if (!till.isFree()) return;
      all = await kept();
    }
    const one = all.find(({ back }) => back !== undefined);
    if (!one) return;
    // one of its codes may turn out to be paid
    if (all.some((other) => other.unwanted && isBeside(one.payment, other))) await cancelling;
    if (till.isFree() && putBack(one.payment)) await till.tell({ kind: 'failed', message: one.back!, payment: one.payment, earlier: true });
  }

  /** The cashier takes an unpaid code back; its cart is hers again. */
  async function takeBack(code: QrisCode): Promise<Cancelled> {
    const one = await madeFor(code);
    if (!one) return codes.cancelQris(code);
    // after a restart its cart isn't in the till any more
    const away = !one.emptied && !one.unwanted && till.start() !== one.payment.start;
    const cancelled = await cancel(one, away ? 'Kode QRIS dibatalkan.' : undefined);
    if (cancelled.kind === 'unknown')
      await replace(one.payment, (now) => [{ ...now, takenBack: true, unwanted: now.unwanted ?? now.emptied }]);
    if (!away) return cancelled;
    if (cancelled.kind === 'cancelled') await bringBack();
    // typed again it would be another sale: nobody would ask whether the code was paid
    const now = (await kept()).find(({ payment }) => payment.ts === one.payment.ts);
    if (now && !now.emptied) putBack(now.payment);
    return cancelled;
  }

  return {
    /** The cashier has confirmed a payment. Confirmed again while it is under way, it stays one; she hears if that was another way to pay. */
    pay(kind: Kept['kind'], payment: Payment): Promise<void> {
      if (taken?.start !== payment.start) {
        const end = take(kind, payment).finally(() => (taken = undefined));
        taken = { start: payment.start, end };
      } else {
        const last = { kind, payment };
        taken.last = last;
        // its end is being told already
        const paid = lastPaid?.payment;
        if (paid?.start === payment.start && terms(paid) !== terms(payment)) void tellUnsaved(lastPaid!, payment);
        void kept((all) => after.confirmedAgain(all, last));
      }
      return taken.end;
    },

    /** The till opens: what was left behind is brought to its end. */
    goOn: (): Promise<void> =>
      once(async () => {
        // first: it has to be known before anything is sold here
        const today = world.now().toDateString();
        const payments = (await leftByOthers()).filter(({ ts }) => named.get(ts) !== today);
        payments.forEach(({ ts }) => named.set(ts, today));
        const known = await Promise.all(payments.map(({ identitas }) => world.hasAccount(identitas)));
        const theirs = payments.filter((_, at) => known[at]);
        if (theirs.length) await till.tell({ kind: 'elsewhere', payments: theirs });
        await Promise.all([letGo(payments.filter((_, at) => !known[at])), work()]);
      }),

    /** The user's shift is about to end: what still waits belongs to it. */
    finish: (): Promise<void> => inTurn(() => work()),

    /** A code that this phone left waiting is shown again. Nobody has to wait for it. */
    findCode: () => (finding ??= findCode().finally(() => (finding = undefined))),

    bringBack,

    /** The cashier doesn't want the sale on the screen any more. */
    giveUpSale: (): Promise<void> => giveUp(till.start(), till.clear),

    takeBack,

    /** A customer has paid a code, whatever is on the screen. */
    async paid(code: QrisCode): Promise<void> {
      const one = await madeFor(code);
      if (!till.here()) throw new Error('its user was signed out');
      if (!one) return till.tell({ kind: 'paid', code });
      const { payment } = one;
      world.sold(soldItems(payment.sale.cart), payment.identitas);
      // another way to pay, which goes no further now
      const unsent = (await world.kept(payment.identitas)).find(
        (other) => !mayExist(other) && other.back === undefined && isBeside(payment, other),
      );
      await tellPaid({ ...one, next: one.next ?? unsent }, (changed) => ({ kind: 'paid', code, payment, changed }));
    },
  };
}

import { saleStamp } from '#/sale/saleStamp';

import type { Changed, Confirmed, Kept, Payment } from './payment';

// What the phone keeps of payments, after each thing that can happen to them. `counter.ts` knows when it happens.

/** An unpaid sale whose code merely ran out is forgotten after a week. */
const longest = 7 * 24 * 3_600_000;
/** And the oldest when there are more: a phone can't read a list of two megabytes again. */
const most = 100;

/** Whether the server may have it. */
export const mayExist = ({ request, saved }: Kept) => Boolean(request || saved);

/** Whether money may have been taken for it. Whoever pays a code pays a sale that the server has. */
export const isSale = ({ kind, next }: Kept) => kind === 'sale' || next?.kind === 'sale';

export const isForgotten = ({ ts }: Payment, now: Date) => ts < saleStamp(new Date(now.getTime() - longest));

/**
 * A sale keeps its time stamp until the server has stored it, so that a try which arrives late can't make a second one. What
 * was stored for a code needs another.
 */
function inPlaceOf(before: Kept, { kind, payment }: Confirmed, newStamp: () => string): Kept {
  const { ts } = before.payment;
  if (kind === 'sale' && before.kind === 'sale') return { kind, payment: { ...payment, ts } };
  return { kind, payment: payment.ts === ts ? { ...payment, ts: newStamp() } : payment };
}

/** Before payments are brought on: what is over by now is let go. */
export function tidied(all: Kept[], now: Date): Kept[] {
  const unpaid = all.filter(({ saved, payment, next }) => saved && (next || !isForgotten(payment, now))).slice(-most);
  return all.filter((one) => (one.saved ? unpaid.includes(one) : !one.unwanted));
}

/** The cashier has confirmed a payment. It waits as `next` while the server may have an earlier one of the same sale. */
export function confirmed(all: Kept[], { kind, payment }: Confirmed, newStamp: () => string): Kept[] {
  const before = all.find((one) => one.payment.start === payment.start && !one.unwanted);
  // what is still to be cancelled doesn't bring its cart back any more
  const others = all
    .filter((one) => one !== before)
    .map((one) => (one.payment.start === payment.start ? { ...one, back: undefined } : one));
  if (!before) return [...others, { kind, payment }];
  return [...others, mayExist(before) ? { ...before, next: { kind, payment } } : inPlaceOf(before, { kind, payment }, newStamp)];
}

/** She has confirmed it once more while it is on its way. */
export const confirmedAgain = (all: Kept[], next: Confirmed): Kept[] =>
  all.map((one) => (one.kind === 'sale' && one.payment.start === next.payment.start && one.back === undefined ? { ...one, next } : one));

/** Whether the server may have a payment of this sale that nobody can take back, beside this one. */
const mayBeTwice = (all: Kept[], { start, ts }: { start: number; ts?: string }) =>
  all.some(({ kind, payment, request }) => kind === 'sale' && request && payment.start === start && payment.ts !== ts);

/** She says that the sale that began at `start`, and is paid by `next`, is an earlier one, typed again. */
export const typedAgain = (all: Kept[], earlier: Payment, start: number, next: Confirmed): Kept[] =>
  salePaid(all, { start }).map((one) =>
    one.payment.ts === earlier.ts ? { ...one, next, ...(mayBeTwice(all, { start }) && { changed: 'twice' }) } : one,
  );

/** She has emptied the till. What may be on the server stays. */
export const tillEmptied = (all: Kept[], start: number): Kept[] =>
  all.flatMap((one): Kept[] => {
    if (one.payment.start !== start) return [one];
    if (one.code) return [{ ...one, back: undefined, emptied: true, unwanted: one.unwanted ?? one.takenBack }];
    return one.back === undefined ? [one] : one.saved ? [{ ...one, back: undefined }] : [];
  });

/**
 * A sale is paid: what else was tried for it goes, and no cart of it is wanted back. Only its unpaid codes stay, to be cancelled: asked
 * for again, cash that the server doesn't have would be saved now. `paid` says what stays of the payment `ts`.
 */
export const salePaid = (all: Kept[], { start, ts }: { start: number; ts?: string }, paid: (one: Kept) => Kept[] = () => []): Kept[] =>
  all.flatMap((one): Kept[] => {
    if (one.payment.start !== start) return [one];
    if (one.payment.ts === ts) return paid(mayBeTwice(all, one.payment) ? { ...one, changed: 'twice' } : one);
    if (one.kind === 'sale' || !mayExist(one)) return [];
    return [{ ...one, next: undefined, back: undefined, emptied: true, unwanted: true, changed: 'twice' }];
  });

// what comes in the place of one payment

/** Nobody has answered usefully. */
export const unanswered = (one: Kept, changed?: Changed): Kept[] => [{ ...one, next: undefined, changed }];

/** The server doesn't have it, or only unpaid: then that is to be cancelled. Its cart is the cashier's again, unless she has emptied the till. */
export function notSaved({ kind, payment, saved, code, emptied }: Kept, back: string): Kept[] {
  const left = saved && { saved, code, unwanted: true as const };
  if (!emptied) return [{ kind, payment, back, ...left }];
  return left ? [{ kind, payment, ...left }] : [];
}

/** The server has cancelled it. With a reason its cart returns once the till is empty. */
export const cancelled = ({ kind, payment, next, back }: Kept, reason?: string): Kept[] => {
  if (next) return [{ kind, payment, next }];
  return (back ?? reason) === undefined ? [] : [{ kind, payment, back: back ?? reason }];
};

/** Its `next` may go out. `uncancelled`: the server still holds this one, unpaid. */
export const superseded = (one: Kept, uncancelled: boolean, newStamp: () => string): Kept[] => [
  ...(uncancelled ? [{ ...one, next: undefined, unwanted: true as const }] : []),
  inPlaceOf(one, one.next!, newStamp),
];

import { createQris, type QrisOutcome, type QrisWorld } from '#/payment/qris/createQris';
import type { Options, Unfinished } from '#/payment/save/payment';
import { type SaleOutcome, saveSale } from '#/payment/save/saveSale';

/** Goes on with a payment that was being saved when the app closed. The server tells whether it has the sale already. */
export const resume = ({ kind, payment, request, saved }: Unfinished, world: QrisWorld, options: Options = {}): Promise<SaleOutcome | QrisOutcome> =>
  kind === 'qris' ? createQris(payment, world, { ...options, request, saved }) : saveSale(payment, world, { ...options, request });

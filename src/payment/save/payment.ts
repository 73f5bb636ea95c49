import type { ActivityLogEntry } from '#/core/server/activityLog';
import type { Answer } from '#/core/server/answer';
import type { Identitas } from '#/sale/identity';
import type { Promotion } from '#/sale/promotions';
import type { SaleState } from '#/sale/state';
import { saleTotals } from '#/sale/totals';
import type { CustomFeature, Id, Invoice } from '#/sale/types';

/** All that a confirmed payment is saved from. Plain data: the phone keeps it until the server has the sale. */
export type Payment = {
  /** What the server knows the sale by, however often it is sent. */
  ts: string;
  identitas: Identitas;
  sale: Pick<SaleState, 'cart' | 'detail' | 'gudang' | 'sales' | 'shift' | 'stgmembership'>;
  fakturdetail: Invoice;
  promotion: Promotion;
  listCustom: CustomFeature[];
  /** The total is rounded up to the next multiple of this; 0 doesn't round. */
  step: number;
  /** The server gets the percentages as whole numbers. */
  wholePercents?: boolean;
};

export const paymentTotals = ({ sale, fakturdetail, promotion, step }: Pick<Payment, 'sale' | 'fakturdetail' | 'promotion' | 'step'>) =>
  saleTotals(sale.cart, fakturdetail, promotion.pjnominalpromo, { wholeRupiah: true, step });

/** A form for the sales server. */
export type Request = { path: string; fields: object };

/** What the phone keeps while a sale is being saved. With `request` it may have reached the server. */
export type Unfinished = { kind: 'sale' | 'qris'; payment: Payment; request?: Request; saved?: { pjid: Id; faktur: string } };

/** What saving needs of the world. Tests hand in one of their own, with a clock that doesn't wait. */
export type World = {
  now: () => Date;
  wait: (ms: number) => Promise<void>;
  /** The tenant's custom features, from the server. */
  features: (identitas: Identitas) => Promise<CustomFeature[]>;
  log: (entry: ActivityLogEntry) => Promise<{ status: number }>;
  /** Sends the cart's file; gives what to tell the cashier when that failed. */
  upload: (name: string, text: string) => Promise<string | undefined>;
  post: <T>(request: Request) => Promise<Answer<T>>;
  /** The stock of these items has changed. */
  sold: (products: Id[], identitas: Identitas) => void;
  /** Keeps this on the phone in case the app closes; null once the sale has ended one way or the other. */
  keep: (payment: Payment, unfinished: Unfinished | null) => Promise<void>;
  /** Says something while the saving goes on. */
  tell: (message: string) => void;
};

export type Options = {
  /** Gives the cashier a way out, or takes it back. */
  offerCancel?: (cancel: (() => void) | undefined) => void;
};

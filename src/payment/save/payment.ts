import type { ActivityLogEntry } from '#/core/server/activityLog';
import type { Answer } from '#/core/server/answer';
import type { Identitas } from '#/core/session/identity';
import type { CodeReply, QrisCode } from '#/payment/qris/createQris';
import type { Promotion } from '#/sale/cart/promotions';
import { saleTotals } from '#/sale/cart/totals';
import type { SaleState } from '#/sale/state';
import type { CustomFeature, Id, Invoice } from '#/sale/types';

/** All that a confirmed payment is saved from. Plain data: the phone keeps it until the server has the sale. */
export type Payment = {
  /** What the server knows the sale by, however often it is sent. */
  ts: string;
  /** When the sale in the till began that this pays. It is the same sale, however its cart changes, until the till is emptied. */
  start: number;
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

/**
 * What was changed after a payment, and isn't saved: the goods, or how they are paid and by whom. Or it may be saved as well: `twice`, as
 * when cash was taken for a code that is paid after all.
 */
export type Changed = 'cart' | 'payment' | 'twice';

/** A payment that the cashier has confirmed. */
export type Confirmed = { kind: 'sale' | 'qris'; payment: Payment };

/**
 * What the phone keeps of a sale from "Ya" on. It goes only when the server has said what became of it and the cashier
 * knows, or when she has emptied or paid the cart that came back.
 */
export type Kept = Confirmed & {
  /** The server may have the sale: nothing but this very request can tell. */
  request?: Request;
  /** The server has the sale, unpaid, for a QRIS code. */
  saved?: { pjid: Id; faktur: string };
  code?: QrisCode;
  /** The gateway's own record of the code, until the database has it. */
  qris?: CodeReply['qris'];
  /** The unpaid sale is to be cancelled: its cart is paid another way, or never got a code. */
  unwanted?: true;
  /** The cashier has cancelled its code, and nobody knows yet whether that came through. Her cart may still be paid by it. */
  takenBack?: true;
  /** Its cart isn't wanted back: the till was emptied while the code waited, or the sale is paid by another payment. */
  emptied?: true;
  /** The server doesn't have the sale, for this reason; its cart is the cashier's again. */
  back?: string;
  /** The same sale, paid anew: this goes out once the server has said that it doesn't have the payment before. */
  next?: Confirmed;
  changed?: Changed;
};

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
  /**
   * The user's payments on the phone, the oldest first. `change` gives them as they shall be, all in one write. On a phone
   * without room that holds until the app closes, and is written once there is some; with `surely` it is refused.
   */
  kept: (user: Pick<Identitas, 'appid' | 'uid'>, change?: (all: Kept[]) => Kept[], surely?: boolean) => Promise<Kept[]>;
  /** What other users of the outlet have on this phone. */
  others: (user: Pick<Identitas, 'appid' | 'uid'>) => Promise<Kept[]>;
  /** Whether a user is signed in on this phone, be it as the active one or not. */
  hasAccount: (user: Pick<Identitas, 'appid' | 'uid'>) => Promise<boolean>;
  /** Runs something later; gives the way to take that back. */
  later: (ms: number, run: () => void) => () => void;
  /** Says something while the saving goes on; gives the way to take it back. */
  tell: (message: string) => () => void;
  /** Gives the cashier a way out, or takes it back. */
  offerCancel: (cancel: (() => void) | undefined) => void;
};

import { tglPendek } from '#/core/format/dates';
import { readAmount } from '#/core/format/numbers';
import { readSession, sessionCount } from '#/core/session/session';
import type { AppDispatch, RootState } from '#/core/store/store';
import { types } from '#/core/store/types';

import { apiDetailPembelian } from './api';
import {
  countHeadPem,
  countHrgPpnMargin,
  type HeaderField,
  type Level,
  type SellField,
  setHeaderField,
  setSellPrices,
  type Write,
} from './arithmetic';
import { fromOrder, type Order } from './lines';
import type { Changes, FieldOf, PemVar, PurchaseContext, PurchaseHeader, PurchaseLine, PurchaseState, Settings } from './purchase';

/** A change of the purchase that is being entered or verified. */
export const pemMultiFunc = <Type extends keyof Changes>(payload: Changes[Type], type: Type) => ({ type, payload });

export const setPurchase = <Field extends keyof PurchaseState>(field: Field, value: PurchaseState[Field]) =>
  pemMultiFunc({ field, value } as FieldOf<PurchaseState>, types.pemUbahPencarianType);
export const setHeader = (value: Partial<PurchaseHeader>) => pemMultiFunc({ value }, types.pemReplaceHeaderType);
export const replaceLine = (index: number, value: PurchaseLine) => pemMultiFunc({ index, value }, types.pemReplaceCartType);
export const removeLine = (index: number) => pemMultiFunc({ action: 'hapus', index, value: 0 }, types.pemUbahJumlahType);

type Step<Result = void> = (dispatch: AppDispatch, getState: () => RootState) => Result;

/** Changes a line as it is by now. */
export const editLine =
  (index: number, edit: (line: PurchaseLine, settings: Settings) => PurchaseLine): Step =>
  (dispatch, getState) => {
    const { cart, pemDetail } = getState().pembelianReducer;
    const line = cart[index];
    if (line) dispatch(replaceLine(index, edit(line, pemDetail.setting_transaksi)));
  };

/** What a verifier types for a selling price. */
export const enterSellPrice =
  (index: number, field: SellField, level: Level, typed: number): Step =>
  (dispatch, getState) => {
    const { cart, pemDetail } = getState().pembelianReducer;
    if (cart[index]) dispatch(setPurchase('cart', setSellPrices(cart, index, field, level, typed, pemDetail.setting_transaksi)));
  };

/** Costs and selling prices of all lines, after the invoice's discount or tax has changed. */
export const reprice = (): Step => (dispatch, getState) => {
  const { cart, pemHeader, pemDetail } = getState().pembelianReducer;
  const value = cart.map((line) => countHrgPpnMargin(line, pemHeader, pemDetail.setting_transaksi));
  dispatch(setPurchase('cart', value));
};

/** What somebody types for the invoice. */
export const enterHeaderField =
  (field: HeaderField, typed: number): Step =>
  (dispatch, getState) => {
    const next = setHeaderField(getState().pembelianReducer.pemHeader, field, typed);
    if (field === 'pemodiskon') dispatch(setPurchase('typedDiscount', 0));
    if (field === 'pemodiskontext') dispatch(setPurchase('typedDiscount', readAmount(next.pemodiskontext)));
    dispatch(setHeader(next));
    if (field !== 'pemobiaya') dispatch(reprice());
  };

/** Other lines make another percentage of a discount that was typed as an amount. */
const keepDiscount = (): Step => (dispatch, getState) => {
  const { pemHeader, typedDiscount } = getState().pembelianReducer;
  if (!typedDiscount) return;
  dispatch(setHeader(setHeaderField(pemHeader, 'pemodiskontext', typedDiscount)));
  dispatch(reprice());
};

/**
 * The invoice comes to what its lines do. While that is the same, its discount and tax stay as they were typed: their percents
 * have only two decimals.
 */
export const recount = (): Step => (dispatch, getState) => {
  const { cart, pemHeader } = getState().pembelianReducer;
  const totals = countHeadPem(cart, pemHeader);
  const total = readAmount(totals.pemototal);
  // goods for nothing may still have their costs
  if (total && total === readAmount(pemHeader.pemototal)) return;
  dispatch(setHeader(totals));
  dispatch(keepDiscount());
};

/** The lines of a purchase order take the place of the cart. */
export const fillFromOrder =
  (order: Order, write: Write): Step =>
  (dispatch, getState) => {
    const { pemHeader, pemDetail } = getState().pembelianReducer;
    const { cart, header } = fromOrder(order, pemHeader, pemDetail, write);
    dispatch(pemMultiFunc({ value: cart }, types.pemInsertPoType));
    dispatch(setPurchase('pemHeader', header));
    dispatch(keepDiscount());
    // from another supplier it is another invoice: the one that may be saved stays
    if (String(header.supid) !== String(pemHeader.supid)) dispatch(setPurchase('unanswered', []));
  };

/** Takes over a purchase that the server has stored, and remembers it as it is now for the activity log. */
export const takeOver =
  (header: Partial<PurchaseHeader>, cart: PurchaseLine[]): Step =>
  (dispatch, getState) => {
    // what the server doesn't know comes as null
    dispatch(setHeader(Object.fromEntries(Object.entries(header).map(([name, value]) => [name, value ?? '']))));
    dispatch(setPurchase('cart', cart));
    const { pemHeader, pemDetail, cart: lines, cariItem, updateDataCart } = getState().pembelianReducer;
    // an amount that is more than a rounding away from its percentage wasn't reckoned from it
    const discount = readAmount(pemHeader.pemodiskontext);
    const reckoned = (readAmount(pemHeader.pemototal) * readAmount(pemHeader.pemodiskon)) / 100;
    dispatch(setPurchase('typedDiscount', Math.abs(discount - reckoned) > 1 ? discount : 0));
    const loaded: PemVar = { pemHeader, pemDetail, cart: lines, cariItem, updateDataCart };
    dispatch(setPurchase('pemLogBefore', JSON.stringify(loaded)));
    dispatch(setPurchase('unanswered', []));
  };

const defaultsOf = ({ default_gudang, default_kas, setting_transaksi, setting_group }: PurchaseContext): Partial<PurchaseHeader> => ({
  ...(default_gudang && { gudid: default_gudang.gudid }),
  ...(default_kas && { akid: default_kas.akid, akid_kas: default_kas.akid }),
  ...(setting_group && { setting_group }),
  setting_transaksi,
});

/** Learns what the outlet is like: its suppliers, warehouses, accounts and settings. A purchase that has no defaults yet gets them. */
export const loadContext = (): Step<Promise<void>> => async (dispatch, getState) => {
  const asked = sessionCount();
  const context = await apiDetailPembelian((await readSession('uid')).uid);
  // another account has signed in meanwhile
  if (asked !== sessionCount()) return;
  dispatch(setPurchase('pemDetail', context));
  if (getState().pembelianReducer.pemHeader.setting_transaksi) return;
  dispatch(setHeader(defaultsOf(context)));
  // lines that came first were priced without the outlet's settings
  dispatch(reprice());
};

/** Who begins an invoice begins it today, also in a cart that has been open since yesterday. One that has a number is begun, unless it's `another`. */
export const renewDay =
  (another = false): Step =>
  (dispatch, getState) => {
    const { pemHeader, begun } = getState().pembelianReducer;
    if ((pemHeader.pemofaktur && !another) || pemHeader.pemotanggal !== begun) return;
    const today = tglPendek(new Date());
    dispatch(setPurchase('begun', today));
    dispatch(setHeader({ pemotanggal: today, ...(pemHeader.pemodeadline === begun && { pemodeadline: today }) }));
  };

/** An empty purchase of today, in the name of who is signed in. */
export const startPurchase = (): Step<Promise<void>> => async (dispatch, getState) => {
  dispatch(pemMultiFunc('', types.pemResetDataType));
  const { uid } = await readSession('uid');
  dispatch(setHeader({ uid }));
  dispatch(renewDay());
  const { pemDetail } = getState().pembelianReducer;
  try {
    await dispatch(loadContext());
  } catch (error) {
    // what was known of the outlet will do
    if (pemDetail.data_gudang) dispatch(setHeader(defaultsOf(pemDetail)));
    throw error;
  }
};

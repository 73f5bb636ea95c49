import { readAmount } from '#/core/format/numbers';
import { catatLog } from '#/core/server/activityLog';
import type { Id } from '#/core/server/answer';
import { readSession } from '#/core/session/session';
import type { AppDispatch, RootState } from '#/core/store/store';
import { types } from '#/core/store/types';

import { apiComboSatuanObat, apiPemHapusPending, Refused } from './api';
import { countUbahJumlah, fixed2 } from './arithmetic';
import { type FoundItem, newLine } from './lines';
import type { PurchaseHeader, PurchaseLine } from './purchase';
import { editLine, pemMultiFunc, recount, removeLine, replaceLine, setHeader, setPurchase } from './state';

type Step<Result = void> = (dispatch: AppDispatch, getState: () => RootState) => Result;

/** Another quantity of a line: its amounts and the invoice follow. */
export const setQuantity =
  (index: number, quantity: number): Step =>
  (dispatch) => {
    dispatch(pemMultiFunc({ action: 'ubah', index, value: quantity }, types.pemUbahJumlahType));
    dispatch(editLine(index, (line) => countUbahJumlah(line)));
    dispatch(recount());
  };

/** One more of an item: on the line that has no batch yet, or on a new one. */
export const addItem =
  (item: FoundItem): Step<Promise<void>> =>
  async (dispatch, getState) => {
    const isOpen = (line: PurchaseLine) =>
      String(line.obatid) === String(item.obatid) && String(line.sodid) === String(item.sodid) && !line.pemdonobatch && !line.pemdoexpired;
    const more = () => {
      const { cart } = getState().pembelianReducer;
      const index = cart.findIndex(isOpen);
      if (index >= 0) dispatch(setQuantity(index, readAmount(cart[index]!.jumlah) + 1));
      return index >= 0;
    };
    if (more()) return;
    const satuan = await apiComboSatuanObat(item.obatid);
    if (more()) return;
    const { pemHeader, pemDetail } = getState().pembelianReducer;
    dispatch(pemMultiFunc({ ...newLine(item, pemHeader, pemDetail, fixed2), satuan }, types.pemTambahObatType));
    dispatch(recount());
  };

/** An edited line goes into the cart: a changed one to its place, a new one behind the others. */
export const putLine =
  (edited: PurchaseLine, index?: number): Step =>
  (dispatch, getState) => {
    const { updateDataCart } = getState().pembelianReducer;
    dispatch(index === undefined ? pemMultiFunc(edited, types.pemTambahObatType) : replaceLine(index, edited));
    dispatch(pemMultiFunc(updateDataCart + 1, types.pemUpdateDataCartType));
    dispatch(recount());
  };

/** Removes a purchase that was kept to be finished, and tells the activity log. */
export async function removePending({ pemoid, pemofaktur }: { pemoid: Id; pemofaktur: string }): Promise<void> {
  await apiPemHapusPending(pemoid);
  const { appid, uid, reg } = await readSession('appid', 'uid', 'reg');
  const nothing = JSON.stringify({ '-': '' });
  void catatLog({
    keterangan: `Menghapus Pembelian Obat Pending dengan No. Faktur : ${pemofaktur}`,
    menu: 'Transaksi Apotek - Pembelian Obat',
    url: 'pembelian-obat',
    before: nothing,
    after: nothing,
    ip: '127.0.0.1',
    a: appid,
    uid,
    reg,
  });
}

export const isPending = ({ pemostatus }: Pick<PurchaseHeader, 'pemostatus'>) => Number(pemostatus) === 3;

const zeros = {
  ...{ pemototal: '0', pemodiskon: '0', pemodiskontext: '0', pemopajak: '0', pemopajaktext: '0', pemobiaya: '0', pemograndtotal: '0' },
  ...{ poid: '', pono: '', potanggal: '', pemoid: '', pemostatus: '1' },
};

/**
 * Empties the cart. A purchase that was kept to be finished is removed first; one that the server refuses to remove is no longer
 * the user's to finish: a colleague has submitted or removed it. Gives whether one was removed.
 */
export const emptyCart = (): Step<Promise<boolean>> => async (dispatch, getState) => {
  const { pemHeader } = getState().pembelianReducer;
  const stored = isPending(pemHeader);
  const refusal =
    stored &&
    (await removePending(pemHeader).catch((error: Error) => {
      if (error instanceof Refused) return error;
      throw error;
    }));
  dispatch(pemMultiFunc({ action: 'reset' }, types.pemUbahJumlahType));
  dispatch(setHeader(zeros));
  dispatch(setPurchase('pemLogBefore', false));
  dispatch(setPurchase('unanswered', []));
  dispatch(setPurchase('typedDiscount', 0));
  if (refusal) throw refusal;
  return stored;
};

export const dropLine =
  (index: number): Step<Promise<boolean>> =>
  async (dispatch, getState) => {
    if (getState().pembelianReducer.cart.length <= 1) return dispatch(emptyCart());
    dispatch(removeLine(index));
    dispatch(recount());
    return false;
  };

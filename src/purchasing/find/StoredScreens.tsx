import { type ReactNode, useState } from 'react';
import { useStore } from 'react-redux';

import { systemAlert } from '#/core/device/alert';
import { tglPendek } from '#/core/format/dates';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { IconTouch } from '#/core/ui/IconTouch';
import { look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { apiPemCariPending, apiPemPilihPending, type Stored, type StoredRow, usePurchaseAction } from '#/purchasing/api';
import { toVerify } from '#/purchasing/arithmetic';
import { removePending } from '#/purchasing/entryCart';
import { cartLine } from '#/purchasing/lines';
import type { PurchaseContext, PurchaseLine } from '#/purchasing/purchase';
import { loadContext, setPurchase, takeOver } from '#/purchasing/state';
import { replacing, yesNo } from '#/purchasing/useSaving';
import { withRaised } from '#/purchasing/verification/pricesNow';

import { FindPage, PickRow, type Search, useFind } from './FindPage';

type Props = Pick<ScreenProps, 'navigation'> & {
  ask: (search: Search) => Promise<StoredRow[]>;
  /** Its cart lines; nothing when it can't be taken over, which is told by then. */
  linesOf: (stored: Stored, context: PurchaseContext) => PurchaseLine[] | undefined;
  /** Its costs can still be corrected, or it can be removed. */
  toBeFinished?: boolean;
};

/** Purchases that the server has stored: one is taken over into the cart. */
const StoredScreen = ({ navigation, ask: search, linesOf, toBeFinished = false }: Props) => {
  const dispatch = useAppDispatch();
  const { warn, ask, alerts } = useAlerts();
  const store = useStore<RootState>();
  const { cart, pemHeader } = useAppSelector((state) => state.pembelianReducer);
  const [text, setText] = useState('');
  // with a cart it was opened to pick that purchase again
  const find = useFind(search, '', cart.length ? tglPendek(pemHeader.pemotanggal) : '');

  const [onPressPilihPending, loading] = usePurchaseAction(async ({ pemoid }: StoredRow) => {
    const context = () => store.getState().pembelianReducer.pemDetail;
    // the outlet's defaults must not come later than the purchase, and over it
    if (!context().data_gudang) await dispatch(loadContext());
    const stored = await apiPemPilihPending(pemoid);
    const lines = linesOf(stored, context());
    if (!lines) return;
    const correctable = toBeFinished && (await withRaised(lines, stored.pembelian, context().setting_transaksi));
    const validateUbahObat = () => {
      dispatch(takeOver({ ...stored.pembelian, akid_kas: stored.pembelian.akid }, lines));
      if (correctable) dispatch(setPurchase('cart', correctable));
      navigation.goBack();
    };
    if (cart.length) ask({ ...replacing('Pending'), ...yesNo }, validateUbahObat);
    else validateUbahObat();
  });
  const [remove, removing] = usePurchaseAction(async (row: StoredRow) => {
    // it may be gone whatever the answer says
    await removePending(row).finally(find.paged.refresh);
    warn('Proses hapus data pending berhasil', { title: 'Hapus Pending Berhasil' });
  });
  const question = { title: 'Konfirmasi Hapus Data Pending', message: 'Apakah Anda yakin menghapus data pending?' };
  const removeButton = (row: StoredRow): ReactNode =>
    toBeFinished && (
      <IconTouch
        label={`Hapus ${row.pemofaktur || '-'}`}
        name="trash-alt"
        color={look.danger}
        onPress={() => ask({ ...question, ...yesNo }, () => void remove(row))}
      />
    );
  return (
    <FindPage
      navigation={navigation}
      find={find}
      hint="Ketik No. Faktur/Supplier/Jenis"
      text={text}
      onType={setText}
      period
      autoFocus={!toBeFinished}
      failed="Gagal mencari data pending pembelian"
      keyOf={({ pemoid }) => String(pemoid)}
      renderItem={(row) => (
        <PickRow
          name={`${row.tgl} ${row.time}`}
          facts={[row.pemofaktur, row.supnama, row.pemojenis]}
          onPick={() => void onPressPilihPending(row)}
        >
          {removeButton(row)}
        </PickRow>
      )}
    >
      <ProgressDialog visible={loading || removing} message="Loading..." />
      {alerts}
    </FindPage>
  );
};

const toFinish: Props['linesOf'] = ({ pembelian, detail_pembelian }, { data_gudang }) => {
  const found = data_gudang?.find(({ gudid }) => String(gudid) === String(pembelian.gudid));
  if (!found) return void systemAlert('', 'Gagal saat memilih gudang!');
  // lines name their warehouse, as those of the item search do
  return detail_pembelian.map((line) => ({ ...cartLine(line), gudid: found.gudnama ?? '' }));
};

/** Those that are to be finished. */
export const PendingScreen = ({ navigation }: ScreenProps) => (
  <StoredScreen navigation={navigation} ask={apiPemCariPending} linesOf={toFinish} toBeFinished />
);

const waiting = (search: Search) => apiPemCariPending({ ...search, pemostatus: 4 });
const toBook: Props['linesOf'] = ({ detail_pembelian }, { setting_transaksi }) =>
  toVerify(detail_pembelian.map(cartLine), setting_transaksi);

/** Those that wait for their verification. */
export const WaitingScreen = ({ navigation }: ScreenProps) => <StoredScreen navigation={navigation} ask={waiting} linesOf={toBook} />;

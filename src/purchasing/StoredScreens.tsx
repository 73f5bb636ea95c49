import { type ReactNode, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { IconTouch } from '#/core/ui/IconTouch';
import { look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { useAlerts } from '#/core/ui/useAlerts';

import { apiPemCariPending, apiPemPilihPending, type Stored, type StoredRow, useTold } from './api';
import { roundPrices } from './arithmetic';
import { removePending } from './entryCart';
import { FindPage, PickRow, type Search, useFind } from './FindPage';
import { cartLine } from './lines';
import type { PurchaseLine } from './purchase';
import { takeOver } from './state';
import { replacing, yesNo } from './useSaving';

type Props = Pick<ScreenProps, 'navigation'> & {
  ask: (search: Search) => Promise<StoredRow[]>;
  /** Its cart lines; nothing when it can't be taken over, which is told by then. */
  linesOf: (stored: Stored) => PurchaseLine[] | undefined;
  canRemove?: boolean;
};

/** Purchases that the server has stored: one is taken over into the cart. */
const StoredScreen = ({ navigation, ask: search, linesOf, canRemove = false }: Props) => {
  const dispatch = useAppDispatch();
  const { warn, ask, alerts } = useAlerts();
  const cart = useAppSelector((state) => state.pembelianReducer.cart);
  const [text, setText] = useState('');
  const find = useFind(search);

  const [onPressPilihPending, loading] = useTold(async ({ pemoid }: StoredRow) => {
    const stored = await apiPemPilihPending(pemoid);
    const lines = linesOf(stored);
    if (!lines) return;
    const validateUbahObat = () => {
      dispatch(takeOver({ ...stored.pembelian, akid_kas: stored.pembelian.akid }, lines));
      navigation.goBack();
    };
    if (cart.length) ask({ ...replacing('Pending'), ...yesNo }, validateUbahObat);
    else validateUbahObat();
  });
  const [remove, removing] = useTold(async (row: StoredRow) => {
    await removePending(row);
    warn('Proses hapus data pending berhasil', { title: 'Hapus Pending Berhasil' });
    find.paged.refresh();
  });
  const question = { title: 'Konfirmasi Hapus Data Pending', message: 'Apakah Anda yakin menghapus data pending?' };
  const removeButton = (row: StoredRow): ReactNode =>
    canRemove && (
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

/** Those that are to be finished. */
export const PendingScreen = ({ navigation }: ScreenProps) => {
  const warehouses = useAppSelector((state) => state.pembelianReducer.pemDetail.data_gudang);
  const linesOf = ({ pembelian, detail_pembelian }: Stored) => {
    const found = warehouses?.find(({ gudid }) => String(gudid) === String(pembelian.gudid));
    if (!found) return void systemAlert('', 'Gagal saat memilih gudang!');
    // lines name their warehouse, as those of the item search do
    return detail_pembelian.map((line) => ({ ...cartLine(line), gudid: found.gudnama ?? '' }));
  };
  return <StoredScreen navigation={navigation} ask={apiPemCariPending} linesOf={linesOf} canRemove />;
};

const waiting = (search: Search) => apiPemCariPending({ ...search, pemostatus: 4 });

/** Those that wait for their verification. */
export const WaitingScreen = ({ navigation }: ScreenProps) => {
  const settings = useAppSelector((state) => state.pembelianReducer.pemDetail.setting_transaksi);
  const linesOf = ({ detail_pembelian }: Stored) => detail_pembelian.map((line) => roundPrices(cartLine(line), settings));
  return <StoredScreen navigation={navigation} ask={waiting} linesOf={linesOf} />;
};

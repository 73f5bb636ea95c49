import { useState } from 'react';
import { StyleSheet } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { SearchField } from '#/core/ui/form/SearchField';
import { usePurchaseAction } from '#/purchasing/api';
import { CartPage } from '#/purchasing/CartPage';
import type { PurchaseLine } from '#/purchasing/purchase';
import { startPurchase } from '#/purchasing/state';
import { useSaving, yesNo } from '#/purchasing/useSaving';

import { VerificationRow } from './VerificationRow';

/** A purchase that was entered gets its selling prices, and is booked or sent back. */
export const VerificationCartScreen = ({ navigation }: ScreenProps) => {
  const dispatch = useAppDispatch();
  const { warn, ask, alerts } = useAlerts();
  const invoice = useAppSelector((state) => state.pembelianReducer.pemHeader.pemofaktur);
  const pick = () => navigation.navigate('menuVerifikasiPembelianCari');
  const [press, saving] = useSaving('verification', { warn, ask, pick });
  const [cariItem, setCariItem] = useState('');
  const wanted = cariItem.trim();
  const fits = ({ obatnama, obatkode }: PurchaseLine) => obatnama.toLowerCase().includes(wanted.toLowerCase()) || obatkode === wanted;
  const [fullReset, resetting] = usePurchaseAction(async () => void (await dispatch(startPurchase())));
  return (
    <CartPage
      navigation={navigation}
      ask={ask}
      title="Verifikasi Pembelian"
      leaving={{
        title: 'Keluar Verifikasi Pembelian',
        message: "Apakah Anda yakin keluar dari Verifikasi?. Jika 'YA' maka perubahan tidak disimpan.",
      }}
      noInvoice="Klik untuk memilih faktur"
      onInvoice={() => (invoice ? navigation.navigate('menuVerifikasiPembelianDetail') : pick())}
      hint="Pilih faktur yang akan diverifikasi"
      search={
        invoice !== '' && (
          <SearchField placeholder="Cari Kode/Nama Obat" value={cariItem} onChangeText={setCariItem} onClear={() => setCariItem('')} />
        )
      }
      fits={fits}
      renderLine={(line, index) => <VerificationRow line={line} index={index} />}
      onReset={() =>
        ask(
          { title: 'Reset Verifikasi Pembelian', message: 'Apakah Anda yakin akan melakukan reset pembelian ?', ...yesNo },
          () => void fullReset(),
        )
      }
      buttons={
        <>
          <Button text="SIMPAN" place="row" style={styles.button} onPress={() => press('PENDING')} />
          <Button kind="danger" text="TOLAK" place="row" style={styles.button} onPress={() => press('BATAL')} />
        </>
      }
      main="PROSES VERIFIKASI"
      onMain={() => press('SIMPAN')}
      busy={saving || resetting}
    >
      {alerts}
    </CartPage>
  );
};

const styles = StyleSheet.create({
  button: { flex: 1 },
});

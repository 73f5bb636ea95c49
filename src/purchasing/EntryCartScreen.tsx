import { useRef, useState } from 'react';
import { ActivityIndicator, Keyboard, StyleSheet, type TextInput } from 'react-native';
import { useStore } from 'react-redux';

import { selectAll } from '#/core/device/selectAll';
import { useIsOpen } from '#/core/hooks/useIsOpen';
import { useReturn } from '#/core/hooks/useReturn';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { types } from '#/core/store/types';
import { Button } from '#/core/ui/Button';
import { ReadyForCodes } from '#/core/ui/dialog/ScannedCodes';
import { isBarcode, sentText, warnAndWait } from '#/core/ui/dialog/scanning';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { SearchField } from '#/core/ui/form/SearchField';
import { look } from '#/core/ui/look';
import { NoticeStrip } from '#/core/ui/NoticeStrip';

import { apiComboSatuanObat, apiPencarian, NotDone, usePurchaseAction } from './api';
import { CartPage } from './CartPage';
import { addItem, dropLine, emptyCart, isPending, setQuantity } from './entryCart';
import { EntryRow } from './EntryRow';
import type { PurchaseLine } from './purchase';
import { pemMultiFunc, setPurchase } from './state';
import { useCodes } from './useCodes';
import { mayStay, useSaving, yesNo } from './useSaving';

/** The purchase that is being entered. */
export const EntryCartScreen = ({ navigation }: ScreenProps) => {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const { warn, ask, alerts } = useAlerts();
  const { pemHeader, cart, cariItem, unanswered } = useAppSelector((state) => state.pembelianReducer);
  const field = useRef<TextInput>(null);
  const isOpen = useIsOpen();
  const searched = useRef('');

  const add = async (text: string, tell: (message: string, title?: string) => Promise<void>) => {
    const search = { gudid: '1', pemojenis: pemHeader.pemojenis, cariItem: text, limit: 5 };
    const byCode = await apiPencarian(search, 'barcode');
    const found = byCode.length ? byCode : await apiPencarian(search, 'obatkode_obatnama');
    // its purchase has been left
    if (!isOpen()) return;
    if (found.length === 1) await dispatch(addItem(found[0]!));
    else if (found.length) {
      dispatch(setPurchase('cariItem', text));
      navigation.navigate('menuPembelianCari');
    } else await tell('Tekan icon cari (🔎), untuk membuka halaman pencarian obat.', 'Obat tidak ditemukan');
  };
  const [find, finding] = usePurchaseAction(async (text: string) => {
    const tell = async (message: string, title?: string) => {
      // what it is about stands in the field
      const show: typeof warn = (...said) => {
        dispatch(setPurchase('cariItem', text));
        searched.current = text;
        warn(...said);
      };
      await warnAndWait(show, message, title);
      if (field.current?.isFocused()) selectAll(field.current, text);
      else field.current?.focus();
    };
    await add(text, tell).catch((error) => {
      if (error instanceof NotDone && isOpen()) return tell(error.message);
      throw error;
    });
  });
  const pick = () => navigation.navigate('menuPembelianCariPending');
  const hasNumber = () => Boolean(store.getState().pembelianReducer.pemHeader.pemofaktur.trim());
  /** Codes that were scanned before there was an invoice to buy them on. */
  const [early, setEarly] = useState<string[]>([]);
  const codes = useCodes(async (text) => {
    if (!isOpen()) return;
    if (hasNumber()) await find(text);
    else setEarly((before) => [...before, text]);
  }, ask);
  useReturn(navigation, () => {
    if (!early.length || !hasNumber()) return;
    setEarly([]);
    const buy = () => early.forEach(codes.add);
    if (!store.getState().pembelianReducer.cart.length) return buy();
    // an order, or an invoice that was left, may hold these goods already
    const message = `${early.length} barcode dipindai sebelum ada nomor faktur. Tambahkan juga ke keranjang?`;
    codes.ask({ title: 'Barcode yang Menunggu', message, ...yesNo }, buy);
  });
  const [press, saving] = useSaving('entry', { warn, ask: codes.ask, pick });
  const onPencarian = (typed: string, byIcon = false) => {
    const text = typed.trim();
    if (!hasNumber()) {
      const waits = isBarcode(text);
      if (waits) codes.add(text);
      dispatch(setPurchase('cariItem', waits ? '' : text));
      return warn('No. Faktur tidak boleh kosong', { title: 'No. Faktur' });
    }
    dispatch(setPurchase('cariItem', text));
    // what was looked for already would be bought once more, or not be found again
    if (!text || (byIcon && text === searched.current)) return navigation.navigate('menuPembelianCari');
    searched.current = text;
    if (Keyboard.isVisible()) field.current?.blur();
    else if (field.current) selectAll(field.current, text);
    return codes.add(text);
  };

  const tellRemoved = (removed: boolean) => removed && warn('Proses hapus data pending berhasil', { title: 'Hapus Pending Berhasil' });
  const [remove, removing] = usePurchaseAction(async (index: number) => void tellRemoved(await dispatch(dropLine(index))));
  const [clear, clearing] = usePurchaseAction(async (scanned: Promise<unknown>) => {
    await scanned;
    tellRemoved(await dispatch(emptyCart()));
  });
  const stays = mayStay(unanswered);
  const onPressUbahJumlah = (index: number, quantity: number, { obatnama }: PurchaseLine) => {
    if (quantity > 0) return dispatch(setQuantity(index, quantity));
    const last = cart.length <= 1 && isPending(pemHeader);
    const question = last
      ? { title: 'Konfirmasi Hapus Data Pending', message: 'Apakah Anda yakin menghapus data pending?' }
      : {
          title: 'Konfirmasi Hapus Obat',
          message: `Apakah Anda yakin menghapus "${obatnama}" dari keranjang?${cart.length > 1 ? '' : stays}`,
        };
    return codes.ask({ ...question, ...yesNo }, () => remove(index));
  };
  const onReset = () => {
    const [title, question] = isPending(pemHeader)
      ? ['Hapus Data Pending', 'Anda yakin ingin menghapus data pending?']
      : ['Reset Keranjang', `Anda yakin ingin mereset semua data yang telah anda tambahkan ke keranjang?${stays}`];
    const scanned = codes.done();
    codes.ask({ title, message: question, ...yesNo }, () => clear(scanned));
  };
  const [onPressUbahObat, opening] = usePurchaseAction(async (index: number, { obatid }: PurchaseLine) => {
    const satuan = await apiComboSatuanObat(obatid);
    // a code that was scanned before may still raise the quantity
    await codes.done();
    const data = { ...store.getState().pembelianReducer.cart[index]!, satuan };
    dispatch(pemMultiFunc({ value: { index, screen: 'menuPembelianIndex', data } }, types.pemSetUbahItemType));
    navigation.navigate('menuPembelianUbah');
  });

  return (
    <CartPage
      navigation={navigation}
      ask={codes.ask}
      title="Pembelian Obat"
      leaving={{
        title: 'Keluar Pembelian Obat',
        message: "Apakah Anda yakin keluar dari Pembelian?. Jika 'YA' maka perubahan tidak disimpan.",
      }}
      noInvoice="Klik untuk mengisi nomor faktur"
      onInvoice={() => navigation.navigate('menuPembelianDetail')}
      hint="Isi nomor faktur, lalu cari obat"
      search={
        <>
          <SearchField
            ref={field}
            placeholder="Cari Barcode/Kode/Nama Obat"
            value={cariItem}
            blurOnSubmit={false}
            onChangeText={(text) => dispatch(setPurchase('cariItem', text))}
            onSubmitEditing={(event) => onPencarian(sentText(event))}
            onPressIcon={() => onPencarian(cariItem, true)}
            onClear={() => {
              dispatch(setPurchase('cariItem', ''));
              field.current?.focus();
            }}
            onScan={() => navigation.navigate('menuPembelianKamera', { backButton: true, getBarcode: onPencarian })}
          >
            {finding && <ActivityIndicator aria-label="Mencari" color={look.brand} style={styles.finding} />}
          </SearchField>
          {early.length > 0 && <NoticeStrip text={`${early.length} barcode menunggu nomor faktur`} />}
        </>
      }
      renderLine={(line, index) => (
        <EntryRow
          line={line}
          onOpen={() => void onPressUbahObat(index, line)}
          onQuantity={(quantity) => onPressUbahJumlah(index, quantity, line)}
        />
      )}
      onReset={onReset}
      buttons={
        cart.length ? (
          <Button text="SIMPAN" place="row" busy={finding} style={styles.button} onPress={() => press('PENDING')} />
        ) : (
          <Button text="LANJUTKAN" place="row" style={styles.button} onPress={pick} />
        )
      }
      main="AJUKAN VERIFIKASI"
      onMain={() => press('SIMPAN')}
      waiting={finding}
      busy={saving || removing || clearing || opening}
    >
      <ReadyForCodes />
      {alerts}
    </CartPage>
  );
};

const styles = StyleSheet.create({
  finding: { paddingRight: 12 },
  button: { flex: 1 },
});

import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { type DateQuestion, pickDate } from '#/core/device/pickDate';
import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import { readDay, tglPendek } from '#/core/format/dates';
import { useToday } from '#/core/hooks/useToday';
import type { ScreenProps } from '#/core/navigation/types';
import { isOutlet } from '#/core/session/outlet';
import { useSession } from '#/core/session/useSession';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { PickList } from '#/core/ui/dialog/PickList';
import { ReadyForCodes } from '#/core/ui/dialog/ScannedCodes';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Chips } from '#/core/ui/form/Chip';
import { Field, Select } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { SearchField } from '#/core/ui/form/SearchField';
import { finishTyping } from '#/core/ui/form/typing';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, foot, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';

import { AmountInput, Pair } from './AmountInput';
import { apiCekFaktur, apiPilihPo, findOrder, usePurchaseAction } from './api';
import { type HeaderField, plain } from './arithmetic';
import { namesOf, payKinds } from './purchase';
import { enterHeaderField, fillFromOrder, renewDay, setHeader, setPurchase } from './state';
import { replacing, yesNo } from './useSaving';

/** The invoice of the purchase that is being entered. What is changed here is in the purchase at once, but for its number. */
export const InvoiceScreen = ({ navigation }: ScreenProps) => {
  const dispatch = useAppDispatch();
  const { warn, ask, alerts } = useAlerts();
  const { pemHeader, pemDetail, cart, unanswered } = useAppSelector((state) => state.pembelianReducer);
  const app_jenis = useSession('app_jenis')?.app_jenis ?? '0';
  const typing = useKeyboardVisible();
  const { supplier, warehouse, account } = namesOf({ pemHeader, pemDetail });
  const [faktur, setFaktur] = useState(pemHeader.pemofaktur);
  const [pickingAccount, setPickingAccount] = useState(false);
  const today = useToday();
  // what somebody has begun to enter is of the day on which he did
  const renew = useEffectEvent(() => void (faktur.trim() || dispatch(renewDay())));
  useEffect(() => renew(), [today]);

  const askBack = () =>
    ask({ title: 'Simpan Data', message: 'Apakah anda yakin akan menyimpan perubahan data Detail Pembelian?', ...yesNo }, () =>
      navigation.navigate('menuPembelianIndex', undefined, { pop: true }),
    );
  const unchecked = useRef('');
  const [save, checking] = usePurchaseAction(async (whole: boolean) => {
    // keyboards put a blank behind a word, and "F1 " would be another number
    const number = faktur.trim();
    setFaktur(number);
    if (number) {
      unchecked.current = number;
      // one that was sent without an answer may be in use by this very purchase: its save finds out
      const mayBeOwn = unanswered.some((sent) => sent.pemHeader.pemofaktur.trim() === number);
      const used = !mayBeOwn && (await apiCekFaktur(number, pemHeader.pemoid));
      unchecked.current = '';
      if (used) setFaktur('');
      // the goods of the one before were taken out
      else if (pemHeader.pemofaktur && pemHeader.pemofaktur !== number && !cart.length) dispatch(renewDay(true));
      dispatch(setHeader({ pemofaktur: used ? '' : number }));
      if (used) return warn('No. Faktur yang anda isi sudah pernah digunakan.', { title: 'No. Faktur sudah digunakan' });
    }
    if (whole && !(number && supplier)) return warn('No. faktur dan Supplier harus diisi', { title: 'Simpan Data' });
    return askBack();
  });
  const onSimpan = () => void (finishTyping() && save(true));
  // a new number is kept by the way back, too, unless it can't be checked
  const back = () => {
    if (!finishTyping()) return;
    if ([pemHeader.pemofaktur, unchecked.current, ''].includes(faktur)) askBack();
    else void save(false);
  };
  useBackHandler(() => {
    back();
    return true;
  });

  const [pono, setPono] = useState(pemHeader.pono);
  // an order that was picked from the list shows here, too
  const [shownPono, setShownPono] = useState(pemHeader.pono);
  if (shownPono !== pemHeader.pono) {
    setShownPono(pemHeader.pono);
    setPono(pemHeader.pono);
  }
  const [getPo, fetching] = usePurchaseAction(async (number: string) => {
    const [found] = await findOrder(number);
    if (!found) {
      setPono('');
      return warn('No. PO yang anda cari tidak ditemukan.\nTekan icon cari (🔍), untuk membuka halaman pencarian PO', {
        title: 'Data PO tidak ditemukan',
      });
    }
    const order = await apiPilihPo(found.poid);
    const apply = () => {
      dispatch(fillFromOrder(order, plain));
      // this screen closes: the save checks the number
      if (faktur.trim()) dispatch(setHeader({ pemofaktur: faktur.trim() }));
      navigation.goBack();
    };
    if (cart.length) return ask({ ...replacing('PO'), ...yesNo }, apply, () => setPono(''));
    const message = 'Apakah anda yakin ingin menambahkan item PO ke keranjang Pembelian?';
    return ask({ title: 'Data PO Berhasil Ditemukan', message, ...yesNo }, apply);
  });
  const openOrders = () => navigation.navigate('menuPembelianCariPo');

  const chooseDay = async (name: 'pemotanggal' | 'pemodeadline', limits: Partial<DateQuestion>) => {
    const day = await pickDate({ value: readDay(pemHeader[name]) ?? new Date(), ...limits });
    if (!day) return;
    if (name === 'pemotanggal') dispatch(setPurchase('begun', ''));
    dispatch(setHeader({ [name]: tglPendek(day) }));
  };
  const amount = (label: string, field: HeaderField) => (
    <AmountInput
      label={label}
      value={pemHeader[field]}
      readOnly={!cart.length}
      onEnter={(typed) => dispatch(enterHeaderField(field, typed))}
    />
  );

  return (
    <View style={fullPage}>
      <HeaderCustom
        navigation={navigation}
        title=" Detail Pembelian"
        backButtonCustom
        backButtonOnpress={back}
        light
        notifOrderChatVisible={false}
      />
      <FormScroll contentContainerStyle={styles.form}>
        {!isOutlet(app_jenis, 'drugstore') && (
          <SearchField
            placeholder="No. PO"
            value={pono}
            onChangeText={setPono}
            onSubmitEditing={() => (pono.trim() ? void getPo(pono.trim()) : openOrders())}
            onPressIcon={openOrders}
          />
        )}
        <Field title="No. Faktur" value={faktur} autoCapitalize="characters" autoCorrect={false} onChangeText={setFaktur} />
        <Select
          label="Tanggal Faktur"
          value={pemHeader.pemotanggal}
          icon="calendar-alt"
          onPress={() => void chooseDay('pemotanggal', { maximumDate: new Date() })}
        />
        <Select
          label="Supplier"
          value={supplier ?? ''}
          placeholder="Pilih Supplier"
          icon="chevron-right"
          onPress={() => navigation.navigate('menuPembelianCariSupplier')}
        />
        <Select
          label="Gudang"
          value={warehouse ?? ''}
          placeholder="Pilih Gudang"
          icon="chevron-right"
          onPress={() => navigation.navigate('menuPembelianCariGudang')}
        />
        <Chips
          label="Jenis Pembayaran"
          options={payKinds(app_jenis, { cart, pemHeader }).map((kind) => ({ value: kind, text: kind }))}
          value={pemHeader.pemojenis}
          onChange={(pemojenis) => dispatch(setHeader({ pemojenis }))}
        />
        {pemHeader.pemojenis === 'TUNAI' && (
          <Select
            label="Data Akun"
            value={account ?? ''}
            disabled={isOutlet(app_jenis, 'drugstore')}
            onPress={() => setPickingAccount(true)}
          />
        )}
        {pemHeader.pemojenis === 'HUTANG' && (
          <Select
            label="Tanggal Jatuh Tempo"
            value={pemHeader.pemodeadline}
            icon="calendar-alt"
            onPress={() => void chooseDay('pemodeadline', { minimumDate: readDay(pemHeader.pemotanggal) })}
          />
        )}
        <AmountInput label="Subtotal" value={pemHeader.pemototal} readOnly />
        <Pair>
          {amount('Diskon(%)', 'pemodiskon')}
          {amount('Nominal Diskon', 'pemodiskontext')}
        </Pair>
        <Pair>
          {amount('Pajak(%)', 'pemopajak')}
          {amount('Nominal Pajak', 'pemopajaktext')}
        </Pair>
        {amount('Biaya', 'pemobiaya')}
      </FormScroll>
      {!typing && (
        <View style={foot}>
          <Button kind="go" place="foot" text="SIMPAN" icon="check" onPress={onSimpan} />
        </View>
      )}
      <PickList
        isVisible={pickingAccount}
        closeModal={() => setPickingAccount(false)}
        title="Data Akun"
        none="Akun Tidak Tersedia"
        searchBar={{ placeholderPhone: 'Nama Akun', placeholderTablet: 'Nama Akun' }}
        data={pemDetail.data_akun_kas ?? []}
        nameOf={({ aknama }) => aknama ?? ''}
        isCurrent={({ akid }) => String(akid) === String(pemHeader.akid)}
        onPick={({ akid }) => {
          setPickingAccount(false);
          dispatch(setHeader({ akid, akid_kas: akid }));
        }}
      />
      <ProgressDialog visible={checking || fetching} message="Loading..." />
      <ReadyForCodes />
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, padding: look.margin, gap: 12 },
});

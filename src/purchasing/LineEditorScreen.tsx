import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, Pressable, StyleSheet, Text, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import { readDay, tglSingkatID, tglSpasi } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { types } from '#/core/store/types';
import { Button } from '#/core/ui/Button';
import { ReadyForCodes } from '#/core/ui/dialog/ScannedCodes';
import { isBarcode } from '#/core/ui/dialog/scanning';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Empty } from '#/core/ui/Empty';
import { Chips } from '#/core/ui/form/Chip';
import { Field, Select } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { finishTyping } from '#/core/ui/form/typing';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { column, font, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { TotalBar } from '#/core/ui/TotalBar';

import { AmountInput, Pair } from './AmountInput';
import { apiUbahSatuanObat, usePurchaseAction } from './api';
import { countHrgPpnMargin, type LineField, setLineField, setUnit } from './arithmetic';
import { putLine } from './entryCart';
import { boughtText } from './EntryRow';
import { isSameGoods } from './lines';
import type { LineToEdit, PurchaseLine } from './purchase';
import { pemMultiFunc, recount } from './state';
import { yesNo } from './useSaving';

/** Sets up a new line of the purchase, or changes one. */
export const LineEditorScreen = ({ navigation }: ScreenProps) => {
  const dispatch = useAppDispatch();
  const [given] = useState(useAppSelector((state) => state.pembelianReducer.ubahItem));
  const take = useEffectEvent(() => dispatch(pemMultiFunc({ value: null }, types.pemSetUbahItemType)));
  useEffect(() => void take(), []);
  const title = given?.screen === 'menuPembelianCari' ? 'Detail Obat' : 'Ubah Detail Obat';
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title={title} backButton light notifOrderChatVisible={false} />
      {given ? <Editor navigation={navigation} {...given} /> : <Empty title="Gagal mengambil Data item.." />}
    </View>
  );
};

/** What keeps a line from being taken, and why. */
function gapOf(line: PurchaseLine): [title: string, message: string] | undefined {
  const free = String(line.pemdobonusjumlah);
  if (isBarcode(free)) return ['Jumlah', `${free} adalah barcode, bukan jumlah bonus`];
  if (readAmount(line.jumlah) < 1) return ['Jumlah', 'Jumlah yang Anda masukkan kurang dari 1.'];
  if (!line.pemdoexpired) return ['Tanggal Expired', 'Tanggal belum diisi'];
  if (!line.pemdonobatch) return ['No Batch', 'No. belum diisi'];
  const bonus = readAmount(line.pemdobonusjumlah) > 0;
  if (bonus && !line.batch_bonus) return ['No Batch Bonus', 'No. Bonus belum diisi'];
  return bonus && !line.exp_bonus ? ['Tanggal Expired Bonus', 'Tanggal Bonus belum diisi'] : undefined;
}

/** The bonus has the batch and expiry of the goods that were paid for, until it is given its own. */
const ofBonus = { pemdonobatch: 'batch_bonus', pemdoexpired: 'exp_bonus' } as const;
type OfGoods = keyof typeof ofBonus;
const bonusHasOwn = (line: PurchaseLine, name: OfGoods) => ![line[name], ''].includes(line[ofBonus[name]]);

const Editor = ({ navigation, index, screen, data }: LineToEdit & Pick<ScreenProps, 'navigation'>) => {
  const dispatch = useAppDispatch();
  const { pemHeader, pemDetail, cart } = useAppSelector((state) => state.pembelianReducer);
  const settings = pemDetail.setting_transaksi;
  const { warn, ask, alerts } = useAlerts();
  const typing = useKeyboardVisible();
  const isNew = screen === 'menuPembelianCari';
  const [line, setLine] = useState(() => {
    const priced = countHrgPpnMargin(data, pemHeader, settings);
    return readDay(data.pemdoexpired) ? priced : { ...priced, pemdoexpired: '', exp_bonus: '' };
  });
  useEffect(() => () => void dispatch(recount()), [dispatch]);
  const now = useRef(line);
  const change = (next: PurchaseLine) => {
    now.current = next;
    setLine(next);
  };
  const set = (part: Partial<PurchaseLine>) => change({ ...now.current, ...part });
  const own = useRef({ pemdonobatch: bonusHasOwn(line, 'pemdonobatch'), pemdoexpired: bonusHasOwn(line, 'pemdoexpired') });
  const setOfGoods = (name: OfGoods, value: string) => set({ [name]: value, ...(!own.current[name] && { [ofBonus[name]]: value }) });
  const setOfBonus = (name: OfGoods, value: string) => {
    set({ [ofBonus[name]]: value });
    own.current[name] = bonusHasOwn(now.current, name);
  };

  const [changeUnit, changingUnit] = usePurchaseAction(async (soid: string) => {
    const unit = line.satuan?.find((one) => String(one.soid) === soid);
    if (!unit || !finishTyping()) return;
    const prices = await apiUbahSatuanObat(unit.sodid);
    change(setUnit(now.current, unit.soid, prices, pemHeader, settings));
  });
  const chooseDay = async (name: 'pemdoexpired' | 'exp_bonus', setDay: typeof setOfGoods) => {
    const day = await pickDate({ value: readDay(now.current[name]) ?? new Date() });
    if (day) setDay('pemdoexpired', tglSpasi(day));
  };

  const back = () => navigation.navigate('menuPembelianIndex', undefined, { pop: true });
  const validateUbahObat = (edited: PurchaseLine) => {
    dispatch(putLine(edited, isNew ? undefined : index));
    back();
  };
  const onSimpan = () => {
    if (!finishTyping()) return;
    Keyboard.dismiss();
    const { pemdonobatch, batch_bonus } = now.current;
    // keyboards put a blank behind a word, and "B1 " would be another batch
    const edited = { ...now.current, pemdonobatch: pemdonobatch.trim(), batch_bonus: batch_bonus.trim() };
    const gap = gapOf(edited);
    if (gap) return warn(gap[1], { title: gap[0] });
    const name = `"${edited.obatnama}"`;
    const question = isNew
      ? { title: 'Simpan Pilihan', message: `Apakah Anda yakin menyimpan obat ${name} ke dalam keranjang?` }
      : { title: 'Simpan Perubahan', message: `Pilih "YA" jika Anda mengubah detail obat ${name} dengan data yang sudah diinput.` };
    // suppliers may list a batch twice, at two prices; or it was entered twice by mistake
    const twins = isSameGoods(edited, data) ? [] : cart.filter((one, at) => (isNew || at !== index) && isSameGoods(one, edited));
    if (twins.length) {
      question.message =
        `${name} batch ${edited.pemdonobatch} sudah ada di keranjang: ${twins.map(boughtText).join(', ')}. ` +
        `Simpan ${boughtText(edited)} sebagai baris tersendiri?`;
    }
    ask({ ...question, ...yesNo }, () => validateUbahObat(edited));
  };
  const onBatal = () => {
    const name = `"${line.obatnama}"`;
    const question = isNew
      ? { title: 'Batal Memilih', message: `Apakah Anda yakin tidak menyimpan obat ${name} ke dalam keranjang?` }
      : { title: 'Batal Mengubah', message: `Pilih "YA" jika Anda tidak mengubah detail obat ${name} dengan data yang sudah diinput.` };
    ask({ ...question, ...yesNo }, () => navigation.goBack());
  };

  const amount = (label: string, field: LineField) => (
    <AmountInput
      label={label}
      value={line[field]}
      onEnter={(typed) => change(setLineField(now.current, field, typed, pemHeader, settings))}
    />
  );
  const day = (label: string, field: 'pemdoexpired' | 'exp_bonus', setDay: typeof setOfGoods) => (
    <Select label={label} icon="calendar-alt" value={tglSingkatID(readDay(line[field]))} onPress={() => void chooseDay(field, setDay)} />
  );
  const told = (label: string, value: unknown) => <AmountInput label={label} value={value} readOnly />;
  const units = (line.satuan ?? []).map(({ soid, sonama }) => ({ value: String(soid), text: sonama }));

  return (
    <>
      <FormScroll contentContainerStyle={styles.form}>
        <Section title="Harga Beli" open>
          <Field title="Kode Obat" value={line.obatkode} readOnly />
          <Field title="Nama Obat" value={line.obatnama} readOnly multiline />
          {amount('Jumlah', 'jumlah')}
          <Chips label="Satuan" options={units} value={String(line.id)} onChange={(soid) => void changeUnit(soid)} />
          {amount('Harga Beli', 'hrgbeli')}
          {told('Subtotal', line.subtotal)}
          <Pair>
            {amount('Diskon(%)', 'diskon')}
            {amount('Nominal Diskon', 'nominaldiskon')}
          </Pair>
          <Pair>
            {told('HPP', line.hrgpp)}
            {told('Hna + PPN', line.hrghnappn)}
          </Pair>
          <Field
            title="No. Batch"
            value={line.pemdonobatch}
            autoCapitalize="characters"
            autoCorrect={false}
            selectTextOnFocus
            onChangeText={(text) => setOfGoods('pemdonobatch', text)}
          />
          {day('Tanggal Expired', 'pemdoexpired', setOfGoods)}
        </Section>
        <Section title="Bonus">
          <Field
            title="Jumlah"
            amount
            whole
            inputMode="numeric"
            selectTextOnFocus
            value={String(Math.trunc(readAmount(line.pemdobonusjumlah)))}
            onChangeText={(text) => set({ pemdobonusjumlah: text.replace(/^0+/, '') || '0' })}
          />
          <Chips
            label="Satuan Bonus"
            options={units}
            value={String(line.pemdobonussoid)}
            onChange={(soid) => {
              const unit = line.satuan?.find((one) => String(one.soid) === soid);
              if (unit) set({ idbonus: unit.soid, pemdobonussoid: unit.soid, bonuskonversi: unit.sodhasilkonversi });
            }}
          />
          <Field
            title="No. Batch Bonus"
            value={line.batch_bonus}
            autoCapitalize="characters"
            autoCorrect={false}
            selectTextOnFocus
            onChangeText={(text) => setOfBonus('pemdonobatch', text)}
          />
          {day('Tanggal Expired Bonus', 'exp_bonus', setOfBonus)}
        </Section>
      </FormScroll>
      {!typing && (
        <View style={column}>
          <TotalBar sums={[{ name: 'Total', amount: toCurrency(line.total, 2) }]} />
          <View style={styles.buttons}>
            <Button text="BATAL" icon="times" style={styles.half} onPress={onBatal} />
            <Button kind="go" text="SIMPAN" icon="check" style={styles.half} onPress={onSimpan} />
          </View>
        </View>
      )}
      <ProgressDialog visible={changingUnit} message="Loading..." />
      <ReadyForCodes />
      {alerts}
    </>
  );
};

/** Fields under a title that opens and closes them. */
const Section = ({ title, open: openFirst = false, children }: { title: string; open?: boolean; children: ReactNode }) => {
  const [open, setOpen] = useState(openFirst);
  return (
    <View style={styles.section}>
      <Pressable
        role="button"
        aria-expanded={open}
        android_ripple={{ color: look.line }}
        style={styles.title}
        onPress={() => setOpen(!open)}
      >
        <Text style={font.strong}>{title}</Text>
        <Icon name={open ? 'chevron-up' : 'chevron-down'} size={16} />
      </Pressable>
      {open && children}
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, padding: look.margin, gap: 12 },
  section: { gap: 12 },
  title: {
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  half: { flexGrow: 1, flexBasis: 0 },
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: look.margin, paddingBottom: look.margin },
});

import dayjs from 'dayjs';
import { Pressable, StyleSheet, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { dateDurasi, tglSpasi } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { LabeledTextInput } from '#/core/ui/LabeledTextInput';
import { look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';
import { AmountField } from '#/payment/AmountField';
import { CashButtons } from '#/payment/CashButtons';
import type { useInvoice } from '#/payment/useInvoice';
import type { BankAccount } from '#/sale/settings';
import type { Invoice } from '#/sale/types';

type Props = Pick<ReturnType<typeof useInvoice>, 'field' | 'fakturdetail' | 'change' | 'leaveField' | 'totals'> & {
  listBank: BankAccount[];
};

/** What the chosen payment method asks for. */
export const MethodFields = (props: Props) => {
  const { fakturdetail, totals } = props;
  const change = <AmountField editable={false} label="Jumlah Kembalian" value={toCurrency(totals.change)} />;
  switch (fakturdetail.pjjenis) {
    case 'tunai':
      return (
        <>
          <CashFields {...props} />
          <View style={styles.row}>{change}</View>
        </>
      );
    case 'kartu':
      return (
        <>
          <CardFields {...props} />
          <View style={styles.row}>{change}</View>
        </>
      );
    case 'kredit':
      return <CreditFields {...props} />;
    case 'qris':
      return null;
  }
};

const CashFields = ({ field, change }: Props) => (
  <>
    <CashButtons onPress={(pjtunai) => change({ pjtunai })} />
    <View style={styles.row}>
      <AmountField label="Cash" {...field('pjtunai')} />
    </View>
  </>
);

const CardFields = ({ field, fakturdetail, change, leaveField, listBank }: Props) => (
  <>
    <View style={styles.row}>
      <AmountField label="Cash" {...field('jmltunai')} />
      <AmountField label="Jumlah Kartu" {...field('pjkartu')} />
    </View>
    <PoppinsText type="semibold" style={styles.title}>
      Pilih Akun Bank
    </PoppinsText>
    <View role="radiogroup" aria-label="Akun Bank" style={styles.banks}>
      {listBank.map(({ akid, aknama }) => {
        const chosen = String(akid) === fakturdetail.bankid;
        return (
          <Pressable
            key={akid}
            role="radio"
            aria-checked={chosen}
            style={[styles.bank, chosen && styles.chosen]}
            onPress={() => change({ bankid: String(akid) })}
          >
            <PoppinsText style={chosen ? styles.chosenText : styles.text}>{aknama}</PoppinsText>
          </Pressable>
        );
      })}
    </View>
    <LabeledTextInput
      title="Nama Bank / No. Kartu"
      autoCapitalize="characters"
      value={fakturdetail.pjket}
      onChangeText={(pjket) => change({ pjket })}
      onFocus={leaveField}
    />
  </>
);

/** Credit is given from the day on which the sale is paid. */
function dueOn(date: Date): Pick<Invoice, 'pjdeadline' | 'durasihari'> {
  const [start, end] = [dayjs().startOf('day'), dayjs(date).startOf('day')];
  return { pjdeadline: date, durasihari: String(dateDurasi({ start, end })) };
}

const CreditFields = ({ field, fakturdetail, change, leaveField }: Props) => {
  const { pjdeadline, durasihari } = fakturdetail;
  const choose = async () => {
    leaveField();
    const date = await pickDate({ value: pjdeadline, minimumDate: new Date(), display: 'spinner' });
    if (date) change(dueOn(date));
  };
  return (
    <>
      <View style={styles.row}>
        <AmountField label="Uang Muka" {...field('pjdp')} />
      </View>
      <View style={styles.row}>
        <Pressable role="button" aria-label={`Jatuh Tempo ${tglSpasi(pjdeadline)}`} style={styles.due} onPress={() => void choose()}>
          <View style={styles.dueTexts}>
            <PoppinsText style={styles.label}>Jatuh Tempo</PoppinsText>
            <PoppinsText type="semibold" style={styles.date}>
              {tglSpasi(pjdeadline)}
            </PoppinsText>
          </View>
          <Icon name="calendar-alt" size={20} color={themeobject.main} />
        </Pressable>
        <LabeledTextInput
          title="Hari"
          numberOnly
          inputMode="numeric"
          maxLength={5}
          containerStyle={styles.days}
          value={durasihari}
          onChangeText={(days) => change({ durasihari: days, pjdeadline: dayjs().add(readAmount(days), 'day').toDate() })}
          onFocus={leaveField}
        />
      </View>
    </>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  title: { fontSize: 15, color: look.ink },
  banks: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  bank: {
    minHeight: look.touch,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: themeobject.lightgray,
    backgroundColor: 'white',
  },
  chosen: { borderColor: themeobject.main, backgroundColor: themeobject.main },
  text: { fontSize: 15, color: look.ink },
  chosenText: { fontSize: 15, color: 'white' },
  due: {
    flex: 2,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: themeobject.lightgray,
    backgroundColor: 'white',
  },
  dueTexts: { flex: 1, gap: 4 },
  label: { fontSize: 13, color: look.muted },
  date: { fontSize: 18, color: look.ink },
  days: { flex: 1 },
});

import dayjs from 'dayjs';
import type { ComponentType } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { dateDurasi, tglSpasi } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { useToday } from '#/core/hooks/useToday';
import { Chips } from '#/core/ui/form/Chip';
import { Field, Select } from '#/core/ui/form/Field';
import { font } from '#/core/ui/look';
import { AmountField } from '#/payment/AmountField';
import { CashButtons } from '#/payment/CashButtons';
import { dueOn } from '#/payment/invoiceFields';
import type { Method } from '#/payment/methods';
import type { useInvoice } from '#/payment/useInvoice';
import type { BankAccount } from '#/sale/settings';

type Props = Pick<ReturnType<typeof useInvoice>, 'field' | 'fakturdetail' | 'change' | 'leaveField' | 'totals'> & {
  listBank: BankAccount[];
};

const Change = ({ totals }: Props) => (
  <View style={styles.row}>
    <AmountField editable={false} label="Jumlah Kembalian" value={toCurrency(totals.change)} />
  </View>
);

const CashFields = (props: Props) => (
  <>
    <CashButtons onPress={(pjtunai) => props.change({ pjtunai })} />
    <View style={styles.row}>
      <AmountField label="Cash" {...props.field('pjtunai')} />
    </View>
    <Change {...props} />
  </>
);

const CardFields = (props: Props) => {
  const { field, fakturdetail, change, leaveField, listBank } = props;
  return (
    <>
      <View style={styles.row}>
        <AmountField label="Cash" {...field('jmltunai')} />
        <AmountField label="Jumlah Kartu" {...field('pjkartu')} />
      </View>
      <Text style={font.strong}>Pilih Akun Bank</Text>
      <Chips
        label="Akun Bank"
        options={listBank.map(({ akid, aknama }) => ({ value: String(akid), text: aknama }))}
        value={fakturdetail.bankid}
        onChange={(bankid) => change({ bankid })}
      />
      <Field
        title="Nama Bank / No. Kartu"
        words
        autoCapitalize="characters"
        value={fakturdetail.pjket}
        onChangeText={(pjket) => change({ pjket })}
        onFocus={leaveField}
      />
      <Change {...props} />
    </>
  );
};

const daysUntil = (date: Date) => dateDurasi({ start: dayjs().startOf('day'), end: dayjs(date).startOf('day') });

const CreditFields = ({ field, fakturdetail, change, leaveField }: Props) => {
  useToday();
  const due = dueOn(fakturdetail, new Date());
  const choose = async () => {
    leaveField();
    const date = await pickDate({ value: due, minimumDate: new Date(), display: 'spinner' });
    if (date) change({ pjdeadline: date, durasihari: String(daysUntil(date)) });
  };
  return (
    <>
      <View style={styles.row}>
        <AmountField label="Uang Muka" {...field('pjdp')} />
      </View>
      <View style={styles.row}>
        <Select label="Jatuh Tempo" icon="calendar-alt" value={tglSpasi(due)} style={styles.due} onPress={() => void choose()} />
        <Field
          title="Hari"
          whole
          inputMode="numeric"
          maxLength={5}
          containerStyle={styles.days}
          // nobody types behind or before a 0: 30 would be 300 days
          value={fakturdetail.durasihari === '0' ? '' : fakturdetail.durasihari}
          placeholder="0"
          onChangeText={(days) => change({ durasihari: days, pjdeadline: undefined })}
          onFocus={leaveField}
        />
      </View>
    </>
  );
};

const fieldsOf: Record<Method, ComponentType<Props>> = {
  tunai: CashFields,
  kartu: CardFields,
  kredit: CreditFields,
  qris: () => null,
};

/** What the chosen payment method asks for. */
export const MethodFields = (props: Props) => {
  const Fields = fieldsOf[props.fakturdetail.pjjenis];
  return <Fields {...props} />;
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  due: { flex: 2 },
  days: { flex: 1 },
});

import { StyleSheet, View } from 'react-native';

import { formatIfHasDecimal, toCurrency } from '#/core/format/money';
import { useAppSelector } from '#/core/store/hooks';
import { AmountField } from '#/payment/AmountField';
import type { useInvoice } from '#/payment/useInvoice';
import { DiscountAccessButton } from '#/sale/DiscountAccessButton';
import type { Promotion } from '#/sale/promotions';

type Props = Pick<ReturnType<typeof useInvoice>, 'field' | 'totals'> & { promotion: Promotion; lvl: string };

/** From the discount to the total. */
export const InvoiceFields = ({ field, totals, promotion, lvl }: Props) => {
  const mayDiscount = useAppSelector(({ transaksipenjualanReducer: sale }) => sale.activeDiskonUser || sale.activeDiskon);
  const told = (label: string, value: string) => <AmountField editable={false} label={label} value={value} />;
  const percent = promotion.pjdiskonpromo;
  return (
    <>
      {promotion.pjpromo ? (
        <View style={styles.row}>
          {told('Nominal Diskon Member', toCurrency(promotion.pjnominalpromo))}
          {told('Diskon(%)', toCurrency(percent, Number.isInteger(percent) ? 0 : 2))}
        </View>
      ) : (
        <View style={styles.row}>
          {lvl !== '1' && <DiscountAccessButton />}
          <AmountField label="Nominal Diskon" editable={mayDiscount} {...field('pjdiskontext')} />
          <AmountField label="Diskon(%)" editable={mayDiscount} {...field('pjdiskon')} />
        </View>
      )}
      <View style={styles.row}>
        {told('Nominal Pajak', toCurrency(totals.pajaktext))}
        <AmountField label="Pajak(%)" {...field('pjpajak')} />
      </View>
      <View style={styles.row}>
        <AmountField label="Biaya Pengiriman" {...field('pjbiaya')} />
        {totals.selisihPembulatan > 0 && told('Nominal Pembulatan', formatIfHasDecimal(totals.selisihPembulatan))}
      </View>
      <View style={styles.row}>
        <AmountField editable={false} label="Total Akhir" value={toCurrency(totals.total)} textStyle={styles.total} />
      </View>
    </>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  total: { fontSize: 26 },
});

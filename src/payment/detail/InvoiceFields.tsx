import { StyleSheet, View } from 'react-native';

import { formatIfHasDecimal, toCurrency } from '#/core/format/money';
import { font } from '#/core/ui/look';
import { AmountField } from '#/payment/AmountField';
import { DiscountAndTax } from '#/payment/DiscountAndTax';
import type { useInvoice } from '#/payment/useInvoice';
import type { Promotion } from '#/sale/cart/promotions';

type Props = Pick<ReturnType<typeof useInvoice>, 'field' | 'totals'> & { promotion: Promotion };

/** From the discount to the total. */
export const InvoiceFields = (props: Props) => {
  const { field, totals } = props;
  return (
    <>
      <DiscountAndTax {...props} memberLabel="Nominal Diskon Member" />
      <View style={styles.row}>
        <AmountField label="Biaya Pengiriman" {...field('pjbiaya')} />
        {totals.selisihPembulatan > 0 && (
          <AmountField editable={false} label="Nominal Pembulatan" value={formatIfHasDecimal(totals.selisihPembulatan)} />
        )}
      </View>
      <View style={styles.row}>
        <AmountField editable={false} label="Total Akhir" value={toCurrency(totals.total)} textStyle={font.total} />
      </View>
    </>
  );
};

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: 8 } });

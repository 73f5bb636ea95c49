import { StyleSheet, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { useSession } from '#/core/session/useSession';
import { useAppSelector } from '#/core/store/hooks';
import { AmountField } from '#/payment/AmountField';
import type { useInvoice } from '#/payment/useInvoice';
import type { Promotion } from '#/sale/cart/promotions';
import { DiscountAccessButton } from '#/sale/discount/DiscountAccessButton';

type Props = Pick<ReturnType<typeof useInvoice>, 'field' | 'totals'> & { promotion: Promotion; memberLabel: string };

/** A member's promotion, or a discount for those who may give one; and the tax. */
export const DiscountAndTax = ({ field, totals, promotion, memberLabel }: Props) => {
  const mayDiscount = useAppSelector(({ transaksipenjualanReducer: sale }) => sale.activeDiskonUser || sale.activeDiskon);
  const { lvl = '1' } = useSession('lvl') ?? {};
  const percent = promotion.pjdiskonpromo;
  return (
    <>
      {promotion.pjpromo ? (
        <View style={styles.row}>
          <AmountField editable={false} label={memberLabel} style={styles.wide} value={toCurrency(promotion.pjnominalpromo)} />
          <AmountField editable={false} label="Diskon(%)" value={toCurrency(percent, Number.isInteger(percent) ? 0 : 2)} />
        </View>
      ) : (
        <View style={styles.row}>
          {lvl !== '1' && <DiscountAccessButton />}
          <AmountField label="Nominal Diskon" editable={mayDiscount} {...field('pjdiskontext')} />
          <AmountField label="Diskon(%)" editable={mayDiscount} {...field('pjdiskon')} />
        </View>
      )}
      <View style={styles.row}>
        <AmountField editable={false} label="Nominal Pajak" value={toCurrency(totals.pajaktext)} />
        <AmountField label="Pajak(%)" {...field('pjpajak')} />
      </View>
    </>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  // its label is the longest
  wide: { flexGrow: 2 },
});

import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { useAppSelector } from '#/core/store/hooks';
import { look } from '#/core/ui/look';
import { getTotal } from '#/sale/cart/tillTotal';
import { s } from '#/sale/look';
import { barHeight } from '#/sale/SaleBar';

/** What the customer has to pay, to be read from the other side of the counter. `top`: what the phone's own bar covers. */
export const CustomerTotal = ({ top }: { top: number }) => {
  const { total } = useAppSelector(getTotal);
  const busy = useAppSelector((state) => state.transaksipenjualanReducer.loadingPJ);
  return (
    <View style={[styles.bar, { paddingTop: top + 4 }]}>
      <View style={styles.box}>
        {busy && <ActivityIndicator color={look.brand} aria-label="Memuat" />}
        <Text style={[s.customerTotal, styles.total]} numberOfLines={1} adjustsFontSizeToFit aria-label={`Total ${toCurrency(total)}`}>
          {toCurrency(total)}
        </Text>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  bar: { paddingHorizontal: 8, paddingBottom: 4, backgroundColor: look.brand },
  box: {
    height: barHeight - 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    borderRadius: look.radius,
    backgroundColor: look.white,
  },
  total: { flex: 1, textAlign: 'right' },
});

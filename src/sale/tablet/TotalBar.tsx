import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { toCurrency } from '#/core/format/money';
import { themeobject } from '#/core/stage/theme';
import { useAppSelector } from '#/core/store/hooks';
import { getTotal } from '#/sale/tillTotal';

export const barHeight = 60;

/** What the customer has to pay, to be read from the other side of the counter. */
export const TotalBar = () => {
  const { top } = useSafeAreaInsets();
  const { total } = useAppSelector(getTotal);
  const busy = useAppSelector((state) => state.transaksipenjualanReducer.loadingPJ);
  return (
    <View style={[styles.bar, { paddingTop: top + 6 }]}>
      <View style={styles.box}>
        {busy && <ActivityIndicator color={themeobject.main} aria-label="Memuat" />}
        <Text style={styles.total} numberOfLines={1} adjustsFontSizeToFit aria-label={`Total ${toCurrency(total)}`}>
          {toCurrency(total)}
        </Text>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  bar: { paddingHorizontal: 10, paddingBottom: 6, backgroundColor: themeobject.main },
  box: {
    height: barHeight - 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    borderRadius: 8,
    backgroundColor: 'white',
  },
  total: { flex: 1, fontSize: 30, fontWeight: 'bold', textAlign: 'right', color: themeobject.statusbar },
});

import { ActivityIndicator, Keyboard, Pressable, StyleSheet, Text, View } from 'react-native';
import { useStore } from 'react-redux';

import { plainCurrency, toCurrency } from '#/core/format/money';
import type { Navigation } from '#/core/navigation/types';
import { themeobject } from '#/core/stage/theme';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { finishTyping } from '#/core/ui/typing';
import { shownKeys } from '#/sale/cartLines';
import { isMixtureHead } from '#/sale/lines';
import { setState } from '#/sale/state';
import { s } from '#/sale/styles';
import { getBulat, getDiskonMember, getTotal } from '#/sale/tillTotal';

type Props = { navigation: Navigation; embedded: boolean; resetVisible: boolean; onReset: () => void };

/** What the sale comes to, and the way to the payment. */
export const Footer = ({ navigation, embedded, resetVisible, onReset }: Props) => {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const { subtotal, diskon, total } = useAppSelector(getTotal);
  const { pjnominalpromo, pjdiskonpromo } = useAppSelector(getDiskonMember);
  const listCustom = useAppSelector((state) => state.transaksipenjualanReducer.listCustom);
  const stgApp = useAppSelector((state) => state.transaksipenjualanReducer.stgApp);
  const cstmbralon = useAppSelector(getBulat);
  const empty = useAppSelector((state) => state.transaksipenjualanReducer.cart.length === 0);
  // lines or prices are on their way
  const busy = useAppSelector((state) => state.transaksipenjualanReducer.loadingPJ);
  const settings = useAppSelector((state) => state.transaksipenjualanReducer.settings);
  const off = empty || busy || settings !== 'known';
  const items = `${useAppSelector(shownKeys).length} Item`;

  const pay = () => {
    if (!finishTyping()) return;
    const { cart } = store.getState().transaksipenjualanReducer;
    if (!cart.length) return;
    Keyboard.dismiss();
    dispatch(setState({ racikanQty: cart.filter(isMixtureHead) }));
    navigation.navigate('menuTransPenjualanObatbatchV2BayarCepat', { listCustom, cstmbralon, pjpajak: String(stgApp.stgppn) });
  };

  return (
    <View style={styles.foot}>
      {!empty && resetVisible && (
        <Pressable role="button" aria-label="Batalkan penjualan" style={s.resetButton} onPress={onReset}>
          <Icon name="times" size={24} color={themeobject.dangercolor} />
        </Pressable>
      )}
      {settings !== 'known' ? (
        <View style={styles.member}>
          <ActivityIndicator size="small" color={styles.memberText.color} />
          <Text style={styles.memberText} aria-live="polite">
            {settings === 'asked' ? 'Memuat pengaturan penjualan...' : 'Pengaturan penjualan belum bisa dimuat, dicoba lagi...'}
          </Text>
        </View>
      ) : pjnominalpromo > 0 ? (
        <View style={styles.member}>
          <Icon name="star" solid size={14} color={themeobject.orange} />
          <Text style={styles.memberText}>Anda mendapatkan diskon member {toCurrency(pjdiskonpromo, 2)}%</Text>
        </View>
      ) : (
        <View style={styles.strip} />
      )}
      <View style={styles.row}>
        <View style={styles.sums}>
          <Sum name="Sub Total" amount={subtotal} />
          <Sum name="Diskon" amount={diskon} />
        </View>
        <Pressable
          role="button"
          aria-label={`Bayar ${plainCurrency(total)}, ${items}`}
          disabled={off}
          android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }}
          style={[styles.pay, off && styles.disabled]}
          onPress={pay}
        >
          <Icon name="money-bill-wave" size={20} color="white" />
          <View style={styles.payTexts}>
            <Text style={styles.total} numberOfLines={1} adjustsFontSizeToFit>
              {embedded ? 'BAYAR' : plainCurrency(total)}
            </Text>
            <Text style={[s.tHeader, s.tFontSmall]}>{items}</Text>
          </View>
          <Icon name="chevron-right" size={16} color="white" />
        </Pressable>
      </View>
    </View>
  );
};

const Sum = ({ name, amount }: { name: string; amount: number }) => (
  <View style={styles.sum}>
    <Text style={styles.sumName}>{name}</Text>
    <Text style={styles.sumAmount} numberOfLines={1}>
      {plainCurrency(amount)}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  foot: { backgroundColor: 'white', borderTopWidth: 1, borderTopColor: look.line },
  member: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 8,
    backgroundColor: themeobject.bootstrapWarning,
  },
  memberText: { flexShrink: 1, fontSize: 14, color: '#664D03' },
  strip: { height: 6 },
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 10, paddingBottom: 10, paddingTop: 4 },
  sums: { flex: 1, justifyContent: 'center', gap: 4, paddingHorizontal: 10, borderWidth: 1, borderColor: look.line, borderRadius: 8 },
  sum: { flexDirection: 'row', justifyContent: 'space-between', gap: 8 },
  sumName: { fontSize: 13, color: look.muted },
  sumAmount: { flexShrink: 1, fontSize: 14, fontWeight: 'bold', color: look.ink },
  pay: {
    flex: 1.1,
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeobject.materialgreen,
  },
  disabled: { backgroundColor: '#9AA5B1' },
  payTexts: { flex: 1 },
  total: { fontSize: 19, fontWeight: 'bold', color: 'white' },
});

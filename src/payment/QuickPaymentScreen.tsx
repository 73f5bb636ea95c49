import { useEffect, useRef } from 'react';
import { type LayoutChangeEvent, type ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { formatIfHasDecimal, toCurrency } from '#/core/format/money';
import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Field } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { font, fullPage, look } from '#/core/ui/look';
import { AmountField } from '#/payment/AmountField';
import { CashButtons } from '#/payment/CashButtons';
import { DiscountAndTax } from '#/payment/DiscountAndTax';
import { WithKeypad } from '#/payment/NumericKeypad';
import { PaymentHeader } from '#/payment/PaymentHeader';
import { saleConfirmed } from '#/payment/questions';
import { useInvoice } from '#/payment/useInvoice';
import { usePaying } from '#/payment/usePaying';
import { getDiskonMember } from '#/sale/cart/tillTotal';

type Props = ScreenProps<{ pjpajak?: string; cstmbralon?: boolean | null }>;

/** The short way to pay: cash, and the change at a glance. */
export const QuickPaymentScreen = ({ navigation, route }: Props) => {
  const promotion = useAppSelector(getDiskonMember);
  const invoice = useInvoice(promotion, { pjpajak: route.params?.pjpajak ?? '0.00', first: 'pjtunai' });
  const { fakturdetail, change, totals, step, keypad, field, leaveField } = invoice;
  const { pjpajak } = fakturdetail;
  const { warn, ask, alerts } = useAlerts();
  const { pay, paying } = usePaying({ navigation, warn });

  // one way at a time: another payment would open over the question, and over the sale that is being saved
  const [choose] = useAction(async (way: 'cash' | 'other') => {
    if (way === 'other') navigation.replace('menuTransPenjualanObatbatchV2BayarDetail', { ...route.params, pjpajak });
    else if (await saleConfirmed(invoice)) await pay({ fakturdetail, promotion, step });
  });
  // where not everything fits above the keypad: from the total to the change
  const { height } = useWindowDimensions();
  const scroll = useRef<ScrollView>(null);
  const top = useRef<number>(undefined);
  const showTotal = () => scroll.current?.scrollTo({ y: top.current ?? 0, animated: false });
  const place = ({ nativeEvent }: LayoutChangeEvent) => {
    const isFirst = top.current === undefined;
    top.current = nativeEvent.layout.y + 8;
    if (isFirst) showTotal();
  };
  // also once the phone is turned
  useEffect(showTotal, [height]);
  const total = toCurrency(totals.total);
  // on a small phone they share a row, so that the change stays in sight above the keypad
  const shared = height < 700 && total.length < 10 && !(totals.selisihPembulatan > 0);

  return (
    <View style={fullPage}>
      <PaymentHeader navigation={navigation} ask={ask} />
      <WithKeypad {...keypad}>
        <FormScroll ref={scroll} contentContainerStyle={styles.content}>
          <View style={styles.part}>
            <DiscountAndTax {...invoice} promotion={promotion} memberLabel="Nominal Diskon (Membership)" />
            <View style={shared ? styles.row : styles.rows} onLayout={place}>
              <View style={[styles.row, shared && styles.share]}>
                <AmountField editable={false} label="Total" value={total} textStyle={font.total} />
                {totals.selisihPembulatan > 0 && (
                  <AmountField editable={false} label="Nominal Pembulatan" value={formatIfHasDecimal(totals.selisihPembulatan)} />
                )}
              </View>
              <View style={[styles.row, shared && styles.share]}>
                <AmountField label="Cash" {...field('pjtunai')} />
              </View>
            </View>
          </View>
          <View style={styles.part}>
            <CashButtons onPress={(pjtunai) => change({ pjtunai })} />
            <View style={styles.row}>
              <AmountField editable={false} label="Kembalian" value={toCurrency(totals.change)} textStyle={font.total} />
            </View>
            <Field
              title="No. Faktur Pajak"
              autoCapitalize="sentences"
              value={fakturdetail.pjfakturpajak}
              onChangeText={(pjfakturpajak) => change({ pjfakturpajak })}
              onFocus={leaveField}
            />
          </View>
        </FormScroll>
        <View style={styles.buttons}>
          <Button place="foot" text="NON TUNAI" style={styles.share} onPress={() => void choose('other')} />
          <Button place="foot" kind="go" text="TUNAI" style={styles.share} onPress={() => void choose('cash')} />
        </View>
      </WithKeypad>
      {alerts}
      {paying}
    </View>
  );
};

const styles = StyleSheet.create({
  // one column on a phone, two on a tablet
  content: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: 1000,
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: 16,
    rowGap: 8,
    padding: look.margin,
  },
  part: { flexGrow: 1, flexBasis: 300, maxWidth: '100%', gap: 8 },
  row: { flexDirection: 'row', gap: 8 },
  rows: { gap: 8 },
  buttons: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: 1000,
    flexDirection: 'row',
    gap: 8,
    paddingHorizontal: look.margin,
    paddingVertical: 8,
  },
  share: { flex: 1 },
});

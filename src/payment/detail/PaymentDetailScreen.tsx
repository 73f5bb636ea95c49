import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type LayoutChangeEvent, type ScrollView, StyleSheet, Text, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Chips } from '#/core/ui/form/Chip';
import { Field } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { font, fullPage, look } from '#/core/ui/look';
import { OpeningProgress } from '#/core/ui/Progress';
import { getJenisPembayaran, type Method, methods } from '#/payment/methods';
import { WithKeypad } from '#/payment/NumericKeypad';
import { PaymentHeader } from '#/payment/PaymentHeader';
import { useQrisPayment } from '#/payment/qris/useQrisPayment';
import { saleConfirmed } from '#/payment/questions';
import { useInvoice } from '#/payment/useInvoice';
import { usePaying } from '#/payment/usePaying';
import { chosenPromotion } from '#/sale/cart/promotions';
import { getDiskonMember } from '#/sale/cart/tillTotal';

import { InvoiceFields } from './InvoiceFields';
import { MethodFields } from './MethodFields';
import { cekOpsiPromo, type Offer, promotionOffers, tapOffer } from './promotionChoice';
import { PromotionOffers } from './PromotionOffers';
import { useOpening } from './useOpening';

/** Takes payment by every method, with a member promotion or a discount. */
export const PaymentDetailScreen = ({ navigation, route }: ScreenProps<{ pjpajak?: string }>) => {
  const { cart, detail, stgmembership } = useAppSelector((state) => state.transaksipenjualanReducer);
  const memberDiscount = useAppSelector(getDiskonMember);
  const offers = useMemo(() => promotionOffers(detail, stgmembership, memberDiscount), [detail, stgmembership, memberDiscount]);
  const [opsipromo, setOpsipromo] = useState(() => cekOpsiPromo(offers));
  const promotion = useMemo(() => chosenPromotion(cart, detail, stgmembership, opsipromo), [cart, detail, stgmembership, opsipromo]);

  const pjpajak = route.params?.pjpajak ?? '0.00';
  const invoice = useInvoice(promotion, { pjpajak });
  const { fakturdetail, change, totals, step, activeField, keypad, leaveField } = invoice;
  const { listBank, qris, loadingPembayaran } = useOpening({ onFailure: navigation.goBack });

  const { warn, ask, alerts } = useAlerts();
  const { pay, paying } = usePaying({ navigation, warn });
  const { promptQris } = useQrisPayment({ ask, pay, ...qris });

  const tap = (kind: Offer['kind']) => {
    const choice = tapOffer(opsipromo, kind, offers);
    setOpsipromo(choice);
    leaveField();
    // a promotion takes the place of a discount
    if (choice[kind]) change({ pjdiskontext: '0.00', pjdiskon: '0.00' });
  };

  const paid = { fakturdetail, promotion, step, wholePercents: true };
  const submitPenjualan = async () => {
    if (await saleConfirmed(invoice)) await pay(paid);
  };
  const [bayar] = useAction(() => {
    leaveField();
    return fakturdetail.pjjenis === 'qris' ? promptQris(paid, totals.total) : submitPenjualan();
  });
  const onSelectJenisPembayaran = (method: Method) => {
    leaveField();
    change({ ...methods[method].choose(totals.total), pjjenis: method });
  };

  // the keypad leaves less room: what it writes into stays in sight
  const scroll = useRef<ScrollView>(null);
  const methodTop = useRef(0);
  const showActive = useCallback(() => {
    if (activeField)
      scroll.current?.scrollTo({ y: ['pjtunai', 'jmltunai', 'pjkartu', 'pjdp'].includes(activeField) ? methodTop.current : 0 });
  }, [activeField]);
  useEffect(showActive, [showActive]);
  const placeMethod = ({ nativeEvent }: LayoutChangeEvent) => {
    methodTop.current = nativeEvent.layout.y;
    showActive();
  };

  return (
    <View collapsable={false} style={fullPage} pointerEvents={loadingPembayaran ? 'none' : 'auto'}>
      <PaymentHeader navigation={navigation} ask={ask} />
      <WithKeypad {...keypad}>
        <FormScroll ref={scroll} contentContainerStyle={styles.content}>
          <View style={styles.part}>
            <PromotionOffers offers={offers} choice={opsipromo} onTap={tap} />
            <InvoiceFields {...invoice} promotion={promotion} />
          </View>
          <View style={styles.part} onLayout={placeMethod}>
            <Text style={font.strong}>Pilih Jenis Pembayaran</Text>
            <Chips
              row
              label="Jenis Pembayaran"
              options={getJenisPembayaran(qris.stgqrisaktif).map((value) => ({ value, text: methods[value].name }))}
              value={fakturdetail.pjjenis}
              onChange={onSelectJenisPembayaran}
            />
            <MethodFields {...invoice} listBank={listBank} />
            <Field
              title="No. Faktur Pajak"
              autoCapitalize="sentences"
              value={fakturdetail.pjfakturpajak}
              onChangeText={(pjfakturpajak) => change({ pjfakturpajak })}
              onFocus={leaveField}
            />
            <Button place="foot" kind="go" text="Bayar" onPress={() => void bayar()} />
          </View>
        </FormScroll>
      </WithKeypad>
      {alerts}
      {paying}
      <OpeningProgress visible={loadingPembayaran} message="Loading..." codes="now" />
    </View>
  );
};

const styles = StyleSheet.create({
  // one column on a phone, two on a tablet
  content: { flexDirection: 'row', flexWrap: 'wrap', gap: 16, padding: look.margin },
  part: { flexGrow: 1, flexBasis: 330, maxWidth: '100%', gap: 8 },
});

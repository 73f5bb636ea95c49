import { useEffect, useMemo, useRef, useState } from 'react';
import { Pressable, type ScrollView, StyleSheet, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { readAmount } from '#/core/format/numbers';
import type { ScreenProps } from '#/core/navigation/types';
import { themeobject } from '#/core/stage/theme';
import { useAppSelector } from '#/core/store/hooks';
import { FormScroll } from '#/core/ui/FormScroll';
import { LabeledTextInput } from '#/core/ui/LabeledTextInput';
import { look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';
import { ProgressDialog } from '#/core/ui/Progress';
import { useAction } from '#/core/ui/useAction';
import { useAlerts } from '#/core/ui/useAlerts';
import { NumericKeypad } from '#/payment/NumericKeypad';
import { PaymentHeader } from '#/payment/PaymentHeader';
import { useQrisPayment } from '#/payment/qris/useQrisPayment';
import { confirmed, saleConfirmed } from '#/payment/questions';
import { useInvoice } from '#/payment/useInvoice';
import { usePaying } from '#/payment/usePaying';
import { chosenPromotion } from '#/sale/promotions';
import { getDiskonMember } from '#/sale/tillTotal';

import { InvoiceFields } from './InvoiceFields';
import { MethodFields } from './MethodFields';
import { getJenisPembayaran, type Method, methodNames, paymentTrouble, selectMethod } from './methods';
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
  const { listBank, qris, loadingPembayaran } = useOpening({
    onTax: (rate) => change((now) => (now.pjpajak === pjpajak ? { pjpajak: rate } : {})),
    onFailure: navigation.goBack,
  });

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
    const trouble = paymentTrouble(fakturdetail, totals.total);
    if (trouble) return systemAlert(trouble.title, trouble.message);
    const nothingDown = fakturdetail.pjjenis === 'kredit' && readAmount(fakturdetail.pjdp) <= 0;
    if (nothingDown && !(await confirmed('Konfirmasi Uang Muka 0', 'Apakah Anda akan menyimpan tanpa uang muka ?'))) return undefined;
    return (await saleConfirmed(totals)) ? pay(paid) : undefined;
  };
  const [bayar] = useAction(() => {
    leaveField();
    return fakturdetail.pjjenis === 'qris' ? promptQris(paid, totals.total) : submitPenjualan();
  });
  const onSelectJenisPembayaran = (method: Method) => {
    leaveField();
    change(selectMethod(method, totals.total));
  };

  // the keypad leaves less room: what it writes into stays in sight
  const scroll = useRef<ScrollView>(null);
  const methodTop = useRef(0);
  useEffect(() => {
    if (activeField)
      scroll.current?.scrollTo({ y: ['pjtunai', 'jmltunai', 'pjkartu', 'pjdp'].includes(activeField) ? methodTop.current : 0 });
  }, [activeField]);

  return (
    <View style={styles.page}>
      <PaymentHeader navigation={navigation} ask={ask} />
      <FormScroll ref={scroll} contentContainerStyle={styles.content}>
        <View style={styles.part}>
          <PromotionOffers offers={offers} choice={opsipromo} onTap={tap} />
          <InvoiceFields {...invoice} promotion={promotion} />
        </View>
        <View style={styles.part} onLayout={({ nativeEvent }) => (methodTop.current = nativeEvent.layout.y)}>
          <PoppinsText type="semibold" style={styles.title}>
            Pilih Jenis Pembayaran
          </PoppinsText>
          <View role="radiogroup" aria-label="Jenis Pembayaran" style={styles.methods}>
            {getJenisPembayaran(qris.stgqrisaktif).map((method) => {
              const chosen = method === fakturdetail.pjjenis;
              return (
                <Pressable
                  key={method}
                  role="radio"
                  aria-checked={chosen}
                  style={[styles.method, chosen && styles.chosen]}
                  onPress={() => onSelectJenisPembayaran(method)}
                >
                  <PoppinsText type="semibold" style={chosen ? styles.chosenText : styles.methodText}>
                    {methodNames[method]}
                  </PoppinsText>
                </Pressable>
              );
            })}
          </View>
          <MethodFields {...invoice} listBank={listBank} />
          <LabeledTextInput
            title="No. Faktur Pajak"
            value={fakturdetail.pjfakturpajak}
            onChangeText={(pjfakturpajak) => change({ pjfakturpajak })}
            onFocus={leaveField}
          />
          <Pressable role="button" android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }} style={styles.pay} onPress={() => void bayar()}>
            <PoppinsText type="semibold" style={styles.payText}>
              Bayar
            </PoppinsText>
          </Pressable>
        </View>
      </FormScroll>
      <NumericKeypad {...keypad} />
      {alerts}
      {paying}
      <ProgressDialog visible={loadingPembayaran} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  // one column on a phone, two on a tablet
  content: { flexDirection: 'row', flexWrap: 'wrap', gap: 16, padding: 12 },
  part: { flexGrow: 1, flexBasis: 340, gap: 10 },
  title: { fontSize: 15, color: look.ink },
  methods: { flexDirection: 'row', gap: 8 },
  method: {
    flexGrow: 1,
    minHeight: 46,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: themeobject.main,
    backgroundColor: 'white',
  },
  chosen: { backgroundColor: themeobject.main },
  methodText: { fontSize: 14, color: themeobject.statusbar },
  chosenText: { fontSize: 14, color: 'white' },
  pay: {
    minHeight: 52,
    marginTop: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeobject.materialgreen,
  },
  payText: { fontSize: 18, color: 'white' },
});

import { useApolloClient } from '@apollo/client/react';
import dayjs from 'dayjs';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { openLink } from '#/core/device/links';
import { toCurrency } from '#/core/format/money';
import { dialled, noAnswer } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import { readSession } from '#/core/session/session';
import { Button } from '#/core/ui/Button';
import { Field } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, foot, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { askOrder, awaitsPayment } from '#/trainer/detail/order';
import { notPaidYet } from '#/trainer/records';
import { orderState } from '#/trainer/status';

import { methods, type Metode } from './methods';
import type { Bill } from './PaymentScreen';

/** Begins the payment of what coins and wallet leave open, with one provider. */
export const CheckoutScreen = ({ navigation, route }: ScreenProps<Bill & { metode: Metode }>) => {
  const { metode = 'qris', ordno = '', total_biaya = 0, uid_tujuan = 0, utglreg = '' } = route.params ?? {};
  const { name, colour, phone, then, checkout, steps } = methods[metode];
  const title = name.toUpperCase();
  const total = Math.ceil(total_biaya);
  const client = useApolloClient();
  const [notelp, setNotelp] = useState('');
  const toDetail = () => navigation.popTo('menuLapOrderDetailTrainer', { ordno, ordstatus: orderState.unpaid });
  const failed = (message: string) => systemAlert('Terjadi Kesalahan', message);

  const [bayar, paying] = useAction(async () => {
    if (phone && !notelp) return systemAlert('Peringatan', 'Harap isi field No. Telepon');
    const order = await askOrder(client, ordno);
    if (order.kind !== 'done') return failed((order.kind === 'refused' && order.message) || noAnswer);
    // an earlier try whose answer got lost has made the code, or was paid
    if (!awaitsPayment(order.data.data)) return toDetail();
    const { uid } = await readSession('uid');
    const attempt = `${ordno}-${dayjs().format('HHmmss')}`;
    const answer = await checkout(client, { ordno: attempt, total, notelp, uid_asal: Number(uid), uid_tujuan, utglreg });
    if (answer.kind === 'failed') return failed(`${noAnswer} ${maybeSaved}`);
    if (then === 'page') {
      try {
        await notPaidYet({ uid, trainerUid: String(uid_tujuan), utglreg, ordno });
      } catch {
        return failed(noAnswer);
      }
    }
    const { status, checkout_url } = answer.data as { status?: unknown; checkout_url?: string | null };
    // without a status nothing tells that it was taken
    if (!Number(status)) return failed(`Terjadi kesalahan saat checkout ${name} (status 0)`);
    if (then === 'detail') return toDetail();
    if (!checkout_url) return failed('-');
    if (then === 'page') return navigation.navigate('menuEwalletWebview', { checkout_url, uid_tujuan, utglreg, ordno });
    try {
      await openLink(checkout_url);
      toDetail();
    } catch {
      systemAlert('Terjadi Kesalahan saat membuka Link', `Pastikan aplikasi ${name} sudah terpasang.`);
    }
  });

  return (
    <View style={fullPage}>
      <HeaderCustom
        navigation={navigation}
        title={title}
        backButton
        notifOrderChatVisible={false}
        backgroundColor={colour}
        androidStatusBarColor={colour}
      />
      <FormScroll contentContainerStyle={styles.content}>
        <Text style={font.strong}>Cara Pembayaran</Text>
        {steps.map((step, at) => (
          <Text key={step} style={font.body}>
            {at + 1}. {step}
          </Text>
        ))}
        {phone && <Field title="No. Telepon" inputMode="numeric" value={notelp} onChangeText={(text) => setNotelp(dialled(text))} />}
      </FormScroll>
      <View style={styles.foot}>
        <Text style={font.small}>Jumlah Pembayaran</Text>
        <Text style={[font.total, { color: colour }]}>{toCurrency(total)}</Text>
        <Text style={font.small}>Order ID {ordno}</Text>
        <Button
          kind="brand"
          text={`Bayar dengan ${title}`}
          style={{ borderColor: colour, backgroundColor: colour }}
          onPress={() => void bayar()}
        />
      </View>
      <ProgressDialog visible={paying} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({
  content: { ...column, gap: 8, padding: look.margin },
  foot: { ...foot, gap: 4 },
});

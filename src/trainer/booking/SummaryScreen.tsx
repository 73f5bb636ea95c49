import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import { Empty } from '#/core/ui/Empty';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, fullPage, look } from '#/core/ui/look';
import { SmallLoading } from '#/core/ui/Progress';
import { distanceText } from '#/trainer/distance';
import { Facts } from '#/trainer/Facts';
import { momentText, periodOf, type Wish } from '#/trainer/order';
import { onOutcome, watchOrder } from '#/trainer/orderWatch';
import { orderState, showJenis } from '#/trainer/status';
import { TrainerPhoto } from '#/trainer/TrainerPhoto';

import type { Ordered } from './createOrder';

type Params = Ordered & { wish: Wish; jarak: number; transport: number; ufoto?: string };

/** A new order, while the trainer has yet to answer. His answer leads on. */
export const SummaryScreen = ({ navigation, route }: ScreenProps<Params>) => {
  const order = route.params?.order;
  const ordno = order?.ordno;
  const client = useApolloClient();
  useBackHandler(() => true);
  useEffect(
    () =>
      onOutcome((outcome) => {
        if (outcome.ordno !== ordno || !navigation.isFocused()) return false;
        const home = { name: 'screenDashboard' } as const;
        const isRefused = outcome.ordstatus === orderState.refused;
        const report = { name: 'menuLapOrderTrainer', params: isRefused ? { ordstatus: orderState.refused } : undefined } as const;
        if (isRefused) navigation.reset({ index: 1, routes: [home, report] });
        else navigation.reset({ index: 2, routes: [home, report, { name: 'menuLapOrderDetailTrainer', params: outcome }] });
        return true;
      }),
    [navigation, ordno],
  );
  // he may have answered already: not before this screen hears it
  useEffect(() => {
    if (order) watchOrder(client, order);
  }, [client, order]);
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Rincian Order" backButton notifOrderChatVisible={false} />
      {route.params ? <Summary {...route.params} /> : <Empty />}
    </View>
  );
};

const Summary = ({ ordnama_tujuan, wish, jarak, transport, ufoto }: Params) => {
  const { dari, sampai } = periodOf(wish);
  const biaya = (wish.biaya_per_jam - wish.biaya_diskon) * wish.durasi;
  return (
    <FormScroll contentContainerStyle={styles.content}>
      <View style={styles.photo}>
        <TrainerPhoto ufoto={ufoto} size={100} round />
      </View>
      <Text style={[font.body, styles.centred]}>Menunggu jawaban trainer</Text>
      <SmallLoading />
      <Facts
        rows={{
          Trainer: ordnama_tujuan,
          Mulai: momentText(dari),
          Durasi: `${wish.durasi} jam`,
          Sampai: momentText(sampai),
          Jenis: showJenis(wish.jenis),
          Catatan: wish.catatan || '-',
          'Jarak dari Apotek / Klinik': `± ${distanceText(jarak)} dari lokasi anda`,
          Biaya: `Rp ${toCurrency(biaya, 2)}`,
          'Biaya Transport': `Rp ${toCurrency(transport, 2)}`,
        }}
      />
      <View style={styles.total}>
        <Text style={font.strong}>Total</Text>
        <Text style={[font.total, { color: look.brand }]}>Rp {toCurrency(biaya + transport, 2)}</Text>
      </View>
    </FormScroll>
  );
};

const styles = StyleSheet.create({
  content: { ...column, padding: look.margin },
  photo: { alignItems: 'center', marginBottom: 12 },
  centred: { textAlign: 'center' },
  total: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 12 },
});

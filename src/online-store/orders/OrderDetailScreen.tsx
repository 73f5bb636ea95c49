import { useApolloClient } from '@apollo/client/react';
import { StyleSheet, Text, View } from 'react-native';

import { confirmed, systemAlert } from '#/core/device/alert';
import { orderStatus } from '#/core/format/orderStatus';
import { empty } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { useLoaded } from '#/core/hooks/useLoaded';
import type { ScreenProps } from '#/core/navigation/types';
import { OrderPage } from '#/core/orders/OrderPage';
import { OrderFact, OrderSection, orderTime, ReturnedGoods, rupiah } from '#/core/orders/OrderParts';
import { getCustom } from '#/core/server/customFeatures';
import { joinUrl } from '#/core/server/post';
import { branch } from '#/core/stage/branch';
import { Button, type ButtonProps } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { font, look } from '#/core/ui/look';
import { snackWarning } from '#/core/ui/toast';
import { consent } from '#/online-store/texts';
import { WaybillField } from '#/online-store/tracking/WaybillField';
import { useReason } from '#/online-store/useReason';

import { type FootAction, orderActions } from './actions';
import { AskPatient } from './AskPatient';
import { Delivery, OrderItems, StatusHead } from './parts';
import { getMetodeBayar, orderSums } from './sums';
import { type LoadedOrder, type OrderParams, type OrderSession, useOrder } from './useOrder';
import { useOrderSteps } from './useOrderSteps';

/** One medicine order, and all that the outlet can do with it. */
export const OrderDetailScreen = ({ navigation, route: { params } }: ScreenProps<OrderParams>) => {
  const { session, order, ...read } = useOrder(params);
  const noPickupByHand = useNoPickupByHand(session);
  const ready = session && order && noPickupByHand !== undefined;
  return ready ? (
    <OrderDetail {...{ navigation, session, order, noPickupByHand, read }} />
  ) : (
    <OrderPage {...read} state={order ? 'loading' : read.state} navigation={navigation} title="Detail Pesanan" found={false}>
      {null}
    </OrderPage>
  );
};

/** Whether the tenant leaves pickups to the scanner; nothing until that is known. */
function useNoPickupByHand(session: OrderSession | undefined): boolean | undefined {
  const client = useApolloClient();
  const { appid, kl_id = '' } = session ?? {};
  return useLoaded(appid, async (tenant) => (await getCustom(client, kl_id, tenant, 'noPickupByHand')) ?? false);
}

type Props = Pick<ScreenProps, 'navigation'> & LoadedOrder & { noPickupByHand: boolean };

const OrderDetail = ({ navigation, session, order, noPickupByHand, read }: Props) => {
  const { refresh } = read;
  const { ask, warn, alerts } = useAlerts();
  const { askReason, reasonDialog } = useReason();
  const { progress, ...does } = useOrderSteps(order, session, read);
  const can = orderActions(order, { noPickupByHand });
  const pjnofaktur = order.pjnofaktur ?? '';
  const sums = orderSums(order);

  const accept = () =>
    ask(
      {
        title: 'Konfirmasi Terima Pesanan',
        message: consent,
        confirmText: 'Saya Setuju',
        cancelText: 'Tidak Setuju',
      },
      () => void does.accept(),
    );
  const answerCancelling = (yes: boolean) =>
    ask(
      yes
        ? { title: 'Konfirmasi Terima Pembatalan', message: 'Apakah anda yakin menerima pembatalan pesanan ini?' }
        : { title: 'Konfirmasi Tolak Pembatalan', message: 'Apakah anda yakin menolak pembatalan pesanan ini?' },
      () => void does.answerCancelling(yes),
    );
  /** The status button: however often it is tapped, one question is asked. */
  const [konfirmasi] = useAction(async (step: string) => {
    if (can.needsProof)
      return snackWarning(
        'Gagal mengambil pesanan karena anda belum upload bukti Pengambilan! Upload bukti Pengambilan pada tombol Upload Bukti Pengambilan dibawah.',
      );
    const question = `Apakah anda yakin untuk mengubah status pesanan ${pjnofaktur} menjadi ${step} ?`;
    if (!(await confirmed('', question, ['Tidak', 'Iya']))) return undefined;
    if (Number(order.pjstatus) === orderStatus.onItsWay)
      return navigation.navigate('menuAntarSimpan', { data: order, mnKode: '54.6', refresh });
    return does.goOn();
  });
  const foot: Record<Exclude<FootAction, 'chat'>, ButtonProps> = {
    accept: { kind: 'go', text: 'Terima', onPress: accept },
    reject: {
      kind: 'danger',
      text: 'Tolak',
      onPress: () =>
        askReason({
          title: 'Konfirmasi Penolakan',
          message: 'Apakah Anda yakin untuk menolak?',
          placeholder: 'Masukkan alasan penolakan',
          check: (reason) => (reason ? undefined : 'Harap mengisi alasan penolakan terlebih dahulu'),
          send: does.reject,
        }),
    },
    'see complaint': {
      text: 'Lihat Komplain',
      onPress: () => navigation.navigate('menuKomplainLihat', { appid: session.appid, pjnofaktur, pjstatus: order.pjstatus ?? 0, refresh }),
    },
    'close complaint': {
      kind: 'go',
      text: 'Selesai Komplain',
      onPress: () =>
        systemAlert(
          'Konfirmasi Selesai Komplain',
          'Apakah Anda yakin untuk menyelesaikan Komplain ? Jika iya maka dana akan dikembalikan kepada pembeli. Hubungi admin untuk informasi lebih lanjut.',
          [{ text: 'Batal' }, { text: 'Iya', onPress: () => void does.closeComplaint() }],
        ),
    },
    'ask to cancel': {
      kind: 'danger',
      text: 'Ajukan Pembatalan',
      onPress: () =>
        askReason({
          title: 'Konfirmasi Pembatalan',
          message: 'Apakah Anda yakin untuk mengajukan pembatalan?',
          placeholder: 'Masukkan alasan anda',
          no: 'Tidak',
          check: enough,
          send: does.askToCancel,
        }),
    },
    'add proof': {
      text: 'Upload Bukti Pengambilan',
      icon: 'camera',
      onPress: () => navigation.navigate('menuUploadBuktiSorvani', { url: '', pjnofaktur, refresh }),
    },
    'see proof': {
      text: 'Lihat Bukti Pengambilan',
      icon: 'image',
      onPress: () => navigation.navigate('menuUploadBuktiSorvani', { url: order.pjfotobuktikirim ?? '', pjnofaktur, refresh }),
    },
    'cancel at platform': {
      kind: 'danger',
      text: 'Batalkan Order',
      onPress: () =>
        askReason({
          title: 'Konfirmasi Pembatalan',
          message: 'Apakah Anda yakin untuk membatalkan order?',
          placeholder: 'Masukkan alasan anda.',
          yes: 'Ya',
          no: 'Tidak',
          check: enough,
          send: does.cancelAtPlatform,
        }),
    },
  };
  const track = {
    page: () => navigation.navigate('menuLacakPengirimanWebView', { url: order.pjurlkurir ?? '' }),
    booking: () => navigation.navigate('menuLacakPengirimanBiteship', { data: order }),
    waybill: () => navigation.navigate('menuLacakPengiriman', { data: order }),
  };
  return (
    <OrderPage
      {...read}
      navigation={navigation}
      title="Detail Pesanan"
      found
      foot={
        can.foot.length > 0 &&
        can.foot.map((action) =>
          action === 'chat' ? (
            <AskPatient
              key={action}
              navigation={navigation}
              appid={order.appid}
              patient={order.pelanggan}
              small={can.foot.length > 1}
              style={can.foot.length === 1 && styles.grow}
            />
          ) : (
            <Button key={action} {...foot[action]} style={styles.grow} />
          ),
        )
      }
      dialogs={
        <>
          {reasonDialog}
          {progress}
          {alerts}
        </>
      }
    >
      <StatusHead order={order} navigation={navigation} />
      {can.showsReason && (
        <OrderSection title={order.pjkettolak ? 'Alasan Ditolak' : 'Alasan Dibatalkan'}>
          <Text style={font.body}>{order.pjkettolak || order.pjketpembatalan || '-'}</Text>
          {can.answersCancelling && (
            <View style={styles.row}>
              <Button kind="danger" text="Tolak" style={styles.grow} onPress={() => answerCancelling(false)} />
              <Button kind="go" text="Terima" style={styles.grow} onPress={() => answerCancelling(true)} />
            </View>
          )}
        </OrderSection>
      )}
      <OrderSection title="Informasi Pesanan">
        <OrderFact name="Platform" value={order.nametp || '-'} />
        <OrderFact name="Tanggal Pesanan" value={orderTime(order.pjtanggal)} />
        <OrderFact name="No. Faktur Ravika" value={pjnofaktur} />
        <OrderFact name="No. Order Platform" value={order.pjidfendro || '-'} />
        <OrderFact name="Penerima" value={order.pelanggan?.nama_lengkap} />
      </OrderSection>
      <OrderItems order={order} />
      <Delivery order={order} hasAddress={!empty(order.idalamat)}>
        {!empty(order.pjidorderkurir) && <OrderFact name="No. Resi" value={order.pjnoresi} />}
        {can.waybill && (
          <WaybillField
            order={order}
            editable={can.waybill === 'editable'}
            url={joinUrl(branch.serverUrl, 'apt-laporder-pasro/update-resi')}
            warn={warn}
            reload={refresh}
          />
        )}
        {can.track && <Button text="Lacak Pengiriman" icon="map-marker-alt" onPress={track[can.track]} />}
        {can.step && <Button kind="go" text={can.step} onPress={() => void konfirmasi(can.step!)} />}
      </Delivery>
      <ReturnedGoods order={order} />
      <OrderSection title="Informasi Pembayaran">
        <OrderFact name="Metode Pembayaran" value={getMetodeBayar(order)} />
        <OrderFact name="Jumlah Obat" value={String(order.totalbarang ?? '')} />
        <OrderFact name="Total Belanja" value={rupiah(sums.goods)} />
        <OrderFact name="Biaya Pengiriman" value={rupiah(sums.shipping)} />
        <OrderFact name="Diskon" value={rupiah(sums.discount)} />
        <OrderFact total name="Total" value={rupiah(sums.total)} />
      </OrderSection>
    </OrderPage>
  );
};

function enough(reason: string): string | undefined {
  if (!reason) return 'Harap mengisi alasan pembatalan terlebih dahulu!';
  return reason.length < 10 ? 'Harap mengisi alasan minimal 10 karakter!' : undefined;
}

const styles = StyleSheet.create({
  grow: { flexGrow: 1 },
  row: { flexDirection: 'row', gap: 8, paddingTop: 4, backgroundColor: look.white },
});

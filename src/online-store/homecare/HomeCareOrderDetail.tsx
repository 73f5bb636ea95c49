import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { getSekarang } from '#/core/format/dates';
import { careStatus } from '#/core/format/orderStatus';
import { useMinute } from '#/core/hooks/useToday';
import type { ScreenProps } from '#/core/navigation/types';
import { OrderPage } from '#/core/orders/OrderPage';
import { CallButton, OrderAddress, OrderFact, OrderNote, OrderSection, orderTime, rupiah } from '#/core/orders/OrderParts';
import { useOrderAnswer } from '#/core/orders/useOrderAnswer';
import { answerOf } from '#/core/server/graphAnswer';
import { type DataOf, graphql } from '#/core/server/graphql';
import { isOutlet } from '#/core/session/outlet';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { font } from '#/core/ui/look';
import type { OrderChanged } from '#/online-store/orders/OrderList';
import { StatusHead } from '#/online-store/orders/parts';
import { needsReason, useReason } from '#/online-store/useReason';
import { type OrderRead, useSteps } from '#/online-store/useSteps';

import { careAction, hoursBetween } from './care';

const reply = 'status message';
const qHomecareDetail = graphql(`
  query ($a: String, $pjnofaktur: String) {
    homecareLapDetail(a: $a, pjnofaktur: $pjnofaktur) {
      status
      data {
        pjstatus
        ketstatus
        pjnofaktur
        pjtanggal
        pjkettolak
        namaalamat
        namapenerima
        notelp_decrypt
        alamatlengkap
        kecamatan
        kota
        provinsi
        kodepos
        pjmetodebayar
        grandtotal
        obat {
          pjdnama
          pjdharganormal
          pjdtanggalmulai
          pjdtanggalakhir
          pjdket
        }
        dokter {
          doknama
          dokspesialis
        }
        apotek {
          apt_nama
          apt_alamat
          apt_kota
          kl_nama
          kl_alamat
          kl_kota
          app_jenis
        }
      }
    }
  }
`);
const mTerima = graphql(
  `mutation ($a: String, $pjnofaktur: String) { homecareLapTerimaOrder(a: $a, pjnofaktur: $pjnofaktur) { ${reply} } }`,
);
const mTolak = graphql(`
  mutation ($a: String, $pjnofaktur: String, $reason: String, $tanggal: String) {
    homecareLapTolakOrder(a: $a, pjnofaktur: $pjnofaktur, reason: $reason, tanggal: $tanggal) { ${reply} }
  }
`);
const mMulai = graphql(`mutation ($pjnofaktur: String) { homecareKonfirmasiSelesai(pjnofaktur: $pjnofaktur) { ${reply} } }`);
const mAjukanPembatalan = graphql(`
  mutation ($pjid: String, $pin: String, $tgl: String, $reg: String, $reasonAjukanPembatalan: String) {
    ajukanPembatalanLayanan(pjid: $pjid, pin: $pin, tgl: $tgl, reg: $reg, reasonAjukanPembatalan: $reasonAjukanPembatalan) { ${reply} }
  }
`);
const mTerimaPembatalan = graphql(`
  mutation ($pjid: String, $pin: String, $tgl: String, $reg: String) {
    terimaPembatalanLayanan(pjid: $pjid, pin: $pin, tgl: $tgl, reg: $reg) { ${reply} }
  }
`);
const mTolakPembatalan = graphql(`
  mutation ($pjid: String, $pin: String, $tgl: String, $reg: String) {
    tolakPembatalanLayanan(pjid: $pjid, pin: $pin, tgl: $tgl, reg: $reg) { ${reply} }
  }
`);

type CareOrder = DataOf<typeof qHomecareDetail>;

export type CareParams = {
  data: { pjid: number | null; pjnofaktur: string | null };
  /** Hears how the order stands each time it was read. */
  changed?: OrderChanged;
};

/** Services that a doctor gives at the patient's home, and all that the outlet can do with the order. */
export const HomeCareOrderDetail = ({ navigation, route: { params } }: ScreenProps<CareParams>) => {
  const session = useSession('appid', 'reg');
  const { pjid, pjnofaktur = '' } = params?.data ?? {};
  const { answer, ...read } = useOrderAnswer(qHomecareDetail, session && { a: session.appid, pjnofaktur });
  const found = answer?.homecareLapDetail;
  const order = (Number(found?.status) === 1 && found?.data) || undefined;
  const tell = useEffectEvent((now: CareOrder) => params?.changed?.(now));
  useEffect(() => {
    if (order) tell(order);
  }, [order]);
  const { ask, alerts } = useAlerts();
  const { askReason, reasonDialog } = useReason();
  const { progress, ...does } = useCareSteps(
    { a: session?.appid ?? '', reg: session?.reg ?? '', pjid: String(pjid ?? ''), pjnofaktur },
    read,
    order,
  );

  const terima = () =>
    systemAlert(
      'Konfirmasi Terima Order',
      'Apakah Anda yakin untuk menerima pesanan ini? Harap periksa dengan teliti untuk detail ordernya.',
      [{ text: 'Batal' }, { text: 'Iya', onPress: () => void does.accept() }],
    );
  const tolak = () =>
    askReason({
      title: 'Konfirmasi Penolakan',
      message: 'Apakah Anda yakin untuk menolak ?',
      placeholder: 'Masukkan alasan penolakan',
      check: needsReason,
      send: does.reject,
      anew: true,
    });
  const ajukanPembatalan = () =>
    askReason({
      title: 'Konfirmasi Pembatalan',
      message: 'Apakah Anda yakin ingin Mengajukan Pembatalan?',
      placeholder: 'Masukkan alasan pembatalan',
      send: does.askToCancel,
      anew: true,
    });
  const answerCancelling = (yes: boolean) =>
    ask({ message: `Apakah anda yakin akan ${yes ? 'menerima' : 'menolak'} Pembatalan?` }, () => void does.answerCancelling(yes));
  useMinute();
  const action = order && careAction(order.pjstatus, order.obat?.[0]?.pjdtanggalmulai, getSekarang());
  const foot = {
    answer: (
      <>
        <Button kind="danger" text="" icon="times" label="Tolak" onPress={tolak} />
        <Button kind="go" text="Terima" style={styles.grow} onPress={terima} />
      </>
    ),
    cancel: <Button kind="danger" text="Ajukan Pembatalan" style={styles.grow} onPress={ajukanPembatalan} />,
    begin: <Button kind="go" text="Mulai" style={styles.grow} onPress={() => void does.begin()} />,
    'answer cancelling': (
      <>
        <Button kind="danger" text="Tolak Pembatalan" style={styles.grow} onPress={() => answerCancelling(false)} />
        <Button kind="go" text="Terima Pembatalan" style={styles.grow} onPress={() => answerCancelling(true)} />
      </>
    ),
  };
  return (
    <OrderPage
      {...read}
      navigation={navigation}
      title="Detail Order"
      menuButton
      found={order !== undefined}
      foot={action && foot[action]}
      dialogs={
        <>
          {reasonDialog}
          {progress}
          {alerts}
        </>
      }
    >
      {order && (
        <>
          <StatusHead order={order} navigation={navigation} />
          <CareFacts order={order} />
        </>
      )}
    </OrderPage>
  );
};

const CareFacts = ({ order }: { order: CareOrder }) => {
  const { apotek, dokter } = order;
  const pharmacy = isOutlet(apotek?.app_jenis, 'clinic');
  const place = pharmacy ? [apotek?.apt_nama, apotek?.apt_alamat, apotek?.apt_kota] : [apotek?.kl_nama, apotek?.kl_alamat, apotek?.kl_kota];
  return (
    <>
      {[careStatus.cancelUnanswered, careStatus.cancelled].includes(Number(order.pjstatus)) && (
        <OrderSection title="Pembatalan Order Ditolak">
          <Text style={font.body}>{order.pjkettolak}</Text>
        </OrderSection>
      )}
      <OrderSection title="Informasi Order">
        <OrderFact name="Tanggal Order" value={orderTime(order.pjtanggal)} />
        <OrderFact name="No. Order" value={order.pjnofaktur} />
        <OrderFact name="Dokter" value={`${dokter?.doknama || '-'}\n${dokter?.dokspesialis || '-'}`} />
        <OrderFact name="Klinik" value={`${place[0] ?? '-'}\n${place.slice(1).filter(Boolean).join(' ')}`} />
      </OrderSection>
      {order.obat?.map(
        (service, at) =>
          service && (
            <OrderSection key={at} title={service.pjdnama ?? ''} action={<Text style={font.body}>{rupiah(service.pjdharganormal)}</Text>}>
              <OrderFact
                name="Jadwal"
                value={`${orderTime(service.pjdtanggalmulai)} - ${orderTime(service.pjdtanggalakhir)} (${hoursBetween(service.pjdtanggalmulai, service.pjdtanggalakhir)} Jam)`}
              />
              <OrderNote text={service.pjdket || 'Tidak Ada'} />
            </OrderSection>
          ),
      )}
      <OrderSection title="Informasi Kunjungan" action={<CallButton number={order.notelp_decrypt} />}>
        <OrderAddress
          lines={[
            order.namaalamat,
            order.namapenerima,
            order.notelp_decrypt,
            order.alamatlengkap,
            order.kecamatan,
            `${order.kota?.trim() ?? ''} ${order.provinsi?.trim() ?? ''}`,
            order.kodepos,
          ]}
        />
      </OrderSection>
      <OrderSection title="Informasi Pembayaran">
        <OrderFact name="Metode Pembayaran" value={order.pjmetodebayar} />
        <OrderFact name="Tanggal Pembayaran" value={orderTime(order.pjtanggal)} />
        <OrderFact name="Jumlah Item" value={String(order.obat?.length ?? 0)} />
        <OrderFact total name="Total" value={rupiah(order.grandtotal)} />
      </OrderSection>
    </>
  );
};

type Named = { a: string; reg: string; pjid: string; pjnofaktur: string | null };

/** What the server is asked for, each step in the words that it knows. */
function useCareSteps({ a, reg, pjid, pjnofaktur }: Named, read: OrderRead, order: CareOrder | undefined) {
  const client = useApolloClient();
  const { take, progress } = useSteps(read, order);
  const named = () => ({ pjid, pin: a, reg, tgl: getSekarang() });
  const told = { done: 'Berhasil', tells: [] };
  return {
    progress,
    accept: () => take(() => answerOf(client.mutate({ mutation: mTerima, variables: { a, pjnofaktur } }), 'homecareLapTerimaOrder')),
    reject: (reason: string) =>
      take(() =>
        answerOf(
          client.mutate({ mutation: mTolak, variables: { a, pjnofaktur, reason, tanggal: getSekarang() } }),
          'homecareLapTolakOrder',
        ),
      ),
    begin: () =>
      take(() => answerOf(client.mutate({ mutation: mMulai, variables: { pjnofaktur } }), 'homecareKonfirmasiSelesai'), {
        refused: 'Terjadi Kesalahan saat konfirmasi selesai (status 0)',
      }),
    askToCancel: (reasonAjukanPembatalan: string) =>
      take(
        () =>
          answerOf(
            client.mutate({ mutation: mAjukanPembatalan, variables: { ...named(), reasonAjukanPembatalan } }),
            'ajukanPembatalanLayanan',
          ),
        told,
      ),
    answerCancelling: (yes: boolean) =>
      take(
        () =>
          yes
            ? answerOf(client.mutate({ mutation: mTerimaPembatalan, variables: named() }), 'terimaPembatalanLayanan')
            : answerOf(client.mutate({ mutation: mTolakPembatalan, variables: named() }), 'tolakPembatalanLayanan'),
        told,
      ),
  };
}

const styles = StyleSheet.create({ grow: { flexGrow: 1 } });

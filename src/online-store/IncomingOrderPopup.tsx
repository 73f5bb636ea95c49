import { useApolloClient } from '@apollo/client/react';
import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { fotoUserDefault, isImageURL } from '#/core/cloud/pictures';
import { systemAlert } from '#/core/device/alert';
import { getSekarang, jamMntDtk } from '#/core/format/dates';
import { ifKnown, plainCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { useAction } from '#/core/hooks/useAction';
import { useLoaded } from '#/core/hooks/useLoaded';
import { OrderFact, OrderItem, orderTime } from '#/core/orders/OrderParts';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import { graphql } from '#/core/server/graphql';
import { inTime } from '#/core/server/inTime';
import { joinUrl, postForm } from '#/core/server/post';
import { useSession } from '#/core/session/useSession';
import { branch } from '#/core/stage/branch';
import { BASE_URL_FOTO_PASRO } from '#/core/stage/config';
import { useAppDispatch } from '#/core/store/hooks';
import { Button, type ButtonProps } from '#/core/ui/Button';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { font, look } from '#/core/ui/look';
import { snackWarning } from '#/core/ui/toast';
import { getShift } from '#/payment/shift/documents';

import { type IncomingDetail, type IncomingItem, incomingTotal, itemsOf, linePrice, quantityText } from './incoming';
import { holdFaktur, type IncomingOrder, releaseFaktur } from './orderQueue';
import type { watchOrders } from './orderWatch';
import { consent } from './texts';
import { useReason } from './useReason';

const mTerimaHomecare = graphql(`
  mutation ($input: inputHomecare!) {
    homecareLapTerimaOrderV2(input: $input) {
      status
      message
    }
  }
`);
const mTolakHomecare = graphql(`
  mutation ($input: inputHomecare!) {
    homecareLapTolakOrderV2(input: $input) {
      status
      message
    }
  }
`);

type IncomingOrderProps = {
  item: IncomingOrder;
  /** Who may not answer an order can put it away. */
  isBack2Close: boolean;
  /** The user may accept and reject orders. */
  aksesPopup: boolean;
  orders: ReturnType<typeof watchOrders>;
};

/** An order that waits for its answer, over whatever screen is open. */
export const IncomingOrderPopup = ({ item, isBack2Close, aksesPopup, orders }: IncomingOrderProps) => {
  const order = item.order as IncomingDetail;
  const dispatch = useAppDispatch();
  const { ask, warn, alerts } = useAlerts();
  const { askReason, reasonDialog } = useReason();
  const send = useAnswers(item, order);
  const ready = useReady();
  /** Until its forms are closed again no newer order takes its place. */
  const hold = () => void dispatch(holdFaktur(item.key));
  const release = () => void dispatch(releaseFaktur(item.key));

  const [answer, answering] = useAction(async (what: 'terima' | 'tolak', request: () => Promise<Answer<object>>) => {
    const reply = await orders.answer(item, request);
    release();
    const wrong = `Telah terjadi kesalahan saat ${what} order! `;
    // by the time it is read the order may have gone, and the next one come
    const name = `Order ${item.key}`;
    if (reply.kind === 'refused' && Number(reply.status) === 2) snackWarning(`${name}: ${reply.message}`);
    else if (reply.kind === 'refused') systemAlert(name, reply.message || wrong);
    else if (reply.kind === 'failed') systemAlert(name, `${wrong}\n${maybeSent}${diagnosis(reply.error)}`);
    return reply.kind !== 'failed';
  });
  const [acknowledge, acknowledging] = useAction(async () => {
    try {
      await orders.acknowledge(item);
    } catch (error) {
      snackWarning(`[K01] Telah Terjadi kesalahan!\nSilakan coba beberapa saat lagi.${diagnosis(error as Error)}`);
    }
  });

  const allowed = () => {
    hold();
    if (!aksesPopup) warn('Maaf anda tidak memiliki akses!', { after: release });
    return aksesPopup;
  };
  const terima = () => {
    if (!allowed()) return;
    const question = order.isHomecare
      ? { message: 'Apakah anda yakin akan menerima order?', confirmText: 'YA', cancelText: 'TIDAK' }
      : { message: consent, confirmText: 'SAYA SETUJU', cancelText: 'TIDAK SETUJU' };
    ask({ title: 'Terima Order', ...question }, () => void answer('terima', send.accept), release);
  };
  const tolak = () => {
    if (!allowed()) return;
    const question = { title: 'Tolak Order', message: 'Apakah anda yakin akan menolak order?', confirmText: 'YA', cancelText: 'TIDAK' };
    const sure = () => ask(question, reason, release);
    const reason = () =>
      askReason({
        title: 'Tolak Order',
        placeholder: 'Alasan anda...',
        yes: 'KIRIM',
        no: 'BATAL',
        check: (text) => (text.trim() ? undefined : 'Alasan tidak boleh kosong!'),
        cancel: sure,
        send: async (text) => (await answer('tolak', () => send.reject(text.trimStart()))) ?? false,
      });
    sure();
  };
  // the customer has taken it back
  const cancelled = order.apistatus === 4;
  const buttons: ButtonProps[] = cancelled
    ? [{ text: 'OK', kind: 'brand', busy: acknowledging, onPress: () => void acknowledge() }]
    : [
        { text: 'Tolak', kind: 'danger', onPress: tolak },
        { text: 'Terima', kind: 'go', busy: answering, onPress: terima },
      ];
  const close = isBack2Close ? () => orders.close(item) : undefined;
  const putAside = () => orders.putAside(item);
  return (
    <Popup phase="open" label="Order Online" onBack={close}>
      <DialogCard
        title={cancelled ? 'Pesanan Dibatalkan' : 'Order Online'}
        onClose={close}
        buttons={buttons.map((button) => ({ ...button, disabled: !ready || (answering && !button.busy) }))}
        foot={item.mayWait && <Button kind="quiet" text="Nanti" style={styles.later} onPress={putAside} />}
      >
        <Detail order={order} a={item.a} />
      </DialogCard>
      {reasonDialog}
      {alerts}
    </Popup>
  );
};

/** A new order may slide under a finger that was about to answer another: it takes no tap in its first second. */
function useReady(): boolean {
  const [ready, setReady] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), 1000);
    return () => clearTimeout(timer);
  }, []);
  return ready;
}

const maybeSent = 'Jawaban Anda mungkin sudah terkirim. Order yang belum dijawab tetap tampil.';

/** Only those who test the app are shown what lies behind a failure. */
const diagnosis = ({ message }: Error) =>
  branch.stage === 'master' ? '' : `\n Pesan dibawah ini hanya muncul pada mode develop \n ${message}`;

/** The user's answers, as the server of the order's kind takes them. */
function useAnswers({ key, a }: IncomingOrder, { isHomecare }: IncomingDetail) {
  const client = useApolloClient();
  const session = useSession('uid', 'reg');
  /** The shift that an accepted order belongs to: 0 without one, '' when that can't be found out. */
  const shfid = useRef<Promise<number | string>>(Promise.resolve(''));
  useEffect(() => {
    if (!session || isHomecare) return;
    const input = { a, id: parseInt(session.uid, 10), reg: session.reg };
    shfid.current = answerOf(client.query({ query: getShift, variables: { input }, fetchPolicy: 'no-cache' }), 'getShift').then(
      (answer) => {
        if (answer.kind === 'failed') return '';
        return (answer.kind === 'done' && answer.data.data?.[0]?.shfid) || 0;
      },
    );
  }, [client, session, a, isHomecare]);

  const { uid = '', reg = '' } = session ?? {};
  const named = { uid, reg, device: 'mobile', mn_kode: '00.00' };
  const care = { ...named, appid: a, pjnofaktur: key };
  const post = (path: string, fields: object, headers?: Record<string, string>) =>
    postForm(joinUrl(branch.serverUrl, `appenjualan-mobile/${path}`), { ...named, a, id: key, ...fields }, { headers });
  return {
    accept: async () => {
      if (isHomecare) return answerOf(client.mutate({ mutation: mTerimaHomecare, variables: { input: care } }), 'homecareLapTerimaOrderV2');
      // the order lies over the till: a slow answer about the shift holds up nobody
      const shift = await inTime(shfid.current, 5000).catch(() => '');
      return post('terima3', { time: jamMntDtk(new Date()), shfid: shift });
    },
    reject: async (alasan: string) =>
      isHomecare
        ? answerOf(
            client.mutate({ mutation: mTolakHomecare, variables: { input: { ...care, reason: alasan, tanggal: getSekarang() } } }),
            'homecareLapTolakOrderV2',
          )
        : post('cancel-order', { alasan, t: getSekarang() }, { kora: 'true' }),
  };
}

const rupiah = (amount: unknown) => ifKnown(amount, () => `Rp ${plainCurrency(amount, 2)}`);

const Detail = ({ order, a }: { order: IncomingDetail; a: string }) => {
  const care = order.isHomecare;
  return (
    <View style={styles.detail}>
      <View style={styles.customer}>
        <CustomerPhoto logo={order.logo} />
        <View style={styles.grow}>
          <Text style={font.strong}>{order.nama_lengkap}</Text>
          <Text style={font.small}>{order.notelp_user_decrypt}</Text>
        </View>
      </View>
      <OrderFact name="Platform" value={order.nametp || '-'} />
      <OrderFact name="No. Faktur Ravika" value={order.pjnofaktur} />
      <OrderFact name="No. Order Platform" value={order.pjidfendro || '-'} />
      <OrderFact name="Tanggal" value={orderTime(order.pjtanggal)} />
      <OrderFact name={care ? 'Pasien' : 'Penerima'} value={order.namapenerima} />
      <OrderFact name="No. Telp" value={order.notelp_alamat_decrypt} />
      <OrderFact name="Kota" value={order.kota} />
      {!care && <OrderFact name="Kurir" value={order.pjkurir} />}
      {!care && <OrderFact name="Ongkos Kirim" value={rupiah([0, 9].includes(Number(order.pjsoaid)) ? readAmount(order.pjongkir) : 0)} />}
      <OrderFact total name="Total" value={rupiah(incomingTotal(order))} />
      {itemsOf(order).map((item, at) => (
        <Ordered key={at} item={item} a={a} care={care} />
      ))}
    </View>
  );
};

const Ordered = ({ item, a, care }: { item: IncomingItem; a: string; care?: boolean }) => {
  const ofDoctor = Number(item.dokid) !== 0;
  const photo = item.obatfoto
    ? `${branch.serverApp}${ofDoctor ? 'foto-dokter' : 'foto'}/${item.obatfoto}`
    : `${BASE_URL_FOTO_PASRO()}foto/nopict.png`;
  return (
    <OrderItem appid={a} obatfoto={item.obatfoto} uri={care ? photo : undefined} name={item.pjdnama}>
      {care && (
        <Text style={font.small}>
          {[
            `${ofDoctor ? 'Dokter' : 'Klinik'} ${item.doknama ?? ''}`,
            ofDoctor && `No. STR ${item.obatkode ?? ''}`,
            `Mulai ${orderTime(item.pjdtanggalmulai)}`,
            item.satuan === 'Jam' && `Sampai ${orderTime(item.pjdtanggalakhir)}`,
          ]
            .filter(Boolean)
            .join('\n')}
        </Text>
      )}
      <View style={styles.line}>
        <Text style={font.body}>{`${quantityText(item)} x ${rupiah(item.pjdhargabeli)}`}</Text>
        <Text style={styles.price}>{rupiah(linePrice(item))}</Text>
      </View>
      <Text style={font.small}>Keterangan : {item.pjdket || '-'}</Text>
    </OrderItem>
  );
};

const CustomerPhoto = ({ logo }: { logo?: string | null }) => {
  const own = logo ? `${branch.serverApp}foto/${logo}` : '';
  return <Image source={{ uri: useLoaded(own, isImageURL) ? own : fotoUserDefault }} alt="" style={styles.photo} />;
};

const styles = StyleSheet.create({
  later: { marginTop: 12 },
  grow: { flex: 1 },
  detail: { gap: 4 },
  customer: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 8 },
  photo: { width: 50, height: 50, borderRadius: look.round, borderWidth: 1, borderColor: look.brand },
  price: { ...font.body, flexGrow: 1, textAlign: 'right' },
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
});

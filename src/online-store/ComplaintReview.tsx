import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { formatIfHasDecimal, ifKnown, plainCurrency } from '#/core/format/money';
import { orderStatus } from '#/core/format/orderStatus';
import type { Navigation, ScreenProps } from '#/core/navigation/types';
import { OrderPage } from '#/core/orders/OrderPage';
import { OrderItem, OrderSection } from '#/core/orders/OrderParts';
import { useOrderAnswer } from '#/core/orders/useOrderAnswer';
import { answerOf } from '#/core/server/graphAnswer';
import { graphql } from '#/core/server/graphql';
import { readSession } from '#/core/session/session';
import { Button } from '#/core/ui/Button';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

import { needsReason, useReason } from './useReason';
import { useSteps } from './useSteps';

const qKomplainDetail = graphql(`
  query ($pjnofaktur: String) {
    komplainDetail(pjnofaktur: $pjnofaktur) {
      status
      data {
        pjdnama
        pjdhargajual
        pjdjumlah
        sonama1
        obatfoto
        appid
        pjdkomplain
        pjdgb1
        pjdgb2
        pjdgb3
        pjstatus
      }
    }
  }
`);
const mKomplainTerima = graphql(`
  mutation ($pjnofaktur: String, $appid: String, $uid: Int) {
    komplainTerima(pjnofaktur: $pjnofaktur, appid: $appid, uid: $uid) {
      status
      message
    }
  }
`);
const mKomplainTolak = graphql(`
  mutation ($pjnofaktur: String, $appid: String, $uid: Int, $reason: String) {
    komplainTolak(pjnofaktur: $pjnofaktur, appid: $appid, uid: $uid, reason: $reason) {
      status
      message
    }
  }
`);

export type ComplaintParams = {
  appid: string;
  pjnofaktur: string;
  /** Where the order stands. */
  pjstatus: number;
  /** Reads the order again. */
  refresh?: () => void;
};

/** What a customer complains about, item by item. */
export const ComplaintReview = ({ navigation, route: { params } }: ScreenProps<ComplaintParams>) => {
  const client = useApolloClient();
  const { appid = '', pjnofaktur = '', refresh } = params ?? {};
  const [pjstatus, setPjstatus] = useState(Number(params?.pjstatus));
  const { answer, ...read } = useOrderAnswer(qKomplainDetail, { pjnofaktur });
  const rows = answer?.komplainDetail?.data?.flatMap((item) => item ?? []) ?? [];
  // a colleague may have answered it, or a try of one's own that nobody confirmed
  const isNews = pjstatus === orderStatus.complaint && rows.some((item) => Number(item.pjstatus) > orderStatus.complaint);
  const waits = pjstatus === orderStatus.complaint && !isNews;
  const tell = useEffectEvent(() => refresh?.());
  useEffect(() => {
    if (isNews) tell();
  }, [isNews]);
  const both = () => {
    refresh?.();
    read.refresh();
  };
  const { take, progress } = useSteps({ ...read, refresh: both }, rows[0]);
  const { askReason, reasonDialog } = useReason();
  const named = async () => ({ pjnofaktur, appid, uid: parseInt((await readSession('uid')).uid, 10) });
  const accept = async () => {
    const send = async () => answerOf(client.mutate({ mutation: mKomplainTerima, variables: await named() }), 'komplainTerima');
    if (await take(send, { tells: [] })) setPjstatus(orderStatus.complaintAccepted);
  };
  const reject = async (reason: string) => {
    const send = async () =>
      answerOf(client.mutate({ mutation: mKomplainTolak, variables: { ...(await named()), reason } }), 'komplainTolak');
    const taken = await take(send, { tells: [] });
    if (taken) setPjstatus(orderStatus.complaintRefused);
    return taken;
  };
  const terima = () =>
    systemAlert(
      'Konfirmasi Terima Komplain',
      'Apakah Anda yakin untuk menerima ? Jika Anda menerima Komplain, pelanggan akan mengirimkan obat kembali ke Apotek dan dana akan dikembalikan ke pelanggan sepenuhnya.',
      [{ text: 'Batal' }, { text: 'Terima', onPress: () => void accept() }],
    );
  const tolak = () =>
    askReason({
      title: 'Konfirmasi Penolakan',
      message:
        'Apakah Anda yakin untuk menolak ? Jika Anda melakukan penolakan maka komplain selesai dan penjualan akan dilanjutkan ke selesai.',
      placeholder: 'Masukkan alasan penolakan',
      check: needsReason,
      send: reject,
      anew: true,
    });
  return (
    <OrderPage
      {...read}
      navigation={navigation}
      title="Komplain"
      found={rows.length > 0}
      foot={
        waits && (
          <>
            <Button kind="danger" text="Tolak" style={styles.grow} onPress={tolak} />
            <Button kind="go" text="Terima" style={styles.grow} onPress={terima} />
          </>
        )
      }
      dialogs={
        <>
          {reasonDialog}
          {progress}
        </>
      }
    >
      {rows.map((item, at) => (
        <OrderSection key={at}>
          <OrderItem appid={item.appid} obatfoto={item.obatfoto} name={item.pjdnama}>
            <Text style={font.body}>Rp {plainCurrency(item.pjdhargajual, 2)}</Text>
            <Text style={font.small}>{`${ifKnown(item.pjdjumlah, formatIfHasDecimal)} ${item.sonama1 ?? ''}`}</Text>
          </OrderItem>
          <Text style={font.body}>{item.pjdkomplain}</Text>
          <View style={styles.photos}>
            {[0, 1, 2].map((index) => (
              <ComplaintPhoto
                key={index}
                index={index}
                sources={[item.pjdgb1, item.pjdgb2, item.pjdgb3]}
                title={item.pjdnama ?? ''}
                navigation={navigation}
              />
            ))}
          </View>
        </OrderSection>
      ))}
    </OrderPage>
  );
};

type PhotoProps = { sources: (string | null)[]; index: number; title: string; navigation: Pick<Navigation, 'navigate'> };

/** One of a customer's pictures; a tap opens it, and the others beside it. */
const ComplaintPhoto = ({ sources, index, title, navigation }: PhotoProps) => {
  const uri = sources[index];
  if (!uri) {
    return (
      <View role="img" aria-label="Tidak ada foto" style={styles.photo}>
        <Icon name="image" size={32} color={look.edge} />
      </View>
    );
  }
  const uris = sources.flatMap((one) => one || []);
  return (
    <Pressable
      role="button"
      aria-label={`Foto ${index + 1} ${title}`}
      onPress={() => navigation.navigate('menuFullImage', { uri, uris, title })}
    >
      <Image source={{ uri }} alt="" style={styles.photo} />
    </Pressable>
  );
};

const styles = StyleSheet.create({
  grow: { flexGrow: 1 },
  photos: { flexDirection: 'row', gap: 8 },
  photo: {
    width: 100,
    height: 100,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.radius,
    backgroundColor: look.soft,
  },
});

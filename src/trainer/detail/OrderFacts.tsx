import { StyleSheet, Text, View } from 'react-native';

import { fotoUserDefault } from '#/core/cloud/pictures';
import { tglDMY_HM } from '#/core/format/dates';
import { calcDistance } from '#/core/format/distance';
import { ifKnown, toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { font, look } from '#/core/ui/look';
import { openExternalBrowser } from '#/core/ui/openExternalBrowser';
import { QrisCode } from '#/core/ui/QrisCode';
import { distanceText } from '#/trainer/distance';
import { Facts } from '#/trainer/Facts';
import { orderState, showJenis } from '#/trainer/status';
import { TrainerPhoto } from '#/trainer/TrainerPhoto';

import type { Order } from './order';

/** Who comes, when and for what, and what it costs. */
export const OrderFacts = ({ order, navigation }: { order: Order } & Pick<ScreenProps, 'navigation'>) => {
  const { ordlat_asal, ordlong_asal, ordlat_tujuan, ordlong_tujuan, ordtransport, total_biaya, total_biaya_extend, ukontak } = order;
  const km = Number(calcDistance(ordlat_asal ?? NaN, ordlong_asal ?? NaN, ordlat_tujuan ?? NaN, ordlong_tujuan ?? NaN));
  const over = [orderState.refused, orderState.finished, orderState.cancelled].includes(Number(order.ordstatus));
  const transport = ordtransport ?? 0;
  const total = total_biaya ?? NaN;
  return (
    <>
      <Text style={[font.strong, styles.title]}>Informasi Trainer</Text>
      <View style={styles.trainer}>
        <View style={styles.texts}>
          <Text style={font.small}>Nama</Text>
          <Text style={font.strong}>{order.ordnama_tujuan}</Text>
          <Text style={font.small}>Jarak Trainer</Text>
          <Text style={font.body}>{Number.isNaN(km) ? '-' : `± ${distanceText(km)} dari lokasi anda`}</Text>
        </View>
        <TrainerPhoto ufoto={order.ufoto} size={100} round uri={fotoUserDefault} />
      </View>
      {!over && (
        <View style={styles.ways}>
          <Button icon="comments" text="Chat" place="row" style={styles.way} onPress={() => navigation.navigate('ChatOrder', { order })} />
          <Button icon="phone" text="Hubungi" place="row" style={styles.way} onPress={() => void openExternalBrowser(`tel:${ukontak}`)} />
          <Button
            icon="map-marker-alt"
            text="Lokasi"
            place="row"
            style={styles.way}
            onPress={() => void openExternalBrowser(`geo:0,0?q=${ordlat_tujuan},${ordlong_tujuan}`)}
          />
        </View>
      )}
      <Text style={[font.strong, styles.title]}>Informasi Order</Text>
      <View style={styles.facts}>
        <Facts
          rows={{
            'No. Order': order.ordno,
            Tanggal: tglDMY_HM(order.ordtanggal),
            Durasi: `${order.ordjarak} Jam (${tglDMY_HM(order.ordtanggal_terima)} s/d ${tglDMY_HM(order.ordtanggal_selesai)})`,
            Jenis: showJenis(order.ordjenis),
            'No. Telp': ukontak ?? '',
            Alamat: order.ordalamat_asal || '-',
            Catatan: order.ordketerangan || '-',
          }}
        />
      </View>
      <Text style={[font.strong, styles.title]}>Informasi Pembayaran</Text>
      <View style={styles.facts}>
        <Facts
          rows={{
            'Metode Pembayaran': order.ordmetodebayar || 'Belum melakukan pembayaran',
            'Biaya Trainer': ifKnown(total - transport, toCurrency),
            'Biaya Transportasi': toCurrency(transport),
            'Biaya Durasi Tambahan': Number(order.ordidextend) > 0 ? toCurrency(total_biaya_extend) : undefined,
          }}
        />
        <View style={styles.total}>
          <Text style={font.strong}>Total</Text>
          <Text style={[font.total, { color: look.brand }]}>{ifKnown(total + (total_biaya_extend ?? 0), toCurrency)}</Text>
        </View>
      </View>
      {order.ordstatus === orderState.unpaid && order.ordqrstring ? <Code text={order.ordqrstring} /> : null}
    </>
  );
};

const Code = ({ text }: { text: string }) => (
  <View style={styles.code}>
    <Text style={font.title}>Kode QRIS</Text>
    <QrisCode text={text} />
  </View>
);

const styles = StyleSheet.create({
  title: { padding: look.margin, paddingBottom: 4, marginTop: 8, color: look.deep },
  trainer: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: look.margin },
  texts: { flex: 1 },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: look.margin },
  way: { flexGrow: 1 },
  facts: { paddingHorizontal: look.margin },
  total: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 8 },
  code: { alignItems: 'center', gap: 16, paddingVertical: 24 },
});

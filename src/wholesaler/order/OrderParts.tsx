import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { formatIfHasDecimal } from '#/core/format/money';
import { getStatusCaptionPbf, getStatusIconPbf } from '#/core/format/orderStatus';
import { OrderAddress, OrderFact, OrderNote, OrderSection, OrderStatus, orderTime, rupiah } from '#/core/orders/OrderParts';
import type { Numeric } from '#/core/server/answer';
import { font } from '#/core/ui/look';

import { amountOf, type OrderedItem, pbfOrderTotals } from './totals';
import type { OrderRecord } from './useOrder';

/** An order as either list hands it on. */
export type ListedOrder = {
  popid: Numeric;
  popno: string;
  poptanggal: string;
  popstatus: Numeric;
  popjenis?: string | null;
  nama_apotek?: string | null;
  alamat?: string | null;
  notelp?: string | null;
};

type Props = {
  row: ListedOrder;
  order: OrderRecord;
  /** Opens what the order has gone through. */
  onStatus: () => void;
  /** Stands under each item. */
  more?: (item: OrderedItem) => ReactNode;
  /** What is said of no goods at all. */
  none?: string;
  /** How the order is brought, and what can be done about it. */
  children: ReactNode;
};

/** An order from top to bottom. */
export const OrderBody = ({ row, order, onStatus, more, none = '', children }: Props) => {
  const { count, goods, shipping, total } = pbfOrderTotals(order);
  return (
    <>
      <OrderStatus icon={getStatusIconPbf(order.popstatus)} text={getStatusCaptionPbf(order.popstatus)} onPress={onStatus} />
      <OrderSection title="Informasi Pesanan">
        <OrderFact name="Tanggal Pesanan" value={orderTime(row.poptanggal)} />
        <OrderFact name="No. Pesanan" value={row.popno} />
        <OrderFact name="Penerima" value={row.nama_apotek} />
      </OrderSection>
      <OrderSection>
        {order.obats.map((item, at) => (
          <View key={at} style={styles.item}>
            <Text style={font.strong}>{item.obatnama || '-'}</Text>
            <Text style={font.body}>
              {formatIfHasDecimal(amountOf(item, item.popstatus ?? order.popstatus))} x {rupiah(item.popdharga)}
            </Text>
            <OrderNote text={item.popdketerangan} />
            {more?.(item)}
          </View>
        ))}
      </OrderSection>
      {children}
      <OrderSection title="Informasi Pembayaran">
        <OrderFact name="Metode Pembayaran" value={row.popjenis} />
        <OrderFact name="Jumlah Obat" value={count ? String(count) : none} />
        <OrderFact name="Total Belanja" value={rupiah(goods)} />
        <OrderFact name="Biaya Pengiriman" value={rupiah(shipping)} />
        <OrderFact total name="Total" value={rupiah(total)} />
      </OrderSection>
    </>
  );
};

/** Where an order goes to; `action` stands beside it. */
export const DeliveryAddress = ({ row, action }: { row: ListedOrder; action?: ReactNode }) => (
  <View style={styles.address}>
    <View style={styles.grow}>
      <Text style={font.small}>Alamat Pengiriman</Text>
      <OrderAddress lines={[row.nama_apotek, row.notelp, row.alamat]} />
    </View>
    {action}
  </View>
);

const styles = StyleSheet.create({
  item: { gap: 2, paddingVertical: 4 },
  address: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  grow: { flex: 1 },
});

import type { ReactNode } from 'react';
import { Text } from 'react-native';

import { formatIfHasDecimal, ifKnown } from '#/core/format/money';
import { statusIcon } from '#/core/format/orderStatus';
import type { Navigation } from '#/core/navigation/types';
import { CallButton, OrderAddress, OrderFact, OrderItem, OrderNote, OrderSection, OrderStatus, rupiah } from '#/core/orders/OrderParts';
import { font } from '#/core/ui/look';

import type { Order } from './documents';

type StatusProps = {
  order: { pjnofaktur: string | null; pjstatus: number | null; ketstatus: string | null };
  navigation: Pick<Navigation, 'navigate'>;
};

export const StatusHead = ({ order: { pjnofaktur, pjstatus, ketstatus }, navigation }: StatusProps) => (
  <OrderStatus
    icon={statusIcon(pjstatus)}
    text={ketstatus ?? ''}
    onPress={() => navigation.navigate('TransPasienStatus', { pjnofaktur: pjnofaktur ?? '' })}
  />
);

/** What was ordered; `more` stands under each item. */
export const OrderItems = ({
  order,
  more,
}: {
  order: Order;
  more?: (item: NonNullable<NonNullable<Order['obat']>[number]>) => ReactNode;
}) => (
  <OrderSection>
    {order.obat?.map(
      (item, at) =>
        item && (
          <OrderItem key={at} appid={item.appid} obatfoto={item.obatfoto} name={item.pjdnama}>
            <Text style={font.body}>{`${ifKnown(item.pjdjumlah, formatIfHasDecimal)} x ${rupiah(item.pjdhargajual)}`}</Text>
            <OrderNote text={item.pjdket} />
            {more?.(item)}
          </OrderItem>
        ),
    )}
  </OrderSection>
);

/** Where an order goes to and how; what can be done about that are the `children`. */
export const Delivery = ({ order, hasAddress, children }: { order: Order; hasAddress: boolean; children: ReactNode }) => (
  <OrderSection title="Informasi Pengiriman" action={hasAddress && <CallButton number={order.notelp_decrypt} />}>
    <OrderFact name="Jenis Pengiriman" value={order.pjkurir} />
    <Text style={font.small}>Alamat Pengiriman</Text>
    {hasAddress ? (
      <OrderAddress
        lines={[
          order.namapenerima,
          order.notelp_decrypt?.trim() || '-',
          order.alamatlengkap,
          order.kecamatan?.trim() || '-',
          `${order.kota ?? ''} ${order.provinsi ?? ''}`,
          order.kodepos,
        ]}
      />
    ) : (
      <Text style={font.body}>Tidak ada alamat yang ditampilkan</Text>
    )}
    {children}
  </OrderSection>
);

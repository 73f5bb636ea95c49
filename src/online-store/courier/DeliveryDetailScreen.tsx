import { useEffect, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';

import { confirmed, systemAlert } from '#/core/device/alert';
import { readAmount, readNumber } from '#/core/format/numbers';
import { orderStatus } from '#/core/format/orderStatus';
import { empty } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { OrderPage } from '#/core/orders/OrderPage';
import { OrderFact, OrderSection, orderTime, ReturnedGoods, rupiah } from '#/core/orders/OrderParts';
import { joinUrl } from '#/core/server/post';
import { branch } from '#/core/stage/branch';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { font } from '#/core/ui/look';
import { AskPatient } from '#/online-store/orders/AskPatient';
import type { OrderChanged, OrderRow } from '#/online-store/orders/OrderList';
import { Delivery, OrderItems, StatusHead } from '#/online-store/orders/parts';
import { getMetodeBayar } from '#/online-store/orders/sums';
import { type LoadedOrder, useOrder } from '#/online-store/orders/useOrder';
import { useOrderSteps } from '#/online-store/orders/useOrderSteps';
import { WaybillField } from '#/online-store/tracking/WaybillField';

/** Menu code of the courier's list. */
const mnKode = '54.4';

export type DeliveryParams = { data: OrderRow; changed?: OrderChanged };

/** An order on its way to the customer, as its courier sees it. */
export const DeliveryDetailScreen = ({ navigation, route: { params } }: ScreenProps<DeliveryParams>) => {
  const { session, order, ...read } = useOrder(params);
  const status = Number(order?.pjstatus);
  const moved = order !== undefined && status !== orderStatus.readyForDelivery && status !== orderStatus.onItsWay;
  const told = useRef(false);
  useEffect(() => {
    if (!moved || told.current) return;
    told.current = true;
    systemAlert('', 'Status Pesanan telah berubah!');
    // another screen may lie on top
    navigation.popTo('menuAntarList');
  }, [moved, navigation]);
  return session && order && params ? (
    <OrderDelivery {...{ navigation, session, order, read }} row={params.data} />
  ) : (
    <OrderPage {...read} navigation={navigation} title="Detail Pesanan" found={false}>
      {null}
    </OrderPage>
  );
};

type Props = Pick<ScreenProps, 'navigation'> & LoadedOrder & { row: OrderRow };

const OrderDelivery = ({ navigation, session, order, row, read }: Props) => {
  const { refresh } = read;
  const { warn, alerts } = useAlerts();
  const { progress, goOn } = useOrderSteps(order, session, read, mnKode);
  const status = Number(order.pjstatus);
  const step = { [orderStatus.readyForDelivery]: 'Sedang Diantar', [orderStatus.onItsWay]: 'Sudah Diantar' }[status];
  // however often the button is tapped, one question is asked
  const [konfirmditerima] = useAction(async () => {
    const question = `Apakah anda yakin untuk mengubah status pesanan ${order.pjnofaktur} menjadi ${step} ?`;
    if (!(await confirmed('', question, ['Tidak', 'Iya']))) return undefined;
    return status === orderStatus.readyForDelivery ? goOn() : navigation.navigate('menuAntarSimpan', { data: order, mnKode, refresh });
  });
  const [goods, shipping] = [readNumber(order.grandtotal), readAmount(order.pjongkir)];
  return (
    <OrderPage
      {...read}
      navigation={navigation}
      title="Detail Pesanan"
      found
      foot={<AskPatient navigation={navigation} appid={row.appid} patient={row} style={styles.grow} />}
      dialogs={
        <>
          {progress}
          {alerts}
        </>
      }
    >
      <StatusHead order={order} navigation={navigation} />
      <OrderSection title="Informasi Pesanan">
        <OrderFact name="Tanggal Pesanan" value={orderTime(order.pjtanggal)} />
        <OrderFact name="No. Pesanan" value={order.pjnofaktur} />
        <OrderFact name="Penerima" value={order.pelanggan?.nama_lengkap} />
      </OrderSection>
      <OrderItems
        order={order}
        more={({ pjdnobatch }) =>
          Number(order.stg?.stgexpired1) === 1 && (
            <Text numberOfLines={2} style={font.small}>
              Batch & ED : {batchText(pjdnobatch) || '-'}
            </Text>
          )
        }
      />
      <Delivery order={order} hasAddress>
        {Number(order.pjdelivery) === 2 && (
          <WaybillField order={order} editable url={joinUrl(branch.serverMart, 'mob-lap-trans/update-resi')} warn={warn} reload={refresh} />
        )}
        {!empty(order.pjnoresi) && (
          <Button
            text="Lacak Pengiriman"
            icon="map-marker-alt"
            onPress={() => navigation.navigate('menuLacakPengiriman', { data: order })}
          />
        )}
        {step && <Button kind="go" text={step} onPress={konfirmditerima} />}
      </Delivery>
      <ReturnedGoods order={order} />
      <OrderSection title="Informasi Pembayaran">
        <OrderFact name="Metode Pembayaran" value={getMetodeBayar(order)} />
        <OrderFact name="Jumlah Obat" value={String(order.totalbarang ?? '')} />
        <OrderFact name="Total Belanja" value={rupiah(goods)} />
        <OrderFact name="Biaya Pengiriman" value={rupiah(shipping)} />
        <OrderFact total name="Total" value={rupiah(goods + shipping)} />
      </OrderSection>
    </OrderPage>
  );
};

/** A list as the server writes it, for people: ["B01 (2025-12-31)"] */
const batchText = (pjdnobatch: string | null) => (pjdnobatch ?? '').replace('[', '').replace(']', '').replaceAll('"', '');

const styles = StyleSheet.create({ grow: { flexGrow: 1 } });

import { useApolloClient } from '@apollo/client/react';
import dayjs from 'dayjs';
import { useEffect, useRef } from 'react';

import { confirmed, systemAlert } from '#/core/device/alert';
import { readNumber } from '#/core/format/numbers';
import { pbfStatus } from '#/core/format/orderStatus';
import { empty } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { OrderPage } from '#/core/orders/OrderPage';
import { CallButton, OrderFact, OrderSection, ReturnedGoods } from '#/core/orders/OrderParts';
import { answerOf } from '#/core/server/graphAnswer';
import { graphql } from '#/core/server/graphql';
import { useAppDispatch } from '#/core/store/hooks';
import { sistemCheckNotif } from '#/core/store/systemChecks';
import { Button } from '#/core/ui/Button';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackHide, snackWarning, wentWrong } from '#/core/ui/toast';
import { DeliveryAddress, OrderBody } from '#/wholesaler/order/OrderParts';
import { useOrder } from '#/wholesaler/order/useOrder';

import type { DeliveryRow } from './PbfDeliveryListScreen';

export type DeliveryParams = { data: DeliveryRow };

const mStatusKirim = graphql(`
  mutation ($popid: String, $date: String, $status: String, $appidpel: String, $popno: String) {
    changeStatusKirimPBF(popid: $popid, date: $date, status: $status, appidpel: $appidpel, popno: $popno) {
      status
      message
    }
  }
`);

const title = 'Detail Pengiriman Pesanan Online';

/** An order on its way to an outlet, as the wholesaler's courier sees it. */
export const DeliveryDetailScreen = ({ navigation, route: { params } }: ScreenProps<DeliveryParams>) => {
  const { session, order, ...read } = useOrder(params?.data.popid ?? undefined);
  const client = useApolloClient();
  const dispatch = useAppDispatch();

  const status = readNumber(order?.popstatus);
  // one that is only paid can be read
  const moved = status > 0 && status !== pbfStatus.sent && status !== Number(params?.data.popstatus);
  const left = useRef(false);
  const leave = () => {
    if (left.current) return false;
    left.current = true;
    // another screen may lie on top
    navigation.popTo('menuAntarListPBF');
    return true;
  };
  useEffect(() => {
    if (!moved || !leave()) return;
    // there is nothing to try again
    snackHide();
    systemAlert('', 'Status Pesanan telah berubah!');
  });

  const [change, changing] = useAction(async ({ popid, appid_pel, popno }: DeliveryRow) => {
    const date = dayjs().format('YYYY-MM-D HH:mm:ss');
    const variables = { popid: String(popid), date, status: String(pbfStatus.delivered), appidpel: appid_pel, popno };
    const answer = await answerOf(client.mutate({ mutation: mStatusKirim, variables, fetchPolicy: 'no-cache' }), 'changeStatusKirimPBF');
    if (answer.kind !== 'failed') dispatch(sistemCheckNotif());
    const late = answer.kind === 'refused' && Number(answer.status) === 2;
    if (answer.kind === 'done' || late) {
      snackWarning(late ? 'Status sudah berubah.' : 'Berhasil mengubah Status.');
      return leave();
    }
    snackWarning(wentWrong);
    // without an answer it may have gone on all the same
    return read.refresh();
  });

  // however often the button is tapped, one question is asked
  const [deliver] = useAction(async (data: DeliveryRow) => {
    const question = `Apakah anda yakin untuk mengubah status pesanan ${data.popno} menjadi Sudah Dikirim ?`;
    if (await confirmed('', question, ['Tidak', 'Iya'])) await change(data);
  });

  if (!params || !session || !order || moved) {
    return (
      <OrderPage {...read} state={moved ? 'loading' : read.state} navigation={navigation} title={title} found={false}>
        {null}
      </OrderPage>
    );
  }
  const { data } = params;
  const row = {
    ...data,
    popid: data.popid ?? '',
    popno: data.popno ?? '',
    poptanggal: data.poptanggal ?? '',
    popstatus: data.popstatus ?? '',
  };
  return (
    <OrderPage {...read} navigation={navigation} title={title} found dialogs={<ProgressDialog visible={changing} message="Loading..." />}>
      <OrderBody
        row={row}
        order={order}
        onStatus={() => navigation.navigate('TransPasienStatusPBF', { popid: row.popid, popno: row.popno })}
        none="0"
      >
        <OrderSection title="Informasi Pengiriman" action={<CallButton number={row.notelp} />}>
          <OrderFact name="Jenis Pengiriman" value="Kurir PBF" />
          <DeliveryAddress row={row} />
          {!empty(order.pjnoresi) && (
            <Button
              text="Lacak Pengiriman"
              icon="map-marker-alt"
              onPress={() => navigation.navigate('menuLacakPengiriman', { data: order })}
            />
          )}
          {(status === pbfStatus.sent || Number(row.popstatus) === pbfStatus.sent) && (
            <Button kind="go" text="Pesanan Sudah Dikirim" onPress={() => void deliver(data)} />
          )}
        </OrderSection>
        <ReturnedGoods order={order} />
      </OrderBody>
    </OrderPage>
  );
};

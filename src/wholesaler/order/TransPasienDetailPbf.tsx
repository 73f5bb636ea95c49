import { useEffect, useEffectEvent } from 'react';
import { Text } from 'react-native';

import { pbfStatus } from '#/core/format/orderStatus';
import { empty } from '#/core/format/text';
import type { ScreenProps } from '#/core/navigation/types';
import { OrderPage } from '#/core/orders/OrderPage';
import { CallButton, OrderFact, OrderSection, ReturnedGoods } from '#/core/orders/OrderParts';
import type { Numeric } from '#/core/server/answer';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { font } from '#/core/ui/look';
import { numbered } from '#/wholesaler/answers';
import { ChatButton } from '#/wholesaler/chat/ChatButton';
import type { OrderRow } from '#/wholesaler/sides';

import { DeliveryAddress, type ListedOrder, OrderBody } from './OrderParts';
import { useOrder } from './useOrder';

export type OrderDetailParams = {
  data: OrderRow & ListedOrder;
  /** Hears how the order stands each time it was read. */
  changed?: (popid: Numeric, popstatus: Numeric) => void;
};

const texts = { failed: numbered('EQK002'), missing: { title: 'Gagal mengambil data!', hint: '[EQK003] Tidak ada data yang ditemukan' } };

const question =
  'Apakah Anda yakin akan melakukan Verifikasi OTP. Kode OTP Akan dikirimkan hanya kepada Apoteker Penanggung Jawab melalui WhatsApp.';

/** An order that an outlet has placed with a wholesaler; both sides read it here. */
export const TransPasienDetailPbf = ({ navigation, route: { params } }: ScreenProps<OrderDetailParams>) => {
  const { session, order, ...read } = useOrder(params?.data.popid);
  const { ask, alerts } = useAlerts();
  const status = order?.popstatus;
  const tell = useEffectEvent((now: Numeric) => params?.changed?.(params.data.popid, now));
  useEffect(() => {
    if (status != null) tell(status);
  }, [status]);
  if (!params || !session || !order) {
    return (
      <OrderPage {...read} navigation={navigation} title="Detail Pesanan" found={false} texts={texts}>
        {null}
      </OrderPage>
    );
  }
  const { data: row } = params;
  const [first] = order.obats;
  const merged = { ...row, ...first, popstatus: first.popstatus ?? row.popstatus };
  const verify = () =>
    ask({ title: 'Verifikasi OTP', message: question, confirmText: 'Iya', cancelText: 'Tidak' }, () =>
      navigation.navigate('menuVerifikasiOTPPbf', { popid: row.popid, appid: session.appid, changed: read.refresh }),
    );
  return (
    <OrderPage
      {...read}
      navigation={navigation}
      title="Detail Pesanan"
      texts={texts}
      found
      foot={
        Number(status) === pbfStatus.codeAsked && (
          <Button kind="go" place="foot" text="Verifikasi OTP" style={{ flexGrow: 1 }} onPress={verify} />
        )
      }
      dialogs={alerts}
    >
      <OrderBody
        row={row}
        order={order}
        onStatus={() => navigation.navigate('TransStatusPBF', { popid: row.popid, popno: row.popno })}
        more={({ popdbatch, popdexp }) =>
          Boolean(popdbatch) && (
            <Text style={font.small}>
              Batch & ED : {popdbatch} ({popdexp || ' '})
            </Text>
          )
        }
      >
        {Number(status) !== 0 && (
          <OrderSection
            title="Informasi Pengiriman"
            action={<ChatButton order={merged} session={session} navigation={navigation} read={order} />}
          >
            {Boolean(first.popkurir) && <OrderFact name="Jenis Pengiriman" value={first.popkurir} />}
            <DeliveryAddress row={row} action={<CallButton number={row.notelp} />} />
            {!empty(first.pjidorderkurir) && (
              <Button
                text="Lacak Pengiriman"
                icon="map-marker-alt"
                onPress={() => navigation.navigate('menuLacakPengirimanPbfBiteship', { data: first })}
              />
            )}
          </OrderSection>
        )}
        <ReturnedGoods order={{ pjkurirkomplain: order.popkurirkomplain, pjnoresikomplain: order.popnoresikomplain }} />
      </OrderBody>
    </OrderPage>
  );
};

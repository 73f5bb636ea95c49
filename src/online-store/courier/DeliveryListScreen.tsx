import { useCallback } from 'react';
import { View } from 'react-native';

import { getTGLFULL } from '#/core/format/dates';
import { orderStatus } from '#/core/format/orderStatus';
import type { ScreenProps } from '#/core/navigation/types';
import type { OrderFilter } from '#/core/orders/filter';
import { useSession } from '#/core/session/useSession';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';
import { AskPatient } from '#/online-store/orders/AskPatient';
import { ownCourier, statusGroup } from '#/online-store/orders/filter';
import { type OrderChanged, OrderList, type OrderRow } from '#/online-store/orders/OrderList';

const first: OrderFilter = {
  listStatus: [orderStatus.readyForDelivery, orderStatus.onItsWay],
  listPengiriman: [ownCourier],
  listJenisOrder: ['pembelian_obat'],
  platformOnline: [],
};
const groups = [statusGroup(first.listStatus)];

/** 05 Maret 2024 */
const writtenDay = (pjtanggal: string) => getTGLFULL(pjtanggal).split(',')[0]!;

/** What the outlet's own courier has to bring to customers. */
export const DeliveryListScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid', 'reg', 'uid');
  const open = useCallback(
    (data: OrderRow, changed: OrderChanged) => navigation.navigate('menuAntarDetail', { data, changed }),
    [navigation],
  );
  const appid = session?.appid ?? null;
  const action = useCallback((row: OrderRow) => <AskPatient navigation={navigation} appid={appid} patient={row} />, [navigation, appid]);
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Pengiriman Kurir Apotek" backButtonSpecial menuButton disableNotif light />
      {session && (
        <OrderList
          session={session}
          hint="Cari No. Faktur, Pasien, Nama Obat"
          limit={15}
          groups={groups}
          first={first}
          ownShop
          withinMonth
          code="EK000"
          time={writtenDay}
          onPress={open}
          action={action}
        />
      )}
    </View>
  );
};

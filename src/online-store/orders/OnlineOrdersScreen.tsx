import { useCallback } from 'react';
import { View } from 'react-native';

import { getTGLFULL } from '#/core/format/dates';
import { isHomeCare } from '#/core/format/orderStatus';
import { useLoaded } from '#/core/hooks/useLoaded';
import type { Navigation, ScreenProps } from '#/core/navigation/types';
import { joinUrl, postForm } from '#/core/server/post';
import { useMenuRight } from '#/core/session/useMenuRight';
import { useSession } from '#/core/session/useSession';
import { branch } from '#/core/stage/branch';
import { Button } from '#/core/ui/Button';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';

import { AskPatient } from './AskPatient';
import { defaultFilter, filterGroups, type Platform } from './filter';
import { type OrderChanged, OrderList, type OrderRow } from './OrderList';

export type OnlineOrdersParams = {
  /** 1: only orders that somebody has to do something about. */
  is_notif?: number;
};

/** The orders of the outlet's shop and of other platforms. */
export const OnlineOrdersScreen = ({ navigation, route: { params } }: ScreenProps<OnlineOrdersParams>) => {
  const session = useSession('appid', 'reg', 'uid');
  // an empty group counts as the first one, which may do everything
  const allowed = useMenuRight(navigation, ({ hasCode }, group) => hasCode('54.6') || Number(group) === 0);
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Order Online" backButtonSpecial menuButton disableNotif light />
      {session && allowed && <OnlineOrderList session={session} is_notif={params?.is_notif} navigation={navigation} />}
    </View>
  );
};

type Props = OnlineOrdersParams & { session: Record<'appid' | 'reg' | 'uid', string>; navigation: Navigation };

const OnlineOrderList = ({ session, is_notif, navigation }: Props) => {
  const groups = useLoaded(session.appid, loadFilterGroups) ?? always;
  const detail = useCallback(
    (data: OrderRow, changed: OrderChanged) =>
      isHomeCare(data.pjstatus)
        ? navigation.navigate('menuDetailHomeCare', { data, changed })
        : navigation.navigate('menuTransPasienDetail', { data, changed }),
    [navigation],
  );
  const action = useCallback(
    (row: OrderRow, changed: OrderChanged) =>
      Number(row.pjsoaid) > 0 ? (
        <Button place="row" text={row.nametp || '-'} onPress={() => detail(row, changed)} />
      ) : (
        <AskPatient navigation={navigation} appid={row.appid} patient={row} />
      ),
    [navigation, detail],
  );
  return (
    <OrderList
      session={session}
      hint="Cari No. Faktur, Pasien atau Nama Obat"
      limit={5}
      groups={groups}
      sheetShare={0.8}
      first={defaultFilter(is_notif)}
      code="EZU000"
      time={writtenTime}
      onPress={detail}
      action={action}
    />
  );
};

/** 05 Maret 2024 14:30 */
const writtenTime = (pjtanggal: string) => getTGLFULL(pjtanggal).replace(',', '');

const always = filterGroups([], []);

/** What the server knows is there besides what always is; that alone when it can't be asked. */
async function loadFilterGroups(appid: string) {
  const post = <T,>(path: string, fields: object) =>
    postForm<T>(joinUrl(branch.serverUrl, `apt-laporder-pasro/${path}`), fields, { done: 'any' });
  const couriers = await post<{ data?: { ong_kode: string }[] }>('kurir-tersedia', { a: appid });
  const platforms = await post<Platform[]>('get-platform-online', {});
  if (couriers.kind !== 'done' || platforms.kind !== 'done') return always;
  const listKurir = Array.isArray(couriers.data?.data) ? couriers.data.data : [];
  const listPlatformOnline = Array.isArray(platforms.data) ? platforms.data : [];
  return filterGroups(
    listKurir.map(({ ong_kode }) => ong_kode),
    listPlatformOnline,
  );
}

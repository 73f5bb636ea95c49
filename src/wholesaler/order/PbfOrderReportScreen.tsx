import dayjs from 'dayjs';
import { useCallback, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { getTGLFULL, tglSpasi } from '#/core/format/dates';
import { listStatusPbf } from '#/core/format/orderStatus';
import { advice } from '#/core/format/text';
import { thisMonth, usePeriod } from '#/core/hooks/usePeriod';
import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import type { Navigation, ScreenProps } from '#/core/navigation/types';
import { type FilterGroup, isNarrowed, type OrderFilter } from '#/core/orders/filter';
import { OrderFilterForm } from '#/core/orders/OrderFilterForm';
import { noOrders, OrderListHead } from '#/core/orders/OrderListHead';
import type { Numeric } from '#/core/server/answer';
import { graphql } from '#/core/server/graphql';
import { useMenuRight } from '#/core/session/useMenuRight';
import { useSession } from '#/core/session/useSession';
import { AddButton } from '#/core/ui/AddButton';
import { BottomSheet, sheetTime } from '#/core/ui/dialog/BottomSheet';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { ListRow } from '#/core/ui/ListRow';
import { column, fullPage, look, portrait } from '#/core/ui/look';
import { nextInJson, recordIn } from '#/wholesaler/answers';
import { ChatButton } from '#/wholesaler/chat/ChatButton';
import { isBuyer, noAccess, type OrderRow, partnerOf, seesOrders } from '#/wholesaler/sides';
import { StatusPill } from '#/wholesaler/StatusPill';

const qPesananObat = graphql(`
  query ($input: String) {
    LapPbfPesananObat(input: $input) {
      status
      data
    }
  }
`);

type Session = Record<'appid' | 'reg' | 'uid' | 'app_jenis' | 'nama_lengkap', string>;

/** The orders between outlets and wholesalers; each side sees its own. */
export const PbfOrderReportScreen = ({
  navigation,
  route,
}: ScreenProps<{ /** A new message may be about an older order. */ waiting?: boolean }>) => {
  const session = useSession('appid', 'reg', 'uid', 'app_jenis', 'nama_lengkap');
  const allowed = useMenuRight(navigation, seesOrders, noAccess);
  const open = allowed && session;
  return (
    <View style={fullPage}>
      <HeaderCustom
        navigation={navigation}
        title={open ? (isBuyer(session.app_jenis) ? 'Laporan Pesanan Obat' : 'Laporan Pesanan Online') : ''}
        backButtonSpecial
        menuButton
        disableNotif
        light
      />
      {open && <PbfOrderList session={session} navigation={navigation} waiting={route.params?.waiting} />}
    </View>
  );
};

const all: OrderFilter = {
  listStatus: listStatusPbf.flatMap(({ popstatus }) => popstatus),
  listPengiriman: [],
  listJenisOrder: [],
  platformOnline: [],
};
const groups: FilterGroup[] = [
  {
    title: 'Status Pesanan',
    options: listStatusPbf.map(({ text, popstatus }) => ({ text, value: { list: 'listStatus', values: popstatus } })),
  },
];

type ListProps = { session: Session; navigation: Navigation; waiting: boolean | undefined };

const lastMonths = () => ({ from: dayjs().subtract(3, 'month').startOf('month').toDate(), to: thisMonth().to });

const PbfOrderList = ({ session, navigation, waiting }: ListProps) => {
  const { appid, reg, uid, app_jenis } = session;
  const [period, setPeriod] = usePeriod(waiting ? lastMonths : undefined);
  const [filter, setFilter] = useState(all);
  const [cari, setCari] = useState('');
  /** How often the list was asked for anew. */
  const [dummy, setDummy] = useState(0);
  const refresh = () => setDummy(dummy + 1);
  const sheet = useDialog(sheetTime);
  const { listStatus, listPengiriman, listJenisOrder } = filter;
  const input = {
    ...{ appid, reg, uid, cari: 4, listStatus, listPengiriman, listJenisOrder, jenis: app_jenis, carimobile: cari },
    ...{ tanggalawal: tglSpasi(period.from), tanggalakhir: tglSpasi(period.to), offset: '0', dummy, limit: 5 },
  };
  const paged = usePagedQuery({
    query: qPesananObat,
    variables: { input: JSON.stringify(input) },
    rows: ({ LapPbfPesananObat }) => {
      if (LapPbfPesananObat?.status === 0) return [];
      const found = recordIn<{ list: OrderRow[] }>(LapPbfPesananObat);
      if (!found) throw new Error('the answer holds no orders');
      return found.list;
    },
    next: nextInJson,
    keyOf: ({ popid }) => popid,
    shrinks: true,
  });
  const { change } = paged;
  const changed = useCallback(
    (popid: Numeric, popstatus: Numeric) => change((rows) => rows.map((row) => (row.popid === popid ? { ...row, popstatus } : row))),
    [change],
  );
  const draw = useCallback(
    (row: OrderRow) => <OrderListRow row={row} session={session} navigation={navigation} changed={changed} />,
    [session, navigation, changed],
  );
  return (
    <View style={styles.place}>
      <OrderListHead
        hint={`Cari No. PO, Nama ${isBuyer(app_jenis) ? 'PBF' : 'Pelanggan'} atau Nama Obat`}
        onSearch={setCari}
        period={period}
        onPeriod={setPeriod}
        withinMonth
      />
      <PagedList
        paged={{ ...paged, refresh }}
        refreshControl
        keyOf={({ popid }) => String(popid)}
        texts={{ failed: `Gagal mengambil data! [EQK000] ${advice}` }}
        message={paged.state === 'done' && !paged.rows.length ? noOrders : undefined}
        renderItem={draw}
      />
      <AddButton icon="filter" label="Filter" on={isNarrowed(filter, groups)} onPress={() => sheet.show(undefined)} />
      <BottomSheet dialog={sheet} label="Filter" share={0.75}>
        <OrderFilterForm
          filter={filter}
          groups={groups}
          onApply={(chosen) => sheet.close(() => setFilter(chosen))}
          onReset={() => {
            setFilter(all);
            setPeriod(undefined);
            sheet.close();
          }}
        />
      </BottomSheet>
    </View>
  );
};

type RowProps = {
  row: OrderRow;
  session: Session;
  navigation: Navigation;
  changed: (popid: Numeric, popstatus: Numeric) => void;
};

const OrderListRow = ({ row, session, navigation, changed }: RowProps) => {
  const { name, logo } = partnerOf(row, session.app_jenis);
  const alamat = [row.pel_alamat, row.pel_kota].flatMap((part) => part?.trim() || []).join(' ');
  const data = { ...row, nama_apotek: row.pel_nama, alamat, notelp: row.pel_tlp };
  return (
    <View style={styles.row}>
      <ListRow
        name={row.popno}
        facts={[getTGLFULL(row.poptanggal).split(',')[0], name]}
        before={<Image source={{ uri: logo }} alt="" style={styles.logo} />}
        style={styles.order}
        onPress={() => navigation.navigate('menuLaporanPesananDetailPbf', { data, changed })}
      />
      <StatusPill popstatus={row.popstatus} />
      <ChatButton key={row.popno} order={row} session={session} navigation={navigation} read={row} />
    </View>
  );
};

const styles = StyleSheet.create({
  place: { ...column, flex: 1 },
  row: { gap: 8, paddingHorizontal: look.margin, paddingBottom: 8, borderBottomWidth: 1, borderBottomColor: look.line },
  order: { borderBottomWidth: 0, paddingHorizontal: 0 },
  logo: portrait(48),
});

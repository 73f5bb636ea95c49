import { type ReactElement, useCallback, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { tglDashymd } from '#/core/format/dates';
import { advice } from '#/core/format/text';
import { usePeriod } from '#/core/hooks/usePeriod';
import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import { type FilterGroup, isNarrowed, type OrderFilter } from '#/core/orders/filter';
import { OrderFilterForm } from '#/core/orders/OrderFilterForm';
import { noOrders, OrderListHead } from '#/core/orders/OrderListHead';
import { graphql, type RowOf } from '#/core/server/graphql';
import { getPasienUrl } from '#/core/stage/config';
import { useAppSelector } from '#/core/store/hooks';
import { AddButton } from '#/core/ui/AddButton';
import { BottomSheet, sheetTime } from '#/core/ui/dialog/BottomSheet';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { ListRow } from '#/core/ui/ListRow';
import { column, look, portrait } from '#/core/ui/look';

const qLoadLapTrans = graphql(`
  query ($input: inputLapTrans!) {
    loadLapTransV2(input: $input) {
      status
      data {
        pjnofaktur
        pjidfendro
        pjnamaapotek
        pjtanggal
        pjstatus
        ketstatus
        pjid
        appid
        uid
        fotoapotek
        nama_lengkap
        logo
        pjsoaid
        nametp
      }
    }
  }
`);

export type OrderRow = RowOf<typeof qLoadLapTrans>;

/** Tells the list how an order that it shows stands now. */
export type OrderChanged = (order: { pjnofaktur: string | null; pjstatus: number | null; ketstatus: string | null }) => void;

type Props = {
  session: Record<'appid' | 'reg' | 'uid', string>;
  hint: string;
  limit: number;
  groups: FilterGroup[];
  /** How much of the screen the filter takes. */
  sheetShare?: number;
  /** What the list is narrowed down to before the user chooses, and again after "Reset". */
  first: OrderFilter;
  /** Other platforms' orders are left to another list: the server isn't asked about platforms. */
  ownShop?: boolean;
  /** "Reset" brings this month back too, and no later day can be chosen. */
  withinMonth?: boolean;
  /** Stands before the failure's text. */
  code: string;
  /** How an order's time is written. */
  time: (pjtanggal: string) => string;
  onPress: (row: OrderRow, changed: OrderChanged) => void;
  /** What can be done with an order without opening it. */
  action: (row: OrderRow, changed: OrderChanged) => ReactElement;
};

/** Orders of a period, to search and to filter. */
export const OrderList = ({
  session,
  hint,
  limit,
  groups,
  sheetShare,
  first,
  ownShop,
  withinMonth,
  code,
  time,
  onPress,
  action,
}: Props) => {
  const [cari, setCari] = useState('');
  const [period, setPeriod] = usePeriod();
  const [filter, setFilter] = useState(first);
  const sheet = useDialog(sheetTime);

  // without any status there is nothing to ask for
  const empty = withinMonth && !filter.listStatus.length;
  const { platformOnline, ...lists } = filter;
  const paged = usePagedQuery({
    query: qLoadLapTrans,
    variables: empty
      ? undefined
      : {
          input: {
            appid: session.appid,
            reg: session.reg,
            uid: parseInt(session.uid, 10),
            cari,
            tgldari: `${tglDashymd(period.from)} 00:00:00`,
            tglsampai: `${tglDashymd(period.to)} 23:59:59`,
            ...lists,
            ...(!ownShop && { platformOnline }),
            offset: '0',
            dummy: 0,
            limit,
          },
        },
    rows: ({ loadLapTransV2 }) => rowsIn(loadLapTransV2),
    keyOf: ({ pjnofaktur }) => pjnofaktur,
    shrinks: true,
  });

  // one is answered in a window over the list, or by a colleague
  const waiting = useAppSelector(({ transaksiPasro }) => transaksiPasro.dataFaktur.length);

  const { change } = paged;
  const changed: OrderChanged = useCallback(
    ({ pjnofaktur, pjstatus, ketstatus }) =>
      change((rows) => rows.map((row) => (row.pjnofaktur === pjnofaktur ? { ...row, pjstatus, ketstatus } : row))),
    [change],
  );
  const draw = useCallback(
    (row: OrderRow) => (
      <View style={styles.row}>
        <ListRow
          name={[row.pjnofaktur, row.pjidfendro].filter(Boolean).join(' - ')}
          facts={[time(row.pjtanggal ?? ''), row.nama_lengkap ?? '', row.ketstatus ?? '']}
          before={<Image source={{ uri: `${getPasienUrl()}foto/${row.logo || 'default-user.jpg'}` }} alt="" style={styles.photo} />}
          style={styles.order}
          onPress={() => onPress(row, changed)}
        />
        {action(row, changed)}
      </View>
    ),
    [time, onPress, changed, action],
  );
  return (
    <View style={styles.place}>
      <OrderListHead hint={hint} onSearch={setCari} period={period} onPeriod={setPeriod} withinMonth={withinMonth} />
      {empty ? (
        noOrders
      ) : (
        <PagedList
          paged={paged}
          refreshControl
          news={waiting}
          keyOf={({ pjnofaktur }) => pjnofaktur ?? ''}
          texts={{
            failed: `Gagal mengambil data! [${code}] ${advice}`,
          }}
          message={paged.state === 'done' && !paged.rows.length ? noOrders : undefined}
          renderItem={draw}
        />
      )}
      <AddButton yellow icon="filter" label="Filter" on={empty || isNarrowed(filter, groups)} onPress={() => sheet.show(undefined)} />
      <BottomSheet dialog={sheet} label="Filter" share={sheetShare}>
        <OrderFilterForm
          filter={filter}
          groups={groups}
          onApply={(chosen) => sheet.close(() => setFilter(chosen))}
          onReset={() => {
            setFilter(first);
            if (withinMonth) setPeriod(undefined);
            sheet.close();
          }}
        />
      </BottomSheet>
    </View>
  );
};

const styles = StyleSheet.create({
  place: { ...column, flex: 1 },
  row: { gap: 4, paddingBottom: 8, paddingHorizontal: look.margin, borderBottomWidth: 1, borderBottomColor: look.line },
  order: { borderBottomWidth: 0, paddingHorizontal: 0 },
  photo: portrait(48),
});

import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readDay } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { empty } from '#/core/format/text';
import { useIsOpen } from '#/core/hooks/useIsOpen';
import { byFives } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { BranchButton } from '#/core/report/BranchButton';
import { type Chosen, type Column, firstPage, period, type RowOf } from '#/core/report/report';
import { ReportPage, useReportWidth } from '#/core/report/ReportPage';
import { ReportPeriod } from '#/core/report/ReportPeriod';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { type DataOf, graphql } from '#/core/server/graphql';
import { joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { branch as stage } from '#/core/stage/branch';
import { CellText } from '#/core/ui/CellText';
import { look } from '#/core/ui/look';
import { snackWarning } from '#/core/ui/toast';

const query = graphql(`
  query ($input: reqLaporan) {
    LaporanObatTerlaris(inputLaporan: $input) {
      laporan {
        obatkode
        obatnama
        jmlterjual
        sonama
        jmlfaktur
        nominaltotal
        pertglawal
        pertglakhir
      }
      totallaporan {
        total
        totalfaktur
        totalterjual
        totalnominal
      }
    }
  }
`);

type Row = RowOf<typeof query>;
const columns: Column<Row>[] = [
  { title: 'Nama Obat', width: 2.25, text: (row) => row.obatnama, sort: 'obatnama ASC' },
  {
    title: 'Jumlah Terjual',
    width: 2.25,
    text: (row) => `${row.jmlterjual ?? ''} ${row.sonama ?? ''}`,
    sort: 'jmlterjual ASC',
    right: true,
  },
  { title: 'Jumlah Transaksi', width: 2.25, text: (row) => row.jmlfaktur, sort: 'jmlfaktur ASC', right: true },
  { title: 'Nominal', width: 2.25, text: (row) => toCurrency(row.nominaltotal, 2), sort: 'nominaltotal ASC', right: true },
];
const texts = { failed: 'Terjadi kesalahan saat load data obat terlaris.', moreFailed: 'Gagal mengambil data obat terlaris' };
const hidden = ({ obatkode, sonama }: Row) => empty(obatkode) && empty(sonama);

/** The period that the server keeps a ranking for; nothing when it can't be had. */
async function storedPeriod(): Promise<Partial<Chosen> | undefined> {
  const { appid: a, reg } = await readSession('appid', 'reg');
  const answer = await postForm<{ data?: { pertglawal?: string | null; pertglakhir?: string | null } | null } | null>(
    joinUrl(stage.serverUrl, 'ap-lapobatlaris/get-tmp'),
    { a, reg },
    { done: 'any' },
  );
  if (answer.kind !== 'done') return undefined;
  const stored = answer.data?.data;
  return { start: readDay(stored?.pertglawal), end: readDay(stored?.pertglakhir) };
}

type Props = Pick<ScreenProps, 'navigation'> & {
  /** A new date asks for a new ranking, until the next search. */
  ranksAnew: boolean;
};

const BestSellers = ({ navigation, ranksAnew }: Props) => {
  const { tenant, branch } = useTenant({ url: '/lap-obatlaris' });
  const { set, ...chosen } = useReportFilters();
  /** Which one is asked for. While a new one is worked out, the server's stored one is that of the old dates. */
  const [ranking, setRanking] = useState<'stored' | 'worked out' | 'new'>('stored');
  /** The period is the stored one, or the user's own, which isn't taken back. */
  const dated = useRef(false);
  const filters = {
    ...chosen,
    set: (change: Partial<Chosen>) => {
      set(change);
      if ('search' in change) setRanking((now) => (now === 'new' ? 'stored' : now));
      if (!('start' in change || 'end' in change)) return;
      dated.current = true;
      if (ranksAnew) setRanking('worked out');
    },
  };
  const ready = Boolean(tenant);
  const isOpen = useIsOpen();
  const loadPeriod = useCallback(async () => {
    if (dated.current) return;
    const stored = await storedPeriod();
    if (!isOpen()) return;
    if (!stored) return snackWarning('Terjadi kesalahan saat get initial tmp.');
    if (!dated.current) set(stored);
    dated.current = true;
  }, [set, isOpen]);
  useEffect(() => {
    if (ready) void loadPeriod();
  }, [ready, loadPeriod]);
  const input = tenant && {
    ...firstPage(tenant, filters),
    ...period(filters),
    sorting: filters.sorting || undefined,
    app_jenis: tenant.app_jenis,
  };
  const proses = (ranking === 'stored' ? null : 1) as 1 | null | undefined;
  return (
    <ReportPage navigation={navigation} title="Laporan Obat Terlaris">
      <BranchButton {...branch} />
      <ReportSearch filters={filters} placeholder="Cari Nama Obat" />
      <ReportPeriod filters={filters} label="Periode" />
      <ReportTable
        {...{ query, columns, filters, texts, hidden }}
        onRefresh={() => void loadPeriod()}
        onLoaded={() => setRanking((now) => (now === 'worked out' ? 'new' : now))}
        variables={input && { input: { ...input, proses } }}
        next={(page) => {
          const more = byFives(page);
          return ranksAnew && more ? { input: { ...more.input!, proses: undefined } } : more;
        }}
        total={({ totallaporan }) => <Totals {...totallaporan} />}
      />
    </ReportPage>
  );
};

export const TerlarisScreen = ({ navigation }: ScreenProps) => <BestSellers {...{ navigation }} ranksAnew />;
export const TerlarisPbfScreen = ({ navigation }: ScreenProps) => <BestSellers {...{ navigation }} ranksAnew={false} />;

type TotalsProps = Partial<DataOf<typeof query, 'totallaporan'>>;

/** Stand under their columns. */
const Totals = ({ totalterjual, totalfaktur, totalnominal }: TotalsProps) => {
  const { beside, width } = useReportWidth();
  const unit = width / 10;
  const size = beside ? 'body' : 'label';
  return (
    <View style={styles.totals}>
      <CellText {...{ size }} width={3.25 * unit} style={styles.total}>
        Total
      </CellText>
      {[totalterjual, totalfaktur, totalnominal].map((amount, at) => (
        <CellText key={at} {...{ size }} width={2.25 * unit} style={[styles.total, styles.amount]}>
          {toCurrency(amount, 2)}
        </CellText>
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  totals: { flexDirection: 'row', borderTopWidth: 1, borderColor: look.line },
  total: { paddingVertical: 12, fontWeight: 'bold', textAlign: 'center' },
  amount: { textAlign: 'right' },
});

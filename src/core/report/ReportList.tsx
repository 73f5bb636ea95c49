import type { OperationVariables } from '@apollo/client';
import { memo, useCallback } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { toCurrency } from '#/core/format/money';
import { PagedList } from '#/core/lists/PagedList';
import { byOffset, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { Column, Filters, Report } from '#/core/report/report';
import { SummaryBar } from '#/core/report/SummaryBar';
import { themeobject } from '#/core/stage/theme';

type RowProps<R> = { row: R; number: number; columns: Column<R>[] };

const Row = memo(({ row, number, columns }: RowProps<unknown>) => (
  <View style={styles.row}>
    <Text style={[styles.cell, styles.number]}>{number}</Text>
    {columns.map(({ title, width, text, right }) => (
      <Text key={title} style={[styles.cell, { flex: width }, right && styles.right]}>
        {text(row)}
      </Text>
    ))}
  </View>
));
Row.displayName = 'ReportRow';

type Props<A, V, R, T> = { report: Report<A, V, R, T>; filters: Filters };

export function ReportList<A, V extends OperationVariables, R, T>({ report, filters }: Props<A, V, R, T>) {
  const { query, variables, read, further, columns, total, texts } = report;
  const paged = usePagedQuery<A, V, R>({
    query,
    variables: variables(filters),
    rows: (answer) => read(answer)?.laporan,
    next: byOffset(further),
    onMoreFailed: () => texts.moreFailed && systemAlert('', texts.moreFailed, [{ text: 'OK' }]),
  });
  const renderItem = useCallback((row: R, index: number) => <Row row={row} number={index + 1} columns={columns as Column<unknown>[]} />, [columns]);

  const answer = paged.answer && read(paged.answer);
  const { failed, empty = 'Tidak ada data yang ditemukan' } = texts;
  const message = paged.state !== 'done' || answer?.laporan ? undefined : answer ? empty : failed;
  const amount = total && answer?.totallaporan ? total.amount(answer.totallaporan) : 0;
  return (
    <View style={styles.list}>
      <PagedList {...{ paged, renderItem, message }} texts={{ failed }} contentContainerStyle={total && styles.aboveTotal} />
      {total && paged.state === 'done' && !message && <SummaryBar disableLeft text={total.label} right={`Rp ${toCurrency(amount, 2)}`} />}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  aboveTotal: { paddingBottom: 64 },
  row: { flexDirection: 'row' },
  cell: { paddingHorizontal: 4, paddingVertical: 10, borderWidth: 0.5, borderColor: themeobject.backgroundgray, fontSize: 13 },
  number: { flex: 1, textAlign: 'center' },
  right: { textAlign: 'right' },
});

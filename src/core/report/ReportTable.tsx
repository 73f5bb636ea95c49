import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { memo, type ReactElement, type ReactNode, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { listTexts, PagedList } from '#/core/lists/PagedList';
import { type PagedQuery, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { Column, RowOf } from '#/core/report/report';
import { ReportBody, useReportWidth } from '#/core/report/ReportPage';
import { SortHeader } from '#/core/report/SortHeader';
import type { ReportFilters } from '#/core/report/useReportFilters';
import type { RootOf } from '#/core/server/graphql';
import { CellText } from '#/core/ui/CellText';
import { Empty, Failed } from '#/core/ui/Empty';
import { look } from '#/core/ui/look';

const broken = 'Terjadi kegagalan proses, mohon reload menu (ulangi proses/ pindah ke menu yang lain, lalu kembali ke menu ini)';

export const reportTexts = {
  /** The first page failed. */
  failed: broken,
  /** There is an answer, but no report in it. */
  missing: broken,
  /** The report has no list of rows. */
  empty: 'Tidak ada data yang ditemukan',
  /** The report has a `status`, which is not 1; '' leaves the place of the rows empty. */
  refused: 'Tidak ada data untuk ditampilkan',
  /** The list of rows holds none. */
  none: listTexts.end,
  /** Told in an alert when a further page failed; '' tells nothing. */
  moreFailed: '',
};

export type ReportTexts = typeof reportTexts;

type Props<A, V, F extends string, C> = {
  /** One root field, with the rows in `laporan` or in the field that `field` names. */
  query: TypedDocumentNode<A, V>;
  field?: F;
  /** Answers what `total` shows, where the report has a query of its own for it. */
  count?: TypedDocumentNode<C, V>;
  /** Of the first page. Without them nothing is asked yet. */
  variables: V | undefined;
  columns: Column<RowOf<TypedDocumentNode<A, V>, F>>[];
  /** The column titles set its `sorting`. */
  filters: Pick<ReportFilters, 'set' | 'sorting'>;
  texts?: Partial<ReportTexts>;
  /** Pages of ten unless told: `byOffset(5)`, `byFives`. */
  next?: PagedQuery<A, V, RowOf<TypedDocumentNode<A, V>, F>>['next'];
  /** The first page failed, which its text tells already. */
  onFailed?: () => void;
  /** The first page has come. */
  onLoaded?: () => void;
  /** The user wants to see it anew. */
  onRefresh?: () => void;
  /** Stands in place of the rows. */
  instead?: ReactNode;
  /** Below the rows, once there are some or none: a TotalBar, a TotalRow. */
  total?: (report: RootOf<A>, count: RootOf<C>) => ReactNode;
  /** Rows that are counted but not drawn. */
  hidden?: (row: RowOf<TypedDocumentNode<A, V>, F>) => boolean;
  /** Others take rows out of it, as who pays a bill: none that follows is passed over. Where rows can be told apart. */
  shrinks?: boolean;
  /** The column titles can't be tapped while a further page is on its way. */
  titlesWait?: boolean;
};

/** The column titles, and under them the rows that the server has, page by page. */
export function ReportTable<A, V extends OperationVariables, F extends string = 'laporan', C = unknown>(props: Props<A, V, F, C>) {
  type R = RowOf<TypedDocumentNode<A, V>, F>;
  type Root = { status?: unknown } & { [name in F]?: readonly (R | null)[] | null };
  const {
    query,
    field = 'laporan' as F,
    count,
    variables,
    columns,
    filters,
    next,
    onFailed,
    onLoaded,
    onRefresh,
    instead,
    total,
    hidden,
    titlesWait,
    shrinks = false,
  } = props;
  const texts = { ...reportTexts, ...props.texts };
  const apart = columns.some((column) => column.apart);
  const rootOf = (answer: A | undefined) => answer && (Object.values(answer)[0] as Root | null);
  const countOf = (answer: A | undefined) => answer && (Object.values(answer)[1] as RootOf<C> | null);
  const paged = usePagedQuery<A, V, R>({
    query,
    count,
    variables,
    keyOf: apart ? (row) => JSON.stringify(row) : undefined,
    shrinks: shrinks && apart,
    rows: (answer, further) => {
      const root = rootOf(answer);
      if (further && !root) throw new Error('no report in the answer');
      if (count && !countOf(answer)) throw new Error('no total in the answer');
      // a refusal says that there is no more: what is shown stays
      return root && !isRefused(root) ? root[field] : null;
    },
    next,
    onFailed,
    onLoaded,
    onMoreFailed: () => texts.moreFailed && systemAlert('', texts.moreFailed, [{ text: 'OK' }]),
  });
  const refresh = () => {
    paged.refresh();
    onRefresh?.();
  };
  const { width } = useReportWidth();
  const unit = width / columns.reduce((sum, column) => sum + column.width, 1);
  const renderItem = useCallback(
    (row: R, index: number) =>
      hidden?.(row) ? null : <Row {...{ row, unit }} number={index + 1} columns={columns as Column<unknown>[]} />,
    [columns, hidden, unit],
  );

  const root = rootOf(paged.answer);
  let message: ReactElement | undefined;
  if (paged.state === 'done') {
    if (!root) message = <Failed title={texts.missing} onAgain={refresh} />;
    else if (isRefused(root)) message = texts.refused ? <Empty title={texts.refused} /> : <></>;
    else if (!root[field] && !('status' in root)) message = <Empty title={texts.empty} />;
  }
  // a list that doesn't fill the screen asks on by itself: nobody has to see it wait
  const ended = paged.ended || paged.rows.length < 10;
  return (
    <ReportBody>
      <SortHeader
        {...{ columns, unit }}
        sorting={filters.sorting}
        onSort={(sorting) => filters.set({ sorting })}
        disabled={titlesWait && paged.more === 'loading'}
      />
      {instead ?? (
        <>
          <PagedList
            wide
            paged={{ ...paged, ended, refresh }}
            {...{ renderItem, message }}
            refreshControl
            texts={{ failed: texts.failed, end: paged.rows.length ? listTexts.end : texts.none }}
          />
          {root && paged.state === 'done' && message === undefined && total?.(root as RootOf<A>, countOf(paged.answer)!)}
        </>
      )}
    </ReportBody>
  );
}

const isRefused = (root: { status?: unknown }) => 'status' in root && Number(root.status) !== 1;

type RowProps = { row: unknown; number: number; columns: Column<unknown>[]; unit: number };

/** `unit` is the width of "No". */
const Row = memo(({ row, number, columns, unit }: RowProps) => {
  const narrowest = unit * Math.min(...columns.map(({ width }) => width));
  const size = narrowest >= 150 ? 'body' : narrowest >= 100 ? 'small' : 'label';
  return (
    <View style={styles.row}>
      <CellText {...{ size }} width={unit} style={[styles.cell, styles.number]}>
        {String(number)}
      </CellText>
      {columns.map(({ title, width, text, right }) => (
        <CellText key={title} {...{ size }} width={width * unit} style={[styles.cell, right && styles.right]}>
          {String(text(row) ?? '')}
        </CellText>
      ))}
    </View>
  );
});
Row.displayName = 'ReportRow';

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  cell: { paddingVertical: 10, borderWidth: 0.5, borderColor: look.line },
  number: { textAlign: 'center' },
  right: { textAlign: 'right' },
});

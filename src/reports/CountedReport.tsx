import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import type { ReactNode } from 'react';

import { type DateValue, tglDashymd, tglDashymd_HMS } from '#/core/format/dates';
import { byOffset } from '#/core/lists/usePagedQuery';
import type { Navigation } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { PlainPeriod, type PlainPeriodProps } from '#/core/report/ReportPeriod';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable, type ReportTexts } from '#/core/report/ReportTable';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import type { RootOf } from '#/core/server/graphql';

type Props<A, C, V, F extends string> = {
  navigation: Navigation;
  title: string;
  placeholder: string;
  query: TypedDocumentNode<A, V>;
  /** The rows' field. */
  field: F;
  columns: Column<RowOf<TypedDocumentNode<A, V>, F>>[];
  /** Answers what `total` shows. */
  count: TypedDocumentNode<C, V>;
  total: (count: RootOf<C>) => ReactNode;
  texts: Partial<ReportTexts> & { failed: string };
  /** The period's ends; today unless told. */
  start?: DateValue;
  end?: DateValue;
  period?: Omit<PlainPeriodProps, 'filters'>;
  /** Rows in a further page. */
  further?: number;
  /** Sent with both queries. */
  also?: object;
};

/** A refusal without a total is no total of 0. */
const isKnown = ({ status, datacount }: { status?: unknown; datacount?: unknown }) => Number(status) === 1 || datacount != null;

/** A report of the signed-in tenant whose total has a query of its own. */
export function CountedReport<A, C, V extends OperationVariables, F extends string>(props: Props<A, C, V, F>) {
  const { navigation, title, placeholder, query, field, columns, count, total, start, end, period, further = 5, also } = props;
  const texts = { none: 'Tidak ada data untuk ditampilkan', moreFailed: 'Network request failed', ...props.texts };
  const { tenant } = useTenant();
  const filters = useReportFilters({ start, end });
  const day = period?.mode === 'datetime' ? tglDashymd_HMS : tglDashymd;
  const input = tenant && {
    affid: tenant.affid,
    reg: tenant.reg,
    tglAwal: day(filters.start),
    tglAkhir: day(filters.end),
    filter: filters.search,
    sorting: filters.sorting,
    limit: 10,
    offset: 0,
    ...also,
  };
  return (
    <ReportPage {...{ navigation, title }}>
      <ReportSearch {...{ filters, placeholder }} />
      <PlainPeriod {...{ filters }} limits="none" {...period} />
      <ReportTable
        {...{ query, field, count, columns, filters, texts }}
        variables={input && ({ input } as unknown as V)}
        next={byOffset(further)}
        titlesWait
        total={(_, answer) => isKnown(answer) && total(answer)}
      />
    </ReportPage>
  );
}

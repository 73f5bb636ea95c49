import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import type { ReactNode } from 'react';

import { tglDashymd } from '#/core/format/dates';
import { byFives } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { type Column, firstPage, period, type RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { ReportPeriod } from '#/core/report/ReportPeriod';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { type Tenant, useTenant } from '#/core/report/useTenant';
import type { RootOf } from '#/core/server/graphql';
import { type DueParams, numbered, useDueDates } from '#/reports/dueDates';

type Props<A, V> = ScreenProps<DueParams> & {
  title: string;
  query: TypedDocumentNode<A, V>;
  columns: Column<RowOf<TypedDocumentNode<A, V>>>[];
  total: (report: RootOf<A>) => ReactNode;
  /** Who owes: the tenant to its suppliers, or its customers. */
  owes: 'tenant' | 'customers';
  /** The invoices that are due in some days can't be chosen. */
  allDates?: boolean;
  /** Sent beside what every list of bills sends. */
  also?: (tenant: Tenant) => object;
};

const kinds = {
  tenant: {
    placeholder: 'Cari No. Faktur/Supplier',
    texts: { failed: numbered('MMM000'), missing: numbered('MMM001'), moreFailed: 'Gagal mengambil data hutang' },
  },
  customers: {
    placeholder: 'Cari No. Faktur/Pasien',
    texts: { failed: numbered('MMM002'), missing: numbered('MMM003'), moreFailed: 'Gagal mengambil data piutang' },
  },
};

/** Bills with the day on which they are due, and what is open or paid of them. */
export function DueReport<A, V extends OperationVariables>(props: Props<A, V>) {
  const { navigation, route, title, query, columns, total, owes, allDates, also } = props;
  const { placeholder, texts } = kinds[owes];
  const { tenant } = useTenant();
  const { filters, quick, deadline } = useDueDates(route.params);
  const input = tenant && {
    ...firstPage(tenant, filters),
    ...period(filters),
    date: tglDashymd(new Date()),
    device: 'kora',
    deadline,
    ...also?.(tenant),
  };
  return (
    <ReportPage {...{ navigation, title }}>
      <ReportSearch {...{ filters, placeholder }} />
      <ReportPeriod filters={filters} label="Tanggal Faktur" quick={allDates ? undefined : quick} />
      <ReportTable shrinks {...{ query, columns, filters, texts, total }} variables={input && ({ input } as unknown as V)} next={byFives} />
    </ReportPage>
  );
}

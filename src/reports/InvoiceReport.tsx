import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import type { ReactNode } from 'react';

import type { DateValue } from '#/core/format/dates';
import type { Navigation } from '#/core/navigation/types';
import { BranchButton } from '#/core/report/BranchButton';
import { type Column, firstPage, period, type RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { ReportPeriod } from '#/core/report/ReportPeriod';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { useReportFilters } from '#/core/report/useReportFilters';
import { type BranchMenu, type Tenant, useTenant } from '#/core/report/useTenant';
import type { RootOf } from '#/core/server/graphql';
import { isOutlet } from '#/core/session/outlet';

type Props<A, V> = {
  navigation: Navigation;
  title: string;
  placeholder: string;
  menu: BranchMenu;
  /** Above the two dates. */
  label?: string;
  /** Today unless told. */
  start?: DateValue;
  followsDay?: boolean;
  query: TypedDocumentNode<A, V>;
  columns: Column<RowOf<TypedDocumentNode<A, V>>>[];
  total: (report: RootOf<A>) => ReactNode;
  /** Told when a further page failed. */
  moreFailed?: string;
  /** Sent beside what every list of invoices sends. */
  also?: (tenant: Tenant) => object;
};

/** The invoices of a time, or what was brought back, of the tenant or one of its branches. */
export function InvoiceReport<A, V extends OperationVariables>(props: Props<A, V>) {
  const { navigation, title, placeholder, menu, label = 'Tanggal Faktur', query, columns, total, moreFailed, also } = props;
  const { tenant, branch } = useTenant(menu);
  const filters = useReportFilters({ start: props.start, followsDay: props.followsDay });
  const input = tenant && { ...firstPage(tenant, filters), ...period(filters), ...also?.(tenant) };
  return (
    <ReportPage {...{ navigation, title }}>
      <BranchButton {...branch} />
      <ReportSearch {...{ filters, placeholder }} />
      <ReportPeriod {...{ filters, label }} />
      <ReportTable {...{ query, columns, filters, total }} variables={input && ({ input } as unknown as V)} texts={{ moreFailed }} />
    </ReportPage>
  );
}

/** Drugstores see what they paid at once, others all purchases. */
export const howPaid = ({ ownJenis }: Tenant) => ({ pemojenis: isOutlet(ownJenis, 'drugstore') ? 'TUNAI' : '' });

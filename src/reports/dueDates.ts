import dayjs from 'dayjs';
import { useState } from 'react';

import type { DateValue } from '#/core/format/dates';
import { advice } from '#/core/format/text';
import type { QuickPeriods } from '#/core/report/ReportPeriod';
import { useReportFilters } from '#/core/report/useReportFilters';

/** What the finance dashboards open a report of unpaid invoices with. */
export type DueParams = { val?: DateValue; val2?: DateValue; deadline?: string };

const days = ['', '30', '15', '7', '0'];

/** The filters of a report of unpaid invoices: its period, and in how many days the invoices are due. */
export function useDueDates({ val, val2, deadline: first = '' }: DueParams = {}) {
  const filters = useReportFilters({ start: val || undefined, end: val2 && dayjs(val2).isAfter(dayjs()) ? val2 : undefined });
  const [{ active, deadline }, setDue] = useState({ active: first === '0' ? 5 : 1, deadline: first });
  const quick: QuickPeriods = {
    label: 'Periode Jatuh Tempo',
    texts: ['Semua Data', '30 Hari', '15 Hari', '7 Hari', 'Jatuh Tempo'],
    active,
    onPress: (number) => setDue({ active: number, deadline: days[number - 1] ?? '' }),
  };
  return { filters, quick, deadline };
}

export const numbered = (number: string) => `${number} - Gagal mengambil data! ${advice}`;

import dayjs from 'dayjs';
import { useCallback, useState } from 'react';

import type { Chosen } from '#/core/report/report';

export type ReportFilters = Chosen & { set: (change: Partial<Chosen>) => void };

/** A report's search, order and period. `first` is where they start, read once; an end of the period that nobody has set is today. */
export function useReportFilters(first: Partial<Chosen> = {}): ReportFilters {
  const [chosen, setChosen] = useState(first);
  const today = dayjs().startOf('day').toDate();
  const { search = '', sorting = '', start = today, end = today } = chosen;
  const set = useCallback((change: Partial<Chosen>) => setChosen((old) => ({ ...old, ...change })), []);
  return { search, sorting, start, end, set };
}

import dayjs from 'dayjs';
import { useCallback, useState } from 'react';

import { useToday } from '#/core/hooks/useToday';
import type { Chosen } from '#/core/report/report';

export type ReportFilters = Chosen & { set: (change: Partial<Chosen>) => void };

type Start = Partial<Chosen> & {
  /** After midnight an end of the period that nobody has set is the new day. */
  followsDay?: boolean;
};

const today = () => dayjs().startOf('day').toDate();

/**
 * A report's search, order and period. Where they start is read once; an end of the period that nobody has set is the day on which the
 * report was opened.
 */
export function useReportFilters({ followsDay = false, ...first }: Start = {}): ReportFilters {
  useToday();
  const [chosen, setChosen] = useState(first);
  const [opened] = useState(today);
  const day = followsDay ? today() : opened;
  const { search = '', sorting = '', start = day, end = day } = chosen;
  const set = useCallback((change: Partial<Chosen>) => setChosen((old) => ({ ...old, ...change })), []);
  return { search, sorting, start, end, set };
}

import dayjs from 'dayjs';
import { useState } from 'react';

import { tglDashymd } from '#/core/format/dates';

import { useToday } from './useToday';

export type Period = { from: Date; to: Date };

export const thisMonth = (): Period => ({ from: dayjs().startOf('month').toDate(), to: dayjs().endOf('month').toDate() });

/**
 * The period of a list: `usual`, else this month. It goes on with the days while the list stays open, until the user chooses another one.
 * What isn't over at the end of a month stays in the list: that keeps its beginning.
 */
export function usePeriod(usual?: () => Period) {
  useToday();
  const [begun] = useState(thisMonth);
  const now = usual?.() ?? { from: begun.from, to: thisMonth().to };
  const [chosen, choose] = useState<Partial<Period>>();
  // whoever has only chosen where it begins still sees the new days
  const set = (next?: Period) => choose(next && (tglDashymd(next.to) === tglDashymd(now.to) ? { from: next.from } : next));
  return [{ ...now, ...chosen }, set] as const;
}

import dayjs from 'dayjs';
import { useState } from 'react';

import { tglDashymd } from '#/core/format/dates';

import { useToday } from './useToday';

export type Period = { from: Date; to: Date };

export const thisMonth = (): Period => ({ from: dayjs().startOf('month').toDate(), to: dayjs().endOf('month').toDate() });

/** The period of a list: `usual`, which goes on with the days while the list stays open, until the user chooses another one. */
export function usePeriod(usual = thisMonth) {
  useToday();
  const [chosen, choose] = useState<Partial<Period>>();
  // whoever has only chosen where it begins still sees the new days
  const set = (next?: Period) => choose(next && (tglDashymd(next.to) === tglDashymd(usual().to) ? { from: next.from } : next));
  return [{ ...usual(), ...chosen }, set] as const;
}

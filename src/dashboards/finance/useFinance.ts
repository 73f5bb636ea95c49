import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useState } from 'react';

import { useAnswer } from '#/core/lists/useAnswer';
import type { VariablesOf } from '#/core/server/graphql';

import type { FinanceCard } from './cards';
import { type FinanceSeries, qDashboardKeuangan } from './documents';

type Name = keyof FinanceSeries;
type Point = { y: number; jmlfaktur: number };
type Loaded = Partial<Record<Name, Point[] | 'failed'>>;

const pointsOf = (series: FinanceSeries[Name]): Point[] =>
  (series ?? []).map((point: Partial<Record<keyof Point, number | null>> | null) => ({
    y: point?.y ?? 0,
    jmlfaktur: point?.jmlfaktur ?? 0,
  }));

/** The frame of the figures first, then card after card: the server takes its time for each. */
export function useFinance(variables: VariablesOf<typeof qDashboardKeuangan> | undefined, cards: readonly FinanceCard[]) {
  const client = useApolloClient();
  const frame = useAnswer(qDashboardKeuangan, variables && { ...variables, akses: [] });
  const { answer } = frame;
  const [held, setHeld] = useState<{ of?: typeof answer; series: Loaded }>({ series: {} });

  const askCard = useEffectEvent(async ({ series }: FinanceCard): Promise<Loaded> => {
    const akses = cards.map((card) => String(card.allowed && card.series === series));
    try {
      const { data } = await client.query({ query: qDashboardKeuangan, variables: { ...variables, akses }, fetchPolicy: 'no-cache' });
      const found = data?.mainMenuKeuangan?.data;
      return { [series]: found ? pointsOf(found[series]) : 'failed' };
    } catch (error) {
      console.log(`${series}:`, (error as Error).message);
      return { [series]: 'failed' };
    }
  });
  const askAll = useEffectEvent(async (isCurrent: () => boolean) => {
    for (const card of cards) {
      const loaded = await askCard(card);
      if (!isCurrent()) return;
      setHeld((old) => ({ of: answer, series: { ...(old.of === answer && old.series), ...loaded } }));
    }
  });
  useEffect(() => {
    if (!answer?.mainMenuKeuangan?.data) return undefined;
    // a card of another period, or from before a refresh, comes too late
    let current = true;
    void askAll(() => current);
    return () => {
      current = false;
    };
  }, [answer]);

  return { ...frame, series: held.of === answer ? held.series : {} };
}

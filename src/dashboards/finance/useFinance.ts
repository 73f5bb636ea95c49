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
  const asked = JSON.stringify(variables);
  const [held, setHeld] = useState<{ of?: string; series: Loaded }>({ series: {} });

  const askCard = useEffectEvent(async ({ series }: FinanceCard): Promise<Point[] | undefined> => {
    const akses = cards.map((card) => String(card.allowed && card.series === series));
    try {
      const { data } = await client.query({ query: qDashboardKeuangan, variables: { ...variables, akses }, fetchPolicy: 'no-cache' });
      const found = data?.mainMenuKeuangan?.data;
      return found ? pointsOf(found[series]) : undefined;
    } catch (error) {
      console.log(`${series}:`, (error as Error).message);
      return undefined;
    }
  });
  const askAll = useEffectEvent(async (isCurrent: () => boolean) => {
    for (const card of cards) {
      const points = await askCard(card);
      if (!isCurrent()) return;
      setHeld((old) => {
        const before = old.of === asked ? old.series : {};
        return { of: asked, series: { ...before, [card.series]: points ?? before[card.series] ?? 'failed' } };
      });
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

  return {
    ...frame,
    /** Who asks for them sees which have come; what is renewed unasked stays until then. */
    refresh: () => {
      setHeld({ series: {} });
      frame.refresh();
    },
    series: held.of === asked ? held.series : {},
  };
}

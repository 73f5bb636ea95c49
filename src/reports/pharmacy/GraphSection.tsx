import type { TypedDocumentNode } from '@apollo/client';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { useComeback } from '#/core/hooks/useComeback';
import { useAnswer } from '#/core/lists/useAnswer';
import type { VariablesOf } from '#/core/server/graphql';
import { Button } from '#/core/ui/Button';
import { LineChart, type Point } from '#/core/ui/charts/LineChart';
import { Empty, Failed } from '#/core/ui/Empty';
import { column, font, look } from '#/core/ui/look';

import type { qPurchases } from './graphDocuments';
import { applyPeriod, firstPeriod, type GraphPeriod } from './graphPeriod';
import { PeriodChoice } from './PeriodChoice';

type Variables = VariablesOf<typeof qPurchases>;
type Graph<P> = { graph: { gak: boolean | null; Items: (P | null)[] | null } | null };

type Props<P> = {
  title: string;
  /** The name of the line. */
  name: string;
  query: TypedDocumentNode<Graph<P>, Variables>;
  /** What the graph is asked for, beside its period. */
  inputOf: (period: GraphPeriod) => NonNullable<Variables['input']>;
  pointOf: (item: P) => Point;
  years: string[];
  /** Told when the graph can't be had. */
  failed: string;
  /** Some answers say that there is nothing to draw. */
  heedsGak?: boolean;
  /** Stands above the period. */
  children?: ReactNode;
};

const ok = [{ text: 'OK' }];
const randomColour = () => `#${Array.from({ length: 6 }, () => '0123456789ABCDEF'[Math.floor(Math.random() * 16)]).join('')}`;

/** One graph with a period of its own, which counts once it is confirmed. */
export function GraphSection<P>({ title, name, query, inputOf, pointOf, years, failed, heedsGak, children }: Props<P>) {
  const [chosen, setChosen] = useState(firstPeriod);
  const [applied, setApplied] = useState<GraphPeriod>(() => ({ ...chosen, tglAwal: '', tglAkhir: '' }));
  const { state, answer, refresh, renew } = useAnswer(query, { input: inputOf(applied) });
  useComeback(renew);
  useEffect(() => {
    if (state === 'failed') systemAlert('', failed, ok);
  }, [state, failed]);
  const colours = useMemo(() => answer && { line: randomColour(), fill: randomColour(), circle: randomColour() }, [answer]);
  const window = useWindowDimensions();
  const size = { width: window.width - 5, height: window.height / 2 };

  const apply = () => {
    const next = applyPeriod(chosen, applied);
    if (typeof next === 'string') systemAlert('', next, ok);
    else setApplied(next);
  };
  const graph = answer?.graph;
  return (
    <View style={styles.section}>
      <View style={styles.controls}>
        <Text role="heading" style={font.title}>
          {title}
        </Text>
        {children}
        <PeriodChoice {...{ chosen, years }} onChange={(change) => setChosen({ ...chosen, ...change })} />
        <Button text="OK" label={`OK ${title}`} onPress={apply} />
      </View>
      {state === 'loading' && <Text style={styles.loading}>loading...</Text>}
      {(state === 'failed' || (state === 'done' && !graph)) && <Failed title={failed} onAgain={refresh} />}
      {graph && !(heedsGak && graph.gak) && (
        <View style={{ minHeight: size.height }}>
          {graph.Items ? (
            <LineChart {...{ name, colours, ...size }} points={graph.Items.filter((item) => item !== null).map(pointOf)} />
          ) : (
            <Empty title="Tidak ada data yang ditemukan" />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { paddingVertical: 16, borderBottomWidth: 8, borderBottomColor: look.soft },
  controls: { ...column, paddingHorizontal: look.margin, paddingBottom: 12, gap: 8 },
  loading: { ...font.body, padding: 16, textAlign: 'center' },
});

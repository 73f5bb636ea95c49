import type { ApolloClient, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { type ReactNode, useCallback, useState } from 'react';

import { plainCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { useComeback } from '#/core/hooks/useComeback';
import { useServersToday } from '#/core/hooks/useToday';
import { usePages } from '#/core/lists/usePagedQuery';
import { useSession } from '#/core/session/useSession';
import { lastBar } from '#/core/ui/charts/colours';
import { DashboardChartCard } from '#/core/ui/charts/DashboardChartCard';
import { lastPeriods, type Period, periodDate } from '#/core/ui/charts/periods';
import { PieChart, type PieSlice } from '#/core/ui/charts/PieChart';
import { Columns } from '#/core/ui/columns';
import { type Change, changeOf } from '#/core/ui/dashboard/change';
import { DashboardCard, StatisticItem } from '#/core/ui/dashboard/DashboardCard';
import { DashboardFigures, DashboardPage } from '#/core/ui/dashboard/DashboardPage';
import { DashboardPeriodHeader } from '#/core/ui/dashboard/DashboardPeriodHeader';
import { SectionTitle } from '#/core/ui/dashboard/SectionTitle';
import { look } from '#/core/ui/look';

import { type Entry, laidOut } from './layout';

type Root = { status: number | null; message: string | null; data: object | null; statistics: unknown; grafiks: unknown };

const askFor =
  <A, V extends OperationVariables>(client: ApolloClient, mutation: TypedDocumentNode<A, V>) =>
  async (variables: V) =>
    (await client.mutate<A, OperationVariables>({ mutation, variables, fetchPolicy: 'no-cache' })).data ?? undefined;

type Props<A> = {
  mutation: TypedDocumentNode<A, { input?: string | null }>;
  /** What the main figures count. */
  unit?: string;
  /** The figures are asked for again. */
  onRefresh?: () => void;
  /** Stands under the head. */
  children?: ReactNode;
};

/** A dashboard of the practice. Which figures there are, and how each is drawn, is the server's choice. */
export function DoctorDashboard<A extends Record<string, Root | null>>({ mutation, unit, onRefresh, children }: Props<A>) {
  const client = useApolloClient();
  const session = useSession('appid', 'uid', 'reg');
  const [periode, setPeriode] = useState<Period>(1);
  const today = useServersToday();
  const ask = useCallback(({ input }: { input: string }) => askFor(client, mutation)({ input }), [client, mutation]);
  const { state, refreshing, answer, refresh, renew } = usePages({
    ask,
    // a new day has figures of its own
    variables: session && { input: JSON.stringify({ a: session.appid, id: session.uid, reg: session.reg, periode }), today },
    rows: () => null,
    next: () => null,
  });
  useComeback(renew);
  const root = answer && Object.values(answer)[0];
  const message = state === 'failed' || !root ? '[C0] Gagal mengambil data!' : root.message || 'Null messages';
  const load = (chosen = periode) => {
    if (chosen === periode) refresh();
    else setPeriode(chosen);
    onRefresh?.();
  };
  return (
    <DashboardPage>
      <DashboardPeriodHeader active={periode} date={periodDate(periode, today)} setActive={load} />
      {children}
      <DashboardFigures
        state={state === 'done' && !root?.status ? 'failed' : state}
        refreshing={refreshing}
        onRefresh={() => load()}
        failure={['Peringatan', `Telah Terjadi Kesalahan :\n- ${message}`]}
      >
        <Columns>
          {laidOut(root?.data, root?.statistics).map(({ key, kind, ...entry }) => {
            if (kind === 'StatisticMainMenu') return <MainFigure key={key} {...entry} unit={unit} />;
            if (kind === 'StatisticListMainMenu') return <StatisticItem key={key} title={entry.title} data={rowsOf(entry)} />;
            return null;
          })}
        </Columns>
        <SectionTitle title="Grafik" />
        <Columns>
          {laidOut(root?.data, root?.grafiks).map(({ key, kind, title, values }) => {
            if (kind === 'PieChart') return <PieChart key={key} title={title} data={values as PieSlice[]} isDisabled />;
            if (kind !== 'BarGrafik') return null;
            return (
              <DashboardChartCard
                key={key}
                title={title}
                values={values as { y: number }[]}
                titleX={lastPeriods(periode, today)}
                barColor={lastBar(values.length, look.go)}
                marker
                isDisabled
              />
            );
          })}
        </Columns>
      </DashboardFigures>
    </DashboardPage>
  );
}

/** The current value comes as amount, change, and perhaps colour and icon; the fields' names are the server's. */
const MainFigure = ({ title, values, unit }: Entry & { unit?: string }) => {
  const [amount, change = '0%', colour, icon] = Object.values(values.at(-1) ?? {});
  const own = changeOf(readAmount(change));
  const name = (icon as { name?: Change['icon'] } | undefined)?.name;
  return (
    <DashboardCard
      title={title}
      change={{ icon: name ?? own.icon, warna: typeof colour === 'string' ? colour : own.warna, textLeft: String(change).replace('-', '') }}
      jumlah={plainCurrency(amount)}
      prefix=""
      prefixRight={unit}
    />
  );
};

const rowsOf = ({ values }: Entry) =>
  values.length
    ? values.map(({ titleTextLeft, titleTextRight, prefix }) => ({
        titleTextLeft: String(titleTextLeft ?? ''),
        titleTextRight: plainCurrency(titleTextRight),
        prefix: String(prefix ?? 'Rp'),
      }))
    : [{ titleTextLeft: 'Belum ada data!', titleTextRight: '0' }];

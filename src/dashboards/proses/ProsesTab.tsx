import 'dayjs/locale/id';

import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import dayjs from 'dayjs';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useToday } from '#/core/hooks/useToday';
import { useAnswer } from '#/core/lists/useAnswer';
import type { Navigation } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import type { Period } from '#/core/ui/charts/periods';
import { DashboardFigures, DashboardMessage, DashboardPage } from '#/core/ui/dashboard/DashboardPage';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Empty } from '#/core/ui/Empty';
import { look } from '#/core/ui/look';
import { DashboardHead } from '#/dashboards/DashboardHead';

const lengths = { 1: 3, 2: 6, 3: 12 };
/** The server works out a year's figures of thousands of medicines. */
const patience = 180_000;

/** Whole months: how many, the first and the last as the server names them, and the day they were counted from. */
export type Months = { periode: Period; count: number; bulan: string; bulan1: string; tanggal: string };

function monthsOf(periode: Period, tanggal: string, includesNow: boolean): Months {
  const count = lengths[periode];
  const back = (months: number) => dayjs(tanggal).locale('id').subtract(months, 'month').format('MMM YYYY');
  const last = includesNow ? 0 : 1;
  return { periode, count, bulan: back(count - 1 + last), bulan1: back(last), tanggal };
}

type Answer<Data> = Record<string, { data?: Data | null } | null>;

type Props<A, V, Data> = {
  navigation: Navigation;
  /** Who may not see the figures can't ask for them. */
  allowed: boolean;
  /** The months end with the current one, not with the last whole one. */
  includesNow?: boolean;
  query: TypedDocumentNode<A, V>;
  variables: (months: Months) => V;
  prompt: string;
  /** Asked before figures on the screen are given up for another time. */
  question: string;
  children: (data: Data, months: Months) => ReactNode;
};

/** Figures over some months that take the server long: they are worked out when the user says so. */
export function ProsesTab<Data, A extends Answer<Data>, V extends OperationVariables>({
  navigation,
  allowed,
  includesNow = false,
  query,
  variables,
  prompt,
  question,
  children,
}: Props<A, V, Data>) {
  const { ask, alerts } = useAlerts();
  const today = useToday();
  const [chosen, setChosen] = useState<Period>(1);
  const [processed, setProcessed] = useState<Months>();
  const { state, refreshing, answer, refresh } = useAnswer(query, processed && variables(processed), patience);
  const months = processed ?? monthsOf(chosen, today, includesNow);
  const root = answer && Object.values(answer)[0];

  const setPeriode = (periode: Period) => {
    if (!processed) return setChosen(periode);
    if (periode === processed.periode) return undefined;
    return ask({ title: 'Ubah Periode', message: question, confirmText: 'YA', cancelText: 'TIDAK' }, () => {
      setChosen(periode);
      setProcessed(undefined);
    });
  };
  return (
    <DashboardPage>
      <DashboardHead
        navigation={navigation}
        captions={['3 Bulan', '6 Bulan', '12 Bulan']}
        active={months.periode}
        date={`${months.bulan} - ${months.bulan1}`}
        setActive={setPeriode}
      />
      {allowed && !processed && (
        <>
          <View style={styles.bar}>
            <Button kind="go" place="foot" text="PROSES" onPress={() => setProcessed(months)} />
          </View>
          <DashboardMessage>
            <Empty icon="chart-bar" title="Silakan klik tombol PROSES" hint={prompt} />
          </DashboardMessage>
        </>
      )}
      {processed && (
        <DashboardFigures
          state={state === 'done' && !root?.data ? 'failed' : state}
          refreshing={refreshing}
          onRefresh={refresh}
          failure={[root && !root.data ? 'Data tidak ditemukan!' : 'Telah terjadi kesalahan!', 'Silakan coba kembali']}
        >
          {root?.data && children(root.data, processed)}
        </DashboardFigures>
      )}
      {alerts}
    </DashboardPage>
  );
}

const styles = StyleSheet.create({ bar: { paddingHorizontal: look.margin, paddingTop: look.margin } });

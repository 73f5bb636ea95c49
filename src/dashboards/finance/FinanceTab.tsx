import { useState } from 'react';

import { plainCurrency } from '#/core/format/money';
import { empty } from '#/core/format/text';
import { useComeback } from '#/core/hooks/useComeback';
import { useToday } from '#/core/hooks/useToday';
import type { ScreenProps } from '#/core/navigation/types';
import { changeColour, lastBar } from '#/core/ui/charts/colours';
import { DashboardChartCard } from '#/core/ui/charts/DashboardChartCard';
import { lastPeriods, type Period, periodDate } from '#/core/ui/charts/periods';
import { Columns } from '#/core/ui/columns';
import { changeAsRead, growth } from '#/core/ui/dashboard/change';
import { DashboardCard } from '#/core/ui/dashboard/DashboardCard';
import { DashboardFigures, DashboardMessage, DashboardPage, NoFigures } from '#/core/ui/dashboard/DashboardPage';
import { SectionTitle } from '#/core/ui/dashboard/SectionTitle';
import { Empty, Failed } from '#/core/ui/Empty';
import { SmallLoading } from '#/core/ui/Progress';
import { DashboardHead } from '#/dashboards/DashboardHead';
import { type User, useUser } from '#/dashboards/useUser';

import { cardsFor, isShownTo } from './cards';
import { useFinance } from './useFinance';

/** What the outlet owns, owes, earns and spends. */
export const FinanceTab = ({ navigation }: ScreenProps) => {
  const user = useUser();
  const [periode, setPeriode] = useState<Period>(1);
  const tanggal = useToday();
  return (
    <DashboardPage>
      <DashboardHead navigation={navigation} active={periode} date={periodDate(periode, tanggal)} setActive={setPeriode} />
      {user && <FinanceFigures {...{ navigation, user, periode, tanggal }} />}
    </DashboardPage>
  );
};

type Props = Pick<ScreenProps, 'navigation'> & { user: User; periode: Period; tanggal: string };

const FinanceFigures = ({ navigation, user, periode, tanggal }: Props) => {
  const { appid, reg, app_jenis } = user;
  const cards = cardsFor(user);
  const mayAny = cards.some(({ allowed }) => allowed);
  const variables = mayAny ? { a: appid, reg, periode, mn_jenis: Number(app_jenis), tanggal } : undefined;
  const { state, refreshing, refresh, renew, answer, series } = useFinance(variables, cards);
  useComeback(renew);
  const root = answer?.mainMenuKeuangan;
  if (!mayAny) {
    return (
      <DashboardMessage>
        <Empty icon="lock" title="Anda tidak memiliki akses!" hint="Silakan hubungi admin anda dan coba relogin kembali." />
      </DashboardMessage>
    );
  }

  const own = cards.filter((card) => card.allowed && isShownTo(user, card));
  const failed = own.filter((card) => series[card.series] === 'failed');
  const shown = own.flatMap(({ route, due, ...card }) => {
    const points = series[card.series];
    if (!points || points === 'failed' || !points.length) return [];
    const [before = 0, now = 0] = points.slice(-2).map(({ y }) => y);
    const first = due && root?.tanggal?.[due];
    const params = due ? { val: empty(first) ? tanggal : first, deadline: '0' } : { affid: appid };
    const count = due && `${points.at(-1)?.jmlfaktur} Faktur`;
    return [{ ...card, points, before, now, count, onPress: () => navigation.navigate(route, params) }];
  });
  const isLoading = Object.keys(series).length < cards.length;
  return (
    <DashboardFigures
      state={state === 'done' && !root?.data ? 'failed' : state}
      refreshing={refreshing}
      onRefresh={refresh}
      failure={[root && !root.data ? 'Data tidak ditemukan!' : 'Telah terjadi kesalahan!', 'Silakan coba kembali']}
    >
      <Columns>
        {shown.map(({ title, count, before, now, onPress }) => (
          <DashboardCard
            key={title}
            title={title}
            titleRight={count}
            change={changeAsRead(growth(before, now))}
            jumlah={plainCurrency(now, 2)}
            onPress={onPress}
          />
        ))}
      </Columns>
      {isLoading && <SmallLoading />}
      {!isLoading && failed.length > 0 && (
        <Failed title="Sebagian data gagal dimuat" hint={failed.map(({ title }) => title).join(', ')} onAgain={refresh} />
      )}
      {!isLoading && !shown.length && !failed.length && <NoFigures />}
      {!isLoading && shown.length > 0 && <SectionTitle title="Grafik" />}
      {!isLoading && (
        <Columns>
          {shown.map(({ title, chart = title, points, before, now, onPress }) => (
            <DashboardChartCard
              key={title}
              title={chart}
              values={points}
              titleX={lastPeriods(periode, tanggal)}
              barColor={lastBar(points.length, changeColour(before, now))}
              marker
              onPressTitle={onPress}
            />
          ))}
        </Columns>
      )}
    </DashboardFigures>
  );
};

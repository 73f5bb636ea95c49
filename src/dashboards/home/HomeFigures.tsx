import { memo, useMemo } from 'react';

import { toCurrency } from '#/core/format/money';
import type { ResultOf } from '#/core/server/graphql';
import { DashboardBarChart } from '#/core/ui/charts/DashboardBarChart';
import { type Period, periodCaption } from '#/core/ui/charts/periods';
import { Columns } from '#/core/ui/columns';
import { changeOf } from '#/core/ui/dashboard/change';
import { DashboardCard } from '#/core/ui/dashboard/DashboardCard';
import { NoFigures } from '#/core/ui/dashboard/DashboardPage';
import { SectionTitle } from '#/core/ui/dashboard/SectionTitle';
import { look } from '#/core/ui/look';

import type { qDashboard } from './documents';
import { type Series, seriesOf } from './series';

type Props = {
  answer: NonNullable<ResultOf<typeof qDashboard>['mainMenuDashboard']>;
  periode: Period;
  onOpen: (series: Series) => void;
};

/** Sales and income: how they stand, and how they went. */
export const HomeFigures = memo(({ answer, periode, onOpen }: Props) => {
  const all = useMemo(() => seriesOf(answer), [answer]);
  if (!all.length) return <NoFigures />;
  const opening = (series: Series) => (series.route ? () => onOpen(series) : undefined);
  return (
    <>
      <Columns>
        {all.map((series) => (
          <DashboardCard
            key={series.name}
            title={series.caption}
            titleRight={`${series.jumfaktur} ${series.unit}`}
            change={changeOf(series.change)}
            jumlah={toCurrency(series.grandtotal, 2)}
            onPress={opening(series)}
          />
        ))}
      </Columns>
      {all.some(({ name }) => name === 'totalPendapatan') && <SectionTitle title="Grafik" />}
      <Columns>
        {all.map((series) => (
          <DashboardBarChart
            key={series.name}
            title={series.caption}
            dataValue={series.points.map(({ grandtotal }) => ({ y: grandtotal ?? 0 }))}
            dataX={series.points.map(({ item }) => periodCaption(periode, item ?? ''))}
            dataHighlights={series.points.length - 1}
            warnaBar={{ active: series.change < 0 ? look.stop : look.go, inactive: look.brand }}
            isDisabled={!series.route}
            onPress={opening(series)}
          />
        ))}
      </Columns>
    </>
  );
});
HomeFigures.displayName = 'HomeFigures';

import { plainCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { DataOf } from '#/core/server/graphql';
import { DashboardChartCard } from '#/core/ui/charts/DashboardChartCard';
import { Columns } from '#/core/ui/columns';
import { changeAsRead } from '#/core/ui/dashboard/change';
import { DashboardCard, StatisticItem } from '#/core/ui/dashboard/DashboardCard';
import { SectionTitle } from '#/core/ui/dashboard/SectionTitle';
import { ProsesTab } from '#/dashboards/proses/ProsesTab';
import { useUser } from '#/dashboards/useUser';

import { qDashboardForecast } from './documents';

type Forecast = DataOf<typeof qDashboardForecast>;

const classes = [
  { title: 'Pareto A', count: 'paretoA', percent: 'paA', amount: 'nominalParetoA' },
  { title: 'Pareto B', count: 'paretoB', percent: 'paB', amount: 'nominalParetoB' },
  { title: 'Pareto C', count: 'paretoC', percent: 'paC', amount: 'nominalParetoC' },
  { title: 'Dibawah Pareto C', count: 'paretoMin', percent: 'paMin', amount: 'nominalParetoMin' },
] as const;
const states = [
  { title: 'Stock On Hand', count: 'status1', percent: 'pStatus1', amount: 'pengadaan1' },
  { title: 'Over Stock', count: 'status2', percent: 'pStatus2', amount: 'pengadaan2' },
  { title: 'Under Stock', count: 'status3', percent: 'pStatus3', amount: 'pengadaan3' },
  { title: 'Potential Lost', count: 'status4', percent: 'pStatus4', amount: 'pengadaan4' },
] as const;

/** Which medicines bring the money, and of which there is too much or too little. */
export const ForecastTab = ({ navigation }: ScreenProps) => {
  const user = useUser();
  return (
    <ProsesTab
      navigation={navigation}
      allowed={user?.rights.hasUrl('/laporan-super-pareto') ?? false}
      query={qDashboardForecast}
      variables={({ bulan, bulan1 }) => ({
        a: user?.appid,
        reg: user?.reg,
        jenis: user?.app_jenis,
        cari: 3,
        bulan,
        bulan1,
        proses: 'true',
        device: 'mobile',
      })}
      prompt="Untuk Melihat Data Smart Forecasting"
      question="Apakah anda mau mengulangi Proses Smart Forecast ?"
    >
      {(data: Forecast) => <ForecastFigures data={data} />}
    </ProsesTab>
  );
};

const ForecastFigures = ({ data }: { data: Forecast }) => (
  <>
    <Columns>
      {[...classes, ...states].map(({ title, count, percent, amount }) => {
        const medicines = data[count];
        if (typeof medicines !== 'number') return null;
        const { icon, ...share } = changeAsRead(data[percent] ?? 0);
        return (
          <DashboardCard
            key={title}
            title={count === 'paretoMin' ? `${title} (Stok Mati)` : title}
            titleRight={`${plainCurrency(medicines)} Obat`}
            change={data[percent] === null ? undefined : share}
            jumlah={plainCurrency(data[amount], 2)}
            prefix=""
          />
        );
      })}
      {data.katlaris && <StatisticItem title="Kategori Obat Terlaris" data={rowsOf(data.katlaris)} />}
    </Columns>
    <SectionTitle title="Grafik" />
    <Columns>
      <Counts title="Kategori Pareto" data={data} bars={classes} />
      <Counts title="Status Pengadaan" data={data} bars={states} />
    </Columns>
  </>
);

const rowsOf = (categories: NonNullable<Forecast['katlaris']>) =>
  categories.length
    ? categories.map((category) => ({
        titleTextLeft: category?.nama ?? '',
        share: category?.persen ? `${plainCurrency(category.persen, 2)}%` : undefined,
        titleTextRight: plainCurrency(category?.y, 2),
      }))
    : [{ titleTextLeft: 'Tidak ada data', titleTextRight: '0,00' }];

const Counts = ({ title, data, bars }: { title: string; data: Forecast; bars: typeof classes | typeof states }) => (
  <DashboardChartCard
    title={title}
    values={bars.map(({ count }) => ({ y: data[count] ?? 0 }))}
    titleX={bars.map((bar) => bar.title)}
    visibleRange={{ x: { min: 4, max: 40 } }}
    marker
    isDisabled
  />
);

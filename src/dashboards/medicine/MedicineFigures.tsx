import { memo } from 'react';

import { toCurrency } from '#/core/format/money';
import type { RouteName } from '#/core/navigation/types';
import { changeColour } from '#/core/ui/charts/colours';
import { DashboardBarChart } from '#/core/ui/charts/DashboardBarChart';
import { lastPeriods, type Period } from '#/core/ui/charts/periods';
import { Columns } from '#/core/ui/columns';
import { changeOf } from '#/core/ui/dashboard/change';
import { DashboardCard, StatisticItem } from '#/core/ui/dashboard/DashboardCard';
import { NoFigures } from '#/core/ui/dashboard/DashboardPage';
import { SectionTitle } from '#/core/ui/dashboard/SectionTitle';
import { look } from '#/core/ui/look';

import type { Access } from './access';
import type { MedicineData } from './documents';

const rowsOf = (ranking: MedicineData['dataObatTerlaris']) =>
  ranking?.length
    ? ranking.map((row) => ({ titleTextLeft: row?.obatnama ?? '', titleTextRight: `${toCurrency(row?.jumlah, 2)} ${row?.satuan ?? ''}` }))
    : [{ titleTextLeft: 'Tidak ada data', titleTextRight: '0,00' }];

const changed = (percent: number | null) => (percent ? changeOf(percent) : undefined);

type Props = {
  data: MedicineData;
  akses: Access;
  periode: Period;
  tanggal: string;
  onOpen: (route: RouteName) => void;
};

/** How the stock stands, what is bought and sold most, and how losses and purchases went. */
export const MedicineFigures = memo(({ data, akses, periode, tanggal, onOpen }: Props) => {
  const worth = akses.worth && data.dataNilaiObat;
  const expired = akses.expired && data.dataObatExpired;
  const soldOut = akses.soldOut && data.dataObatStokHabis;
  const lost = akses.lost && data.dataObatStokHilang;
  const bought = akses.bought && data.dataPengadaanObatTerbanyak;
  const sold = akses.bestSellers && data.dataObatTerlaris;
  const lostTotals = totalsOf(lost);
  const mayAny = Object.values(akses).some(Boolean);
  if (mayAny && ![worth, expired, soldOut, lost, bought, sold].some(Boolean)) return <NoFigures />;
  const opening = (route: RouteName) => () => onOpen(route);

  const chart = (title: string, totals: number[], route: RouteName) => (
    <DashboardBarChart
      title={title}
      dataValue={totals.map((y) => ({ y }))}
      dataX={lastPeriods(periode, tanggal)}
      dataHighlights={6}
      warnaBar={{ active: changeColour(totals.at(-2) ?? 0, totals.at(-1) ?? 0), inactive: look.brand }}
      onPress={opening(route)}
    />
  );
  return (
    <>
      <Columns>
        {worth && <DashboardCard title="Nilai Stok Obat" titleRight={`${worth.count ?? 0} Obat`} jumlah={toCurrency(worth.nilai, 2)} />}
        {expired && (
          <DashboardCard
            title="Obat Expired"
            titleRight={`${expired.count ?? 0} Obat`}
            change={changed(expired.peningkatan)}
            jumlah={toCurrency(expired.nilai, 2)}
            onPress={opening('menuLapObatExpired')}
          />
        )}
        {soldOut && (
          <DashboardCard
            title="Obat Stok Habis"
            jumlah={String(soldOut.count ?? 0)}
            prefix=""
            prefixRight="Obat"
            onPress={opening('menuLapstokHabis')}
          />
        )}
        {lost && (
          <DashboardCard
            title="Obat Hilang"
            titleRight={`${lost.count ?? 0} Obat`}
            change={changed(lost.peningkatan)}
            jumlah={toCurrency(lostTotals.at(-1), 2)}
            onPress={opening('menuLapStokOpname')}
          />
        )}
        {bought && (
          <StatisticItem title="Daftar Pembelian Obat Terbanyak" data={rowsOf(bought.ranking)} onPress={opening('menuLapPembelian')} />
        )}
        {sold && <StatisticItem title="Daftar Obat Terlaris" data={rowsOf(sold)} onPress={opening('menuObatTerlaris')} />}
      </Columns>
      {(lost || bought) && <SectionTitle title="Grafik" />}
      <Columns>
        {lost && chart('Data Obat Hilang', lostTotals, 'menuLapStokOpname')}
        {bought && chart('Pembelian Obat', totalsOf(bought), 'menuLapPembelian')}
      </Columns>
    </>
  );
});
MedicineFigures.displayName = 'MedicineFigures';

const totalsOf = (figure: false | Pick<NonNullable<MedicineData['dataObatStokHilang']>, 'statistik'> | null) =>
  (figure && figure.statistik ? figure.statistik : []).map((period) => period?.total ?? 0);

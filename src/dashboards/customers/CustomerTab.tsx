import { getSekarang } from '#/core/format/dates';
import { plainCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import { changeColour, lastBar } from '#/core/ui/charts/colours';
import { DashboardChartCard } from '#/core/ui/charts/DashboardChartCard';
import { lastPeriods } from '#/core/ui/charts/periods';
import { Columns } from '#/core/ui/columns';
import { changeOf } from '#/core/ui/dashboard/change';
import { DashboardCard } from '#/core/ui/dashboard/DashboardCard';
import { SectionTitle } from '#/core/ui/dashboard/SectionTitle';
import { type Months, ProsesTab } from '#/dashboards/proses/ProsesTab';
import { type User, useUser } from '#/dashboards/useUser';

import { qDashboardCustomer } from './documents';
import { accessOf, type CustomerData, segmentsFor } from './segments';

/** Which customers come back. */
export const CustomerTab = ({ navigation }: ScreenProps) => {
  const user = useUser();
  const akses = user ? accessOf(user.rights) : [];
  return (
    <ProsesTab
      navigation={navigation}
      allowed={akses[0] ?? false}
      includesNow
      query={qDashboardCustomer}
      variables={({ periode, bulan, bulan1, tanggal }) => ({
        a: user?.appid,
        reg: user?.reg,
        jenis: Number(user?.app_jenis),
        cari: 3,
        combomob: periode,
        bulan,
        bulan1,
        proses: 'true',
        date: tanggal,
        akses: akses.map(String),
        device: 'mobile',
      })}
      prompt="Untuk Melihat Data Customer Loyal"
      question="Apakah anda mau mengulangi Proses?"
    >
      {(data: CustomerData, months) => user && <CustomerFigures {...{ navigation, user, data, months }} />}
    </ProsesTab>
  );
};

type Props = Pick<ScreenProps, 'navigation'> & { user: User; data: CustomerData; months: Months };

const CustomerFigures = ({ navigation, user, data, months: { count, tanggal } }: Props) => {
  const shown = segmentsFor(user).flatMap(({ name, title, route }) => {
    const points = (data[name] ?? []).map((point) => ({ y: point?.y ?? 0, persen: point?.persen ?? 0 }));
    const last = points.at(-1);
    if (!last) return [];
    const open = route && (() => navigation.navigate(route, { affid: user.appid, tglawal: `${getSekarang().slice(0, 7)}-01` }));
    return [{ title, points, last, before: points.at(-2) ?? last, open }];
  });
  return (
    <>
      <Columns>
        {shown.map(({ title, last, before, open }) => (
          <DashboardCard
            key={title}
            title={`${title} Bulan Ini`}
            change={changeOf(last.persen, last.y - before.y)}
            jumlah={plainCurrency(last.y)}
            prefix=""
            prefixRight="Pelanggan"
            onPress={open}
          />
        ))}
      </Columns>
      <SectionTitle title="Grafik" />
      <Columns>
        {shown.map(({ title, points, last, before, open }) => (
          <DashboardChartCard
            key={title}
            title={title}
            values={points}
            titleX={lastPeriods(2, tanggal, count)}
            barColor={lastBar(points.length, changeColour(before.y, last.y))}
            visibleRange={{ x: { min: 3, max: 12 } }}
            marker
            markercomma={0}
            isDisabled={!open}
            onPressTitle={open}
          />
        ))}
      </Columns>
    </>
  );
};

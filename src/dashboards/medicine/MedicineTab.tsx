import { useCallback, useMemo, useState } from 'react';

import { useComeback } from '#/core/hooks/useComeback';
import { useToday } from '#/core/hooks/useToday';
import { useAnswer } from '#/core/lists/useAnswer';
import type { RouteName, ScreenProps } from '#/core/navigation/types';
import { type Period, periodDate } from '#/core/ui/charts/periods';
import { DashboardFigures, DashboardPage } from '#/core/ui/dashboard/DashboardPage';
import { LoadingFullScreen } from '#/core/ui/Progress';
import { DashboardHead } from '#/dashboards/DashboardHead';
import { useUser } from '#/dashboards/useUser';

import { cekHakAkses } from './access';
import { DashboardMaintenanceView } from './DashboardMaintenanceView';
import { qDashboardObat } from './documents';
import { MedicineFigures } from './MedicineFigures';
import { useMaintenance } from './useMaintenance';

/** What the outlet's medicines are worth, which run out or expire, and which go best. */
export const MedicineTab = ({ navigation }: ScreenProps) => {
  const user = useUser();
  const akses = useMemo(() => user && cekHakAkses(user.rights), [user]);
  const { maintain, cekMnStatus } = useMaintenance(navigation);
  const [periode, setPeriode] = useState<Period>(1);
  const tanggal = useToday();
  const { state, refreshing, answer, refresh, renew } = useAnswer(
    qDashboardObat,
    user && akses && maintain === false
      ? {
          a: user.appid,
          kl_id: Number(user.kl_id),
          app_jenis: user.app_jenis,
          periode,
          tanggal,
          akses: Object.values(akses),
          reg: user.reg,
        }
      : undefined,
  );
  useComeback(renew);
  const { status, data } = answer?.loadDashboardObat ?? {};

  const refreshScreen = () => {
    void cekMnStatus();
    refresh();
  };
  const onOpen = useCallback(
    (route: RouteName) => navigation.navigate(route, { affid: user?.appid, gr_id: user?.gr_id }),
    [navigation, user],
  );
  return (
    <DashboardPage>
      <DashboardHead navigation={navigation} active={periode} date={periodDate(periode, tanggal)} setActive={setPeriode} />
      {!akses || maintain === undefined ? (
        <LoadingFullScreen title="Sedang Mengambil info..." />
      ) : maintain ? (
        <DashboardMaintenanceView maintain={maintain} />
      ) : (
        <DashboardFigures
          state={state === 'done' && (status === 0 || !data) ? 'failed' : state}
          refreshing={refreshing}
          onRefresh={refreshScreen}
          failure={['Terjadi Kesalahan!', status === 0 ? 'Silakan coba kembali (status 0)' : 'Silakan coba kembali']}
        >
          {data && <MedicineFigures data={data} akses={akses} periode={periode} tanggal={tanggal} onOpen={onOpen} />}
        </DashboardFigures>
      )}
    </DashboardPage>
  );
};

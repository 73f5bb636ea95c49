import type { Navigation } from '#/core/navigation/types';
import { useAppSelector } from '#/core/store/hooks';
import { DashboardPeriodHeader, type PeriodHeaderProps } from '#/core/ui/dashboard/DashboardPeriodHeader';
import { NotificationBanner } from '#/core/ui/NotificationBanner';

/** The head of an outlet's dashboards: their time, and what waits for the staff. */
export function DashboardHead<Period extends number>({ navigation, ...period }: PeriodHeaderProps<Period> & { navigation: Navigation }) {
  const notifData = useAppSelector((state) => state.sistemReducer.cekNotifAlert);
  return (
    <>
      <DashboardPeriodHeader {...period} />
      <NotificationBanner navigation={navigation} notifData={notifData} />
    </>
  );
}

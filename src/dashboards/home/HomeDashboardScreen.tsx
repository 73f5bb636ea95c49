import { useCallback, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import { useComeback } from '#/core/hooks/useComeback';
import { useToday } from '#/core/hooks/useToday';
import { useAnswer } from '#/core/lists/useAnswer';
import type { Navigation } from '#/core/navigation/types';
import { useAppDispatch } from '#/core/store/hooks';
import { sistemCheckNotif } from '#/core/store/systemChecks';
import { type Period, periodDate } from '#/core/ui/charts/periods';
import { DashboardFigures, DashboardPage } from '#/core/ui/dashboard/DashboardPage';
import { DashboardHead } from '#/dashboards/DashboardHead';
import type { User } from '#/dashboards/useUser';

import { qDashboard } from './documents';
import { HomeFigures } from './HomeFigures';
import { HomeNotices } from './notices/HomeNotices';
import { PromoPbfBanner } from './PromoPbfBanner';
import type { Series } from './series';

const isAtEnd = ({ layoutMeasurement, contentOffset, contentSize }: NativeScrollEvent) =>
  layoutMeasurement.height + contentOffset.y >= contentSize.height - 1;

/** An outlet's sales and income, and the shortcuts to its daily work. */
export const HomeDashboardScreen = ({ navigation, user }: { navigation: Navigation; user: User }) => {
  const dispatch = useAppDispatch();
  const [periode, setPeriode] = useState<Period>(1);
  const { appid, reg, gr_id } = user;
  const tanggal = useToday();
  const { state, refreshing, answer, refresh, renew } = useAnswer(qDashboard, {
    a: appid,
    periode,
    tanggal,
    app_jenis: Number(user.app_jenis),
    user_id: Number(gr_id),
    reg,
  });
  useComeback(renew);
  const figures = answer?.mainMenuDashboard;
  /** The figures whose end is in view: others start at the top again. */
  const [ended, setEnded] = useState<typeof figures>();

  const onRefresh = () => {
    refresh();
    dispatch(sistemCheckNotif());
  };
  const onOpen = useCallback(
    ({ route, screen }: Series) => {
      const params = { affid: appid, gr_id };
      if (route) navigation.navigate(route, screen ? { screen, params } : params);
    },
    [navigation, appid, gr_id],
  );
  return (
    <DashboardPage>
      <DashboardHead navigation={navigation} active={periode} date={periodDate(periode, tanggal)} setActive={setPeriode} />
      <PromoPbfBanner navigation={navigation} />
      <DashboardFigures
        state={state === 'done' && !figures ? 'failed' : state}
        refreshing={refreshing}
        onRefresh={onRefresh}
        failure={['Error', 'Terjadi kesalahan ketika mengambil data']}
        onScroll={({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => setEnded(isAtEnd(nativeEvent) ? figures : undefined)}
      >
        {figures && <HomeFigures answer={figures} periode={periode} onOpen={onOpen} />}
      </DashboardFigures>
      <HomeNotices navigation={navigation} user={user} hidden={Boolean(figures) && ended === figures} />
    </DashboardPage>
  );
};

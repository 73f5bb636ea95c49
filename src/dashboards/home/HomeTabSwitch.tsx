import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';

import type { ScreenProps } from '#/core/navigation/types';
import { isOutlet } from '#/core/session/outlet';
import { cekStatusUser } from '#/core/session/statusCheck';
import { branch } from '#/core/stage/branch';
import { WebPageHost } from '#/core/web-page/WebPageHost';
import { type User, useUser } from '#/dashboards/useUser';

import { HomeDashboardScreen } from './HomeDashboardScreen';

/** The first tab: a wholesaler's is a page of the back office. */
export const HomeTabSwitch = ({ navigation }: ScreenProps) => {
  const client = useApolloClient();
  const user = useUser();
  useEffect(() => void cekStatusUser(client).catch(() => undefined), [client]);
  if (!user) return null;
  if (!isOutlet(user.app_jenis, 'wholesaler')) return <HomeDashboardScreen navigation={navigation} user={user} />;
  return <WebPageHost navigation={navigation} route={{ params: pageOf(user) }} />;
};

const pageOf = ({ appid, domain, gr_id }: User) => ({
  url: `${branch.serverReactPbf}pbf-sys-dashboard?${new URLSearchParams({ a: appid, domain, gr_id })}`,
  siteTitle: '',
  showScrollIndicator: false,
  useLoading: false,
  useHeader: false,
});

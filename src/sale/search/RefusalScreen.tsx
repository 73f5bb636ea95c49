import type { ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { branch } from '#/core/stage/branch';
import { WebPageHost } from '#/core/web-page/WebPageHost';

/** The back office's page for an item that a customer asked for and didn't get. */
export const RefusalScreen = ({ navigation, route }: ScreenProps<{ obatkode?: string }>) => {
  const obatkode = route.params?.obatkode;
  const session = useSession('appid', 'username', 'reg', 'uid');
  if (!session) return null;
  const { appid, username, reg, uid } = session;
  const fields = Object.entries({ a: appid, reg, username, uid, edit: 'searchObat', obatkode });
  const params = {
    url: `${branch.serverReactPbf}penolakan-obat?${fields.map(([name, value]) => `${name}=${encodeURIComponent(value || 'null')}`).join('&')}`,
    siteTitle: '',
    showScrollIndicator: false,
    useBackHandler: false,
    translucent: true,
    useLoading: false,
    useHeader: false,
  };
  return <WebPageHost navigation={navigation} route={{ params }} />;
};

import { useEffect, useState } from 'react';

import type { ScreenProps } from '#/core/navigation/types';
import { readSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { WebPageHost } from '#/core/web-page/WebPageHost';

/** The back office's page for an item that a customer asked for and didn't get. */
export const RefusalScreen = ({ navigation, route }: ScreenProps<{ obatkode?: string }>) => {
  const obatkode = route.params?.obatkode;
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    void readSession('appid', 'username', 'reg', 'uid').then(({ appid, username, reg, uid }) => {
      const fields = Object.entries({ a: appid, reg, username, uid, edit: 'searchObat', obatkode });
      setUrl(
        `${branch.serverReactPbf}penolakan-obat?${fields.map(([name, value]) => `${name}=${encodeURIComponent(value || 'null')}`).join('&')}`,
      );
    });
  }, [obatkode]);
  if (!url) return null;
  const params = {
    url,
    siteTitle: '',
    showScrollIndicator: false,
    useBackHandler: false,
    translucent: true,
    useLoading: false,
    useHeader: false,
  };
  return <WebPageHost navigation={navigation} route={{ params }} />;
};

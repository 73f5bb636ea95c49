import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import type { Navigation } from '#/core/navigation/types';
import { isRefusal } from '#/core/server/graphClient';
import { blockedMenu, type MenuNotice } from '#/core/server/menuBlock';

/** Whether the statistics are under maintenance; nothing until that is known. While the server can't be asked they count as open. */
export function useMaintenance(navigation: Navigation) {
  const client = useApolloClient();
  const [maintain, setMaintain] = useState<MenuNotice | false>();
  const cekMnStatus = useCallback(async () => {
    let now: MenuNotice | false | undefined;
    try {
      now = await blockedMenu(client, 'screenNewDashboard');
    } catch (error) {
      if (navigation.isFocused() && !isRefusal(error)) systemAlert('Terjadi kesalahan ketika cek menu');
    }
    setMaintain((before) => now ?? before ?? false);
  }, [client, navigation]);
  useEffect(() => void cekMnStatus(), [cekMnStatus]);
  return { maintain, cekMnStatus };
}

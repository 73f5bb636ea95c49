import { useEffect, useEffectEvent, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import type { Navigation } from '#/core/navigation/types';
import { type Rights, rightsOf } from '#/core/session/rights';
import { readSession } from '#/core/session/session';

/**
 * True once the user turns out to be `allowed` here. Who isn't is told so and taken home.
 *
 *   const allowed = useMenuRight(navigation, ({ hasCode }, group) => hasCode('54.6') || group === '0');
 */
export function useMenuRight(
  navigation: Pick<Navigation, 'navigate'>,
  allowed: (rights: Rights, group: string) => boolean,
  message = 'Anda tidak memiliki akses menu!',
): boolean {
  const [open, setOpen] = useState(false);
  const check = useEffectEvent(async () => {
    const { aksesMenu, gr_id } = await readSession('aksesMenu', 'gr_id');
    if (allowed(rightsOf({ aksesMenu }), gr_id)) return setOpen(true);
    systemAlert('Peringatan', message);
    navigation.navigate('screenDashboard', undefined, { pop: true });
  });
  useEffect(() => void check(), []);
  return open;
}

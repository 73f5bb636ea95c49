import { useApolloClient } from '@apollo/client/react';
import { useCallback, useMemo, useState } from 'react';

import { useReload } from '#/core/hooks/useReload';
import type { Accounts } from '#/core/session/accounts';
import { logoutAll } from '#/core/session/logout';
import { readAccounts, readSession, sessionCount } from '#/core/session/session';
import { useAppDispatch } from '#/core/store/hooks';
import { snackError } from '#/core/ui/toast';
import { ListMenu, type MenuItem } from '#/dashboards/menu/catalogue';
import { networkFailed } from '#/sign-in/login';
import { loadFollower } from '#/wallet/balances';

import { type Allowed, askAllowed, lastAllowed, nothingYet } from './allowed';

const readUser = () =>
  readSession(
    'appid',
    'reg',
    'uid',
    'username',
    'nama_lengkap',
    'domain',
    'kl_id',
    'kl_nama',
    'kl_logo',
    'apt_nama',
    'apt_logo',
    'imgUri',
    'app_jenis',
    'gr_id',
    'dokid',
    'lvl',
    'aksesMenu',
    'dataDokterPG',
  );
type User = Awaited<ReturnType<typeof readUser>>;

/** The menu, or nothing when the saved rights can't be read. */
function menuOf(user: User, allowed: Allowed): MenuItem[] | undefined {
  try {
    return ListMenu({ ...user, ...allowed });
  } catch (error) {
    console.log('menu:', (error as Error).message);
    return undefined;
  }
}

/** Who is signed in, with the menu of their rights: at once from the phone, then with what the back office adds. */
export function useAccount() {
  const client = useApolloClient();
  const dispatch = useAppDispatch();
  const [user, setUser] = useState<User>();
  const [accounts, setAccounts] = useState<Accounts>({ list: [], active: -1 });
  const [allowed, setAllowed] = useState(nothingYet);
  const [followers, setFollowers] = useState<{ totalapotek?: number; totalklinik?: number }>({});

  const load = useCallback(async () => {
    const asked = sessionCount();
    const [session, saved] = await Promise.all([readUser(), readAccounts()]);
    if (asked !== sessionCount()) return;
    if (!saved.list.length) return logoutAll(client);
    setAllowed(await lastAllowed(session.appid));
    setUser(session);
    setAccounts(saved);
    await Promise.all([
      askAllowed(client, session).then(setAllowed),
      loadFollower(client, dispatch).then((answer) => {
        if (asked !== sessionCount()) return;
        if (!answer) return snackError(networkFailed);
        const { totalapotek, totalklinik } = answer.followers ?? {};
        setFollowers({ totalapotek: totalapotek ?? undefined, totalklinik: totalklinik ?? undefined });
      }),
    ]);
  }, [client, dispatch]);

  const { refreshing, refresh } = useReload(load);

  const menu = useMemo(() => (user ? menuOf(user, allowed) : []), [user, allowed]);
  return { user, accounts, followers, menu, refreshing, refresh };
}

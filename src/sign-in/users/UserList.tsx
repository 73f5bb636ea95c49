import { useCallback } from 'react';

import { List } from '#/core/lists/List';
import { qMngUser } from '#/sign-in/users/documents';
import { type ManagedUser, ManageUserRow } from '#/sign-in/users/ManageUserRow';
import { type Identity, isActive, useUserSwitches } from '#/sign-in/users/useUserSwitches';

const keyOf = (user: ManagedUser) => String(user.user_id);

type Props = { identity: Identity; cari: string };

/** The tenant's users that a search finds. Another search is another list: its switches stand as the server says. */
export const UserList = ({ identity, cari }: Props) => {
  const { positions, flip } = useUserSwitches(identity);
  const { appid, gr_id, reg } = identity;
  const renderItem = useCallback(
    (user: ManagedUser) => (
      <ManageUserRow user={user} useraktif={positions[Number(user.user_id)] ?? isActive(user)} gr_login={gr_id} onFlip={flip} />
    ),
    [positions, gr_id, flip],
  );
  return (
    <List
      query={qMngUser}
      name="mnguserLoad"
      limit={20}
      variables={{ gr_id: Number(gr_id), appid, cari, reg }}
      {...{ renderItem, keyOf }}
    />
  );
};

import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useRef, useState } from 'react';

import { ipAddress } from '#/core/device/info';
import { maybeSaved } from '#/core/hooks/useCreate';
import { getDataCustom } from '#/core/server/customFeatures';
import type { CustomFeature } from '#/core/server/featureNames';
import { snackWarning } from '#/core/ui/toast';
import { mMngUserSetStatus, qMngUser } from '#/sign-in/users/documents';
import type { ManagedUser } from '#/sign-in/users/ManageUserRow';

export type Identity = Record<'kl_id' | 'appid' | 'gr_id' | 'uid' | 'reg', string>;

export const isActive = ({ status }: ManagedUser) => Number(status) === 10;

/**
 * Switches users on and off, each user one change at a time. A switch moves at once, and back when the server refuses or
 * can't be reached; after a lost answer the server tells how the user stands. `positions` holds the switches that were moved.
 */
export function useUserSwitches({ appid, kl_id, gr_id, uid, reg }: Identity) {
  const client = useApolloClient();
  const [positions, setPositions] = useState<Record<number, boolean>>({});
  const running = useRef(new Set<number>());
  // no row is drawn anew for them
  const features = useRef<Promise<CustomFeature[]>>(undefined);
  useEffect(() => {
    features.current = getDataCustom({ client });
  }, [client]);

  const flip = useCallback(
    async (user: ManagedUser, on: boolean) => {
      const id = Number(user.user_id);
      if (running.current.has(id)) return;
      running.current.add(id);
      /** How the user stands on the server; nothing when it doesn't tell. */
      const look = async () => {
        const variables = { gr_id: Number(gr_id), appid, cari: user.username, limit: 20, offset: 0, reg };
        const { data } = await client.query({ query: qMngUser, variables, fetchPolicy: 'no-cache' });
        const found = data?.mnguserLoad?.data?.find((one) => Number(one?.user_id) === id);
        return found && isActive(found);
      };
      const put = (position: boolean) => setPositions((old) => ({ ...old, [id]: position }));
      put(on);
      let refusal = '';
      try {
        const listCustom = (await features.current) ?? [];
        const { data } = await client.mutate({
          mutation: mMngUserSetStatus,
          variables: {
            id,
            action: on ? 'aktif' : 'ubah',
            uid: Number(uid),
            appid,
            username: user.username,
            ipaddress: await ipAddress(),
            kl_id: Number(kl_id),
            reg,
            listCustom: listCustom.map(({ cst_id }) => ({ cst_id: Number(cst_id) })),
          },
        });
        const answer = data?.mnguserSetStatus;
        if (!answer) throw new Error('the answer is empty');
        if (Number(answer.status)) return;
        refusal = answer.message ?? '';
      } catch (error) {
        console.log('a user may not be switched:', (error as Error).message);
        const stands = await look().catch(() => undefined);
        if (stands === on) return;
        if (stands === undefined) refusal = `. ${maybeSaved}`;
      } finally {
        running.current.delete(id);
      }
      put(!on);
      snackWarning(`Gagal mengubah status User. Pastikan anda terhubung dengan internet${refusal}`);
    },
    [client, appid, kl_id, gr_id, uid, reg],
  );
  return { positions, flip };
}

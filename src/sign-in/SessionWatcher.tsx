import type { ApolloClient } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { type ReactNode, useEffect } from 'react';

import { type DataSnapshot, getRefKORA, onChildChanged, onValue, update, watch } from '#/core/cloud/realtime';
import { setItem } from '#/core/device/keyValue';
import { onTokensRefused } from '#/core/server/graphClient';
import { readSession } from '#/core/session/session';
import { cekStatusUser } from '#/core/session/statusCheck';
import { signInAgain } from '#/sign-in/signInAgain';

/** Follows the signed-in user's node, which the back office changes along with the user. Gives the end of it. */
function watchUser(client: ApolloClient): () => void {
  let stops: (() => void)[] = [];
  let ended = false;
  const end = watch(() => {
    ended = true;
    for (const stop of stops) stop();
  });
  const check = async () => {
    if (!(await cekStatusUser(client))) return;
    end();
    await setItem('refid', '');
  };
  const ask = () => void check().catch((error: Error) => console.log('status check:', error.message));
  const start = async () => {
    const { appid, uid } = await readSession('appid', 'uid');
    if (!appid || !uid) return;
    // a phone without room has to know, too, when its user is disabled
    await setItem('refid', `${appid}-${uid}`).catch(() => undefined);
    if (ended) return;
    const node = getRefKORA(`status_user/${appid}/${uid}`);
    const first = (found: DataSnapshot) => {
      // an empty node has no child that could change
      if (!found.val()) void update(node, { date: Date.now() }).catch(() => undefined);
      // what has changed before anybody followed
      ask();
    };
    stops = [onValue(node, first, { onlyOnce: true }), onChildChanged(node, (child) => child.val() && ask())];
    // the database may be out of reach
    ask();
  };
  start().catch((error: Error) => console.log('status watch:', error.message));
  return end;
}

/**
 * Around a home: as long as it is open, a user who is disabled, renamed or given another password is told and led out.
 * Every change of the session opens another home.
 */
export const SessionWatcher = ({ children }: { children?: ReactNode }) => {
  const client = useApolloClient();
  useEffect(() => watchUser(client), [client]);
  useEffect(() => onTokensRefused(() => void signInAgain()), []);
  return children;
};

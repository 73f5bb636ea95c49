import { useApolloClient } from '@apollo/client/react';
import { type ReactNode, useEffect, useState } from 'react';

import { Notice } from '#/core/report/Notice';
import { getCustom } from '#/core/server/customFeatures';
import { readSession } from '#/core/session/session';
import { Failed } from '#/core/ui/Empty';

/** Whether the signed-in tenant keeps its stock by batch. `instead` stands there until that is known. */
export function useBatch({ loading, failed }: { loading: string; failed: string }) {
  const client = useApolloClient();
  const [batch, setBatch] = useState<boolean | 'failed'>();
  useEffect(() => {
    if (batch !== undefined) return;
    const ask = async () => {
      const { appid, kl_id } = await readSession('appid', 'kl_id');
      setBatch((await getCustom(client, kl_id, appid, 'batches')) ?? 'failed');
    };
    void ask();
  }, [client, batch]);
  let instead: ReactNode;
  if (batch === undefined) instead = <Notice text={loading} />;
  if (batch === 'failed') instead = <Failed title={failed} onAgain={() => setBatch(undefined)} />;
  return { batch: batch === true, instead };
}

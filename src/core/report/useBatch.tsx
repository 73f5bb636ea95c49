import { useApolloClient } from '@apollo/client/react';
import { type ReactNode, useEffect, useState } from 'react';

import { Notice } from '#/core/report/Notice';
import { getCustom } from '#/core/server/customFeatures';
import { readSession } from '#/core/session/session';

/** Whether the signed-in tenant keeps its stock by batch. `instead` stands there until that is known. */
export function useBatch({ loading, failed }: { loading: string; failed: string }) {
  const client = useApolloClient();
  const [batch, setBatch] = useState<boolean | 'failed'>();
  useEffect(() => {
    const ask = async () => {
      const { appid, kl_id } = await readSession('appid', 'kl_id');
      setBatch((await getCustom(client, kl_id, appid, 'batches')) ?? 'failed');
    };
    void ask();
  }, [client]);
  let instead: ReactNode;
  if (typeof batch !== 'boolean') instead = <Notice text={batch ? failed : loading} />;
  return { batch: batch === true, instead };
}

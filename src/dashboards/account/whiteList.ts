import type { ApolloClient } from '@apollo/client';

import { mMainMenuWhiteList } from './documents';

/** Whether the staff of a domain may order trainers; nothing when the server doesn't tell. */
export async function isWhiteListed(client: ApolloClient, domain: string): Promise<boolean | undefined> {
  try {
    const { data } = await client.mutate({ mutation: mMainMenuWhiteList, variables: { t: domain }, fetchPolicy: 'no-cache' });
    const status = data?.mainMenuWhiteList?.status;
    // 1 or true
    return status == null ? undefined : Number(status) === 1;
  } catch (error) {
    console.log('white list:', (error as Error).message);
    return undefined;
  }
}

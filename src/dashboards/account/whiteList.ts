import type { ApolloClient } from '@apollo/client';

import { mMainMenuWhiteList } from './documents';

/** Whether the staff of a domain may order trainers; not when the server doesn't tell. */
export async function isWhiteListed(client: ApolloClient, domain: string): Promise<boolean> {
  try {
    const { data } = await client.mutate({ mutation: mMainMenuWhiteList, variables: { t: domain }, fetchPolicy: 'no-cache' });
    // 1 or true
    return Number(data?.mainMenuWhiteList?.status) === 1;
  } catch (error) {
    console.log('white list:', (error as Error).message);
    return false;
  }
}

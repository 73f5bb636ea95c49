import type { ApolloClient } from '@apollo/client';

import type { AppDispatch } from '#/core/store/store';
import { sistemBlockMenuSet } from '#/core/store/systemChecks';
import { blockMenu } from '#/sale/documents';

/**
 * Whether a menu is under maintenance; nothing when the server doesn't say. What it tells the user then stands in the
 * store's `cekMenu`. Rejects when the server can't be asked.
 */
export const cekBlockList =
  ({ client, route }: { client: ApolloClient; route: string }) =>
  async (dispatch: AppDispatch): Promise<boolean | undefined> => {
    const { data } = await client.mutate({ mutation: blockMenu, variables: { input: { mnnama: route } } });
    if (!data) return undefined;
    const { status, menu } = data.mutcekMn ?? {};
    if (status !== true) return false;
    dispatch(sistemBlockMenuSet({ field: 'mnHeader', value: menu?.mnheader ?? '' }));
    dispatch(sistemBlockMenuSet({ field: 'mnMessage', value: menu?.mnmessage ?? '' }));
    dispatch(sistemBlockMenuSet({ field: 'mnTitle', value: menu?.mntitle ?? '' }));
    return true;
  };

import type { ApolloClient } from '@apollo/client';

import { blockedMenu } from '#/core/server/menuBlock';
import type { AppDispatch } from '#/core/store/store';
import { sistemBlockMenuSet } from '#/core/store/systemChecks';

/** As `blockedMenu`. What it tells the user then stands in the store's `cekMenu`. */
export const cekBlockList =
  ({ client, route }: { client: ApolloClient; route: string }) =>
  async (dispatch: AppDispatch): Promise<boolean | undefined> => {
    const notice = await blockedMenu(client, route);
    if (!notice) return notice;
    dispatch(sistemBlockMenuSet({ field: 'mnHeader', value: notice.mnheader }));
    dispatch(sistemBlockMenuSet({ field: 'mnMessage', value: notice.mnmessage }));
    dispatch(sistemBlockMenuSet({ field: 'mnTitle', value: notice.mntitle }));
    return true;
  };

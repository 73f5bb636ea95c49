import { set, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

type State = { networkState: { isConnected: boolean; isInternetReachable: boolean | string | null } };

/** Nothing sets it, and screens work while `isInternetReachable` isn't empty. */
export const offlineMode = slice<State>(() => ({ networkState: { isConnected: false, isInternetReachable: 'loadingdonk!' } }), {
  [types.networkState]: set('networkState'),
});

import { set, slice } from './slice';
import { types } from './types';

type State = { networkState: { isConnected: boolean; isInternetReachable: boolean | string | null } };

/** Nothing sets it, and screens work while `isInternetReachable` isn't empty. */
export const offlineMode = slice<State>(() => ({ networkState: { isConnected: false, isInternetReachable: 'loadingdonk!' } }), {
  [types.networkState]: set('networkState'),
});

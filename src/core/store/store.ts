import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import promise from 'redux-promise-middleware';

import { stokopnameReducer } from '#/inventory/stockOpname';
import { transaksiPasro } from '#/online-store/orderQueue';
import { pembelianReducer } from '#/purchasing/purchase';
import { transaksipenjualanReducer } from '#/sale/slice';
import { dompi } from '#/wallet/wallet';

import { appidReducer } from './appDate';
import { localdataReducer } from './localData';
import { sistemReducer } from './system';
import { katesRedecer } from './unused/heroes';
import { offlineMode } from './unused/network';
import { penjualanOfflineReducer } from './unused/offlineSale';
import { poReducer } from './unused/purchaseOrder';
import { appaReducer } from './unused/schedule';
import { transaksiMutasi } from './unused/stockTransfer';
import { requestOrderReducer } from './unused/trainerTimer';

const slices = combineReducers({
  appaReducer,
  appidReducer,
  katesRedecer,
  localdataReducer,
  transaksipenjualanReducer,
  stokopnameReducer,
  sistemReducer,
  requestOrderReducer,
  poReducer,
  penjualanOfflineReducer,
  offlineMode,
  transaksiMutasi,
  pembelianReducer,
  dompi,
  transaksiPasro,
});

export type RootState = ReturnType<typeof slices>;

const sessionChangedType = 'SESSION_CHANGED';

/**
 * Another account: nothing that belongs to the former one stays, only what belongs to the phone. `sameUser` has signed in
 * again, and finds the sale under way; only incoming orders are heard of anew.
 */
export const resetForSession = (sameUser = false) => ({ type: sessionChangedType, sameUser });

function keptOf(state: RootState, sameUser: unknown): Partial<RootState> {
  if (!sameUser) return { offlineMode: state.offlineMode };
  const { transaksiPasro: _, ...kept } = state;
  return kept;
}

const reducer = (state: RootState | undefined, action: UnknownAction) =>
  slices(state && action.type === sessionChangedType ? keptOf(state, action.sameUser) : state, action);

export const makeStore = () =>
  configureStore({
    reducer,
    middleware: (defaults) => defaults({ serializableCheck: false, immutableCheck: false }).concat(promise),
  });

export const store = makeStore();

export type AppDispatch = typeof store.dispatch;

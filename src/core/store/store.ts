import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import promise from 'redux-promise-middleware';

import { stokopnameReducer } from '#/inventory/stockOpname';
import { transaksiMutasi } from '#/inventory/stockTransfer';
import { transaksiPasro } from '#/online-store/orderQueue';
import { pembelianReducer } from '#/purchasing/purchase';
import { poReducer } from '#/purchasing/purchaseOrder';
import { penjualanOfflineReducer } from '#/sale/offlineSale';
import { transaksipenjualanReducer } from '#/sale/slice';
import { requestOrderReducer } from '#/trainer/timer';
import { dompi } from '#/wallet/wallet';

import { appidReducer } from './appDate';
import { katesRedecer } from './heroes';
import { localdataReducer } from './localData';
import { offlineMode } from './network';
import { appaReducer } from './schedule';
import { sistemReducer } from './system';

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

/** Another account: nothing that belongs to the former one stays, only what belongs to the phone. */
export const resetForSession = () => ({ type: sessionChangedType });

const reducer = (state: RootState | undefined, action: UnknownAction) =>
  slices(state && action.type === sessionChangedType ? { offlineMode: state.offlineMode } : state, action);

export const makeStore = () =>
  configureStore({
    reducer,
    middleware: (defaults) => defaults({ serializableCheck: false, immutableCheck: false }).concat(promise),
  });

export const store = makeStore();

export type AppDispatch = typeof store.dispatch;

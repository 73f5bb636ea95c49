import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import promise from 'redux-promise-middleware';

import { appidReducer } from './appDate';
import { katesRedecer } from './heroes';
import { localdataReducer } from './localData';
import { offlineMode } from './network';
import { penjualanOfflineReducer } from './offlineSale';
import { transaksiPasro } from './orderQueue';
import { pembelianReducer } from './purchase';
import { poReducer } from './purchaseOrder';
import { transaksipenjualanReducer } from './sale';
import { appaReducer } from './schedule';
import { stokopnameReducer } from './stockOpname';
import { transaksiMutasi } from './stockTransfer';
import { sistemReducer } from './system';
import { requestOrderReducer } from './trainerTimer';
import { dompi } from './wallet';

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

import type { ApolloClient } from '@apollo/client';

import type { AppDispatch, RootState } from '#/core/store/store';
import { priceInput } from '#/sale/cart/prices';
import { loadTill } from '#/sale/opening';

/** Whoever looks for an item hears in the end that it can't be found, instead of waiting for good. */
const within = (promise: Promise<void>) =>
  Promise.race([promise, new Promise<never>((_, late) => setTimeout(() => late(new Error('the sale settings are not known')), 20_000))]);

/** What every search says of the sale: whose it is, from which warehouse. */
export const saleInput = (client: ApolloClient) => async (dispatch: AppDispatch, getState: () => RootState) => {
  if (getState().transaksipenjualanReducer.settings !== 'known') await within(dispatch(loadTill({ client })));
  const { gudang, listCustom } = getState().transaksipenjualanReducer;
  return priceInput({ gudid: gudang.gudid, listCustom });
};

/** A search for items also says at which prices and in which units its customer buys. */
export const searchInput = (client: ApolloClient) => async (dispatch: AppDispatch, getState: () => RootState) => {
  const input = await dispatch(saleInput(client));
  const { detail } = getState().transaksipenjualanReducer;
  return { ...input, jenisharga: Number(detail.jenisharga) || 1, jenissatuan: Number(detail.jenissatuan) || 1 };
};

export type SearchInput = ReturnType<ReturnType<typeof searchInput>> extends Promise<infer Input> ? Input : never;

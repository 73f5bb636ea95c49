import type { ApolloClient } from '@apollo/client';

import { inTime } from '#/core/server/inTime';
import type { AppDispatch, RootState } from '#/core/store/store';
import { priceInput } from '#/sale/cart/prices';
import { loadTill } from '#/sale/opening';

/** What every search says of the sale: whose it is, from which warehouse. */
export const saleInput = (client: ApolloClient) => async (dispatch: AppDispatch, getState: () => RootState) => {
  // whoever looks for an item hears in the end that it can't be found, instead of waiting for good
  if (getState().transaksipenjualanReducer.settings !== 'known') await inTime(dispatch(loadTill({ client })), 20_000);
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

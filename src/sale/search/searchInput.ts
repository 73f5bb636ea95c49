import type { ApolloClient } from '@apollo/client';

import { getDataCustom } from '#/core/server/customFeatures';
import type { AppDispatch, RootState } from '#/core/store/store';
import { priceInput } from '#/sale/prices';

/** What every search for items says of the sale: whose it is, from which warehouse, at which prices. */
export const searchInput = (client: ApolloClient) => async (_: AppDispatch, getState: () => RootState) => {
  const { listCustom } = getState().transaksipenjualanReducer;
  // the till may still be loading them
  const features = listCustom.length ? listCustom : await getDataCustom({ client });
  const { gudang, detail } = getState().transaksipenjualanReducer;
  const input = await priceInput({ gudid: gudang.gudid, listCustom: features });
  return { ...input, jenisharga: Number(detail.jenisharga) || 1, jenissatuan: Number(detail.jenissatuan) || 1 };
};

export type SearchInput = ReturnType<ReturnType<typeof searchInput>> extends Promise<infer Input> ? Input : never;

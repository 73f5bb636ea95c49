import { type ApolloClient, CombinedGraphQLErrors } from '@apollo/client';

import type { AppDispatch, RootState } from '#/core/store/store';
import { addToSale } from '#/sale/cart/addToSale';
import { withLoadingPJ } from '#/sale/cart/loading';
import { mPencarianObatBarcodeKode } from '#/sale/documents';
import { fill, hdr, msg } from '#/sale/messages';
import { setState } from '#/sale/state';

import { searchInput } from './searchInput';

type CodeOutcome =
  | { kind: 'added' }
  /** Nothing answers to the code: the search goes on with it. */
  | { kind: 'unknown' }
  /** To be read before the till goes on. */
  | { kind: 'refused'; title: string; message: string }
  | { kind: 'failed'; message: string };

/** On a dead connection the till says so in the end, instead of waiting for good. */
const patience = 30_000;

/** Puts the one item that the search text names, by bar code or item code, into the sale. */
export const addByCode =
  (client: ApolloClient) =>
  async (dispatch: AppDispatch, getState: () => RootState): Promise<CodeOutcome> => {
    const code = getState().transaksipenjualanReducer.cari.trim();
    if (!code) return { kind: 'unknown' };
    const lookUp = async () => {
      const input = { ...(await dispatch(searchInput(client))), obatnama: code };
      const context = { fetchOptions: { signal: AbortSignal.timeout(patience) } };
      const { data } = await client.mutate({ mutation: mPencarianObatBarcodeKode, variables: { input }, context, fetchPolicy: 'no-cache' });
      return data?.mTransPencarianObatbatchPjV2BarcodeKode;
    };
    const notAdded: CodeOutcome = { kind: 'failed', message: fill(msg.failAdd, { obatnama: code }) };
    const done = () => dispatch(setState({ cari: '', kodeBarcode: '' }));
    try {
      const answer = await dispatch(withLoadingPJ(lookUp));
      if (answer?.status === 0) return { kind: 'unknown' };
      done();
      const item = answer?.obat?.[0];
      if (!item) return notAdded;
      const outcome = await dispatch(addToSale({ client, item }));
      if (outcome.kind === 'refused') return { ...outcome, title: hdr.warn };
      return outcome.kind === 'failed' ? outcome : { kind: 'added' };
    } catch (error) {
      console.log('item by code:', (error as Error).message);
      done();
      // of several scanned codes it has to be known which one isn't in the cart
      return CombinedGraphQLErrors.is(error) ? notAdded : { kind: 'refused', title: code, message: 'Gagal terhubung keserver!' };
    }
  };

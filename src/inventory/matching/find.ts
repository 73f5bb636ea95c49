import type { ApolloClient } from '@apollo/client';

import { rowsThere } from '#/core/lists/rowsThere';
import { answerOf } from '#/core/server/graphAnswer';
import type { VariablesOf } from '#/core/server/graphql';

import { type Candidate, type OwnItem, qIsConnectRavika, qMatchingIndex, qMatchingIndexRavikaV2 } from './documents';

type Input = VariablesOf<typeof qMatchingIndex>['input'];

/** One page of the outlet's own items. A text is looked for as a bar code, else as an item's code, else in the names; only names have further pages. */
export async function findItems(client: ApolloClient, input: Input) {
  const ways = input.o ? ['name'] : input.c ? ['barcode', 'kode', 'name'] : ['barcode', 'name'];
  for (const t of ways) {
    const variables = { input: { ...input, t, lstobtid: [] } };
    const { data } = await client.query({ query: qMatchingIndex, variables, fetchPolicy: 'no-cache' });
    if (!data?.qMatchingIndex) throw new Error('the answer is empty');
    if (data.qMatchingIndex.data?.length || t === 'name') return { ...data.qMatchingIndex, t };
  }
  return undefined;
}

/** One of the outlet's own items as it is now, if it is among those without a link (0), proposed (1) or linked (2). */
export async function findAgain(client: ApolloClient, who: { appid: string; reg: string }, { obatid, obatkode }: OwnItem, s: 0 | 1 | 2) {
  const input = { a: who.appid, r: who.reg, c: obatkode, t: 'kode', s, l: 10, o: 0, lstobtid: [] };
  const rows = await rowsThere(client, { query: qMatchingIndex, variables: { input } }, ({ qMatchingIndex: field }) => field);
  return rows.find((row) => row?.obatid === obatid);
}

/** Catalogue items for a name, the likeliest first, without those that another of the outlet's items has or may have. */
export async function findCandidates(client: ApolloClient, input: Input): Promise<Candidate[]> {
  const variables = { input: { s: 0, t: '', lstobtid: [], ...input } };
  const { data } = await client.query({ query: qMatchingIndexRavikaV2, variables, fetchPolicy: 'no-cache' });
  if (!data?.qMatchingIndexRavikaV2) throw new Error('the answer is empty');
  const found = (data.qMatchingIndexRavikaV2.data ?? []).filter((one) => one !== null);
  const links = await Promise.all(
    found.map(({ obatidravika }) => {
      const link = { input: { a: input.a, c: obatidravika ?? '' } };
      return answerOf(client.query({ query: qIsConnectRavika, variables: link, fetchPolicy: 'no-cache' }), 'qIsConnectRavika');
    }),
  );
  const free = found.filter((_, at) => links[at]!.kind === 'refused');
  const lost = links.find((link) => link.kind === 'failed');
  // nothing to choose from may be the network's fault
  if (!free.length && lost) throw lost.error;
  return free;
}

import type { ApolloClient, OperationVariables, TypedDocumentNode } from '@apollo/client';

import { wait } from '#/core/server/inTime';

import { rowsIn } from './usePagedQuery';

const aMoment = 2_000;

/**
 * The rows that the server has now, to look whether one is among them; rejects when nobody can tell. A status of 0, or no
 * data, says that there are none, but a busy server says the same: only the second one in a row is believed.
 */
export async function rowsThere<A, V extends OperationVariables, R>(
  client: ApolloClient,
  asked: { query: TypedDocumentNode<A, V>; variables: V },
  field: (answer: A) => Parameters<typeof rowsIn<R>>[0],
): Promise<readonly R[]> {
  const ask = async () => {
    const { data } = await client.query<A, OperationVariables>({ ...asked, fetchPolicy: 'no-cache' });
    return data && field(data as A);
  };
  const told = await ask();
  if (told?.data && String(told.status) !== '0') return rowsIn(told);
  await wait(aMoment);
  return rowsIn(await ask());
}

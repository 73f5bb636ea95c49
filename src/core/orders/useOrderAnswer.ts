import type { OperationVariables, TypedDocumentNode } from '@apollo/client';

import { useAnswer } from '#/core/lists/useAnswer';

/** One order, for an `OrderPage`. An answer without the order's field says nothing of it: it counts as failed. */
export function useOrderAnswer<A extends object, V extends OperationVariables>(query: TypedDocumentNode<A, V>, variables: V | undefined) {
  const read = useAnswer(query, variables);
  const isMissing = read.state === 'done' && !Object.values(read.answer ?? {})[0];
  return { ...read, state: isMissing ? 'failed' : read.state };
}

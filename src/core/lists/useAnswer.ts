import type { OperationVariables, TypedDocumentNode } from '@apollo/client';

import { usePagedQuery } from './usePagedQuery';

/** One answer without pages. Nothing is asked while there are no variables; an answer to older ones is dropped. */
export const useAnswer = <A, V extends OperationVariables>(query: TypedDocumentNode<A, V>, variables: V | undefined, timeout?: number) =>
  usePagedQuery<A, V, never>({ query, variables, timeout, rows: () => null, next: () => null });

import type { OperationVariables, TypedDocumentNode } from '@apollo/client';

import { useComeback } from '#/core/hooks/useComeback';
import { usePagedQuery } from '#/core/lists/usePagedQuery';

/**
 * One order, for an `OrderPage`. Once it is there it stays: if it can't be read again, what is shown may only be `old`.
 * Whoever comes back to it after a while sees how it stands now.
 */
export function useOrderAnswer<A extends object, V extends OperationVariables>(query: TypedDocumentNode<A, V>, variables: V | undefined) {
  const { renew, ...read } = usePagedQuery<A, V, never>({
    query,
    variables,
    rows: (answer) => {
      // without the order's field it says nothing of the order
      if (!Object.values(answer)[0]) throw new Error('the answer is empty');
      return null;
    },
    next: () => null,
  });
  useComeback(renew);
  return { ...read, refresh: renew };
}

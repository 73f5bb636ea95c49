import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import type { ReactNode } from 'react';

import { useAnswer } from '#/core/lists/useAnswer';
import { Notice } from '#/core/report/Notice';
import type {} from '#/core/report/report';
import type { RootOf } from '#/core/server/graphql';
import { Failed } from '#/core/ui/Empty';
import { SmallLoading } from '#/core/ui/Progress';

type Texts = { loading?: string; failed: string; missing?: string };

/** One answer without pages: a statement, or the total that a list has a query of its own for. `instead` stands there until it has come. */
export function useReportAnswer<A, V extends OperationVariables>(query: TypedDocumentNode<A, V>, variables: V | undefined, texts: Texts) {
  const { state, answer, refresh } = useAnswer(query, variables);
  const root = answer && (Object.values(answer)[0] as RootOf<A> | null);
  const { loading, failed, missing = failed } = texts;
  let instead: ReactNode;
  if (state === 'loading') instead = loading ? <Notice text={loading} /> : <SmallLoading />;
  else if (!root) instead = <Failed title={state === 'failed' ? failed : missing} onAgain={refresh} />;
  return { answer: root ?? undefined, instead, refresh };
}

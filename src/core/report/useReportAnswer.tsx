import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import type { ReactNode } from 'react';

import { useComeback } from '#/core/hooks/useComeback';
import { useAnswer } from '#/core/lists/useAnswer';
import type { RootOf } from '#/core/server/graphql';
import { Failed } from '#/core/ui/Empty';
import { SmallLoading } from '#/core/ui/Progress';

type Texts = { failed: string; missing: string };

/** A report without pages. `instead` stands there until it has come. */
export function useReportAnswer<A, V extends OperationVariables>(query: TypedDocumentNode<A, V>, variables: V | undefined, texts: Texts) {
  const { state, answer, refresh, renew } = useAnswer(query, variables);
  useComeback(renew);
  const root = answer && (Object.values(answer)[0] as RootOf<A> | null);
  let instead: ReactNode;
  if (state === 'loading') instead = <SmallLoading />;
  else if (!root) instead = <Failed title={state === 'failed' ? texts.failed : texts.missing} onAgain={refresh} />;
  return { answer: root ?? undefined, instead };
}

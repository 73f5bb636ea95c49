import { useEffect, useRef } from 'react';

import { useAction } from '#/core/hooks/useAction';
import type { Answer } from '#/core/server/answer';
import { useAppDispatch } from '#/core/store/hooks';
import { sistemCheckNotif } from '#/core/store/systemChecks';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackSuccess, snackWarning, wentWrong } from '#/core/ui/toast';

type Texts = {
  /** What is said of a step that was taken; the server's own words come first. Nothing unless told. */
  done?: string;
  /** The statuses whose message says it all; 2 unless told. Others only add why. */
  tells?: number[];
  refused?: string;
  failed?: string;
};

/** How an order is read. */
export type OrderRead = { refreshing: boolean; refresh: () => void };
type Standing = { pjstatus?: number | string | null };

/**
 * Takes an order on, one step at a time, and says what came of it. The order is read again in any case: without an answer
 * it may have moved all the same, and only if it hasn't, or nobody can tell, the step has failed. An `order` that a step has changed
 * takes no other one before it was read again. Put `progress` at the end of the layout.
 */
export function useSteps({ refreshing, refresh }: OrderRead, order: Standing | undefined) {
  const dispatch = useAppDispatch();
  /** The order as it was before the last step that was taken. */
  const before = useRef<Standing>(undefined);
  /** Where the order stood before a step without an answer, and what is said if it still stands there. */
  const unanswered = useRef<Standing & { failed: string }>(undefined);
  useEffect(() => {
    if (!unanswered.current || refreshing) return;
    const { pjstatus, failed } = unanswered.current;
    unanswered.current = undefined;
    if (order?.pjstatus === pjstatus) snackWarning(failed);
  });
  // who leaves before the order was read is told at once
  useEffect(() => () => void (unanswered.current && snackWarning(unanswered.current.failed)), []);
  const [take, taking] = useAction(
    async (send: () => Promise<Answer<{ message?: string | null }>>, texts: Texts = {}): Promise<boolean> => {
      const { done, tells = [2], refused = wentWrong, failed = wentWrong } = texts;
      if (order && order === before.current) {
        refresh();
        return false;
      }
      const answer = await send();
      if (answer.kind === 'done') before.current = order;
      if (answer.kind === 'done' && done !== undefined) snackSuccess(answer.data.message || done);
      if (answer.kind === 'refused') {
        const { status, message } = answer;
        snackWarning((tells.includes(Number(status)) && message) || [refused, message].filter(Boolean).join('\n'));
      }
      if (answer.kind === 'failed') unanswered.current = { pjstatus: order?.pjstatus, failed };
      refresh();
      dispatch(sistemCheckNotif());
      return answer.kind === 'done';
    },
  );
  return {
    take: async (...step: Parameters<typeof take>) => (await take(...step)) ?? false,
    progress: <ProgressDialog visible={taking} message="Loading..." />,
  };
}

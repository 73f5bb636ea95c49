import { useAction } from '#/core/hooks/useAction';
import type { Paged } from '#/core/lists/usePagedQuery';
import type { Answer } from '#/core/server/answer';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackError } from '#/core/ui/toast';

type Change<R> = {
  send: () => Promise<Answer<unknown>>;
  /** What it makes of the rows: nobody waits for the list to be read again. */
  edit: (rows: R[]) => R[];
  failed: string;
  /** What is said of the server's own words; these alone, unless told. */
  refused?: (message: string) => string;
};

/**
 * What the user does to the rows of a list, one thing at a time. Put `progress` at the end of the layout.
 *
 *   const { change, progress } = useListChange(paged);
 *   void change({
 *     send: () => answerOf(client.mutate(...), 'jadLibHapus'),
 *     edit: (rows) => rows.filter((row) => row.jlid !== jlid),
 *     failed: 'Terjadi kesalahan saat hapus',
 *   });
 */
export function useListChange<R>({ change: edited, renew }: Pick<Paged<unknown, R>, 'change' | 'renew'>) {
  const [change, changing] = useAction(async ({ send, edit, failed, refused = (message) => message || failed }: Change<R>) => {
    const answer = await send();
    if (answer.kind === 'done') edited(edit);
    else snackError(answer.kind === 'refused' ? refused(answer.message) : failed);
    // without an answer it may have been done all the same; after a refusal, by somebody else
    renew();
  });
  return { change, progress: <ProgressDialog visible={changing} message="Loading..." /> };
}

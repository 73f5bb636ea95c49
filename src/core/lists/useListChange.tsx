import type { Answer } from '#/core/server/answer';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackError } from '#/core/ui/toast';
import { useAction } from '#/core/ui/useAction';

type Texts = {
  failed: string;
  /** What is said of the server's own words; these alone, unless told. */
  refused?: (message: string) => string;
};

/**
 * Changes that a list makes to its own rows, one at a time; `reload` then shows them. Put `progress` at the end of the layout.
 *
 *   const { change, progress } = useListChange(paged.refresh);
 *   void change(() => answerOf(client.mutate(...), 'jadOprHapus'), { failed: 'Terjadi kesalahan saat hapus' });
 */
export function useListChange(reload: () => void) {
  const [change, changing] = useAction(
    async (send: () => Promise<Answer<unknown>>, { failed, refused = (message) => message || failed }: Texts) => {
      const answer = await send();
      if (answer.kind === 'refused') snackError(refused(answer.message));
      if (answer.kind === 'failed') snackError(failed);
      // without an answer it may have been done all the same
      if (answer.kind !== 'refused') reload();
    },
  );
  return { change, progress: <ProgressDialog visible={changing} message="Loading..." /> };
}

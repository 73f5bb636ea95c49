import { readNumber } from '#/core/format/numbers';
import { ServerError } from '#/core/server/post';
import { isFailUploadFileMsg, isRebootDbMsg } from '#/core/server/serverMessages';

import type { Request, World } from './payment';

type Reply = { status: number; message?: string; errorMessage?: string };

type Asking<T> = {
  world: World;
  /** What an answer must hold to be of use, when its status is 1. */
  complete: (reply: Partial<T>) => boolean;
  /** An earlier try may have been carried out without the phone hearing of it. */
  unheard?: boolean;
  /** How long to wait for a database that is starting again. */
  restarting?: number;
  /** How many useless answers in a row end it; a minute's unless told. */
  patience?: number;
};

/**
 * Sends requests until the server has given a useful answer. Gives nothing when it only ever answers with errors, pages or
 * halves: then nobody knows what it has done.
 */
export function asking<T extends Reply>({ world, complete, unheard = false, restarting = 5000, patience = 12 }: Asking<T>) {
  /** `sending`: a request is on its way this very moment. */
  const state = { unheard, sending: false };
  const ask = async (request: Request, step = <A>(promise: Promise<A>) => promise, again = world.wait): Promise<Partial<T> | undefined> => {
    for (let useless = 0, refused = false; ;) {
      state.sending = true;
      const answer = await step(world.post<T>(request));
      state.sending = false;
      const reply = answer.kind === 'failed' ? undefined : { ...answer.data, status: readNumber(answer.data.status) };
      if (reply?.status === 0 && isRebootDbMsg(reply.errorMessage)) {
        await again(restarting);
        continue;
      }
      if (reply && (reply.status === 1 ? complete(reply) : reply.status === 0 || reply.status === 3)) {
        // an unreadable cart decides nothing: it comes anew, and the sale under its old time stamp
        if (isFailUploadFileMsg(reply.message)) return reply;
        // the first refusal may only say that the try before it is still at work
        if (reply.status === 1 || !state.unheard || refused) {
          state.unheard = false;
          return reply;
        }
        refused = true;
      } else {
        state.unheard = true;
        refused = false;
        if (answer.kind === 'failed' && !(answer.error instanceof ServerError)) useless = 0;
        else if (++useless >= patience) return undefined;
      }
      await again(5000);
    }
  };
  return { ask, state };
}

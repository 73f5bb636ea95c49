import { ServerError } from '#/core/server/post';
import { isRebootDbMsg } from '#/core/server/serverMessages';
import type { Request, World } from './payment';

type Reply = { status: number; message?: string; errorMessage?: string };

/** How often a server that answers with an error of its own is asked again: for a minute. */
const patience = 12;

/**
 * Sends the same request until the server has answered it. Without a `status` the answer was of no use, and nobody knows
 * what the server did. `restarting`: how long to wait for a database that is starting again.
 */
export async function answered<T extends Reply>(request: Request, world: World, restarting = 5000): Promise<Partial<T>> {
  for (let errors = 0; ; ) {
    const answer = await world.post<T>(request);
    if (answer.kind === 'failed') {
      const { error } = answer;
      if (error instanceof ServerError && (error.status < 500 || ++errors >= patience)) {
        const { message } = Object(error.body) as Partial<T>;
        return { message } as Partial<T>;
      }
      await world.wait(5000);
    } else if (Number(answer.data.status) === 0 && isRebootDbMsg(answer.data.errorMessage)) await world.wait(restarting);
    else return { ...answer.data, status: Number(answer.data.status) };
  }
}

import { randomInt } from 'node:crypto';

import { BadRequest } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import type { User } from '@backoffice/world/people';

/** The code that was last e-mailed to a user: only it opens anything, once. */
type Code = { text: string; until: number; wrong: number };
const codes = part<Map<string, Code>>(() => new Map());

const hours = 3_600_000;

/** The caller names itself; nobody else's wallet answers. */
export function own(user: User, id: number): User {
  if (String(id) !== user.id) throw new BadRequest(`user ${id} is not the one that is signed in`);
  return user;
}

export function mailCode(world: World, { id }: User): { status: 1; message: string } {
  codes(world).set(id, { text: String(randomInt(100_000, 1_000_000)), until: Date.now() + 5 * hours, wrong: 0 });
  return { status: 1, message: 'Kode telah dikirim' };
}

/** What stands in the user's last e-mail. */
export const mailedCode = (world: World, { id }: User): string | undefined => codes(world).get(id)?.text;

/** Does what the code guards, if it is the right one; an act that is refused leaves the code good. */
export function withCode<Answer extends { status: number }>(
  world: World,
  { id }: User,
  typed: string,
  act: () => Answer,
): Answer | { status: 0; message: string } {
  const code = codes(world).get(id);
  if (!code || code.until < Date.now()) return { status: 0, message: 'Kode verifikasi sudah tidak berlaku' };
  if (typed !== code.text) {
    if (++code.wrong >= 5) codes(world).delete(id);
    return { status: 0, message: 'Kode verifikasi salah' };
  }
  const answer = act();
  if (answer.status === 1) codes(world).delete(id);
  return answer;
}

import { randomBytes } from 'node:crypto';

import type { User } from '@backoffice/world/people';
import { part } from './world';

export type Tokens = { token: string; refreshToken: string };
type Session = Tokens & { user: User; expired: boolean };

const sessions = part<Session[]>(() => []);

export function issueTokens(world: Parameters<typeof sessions>[0], user: User): Tokens {
  const tokens = { token: randomBytes(24).toString('hex'), refreshToken: randomBytes(24).toString('hex') };
  sessions(world).push({ ...tokens, user, expired: false });
  return tokens;
}

/** From now on this user's tokens are only good for one renewal. */
export function expireTokens(world: Parameters<typeof sessions>[0], user: User): void {
  for (const session of sessions(world)) if (session.user === user) session.expired = true;
}

/** Whom the tokens name. An expired token with its refresh token is renewed: the new pair goes back in the reply's headers. */
export function checkTokens(world: Parameters<typeof sessions>[0], token: string, refreshToken: string): { user: User; renewed?: Tokens } | undefined {
  const all = sessions(world);
  const at = all.findIndex((session) => session.token === token);
  const session = all[at];
  if (!session) return undefined;
  if (!session.expired) return { user: session.user };
  if (session.refreshToken !== refreshToken) return undefined;
  all.splice(at, 1);
  return { user: session.user, renewed: issueTokens(world, session.user) };
}

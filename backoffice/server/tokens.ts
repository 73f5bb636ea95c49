import { randomBytes } from 'node:crypto';

import type { User } from '@backoffice/world/people';
import { part } from './world';

export type Tokens = { token: string; refreshToken: string };
type Session = Tokens & { user: User; expired: boolean; next?: Tokens & { at: number } };

/** Requests that were sent side by side with the old tokens all get the new ones. */
const grace = 10_000;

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
  const session = sessions(world).find((one) => one.token === token);
  if (!session) return undefined;
  if (!session.expired) return { user: session.user };
  if (session.refreshToken !== refreshToken) return undefined;
  session.next ??= { ...issueTokens(world, session.user), at: Date.now() };
  return Date.now() - session.next.at < grace ? { user: session.user, renewed: session.next } : undefined;
}

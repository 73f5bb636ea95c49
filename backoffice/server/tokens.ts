import { randomBytes } from 'node:crypto';

import { type User, users } from '@backoffice/world/people';

import { part } from './world';

type Tokens = { token: string; refreshToken: string };
type Session = Tokens & { user: User; expired: boolean; next?: Tokens & { at: number } };

/** Requests that were sent side by side with the old tokens all get the new ones. */
const grace = 10_000;

const sessions = part<Session[]>(() => []);

const tokenOf = ({ id }: User) => `${id}.${randomBytes(24).toString('hex')}`;

export function issueTokens(world: Parameters<typeof sessions>[0], user: User): Tokens {
  const tokens = { token: tokenOf(user), refreshToken: tokenOf(user) };
  sessions(world).push({ ...tokens, user, expired: false });
  return tokens;
}

/** From now on this user's tokens are only good for one renewal. */
export function expireTokens(world: Parameters<typeof sessions>[0], user: User): void {
  for (const session of sessions(world)) if (session.user === user) session.expired = true;
}

/** Who signed in before the back office was started anew stays signed in: a token begins with its user. */
function revive(world: Parameters<typeof sessions>[0], token: string, refreshToken: string): Session | undefined {
  const user = users(world).find(({ id }) => token.startsWith(`${id}.`) && refreshToken.startsWith(`${id}.`));
  const session = user && { user, token, refreshToken, expired: false };
  if (session) sessions(world).push(session);
  return session;
}

/** Whom the tokens name. An expired token with its refresh token is renewed: the new pair goes back in the reply's headers. */
export function checkTokens(
  world: Parameters<typeof sessions>[0],
  token: string,
  refreshToken: string,
): { user: User; renewed?: Tokens } | undefined {
  const session = sessions(world).find((one) => one.token === token) ?? revive(world, token, refreshToken);
  if (!session) return undefined;
  if (!session.expired) return { user: session.user };
  if (session.refreshToken !== refreshToken) return undefined;
  session.next ??= { ...issueTokens(world, session.user), at: Date.now() };
  return Date.now() - session.next.at < grace ? { user: session.user, renewed: session.next } : undefined;
}

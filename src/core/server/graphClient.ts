import { ApolloClient, ApolloLink, CombinedGraphQLErrors, HttpLink, InMemoryCache, ServerError } from '@apollo/client';
import { SetContextLink } from '@apollo/client/link/context';
import { ErrorLink } from '@apollo/client/link/error';
import { GraphQLWsLink } from '@apollo/client/link/subscriptions';
import { OperationTypeNode } from 'graphql';
import { createClient } from 'graphql-ws';

import type { Tokens } from '#/core/session/accounts';
import { onSessionChanged, readSession, renewTokens, sessionCount } from '#/core/session/session';
import { serverStage } from '#/core/stage/branch';

/** On a dead connection every question fails in the end, so that no screen waits for good. */
const patience = 60_000;

/** More or less time than usual for one request: client.mutate({ mutation, variables, context: waitFor(180_000) }) */
export const waitFor = (timeout: number) => ({ fetchOptions: { timeout } });

type Options = {
  timeout?: number;
  /** Gets the tokens that the reply brings. */
  renewed?: (fresh: Partial<Tokens>) => void;
};

/** The context of a request that goes out as another account than the active one. */
export const asAccount = ({ token, refreshToken }: Tokens, options: Options = {}) => ({
  headers: { 'x-token': token, 'x-refresh-token': refreshToken },
  fetchOptions: options,
});

const freshTokens = ({ headers }: Response): Partial<Tokens> => {
  const [token, refreshToken] = [headers.get('x-token'), headers.get('x-refresh-token')];
  return { ...(token && { token }), ...(refreshToken && { refreshToken }) };
};

/** Every request carries the tokens as they are at that moment, if it brings none of its own; a reply may bring new ones. */
const fetchInSession = async (
  url: Parameters<typeof fetch>[0],
  { timeout = patience, renewed, ...request }: RequestInit & Options = {},
) => {
  const { token, refreshToken } = await readSession('token', 'refreshToken');
  const asked = sessionCount();
  const given = request.headers as Record<string, string>;
  const headers = { 'x-token': token, 'x-refresh-token': refreshToken, ...given };
  const signals = [AbortSignal.timeout(timeout), ...(request.signal ? [request.signal] : [])];
  const reply = await fetch(url, { ...request, headers, credentials: 'omit', signal: AbortSignal.any(signals) });
  if (!reply.ok) return reply;
  if (given['x-token']) renewed?.(freshTokens(reply));
  else renewTokens(asked, freshTokens(reply)).catch((error: Error) => console.log('new tokens not kept:', error.message));
  return reply;
};

const refusals = new Set<() => void>();
/** Runs `fn` when the server takes the signed-in account's tokens no more. Returns the end of it. */
export function onTokensRefused(fn: () => void): () => void {
  refusals.add(fn);
  return () => void refusals.delete(fn);
}

/** The server takes the tokens no more: the user is told of that once, and of nothing else. */
export const isRefusal = (error: unknown) =>
  CombinedGraphQLErrors.is(error)
    ? error.errors.some(({ extensions }) => extensions?.code === 'UNAUTHENTICATED')
    : ServerError.is(error) && error.statusCode === 401;

/** What an earlier session still hears, and an account that brought tokens of its own, don't count. */
const watchTokens = ApolloLink.from([
  new SetContextLink((context) => ({ session: context.headers?.['x-token'] ? undefined : sessionCount() })),
  new ErrorLink(({ error, operation }) => {
    if (isRefusal(error) && operation.getContext().session === sessionCount()) refusals.forEach((fn) => fn());
  }),
]);

export async function createGraphClient(): Promise<ApolloClient> {
  const { url, urlSubs } = await serverStage();
  const client = new ApolloClient({
    link: ApolloLink.split(
      ({ operationType }) => operationType === OperationTypeNode.SUBSCRIPTION,
      // connects with the first subscription, and again whenever the connection breaks
      new GraphQLWsLink(createClient({ url: urlSubs, retryAttempts: Infinity, shouldRetry: () => true })),
      watchTokens.concat(new HttpLink({ uri: url, fetch: fetchInSession })),
    ),
    // a row that is in two answers is kept twice: ids of different tenants' rows may be equal
    cache: new InMemoryCache({ dataIdFromObject: () => undefined }),
    // who asks again wants to know how it is by now, or has lost patience with a connection that is dead
    queryDeduplication: false,
    devtools: { enabled: false },
  });
  onSessionChanged(() => void client.clearStore());
  return client;
}

let only: Promise<ApolloClient> | undefined;
/** The one GraphQL client: it outlives logins and switches, its cache doesn't. It is made when somebody first needs it. */
export const graphClient = (): Promise<ApolloClient> =>
  (only ??= createGraphClient().catch((error: unknown) => {
    only = undefined;
    throw error;
  }));

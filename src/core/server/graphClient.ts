import { ApolloClient, ApolloLink, HttpLink, InMemoryCache } from '@apollo/client';
import { GraphQLWsLink } from '@apollo/client/link/subscriptions';
import { OperationTypeNode } from 'graphql';
import { createClient } from 'graphql-ws';

import { onSessionChanged, readSession, renewTokens, sessionCount } from '#/core/session/session';
import { serverStage } from '#/core/stage/branch';

/** On a dead connection every question fails in the end, so that no screen waits for good. */
const patience = 60_000;

/** More or less time than usual for one request: client.mutate({ mutation, variables, context: waitFor(180_000) }) */
export const waitFor = (timeout: number) => ({ fetchOptions: { timeout } });

/** Every request carries the tokens as they are at that moment, if it brings none of its own; a reply may bring new ones. */
const fetchInSession = async (url: RequestInfo | URL, { timeout = patience, ...request }: RequestInit & { timeout?: number } = {}) => {
  const { token, refreshToken } = await readSession('token', 'refreshToken');
  const asked = sessionCount();
  const given = request.headers as Record<string, string>;
  const headers = { 'x-token': token, 'x-refresh-token': refreshToken, ...given };
  const signals = [AbortSignal.timeout(timeout), ...(request.signal ? [request.signal] : [])];
  const reply = await fetch(url, { ...request, headers, signal: AbortSignal.any(signals) });
  if (reply.ok && !given['x-token']) {
    const fresh = { token: reply.headers.get('x-token'), refreshToken: reply.headers.get('x-refresh-token') };
    renewTokens(asked, fresh).catch((error: Error) => console.log('new tokens not kept:', error.message));
  }
  return reply;
};

export async function createGraphClient(): Promise<ApolloClient> {
  const { url, urlSubs } = await serverStage();
  const client = new ApolloClient({
    link: ApolloLink.split(
      ({ operationType }) => operationType === OperationTypeNode.SUBSCRIPTION,
      // connects with the first subscription, and again whenever the connection breaks
      new GraphQLWsLink(createClient({ url: urlSubs, retryAttempts: Infinity, shouldRetry: () => true })),
      new HttpLink({ uri: url, fetch: fetchInSession }),
    ),
    cache: new InMemoryCache(),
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

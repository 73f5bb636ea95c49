import type { ApolloClient } from '@apollo/client';

import { testOffice } from '@backoffice/server/testOffice';
import { expireTokens, issueTokens } from '@backoffice/server/tokens';
import { users } from '@backoffice/world/people';
import { createGraphClient, waitFor } from '#/core/server/graphClient';
import { graphql } from '#/core/server/graphql';
import type { Account } from '#/core/session/accounts';
import { readSession, writeSession } from '#/core/session/session';

const office = testOffice();
const query = graphql('query ($kl_id: String) { customAll(inputMenu: { kl_id: $kl_id }) { items { cst_id } } }');
const variables = { kl_id: '11' };

let client: ApolloClient;
beforeAll(async () => {
  client = await createGraphClient();
});
beforeEach(async () => {
  const list = users(office.world)
    .slice(0, 2)
    .map((user): Account => ({ datalogin: { id: user.id }, token: issueTokens(office.world, user) }));
  await writeSession(() => ({ list, active: 0 }));
});

const switchTo = (active: number) => writeSession(({ list }) => ({ list, active }));
const sentTokens = () => office.received.map((one) => one.headers['x-token']);

test('a reply with only a new x-token replaces only that one; an error status replaces none', async () => {
  const before = await readSession('token', 'refreshToken');
  const answer = { match: 'customAll', does: 'answer', body: { data: { customAll: null } } } as const;
  office.trouble({ ...answer, headers: { 'x-token': 'new', 'x-refresh-token': '' } });
  await client.query({ query, variables, fetchPolicy: 'network-only' });
  expect(await readSession('token', 'refreshToken')).toEqual({ ...before, token: 'new' });
  office.trouble({ ...answer, status: 500, headers: { 'x-token': 'broken' } });
  await expect(client.query({ query, variables, fetchPolicy: 'network-only' })).rejects.toThrow();
  expect((await readSession('token')).token).toBe('new');
});

test('an expired session goes on with the tokens that the server gives', async () => {
  expireTokens(office.world, users(office.world)[0]!);
  await client.query({ query, variables, fetchPolicy: 'network-only' });
  const { data } = await client.query({ query, variables, fetchPolicy: 'network-only' });
  expect(data?.customAll?.items).toHaveLength(1);
  expect(new Set(sentTokens()).size).toBe(2);
});

test('after a switch the same question is asked again with the new tokens, and a late answer to the old one changes nothing', async () => {
  await client.query({ query, variables });
  await client.query({ query, variables });
  expect(office.received).toHaveLength(1);

  expireTokens(office.world, users(office.world)[0]!);
  office.trouble({ match: 'customAll', does: 'late', ms: 150 });
  const late = client.query({ query, variables, fetchPolicy: 'network-only' });
  late.catch(() => undefined);
  while (office.received.length < 2) await new Promise((done) => setTimeout(done, 5));
  await switchTo(1);
  const { token } = await readSession('token');
  await expect(late).rejects.toThrow();
  await client.query({ query, variables });
  expect(sentTokens()[2]).toBe(token);
  await new Promise((done) => setTimeout(done, 200));
  expect((await readSession('token')).token).toBe(token);
});

test('a server that never answers counts as a failure', async () => {
  office.trouble({ match: 'customAll', does: 'hang' });
  const started = Date.now();
  await expect(client.query({ query, variables, fetchPolicy: 'network-only', context: waitFor(100) })).rejects.toThrow();
  expect(Date.now() - started).toBeLessThan(5000);
});

test('who asks again is told how it is by now, not what an earlier question is still waiting for', async () => {
  office.trouble({ match: 'customAll', does: 'hang' });
  const ask = (timeout: number) => client.query({ query, variables, fetchPolicy: 'no-cache', context: waitFor(timeout) });
  const hanging = ask(300).catch(() => 'failed');
  const { data } = await ask(60_000);
  expect(data?.customAll?.items).toHaveLength(1);
  expect(await hanging).toBe('failed');
});

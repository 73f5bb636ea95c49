import { users } from '@backoffice/world/people';

import { Office } from './office';
import { expireTokens, issueTokens } from './tokens';

const office = new Office({ quiet: true });
let base = '';
beforeAll(async () => {
  base = await office.start();
});
afterAll(() => office.stop());
beforeEach(() => office.reset());

const ask = (query: string, headers: Record<string, string> = {}) =>
  fetch(`${base}/graphql`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...headers },
    body: JSON.stringify({ query }),
  });
const customAll = '{ customAll(inputMenu: { kl_id: "11" }) { items { cst_id } } }';

test('a query without a session is refused by name; an expired one is renewed, once for all requests of that moment', async () => {
  expect((await (await ask(customAll)).json()).errors[0].message).toMatch('"customAll" needs a session');

  const user = users(office.world)[0]!;
  const old = issueTokens(office.world, user);
  const headers = { 'x-token': old.token, 'x-refresh-token': old.refreshToken };
  expect((await ask(customAll, headers)).headers.get('x-token')).toBeNull();

  expireTokens(office.world, user);
  const renewed = await Promise.all([ask(customAll, headers), ask(customAll, headers)]);
  for (const reply of renewed) expect((await reply.json()).data.customAll.items).toHaveLength(1);
  const [token, same] = renewed.map((reply) => reply.headers.get('x-token'));
  expect(token).toMatch(/\w{48}/);
  expect(same).toBe(token);
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  expect((await (await ask(customAll, headers)).json()).errors).toHaveLength(1);
  jest.restoreAllMocks();

  // a new start of the office signs nobody out
  office.reset();
  expect((await (await ask(customAll, headers)).json()).data.customAll.items).toHaveLength(1);
});

test.each([
  ['a field that the schema lacks', '{ customAll(inputMenu: { klid: 1 }) { items { cst_id } } }', '"klid"'],
  ['a fragment', `${customAll.replace('cst_id', '...F')} fragment F on CustomFeature { cst_id }`, '"CustomFeature"'],
  ['a type inside an answer', customAll.replace('cst_id', '... on CustomFeature { cst_id }'), '"CustomFeature"'],
])('a document with %s is refused with the reason', async (_, query, reason) => {
  const reply = await ask(query);
  expect(reply.status).toBe(400);
  expect((await reply.json()).errors[0].message).toMatch(reason);
});

test('trouble hits the named requests as often as told, and leaves a record', async () => {
  office.trouble({ match: 'ravklogout', does: 'answer', status: 503, times: 2 });
  office.trouble({ match: 'ravklogout', does: 'lost' });
  const logout = () => ask('mutation { ravklogout(appid: "1") { status } }');
  expect([(await logout()).status, (await logout()).status]).toEqual([503, 503]);
  await expect(logout()).rejects.toThrow();
  expect((await logout()).status).toBe(200);
  expect(office.bodies('ravklogout')).toHaveLength(4);
});

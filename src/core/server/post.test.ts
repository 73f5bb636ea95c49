import { Office } from '@backoffice/server/office';
import { joinUrl, postForm } from '#/core/server/post';

const office = new Office({ quiet: true });
let base = '';
beforeAll(async () => {
  office.addRoute('POST echo', ({ body }) => ({ status: 1, body }));
  base = await office.start();
});
afterAll(() => office.stop());

const answers = (body: unknown, status = 200) => office.trouble({ match: 'echo', does: 'answer', status, body });
const post = (fields: object, options?: Parameters<typeof postForm>[2]) =>
  postForm<{ status: unknown; body?: unknown }>(joinUrl(base, 'echo'), fields, options);

test.each([
  ['http://x/api/', 'user', 'http://x/api/user'],
  ['http://x/api', '/user', 'http://x/api/user'],
  ['http://x/api//', '//user/', 'http://x/api/user/'],
])('%s and %s have one slash between them', (one, other, joined) => expect(joinUrl(one, other)).toBe(joined));

test('nested fields arrive nested, an empty list and an absent field not at all', async () => {
  const answer = await post({ data: { appid: '101', x: 'a&b=ü' }, products: ['7', '8'], none: [], absent: undefined });
  expect(answer).toEqual({ kind: 'done', data: { status: 1, body: { data: { appid: '101', x: 'a&b=ü' }, products: ['7', '8'] } } });
});

test('only the named statuses are done', async () => {
  answers({ status: '1' });
  expect(await post({})).toMatchObject({ kind: 'done' });
  answers({ status: 2, message: 'Stok habis' });
  expect(await post({})).toMatchObject({ kind: 'refused', status: 2, message: 'Stok habis' });
  answers({ status: 2, message: 'Stok habis' });
  expect(await post({}, { done: [1, 2] })).toMatchObject({ kind: 'done' });
  answers({ status: 2 });
  expect(await post({}, { done: 'not 0' })).toMatchObject({ kind: 'done' });
  for (const status of ['0', null]) {
    answers({ status });
    expect(await post({}, { done: 'not 0' })).toMatchObject({ kind: 'refused' });
  }
});

test('an error status, a page in place of JSON, half of it, a lost or late answer have all failed', async () => {
  answers({ status: 1 }, 503);
  answers('<html>');
  answers('<!DOCTYPE html>');
  answers('{"status":1,"da');
  office.trouble({ match: 'echo', does: 'lost' });
  office.trouble({ match: 'echo', does: 'hang' });
  const any = { done: 'any' } as const;
  const kinds = [
    await post({}),
    await post({}),
    await post({}, any),
    await post({}, any),
    await post({}),
    await post({}, { timeout: 50 }),
  ].map((answer) => (answer.kind === 'failed' ? answer.error.message : answer.kind));
  expect(kinds).toEqual([
    'the server answered 503',
    'the server answered 200',
    'the server answered 200',
    'the server answered 200',
    expect.any(String),
    'no answer within 50 ms',
  ]);
});

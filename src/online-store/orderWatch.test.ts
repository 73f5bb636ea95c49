import type { Answer } from '#/core/server/answer';
import { makeStore } from '#/core/store/store';

import { holdFaktur, type IncomingOrder, orderOnShow, releaseFaktur } from './orderQueue';
import { watchOrders } from './orderWatch';

const lost: Answer<never> = { kind: 'failed', error: new Error('no answer') };
const minute = 60_000;

/** A phone and the servers around it. An order's status 0 means that its details can't be had. */
function phone() {
  const store = makeStore();
  const statuses: Record<string, number> = {};
  const removed: string[] = [];
  const news: string[] = [];
  let rings = 0;
  let asked = 0;
  let tell: { added: (order: IncomingOrder) => void; gone: (order: { key: string }) => void };
  const orders = watchOrders({
    now: Date.now,
    later: (fn, milliseconds) => {
      const timer = setTimeout(fn, milliseconds);
      return () => clearTimeout(timer);
    },
    queue: () => store.getState().transaksiPasro,
    dispatch: store.dispatch,
    listen: (added, gone) => {
      tell = { added, gone };
      return () => {};
    },
    removeNode: async ({ key }) => void removed.push(key),
    info: async ({ key, a }) => {
      asked += 1;
      await new Promise((done) => setTimeout(done, 100));
      return statuses[key] ? { kind: 'done', data: { status: statuses[key], data: { appid: a, key } } } : lost;
    },
    concerns: (data) => !(data as { key: string }).key.startsWith('other doctor'),
    ring: () => {
      rings += 1;
      return () => void (rings -= 1);
    },
    gone: ({ key }, isNews) => void (isNews && news.push(key)),
    aside: () => {},
  });
  return {
    orders,
    statuses,
    removed,
    news,
    store,
    leave: (key: string) => tell.gone({ key }),
    arrive: (key: string, status = 1) => {
      statuses[key] = status;
      tell.added({ key, a: '101' });
    },
    shown: () => orderOnShow(store.getState().transaksiPasro),
    rings: () => rings,
    /** How often the server is asked in that time. */
    async wait(milliseconds = 500) {
      const before = asked;
      await jest.advanceTimersByTimeAsync(milliseconds);
      return asked - before;
    },
  };
}

beforeEach(() => void jest.useFakeTimers());
afterEach(() => void jest.useRealTimers());

test("orders that can't be shown hold up no other, ring nobody, and come up once they can", async () => {
  const { arrive, wait, shown, rings, statuses, orders } = phone();
  arrive('good');
  arrive('no details', 0);
  arrive('no details either', 0);
  arrive("other doctor's");
  await wait();
  expect([shown()?.key, rings()]).toEqual(['good', 1]);
  await orders.answer(shown()!, async () => ({ kind: 'done', data: {} }));
  await wait();
  expect([shown(), rings()]).toEqual([undefined, 0]);
  expect(await wait(10 * minute)).toBeLessThanOrEqual(20);
  statuses['no details'] = 1;
  await wait(minute);
  expect([shown()?.key, rings()]).toEqual(['no details', 1]);
});

test('an order whose first answer got lost is shown soon, however many there are that the server knows nothing about', async () => {
  const { arrive, wait, shown, statuses } = phone();
  for (let at = 0; at < 20; at++) arrive(`unknown ${at}`, 9);
  await wait(minute);
  arrive('new', 0);
  await wait();
  statuses.new = 1;
  await wait(minute);
  expect(shown()?.key).toBe('new');
});

test('an order that the server knows a little later is shown, though the details of another can never be had', async () => {
  const { arrive, wait, shown, statuses } = phone();
  arrive('broken', 0);
  arrive('new', 9);
  await wait(minute);
  statuses.new = 1;
  await wait(5 * minute);
  expect(shown()?.key).toBe('new');
});

test('an order whose answer got lost stays until the server says that it is done', async () => {
  const { arrive, wait, shown, removed, statuses, orders } = phone();
  arrive('a');
  await wait();
  await orders.answer(shown()!, async () => lost);
  await wait();
  expect([shown()?.key, removed]).toEqual(['a', []]);
  await orders.answer(shown()!, async () => {
    statuses.a = 2;
    return lost;
  });
  await wait();
  expect([shown(), removed]).toEqual([undefined, ['a']]);
});

test('an order whose answer is refused goes from this phone alone, unless the server says that it is done', async () => {
  const { arrive, wait, shown, removed, statuses, orders, store } = phone();
  const refused: Answer<object> = { kind: 'refused', status: 0, message: 'Shift belum dibuka', data: {} };
  arrive('waits');
  await wait();
  await orders.answer(shown()!, async () => refused);
  store.dispatch(holdFaktur('waits'));
  await wait();
  expect(shown()?.key).toBe('waits');
  store.dispatch(releaseFaktur('waits'));
  await wait(minute);
  expect([shown(), removed]).toEqual([undefined, []]);
  // nobody else has answered it
  await wait(6 * minute);
  expect(shown()?.key).toBe('waits');
  await orders.answer(shown()!, async () => refused);
  await wait();
  arrive('done');
  await wait();
  statuses.done = 2;
  await orders.answer(shown()!, async () => refused);
  await wait();
  expect([shown(), removed]).toEqual([undefined, ['done']]);
});

test('what was refused for want of a shift comes back with the shift, once', async () => {
  const { arrive, wait, shown, orders } = phone();
  arrive('a');
  await wait();
  await orders.answer(shown()!, async () => ({ kind: 'refused', status: 0, message: 'Shift belum dibuka', data: {} }));
  await wait();
  expect(shown()).toBeUndefined();
  orders.shiftOpened();
  await wait();
  const order = shown();
  expect(order?.key).toBe('a');
  // the wait for a colleague is over, too: nothing takes the order from under the finger
  orders.close(order!);
  await wait(6 * minute);
  expect(shown()).toBeUndefined();
});

test('an order whose answer fails or hangs can be put aside for a minute; an answer under way is waited for', async () => {
  const { arrive, wait, shown, rings, orders } = phone();
  arrive('a');
  await wait();
  expect(shown()?.mayWait).toBeFalsy();
  await orders.answer(shown()!, async () => lost);
  expect(shown()?.mayWait).toBe(true);
  orders.putAside(shown()!);
  await wait(minute - 1000);
  expect([shown(), rings()]).toEqual([undefined, 0]);
  await wait(2000);
  expect([shown()?.key, rings()]).toEqual(['a', 1]);

  arrive('b');
  await wait();
  let reply = (_: Answer<never>) => {};
  const answered = orders.answer(shown()!, () => new Promise((done) => (reply = done)));
  await wait(6000);
  expect(shown()).toMatchObject({ key: 'b', mayWait: true });
  orders.putAside(shown()!);
  await wait(2 * minute);
  expect(shown()?.key).toBe('a');
  reply(lost);
  await answered;
  await wait(6000);
  expect(shown()?.key).toBe('b');
});

test('a newer order comes to the front, but not while the user answers the older one', async () => {
  const { arrive, wait, shown, store } = phone();
  arrive('old');
  await wait();
  store.dispatch(holdFaktur('old'));
  arrive('new');
  await wait();
  // an answer to one that has left the screen comes late
  store.dispatch(releaseFaktur('gone'));
  expect(shown()?.key).toBe('old');
  store.dispatch(releaseFaktur('old'));
  expect(shown()?.key).toBe('new');
});

test('who was about to answer an order that goes hears of it, and who got no reply; nobody hears of his own answer', async () => {
  const { arrive, leave, wait, shown, news, store, orders } = phone();
  const answer = async (key: string, reply: Answer<object>, goes = false) => {
    arrive(key);
    await wait();
    store.dispatch(holdFaktur(key));
    await orders.answer(shown()!, async () => {
      if (goes) leave(key);
      return reply;
    });
    store.dispatch(releaseFaktur(key));
  };
  const taken: Answer<object> = { kind: 'done', data: {} };
  await answer('own', taken);
  await answer('own, told of before the reply', taken, true);
  await answer('lost, told of before', lost, true);
  await answer('lost', lost);
  leave('lost');
  for (const key of ['not looked at', 'asked about']) arrive(key);
  await wait();
  store.dispatch(holdFaktur('asked about'));
  leave('not looked at');
  leave('asked about');
  expect(news).toEqual(['lost, told of before', 'lost', 'asked about']);
});

test("an order that was answered elsewhere goes by itself; a node that can't be removed asks for nothing more", async () => {
  const { arrive, wait, shown, rings, removed, statuses } = phone();
  arrive('a');
  await wait();
  statuses.a = 2;
  await wait(minute);
  expect([shown(), rings(), removed]).toEqual([undefined, 0, ['a']]);
  // the database puts back what it refuses to remove
  let asked = 0;
  for (let times = 0; times < 60; times++) {
    if (!times || removed.length > times) arrive('a', 2);
    asked += await wait(1000);
  }
  expect(asked).toBeLessThanOrEqual(3);
});

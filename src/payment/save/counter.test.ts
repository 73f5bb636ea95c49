import type { Cancelled } from '#/payment/qris/codes';
import type { QrisCode, QrisWorld } from '#/payment/qris/createQris';
import { payment, type Reply, world } from '#/payment/save/fixtures';
import type { Kept, Payment } from '#/payment/save/payment';
import { line } from '#/sale/cart/fixtures';

import { counter, type News, type Till } from './counter';

const code = { ReferenceId: 'qr-1', pjid: 77, pjnofaktur: 'PJ-0077', qr_string: '000201' };
const cart = [line(), line({ obatid: 2, hrgid: 58 })];

/** A payment of the sale that began at `start`. */
const paying = (start: number, ts: string, fields: Partial<Payment> = {}) =>
  payment({ start, ts: `2026-12-21 09:05:${ts}.0000`, ...fields });
const request = ({ ts }: Payment) => ({ path: 'appenjualanobat-batch/bayarpenjualan-v3', fields: { ts } });
/** A sale whose code nobody has paid yet. */
const waiting: Kept = { kind: 'qris', payment: paying(1, '01'), saved: { pjid: 77, faktur: 'PJ-0077' }, code };
const siti = { ...payment().identitas, uid: '2' };

/** A phone whose app may be closed and opened again, by either of its users. */
function phone(
  lists: Record<string, Kept[]>,
  { replies = [], ...answers }: { replies?: Reply[]; cancelled?: Cancelled; another?: boolean; sold?: boolean | Promise<boolean> } = {},
) {
  const { world: made, posts } = world(replies, {
    kept: async ({ uid }, change) => (lists[uid] = change ? change(lists[uid] ?? []) : (lists[uid] ?? [])),
    others: async (user) => Object.entries(lists).flatMap(([uid, all]) => (uid === user.uid ? [] : all)),
  });
  const open = (uid = '1', start = 100, given = [...cart]) => {
    const told: News[] = [];
    const screen = { start, cart: given, busy: false };
    const hear = jest.fn(async (news: News) => void told.push(news));
    const isUnpaid = jest.fn(async () => false);
    const isChecked = jest.fn(async () => false);
    const till: Till = {
      here: () => true,
      start: () => screen.start,
      cart: () => screen.cart,
      isFree: () => !screen.cart.length && !screen.busy,
      clear: () => Object.assign(screen, { start: screen.start + 1, cart: [] }),
      beginAnew: () => Object.assign(screen, { start: screen.start + 1 }),
      putBack: ({ start: began, sale }) => Object.assign(screen, { start: began, cart: sale.cart }),
      tell: hear,
      isAnother: async () => answers.another ?? true,
      isSold: async () => answers.sold ?? true,
      waitFor: (end) => end,
      isChecked,
      isUnpaid,
      newStamp: () => '2026-12-21 10:00:00.0000',
    };
    const codes = {
      watchPayment: jest.fn(async (_code: QrisCode) => {}),
      cancelQris: jest.fn(async (): Promise<Cancelled> => answers.cancelled ?? { kind: 'cancelled' }),
      findWaitingQris: async (unwanted: readonly string[]) => (unwanted.includes(code.ReferenceId) ? undefined : code),
      isKnown: async () => true,
      mayBePaid: async ({ ReferenceId }: QrisCode) => ReferenceId === code.ReferenceId,
    };
    return { counter: counter({ appid: '101', uid }, made, till, codes), told, screen, hear, isUnpaid, isChecked, codes };
  };
  return { open, posts, lists, world: made };
}

/** From now on nothing can be written: the phone only remembers. */
function fillUp(made: QrisWorld) {
  const read = made.kept;
  made.kept = (user, change, surely) => (surely ? Promise.reject(new Error('disk full')) : read(user, change));
}

beforeEach(() => void jest.spyOn(console, 'log').mockImplementation(() => {}));

test('a sale that is typed again while two tries of it wait is sent no second time', async () => {
  const first = paying(1, '01');
  const { open, posts, lists } = phone(
    { 1: [{ kind: 'sale', payment: first, request: request(first), next: { kind: 'sale', payment: paying(1, '02') } }] },
    { replies: [{ status: 1, pjid: 77, faktur: 'PJ-0077' }], another: false },
  );
  const till = open();
  await till.counter.pay('sale', paying(100, '03', { sale: { ...first.sale, cart } }));
  expect(posts.map(({ fields }) => fields)).toEqual([{ ts: first.ts }]);
  expect(till.told).toMatchObject([{ kind: 'saved', payment: { ts: first.ts }, changed: 'cart' }]);
  expect([lists[1], till.screen.cart]).toEqual([[], []]);
});

test('once the first code of a sale is paid, the second is cancelled and brings no cart back', async () => {
  const [first, second] = [paying(1, '01'), paying(1, '02')];
  const { open, lists } = phone({
    1: [
      { kind: 'qris', payment: first, saved: { pjid: 77, faktur: 'PJ-0077' }, code, unwanted: true },
      { kind: 'qris', payment: second, saved: { pjid: 78, faktur: 'PJ-0078' }, code: { ...code, ReferenceId: 'qr-2' } },
    ],
  });
  const till = open('1', 100, []);
  await till.counter.paid(code);
  expect(till.told).toMatchObject([{ kind: 'paid', others: [{ ReferenceId: 'qr-2' }] }]);
  expect(till.codes.cancelQris).toHaveBeenCalledWith(expect.objectContaining({ ReferenceId: 'qr-2' }));
  await till.counter.goOn();
  await till.counter.bringBack();
  expect([lists[1], till.screen.cart]).toEqual([[], []]);
});

test('an app that closes before the cashier has read what else is to be paid tells it again', async () => {
  const { open } = phone({ 1: [waiting] }, { cancelled: { kind: 'unknown' } });
  const before = open('1', 1);
  before.hear.mockRejectedValueOnce(new Error('the app closes'));
  await expect(before.counter.paid(code)).rejects.toThrow();
  const after = open('1', 100, []);
  await after.counter.takeBack(code);
  expect(after.screen.cart).toEqual([]);
  await after.counter.paid(code);
  expect(after.told).toMatchObject([{ kind: 'paid', changed: 'cart' }]);
});

test("a code that can't be taken back gives its cart back as the same sale: paid in cash, the cashier is asked first", async () => {
  const coded = paying(1, '01');
  const { open, posts } = phone(
    { 1: [{ kind: 'qris', payment: coded, saved: { pjid: 77, faktur: 'PJ-0077' }, code }] },
    { cancelled: { kind: 'unknown' } },
  );
  const till = open('1', 100, []);
  await till.counter.takeBack(code);
  expect(till.screen).toMatchObject({ start: 1, cart: coded.sale.cart });
  await till.counter.pay('sale', paying(till.screen.start, '02'));
  expect(till.isUnpaid).toHaveBeenCalled();
  expect(posts).toEqual([]);
});

test('a code that was cancelled without a network is cancelled once it is back, and shown to nobody before', async () => {
  const { open, lists, world: made } = phone({ 1: [waiting] }, { cancelled: { kind: 'unknown' } });
  const later = jest.spyOn(made, 'later');
  const before = open('1', 1);
  await before.counter.takeBack(code);
  const restarted = open('1', 100, []);
  await restarted.counter.findCode();
  expect([restarted.told, restarted.screen.start]).toMatchObject([[{ kind: 'failed', earlier: false }], 1]);
  await restarted.counter.giveUpSale();
  restarted.codes.cancelQris.mockResolvedValue({ kind: 'cancelled' });
  later.mock.lastCall![1]();
  await new Promise((done) => setTimeout(done));
  expect([restarted.told[1], lists[1], restarted.screen.cart]).toEqual([{ kind: 'cancelled', code }, [], []]);
});

test("a cart that was given up doesn't return, also while its code is still to be cancelled: the next one does", async () => {
  const saved = { pjid: 77, faktur: 'PJ-0077' };
  const { open } = phone({
    1: [
      { kind: 'qris', payment: paying(1, '01'), saved, code, unwanted: true, back: 'Pembayaran dibatalkan' },
      { kind: 'sale', payment: paying(50, '02'), back: 'Stok habis' },
    ],
  });
  const till = open('1', 100, []);
  await till.counter.bringBack();
  expect(till.screen.start).toBe(1);
  await till.counter.giveUpSale();
  await till.counter.bringBack();
  expect(till.screen.start).toBe(50);
});

test.each(['giveUpSale', 'bringBack'] as const)('%s: a sale that may be saved, and nobody buys, is never sent again', async (emptyTill) => {
  const first = paying(1, '01');
  const { open, posts, lists } = phone({ 1: [{ kind: 'sale', payment: first, request: request(first) }] }, { sold: false });
  const till = open('1', 1, []);
  await till.counter[emptyTill]();
  await till.counter.goOn();
  expect([posts, lists[1]]).toEqual([[], []]);
});

test('a sale that may be saved, and is bought after all, is brought to its end at once', async () => {
  const first = paying(1, '01');
  const { open, posts } = phone(
    { 1: [{ kind: 'sale', payment: first, request: request(first) }] },
    { replies: [{ status: 1, pjid: 77, faktur: 'PJ-0077' }] },
  );
  const till = open('1', 1);
  await till.counter.giveUpSale();
  expect([posts.length, till.told, till.screen.cart]).toMatchObject([1, [{ kind: 'saved', payment: { ts: first.ts } }], []]);
});

test.each([
  ['upload', 0],
  ['wait', 1],
] as const)('a sale that nobody buys after all goes out no more: %s', async (step, sent) => {
  const { open, posts, world: made } = phone({}, { replies: [{ status: 1 }, { status: 1, pjid: 77, faktur: 'PJ-0077' }], sold: false });
  const till = open();
  jest.spyOn(made, step).mockImplementationOnce(async () => void (await till.counter.giveUpSale()));
  await till.counter.pay('sale', paying(100, '01'));
  expect([posts.length, till.told]).toEqual([sent, []]);
});

test.each([true, false])(
  'a sale that is refused while the cashier says whether it is bought (%s) comes back only if it is',
  async (sold) => {
    let answer = (_: boolean) => {};
    const { open, world: made } = phone(
      {},
      { replies: [{ status: 0, message: 'Stok habis' }], sold: new Promise((done) => (answer = done)) },
    );
    const till = open();
    const { post } = made;
    let emptied: Promise<void> | undefined;
    made.post = (sent) => {
      emptied = till.counter.giveUpSale();
      return post(sent);
    };
    await till.counter.pay('sale', paying(100, '01'));
    answer(sold);
    await emptied;
    await till.counter.bringBack();
    expect([till.screen.start === 100, till.screen.cart.length > 0]).toEqual([sold, sold]);
  },
);

test('a sale that is typed again, in another order, before its code is back on the screen takes that back first', async () => {
  const { sale } = waiting.payment;
  const kept = { ...waiting, payment: { ...waiting.payment, sale: { ...sale, cart } } };
  const typed = [...cart].reverse();
  const { open, posts, lists } = phone({ 1: [kept] }, { replies: [{ status: 1, pjid: 78, faktur: 'PJ-0078' }], another: false });
  const till = open('1', 100, typed);
  till.codes.cancelQris.mockImplementationOnce(async () => {
    expect(posts).toEqual([]);
    return { kind: 'cancelled' };
  });
  await till.counter.pay('sale', paying(100, '02', { sale: { ...sale, cart: typed } }));
  expect(till.codes.cancelQris).toHaveBeenCalled();
  expect([till.told, lists[1], till.screen.cart]).toMatchObject([[{ kind: 'saved', pjid: 78 }], [], []]);
});

test('a code that is found late is not shown to the customer of another sale', async () => {
  const { open, world: made } = phone({ 1: [waiting] });
  const till = open();
  made.wait = async () => {
    expect(till.told).toEqual([]);
    till.screen.cart = [];
  };
  await till.counter.findCode();
  expect(till.told).toEqual([{ kind: 'waiting', code }]);
});

test('codes that nobody pays never fill up the phone', async () => {
  const { open, lists } = phone({
    1: Array.from({ length: 101 }, (_, at) => ({
      kind: 'qris',
      payment: paying(at, '01', { ts: `2026-12-21 09:05:01.${1000 + at}` }),
      saved: { pjid: at, faktur: `PJ-${at}` },
      code: { ...code, ReferenceId: `qr-${at}` },
    })),
  });
  await open('1', 1000, []).counter.goOn();
  expect([lists[1]?.length, lists[1]?.[0]?.payment.start]).toEqual([100, 1]);
});

test('a sale is paid anew also when the clock has moved on by a month since its code was made', async () => {
  const coded = paying(1, '01', { ts: '2026-11-21 09:05:01.0000' });
  const { open } = phone(
    { 1: [{ kind: 'qris', payment: coded, saved: { pjid: 77, faktur: 'PJ-0077' }, code }] },
    { replies: [{ status: 1, pjid: 78, faktur: 'PJ-0078' }] },
  );
  const till = open('1', 1);
  await till.counter.pay('sale', paying(1, '02'));
  expect(till.told).toMatchObject([{ kind: 'saved', pjid: 78 }]);
});

test.each<[string, Kept, string, string]>([
  ['a refusal keeps its time stamp', { kind: 'sale', payment: paying(1, '01'), back: 'Stok habis' }, '02', paying(1, '01').ts],
  ['a code gets another time stamp', waiting, '01', '2026-12-21 10:00:00.0000'],
])('a sale that is paid anew after %s', async (_, before, ts, sent) => {
  const { open, posts } = phone({ 1: [before] }, { replies: [{ status: 1, pjid: 78, faktur: 'PJ-0078' }] });
  await open('1', 1).counter.pay('sale', paying(1, ts));
  expect(posts).toMatchObject([{ fields: { ts: sent } }]);
});

test("a sale that was never sent is the cashier's again after a restart", async () => {
  const { open, posts } = phone(
    { 1: [{ kind: 'sale', payment: paying(1, '01') }] },
    { replies: [{ status: 1, pjid: 77, faktur: 'PJ-0077' }] },
  );
  const till = open('1', 100, []);
  await till.counter.goOn();
  await till.counter.bringBack();
  expect(posts).toEqual([]);
  expect([till.screen.start, till.told]).toMatchObject([1, [{ kind: 'failed', earlier: true }]]);
});

test('a sale that the server can never take holds up three others, then waits until the till opens', async () => {
  const [stuck, saved] = [{ status: 1 }, { status: 1, pjid: 78, faktur: 'PJ-0078' }];
  const old = paying(1, '01');
  const { open, posts } = phone(
    { 1: [{ kind: 'sale', payment: old, request: request(old) }] },
    { replies: [stuck, stuck, saved, stuck, stuck, saved, stuck, stuck, saved] },
  );
  const till = open();
  for (const ts of ['02', '03', '04', '05']) {
    till.screen.cart = cart;
    await till.counter.pay('sale', paying(till.screen.start, ts));
  }
  await till.counter.goOn();
  const sent = posts.map(({ fields }) => (fields as Payment).ts.slice(17, 19));
  expect(sent.join(' ')).toBe('01 01 02 01 01 03 01 01 04 05 01');
});

test('a till that is opened twice asks for an earlier sale once, and what is paid meanwhile goes out after it', async () => {
  const old = paying(1, '01');
  const { open, posts } = phone(
    { 1: [{ kind: 'sale', payment: old, request: request(old) }] },
    { replies: [{ status: 1, pjid: 77, faktur: 'PJ-0077' }] },
  );
  const { counter: opened } = open();
  const next = paying(100, '02');
  await Promise.all([opened.goOn(), opened.goOn(), opened.pay('sale', next)]);
  expect(posts).toMatchObject([{ fields: { ts: old.ts } }, { fields: { ts: next.ts } }]);
});

test('a payment that is confirmed again while it is on its way goes out once, also when it is refused', async () => {
  const { open, posts, world: made } = phone({}, { replies: [{ status: 0, message: 'Stok habis' }] });
  const till = open();
  const pay = () => till.counter.pay('sale', paying(100, '01'));
  let again: Promise<void> | undefined;
  jest.spyOn(made, 'upload').mockImplementationOnce(async () => void (again = pay()));
  await pay();
  await again;
  expect([posts.length, till.told.length]).toEqual([1, 1]);
});

test('an earlier sale never comes back while the next one is being scanned', async () => {
  const [refused, sent] = [paying(1, '01'), paying(2, '02')];
  const { open } = phone(
    {
      1: [
        { kind: 'sale', payment: refused, back: 'Stok habis' },
        { kind: 'sale', payment: sent, request: request(sent) },
      ],
    },
    { replies: [{ status: 0, message: 'Stok habis' }] },
  );
  const till = open('1', 100, []);
  till.screen.busy = true;
  await till.counter.goOn();
  await till.counter.bringBack();
  expect(till.screen.cart).toEqual([]);
  till.screen.busy = false;
  await till.counter.bringBack();
  expect([till.screen.start, till.told.length]).toEqual([1, 1]);
});

test('a code that is paid while cash is taken for the same sale says that the cash is not', async () => {
  const { open, posts, world: made } = phone({ 1: [waiting] }, { cancelled: { kind: 'unknown' } });
  const till = open('1', 1, waiting.payment.sale.cart);
  till.isUnpaid.mockResolvedValue(true);
  jest.spyOn(made, 'upload').mockImplementationOnce(async () => void (await till.counter.paid(code)));
  await till.counter.pay('sale', paying(1, '02', { fakturdetail: { ...payment().fakturdetail, pjtunai: '50000' } }));
  expect([posts, till.told]).toMatchObject([[], [{ kind: 'paid', changed: 'payment' }]]);
});

describe('a code is paid after all, though cash was taken for the same sale', () => {
  const cash = paying(1, '02');
  const opened = (replies: Reply[]) => {
    const made = phone({ 1: [waiting] }, { replies, cancelled: { kind: 'unknown' } });
    const till = made.open('1', 1, waiting.payment.sale.cart);
    till.isUnpaid.mockResolvedValue(true);
    return { ...made, till };
  };

  test('which got no answer: it is never sent again, and the cashier hears that both may be saved', async () => {
    const { till, open, posts, lists } = opened([{ status: 1 }]);
    await till.counter.pay('sale', cash);
    const sent = posts.length;
    // the app closes before she can read it
    till.hear.mockRejectedValueOnce(new Error('the app closes'));
    await expect(till.counter.paid(code)).rejects.toThrow();
    const after = open('1', 100, []);
    await after.counter.goOn();
    await after.counter.paid(code);
    expect([posts.length, after.told, lists[1]]).toMatchObject([sent, [{ kind: 'paid', changed: 'twice' }], []]);
  });

  test('while the app was closed: the cash is not asked for again', async () => {
    const paid = { kind: 'refused' as const, message: 'Sudah dibayar', paid: true };
    const { open, posts } = phone(
      {
        1: [
          { ...waiting, unwanted: true },
          { kind: 'sale', payment: cash, request: request(cash) },
        ],
      },
      { replies: [{ status: 1, pjid: 78, faktur: 'PJ-0078' }], cancelled: paid },
    );
    await open('1', 100, []).counter.goOn();
    expect(posts).toEqual([]);
  });

  test.each(['before', 'after'])('which is saved %s that: she hears that both are', async (when) => {
    const { till, world: made } = opened([{ status: 1, pjid: 78, faktur: 'PJ-0078' }]);
    const { post } = made;
    made.post = async (sent) => {
      if (when === 'after') await till.counter.paid(code);
      return post(sent);
    };
    await till.counter.pay('sale', cash);
    if (when === 'before') await till.counter.paid(code);
    const told = [{ kind: 'paid', changed: 'twice' }, { kind: 'saved' }];
    expect(till.told).toMatchObject(when === 'after' ? told : told.reverse());
  });
});

test('a cashier who takes cash again hears that a code of the sale was paid since', async () => {
  const { open, posts } = phone(
    { 1: [{ ...waiting, unwanted: true }] },
    { cancelled: { kind: 'refused', message: 'Sudah dibayar', paid: true } },
  );
  const till = open('1', 1);
  await till.counter.pay('sale', paying(1, '02'));
  expect([posts, till.told]).toMatchObject([[], [{ kind: 'failed', message: 'Sudah dibayar' }]]);
});

test("cash isn't taken for a sale whose code turns out to be paid, whatever the cashier has answered", async () => {
  const { open, posts } = phone({ 1: [waiting] }, { cancelled: { kind: 'refused', message: 'Sudah dibayar', paid: true } });
  const till = open('1', 1, waiting.payment.sale.cart);
  await till.counter.pay('sale', paying(1, '02'));
  expect([till.isUnpaid.mock.calls, till.told]).toMatchObject([[], [{ kind: 'failed', message: 'Sudah dibayar' }]]);
  // its receipt opens as soon as the gateway tells
  expect(till.codes.watchPayment).toHaveBeenCalledWith(code);
  till.codes.cancelQris.mockResolvedValue({ kind: 'unknown' });
  till.isUnpaid.mockImplementation(async () => {
    till.hear.mockImplementationOnce(() => new Promise(() => {}));
    void till.counter.paid(code);
    await new Promise((done) => setTimeout(done));
    return true;
  });
  await till.counter.pay('sale', paying(1, '02'));
  expect(posts).toEqual([]);
});

test('a phone that is full once an unpaid sale is on the server has that cancelled', async () => {
  const { open, world: made } = phone({}, { replies: [{ status: 1, pjid: 77, faktur: 'PJ-0077' }] });
  const till = open();
  const { post } = made;
  made.post = (sent) => {
    fillUp(made);
    return post(sent);
  };
  await till.counter.pay('qris', paying(100, '01'));
  await till.counter.goOn();
  expect(till.codes.cancelQris).toHaveBeenCalledWith(expect.objectContaining({ pjid: 77 }));
});

test('a phone that is full by then still tells that the sale is saved as it was first paid', async () => {
  const { open, world: made } = phone({}, { replies: [{ status: 1, pjid: 77, faktur: 'PJ-0077' }] });
  const till = open('1', 100, payment().sale.cart);
  const { post } = made;
  made.post = (sent) => {
    fillUp(made);
    const { fakturdetail } = payment();
    void till.counter.pay('sale', paying(100, '01', { fakturdetail: { ...fakturdetail, pjjenis: 'kredit' } }));
    return post(sent);
  };
  await till.counter.pay('sale', paying(100, '01'));
  expect(till.told).toMatchObject([{ kind: 'saved', changed: 'payment' }]);
});

test('whoever confirms another way to pay just as the first is told as saved hears that it is not', async () => {
  const { open } = phone({}, { replies: [{ status: 1, pjid: 77, faktur: 'PJ-0077' }] });
  const till = open('1', 100, payment().sale.cart);
  till.hear.mockImplementationOnce(async (news) => {
    till.told.push(news);
    void till.counter.pay('sale', paying(100, '01', { fakturdetail: { ...payment().fakturdetail, pjjenis: 'kredit' } }));
  });
  await till.counter.pay('sale', paying(100, '01'));
  expect(till.told).toMatchObject([{ kind: 'saved' }, { kind: 'saved', changed: 'payment' }]);
});

test('a sale that was typed again after a lost answer is one with the first: the cashier is asked only once', async () => {
  const first = paying(1, '01');
  const { open } = phone({ 1: [{ kind: 'sale', payment: first, request: request(first) }] }, { replies: [{ status: 1 }], another: false });
  const till = open();
  await till.counter.pay('sale', paying(100, '02'));
  expect([till.told, till.screen.start]).toMatchObject([[{ kind: 'open', payment: { ts: first.ts } }], 1]);
});

test.each<[string, Partial<Payment>]>([
  ['another banknote', { fakturdetail: { ...payment().fakturdetail, pjtunai: '100000' } }],
  ["a member's prices", { sale: { ...payment().sale, cart: payment().sale.cart.map((one) => ({ ...one, pjtotal: 1 })) } }],
])('a sale that was saved with its first payment says that %s is not, and sells nothing more', async (_, changed) => {
  const first = paying(100, '01');
  const { open } = phone(
    { 1: [{ kind: 'sale', payment: first, request: request(first) }] },
    { replies: [{ status: 1, pjid: 77, faktur: 'PJ-0077' }] },
  );
  const second = paying(100, '02', changed);
  const till = open('1', 100, second.sale.cart);
  await till.counter.pay('sale', second);
  expect(till.told).toMatchObject([{ kind: 'saved', changed: 'payment' }]);
});

test('a question that is answered once its sale is paid sells nothing, and leads to the receipt', async () => {
  const { open, posts } = phone({}, { replies: [{ status: 1, pjid: 77, faktur: 'PJ-0077' }] });
  const till = open();
  await till.counter.pay('sale', paying(100, '01'));
  await till.counter.pay('sale', paying(till.screen.start, '02', { sale: { ...payment().sale, cart: [] } }));
  expect(posts.length).toBe(1);
  expect(till.told).toMatchObject([{ faktur: 'PJ-0077' }, { faktur: 'PJ-0077' }]);
});

test('a payment that the phone has no room for is not sent, and the cashier hears it', async () => {
  const { open, posts, world: made } = phone({});
  const till = open();
  fillUp(made);
  await till.counter.pay('sale', paying(100, '01'));
  expect(posts).toEqual([]);
  expect([till.told, till.screen.cart]).toMatchObject([[{ kind: 'failed', earlier: false }], cart]);
});

test('on a phone without room a code can be taken back, and its cart be emptied', async () => {
  const { open, world: made } = phone({ 1: [waiting] });
  const till = open('1', 100, []);
  fillUp(made);
  expect(await till.counter.takeBack(code)).toEqual({ kind: 'cancelled' });
  expect(till.screen).toMatchObject({ start: 1, cart: waiting.payment.sale.cart });
  await till.counter.giveUpSale();
  expect(till.screen.cart).toEqual([]);
});

describe('once the code of a sale is paid, its cart stays away', () => {
  const coded: Kept = { ...waiting, unwanted: true };
  const cash = paying(1, '02');

  test('when its payment in cash is refused after a restart', async () => {
    const { open } = phone(
      { 1: [coded, { kind: 'sale', payment: cash, request: request(cash) }] },
      { replies: [{ status: 0, message: 'Stok habis' }] },
    );
    await open('1', 100, []).counter.paid(code);
    const till = open('1', 100, []);
    await till.counter.goOn();
    await till.counter.bringBack();
    expect([till.told, till.screen.cart]).toEqual([[], []]);
  });

  test('when its payment in cash is refused at that moment, which nobody reads', async () => {
    const answers = { replies: [{ status: 0, message: 'Stok habis' }], cancelled: { kind: 'unknown' as const } };
    const { open, world: made } = phone({ 1: [coded] }, answers);
    const till = open('1', 1);
    const write = made.kept;
    made.kept = async (user, change) => {
      const written = await write(user, change);
      if (written.some(({ back }) => back)) {
        made.kept = write;
        await till.counter.paid(code);
      }
      return written;
    };
    await till.counter.pay('sale', cash);
    expect([till.told.map(({ kind }) => kind), till.screen.cart]).toEqual([['paid'], []]);
  });

  test('when that turns out while the cart is about to return after a restart', async () => {
    const paid = { kind: 'refused' as const, message: 'Sudah dibayar', paid: true };
    const { open } = phone({ 1: [coded, { kind: 'sale', payment: cash, back: 'Stok habis' }] }, { cancelled: paid });
    const till = open('1', 100, []);
    await till.counter.goOn();
    await till.counter.bringBack();
    expect([till.told, till.screen.cart]).toEqual([[], []]);
  });

  test('when it was about to return', async () => {
    const { open, lists, world: made } = phone({ 1: [coded, { kind: 'sale', payment: cash, back: 'Stok habis' }] });
    const till = open('1', 100, []);
    jest.spyOn(made, 'kept').mockImplementationOnce(async () => {
      const read = lists[1]!;
      await till.counter.paid(code);
      return read;
    });
    await till.counter.bringBack();
    expect([till.told.map(({ kind }) => kind), till.screen.cart]).toEqual([['paid'], []]);
  });
});

test("a cart that was emptied while its code waited doesn't return when the code is taken back", async () => {
  const { open } = phone({ 1: [waiting] });
  const till = open('1', 1);
  await till.counter.giveUpSale();
  await till.counter.takeBack(code);
  await till.counter.bringBack();
  expect(till.screen.cart).toEqual([]);
});

test('nor does one that was emptied while a first try to take its code back was under way: the till was opened again', async () => {
  const { open } = phone({ 1: [waiting] }, { cancelled: { kind: 'unknown' } });
  const till = open('1', 100, []);
  let end = (_: Cancelled) => {};
  till.codes.cancelQris.mockReturnValueOnce(new Promise((done) => (end = done)));
  const first = till.counter.takeBack(code);
  await till.counter.takeBack(code);
  expect(till.screen.start).toBe(1);
  await till.counter.giveUpSale();
  end({ kind: 'unknown' });
  await first;
  expect(till.screen.cart).toEqual([]);
});

describe('what another user of this phone has left', () => {
  const [cash, refused, paid, ranOut] = ['01', '02', '03', '04'].map((ts) => paying(Number(ts), ts, { identitas: siti }));
  const saved = { pjid: 77, faktur: 'PJ-0077' };
  const left: Kept[] = [
    { kind: 'sale', payment: cash!, request: request(cash!) },
    { kind: 'sale', payment: refused!, back: 'Stok habis' },
    { kind: 'qris', payment: paid!, saved, code },
    { kind: 'qris', payment: ranOut!, saved, code: { ...code, ReferenceId: 'qr-2' } },
  ];

  test('is named when it may be saved or paid, once a day and not each time that the till opens', async () => {
    const { open, world: made } = phone({ 2: left });
    const till = open();
    const news = { kind: 'elsewhere', payments: [{ ts: cash!.ts }, { ts: paid!.ts }] };
    for (let times = 0; times < 2; times++) await till.counter.goOn();
    expect(till.told).toMatchObject([news]);
    const tomorrow = new Date(made.now().getTime() + 24 * 3_600_000);
    made.now = () => tomorrow;
    await till.counter.goOn();
    expect(till.told).toMatchObject([news, news]);
  });

  test('goes out no more, and can be paid by no code, once somebody has looked it up whose phone she has left', async () => {
    const { open, lists, posts, world: made } = phone({ 2: [...left] });
    made.hasAccount = async () => false;
    const before = open();
    await before.counter.goOn();
    expect([before.told, lists[2]]).toEqual([[], left]);
    const till = open();
    till.isChecked.mockResolvedValue(true);
    await till.counter.goOn();
    expect(till.isChecked).toHaveBeenLastCalledWith([cash, paid]);
    expect(till.codes.cancelQris).toHaveBeenCalledWith(expect.objectContaining(code));
    await open('2', 100, []).counter.goOn();
    expect([posts, lists[2]]).toEqual([[], [left[1], left[3]]]);
  });

  test('returns to its user once its code was taken back here', async () => {
    const { open, lists } = phone({ 2: [left[2]!] });
    await open().counter.takeBack(code);
    expect(lists[2]).toEqual([{ kind: 'qris', payment: paid, back: 'Kode QRIS dibatalkan.' }]);
    const hers = open('2', 100, []);
    await hers.counter.bringBack();
    expect(hers.screen.start).toBe(paid!.start);
  });
});

/*
 * Takes one online order from draft to an open complaint in a single office and checks takings,
 * list row, status and stock on the way. The stages build on each other: the order dates from
 * yesterday, is handed over today, and is then sent back twice.
 */
import { homeFigures } from '@backoffice/dashboards/sales';
import { Office } from '@backoffice/server/office';
import { plus, stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { orderOf, type Step, take } from './orders';
import { rowOf } from './views';

const office = new Office({ quiet: true });
const line = { obatid: 1, sodid: 10, qty: 2, base: 2, price: 5000, total: 10_000 };

test('an order of yesterday is sold once it is handed over; goods that come back twice leave its complaint open', () => {
  office.reset('2026-12-21');
  const { world } = office;
  const books = booksAt(world, '101');
  const sold = () => homeFigures(books, 1, world.today).penjualanPasro.map(({ grandtotal }) => grandtotal);
  const go = (...steps: Step[]) => steps.map((step) => take(office, '101', 'PSR-1', step).status);
  const before = sold();

  const at = `${plus(world.today, -1)} 20:00:00`;
  const order = {
    kind: 'sale',
    state: 'draft',
    channel: 'online',
    no: 'PSR-1',
    status: 7,
    at,
    uid: 1,
    lines: [line],
    total: 10_000,
  } as const;
  const { id } = post(books, order);
  expect(go('accept', 'ready to be collected', 'collected')).toEqual([1, 1, 1]);
  // The 10,000 falls on the last of the seven days, today, because handing over posts the sale
  // with the current time.
  expect(sold().map((total, day) => total - before[day]!)).toEqual([0, 0, 0, 0, 0, 0, 10_000]);
  expect(rowOf(world, '101', books, orderOf(books, 'PSR-1')).pjtanggal).toBe(at);

  expect(go('complain', 'accept complaint', 'send back')).toEqual([1, 1, 1]);
  // One of the two units comes back here. Closing the complaint would return the whole line as
  // well, 1 + 2 = 3 of 2 sold, so it is refused and status 33 stays.
  post(books, { ...order, kind: 'sale-return', state: 'booked', at: world.now, of: id, total: 0, lines: [{ ...line, base: 1 }] });
  expect(go('close complaint')).toEqual([0]);
  expect([orderOf(books, 'PSR-1').status, stockOf(books, 1, 1)]).toEqual([33, 299]);
});

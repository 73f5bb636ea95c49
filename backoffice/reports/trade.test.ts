import { financeFigures } from '@backoffice/dashboards/finance';
import { World } from '@backoffice/server/world';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { billsOf } from './trade';

test('a customer whose goods came back without money owes nothing, and is no supplier to be paid', () => {
  const world = new World('2026-12-21');
  const { now: at, today } = world;
  const books = booksAt(world, '101');
  const debts = () => financeFigures(books, 1, today, Array<string>(9).fill('true'), []).data.dataHutang!.at(-1)!.y;
  const before = debts();
  const line = { obatid: 3, sodid: 30, qty: 1, base: 1, price: 5000, total: 5000 };
  const paper = { state: 'booked', at, uid: 1, lines: [line], total: 5000 } as const;
  const sale = post(books, { ...paper, kind: 'sale', no: 'PJ', due: today }, [{ akid: 1, amount: 5000, method: 'tunai' }]);
  post(books, { ...paper, kind: 'sale-return', no: 'RJ', of: sale.id });
  const bills = billsOf(books, 'sale', { affid: '101', tanggalawal: today, tanggalakhir: today }, today);
  expect(bills.find((bill) => bill.paper === sale)).toMatchObject({ paid: 5000, open: 0 });
  expect(debts()).toBe(before);
});

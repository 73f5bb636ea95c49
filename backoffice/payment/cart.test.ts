import { World } from '@backoffice/server/world';
import { stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post, Refused } from '@backoffice/world/writer';
import { line, mixture, prescription } from '#/sale/cart/fixtures';
import { groupHeadTotals } from '#/sale/cart/groups';
import { prepareCart } from '#/sale/cart/prepareCart';
import { saleTotals } from '#/sale/cart/totals';

import { goodsOf, type SentLine, subtotalOf } from './cart';

const fees = { tuslah: 500, embalaser: 500 };

test('groups cost the server what they cost the customer; a first part of a unit empties the shelf', () => {
  const alone = mixture([], { pjjumlah: '3' });
  const parts = [line({ obatid: 1 }, 2, { head: alone, ...fees }), line({ obatid: 2, hrgid: 58 }, 1, { head: alone, ...fees })];
  const head = prescription([alone]);
  const inside = mixture([alone, head], { pjjumlah: '2' }, head);
  const cart = groupHeadTotals([
    alone,
    ...parts,
    head,
    line({ obatid: 3 }, 1, { head, ...fees }),
    inside,
    line({ obatid: 4 }, 1, { head: inside, ...fees }),
    line({ obatid: 5, sodhasilkonversi: 720 }, 0.42),
  ]);
  const sent = prepareCart(cart) as SentLine[];
  expect(subtotalOf(sent)).toBeCloseTo(saleTotals(cart, {}).subtotal, 0);

  const books = booksAt(new World('2026-12-21'), '101');
  const left = () => [1, 2, 3, 4, 5].map((obatid) => stockOf(books, obatid, 1));
  const sell = () =>
    post(books, { kind: 'sale', state: 'held', no: 'PJ1', at: '2026-12-21 10:00:00', uid: 1, total: 0, lines: goodsOf(books, 1, sent) });
  const held = sell();
  expect(left()).toEqual([294, 297, 299, 298, 0]);
  expect(sell).toThrow(Refused);
  post(books, { ...held, state: 'void' });
  expect(left()).toEqual([300, 300, 300, 300, 300]);
});

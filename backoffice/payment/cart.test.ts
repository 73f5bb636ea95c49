import { World } from '@backoffice/server/world';
import { stockOf } from '@backoffice/world/items';
import { line, mixture, prescription } from '#/sale/fixtures';
import { groupHeadTotals } from '#/sale/groups';
import { prepareCart } from '#/sale/prepareCart';
import { saleTotals } from '#/sale/totals';

import { putBack, type SentLine, subtotalOf, takeCart } from './cart';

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

  const world = new World();
  const left = () => [1, 2, 3, 4, 5].map((obatid) => stockOf(world, '101', 1, obatid));
  const taken = takeCart(world, '101', 1, sent);
  expect(left()).toEqual([294, 297, 299, 298, 0]);
  expect(takeCart(world, '101', 1, sent)).toBe('Paracetamol');
  putBack(world, '101', 1, taken as never);
  expect(left()).toEqual([300, 300, 300, 300, 300]);
});

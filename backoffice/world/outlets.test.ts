import branches from '@backoffice/branches/feature';
import type { GraphCall } from '@backoffice/server/contract';
import { World } from '@backoffice/server/world';

import { cash, papersOf } from './facts';
import { booksAt, booksOf } from './outlets';
import { users } from './people';
import { post } from './writer';

test('an owner sees the branch, nobody else does; each private doctor has patients of his own; a test sets the day', () => {
  const world = new World('2026-12-01');
  const user = (name: string) => users(world).find(({ username }) => username === name)!;
  const offered = branches.Mutation.listCabang({ a: '101', device: 'kora' }, { world } as GraphCall).data!;
  expect(offered.map(({ appidcabang }) => booksOf(world, user('budi'), appidcabang).items.size > 0)).toEqual([true, true]);
  const branch = booksOf(world, user('budi'), '111');
  expect(branch).not.toBe(booksOf(world, user('budi')));
  expect(() => booksOf(world, user('rina'), '111')).toThrow('neither');
  expect(() => booksOf(world, user('budi'), '102')).toThrow('neither');
  const [ratna, andi] = [booksOf(world, user('drratna')), booksOf(world, user('drandi'))];
  ratna.customers.delete(1);
  expect(andi.customers.has(1)).toBe(true);
  expect(papersOf(branch, ['sale']).at(-1)!.at).toMatch(/^2026-12-01/);

  const at = world.now;
  post(branch, { kind: 'income', state: 'booked', no: 'X', at, uid: 1, lines: [], total: 5 }, [{ akid: 1, amount: 5, method: 'tunai' }]);
  const other = booksOf(new World('2026-12-01'), user('budi'), '111');
  expect(cash(branch).get(1)! - cash(other).get(1)!).toBe(5);
});

test('what an outlet has bought from the wholesaler stands in the books of both', () => {
  const world = new World('2026-12-21');
  const seller = booksAt(world, '103');
  for (const affid of ['101', '111', '102']) {
    const buyer = booksAt(world, affid);
    const sold = papersOf(seller, ['sale']).filter(({ party = 0 }) => seller.customers.get(party)?.affid === affid);
    const bought = papersOf(buyer, ['purchase']).filter(({ party = 0 }) => buyer.suppliers.get(party)?.affid === '103');
    expect(sold.map(({ no }) => no)).toEqual(bought.map(({ no }) => no));
  }
});

import type { World } from '@backoffice/server/world';

import { cash } from './facts';
import { booksAt } from './outlets';
import { post } from './writer';

/** Other business leaves so much in one of the pharmacy's accounts. Tests begin with it. */
export function setBalance(world: World, akid: number, amount: number): void {
  const books = booksAt(world, '101');
  const due = amount - cash(books).get(akid)!;
  const total = Math.abs(due);
  const kind = due > 0 ? 'income' : 'expense';
  const paper = { kind, state: 'booked', no: `SET-${akid}`, at: world.now, uid: 1, lines: [], account: 'Lain', total } as const;
  if (due) post(books, paper, [{ akid, amount: total, method: 'transfer' }]);
}

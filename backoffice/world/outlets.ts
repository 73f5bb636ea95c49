import { BadRequest } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';

import type { Books } from './books';
import { items } from './items';
import { tenants, type User } from './people';
import { booksOn, type Outlet, outlets } from './seeds';

const kinds: Record<string, Outlet> = {
  101: outlets.pharmacy,
  111: outlets.branch,
  102: outlets.clinic,
  103: outlets.wholesaler,
  dk13: outlets.doctor,
};
/** Branches by their head office. */
const branches: Record<string, string[]> = { 101: ['111'] };

const all = part<Map<string, Books>>(() => new Map());

/** The books of the caller's own outlet, or of one of its branches. Private doctors share a tenant, not their patients. */
export function booksOf(world: World, { id, tenant }: User, affid = tenant.affid): Books {
  if (affid !== tenant.affid && !branches[tenant.affid]?.includes(affid))
    throw new BadRequest(`tenant "${affid}" is neither the one that is signed in nor its branch`);
  const key = tenant === tenants(world).doctor ? `${affid}/${id}` : affid;
  const books = all(world).get(key) ?? booksOn(world.today, key, kinds[affid]!, items(world));
  all(world).set(key, books);
  return books;
}

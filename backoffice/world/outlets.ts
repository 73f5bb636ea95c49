import { BadRequest } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';

import type { Books } from './books';
import { items } from './items';
import { tenants, type User } from './people';
import { outlets } from './seeds/outlets';
import { booksOn } from './seeds/year';

const all = part<Map<string, Books>>(() => new Map());

/** The books of the caller's own outlet, or of one of its branches. Private doctors share a tenant, not their patients. */
export function booksOf(world: World, { id, tenant }: User, affid = tenant.affid): Books {
  const [kind, outlet] =
    Object.entries(tenants(world)).find(([, one]) => one.affid === affid && [one.affid, one.head].includes(tenant.affid)) ?? [];
  if (!outlet) throw new BadRequest(`tenant "${affid}" is neither the one that is signed in nor its branch`);
  const key = kind === 'doctor' ? `${affid}/${id}` : affid;
  const books = all(world).get(key) ?? booksOn(world.today, key, outlets[kind as keyof typeof outlets], items(world));
  all(world).set(key, books);
  return books;
}

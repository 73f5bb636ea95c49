import { BadRequest } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';

import type { Books } from './books';
import { catalogue } from './catalogue';
import { type Tenant, tenants, type User } from './people';
import { type Outlet, outlets } from './seeds/outlets';
import { booksOn } from './seeds/year';

const all = part<Map<string, Books>>(() => new Map());

function open(world: World, key: string, outlet: Outlet): Books {
  const books = all(world).get(key) ?? booksOn(world.today, key, outlet, catalogue());
  all(world).set(key, books);
  return books;
}

/** The outlets that a head office has beside itself. */
export const branchesOf = (world: World, affid: string): Tenant[] => Object.values(tenants(world)).filter(({ head }) => head === affid);

/** The books of an outlet, for requests that name no user. */
export function booksAt(world: World, affid: string): Books {
  const [kind] = Object.entries(tenants(world)).find(([name, one]) => one.affid === affid && name !== 'doctor') ?? [];
  if (!kind) throw new BadRequest(`no outlet "${affid}"`);
  return open(world, affid, outlets[kind as keyof typeof outlets]);
}

/** The books of the caller's own outlet, or of one of its branches. Private doctors share a tenant, not their patients. */
export function booksOf(world: World, { id, tenant }: Pick<User, 'id' | 'tenant'>, affid = tenant.affid): Books {
  const { doctor, ...others } = tenants(world);
  if (affid !== tenant.affid && !Object.values(others).some((one) => one.affid === affid && one.head === tenant.affid))
    throw new BadRequest(`tenant "${affid}" is neither the one that is signed in nor its branch`);
  if (affid !== doctor.affid) return booksAt(world, affid);
  return open(world, `${affid}/${id}`, { ...outlets.doctor, owner: Number(id), cashiers: [Number(id)] });
}

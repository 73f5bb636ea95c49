import type { ApolloClient } from '@apollo/client';

import { cachedLookup } from '#/core/cloud/jsonCache';
import type { Id, Numeric } from '#/core/server/answer';
import { waitFor } from '#/core/server/graphClient';
import { graphql } from '#/core/server/graphql';

const qGudang = graphql(`
  query ($input: reqUtils!) {
    UtilStokOpnameLoadGudang(inputUtils: $input) {
      gudid
      gudnama
      guddefault
    }
  }
`);

export type Warehouse = { gudid: Id; gudnama: string; guddefault?: Numeric | null };

type Tenant = { affid: string; reg: string };

type Rows = { gudid: number | null; gudnama: string | null; guddefault: number | null } | null;

async function askWarehouses(client: ApolloClient, input: Tenant): Promise<Rows[] | null | undefined> {
  // the till waits for it
  const { data } = await client.query({ query: qGudang, variables: { input }, context: waitFor(20_000), fetchPolicy: 'no-cache' });
  return data?.UtilStokOpnameLoadGudang;
}

type Options = {
  ask?: (input: Tenant) => Promise<Rows[] | null | undefined>;
  /** Warehouses that are there: a cache without them is old. */
  known?: Pick<Warehouse, 'gudid'>[];
};

/** The warehouses of any tenant, from its cache, else from the server. Rejects when they can't be had. */
export async function loadWarehouses(
  client: ApolloClient,
  tenant: Tenant,
  { ask = (input) => askWarehouses(client, input), known = [] }: Options = {},
): Promise<Warehouse[]> {
  const { UtilStokOpnameLoadGudang: rows } = await cachedLookup<{ UtilStokOpnameLoadGudang: Warehouse[] }>({
    tenant: tenant.affid,
    name: 'ListGudang',
    usable: ({ UtilStokOpnameLoadGudang: listed }) =>
      Boolean(listed?.length) && known.every(({ gudid }) => listed.some((one) => String(one.gudid) === String(gudid))),
    fetch: async () => {
      const found = await ask(tenant);
      if (!found) throw new Error('no warehouses in the answer');
      return { UtilStokOpnameLoadGudang: found as Warehouse[] };
    },
  });
  return rows;
}

/** The one that the tenant has marked, else the first. */
export const defaultWarehouse = <W extends Pick<Warehouse, 'guddefault'>>(rows: W[]): W | undefined =>
  rows.find(({ guddefault }) => Number(guddefault) === 1) ?? rows[0];

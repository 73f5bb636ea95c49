import type { ApolloClient } from '@apollo/client';

import { cachedLookup, uploadJSONS3 } from '#/core/cloud/jsonCache';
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

const name = 'ListGudang';

async function askWarehouses(client: ApolloClient, input: Tenant): Promise<Rows[] | null | undefined> {
  // the till waits for it
  const { data } = await client.query({ query: qGudang, variables: { input }, context: waitFor(20_000), fetchPolicy: 'no-cache' });
  return data?.UtilStokOpnameLoadGudang;
}

/** The warehouses of any tenant, from its cache, else from the server. Rejects when they can't be had. */
export async function loadWarehouses(
  client: ApolloClient,
  tenant: Tenant,
  ask = (input: Tenant) => askWarehouses(client, input),
): Promise<Warehouse[]> {
  const { UtilStokOpnameLoadGudang: rows } = await cachedLookup<{ UtilStokOpnameLoadGudang: Warehouse[] }>({
    tenant: tenant.affid,
    name,
    usable: (file) => Boolean(file.UtilStokOpnameLoadGudang?.length),
    fetch: async () => {
      const found = await ask(tenant);
      if (!found) throw new Error('no warehouses in the answer');
      return { UtilStokOpnameLoadGudang: found as Warehouse[] };
    },
  });
  return rows;
}

/** A warehouse may have come: till, counts and reports read the list from the cache. */
export async function renewWarehouses(client: ApolloClient, tenant: Tenant): Promise<void> {
  const UtilStokOpnameLoadGudang = await askWarehouses(client, tenant);
  if (UtilStokOpnameLoadGudang?.length) await uploadJSONS3({ affid: tenant.affid, name, data: { UtilStokOpnameLoadGudang } });
}

/** The one that the tenant has marked, else the first. */
export const defaultWarehouse = <W extends Pick<Warehouse, 'guddefault'>>(rows: W[]): W | undefined =>
  rows.find(({ guddefault }) => Number(guddefault) === 1) ?? rows[0];

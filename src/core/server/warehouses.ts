import type { ApolloClient } from '@apollo/client';

import { cachedLookup } from '#/core/cloud/jsonCache';
import type { Id, Numeric } from '#/core/server/answer';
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

/** The warehouses of any tenant, from its cache, else from the server. Rejects when they can't be had. */
export async function loadWarehouses(client: ApolloClient, { affid, reg }: { affid: string; reg: string }): Promise<Warehouse[]> {
  const { UtilStokOpnameLoadGudang: rows } = await cachedLookup<{ UtilStokOpnameLoadGudang: Warehouse[] }>({
    tenant: affid,
    name: 'ListGudang',
    usable: (file) => Boolean(file.UtilStokOpnameLoadGudang?.length),
    fetch: async () => {
      const { data } = await client.query({ query: qGudang, variables: { input: { affid, reg } }, fetchPolicy: 'no-cache' });
      if (!data?.UtilStokOpnameLoadGudang) throw new Error('no warehouses in the answer');
      return { UtilStokOpnameLoadGudang: data.UtilStokOpnameLoadGudang as Warehouse[] };
    },
  });
  return rows;
}

/** The one that the tenant has marked, else the first. */
export const defaultWarehouse = <W extends Pick<Warehouse, 'guddefault'>>(rows: W[]): W | undefined =>
  rows.find(({ guddefault }) => Number(guddefault) === 1) ?? rows[0];

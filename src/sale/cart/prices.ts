import type { ApolloClient } from '@apollo/client';

import { waitFor } from '#/core/server/graphClient';
import { readSession } from '#/core/session/session';
import { detailRacikan, mSellingInfoThirdParty, ubahHarga } from '#/sale/documents';
import type { CustomFeature, Id, PricedItem } from '#/sale/types';

type Asked = { client: ApolloClient; gudid: Id; listCustom: readonly CustomFeature[] };

/** What every price question says of the one who asks: the tenant, its features, its warehouse (the first when none is chosen). */
export async function priceInput({ gudid, listCustom }: Omit<Asked, 'client'>) {
  const { appid: affid, reg, kl_id } = await readSession('appid', 'reg', 'kl_id');
  return {
    affid,
    reg,
    klid: parseInt(kl_id),
    gudid: gudid || 1,
    listCustom: listCustom.map(({ cst_id }) => ({ cst_id: parseInt(String(cst_id)) })),
  };
}

/** The item in another of its units; nothing when it isn't sold in it, false when that can't be found out. */
export async function getHargaSatuan({
  client,
  obatid,
  sodid,
  ...asked
}: Asked & { obatid: Id | null; sodid: Id | null }): Promise<PricedItem | undefined | false> {
  if (obatid === null) return undefined;
  try {
    const input = { ...(await priceInput(asked)), obatid, sodid };
    const { data } = await client.mutate({ mutation: ubahHarga, variables: { input }, context: waitFor(20_000), fetchPolicy: 'no-cache' });
    const found = data?.TransUbahHargabatchV2?.obat;
    return found ? (found[0] ?? undefined) : false;
  } catch (error) {
    console.log('unit price:', (error as Error).message);
    return false;
  }
}

/** What a mixture template is made of, each with its quantity (`jumlah`) and price level (`orharga`); false when that can't be found out. */
export async function getDetailRacikan({ client, obatid, ...asked }: Asked & { obatid: Id }) {
  try {
    const input = { ...(await priceInput(asked)), obatid: parseInt(String(obatid)) };
    const { data } = await client.query({ query: detailRacikan, variables: { input }, fetchPolicy: 'no-cache' });
    return (data?.TransRacikanDetail?.obat ?? []).filter((item) => item !== null);
  } catch (error) {
    console.log('mixture template:', (error as Error).message);
    return false;
  }
}

/** Whether the tenant is to be told of selling on outside platforms, and with what words; false when that can't be found out. */
export async function SellingInfoThirdParty({ client }: Pick<Asked, 'client'>) {
  try {
    const { appid: affid, reg, kl_id: klid } = await readSession('appid', 'reg', 'kl_id');
    // the till waits for this answer: without one it opens all the same
    const context = { fetchOptions: { signal: AbortSignal.timeout(10_000) } };
    const input = { affid, reg, klid };
    const { data } = await client.mutate({ mutation: mSellingInfoThirdParty, variables: { input }, context, fetchPolicy: 'no-cache' });
    return data?.mSellingInfoThirdParty ?? false;
  } catch {
    return false;
  }
}

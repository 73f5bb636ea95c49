import type { ApolloClient } from '@apollo/client';

import { cachedLookup } from '#/core/cloud/jsonCache';
import { graphql } from '#/core/server/graphql';
import { joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { BASE_API_DOKTER } from '#/core/stage/config';

export const qCustomAll = graphql(`
  query CustomAll($inputMenu: reqMenu) {
    customAll(inputMenu: $inputMenu) {
      items {
        cst_id
      }
    }
  }
`);

/** A switch of the tenant's, known by its number. */
export type CustomFeature = { cst_id: number | string | null };

/** From the tenant's cache, else from the server. Rejects when neither gives a list. */
async function load(client: ApolloClient, affid: string, kl_id: string | number): Promise<CustomFeature[]> {
  const { items } = await cachedLookup<{ items: CustomFeature[] }>({
    tenant: affid,
    name: 'dataCustom',
    usable: (file) => Array.isArray(file.items),
    fetch: async () => {
      const { data } = await client.query({
        query: qCustomAll,
        variables: { inputMenu: { kl_id: String(kl_id) } },
        fetchPolicy: 'no-cache',
      });
      const found = data?.customAll?.items;
      if (!found) throw new Error('no custom features in the answer');
      return { items: found.filter((item) => item !== null) };
    },
  });
  return items;
}

export const hasFeature = (features: CustomFeature[], number: number | string): boolean =>
  features.some(({ cst_id }) => Number(cst_id) === Number(number));

/** The signed-in tenant's custom features; none when they can't be had. */
export async function getDataCustom({ client }: { client: ApolloClient }): Promise<CustomFeature[]> {
  try {
    const { appid, kl_id } = await readSession('appid', 'kl_id');
    return await load(client, appid, kl_id);
  } catch (error) {
    console.log('custom features:', (error as Error).message);
    return [];
  }
}

/** Whether a tenant has a custom feature; nothing when that can't be found out. */
export const getCustom = (
  client: ApolloClient,
  kl_id: string | number,
  affid: string,
  number: number | string,
): Promise<boolean | undefined> =>
  load(client, affid, kl_id).then(
    (features) => hasFeature(features, number),
    () => undefined,
  );

/** Whether a private doctor has a custom feature; not when that can't be found out. */
export async function cekCustom(uid: string | number, number: number | string): Promise<boolean> {
  const url = joinUrl(BASE_API_DOKTER(), 'backend-data-registrasi/get-custom');
  const answer = await postForm<{ data?: Record<string, unknown> | null }>(url, { uid }, { done: 'any' });
  if (answer.kind === 'done') return Boolean(answer.data?.data?.[number]);
  console.log('Terjadi Kesalahan saat Cek Custom BPJS PCare');
  return false;
}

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

/** The switches of a tenant that the app knows, by what they do; `pcare` is a private doctor's. */
export const customFeature = {
  /** Dental records. */
  dentalRecords: 75,
  /** The outlet numbers its patients' records itself. */
  ownRecordNumbers: 76,
  /** Stock is kept by batch. */
  batches: 82,
  /** A sale's total is rounded up to a multiple of 100. */
  roundsUp: 109,
  /** A stock count starts at "0.00", not empty. */
  countsFromZero: 118,
  /** Visits are also registered with BPJS PCare. */
  pcare: 121,
  /** Nobody marks an order as picked up by hand. */
  noPickupByHand: 123,
  /** Sales are saved at an address of their own. */
  savesApart: 128,
};
export type FeatureName = keyof typeof customFeature;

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

export const hasFeature = (features: CustomFeature[], name: FeatureName): boolean =>
  features.some(({ cst_id }) => Number(cst_id) === customFeature[name]);

/** The signed-in tenant's custom features. Rejects when they can't be had. */
export async function loadFeatures({ client }: { client: ApolloClient }): Promise<CustomFeature[]> {
  const { appid, kl_id } = await readSession('appid', 'kl_id');
  return load(client, appid, kl_id);
}

/** The same; none when they can't be had. */
export async function getDataCustom({ client }: { client: ApolloClient }): Promise<CustomFeature[]> {
  try {
    return await loadFeatures({ client });
  } catch (error) {
    console.log('custom features:', (error as Error).message);
    return [];
  }
}

/** Whether a tenant has a custom feature; nothing when that can't be found out. */
export const getCustom = (client: ApolloClient, kl_id: string | number, affid: string, name: FeatureName): Promise<boolean | undefined> =>
  load(client, affid, kl_id).then(
    (features) => hasFeature(features, name),
    () => undefined,
  );

/** Whether a private doctor has a custom feature; not when that can't be found out. */
export async function cekCustom(uid: string | number, name: FeatureName): Promise<boolean> {
  const url = joinUrl(BASE_API_DOKTER(), 'backend-data-registrasi/get-custom');
  const answer = await postForm<{ data?: Record<string, unknown> | null }>(url, { uid }, { done: 'any' });
  if (answer.kind === 'done') return Boolean(answer.data?.data?.[customFeature[name]]);
  console.log('Terjadi Kesalahan saat Cek Custom BPJS PCare');
  return false;
}

import type { ApolloClient } from '@apollo/client';

import { cachedLookup } from '#/core/cloud/jsonCache';
import { empty } from '#/core/format/text';
import { type CustomFeature, customFeature, type FeatureName, hasFeature } from '#/core/server/featureNames';
import { waitFor } from '#/core/server/graphClient';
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
        context: waitFor(20_000),
        fetchPolicy: 'no-cache',
      });
      const found = data?.customAll?.items;
      if (!found) throw new Error('no custom features in the answer');
      return { items: found.filter((item) => item !== null) };
    },
  });
  return items;
}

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

/** Whether a private doctor has a custom feature; nothing when that can't be found out. */
export async function cekCustom(uid: string | number, name: FeatureName): Promise<boolean | undefined> {
  const url = joinUrl(BASE_API_DOKTER(), 'backend-data-registrasi/get-custom');
  const answer = await postForm<{ data?: Record<string, unknown> | null }>(url, { uid }, { done: 'any' });
  const features = answer.kind === 'done' ? answer.data?.data : undefined;
  // half an answer says nothing, nor does a server that is busy
  if (features !== undefined) return !empty(features?.[customFeature[name]]);
  console.log('Terjadi Kesalahan saat Cek Custom BPJS PCare');
  return undefined;
}

import type { ApolloClient } from '@apollo/client';

import { cachedLookup, getJSONS3, uploadJSONS3 } from '#/core/cloud/jsonCache';
import { waitFor } from '#/core/server/graphClient';
import type { ResultOf } from '#/core/server/graphql';
import { joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { loadPengaturanxBank, qQrisCekAktif, satuanobat } from '#/sale/documents';
import type { Id, ItemUnit, MemberPromotion, SaleSettings } from '#/sale/types';

// What the tenant has set for its sales. Each is read from the tenant's cache, else from the server, and then cached.

/** The till waits for these answers: one that was lost in silence is asked for again the sooner. */
const timeout = 20_000;

type Client = { client: ApolloClient };
type Rows<T> = { items: T[] };

export type BankAccount = { akid: Id; aknama: string };

export const getStgAplikasi = ({ affid = '' } = {}) => getJSONS3<Rows<SaleSettings>>({ affid, name: 'pengaturanAplikasi' });
export const getListBank = ({ affid = '' } = {}) => getJSONS3<Rows<BankAccount>>({ affid, name: 'listBank' });

/** Fees, tax and bank accounts. They lie in two files, which are only good together. Rejects when they can't be had. */
export async function loadSettings({ client }: Client): Promise<{ stgApp?: SaleSettings; listBank: BankAccount[] }> {
  const { appid: affid, reg } = await readSession('appid', 'reg');
  const [settings, banks] = await Promise.all([getStgAplikasi({ affid }), getListBank({ affid })]);
  if (settings && banks && settings.items?.[0] && banks.items?.[0]) return { stgApp: settings.items[0], listBank: banks.items };

  const { data } = await client.query({
    query: loadPengaturanxBank,
    variables: { input: { affid, reg } },
    context: waitFor(timeout),
    fetchPolicy: 'no-cache',
  });
  // without a list the tax isn't 0, but unknown
  if (!data?.PengaturanxBank?.pengaturan) throw new Error('Terjadi Kesalahan saat get Data Pengaturan Aplikasi & Bank Data');
  const pengaturan = data.PengaturanxBank.pengaturan as SaleSettings[];
  const listBank = (data.PengaturanxBank.listbank ?? []) as BankAccount[];
  void uploadJSONS3({ affid, name: 'pengaturanAplikasi', data: { items: pengaturan } });
  void uploadJSONS3({ affid, name: 'listBank', data: { items: listBank } });
  return { stgApp: pengaturan[0], listBank };
}

/** Whether QRIS is on, and between which amounts. Rejects when that can't be found out. */
export async function loadQrisSettings({ client }: Client) {
  const { appid } = await readSession('appid');
  const { data } = await cachedLookup<{ data: ResultOf<typeof qQrisCekAktif> }>({
    tenant: appid,
    name: 'PenjualanMultiBatch/QrisLoadBiaya',
    usable: (file) => Boolean(file.data?.qrisLoadBiaya),
    fetch: async () => {
      const asked = { mutation: qQrisCekAktif, variables: { a: appid }, context: waitFor(timeout), fetchPolicy: 'no-cache' } as const;
      const answer = await client.mutate(asked);
      if (!answer.data?.qrisLoadBiaya) throw new Error('no QRIS settings in the answer');
      return { data: answer.data };
    },
  });
  const { stgqrisaktif, qrisMinBelanja, qrisMaxBelanja } = data.qrisLoadBiaya ?? {};
  return { stgqrisaktif: Number(stgqrisaktif), qrisMinBelanja: Number(qrisMinBelanja), qrisMaxBelanja: Number(qrisMaxBelanja) };
}

/** The units that an item is sold in; false when they can't be had, and then it can't be sold. */
export async function getSatuanDataS3({ client, obatid }: Client & { obatid: Id }): Promise<ItemUnit[] | false> {
  try {
    const { appid: affid, reg } = await readSession('appid', 'reg');
    const { data } = await cachedLookup<{ data?: ResultOf<typeof satuanobat> }>({
      tenant: affid,
      name: `TransSatuanObat/${obatid}`,
      usable: (file) => Boolean(file.data?.TransSatuanObat?.satuan?.[0]?.soid),
      fetch: () =>
        client.mutate({
          mutation: satuanobat,
          variables: { input: { affid, obatid, reg } },
          context: waitFor(timeout),
          fetchPolicy: 'no-cache',
        }),
      toFile: ({ data }) => ({ data }),
    });
    return (data?.TransSatuanObat?.satuan ?? []).filter((unit) => unit !== null);
  } catch {
    return false;
  }
}

/** The member promotions; none for a tenant that has set none. Rejects when they can't be had. */
export async function loadMembership(): Promise<Partial<MemberPromotion>> {
  const { appid, reg } = await readSession('appid', 'reg');
  return cachedLookup<Partial<MemberPromotion>>({
    tenant: appid,
    name: 'membership',
    // all of it goes out with each sale, which the server refuses with anything else in it
    usable: (file) => file.stgmemberdiskonstatus !== undefined,
    fetch: async () => {
      const url = joinUrl(branch.serverUrl, 'appenjualanobat-batch/get-stg-promo');
      const answer = await postForm<{ data?: Partial<MemberPromotion> | null } | string>(url, { a: appid, reg }, { done: 'any', timeout });
      if (answer.kind !== 'done' || !answer.data || typeof answer.data === 'string' || answer.data.data === undefined)
        throw new Error('no member promotions in the answer');
      return answer.data.data ?? {};
    },
  });
}

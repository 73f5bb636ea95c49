import type { ApolloClient } from '@apollo/client';

import { getRefKORA, set } from '#/core/cloud/realtime';
import { systemAlert } from '#/core/device/alert';
import { deleteFile, writeDocument } from '#/core/device/files';
import { uniqueId } from '#/core/device/info';
import { getItem, removeItem, setItem } from '#/core/device/keyValue';
import { catatLog } from '#/core/server/activityLog';
import { qCustomAll } from '#/core/server/customFeatures';
import { EventBusSync } from '#/core/server/eventBus';
import { joinUrl, postForm } from '#/core/server/post';
import { apiPemUpload } from '#/core/server/uploadJson';
import { BASE_API_PENJUALAN } from '#/core/stage/config';
import type { QrisWorld } from '#/payment/qris/createQris';
import type { Unfinished } from '#/payment/save/payment';
import type { Identitas } from '#/sale/identity';

const wait = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));

/** What only asks or logs may be given up after a while: the sale hasn't been sent yet. */
const within = <T>(promise: Promise<T>, ms = 60_000): Promise<T> =>
  Promise.race([promise, wait(ms).then(() => Promise.reject(new Error(`no answer within ${ms} ms`)))]);

/**
 * A server that is at its limit may take minutes to save a sale, and the same sale sent again only adds to its work. But a
 * connection that has died in silence must end, too.
 */
const untilAnswered = { headers: { timeout: '900000000' }, timeout: 180_000 };

const keptAt = ({ appid, uid }: Pick<Identitas, 'appid' | 'uid'>) => `penjualan_tertunda_${appid}_${uid}`;

const handedOut = new Set<string>();

/** The user's payment that was being saved when the app closed. It is given once; one of this run isn't left behind. */
export async function readUnfinished(user: Pick<Identitas, 'appid' | 'uid'>): Promise<Unfinished | undefined> {
  const text = await getItem(keptAt(user));
  const unfinished = text ? (JSON.parse(text) as Unfinished) : undefined;
  if (!unfinished || handedOut.has(unfinished.payment.ts)) return undefined;
  handedOut.add(unfinished.payment.ts);
  return unfinished;
}

export const phone = (client: ApolloClient): QrisWorld => ({
  now: () => new Date(),
  wait,
  features: async ({ kl_id }) => {
    const { data } = await within(client.query({ query: qCustomAll, variables: { inputMenu: { kl_id } }, fetchPolicy: 'no-cache' }));
    return (data?.customAll?.items ?? []).filter((item) => item !== null);
  },
  log: (entry) => within(catatLog(entry)),
  upload: async (name, text) => {
    let trouble: string | undefined;
    const filepath = await writeDocument(name, text);
    const file = { name: 'json_cart', filename: name, filepath, filetype: 'application/json' };
    const uploaded = await apiPemUpload(BASE_API_PENJUALAN(), [file], (message) => (trouble ??= message));
    if (uploaded) return undefined;
    // the next attempt writes a file of its own
    await deleteFile(filepath).catch(() => {});
    return trouble ?? '';
  },
  post: ({ path, fields }) => postForm(joinUrl(BASE_API_PENJUALAN(), path), fields, untilAnswered),
  sold: (products, { appid, reg }) => void EventBusSync({ products, appid, reg }),
  keep: ({ identitas, ts }, unfinished) => {
    handedOut.add(ts);
    return unfinished ? setItem(keptAt(identitas), JSON.stringify(unfinished)) : removeItem(keptAt(identitas));
  },
  tell: (message) => systemAlert('', message),
  writeNode: (appid, ReferenceId, node) => set(getRefKORA(`tra_penjualan/${appid}/${ReferenceId}`), node),
  deviceId: uniqueId,
});

import type { ApolloClient } from '@apollo/client';

import { getRefKORA, set } from '#/core/cloud/realtime';
import { cloudSignedIn } from '#/core/cloud/serviceAccount';
import { systemAlert } from '#/core/device/alert';
import { deleteFile, writeDocument } from '#/core/device/files';
import { uniqueId } from '#/core/device/info';
import { keysOf } from '#/core/device/keyValue';
import { isUnwritten, readNote, writeNote } from '#/core/device/notes';
import { catatLog } from '#/core/server/activityLog';
import { qCustomAll } from '#/core/server/customFeatures';
import { EventBusSync } from '#/core/server/eventBus';
import { inTime, wait } from '#/core/server/inTime';
import { joinUrl, postForm } from '#/core/server/post';
import { apiPemUpload } from '#/core/server/uploadJson';
import { userOf } from '#/core/session/accounts';
import type { Identitas } from '#/core/session/identity';
import { readAccounts, sessionCount } from '#/core/session/session';
import { BASE_API_PENJUALAN } from '#/core/stage/config';
import type { QrisWorld } from '#/payment/qris/createQris';
import type { Kept, World } from '#/payment/save/payment';

/** What only asks, logs or uploads may be given up after a while: the sale hasn't been sent yet. */
const patience = 60_000;

/**
 * A server that is at its limit may take minutes to save a sale, and the same sale sent again only adds to its work. But a
 * connection that has died in silence must end, too.
 */
const untilAnswered = { headers: { timeout: '900000000' }, timeout: 180_000 };

const listOf = 'pembayaran_';

let last: Promise<unknown> = Promise.resolve();

/** Reads and writes a user's payments, one change after the other. */
export const kept: World['kept'] = ({ appid, uid }, change, surely) => {
  const at = `${listOf}${appid}_${uid}`;
  const run = last.then(async () => {
    const before = (await readNote(at)) ?? '[]';
    const all = JSON.parse(before) as Kept[];
    const changed = change?.(all) ?? all;
    const text = JSON.stringify(changed);
    // a till has to open on a phone without room, too
    if (text !== before || isUnwritten(at)) await writeNote(at, changed.length ? text : null, surely);
    return changed;
  });
  last = run.catch(() => undefined);
  return run;
};

/** What became of them is asked for, and told, when their user is back. */
async function others({ appid, uid }: Pick<Identitas, 'appid' | 'uid'>): Promise<Kept[]> {
  const keys = (await keysOf(`${listOf}${appid}_`)).filter((key) => key !== `${listOf}${appid}_${uid}`);
  const lists = await Promise.all(keys.map(readNote));
  return lists.flatMap((text) => JSON.parse(text ?? '[]') as Kept[]);
}

const hasAccount: World['hasAccount'] = async ({ appid, uid }) =>
  (await readAccounts()).list.some((account) => userOf(account) === `${appid}/${uid}`);

/** Ends with the session: a payment that is under way then goes on when its user is back. */
function inSession<A extends unknown[], T>(step: (...args: A) => Promise<T>): (...args: A) => Promise<T> {
  const session = sessionCount();
  const check = () => {
    if (session !== sessionCount()) throw new Error('its user was signed out');
  };
  return async (...args) => {
    check();
    const result = await step(...args);
    check();
    return result;
  };
}

export const phone = (client: ApolloClient): Omit<QrisWorld, 'offerCancel'> => ({
  now: () => new Date(),
  wait: inSession(wait),
  features: inSession(async ({ kl_id }) => {
    const asked = client.query({ query: qCustomAll, variables: { inputMenu: { kl_id } }, fetchPolicy: 'no-cache' });
    const { data } = await inTime(asked, patience);
    return (data?.customAll?.items ?? []).filter((item) => item !== null);
  }),
  log: inSession((entry) => inTime(catatLog(entry), patience)),
  upload: inSession(async (name, text) => {
    let trouble: string | undefined;
    const filepath = await writeDocument(name, text);
    const file = { name: 'json_cart', filename: name, filepath, filetype: 'application/json' };
    const uploaded = await apiPemUpload(BASE_API_PENJUALAN(), [file], (message) => (trouble ??= message), patience);
    if (uploaded) return undefined;
    // the next attempt writes a file of its own
    await deleteFile(filepath).catch(() => {});
    return trouble ?? '';
  }),
  post: inSession(({ path, fields }) => postForm(joinUrl(BASE_API_PENJUALAN(), path), fields, untilAnswered)) as QrisWorld['post'],
  sold: (products, { appid, reg }) => void EventBusSync({ products, appid, reg }),
  kept: inSession(kept),
  others: inSession(others),
  hasAccount: inSession(hasAccount),
  later: (ms, run) => {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
  tell: (message) => systemAlert('', message),
  writeNode: inSession(async (appid, ReferenceId, node) => {
    await cloudSignedIn();
    await set(getRefKORA(`tra_penjualan/${appid}/${ReferenceId}`), node);
  }),
  deviceId: uniqueId,
});

import { equalTo, get, getRefKORA, orderByChild, query, update } from '#/core/cloud/realtime';
import { joinUrl, postForm } from '#/core/server/post';
import { isOutlet } from '#/core/session/outlet';
import { onSessionChanged, readSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import type { OrderRow } from '#/wholesaler/sides';

export const nodeOf = (popno: string) => getRefKORA(`messages/pbf/${popno}`);
export const messagesOf = (popno: string) => getRefKORA(`messages/pbf/${popno}/list`);

/** The messages about an order that a tenant hasn't seen; none while nobody can tell. */
async function unreadOf(popno: string, appid: string): Promise<string[]> {
  const unread = await get(query(messagesOf(popno), orderByChild('read'), equalTo(false))).catch(() => undefined);
  const messages = Object.entries((unread?.val() ?? {}) as Record<string, { appid?: string }>);
  return messages.flatMap(([id, message]) => (message.appid === appid ? id : []));
}

/** The orders whose chats were looked into. */
const known = new Set<string>();
onSessionChanged(() => known.clear());

export async function hasUnread(popno: string, appid: string): Promise<boolean> {
  known.add(popno);
  return (await unreadOf(popno, appid)).length > 0;
}

/** Notes what has come as read; says whether there was anything. */
export async function readNews(popno: string, appid: string): Promise<boolean> {
  const ids = await unreadOf(popno, appid);
  if (ids.length) update(messagesOf(popno), Object.fromEntries(ids.map((id) => [`${id}/read`, true]))).catch(() => undefined);
  return ids.length > 0;
}

/** Lowers one's own sign that a chat waits, unless that of another order does. */
export async function chatRead(order: OrderRow, appid: string, app_jenis: number): Promise<void> {
  const others = [...known].filter((popno) => popno !== order.popno);
  const waiting = await Promise.all(others.map((popno) => hasUnread(popno, appid)));
  if (!waiting.includes(true)) await updateNotifPbf(order, 0, app_jenis);
}

/**
 * Raises the sign on the other side that a chat waits, or lowers one's own. `app_jenis` is the kind of one's outlet: by the time that a
 * message goes out, another account may be signed in.
 */
export async function updateNotifPbf({ appid_pbf, appid_pel }: OrderRow, aktif: 0 | 1, app_jenis: number): Promise<void> {
  const { reg } = await readSession('reg');
  const wholesaler = isOutlet(app_jenis, 'wholesaler');
  // one is told in the database that it lies in
  const [a, database] = (aktif === 1) === wholesaler ? [appid_pel, wholesaler ? 'db' : reg] : [appid_pbf, 'dbpbf'];
  await postForm(joinUrl(branch.serverUrl7, 'notification/set-notif-chatpbf'), { a, reg: database, app_jenis, aktif }, { done: 'any' });
}

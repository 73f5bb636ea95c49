import { equalTo, get, getRefKORA, orderByChild, query } from '#/core/cloud/realtime';
import { joinUrl, postForm } from '#/core/server/post';
import { isOutlet } from '#/core/session/outlet';
import { readSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import type { OrderRow } from '#/wholesaler/sides';

export const nodeOf = (popno: string) => getRefKORA(`messages/pbf/${popno}`);
export const messagesOf = (popno: string) => getRefKORA(`messages/pbf/${popno}/list`);

/** Whether that tenant has messages about an order that it hasn't opened; no while nobody can tell. */
export async function hasUnread(popno: string, appid: string): Promise<boolean> {
  const unread = await get(query(messagesOf(popno), orderByChild('read'), equalTo(false))).catch(() => undefined);
  const messages = Object.values((unread?.val() ?? {}) as Record<string, { appid?: string }>);
  return messages.some((message) => message.appid === appid);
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

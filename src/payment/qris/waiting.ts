import { equalTo, get, getRefKORA, onValue, orderByChild, query, remove, watch } from '#/core/cloud/realtime';
import { uniqueId } from '#/core/device/info';
import { EventBusSync, LogGenerateTS } from '#/core/server/eventBus';
import { getJson, joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { BASE_API_PENJUALAN, getXenditConfig, outside } from '#/core/stage/config';
import { store } from '#/core/store/store';
import { snackSuccess } from '#/core/ui/toast';
import { openReceipt } from '#/payment/openReceipt';
import { type QrisCode, soldItems, waitingStatus } from '#/payment/qris/createQris';
import { saleStamp } from '#/sale/saleStamp';
import { penjualanReset } from '#/sale/state';
import type { CartLine, Id } from '#/sale/types';

// A code is watched by this module, not by a screen: a payment that arrives after its screen was left is finished all the same.

const watches = new Map<string, () => void>();
const listeners = new Set<(ReferenceId: string) => void>();

/** Runs when a code has been paid. Gives the end of it. */
export function onPaid(fn: (ReferenceId: string) => void): () => void {
  listeners.add(fn);
  return () => void listeners.delete(fn);
}

const nodeOf = (appid: string, ReferenceId: string) => getRefKORA(`tra_penjualan/${appid}/${ReferenceId}`);

/**
 * Waits for the payment of a code and finishes its sale, once. `cart` is what the code pays: it is emptied, unless it has
 * become the next customer's meanwhile.
 */
export async function watchPayment(code: QrisCode, cart?: readonly CartLine[]): Promise<void> {
  const { appid } = await readSession('appid');
  if (watches.has(code.ReferenceId)) return;
  let before: string | undefined;
  const stop = watch(
    onValue(nodeOf(appid, code.ReferenceId), (node) => {
      // removed by somebody else
      if (!node.exists()) return end(code.ReferenceId);
      const now = JSON.stringify(node.val());
      const changed = before === undefined ? node.child('status').val() !== waitingStatus(uniqueId()) : now !== before;
      before = now;
      if (changed) finish(code, appid, cart);
    }),
  );
  watches.set(code.ReferenceId, stop);
}

function end(ReferenceId: string): void {
  watches.get(ReferenceId)?.();
  watches.delete(ReferenceId);
}

function finish({ ReferenceId, pjid }: QrisCode, appid: string, cart?: readonly CartLine[]): void {
  end(ReferenceId);
  if (cart && store.getState().transaksipenjualanReducer.cart === cart) {
    store.dispatch(penjualanReset());
    void LogGenerateTS(saleStamp());
  }
  for (const tell of listeners) tell(ReferenceId);
  snackSuccess('Penjualan berhasil disimpan', { lasting: true });
  remove(nodeOf(appid, ReferenceId)).catch((error: Error) => console.log('QRIS node not removed:', error.message));
  if (cart) void EventBusSync({ products: soldItems(cart), appid });
  openReceipt(pjid);
}

/** The gateway's word on a code; only an active one can still be paid. Rejects when it can't be had. */
async function isActive(ReferenceId: string): Promise<boolean> {
  const headers = { Authorization: `Basic ${btoa(`${getXenditConfig().secretKey}:`)}` };
  const answer = await getJson<{ status?: string }>(joinUrl(outside.xendit, `qr_codes/${encodeURIComponent(ReferenceId)}`), { headers, done: 'any' });
  if (answer.kind !== 'done') throw new Error('no answer from the payment gateway');
  return answer.data.status === 'ACTIVE';
}

/** Takes an unpaid code back. Gives what to tell the cashier when that can't be done; the code is then watched on. */
export async function cancelQris({ ReferenceId, pjid }: QrisCode): Promise<string | undefined> {
  const failed = 'Terjadi kesalahan saat Batal Pembayaran QRIS';
  try {
    if (!(await isActive(ReferenceId))) return 'Faktur QRIS sudah dibayar, tidak bisa dibatalkan.';
    const { appid, reg } = await readSession('appid', 'reg');
    const answer = await postForm<{ status: number; message?: string }>(joinUrl(BASE_API_PENJUALAN(), 'appenjualanobat-batch/batal-qris'), { a: appid, reg, id: pjid });
    if (answer.kind === 'failed') throw answer.error;
    if (answer.kind === 'refused' && Number(answer.status) === 0) return answer.message || failed;
    end(ReferenceId);
    remove(nodeOf(appid, ReferenceId)).catch((error: Error) => console.log('QRIS node not removed:', error.message));
    return undefined;
  } catch (error) {
    console.log('QRIS not cancelled:', (error as Error).message);
    return failed;
  }
}

type Node = { pjid?: Id; pjnofaktur?: string; dataQris?: { qr_string?: string } };

/**
 * A code that this phone left waiting, the latest one that can still be paid. All of them are watched: one that has run out
 * doesn't hold up the till, and should it have been paid its receipt opens when the server says so.
 */
export async function findWaitingQris(): Promise<QrisCode | undefined> {
  const { appid } = await readSession('appid');
  const mine = query(getRefKORA(`tra_penjualan/${appid}`), orderByChild('status'), equalTo(waitingStatus(uniqueId())));
  const nodes = Object.entries(((await get(mine)).val() ?? {}) as Record<string, Node>).sort(([one], [other]) => (one < other ? 1 : -1));
  const codes = nodes.flatMap(([ReferenceId, { pjid, pjnofaktur, dataQris }]) =>
    pjid && pjnofaktur ? { ReferenceId, pjid, pjnofaktur, qr_string: dataQris?.qr_string ?? '' } : [],
  );
  for (const code of codes) await watchPayment(code);
  for (const code of codes) {
    // a gateway that can't be asked is no reason to hide a code that a customer may be scanning
    if (await isActive(code.ReferenceId).catch(() => true)) return code;
  }
  return undefined;
}

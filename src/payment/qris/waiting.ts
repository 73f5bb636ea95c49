import { equalTo, get, getRefKORA, onValue, orderByChild, query, remove, watch } from '#/core/cloud/realtime';
import { uniqueId } from '#/core/device/info';
import { EventBusSync, LogGenerateTS } from '#/core/server/eventBus';
import { getJson, joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { BASE_API_PENJUALAN, getXenditConfig, outside } from '#/core/stage/config';
import { store } from '#/core/store/store';
import { snackSuccess } from '#/core/ui/toast';
import { openReceipt } from '#/payment/openReceipt';
import { qrisCodes } from '#/payment/qris/codes';
import { type QrisCode, soldItems } from '#/payment/qris/createQris';
import { saleStamp } from '#/sale/saleStamp';
import { penjualanReset } from '#/sale/state';
import type { CartLine } from '#/sale/types';

const listeners = new Set<(ReferenceId: string) => void>();

/** Runs when a code has been paid. Gives the end of it. */
export function onPaid(fn: (ReferenceId: string) => void): () => void {
  listeners.add(fn);
  return () => void listeners.delete(fn);
}

let saving = 0;
/** Meanwhile no receipt of an earlier code opens: the payment screen would go, and the cart look as if nobody had paid it. */
export async function undisturbed<T>(save: () => Promise<T>): Promise<T> {
  saving += 1;
  try {
    return await save();
  } finally {
    saving -= 1;
  }
}

function paid({ ReferenceId, pjid }: QrisCode, cart: readonly CartLine[] | undefined, appid: string): void {
  // meanwhile it may have become the next customer's
  if (cart && store.getState().transaksipenjualanReducer.cart === cart) {
    store.dispatch(penjualanReset());
    void LogGenerateTS(saleStamp());
  }
  for (const tell of listeners) tell(ReferenceId);
  snackSuccess('Penjualan berhasil disimpan', { lasting: true });
  if (cart) void EventBusSync({ products: soldItems(cart), appid });
  if (!saving) openReceipt(pjid);
}

/** The cashier and the customer both look at the code meanwhile. */
const timeout = 20_000;

const nodeOf = (appid: string, ReferenceId: string) => getRefKORA(`tra_penjualan/${appid}/${ReferenceId}`);

/** The codes that customers of this phone scan. `watchPayment(code, cart)` empties that cart once the code is paid. */
export const { watchPayment, cancelQris, findWaitingQris } = qrisCodes({
  session: () => readSession('appid', 'reg'),
  deviceId: uniqueId,
  findNodes: async (appid, status) => (await get(query(getRefKORA(`tra_penjualan/${appid}`), orderByChild('status'), equalTo(status)))).val() ?? {},
  onNode: (appid, ReferenceId, fn) => watch(onValue(nodeOf(appid, ReferenceId), (node) => fn(node.val()))),
  removeNode: (appid, ReferenceId) => remove(nodeOf(appid, ReferenceId)),
  codeStatus: async (ReferenceId) => {
    const headers = { Authorization: `Basic ${btoa(`${getXenditConfig().secretKey}:`)}` };
    const answer = await getJson<{ status?: string }>(joinUrl(outside.xendit, `qr_codes/${encodeURIComponent(ReferenceId)}`), { headers, done: 'any', timeout });
    if (answer.kind === 'failed') throw answer.error;
    return answer.data.status;
  },
  post: ({ path, fields }) => postForm(joinUrl(BASE_API_PENJUALAN(), path), fields, { timeout }),
  paid,
});

import { getSekarang } from '#/core/format/dates';
import { joinUrl, postForm, postJson, ServerError } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { BASE_API_PENJUALAN, EVENTBUS_SATUSEHAT } from '#/core/stage/config';

type BusFailure = { status: 0; message: string; response: object; errorMessage?: unknown };

/** Tells SatuSehat of something through its event bus. Gives nothing when it was taken, else what went wrong. */
export async function triggerEventBus(path: string, url: string, params: object): Promise<BusFailure | undefined> {
  const answer = await postJson<{ FailedEntryCount?: number }>(joinUrl(EVENTBUS_SATUSEHAT(), path), { url, params }, { done: 'any' });
  if (answer.kind === 'done') {
    if (answer.data?.FailedEntryCount === 0) return undefined;
    return { status: 0, message: 'Gagal saat melakukan call event bus', response: answer.data };
  }
  const error = answer.kind === 'failed' ? answer.error : new Error(answer.message);
  console.log('Terjadi Kesalahan saat trigger Event Bus', error.message);
  const errorMessage = error instanceof ServerError && error.body ? error.body : error.message;
  return { status: 0, message: 'Error saat melakukan call event bus', response: {}, errorMessage };
}

type Synced = { status: 1; message: 'berhasil'; data: unknown } | { status: 0; message: 'gagal'; error: Error };

/** Names the items whose stock a save has changed. What the server makes of it isn't judged. */
export async function EventBusSync({
  products,
  ...tenant
}: {
  products: (string | number)[];
  appid?: string;
  reg?: string;
}): Promise<Synced> {
  const session = await readSession('reg', 'appid');
  const fields = { reg: tenant.reg || session.reg, appid: tenant.appid || session.appid, products, device: 'mobile' };
  const answer = await postForm<unknown>(joinUrl(branch.serverUrl7, 'event-bus-helper/get-data-before-sync'), fields, { done: 'any' });
  return answer.kind === 'failed'
    ? { status: 0, message: 'gagal', error: answer.error }
    : { status: 1, message: 'berhasil', data: answer.data };
}

/** Registers a sale's timestamp with the sales server. Nobody waits for it. */
export async function LogGenerateTS(pjtimestamp: string): Promise<void> {
  const { appid, uid } = await readSession('appid', 'uid');
  const data = {
    appid,
    pjtanggal: getSekarang(),
    pjtimestamp,
    params: '',
    url: 'generate-ts',
    response: 200,
    device: 'Mobile',
    keterangan: 'Generate',
    uid,
  };
  const answer = await postForm(joinUrl(BASE_API_PENJUALAN(), 'redis-ravika/redis-log'), { data }, { done: 'any' });
  if (answer.kind === 'failed') console.log('Terjadi Kesalahan saat Cek Log Penjualan');
}

import { systemAlert } from '#/core/device/alert';
import { ipAddress } from '#/core/device/info';
import { joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { BASE_API_DOKTER, BASE_API_PEMBELIAN, practiceTenant } from '#/core/stage/config';

const fields = ['a', 'uid', 'keterangan', 'menu', 'ip', 'url', 'before', 'after', 'reg'] as const;

/**
 * Who did what in which menu of the back office: `a` is the tenant, `menu` the group and the menu ("Utilitas Apotek - Stok
 * Opname"), `url` that menu's page name, `before` and `after` are JSON texts.
 */
export type ActivityLogEntry = Partial<Record<(typeof fields)[number], string>>;

/** `status` 1: it is in the log. */
type Logged = { status: number; message?: string };

async function post(url: string, entry: ActivityLogEntry): Promise<Logged> {
  const answer = await postForm<Logged>(url, Object.fromEntries(fields.map((field) => [field, entry[field]])));
  if (answer.kind !== 'failed') return answer.data;
  console.log('err catat log', answer.error.message);
  return { status: 0, message: 'failed' };
}

export const catatLog = (entry: ActivityLogEntry): Promise<Logged> => post(joinUrl(branch.serverUrl, 'log-user/create-baru'), entry);

/** The private doctors' log: they all belong to one tenant. */
export const catatLogDokter = (entry: Omit<ActivityLogEntry, 'a'>): Promise<Logged> =>
  post(joinUrl(BASE_API_DOKTER(), 'log-user/create-baru-dok'), { ...entry, a: practiceTenant });

/** The purchasing service's log. A failure shows by itself; nothing comes back then. */
export async function apiPemCatatLog(entry: ActivityLogEntry): Promise<{ status: number; data: unknown } | undefined> {
  const answer = await postForm<unknown>(
    joinUrl(BASE_API_PEMBELIAN(), 'log-user/create-baru'),
    { ...entry, device: 'mobile' },
    { done: 'any' },
  );
  if (answer.kind === 'done') return answer.data ? { status: 1, data: answer.data } : { status: 0, data: '' };
  systemAlert('', 'Gagal mencatat log. Kode: 14477');
  return undefined;
}

/** Logs what the signed-in user did. Resolves when the post has ended, however it ended. */
export async function logAsUser(entry: ActivityLogEntry): Promise<void> {
  const [{ reg, appid, uid }, ip] = await Promise.all([readSession('reg', 'appid', 'uid'), ipAddress()]);
  await apiPemCatatLog({ reg, a: appid, uid, ip, ...entry });
}

type PlainEntry = { keterangan?: string; menu: string; url: string; usrLogBefore?: object; usrLogAfter?: object };

export const saveUsrLogV2 = ({ keterangan = '-', menu, url, usrLogBefore, usrLogAfter }: PlainEntry): Promise<void> =>
  logAsUser({
    keterangan,
    menu,
    url,
    before: JSON.stringify(usrLogBefore ?? { '-': '' }),
    after: JSON.stringify(usrLogAfter ?? { '-': '' }),
  });

/** The user changed how the phone tells of online orders. */
export const LogV2Notif = ({ payloadBefore, payloadAfter }: { payloadBefore: object; payloadAfter: object }): Promise<void> =>
  logAsUser({
    menu: 'Manajemen Penjualan Online - Pengaturan Notifikasi',
    url: 'pengaturan-mobile',
    keterangan: 'Mengubah pengaturan notifikasi order Penjualan Online',
    before: JSON.stringify(payloadBefore),
    after: JSON.stringify(payloadAfter),
  });

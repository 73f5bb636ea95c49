import { accountsIn } from '#/core/session/accounts';
import { readSession } from '#/core/session/session';

const identityKeys = [
  'appid',
  'reg',
  'kl_logo',
  'kl_nama',
  'logo',
  'nama_lengkap',
  'uid',
  'username',
  'imgUri',
  'gr_id',
  'domain',
  'app_jenis',
  'deviceid',
  'kl_id',
  'lvl',
  'lastlogin',
  'listAkun',
  'urutanAkun',
  'nostr',
  'dr_spclst',
] as const;

/** What a page learns of the signed-in user: the session's texts that aren't empty. */
export type Identity = Partial<Record<(typeof identityKeys)[number], string>>;

/** The saved accounts for a page, which works for the active one: the others keep their place in the list, not their tokens. */
export function accountsForPage(session: Record<'listAkun' | 'urutanAkun' | 'token' | 'refreshToken', string>): string {
  const { list, active } = accountsIn(session);
  const shown = list.map((account, at) => (at === active ? account : { ...account, token: { token: '', refreshToken: '' } }));
  return list.length ? JSON.stringify(shown) : '';
}

async function readIdentity(): Promise<Identity> {
  const session = await readSession(...identityKeys, 'token', 'refreshToken');
  const texts = { ...session, listAkun: accountsForPage(session) };
  return Object.fromEntries(identityKeys.filter((key) => texts[key]).map((key) => [key, texts[key]]));
}

/** Fills the user into the address of a page and adds the identity that the page may ask for. */
export async function createNewParams<P extends { url?: string }>(params: P = {} as P): Promise<P & { url: string; usrInfo: Identity }> {
  const usrInfo = await readIdentity();
  const { uid = '', username = '' } = usrInfo;
  let url = params.url ?? '';
  if (url.includes('dctid=VAL')) url = url.replace('=VAL', () => `=${uid}`);
  else if (url.includes('/dctid')) url = url.replace('dctid', () => uid);
  else if (url.includes('username=VAL')) url = url.replace('=VAL', () => `=${encodeURIComponent(username)}`);
  return { ...params, url, usrInfo };
}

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

async function readIdentity(): Promise<Identity> {
  const session = await readSession(...identityKeys, 'token', 'refreshToken');
  const { list, active } = accountsIn(session);
  // a page works for the active account: the other ones keep their place in the list, not their tokens
  const shown = list.map((account, at) => (at === active ? account : { ...account, token: { token: '', refreshToken: '' } }));
  const texts = { ...session, listAkun: list.length ? JSON.stringify(shown) : '' };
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

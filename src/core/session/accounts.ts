import dayjs from 'dayjs';

export type Tokens = { token: string; refreshToken: string };

type Text = string | number | null | undefined;
type MenuGroup = { mn_nama: string; mn_kode: string };
type MenuRight = { mn_url: string; mn_kode: string; mn_nama: string };
type ShortMenu = { mn_id: Text; mn_url: string };

/** What a user may open. */
export type MenuRights = { aksesMenu: MenuRight[]; aksesMenuHead: MenuGroup[]; aksesMenuMini: ShortMenu[] };

/** A saved account: the login answer as it came, with the typed user name, the push id and, for an outlet, the menu rights. */
export type Account = {
  datalogin: Partial<Record<(typeof texts)[keyof typeof texts][0], Text>> & Partial<MenuRights>;
  token: Tokens;
};

export type Accounts = { list: Account[]; active: number };

/** The tenant and the user id: the same person may have signed in under names that are spelled differently. */
export const userOf = ({ datalogin }: Account): string => `${datalogin.affid}/${datalogin.id}`;

/** Session key: the field of the login answer that it holds, and what it holds when the account has none. */
const texts = {
  appid: ['affid', ''],
  reg: ['app_reg', ''],
  uid: ['id', ''],
  username: ['username', ''],
  nama_lengkap: ['nama_lengkap', ''],
  logo: ['logo', ''],
  imgUri: ['imgUrl', ''],
  gr_id: ['gr_id', ''],
  lvl: ['lvl', ''],
  domain: ['domain', ''],
  app_jenis: ['app_jenis', ''],
  deviceid: ['deviceid', ''],
  kl_id: ['kl_id', ''],
  kl_nama: ['kl_nama', ''],
  kl_logo: ['kl_logo', ''],
  apt_nama: ['apt_nama', ''],
  apt_logo: ['apt_logo', ''],
  dokid: ['dokid', '0'],
  dataDokterPG: ['dataDokterPG', ''],
  nostr: ['nostr', '-'],
  dr_spclst: ['dr_spclst', '-'],
  gr_pjstok: ['gr_pjstok', ''],
  tanggal_reset: ['tanggal_reset', ''],
} as const;

/** The same for what is kept as JSON; an account without it has an empty list. */
const lists = { aksesMenu: 'aksesMenu', aksesMenuHead: 'aksesMenuHead', menumini: 'aksesMenuMini' } as const;

export type SessionKey = keyof typeof texts | keyof typeof lists | keyof Tokens | 'faketoken' | 'listAkun' | 'urutanAkun' | 'lastlogin';

const keysOf = <T extends object>(record: T) => Object.keys(record) as (keyof T)[];

export const sessionKeys: readonly SessionKey[] = [
  ...keysOf(texts),
  ...keysOf(lists),
  'token',
  'refreshToken',
  'faketoken',
  'listAkun',
  'urutanAkun',
  'lastlogin',
];

// the GraphQL client's own marks would make up a third of the saved accounts
const json = (value: unknown) => JSON.stringify(value, (key, part) => (key === '__typename' ? undefined : part));

/** Every session key's text while this account is the active one. */
export function sessionTexts({ list, active }: Accounts): Record<SessionKey, string> {
  const account = list[active];
  if (!account) throw new Error(`no saved account at ${active}`);
  const { datalogin, token } = account;
  const plain = keysOf(texts).map((key) => {
    const [field, absent] = texts[key];
    const value = datalogin[field];
    return [key, value == null || value === '' ? absent : String(value)];
  });
  return {
    ...(Object.fromEntries(plain) as Record<keyof typeof texts, string>),
    aksesMenu: json(datalogin.aksesMenu ?? []),
    aksesMenuHead: json(datalogin.aksesMenuHead ?? []),
    menumini: json(datalogin.aksesMenuMini ?? []),
    // a later reset of the password then always differs, also when there was none before
    tanggal_reset: String(datalogin.tanggal_reset || new Date().toISOString().slice(0, 19).replace('T', ' ')),
    token: token.token,
    refreshToken: token.refreshToken,
    faketoken: token.refreshToken,
    listAkun: json(list),
    urutanAkun: String(active),
    lastlogin: dayjs().format('YYYY-MM-DD HH:mm:ss'),
  };
}

/** The saved accounts that these keys hold; the active one gets its current tokens, which replies may have renewed. */
export function accountsIn(session: Partial<Record<string, string | null>>): Accounts {
  let list: Account[] = [];
  try {
    const saved: unknown = JSON.parse(session.listAkun || '[]');
    if (Array.isArray(saved)) list = saved as Account[];
  } catch (error) {
    console.log('the saved accounts are unreadable:', (error as Error).message);
  }
  const active = session.urutanAkun ? Number(session.urutanAkun) : -1;
  const account = list[active];
  const { token, refreshToken } = session;
  if (account && token && refreshToken) list[active] = { ...account, token: { token, refreshToken } };
  return { list, active };
}

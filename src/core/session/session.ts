import { multiGet, multiRemove, multiSet, removeItem, setItem } from '#/core/device/keyValue';
import { leaveSecrets } from '#/core/device/secrets';
import {
  type Account,
  type Accounts,
  accountsIn,
  type SessionKey,
  sessionKeys,
  sessionTexts,
  type Tokens,
  userOf,
} from '#/core/session/accounts';

/**
 * Who is signed in. The session lies in the phone's key-value store, as one text for each key. Nobody else writes these
 * keys: a login, an account switch and a logout all go through here, so that no key of one account survives in another.
 */

let count = 0;
/** Changes with every login, switch and logout. An answer that was asked for under another count is dropped. */
export const sessionCount = (): number => count;

/** `sameUser`: whoever was signed in has signed in again. `left` and `came` name who was, and who is now; '' for nobody. */
type Listener = (sameUser: boolean, left: string, came: string) => void;
const listeners = new Set<Listener>();
/** Runs `fn` after each login, switch and logout: what belongs to one tenant ends or empties there. Returns the end of it. */
export function onSessionChanged(fn: Listener): () => void {
  listeners.add(fn);
  return () => void listeners.delete(fn);
}

function sessionChanged(left: string, came: string): void {
  count += 1;
  for (const fn of [...listeners]) {
    try {
      fn(came !== '' && left === came, left, came);
    } catch (error) {
      console.log('after the session change:', error);
    }
  }
}

let begun = 0;
let last: Promise<unknown> = Promise.resolve();
/** Writes run one after the other. */
function write<T>(step: () => Promise<T>): Promise<T> {
  begun += 1;
  const run = last.then(step);
  last = run.catch(() => undefined);
  return run;
}

/** The texts of these keys, '' for what isn't there; never a mix of two accounts. */
export async function readSession<K extends SessionKey>(...keys: K[]): Promise<Record<K, string>> {
  for (;;) {
    const seen = begun;
    await last;
    const pairs = await multiGet(keys);
    if (seen === begun) return Object.fromEntries(pairs.map(([key, text]) => [key, text ?? ''])) as Record<K, string>;
  }
}

/** The saved accounts, the active one with its current tokens. An unreadable list is an empty one. */
export const readAccounts = async (): Promise<Accounts> => accountsIn(await readSession('listAkun', 'urutanAkun', 'token', 'refreshToken'));

type Texts = Partial<Record<SessionKey, string | null>>;

/** Until everything is written there is no token: an app that ends in between starts signed out, not half in another tenant. */
async function put({ token, ...texts }: Texts): Promise<void> {
  await removeItem('token');
  // a phone without room refuses even what it has
  const now = new Map<string, string | null>(await multiGet(sessionKeys));
  const changed = Object.entries(texts).filter(([key, text]) => text !== now.get(key));
  // first what may be refused: then nothing has gone yet
  await multiSet(changed.filter((pair): pair is [string, string] => pair[1] !== null));
  await multiRemove(changed.filter(([, text]) => text === null).map(([key]) => key));
  if (token) await setItem('token', token);
}

/** All of it or nothing: after a failed write the earlier session is back, and the failure goes on to the caller. */
async function replace(texts: Texts): Promise<void> {
  const before = Object.fromEntries(await multiGet(sessionKeys)) as Texts;
  try {
    await put(texts);
  } catch (error) {
    await put(before).catch(() => undefined);
    throw error;
  }
}

const current = async () => accountsIn(Object.fromEntries(await multiGet(['listAkun', 'urutanAkun', 'token', 'refreshToken'])));

const activeUser = ({ list, active }: Accounts): string => (list[active] ? userOf(list[active]) : '');

/**
 * Makes an account the active one: `change` gets the saved accounts as they are now and gives them as they shall be, with
 * the position of the account that becomes active. Fails when it couldn't be written, or when the session isn't the one of
 * `asked` any more; then nothing has changed.
 */
export const writeSession = (change: (now: Accounts) => Accounts, asked?: number): Promise<void> =>
  write(async () => {
    if (asked !== undefined && asked !== count) throw new Error('the account has changed meanwhile');
    const before = await current();
    const userBefore = activeUser(before);
    const after = change(before);
    const texts = sessionTexts(after);
    await replace(texts).catch(async (error) => {
      if (before.list.length) throw error;
      // the phone's key may be broken for good, and with nobody signed in nothing is lost by leaving it
      leaveSecrets();
      await replace(texts);
    });
    sessionChanged(userBefore, activeUser(after));
  });

/**
 * Corrects what is kept of the active account (its name, its picture); the session stays the same. Does nothing when the
 * session isn't the one of `asked` any more.
 */
export const updateAccount = (fields: Partial<Account['datalogin']>, asked = count): Promise<void> =>
  write(async () => {
    if (asked !== count) return;
    const { list, active } = await current();
    const account = list[active];
    if (!account) return;
    list[active] = { ...account, datalogin: { ...account.datalogin, ...fields } };
    const { lastlogin: _, ...texts } = sessionTexts({ list, active });
    await multiSet(Object.entries(texts));
  });

/** Forgets every account. The phone's own settings stay, and so do `reg`, `deviceid`, `lvl` and `nostr`. */
export const clearSession = (): Promise<void> =>
  write(async () => {
    const left = await current().then(activeUser, () => '');
    try {
      await removeItem('token');
      await multiRemove([...sessionKeys.filter((key) => !['reg', 'deviceid', 'lvl', 'nostr'].includes(key)), 'refid']);
    } finally {
      sessionChanged(left, '');
    }
  });

/** Keeps the tokens that a reply brought, unless it was asked for under another session. */
export async function renewTokens(asked: number, tokens: Partial<Tokens>): Promise<void> {
  const fresh = Object.entries(tokens);
  if (!fresh.length) return;
  await write(async () => {
    if (asked === count) await multiSet(fresh);
  });
}

import { realtime } from '@backoffice/cloud/realtime';
import { asked, type Tree } from '@backoffice/cloud/tree';
import type { Office } from '@backoffice/server/office';

import { trueTime } from './clock';
import type { Luck } from './dice';
import type { Network } from './network';

/**
 * Stands in for `firebase/database`, in the same process as the back office: the real one talks over a socket, which no
 * simulated clock moves. A write waits where the network has gone; a read fails.
 */

type Place = { project: 'kora' | 'pela'; path: string; key: string | null; equal?: { by: string; to: unknown } };
type Line = { office: Office; luck: Luck; network: Network };
let line: Line;
const listeners = new Set<() => void>();

export function connect(next: Line): void {
  line = next;
  last = 0;
  listeners.clear();
}
/** Tells what has changed. */
export const deliver = () => [...listeners].forEach((tell) => tell());

const place = (project: Place['project'], path: string): Place => ({ project, path, key: path.split('/').at(-1) || null });
const valueAt = ({ project, path, equal }: Place) => {
  const tree = (realtime(line.office, project).get(path) ?? undefined) as Tree | undefined;
  return (equal ? asked(tree, { i: equal.by, sp: equal.to, ep: equal.to }) : tree) ?? null;
};

const snapshot = (at: Place, value: unknown) => ({
  key: at.key,
  val: () => value,
  exists: () => value !== null,
  forEach: (run: (child: unknown) => void) => Object.entries(Object(value)).forEach(([key, inner]) => run(snapshot(child(at, key), inner))),
});
type Snapshot = ReturnType<typeof snapshot>;

export const forceWebSockets = () => {};
export const goOffline = () => {};
export const goOnline = () => {};
export const getDatabase = ({ name }: { name: string }) => (name === 'firebasePELA' ? 'pela' : 'kora');
export const ref = (project: Place['project'], path = '') => place(project, path);
export const child = ({ project, path }: Place, at: string) => place(project, `${path}/${at}`);
export const orderByChild = (by: string) => ({ by });
export const equalTo = (to: unknown) => ({ to });
export const query = (at: Place, ...parts: object[]) => ({ ...at, equal: Object.assign({}, ...parts) as Place['equal'] });
export const serverTimestamp = () => ({ '.sv': 'timestamp' });

const pause = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));
const delay = () => 50 + line.luck.upTo(200) + (line.network.troubled && line.luck.chance(0.05) ? line.luck.upTo(60_000) : 0);
/** When the last request arrives: on one connection none overtakes another. */
let last = 0;
const arrives = () => {
  if (line.network.gone) throw new Error('the app has ended');
  last = Math.max(last, trueTime() + delay());
  return pause(last - trueTime());
};
const write = async (at: Place, change: (database: ReturnType<typeof realtime>) => void) => {
  const { office } = line;
  await arrives();
  if (office !== line.office) return;
  change(realtime(office, at.project));
  await pause(delay());
};
export const set = (at: Place, value: unknown) => write(at, (database) => database.set(at.path, value));
export const update = (at: Place, values: Record<string, unknown>) => write(at, (database) => database.update(at.path, values));
export const remove = (at: Place) => write(at, (database) => database.remove(at.path));
export function push(at: Place, value?: unknown) {
  const made = child(at, `-O${Date.now().toString(36)}${line.luck.upTo(1e9).toString(36)}`);
  return Object.assign(value === undefined ? Promise.resolve() : set(made, value), made);
}
export async function get(at: Place): Promise<Snapshot> {
  await arrives();
  if (line.network.troubled && line.luck.chance(0.05)) throw new Error('Client is offline.');
  return snapshot(at, valueAt(at));
}

type Tell = (found: Snapshot) => void;
function listen(tell: () => void): () => void {
  listeners.add(tell);
  return () => void listeners.delete(tell);
}
export function onValue(at: Place, tell: Tell, second?: unknown, third?: { onlyOnce?: boolean }): () => void {
  const { onlyOnce } = (typeof second === 'function' ? third : (second as typeof third)) ?? {};
  let known: string | undefined;
  const stop = listen(() => {
    const value = valueAt(at);
    if (JSON.stringify(value) === known) return;
    known = JSON.stringify(value);
    if (onlyOnce) stop();
    tell(snapshot(at, value));
  });
  return stop;
}

const onChild = (has: (now: string | undefined, before: string | undefined, first: boolean) => boolean) => (at: Place, tell: Tell) => {
  let known: Record<string, unknown> | undefined;
  return listen(() => {
    const before = known;
    const now = (known = Object(valueAt(at)) as Record<string, unknown>);
    for (const key of new Set([...Object.keys(before ?? {}), ...Object.keys(now)])) {
      const [is, was] = [now[key], before?.[key]].map((value) => (value === undefined ? undefined : JSON.stringify(value)));
      if (is !== was && has(is, was, !before)) tell(snapshot(child(at, key), now[key] ?? before![key]));
    }
  });
};
export const onChildAdded = onChild((now, before) => before === undefined && now !== undefined);
export const onChildChanged = onChild((now, before) => before !== undefined && now !== undefined);
export const onChildRemoved = onChild((now) => now === undefined);

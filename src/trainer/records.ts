import { get, getRefPELA, onValue, serverTimestamp, update, watch } from '#/core/cloud/realtime';
import { cloudSignedIn } from '#/core/cloud/serviceAccount';
import { inTime } from '#/core/server/inTime';

/** What names an order's records in the patient app's database. */
export type OrderKey = {
  /** The user who ordered. */
  uid: string;
  trainerUid: string;
  /** When the trainer registered: its day is a part of his keys. */
  utglreg: string;
  ordno: string;
};

const trainerKey = ({ trainerUid, utglreg }: Pick<OrderKey, 'trainerUid' | 'utglreg'>) => `${trainerUid}&&${utglreg.slice(0, 10)}`;
const presence = (key: OrderKey) => `driver/${trainerKey(key)}`;
/** The record that the trainer's app follows, and the one that is ours: each names the other side. */
const recordsOf = (key: OrderKey) => ({
  trainer: `order/${trainerKey(key)}/${key.uid}_${key.ordno}`,
  outlet: `order/${key.uid}/${trainerKey(key)}_${key.ordno}`,
});

/** Writes fields of several places at once: all or none of them. What can't be written now goes out later, in the same order. */
async function write(places: Record<string, object>): Promise<void> {
  const fields = Object.entries(places).flatMap(([path, values]) =>
    Object.entries(values).map(([name, value]) => [`${path}/${name}`, value as unknown]),
  );
  await cloudSignedIn('pela');
  await inTime(update(getRefPELA(), Object.fromEntries(fields)));
}

/** What lies there now; fails when that can't be had. */
export async function read<T>(path: string): Promise<T | null> {
  await cloudSignedIn('pela');
  return (await inTime(get(getRefPELA(path)))).val() as T | null;
}

/** Tells what lies there, and each change. Ends with the session, if not before. */
export function follow<T>(path: string, tell: (value: T | null) => void): () => void {
  let ended = false;
  let stop = () => {};
  const end = watch(() => {
    ended = true;
    stop();
  });
  void cloudSignedIn('pela').then(() => {
    if (ended) return;
    stop = onValue(
      getRefPELA(path),
      (found) => tell(found.val() as T | null),
      (error) => console.log(`${path}:`, error.message),
    );
  });
  return end;
}

/** A trainer as his app shows him. */
export type Trainer = {
  status: string;
  lat: number | string;
  lng: number | string;
  uData: { uid: string; unama_lengkap: string; ustatus: number | string; ufoto?: string; uponsel: string; utglreg: string };
};

export const followTrainers = (tell: (trainers: Trainer[]) => void) =>
  follow<Record<string, Trainer>>('driver', (all) => tell(Object.values(all ?? {})));

/** The times (by the server's clock) at which trainers were put on this outlet's block list, by their user id. */
export const followBlocked = (uid: string, tell: (blocked: Record<string, number>) => void) =>
  follow<Record<string, { tgl?: number }>>(`driver_blacklist/${uid}&&tamlevo`, (all) =>
    tell(Object.fromEntries(Object.entries(all ?? {}).map(([key, { tgl = 0 }]) => [key.replace(/&&pela$/, ''), Number(tgl)]))),
  );

/** When the outlet was blocked; 0 when it isn't, or nobody can tell. */
export const blockedAt = (uid: string): Promise<number> =>
  read<number>(`ZU_blacklist/${uid}ZU/tgl`).then(
    (at) => Number(at) || 0,
    () => 0,
  );

const clock = 'order/countDown_end';
/** Has the server write down its time, for everybody who follows it. */
export const sampleClock = (): void =>
  void write({ order: { countDown_end: serverTimestamp() } }).catch((error: Error) => console.log('server clock:', error.message));

export const followClock = (tell: (time: number) => void) => follow<number>(clock, (time) => time && tell(Number(time)));

/** How long a trainer may take to answer. */
export const followWindow = (tell: (milliseconds: number) => void) => follow<number>('order/time', (time) => tell(Number(time) || 60_000));

type Status = { ordstatus?: number | string; countDown_start?: number; ordsudahbayar?: number | string };
export const followTrainerRecord = (key: OrderKey, tell: (record: Status | null) => void) => follow(recordsOf(key).trainer, tell);
export const followOutletRecord = (key: OrderKey, tell: (record: Status | null) => void) => follow(recordsOf(key).outlet, tell);
/** Some apps write it as a text. */
export async function outletStatus(key: OrderKey): Promise<number | null> {
  const status = await read<number | string>(`${recordsOf(key).outlet}/ordstatus`);
  return status === null ? null : Number(status);
}

export const trainerData = (key: OrderKey) => read<Trainer['uData']>(`${presence(key)}/uData`);

/** Both records of an order say how it stands. */
export function setStatus(key: OrderKey, ordstatus: number | string): Promise<void> {
  const { trainer, outlet } = recordsOf(key);
  return write({ [trainer]: { ordstatus }, [outlet]: { ordstatus } });
}

/** The trainer didn't answer: somebody else can book him. */
export function setRejected(key: OrderKey): Promise<void> {
  const { trainer, outlet } = recordsOf(key);
  return write({ [presence(key)]: { status: 'online' }, [trainer]: { ordstatus: '2' }, [outlet]: { ordstatus: '2' } });
}

/** A new order: both records wait for the trainer's answer, and nobody else can book him. */
export function createPair(key: OrderKey, forTrainer: object, forOutlet: object): Promise<void> {
  const { trainer, outlet } = recordsOf(key);
  const waiting = { ordno: key.ordno, ordstatus: '0', countDown_start: serverTimestamp() };
  return write({
    [trainer]: { ...forTrainer, ...waiting, uid_tujuan: key.trainerUid, uid_asal: key.uid, statusOrder: true },
    [outlet]: { ...forOutlet, ...waiting, ordsudahbayar: 0 },
    [presence(key)]: { status: 'offline' },
  });
}

/** Nothing has been paid yet with the payment that begins now. */
export const notPaidYet = (key: OrderKey) => write({ [recordsOf(key).outlet]: { ordsudahbayar: 0 } });

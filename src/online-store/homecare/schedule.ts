import { endsTooEarly, type Slot } from '#/core/schedule/slots';

/** A row as the server keeps it. */
type CareRow = {
  jhid: number | null;
  jhhari: number | null;
  jhjamawal: string | null;
  jhjamakhir: string | null;
  jh24jam: number | null;
  jhstatus: number | null;
};

export type CareSlot = Slot & { jhid: number; jhstatus?: number };

export const toCareSlot = ({ jhid, jhhari, jhjamawal, jhjamakhir, jh24jam, jhstatus }: CareRow): CareSlot => ({
  jhid: jhid ?? 0,
  day: jhhari ?? 0,
  // the server may add seconds
  from: jhjamawal?.slice(0, 5) ?? '',
  to: jhjamakhir?.slice(0, 5) ?? '',
  allDay: jh24jam === 1,
  jhstatus: jhstatus ?? undefined,
});

const flags = { removed: 0, kept: 1, changed: 2 };
export type Edited = CareSlot & { flag: (typeof flags)[keyof typeof flags] };

/** Of a row that the server doesn't know yet. */
const unknown = -1;
export const newSlot = (): Edited => ({ jhid: unknown, day: 1, allDay: true, from: '00:00', to: '00:00', flag: flags.kept });
export const asLoaded = (slot: CareSlot): Edited => ({ ...slot, flag: flags.kept });
export const changedSlot = (slot: Edited, change: Partial<Slot>): Edited => ({ ...slot, ...change, flag: flags.changed });
export const removedSlot = (slot: Edited): Edited => ({ ...slot, flag: flags.removed });
export const isKept = ({ flag }: Edited): boolean => flag !== flags.removed;

/** Two times of one day have a minute in common; a whole day has one with all others. */
function jadwalTabrakan(slots: Edited[]): boolean {
  const covers = ({ from, to }: Slot, time: string) => from <= time && time <= to;
  return slots.some((one, at) =>
    slots.some(
      (other, place) => at !== place && one.day === other.day && (other.allDay || covers(other, one.from) || covers(other, one.to)),
    ),
  );
}

const hasChanged = ({ jhid, flag }: Edited) => (jhid === unknown ? flag !== flags.removed : flag !== flags.kept);

/** Why a schedule can't be saved; nothing when it can. `tried`: what was taken back since may be there. */
export function whatIsWrong(slots: Edited[], tried = false): string | undefined {
  const kept = slots.filter(isKept);
  if (kept.some(endsTooEarly)) return 'Terdapat jadwal yang memiliki jam awal melebihi jam akhir.';
  if (jadwalTabrakan(kept)) return 'Terdapat jadwal yang bertabrakan pada hari yang sama.';
  return tried || slots.some(hasChanged) ? undefined : 'Tidak ada perubahan';
}

/** Every row goes to the server, also those that came and went in between. */
export const toRow = ({ jhid, day, from, to, allDay, jhstatus, flag }: Edited) => ({
  jhid,
  jhhari: day,
  jhjamawal: from,
  jhjamakhir: to,
  jh24jam: allDay ? 1 : 0,
  ...(jhstatus !== undefined && { jhstatus }),
  flag,
});

const inOrder = (slots: Slot[]) => JSON.stringify(slots.map(({ day, allDay, from, to }) => (allDay ? [day] : [day, from, to])).sort());
/**
 * After a save that wasn't confirmed: rows that it has made get their id, and those that it or a colleague has removed are forgotten,
 * unless they were changed here: then they are new ones. `tried` is what was sent.
 */
export function afterDoubtfulSave(slots: Edited[], tried: Edited[], held: CareSlot[]): Edited[] {
  const made = held.filter(({ jhid }) => !slots.some((slot) => slot.jhid === jhid));
  return slots.map((slot, at) => {
    if (slot.jhid !== unknown) {
      if (held.some(({ jhid }) => jhid === slot.jhid)) return slot;
      return { ...slot, jhid: unknown, flag: slot.flag === flags.changed ? flags.changed : flags.removed };
    }
    const sent = tried[at];
    const found = sent && isKept(sent) ? made.findIndex((one) => inOrder([one]) === inOrder([sent])) : -1;
    return found < 0 ? slot : { ...slot, jhid: made.splice(found, 1)[0]!.jhid };
  });
}

/** The server holds what was to be saved. */
export const isSaved = (slots: Edited[], held: Slot[]): boolean => inOrder(slots.filter(isKept)) === inOrder(held);

import { conditionFields } from '#/dental/tooth/teeth';

import { type DentalRecord, type PhotoField, photoKinds, recordFields } from './fields';

/** A position of the chart where nothing was found. */
export const sound = 'sou';

/** The record as the screen holds it: decimals with a comma, no empty condition, an adult's chart unless told. */
export function readRecord(row: Partial<DentalRecord>): DentalRecord {
  const record = Object.fromEntries(recordFields.map((name) => [name, row[name] == null ? null : String(row[name])])) as DentalRecord;
  for (const name of conditionFields) record[name] ||= sound;
  for (const name of ['rmtinggi', 'rmberat'] as const) record[name] = record[name]?.replace('.', ',') ?? null;
  return { ...record, rmid: record.rmid ?? '', rmjenisodonto: record.rmjenisodonto || '1' };
}

/** What a save sends of it. */
export function writeRecord(record: DentalRecord, names: readonly (keyof DentalRecord)[]): Partial<DentalRecord> {
  const decimal = (name: keyof DentalRecord) => name === 'rmtinggi' || name === 'rmberat';
  return Object.fromEntries(names.map((name) => [name, decimal(name) ? (record[name]?.replace(',', '.') ?? null) : record[name]]));
}

/** The fields that differ; no text is as good as an empty one. */
export const changedIn = (record: DentalRecord, before: DentalRecord, names = recordFields) =>
  names.filter((name) => (record[name] ?? '') !== (before[name] ?? ''));

/**
 * The record as somebody else has left it, with what was changed here since `before`: what an answer that got lost has stored
 * comes in, and so does what a colleague has entered meanwhile.
 */
export function takeIn(found: DentalRecord, record: DentalRecord, before: DentalRecord): DentalRecord {
  return { ...found, ...Object.fromEntries(changedIn(record, before).map((name) => [name, record[name]])) };
}

/** What the server had before others wrote: also what a save of ours has stored whose answer got lost. */
export const withArrived = (saved: DentalRecord, found: DentalRecord, sent: DentalRecord | undefined): DentalRecord => {
  const arrived = recordFields.filter((name) => sent && (found[name] ?? '') === (sent[name] ?? ''));
  return { ...saved, ...Object.fromEntries(arrived.map((name) => [name, found[name]])) };
};

/** Photos chosen on the phone, by the slot they are meant for. */
export type Chosen = Partial<Record<PhotoField, string>>;

/** A photo that somebody else has stored meanwhile stays: the one chosen for its slot goes to the next free one. */
export function makeRoom(photos: Chosen, found: DentalRecord, record: DentalRecord, before: DentalRecord): Chosen {
  const moved = { ...photos };
  for (const { slots } of photoKinds) {
    for (const slot of slots) {
      const free = slots.find((one) => !found[one] && !moved[one]);
      const taken = found[slot] && found[slot] !== before[slot] && found[slot] !== record[slot];
      if (moved[slot] && taken && free) Object.assign(moved, { [free]: moved[slot], [slot]: undefined });
    }
  }
  return moved;
}

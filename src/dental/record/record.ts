import { conditionFields } from '#/dental/tooth/teeth';

import {
  type DentalRecord,
  diagnoses,
  type Diagnosis,
  type Field,
  type PhotoKind,
  photoKinds,
  type PhotoPlace,
  recordFields,
} from './fields';

/** A position of the chart where nothing was found. */
export const sound = 'sou';

/** The server has 170,50 where somebody typed 170,5; the field has no room for more. */
const shortMeasure = (text: string) => text.replace(/(,\d*?)0*$/, '$1').replace(/,$/, '');

/** The record as the screen holds it: decimals with a comma, no empty condition, an adult's chart unless told. */
export function readRecord(row: Partial<DentalRecord>): DentalRecord {
  const record = Object.fromEntries(recordFields.map((name) => [name, row[name] == null ? null : String(row[name])])) as DentalRecord;
  for (const name of conditionFields) record[name] ||= sound;
  for (const name of ['rmtinggi', 'rmberat'] as const) record[name] = record[name] && shortMeasure(record[name].replace('.', ','));
  // a visit without a record of its own may only tell the patient beside it
  return { ...record, pasid: record.pasid || record.pasienid, rmid: record.rmid ?? '', rmjenisodonto: record.rmjenisodonto || '1' };
}

/** A height or a weight as somebody types it: 170 or 65,5. Not every keyboard has a comma. */
export const typedMeasure = (text: string): string =>
  /^\d{1,3}(,\d{0,2})?/.exec(text.replace('.', ',').replace(/^\D+|[^\d,]/g, ''))?.[0] ?? '';

const isMeasure = (name: Field) => name === 'rmtinggi' || name === 'rmberat';

/** What a save sends of it. */
export function writeRecord(record: DentalRecord, names: readonly Field[]): Partial<DentalRecord> {
  const sent = (name: Field) => (isMeasure(name) ? (record[name]?.replace(/,$/, '').replace(',', '.') ?? null) : record[name]);
  return Object.fromEntries(names.map((name) => [name, sent(name)]));
}

/** The fields that differ; no text is as good as an empty one, and 170 as good as 170,00. */
export function changedIn(record: DentalRecord, before: DentalRecord, names = recordFields) {
  const read = (name: Field, text: string) => (isMeasure(name) ? shortMeasure(text) : text);
  return names.filter((name) => read(name, record[name] ?? '') !== read(name, before[name] ?? ''));
}

/** What is wrong with a diagnosis of the record: no two may be the same. */
export function diagnosisError(record: DentalRecord, { kind, id }: Diagnosis): string | undefined {
  const others = diagnoses.filter((one) => one.id !== id);
  if (!record[id] || others.every((one) => record[one.id] !== record[id])) return undefined;
  return `${kind} Tidak Boleh Sama dengan ${others.map((one) => one.kind).join(' dan/atau ')}!`;
}

/** Photos chosen on the phone, by the place they are meant for. */
export type Chosen = Partial<Record<PhotoPlace, string>>;

export type Form = {
  record: DentalRecord;
  /** As the server had it when it was last asked. */
  saved: DentalRecord;
  /** What was sent since then: it may have arrived. */
  sent: DentalRecord;
  /** Where others have written something, too: a save asks whose stays. */
  contested: Field[];
  /** Chosen on the phone, and not in the record yet. */
  photos: Chosen;
  /** The names of those that are uploaded. */
  uploaded: Record<string, string>;
};

/** Takes in what others have written; what was changed here stays. */
export function takeIn(form: Form, found: DentalRecord): Partial<Form> {
  const { record, saved, sent } = form;
  const fresh = changedIn(found, saved);
  const theirs = changedIn(found, sent, fresh);
  const ours = changedIn(record, saved);
  const news = theirs.filter((name) => !ours.includes(name)).map((name) => [name, found[name]]);
  const albums = photoKinds.map((kind) => ({ ...kind, album: arrange(kind, form, found) }));
  const stored = albums.flatMap(({ slots, album }) => slots.map((slot, at) => [slot, album[at]?.stored ?? '']));
  const chosen = albums.flatMap(({ slots, behind, album }) => [...slots, ...behind].map((place, at) => [place, album[at]?.chosen]));
  return {
    // what has arrived from here is nobody else's
    contested: [...form.contested.filter((name) => !fresh.includes(name)), ...theirs.filter((name) => ours.includes(name))],
    record: { ...record, ...Object.fromEntries(news), ...Object.fromEntries(stored) },
    saved: found,
    sent: found,
    photos: Object.fromEntries(chosen),
  };
}

/**
 * A photo is known by its name, as its place changes when another one is deleted. Those that others have deleted go, and their new
 * ones come before those that are only chosen here.
 */
function arrange({ slots, behind }: PhotoKind, { record, saved, photos, uploaded }: Form, found: DentalRecord) {
  const there = slots.map((slot) => found[slot]).filter(Boolean);
  const known = [...slots.map((slot) => saved[slot]), ...Object.values(uploaded)];
  const here = slots.map((slot) => ({ stored: there.includes(record[slot]) ? record[slot] : '', chosen: photos[slot] }));
  const theirs = there.filter((name) => !known.includes(name)).map((stored) => ({ stored, chosen: undefined }));
  const waiting = [...here.filter(({ stored }) => !stored), ...behind.map((place) => ({ stored: '', chosen: photos[place] }))];
  return [...here.filter(({ stored }) => stored), ...theirs, ...waiting.filter(({ chosen }) => chosen)];
}

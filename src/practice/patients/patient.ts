import { tglDashymd } from '#/core/format/dates';
import { empty, isSameText } from '#/core/format/text';
import { nowhere } from '#/core/regions/RegionFields';
import type { Named } from '#/core/ui/form/LoadedSelect';

import type { PatientRow } from './documents';

const none: Named = { id: '', nama: '' };

/** What the guardian is to the patient, numbered from 1. */
export const relations = ['Orang Tua', 'Anak', 'Pasangan (Suami/Istri)', 'Saudara', 'Lainnya'].map((text, at) => ({ value: at + 1, text }));

/** What no form shows of a guardian, and whose it is: the number, or the name of somebody without one. */
const unseen = { known_consent: '', pengantar_consent: '', noidentitas_consent: '', tgllahir_consent: '', tempatlahir_consent: '' };

/** A patient as the screens know one, the guardian included (`..._consent`). */
export const pasienEmpty = () => ({
  pasid: 0,
  pasrm: '',
  pasnama: '',
  bpjs: '',
  kk: '',
  nik: '',
  /** "YYYY-MM-DD" */
  pastgllahir: tglDashymd(new Date()),
  pasjk: 'Laki-laki',
  pasid_satusehat: '',
  goldarah: '',
  pasalamat: '',
  ...nowhere,
  wa: '',
  /** With id 0 the name is typed by hand: `agnama`, `pendnama`. */
  agama: none,
  agnama: '',
  pendidikan: none,
  pendnama: '',
  pekerjaan: '',
  email: '',
  alergi: '',
  alergimakanan: '',
  /** 1: the general consent is on record, and can't be taken back here. */
  pasconsent: 0,
  consents: [false, false, false],
  aktif: true,
  parentid: 0,
  parentrm: '',
  parentnama: '',
  /** The guardian's relation; 0 for none. */
  statussambung: 0,
  penid: null as number | null,
  nama_consent: '',
  nik_consent: '',
  jk_consent: 'Laki-laki',
  notelp_consent: '',
  alamat_consent: '',
  ...unseen,
});

export type Patient = ReturnType<typeof pasienEmpty>;

/** The last choice of a reference list: its name is typed by hand. */
export const other: Named = { id: '0', nama: 'Lain-lain (Isi Sendiri)' };
export const isOther = ({ id }: Named) => id === other.id;

const named = (id: string | null, nama: string | null): Named => (empty(id) ? none : { id: id ?? '', nama: nama ?? '' });
/** A name without an id was typed by hand. */
const typed = (id: string | null, nama: string | null) => (empty(id) && nama ? nama : '');
/** Some servers write "0" for a number that nobody has given. */
const number = (text: string | null) => (empty(text) ? '' : (text ?? ''));

/** Ids and switches may come as texts. */
export const toPatient = (row: PatientRow): Patient => ({
  pasid: Number(row.pasid ?? 0),
  pasrm: row.pasrm ?? '',
  pasnama: row.pasnama ?? '',
  bpjs: number(row.pasnobpjs),
  kk: row.pasnokk ?? '',
  nik: number(row.pasnoktp),
  pastgllahir: tglDashymd(row.pastgllahir),
  pasjk: row.pasjk ?? '',
  pasid_satusehat: number(row.pasid_satusehat),
  goldarah: row.pasgoldarah ?? '',
  pasalamat: row.pasalamat ?? '',
  provinsi: named(row.idprovinsi, row.provinsi),
  kota: named(row.idkota, row.kota),
  kecamatan: named(row.idkecamatan, row.kecamatan),
  wa: row.pastelp ?? '',
  agama: typed(row.agid, row.pasagama) ? other : named(row.agid, row.pasagama),
  agnama: typed(row.agid, row.pasagama),
  pendidikan: typed(row.pendid, row.paspendidikan) ? other : named(row.pendid, row.paspendidikan),
  pendnama: typed(row.pendid, row.paspendidikan),
  pekerjaan: row.paspekerjaan ?? '',
  email: row.pasemail ?? '',
  alergi: row.pasalergi ?? '',
  alergimakanan: row.pasalergimakanan ?? '',
  pasconsent: Number(row.pasconsent ?? 0),
  consents: [1, 2, 3].map(() => Number(row.pasconsent) === 1),
  aktif: Number(row.pasaktif) === 1,
  parentid: Number(row.parentid ?? 0),
  parentrm: row.parentrm ?? '',
  parentnama: row.parentnama ?? '',
  statussambung: Number(row.penhubungan ?? 0),
  penid: row.penid,
  nama_consent: row.pennama ?? '',
  nik_consent: row.pennik ?? '',
  jk_consent: row.penjk ?? '',
  notelp_consent: row.pentelp ?? '',
  alamat_consent: row.penalamat ?? '',
  known_consent: row.pennik || row.pennama || '',
  pengantar_consent: row.penpengantar ?? '',
  noidentitas_consent: row.penidentitas ?? '',
  tgllahir_consent: row.pentgllahir ?? '',
  tempatlahir_consent: row.pentempatlahir ?? '',
});

/** The guardian of a patient is often a patient too. */
export const guardianFrom = ({ pasid, pasrm, pasnama, nik, pasjk, wa, pastgllahir, pasalamat }: Patient): Partial<Patient> => ({
  parentid: pasid,
  parentrm: pasrm,
  parentnama: pasnama,
  nama_consent: pasnama,
  nik_consent: nik,
  jk_consent: pasjk,
  notelp_consent: wa,
  alamat_consent: pasalamat,
  ...unseen,
  known_consent: nik || pasnama,
  tgllahir_consent: pastgllahir,
});

/** How many digits each number has. */
export const digitsOf = { bpjs: 13, kk: 16, nik: 16, nik_consent: 16 };
const numbers = { bpjs: 'No. BPJS', kk: 'No. KK', nik: 'No. NIK', nik_consent: 'NIK penanggung jawab' };

/** What is asked before a number is saved that was typed with too few digits. */
export function shortNumbers(patient: Patient, before: Patient): string | undefined {
  const short = (Object.keys(digitsOf) as (keyof typeof digitsOf)[]).flatMap((name) => {
    const { [name]: number } = patient;
    if (!number || number === before[name] || number.length === digitsOf[name]) return [];
    return `${numbers[name]} ${number} terdiri dari ${number.length} angka, seharusnya ${digitsOf[name]}.`;
  });
  return short.length ? [...short, 'Tetap simpan?'].join('\n\n') : undefined;
}

const unspaced = (name: string | null) => (name ?? '').replace(/\s/g, '');
/** However many blanks they were typed with. */
export const isSameName = (one: string | null, other: string | null): boolean => isSameText(unspaced(one), unspaced(other));

/** What is asked before a patient becomes another person: one without a word of his name, or with another national number. */
export function anotherPerson({ pasnama, nik }: Patient, before: Patient): string[] {
  const words = (name: string): string[] => name.toLowerCase().match(/[^\s.,]{3,}/g) ?? [];
  const known = words(before.pasnama);
  const hasName = isSameName(pasnama, before.pasnama) || words(pasnama).some((word) => known.includes(word));
  return [
    ...(before.pasnama && !hasName ? [`Ubah nama ${before.pasnama} menjadi ${pasnama}?`] : []),
    ...(before.nik && nik && nik !== before.nik ? [`Ubah No. NIK ${before.pasnama} dari ${before.nik} menjadi ${nik}?`] : []),
  ];
}

/** What the server calls each field that a save sends, mostly as it lists it; null stays here. */
const sentAs: Record<keyof Patient, keyof PatientRow | 'pasidkec' | 'agnama' | 'pendnama' | null> = {
  bpjs: 'pasnobpjs',
  kk: 'pasnokk',
  pasnama: 'pasnama',
  goldarah: 'pasgoldarah',
  pasjk: 'pasjk',
  pastgllahir: 'pastgllahir',
  pasalamat: 'pasalamat',
  kecamatan: 'pasidkec',
  wa: 'pastelp',
  pekerjaan: 'paspekerjaan',
  email: 'pasemail',
  alergi: 'pasalergi',
  alergimakanan: 'pasalergimakanan',
  nik: 'pasnoktp',
  pasrm: 'pasrm',
  agama: 'agid',
  pendidikan: 'pendid',
  pendnama: 'pendnama',
  agnama: 'agnama',
  pasid_satusehat: 'pasid_satusehat',
  consents: 'pasconsent',
  nama_consent: 'pennama',
  nik_consent: 'pennik',
  tgllahir_consent: 'pentgllahir',
  statussambung: 'penhubungan',
  jk_consent: 'penjk',
  notelp_consent: 'pentelp',
  pengantar_consent: 'penpengantar',
  noidentitas_consent: 'penidentitas',
  tempatlahir_consent: 'pentempatlahir',
  alamat_consent: 'penalamat',
  // the district says them
  provinsi: null,
  kota: null,
  // of the patient as stored
  pasid: null,
  penid: null,
  pasconsent: null,
  aktif: null,
  known_consent: null,
  parentid: null,
  parentrm: null,
  parentnama: null,
};

type Data = Record<string, unknown>;

/** What a save sends. A field that isn't given stays as the server has it. */
export function patientData(patient: Patient): Data {
  const values: Record<keyof Patient, unknown> = {
    ...patient,
    // another guardian has been typed in since
    ...(patient.known_consent !== (patient.nik_consent || patient.nama_consent) && unseen),
    // a day that couldn't be read stays as the server has it
    pastgllahir: patient.pastgllahir || undefined,
    kecamatan: patient.kecamatan.id,
    agama: patient.agama.id,
    pendidikan: patient.pendidikan.id,
    // the field is hidden, not emptied, when another one is chosen after all
    pendnama: isOther(patient.pendidikan) ? patient.pendnama : '',
    agnama: isOther(patient.agama) ? patient.agnama : '',
    consents: patient.consents.some(Boolean) ? 1 : 0,
  };
  return Object.fromEntries(Object.entries(sentAs).flatMap(([field, name]) => (name ? [[name, values[field as keyof Patient]]] : [])));
}

/** What a form has told the server of a patient. */
export type Told = {
  /** The form as it was when the server last had all of it. */
  before: Patient;
  /** The form at each later try without an answer: it may have arrived. */
  tried: Patient[];
};

/** Where the server lists a field under another name than it takes it. */
const listedAs: Record<string, string> = { pasidkec: 'idkecamatan', agnama: 'pasagama', pendnama: 'paspendidikan' };

/** Fields that belong to each other: a religion and its name, the national number and the id that was found by it, one guardian. */
const together = [/^ag/, /^pend/, /^pas(noktp|id_satusehat)$/, /^pen(?!d)/];

/** A list with what only the other one has. */
function joined(list: string, other: string): string {
  const parts = (text: string) => text.split(/[,;\n]/).map((part) => part.trim());
  const missing = parts(other).filter((part) => part && !parts(list).some((one) => isSameText(one, part)));
  return [list.trim(), ...missing].join(', ');
}

/**
 * What a change sends: what the form has changed, and all else as the server has it now, as a colleague may have changed that.
 * `row`: the patient in the server's list; nothing when he has no number to be found by, and then all of the form is sent.
 */
export function changeData(patient: Patient, { before, tried }: Told, row?: PatientRow): Data {
  const [now, first, ...sent] = [patient, before, ...tried].map(patientData) as [Data, Data, ...Data[]];
  const stored = row ? toPatient(row) : before;
  // what isn't listed isn't sent either
  const listed = Object.entries(patientData(stored)).filter(([name]) => !row || (listedAs[name] ?? name) in row);
  const theirs: Data = Object.fromEntries(listed);
  const isOurs = (name: string) => {
    const group = together.find((one) => one.test(name));
    const names = Object.keys(now).filter((one) => (group ? group.test(one) : one === name));
    const differ = (a: Data, b: Data) => names.some((one) => String(a[one] ?? '') !== String(b[one] ?? ''));
    // what was taken back after a lost answer may be there
    return differ(now, first) || sent.some((one) => differ(one, first) && !differ(one, theirs));
  };
  const data: Data = Object.fromEntries(Object.keys(now).map((name) => [name, (isOurs(name) ? now : theirs)[name]]));
  for (const name of ['pasalergi', 'pasalergimakanan']) {
    const [ours, known] = [data, theirs].map((one) => String(one[name] ?? '')) as [string, string];
    // of two who have each heard of an allergy, neither takes away the other's
    if (known && ours !== known && [first, ...sent].every((one) => one[name] !== known)) data[name] = joined(known, ours);
  }
  const isFirst = !stored.penid && !stored.known_consent;
  const isKnown = [data.pennama, data.pentelp, data.penalamat, data.penhubungan].some(Boolean);
  const isNew = (data.pennik ?? '') !== stored.nik_consent || (isFirst && isKnown);
  return { ...data, penid: stored.penid ?? before.penid, insertpen: isNew ? 1 : 0 };
}

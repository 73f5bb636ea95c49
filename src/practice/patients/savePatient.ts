import type { ApolloClient } from '@apollo/client';
import dayjs from 'dayjs';

import { getSekarang, tglDashymd, tglSpasi } from '#/core/format/dates';
import { isSameText } from '#/core/format/text';
import { catatLogDokter } from '#/core/server/activityLog';
import type { Answer, Id } from '#/core/server/answer';
import { waitFor } from '#/core/server/graphClient';
import { type AskOptions, joinUrl, postForm } from '#/core/server/post';
import { BASE_API_DOKTER, practiceTenant } from '#/core/stage/config';

import { type PatientRow, qKnownPatients, qListPasien } from './documents';
import { changeData, isOther, isSameName, type Patient, patientData, relations, type Told, toPatient } from './patient';

const doctorPost = <T = { status: number; message?: string }>(path: string, fields: object, done?: AskOptions['done']) =>
  postForm<T>(joinUrl(BASE_API_DOKTER(), path), fields, { done });

export const logMenu = { menu: 'Pelayanan - Registrasi Pasien', url: 'prd-tra-registrasi-pasien', ip: '127.0.0.1' };

/** Digits, maybe with letters and signs between them: no half answer, and no server's complaint. */
const recordNumber = /^[\w./-]*\d[\w./-]*$/;

/** The number that the server proposes for a new patient's record; nothing when it doesn't. */
export async function getRm(uid: string): Promise<string> {
  const answer = await doctorPost<unknown>('pasien/get-rm', { uid }, 'any');
  const number = answer.kind === 'done' ? String(answer.data).trim() : '';
  return recordNumber.test(number) ? number : '';
}

export const listInput = (uid: string, reg: string, search: { cari?: string; pasaktif: number; limit?: number; offset?: number }) => ({
  input: { uid: Number(uid), limit: 10, offset: 0, reg, ...search },
});

const isSamePerson = (one: Patient, other: Patient) => isSameName(one.pasnama, other.pasnama) && one.pastgllahir === other.pastgllahir;

/** The patient that one of these tries has made: the same person under the same record number; rejects when nobody can tell. */
export async function findByRm(client: ApolloClient, { uid, reg }: Record<'uid' | 'reg', string>, tried: Patient[]) {
  // of twins that have no name yet, two phones may propose the same number
  const isTried = (one: Patient) =>
    tried.some((form) => isSameText(one.pasrm, form.pasrm) && isSamePerson(one, form) && one.pasjk === form.pasjk);
  const limit = 200;
  for (const cari of new Set(tried.map(({ pasrm }) => pasrm.trim()).filter(Boolean))) {
    // a short number also stands in many others, and in phone numbers
    for (let offset = 0, more = true; more; offset += limit) {
      const variables = listInput(uid, reg, { cari, pasaktif: 1, limit, offset });
      const { data } = await client.query({ query: qListPasien, variables, fetchPolicy: 'no-cache' });
      const rows = data!.DokTransaksiPasienList!;
      const found = rows.flatMap((row) => (row ? [toPatient(row)] : [])).find(isTried);
      if (found) return found;
      more = rows.length === limit;
    }
  }
  return undefined;
}

/** Written as it is dialled from here, or from abroad. */
const phoneOf = (text: string | null) => (text ?? '').replace(/\D/g, '').replace(/^(62|0)/, '');

/** What the list is searched by: a phone number that was copied with blanks, or as from abroad, stands there in another way. */
export const searchOf = (text: string): string => (!/[a-z]/i.test(text) && /^8\d{7,}$/.test(phoneOf(text)) ? phoneOf(text) : text);

/** Within a year, or nobody knows: a day of birth that was reckoned from an age is no nearer. */
export const isBornNear = (one: string, other: string): boolean => !(Math.abs(dayjs(one).diff(other, 'day')) > 366);

/**
 * Those in the list who seem to be this patient, also if they were deleted. It is only searched by name and phone, and names are spelled in many
 * ways: each word is looked for. Nobody when it can't be asked.
 */
export async function findKnown(client: ApolloClient, { uid, reg }: Record<'uid' | 'reg', string>, patient: Patient) {
  const { nik, bpjs, pastgllahir } = patient;
  const [name, phone] = [patient.pasnama.trim(), phoneOf(patient.wa)];
  const search = async (cari: string, pasaktif: number) => {
    const variables = listInput(uid, reg, { cari, pasaktif, limit: 200 });
    // one of so many answers is easily lost, and the save waits for all of them
    const context = waitFor(10_000);
    const answer = await client.query({ query: qKnownPatients, variables, context, fetchPolicy: 'no-cache' }).catch(() => undefined);
    return answer?.data?.DokTransaksiPasienList?.flatMap((row) => row ?? []) ?? [];
  };
  const searches = [name, ...name.split(/\s+/).filter((word) => word.length > 2), phone].filter(Boolean);
  const rows = (await Promise.all([1, 2].flatMap((state) => [...new Set(searches)].map((cari) => search(cari, state))))).flat();
  return rows.filter((row) => {
    const hasNik = nik && row.pasnoktp === nik;
    const hasName = isSameName(row.pasnama, name);
    const hasCard = bpjs && row.pasnobpjs === bpjs;
    const hasPhone = phone && phoneOf(row.pastelp) === phone;
    const born = tglDashymd(row.pastgllahir);
    // a baby comes with his mother's card and phone
    return hasNik || (hasName && (hasCard || hasPhone || isBornNear(born, pastgllahir))) || (born === pastgllahir && (hasCard || hasPhone));
  });
}

/** A new patient; the answer's `data` is the id. */
export async function createPatient(uid: string, patient: Patient): Promise<Answer<{ data?: Id }>> {
  const data = { ...patientData(patient), passtatussambung: 0 };
  const made = await doctorPost<{ data?: Id }>('pasien-v2/create', { uid, tgl: getSekarang().slice(0, 16), data });
  return made.kind === 'done' && !Number(made.data.data) ? { kind: 'failed', error: new Error('the answer has no id') } : made;
}

type Change = {
  uid: string;
  patient: Patient;
  /** Is kept up to date. */
  told: Told;
  /** Only a visit's registration tells the server whose relative the patient is. */
  isVisit?: boolean;
};

/**
 * Changes a patient, and leaves alone what colleagues have changed meanwhile. Another guardian is made only once: an earlier
 * press may have done it. `was`: the patient as the server had it.
 */
export async function changePatient({ uid, patient, told, isVisit }: Change) {
  const { pasid } = told.before;
  const stored = await storedPatient(uid, pasid, [told.before, ...told.tried, patient]);
  // who had a number and isn't found by it has another one by now: his data isn't sent from an old form
  if (!stored || (told.before.pasrm && !stored.row))
    return { changed: { kind: 'failed' as const, error: new Error('nobody tells of the patient') } };
  const data = changeData(patient, told, stored.row);
  data.passtatussambung = isVisit ? data.penhubungan : 0;
  const changed = await doctorPost<{ data?: Id }>(`pasien-v2/update?id=${pasid}`, { uid, data });
  if (changed.kind === 'failed') told.tried.push(patient);
  if (changed.kind === 'done') Object.assign(told, { before: { ...patient, pasid }, tried: [] });
  return { was: stored.row && toPatient(stored.row), changed };
}

/** The patient as the server has it at this moment, under any number that the form has had; nothing when nobody can tell. */
async function storedPatient(uid: string, pasid: number, forms: Patient[]): Promise<{ row?: PatientRow } | undefined> {
  for (const pasrm of new Set(forms.map((form) => form.pasrm).filter(Boolean))) {
    const answer = await doctorPost<PatientRow[]>('pasien-v2/mobile-pasien', { uid, pasrm, device: 'web' }, 'any');
    if (answer.kind !== 'done' || !Array.isArray(answer.data)) return undefined;
    // two patients may share a number, and not every server tells their ids
    const isHis = (one: PatientRow) => (one.pasid ? Number(one.pasid) === pasid : forms.some((form) => isSamePerson(form, toPatient(one))));
    const row = answer.data.find(isHis);
    if (row) return { row };
  }
  return {};
}

export const deletePatient = ({ pasid }: Patient) => doctorPost(`pasien-v2/hapus?id=${pasid}`, { a: practiceTenant }, 'not 0');
export const activatePatient = ({ pasid }: Patient) => doctorPost(`pasien-v2/aktif?id=${pasid}`, { a: practiceTenant }, 'not 0');

/** A patient in the words of the activity log. */
const inWords = (patient: Patient) => ({
  'No. BPJS': patient.bpjs,
  'No. KK': patient.kk,
  NIK: patient.nik,
  'Nama Pasien': patient.pasnama,
  'Tanggal Lahir': tglSpasi(patient.pastgllahir),
  'ID Satu Sehat': patient.pasid_satusehat,
  'Golongan Darah': patient.goldarah,
  'Alamat Lengkap': patient.pasalamat,
  Provinsi: patient.provinsi.nama,
  Kota: patient.kota.nama,
  Kecamatan: patient.kecamatan.nama,
  'No. WA': patient.wa,
  Agama: isOther(patient.agama) ? patient.agnama : patient.agama.nama,
  Pendidikan: isOther(patient.pendidikan) ? patient.pendnama : patient.pendidikan.nama,
  Pekerjaan: patient.pekerjaan,
  'E-mail': patient.email,
  'Alergi Obat': patient.alergi,
  'Alergi Makanan': patient.alergimakanan,
  'Nama Penanggungjawab': patient.nama_consent,
  'NIK Penanggungjawab': patient.nik_consent,
  'Hubungan Penanggungjawab': relations[patient.statussambung - 1]?.text,
  'Jenis Kelamin Penanggungjawab': patient.jk_consent,
  'No. Telepon Penanggungjawab': patient.notelp_consent,
  'Alamat Penanggungjawab': patient.alamat_consent,
});

export const logPatient = (uid: string, keterangan: string, change?: { before?: Patient; after: Patient }) =>
  catatLogDokter({
    ...logMenu,
    uid,
    keterangan,
    ...(change && {
      before: JSON.stringify(change.before ? inWords(change.before) : {}),
      after: JSON.stringify(inWords(change.after)),
    }),
  });

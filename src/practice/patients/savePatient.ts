import type { ApolloClient } from '@apollo/client';

import { getSekarang, tglSpasi } from '#/core/format/dates';
import { catatLogDokter } from '#/core/server/activityLog';
import type { Answer, Id } from '#/core/server/answer';
import { joinUrl, postForm } from '#/core/server/post';
import { BASE_API_DOKTER, practiceTenant } from '#/core/stage/config';

import { type PatientRow, qListPasien } from './documents';
import { isOther, type Patient, patientData, relations, toPatient } from './patient';

const doctorPost = <T = { status: number; message?: string }>(path: string, fields: object, done?: 'any') =>
  postForm<T>(joinUrl(BASE_API_DOKTER(), path), fields, { done });

export const logMenu = { menu: 'Pelayanan - Registrasi Pasien', url: 'prd-tra-registrasi-pasien', ip: '127.0.0.1' };

/** The number that the server proposes for a new patient's record; nothing when it doesn't. */
export async function getRm(uid: string): Promise<string> {
  const answer = await doctorPost<unknown>('pasien/get-rm', { uid }, 'any');
  const number = answer.kind === 'done' ? answer.data : undefined;
  return typeof number === 'string' || typeof number === 'number' ? String(number) : '';
}

export const listInput = (uid: string, reg: string, search: { cari?: string; pasaktif: number; limit?: number }) => ({
  input: { uid: Number(uid), limit: 10, offset: 0, reg, ...search },
});

/** The same person under the same record number, if there is one; rejects when nobody can tell. */
export async function findByRm(client: ApolloClient, { uid, reg }: Record<'uid' | 'reg', string>, patient: Patient) {
  // a short number also stands in many others, and in phone numbers
  const variables = listInput(uid, reg, { cari: patient.pasrm, pasaktif: 1, limit: 200 });
  const { data } = await client.query({ query: qListPasien, variables, fetchPolicy: 'no-cache' });
  return data!
    .DokTransaksiPasienList!.map((row) => row && toPatient(row))
    .find((one) => one?.pasrm === patient.pasrm && one.pasnama === patient.pasnama && one.pastgllahir === patient.pastgllahir);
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
  /** As the form got the patient. */
  before: Patient;
  /** What only a visit's registration sends. */
  more?: object;
};

/**
 * Changes a patient. Another guardian is made only once, and an earlier press may have done it: that is looked up first.
 * `was`: the patient as the server had it.
 */
export async function changePatient({ uid, patient, before, more = { passtatussambung: 0 } }: Change) {
  const stored = await storedPatient(uid, patient, before);
  if (stored.kind === 'failed' && patient.nik_consent !== before.nik_consent) return { changed: stored };
  const was = stored.kind === 'done' ? stored.data : undefined;
  const data = { ...patientData(patient, was ?? before), ...more };
  return { was, changed: await doctorPost<{ data?: Id }>(`pasien-v2/update?id=${before.pasid}`, { uid, data }) };
}

/** The patient as the server has it at this moment, under the number before or the new one; nothing when it is under neither. */
async function storedPatient(uid: string, patient: Patient, { pasid, pasrm }: Patient): Promise<Answer<Patient | undefined>> {
  for (const number of new Set([pasrm, patient.pasrm])) {
    const answer = await doctorPost<PatientRow[]>('pasien-v2/mobile-pasien', { uid, pasrm: number, device: 'web' }, 'any');
    if (answer.kind !== 'done' || !Array.isArray(answer.data)) return { kind: 'failed', error: new Error('nobody tells of the patient') };
    const found = answer.data.map(toPatient).find((one) => one.pasid === pasid);
    if (found) return { kind: 'done', data: found };
  }
  return { kind: 'done', data: undefined };
}

export const deletePatient = ({ pasid }: Patient) => doctorPost(`pasien-v2/hapus?id=${pasid}`, { a: practiceTenant });
export const activatePatient = ({ pasid }: Patient) => doctorPost(`pasien-v2/aktif?id=${pasid}`, { a: practiceTenant });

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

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

/** The id of this patient, the same person under the same record number; 0 when there is none, nothing when nobody can tell. */
export async function findByRm(
  client: ApolloClient,
  { uid, reg }: Record<'uid' | 'reg', string>,
  patient: Patient,
): Promise<number | undefined> {
  try {
    // a short number also stands in many others, and in phone numbers
    const variables = listInput(uid, reg, { cari: patient.pasrm, pasaktif: 1, limit: 200 });
    const { data } = await client.query({ query: qListPasien, variables, fetchPolicy: 'no-cache' });
    const found = data?.DokTransaksiPasienList?.map((row) => row && toPatient(row)).find(
      (one) => one?.pasrm === patient.pasrm && one.pasnama === patient.pasnama && one.pastgllahir === patient.pastgllahir,
    );
    return data?.DokTransaksiPasienList ? (found?.pasid ?? 0) : undefined;
  } catch {
    return undefined;
  }
}

/** A new patient; the answer's `data` is the id. */
export async function createPatient(uid: string, patient: Patient): Promise<Answer<{ data?: Id }>> {
  const data = { ...patientData(patient), passtatussambung: 0 };
  return doctorPost('pasien-v2/create', { uid, tgl: getSekarang().slice(0, 16), data });
}

/** Changes a patient. `more`: what only a visit's registration sends. */
export const updatePatient = (uid: string, patient: Patient, before: Patient, more: object = { passtatussambung: 0 }) =>
  doctorPost(`pasien-v2/update?id=${patient.pasid}`, { uid, data: { ...patientData(patient, before), ...more } });

export const deletePatient = ({ pasid }: Patient) => doctorPost(`pasien-v2/hapus?id=${pasid}`, { a: practiceTenant });
export const activatePatient = ({ pasid }: Patient) => doctorPost(`pasien-v2/aktif?id=${pasid}`, { a: practiceTenant });

/** The patient as the server has it at this moment, for the log. */
export async function storedPatient(uid: string, pasrm: string): Promise<Patient | undefined> {
  const answer = await doctorPost<PatientRow[]>('pasien-v2/mobile-pasien', { uid, pasrm, device: 'web' }, 'any');
  const row = answer.kind === 'done' && Array.isArray(answer.data) ? answer.data[0] : undefined;
  return row && toPatient(row);
}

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

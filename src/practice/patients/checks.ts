import { tglDashymd } from '#/core/format/dates';
import { empty } from '#/core/format/text';
import type { Numeric } from '#/core/server/answer';
import { joinUrl, postForm } from '#/core/server/post';
import { BASE_API_BPJS_PCARE, BASE_API_SATUSEHAT, practiceTenant } from '#/core/stage/config';

import type { Patient } from './patient';

/** BPJS and SatuSehat are asked through the back office, which holds the keys. Nobody waits longer for them. */
const timeout = 30_000;

export const pcarePost = <T>(path: string, uid: string, fields: object) =>
  postForm<T>(joinUrl(BASE_API_BPJS_PCARE(), `bpjs-jkn/${path}`), { a: practiceTenant, ...fields, uid }, { done: 'any', timeout });

type PcareAnswer<R> = { metaData?: { code?: number | string; message?: string }; response?: R | null };

export type Poli = { value: string; text: string };

/** The polis that a visit can be registered for; nothing when the server doesn't tell. */
export async function getPoliBpjs(uid: string): Promise<Poli[] | undefined> {
  const fields = { url: 'poli/fktp/1/100', services: 'pcare' };
  const answer = await pcarePost<PcareAnswer<{ list?: { kdPoli: string; nmPoli: string }[] }>>('get-data-pcare', uid, fields);
  const list = answer.kind === 'done' ? answer.data?.response?.list : undefined;
  // an error has no list
  if (!Array.isArray(list)) return undefined;
  return list.map(({ kdPoli, nmPoli }) => ({ value: kdPoli, text: nmPoli }));
}

type Answered = {
  ketAktif?: string;
  noKartu?: string;
  noKTP?: string;
  nama?: string;
  sex?: string;
  tglLahir?: string;
  jnsPeserta?: { nama?: string };
  golDarah?: string;
  noHP?: string;
  kdProviderPst?: { kdProvider?: string; nmProvider?: string };
  hubunganKeluarga?: string;
};

export type Member = {
  /** The member's numbers, as far as the insurer knows them, and all else of the person. */
  numbers: Partial<Pick<Patient, 'bpjs' | 'nik'>>;
  person: Partial<Pick<Patient, 'pasnama' | 'pekerjaan' | 'goldarah' | 'wa' | 'pasjk' | 'pastgllahir'>>;
  kdProvider: string;
  nmProvider: string;
  hubunganKeluarga: string;
};

/** `message` says why there is no active member; `unknown` when nobody answered. */
export type Check = { member: Member } | { member?: undefined; message: string; unknown?: boolean };

export type NumberKind = 'bpjs' | 'nik';
export const numberLabels = { bpjs: 'No. BPJS', nik: 'No. NIK' };

const memberOf = ({ sex, tglLahir, kdProviderPst, jnsPeserta, ...known }: Answered): Member => ({
  numbers: { bpjs: known.noKartu || undefined, nik: known.noKTP || undefined },
  person: {
    pasnama: known.nama ?? '',
    pekerjaan: jnsPeserta?.nama ?? '',
    goldarah: known.golDarah?.trim() ?? '',
    wa: known.noHP ?? '',
    pasjk: sex === 'L' ? 'Laki-laki' : 'Perempuan',
    // they write the day first
    ...(tglLahir && { pastgllahir: tglLahir.split('-').reverse().join('-') }),
  },
  kdProvider: kdProviderPst?.kdProvider ?? '',
  nmProvider: kdProviderPst?.nmProvider ?? '',
  hubunganKeluarga: known.hubunganKeluarga ?? '',
});

/** Whether a card number or a national number belongs to somebody whom the BPJS insures now. */
export async function cekPasienPcare(uid: string, type: NumberKind, number: string): Promise<Check> {
  const label = numberLabels[type];
  if (!number) return { message: `Harap isi ${label}` };
  const fields = { tglPelayanan: tglDashymd(new Date()), noKartu: number, type, services: 'pcare' };
  const answer = await pcarePost<PcareAnswer<Answered>>('get-pasien-bpjs', uid, fields);
  if (answer.kind !== 'done' || !answer.data?.metaData) return { message: '[CPC03] Terjadi Kesalahan saat cekPasienPcare', unknown: true };
  const { metaData, response } = answer.data;
  const status = response?.ketAktif ?? '';
  if (response && Number(metaData.code) === 200 && status === 'AKTIF') return { member: memberOf(response) };
  if (!empty(status) && status !== 'AKTIF') return { message: `[CPC01] Pasien BPJS tidak aktif : ${status}` };
  const again = `harap periksa kembali ${label} yang anda inputkan dan silakan coba lagi`;
  return { message: `[CPC02] Pasien BPJS tidak ditemukan, ${again}` };
}

const satuSehatPost = <T>(path: string, uid: string, fields: object, done?: 'any') =>
  postForm<T>(
    joinUrl(BASE_API_SATUSEHAT(), `satusehat-pasien/${path}`),
    { reg: 'dbdok', a: `vb38_${uid}`, kl_id: uid, userid: uid, ...fields },
    { done, timeout },
  );

type Bundle = { message?: string; data?: { total?: Numeric; entry?: { resource?: { id?: string } }[] } };

/** The patient's id at SatuSehat: '' when there is none, nothing when that can't be found out. `message` is for the doctor. */
export async function getIdPasienSatuSehat(
  uid: string,
  { nik, pasnama, pastgllahir }: Pick<Patient, 'nik' | 'pasnama' | 'pastgllahir'>,
): Promise<{ id?: string; message?: string }> {
  const answer = await satuSehatPost<Bundle>('cari-id-satusehat-v2', uid, { pasnoktp: nik, pasnama, pastgllahir });
  const unknown = { message: 'Terjadi kesalahan saat get ID SatuSehat.' };
  if (answer.kind === 'failed') return unknown;
  if (answer.kind === 'refused') return { id: '', message: answer.message || 'Gagal menghubungkan ke Satu Sehat' };
  const { total, entry } = answer.data.data ?? {};
  const id = Number(total) > 0 ? entry?.[0]?.resource?.id : undefined;
  if (id) return { id };
  // half an answer says nothing of the patient
  if (String(total) !== '0') return unknown;
  return { id: '', message: `Pasien dengan NIK ${nik}, Nama ${pasnama}, Tanggal Lahir ${pastgllahir} tidak ditemukan di Satu Sehat` };
}

/** Tells SatuSehat of the consent that the patient's record holds by now. Nobody waits for it. */
export function updateConsent(uid: string, pasid_satusehat: string): void {
  if (!pasid_satusehat) return;
  void satuSehatPost('update-consent', uid, { pasid_satusehat }, 'any').then((answer) => {
    if (answer.kind === 'failed') console.log('Terjadi Kesalahan saat Update Consent [TP006]', answer.error.message);
  });
}

/** Links all patients of the practice at once. */
export const syncAllPatients = (uid: string) =>
  postForm(joinUrl(BASE_API_SATUSEHAT(), 'satusehat-pasien/sync-all-pasien'), { a: `vb38_${uid}`, uid }, { done: 'not 0' });

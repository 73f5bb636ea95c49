import { readNote, writeNote } from '#/core/device/notes';
import { getSekarang, tglDashNoSpace, tglDashymd, tglSingkatID } from '#/core/format/dates';
import { catatLogDokter } from '#/core/server/activityLog';
import { triggerEventBus } from '#/core/server/eventBus';
import { joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { BASE_API_DOKTER, practiceTenant } from '#/core/stage/config';
import { pcarePost, updateConsent } from '#/practice/patients/checks';
import type { Patient, Told } from '#/practice/patients/patient';
import { changePatient, logMenu } from '#/practice/patients/savePatient';

/** What the doctor tells the insurer of a visit. */
export const emptyPcare = {
  jeniskunjungan: 1,
  perawatan: 10,
  kdPoli: '001',
  keluhan: '',
  tb: '',
  bb: '',
  lingkar: '',
  sistole: '',
  diastole: '',
  resprate: '',
  heartrate: '',
};
export type PcareEntry = typeof emptyPcare;

/** The insurer's registration of a visit. */
export const pcareRecord = (entry: PcareEntry, { kdProvider, noKartu, date }: { kdProvider: string; noKartu: string; date: Date }) => ({
  kdProviderPeserta: kdProvider,
  tglDaftar: tglDashNoSpace(date),
  noKartu,
  kdPoli: entry.kdPoli,
  keluhan: entry.keluhan,
  kunjSakit: entry.jeniskunjungan,
  sistole: entry.sistole,
  diastole: entry.diastole,
  beratBadan: entry.bb,
  tinggiBadan: entry.tb,
  respRate: entry.resprate,
  lingkarPerut: entry.lingkar,
  heartRate: entry.heartrate,
  rujukBalik: 0,
  kdTkp: entry.perawatan,
});
type PcareRecord = ReturnType<typeof pcareRecord>;

/** Of which day's visit something was sent, and when. */
type Sent = { day: string; at: number };

/**
 * What was sent for a patient's visit and can't be looked up: whether it has arrived. It is written down before the
 * request goes out, so that a second one isn't sent unasked, also when the app was closed meanwhile.
 */
type Note = {
  /** What the insurer was told, and the number that he gave it; none as long as nobody has answered. */
  insurer?: Sent & { record: PcareRecord; number?: string };
  visit?: Sent;
  /** The doctor has said that there is no such visit. What the insurer has of it waits until it is registered for its day. */
  isMissing?: boolean;
};

/**
 * Whoever has chosen a wrong day corrects it soon, and what was sent before midnight is tried again after it. Later another day's visit
 * is another one.
 */
const isNear = (at: number, time = Date.now()) => Math.abs(time - at) < 3 * 3_600_000;

/** The note of the visit on this day, and those of the patient's other visits. */
async function notesFor(key: string, day: string) {
  const kept = JSON.parse((await readNote(key)) ?? '[]') as Note[];
  const whose = (is: (sent: Sent) => boolean) => kept.find(({ insurer, visit }) => [insurer, visit].some((sent) => sent && is(sent)));
  const note = whose((sent) => sent.day === day) ?? whose(({ at }) => isNear(at)) ?? {};
  const others = kept.filter((one) => one !== note);
  const write = (change: Note, to = note) => {
    Object.assign(to, change);
    const open = [...others, note].filter(({ insurer, visit }) => insurer ?? visit);
    return writeNote(key, open.length ? JSON.stringify(open) : null);
  };
  return { note, others, write };
}

/** The visits that were registered last on this phone: whose they are, their day, and when they were sent; an earlier release left that out. */
async function lastVisits(uid: string) {
  const key = `terdaftar-${uid}`;
  const visits = JSON.parse((await readNote(key)) ?? '[]') as string[];
  return {
    /** The day of the patient's visit that may be the one of this time. */
    dayOf: (pasid: number, date: Date) =>
      visits
        .map((visit) => visit.split(' ') as [string, string, string?])
        .find(([whose, day, at]) => whose === String(pasid) && (day === tglDashymd(date) || isNear(Number(at), date.getTime())))?.[1],
    add: (pasid: number, { day, at }: Sent) => {
      visits.unshift(`${pasid} ${day} ${at}`);
      return writeNote(key, JSON.stringify(visits.slice(0, 200)));
    },
  };
}

const stands = 'Di PCare tetap tercatat data pendaftaran yang pertama.';
const unsure = 'Mungkin sudah terdaftar. Periksa dulu.';

type Insured = { metaData?: { message?: string }; response?: { message?: string } | null };
type Visit = { kunid?: number | string; kunnomer?: string; message?: string };

type Doctor = { dokid_satusehat?: string; polid_satusehat?: string };

type VisitToSave = {
  uid: string;
  patient: Patient;
  told: Told;
  date: Date;
  /** Nothing when the insurer isn't told. */
  pcare?: PcareRecord;
  /** Asks the doctor. */
  confirm: (question: string) => Promise<boolean>;
};

/**
 * `kunid` when there is a visit now, `unsaved` when what was changed of the patient may be missing, `found` is the day of
 * an earlier try's that the doctor has found. `messages` are for the doctor, and `read` follows once they were.
 */
type Saved = { kunid?: string; unsaved?: boolean; found?: string; messages: string[]; read?: () => Promise<void> };

/** Registers a patient's visit, with the insurer first. */
export async function saveVisit(save: VisitToSave): Promise<Saved> {
  const { uid, patient, date, pcare, confirm } = save;
  const sendAgain = (what: string, { day }: Sent) =>
    confirm(`${what} pasien ini pada ${tglSingkatID(day)} mungkin sudah terdaftar. Belum ada, kirim lagi?`);
  const day = tglDashymd(date);
  const { note, others, write } = await notesFor(`kunjungan-${uid}-${patient.pasid}`, day);
  /** What the insurer has of a visit that is there isn't the next one's, though the doctor may never read that it is. */
  const belongsToVisit = () => write({ insurer: undefined });
  const registered = await lastVisits(uid);
  /** He knows that it is there: the next one is another visit. */
  const isKnown = async (sent: Sent) => {
    await registered.add(patient.pasid, sent);
    await write({ visit: undefined });
  };

  for (const other of others) {
    const left = other.visit ?? other.insurer;
    if (!left || other.isMissing) continue;
    const maybe = `Kunjungan pasien ini pada ${tglSingkatID(left.day)} mungkin belum terdaftar.`;
    const isThere = await confirm(
      `${maybe} Jika memang belum, daftarkan nanti dengan Tanggal Kunjungan itu.\n\nApakah kunjungan itu sudah terdaftar?`,
    );
    if (isThere) await registered.add(patient.pasid, left);
    await write({ visit: undefined, ...(isThere ? { insurer: undefined } : { isMissing: true }) }, other);
  }
  if (note.visit && !(await sendAgain('Kunjungan', note.visit))) {
    if (!(await confirm(`Apakah kunjungan pada ${tglSingkatID(note.visit.day)} itu sudah terdaftar?`))) return { messages: [] };
    await belongsToVisit();
    const failed = await updatePatient(save);
    if (failed) return { messages: [failed] };
    const { day: found } = note.visit;
    await isKnown(note.visit);
    return { found, messages: [] };
  }
  const last = note.visit ? undefined : registered.dayOf(patient.pasid, date);
  const another = `${patient.pasnama} sudah terdaftar untuk kunjungan pada ${tglSingkatID(last)}. Daftarkan satu kunjungan lagi?`;
  if (last && !(await confirm(another))) return { messages: [] };

  const messages: string[] = [];
  let kunpcareno = '';
  if (pcare) {
    // another card is another person's
    const earlier = note.insurer?.record.noKartu === pcare.noKartu ? note.insurer : undefined;
    if (earlier?.number === undefined) {
      if (earlier && !(await sendAgain('Pendaftaran PCare', earlier)))
        return { messages: ['Jika sudah terdaftar di PCare, pilih "Tidak" pada Entri Pendaftaran PCare, lalu daftarkan kunjungannya.'] };
      const insurer = { day, at: Date.now(), record: pcare };
      await write({ insurer });
      const answer = await pcarePost<Insured>('add-pendaftaran-pcare', uid, { data: pcare });
      if (answer.kind !== 'done' || !answer.data?.metaData) return { messages: [`[RGP01] Terjadi Kesalahan entri data PCare. ${unsure}`] };
      const { metaData, response } = answer.data;
      if (metaData.message !== 'CREATED') {
        await write({ insurer: earlier });
        const refused = `[RGP02] Gagal menambahkan Data Pendaftaran PCare dengan No. Kartu ${pcare.noKartu}. `;
        return { messages: [refused + (metaData.message ?? '')] };
      }
      await write({ insurer: { ...insurer, number: response?.message ?? '' } });
    } else if (JSON.stringify(earlier.record) !== JSON.stringify(pcare)) messages.push(stands);
    kunpcareno = note.insurer!.number!;
  } else if (note.insurer?.number !== undefined) messages.push(stands);

  const earlier = note.visit;
  const sent = { day, at: Date.now() };
  await write({ visit: sent, isMissing: undefined });
  const [changed, visit] = await Promise.all([updatePatient(save), createVisit(save, kunpcareno)]);
  if (changed) messages.push(changed);
  if (visit.kunid) {
    await belongsToVisit();
    tellOfVisit(save, visit);
    const made = ['Berhasil membuat kunjungan pasien.', ...messages];
    return { kunid: String(visit.kunid), unsaved: changed !== undefined, messages: made, read: () => isKnown(sent) };
  }
  // who refuses says why; half an answer may have left a visit behind
  if (!visit.message) return { messages: [`Terjadi kesalahan saat membuat kunjungan pasien. ${unsure}`, ...messages] };
  await write({ visit: earlier });
  return { messages: [visit.message, ...messages] };
}

/** Gives what went wrong. */
export async function updatePatient({ uid, patient, told }: Pick<VisitToSave, 'uid' | 'patient' | 'told'>): Promise<string | undefined> {
  const { changed } = await changePatient({ uid, patient, told, isVisit: true });
  if (changed.kind === 'refused') return `${changed.message} [TP0002]`;
  if (changed.kind === 'failed') return 'Terjadi kesalahan saat Mengubah Pasien. [TP0001]';
  updateConsent(uid, patient.pasid_satusehat);
  return undefined;
}

async function createVisit({ uid, patient: { pasid, pasnama }, date }: VisitToSave, kunpcareno: string): Promise<Visit> {
  const data = { pasid, kunketerangan: `Kunjungan Pasien ${pasnama}`, kunpcareno };
  const url = joinUrl(BASE_API_DOKTER(), 'kunjungan-v2/create');
  const answer = await postForm(url, { uid, data, tglreg: getSekarang(date) }, { done: 'any' });
  return Object(answer.kind === 'done' && answer.data) as Visit;
}

/** SatuSehat and the activity log hear of it; nobody waits for them. */
function tellOfVisit({ uid, patient }: VisitToSave, { kunid, kunnomer }: Visit): void {
  const tell = async () => {
    const [{ nama_lengkap: doknama }, doctor] = await Promise.all([readSession('nama_lengkap'), getDataUser(uid)]);
    const data_satusehat = JSON.stringify({
      kunnomer,
      pasid_satusehat: patient.pasid_satusehat,
      pasnama: patient.pasnama,
      dokid_satusehat: doctor.dokid_satusehat ?? '',
      doknama,
      polid_satusehat: doctor.polid_satusehat ?? '',
      polnama: 'Ruang Pemeriksaan',
    });
    const params = { data_satusehat, userid: uid, klid: uid, appid: practiceTenant, reg: 'dbdok', kunid };
    await triggerEventBus('kunjungan', 'satusehat-kunjungan/create', params);
  };
  void tell();
  void catatLogDokter({ ...logMenu, uid, keterangan: `Menambahkan kunjungan ${kunnomer}` });
}

/** What SatuSehat calls the doctor and his room; empty when the server doesn't tell. */
async function getDataUser(uid: string): Promise<Doctor> {
  const url = joinUrl(BASE_API_DOKTER(), `ap-user-dokter/view?id=${uid}`);
  const answer = await postForm<{ data?: Doctor }>(url, { a: practiceTenant }, { done: 'any' });
  return (answer.kind === 'done' && answer.data?.data) || {};
}

import { useApolloClient } from '@apollo/client/react';
import { useCallback, useRef, useState } from 'react';

import { UploadGambarS3 } from '#/core/cloud/pictures';
import { confirmed } from '#/core/device/alert';
import { getSekarang } from '#/core/format/dates';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved } from '#/core/hooks/useCreate';
import { answerOf } from '#/core/server/graphAnswer';
import { s3KORAConfig } from '#/core/stage/config';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { conditionText } from '#/dental/tooth/conditionText';
import { isDrawn } from '#/dental/tooth/drawing';
import { storedFor } from '#/dental/tooth/stored';
import { drawingFields, type Tooth } from '#/dental/tooth/teeth';

import { insertFull, insertLite, qKlTraRekMedGigiPasienDetail, type Save, type Saved, updateFull, updateLite } from './documents';
import { contents, type DentalRecord, diagnoses, entries, type Field, type PhotoField, photoKinds } from './fields';
import { dentalPictures } from './pictures';
import { changedIn, type Chosen, diagnosisError, type Form, readRecord, takeIn, writeRecord } from './record';

export type DentalSession = Record<'appid' | 'reg' | 'gr_id', string>;
/** A condition that was found on a tooth: its id, code and meaning. */
export type Finding = { id: string; code: string; meaning: string };

const trouble = 'Telah terjadi kesalahan. Silakan coba lagi.';
const emptied = '(dikosongkan)';
const notYours = 'Isian Anda di sana belum tersimpan. Periksa, lalu tekan Simpan lagi untuk menggantinya.';
const untouched = (record: DentalRecord): Form => ({ record, saved: record, sent: record, contested: [], photos: {}, uploaded: {} });
const merge = (record: DentalRecord, change: Partial<DentalRecord>) => ({ ...record, ...change }) as DentalRecord;

/** Ends a save, with what the user reads. */
class NotSaved extends Error {
  constructor(
    message: string,
    readonly title?: string,
  ) {
    super(message);
  }
}

/** What was entered stays here until the server has it. One save runs at a time; each begins where the last one failed. */
export function useDentalRecord(first: DentalRecord, session: DentalSession, warn: Alerts['warn']) {
  const client = useApolloClient();
  const [form, draw] = useState<Form>(() => untouched(first));
  /** The form as it is, also before it is drawn. */
  const now = useRef(form);
  const put = useCallback((change: Partial<Form>) => {
    now.current = { ...now.current, ...change };
    draw(now.current);
  }, []);
  const set = useCallback((change: Partial<DentalRecord>) => put({ record: merge(now.current.record, change) }), [put]);
  /** What the server has too. */
  const keep = (change: Partial<DentalRecord>) => {
    const saved = merge(now.current.saved, change);
    put({ record: merge(now.current.record, change), saved, sent: saved });
  };

  /** The record of a visit as the server has it, also of one that has none yet. Old visits may have two. */
  const find = async (kunid: string | null, rmid: string | null): Promise<DentalRecord> => {
    const variables = { affid: session.appid, reg: session.reg, idpasien: kunid ?? '' };
    const request = client.query({ query: qKlTraRekMedGigiPasienDetail, variables, fetchPolicy: 'no-cache' });
    const answer = await answerOf(request, 'qKlTraRekMedGigiPasienDetail');
    const rows = (answer.kind === 'done' && answer.data.data) || [];
    // another record in its place would take what was entered for this one
    const row = rmid ? rows.find((one) => one.rmid === rmid) : rows[0];
    if (!row) throw new NotSaved(trouble);
    const record = readRecord(row);
    return { ...record, kunid, pasid: record.pasid || now.current.record.pasid };
  };

  const send = <A extends object, K extends keyof A>(
    save: Save<A>,
    field: K,
    names: readonly (keyof DentalRecord)[] = [],
    more: Partial<Record<string, string | null>> = {},
    record = now.current.record,
  ) => {
    const { kunid, pasid, kunnomer, rmid } = record;
    const identity = { affid: session.appid, kunid, pasid, kunnomer, uid: session.gr_id, tgl: getSekarang(), reg: session.reg };
    const variables = { ...identity, ...(rmid && { rmid }), ...writeRecord(record, names), ...more };
    return answerOf(client.mutate({ mutation: save(), variables }), field);
  };

  const look = async () => {
    const { record: before } = now.current;
    const found = await find(before.kunid, before.rmid);
    put(takeIn(now.current, found));
    if (found.pasid !== before.pasid) {
      const [owner, former] = [found, before].map(({ pasnama, pasrm }) => `${pasnama} (${pasrm})`);
      throw new NotSaved(
        `Pasien kunjungan ini telah diganti: sekarang ${owner}, bukan lagi ${former}. Periksa isian Anda, lalu coba lagi.`,
      );
    }
  };

  /** The drawings that the user has seen, or made. */
  const seen = useRef(new Set<string | null | undefined>());
  const openTeeth = async () => {
    await look();
    seen.current = new Set(drawingFields.map((name) => now.current.record[name]));
  };

  /** Sees to it that there is a record to change. `whole`: where a bare one is refused, one with all entries is tried. */
  const begin = async (whole: boolean) => {
    if (now.current.record.rmid) return;
    await look();
    if (now.current.record.rmid) return;
    const made = await send(insertLite, 'mKlTraRekMedGigiInsertPasien');
    if (made.kind === 'failed') throw new NotSaved(`${trouble} ${maybeSaved}`);
    if (made.kind === 'done' && made.data.getinsertedid) return keep({ rmid: String(made.data.getinsertedid) });
    // an earlier try may have arrived only now
    await look();
    if (now.current.record.rmid) return;
    put({ sent: now.current.record });
    const full = whole && made.kind === 'refused' ? await send(insertFull, 'mKlTraRekMedGigiInsertPasien', contents.insertFull) : made;
    if (full.kind === 'failed') throw new NotSaved(`${trouble} ${maybeSaved}`);
    if (full.kind === 'refused') throw refusal(full, 'Proses Simpan Awal Gagal.', 'Proses Simpan Awal Gagal!');
    await look();
    if (!now.current.record.rmid) throw new NotSaved(trouble);
  };

  /** The name under which the picture is stored; nothing when it isn't. */
  const store = async (uri: string, what: string, png = false) => {
    const { config: bucket, folder } = s3KORAConfig();
    const stem = `${session.appid}_${now.current.record.rmid}_${what}_${new Date().toISOString()}`;
    const stored = await UploadGambarS3(uri, stem, folder, { bucket, ...dentalPictures, keepName: true, png });
    return stored.status ? `${stem}.${png ? 'png' : 'jpeg'}` : undefined;
  };

  const uploadPhotos = async () => {
    for (const { fileWord, slots } of photoKinds) {
      for (const [at, slot] of slots.entries()) {
        const { photos, uploaded } = now.current;
        const uri = photos[slot];
        const name = uri && !uploaded[uri] && (await store(uri, `${fileWord}${at + 1}`));
        if (name) put({ uploaded: { ...now.current.uploaded, [uri]: name } });
      }
    }
  };

  /** True when the server has all of it already: it leaves the status empty then. */
  const sendAll = async (record: DentalRecord) => {
    put({ sent: record });
    const answer = await send(updateFull, 'mKlTraRekMedGigiUpdatePasien', contents.updateFull, {}, record);
    if (answer.kind === 'failed') throw new NotSaved(trouble);
    const same = answer.kind === 'refused' && !hasStatus(answer.status);
    if (answer.kind === 'refused' && !same) throw refusal(answer, trouble, trouble);
    return same;
  };

  const takeTheirs = (name: Field, text: Field) => {
    const { saved } = now.current;
    set({ [name]: saved[name], [text]: saved[text] });
  };

  /** Takes in what others have written. Where something else was entered here, the user says which of the two stays. */
  const settle = async () => {
    const replaced = new Set<string>();
    for (let asked = true; asked;) {
      // also after a question: nobody knows how long it stood there
      await look();
      asked = false;
      const { record, saved, contested } = now.current;
      const differ = changedIn(record, saved, contested);
      for (const { name, text, label } of entries.filter((one) => differ.includes(one.name))) {
        const question = `${label}\n\nIsian orang lain: ${saved[text] || emptied}\n\nIsian Anda: ${record[text] || emptied}`;
        if (replaced.has(question)) continue;
        asked = true;
        if (await confirmed('Ganti isian orang lain?', question, ['Tidak', 'Ya'])) replaced.add(question);
        else takeTheirs(name, text);
      }
    }
  };

  const saveAll = async () => {
    await begin(true);
    await uploadPhotos();
    // a save sends more than was changed here: what others have entered, also during the upload, has to be in it
    await settle();
    const { photos, uploaded, saved, record: entered } = now.current;
    for (const diagnosis of diagnoses) {
      const error = changedIn(entered, saved, [diagnosis.id]).length && diagnosisError(entered, diagnosis);
      if (!error) continue;
      // as if it had been refused when it was chosen: a diagnosis can't be emptied
      takeTheirs(diagnosis.id, diagnosis.text);
      throw new NotSaved(`${error}\n\nOrang lain baru saja mengisi diagnosa. Periksa, lalu tekan Simpan lagi.`);
    }
    const added: Partial<Record<PhotoField, string>> = {};
    const left: string[] = [];
    const noRoom: string[] = [];
    for (const { heading, slots, behind } of photoKinds) {
      for (const [at, slot] of slots.entries()) {
        const uri = photos[slot];
        if (uri && uploaded[uri]) added[slot] = uploaded[uri];
        else if (uri) left.push(`${heading} ${at + 1}`);
      }
      for (const [at, place] of behind.entries()) if (photos[place]) noRoom.push(`${heading} ${slots.length + at + 1}`);
    }
    const record = merge(entered, added);
    const same = await sendAll(record);
    const waiting = Object.entries(now.current.photos).filter(([, uri]) => uri && !Object.values(added).includes(uploaded[uri]!));
    put({ record: merge(now.current.record, added), saved: record, contested: [], photos: Object.fromEntries(waiting) });
    const text = [same ? 'Data sama. Tidak ada peubahan yang disimpan.' : 'Data rekam medis berhasil disimpan.'];
    if (left.length) text.push(`Foto ini belum tersimpan: ${left.join(', ')}. Tekan Simpan untuk mencoba lagi.`);
    if (noRoom.length) {
      text.push(
        `Orang lain telah menyimpan foto, sehingga foto ini tidak muat lagi: ${noRoom.join(', ')}. Hapus foto lain, lalu tekan Simpan lagi.`,
      );
    }
    warn(text.join('\n'), { title: same || text.length > 1 ? undefined : 'Proses Berhasil' });
  };

  const saveTooth = async (tooth: Tooth, findings: Finding[], draw: () => Promise<string>) => {
    await begin(false);
    const picture = await draw().catch((error: Error) => console.log('drawing a tooth:', error.message));
    const name = picture && (await store(picture, tooth.number, true));
    if (!name) throw new NotSaved(trouble);
    await look();
    const { [tooth.drawing]: there } = now.current.record;
    if (!seen.current.has(there)) {
      const theirs = await storedFor(client, session, now.current.record, tooth).catch(() => undefined);
      if (!theirs) throw new NotSaved(trouble);
      seen.current.add(there);
      const found = theirs.findings.map(({ meaning }) => meaning).join(', ') || 'Gigi Sehat';
      const drawn = isDrawn(theirs.drawing) ? ' Ia juga menggambar pada gigi ini.' : '';
      throw new NotSaved(`Orang lain baru saja menyimpan gigi ${tooth.number}: ${found}.${drawn}\n\n${notYours}`);
    }
    const { saved } = now.current;
    const { rmjenisodonto } = now.current.record;
    // the tooth's own save doesn't tell in which kind of chart it was drawn
    if (rmjenisodonto !== saved.rmjenisodonto) await sendAll(merge(saved, { rmjenisodonto }));
    keep({ rmjenisodonto });
    seen.current.add(name);
    const codes = findings.map(({ code }) => code);
    const change = { [tooth.condition]: conditionText(now.current.record, tooth, codes), [tooth.drawing]: name };
    const more = { ...change, rmdnogigi: tooth.number, modtid: findings.map(({ id }) => id).join(',') };
    const answer = await send(updateLite, 'mKlTraRekMedGigiUpdatePasienLite', contents.updateLite, more);
    if (answer.kind === 'failed') throw new NotSaved(trouble);
    if (answer.kind === 'refused') throw refusal(answer, trouble, trouble);
    keep(change);
  };

  const openVisit = async (kunid: string, rmid: string | null) => {
    put(untouched(await find(kunid, rmid)));
  };

  /** True when it is done; else the user has been told. */
  const [run, busy] = useAction(async (step: () => Promise<void>) => {
    try {
      await step();
      return true;
    } catch (error) {
      if (!(error instanceof NotSaved)) throw error;
      warn(error.message, { title: error.title });
      return false;
    }
  });

  return {
    ...form,
    busy,
    set,
    setPhotos: (kunid: string | null, photos: Chosen, change: Partial<DentalRecord> = {}) => {
      const { record, photos: before } = now.current;
      if (record.kunid === kunid) put({ photos: { ...before, ...photos }, record: merge(record, change) });
    },
    /** Whether something was entered that the server doesn't have. */
    isChanged: () => {
      const { record, saved, photos } = now.current;
      return Object.values(photos).some(Boolean) || changedIn(record, saved, contents.updateFull).length > 0;
    },
    /** Takes in what others have written. */
    refresh: () => run(openTeeth),
    save: () => run(saveAll),
    saveTooth: (...tooth: Parameters<typeof saveTooth>) => run(() => saveTooth(...tooth)),
    openVisit: (...visit: Parameters<typeof openVisit>) => run(() => openVisit(...visit)),
  };
}

const hasStatus = (status: unknown) => status !== null && status !== '';
const refusal = ({ status, data }: { status: unknown; data: Saved }, noStatus: string, failure: string) =>
  hasStatus(status) ? new NotSaved(data.message || failure, 'Proses Gagal') : new NotSaved(noStatus);

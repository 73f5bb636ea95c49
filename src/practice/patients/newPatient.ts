import type { ApolloClient } from '@apollo/client';

import { confirmed } from '#/core/device/alert';
import { tglSingkatID } from '#/core/format/dates';
import type { Answer } from '#/core/server/answer';
import { onSessionChanged } from '#/core/session/session';

import type { PatientRow } from './documents';
import { isSameName, type Patient, type Told } from './patient';
import { changePatient, createPatient, findByRm, findKnown, isBornNear } from './savePatient';

/** What forms have told the server of new patients without an end: whoever leaves such a form may type the patient in again. */
const unfinished = new Set<Told>();
onSessionChanged(() => unfinished.clear());

const haveSameNik = (one: Patient, other: Patient) => one.nik !== '' && one.nik === other.nik;
/** Whether they may be one person: either may have been corrected since. */
const isLike = (one: Patient, other: Patient) => isSameName(one.pasnama, other.pasnama) || haveSameNik(one, other);
/** Whether they surely are: a son may be called like his father. */
const isCorrected = (one: Patient, other: Patient) =>
  haveSameNik(one, other) || (isSameName(one.pasnama, other.pasnama) && isBornNear(one.pastgllahir, other.pastgllahir));

const haveSameGuardian = (one: Patient, other: Patient) =>
  one.nik_consent && other.nik_consent ? one.nik_consent === other.nik_consent : one.nama_consent === other.nama_consent;

/** A stored patient as he was typed in again: what was left out this time stays, and so does his record number. */
function typedAgain(stored: Patient, form: Patient, start: Patient): Patient {
  const isTyped = (name: string) => JSON.stringify(form[name as keyof Patient]) !== JSON.stringify(start[name as keyof Patient]);
  // one guardian has nothing of another
  const isOther = Boolean(form.nik_consent || form.nama_consent) && !haveSameGuardian(form, stored);
  const isGuardians = (name: string) => /_consent$|^parent|^statussambung/.test(name);
  const typed = Object.entries(form).filter(([name]) => isTyped(name) || (isOther && isGuardians(name)));
  return { ...stored, ...Object.fromEntries(typed), pasrm: stored.pasrm };
}

const isSame = ({ pasnama, pasrm, pastgllahir }: Patient, typed: Patient): Promise<boolean> => {
  const born = isBornNear(pastgllahir, typed.pastgllahir)
    ? ''
    : `Ia lahir ${tglSingkatID(pastgllahir)}, yang diisi sekarang lahir ${tglSingkatID(typed.pastgllahir)}. `;
  const question = `Pasien ${pasnama} dengan No. RM ${pasrm} sudah tersimpan sebelumnya. ${born}Apakah ini orang yang sama?`;
  return confirmed('Peringatan', question, ['Tidak', 'Ya']);
};

type Known = Pick<PatientRow, 'pasnama' | 'pastgllahir' | 'pasrm' | 'pasaktif'>;
const isWanted = ({ pasnama, pastgllahir, pasrm, pasaktif }: Known): Promise<boolean> => {
  const place = Number(pasaktif) === 1 ? '' : ', di daftar pasien "Non Aktif"';
  const question = `${pasnama}, lahir ${tglSingkatID(pastgllahir)}, sudah terdaftar dengan No. RM ${pasrm}${place}. Tetap buat pasien baru?`;
  return confirmed('Peringatan', question, ['Tidak', 'Ya']);
};

type Save = { client: ApolloClient; session: Record<'uid' | 'reg', string>; patient: Patient };

/** How a form saves its new patient: once, also when answers get lost. `patient` is how the form shows him from then on. */
export function newPatient(start: Patient) {
  const told: Told = { before: start, tried: [] };
  const earlier = new Set(unfinished);
  /** Whom the doctor has told from the new patient. */
  const others = new Set<number>();

  /** The patient of a form that was left, changed as he was typed in again, if the doctor says that he is the same one. */
  async function ofEarlierForm({ client, session, patient }: Save): Promise<Patient | undefined> {
    for (const one of earlier) {
      const forms = [one.before, ...one.tried];
      const found = forms.some((form) => isLike(form, patient)) && (await findByRm(client, session, forms));
      if (!found) continue;
      if (await isSame(found, patient)) {
        unfinished.delete(one);
        told.before = found;
        return typedAgain(found, patient, start);
      }
      earlier.delete(one);
      others.add(found.pasid);
    }
    return undefined;
  }

  /** `saved` is nothing when the doctor doesn't want another patient after all. */
  return async (save: Save): Promise<{ patient: Patient; saved?: Answer<unknown> }> => {
    const { client, session } = save;
    let { patient } = save;
    const send = async (): Promise<Answer<unknown> | undefined> => {
      if (!told.before.pasid) {
        const own = await findByRm(client, session, told.tried);
        // the next patient may have been typed over one who seemed not to be saved
        if (own && !told.tried.some((one) => isCorrected(one, patient)) && !(await isSame(own, patient))) {
          told.tried = [];
          others.add(own.pasid);
        } else if (own) {
          const { pasid, penid, pasrm } = own;
          told.before = { ...told.tried[0]!, pasid, penid, pasrm };
          const isStored = told.tried.every((one) => JSON.stringify(one) === JSON.stringify(patient));
          if (isStored) return { kind: 'done', data: own };
        } else patient = (await ofEarlierForm(save)) ?? patient;
      }
      if (told.before.pasid) return (await changePatient({ uid: session.uid, patient, told })).changed;
      for (const known of await findKnown(client, session, patient)) {
        const pasid = Number(known.pasid);
        if (!others.has(pasid) && !(await isWanted(known))) return undefined;
        others.add(pasid);
      }
      const made = await createPatient(session.uid, patient);
      if (made.kind === 'failed') told.tried.push(patient);
      if (made.kind === 'done') told.before = { ...patient, pasid: Number(made.data.data) };
      return made;
    };
    unfinished.add(told);
    const saved = await send().catch((error: Error) => ({ kind: 'failed' as const, error }));
    if (saved?.kind === 'done') unfinished.delete(told);
    return { patient: { ...patient, pasid: told.before.pasid }, saved };
  };
}

import { useRef } from 'react';

import { confirmed } from '#/core/device/alert';
import { tglSingkatID } from '#/core/format/dates';

import { cekPasienPcare, type Member, type NumberKind, numberLabels } from './checks';
import { isSameName, type Patient } from './patient';
import { isBornNear } from './savePatient';

const kinds = ['bpjs', 'nik'] as const;
type PersonField = keyof Member['person'];

/** `part` is for the form, `message` for the doctor. */
type Found = { part?: Partial<Patient>; message?: string };

type Untyped = {
  /** What stands in the form of a new patient before anybody types. */
  start: Partial<Patient>;
  /** The day of birth that was reckoned from an age: the real one takes its place. */
  reckoned: string;
};

/** What the insurer knows of the patient in a form. */
export function useInsurer(uid: string, patient: Patient, { start, reckoned }: Untyped) {
  /** Active members, by the kind of number that they were found with. */
  const members = useRef<Partial<Record<NumberKind, Member>>>({});
  const untyped = useRef(start);
  const isFree = (name: keyof Patient) => patient[name] === '' || patient[name] === untyped.current[name];
  /** What stood in the form where the member's data stand now. */
  const replaced = useRef<Partial<Patient>>({});
  /** Whose number the doctor has let stand, and for whom. */
  const meant = useRef('');

  async function lookUp(kind: NumberKind) {
    const found = await cekPasienPcare(uid, kind, patient[kind]);
    members.current[kind] = found.member;
    return found;
  }

  /** Whether the member is the patient, as far as he was typed. `fields`: what may be replaced. */
  function isHimself(kind: NumberKind, { numbers, person }: Member, fields: PersonField[]): boolean {
    // both numbers are nobody else's, however his name is written
    if (kinds.every((one) => numbers[one] === patient[one] && (one === kind || !isFree(one)))) return true;
    const hasName = (fields.includes('pasnama') && isFree('pasnama')) || isSameName(patient.pasnama, person.pasnama ?? '');
    const [typed, known] = [patient.pastgllahir, person.pastgllahir];
    const isAbout = fields.includes('pastgllahir') && typed === reckoned;
    return hasName && (!known || isFree('pastgllahir') || (isAbout ? isBornNear(typed, known) : typed === known));
  }

  /** One wrong digit makes it somebody else's number. Then it goes out again, with all that came with it, unless the doctor means it. */
  async function mistaken(kind: NumberKind, member: Member, fields: PersonField[]): Promise<Found | undefined> {
    const { person } = member;
    const both = `${person.pasnama}, ${patient.pasnama}`;
    if (isHimself(kind, member, fields) || meant.current === both) return undefined;
    const label = numberLabels[kind];
    const insured = [person.pasnama, person.pastgllahir && `lahir ${tglSingkatID(person.pastgllahir)}`].filter(Boolean).join(', ');
    const question = `${label} ${patient[kind]} terdaftar di BPJS atas nama:\n${insured}\n\nApakah nomor ini benar untuk ${patient.pasnama || 'pasien ini'}?`;
    if (await confirmed('Peringatan', question, ['Tidak', 'Ya'])) {
      meant.current = both;
      return undefined;
    }
    const part = Object.fromEntries(Object.entries(replaced.current).filter(([name]) => isFree(name as keyof Patient)));
    [untyped.current, replaced.current] = [start, {}];
    return { part: { ...part, [kind]: '' }, message: `${label} dikosongkan. Silakan isi nomor milik pasien ini.` };
  }

  /** What the member's data add: they take the place of nothing that was typed, unless the doctor says that their number holds. */
  async function added(kind: NumberKind, member: Member, fields: PersonField[]): Promise<Found> {
    const mistake = await mistaken(kind, member, fields);
    if (mistake) return mistake;
    const { numbers, person } = member;
    const others = kinds.filter((one) => numbers[one] && numbers[one] !== patient[one]);
    // a baby is often brought with his mother's card
    if (!isHimself(kind, member, fields) || !others.every(isFree)) {
      const both = others.map((one) => {
        const label = numberLabels[one];
        return `${label} di formulir: ${patient[one] || '(kosong)'}\n\n${label} di BPJS (${person.pasnama}): ${numbers[one]}`;
      });
      const question = [...both, 'Nomor mana yang benar?'].join('\n\n');
      if (!others.length || !(await confirmed('Peringatan', question, ['Di formulir', 'Di BPJS']))) return {};
    }
    const free = fields.filter((name) => person[name] !== undefined && (isFree(name) || patient[name] === reckoned));
    const part: Partial<Patient> = Object.fromEntries([
      ...free.map((name) => [name, person[name]]),
      ...others.map((one) => [one, numbers[one]]),
    ]);
    const before = Object.fromEntries(Object.keys(part).map((name) => [name, patient[name as keyof Patient]]));
    replaced.current = { ...before, ...replaced.current };
    untyped.current = { ...untyped.current, ...part };
    return { part };
  }

  return {
    /** Looks up one of his numbers. */
    async check(kind: NumberKind): Promise<Found> {
      const found = await lookUp(kind);
      if (!found.member) return { message: found.message };
      const fields: PersonField[] = ['pasnama', 'pekerjaan', 'goldarah', 'wa', 'pasjk', 'pastgllahir'];
      return { message: 'Pasien aktif', ...(await added(kind, found.member, fields)) };
    },
    /** Before he is saved: what is missing in the form. With a `message` he can't be. */
    async complete(): Promise<Found> {
      const known = kinds.find((kind) => patient[kind] && members.current[kind]?.numbers[kind] === patient[kind]);
      // the name may have been typed over since
      if (known) return (await mistaken(known, members.current[known]!, [])) ?? {};
      // nobody sees whether these were chosen or only stand there
      const chosen: PersonField[] = ['pasjk', 'pastgllahir'];
      const byCard = await lookUp('bpjs');
      if (byCard.member) return added('bpjs', byCard.member, chosen);
      const byNik = await lookUp('nik');
      if (byNik.member) return added('nik', byNik.member, chosen);
      const unanswered = [byCard, byNik].find(({ unknown }) => unknown);
      return { message: unanswered?.message ?? 'Data No. BPJS maupun NIK yang anda inputkan tidak valid.' };
    },
  };
}

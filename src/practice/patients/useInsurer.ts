import { useRef } from 'react';

import { confirmed } from '#/core/device/alert';
import { isSameText } from '#/core/format/text';

import { cekPasienPcare, type Member, type NumberKind, numberLabels } from './checks';
import type { Patient } from './patient';

type PersonField = keyof Member['person'];

/** What the insurer knows of the patient in a form. `start`: what stands there of a new one before anybody types. */
export function useInsurer(uid: string, patient: Patient, start: Partial<Patient>) {
  /** Numbers that belong to an active member. */
  const valid = useRef<Partial<Record<NumberKind, string>>>({});
  const untyped = useRef(start);
  const isFree = (name: keyof Patient) => patient[name] === '' || patient[name] === untyped.current[name];

  async function lookUp(kind: NumberKind) {
    const found = await cekPasienPcare(uid, kind, patient[kind]);
    valid.current[kind] = found.member?.numbers[kind];
    return found;
  }

  /** What the member's data add: they take the place of nothing that was typed, unless the doctor says that their number holds. */
  async function added({ numbers, person }: Member, fields: PersonField[]): Promise<Partial<Patient>> {
    const others = (['bpjs', 'nik'] as const).filter((kind) => numbers[kind] && numbers[kind] !== patient[kind]);
    // a baby is often brought with his mother's card
    const isNamesake = (fields.includes('pasnama') && isFree('pasnama')) || isSameText(patient.pasnama, person.pasnama ?? '');
    if (others.length && !(isNamesake && others.every(isFree))) {
      const both = others.map((kind) => {
        const label = numberLabels[kind];
        return `${label} di formulir:\n${patient[kind] || '(kosong)'}\n${label} di BPJS (${person.pasnama}):\n${numbers[kind]}`;
      });
      const question = [...both, 'Nomor mana yang benar?'].join('\n');
      if (!(await confirmed('Peringatan', question, ['Di formulir', 'Di BPJS']))) return {};
    }
    const free = fields.filter((name) => person[name] !== undefined && isFree(name));
    const part: Partial<Patient> = Object.fromEntries([
      ...free.map((name) => [name, person[name]]),
      ...others.map((kind) => [kind, numbers[kind]]),
    ]);
    untyped.current = { ...untyped.current, ...part };
    return part;
  }

  return {
    /** Looks up one of his numbers. `part` is for the form, `message` for the doctor. */
    async check(kind: NumberKind): Promise<{ part?: Partial<Patient>; message: string }> {
      const found = await lookUp(kind);
      if (!found.member) return { message: found.message };
      const part = await added(found.member, ['pasnama', 'pekerjaan', 'goldarah', 'wa', 'pasjk', 'pastgllahir']);
      return { part, message: 'Pasien aktif' };
    },
    /** Before he is saved: what is missing in the form, or why he can't be. */
    async complete(): Promise<Partial<Patient> | string> {
      const { bpjs, nik } = patient;
      if ((bpjs && valid.current.bpjs === bpjs) || (nik && valid.current.nik === nik)) return {};
      // nobody sees whether these were chosen or only stand there
      const chosen: PersonField[] = ['pasjk', 'pastgllahir'];
      const byCard = await lookUp('bpjs');
      if (byCard.member) return added(byCard.member, chosen);
      const byNik = await lookUp('nik');
      if (byNik.member) return added(byNik.member, chosen);
      const unanswered = [byCard, byNik].find(({ unknown }) => unknown);
      return unanswered?.message ?? 'Data No. BPJS maupun NIK yang anda inputkan tidak valid.';
    },
  };
}

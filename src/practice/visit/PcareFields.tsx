import { isValidElement, type ReactElement } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { tglSingkatID } from '#/core/format/dates';
import { Chips } from '#/core/ui/form/Chip';
import { FieldList, type FormField } from '#/core/ui/form/FieldList';
import { font } from '#/core/ui/look';
import type { Member, Poli } from '#/practice/patients/checks';
import { isSameName, type Patient } from '#/practice/patients/patient';

import type { PcareEntry } from './visit';

type TextName = Exclude<keyof PcareEntry, 'jeniskunjungan' | 'perawatan' | 'kdPoli'>;

const kinds = [
  { value: 1, text: 'Kunjungan Sakit' },
  { value: 2, text: 'Kunjungan Sehat' },
];
const care = [
  { value: 10, text: 'Rawat Jalan' },
  { value: 20, text: 'Rawat Inap' },
  { value: 50, text: 'Promotif Preventif' },
];
const entries = [
  { value: 1, text: 'Ya' },
  { value: 2, text: 'Tidak' },
];

const whole = { keyboardType: 'number-pad', whole: true, maxLength: 3, selectTextOnFocus: true } as const;
const part = (text: string) => (
  <Text key={text} role="heading" style={font.strong}>
    {text}
  </Text>
);
const fields: (FormField<TextName> | ReactElement)[] = [
  { name: 'keluhan', label: 'Keluhan', multiline: true },
  part('Pemeriksaan Fisik'),
  { name: 'tb', label: 'Tinggi Badan (cm)', ...whole },
  { name: 'bb', label: 'Berat Badan (kg)', ...whole },
  { name: 'lingkar', label: 'Lingkar Perut (cm)', ...whole },
  part('Tekanan Darah'),
  { name: 'sistole', label: 'Sistole (mmHg)', ...whole },
  { name: 'diastole', label: 'Diastole (mmHg)', ...whole },
  { name: 'resprate', label: 'Respiratory Rate (/ minute)', ...whole },
  { name: 'heartrate', label: 'Heart Rate (bpm)', ...whole },
];

type Props = {
  /** The visit is registered with the insurer; nothing while nobody knows whether it can be. */
  enters?: boolean;
  /** The practice and the patient's card allow it. */
  mayEnter: boolean;
  /** The visit is there: nobody would be told of a change. */
  readOnly: boolean;
  onEnters: (enters: boolean) => void;
  value: PcareEntry;
  onChange: (change: Partial<PcareEntry>) => void;
  patient: Patient;
  date: Date;
  member?: Member;
  /** Nothing until the server tells. */
  listPoli?: Poli[];
};

/** What the insurer is told of the visit. */
export const PcareFields = ({ enters, mayEnter, readOnly, onEnters, value, onChange, patient, date, member, listPoli }: Props) => {
  const choice = <V extends string | number>(
    label: string,
    options: { value: V; text: string }[],
    chosen: V | undefined,
    pick: (value: V) => void,
    disabled = readOnly,
  ) => (
    <View style={styles.choice}>
      <Text style={font.small}>{label}</Text>
      <Chips label={label} options={options.map((option) => ({ ...option, disabled }))} value={chosen} onChange={pick} />
    </View>
  );
  const insured = member?.person.pasnama;
  const isOthers = insured && !isSameName(insured, patient.pasnama);
  const facts = [
    ['Tanggal Pendaftaran', tglSingkatID(date)],
    ['No. Kartu BPJS', isOthers ? `${patient.bpjs} a.n. ${insured}` : patient.bpjs],
    ['Nama', patient.pasnama],
    ['Status Peserta', member?.hubunganKeluarga],
    ['Tanggal Lahir', tglSingkatID(patient.pastgllahir)],
    ['Jenis Kelamin', patient.pasjk],
    ['PPK Umum', member && `${member.kdProvider} - ${member.nmProvider}`],
    ['No. Handphone', patient.wa],
    ['No. Rekam Medis', patient.pasrm],
  ];
  return (
    <>
      {choice(
        'Entri Pendaftaran PCare',
        entries,
        enters === undefined ? undefined : enters ? 1 : 2,
        (chosen) => onEnters(chosen === 1),
        readOnly || !mayEnter,
      )}
      {enters && (
        <>
          <View>
            {part('Pendaftaran Pasien')}
            {facts.map(([name, text]) => (
              <View key={name} style={styles.fact}>
                <Text style={[font.small, styles.share]}>{name}</Text>
                <Text style={[font.body, styles.share]}>{text || '-'}</Text>
              </View>
            ))}
          </View>
          {choice('Jenis Kunjungan', kinds, value.jeniskunjungan, (jeniskunjungan) => onChange({ jeniskunjungan }))}
          {choice('Perawatan', care, value.perawatan, (perawatan) => onChange({ perawatan }))}
          {listPoli && listPoli.length > 0 && choice('Poli', listPoli, value.kdPoli, (kdPoli) => onChange({ kdPoli }))}
          <FieldList
            fields={fields.map((field) => (isValidElement(field) ? field : { ...field, readOnly }))}
            values={value}
            onChange={(name, text) => onChange({ [name]: text })}
          />
        </>
      )}
    </>
  );
};

const styles = StyleSheet.create({
  choice: { gap: 8 },
  fact: { flexDirection: 'row', gap: 12, paddingVertical: 4 },
  share: { flex: 1 },
});

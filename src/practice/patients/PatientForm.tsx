import { useApolloClient } from '@apollo/client/react';
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { confirmed, useAlertOpen } from '#/core/device/alert';
import { tglSingkatID } from '#/core/format/dates';
import { empty } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved } from '#/core/hooks/useCreate';
import { useLeave } from '#/core/hooks/useLeave';
import { useLoaded } from '#/core/hooks/useLoaded';
import type { ScreenProps } from '#/core/navigation/types';
import { RegionFields } from '#/core/regions/RegionFields';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Select } from '#/core/ui/form/Field';
import { FieldList, type FormField } from '#/core/ui/form/FieldList';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { LoadedSelect } from '#/core/ui/form/LoadedSelect';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, foot, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { again, usePcare } from '#/practice/usePcare';

import { BirthFields } from './BirthFields';
import { type NumberKind, updateConsent } from './checks';
import { GuardianFields } from './GuardianFields';
import { newPatient } from './newPatient';
import { anotherPerson, digitsOf, guardianFrom, isOther, pasienEmpty, type Patient, shortNumbers, type Told } from './patient';
import { loadReference } from './references';
import { SatuSehatId } from './SatuSehatId';
import { changePatient, getRm, logPatient } from './savePatient';
import { useInsurer } from './useInsurer';

export type PatientFormParams = {
  /** The patient to change; without one it makes a new one. */
  pasien?: Patient;
  /** Gets him as he was saved. */
  onSaved?: (patient: Patient) => void;
};

type TextName = { [Name in keyof Patient]: Patient[Name] extends string ? Name : never }[keyof Patient];

const digits = { keyboardType: 'number-pad', numberOnly: true } as const;

/** A consent that is on record can't be taken back. */
const asStored = (patient: Patient): Patient => ({ ...patient, pasconsent: patient.consents.some(Boolean) ? 1 : 0 });

/** What is wrong first. */
function mistakeIn({ pasnama, pasrm, kecamatan, pendidikan, pendnama, agama, agnama }: Patient): string | undefined {
  if (empty(pasnama)) return 'Nama Lengkap harus diisi';
  if (empty(pasrm)) return 'No. RM harus diisi';
  if (empty(kecamatan.id)) return 'Harap isi data Provinsi, Kota, dan Kecamatan.';
  if (isOther(pendidikan) && empty(pendnama)) return 'Harap isi field pendidikan!';
  return isOther(agama) && empty(agnama) ? 'Harap isi field agama!' : undefined;
}

/** A patient of the practice, with the person who answers for him. */
export const PatientForm = ({ navigation, route: { params } }: ScreenProps<PatientFormParams>) => {
  const stored = params?.pasien;
  const client = useApolloClient();
  const session = useSession('uid', 'reg');
  const { hasPcare } = usePcare(session?.uid);
  const { warn, ask, alerts } = useAlerts();
  const asked = useAlertOpen();
  const [start] = useState<Patient>(stored ?? pasienEmpty);
  const [patient, setPatient] = useState(start);
  /** Another national number may be another person's; the SatuSehat id stays with the one that it was found for. */
  const changed = (now: Patient, part: Partial<Patient>): Patient => {
    const next = { ...now, ...part };
    if (next.nik === now.nik) return next;
    return { ...next, pasid_satusehat: start.nik === '' || next.nik === start.nik ? start.pasid_satusehat : '' };
  };
  const change = (part: Partial<Patient>) => setPatient((now) => changed(now, part));

  const uid = session?.uid;
  const proposed = useRef('');
  const propose = async (of: string) => {
    const pasrm = await getRm(of);
    const before = proposed.current;
    if (!pasrm) return undefined;
    proposed.current = pasrm;
    // whoever was faster than the server keeps the number they typed
    setPatient((now) => (now.pasrm === before ? { ...now, pasrm } : now));
    return pasrm;
  };
  useLoaded(!stored && uid, propose, again);

  /** The day of birth that was reckoned from an age. */
  const [reckoned, setReckoned] = useState('');
  const insurer = useInsurer(uid ?? '', patient, { start: stored ? {} : start, reckoned });
  const [check, checking] = useAction(async (kind: NumberKind) => {
    const { part = {}, message = '' } = await insurer.check(kind);
    change(part);
    warn(message);
  });

  const told = useRef<Told>({ before: start, tried: [] });
  const [saveNew] = useState(() => newPatient(start));
  const [save, saving] = useAction(async () => {
    if (!session || !uid) return;
    const { part: missing = {}, message = '' } = hasPcare ? await insurer.complete() : { part: {} };
    change(missing);
    if (message) return warn(message);
    // keyboards put a blank behind a word
    const after = changed(patient, { pasnama: patient.pasnama.trim(), ...missing });
    const short = shortNumbers(after, start);
    if (short && !(await confirmed('Peringatan', short, ['Tidak', 'Ya']))) return undefined;
    if (stored) return saveChange(after);
    const { pasnama, pastgllahir } = after;
    const newborn = `${pasnama} lahir pada ${tglSingkatID(pastgllahir)} (0 tahun). Apakah sudah benar?`;
    if (pastgllahir === start.pastgllahir && !(await confirmed('Peringatan', newborn, ['Tidak', 'Ya']))) return undefined;
    const { patient: made, saved } = await saveNew({ client, session, patient: after });
    setPatient(made);
    if (!saved) return undefined;
    const failed = 'Terjadi kesalahan saat Menambahkan Pasien.';
    if (saved.kind === 'refused') {
      // a colleague may have used the proposed number
      await propose(uid);
      return warn(saved.message || failed);
    }
    if (saved.kind === 'failed') return warn(`${failed} ${maybeSaved}`);
    void logPatient(uid, `Menambahkan pasien ${made.pasnama}`);
    updateConsent(uid, made.pasid_satusehat);
    return navigation.navigate('menuRegistrasiPasienDokterPribadi', { pasien: asStored(made), flag: Date.now() }, { pop: true });
  });

  async function saveChange(after: Patient) {
    const another = anotherPerson(after, told.current.before);
    if (another.length && !(await confirmed('Peringatan', another.join('\n\n'), ['Tidak', 'Ya']))) return undefined;
    const { was, changed } = await changePatient({ uid: uid!, patient: after, told: told.current });
    if (changed.kind === 'refused') return warn(`${changed.message} [TP0002]`);
    if (changed.kind === 'failed') return warn('Terjadi kesalahan saat Mengubah Pasien. [TP0001]');
    void logPatient(uid!, `Mengubah pasien ${after.pasnama}`, { before: was, after });
    updateConsent(uid!, after.pasid_satusehat);
    params?.onSaved?.(asStored(after));
    return navigation.goBack();
  }

  const validate = () => {
    const mistake = mistakeIn(patient);
    if (mistake) return warn(mistake);
    if (hasPcare || patient.nik) return void save();
    const reason = 'Silakan isi No. KTP untuk mempermudah pencarian data pasien.';
    return ask({ message: `${reason} Apakah anda yakin akan menambah pasien tanpa ktp ?` }, () => void save());
  };
  // a number that was only proposed isn't missed
  const isChanged = () => JSON.stringify(patient) !== JSON.stringify({ ...start, pasrm: proposed.current || start.pasrm });
  const { back } = useLeave({ navigation, ask, isChanged });
  const chooseRelated = () =>
    navigation.push('menuPilihPasienRegistrasiDokterPribadi', {
      mode: 'pasien_relasi',
      pasid_exception: patient.pasid,
      onPick: (chosen) => change(guardianFrom(chosen)),
    });

  const checkButton = (kind: NumberKind) =>
    hasPcare && (
      <Button text="Cari" label={kind === 'bpjs' ? 'Cari No. BPJS' : 'Cari No. NIK'} place="row" onPress={() => void check(kind)} />
    );
  const fields: (FormField<TextName> | React.ReactElement | false)[] = [
    !stored?.pasrm && { name: 'pasrm', label: 'No. RM', mandatoryLabel: true, autoCapitalize: 'none', selectTextOnFocus: true },
    { name: 'bpjs', label: 'No. BPJS', ...digits, maxLength: digitsOf.bpjs, beside: checkButton('bpjs') },
    { name: 'kk', label: 'No. KK', ...digits, maxLength: digitsOf.kk },
    { name: 'nik', label: 'No. NIK', ...digits, maxLength: digitsOf.nik, beside: checkButton('nik') },
    { name: 'pasnama', label: 'Nama Pasien', mandatoryLabel: true },
    <BirthFields
      key="birth"
      value={patient.pastgllahir}
      onChange={(pastgllahir, isReckoned) => {
        setReckoned(isReckoned ? pastgllahir : '');
        change({ pastgllahir });
      }}
    />,
    <SatuSehatId
      key="satusehat"
      uid={uid ?? ''}
      patient={patient}
      warn={warn}
      onFound={(pasid_satusehat) => change({ pasid_satusehat })}
    />,
    { name: 'goldarah', label: 'Golongan Darah', maxLength: 3, autoCapitalize: 'characters' },
    { name: 'pasjk', label: 'Jenis', options: ['Laki-laki', 'Perempuan'] },
    { name: 'pasalamat', label: 'Alamat Lengkap', multiline: true },
    <RegionFields key="region" mandatoryLabel value={patient} onChange={change} />,
    { name: 'wa', label: 'No. WA', ...digits },
    <LoadedSelect
      key="agama"
      label="Agama"
      value={patient.agama}
      load={() => loadReference('agama')}
      onPick={(agama) => change({ agama })}
    />,
    isOther(patient.agama) && { name: 'agnama', label: 'Agama' },
    <LoadedSelect
      key="pendidikan"
      label="Pendidikan"
      value={patient.pendidikan}
      load={() => loadReference('pendidikan')}
      onPick={(pendidikan) => change({ pendidikan })}
    />,
    isOther(patient.pendidikan) && { name: 'pendnama', label: 'Pendidikan' },
    { name: 'pekerjaan', label: 'Pekerjaan' },
    { name: 'email', label: 'E-mail', keyboardType: 'email-address', autoCapitalize: 'none' },
    { name: 'alergi', label: 'Alergi Obat', multiline: true },
    { name: 'alergimakanan', label: 'Alergi Makanan', multiline: true },
  ];
  return (
    <View style={fullPage}>
      <HeaderCustom
        navigation={navigation}
        title={stored ? 'Ubah Pasien' : 'Tambah Pasien Baru'}
        backButtonCustom
        backButtonOnpress={back}
        notifOrderChatVisible={false}
      />
      <FormScroll contentContainerStyle={styles.form}>
        <Text role="heading" style={font.title}>
          Data Registrasi
        </Text>
        <FieldList fields={fields} values={patient} onChange={(name, value) => change({ [name]: value })} />
        <Text role="heading" style={[font.title, styles.section]}>
          Data penanggung jawab dari pasien
        </Text>
        <Select
          label="Hubungan dengan pasien lain"
          value={patient.parentid ? `${patient.parentrm} - ${patient.parentnama}` : ''}
          onPress={chooseRelated}
        />
        <GuardianFields patient={patient} onChange={change} />
      </FormScroll>
      <View style={foot}>
        <Button kind="go" place="foot" text="Simpan" onPress={validate} />
      </View>
      <ProgressDialog visible={(saving || checking) && !asked} message="Loading..." />
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: look.margin },
  section: { marginTop: 16 },
});

import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { confirmed, useAlertOpen } from '#/core/device/alert';
import { pickDate } from '#/core/device/pickDate';
import { tglDashymd, tglSingkatID } from '#/core/format/dates';
import { empty } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { useLeave } from '#/core/hooks/useLeave';
import { useLoaded } from '#/core/hooks/useLoaded';
import { useToday } from '#/core/hooks/useToday';
import type { ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { branch } from '#/core/stage/branch';
import { Button } from '#/core/ui/Button';
import { giveCode, ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { codeWaits } from '#/core/ui/dialog/scanning';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Empty } from '#/core/ui/Empty';
import { Select } from '#/core/ui/form/Field';
import { FieldList } from '#/core/ui/form/FieldList';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, foot, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackSuccess } from '#/core/ui/toast';
import { createNewParams } from '#/core/web-page/identity';
import { BirthFields } from '#/practice/patients/BirthFields';
import { cekPasienPcare, type Check } from '#/practice/patients/checks';
import { GuardianFields } from '#/practice/patients/GuardianFields';
import { anotherPerson, digitsOf, pasienEmpty, type Patient, shortNumbers, type Told } from '#/practice/patients/patient';
import { CardPasien } from '#/practice/patients/PatientCard';
import { SatuSehatId } from '#/practice/patients/SatuSehatId';
import { usePcare } from '#/practice/usePcare';
import logo from '#img/satusehat.png';

import { PcareFields } from './PcareFields';
import { emptyPcare, pcareRecord, saveVisit, updatePatient } from './visit';

export type RegistrationParams = {
  pasien?: Patient;
  /** Another one with each choice: the same patient may come again. */
  flag?: number;
};

/** Registers the visit of a patient. */
export const RegistrationScreen = ({ navigation, route: { params } }: ScreenProps<RegistrationParams>) => {
  const uid = useSession('uid')?.uid;
  const practice = usePcare(uid, { withPoli: true });
  const today = useToday();
  const [chosen, choose] = useState<{ day: Date; on: string }>();
  const onDay = (day: Date) => {
    const on = tglDashymd(new Date());
    // a visit of today is one of now
    choose(tglDashymd(day) === on ? undefined : { day, on });
  };
  const clear = () => navigation.setParams({ pasien: undefined, flag: Date.now() });
  // what was asked or typed for one patient ends with him
  return (
    <VisitForm
      key={params?.flag}
      {...{ navigation, uid, practice, onDay, clear }}
      // whoever chose yesterday didn't mean the patients of this morning
      day={chosen?.on === today ? chosen.day : undefined}
      before={params?.pasien?.pasid ? params.pasien : undefined}
    />
  );
};

type Props = Pick<ScreenProps, 'navigation'> & {
  uid?: string;
  practice: ReturnType<typeof usePcare>;
  /** Of the visit, once one was chosen; until then it is now, however long the screen has been open. */
  day?: Date;
  onDay: (day: Date) => void;
  /** The patient as the server has him. */
  before?: Patient;
  clear: () => void;
};

const VisitForm = ({ navigation, uid = '', practice: { hasPcare, listPoli }, day, onDay, before, clear }: Props) => {
  const { warn, ask, alerts } = useAlerts();
  /** When the visit was, once somebody has been told of it: on the next morning it is still the same one. */
  const [sent, setSent] = useState<Date>();
  const dateNow = () => sent ?? day ?? new Date();
  const date = dateNow();
  const [start] = useState(before ?? pasienEmpty);
  const [patient, setPatient] = useState(start);
  const told = useRef<Told>({ before: start, tried: [] });
  const [typed, setEntry] = useState(emptyPcare);
  // a dentist, say, has other polis than the usual one
  const { value: kdPoli } = listPoli?.find(({ value }) => value === typed.kdPoli) ?? listPoli?.[0] ?? { value: typed.kdPoli };
  const entry = { ...typed, kdPoli };
  const [chosen, choose] = useState<boolean>();
  const mayEnter = hasPcare === true && patient.bpjs !== '';
  const enters = mayEnter && (chosen ?? true);
  const isUnknown = hasPcare === undefined && patient.bpjs !== '' && chosen === undefined;
  const latestPcare = useRef(hasPcare);
  useEffect(() => {
    latestPcare.current = hasPcare;
  });
  const [kunid, setKunid] = useState('');
  /** The visit is there, but not what was changed of the patient. */
  const [unsaved, setUnsaved] = useState(false);
  const change = (part: Partial<Patient>) => {
    setPatient((now) => ({ ...now, ...part }));
    if (kunid) setUnsaved(true);
  };

  const [askedAgain, setCard] = useState<Check>();
  const found = useLoaded(hasPcare && before?.bpjs, (number) => cekPasienPcare(uid, 'bpjs', number));
  /** Who is insured by the patient's card; nothing as long as nobody has answered. */
  const card = askedAgain ?? found;

  /** The doctor hasn't read yet what has become of the visit. */
  const [unread, setUnread] = useState(false);
  const asked = useAlertOpen();
  const confirm = (question: string) => confirmed('Peringatan', question, ['Tidak', 'Ya']);

  const [validate, saving] = useAction(async () => {
    if (!before) return warn('Harap memilih pasien terlebih dahulu.');
    // whoever empties a field to look for somebody takes nothing from this patient
    if (before.pasrm && empty(patient.pasrm)) return warn('No. RM harus diisi');
    if (before.pasnama && empty(patient.pasnama)) return warn('Nama Pasien harus diisi');
    // a code that was scanned into the field may have changed it unseen, and the next patient may have been typed over this one
    const { pasrm, pasnama, nik, pastgllahir, pasid_satusehat } = told.current.before;
    const another = anotherPerson(patient, told.current.before);
    const questions = [
      ...(patient.pasrm === pasrm ? [] : [`Ubah No. RM ${before.pasnama} dari ${pasrm || '-'} menjadi ${patient.pasrm}?`]),
      ...another,
    ];
    if (questions.length && !(await confirm(questions.join('\n\n'))))
      return change({ pasrm, ...(another.length && { pasnama, nik, pastgllahir, pasid_satusehat }) });
    const short = shortNumbers(patient, told.current.before);
    if (short && !(await confirm(short))) return undefined;
    if (kunid) {
      const failed = await updatePatient({ uid, patient, told: told.current });
      if (failed) return warn(failed);
      setUnsaved(false);
      return snackSuccess('Berhasil menyimpan data.');
    }
    const at = dateNow();
    // whoever chose yesterday for one patient may not think of it at the next
    const notToday = `Kunjungan ini akan dicatat pada ${tglSingkatID(at)}, bukan hari ini. Lanjutkan?`;
    if (tglDashymd(at) !== tglDashymd(new Date()) && !(await confirm(notToday))) return undefined;
    const unsure = 'Tidak dapat memeriksa apakah praktik Anda terhubung dengan PCare. Lanjutkan tanpa pendaftaran PCare?';
    if (hasPcare === undefined && patient.bpjs) {
      if (!(await confirm(unsure))) return undefined;
      // the server has told meanwhile
      if (latestPcare.current)
        return warn('Praktik Anda terhubung dengan PCare. Periksa data PCare di formulir, lalu daftarkan kunjungannya.');
    }
    let kdProvider = card?.member?.kdProvider;
    if (enters && !kdProvider) {
      const again = await cekPasienPcare(uid, 'bpjs', patient.bpjs);
      setCard(again);
      if (!again.member && again.unknown) return warn(again.message);
      kdProvider = again.member?.kdProvider;
      if (!kdProvider) return warn('[RGP03] Data No. BPJS pasien tidak valid, silakan update data pasien terlebih dahulu.');
    }
    // the insurer gets no poli that the doctor hasn't seen
    const unseen = `Daftar poli PCare belum termuat. Lanjutkan dengan poli ${kdPoli}?`;
    if (enters && !listPoli && !(await confirm(unseen))) return undefined;
    setSent(at);
    const pcare = enters && kdProvider ? pcareRecord(entry, { kdProvider, noKartu: patient.bpjs, date: at }) : undefined;
    const saved = await saveVisit({ uid, patient, told: told.current, date: at, pcare, confirm });
    if (saved.messages.length) {
      setUnread(true);
      const after = () => {
        setUnread(false);
        void saved.read?.();
      };
      warn(saved.messages.join('\n'), { after });
    }
    if (saved.kunid) {
      setKunid(saved.kunid);
      // the server may only now tell that the insurer could have been
      choose(pcare !== undefined);
    }
    setUnsaved(saved.unsaved === true);
    if (saved.found) {
      snackSuccess(`Kunjungan ${patient.pasnama} pada ${tglSingkatID(saved.found)} sudah terdaftar.`);
      clear();
    }
    return undefined;
  });

  const finished = kunid !== '';
  const isChanged = () => (finished ? unsaved : JSON.stringify([patient, typed]) !== JSON.stringify([start, emptyPcare]));
  const { leave } = useLeave({ navigation, ask, isChanged });
  // after his visit a patient may come again
  const pasid_exception = finished ? undefined : patient.pasid;
  const find = (cari?: string) => leave(() => navigation.navigate('menuPilihPasienRegistrasiDokterPribadi', { pasid_exception, cari }));
  // the card of the patient who comes in is scanned before anybody presses a button; a visit that is being saved comes first
  const isBusy = saving || unread;
  const cards = useRef<(() => string)[]>([]);
  useScannedCodes((code) => void (isBusy ? cards.current.push(codeWaits(() => code)) : find(code)));
  useEffect(() => {
    const waiting = cards.current;
    const findLast = () => {
      // as in the list of patients, the next card takes the place of the one before
      const last = waiting
        .splice(0)
        .map((turn) => turn())
        .at(-1);
      if (last) giveCode(last);
    };
    return () => void (isBusy && setTimeout(findLast));
  }, [isBusy]);
  const examine = async () => {
    const address = `prd-tra-pemeriksaan-pasien/create?kid=${kunid}&pid=${patient.pasid}&dctid=${uid}&showbtnbatal=0`;
    const page = await createNewParams({
      url: branch.serverReactDokter + address,
      showScrollIndicator: false,
      useBackHandler: true,
      useHeader: false,
      siteTitle: 'Pemeriksaan Pasien',
    });
    clear();
    navigation.navigate('screenWebView', page);
  };
  const pickVisitDate = async () => {
    const picked = await pickDate({ value: date, maximumDate: new Date() });
    if (!picked) return;
    setSent(undefined);
    onDay(picked);
  };
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Registrasi Pasien" backButton leave={leave} notifOrderChatVisible={false} />
      <FormScroll contentContainerStyle={styles.form}>
        <Select
          label="Tanggal Kunjungan"
          icon="calendar-alt"
          value={tglSingkatID(date)}
          disabled={finished}
          onPress={() => void pickVisitDate()}
        />
        {!finished && (
          <View style={styles.row}>
            <Button text={before ? 'Ganti Pasien' : 'Pilih Pasien'} icon="search" style={styles.share} onPress={() => find()} />
            <Button
              text="Pasien Baru"
              icon="plus"
              style={styles.share}
              onPress={() => leave(() => navigation.navigate('menuTambahPasienRegistrasiDokterPribadi'))}
            />
          </View>
        )}
        {!before && <Empty icon="user" title="Belum ada pasien" hint="Pilih pasien yang berkunjung, atau tambahkan pasien baru." />}
        {before && (
          <>
            <View style={styles.card}>
              <CardPasien data={{ ...patient, pasrm: before.pasrm }} />
            </View>
            <FieldList
              fields={[
                {
                  name: 'pasrm',
                  label: 'No. RM',
                  autoCapitalize: 'none',
                  selectTextOnFocus: true,
                  readOnly: finished && !unsaved,
                  beside: <IconTouch label="Kosongkan" name="times" color={look.danger} onPress={() => leave(clear)} />,
                },
              ]}
              values={patient}
              onChange={(_, pasrm) => change({ pasrm })}
            />
            {before.pasid_satusehat === '' && (
              <>
                <Image source={logo} resizeMode="contain" accessible={false} style={styles.logo} />
                <Text style={font.strong}>Pasien Belum Terhubung SATUSEHAT</Text>
                <Text style={font.small}>Silakan Lengkapi Data Berikut :</Text>
                <FieldList
                  fields={[
                    { name: 'nik', label: 'No. NIK', keyboardType: 'number-pad', numberOnly: true, maxLength: digitsOf.nik },
                    { name: 'pasnama', label: 'Nama Pasien' },
                  ]}
                  values={patient}
                  onChange={(name, value) => change({ [name]: value, ...(name === 'nik' && { pasid_satusehat: '' }) })}
                />
                <BirthFields value={patient.pastgllahir} onChange={(pastgllahir) => change({ pastgllahir })} />
                <SatuSehatId {...{ uid, patient, warn }} onFound={(pasid_satusehat) => change({ pasid_satusehat })} />
              </>
            )}
            <Heading text="PCare" />
            <PcareFields
              {...{ mayEnter, patient, date, listPoli }}
              enters={isUnknown ? undefined : enters}
              readOnly={finished}
              onEnters={choose}
              value={entry}
              onChange={(part) => setEntry((now) => ({ ...now, ...part }))}
              member={card?.member}
            />
            <Heading text="Data penanggung jawab dari pasien" />
            <GuardianFields patient={patient} onChange={change} />
          </>
        )}
      </FormScroll>
      <View style={foot}>
        {finished ? (
          <View style={[styles.row, styles.wraps]}>
            <Button place="foot" text="Kembali" style={styles.grows} onPress={() => leave(clear)} />
            {unsaved && <Button place="foot" text="Simpan Pasien" style={styles.grows} onPress={() => void validate()} />}
            <Button
              kind="go"
              place="foot"
              text="Lanjut Pemeriksaan Pasien"
              style={styles.grows}
              onPress={() => leave(() => void examine())}
            />
          </View>
        ) : (
          <Button kind="go" place="foot" text="Daftar Kunjungan" onPress={() => void validate()} />
        )}
      </View>
      <ReadyForCodes />
      <ProgressDialog visible={saving && !asked} message="Loading..." codes="now" />
      {alerts}
    </View>
  );
};

const Heading = ({ text }: { text: string }) => (
  <Text role="heading" style={styles.heading}>
    {text}
  </Text>
);

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: look.margin },
  row: { flexDirection: 'row', gap: 8 },
  share: { flex: 1 },
  wraps: { flexWrap: 'wrap' },
  grows: { flexGrow: 1 },
  card: { padding: 12, borderRadius: look.cardRadius, backgroundColor: look.tint },
  logo: { width: 120, height: 40 },
  heading: { ...font.title, marginTop: 16 },
});

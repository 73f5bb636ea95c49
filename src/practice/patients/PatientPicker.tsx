import { useCallback, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { useReturn } from '#/core/hooks/useReturn';
import { PagedList } from '#/core/lists/PagedList';
import { byOffset, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import type { Answer } from '#/core/server/answer';
import { useSession } from '#/core/session/useSession';
import { AddButton } from '#/core/ui/AddButton';
import { Button } from '#/core/ui/Button';
import { ReadyForCodes, useSearchedCodes } from '#/core/ui/dialog/ScannedCodes';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Chips } from '#/core/ui/form/Chip';
import { SearchField } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';

import { syncAllPatients } from './checks';
import { qListPasien } from './documents';
import { type Patient, toPatient } from './patient';
import { CardPasien } from './PatientCard';
import { activatePatient, deletePatient, listInput, logPatient, searchOf } from './savePatient';

export type PickerParams = {
  /** pilih_pasien: for a visit, and to look after the list. pasien_relasi: `onPick` gets who is related to another patient. */
  mode?: 'pilih_pasien' | 'pasien_relasi';
  /** Who can't be picked. */
  pasid_exception?: number;
  /** What is looked for at first. */
  cari?: string;
  onPick?: (patient: Patient) => void;
};

const states = [
  { value: 1, text: 'Aktif' },
  { value: 2, text: 'Non Aktif' },
];

/** The patients of the practice. */
export const PatientPicker = ({ navigation, route: { params } }: ScreenProps<PickerParams>) => {
  const { mode = 'pilih_pasien', pasid_exception = 0, onPick } = params ?? {};
  const picksForVisit = mode === 'pilih_pasien';
  const session = useSession('uid', 'reg');
  const [typed, setTyped] = useState(params?.cari ?? '');
  const [cari, setCari] = useState(typed);
  /** What is listed isn't what is being typed: nobody picks the wrong patient. */
  const [typing, setTyping] = useState(false);
  const apply = (text: string) => {
    setTyped(text);
    setCari(text);
    setTyping(false);
  };
  useSearchedCodes(apply);
  const [pasaktif, setActive] = useState(1);
  const { warn, ask, alerts } = useAlerts();
  const paged = usePagedQuery({
    query: qListPasien,
    variables: session && listInput(session.uid, session.reg, { cari: searchOf(cari), pasaktif }),
    // a record number also stands in phone numbers, of patients who came later
    rows: ({ DokTransaksiPasienList: rows }) =>
      rows?.map((row) => row && toPatient(row)).sort((one, other) => Number(other?.pasrm === cari) - Number(one?.pasrm === cari)),
    next: byOffset(5),
  });

  const { change, renew } = paged;
  /** `moved`: who is in the other list from then on; whoever was taken back is wanted for a visit. */
  const [act, acting] = useAction(
    async (send: () => Promise<Answer<{ message?: string }>>, keterangan: string, failed: string, moved?: Patient) => {
      const answer = await send();
      if (answer.kind === 'done') change((rows) => rows.filter(({ pasid }) => pasid !== moved?.pasid));
      if (answer.kind === 'done' && moved?.aktif === false) setActive(1);
      // also without an answer it may have been done
      renew();
      if (answer.kind === 'failed') return warn(failed);
      if (answer.kind === 'refused') return warn(answer.message || failed);
      void logPatient(session!.uid, keterangan);
      return warn(answer.data.message || keterangan);
    },
  );
  const remove = useCallback(
    (patient: Patient) =>
      ask({ message: `Apakah anda yakin ingin menghapus pasien ${patient.pasnama}, No. RM ${patient.pasrm}?` }, () => {
        const failed = 'Terjadi Kesalahan saat hapus data pasien. [PP0001]';
        void act(() => deletePatient(patient), `Menghapus pasien ${patient.pasnama}`, failed, patient);
      }),
    [ask, act],
  );
  const activate = useCallback(
    (patient: Patient) =>
      ask({ message: `Apakah anda yakin ingin mengaktifkan pasien ${patient.pasnama}?` }, () => {
        const failed = 'Terjadi Kesalahan saat mengaktifkan data pasien. [PP0001]';
        void act(() => activatePatient(patient), `Mengaktifkan pasien ${patient.pasnama}`, failed, patient);
      }),
    [ask, act],
  );
  const sync = () => {
    const message = 'Apakah Anda yakin akan melakukan sinkronisasi semua pasien anda dengan satu sehat ?';
    ask({ title: 'Sinkronisasi Satu Sehat', message }, () => {
      const failed = 'Terjadi Kesalahan saat sinkronisasi pasien satu sehat. [PP0003]';
      void act(() => syncAllPatients(session!.uid), 'Melakukan sinkronisasi semua pasien dengan satu sehat', failed);
    });
  };

  // somebody new may have been added, also where the form couldn't tell
  useReturn(navigation, renew);
  const pick = useCallback(
    (pasien: Patient) => {
      if (picksForVisit) return navigation.navigate('menuRegistrasiPasienDokterPribadi', { pasien, flag: Date.now() }, { pop: true });
      onPick?.(pasien);
      return navigation.goBack();
    },
    [navigation, picksForVisit, onPick],
  );
  const renderItem = useCallback(
    (patient: Patient) => {
      if (patient.pasid === pasid_exception) {
        return (
          <View style={styles.card}>
            <CardPasien data={patient} />
            <Text style={styles.chosen}>{picksForVisit ? 'Pasien ini sudah dipilih.' : 'Pasien ini yang sedang diubah.'}</Text>
          </View>
        );
      }
      // whoever is picked before the list has come again isn't the one from before the change
      const onSaved = (saved: Patient) => change((rows) => rows.map((one) => (one.pasid === saved.pasid ? saved : one)));
      const edit = () => navigation.navigate('menuTambahPasienRegistrasiDokterPribadi', { pasien: patient, onSaved });
      const card = <CardPasien data={patient} />;
      return (
        <View style={styles.card}>
          {patient.aktif || !picksForVisit ? (
            <Pressable role="button" android_ripple={{ color: look.line }} onPress={() => pick(patient)}>
              {card}
            </Pressable>
          ) : (
            card
          )}
          {picksForVisit && (
            <View style={styles.actions}>
              {patient.aktif ? (
                <>
                  <Button kind="quiet" place="row" icon="edit" text="Ubah" label={`Ubah ${patient.pasnama}`} onPress={edit} />
                  <Button
                    kind="quiet"
                    place="row"
                    icon="trash"
                    text="Hapus"
                    label={`Hapus ${patient.pasnama}`}
                    textColor={look.danger}
                    onPress={() => remove(patient)}
                  />
                </>
              ) : (
                <Button kind="quiet" place="row" icon="user-check" text="Aktifkan" onPress={() => activate(patient)} />
              )}
            </View>
          )}
        </View>
      );
    },
    [navigation, pasid_exception, picksForVisit, pick, remove, activate, change],
  );
  return (
    <View style={styles.page}>
      <HeaderCustom
        navigation={navigation}
        title="Pilih Pasien"
        backButton
        notifOrderChatVisible={false}
        customRightButton={() => <IconTouch label="Sinkronisasi Satu Sehat" name="sync" color={look.white} onPress={sync} />}
      />
      <View style={styles.list}>
        <SearchField
          placeholder="Cari No. WA / No. RM / Nama / Alamat Pelanggan"
          style={styles.search}
          value={typed}
          onChangeText={(text) => {
            setTyped(text);
            setTyping(true);
          }}
          onBlur={() => setTyping(false)}
          onSubmitEditing={() => apply(typed)}
          onClear={() => apply('')}
        />
        <Chips label="Status pasien" options={states} value={pasaktif} row style={styles.states} onChange={setActive} />
        {!typing && (
          <PagedList
            paged={paged}
            renderItem={renderItem}
            keyOf={({ pasid }) => String(pasid)}
            message={paged.state === 'done' && !paged.rows.length ? 'Data tidak ditemukan' : undefined}
            refreshControl
          />
        )}
        {picksForVisit && (
          <AddButton label="Tambah Pasien" onPress={() => navigation.navigate('menuTambahPasienRegistrasiDokterPribadi')} />
        )}
      </View>
      <ReadyForCodes />
      <ProgressDialog visible={acting} message="Loading..." />
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.soft },
  search: { margin: look.margin, marginBottom: 0 },
  list: { ...column, flex: 1 },
  states: { padding: look.margin, paddingBottom: 4 },
  card: { marginHorizontal: look.margin, marginTop: 8, padding: 12, borderRadius: look.cardRadius, backgroundColor: look.white },
  chosen: { ...font.strong, marginTop: 8 },
  actions: { flexDirection: 'row', gap: 8, marginTop: 8, borderTopWidth: 1, borderTopColor: look.line },
});

import { useApolloClient } from '@apollo/client/react';
import { useReducer, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { useReturn } from '#/core/hooks/useReturn';
import { useToday } from '#/core/hooks/useToday';
import { useWatched } from '#/core/hooks/useWatched';
import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { graphql, type RowOf } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { sheetTime } from '#/core/ui/dialog/BottomSheet';
import { ReadyForCodes, useSearchedCodes } from '#/core/ui/dialog/ScannedCodes';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { Chips } from '#/core/ui/form/Chip';
import { SearchField } from '#/core/ui/form/SearchField';
import { column, fullPage, look } from '#/core/ui/look';
import { DentalHeaderBar } from '#/dental/DentalHeaderBar';
import { DentalPatientCard } from '#/dental/DentalPatientCard';

import { labelOf, spanOf, today } from './period';
import { PeriodSheet } from './PeriodSheet';

const qKlTraRekMedGigiDashboard = graphql(`
  query (
    $affid: String
    $searchmobile: String
    $kunstatus: Int
    $tanggalmobileawal: String
    $tanggalmobileakhir: String
    $reg: String
    $limit: Int
    $offset: Int
  ) {
    qKlTraRekMedGigiDashboard(
      affid: $affid
      searchmobile: $searchmobile
      kunstatus: $kunstatus
      tanggalmobileawal: $tanggalmobileawal
      tanggalmobileakhir: $tanggalmobileakhir
      reg: $reg
      limit: $limit
      offset: $offset
    ) {
      status
      data {
        kunstatus
        kuntgl
        kunid
        kunnomer
        pasrm
        pasnama
        pasid
        pasjk
        pastgllahir
        polnama
        doknama
      }
    }
  }
`);

const mKlTraRekMedGigiLockPasien = graphql(`
  mutation ($affid: String, $reg: String, $kunid: String) {
    mKlTraRekMedGigiLockPasien(affid: $affid, reg: $reg, kunid: $kunid) {
      status
      message
    }
  }
`);

type Row = RowOf<typeof qKlTraRekMedGigiDashboard>;

const trouble = 'Telah terjadi kesalahan. Silakan coba lagi.';
const final = 'Ketika anda mengunci data pemeriksaan maka data tidak bisa diubah lagi. Apakah anda yakin akan mengunci data pemeriksaan?';

/** Each number is made of the statuses that it stands for. */
const statuses = [
  { value: 134, text: 'Semua Status' },
  { value: 1, text: 'Belum Diperiksa' },
  { value: 34, text: 'Sudah Diperiksa' },
];

/** The dentist's work: visits that wait for the examination, or have had it. */
export const DentalVisitIndexScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid', 'reg');
  const client = useApolloClient();
  const { warn, alerts } = useAlerts();
  const [period, setPeriod] = useState(today);
  const [kunstatus, setStatus] = useState(134);
  const [searchmobile, search] = useState('');
  const [locking, setLocking] = useState<number>();
  const sheet = useDialog(sheetTime);

  // the phone may have lain here since yesterday
  useToday();
  const [tanggalmobileawal, tanggalmobileakhir] = spanOf(period);
  const filters = { searchmobile, kunstatus, tanggalmobileawal, tanggalmobileakhir, limit: 10, offset: 0 };
  const paged = usePagedQuery({
    query: qKlTraRekMedGigiDashboard,
    variables: session && { affid: session.appid, reg: session.reg, ...filters },
    rows: ({ qKlTraRekMedGigiDashboard: field }) => rowsIn(field),
  });

  const { change, renew } = paged;
  // a visit that was examined meanwhile has another status
  useReturn(navigation, renew);
  // the tablet of a treatment room stays lit while patients come
  const [looked, lookAgain] = useReducer((times: number) => times + 1, 0);
  useWatched(lookAgain);

  const lockPatient = async (kunid: number) => {
    const variables = { affid: session?.appid, reg: session?.reg, kunid: String(kunid) };
    const answer = await answerOf(client.mutate({ mutation: mKlTraRekMedGigiLockPasien, variables }), 'mKlTraRekMedGigiLockPasien');
    setLocking(undefined);
    if (answer.kind === 'failed') warn(trouble);
    else if (answer.kind === 'refused') warn(answer.message || trouble, { title: 'Proses Gagal' });
    else {
      change((rows) => rows.map((row) => (row.kunid === kunid ? { ...row, kunstatus: '4' } : row)));
      warn(answer.data.message ?? '', { title: 'Proses Berhasil' });
    }
    // without an answer it may be locked all the same
    renew();
  };
  const yesNoForLocking = ({ kunid, pasnama, pasrm }: Row) => {
    setLocking(kunid!);
    // the list may have moved under the finger
    systemAlert('Peringatan', `${pasnama} (${pasrm})\n\n${final}`, [
      { text: 'BATAL', onPress: () => setLocking(undefined) },
      { text: 'YA', onPress: () => void lockPatient(kunid!) },
    ]);
  };

  return (
    <View style={fullPage}>
      <DentalHeaderBar navigation={navigation} title="Pemeriksaan Utama Gigi" />
      <View style={styles.filters}>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.chips}
        >
          <Button place="row" icon="calendar-alt" text={labelOf(period)} style={styles.period} onPress={() => sheet.show(undefined)} />
          <Chips label="Status" options={statuses} value={kunstatus} onChange={setStatus} style={styles.statuses} />
        </ScrollView>
        <Search onSearch={search} />
      </View>
      <PagedList
        paged={paged}
        message={paged.rows.length ? undefined : 'Tidak ada Data'}
        keyOf={({ kunid }) => String(kunid)}
        refreshControl
        news={looked}
        renderItem={(row) => (
          <VisitRow
            row={row}
            locking={row.kunid === locking}
            onOpen={() => navigation.navigate('menuRekamMedisGigiPasien', { data: row })}
            onLock={() => yesNoForLocking(row)}
          />
        )}
      />
      <ReadyForCodes />
      <PeriodSheet dialog={sheet} onApply={setPeriod} />
      {alerts}
    </View>
  );
};

/** Looks once the text is sent off, or left. */
const Search = ({ onSearch }: { onSearch: (text: string) => void }) => {
  const [typed, setTyped] = useState('');
  const apply = (text: string) => {
    setTyped(text);
    onSearch(text);
  };
  useSearchedCodes(apply);
  const search = () => apply(typed);
  return (
    <SearchField
      placeholder="Cari No. RM/Pasien/Dokter/Poli/No. Kunjungan"
      value={typed}
      onChangeText={setTyped}
      onBlur={search}
      onSubmitEditing={search}
      onPressIcon={search}
    />
  );
};

const openings: Record<string, string> = { 1: 'Periksa', 3: 'Ubah', 4: 'Lihat' };

type VisitProps = { row: Row; locking: boolean; onOpen: () => void; onLock: () => void };

const VisitRow = ({ row, locking, onOpen, onLock }: VisitProps) => {
  const opening = openings[row.kunstatus ?? ''];
  return (
    <View style={styles.visit}>
      <DentalPatientCard prop_patient={row} />
      {opening && (
        <View style={styles.actions}>
          <Button place="row" text={opening} label={`${opening} ${row.pasnama}`} style={styles.share} onPress={onOpen} />
          {row.kunstatus === '3' && (
            <Button place="row" text="Selesai" label={`Selesai ${row.pasnama}`} busy={locking} style={styles.share} onPress={onLock} />
          )}
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  filters: { ...column, gap: 8, paddingBottom: 8, paddingHorizontal: look.margin },
  chips: { gap: 8 },
  period: { borderRadius: look.round },
  statuses: { flexWrap: 'nowrap' },
  visit: { ...column, gap: 8, padding: look.margin, borderBottomWidth: 1, borderBottomColor: look.line },
  actions: { flexDirection: 'row', gap: 12 },
  share: { flex: 1 },
});

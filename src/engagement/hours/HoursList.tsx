import { useApolloClient } from '@apollo/client/react';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useMinute } from '#/core/hooks/useToday';
import { PagedList } from '#/core/lists/PagedList';
import { useListChange } from '#/core/lists/useListChange';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import { DayGroup } from '#/core/schedule/DayGroup';
import { byDay, isNow } from '#/core/schedule/slots';
import { answerOf } from '#/core/server/graphAnswer';
import { AddButton, addButtonRoom } from '#/core/ui/AddButton';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { column } from '#/core/ui/look';

import { qHapusJadwal, qJadwal, qToggleJadwal } from './documents';
import { everySlot, type HoursSlot, toSlot } from './hours';
import type { HoursFormParams } from './HoursForm';

type Props = {
  appid: string;
  openForm: (params: HoursFormParams) => void;
  /** Stands above the days. */
  children?: ReactNode;
};

/** A week of opening hours, each with its switch. */
export const HoursList = ({ appid, openForm, children }: Props) => {
  const client = useApolloClient();
  const paged = usePagedQuery({
    query: qJadwal,
    variables: everySlot(appid),
    rows: ({ jadOprLoad }) => rowsIn(jadOprLoad).map((row) => row && toSlot(row)),
    next: () => null,
  });
  const { change, progress } = useListChange(paged);
  const { ask, alerts } = useAlerts();
  const turn = ({ joid }: HoursSlot, on: boolean) => {
    const failed = 'Terjadi kesalahan pada server.';
    const variables = { joid, jostatus: on ? 1 : 2 };
    void change({
      send: () => answerOf(client.mutate({ mutation: qToggleJadwal, variables }), 'jadOprToggle', 'not 0'),
      edit: (rows) => rows.map((row) => (row.joid === joid ? { ...row, on } : row)),
      failed,
      refused: () => failed,
    });
  };
  const remove = ({ joid }: HoursSlot) =>
    ask({ message: 'Apakah anda yakin ingin menghapus jadwal?' }, () => {
      void change({
        send: () => answerOf(client.mutate({ mutation: qHapusJadwal, variables: { joid } }), 'jadOprHapus', 'not 0'),
        edit: (rows) => rows.filter((row) => row.joid !== joid),
        failed: 'Terjadi kesalahan saat hapus Jadwal Operasional',
        refused: (message) => message || 'Terjadi kesalahan saat hapus Jadwal Operasional (status 0)',
      });
    });
  /** For a slot to change, or for a new one. */
  const edit = (data: HoursSlot | false) => openForm({ data, held: paged.rows, reload: paged.refresh });
  useMinute();
  const days = byDay(paged.rows).sort((a, b) => a.day - b.day);
  return (
    <View style={styles.place}>
      {children}
      {paged.state === 'done' && days.length > 0 ? (
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.days}>
          {days.map(({ day, slots }) => (
            <DayGroup
              key={day}
              {...{ day, slots }}
              lit={slots.some((slot) => isNow(slot))}
              isOn={({ on }) => on}
              onPress={edit}
              onSwitch={turn}
              onRemove={remove}
            />
          ))}
        </ScrollView>
      ) : (
        <PagedList paged={paged} refreshControl renderItem={() => null} message="Tidak ada Data" />
      )}
      {/* after a lost answer only the list tells the new slot from the others */}
      {paged.state === 'done' && <AddButton label="Tambah Jadwal" onPress={() => edit(false)} />}
      {progress}
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({ place: { ...column, flex: 1 }, days: { paddingBottom: addButtonRoom } });

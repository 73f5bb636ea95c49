import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { useCreate } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import { SlotFields } from '#/core/schedule/SlotFields';
import { answerOf } from '#/core/server/graphAnswer';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Select } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';

import { mSimpanJadwal, qLoadJadwalPerLayanan, rowsOrFail } from './documents';
import {
  afterDoubtfulSave,
  asLoaded,
  type CareSlot,
  changedSlot,
  type Edited,
  isKept,
  isSaved,
  newSlot,
  removedSlot,
  toCareSlot,
  toRow,
  whatIsWrong,
} from './schedule';
import type { ChosenService } from './ServicePicker';

export type ScheduleParams = {
  pgdokid: number;
  /** The service whose times are changed; without it one is chosen here. */
  service?: ChosenService;
  /** All of its times; they are read here unless given. */
  slots?: CareSlot[];
  /** Reads the doctor's schedule again. */
  reload: () => void;
};

/** The times of one service that a doctor gives, saved all at once. */
export const ScheduleEditorScreen = ({ navigation, route: { params } }: ScreenProps<ScheduleParams>) => {
  const client = useApolloClient();
  const pgdokid = params?.pgdokid;
  const isUbah = params?.service !== undefined;
  const [service, setService] = useState(params?.slots && params.service);
  const [slots, setSlots] = useState((): Edited[] => params?.slots?.map(asLoaded) ?? [newSlot()]);
  const { warn, alerts } = useAlerts();
  const create = useCreate();
  const tried = useRef<Edited[]>([]);

  const load = async (posgrobatid: number): Promise<CareSlot[]> => {
    const { data } = await client.query({ query: qLoadJadwalPerLayanan, variables: { pgdokid, posgrobatid }, fetchPolicy: 'no-cache' });
    return rowsOrFail(data?.loadJadwalPerLayanan).flatMap((row) => (row ? toCareSlot(row) : []));
  };
  const [choose, loading] = useAction(async (chosen: ChosenService) => {
    if (chosen.posgrobatid === service?.posgrobatid) return;
    try {
      setSlots((await load(chosen.posgrobatid)).map(asLoaded));
      // only with its own rows: else those of another would be saved under it
      setService(chosen);
    } catch {
      warn('Terjadi kesalahan saat load layanan. Harap coba kembali beberapa saat', {
        title: 'Alert',
        // no other service can be chosen here
        after: () => isUbah && navigation.goBack(),
      });
    }
  });
  const start = useEffectEvent(() => {
    if (params?.service && !params.slots) void choose(params.service);
  });
  useEffect(() => start(), []);
  const [save, saving] = useAction(async () => {
    if (!service) return warn('Harap pilih layanan terlebih dahulu!');
    const wrong = whatIsWrong(slots, tried.current.length > 0);
    if (wrong) return warn(wrong);
    const { posgrobatid } = service;
    let rows = slots;
    const answer = await create({
      look: async () => {
        const held = await load(posgrobatid);
        rows = afterDoubtfulSave(slots, tried.current, held);
        setSlots(rows);
        return isSaved(rows, held);
      },
      make: () => {
        tried.current = rows;
        const variables = { pgdokid, posgrobatid, jadwal: rows.map(toRow) };
        return answerOf(client.mutate({ mutation: mSimpanJadwal, variables }), 'simpanJadwal');
      },
    });
    // also without an answer they may have been saved
    params?.reload();
    if (answer.kind === 'refused') {
      const held = await load(posgrobatid).catch(() => undefined);
      if (held) setSlots(afterDoubtfulSave(rows, [], held));
    }
    if (answer.kind !== 'done') return warn('Terjadi Kesalahan, harap coba lagi beberapa saat.');
    navigation.goBack();
  });
  const put = (at: number, slot: Edited) => setSlots(slots.map((one, place) => (place === at ? slot : one)));
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title={`${isUbah ? 'Ubah' : 'Tambah'} Jadwal Home Care`} backButton />
      <FormScroll contentContainerStyle={styles.form}>
        <Select
          label="Layanan"
          value={service?.obatnama ?? ''}
          placeholder="Pilih Layanan"
          disabled={isUbah}
          onPress={() => navigation.navigate('listLayanan', { onPick: (chosen) => void choose(chosen) })}
        />
        {slots.map(
          (slot, at) =>
            isKept(slot) && (
              <View key={at} style={styles.slot}>
                <SlotFields value={slot} onChange={(change) => put(at, changedSlot(slot, change))} />
                <Button kind="danger" place="row" text="Hapus Jadwal" icon="trash" onPress={() => put(at, removedSlot(slot))} />
              </View>
            ),
        )}
        <Button text="Tambah Jadwal" icon="plus" onPress={() => setSlots([...slots, newSlot()])} />
      </FormScroll>
      <View style={styles.foot}>
        <Button text="Batal" style={styles.share} onPress={() => navigation.goBack()} />
        <Button kind="go" text="Simpan" style={styles.share} onPress={() => void save()} />
      </View>
      <ProgressDialog visible={loading || saving} message="Loading..." />
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, gap: 16, padding: look.margin },
  slot: { gap: 12, paddingBottom: 16, borderBottomWidth: 1, borderBottomColor: look.line },
  foot: { ...column, flexDirection: 'row', gap: 12, padding: look.margin },
  share: { flex: 1 },
});

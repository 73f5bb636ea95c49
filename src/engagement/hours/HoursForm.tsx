import { useApolloClient } from '@apollo/client/react';
import dayjs from 'dayjs';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, useCreate } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import { SlotFields } from '#/core/schedule/SlotFields';
import { endsTooEarly, type Slot } from '#/core/schedule/slots';
import { answerOf } from '#/core/server/graphAnswer';
import { readSession } from '#/core/session/session';
import { Button } from '#/core/ui/Button';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackError, snackHide, snackWarning } from '#/core/ui/toast';

import { qTambahJadwal, qUbahJadwal } from './documents';
import { findSlot, type HoursSlot, sameTime } from './hours';

export type HoursFormParams = {
  /** The slot to change; false for a new one. */
  data: HoursSlot | false;
  /** Those that are there already. */
  held: HoursSlot[];
  /** Reads the list again. */
  reload: () => void;
};

type Props = ScreenProps<HoursFormParams> & { title: string; chooseDay: string };

/** One slot of a week of opening hours. */
export const HoursForm = ({ navigation, route: { params }, title, chooseDay }: Props) => {
  const client = useApolloClient();
  const joid = params?.data ? params.data.joid : undefined;
  const [slot, setSlot] = useState((): Slot => {
    const now = dayjs().format('HH:mm');
    return params?.data || { day: 0, allDay: false, from: now, to: now };
  });
  const create = useCreate();
  const [save, saving] = useAction(async () => {
    // what the last try said would stand over the list
    snackHide();
    if (endsTooEarly(slot)) return snackWarning('Jam akhir yang dimasukkan tidak sesuai. Harap periksa kembali jam akhir.');
    if (!slot.day) return snackWarning(chooseDay);
    const { appid } = await readSession('appid');
    const datain = { appid, johari: slot.day, jojamawal: slot.from, jojamakhir: slot.to, jo24jam: slot.allDay ? 1 : 0 };
    const change = (id: number) =>
      answerOf(client.mutate({ mutation: qUbahJadwal, variables: { datain, joid: id } }), 'jadOprUbah', 'not 0');
    const saved =
      joid === undefined
        ? await create({
            entry: slot,
            look: (tried) => findSlot(client, appid, tried, params?.held),
            correct: async (there) => (sameTime(there, slot) ? { kind: 'done', data: undefined } : change(there.joid)),
            make: () => answerOf(client.mutate({ mutation: qTambahJadwal, variables: { datain } }), 'jadOprTambah', 'not 0'),
          })
        : await change(joid);
    const failed = 'Terjadi kesalahan pada transaksi server.';
    // also after a refusal: a colleague may have removed it
    params?.reload();
    if (saved.kind === 'refused') return snackError(saved.message || failed);
    if (saved.kind === 'failed') return snackError(joid === undefined ? `${failed} ${maybeSaved}` : failed);
    navigation.goBack();
  });
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title={title} backButton />
      <FormScroll contentContainerStyle={styles.form}>
        <SlotFields value={slot} onChange={(change) => setSlot({ ...slot, ...change })} />
      </FormScroll>
      <View style={styles.foot}>
        <Button kind="go" place="foot" text={joid === undefined ? 'Tambah Jadwal' : 'Ubah Jadwal'} onPress={() => void save()} />
      </View>
      <ProgressDialog visible={saving} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, padding: look.margin },
  foot: { ...column, padding: look.margin },
});

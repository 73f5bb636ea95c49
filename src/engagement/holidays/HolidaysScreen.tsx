import { useApolloClient } from '@apollo/client/react';
import dayjs from 'dayjs';
import { useRef, useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { tglDashymd, tglSpasi } from '#/core/format/dates';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, useCreate } from '#/core/hooks/useCreate';
import { useToday } from '#/core/hooks/useToday';
import { PagedList } from '#/core/lists/PagedList';
import { rowsThere } from '#/core/lists/rowsThere';
import { useListChange } from '#/core/lists/useListChange';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { useSession } from '#/core/session/useSession';
import { AddButton, addButtonRoom } from '#/core/ui/AddButton';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { Select } from '#/core/ui/form/Field';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackError, snackHide } from '#/core/ui/toast';
import picture from '#img/l-on.png';

import { mHapusLibur, mTambahLibur, mUbahLibur, qLibur } from './documents';

/** When the shop on the marketplace is closed for whole days. */
export const HolidaysScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid');
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Jadwal Libur" backButtonSpecial light />
      {session && <Holidays appid={session.appid} />}
    </View>
  );
};

/** From the first day to the last, "YYYY-MM-DD". */
type Range = { first: string; last: string };

const Holidays = ({ appid }: { appid: string }) => {
  const client = useApolloClient();
  const paged = usePagedQuery({ query: qLibur, variables: { appid, limit: 10, offset: 0 }, rows: ({ jadLibLoad }) => rowsIn(jadLibLoad) });
  const { change, progress } = useListChange(paged);
  const { ask, alerts } = useAlerts();
  const form = useDialog<{ jlid?: number }>();
  const today = useToday();
  // the form opens with the days that were last chosen in it
  const [chosen, setChosen] = useState<Partial<Range>>({});
  const range: Range = { first: today, last: today, ...chosen };

  const create = useCreate();
  /** What the open form may have saved: it isn't the next holiday's. */
  const doubtful = useRef<Range[]>([]);
  const findHoliday = async (ranges: Range[]) => {
    const asked = { query: qLibur, variables: { appid, limit: 1000, offset: 0 } };
    return (await rowsThere(client, asked, ({ jadLibLoad }) => jadLibLoad)).find((row) =>
      ranges.some(({ first, last }) => tglDashymd(row?.jltanggalawal) === first && tglDashymd(row?.jltanggalakhir) === last),
    );
  };
  const [save, saving] = useAction(async (jlid: number | undefined) => {
    // what the last try said would stand over the list
    snackHide();
    if (range.last < range.first) {
      return snackError('Tanggal libur yang dimasukkan tidak valid. Mohon memasukkan tanggal awal dan akhir yang valid.');
    }
    const datain = { appid, jltanggalawal: range.first, jltanggalakhir: range.last };
    const update = (id: number | null) =>
      answerOf(client.mutate({ mutation: mUbahLibur, variables: { datain, jlid: id } }), 'jadLibUbah', 'not 0');
    const saved =
      jlid === undefined
        ? await create({
            entry: range,
            look: () => findHoliday([...doubtful.current, range]),
            make: () => answerOf(client.mutate({ mutation: mTambahLibur, variables: { datain } }), 'jadLibTambah', 'not 0'),
            correct: (found) => update(found.jlid),
          })
        : await update(jlid);
    const failed =
      jlid === undefined ? 'Terjadi kesalahan saat menambah Jadwal Operasional' : 'Terjadi kesalahan saat mengubah Jadwal Operasional';
    // also after a refusal: a colleague may have removed it
    if (saved.kind === 'failed') paged.renew();
    else paged.refresh();
    if (saved.kind === 'refused') return snackError(saved.message || failed);
    const isThere = saved.kind === 'done' || (jlid === undefined && (await findHoliday([range]).then(Boolean, () => undefined)));
    if (isThere === undefined) {
      doubtful.current.push(range);
      return snackError(`${failed}. ${maybeSaved}`);
    }
    form.close();
    if (!isThere) snackError(failed);
  });

  const remove = (jlid: number | null) =>
    ask({ message: 'Apakah anda yakin ingin menghapus jadwal libur ?' }, () => {
      void change({
        send: () => answerOf(client.mutate({ mutation: mHapusLibur, variables: { jlid } }), 'jadLibHapus', 'not 0'),
        edit: (rows) => rows.filter((row) => row.jlid !== jlid),
        failed: 'Terjadi kesalahan saat hapus Jadwal Operasional',
      });
    });
  const pick = async (name: keyof Range) => {
    const day = await pickDate({ value: dayjs(range[name]).toDate(), minimumDate: dayjs().startOf('day').toDate() });
    if (day) setChosen((before) => ({ ...before, [name]: tglDashymd(day) }));
  };

  const { jlid } = form.content ?? {};
  return (
    <View style={styles.place}>
      <PagedList
        paged={paged}
        refreshControl
        message={paged.rows.length ? undefined : 'Tidak ada Data'}
        keyOf={(row) => String(row.jlid)}
        renderItem={({ jlid: id, jltanggalawal, jltanggalakhir }) => {
          const days = `${tglSpasi(jltanggalawal)} - ${tglSpasi(jltanggalakhir)}`;
          return (
            <View style={styles.row}>
              <Image source={picture} style={styles.picture} />
              <Pressable
                role="button"
                aria-label={`Ubah ${days}`}
                style={styles.texts}
                onPress={() => {
                  setChosen({ first: tglDashymd(jltanggalawal), last: tglDashymd(jltanggalakhir) });
                  form.show({ jlid: id ?? undefined });
                }}
              >
                <Text style={[font.small, styles.label]}>Tanggal Libur</Text>
                <Text style={[font.small, styles.days]}>{days}</Text>
              </Pressable>
              <IconTouch label={`Hapus ${days}`} name="trash" color={look.danger} size={18} onPress={() => remove(id)} />
            </View>
          );
        }}
      />
      <AddButton
        label="Tambah Jadwal Libur"
        onPress={() => {
          doubtful.current = [];
          form.show({});
        }}
      />
      <Popup phase={form.phase} label="Jadwal Libur" onBack={() => form.close()}>
        <DialogCard
          title={jlid === undefined ? 'Tambah Jadwal Libur' : 'Ubah Jadwal Libur'}
          buttons={[
            { text: 'BATAL', kind: 'stop', onPress: () => form.close() },
            { text: 'SIMPAN', kind: 'go', large: true, onPress: () => void save(jlid) },
          ]}
        >
          <View style={styles.fields}>
            <Select label="Tanggal Awal" icon="calendar-alt" value={tglSpasi(range.first)} onPress={() => void pick('first')} />
            <Select label="Tanggal Akhir" icon="calendar-alt" value={tglSpasi(range.last)} onPress={() => void pick('last')} />
          </View>
        </DialogCard>
      </Popup>
      <ProgressDialog visible={saving} message="Loading..." />
      {progress}
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  place: { ...column, flex: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: look.margin,
    // the button that floats there covers no control
    paddingRight: addButtonRoom,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  picture: { width: 37, height: 37 },
  texts: { flex: 1, minHeight: 64, justifyContent: 'center', gap: 2 },
  label: { fontWeight: 'bold' },
  days: { color: look.ink },
  fields: { gap: 12 },
});

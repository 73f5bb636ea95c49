import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { Chips } from '#/core/ui/form/Chip';
import { Select } from '#/core/ui/form/Field';
import { font } from '#/core/ui/look';

import { type Slot, weekdays } from './slots';

const kinds = [
  { value: 1, text: '24 Jam' },
  { value: 0, text: 'Rentang Waktu' },
];

type Props = {
  /** With day 0 none is chosen yet. */
  value: Slot;
  onChange: (change: Partial<Slot>) => void;
};

/** Day and time of one slot. */
export const SlotFields = ({ value: { day, allDay, from, to }, onChange }: Props) => {
  const pick = async (name: 'from' | 'to', time: string) => {
    const chosen = await pickDate({ mode: 'time', value: dayjs(`2000-01-01T${time}`).toDate() });
    if (chosen) onChange({ [name]: dayjs(chosen).format('HH:mm') });
  };
  return (
    <View style={styles.fields}>
      <Text style={font.strong}>Hari</Text>
      <Chips label="Hari" options={weekdays} value={day} onChange={(chosen) => onChange({ day: chosen })} />
      <Text style={[font.strong, styles.next]}>Waktu</Text>
      <Chips label="Waktu" options={kinds} value={Number(allDay)} onChange={(chosen) => onChange({ allDay: chosen === 1 })} />
      {!allDay && (
        <View style={styles.times}>
          <Select label="Dari" icon="clock" value={from} style={styles.share} onPress={() => void pick('from', from)} />
          <Select label="Sampai" icon="clock" value={to} style={styles.share} onPress={() => void pick('to', to)} />
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  fields: { gap: 8 },
  next: { marginTop: 12 },
  times: { flexDirection: 'row', gap: 12, marginTop: 4 },
  share: { flex: 1 },
});

import dayjs from 'dayjs';
import { useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { tglDashymd, tglSingkatID } from '#/core/format/dates';
import { Field, Select } from '#/core/ui/form/Field';

import { type Age, ageOf, bornBefore } from './age';

const parts = [
  { name: 'tahun', label: 'Tahun', most: 99 },
  { name: 'bulan', label: 'Bulan', most: 12 },
  { name: 'hari', label: 'Hari', most: 31 },
] as const;

type Props = {
  value: string;
  /** `isReckoned`: from an age, which is about right. */
  onChange: (day: string, isReckoned: boolean) => void;
};

/** The day of birth; the age beside it says the same, and either may be given. */
export const BirthFields = ({ value, onChange }: Props) => {
  const [typed, setTyped] = useState<Age & { day: string }>({ day: value, ...ageOf(value) });
  // what is typed stands as it is, as long as no other day is chosen
  const age = typed.day === value ? typed : ageOf(value);
  const change = (part: Partial<Age>) => {
    const next = { ...age, ...part };
    const day = bornBefore(next);
    setTyped({ ...next, day });
    onChange(day, true);
  };
  const inputs = useRef<(TextInput | null)[]>([]);
  const choose = async () => {
    const [minimumDate, maximumDate] = [new Date(1900, 0, 1), new Date()];
    const date = await pickDate({ value: dayjs(value || undefined).toDate(), minimumDate, maximumDate, display: 'spinner' });
    if (date) onChange(tglDashymd(date), false);
  };
  return (
    <>
      <Select label="Tanggal Lahir" icon="calendar-alt" value={tglSingkatID(value)} onPress={() => void choose()} />
      <View style={styles.age}>
        {parts.map(({ name, label, most }, at) => (
          <Field
            key={name}
            ref={(input) => {
              inputs.current[at] = input;
            }}
            title={label}
            keyboardType="number-pad"
            whole
            maxLength={2}
            selectTextOnFocus
            returnKeyType={parts[at + 1] ? 'next' : 'done'}
            submitBehavior={parts[at + 1] ? 'submit' : 'blurAndSubmit'}
            onSubmitEditing={() => inputs.current[at + 1]?.focus()}
            containerStyle={styles.part}
            value={age[name]}
            onChangeText={(text) => Number(text) <= most && change({ [name]: text })}
          />
        ))}
      </View>
    </>
  );
};

const styles = StyleSheet.create({ age: { flexDirection: 'row', gap: 8 }, part: { flex: 1 } });

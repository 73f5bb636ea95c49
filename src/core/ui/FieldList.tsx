import dayjs from 'dayjs';
import { type Ref, useImperativeHandle, useRef } from 'react';
import { Pressable, StyleSheet, Text, type TextInput, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { tglDashymd, tglSingkatID } from '#/core/format/dates';
import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { LabeledTextInput } from '#/core/ui/LabeledTextInput';
import { look } from '#/core/ui/look';

type TextProps = Omit<React.ComponentProps<typeof LabeledTextInput>, 'ref' | 'title' | 'value' | 'error' | 'onChangeText' | 'onBlur'>;

/** One line of a form: a text, a choice of a few words, or a day up to today ("YYYY-MM-DD"). */
export type FormField<K extends string> = { name: K; label: string } & (
  | ({ options?: undefined; date?: undefined } & TextProps)
  | { options: readonly string[]; date?: undefined }
  | { date: true; options?: undefined }
);

export type FieldListHandle<K extends string> = { focus: (name: K) => void };

type Props<K extends string> = {
  ref?: Ref<FieldListHandle<K>>;
  fields: readonly FormField<K>[];
  values: Record<K, string>;
  errors?: Partial<Record<K, string>>;
  onChange: (name: K, value: string) => void;
  /** Somebody has finished with a text. */
  onLeave?: (name: K) => void;
};

/** A form as a table. The keyboard's next key leads from text to text, and goes away before a choice or a day. */
export function FieldList<K extends string>({ ref, fields, values, errors, onChange, onLeave }: Props<K>) {
  const inputs = useRef<Partial<Record<K, TextInput | null>>>({});
  useImperativeHandle(ref, () => ({ focus: (name) => inputs.current[name]?.focus() }), []);
  return (
    <View style={styles.form}>
      {fields.map((field, at) => {
        const { name, label, options, date, ...input } = field;
        const value = values[name];
        if (options) return <Choice key={name} {...{ label, options, value }} onChange={(option) => onChange(name, option)} />;
        if (date) return <Day key={name} {...{ label, value }} onChange={(day) => onChange(name, day)} />;
        const after = fields[at + 1];
        const next = after && !after.options && !after.date ? after.name : undefined;
        return (
          <LabeledTextInput
            key={name}
            title={label}
            autoCapitalize="words"
            selectTextOnFocus
            returnKeyType={next ? 'next' : 'done'}
            submitBehavior={next ? 'submit' : 'blurAndSubmit'}
            {...input}
            ref={(element) => {
              inputs.current[name] = element;
            }}
            value={value}
            error={errors?.[name]}
            onChangeText={(text) => onChange(name, text)}
            onSubmitEditing={() => next && inputs.current[next]?.focus()}
            onBlur={() => onLeave?.(name)}
          />
        );
      })}
    </View>
  );
}

type FieldProps = { label: string; value: string; onChange: (value: string) => void };

const Choice = ({ label, value, options, onChange }: FieldProps & { options: readonly string[] }) => (
  <View role="radiogroup" aria-label={label}>
    <Text style={styles.label}>{label}</Text>
    <View style={styles.options}>
      {options.map((option) => {
        const chosen = option === value;
        return (
          <Pressable
            key={option}
            role="radio"
            aria-checked={chosen}
            style={[styles.option, chosen && styles.chosen]}
            onPress={() => onChange(option)}
          >
            <Text style={[styles.text, chosen && styles.chosenText]}>{option}</Text>
          </Pressable>
        );
      })}
    </View>
  </View>
);

const Day = ({ label, value, onChange }: FieldProps) => {
  const choose = async () => {
    const date = await pickDate({ value: dayjs(value).toDate(), maximumDate: new Date() });
    if (date) onChange(tglDashymd(date));
  };
  return (
    <View>
      <Text style={styles.label}>{label}</Text>
      <Pressable role="button" aria-label={`${label} ${tglSingkatID(value)}`} style={styles.day} onPress={() => void choose()}>
        <Text style={styles.text}>{tglSingkatID(value)}</Text>
        <Icon name="calendar-alt" size={16} />
      </Pressable>
    </View>
  );
};

const styles = StyleSheet.create({
  form: { gap: 16 },
  label: { fontSize: 12, color: look.faint },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingTop: 8 },
  option: {
    minHeight: look.touch,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderWidth: 1,
    borderColor: themeobject.main,
    borderRadius: 22,
  },
  chosen: { backgroundColor: themeobject.main },
  text: { fontSize: 16, color: look.ink },
  chosenText: { color: 'white' },
  day: {
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderBottomWidth: 1.5,
    borderBottomColor: '#aaa',
  },
});

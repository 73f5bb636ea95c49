import dayjs from 'dayjs';
import { isValidElement, type ReactElement, type ReactNode, type Ref, use, useImperativeHandle, useRef } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { tglDashymd, tglSingkatID } from '#/core/format/dates';
import { font } from '#/core/ui/look';

import { Chips } from './Chip';
import { Field, Select } from './Field';
import { ShowPart } from './FormScroll';
import { useOnceDrawn } from './useOnceDrawn';

type TextProps = Omit<React.ComponentProps<typeof Field>, 'ref' | 'title' | 'value' | 'error' | 'onChangeText' | 'onBlur'> & {
  /** Stands at its right: a button that looks something up. */
  beside?: ReactNode;
};

/** One line of a form: a text, a choice of a few words, or a day up to today ("YYYY-MM-DD"). */
export type FormField<K extends string> = { name: K; label: string } & (
  | ({ options?: undefined; date?: undefined } & TextProps)
  | { options: readonly string[]; date?: undefined }
  | { date: true; options?: undefined }
);

export type FieldListHandle<K extends string> = { focus: (name: K) => void };

type Props<K extends string> = {
  ref?: Ref<FieldListHandle<K>>;
  /** Anything else may stand between the fields, with a key of its own. */
  fields: readonly (FormField<K> | ReactElement | false)[];
  values: Record<K, string>;
  errors?: Partial<Record<K, string>>;
  onChange: (name: K, value: string) => void;
  /** Whoever touches a text replaces it: for what nobody has stored yet. */
  selectTextOnFocus?: boolean;
  /** Somebody has finished with a text. */
  onLeave?: (name: K) => void;
};

/** A form as a table. The keyboard's next key leads from text to text, and goes away before a choice or a day. */
export function FieldList<K extends string>({ ref, fields, values, errors, selectTextOnFocus, onChange, onLeave }: Props<K>) {
  const inputs = useRef<Partial<Record<K, TextInput | null>>>({});
  const showPart = use(ShowPart);
  const focus = (name: K) => {
    const input = inputs.current[name];
    input?.focus();
    if (input) showPart(input);
  };
  useImperativeHandle(ref, () => ({ focus }));
  const leave = useOnceDrawn(({ name }: { name: K }) => onLeave?.(name));
  return (
    <View style={styles.form}>
      {fields.map((field, at) => {
        if (!field || isValidElement(field)) return field;
        const { name, label, options, date, ...text } = field as FormField<K>;
        const value = values[name];
        if (options) return <Choice key={name} {...{ label, options, value }} onChange={(option) => onChange(name, option)} />;
        if (date) return <Day key={name} {...{ label, value }} onChange={(day) => onChange(name, day)} />;
        const { beside, ...input } = text as TextProps;
        const after = fields[at + 1];
        const next = after && !isValidElement(after) && !after.options && !after.date ? after.name : undefined;
        const box = (
          <Field
            key={name}
            title={label}
            autoCapitalize="words"
            selectTextOnFocus={selectTextOnFocus}
            returnKeyType={next ? 'next' : 'done'}
            submitBehavior={next ? 'submit' : 'blurAndSubmit'}
            {...input}
            containerStyle={beside ? styles.share : undefined}
            ref={(element) => {
              inputs.current[name] = element;
            }}
            value={value}
            error={errors?.[name]}
            onChangeText={(typed) => onChange(name, typed)}
            onSubmitEditing={() => next && inputs.current[next]?.focus()}
            onBlur={() => leave({ name })}
          />
        );
        if (!beside) return box;
        return (
          <View key={name} style={styles.row}>
            {box}
            {beside}
          </View>
        );
      })}
    </View>
  );
}

type FieldProps = { label: string; value: string; onChange: (value: string) => void };

const Choice = ({ label, value, options, onChange }: FieldProps & { options: readonly string[] }) => (
  <View style={styles.choice}>
    <Text style={font.label}>{label}</Text>
    <Chips label={label} options={options.map((text) => ({ value: text, text }))} value={value} onChange={onChange} />
  </View>
);

const Day = ({ label, value, onChange }: FieldProps) => {
  const choose = async () => {
    const date = await pickDate({ value: dayjs(value).toDate(), maximumDate: new Date() });
    if (date) onChange(tglDashymd(date));
  };
  return <Select label={label} icon="calendar-alt" value={tglSingkatID(value)} onPress={() => void choose()} />;
};

const styles = StyleSheet.create({
  form: { gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  share: { flex: 1 },
  choice: { gap: 4 },
});

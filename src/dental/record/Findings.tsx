import { StyleSheet, Text } from 'react-native';

import { growing } from '#/core/device/growing';
import { FieldList } from '#/core/ui/form/FieldList';
import { font, look } from '#/core/ui/look';

import type { DentalRecord, FindingField, Group } from './fields';
import { typedMeasure } from './record';

type Props = { groups: Group[]; record: DentalRecord; readOnly: boolean; onChange: (change: Partial<DentalRecord>) => void };

/** What is typed into the record. */
export const Findings = ({ groups, record, readOnly, onChange }: Props) => {
  const measures = new Set<string>();
  const fields = groups.flatMap(({ heading, inputs }) => [
    heading !== undefined && (
      <Text key={heading} role="heading" style={styles.heading}>
        {heading}
      </Text>
    ),
    ...inputs.map(({ name, label, kind, unit }) => {
      const text = { name, label, unit, readOnly, autoCapitalize: 'sentences' as const };
      if (kind === 'measure') measures.add(name);
      // a patient's card has more digits: one that is scanned into it finds no room
      if (kind === 'measure') return { ...text, inputMode: 'decimal' as const, maxLength: 5 };
      return kind === 'lines' ? { ...text, multiline: true, submitBehavior: 'newline' as const, style: growing } : text;
    }),
  ]);
  const values = Object.fromEntries(groups.flatMap(({ inputs }) => inputs.map(({ name }) => [name, record[name] ?? '']))) as Record<
    FindingField,
    string
  >;
  return (
    <FieldList
      fields={fields}
      values={values}
      onChange={(name, text) => onChange({ [name]: measures.has(name) ? typedMeasure(text) : text })}
    />
  );
};

const styles = StyleSheet.create({ heading: { ...font.strong, marginTop: 8, color: look.deep } });

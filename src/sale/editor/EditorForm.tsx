import type { Ref } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, type TextInput, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { themeobject } from '#/core/stage/theme';
import { useAppSelector } from '#/core/store/hooks';
import { FormScroll } from '#/core/ui/FormScroll';
import { LabeledTextInput } from '#/core/ui/LabeledTextInput';
import { look } from '#/core/ui/look';
import { DiscountAccessButton } from '#/sale/DiscountAccessButton';
import { isService } from '#/sale/lines';
import type { PriceLevel } from '#/sale/types';
import { unitsOf } from '#/sale/unitsOf';

import type { Field } from './editField';
import type { LineEditor } from './useLineEditor';

const levels: PriceLevel[] = [1, 2, 3];

export const EditorForm = ({ editor, quantity }: { editor: LineEditor; quantity: Ref<TextInput> }) => {
  const { line, unitOnTheWay } = editor;
  const mayAlways = useAppSelector((state) => state.transaksipenjualanReducer.activeDiskonUser);
  const mayNow = useAppSelector((state) => state.transaksipenjualanReducer.activeDiskon);
  const field = (name: Field, title: string, more: { ref?: Ref<TextInput>; editable?: boolean } = {}) => (
    <LabeledTextInput
      title={title}
      containerStyle={styles.field}
      inputMode="decimal"
      selectTextOnFocus
      value={editor.textOf(name)}
      onChangeText={(text) => editor.type(name, text)}
      onBlur={editor.onEndEditing}
      {...more}
    />
  );
  return (
    <FormScroll contentContainerStyle={styles.form}>
      <View style={[styles.row, styles.top]}>
        <Fact name="Kode Obat" text={line.obatkode} />
        <Fact name="Nama Obat" text={line.obatnama} wide />
      </View>
      <View style={styles.row}>{field('pjjumlah', 'Jumlah', { ref: quantity })}</View>
      <View>
        <Text style={styles.label}>Satuan</Text>
        <View style={styles.chips}>
          {unitsOf(line).map((unit) => (
            <Chip
              key={unit.sodid}
              text={unit.sonama || '-'}
              chosen={String(unit.sodid) === String(line.sodid)}
              loading={unit.sodid === unitOnTheWay}
              disabled={isService(line)}
              onPress={() => void editor.onEditSatuan(unit)}
            />
          ))}
        </View>
      </View>
      <View>
        <Text style={styles.label}>Pilih Harga</Text>
        <View style={styles.chips}>
          {levels.map((level) => (
            <Chip
              key={level}
              text={toCurrency(line[`hrgjual${level}`])}
              label={`Harga ${level}: ${toCurrency(line[`hrgjual${level}`])}`}
              chosen={Number(line.hargacom) === level}
              onPress={() => editor.onEditHarga(level)}
            />
          ))}
        </View>
      </View>
      <View style={styles.row}>
        {field('pjdiskon', 'Diskon(%)', { editable: mayAlways || mayNow })}
        {field('pjdiskontext', 'Nominal Diskon', { editable: mayAlways || mayNow })}
        {!mayAlways && <DiscountAccessButton />}
      </View>
      <View style={styles.row}>
        {field('tuslah', 'Tuslah')}
        {field('embalaser', 'Embalase')}
      </View>
    </FormScroll>
  );
};

const Fact = ({ name, text, wide = false }: { name: string; text: string | null; wide?: boolean }) => (
  <View style={wide ? styles.wide : styles.field}>
    <Text style={styles.label}>{name}</Text>
    <Text style={styles.fact}>{text || '-'}</Text>
  </View>
);

type ChipProps = { text: string; label?: string; chosen: boolean; loading?: boolean; disabled?: boolean; onPress: () => void };

const Chip = ({ text, label, chosen, loading = false, disabled = false, onPress }: ChipProps) => (
  <Pressable
    role="radio"
    aria-label={label ?? text}
    aria-checked={chosen}
    disabled={disabled}
    style={[styles.chip, chosen && styles.chosen]}
    onPress={onPress}
  >
    {loading && <ActivityIndicator size="small" color={themeobject.main} aria-label="Memuat" />}
    <Text style={[styles.chipText, chosen && styles.chosenText]}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  form: { gap: 18, padding: 16 },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 14 },
  field: { flex: 1 },
  top: { alignItems: 'flex-start' },
  wide: { flex: 2 },
  fact: { fontSize: 16, fontWeight: 'bold', color: look.ink },
  label: { marginBottom: 8, fontSize: 12, color: look.faint },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  chip: {
    minHeight: look.touch,
    minWidth: 76,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: look.line,
    borderRadius: 22,
  },
  chosen: { borderColor: themeobject.main, backgroundColor: themeobject.main },
  chipText: { fontSize: 15, color: look.ink },
  chosenText: { fontWeight: 'bold', color: 'white' },
});

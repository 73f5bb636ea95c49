import type { Ref } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { useAppSelector } from '#/core/store/hooks';
import { Chip } from '#/core/ui/form/Chip';
import { Field } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { column, font } from '#/core/ui/look';
import { isService } from '#/sale/cart/lines';
import { unitsOf } from '#/sale/cart/unitsOf';
import { DiscountAccessButton } from '#/sale/discount/DiscountAccessButton';
import type { PriceLevel } from '#/sale/types';

import type { Field as FieldName } from './editField';
import type { LineEditor } from './useLineEditor';

const levels: PriceLevel[] = [1, 2, 3];

export const EditorForm = ({ editor, quantity }: { editor: LineEditor; quantity: Ref<TextInput> }) => {
  const { line, unitOnTheWay } = editor;
  const mayAlways = useAppSelector((state) => state.transaksipenjualanReducer.activeDiskonUser);
  const mayNow = useAppSelector((state) => state.transaksipenjualanReducer.activeDiskon);
  const field = (name: FieldName, title: string, more: { ref?: Ref<TextInput>; editable?: boolean } = {}) => (
    <Field
      amount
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
        <View role="radiogroup" aria-label="Satuan" style={styles.chips}>
          {unitsOf(line).map((unit) => (
            <Chip
              key={unit.sodid}
              text={unit.sonama || '-'}
              chosen={String(unit.sodid) === String(line.sodid)}
              busy={unit.sodid === unitOnTheWay}
              disabled={isService(line)}
              onPress={() => void editor.onEditSatuan(unit)}
            />
          ))}
        </View>
      </View>
      <View>
        <Text style={styles.label}>Pilih Harga</Text>
        <View role="radiogroup" aria-label="Pilih Harga" style={styles.chips}>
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

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: { flex: 1 },
  top: { alignItems: 'flex-start' },
  wide: { flex: 2 },
  fact: font.strong,
  label: { ...font.label, marginBottom: 4 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});

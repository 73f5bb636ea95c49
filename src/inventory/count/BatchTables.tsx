import { memo, useCallback, useRef } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';

import { Button } from '#/core/ui/Button';
import { isBarcode, numberBefore, type Typed, typeOn } from '#/core/ui/dialog/scanning';
import { Field } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { column, font, foot, look } from '#/core/ui/look';

import { type CountRow, formatStok, isAlike, levelsOf } from './batchRows';
import type { Found } from './documents';
import type { Table, useBatches } from './useBatches';

type Edit = ReturnType<typeof useBatches>['edit'];
type Props = {
  item: Partial<Found>;
  table: Table;
  edit: Edit;
  warn: (message: string) => void;
  gosubmit: boolean;
  onSave: () => void;
};

/** One card for each batch, with a field for each unit of the item. */
export const BatchTables = ({ item, table: { datamsh, dataGroupobat }, edit, warn, gosubmit, onSave }: Props) => {
  const fields = useRef(new Map<string, TextInput>());
  const bind = useCallback((key: string, field: TextInput | null) => {
    if (field) fields.current.set(key, field);
    else fields.current.delete(key);
  }, []);
  const goTo = useCallback((key: string) => fields.current.get(key)?.focus(), []);
  const cards = datamsh
    .map((batch) => ({
      names: levelsOf(batch).map((level) => item[`sonama${level}`]),
      units: dataGroupobat.filter(({ mshid }) => mshid === batch.mshid),
    }))
    .filter(({ units }) => units.length);
  const inOrder = cards.flatMap(({ units }) => units);
  const nextOf = (row: CountRow) => inOrder[inOrder.indexOf(row) + 1]?.batchkey;
  return (
    <>
      <FormScroll contentContainerStyle={styles.form}>
        <Text role="heading" style={font.label}>
          DATA DETAIL OBAT
        </Text>
        <View style={styles.item}>
          <Text style={font.strong}>{item.obatnama}</Text>
          <Text style={font.small}>Kode Obat : {item.obatkode}</Text>
          <Text style={font.small}>Kategori Obat : {item.katonama ?? ' - '}</Text>
          <Text style={font.small}>Golongan Obat : {item.golonama ?? ' - '}</Text>
          <Text style={font.small}>Gudang : {datamsh[0]?.gudnama}</Text>
        </View>
        {cards.map(({ names, units }) => {
          const { mshid, mshnobatch, mshtglexpired, ket } = units[0]!;
          const alike = cards.filter((card) => isAlike(card.units[0]!, units[0]!)).length;
          return (
            <View key={mshid} style={styles.batch}>
              <View style={styles.head}>
                <Text style={styles.name}>{mshnobatch || '-'}</Text>
                <Text style={styles.name}>{mshtglexpired || '-'}</Text>
              </View>
              {alike > 1 && (
                <Text style={styles.notice}>
                  Batch ini ada di {alike} kartu. Bagi jumlah di rak, jangan diisi {alike} kali.
                </Text>
              )}
              <View style={styles.fields}>
                {units.map((row, at) => (
                  <CountField key={row.batchkey} row={row} unit={names[at] ?? ''} next={nextOf(row)} {...{ edit, warn, bind, goTo }} />
                ))}
                <Field
                  placeholder="Keterangan ..."
                  autoCapitalize="sentences"
                  aria-label={`Keterangan ${mshnobatch}`}
                  containerStyle={styles.field}
                  value={ket}
                  onChangeText={(text) => edit((row) => row.mshid === mshid, { ket: text })}
                />
              </View>
            </View>
          );
        })}
        <Text style={styles.notice}>
          Pastikan JUMLAH nominal yang anda masukkan SESUAI dengan SATUAN / KEMASAN obat yang Anda pilih / scan barcodenya
        </Text>
      </FormScroll>
      <View style={foot}>
        <Button kind="go" place="foot" text="Proses" busy={gosubmit} onPress={onSave} />
      </View>
    </>
  );
};

type CountProps = Pick<Props, 'edit' | 'warn'> & {
  row: CountRow;
  unit: string;
  /** The field that the keyboard leads to. */
  next: string | undefined;
  bind: (key: string, field: TextInput | null) => void;
  goTo: (key: string) => void;
};

/** What was found of a batch in one unit. It is drawn anew only when its own row changes. */
const CountField = memo(({ row, unit, next, edit, warn, bind, goTo }: CountProps) => {
  const { batchkey, stoknyata, mshnobatch } = row;
  const set = (typed: string) => edit((one) => one.batchkey === batchkey, { stoknyata: typed });
  /** A field may be left before its last key has been drawn. */
  const typing = useRef<Typed & { before: string }>(undefined);
  const type = (text: string) => {
    typing.current = { before: typing.current?.before ?? stoknyata, ...typeOn(typing.current, text) };
    set(text);
  };
  const leave = () => {
    if (!typing.current) return;
    const { before, text } = typing.current;
    const counted = numberBefore(typing.current);
    typing.current = undefined;
    if (!isBarcode(text)) return set(formatStok(text));
    warn(`${text.slice(counted.length)} adalah barcode, bukan jumlah stok`);
    set(counted ? formatStok(counted) : before);
  };
  return (
    <Field
      ref={(field) => {
        bind(batchkey, field);
        return () => bind(batchkey, null);
      }}
      title={`Stok Nyata ${unit}`}
      aria-label={`Stok Nyata ${mshnobatch} ${unit}`}
      containerStyle={styles.field}
      amount
      selectTextOnFocus
      keyboardType="numeric"
      returnKeyType={next ? 'next' : 'done'}
      submitBehavior={next ? 'submit' : 'blurAndSubmit'}
      value={stoknyata}
      onChangeText={(typed) => (/^\d*\.?\d*$/.test(typed) ? type(typed) : warn('Input stok nyata harus berupa angka'))}
      onBlur={leave}
      onSubmitEditing={() => next && goTo(next)}
    />
  );
});
CountField.displayName = 'CountField';

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: look.margin },
  item: { padding: look.margin, borderRadius: look.cardRadius, backgroundColor: look.tint },
  batch: { gap: 8, padding: look.margin, borderWidth: 1, borderColor: look.line, borderRadius: look.cardRadius },
  head: { flexDirection: 'row', gap: 8 },
  name: { ...font.strong, flex: 1, minWidth: 0, textAlign: 'center' },
  fields: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  field: { flexGrow: 1, flexBasis: 130 },
  notice: { ...font.small, textAlign: 'center' },
});

import { Pressable, StyleSheet, Text, View } from 'react-native';

import { readDay, tglSingkatID } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { readNumber } from '#/core/format/numbers';
import { typedNumber } from '#/core/format/typedNumber';
import { Stepper } from '#/core/ui/form/Stepper';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, look } from '#/core/ui/look';

import { lacksBatch } from './lines';
import type { PurchaseLine } from './purchase';

const money = (amount: unknown) => toCurrency(amount, 2);
/** A quantity with two decimals; nothing for none. */
export const formatDigit = (amount: unknown): string => typedNumber.mask.show(amount);
export const dayText = (day: string): string => tglSingkatID(readDay(day)) || '-';

/** How much was bought, and at which price. */
export const boughtText = ({ jumlah, sonama, hrgbeli }: PurchaseLine) =>
  `${formatDigit(jumlah)} ${sonama} x ${Number.isNaN(readNumber(hrgbeli)) ? '-' : money(hrgbeli)}`;

/** What was bought, at which price, of which batch. */
export const LineFacts = ({ line }: { line: PurchaseLine }) => (
  <>
    <Text style={font.strong}>{line.obatnama}</Text>
    <Text style={font.small}>{boughtText(line)}</Text>
    <Text style={font.small}>HPP : {money(line.hrgpp)}</Text>
    <Text style={font.small}>HNA + PPN : {money(line.hrghnappn)}</Text>
    <Text style={styles.batch}>{line.pemdonobatch || '-'}</Text>
    <Text style={styles.batch}>{dayText(line.pemdoexpired)}</Text>
  </>
);

type Props = {
  line: PurchaseLine;
  onOpen: () => void;
  /** The new quantity; 0 removes the line. */
  onQuantity: (quantity: number) => void;
};

export const EntryRow = ({ line, onOpen, onQuantity }: Props) => (
  <View style={[styles.row, lacksBatch(line) && styles.gap]}>
    <Pressable role="button" android_ripple={{ color: look.line }} style={styles.facts} onPress={onOpen}>
      <LineFacts line={line} />
    </Pressable>
    <View style={styles.controls}>
      <Stepper
        name={line.obatnama}
        value={formatDigit(line.jumlah)}
        readOnly
        onStep={(by) => onQuantity(Number(line.jumlah) + by)}
        onLongPress={onOpen}
      />
      <IconTouch label={`Hapus ${line.obatnama}`} name="trash-alt" color={look.danger} onPress={() => onQuantity(0)} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingRight: look.margin,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  gap: { borderBottomWidth: 2, borderBottomColor: look.danger },
  facts: { flex: 1, paddingLeft: look.margin, paddingVertical: 8 },
  batch: { ...font.small, fontWeight: 'bold' },
  controls: { width: 164, alignItems: 'center' },
});

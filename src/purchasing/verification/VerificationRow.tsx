import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { readAmount } from '#/core/format/numbers';
import { useAppDispatch } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { font, look } from '#/core/ui/look';
import { AmountInput, Pair } from '#/purchasing/AmountInput';
import type { SellField } from '#/purchasing/arithmetic';
import { useBonusUnit } from '#/purchasing/bonusUnit';
import { dayText, formatDigit, LineFacts } from '#/purchasing/EntryRow';
import { lacksBatch } from '#/purchasing/lines';
import { levels, type PurchaseLine } from '#/purchasing/purchase';
import { enterSellPrice } from '#/purchasing/state';

type Props = { line: PurchaseLine; index: number };

/** What was bought, and what it will be sold for. */
export const VerificationRow = ({ line, index }: Props) => {
  const [open, setOpen] = useState(false);
  return (
    <View style={[styles.row, lacksBatch(line) && styles.gap]}>
      <LineFacts line={line} />
      {readAmount(line.pemdobonusjumlah) > 0 && <Bonus line={line} />}
      <Button
        kind="quiet"
        place="row"
        text="Ubah Harga Jual"
        label={`Ubah Harga Jual ${line.obatnama}`}
        after={open ? 'chevron-up' : 'chevron-down'}
        style={styles.toggle}
        onPress={() => setOpen(!open)}
      />
      {open && <SellPrices line={line} index={index} />}
    </View>
  );
};

const Bonus = ({ line }: { line: PurchaseLine }) => {
  const unit = useBonusUnit(line.obatid, line.pemdobonussoid);
  const batch = `(Batch : ${line.batch_bonus || '-'}, ED : ${dayText(line.exp_bonus)})`;
  return (
    <View style={styles.bonus}>
      <Text style={font.label}>Bonus</Text>
      <Text style={font.small}>
        {unit === undefined
          ? 'Loading...'
          : unit === false
            ? 'Gagal mengambil informasi bonus!'
            : `${formatDigit(line.pemdobonusjumlah)} ${unit} ${batch}`}
      </Text>
    </View>
  );
};

const SellPrices = ({ line, index }: Props) => {
  const dispatch = useAppDispatch();
  return levels.map((level) => {
    const field = (label: string, name: SellField) => (
      <AmountInput
        label={label}
        value={line[`${name}${level}`]}
        minus={name === 'hrgmargin'}
        needed={name === 'hrgjual'}
        onEnter={(typed) => dispatch(enterSellPrice(index, name, level, typed))}
      />
    );
    return (
      <View key={level} style={styles.level}>
        <Pair>
          {field(`Margin Harga Jual ${level}(%)`, 'hrgmargin')}
          {field(`Harga Jual ${level}`, 'hrgjual')}
        </Pair>
        {field(`Diskon Harga Jual ${level}(%)`, 'hrgdiskon')}
      </View>
    );
  });
};

const styles = StyleSheet.create({
  row: { padding: look.margin, borderBottomWidth: 1, borderBottomColor: look.line },
  gap: { borderBottomWidth: 2, borderBottomColor: look.danger },
  bonus: { marginTop: 4, paddingTop: 4, borderTopWidth: 1, borderTopColor: look.line },
  toggle: { alignSelf: 'flex-end' },
  level: { gap: 8, paddingBottom: 16 },
});

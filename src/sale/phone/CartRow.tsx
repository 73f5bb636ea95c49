import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { themeobject } from '#/core/stage/theme';
import { useAppSelector } from '#/core/store/hooks';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { lineOf } from '#/sale/cartLines';
import { isHead, isPrescriptionHead } from '#/sale/lines';
import { s } from '#/sale/styles';
import type { CartLine } from '#/sale/types';

import { QuantitySteps } from './QuantitySteps';
import type { CartActions } from './useCartActions';

type Props = {
  lineKey: string;
  actions: CartActions;
  onUnit: (line: CartLine) => void;
  /** Beside the item search there is less room. */
  small: boolean;
};

/** One line of the cart. It is drawn anew only when its own line has changed. */
export const CartRow = memo(({ lineKey, actions, onUnit, small }: Props) => {
  const line = useAppSelector((state) => lineOf(state, lineKey));
  if (!line) return null;
  const { obatnama, obatkode, hargacom, pjjumlah, sonama } = line;
  const head = isHead(line);
  const prescription = isPrescriptionHead(line);
  const size = { fontSize: small ? 12 : 15 };
  return (
    <View style={[s.cartItemContainer, styles.row]}>
      <View style={styles.item}>
        <Text style={[s.tMain, styles.name, { fontSize: small ? 14 : 17 }]} numberOfLines={3}>
          {obatnama}
        </Text>
        <Text style={size}>
          <Text style={s.tMain}>{obatkode}</Text>
          <Text style={s.tRed}> {plainCurrency(head ? line.total : line[`hrgjual${hargacom}`])}</Text>
        </Text>
        <View style={styles.links}>
          <Link text="Ubah" icon="edit" label={`Ubah ${obatnama}`} size={size} onPress={() => actions.open(line)} />
          <Link text="Hapus" icon="trash" label={`Hapus ${obatnama}`} size={size} onPress={() => actions.remove(line)} />
        </View>
      </View>
      <View style={styles.amount}>
        <QuantitySteps
          key={lineKey}
          name={obatnama}
          value={pjjumlah}
          stepsOff={prescription}
          typingOff={head}
          onStep={(by) => actions.step(line, by)}
          onDone={(text) => actions.typeQuantity(line, text)}
        />
        {!head && (
          <Pressable role="button" aria-label={`Satuan ${obatnama}: ${sonama}`} style={styles.unit} onPress={() => onUnit(line)}>
            <Text style={styles.unitName} numberOfLines={1}>
              {sonama}
            </Text>
            <Icon name="chevron-down" size={11} color={look.muted} />
          </Pressable>
        )}
      </View>
    </View>
  );
});
CartRow.displayName = 'CartRow';

const Link = ({ text, icon, label, size, onPress }: { text: string; icon: string; label: string; size: object; onPress: () => void }) => (
  <Pressable role="button" aria-label={label} style={styles.link} onPress={onPress}>
    <Icon name={icon} size={13} color={s.tEditHapus.color} />
    <Text style={[s.tEditHapus, size]}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 10,
    paddingHorizontal: 12,
    paddingTop: 10,
    paddingBottom: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: look.line,
  },
  item: { flex: 1, gap: 2 },
  name: { fontWeight: 'bold' },
  links: { flexDirection: 'row', gap: 6, marginLeft: -6, marginTop: 'auto' },
  link: { minHeight: look.touch, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 6 },
  amount: { alignItems: 'stretch', gap: 6, paddingBottom: 6 },
  unit: {
    minHeight: 40,
    maxWidth: 144,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: themeobject.lightgray,
    borderRadius: 8,
  },
  unitName: { flexShrink: 1, fontSize: 14, color: look.ink },
});

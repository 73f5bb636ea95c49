import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { empty } from '#/core/format/text';
import { useAppSelector } from '#/core/store/hooks';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import { isHead, isPrescriptionHead, isService } from '#/sale/cart/lines';
import { lineOf } from '#/sale/cart/rows';
import { s, underResetButton } from '#/sale/look';
import type { CartLine } from '#/sale/types';

import { QuantitySteps } from './QuantitySteps';
import type { CartActions } from './useCartActions';

type Props = {
  lineKey: string;
  actions: CartActions;
  onUnit: (line: CartLine) => void;
  /** In the cart of a mixture or prescription, which also tells of discounts and of what has run out. */
  grouped: boolean;
};

/** One line of the cart. It is drawn anew only when its own line has changed. */
export const CartRow = memo(({ lineKey, actions, onUnit, grouped }: Props) => {
  const line = useAppSelector((state) => lineOf(state, lineKey));
  if (!line) return null;
  const { obatnama, obatkode, hargacom, pjjumlah, sonama } = line;
  const head = isHead(line);
  const prescription = isPrescriptionHead(line);
  const price = head ? line.total : line[`hrgjual${hargacom}`];
  const gone = grouped && !head && !isService(line) && readAmount(line.stok) < 0.01;
  return (
    <View style={[s.cartItemContainer, gone && styles.gone]}>
      <View style={styles.item}>
        <Text style={[font.strong, s.tMain]} numberOfLines={3}>
          {obatnama}
        </Text>
        <Text style={font.body}>
          <Text style={s.tMain}>{obatkode}</Text>
          {grouped && readAmount(line.pjdiskon) > 0 && (
            <Text>
              {' '}
              <Icon type="MaterialCommunityIcons" name="sale" color={look.danger} aria-label="Diskon" />
            </Text>
          )}
          <Text style={s.tRed}> {grouped && !head && empty(price) ? '-' : plainCurrency(price)}</Text>
        </Text>
        <View style={styles.links}>
          {!gone && <Link text="Ubah" icon="edit" label={`Ubah ${obatnama}`} onPress={() => actions.open(line)} />}
          <Link text="Hapus" icon="trash" label={`Hapus ${obatnama}`} onPress={() => actions.remove(line)} />
        </View>
      </View>
      <View style={styles.amount}>
        {gone ? (
          <Text style={s.tRed}>Stok Habis</Text>
        ) : (
          <QuantitySteps
            key={lineKey}
            name={obatnama}
            value={pjjumlah}
            stepsOff={prescription}
            typingOff={head}
            onStep={(by) => actions.step(line, by)}
            onDone={(text) => actions.typeQuantity(line, text)}
          />
        )}
        {!head && !gone && (
          <Pressable
            role="button"
            aria-label={`Satuan ${obatnama}: ${sonama}`}
            disabled={grouped && isService(line)}
            style={styles.unit}
            onPress={() => onUnit(line)}
          >
            <Text style={styles.unitName} numberOfLines={1}>
              {sonama}
            </Text>
            <Icon name="chevron-down" size={14} />
          </Pressable>
        )}
      </View>
    </View>
  );
});
CartRow.displayName = 'CartRow';

const Link = ({ text, icon, label, onPress }: { text: string; icon: string; label: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={label} style={styles.link} onPress={onPress}>
    <Icon name={icon} size={14} color={look.muted} />
    <Text style={s.tEditHapus}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  gone: { opacity: 0.5 },
  item: { flex: 1 },
  links: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    columnGap: 14,
    marginTop: 'auto',
    marginLeft: underResetButton - look.margin,
  },
  link: { minHeight: look.touch, flexDirection: 'row', alignItems: 'center', gap: 4 },
  amount: { width: 3 * look.touch + 8, gap: 4 },
  unit: {
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    paddingHorizontal: 12,
    borderWidth: 1.5,
    borderColor: look.edge,
    borderRadius: look.radius,
  },
  unitName: { ...font.body, flexShrink: 1 },
});

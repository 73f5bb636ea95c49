import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { useAction } from '#/core/hooks/useAction';
import { useContentCame } from '#/core/navigation/useContentCame';
import { useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import { isOutOfStock, isService, shelfPrice, unitsInStock } from '#/sale/cart/lines';
import { lineOf } from '#/sale/cart/rows';
import { QuantitySteps } from '#/sale/phone/QuantitySteps';
import type { CartLine, Numeric, PricedItem, PriceLevel } from '#/sale/types';

import type { SearchActions } from './useSearchActions';

type Props = {
  item: PricedItem;
  /** The key of the item's line, if the cart holds one. */
  lineKey: string;
  level: PriceLevel;
  tax: Numeric;
  showStock: boolean;
  /** Shares its row with another one. */
  half: boolean;
  actions: SearchActions;
  onClearSearch: () => void;
};

/** An item that the search has found. It is drawn anew only when its own line in the cart changes. */
export const ResultRow = memo(({ item, lineKey, level, tax, showStock, half, actions, onClearSearch }: Props) => {
  const line = useAppSelector((state) => lineOf(state, lineKey));
  const gone = isOutOfStock(item);
  const goods = !isService(item);
  const price = shelfPrice(item, { level, tax, line });
  const discounted = Number(line?.pjdiskon) > 0 || Number(item.hrgdiskon1) > 0;
  const name = item.obatnama || '-';
  return (
    <View style={[styles.row, half && styles.half]}>
      <View style={styles.head}>
        <Text style={[styles.name, gone && styles.faded]} numberOfLines={3}>
          {name}
        </Text>
        <Button kind="danger" place="row" text="Tolak Obat" label={`Tolak Obat ${name}`} onPress={() => actions.refuse(item)} />
      </View>
      <View style={[styles.body, gone && styles.faded]}>
        <Pressable
          role="button"
          aria-label={`Buka ${name}`}
          disabled={gone}
          style={styles.facts}
          onPress={() => void actions.openDetail(item, line)}
        >
          <View style={styles.line}>
            <Text style={styles.code} numberOfLines={1}>
              {item.obatkode || '-'}
            </Text>
            {goods && showStock && (
              <View style={styles.stock}>
                <Icon name="boxes" size={12} color={look.faint} />
                <Text style={styles.fact}>{`${plainCurrency(unitsInStock(item), 2)} ${item.sonama || '-'}`}</Text>
              </View>
            )}
          </View>
          <View style={styles.line}>
            {discounted ? (
              <Icon type="MaterialCommunityIcons" name="sale" size={18} color={look.danger} />
            ) : (
              <Pressable role="button" aria-label="Kosongkan pencarian" hitSlop={12} onPress={onClearSearch}>
                <Icon name="tag" size={14} color={look.faint} />
              </Pressable>
            )}
            <Text style={styles.price}>
              {price === null ? '-' : plainCurrency(price)}
              <Text style={styles.unit}> / {item.sonama || '-'}</Text>
            </Text>
          </View>
          <Text style={styles.fact} numberOfLines={2}>
            {[item.katonama, ...(goods ? [item.pabnama, item.loknama] : [])].map((fact) => fact || '-').join(' · ')}
          </Text>
        </Pressable>
        {/* the list draws other items with the same row: what is typed or on its way stays with its own */}
        {gone ? <Text style={styles.gone}>Stok Habis</Text> : <Quantity key={lineKey} {...{ item, line, actions }} />}
      </View>
    </View>
  );
});
ResultRow.displayName = 'ResultRow';

const Quantity = ({ item, line, actions }: Pick<Props, 'item' | 'actions'> & { line: CartLine | undefined }) => {
  const [onPlusItem, adding] = useAction(actions.onPlusItem);
  // the second tap of a double one would find a plus where the button was
  useContentCame(adding && !line);
  if (line) {
    return (
      <QuantitySteps
        name={item.obatnama}
        value={line.pjjumlah}
        onStep={(by) => (by > 0 ? void onPlusItem(item) : actions.onMinusItem(line))}
        onDone={(text) => actions.onEndEditingItem(line, text)}
      />
    );
  }
  return <Button place="row" text="Tambah" label={`Tambah ${item.obatnama}`} busy={adding} onPress={() => void onPlusItem(item)} />;
};

const styles = StyleSheet.create({
  row: {
    flex: 1,
    marginHorizontal: look.margin,
    marginTop: 8,
    borderWidth: 1,
    borderColor: look.line,
    borderRadius: look.radius,
    backgroundColor: look.white,
  },
  half: { marginHorizontal: 6 },
  faded: { opacity: 0.5 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 12, paddingRight: 8, paddingTop: 8 },
  name: { ...font.strong, flex: 1, color: look.deep },
  body: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingRight: 8 },
  facts: { flex: 1, gap: 2, paddingLeft: 12, paddingTop: 4, paddingBottom: 10 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8 },
  stock: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  code: { ...font.small, flexShrink: 1 },
  fact: font.small,
  price: { ...font.strong, color: look.danger },
  unit: { ...font.small, fontWeight: 'normal' },
  gone: { ...font.strong, color: look.danger },
});

import { useMemo } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { font, fullPage, look } from '#/core/ui/look';
import { isHead, isService } from '#/sale/cart/lines';

import { ItemSearch, type SearchTarget } from './ItemSearch';

/** The item search on a phone. */
export const SearchScreen = ({ navigation, route }: ScreenProps<SearchTarget & { code?: string }>) => {
  const { type = 'obat', head = null, code } = route.params ?? {};
  const typing = useKeyboardVisible();
  return (
    <View style={fullPage}>
      <ItemSearch navigation={navigation} type={type} head={head} code={code} />
      {!typing && <Footer type={type} head={head} onPress={() => navigation.goBack()} />}
    </View>
  );
};

/** What this cart holds so far, and the way back to it. */
const Footer = ({ type, head, onPress }: SearchTarget & { onPress: () => void }) => {
  const cart = useAppSelector((state) => state.transaksipenjualanReducer.cart);
  const { services, goods } = useMemo(() => {
    const own = cart.filter((line) => {
      const mark = `${type}${line.hrgid}`;
      return (
        !isHead(line) && (head?.flax ? line.flax === head.flax && line.flaxR === head.flaxR : line.flax === mark && line.flaxR === mark)
      );
    });
    const count = own.filter(isService).length;
    return { services: count, goods: own.length - count };
  }, [cart, type, head]);
  return (
    <View style={styles.foot}>
      <Count name="JASA" count={services} />
      <Count name="OBAT" count={goods} />
      <Button kind="go" place="foot" text="Keranjang" after="chevron-right" style={styles.cart} onPress={onPress} />
    </View>
  );
};

const Count = ({ name, count }: { name: string; count: number }) => (
  <View style={styles.count} aria-label={`${name} ${count} item`}>
    <Text style={font.label}>{name}</Text>
    <Text style={font.strong}>{count} item</Text>
  </View>
);

const styles = StyleSheet.create({
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: look.margin,
    borderTopWidth: 1,
    borderTopColor: look.line,
    backgroundColor: look.white,
  },
  count: { flex: 1 },
  cart: { flex: 2 },
});

import { StatusBar } from 'expo-status-bar';
import { useMemo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import type { ScreenProps } from '#/core/navigation/types';
import { themeobject } from '#/core/stage/theme';
import { useAppSelector } from '#/core/store/hooks';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { isHead, isService } from '#/sale/lines';

import { ItemSearch, type SearchTarget } from './ItemSearch';

/** The item search on a phone. */
export const SearchScreen = ({ navigation, route }: ScreenProps<SearchTarget>) => {
  const { type = 'obat', head = null } = route.params ?? {};
  const { top } = useSafeAreaInsets();
  const typing = useKeyboardVisible();
  const back = () => navigation.goBack();
  return (
    <View style={styles.page}>
      <StatusBar style="dark" />
      <View style={{ height: top }} />
      <ItemSearch
        navigation={navigation}
        type={type}
        head={head}
        before={
          <Pressable role="button" aria-label="Kembali" style={styles.back} onPress={back}>
            <Icon name="arrow-left" size={20} color={look.ink} />
          </Pressable>
        }
      />
      {!typing && <Footer type={type} head={head} onPress={back} />}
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
      <Pressable role="button" style={styles.cart} onPress={onPress}>
        <Text style={styles.cartText}>Keranjang</Text>
        <Icon name="chevron-right" size={16} color="white" />
      </Pressable>
    </View>
  );
};

const Count = ({ name, count }: { name: string; count: number }) => (
  <View style={styles.count} aria-label={`${name} ${count} item`}>
    <Text style={styles.countName}>{name}</Text>
    <Text style={styles.countText}>{count} item</Text>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  back: { width: look.touch, height: look.touch, marginLeft: -6, alignItems: 'center', justifyContent: 'center' },
  foot: { flexDirection: 'row', gap: 10, padding: 10, borderTopWidth: 1, borderTopColor: look.line, backgroundColor: 'white' },
  count: { flex: 1, justifyContent: 'center', paddingHorizontal: 10, borderWidth: 1, borderColor: look.line, borderRadius: 8 },
  countName: { fontSize: 12, color: look.muted },
  countText: { fontSize: 15, fontWeight: 'bold', color: look.ink },
  cart: {
    flex: 1.8,
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    borderRadius: 8,
    backgroundColor: themeobject.materialgreen,
  },
  cartText: { fontSize: 17, fontWeight: 'bold', color: 'white' },
});

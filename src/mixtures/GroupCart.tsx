import { type ComponentProps, type ReactNode, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { isTablet } from '#/core/device/screen';
import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import type { Navigation } from '#/core/navigation/types';
import { useAppSelector } from '#/core/store/hooks';
import { ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { EmptyCartView } from '#/core/ui/EmptyCartView';
import { KeyboardSpace } from '#/core/ui/form/KeyboardSpace';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage, look } from '#/core/ui/look';
import { wordOf } from '#/sale/cart/lines';
import { EditorFooter } from '#/sale/editor/EditorFooter';
import { CartList } from '#/sale/phone/CartList';
import type { CartLine } from '#/sale/types';

type Props = Alerts & {
  navigation: Navigation;
  title: string;
  head: CartLine;
  filled: boolean;
  onBack: () => void;
  /** The group's name, and on a phone the ways to what goes into it. */
  name: (tablet: boolean) => ReactNode;
  /** Finds what goes into it; beside the cart, on a tablet. */
  search: () => ReactNode;
  empty: (tablet: boolean) => ComponentProps<typeof EmptyCartView>;
  /** Without it nothing can be saved yet. */
  foot?: Omit<ComponentProps<typeof EditorFooter>, 'busy'>;
};

/** The cart of a mixture or prescription. */
export const GroupCart = ({ navigation, title, head, filled, onBack, name, search, empty, foot, warn, ask }: Props) => {
  // turning the device changes nothing: what is being typed stays
  const [tablet] = useState(isTablet);
  const { width, height } = useWindowDimensions();
  const typing = useKeyboardVisible();
  const { top } = useSafeAreaInsets();
  // saved without what is still being looked up, the group would lack it
  const lookingUp = useAppSelector((state) => state.transaksipenjualanReducer.loadingPJ);
  // on a phone the search takes what is scanned here, so that it goes into the group and not into the sale below
  useScannedCodes((code) => {
    if (!head.obatnama) return warn('Silakan cari racikan atau isi nama racikan terlbeih dahulu!');
    return navigation.navigate('menuSearchObat', { type: wordOf(head), head, code });
  }, !tablet);
  const bar = (
    <HeaderCustom navigation={navigation} title={title} backButtonCustom backButtonOnpress={onBack} notifOrderChatVisible={false} />
  );
  const cart = (
    <View style={styles.cart}>
      {tablet && <View style={[styles.edge, { height: top }]} />}
      {name(tablet)}
      <KeyboardSpace>
        {filled ? <CartList warn={warn} ask={ask} navigation={navigation} head={head} /> : <EmptyCartView {...empty(tablet)} />}
      </KeyboardSpace>
      {foot && !typing && (
        <EditorFooter icon={tablet && wordOf(head) === 'racikan' ? 'shopping-cart' : undefined} busy={lookingUp} {...foot} />
      )}
    </View>
  );
  if (!tablet) {
    return (
      <View style={fullPage}>
        {bar}
        {cart}
        <ReadyForCodes />
      </View>
    );
  }
  return (
    <View style={[fullPage, styles.beside]}>
      <View style={[styles.search, width < height && styles.upright]}>
        {bar}
        {search()}
      </View>
      {cart}
    </View>
  );
};

const styles = StyleSheet.create({
  beside: { flexDirection: 'row' },
  search: { flex: 2, borderRightWidth: 1, borderRightColor: look.line },
  /** A tablet that was turned: the cart needs its width. */
  upright: { flex: 1 },
  cart: { flex: 1 },
  /** Behind the tablet's own status bar. */
  edge: { backgroundColor: look.brand },
});

import { useEffect, useRef } from 'react';
import { Keyboard, Pressable, StyleSheet, type TextInput, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useBackHandler } from '#/core/device/backButton';
import { isTablet } from '#/core/device/screen';
import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch } from '#/core/store/hooks';
import { ReadyForCodes } from '#/core/ui/dialog/ScannedCodes';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage, look } from '#/core/ui/look';
import { editCart, saveLine } from '#/sale/cart/editCart';
import { backdrop } from '#/sale/look';
import { fill, hdr, msg } from '#/sale/messages';
import type { CartLine } from '#/sale/types';

import { EditorFooter } from './EditorFooter';
import { EditorForm } from './EditorForm';
import { useLineEditor } from './useLineEditor';

/** Changes one line of the cart: quantity, unit, price level, discount and fees. On a tablet it is a card over the sale. */
export const ItemEditorScreen = ({ navigation, route }: ScreenProps<{ item: CartLine }>) => {
  const item = route.params?.item;
  return item ? <Editor navigation={navigation} opened={item} /> : null;
};

const Editor = ({ navigation, opened }: Pick<ScreenProps, 'navigation'> & { opened: CartLine }) => {
  const dispatch = useAppDispatch();
  const { warn, ask, alerts } = useAlerts();
  const editor = useLineEditor(opened, warn);
  const quantity = useRef<TextInput>(null);
  const typing = useKeyboardVisible();
  const card = isTablet();

  const handleBackPress = () => {
    if (!editor.changed) return navigation.goBack();
    return ask({ title: hdr.warn, message: msg.back, setCanceledOnTouchOutside: false }, () => navigation.goBack());
  };
  const handleSavePress = () => {
    if (!editor.onEndEditing()) return;
    const kind = Number(editor.current().pjjumlah) ? 'save' : 'delete';
    ask({ title: hdr[kind], message: fill(msg[kind], opened), setCanceledOnTouchOutside: false }, () => {
      dispatch(kind === 'save' ? saveLine(opened, editor.current()) : editCart(opened, { kind: 'remove' }));
      navigation.goBack();
    });
  };
  useBackHandler(() => {
    handleBackPress();
    return true;
  });
  useEffect(() => {
    const timer = setTimeout(() => quantity.current?.focus(), 500);
    return () => clearTimeout(timer);
  }, []);
  // a keyboard that was put away leaves its field behind, still being typed in
  useEffect(() => {
    if (!typing) Keyboard.dismiss();
  }, [typing]);

  const page = (
    <View style={[fullPage, card && styles.card]}>
      <HeaderCustom
        navigation={navigation}
        title="Ubah Item"
        backButtonCustom
        backButtonOnpress={handleBackPress}
        notifOrderChatVisible={false}
      />
      <EditorForm editor={editor} quantity={quantity} />
      {!typing && (
        <EditorFooter total={editor.total} busy={editor.unitOnTheWay !== null} onBack={handleBackPress} onSave={handleSavePress} />
      )}
      {/* what is scanned here waits for the way back */}
      <ReadyForCodes />
      {alerts}
    </View>
  );
  if (!card) return page;
  return (
    <View style={styles.backdrop}>
      <Pressable aria-hidden focusable={false} style={StyleSheet.absoluteFill} onPress={handleBackPress} />
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>{page}</SafeAreaInsetsContext>
    </View>
  );
};

const styles = StyleSheet.create({
  card: { borderRadius: look.radius, overflow: 'hidden' },
  backdrop: { flex: 1, padding: 40, backgroundColor: backdrop },
});

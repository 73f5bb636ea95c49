import { type ReactNode, use } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import type { Navigation } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { foot, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';

import { FormScroll } from './FormScroll';

type Props = {
  navigation: Navigation;
  title: string;
  /** Covers the page: an answer that comes after it was left would change whatever is open by then. */
  saving: boolean;
  /** It can't be saved yet. */
  loading?: boolean;
  onSave: () => void;
  /** In a window: where its ways back lead, and whether the on-screen keyboard is up. */
  onBackPress?: () => void;
  keyboardStatus?: boolean;
  children: ReactNode;
};

/** The frame of a form that adds somebody. The keyboard gets the room of what stands around the fields. */
export const FormPage = ({ navigation, onBackPress, keyboardStatus, title, saving, loading = false, onSave, children }: Props) => {
  const ownKeyboard = useKeyboardVisible();
  const typing = keyboardStatus ?? ownKeyboard;
  // a window doesn't reach the phone's status bar
  const insets = use(SafeAreaInsetsContext);
  const back = onBackPress ?? (() => navigation.goBack());
  return (
    <View style={fullPage}>
      {!(onBackPress && typing) && (
        <SafeAreaInsetsContext value={onBackPress ? null : insets}>
          <HeaderCustom navigation={navigation} title={title} backButtonCustom backButtonOnpress={back} notifOrderChatVisible={false} />
        </SafeAreaInsetsContext>
      )}
      <FormScroll contentContainerStyle={styles.form}>{children}</FormScroll>
      {!typing && (
        <View style={styles.foot}>
          <Button text="BATAL" style={styles.button} onPress={back} />
          <Button kind="go" text="SIMPAN" busy={saving || loading} style={styles.button} onPress={onSave} />
        </View>
      )}
      <ProgressDialog visible={saving} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({
  form: { alignSelf: 'center', width: '100%', maxWidth: 600, padding: look.margin },
  foot: { ...foot, maxWidth: 600, flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});

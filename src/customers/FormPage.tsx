import { type ReactNode, use } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import { themeobject } from '#/core/stage/theme';
import { FormScroll } from '#/core/ui/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';

import type { PageProps } from './page';

type Props = PageProps & { title: string; saving: boolean; onSave: () => void; children: ReactNode };

/** The frame of a form that adds somebody. The keyboard gets the room of what stands around the fields. */
export const FormPage = ({ navigation, onBackPress, keyboardStatus, title, saving, onSave, children }: Props) => {
  const ownKeyboard = useKeyboardVisible();
  const typing = keyboardStatus ?? ownKeyboard;
  // a window doesn't reach the phone's status bar
  const insets = use(SafeAreaInsetsContext);
  const back = onBackPress ?? (() => navigation.goBack());
  return (
    <View style={styles.page}>
      {!(onBackPress && typing) && (
        <SafeAreaInsetsContext value={onBackPress ? null : insets}>
          <HeaderCustom navigation={navigation} title={title} backButtonCustom backButtonOnpress={back} notifOrderChatVisible={false} />
        </SafeAreaInsetsContext>
      )}
      <FormScroll contentContainerStyle={styles.form}>{children}</FormScroll>
      {!typing && (
        <View style={styles.foot}>
          <Pressable
            role="button"
            android_ripple={ripple}
            style={[styles.button, { backgroundColor: themeobject.materialred }]}
            onPress={back}
          >
            <Text style={styles.text}>BATAL</Text>
          </Pressable>
          <Pressable
            role="button"
            aria-label="SIMPAN"
            aria-busy={saving}
            disabled={saving}
            android_ripple={ripple}
            style={[styles.button, { backgroundColor: themeobject.materialgreen }]}
            onPress={onSave}
          >
            {saving ? <ActivityIndicator aria-label="Memuat" color="white" /> : <Text style={styles.text}>SIMPAN</Text>}
          </Pressable>
        </View>
      )}
    </View>
  );
};

const ripple = { color: 'rgba(255, 255, 255, 0.4)' };

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  form: { alignSelf: 'center', width: '100%', maxWidth: 600, padding: 16 },
  foot: { flexDirection: 'row', gap: 12, padding: 12, borderTopWidth: 1, borderTopColor: themeobject.lightgray },
  button: { flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 8, overflow: 'hidden' },
  text: { fontSize: 16, fontWeight: 'bold', color: 'white' },
});

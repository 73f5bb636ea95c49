import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, type TextInput, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { IconField } from '#/core/ui/IconField';
import { look } from '#/core/ui/look';
import { Popup } from '#/core/ui/Popup';

type Props = {
  phase: 'hidden' | 'open' | 'closing';
  busy: boolean;
  onOpen: (username: string, password: string) => void;
  onCancel: () => void;
};

/** Asks for the name and password of a user who may give discounts. The name stays for the next time, the password doesn't. */
export const DiscountUnlockDialog = ({ phase, busy, onOpen, onCancel }: Props) => {
  const [username, setUsername] = useState('');
  const [password, setPassword] = useState('');
  const passwordField = useRef<TextInput>(null);
  useEffect(() => {
    if (phase === 'hidden') setPassword('');
  }, [phase]);
  const open = () => onOpen(username, password);
  return (
    <Popup phase={phase} label="Ubah Diskon" onBack={onCancel}>
      <View style={styles.card}>
        <Text style={styles.title}>Ubah Diskon</Text>
        <Text style={styles.text}>Silakan isi username dan password user yang mempunyai akses untuk mengubah diskon.</Text>
        <IconField
          icon="user"
          placeholder="Username"
          autoCapitalize="none"
          autoCorrect={false}
          value={username}
          onChangeText={setUsername}
          next={passwordField}
        />
        <IconField
          ref={passwordField}
          icon="key"
          placeholder="Password"
          password
          value={password}
          onChangeText={setPassword}
          onSubmitEditing={open}
        />
        <View style={styles.buttons}>
          <Pressable role="button" disabled={busy} style={[styles.button, styles.cancel]} onPress={onCancel}>
            <Text style={styles.buttonText}>Batal</Text>
          </Pressable>
          <Pressable role="button" aria-label="Buka" disabled={busy} style={[styles.button, styles.open]} onPress={open}>
            {busy ? (
              <ActivityIndicator color="white" />
            ) : (
              <>
                <Icon name="lock" size={14} color="white" />
                <Text style={styles.buttonText}>Buka</Text>
              </>
            )}
          </Pressable>
        </View>
      </View>
    </Popup>
  );
};

const styles = StyleSheet.create({
  card: { alignSelf: 'center', width: '88%', maxWidth: 400, padding: 20, borderRadius: 12, backgroundColor: 'white' },
  title: { fontSize: 18, fontWeight: 'bold', textAlign: 'center', color: look.ink },
  text: { marginVertical: 14, fontSize: 15, lineHeight: 21, textAlign: 'center', color: look.muted },
  buttons: { flexDirection: 'row', gap: 12, marginTop: 8 },
  button: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, minHeight: 46, borderRadius: 8 },
  cancel: { backgroundColor: themeobject.materialred },
  open: { backgroundColor: themeobject.materialgreen },
  buttonText: { fontSize: 16, color: 'white' },
});

import { useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';

import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { Field } from '#/core/ui/form/Field';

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
      <DialogCard
        title="Ubah Diskon"
        message="Silakan isi username dan password user yang mempunyai akses untuk mengubah diskon."
        buttons={[
          { text: 'Batal', disabled: busy, onPress: onCancel },
          { text: 'Buka', kind: 'go', icon: 'lock', busy, onPress: open },
        ]}
      >
        <View style={styles.fields}>
          <Field
            placeholder="Username"
            autoCapitalize="none"
            autoCorrect={false}
            value={username}
            onChangeText={setUsername}
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={() => passwordField.current?.focus()}
          />
          <Field
            ref={passwordField}
            placeholder="Password"
            type="password"
            value={password}
            onChangeText={setPassword}
            onSubmitEditing={open}
          />
        </View>
      </DialogCard>
    </Popup>
  );
};

const styles = StyleSheet.create({ fields: { gap: 12, marginTop: 16 } });

import { useState } from 'react';
import { Pressable, StyleSheet, Text, TextInput, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { look } from '#/core/ui/look';
import { Popup } from '#/core/ui/Popup';
import { useShownDialog } from '#/core/ui/useDialog';

type Props = {
  isVisible: boolean;
  value: string;
  placeholder?: string;
  /** The back button, or a tap beside the window. */
  onBackButtonPress: () => void;
  onSubmit: (text: string) => void;
};

const title = 'Tulis No. Resep';

/** Asks for the number of the sale's prescription. */
export const NoResepModal = ({ isVisible, onBackButtonPress, ...form }: Props) => {
  const { phase } = useShownDialog(isVisible, 100);
  return (
    <Popup phase={phase} label={title} onPressOutside={onBackButtonPress} onBack={onBackButtonPress}>
      <Form {...form} />
    </Popup>
  );
};

/** Lives as long as the window is open: each time it starts with the current number. */
const Form = ({ value, placeholder = 'No. Resep', onSubmit }: Pick<Props, 'value' | 'placeholder' | 'onSubmit'>) => {
  const [text, setText] = useState(value);
  return (
    <View style={styles.card}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      <TextInput
        aria-label={placeholder}
        placeholder={placeholder}
        placeholderTextColor={look.faint}
        autoFocus
        style={styles.input}
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => onSubmit(text)}
      />
      <Pressable role="button" android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }} style={styles.button} onPress={() => onSubmit(text)}>
        <Text style={styles.buttonText}>Simpan</Text>
      </Pressable>
    </View>
  );
};

const styles = StyleSheet.create({
  card: { alignSelf: 'center', width: '88%', maxWidth: 400, gap: 14, padding: 20, borderRadius: 12, backgroundColor: 'white' },
  title: { fontSize: 18, fontWeight: 'bold', textAlign: 'center', color: look.ink },
  input: { minHeight: 50, paddingHorizontal: 14, borderWidth: 1, borderColor: look.faint, borderRadius: 8, fontSize: 16, color: look.ink },
  button: {
    minHeight: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeobject.main,
  },
  buttonText: { fontSize: 16, fontWeight: 'bold', color: 'white' },
});

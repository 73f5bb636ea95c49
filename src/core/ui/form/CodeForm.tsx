import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';

import { Button } from '#/core/ui/Button';
import { column, font, look } from '#/core/ui/look';

import { Field } from './Field';
import { FormScroll } from './FormScroll';

type Props = {
  text: string;
  caption: string;
  value: string;
  onChangeText: (kode: string) => void;
  onSubmit: () => void;
  /** Stands between the field and the button. */
  children?: ReactNode;
};

/** Takes the code that was sent to somebody. */
export const CodeForm = ({ text, caption, value, onChangeText, onSubmit, children }: Props) => {
  const field = useRef<TextInput>(null);
  useEffect(() => {
    // the progress window of the screen before holds the focus until it has gone
    const timer = setInterval(() => {
      if (field.current?.isFocused()) clearInterval(timer);
      else field.current?.focus();
    }, 250);
    return () => clearInterval(timer);
  }, []);
  return (
    <FormScroll contentContainerStyle={styles.form}>
      <Text style={[font.body, styles.text]}>{text}</Text>
      <Field
        ref={field}
        title={caption}
        placeholder="******"
        secureTextEntry
        autoCapitalize="characters"
        autoComplete="one-time-code"
        style={styles.code}
        value={value}
        // one that is copied from a mail brings blanks, which nobody sees here
        onChangeText={(kode) => onChangeText(kode.replace(/\s/g, '').slice(0, 10))}
        onSubmitEditing={onSubmit}
      />
      {children !== undefined && <View style={styles.more}>{children}</View>}
      <Button kind="go" text="Verifikasi" onPress={onSubmit} />
    </FormScroll>
  );
};

const styles = StyleSheet.create({
  form: { ...column, gap: 16, padding: look.margin },
  text: { textAlign: 'center' },
  code: { ...font.title, textAlign: 'center' },
  more: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
});

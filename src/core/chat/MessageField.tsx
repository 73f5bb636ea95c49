import type { ReactNode } from 'react';
import { StyleSheet, TextInput, type TextInputProps, View } from 'react-native';

import { growing } from '#/core/device/growing';
import { keyPressed } from '#/core/ui/dialog/scanning';
import { font, look } from '#/core/ui/look';

type Props = Omit<TextInputProps, 'style'> & {
  placeholder: string;
  /** Stands at its end. */
  children?: ReactNode;
};

/** What a message is typed into: it grows with the text. */
export const MessageField = ({ placeholder, onChangeText, children, ...input }: Props) => (
  <View style={styles.frame}>
    <TextInput
      multiline
      aria-label={placeholder}
      placeholder={placeholder}
      placeholderTextColor={look.muted}
      {...input}
      onChangeText={(text) => {
        keyPressed();
        onChangeText?.(text);
      }}
      style={[styles.input, growing]}
    />
    {children}
  </View>
);

const styles = StyleSheet.create({
  frame: { flex: 1, flexDirection: 'row', alignItems: 'flex-end', borderWidth: 1.5, borderColor: look.edge, borderRadius: look.radius },
  input: {
    ...font.body,
    flex: 1,
    minWidth: 0,
    minHeight: look.touch,
    maxHeight: 132,
    paddingHorizontal: 12,
    paddingVertical: 10,
    textAlignVertical: 'center',
  },
});

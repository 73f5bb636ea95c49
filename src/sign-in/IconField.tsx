import { type ReactNode, type Ref, type RefObject, useState } from 'react';
import { Pressable, StyleSheet, Text, TextInput, type TextInputProps, View } from 'react-native';

import { useOnceDrawn } from '#/core/ui/form/useOnceDrawn';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

import { quietIcon } from './look';

type Props = Omit<TextInputProps, 'style' | 'secureTextEntry'> & {
  ref?: Ref<TextInput>;
  icon: string;
  placeholder: string;
  /** Stands after what is typed, as part of it. */
  suffix?: string;
  /** Hides what is typed until the eye is tapped. */
  password?: boolean;
  /** Where the keyboard's next key leads. */
  next?: RefObject<TextInput | null>;
  children?: ReactNode;
};

/** A one-line field with an icon, as on the sign-in screens. */
export const IconField = ({ icon, placeholder, suffix, password = false, next, children, onFocus, onBlur, ...input }: Props) => {
  const [focused, setFocused] = useState(false);
  const [hidden, setHidden] = useState(password);
  return (
    <View style={[styles.field, { borderColor: focused ? look.brand : 'transparent' }]}>
      <View style={styles.icon}>
        <Icon solid name={icon} color={focused ? look.brand : quietIcon} />
      </View>
      <TextInput
        aria-label={placeholder}
        placeholder={placeholder}
        placeholderTextColor={look.muted}
        secureTextEntry={hidden}
        returnKeyType={next ? 'next' : 'done'}
        submitBehavior={next ? 'submit' : 'blurAndSubmit'}
        {...input}
        onSubmitEditing={useOnceDrawn(input.onSubmitEditing ?? (() => next?.current?.focus()))}
        style={styles.input}
        onFocus={(event) => {
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
        }}
      />
      {suffix !== undefined && <Text style={styles.suffix}>{suffix}</Text>}
      {password && (
        <Pressable
          role="button"
          aria-label={hidden ? 'Tampilkan password' : 'Sembunyikan password'}
          style={styles.eye}
          onPress={() => setHidden(!hidden)}
        >
          <Icon name={hidden ? 'eye-slash' : 'eye'} color={hidden ? quietIcon : look.brand} />
        </Pressable>
      )}
      {children}
    </View>
  );
};

const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 50,
    marginBottom: 12,
    borderWidth: 1,
    borderRadius: look.radius,
    backgroundColor: look.soft,
  },
  icon: { width: 46, alignItems: 'center' },
  input: { ...font.body, flex: 1, minWidth: 0, minHeight: 48, paddingVertical: 8, paddingHorizontal: 0 },
  suffix: { ...font.body, paddingHorizontal: 12, color: look.muted },
  eye: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
});

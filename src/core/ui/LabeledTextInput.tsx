import { type Ref, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, TextInput, type TextInputProps, View, type ViewStyle } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

type Props = TextInputProps & {
  /** Moves the keyboard to the field: `field.current?.focus()`. */
  ref?: Ref<TextInput>;
  title?: string;
  mandatoryLabel?: boolean;
  tintColor?: string;
  containerStyle?: StyleProp<ViewStyle>;
  numberOnly?: boolean;
  /** What is wrong with it; stands below the field. */
  error?: string;
  type?: 'password';
};

export const LabeledTextInput = ({
  title,
  placeholder,
  mandatoryLabel,
  tintColor = themeobject.main,
  containerStyle,
  style,
  numberOnly,
  error,
  type,
  onChangeText,
  onFocus,
  onBlur,
  ...input
}: Props) => {
  const [focused, setFocused] = useState(false);
  const [hidden, setHidden] = useState(type === 'password');
  const label = title ?? placeholder;
  const colour = error ? themeobject.materialred : focused ? tintColor : '#aaa';
  return (
    <View style={containerStyle}>
      <Text style={[styles.label, { color: focused ? tintColor : look.faint }]}>
        {label}
        {mandatoryLabel && <Text style={{ color: 'red' }}>*</Text>}
      </Text>
      <View style={[styles.line, { borderBottomColor: colour }]}>
        <TextInput
          aria-label={label}
          placeholder={title === undefined ? undefined : placeholder}
          placeholderTextColor={look.faint}
          secureTextEntry={hidden}
          {...input}
          style={[styles.input, style]}
          onChangeText={(text) => {
            if (!numberOnly || /^[0-9]*$/.test(text)) onChangeText?.(text);
          }}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
        />
        {type === 'password' && (
          <Pressable
            role="button"
            aria-label={hidden ? 'Tampilkan password' : 'Sembunyikan password'}
            style={styles.eye}
            onPress={() => setHidden(!hidden)}
          >
            <Icon type="Ionicons" name={hidden ? 'eye-off' : 'eye'} size={22} color={hidden ? '#B7AFA3' : themeobject.main} />
          </Pressable>
        )}
      </View>
      {Boolean(error) && (
        <Text role="alert" style={styles.error}>
          {error}
        </Text>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  label: { fontSize: 12 },
  line: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: 1.5 },
  input: { flex: 1, minWidth: 0, minHeight: look.touch, paddingVertical: 6, paddingHorizontal: 0, fontSize: 16, color: look.ink },
  error: { marginTop: 4, fontSize: 13, color: themeobject.materialred },
  eye: { width: look.touch, height: look.touch, alignItems: 'center', justifyContent: 'center' },
});

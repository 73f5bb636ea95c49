import { type ReactNode, type Ref, use, useEffect, useRef, useState } from 'react';
import {
  ActivityIndicator,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextInputProps,
  type TextInputSubmitEditingEvent,
  View,
  type ViewStyle,
} from 'react-native';

import { useCodesInText } from '#/core/ui/dialog/ScannedCodes';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

import { AmountInput } from './AmountInput';
import { ShowPart } from './FormScroll';
import { useOnceDrawn } from './useOnceDrawn';

type FrameProps = {
  label: string;
  mandatoryLabel?: boolean;
  /** The keyboard, or a keypad of the screen, writes into it. */
  focused?: boolean;
  tintColor?: string;
  /** Only tells. */
  readOnly?: boolean;
  /** What is wrong with it; stands below. */
  error?: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** The frame of every field, with its label inside at the top. What it holds leaves `labelRoom` free above itself. */
export const FieldFrame = ({ label, mandatoryLabel, focused, tintColor, readOnly, error, style, children }: FrameProps) => {
  const wrong = Boolean(error);
  const place = useRef<View>(null);
  const showPart = use(ShowPart);
  useEffect(() => {
    if (wrong && place.current) showPart(place.current);
  }, [wrong, showPart]);
  const frame = wrong ? look.danger : focused ? (tintColor ?? look.brand) : look.edge;
  const text = wrong ? look.danger : focused ? (tintColor ?? look.deep) : look.muted;
  return (
    <View ref={place} collapsable={false} style={style}>
      <View style={[styles.frame, { borderColor: frame }, readOnly && styles.readOnly]}>
        <Text numberOfLines={1} maxFontSizeMultiplier={labelGrows} style={[font.label, styles.label, { color: text }]}>
          {label}
          {mandatoryLabel && <Text style={{ color: look.danger }}> *</Text>}
        </Text>
        {children}
      </View>
      {wrong && (
        <Text role="alert" style={[font.small, styles.error]}>
          {error}
        </Text>
      )}
    </View>
  );
};

export const labelRoom = 22;
/** A label that grew further would reach into the text below it. */
const labelGrows = 1.3;

export type FieldProps = TextInputProps & {
  /** Moves the keyboard to the field: `field.current?.focus()`. */
  ref?: Ref<TextInput>;
  /** The label; without it the placeholder is the label. */
  title?: string;
  mandatoryLabel?: boolean;
  tintColor?: string;
  containerStyle?: StyleProp<ViewStyle>;
  /** Takes digits only: what else is typed or pasted between them is left out. */
  numberOnly?: boolean;
  /** Takes a whole number: digits behind a decimal mark, or any other sign, don't belong to it. */
  whole?: boolean;
  /** Takes words, also where they are written in capitals: a long number that comes at once was scanned. */
  words?: boolean;
  /** A number to reckon with: large, at the right. */
  amount?: boolean;
  /** "%", "hari": stands after what is typed; "Rp" before it. */
  unit?: string;
  error?: string;
  type?: 'password';
};

/** One thing to type. A code that is scanned into it by mistake goes to the screen that takes codes. */
export const Field = ({
  title,
  placeholder,
  mandatoryLabel,
  tintColor,
  containerStyle,
  style,
  whole = false,
  numberOnly = whole,
  words = false,
  amount = false,
  unit,
  error,
  type,
  onChangeText,
  onFocus,
  onBlur,
  onSubmitEditing,
  ...input
}: FieldProps) => {
  const { multiline, autoCapitalize, keyboardType, inputMode } = input;
  // nobody types a long number there: a field for one among them says so by its keyboard, or by `autoCapitalize="none"`
  const isText = words || whole || multiline || (/words|sentences/.test(autoCapitalize ?? '') && !keyboardType && !inputMode);
  const room = input.maxLength;
  const codes = useCodesInText(input.value, { words: isText, room });
  const isCode = (text: string): boolean => {
    // an amount knows a code by its size
    if (amount) return false;
    const code = codes.codeIn(text);
    if (!numberOnly || whole || code.length !== room) return codes.giveOn(text, (before) => onChangeText?.(before));
    // the number of another card, say, takes the place of the one that fills the field
    onChangeText?.(code);
    return false;
  };
  const submit = useOnceDrawn<TextInputSubmitEditingEvent>((event) => {
    if (!isCode(event.nativeEvent.text)) onSubmitEditing?.(event);
  });
  const [focused, setFocused] = useState(false);
  const [hidden, setHidden] = useState(type === 'password');
  /** After "42," a 5 doesn't make 425, nor does "120/80" make 12080. */
  const ended = useRef(false);
  /** Whether a number may change to this text: a whole one has no other signs, and none has more digits than there is room for. */
  const isTaken = (text: string, digits: string) => {
    const before = input.value ?? '';
    const goesOn = before !== '' && text.length > before.length;
    ended.current = whole && goesOn && (ended.current || digits !== text);
    return !ended.current && (!whole || digits === text) && digits.length <= (room ?? Infinity);
  };
  const label = title ?? placeholder ?? '';
  const readOnly = input.readOnly || input.editable === false;
  const Input = amount ? AmountInput : TextInput;
  return (
    <FieldFrame {...{ label, mandatoryLabel, focused, tintColor, readOnly, error }} style={containerStyle}>
      <View style={[styles.row, unit === 'Rp' && styles.unitFirst]}>
        <Input
          aria-label={label}
          placeholder={title === undefined ? undefined : placeholder}
          placeholderTextColor={look.faint}
          secureTextEntry={hidden}
          {...input}
          // what finds no room here may be a code that goes elsewhere; a long number may be pasted with blanks
          maxLength={multiline ? room : undefined}
          onSubmitEditing={submit}
          style={[styles.input, amount && styles.amount, style]}
          onChangeText={(text) => {
            // where Enter begins a new line it sends nothing off
            if (multiline && text.endsWith('\n') && isCode(text.slice(0, -1))) return;
            codes.onKey(text);
            const digits = text.replace(/\D/g, '');
            if (!numberOnly) onChangeText?.(text.slice(0, room));
            else if (isTaken(text, digits)) onChangeText?.(digits);
          }}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            ended.current = false;
            onBlur?.(event);
          }}
        />
        {unit !== undefined && <Text style={styles.unit}>{unit}</Text>}
        {type === 'password' && <Eye hidden={hidden} onPress={() => setHidden(!hidden)} />}
      </View>
    </FieldFrame>
  );
};

/** Shows and hides a password. */
const Eye = ({ hidden, onPress }: { hidden: boolean; onPress: () => void }) => (
  <Pressable role="button" aria-label={hidden ? 'Tampilkan password' : 'Sembunyikan password'} style={styles.eye} onPress={onPress}>
    <Icon type="Ionicons" name={hidden ? 'eye-off' : 'eye'} size={22} color={hidden ? look.faint : look.brand} />
  </Pressable>
);

type SelectProps = {
  label: string;
  /** What is chosen, as people read it; '' for nothing yet. */
  value: string;
  placeholder?: string;
  /** "chevron-down" for a list, "calendar-alt" for a day. */
  icon?: string;
  /** A long text is shown whole, on more lines. */
  wrap?: boolean;
  mandatoryLabel?: boolean;
  disabled?: boolean;
  /** What it offers is on its way. */
  busy?: boolean;
  error?: string;
  style?: StyleProp<ViewStyle>;
  onPress: () => void;
};

/** One thing to choose, in a window that a tap opens. */
export const Select = ({
  label,
  value,
  placeholder = '',
  icon = 'chevron-down',
  wrap = false,
  disabled = false,
  busy = false,
  onPress,
  ...frame
}: SelectProps) => (
  <FieldFrame {...frame} label={label} readOnly={disabled}>
    <Pressable
      role="button"
      aria-label={`${label} ${value || placeholder}`.trim()}
      aria-busy={busy}
      disabled={disabled || busy}
      android_ripple={{ color: look.line }}
      style={styles.select}
      onPress={onPress}
    >
      <Text numberOfLines={wrap ? undefined : 1} style={[styles.chosen, wrap && styles.wrap, value === '' && { color: look.faint }]}>
        {value || placeholder}
      </Text>
      {busy ? <ActivityIndicator size={16} color={look.brand} /> : !disabled && <Icon name={icon} size={16} />}
    </Pressable>
  </FieldFrame>
);

const text = { fontSize: 17, color: look.ink } as const;

const styles = StyleSheet.create({
  frame: { minHeight: 56, borderWidth: 1.5, borderRadius: look.radius, backgroundColor: look.white, overflow: 'hidden' },
  readOnly: { borderColor: look.soft, backgroundColor: look.soft },
  label: { position: 'absolute', top: 6, left: 12, right: 12, pointerEvents: 'none' },
  error: { marginTop: 4, marginHorizontal: 12, color: look.danger },
  row: { flexGrow: 1, flexDirection: 'row', alignItems: 'stretch' },
  unitFirst: { flexDirection: 'row-reverse', paddingLeft: 12 },
  // the whole frame takes the tap
  input: { ...text, flex: 1, minWidth: 0, minHeight: 53, paddingTop: labelRoom, paddingBottom: 4, paddingHorizontal: 12 },
  amount: { fontSize: 20, fontWeight: 'bold', textAlign: 'right' },
  unit: { ...font.body, alignSelf: 'flex-end', paddingRight: 12, paddingBottom: 8, color: look.muted },
  eye: { width: 48, alignItems: 'center', justifyContent: 'center' },
  select: { flexGrow: 1, minHeight: 53, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 12 },
  chosen: { ...text, flex: 1, paddingTop: labelRoom - 4 },
  wrap: { paddingTop: labelRoom, paddingBottom: 6 },
});

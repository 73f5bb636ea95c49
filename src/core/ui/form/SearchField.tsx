import { type ReactNode, type Ref, useState } from 'react';
import { type StyleProp, StyleSheet, TextInput, type TextInputProps, useWindowDimensions, View, type ViewStyle } from 'react-native';

import { useSearching } from '#/core/hooks/useSearched';
import { SearchedCodes, useCodesInText } from '#/core/ui/dialog/ScannedCodes';
import { isBarcode } from '#/core/ui/dialog/scanning';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, look } from '#/core/ui/look';

import { useOnceDrawn } from './useOnceDrawn';

type Props = Omit<TextInputProps, 'style'> & {
  ref?: Ref<TextInput>;
  placeholder: string;
  /** Offers to empty it while it holds something. */
  onClear?: () => void;
  /** Makes the magnifier a button. */
  onPressIcon?: () => void;
  /** Takes what is scanned here: this search knows no codes. */
  onCode?: (code: string) => void;
  /** What was scanned is sent off to it, and not to `onSubmitEditing`: this search does more with a code than look for it. */
  onScanned?: TextInputProps['onSubmitEditing'];
  /** Offers the camera for a bar code. */
  onScan?: () => void;
  style?: StyleProp<ViewStyle>;
  /** Stands at its end. */
  children?: ReactNode;
};

/** What to look for. It has no label: its placeholder says it. */
export const SearchField = ({ placeholder, onClear, onPressIcon, onCode, onScanned, onScan, style, children, ...input }: Props) => {
  const { width } = useWindowDimensions();
  const searched = useSearching();
  const codes = useCodesInText(input.value, { words: (onCode ?? onScanned) !== undefined });
  const submit = useOnceDrawn(input.onSubmitEditing);
  const submitCode = useOnceDrawn(onScanned ?? input.onSubmitEditing);
  const press = () => {
    onPressIcon?.();
    searched();
  };
  const hint = width < 480 && !input.value && placeholder.length > 28 && (placeholder.length > 34 ? styles.longHint : styles.hint);
  return (
    <View style={[styles.box, style]}>
      {onPressIcon ? (
        <IconTouch label="Cari" name="search" size={16} color={look.muted} onPress={press} />
      ) : (
        <Icon name="search" size={16} color={look.muted} style={styles.icon} />
      )}
      <TextInput
        aria-label={placeholder}
        placeholder={placeholder}
        placeholderTextColor={look.faint}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        enterKeyHint="search"
        // the next search, or a scanned code, takes its place
        selectTextOnFocus
        {...input}
        onChangeText={(text) => {
          codes.onKey(text);
          input.onChangeText?.(text);
        }}
        onSubmitEditing={(event) => {
          const { text } = event.nativeEvent;
          const code = codes.codeIn(text);
          // a short one is somebody's card
          if (onCode && isBarcode(code) && codes.giveOn(text, (before) => input.onChangeText?.(before), onCode)) return undefined;
          searched();
          if (!code) return submit(event);
          // who has begun to type and scans instead looks for the code alone
          if (code !== text) input.onChangeText?.(code);
          return submitCode({ ...event, nativeEvent: { ...event.nativeEvent, text: code } });
        }}
        onBlur={useOnceDrawn(input.onBlur)}
        maxFontSizeMultiplier={hint ? 1 : undefined}
        style={[styles.input, hint]}
      />
      {onClear && Boolean(input.value) && <IconTouch label="Kosongkan" name="times" size={18} color={look.muted} onPress={onClear} />}
      {onScan && <IconTouch label="Pindai barcode" name="barcode" size={18} color={look.muted} onPress={onScan} />}
      {children}
    </View>
  );
};

type SentProps = Pick<Props, 'placeholder' | 'style' | 'maxLength'> & {
  onSearch: (text: string) => void;
  /** Offers to look without a text again. */
  clears?: boolean;
  /** Stands ready for the next code all the time. */
  codes?: boolean;
};

/** What is typed counts once it is sent off. */
export const SentSearch = ({ onSearch, clears = false, codes = false, ...field }: SentProps) => {
  const [typed, setTyped] = useState('');
  const search = () => onSearch(typed.trim());
  const clear = () => {
    setTyped('');
    onSearch('');
  };
  const onCode = (code: string) => {
    setTyped(code);
    onSearch(code);
  };
  return (
    <>
      <SearchField
        {...field}
        value={typed}
        onChangeText={setTyped}
        onSubmitEditing={search}
        onPressIcon={search}
        onClear={clears ? clear : undefined}
      />
      {codes && <SearchedCodes onCode={onCode} />}
    </>
  );
};

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: look.touch,
    borderWidth: 1.5,
    borderColor: look.edge,
    borderRadius: look.radius,
    backgroundColor: look.white,
  },
  icon: { width: 40, textAlign: 'center' },
  input: { ...font.body, flex: 1, minWidth: 0, minHeight: 41, paddingVertical: 4, paddingLeft: 0, paddingRight: 4 },
  // whole, also on a small phone
  hint: { fontSize: font.small.fontSize },
  longHint: { fontSize: font.label.fontSize },
});

import type { Ref } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { look } from '#/core/ui/look';

type Props = {
  ref: Ref<TextInput>;
  navigation: Navigation;
  text: string;
  clearable: boolean;
  /** Sending the text off leaves the keyboard as it is. */
  keepFocus: boolean;
  onType: (text: string) => void;
  onSearch: (text: string) => void;
};

const hint = 'Cari Barcode / Kode Obat / Nama Obat';

export const SearchBar = ({ ref, navigation, text, clearable, keepFocus, onType, onSearch }: Props) => (
  <View style={styles.box}>
    <Icon name="search" size={15} color={look.faint} />
    <TextInput
      ref={ref}
      aria-label={hint}
      placeholder={hint}
      placeholderTextColor={look.faint}
      autoCapitalize="none"
      autoCorrect={false}
      returnKeyType="search"
      blurOnSubmit={!keepFocus}
      maxLength={200}
      selectTextOnFocus
      style={styles.input}
      value={text}
      onChangeText={(next) => onType(next)}
      onSubmitEditing={() => onSearch(text)}
    />
    {clearable && <IconTouch name="times" size={18} color={look.muted} label="Kosongkan" onPress={() => onSearch('')} />}
    <IconTouch
      name="barcode"
      size={18}
      color={look.muted}
      label="Pindai barcode"
      onPress={() => navigation.navigate('menuScanBarcode', { backButton: true, getBarcode: onSearch })}
    />
  </View>
);

const styles = StyleSheet.create({
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 12,
    borderWidth: 1,
    borderColor: look.line,
    borderRadius: 8,
    backgroundColor: 'white',
  },
  input: { flex: 1, minWidth: 0, minHeight: 46, paddingVertical: 6, paddingHorizontal: 8, fontSize: 16, color: look.ink },
});

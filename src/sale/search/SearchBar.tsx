import type { Ref } from 'react';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { Icon } from '#/core/ui/Icon';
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
    {clearable && <Touch icon="times" label="Kosongkan" onPress={() => onSearch('')} />}
    <Touch icon="barcode" label="Pindai barcode" onPress={() => navigation.navigate('menuScanBarcode', { backButton: true, getBarcode: onSearch })} />
  </View>
);

const Touch = ({ icon, label, onPress }: { icon: string; label: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={label} style={styles.touch} onPress={onPress}>
    <Icon name={icon} size={18} color={look.muted} />
  </Pressable>
);

const styles = StyleSheet.create({
  box: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingLeft: 12, borderWidth: 1, borderColor: look.line, borderRadius: 8, backgroundColor: 'white' },
  input: { flex: 1, minWidth: 0, minHeight: 46, paddingVertical: 6, paddingHorizontal: 8, fontSize: 16, color: look.ink },
  touch: { width: look.touch, height: look.touch, alignItems: 'center', justifyContent: 'center' },
});

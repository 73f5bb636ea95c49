import type { Ref } from 'react';
import { StyleSheet, type TextInput } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { sentText } from '#/core/ui/dialog/scanning';
import { SearchField } from '#/core/ui/form/SearchField';

type Props = {
  ref: Ref<TextInput>;
  /** What can be searched for. */
  hint?: string;
  navigation: Navigation;
  text: string;
  clearable: boolean;
  /** Sending the text off leaves the keyboard as it is. */
  keepFocus: boolean;
  onType: (text: string) => void;
  onSearch: (text: string) => void;
  /** Takes what was scanned, where that isn't only looked for. */
  onScanned?: (code: string) => void;
};

export const SearchBar = ({
  ref,
  hint = 'Cari Barcode / Kode Obat / Nama Obat',
  navigation,
  text,
  clearable,
  keepFocus,
  onType,
  onSearch,
  onScanned,
}: Props) => (
  <SearchField
    ref={ref}
    placeholder={hint}
    blurOnSubmit={!keepFocus}
    maxLength={200}
    style={styles.field}
    value={text}
    onChangeText={(next) => onType(next)}
    onSubmitEditing={(event) => onSearch(sentText(event))}
    onScanned={onScanned && ((event) => onScanned(sentText(event)))}
    onClear={clearable ? () => onSearch('') : undefined}
    onScan={() => navigation.navigate('menuScanBarcode', { backButton: true, getBarcode: onSearch })}
  />
);

const styles = StyleSheet.create({ field: { flex: 1 } });

import { useEffect, useRef } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import type { Warehouse } from '#/core/server/warehouses';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Select } from '#/core/ui/form/Field';
import { SearchField } from '#/core/ui/form/SearchField';
import { ToggleRow } from '#/core/ui/form/Toggle';
import { column, look } from '#/core/ui/look';
import { getCode, openSearch } from '#/inventory/stockOpname';

type Props = {
  navigation: Navigation;
  chosen: Partial<Warehouse> | undefined;
  onWarehouse: () => void;
  showZero: boolean;
  onShowZero: (showZero: boolean) => void;
  onSearch: (text: string) => void;
  onScanned: (code: string) => void;
  onClear: () => void;
};

/** Where to count, and what. */
export const SearchPanel = ({ navigation, chosen, onWarehouse, showZero, onShowZero, onSearch, onScanned, onClear }: Props) => {
  const dispatch = useAppDispatch();
  const { getcode, reset } = useAppSelector((state) => state.stokopnameReducer);
  const field = useRef<TextInput>(null);
  const text = getcode.bc ?? '';
  useEffect(() => {
    if (reset) field.current?.focus();
  }, [reset]);

  const type = (bc: string) => {
    dispatch(getCode({ bc }));
    if (bc) dispatch(openSearch(true));
  };
  // in a browser a click into the field, which has just opened the list, comes here too
  const leave = ({ target }: { target: unknown }) => target !== field.current && dispatch(openSearch(false));
  return (
    <View style={styles.panel} onStartShouldSetResponder={() => true} onResponderRelease={leave}>
      <Select label="Gudang" value={chosen?.gudnama ?? ''} placeholder="Pilih Gudang" onPress={onWarehouse} />
      <ToggleRow text="Tampilkan Stok Batch 0" value={showZero} onValueChange={onShowZero} />
      <SearchField
        ref={field}
        placeholder="Ketik Barcode / Nama Obat"
        value={text}
        returnKeyType="done"
        enterKeyHint="done"
        onChangeText={type}
        onFocus={() => text && dispatch(openSearch(true))}
        onBlur={() => onSearch(text)}
        onPressIcon={() => (field.current?.isFocused() ? field.current.blur() : field.current?.focus())}
        onClear={onClear}
        onScan={() => navigation.navigate('cameraScan', { backButton: true, getBarcode: onScanned })}
      />
    </View>
  );
};

const styles = StyleSheet.create({ panel: { ...column, padding: look.margin, paddingTop: 4 } });

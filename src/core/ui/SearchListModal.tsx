import { type ComponentType, type ReactElement, useState } from 'react';
import { FlatList, StyleSheet, Text, TextInput, View } from 'react-native';

import { isTablet } from '#/core/device/info';
import { themeobject } from '#/core/stage/theme';
import { EmptyCartView } from '#/core/ui/EmptyCartView';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';
import { Popup } from '#/core/ui/Popup';
import { useShownDialog } from '#/core/ui/useDialog';

export type SearchListProps<T> = {
  isVisible: boolean;
  closeModal: () => void;
  title: string;
  fontFamily?: 'poppins';
  searchBar?: { placeholderPhone?: string; placeholderTablet?: string };
  data: readonly (T | null | undefined)[];
  /** Whether an entry belongs under the typed text. Without it the list is empty. */
  filterArgument?: (entry: T, index: number, search: string) => boolean;
  renderItem: (entry: T, index: number) => ReactElement | null;
  /** Stands under the search box. */
  AdditionalTopComponent?: ComponentType<{ propsModal: SearchListProps<T> }>;
};

const onTablet = isTablet();

/** A list to search and choose from, in a window of its own. */
export function SearchListModal<T>(props: SearchListProps<T>) {
  const { phase } = useShownDialog(props.isVisible, 200);
  return (
    <Popup phase={phase} label={props.title} fadeIn={200} fadeOut={200} onPressOutside={props.closeModal} onBack={props.closeModal}>
      <Card {...props} />
    </Popup>
  );
}

/** Lives as long as the window is open: the next time the search box is empty. */
function Card<T>(props: SearchListProps<T>) {
  const { closeModal, title, fontFamily, searchBar, data, filterArgument, renderItem, AdditionalTopComponent } = props;
  const [search, setSearch] = useState('');
  const shown = data.filter((entry, index): entry is T => entry != null && (filterArgument?.(entry, index, search) ?? false));
  const placeholder = onTablet ? (searchBar?.placeholderTablet ?? 'Cari Nama Gudang') : (searchBar?.placeholderPhone ?? 'Cari');
  return (
    <View style={styles.card}>
      {!onTablet && (
        <View style={styles.head}>
          {fontFamily === 'poppins' ? (
            <PoppinsText type="semibold" role="heading" style={styles.title}>
              {title}
            </PoppinsText>
          ) : (
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
          )}
          <IconTouch label="Tutup" name="times" color={look.muted} onPress={closeModal} />
        </View>
      )}
      <View style={styles.searchRow}>
        {onTablet && <IconTouch label="Kembali" name="angle-left" color={themeobject.main} onPress={closeModal} />}
        <View style={styles.search}>
          <Icon name="search" size={14} color={look.faint} />
          <TextInput
            aria-label={placeholder}
            placeholder={placeholder}
            placeholderTextColor={look.faint}
            autoCapitalize="none"
            autoCorrect={false}
            style={styles.input}
            value={search}
            onChangeText={setSearch}
          />
          {search !== '' && (
            <IconTouch label="Hapus pencarian" type="MaterialCommunityIcons" name="close" color="red" onPress={() => setSearch('')} />
          )}
        </View>
      </View>
      {AdditionalTopComponent && <AdditionalTopComponent propsModal={props} />}
      <FlatList
        data={shown}
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item, index }) => renderItem(item, index)}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.rows}
        ListEmptyComponent={
          <EmptyCartView
            icon={<Icon name="search" size={64} color="lightgrey" style={{ marginBottom: 16 }} />}
            title="Tidak ada data"
            description="Data tidak ditemukan, silakan cari dengan kata kunci yang lain"
          />
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flex: 1, marginHorizontal: 16, marginVertical: 40, borderRadius: 12, overflow: 'hidden', backgroundColor: 'white' },
  head: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingRight: 4, paddingTop: 4 },
  title: { flex: 1, fontSize: 17, color: themeobject.main },
  searchRow: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12, paddingBottom: 8, paddingTop: onTablet ? 12 : 0 },
  search: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 46,
    paddingLeft: 14,
    borderRadius: look.radius,
    backgroundColor: look.soft,
  },
  input: { flex: 1, minWidth: 0, minHeight: look.touch, paddingVertical: 6, fontSize: 16, color: look.ink },
  rows: { flexGrow: 1 },
});

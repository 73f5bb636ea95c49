import { type ComponentType, type ReactElement, useState } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';

import { isTablet } from '#/core/device/info';
import { EmptyCartView } from '#/core/ui/EmptyCartView';
import { SearchField } from '#/core/ui/form/SearchField';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';

import { Popup } from './Popup';
import { CodesMeanwhile, useCodesLater } from './ScannedCodes';
import { useShownDialog } from './useDialog';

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
  /** What it says when there is no entry. */
  none?: string;
  /** Stands under the search box. */
  AdditionalTopComponent?: ComponentType<{ propsModal: SearchListProps<T> }>;
};

const onTablet = isTablet();

/** A list to search and choose from, in a window of its own. What is scanned meanwhile may depend on the choice: it waits. */
export function SearchListModal<T>(props: SearchListProps<T>) {
  const [typing, setTyping] = useState(false);
  const { phase } = useShownDialog(props.isVisible || typing, 200);
  return (
    <Popup
      phase={phase}
      label={props.title}
      fadeIn={200}
      fadeOut={200}
      onPressOutside={props.closeModal}
      onBack={props.closeModal}
      codes={<CodesMeanwhile atOnce={false} onTyping={setTyping} />}
    >
      <Card {...props} />
    </Popup>
  );
}

/** Lives as long as the window is open: the next time the search box is empty. */
function Card<T>(props: SearchListProps<T>) {
  const {
    closeModal,
    title,
    fontFamily,
    searchBar,
    data,
    filterArgument,
    renderItem,
    none = 'Tidak ada data',
    AdditionalTopComponent,
  } = props;
  const [search, setSearch] = useState('');
  const later = useCodesLater();
  const shown = data.filter((entry, index): entry is T => entry != null && (filterArgument?.(entry, index, search) ?? false));
  const placeholder = onTablet ? (searchBar?.placeholderTablet ?? 'Cari Nama Gudang') : (searchBar?.placeholderPhone ?? 'Cari');
  return (
    <View style={styles.card}>
      {!onTablet && (
        <View style={styles.head}>
          {fontFamily === 'poppins' ? (
            <PoppinsText type="semibold" role="heading" style={[styles.title, { fontWeight: undefined }]}>
              {title}
            </PoppinsText>
          ) : (
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
          )}
          <View style={styles.close}>
            <IconTouch label="Tutup" name="times" color={look.muted} onPress={closeModal} />
          </View>
        </View>
      )}
      <View style={styles.search}>
        {onTablet && <IconTouch label="Kembali" name="angle-left" onPress={closeModal} />}
        <SearchField
          placeholder={placeholder}
          style={styles.field}
          value={search}
          onChangeText={setSearch}
          onClear={() => setSearch('')}
          onCode={later.keep}
        />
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
            icon={<Icon name="search" size={64} color={look.edge} style={{ marginBottom: 16 }} />}
            title={none}
            description="Data tidak ditemukan, silakan cari dengan kata kunci yang lain"
          />
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flex: 1,
    alignSelf: 'center',
    width: '88%',
    maxWidth: look.column,
    marginVertical: 40,
    borderRadius: look.cardRadius,
    overflow: 'hidden',
    backgroundColor: look.white,
  },
  head: { minHeight: 56, justifyContent: 'center' },
  title: { ...font.title, marginHorizontal: 52, textAlign: 'center' },
  close: { position: 'absolute', right: 4 },
  search: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: look.margin, paddingBottom: 8, paddingTop: onTablet ? 12 : 0 },
  field: { flex: 1 },
  rows: { flexGrow: 1 },
});

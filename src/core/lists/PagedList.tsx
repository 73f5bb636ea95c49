import { FlashList, type FlashListProps } from '@shopify/flash-list';
import { type ReactElement, useCallback } from 'react';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';

import type { Paged } from '#/core/lists/usePagedQuery';
import { Empty, Failed } from '#/core/ui/Empty';
import { font } from '#/core/ui/look';
import { FullLoading, SmallLoading } from '#/core/ui/Progress';

export const listTexts = {
  failed: 'Telah Terjadi kesalahan. Silakan coba kembali',
  moreFailed: 'Gagal mengambil data. Silakan coba kembali',
  end: 'Sudah tidak ada data.',
};

type Props<R> = {
  paged: Paged<unknown, R>;
  /** Draws one row. It is only called again for a row that changed, or when it is itself another function. */
  renderItem: (row: R, index: number) => ReactElement | null;
  /** What makes a row itself, so that nothing one row remembers turns up in another. */
  keyOf?: (row: R) => string;
  /** Stands in place of the rows: a title, or an `Empty` of one's own. */
  message?: string | ReactElement;
  texts?: Partial<typeof listTexts>;
  refreshControl?: boolean;
} & Pick<FlashListProps<R>, 'numColumns' | 'contentContainerStyle'>;

/** The rows of a paged query with everything around them: spinners, the end, failures with another try, pull to refresh. */
export function PagedList<R>({ paged, renderItem, keyOf, message, texts, refreshControl = false, ...list }: Props<R>) {
  const { state, rows, ended, more, refreshing, loadMore, refresh } = paged;
  const { failed, moreFailed, end } = { ...listTexts, ...texts };
  const draw = useCallback(({ item, index }: { item: R; index: number }) => renderItem(item, index), [renderItem]);

  if (state === 'loading') return <FullLoading />;
  if (state === 'failed' || message !== undefined) {
    return (
      <ScrollView refreshControl={refreshControl ? <RefreshControl refreshing={refreshing} onRefresh={refresh} /> : undefined}>
        {state === 'failed' ? (
          <Failed title={failed} onAgain={refresh} />
        ) : typeof message === 'string' ? (
          <Empty title={message} />
        ) : (
          message
        )}
      </ScrollView>
    );
  }
  return (
    <View style={styles.list}>
      <FlashList
        {...list}
        data={rows}
        renderItem={draw}
        keyExtractor={keyOf}
        onEndReached={loadMore}
        onEndReachedThreshold={0.5}
        refreshing={refreshing}
        onRefresh={refreshControl ? refresh : undefined}
        ListFooterComponent={
          ended ? (
            <Text style={styles.text}>{end}</Text>
          ) : more === 'failed' ? (
            <Failed title={moreFailed} onAgain={loadMore} />
          ) : (
            <SmallLoading />
          )
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  text: { ...font.small, padding: 16, textAlign: 'center' },
});

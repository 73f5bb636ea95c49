import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { type ReactElement, useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, RefreshControl, ScrollView, StyleSheet, Text, useWindowDimensions, View, type ViewProps } from 'react-native';

import { useComeback } from '#/core/hooks/useComeback';
import type { Paged } from '#/core/lists/usePagedQuery';
import { Empty, Failed } from '#/core/ui/Empty';
import { Icon } from '#/core/ui/Icon';
import { column, font, look, shadow } from '#/core/ui/look';
import { FullLoading, SmallLoading } from '#/core/ui/Progress';

export const listTexts = {
  failed: 'Telah Terjadi kesalahan. Silakan coba kembali',
  moreFailed: 'Gagal mengambil data. Silakan coba kembali',
  end: 'Sudah tidak ada data.',
};

/** A row that has gone may still tell its size, late. The list knows it no more, and its error would end the app. */
const Cell = ({ onLayout, ...cell }: ViewProps) => (
  <View
    {...cell}
    onLayout={(event) => {
      try {
        onLayout?.(event);
      } catch (error) {
        console.log('a row that has gone:', (error as Error).message);
      }
    }}
  />
);

/** What every list is given. It measures what it has drawn and draws on until its window is full: two rows at a time, unless told. */
export const soundList = { overrideProps: { initialDrawBatchSize: 12 }, CellRendererComponent: Cell };

/** A list keeps the rows in sight where they are when others come above them. At its top those would never be seen. */
const movesOn = { disabled: true };
/** As far as that a finger moves it unawares. */
const top = 40;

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
  /** What the rows depend on besides: when it changes they are read again, unless somebody reads further down. */
  news?: unknown;
  /** On a tablet the rows are as wide as the screen, not as one column: for tables and grids. */
  wide?: boolean;
  /** Stands above the rows and scrolls with them, also while there are none. The way back to it is offered from afar. */
  head?: ReactElement;
} & Pick<FlashListProps<R>, 'numColumns'>;

/**
 * Of rows with one key only the last would be drawn. One comes twice when somebody has added another between two pages, and a
 * server may leave an id out.
 */
function distinct(keys: string[]): string[] {
  const times = new Map<string, number>();
  return keys.map((key) => {
    const time = (times.get(key) ?? 0) + 1;
    times.set(key, time);
    return time > 1 ? `${key} (${time})` : key;
  });
}

/** Whether other rows have just come into the place of those with these keys: a tap that is on its way was meant for what lay there. */
function useMoved(keys: string[] = []): boolean {
  const order = keys.map((key) => `${key}\n`).join('');
  const [seen, see] = useState(order);
  // a longer list, or a shorter one, has the others where they were
  const isMoved = !order.startsWith(seen) && !seen.startsWith(order);
  if (order !== seen && !isMoved) see(order);
  useEffect(() => {
    if (!isMoved) return undefined;
    const timer = setTimeout(() => see(order), 500);
    return () => clearTimeout(timer);
  }, [isMoved, order]);
  return isMoved;
}

/** The rows of a paged query with everything around them: spinners, the end, failures with another try, pull to refresh. */
export function PagedList<R>({
  paged,
  renderItem,
  keyOf,
  message,
  texts,
  refreshControl = false,
  news,
  wide = false,
  head,
  ...list
}: Props<R>) {
  const { state, rows, ended, more, refreshing, loadMore, refresh, renew } = paged;
  const { failed, moreFailed, end } = { ...listTexts, ...texts };
  const keys = keyOf && distinct(rows.map(keyOf));
  const moved = useMoved(keys);
  const draw = useCallback(({ item, index }: { item: R; index: number }) => renderItem(item, index), [renderItem]);

  const { height } = useWindowDimensions();
  const scroll = useRef<FlashListRef<R>>(null);
  const [far, setFar] = useState(false);
  const [atTop, setAtTop] = useState(true);
  // whoever reads further down would lose his place
  const near = useRef(true);
  /** It was to be read again meanwhile: that is made up for. */
  const missed = useRef(false);
  const renewTop = () => {
    missed.current = !near.current;
    if (near.current) renew();
  };
  useComeback(renewTop);
  const hear = useEffectEvent(renewTop);
  const heard = useRef(news);
  useEffect(() => {
    if (heard.current !== news) hear();
    heard.current = news;
  }, [news]);

  const notice =
    state === 'failed' ? <Failed title={failed} onAgain={refresh} /> : typeof message === 'string' ? <Empty title={message} /> : message;
  if (!head && state === 'loading') return <FullLoading />;
  if (!head && notice) {
    return (
      <ScrollView
        keyboardShouldPersistTaps="handled"
        refreshControl={refreshControl ? <RefreshControl refreshing={refreshing} onRefresh={refresh} /> : undefined}
      >
        {notice}
      </ScrollView>
    );
  }
  return (
    <View style={[styles.list, !wide && column]}>
      <FlashList
        {...list}
        ref={scroll}
        {...soundList}
        maintainVisibleContentPosition={atTop ? movesOn : undefined}
        data={notice ? [] : rows}
        contentContainerStyle={styles.rows}
        ListHeaderComponent={head}
        keyboardShouldPersistTaps="handled"
        // also one that takes the place of a list that was scrolled
        onLoad={() => {
          near.current = true;
          missed.current = false;
          setAtTop(true);
        }}
        onScroll={({ nativeEvent: { contentOffset } }) => {
          near.current = contentOffset.y < height;
          if (near.current && missed.current) renewTop();
          setAtTop(contentOffset.y <= top);
          if (head) setFar(contentOffset.y > height);
        }}
        renderItem={draw}
        keyExtractor={keys && ((_: R, index: number) => keys[index]!)}
        onEndReached={loadMore}
        onEndReachedThreshold={0.5}
        refreshing={refreshing}
        onRefresh={refreshControl ? refresh : undefined}
        ListFooterComponent={
          notice ? (
            notice
          ) : ended ? (
            <Text style={styles.text}>{end}</Text>
          ) : more === 'failed' ? (
            <Failed title={moreFailed} onAgain={loadMore} />
          ) : (
            <SmallLoading />
          )
        }
      />
      {moved && <View collapsable={false} style={StyleSheet.absoluteFill} />}
      {far && (
        <Pressable
          role="button"
          aria-label="Ke atas"
          android_ripple={{ color: look.line }}
          style={styles.up}
          onPress={() => scroll.current?.scrollToOffset({ offset: 0, animated: true })}
        >
          <Icon name="arrow-up" size={20} color={look.white} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  // the last one can be pulled free of what floats there: a round button, a total
  rows: { paddingBottom: 96 },
  text: { ...font.small, padding: 16, textAlign: 'center' },
  up: {
    position: 'absolute',
    right: 12,
    bottom: 20,
    width: 50,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.round,
    backgroundColor: look.brand,
    ...shadow,
  },
});

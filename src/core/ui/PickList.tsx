import { Pressable, StyleSheet, Text } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { SearchListModal, type SearchListProps } from '#/core/ui/SearchListModal';

type Props<T> = Omit<SearchListProps<T>, 'filterArgument' | 'renderItem'> & {
  nameOf: (entry: T) => string;
  /** The choice so far: it is marked and can't be tapped. */
  isCurrent: (entry: T) => boolean;
  /** The list doesn't close by itself. */
  onPick: (entry: T) => void;
};

/** One choice from a list of names; the search looks for the typed text anywhere in a name. */
export function PickList<T>({ nameOf, isCurrent, onPick, ...list }: Props<T>) {
  return (
    <SearchListModal
      {...list}
      filterArgument={(entry, _, search) => nameOf(entry).toLowerCase().includes(search.trim().toLowerCase())}
      renderItem={(entry) => {
        const current = isCurrent(entry);
        return (
          <Pressable
            role="button"
            disabled={current}
            aria-selected={current}
            android_ripple={{ color: look.line }}
            style={styles.row}
            onPress={() => onPick(entry)}
          >
            <Text style={[styles.name, current && styles.current]}>{nameOf(entry)}</Text>
            {current && <Icon name="check" size={16} />}
          </Pressable>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: look.line,
  },
  name: { flex: 1, fontSize: 16, color: look.ink },
  current: { fontWeight: 'bold', color: themeobject.main },
});

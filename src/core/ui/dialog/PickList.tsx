import { ListRow } from '#/core/ui/ListRow';

import { SearchListModal, type SearchListProps } from './SearchListModal';

type Props<T> = Omit<SearchListProps<T>, 'filterArgument' | 'renderItem'> & {
  nameOf: (entry: T) => string;
  /** The choice so far: it is marked, and a tap on it only closes the list. */
  isCurrent: (entry: T) => boolean;
  /** Another choice; the list doesn't close by itself. */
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
        return <ListRow name={nameOf(entry)} chosen={current} onPress={() => (current ? list.closeModal() : onPick(entry))} />;
      }}
    />
  );
}

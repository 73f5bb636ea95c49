import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { ListRow } from '#/core/ui/ListRow';

type Props<T> = {
  title: string;
  entries: readonly T[];
  idOf: (entry: T) => string;
  nameOf: (entry: T) => string;
  active?: string;
  onPress: (entry: T) => void;
  onClose: () => void;
};

/** The content of a ModalWrapper in which one of a few entries is chosen. */
export const PickCard = <T,>({ title, entries, idOf, nameOf, active, onPress, onClose }: Props<T>) => (
  <DialogCard title={title} onClose={onClose}>
    {entries.map((entry) => (
      <ListRow key={idOf(entry)} name={nameOf(entry)} chosen={idOf(entry) === active} onPress={() => onPress(entry)} />
    ))}
  </DialogCard>
);

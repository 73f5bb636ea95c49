import { useRef } from 'react';

import { PickCard } from '#/core/report/PickCard';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/dialog/ModalWrapper';
import { Select } from '#/core/ui/form/Field';

type Entry = { title: string; value: string | number };

type Props<E> = {
  label: string;
  entries: readonly E[];
  value: string | number;
  onChange: (entry: E) => void;
};

/** A choice of a few names, in a window that a tap opens. */
export const PickSelect = <E extends Entry>({ label, entries, value, onChange }: Props<E>) => {
  const chooser = useRef<ModalWrapperHandle>(null);
  return (
    <>
      <Select
        label={label}
        value={entries.find((entry) => entry.value === value)?.title ?? ''}
        style={{ flexGrow: 1, flexBasis: 0 }}
        onPress={() => chooser.current?.show()}
      />
      <ModalWrapper
        onRef={chooser}
        label={`Pilih ${label}`}
        content={() => (
          <PickCard
            title={`Pilih ${label}`}
            entries={entries}
            idOf={(entry) => String(entry.value)}
            nameOf={(entry) => entry.title}
            active={String(value)}
            onPress={(entry) => {
              onChange(entry);
              chooser.current?.hide();
            }}
            onClose={() => chooser.current?.hide()}
          />
        )}
      />
    </>
  );
};

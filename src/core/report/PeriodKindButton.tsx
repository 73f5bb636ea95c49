import { useRef } from 'react';

import { PickCard } from '#/core/report/PickCard';
import { Select } from '#/core/ui/Field';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/ModalWrapper';

export const periodKinds = [
  { title: 'Tanggal', value: 0 },
  { title: 'Bulan', value: 1 },
  { title: 'Tahun', value: 2 },
] as const;

export type PeriodKind = (typeof periodKinds)[number];

/** Shows whether a period is two dates, a month or a year, and lets the user choose another kind. */
export const PeriodKindButton = ({ kind, onChange }: { kind: PeriodKind; onChange: (kind: PeriodKind) => void }) => {
  const chooser = useRef<ModalWrapperHandle>(null);
  const choose = (chosen: PeriodKind) => {
    onChange(chosen);
    chooser.current?.hide();
  };
  return (
    <>
      <Select label="Periode" value={kind.title} onPress={() => chooser.current?.show()} />
      <ModalWrapper
        onRef={chooser}
        label="Pilih Periode"
        content={() => (
          <PickCard
            title="Pilih Periode"
            entries={periodKinds}
            idOf={({ title }) => title}
            nameOf={({ title }) => title}
            active={kind.title}
            onPress={choose}
            onClose={() => chooser.current?.hide()}
          />
        )}
      />
    </>
  );
};

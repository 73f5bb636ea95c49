import { useState } from 'react';

import { useAction } from '#/core/hooks/useAction';
import { PickList } from '#/core/ui/dialog/PickList';
import { snackError } from '#/core/ui/toast';

import { Select } from './Field';

export type Named = { id: string; nama: string };

/** The choices in a server's rows, which call them otherwise; nothing when there are no rows at all. */
export const namedRows = (rows: unknown, id: string, nama: string): Named[] | undefined =>
  Array.isArray(rows)
    ? (rows as Record<string, unknown>[]).filter((row) => row[nama]).map((row) => ({ id: String(row[id]), nama: String(row[nama]) }))
    : undefined;

type Props = {
  label: string;
  mandatoryLabel?: boolean;
  value: Named;
  /** Gives nothing when the server doesn't tell: it is asked again the next time. */
  load: () => Promise<Named[] | undefined>;
  onPick: (choice: Named) => void;
};

/** One choice from a list that is asked for when it is first needed. What depends on another choice needs a `key` of it. */
export const LoadedSelect = ({ label, mandatoryLabel, value, load, onPick }: Props) => {
  const [data, setData] = useState<Named[]>([]);
  const [isOpen, setOpen] = useState(false);
  const [open, loading] = useAction(async () => {
    const found = data.length ? data : await load();
    if (!found) return snackError('Gagal mengambil data. Silakan coba kembali');
    setData(found);
    return setOpen(true);
  });
  return (
    <>
      <Select {...{ label, mandatoryLabel }} value={value.nama} placeholder={`Pilih ${label}`} busy={loading} onPress={() => void open()} />
      <PickList
        isVisible={isOpen}
        closeModal={() => setOpen(false)}
        title={`Data ${label}`}
        searchBar={{ placeholderTablet: 'Cari' }}
        data={data}
        nameOf={({ nama }) => nama}
        isCurrent={({ id }) => id === value.id}
        onPick={(choice) => {
          setOpen(false);
          onPick(choice);
        }}
      />
    </>
  );
};

import { useState } from 'react';

import { Select } from '#/core/ui/Field';
import { PickList } from '#/core/ui/PickList';
import { useAction } from '#/core/ui/useAction';

import type { Region } from './application';
import { type Level, loadRegions, titleOf } from './regions';

type Props = {
  level: Level;
  /** The id of the region that holds these. */ parent?: string;
  value: Region;
  onPick: (region: Region) => void;
};

/** One choice among regions, which are asked for when they are first needed. Another parent needs another row: give it as `key`. */
export const RegionRow = ({ level, parent = '', value, onPick }: Props) => {
  const [data, setData] = useState<Region[]>([]);
  const [isOpen, setOpen] = useState(false);
  const title = titleOf(level);
  const [open, loading] = useAction(async () => {
    if (!data.length) setData(await loadRegions(level, parent));
    setOpen(true);
  });
  return (
    <>
      <Select label={title} value={value.nama} placeholder={`Pilih ${title}`} busy={loading} onPress={() => void open()} />
      <PickList
        isVisible={isOpen}
        closeModal={() => setOpen(false)}
        title={`Data ${title}`}
        searchBar={{ placeholderTablet: 'Cari' }}
        data={data}
        nameOf={({ nama }) => nama}
        isCurrent={({ id }) => id === value.id}
        onPick={(region) => {
          setOpen(false);
          onPick(region);
        }}
      />
    </>
  );
};

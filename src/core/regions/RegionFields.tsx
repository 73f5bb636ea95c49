import { LoadedSelect, type Named } from '#/core/ui/form/LoadedSelect';

import { type Level, loadRegions, titleOf } from './regions';

type Address = Record<Level, Named>;
const none: Named = { id: '', nama: '' };
export const nowhere: Address = { provinsi: none, kota: none, kecamatan: none };

type Props = { value: Address; onChange: (address: Address) => void; mandatoryLabel?: boolean };

/** Province, city and district; another province has other cities, another city other districts. */
export const RegionFields = ({ value: { provinsi, kota, kecamatan }, onChange, mandatoryLabel }: Props) => {
  const select = (level: Level, parent: string, value: Named, onPick: (choice: Named) => void) => (
    <LoadedSelect
      key={`${level} ${parent}`}
      label={titleOf(level)}
      {...{ mandatoryLabel, value, onPick }}
      load={() => loadRegions(level, parent)}
    />
  );
  return (
    <>
      {select('provinsi', '', provinsi, (chosen) => onChange({ ...nowhere, provinsi: chosen }))}
      {select('kota', provinsi.id, kota, (chosen) => onChange({ provinsi, kota: chosen, kecamatan: none }))}
      {select('kecamatan', kota.id, kecamatan, (chosen) => onChange({ provinsi, kota, kecamatan: chosen }))}
    </>
  );
};

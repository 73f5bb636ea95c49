import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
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
      <Text style={styles.label}>{title}</Text>
      <Pressable role="button" aria-label={`${title}: ${value.nama || 'belum dipilih'}`} style={styles.row} onPress={open}>
        <Text style={[styles.value, !value.nama && styles.none]}>{value.nama || `Pilih ${title}`}</Text>
        <View>{loading ? <ActivityIndicator color={themeobject.main} /> : <Icon name="chevron-down" size={14} color={look.faint} />}</View>
      </Pressable>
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

const styles = StyleSheet.create({
  label: { marginTop: 16, fontSize: 12, color: look.faint },
  row: { minHeight: look.touch, flexDirection: 'row', alignItems: 'center', gap: 8, borderBottomWidth: 1.5, borderBottomColor: '#aaa' },
  value: { flex: 1, fontSize: 16, color: look.ink },
  none: { color: look.muted },
});

import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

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
export function PickCard<T>({ title, entries, idOf, nameOf, active, onPress, onClose }: Props<T>) {
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <Pressable role="button" aria-label="Tutup" style={styles.close} onPress={onClose}>
          <Icon name="times" color={look.muted} />
        </Pressable>
      </View>
      <ScrollView>
        {entries.map((entry) => {
          const current = idOf(entry) === active;
          return (
            <Pressable key={idOf(entry)} role="radio" aria-checked={current} style={styles.row} onPress={() => onPress(entry)}>
              <Text numberOfLines={1} style={[styles.name, current && styles.active]}>
                {nameOf(entry)}
              </Text>
              {current && <Icon name="check" size={15} />}
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexShrink: 1, padding: 16, borderRadius: 12, backgroundColor: 'white' },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { fontSize: 17, fontWeight: 'bold', color: themeobject.main },
  close: { width: 44, height: 44, alignItems: 'flex-end', justifyContent: 'center' },
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', borderTopWidth: 1, borderColor: themeobject.backgroundgray },
  name: { flex: 1, fontSize: 16, color: look.ink },
  active: { color: themeobject.main },
});

import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

type Props = {
  total: number;
  /** The price in another unit is on its way: what would be saved now isn't what was chosen. */
  busy: boolean;
  onBack: () => void;
  onSave: () => void;
};

export const EditorFooter = ({ total, busy, onBack, onSave }: Props) => (
  <View style={styles.foot}>
    <Pressable role="button" style={styles.back} onPress={onBack}>
      <Icon name="arrow-left" size={16} color={themeobject.materialred} />
      <Text style={styles.backText}>Kembali</Text>
    </Pressable>
    <Pressable
      role="button"
      aria-label={`Simpan ${toCurrency(total)}`}
      disabled={busy}
      style={[styles.save, busy && styles.waiting]}
      onPress={onSave}
    >
      {busy ? <ActivityIndicator color="white" aria-label="Memuat" /> : <Icon name="pencil-alt" size={18} color="white" />}
      <View style={styles.texts}>
        <Text style={styles.total} numberOfLines={1}>
          {toCurrency(total)}
        </Text>
        <Text style={styles.saveText}>Simpan</Text>
      </View>
      <Icon name="chevron-right" size={16} color="white" />
    </Pressable>
  </View>
);

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', gap: 10, padding: 10, borderTopWidth: 1, borderTopColor: look.line },
  back: {
    flex: 1,
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    borderWidth: 1,
    borderColor: themeobject.materialred,
    borderRadius: 8,
  },
  backText: { fontSize: 16, color: themeobject.materialred },
  save: {
    flex: 1.6,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    borderRadius: 8,
    backgroundColor: themeobject.materialgreen,
  },
  waiting: { opacity: 0.7 },
  texts: { flex: 1 },
  total: { fontSize: 18, fontWeight: 'bold', color: 'white' },
  saveText: { fontSize: 13, color: 'white' },
});

import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

type Props = { icon?: ReactNode; title?: string; description?: string; onIconPress?: () => void };

/** Stands where there is nothing to show yet. */
export const EmptyCartView = ({
  icon = <Icon type="Ionicons" name="cart" size={100} color={look.edge} />,
  title = 'Keranjang belanja anda kosong',
  description = 'Cari obat di kolom pencarian untuk menambahkan obat ke keranjang anda',
  onIconPress,
}: Props) => {
  const { height, fontScale } = useWindowDimensions();
  // on a phone held sideways, or with large letters, there is no room for one above the other
  const beside = height / fontScale < 480;
  return (
    <View style={[styles.place, beside && styles.beside]}>
      {onIconPress ? (
        <Pressable role="button" aria-label={title || description} onPress={onIconPress}>
          {icon}
        </Pressable>
      ) : (
        icon
      )}
      <View style={styles.texts}>
        {title !== '' && <Text style={styles.title}>{title}</Text>}
        <Text style={styles.description}>{description}</Text>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  place: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 16, paddingBottom: 64 },
  beside: { flexDirection: 'row', gap: 16, paddingBottom: 0 },
  texts: { flexShrink: 1 },
  title: { fontSize: 18, fontWeight: 'bold', textAlign: 'center', color: look.ink },
  description: { marginTop: 8, fontSize: 14, lineHeight: 20, textAlign: 'center', color: look.muted },
});

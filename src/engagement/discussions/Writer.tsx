import { Image, StyleSheet, Text, View } from 'react-native';

import { getPasienUrl } from '#/core/stage/config';
import { font, look } from '#/core/ui/look';

/** The photo of a customer of the marketplace. */
export const customerPhoto = (logo: string | null | undefined) => `${getPasienUrl()}foto/${logo || 'default-user.jpg'}`;

export const Photo = ({ uri, size }: { uri: string; size: number }) => (
  <Image source={{ uri }} style={[styles.photo, { width: size, height: size }]} />
);

/** Who wrote something, and on which side of the counter. */
export const Writer = ({ side, name }: { side: 'Penjual' | 'Pengguna'; name: string | null }) => (
  <View style={styles.writer}>
    <Text style={styles.side}>{side}</Text>
    <Text numberOfLines={1} style={[font.body, styles.name]}>
      {name}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  photo: { borderRadius: look.round, backgroundColor: look.soft },
  writer: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  side: {
    ...font.label,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: look.radius,
    fontWeight: 'bold',
    color: look.white,
    backgroundColor: look.deep,
    overflow: 'hidden',
  },
  name: { flex: 1 },
});

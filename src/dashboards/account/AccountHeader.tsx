import { StatusBar } from 'expo-status-bar';
import { Image, Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '#/core/ui/Button';
import { font, look } from '#/core/ui/look';

export type FollowerKind = 1 | 2;

type Props = {
  name: string;
  picture: string;
  nama_lengkap: string;
  /** Caption and number of followers, if it is known, by kind: 1 the pharmacy's, 2 the clinic's. */
  followers: { kind: FollowerKind; caption: string; count?: number }[];
  onFollowers: (kind: FollowerKind, count?: number) => void;
  onAccounts: () => void;
};

export const AccountHeader = ({ name, picture, nama_lengkap, followers, onFollowers, onAccounts }: Props) => {
  const { top } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const size = width / (width > 500 ? 6 : 4);
  return (
    <View style={[styles.header, { paddingTop: top + 12 }]}>
      <StatusBar style="dark" />
      <View style={styles.content}>
        <View style={[styles.picture, { width: size, height: size }]}>
          {picture !== '' && <Image source={{ uri: picture }} resizeMode="contain" style={StyleSheet.absoluteFill} />}
        </View>
        <View style={styles.texts}>
          <Text role="heading" numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text numberOfLines={1} style={styles.user}>
            {nama_lengkap}
          </Text>
          <View style={styles.row}>
            {followers.map(({ kind, caption, count }) => (
              <Pressable key={kind} role="button" style={styles.followers} onPress={() => onFollowers(kind, count)}>
                <Text style={styles.count}>{count ?? '-'}</Text>
                <Text style={styles.caption}>{caption}</Text>
              </Pressable>
            ))}
          </View>
          <Button text="Lihat Cabang Lain" onPress={onAccounts} />
        </View>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  header: {
    paddingHorizontal: look.margin,
    paddingBottom: look.margin,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
    backgroundColor: look.white,
  },
  content: { width: '100%', maxWidth: 720, alignSelf: 'center', flexDirection: 'row', alignItems: 'center', gap: 16 },
  picture: { overflow: 'hidden', borderRadius: look.cardRadius, backgroundColor: look.white },
  texts: { flex: 1 },
  name: font.title,
  user: { ...font.body, color: look.muted },
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 20 },
  followers: { minHeight: look.touch, flexDirection: 'row', alignItems: 'center', gap: 6 },
  count: font.strong,
  caption: font.small,
});

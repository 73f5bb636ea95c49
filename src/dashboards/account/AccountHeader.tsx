import { StatusBar } from 'expo-status-bar';
import { Image, Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { themeobject } from '#/core/stage/theme';
import { look } from '#/core/ui/look';

export type FollowerKind = 1 | 2;

type Props = {
  name: string;
  picture: string;
  nama_lengkap: string;
  /** Caption and number of followers, by kind: 1 the pharmacy's, 2 the clinic's. */
  followers: { kind: FollowerKind; caption: string; count: number }[];
  onFollowers: (kind: FollowerKind, count: number) => void;
  onAccounts: () => void;
};

export const AccountHeader = ({ name, picture, nama_lengkap, followers, onFollowers, onAccounts }: Props) => {
  const { top } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const size = width / (width > 500 ? 6 : 4);
  return (
    <View style={[styles.header, { paddingTop: top + 12 }]}>
      <StatusBar style="light" />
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
                <Text style={styles.count}>{count}</Text>
                <Text style={styles.caption}>{caption}</Text>
              </Pressable>
            ))}
          </View>
          <Pressable role="button" style={styles.accounts} onPress={onAccounts}>
            <Text style={styles.accountsText}>Lihat Cabang Lain</Text>
          </Pressable>
        </View>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  header: { paddingHorizontal: 14, paddingBottom: 12, backgroundColor: themeobject.main },
  content: { width: '100%', maxWidth: 720, alignSelf: 'center', flexDirection: 'row', alignItems: 'center', gap: 14 },
  picture: { overflow: 'hidden', borderRadius: look.radius, borderWidth: 3, borderColor: 'white', backgroundColor: 'white' },
  texts: { flex: 1 },
  name: { fontSize: 19, fontWeight: 'bold', color: 'white' },
  user: { fontSize: 15, color: 'white' },
  row: { flexDirection: 'row', gap: 20 },
  followers: { minHeight: look.touch, justifyContent: 'center' },
  count: { fontSize: 16, fontWeight: 'bold', color: 'white' },
  caption: { fontSize: 12, color: 'white' },
  accounts: {
    minHeight: look.touch,
    marginTop: 6,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: 'white',
  },
  accountsText: { fontSize: 15, fontWeight: 'bold', color: themeobject.main },
});

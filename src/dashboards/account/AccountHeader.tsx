import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '#/core/ui/Button';
import { font, look } from '#/core/ui/look';

type Props = {
  name: string;
  /** Under the name, a line each. */
  facts: readonly string[];
  /** Fills a square. */
  picture: ReactNode;
  /** What can be counted; a dash as long as the number isn't known. */
  counts: readonly { caption: string; count?: number; onPress?: () => void }[];
  /** The button that shows the accounts on this phone. */
  button: string;
  onAccounts: () => void;
};

/** Who is signed in. */
export const AccountHeader = ({ name, facts, picture, counts, button, onAccounts }: Props) => {
  const { top } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const size = width / (width > 500 ? 6 : 4);
  return (
    <View style={[styles.header, { paddingTop: top + 12 }]}>
      <StatusBar style="dark" />
      <View style={styles.content}>
        <View style={[styles.picture, { width: size, height: size }]}>{picture}</View>
        <View style={styles.texts}>
          <Text role="heading" numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          {facts.map((fact, at) => (
            <Text key={at} numberOfLines={1} style={styles.user}>
              {fact}
            </Text>
          ))}
          <View style={styles.row}>
            {counts.map(({ caption, count, onPress }) => (
              <Pressable key={caption} role={onPress && 'button'} disabled={!onPress} style={styles.count} onPress={onPress}>
                <Text style={font.strong}>{count ?? '-'}</Text>
                <Text style={font.small}>{caption}</Text>
              </Pressable>
            ))}
          </View>
          <Button text={button} onPress={onAccounts} />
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
  row: { minHeight: 8, flexDirection: 'row', flexWrap: 'wrap', columnGap: 20 },
  count: { minHeight: look.touch, flexDirection: 'row', alignItems: 'center', gap: 6 },
});

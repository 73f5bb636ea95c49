import { StatusBar } from 'expo-status-bar';
import { type ReactNode, use } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { IconTouch } from '#/core/ui/IconTouch';
import { font, look, portrait } from '#/core/ui/look';

type Props = {
  name: string;
  /** The address of the other side's picture. */
  photo: string;
  back: () => void;
  /** Stands under the name, such as whether the other side is there. */
  note?: string;
  /** Blue instead of white. */
  coloured?: boolean;
  /** Stands at the right. */
  children?: ReactNode;
};

/** Whom one talks to. */
export const ChatHeader = ({ name, photo, back, note, coloured = false, children }: Props) => {
  const top = use(SafeAreaInsetsContext)?.top ?? 0;
  const [ground, ink] = coloured ? [look.brand, look.white] : [look.white, look.brand];
  return (
    <View style={{ paddingTop: top, backgroundColor: look.brand }}>
      <StatusBar style="light" />
      <View style={[styles.bar, { backgroundColor: ground }]}>
        <IconTouch label="Kembali" name="arrow-left" color={ink} onPress={back} />
        <Image source={{ uri: photo }} style={styles.photo} />
        <View style={styles.texts}>
          <Text role="heading" numberOfLines={1} style={[styles.name, { color: ink }]}>
            {name}
          </Text>
          {note ? <Text style={[styles.note, { color: ink }]}>{note}</Text> : null}
        </View>
        {children}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  bar: { minHeight: 56, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 4, borderBottomWidth: 1, borderColor: look.line },
  photo: portrait(36),
  texts: { flex: 1, marginLeft: 10 },
  name: font.title,
  note: font.small,
});

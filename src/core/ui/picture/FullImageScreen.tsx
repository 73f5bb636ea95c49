import { StatusBar } from 'expo-status-bar';
import { useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, Text, View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, look } from '#/core/ui/look';

import { ZoomView } from './ZoomView';

/** One picture over the whole display. */
export const FullImageScreen = ({ navigation, route }: ScreenProps<{ uri?: string; title?: string }>) => (
  <View style={styles.page}>
    <StatusBar hidden />
    {route.params?.uri && <Picture uri={route.params.uri} />}
    <View style={styles.bar}>
      <IconTouch label="Kembali" name="arrow-left" color={look.white} onPress={() => navigation.goBack()} />
      {route.params?.title !== undefined && (
        <Text role="heading" style={styles.title}>
          {route.params.title}
        </Text>
      )}
    </View>
  </View>
);

const Picture = ({ uri }: { uri: string }) => {
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  if (state === 'failed') {
    return (
      <View style={[StyleSheet.absoluteFill, styles.centred]}>
        <Text role="alert" style={styles.text}>
          Gambar tidak dapat dimuat.
        </Text>
        <Button text="Coba lagi" onPress={() => setState('loading')} />
      </View>
    );
  }
  return (
    <>
      <ZoomView>
        <Image
          source={{ uri }}
          resizeMode="contain"
          style={StyleSheet.absoluteFill}
          onLoad={() => setState('shown')}
          onError={() => setState('failed')}
        />
      </ZoomView>
      {state === 'loading' && (
        <View style={[StyleSheet.absoluteFill, styles.centred, styles.waiting]}>
          <ActivityIndicator size="large" color={look.white} aria-label="Memuat" />
        </View>
      )}
    </>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'black' },
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    padding: 4,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  centred: { alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  waiting: { pointerEvents: 'none' },
  text: { ...font.body, color: look.white },
  title: { ...font.title, color: look.white },
});

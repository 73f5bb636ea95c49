import { StatusBar } from 'expo-status-bar';
import { useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, Text, View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, look } from '#/core/ui/look';

import { ZoomView } from './ZoomView';

export type FullImageParams = {
  uri?: string;
  /** All that it stands among, to leaf through. */
  uris?: string[];
  title?: string;
};

/** One picture over the whole display. */
export const FullImageScreen = ({ navigation, route: { params } }: ScreenProps<FullImageParams>) => {
  const { uri = '', uris = [uri], title } = params ?? {};
  const [at, setAt] = useState(Math.max(0, uris.indexOf(uri)));
  const shown = uris[at];
  return (
    <View style={styles.page}>
      <StatusBar hidden />
      {shown && <Picture key={shown} uri={shown} />}
      <View style={styles.bar}>
        <IconTouch label="Kembali" name="arrow-left" color={look.white} onPress={() => navigation.goBack()} />
        {title !== undefined && (
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
        )}
      </View>
      {uris.length > 1 && (
        <View style={styles.leaf}>
          {at > 0 ? <IconTouch label="Foto sebelumnya" name="chevron-left" color={look.white} onPress={() => setAt(at - 1)} /> : <View />}
          {at < uris.length - 1 && (
            <IconTouch label="Foto berikutnya" name="chevron-right" color={look.white} onPress={() => setAt(at + 1)} />
          )}
        </View>
      )}
    </View>
  );
};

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
  leaf: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    justifyContent: 'space-between',
    padding: 4,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  centred: { alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  waiting: { pointerEvents: 'none' },
  text: { ...font.body, color: look.white },
  title: { ...font.title, flex: 1, color: look.white },
});

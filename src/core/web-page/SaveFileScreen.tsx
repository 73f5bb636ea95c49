import { useEffect, useEffectEvent, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';

import { saveDownload } from '#/core/device/files';
import type { ScreenProps } from '#/core/navigation/types';
import { font, look } from '#/core/ui/look';
import { snackError, snackSuccess, snackWarning } from '#/core/ui/toast';

import { savedFile } from './savedFile';

/** Saves a file that a page handed over, says so and goes back. */
export const SaveFileScreen = ({ navigation, route }: ScreenProps<{ base64file: string }>) => {
  const [file] = useState(() => savedFile(route.params?.base64file ?? ''));

  const save = useEffectEvent(async () => {
    const { name, type, data } = file;
    if (data === undefined) snackError('Gagal inisialisasi data!');
    else {
      try {
        const path = await saveDownload(name, data, type);
        if (path) snackSuccess(`Berhasil mendownload file.\n${path}`);
        else snackWarning('[R1] Gagal menyimpan data!');
      } catch (error) {
        console.log('saving a file:', (error as Error).message);
        snackWarning('Gagal menyimpan data!');
      }
    }
    if (navigation.isFocused() && navigation.canGoBack()) navigation.goBack();
  });
  useEffect(() => {
    // writing holds up the app: the window is drawn first
    const timer = setTimeout(() => void save(), 100);
    return () => clearTimeout(timer);
  }, []);

  return (
    <View style={styles.backdrop}>
      <View role="progressbar" aria-label="Menyimpan file" style={styles.box}>
        <ActivityIndicator size="large" color={look.brand} />
        <Text style={styles.text}>Downloading {file.name}</Text>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: look.dim },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    maxWidth: 400,
    padding: 20,
    borderRadius: look.cardRadius,
    backgroundColor: look.white,
  },
  text: { ...font.body, flexShrink: 1 },
});

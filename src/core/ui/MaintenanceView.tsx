import type { ReactNode } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { font, look } from '#/core/ui/look';
import picture from '#img/maintenance_crop.png';

type Props = { title?: string; message?: string; children?: ReactNode };

/** Fills a screen that can't show its content. */
export const MaintenanceView = ({ title = 'Pemeliharaan', message = 'Mohon maaf menu dalam Pemeliaharaan!', children }: Props) => (
  <View style={styles.screen}>
    <Text style={styles.title}>{title}</Text>
    <Image source={picture} style={styles.picture} resizeMode="contain" accessible={false} />
    <Text style={styles.message}>{message}</Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 20 },
  title: { ...font.title, textAlign: 'center' },
  picture: { width: '50%', height: '30%' },
  message: { ...font.body, marginTop: 20, textAlign: 'center', color: look.muted },
});

import { type BarcodeType, CameraView } from 'expo-camera';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';

import { openCodeCamera } from '#/core/device/camera';
import { openAppSettings } from '#/core/device/links';
import { useLoaded } from '#/core/hooks/useLoaded';
import { Button } from '#/core/ui/Button';
import { font, look } from '#/core/ui/look';

/** What stands on medicine boxes and on the labels that pharmacies print. */
const barcodeTypes: BarcodeType[] = [
  'ean13',
  'ean8',
  'upc_a',
  'upc_e',
  'code128',
  'code39',
  'code93',
  'codabar',
  'itf14',
  'datamatrix',
  'qr',
];

const notices = {
  refused: 'Kamera belum diizinkan. Izinkan kamera untuk aplikasi ini di pengaturan, lalu coba lagi. Kode juga bisa diketik di atas.',
  none: 'Kamera tidak ditemukan. Ketik atau pindai kode di atas.',
  failed: 'Kamera tidak dapat dibuka. Coba lagi, atau ketik kode di atas.',
};

type Props = { reading: boolean; enableTorch: boolean; onCode: (code: string) => void };

/** The camera's picture, or what to do where there is none. */
export const CodeCamera = ({ reading, enableTorch, onCode }: Props) => {
  const [tries, setTries] = useState(1);
  const opened = useLoaded(tries, () => openCodeCamera().catch(() => 'failed' as const));
  /** The try whose picture never came. */
  const [dark, setDark] = useState<number>();
  const state = dark === tries ? 'failed' : opened;

  if (!state) return <ActivityIndicator size="large" color={look.white} style={styles.place} aria-label="Memuat" />;
  if (state !== 'open') {
    return (
      <View style={[styles.place, styles.notice]}>
        <Text role="alert" style={styles.text}>
          {notices[state]}
        </Text>
        {state !== 'none' && <Button text="Coba lagi" onPress={() => setTries(tries + 1)} />}
        {state === 'refused' && <Button text="Buka pengaturan" onPress={() => void openAppSettings()} />}
      </View>
    );
  }
  return (
    <View style={styles.place}>
      <CameraView
        style={StyleSheet.absoluteFill}
        enableTorch={enableTorch}
        barcodeScannerSettings={{ barcodeTypes }}
        onBarcodeScanned={reading ? ({ data }) => onCode(data) : undefined}
        onMountError={() => setDark(tries)}
      />
      <View style={styles.frame} />
    </View>
  );
};

const styles = StyleSheet.create({
  place: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  notice: { gap: 12, padding: 24, paddingBottom: 90 },
  text: { ...font.body, textAlign: 'center', color: look.white },
  frame: {
    width: '80%',
    maxWidth: 360,
    height: 180,
    borderWidth: 3,
    borderColor: look.white,
    borderRadius: look.cardRadius,
    pointerEvents: 'none',
  },
});

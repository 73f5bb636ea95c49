import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { Image, Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';

import { systemAlert } from '#/core/device/alert';
import { isTablet } from '#/core/device/screen';
import { themeobject } from '#/core/stage/theme';
import { look } from '#/core/ui/look';
import { Popup } from '#/core/ui/Popup';
import { useShownDialog } from '#/core/ui/useDialog';
import payment from '#img/payment.png';
import logo from '#img/ravikaico.jpg';

export type QrisCodeHandle = { setQrString: (text: string) => void; setModalVisible: (visible: boolean) => void };

type Props = {
  ref: Ref<QrisCodeHandle>;
  /** "Batal": the window stays until its screen hides it. */
  onPressButton: () => void;
  /** "Cetak": gets the code as a picture, base64. */
  onPressCetak: (picture: string) => void;
  /** Lets the cashier close the window: with the back button, or "Tutup". */
  isBack2Close?: boolean;
  onClose?: () => void;
};

type Drawing = { toDataURL: (callback: (picture: string) => void) => void };

/** Shows the customer what to scan. */
export const QrisCodeModal = ({ ref, onPressButton, onPressCetak, isBack2Close, onClose }: Props) => {
  const [code, setQrString] = useState('');
  const [visible, setModalVisible] = useState(false);
  useImperativeHandle(ref, () => ({ setQrString, setModalVisible }), []);
  const { phase } = useShownDialog(visible, 100);
  const drawing = useRef<Drawing>(null);
  const { width, height } = useWindowDimensions();
  const size = isTablet() ? Math.min(width, height) / 2.5 : width - 80;
  const print = () => drawing.current?.toDataURL((picture) => picture && onPressCetak(picture));
  const close = () => {
    setModalVisible(false);
    onClose?.();
  };
  return (
    <Popup phase={phase} label="QRIS" onBack={isBack2Close ? close : undefined}>
      <View style={styles.page}>
        <Text style={styles.text}>Silakan Scan QRIS Untuk Melakukan Pembayaran</Text>
        {code !== '' && (
          <QRCode
            value={code}
            size={size}
            ecl="Q"
            logo={logo}
            logoSize={60}
            logoBackgroundColor="transparent"
            getRef={(svg: Drawing | null) => (drawing.current = svg)}
            onError={() => systemAlert('', 'Error saat menampilkan QR Code')}
          />
        )}
        <Image source={payment} resizeMode="contain" style={{ width: size, height: 60 }} />
        <View style={[styles.buttons, { width: size }]}>
          <Pressable role="button" style={[styles.button, { backgroundColor: themeobject.materialred }]} onPress={onPressButton}>
            <Text style={styles.buttonText}>Batal</Text>
          </Pressable>
          <Pressable role="button" style={[styles.button, { backgroundColor: themeobject.main }]} onPress={print}>
            <Text style={styles.buttonText}>Cetak</Text>
          </Pressable>
        </View>
        {isBack2Close && (
          <Pressable role="button" style={[styles.close, { width: size }]} onPress={close}>
            <Text style={[styles.buttonText, { color: look.muted }]}>Tutup</Text>
          </Pressable>
        )}
      </View>
    </Popup>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, backgroundColor: 'white' },
  text: { maxWidth: 360, paddingHorizontal: 24, textAlign: 'center', fontSize: 18, fontWeight: 'bold', color: look.ink },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  close: { minHeight: 48, marginTop: -12, alignItems: 'center', justifyContent: 'center', borderRadius: 8, backgroundColor: look.soft },
  buttonText: { fontSize: 16, fontWeight: 'bold', color: 'white' },
});

import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { Image, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';

import { systemAlert } from '#/core/device/alert';
import { isTablet } from '#/core/device/screen';
import { Button } from '#/core/ui/Button';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { font, look } from '#/core/ui/look';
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
          <Button kind="danger" text="Batal" style={styles.button} onPress={onPressButton} />
          <Button icon="print" text="Cetak" style={styles.button} onPress={print} />
        </View>
        {isBack2Close && <Button kind="quiet" text="Tutup" style={{ width: size }} onPress={close} />}
      </View>
    </Popup>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, backgroundColor: look.white },
  text: { ...font.strong, maxWidth: 360, paddingHorizontal: 24, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flexGrow: 1, flexBasis: 0 },
});

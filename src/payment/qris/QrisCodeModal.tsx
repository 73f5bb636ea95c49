import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { Button } from '#/core/ui/Button';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { font, look } from '#/core/ui/look';
import { type Drawing, QrisCode, useCodeSize } from '#/core/ui/QrisCode';
import payment from '#img/payment.png';

import { showCode } from './onShow';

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

/** Shows the customer what to scan. */
export const QrisCodeModal = ({ ref, onPressButton, onPressCetak, isBack2Close, onClose }: Props) => {
  const [code, setQrString] = useState('');
  const [visible, setModalVisible] = useState(false);
  useImperativeHandle(ref, () => ({ setQrString, setModalVisible }), []);
  const { phase } = useShownDialog(visible, 100);
  useEffect(() => (visible ? showCode() : undefined), [visible]);
  const drawing = useRef<Drawing>(null);
  const size = useCodeSize();
  const print = () => drawing.current?.toDataURL((picture) => picture && onPressCetak(picture));
  const close = () => {
    setModalVisible(false);
    onClose?.();
  };
  return (
    <Popup phase={phase} label="QRIS" onBack={isBack2Close ? close : undefined}>
      <View style={styles.page}>
        <Text style={styles.text}>Silakan Scan QRIS Untuk Melakukan Pembayaran</Text>
        {code !== '' && <QrisCode text={code} onDrawn={(svg) => (drawing.current = svg)} />}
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

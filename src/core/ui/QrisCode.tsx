import { useWindowDimensions } from 'react-native';
import QRCode from 'react-native-qrcode-svg';

import { systemAlert } from '#/core/device/alert';
import { isTablet } from '#/core/device/screen';
import logo from '#img/ravikaico.jpg';

/** Large enough to be scanned from the other side of a counter. */
export function useCodeSize(): number {
  const { width, height } = useWindowDimensions();
  return isTablet() ? Math.min(width, height) / 2.5 : width - 80;
}

/** `toDataURL` gives the code as a picture, base64. */
export type Drawing = { toDataURL: (callback: (picture: string) => void) => void };

/** What the customer scans to pay. */
export const QrisCode = ({ text, onDrawn }: { text: string; onDrawn?: (drawing: Drawing | null) => void }) => (
  <QRCode
    value={text}
    size={useCodeSize()}
    ecl="Q"
    logo={logo}
    logoSize={60}
    logoBackgroundColor="transparent"
    getRef={onDrawn}
    onError={() => systemAlert('', 'Error saat menampilkan QR Code')}
  />
);

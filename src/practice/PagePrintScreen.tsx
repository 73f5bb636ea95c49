import type { ScreenProps } from '#/core/navigation/types';
import { PrinterPicker } from '#/core/printing/PrinterPicker';

import { pagePrintout } from './pagePrintout';

export type PrintParams = { datastruk?: unknown };

/** Prints what a page of the back office has put together. */
export const PagePrintScreen = ({ navigation, route: { params } }: ScreenProps<PrintParams>) => (
  <PrinterPicker
    navigation={navigation}
    job={() => pagePrintout(params?.datastruk)}
    onBack={() => navigation.goBack()}
    failure={['Peringatan', 'Proses gagal mencetak!']}
  />
);

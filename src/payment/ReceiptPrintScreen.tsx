import type { ScreenProps } from '#/core/navigation/types';
import { PrinterPicker } from '#/core/printing/PrinterPicker';
import { ReadyForCodes } from '#/core/ui/dialog/ScannedCodes';
import { print58 } from '#/payment/print/print58';
import type { Datastruk } from '#/payment/print/receipt';

export const ReceiptPrintScreen = ({ navigation, route }: ScreenProps<{ datastruk: Datastruk }>) => {
  const datastruk = route.params?.datastruk;
  return (
    <>
      <PrinterPicker
        navigation={navigation}
        job={() => (datastruk ? print58(datastruk) : [])}
        onBack={() => navigation.popTo('menuTransPenjualanObat')}
        failure={['Proses gagal']}
      />
      <ReadyForCodes />
    </>
  );
};

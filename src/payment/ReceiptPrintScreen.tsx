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
        // to the till, or to another receipt that nobody has read yet
        onBack={navigation.goBack}
        failure={['Proses gagal']}
      />
      <ReadyForCodes />
    </>
  );
};

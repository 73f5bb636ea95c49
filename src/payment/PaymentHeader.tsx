import { useBackHandler } from '#/core/device/backButton';
import type { Navigation } from '#/core/navigation/types';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { HeaderCustom } from '#/core/ui/HeaderCustom';

/** Asks before a payment is left. */
export const PaymentHeader = ({ navigation, ask }: { navigation: Navigation; ask: Alerts['ask'] }) => {
  const handleBackPress = () => {
    ask({ title: 'Tutup Pembayaran', message: 'Apakah anda yakin akan kembali dan membatalkan proses pembayaran?' }, navigation.goBack);
    return true;
  };
  useBackHandler(handleBackPress);
  return (
    <HeaderCustom
      navigation={navigation}
      title="Pembayaran"
      backButtonCustom
      backButtonOnpress={handleBackPress}
      notifOrderChatVisible={false}
    />
  );
};

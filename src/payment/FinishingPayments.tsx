import { useAlertOpen } from '#/core/device/alert';
import { ProgressDialog, type ProgressProps } from '#/core/ui/Progress';
import { useWayOut } from '#/payment/theCounter';

/** Covers the screen while earlier payments are brought to their end. */
export const FinishingPayments = ({ visible, codes }: Pick<ProgressProps, 'visible' | 'codes'>) => {
  const giveUp = useWayOut();
  // what is finished may wait for an answer
  const asked = useAlertOpen();
  return <ProgressDialog visible={visible && !asked} message="Menyelesaikan pembayaran sebelumnya..." codes={codes} onCancel={giveUp} />;
};

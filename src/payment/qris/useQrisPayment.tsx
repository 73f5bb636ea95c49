import { useApolloClient } from '@apollo/client/react';

import { systemAlert } from '#/core/device/alert';
import { ipAddress } from '#/core/device/info';
import { toCurrency } from '#/core/format/money';
import { getIdentitas } from '#/core/session/identity';
import { useAppSelector } from '#/core/store/hooks';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import type { Paid, usePaying } from '#/payment/usePaying';
import { qQrisTolak } from '#/sale/documents';

type Props = Pick<Alerts, 'ask'> & Pick<ReturnType<typeof usePaying>, 'pay'> & { qrisMinBelanja: number; qrisMaxBelanja: number };

/** Pays the sale in the cart by a code that the customer scans. `promptQris` ends when the code is shown, or can't be. */
export function useQrisPayment({ ask, pay, qrisMinBelanja, qrisMaxBelanja }: Props) {
  const client = useApolloClient();
  const listCustom = useAppSelector((state) => state.transaksipenjualanReducer.listCustom);

  /** The outlet's owner can see how often customers didn't want it. */
  const catatLogTolakQris = async () => {
    try {
      const [{ uid, appid, kl_id }, ipaddress] = await Promise.all([getIdentitas(), ipAddress()]);
      const variables = {
        uid: Number(uid),
        appid,
        kl_id: Number(kl_id),
        ipaddress,
        listCustom: listCustom.map(({ cst_id }) => ({ cst_id: Number(cst_id) })),
      };
      await client.mutate({ mutation: qQrisTolak, variables });
    } catch (error) {
      console.log('QRIS refusal not logged:', (error as Error).message);
    }
  };

  const accepted = () =>
    new Promise<boolean>((done) =>
      ask(
        { title: 'Pembayaran QRIS', message: 'Anda yakin ingin melakukan pembayaran dengan QRIS ?' },
        () => done(true),
        () => done(false),
      ),
    );

  const promptQris = async (paid: Paid, total: number): Promise<void> => {
    const limit = (kind: string, amount: number) =>
      void systemAlert('', `Maaf, Untuk pembayaran menggunakan QRIS ${kind} Total Transaksi Rp. ${toCurrency(amount, 2)}`);
    if (total < qrisMinBelanja) return limit('minimal', qrisMinBelanja);
    if (total > qrisMaxBelanja) return limit('maksimal', qrisMaxBelanja);
    if (!(await accepted())) return void catatLogTolakQris();

    await pay(paid, 'qris');
  };
  return { promptQris };
}

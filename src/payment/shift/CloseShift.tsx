import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';

import { useAlertOpen } from '#/core/device/alert';
import { readAmount } from '#/core/format/numbers';
import { typedNumber } from '#/core/format/typedNumber';
import { useAction } from '#/core/hooks/useAction';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { FinishingPayments } from '#/payment/FinishingPayments';
import { theCounter } from '#/payment/theCounter';
import { unsavedSales } from '#/payment/unsaved';

import { closingData, type ClosingFigures, closingFigures, type ShiftRecord, untouched } from './closing';
import { getKeuangan, postTutupShift } from './documents';
import { MoneyField } from './fields';
import { HandOver } from './HandOver';
import { sent, unclear } from './sent';
import { ShiftPage, toDashboard, toTill } from './ShiftPage';
import type { ShiftProps } from './ShiftScreen';

/** The cash is counted, then the shift is handed over; its reports come last. No step leads back to an earlier one. */
export const CloseShift = ({ navigation, cashier, record }: ShiftProps & { record: ShiftRecord }) => {
  const { appid: a, reg, uid } = cashier;
  const client = useApolloClient();
  const { warn, ask, alerts } = useAlerts();
  const [closing, setClosing] = useState(untouched);
  const [saldo, setSaldo] = useState('');
  const [statusTutup, setStatusTutup] = useState(true);
  const [tutupviewmode, setClosed] = useState(false);
  /** Without a network nobody has to wait here until the hand-over is sent. */
  const [lost, setLost] = useState(false);
  const figures = closingFigures(record, closing);

  /** Whether the server took it. A refusal ends on the dashboard; after a lost answer it can be sent again. */
  const post = async (sums: ClosingFigures, updateuseronly: 0 | 1) => {
    const input = { a, data: closingData(sums, updateuseronly), reg };
    const answer = await sent(client.mutate({ mutation: postTutupShift, variables: { input }, fetchPolicy: 'no-cache' }), 'postTutupShift');
    if (answer.kind === 'refused') warn(answer.message || unclear, { after: () => toDashboard(navigation) });
    return answer.kind === 'done';
  };
  const [submittutupshift, running] = useAction(async (sums: ClosingFigures, updateuseronly: 0 | 1) => {
    if (updateuseronly) {
      if (await post(sums, 1)) setClosed(true);
      else setLost(true);
      return;
    }
    const input = { a, shfid: sums.shfid, jenis: 1, reg };
    const request = client.mutate({ mutation: getKeuangan, variables: { input }, fetchPolicy: 'no-cache' });
    const answer = await sent(request, 'getKeuangan', 'any');
    if (answer.kind !== 'done') return warn(unclear);
    const { penjualan, retur, piutang } = answer.data;
    const totals = { hslpenjualan: readAmount(penjualan), rtrpenjualan: readAmount(retur), pmbpiutang: readAmount(piutang) };
    setClosing((now) => ({ ...now, ...totals }));
    if (await post({ ...sums, ...totals }, 0)) setStatusTutup(false);
  });

  const [finish, finishing] = useAction(async () => (await theCounter(client)).finish());
  /** What this phone hasn't saved yet belongs to the shift: counted without it, the drawer would hold too much. */
  const [count] = useAction(async () => {
    const findUnsaved = () => unsavedSales([{ appid: a, uid }]);
    if (await findUnsaved()) await finish().catch((error: Error) => console.log('payments not finished:', error.message));
    const unsaved = await findUnsaved();
    const close = () => void submittutupshift(figures, 0);
    if (!unsaved) return close();
    const message = `${unsaved}\nBila shift ditutup sekarang, penjualan ini bisa masuk ke shift berikutnya.`;
    const answers = { cancelText: 'Tetap Tutup', confirmText: 'Buka Penjualan Obat' };
    ask({ title: 'Tutup Shift', message, ...answers, setCanceledOnTouchOutside: false }, () => toTill(navigation), close);
  });

  // that a payment has ended is read while the shift closes
  const told = useAlertOpen();

  const confirm = (message: string, yes: () => void) => ask({ title: 'Tutup Shift', message, setCanceledOnTouchOutside: false }, yes);
  const countCash = () => {
    // an empty drawer is counted, too
    if (!saldo) return warn('Saldo kasir belum diisi !');
    return confirm('Anda yakin saldo kasir sudah benar ?', () => void count());
  };
  const prosesTutupShift = (sums: ClosingFigures) => {
    if (!sums.shfuid && !sums.shfuser) return warn('Nama tidak boleh kosong !');
    const question = closing.catatan
      ? 'Apakah anda yakin data tutup shift sudah sesuai ?'
      : 'Apakah anda yakin tidak mengisi catatan tutup shift ?';
    return confirm(question, () => void submittutupshift(sums, 1));
  };
  // going back hands over too, but only what was typed here
  const back = () => prosesTutupShift(closingFigures({ shfid: record.shfid }, closing));

  return (
    <ShiftPage
      navigation={navigation}
      title="Tutup Shift"
      busy={running && !told}
      saved={tutupviewmode}
      onBack={statusTutup || tutupviewmode || lost ? undefined : back}
    >
      {(leave) => (
        <>
          {statusTutup ? (
            <>
              <MoneyField
                title="Saldo Kasir"
                value={saldo}
                onChangeText={(text) => {
                  setSaldo(text);
                  setClosing({ ...closing, saldokasir: typedNumber.grouped.read(text) });
                }}
              />
              <Button kind="go" text="Proses" onPress={countCash} />
            </>
          ) : (
            <HandOver
              {...{ cashier, figures, closing, tutupviewmode, leave }}
              onChange={(change) => setClosing({ ...closing, ...change })}
              onProses={() => prosesTutupShift(figures)}
            />
          )}
          <FinishingPayments visible={finishing} />
          {alerts}
        </>
      )}
    </ShiftPage>
  );
};

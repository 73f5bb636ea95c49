import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { View } from 'react-native';

import { getTGLFULL, tglDashymd } from '#/core/format/dates';
import { useAction } from '#/core/hooks/useAction';
import { useReturn } from '#/core/hooks/useReturn';
import { List } from '#/core/lists/List';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackError, snackHide, snackWarning } from '#/core/ui/toast';
import { networkFailed } from '#/sign-in/login';
import { loadFollower } from '#/wallet/balances';

import { qDompetRiwayat } from './documents';
import { earlierPayouts, payoutUnderWay } from './payout/payout';
import { LedgerRow, useLedger } from './useLedger';
import { setUnanswered } from './wallet';

const kinds = [
  { value: 0, text: 'Semua' },
  { value: 3, text: 'Penerimaan' },
  { value: 4, text: 'Pembayaran' },
  { value: 2, text: 'Penarikan' },
];

/** What the wallet holds, and what came and went. */
export const DompiScreen = ({ navigation }: ScreenProps) => {
  const client = useApolloClient();
  const dispatch = useAppDispatch();
  const { saldo: known, unanswered } = useAppSelector((state) => state.dompi);
  const { warn, alerts } = useAlerts();

  const [penarikan, checking] = useAction(async () => {
    snackHide();
    // money may have come and gone since the screen was opened
    const [now, earlier] = await Promise.all([loadFollower(client, dispatch), earlierPayouts(client, unanswered)]);
    const saldo = now?.saldo ?? known;
    if (saldo == null) return snackError(networkFailed);
    if (!earlier) return snackWarning('Telah terjadi kesalahan. Silakan coba lagi.');
    if (earlier.mayBegin) return navigation.navigate('menuDompiPenarikan', { data: { saldo } });
    dispatch(setUnanswered(undefined));
    warn(payoutUnderWay);
  });

  // a payout may have been made on a screen above, also one whose answer got lost
  const [returned, setReturned] = useState(0);
  useReturn(navigation, () => {
    setReturned(returned + 1);
    void loadFollower(client, dispatch);
  });

  const { asked, head } = useLedger({
    caption: 'Saldo Dompi',
    balance: known,
    kinds,
    write: tglDashymd,
    between: '-',
    action: <Button kind="go" text="Penarikan" onPress={() => void penarikan()} />,
  });
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Dompi" backButtonSpecial menuButton />
      {asked && (
        <List
          key={returned}
          query={qDompetRiwayat}
          name="dompetRiwayat"
          variables={asked}
          limit={20}
          refreshControl
          head={head}
          renderItem={({ djjenis, djdebit, djkredit, jrltanggal, jrlno, jrlketerangan }) => (
            <LedgerRow
              kind={djjenis}
              date={getTGLFULL(jrltanggal ?? '', { bulansingkat: true })}
              no={jrlno}
              note={jrlketerangan}
              debit={djdebit}
              credit={djkredit}
            />
          )}
        />
      )}
      <ProgressDialog visible={checking} message="Loading ..." />
      {alerts}
    </View>
  );
};

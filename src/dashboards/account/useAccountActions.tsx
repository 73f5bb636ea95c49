import { useApolloClient } from '@apollo/client/react';

import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import type { Account, Accounts } from '#/core/session/accounts';
import { STATUS_ADD_ACCOUNT } from '#/core/session/addAccount';
import { logoutAll, logoutOne } from '#/core/session/logout';
import { sheetTime } from '#/core/ui/dialog/BottomSheet';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { ProgressDialog } from '#/core/ui/Progress';
import { unsavedSales } from '#/payment/unsaved';
import { switchAccount } from '#/sign-in/accounts';

import { AccountSheet } from './AccountSheet';

/** What a user does with the accounts on this phone. Put `windows` at the end of the screen's layout. */
export function useAccountActions(navigation: ScreenProps['navigation'], accounts: Accounts) {
  const client = useApolloClient();
  const { ask, alerts } = useAlerts();
  const sheet = useDialog(sheetTime);
  const [choose, switching] = useAction(async (position: number) => {
    if (await switchAccount(client, position)) sheet.close();
  });
  const add = () =>
    sheet.close(() => {
      STATUS_ADD_ACCOUNT(true);
      const domain = accounts.list[accounts.active]?.datalogin.domain;
      // from "dokter" there would be no way back
      navigation.navigate('roleScreen', { domain: domain === 'dokter' ? 'tambahUser' : domain });
    });
  const askToLeave = async (question: string, leaving: Account[], leave: () => void) => {
    const unsaved = await unsavedSales(leaving.map(({ datalogin: { affid, id } }) => ({ appid: String(affid), uid: String(id) })));
    ask({ message: unsaved ? `${unsaved}\nBuka Penjualan Obat untuk menyelesaikannya.\n\n${question}` : question }, leave);
  };
  const leaveAll = () =>
    sheet.close(() => void askToLeave('Anda yakin ingin logout semua akun?', accounts.list, () => void logoutAll(client)));
  return {
    showAccounts: () => sheet.show(undefined),
    leaveAccount: () => {
      const active = accounts.list.slice(accounts.active, accounts.active + 1);
      void askToLeave('Apakah anda yakin ingin keluar?', active, () => void logoutOne(client));
    },
    windows: (
      <>
        <AccountSheet
          dialog={sheet}
          accounts={accounts}
          onChoose={(position) => void choose(position)}
          onAdd={add}
          onLogoutAll={leaveAll}
        />
        <ProgressDialog visible={switching} version={2} />
        {alerts}
      </>
    ),
  };
}

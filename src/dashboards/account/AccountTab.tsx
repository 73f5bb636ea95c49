import { useApolloClient } from '@apollo/client/react';
import { RefreshControl, ScrollView, StyleSheet, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import type { ScreenProps } from '#/core/navigation/types';
import { STATUS_ADD_ACCOUNT } from '#/core/session/addAccount';
import { logoutAll, logoutOne } from '#/core/session/logout';
import { themeobject } from '#/core/stage/theme';
import { useAppSelector } from '#/core/store/hooks';
import { sheetTime } from '#/core/ui/BottomSheet';
import { NoDataView } from '#/core/ui/NoDataView';
import { ProgressDialog } from '#/core/ui/Progress';
import { useAction } from '#/core/ui/useAction';
import { useAlerts } from '#/core/ui/useAlerts';
import { useDialog } from '#/core/ui/useDialog';
import { VersionApp } from '#/core/ui/VersionApp';
import type { MenuItem } from '#/dashboards/menu/catalogue';
import { fa } from '#/dashboards/menu/entries';
import { openMenuItem } from '#/dashboards/menu/openMenuItem';
import { switchAccount } from '#/sign-in/accounts';

import { AccountHeader, type FollowerKind } from './AccountHeader';
import { AccountSheet } from './AccountSheet';
import { BalanceCards } from './BalanceCards';
import { MenuAccordion } from './MenuAccordion';
import { outletOf } from './outlet';
import { useAccount } from './useAccount';

const leave = 'KeluarBrooo';

/** Who is signed in, and everything that they may open. */
export const AccountTab = ({ navigation }: ScreenProps) => {
  const client = useApolloClient();
  const { user, accounts, followers, menu, refreshing, refresh } = useAccount();
  const { saldo, tikro } = useAppSelector((state) => state.dompi);
  const { ask, alerts } = useAlerts();
  const sheet = useDialog(sheetTime);

  const outlet = user ? outletOf(user, user.imgUri) : { name: 'Ravika', picture: '' };
  const nama_lengkap = user?.nama_lengkap ?? 'Ravika';
  const logoutRow: MenuItem = { ...fa('sign-out'), mnnama: `Keluar dari akun ${nama_lengkap}`, mnroute: leave };

  const open = (item: MenuItem) => {
    if (item.mnroute === leave) ask({ message: 'Apakah anda yakin ingin keluar?' }, () => void logoutOne(client));
    else void openMenuItem(navigation, item);
  };
  const showFollowers = (jenis: FollowerKind, count: number) => {
    if (count > 0) navigation.navigate('menuFollower', { kl_nama: outlet.name, app_id: user?.appid, jenis });
    else systemAlert('Pemberitahuan', `${jenis === 1 ? 'Apotek' : 'Klinik'} Anda belum mempunyai pengikut`);
  };
  const [choose, switching] = useAction(async (position: number) => {
    if (await switchAccount(client, position)) sheet.close();
  });
  const addAccount = () =>
    sheet.close(() => {
      STATUS_ADD_ACCOUNT(true);
      navigation.navigate('roleScreen', { domain: user?.domain });
    });
  const leaveAll = () => sheet.close(() => ask({ message: 'Anda yakin ingin logout semua akun?' }, () => void logoutAll(client)));

  const kind = Number(user?.app_jenis);
  return (
    <View style={styles.screen}>
      <AccountHeader
        {...outlet}
        nama_lengkap={nama_lengkap}
        followers={[
          ...([1, 3, 11].includes(kind) ? [{ kind: 1 as const, caption: 'Follower Apotek', count: followers.totalapotek }] : []),
          ...([2, 3].includes(kind) ? [{ kind: 2 as const, caption: 'Follower Klinik', count: followers.totalklinik }] : []),
        ]}
        onFollowers={showFollowers}
        onAccounts={() => sheet.show(undefined)}
      />
      <ScrollView contentContainerStyle={styles.content} refreshControl={<RefreshControl refreshing={refreshing} onRefresh={refresh} />}>
        {user?.lvl === '1' && (
          <BalanceCards
            saldoDompi={saldo}
            saldoTikro={tikro}
            saldoDompiHistory={() => navigation.navigate('menuDompiRiwayat')}
            saldoTikroHistory={(balance) => navigation.navigate('menuTikroRiwayat', { saldo: balance })}
          />
        )}
        {!menu && <NoDataView capt1="Gagal memuat menu!" capt2="Silakan keluar dari akun ini, lalu masuk kembali." center />}
        <MenuAccordion menu={[...(menu ?? []), logoutRow]} onOpen={open} />
        <VersionApp />
      </ScrollView>
      <AccountSheet dialog={sheet} accounts={accounts} onChoose={(position) => void choose(position)} onAdd={addAccount} onLogoutAll={leaveAll} />
      <ProgressDialog visible={switching} version={2} />
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: themeobject.containerbackground },
  content: { width: '100%', maxWidth: 748, alignSelf: 'center', gap: 12, padding: 14 },
});

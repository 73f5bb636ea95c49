import { Image, RefreshControl, ScrollView, StyleSheet, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import type { ScreenProps } from '#/core/navigation/types';
import { isOutlet, outletOf } from '#/core/session/outlet';
import { useAppSelector } from '#/core/store/hooks';
import { Empty } from '#/core/ui/Empty';
import { column, look } from '#/core/ui/look';
import { snackError } from '#/core/ui/toast';
import { VersionApp } from '#/core/ui/VersionApp';
import type { MenuItem } from '#/dashboards/menu/catalogue';
import { fa } from '#/dashboards/menu/entries';
import { openMenuItem } from '#/dashboards/menu/openMenuItem';
import { networkFailed } from '#/sign-in/login';

import { AccountHeader } from './AccountHeader';
import { BalanceCards } from './BalanceCards';
import { MenuAccordion } from './MenuAccordion';
import { useAccount } from './useAccount';
import { useAccountActions } from './useAccountActions';

const leave = 'KeluarBrooo';

/** Who is signed in, and everything that they may open. */
export const AccountTab = ({ navigation }: ScreenProps) => {
  const { user, accounts, followers, menu, refreshing, refresh } = useAccount();
  const { saldo, tikro } = useAppSelector((state) => state.dompi);
  const { showAccounts, leaveAccount, windows } = useAccountActions(navigation, accounts);

  const outlet = user ? outletOf(user) : { name: 'Ravika', logo: '' };
  const nama_lengkap = user?.nama_lengkap ?? 'Ravika';
  const logoutRow: MenuItem = { ...fa('sign-out'), mnnama: `Keluar dari akun ${nama_lengkap}`, mnroute: leave };

  const open = (item: MenuItem) => {
    if (item.mnroute === leave) leaveAccount();
    else void openMenuItem(navigation, item);
  };
  const followersOf = (jenis: 1 | 2, count?: number) => ({
    caption: jenis === 1 ? 'Follower Apotek' : 'Follower Klinik',
    count,
    onPress: () => {
      if (count === undefined) snackError(networkFailed);
      else if (count > 0) navigation.navigate('menuFollower', { kl_nama: outlet.name, app_id: user?.appid, jenis });
      else systemAlert('Pemberitahuan', `${jenis === 1 ? 'Apotek' : 'Klinik'} Anda belum mempunyai pengikut`);
    },
  });

  return (
    <View style={styles.screen}>
      <AccountHeader
        name={outlet.name}
        facts={[nama_lengkap]}
        picture={user && <Image source={{ uri: `${user.imgUri}${outlet.logo}` }} resizeMode="contain" style={StyleSheet.absoluteFill} />}
        counts={[
          ...(isOutlet(user?.app_jenis, 'pharmacy', 'clinicWithPharmacy', 'drugstore') ? [followersOf(1, followers.totalapotek)] : []),
          ...(isOutlet(user?.app_jenis, 'clinic', 'clinicWithPharmacy') ? [followersOf(2, followers.totalklinik)] : []),
        ]}
        button="Lihat Cabang Lain"
        onAccounts={showAccounts}
      />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
        refreshControl={<RefreshControl refreshing={refreshing} onRefresh={refresh} />}
      >
        {user?.lvl === '1' && (
          <BalanceCards
            saldoDompi={saldo}
            saldoTikro={tikro}
            saldoDompiHistory={() => navigation.navigate('menuDompiRiwayat')}
            saldoTikroHistory={(balance) => navigation.navigate('menuTikroRiwayat', { saldo: balance })}
          />
        )}
        {!menu && (
          <Empty
            icon="exclamation-circle"
            colour={look.danger}
            title="Gagal memuat menu!"
            hint="Silakan keluar dari akun ini, lalu masuk kembali."
          />
        )}
        <MenuAccordion menu={[...(menu ?? []), logoutRow]} onOpen={open} />
        <VersionApp />
      </ScrollView>
      {windows}
    </View>
  );
};

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: look.soft },
  content: { ...column, gap: 12, padding: look.margin },
});

import { useCallback, useMemo } from 'react';
import { RefreshControl, ScrollView, StyleSheet, View } from 'react-native';

import { fotoUserDefault } from '#/core/cloud/pictures';
import { S3Image } from '#/core/cloud/S3Image';
import type { RouteName, ScreenProps } from '#/core/navigation/types';
import { s3KORAConfig } from '#/core/stage/config';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { column, look } from '#/core/ui/look';
import { VersionApp } from '#/core/ui/VersionApp';
import { createNewParams } from '#/core/web-page/identity';
import { AccountHeader } from '#/dashboards/account/AccountHeader';
import { MenuAccordion } from '#/dashboards/account/MenuAccordion';
import { useAccountActions } from '#/dashboards/account/useAccountActions';
import type { MenuItem } from '#/dashboards/menu/catalogue';
import { fa } from '#/dashboards/menu/entries';
import { lstMenuDokter } from '#/practice/menu/catalogue';

import { useDoctorAccount } from './useDoctorAccount';

const leave = 'KeluarBrooo';

/** Who is signed in, and everything of the practice that isn't a dashboard. */
export const DoctorAccountTab = ({ navigation }: ScreenProps) => {
  const { warn, alerts } = useAlerts();
  const tell = useCallback(
    (failures: string[]) => warn(`Telah Terjadi Kesalahan :\n${failures.map((text) => `- ${text}`).join('\n')}`),
    [warn],
  );
  const { user, accounts, practice, hasPcare, refreshing, refresh } = useDoctorAccount(tell);
  const { names, patients, partners } = practice;
  const { showAccounts, leaveAccount, windows } = useAccountActions(navigation, accounts);
  const menu = useMemo(() => lstMenuDokter({ hasPcare, names }), [hasPcare, names]);
  const nama_lengkap = user?.nama_lengkap.trim() ?? '';
  const logoutRow: MenuItem = { ...fa('sign-out'), mnnama: `Keluar dari akun ${nama_lengkap}`.trim(), mnroute: leave };

  const changeMenu = async ({ mnroute, params }: MenuItem) => {
    if (mnroute === leave) return leaveAccount();
    try {
      const given = params?.url ? await createNewParams(params) : { affid: user?.appid, gr_id: user?.gr_id };
      navigation.navigate(mnroute as RouteName, given);
    } catch {
      warn('Kesalahan saat membuka menu!');
    }
  };
  return (
    <View style={styles.screen}>
      <AccountHeader
        name={nama_lengkap || '-'}
        facts={[user?.nostr.trim() || '-', user?.dr_spclst.trim() || '-']}
        picture={
          user && (
            <S3Image
              imgKey={`${s3KORAConfig().folder}/registrasi_dokter/${user.logo}`}
              config={{ customPrefix: { public: 'gambar_web/public/' } }}
              uri={fotoUserDefault}
              resizeMode="cover"
              style={StyleSheet.absoluteFill}
            />
          )
        }
        counts={[
          { caption: 'Mitra Apotek', count: partners },
          { caption: 'Pasien', count: patients },
        ]}
        button="Tambah Akun Lain"
        onAccounts={showAccounts}
      />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
        refreshControl={<RefreshControl refreshing={refreshing} onRefresh={refresh} />}
      >
        <MenuAccordion menu={[...menu, logoutRow]} onOpen={(item) => void changeMenu(item)} />
        <VersionApp />
      </ScrollView>
      {windows}
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: look.soft },
  content: { ...column, gap: 12, padding: look.margin },
});

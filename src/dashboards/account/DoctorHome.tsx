import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import type { Accounts } from '#/core/session/accounts';
import { readAccounts } from '#/core/session/session';
import { Button } from '#/core/ui/Button';
import { look } from '#/core/ui/look';
import { NoDataView } from '#/core/ui/NoDataView';

import { useAccountActions } from './useAccountActions';

/** Stands for the private doctors' home, which isn't built yet; the other accounts and the way out are here already. */
export const DoctorHome = ({ navigation }: ScreenProps) => {
  const [accounts, setAccounts] = useState<Accounts>({ list: [], active: -1 });
  useEffect(() => void readAccounts().then(setAccounts), []);
  const { showAccounts, leaveAccount, windows } = useAccountActions(navigation, accounts);
  const name = String(accounts.list[accounts.active]?.datalogin.nama_lengkap ?? '');
  return (
    <View style={styles.page}>
      <NoDataView capt1={name || ' '} capt2="Halaman praktik mandiri belum tersedia di aplikasi ini." />
      <View style={styles.buttons}>
        <Button text="Lihat Cabang Lain" onPress={showAccounts} />
        <Button text={`Keluar dari akun ${name}`} kind="quiet" onPress={leaveAccount} />
      </View>
      {windows}
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.white },
  buttons: { width: '100%', maxWidth: 520, alignSelf: 'center', gap: 8, padding: 20 },
});

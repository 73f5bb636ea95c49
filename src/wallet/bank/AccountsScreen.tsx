import { useApolloClient } from '@apollo/client/react';
import { StyleSheet, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { useReturn } from '#/core/hooks/useReturn';
import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { useSession } from '#/core/session/useSession';
import { AddButton } from '#/core/ui/AddButton';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { ListRow } from '#/core/ui/ListRow';
import { column, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { enkrip } from '#/wallet/accountNumber';

import { type Change, codeEnds, reasonOf } from './change';
import { mBankCekTransaksi, mBankReqOtp, qBankLoad } from './documents';

/** The accounts that the user's wallet is paid out to. */
export const AccountsScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('uid', 'appid');
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Pengaturan Bank" backButtonSpecial menuButton />
      {session && <Accounts navigation={navigation} user_id={Number(session.uid)} appid={session.appid} />}
    </View>
  );
};

type Props = Pick<ScreenProps, 'navigation'> & { user_id: number; appid: string };

const Accounts = ({ navigation, user_id, appid }: Props) => {
  const client = useApolloClient();
  const variables = { user_id, appid, limit: 20, offset: 0 };
  const paged = usePagedQuery({
    query: qBankLoad,
    variables,
    rows: ({ bankload, bankCount }, further) => {
      const rows = rowsIn(bankload);
      if (!further && !rows.length && Number(bankCount?.count) > 0) throw new Error('a busy server leaves the accounts out');
      return rows;
    },
  });
  const { warn, ask, alerts } = useAlerts();

  // a change may have been made on a screen above, also one whose answer got lost
  useReturn(navigation, paged.renew);

  const requestCode = async (change: Omit<Change, 'expiredTime'>) => {
    const answer = await answerOf(client.mutate({ mutation: mBankReqOtp, variables: { user_id, validateBank: false } }), 'bankReqOtp');
    if (answer.kind === 'done') return navigation.navigate('menuBankOtp', { ...change, expiredTime: codeEnds() });
    warn(reasonOf(answer));
  };
  const [sendOtp, asking] = useAction(requestCode);
  const [hapus, checking] = useAction(async (bankid: number, banknorek: string | null) => {
    const request = client.mutate({ mutation: mBankCekTransaksi, variables: { banknorek } });
    const answer = await answerOf(request, 'bankCekTransaksi');
    if (answer.kind === 'failed') return warn('Terjadi kesalahan saat cek Transaksi');
    if (answer.kind === 'refused') return warn(`Terjadi kesalahan saat cek Transaksi (status ${String(answer.status)}).`);
    if (answer.data.pernahTransaksi) return warn('Bank sudah pernah digunakan untuk transaksi, tidak bisa dihapus.');
    await requestCode({ jenis: 'hapus', bankid });
  });
  const konfhapus = (bankid: number, bankpemilik: string, banknorek: string | null) =>
    ask({ message: `Apakah Anda yakin untuk menghapus akun ${bankpemilik} ?` }, () => void hapus(bankid, banknorek));

  const none = paged.state === 'done' && !paged.refreshing && !paged.rows.length;
  return (
    <View style={styles.place}>
      <PagedList
        paged={paged}
        message={paged.rows.length ? undefined : 'Tidak ada Data'}
        keyOf={({ bankid }) => String(bankid)}
        renderItem={(account) => {
          const { bankid, bankpemilik, banknorek, banknama, bankdefault } = account;
          const isDefault = Number(bankdefault) === 1;
          const name = `${bankpemilik} ${enkrip(banknorek)}`;
          return (
            <ListRow name={bankpemilik ?? ''} facts={[enkrip(banknorek), banknama ?? '']} before={<Icon name="university" size={26} />}>
              <View style={styles.controls}>
                {!isDefault && (
                  <IconTouch
                    label={`Jadikan utama ${name}`}
                    name="check"
                    color={look.go}
                    onPress={() => void sendOtp({ jenis: 'set_default', bankid: bankid! })}
                  />
                )}
                <IconTouch
                  label={`Ubah ${name}`}
                  name="pencil-alt"
                  onPress={() => navigation.navigate('menuBankForm', { data: account })}
                />
                {!isDefault && (
                  <IconTouch
                    label={`Hapus ${name}`}
                    name="trash"
                    color={look.danger}
                    onPress={() => konfhapus(bankid!, bankpemilik ?? '', banknorek)}
                  />
                )}
              </View>
            </ListRow>
          );
        }}
      />
      {none && <AddButton label="Tambah Akun" onPress={() => navigation.navigate('menuBankForm')} />}
      <ProgressDialog visible={asking || checking} message="Loading..." />
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  place: { ...column, flex: 1 },
  controls: { flexDirection: 'row' },
});

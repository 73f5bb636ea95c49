import { useApolloClient } from '@apollo/client/react';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { useIsOpen } from '#/core/hooks/useIsOpen';
import { SearchWindow } from '#/core/lists/SearchWindow';
import { rowsIn } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Field, Select } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, fullPage, look } from '#/core/ui/look';
import type { PayoutAccount } from '#/wallet/wallet';

import { type Bank, type Change, codeEnds, reasonOf } from './change';
import { mBankReqOtp, qBankAllBank, qLoadAkun } from './documents';

type Edited = PayoutAccount & { bankcabang: string | null; akid: number | null; aknama: string | null };

/** Adds a payout account, or changes the one that it is given. */
export const AccountForm = ({ navigation, route }: ScreenProps<{ data?: Edited }>) => {
  const data = route.params?.data;
  const client = useApolloClient();
  const session = useSession('uid', 'appid');
  const { warn, alerts } = useAlerts();
  const [dataBank, setBank] = useState<Bank>({ code: data?.bankkode ?? '', name: data?.banknama ?? '' });
  const [bankcabang, setCabang] = useState(data?.bankcabang ?? '');
  const [banknorek, setNorek] = useState(data?.banknorek ?? '');
  const [akun, setAkun] = useState({ akid: data?.akid ?? 0, aknama: data?.aknama ?? '' });
  const [picker, setPicker] = useState<'bank' | 'akun'>();
  const close = () => setPicker(undefined);
  const bankid = data?.bankid ?? 0;
  const isOpen = useIsOpen();
  const earlier = useRef<NonNullable<Change['earlier']>>([]);

  const [sendOtp, sending] = useAction(async () => {
    if (!dataBank.code) return warn('Harap Pilih Bank terlebih dahulu');
    if (!banknorek) return warn('Harap Masukkan nomor Rekening Anda');
    if (!akun.akid) return warn('Harap Pilih Akun Keuangan Anda');
    if (!session) return;
    const account = { bankid, bankkode: dataBank.code, banknorek };
    const variables = { a: session.appid, user_id: Number(session.uid), ...account, validateBank: true };
    const answer = await answerOf(client.mutate({ mutation: mBankReqOtp, variables }), 'bankReqOtp');
    if (!isOpen()) return;
    if (answer.kind !== 'done') return warn(reasonOf(answer));
    const change = { dataBank, banknorek, bankcabang, akid: akun.akid, bankid: bankid || undefined, earlier: earlier.current };
    earlier.current = [...earlier.current, { dataBank, banknorek }];
    navigation.navigate('menuBankOtp', { jenis: 'tambah_ubah', ...change, expiredTime: codeEnds() });
  });

  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title={data ? 'Ubah Akun' : 'Tambah Akun'} backButton menuButton />
      <FormScroll contentContainerStyle={styles.form}>
        <Select label="Nama Bank" value={dataBank.name} placeholder="Silakan Pilih Bank" onPress={() => setPicker('bank')} />
        <Field title="Cabang Bank" value={bankcabang} onChangeText={setCabang} />
        <Field title="Nomor Rekening" numberOnly inputMode="numeric" value={banknorek} onChangeText={setNorek} />
        {data && <Field title="Nama Pemilik Rekening" readOnly value={data.bankpemilik ?? ''} />}
        <Select label="Akun" value={akun.aknama} placeholder="Silakan Pilih Akun" onPress={() => setPicker('akun')} />
        <Button kind="go" text="Simpan" busy={sending} onPress={() => void sendOtp()} />
      </FormScroll>
      <SearchWindow
        visible={picker === 'bank'}
        title="Nama Bank"
        placeholder="Cari Nama Bank"
        query={qBankAllBank}
        variables={(pencarian) => ({ pencarian })}
        rows={({ bankAllBank }) => rowsIn(bankAllBank)}
        nameOf={({ name }) => name ?? ''}
        onPick={({ code, name }) => {
          setBank({ code: code ?? '', name: name ?? '' });
          close();
        }}
        onClose={close}
      />
      <SearchWindow
        visible={picker === 'akun'}
        title="Akun"
        placeholder="Cari Nama/Kode Akun"
        query={qLoadAkun}
        variables={(cari) => ({ appid: session?.appid, cari })}
        rows={({ loadAkun }) => rowsIn(loadAkun)}
        nameOf={({ aknama }) => aknama ?? ''}
        onPick={({ akid, aknama }) => {
          setAkun({ akid: akid ?? 0, aknama: aknama ?? '' });
          close();
        }}
        onClose={close}
      />
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: look.margin },
});

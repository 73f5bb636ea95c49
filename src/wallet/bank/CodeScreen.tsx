import { useApolloClient } from '@apollo/client/react';
import { useRef, useState } from 'react';
import { Text, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { maybeSaved } from '#/core/hooks/useCreate';
import { rowsThere } from '#/core/lists/rowsThere';
import type { ScreenProps } from '#/core/navigation/types';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import { readSession } from '#/core/session/session';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { CodeForm } from '#/core/ui/form/CodeForm';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { font, fullPage } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { isWrongCode } from '#/wallet/codes';
import { setDataBank } from '#/wallet/wallet';

import { type Change, isMade, madeBefore, reasonOf, requestFailed } from './change';
import { mBankDefault, mBankDelete, mBankInsert, mBankReqOtp, mBankUpdate, qBankLoad } from './documents';

const text =
  'Untuk melanjutkan proses simpan/ubah/hapus bank kami perlu memastikan bahwa memang anda yang melakukannya. Silakan masukkan kode OTP yang telah kami kirimkan ke email anda di bawah ini';
const again = 'Melakukan kesalahan sebanyak 5x akan membuat anda harus mengulang langkah dari awal.';
const tooOften = 'Anda sudah salah sebanyak 5x, silakan mengulangi langkah dari awal.';
/** Only who has none adds one: the list came from a busy server, or another phone was faster. */
const hasOne = 'Anda sudah memiliki akun bank. Silakan ubah akun tersebut.';

/** Takes the e-mailed code and makes the change that it was asked for. */
export const CodeScreen = ({ navigation, route }: ScreenProps<Change>) => {
  const client = useApolloClient();
  const dispatch = useAppDispatch();
  const chosen = useAppSelector((state) => state.dompi.dataBank);
  const { warn, alerts } = useAlerts();
  const [kode, setKode] = useState('');
  const tryCount = useRef(0);
  /** A change was sent whose answer never came. */
  const doubtful = useRef(false);

  const send = async (change: Change, user_id: number, appid: string) => {
    const { jenis, dataBank, banknorek, bankcabang, akid } = change;
    let { bankid } = change;
    // one that is added may come from an earlier code screen
    if (doubtful.current || !bankid) {
      const variables = { user_id, appid, limit: 100, offset: 0 };
      const looked = rowsThere(client, { query: qBankLoad, variables }, ({ bankload }) => bankload);
      const accounts = await looked.catch((error: Error) => error);
      if (accounts instanceof Error) return { kind: 'failed' as const, error: accounts };
      bankid ??= madeBefore(change, accounts)?.bankid ?? undefined;
      if (isMade({ ...change, bankid }, accounts)) return { kind: 'done' as const, data: undefined };
      if (!bankid && accounts.length) return 'has one';
    }
    if (jenis === 'hapus') return answerOf(client.mutate({ mutation: mBankDelete, variables: { bankid, kode } }), 'bankdelete');
    if (jenis === 'set_default') {
      const answer = await answerOf(client.mutate({ mutation: mBankDefault, variables: { user_id, bankid, kode } }), 'bankDefault');
      // any status but 0 is a success, if it isn't about the code
      const isDone = answer.kind === 'refused' && Number(answer.status) !== 0 && !isWrongCode(answer);
      return isDone ? { kind: 'done' as const, data: answer.data } : answer;
    }
    const account = { user_id, bankkode: dataBank?.code, banknama: dataBank?.name, banknorek, bankcabang, akid };
    if (bankid) return answerOf(client.mutate({ mutation: mBankUpdate, variables: { ...account, bankid, kode } }), 'bankupdateV3');
    return answerOf(client.mutate({ mutation: mBankInsert, variables: { ...account, kode } }), 'bankinsertV3');
  };

  const tell = (change: Change, answer: Exclude<Answer<unknown>, { kind: 'done' }>) => {
    if (answer.kind === 'failed') {
      const sentence = change.jenis === 'set_default' ? 'Telah terjadi kesalahan, silakan coba lagi beberapa saat.' : requestFailed;
      return warn(`${sentence} ${maybeSaved}`);
    }
    if (!isWrongCode(answer)) return warn(reasonOf(answer));
    tryCount.current += 1;
    if (tryCount.current < 5) return warn(`Kode OTP tidak valid. ${again}`);
    warn(`Kode OTP tidak valid. ${tooOften}`, { after: () => navigation.goBack() });
  };

  const [verifikasi, sending] = useAction(async (change: Change) => {
    if (!kode) return warn('Harap masukkan kode OTP!');
    if (Date.now() >= change.expiredTime)
      return warn('Kode OTP sudah expired, silakan generate ulang kode OTP.', { after: () => navigation.goBack() });
    const { uid, appid } = await readSession('uid', 'appid');
    const answer = await send(change, Number(uid), appid);
    if (answer === 'has one') return warn(hasOne, { after: () => navigation.popTo('menuBankIndex') });
    doubtful.current ||= answer.kind === 'failed';
    // a payout must not go to what the account was before
    const isChosen = chosen && chosen.bankid === change.bankid && change.jenis !== 'set_default';
    if (isChosen && answer.kind !== 'refused') dispatch(setDataBank(false));
    if (answer.kind !== 'done') return tell(change, answer);
    navigation.popTo('menuBankIndex');
  });

  const [resendOtp, resending] = useAction(async () => {
    const { uid, appid } = await readSession('uid', 'appid');
    const variables = { a: appid, user_id: Number(uid), validateBank: false };
    const answer = await answerOf(client.mutate({ mutation: mBankReqOtp, variables }), 'bankReqOtp');
    if (answer.kind === 'refused') warn('Telah terjadi kesalahan saat request OTP');
    if (answer.kind === 'failed') warn(requestFailed);
  });

  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Verifikasi OTP" backButton />
      <CodeForm
        text={text}
        caption="Masukkan OTP"
        value={kode}
        onChangeText={(typed) => setKode(typed.toUpperCase())}
        onSubmit={() => route.params && void verifikasi(route.params)}
      >
        <Text style={font.body}>Tidak menerima OTP?</Text>
        <Button kind="quiet" place="row" text="Kirim Ulang OTP" onPress={() => void resendOtp()} />
      </CodeForm>
      <ProgressDialog visible={sending || resending} message="Loading ..." />
      {alerts}
    </View>
  );
};

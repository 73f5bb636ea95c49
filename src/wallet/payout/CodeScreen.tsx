import { useApolloClient } from '@apollo/client/react';
import { useRef, useState } from 'react';
import { View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { getSekarang } from '#/core/format/dates';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { readSession } from '#/core/session/session';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { CodeForm } from '#/core/ui/form/CodeForm';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackHide, snackWarning } from '#/core/ui/toast';
import { balancesChanged } from '#/wallet/balances';
import { isWrongCode } from '#/wallet/codes';
import { setUnanswered } from '#/wallet/wallet';

import { mPenarikanCreate } from './documents';
import { earlierPayouts, type Payout, payoutUnderWay } from './payout';

const text =
  'Kami telah berhasil mengirimkan kode verifikasi ke email Anda. Silakan memasukkan kode tersebut di kolom dibawah ini untuk melanjutkan proses penarikan Dompi.';
const failed = 'Telah terjadi kesalahan. Silakan coba lagi.';
const tooOften = 'Anda telah salah memasukkan Kode Verifikasi sebanyak 5 kali. Silakan melakukan penarikan Ulang. Terima Kasih';

/** Takes the e-mailed code and has the money paid out, once. */
export const CodeScreen = ({ navigation, route }: ScreenProps<{ data: Payout }>) => {
  const data = route.params?.data;
  const client = useApolloClient();
  const dispatch = useAppDispatch();
  const { warn, alerts } = useAlerts();
  const [kode, setKode] = useState('');
  const wrong = useRef(0);
  const unanswered = useAppSelector((state) => state.dompi.unanswered);

  const toHistory = () => navigation.reset({ index: 0, routes: [{ name: 'menuDompiRiwayat' }] });
  const finish = (tgl_penarikan: string) => {
    dispatch(setUnanswered(undefined));
    void balancesChanged(client, dispatch);
    const receipt = { name: 'menuDompiRincian', params: { data: { ...data, tgl_penarikan } } } as const;
    navigation.reset({ index: 1, routes: [{ name: 'menuDompiRiwayat' }, receipt] });
  };

  const [verifikasi, sending] = useAction(async ({ bank, jumlahTarik, jumlahMasuk }: Payout) => {
    // what the last try said would stand over the receipt of this one
    snackHide();
    if (!kode) return warn('Harap isi Kode Verifikasi', { title: 'Kode Verifikasi Kosong' });
    if (kode.length < 6) return warn('Kode Verifikasi harus min. 6 karakter', { title: 'Kode Verifikasi Tidak Valid' });
    if (wrong.current >= 5) return systemAlert('Penarikan Gagal', tooOften, [{ text: 'OK', onPress: toHistory }]);
    const earlier = await earlierPayouts(client, unanswered);
    if (!earlier) return snackWarning(failed);
    if (!earlier.mayBegin) {
      dispatch(setUnanswered(undefined));
      void balancesChanged(client, dispatch);
      return warn(payoutUnderWay, { after: toHistory });
    }

    const { uid, appid } = await readSession('uid', 'appid');
    const tgl_penarikan = getSekarang();
    const { bankpemilik, banknorek, banknama, bankkode } = bank;
    const account = { bankpemilik, banknorek, banknama, bankkode };
    const compressParams = JSON.stringify({ jumlahTarik, jumlahMasuk, ...account, tgl_penarikan, userid: Number(uid), a: appid, kode });
    const request = client.mutate({ mutation: mPenarikanCreate, variables: { compressParams } });
    const answer = await answerOf(request, 'penarikanDompiCreate');
    if (answer.kind === 'done') return finish(tgl_penarikan);
    if (answer.kind === 'failed') {
      dispatch(setUnanswered(earlier.numbers));
      void balancesChanged(client, dispatch);
      return snackWarning(`${failed} ${maybeSaved}`);
    }
    // a refusal says nothing about an earlier one
    if (!isWrongCode(answer)) return snackWarning('Telah terjadi kesalahan saat request OTP');
    wrong.current += 1;
    warn('Kode Verifikasi yang Anda masukkan salah!', { title: 'Kode Verifikasi Salah' });
  });

  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Konfirmasi Penarikan" backButton />
      <CodeForm
        text={text}
        caption="Masukkan Kode Verifikasi"
        value={kode}
        onChangeText={setKode}
        onSubmit={() => data && void verifikasi(data)}
      />
      <ProgressDialog visible={sending} message="Loading ..." />
      {alerts}
    </View>
  );
};

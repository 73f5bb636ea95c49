import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useState } from 'react';
import { Text, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { readNumber } from '#/core/format/numbers';
import { pbfStatus } from '#/core/format/orderStatus';
import { useAction } from '#/core/hooks/useAction';
import { useIsOpen } from '#/core/hooks/useIsOpen';
import type { ScreenProps } from '#/core/navigation/types';
import type { Numeric } from '#/core/server/answer';
import { joinUrl, postForm } from '#/core/server/post';
import { BASE_API_KELVO } from '#/core/stage/config';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { CodeForm } from '#/core/ui/form/CodeForm';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { font, fullPage } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { wentWrong } from '#/core/ui/toast';

import { readOrder } from './order/useOrder';

export type VerificationParams = {
  popid: Numeric;
  appid: string;
  /** The order may have gone on. */
  changed?: () => void;
};

const text =
  'Verifikasi OTP digunakan untuk memvalidasi pesanan Anda agar bisa diproses. OTP Akan dikirim hanya kepada Apoteker Penanggung Jawab.';

const unconfirmed = [pbfStatus.codeAsked, pbfStatus.refused, pbfStatus.cancelled];

/** Takes the code with which the pharmacist confirms an order. */
export const TransVerifOTPPbf = ({ navigation, route: { params } }: ScreenProps<VerificationParams>) => {
  const { warn, alerts } = useAlerts();
  const isOpen = useIsOpen();
  const client = useApolloClient();
  const [otpInput, setOtp] = useState('');
  const ask = (path: string, fields: object = {}) =>
    postForm(joinUrl(BASE_API_KELVO(), `kelvo-pbf-pesan-obat/${path}`), { a: params?.appid, popid: params?.popid, ...fields });

  const close = (said: string) => {
    systemAlert('', said);
    navigation.goBack();
  };
  /** Without a yes it may have gone on all the same, or by somebody else: the order knows. */
  const endIfConfirmed = async (): Promise<boolean> => {
    params?.changed?.();
    const status = params && readNumber((await readOrder(client, params.appid, params.popid))?.popstatus);
    if (!isOpen()) return true;
    if (!status || unconfirmed.includes(status)) return false;
    close('Pesanan sudah diverifikasi.');
    return true;
  };

  // one at a time: only the latest code counts
  const [requestOtp, requesting] = useAction(async () => {
    const answer = await ask('request-otp-kelvo');
    if (answer.kind === 'done' || (await endIfConfirmed())) return;
    systemAlert('', (answer.kind === 'refused' && answer.message) || 'Gagal melakukan request otp!');
  });
  const open = useEffectEvent(() => params && void requestOtp());
  useEffect(() => void open(), []);

  const [submit, submitting] = useAction(async () => {
    if (!otpInput) return warn('Harap masukkan kode OTP!');
    const answer = await ask('submit-verifikasi-otp', { otp: otpInput });
    if (answer.kind === 'done') {
      params?.changed?.();
      return isOpen() && close('Berhasil melakukan verifikasi OTP');
    }
    if (await endIfConfirmed()) return;
    warn((answer.kind === 'refused' && answer.message) || wentWrong);
  });

  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Verifikasi OTP" backButton disableNotif light />
      <CodeForm text={text} caption="Masukkan OTP" value={otpInput} onChangeText={setOtp} onSubmit={() => void submit()}>
        <Text style={font.body}>Tidak menerima OTP?</Text>
        <Button kind="quiet" place="row" text="Kirim Ulang OTP" busy={requesting} onPress={() => void requestOtp()} />
      </CodeForm>
      <ProgressDialog visible={submitting} message="Loading..." />
      {alerts}
    </View>
  );
};

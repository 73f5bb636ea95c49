import { useEffect, useEffectEvent, useState } from 'react';
import { Text, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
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

export type VerificationParams = {
  popid: Numeric;
  appid: string;
  /** The order may have gone on. */
  changed?: () => void;
};

const text =
  'Verifikasi OTP digunakan untuk memvalidasi pesanan Anda agar bisa diproses. OTP Akan dikirim hanya kepada Apoteker Penanggung Jawab.';

/** Takes the code with which the pharmacist confirms an order. */
export const TransVerifOTPPbf = ({ navigation, route: { params } }: ScreenProps<VerificationParams>) => {
  const { warn, alerts } = useAlerts();
  const isOpen = useIsOpen();
  const [otpInput, setOtp] = useState('');
  const ask = (path: string, fields: object = {}) =>
    postForm(joinUrl(BASE_API_KELVO(), `kelvo-pbf-pesan-obat/${path}`), { a: params?.appid, popid: params?.popid, ...fields });

  // one at a time: only the latest code counts
  const [requestOtp, requesting] = useAction(async () => {
    const answer = await ask('request-otp-kelvo');
    if (answer.kind === 'done') return;
    params?.changed?.();
    if (isOpen()) systemAlert('', (answer.kind === 'refused' && answer.message) || 'Gagal melakukan request otp!');
  });
  const open = useEffectEvent(() => params && void requestOtp());
  useEffect(() => void open(), []);

  const [submit, submitting] = useAction(async () => {
    if (!otpInput) return warn('Harap masukkan kode OTP!');
    const answer = await ask('submit-verifikasi-otp', { otp: otpInput });
    // whatever the answer: it may have gone on all the same, or by somebody else
    params?.changed?.();
    if (!isOpen()) return;
    if (answer.kind === 'done') {
      systemAlert('', 'Berhasil melakukan verifikasi OTP');
      return navigation.goBack();
    }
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

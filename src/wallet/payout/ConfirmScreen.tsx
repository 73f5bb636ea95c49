import { useApolloClient } from '@apollo/client/react';
import { StyleSheet, Text, View } from 'react-native';

import { wordWrap } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { readSession } from '#/core/session/session';
import { themeobject } from '#/core/stage/theme';
import { Button } from '#/core/ui/Button';
import { Empty } from '#/core/ui/Empty';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackHide, snackWarning } from '#/core/ui/toast';
import { shownAccount } from '#/wallet/accountNumber';

import { mPenarikanReqOtp } from './documents';
import { Line, type Payout, rupiah } from './payout';

/** The payout as it will be; going on has a code e-mailed to the user. */
export const ConfirmScreen = ({ navigation, route }: ScreenProps<{ data: Payout }>) => {
  const data = route.params?.data;
  const client = useApolloClient();
  const [konfirmasi, asking] = useAction(async (payout: Payout) => {
    snackHide();
    const { uid, appid } = await readSession('uid', 'appid');
    const variables = { a: appid, userid: Number(uid) };
    const answer = await answerOf(client.mutate({ mutation: mPenarikanReqOtp, variables }), 'penarikanDompiReqOtp');
    if (answer.kind === 'done') return navigation.navigate('menuDompiVerif', { data: payout });
    snackWarning(answer.kind === 'refused' ? 'Telah terjadi kesalahan saat request OTP' : 'Telah terjadi kesalahan. Silakan coba lagi.');
  });
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Konfirmasi Penarikan" backButton notifOrderChatVisible={false} />
      {data ? (
        <>
          <FormScroll contentContainerStyle={styles.form}>
            <Text style={font.small}>Tarik saldo dari Dompi ke</Text>
            <Text style={[font.strong, styles.bank]}>{wordWrap(shownAccount(data.bank))}</Text>
            <Line name="Total penarikan saldo" amount={rupiah(data.jumlahTarik)} />
            <Line name="Biaya Penarikan" amount={rupiah(data.biayaPenarikan)} />
            <Line name="Nominal yang masuk ke rekening anda" amount={rupiah(data.jumlahMasuk)} large colour={themeobject.accent} />
          </FormScroll>
          <View style={styles.foot}>
            <Button kind="go" place="foot" text="Konfirmasi" onPress={() => void konfirmasi(data)} />
          </View>
        </>
      ) : (
        <Empty />
      )}
      <ProgressDialog visible={asking} message="Loading ..." />
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, gap: 4, padding: look.margin },
  bank: { marginBottom: 12 },
  foot: { ...column, padding: look.margin },
});

import { useApolloClient, useQuery } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import { Image, type ImageSourcePropType, ScrollView, StyleSheet, Text, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { toCurrency } from '#/core/format/money';
import { empty } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import { waitFor } from '#/core/server/graphClient';
import { joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { Field } from '#/core/ui/form/Field';
import { ToggleRow } from '#/core/ui/form/Toggle';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { column, font, fullPage, look } from '#/core/ui/look';
import { OpeningProgress, ProgressDialog } from '#/core/ui/Progress';
import { snackError, snackSuccess, snackWarning } from '#/core/ui/toast';
import { askOrder, awaitsPayment } from '#/trainer/detail/order';
import { Facts } from '#/trainer/Facts';
import { orderState } from '#/trainer/status';
import { balancesChanged, loadFollower } from '#/wallet/balances';
import coin from '#img/gemrul.png';
import logo from '#img/ravikaico.jpg';

import { mOrddompi, mOrdtikro, mVerifPassword, qMinPembayaran } from './documents';
import { calculateTotal } from './split';

export type Bill = { ordno: string; total_biaya: number; uid_tujuan: number; utglreg: string };
type Method = 'tikro-dompi' | 'tikro' | 'dompi' | 'qris';
const none: Bill = { ordno: '', total_biaya: 0, uid_tujuan: 0, utglreg: '' };

function isNoted({ kind }: Answer<unknown>, balance: string): boolean {
  const failure = `Terjadi Kesalahan saat update ${balance}`;
  if (kind !== 'done') snackError(kind === 'refused' ? `${failure} (status 0)` : `[E0] ${failure}`);
  return kind === 'done';
}

/** Pays a trainer's visit: from the coins and the wallet, what is left by QRIS. */
export const PaymentScreen = ({ navigation, route }: ScreenProps<Bill>) => {
  const bill = route.params ?? none;
  const { ordno, total_biaya } = bill;
  const client = useApolloClient();
  const dispatch = useAppDispatch();
  const { saldo, tikro } = useAppSelector((state) => state.dompi);
  const [tikroOn, setTikroOn] = useState(false);
  const [dompiOn, setDompiOn] = useState(false);
  const least = useQuery(qMinPembayaran, { fetchPolicy: 'no-cache', context: waitFor(20_000) });

  // a code that was paid meanwhile has taken its share
  useEffect(() => void loadFollower(client, dispatch), [client, dispatch]);
  useEffect(() => {
    if (least.error) systemAlert('Terjadi Kesalahan', 'Terjadi kesalahan saat get min pembayaran');
  }, [least.error]);

  const balances = { tikro: tikro ?? 0, dompi: saldo ?? 0 };
  const split = calculateTotal(total_biaya, balances, { tikroOn, dompiOn });
  const { tagihan, tikroTerpakai, dompiTerpakai, tikroUsed, dompiUsed } = split;
  /** Asked before a balance is used. */
  const password = useDialog<{ method: Method; agreed: typeof split }>();
  const idle = dompiOn && !dompiUsed && tagihan <= 0;
  useEffect(() => {
    if (!idle) return;
    setDompiOn(false);
    snackWarning('Anda sudah membayar penuh dengan Tikro!');
  }, [idle]);

  const toDetail = () => navigation.popTo('menuLapOrderDetailTrainer', { ordno, ordstatus: orderState.unpaid });
  /** What each balance is to pay stands on the order before anything is paid; also what an earlier try has left there. */
  const recordAmounts = async ({ dompiTerpakai, tikroTerpakai }: typeof split): Promise<boolean> => {
    const order = await askOrder(client, ordno);
    if (order.kind !== 'done') {
      snackWarning('[C0] Gagal melakukan pembayaran');
      return false;
    }
    // an earlier try whose answer got lost, or another phone, has begun: the detail shows it
    if (!awaitsPayment(order.data.data)) {
      toDetail();
      return false;
    }
    const wallet = client.mutate({ mutation: mOrddompi, variables: { ordno, orddompi: dompiTerpakai } });
    if (!isNoted(await answerOf(wallet, 'updateOrddompi'), 'dompi')) return false;
    const coins = client.mutate({ mutation: mOrdtikro, variables: { ordno, ordtikro: tikroTerpakai } });
    return isNoted(await answerOf(coins, 'updateOrdtikro'), 'tikro');
  };
  const konfirmasiPembayaran = ({ tagihan }: typeof split) =>
    navigation.navigate('menuKonfirmasiPembayaranTrainer', { ...bill, metode: 'qris', total_biaya: tagihan });

  const payFromBalances = async (method: Method) => {
    const answer = await postForm(joinUrl(branch.serverUrl, `mob-payment-pela/checkout-${method}`), { ordno });
    // what has become of a lost answer stands on the order
    const order = answer.kind === 'failed' ? await askOrder(client, ordno) : undefined;
    const ordstatus = order?.kind === 'done' ? order.data.data?.ordstatus : undefined;
    if (answer.kind === 'done' || ordstatus === orderState.booked) snackSuccess('Berhasil melakukan pembayaran');
    else if (answer.kind === 'refused') snackWarning(answer.message || '[S0] Gagal melakukan pembayaran');
    else snackWarning(`[C0] Gagal melakukan pembayaran${ordstatus === orderState.unpaid ? '' : `. ${maybeSaved}`}`);
    void balancesChanged(client, dispatch);
    toDetail();
  };

  const [qris, preparing] = useAction(async () => {
    const minimum = least.data?.eWalletMinPembayaran?.qris ?? 0;
    if (tagihan < minimum) return systemAlert('Peringatan', `Minimal pembayaran QRIS harus ${minimum}`);
    if (tikroOn || dompiOn) return password.show({ method: 'qris', agreed: split });
    if (await recordAmounts(split)) konfirmasiPembayaran(split);
  });
  const bayar = () => {
    if (!tikroUsed && !dompiUsed) return snackWarning('[MHD0] Telah terjadi kesalahan!');
    password.show({ method: tikroUsed && dompiUsed ? 'tikro-dompi' : tikroUsed ? 'tikro' : 'dompi', agreed: split });
  };
  /** After the right password. */
  const [goOn, paying] = useAction(async ({ method, agreed }: { method: Method; agreed: typeof split }) => {
    // other phones spend from them, too
    const known = await loadFollower(client, dispatch);
    if (!known) return snackWarning('[C0] Gagal melakukan pembayaran');
    const now = calculateTotal(total_biaya, { tikro: known.tikro ?? 0, dompi: known.saldo ?? 0 }, { tikroOn, dompiOn });
    if (agreed.tikroTerpakai !== now.tikroTerpakai || agreed.dompiTerpakai !== now.dompiTerpakai)
      return snackWarning('Saldo Anda berubah. Periksa kembali tagihan Anda.');
    if (!(await recordAmounts(agreed))) return;
    if (method === 'qris') konfirmasiPembayaran(agreed);
    else await payFromBalances(method);
  });

  return (
    <View collapsable={false} style={fullPage} pointerEvents={least.loading ? 'none' : 'auto'}>
      <HeaderCustom navigation={navigation} title="Pembayaran" backButton notifOrderChatVisible={false} light />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <View style={styles.card}>
          <Facts
            rows={{
              'Saldo Tikro Terpakai': tikroOn ? `- ${toCurrency(tikroTerpakai)}` : undefined,
              'Sisa Saldo Tikro': tikroOn ? toCurrency(balances.tikro - tikroTerpakai) : undefined,
              'Saldo Dompi Terpakai': dompiOn ? `- ${toCurrency(dompiTerpakai)}` : undefined,
              'Sisa Saldo Dompi': dompiOn ? toCurrency(balances.dompi - dompiTerpakai) : undefined,
            }}
          />
          <View style={styles.bill}>
            <Text style={font.strong}>Total Tagihan</Text>
            <Text style={font.total}>{toCurrency(Math.max(0, tagihan))}</Text>
          </View>
        </View>
        <Balance picture={coin} name="Tikro" amount={tikro} value={tikroOn} onValueChange={setTikroOn} />
        <Balance picture={logo} name="Dompi" amount={saldo} value={dompiOn} onValueChange={setDompiOn} />
        {tagihan > 0 && (
          <ListRow
            name="QRIS"
            before={<Icon name="qrcode" size={26} style={styles.icon} />}
            style={styles.qris}
            onPress={() => void qris()}
          >
            <Icon name="chevron-right" size={16} />
          </ListRow>
        )}
      </ScrollView>
      {(tikroOn || dompiOn) && tagihan === 0 && (
        <View style={styles.foot}>
          <Button kind="go" place="foot" text="Bayar" onPress={bayar} />
        </View>
      )}
      <Popup phase={password.phase} label="Verifikasi" onBack={() => password.close()}>
        <PasswordCard onRight={() => password.close(() => password.content && void goOn(password.content))} />
      </Popup>
      <ProgressDialog visible={preparing || paying} version={2} />
      <OpeningProgress visible={least.loading} version={2} />
    </View>
  );
};

type BalanceProps = {
  picture: ImageSourcePropType;
  name: string;
  amount: number | undefined;
  value: boolean;
  onValueChange: (on: boolean) => void;
};

const Balance = ({ picture, name, amount, ...toggle }: BalanceProps) => (
  <View style={styles.balance}>
    <Image source={picture} style={styles.picture} />
    <View style={styles.toggle}>
      <ToggleRow
        text={`Gunakan Saldo ${name}`}
        hint={`Saldo ${name} ${amount === undefined ? '-' : toCurrency(amount)}`}
        disabled={!amount}
        {...toggle}
      />
    </View>
  </View>
);

/** A balance is only used by who knows the password. */
const PasswordCard = ({ onRight }: { onRight: () => void }) => {
  const client = useApolloClient();
  const [inputPassword, setPassword] = useState('');
  const [errorVerifMessage, setError] = useState('');
  const [passwordMatch, asking] = useAction(async () => {
    const { uid } = await readSession('uid');
    const request = client.mutate({ mutation: mVerifPassword, variables: { uid: Number(uid), password: inputPassword } });
    const answer = await answerOf(request, 'verifPassword');
    if (answer.kind === 'done') return onRight();
    const isWrong = answer.kind === 'refused' && String(answer.status) === '0';
    setError(isWrong ? 'Password Salah, harap coba lagi' : 'Terjadi kesalahan saat verif password');
  });
  return (
    <DialogCard
      title="Verifikasi"
      message="Inputkan password anda untuk menggunakan saldo Dompi"
      buttons={[{ text: 'OK', kind: 'go', busy: asking, disabled: empty(inputPassword), onPress: () => void passwordMatch() }]}
    >
      <View style={styles.password}>
        <Field
          title="Password"
          placeholder="****"
          type="password"
          autoFocus
          autoComplete="current-password"
          error={errorVerifMessage}
          value={inputPassword}
          onChangeText={setPassword}
          onSubmitEditing={() => !empty(inputPassword) && void passwordMatch()}
        />
      </View>
    </DialogCard>
  );
};

const styles = StyleSheet.create({
  content: { ...column, gap: 12, padding: look.margin },
  card: { padding: look.margin, borderRadius: look.cardRadius, backgroundColor: look.soft },
  bill: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  balance: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: 1, borderBottomColor: look.line },
  picture: { width: 36, height: 36, borderRadius: look.round },
  toggle: { flex: 1 },
  // in line with the balances
  qris: { paddingLeft: 0 },
  icon: { width: 36, textAlign: 'center' },
  foot: { ...column, padding: look.margin },
  password: { marginTop: 16 },
});

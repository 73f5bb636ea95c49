import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import type { ScreenProps } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { Field } from '#/core/ui/form/Field';
import { column, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackWarning } from '#/core/ui/toast';
import { HourStepper } from '#/trainer/HourStepper';
import { orderState } from '#/trainer/status';

import { awaitsPayment, type Order } from './order';
import { useOrderActions } from './useOrderActions';

type Props = Pick<ScreenProps, 'navigation'> & {
  order: Order;
  /** The server's time, in milliseconds. */
  now: number;
  reload: () => void;
};

/** What the outlet can do with the order as it stands. */
export const OrderActions = ({ order, now, navigation, reload }: Props) => {
  const { ordstatus, ordtanggal_selesai } = order;
  const { cancel, finish, answerCancel, extend, busy } = useOrderActions(order, navigation, reload);
  const reason = useDialog<undefined>();
  const hours = useDialog<undefined>();
  const [text, setText] = useState('');
  const [count, setCount] = useState(2);

  const ended = Boolean(ordtanggal_selesai) && new Date(ordtanggal_selesai!.replace(' ', 'T')).getTime() <= now;
  const askFinish = () =>
    systemAlert('Ravika', 'Apakah anda yakin?', [{ text: 'Tidak' }, { text: 'OK', onPress: () => void finish(text) }]);
  const askAnswer = (accept: boolean) =>
    systemAlert('Konfirmasi', `Apakah Anda yakin untuk ${accept ? 'menerima' : 'menolak'} pembatalan ini ?`, [
      { text: 'BATAL' },
      { text: 'IYA', onPress: () => void answerCancel(accept) },
    ]);
  const send = () => {
    if (text.trim().length < 2) return snackWarning('Alasan tidak boleh kosong!');
    reason.close(() => void cancel(text));
  };
  const askExtend = () =>
    systemAlert(
      'Peringatan',
      'Apakah Anda yakin untuk menambah waktu pesanan?\n Jika menambah maka pesanan saat ini akan otomatis terselesaikan.',
      [{ text: 'Tidak' }, { text: 'Ya', onPress: () => hours.close(() => void extend(count)) }],
    );
  const { total_biaya } = order;
  const pay = () => {
    const { ordno, uid_tujuan, utglreg } = order;
    navigation.navigate('menuPembayaranTrainer', {
      ordno,
      total_biaya: total_biaya!,
      uid_tujuan: uid_tujuan ?? 0,
      utglreg: utglreg ?? '',
    });
  };

  return (
    <View style={styles.foot}>
      {ordstatus === orderState.endAsked && <Button kind="go" text="Terima Selesai" onPress={askFinish} />}
      {ordstatus === orderState.booked && <Button kind="danger" text="Batalkan Order" onPress={() => reason.show(undefined)} />}
      {awaitsPayment(order) && <Button kind="go" text="Pembayaran" disabled={total_biaya === null} onPress={pay} />}
      {ordstatus === orderState.booked && ended && <Button text="Tambah Jam" icon="plus" onPress={() => hours.show(undefined)} />}
      {ordstatus === orderState.cancelAskedByTrainer && (
        <>
          <Button text="Terima Pengajuan Pembatalan" onPress={() => askAnswer(true)} />
          <Button kind="danger" text="Tolak Pengajuan Pembatalan" onPress={() => askAnswer(false)} />
        </>
      )}
      <Popup phase={reason.phase} label="Alasan anda" onBack={() => reason.close()}>
        <DialogCard title="Alasan anda" onClose={() => reason.close()} buttons={[{ text: 'Kirim', kind: 'go', onPress: send }]}>
          <Field title="Alasan" placeholder=". . ." multiline maxLength={254} value={text} onChangeText={setText} />
        </DialogCard>
      </Popup>
      <Popup phase={hours.phase} label="Tambah Jam" onBack={() => hours.close()}>
        <DialogCard
          title="Tambah Jam"
          onClose={() => hours.close()}
          buttons={[
            { text: 'Batal', onPress: () => hours.close() },
            { text: 'Tambah', kind: 'go', onPress: askExtend },
          ]}
        >
          <HourStepper count={count} onChange={setCount} />
        </DialogCard>
      </Popup>
      <ProgressDialog visible={busy} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({ foot: { ...column, gap: 8, padding: look.margin } });

import { useApolloClient } from '@apollo/client/react';

import { advice } from '#/core/format/text';
import type { ScreenProps } from '#/core/navigation/types';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import { readSession } from '#/core/session/session';
import { snackSuccess, snackWarning } from '#/core/ui/toast';
import { useAction } from '#/core/ui/useAction';
import { mAccBatal, mApproveSelesai, mExtendOrder, mRejectBatal, mRequestPembatalan, qOrderDetail } from '#/trainer/documents';
import { notifyTrainer, orderNotice, sender } from '#/trainer/notify';
import { createPair, setStatus, trainerData } from '#/trainer/records';

import { keyOf, type Order } from './order';

const lost = `Gagal mengambil data! ${advice}`;

/** What the outlet does with an order: the back office first, then the two records, then the trainer's phone. One at a time. */
export function useOrderActions(order: Order, navigation: ScreenProps['navigation'], reload: () => void) {
  const client = useApolloClient();
  const { ordno, uid_tujuan, uid_asal, uponsel } = order;
  const key = keyOf(order);
  const subject = (ordalasan: string) => ({ uid_tujuan, ordno, user_id: uid_asal, ordalasan });

  /** Says what went wrong; the order is asked for again, since it may have changed all the same. */
  const isDone = (answer: Answer<unknown>, failed = `MMM008 - ${lost}`): boolean => {
    if (answer.kind === 'done') return true;
    snackWarning(answer.kind === 'refused' && answer.message ? answer.message : failed);
    reload();
    return false;
  };
  const told = (title: string, text: string) =>
    void notifyTrainer({ to: uponsel ?? '', title, text, data: { navigate: 'TerimaOrder', dataOrder: order } });
  /** The back office has changed the order: a record that can't be written now is written later. */
  const record = (status: string) => setStatus(key, status).catch(() => snackWarning(`MMM008 - ${lost}`));

  const [cancel, cancelling] = useAction(async (reason: string) => {
    const request = client.mutate({ mutation: mRequestPembatalan, variables: subject(reason) });
    if (!isDone(await answerOf(request, 'traRequestPembatalan'))) return;
    await record('8');
    told('Pengajuan Pembatalan', `${await sender()} mengajukan pembatalan untuk order ${ordno}.`);
    navigation.popTo('menuLapOrderTrainer', { ordstatus: 1 });
  });

  const [finish, finishing] = useAction(async (reason: string) => {
    const request = client.mutate({ mutation: mApproveSelesai, variables: subject(reason) });
    if (!isDone(await answerOf(request, 'traApproveSelesai'))) return;
    await record('3');
    told('Order Selesai', `Order ${ordno} sudah selesai. Saldo Dompi Anda akan secara otomatis bertambah.`);
    navigation.popTo('menuLapOrderTrainer', { ordstatus: 3 });
  });

  const [answerCancel, answering] = useAction(async (accept: boolean) => {
    const answer = accept
      ? await answerOf(client.mutate({ mutation: mAccBatal, variables: { ordno } }), 'updateOrderAccBatal')
      : await answerOf(client.mutate({ mutation: mRejectBatal, variables: { ordno } }), 'updateOrderRejectBatal');
    if (!isDone(answer, answer.kind === 'failed' ? `MMM007 - ${lost}` : `MMM006 - ${lost}.`)) return;
    await setStatus(key, accept ? 4 : 1).catch(() => undefined);
    reload();
    snackSuccess(`Berhasil ${accept ? 'menerima' : 'menolak'} pengajuan pembatalan pesanan.`);
  });

  const [extend, extending] = useAction(async (hours: number) => {
    // an earlier try whose answer got lost has ended this order
    const now = await answerOf(
      client.query({ query: qOrderDetail, variables: { ordno }, fetchPolicy: 'no-cache' }),
      'lapOrderDetailTrainer',
    );
    if (now.kind !== 'done') return snackWarning('[PG0] Terjadi Kesalahan saat extend order!');
    if (now.data.data?.ordstatus !== 1) return reload();
    const { uid } = await readSession('uid');
    const variables = { user_id: Number(uid), ordid: Number(order.ordid), durasi: String(hours) };
    const answer = await answerOf(client.mutate({ mutation: mExtendOrder, variables }), 'extendOrder');
    if (answer.kind === 'failed') return snackWarning('[PG0] Terjadi Kesalahan saat extend order!');
    if (answer.kind === 'refused') return snackWarning('Terjadi kesalahan saat extend Order');
    const { ordid, ordno: newNo, ordnama_asal, idponsel } = answer.data;
    const next = { ...key, uid, ordno: newNo ?? '' };
    const place = { ordlat_asal: order.ordlat_asal, ordlong_asal: order.ordlong_asal };
    try {
      const trainer = await trainerData(next);
      const forTrainer = { ...place, ordlat_tujuan: order.ordlat_asal, ordlong_tujuan: order.ordlong_asal };
      await createPair(next, { ...forTrainer, ordid, ordnama_asal, uponsel_asal: idponsel }, {});
      const text = `Ada Extend order ${newNo} dari ${await sender()}.`;
      const sent = await notifyTrainer({ to: trainer?.uponsel ?? uponsel ?? '', title: 'Extend Order', text, ...orderNotice });
      if (sent.kind === 'failed') throw sent.error;
    } catch (error) {
      snackWarning((error as Error).message);
      snackWarning('Terjadi Kesalahan saat extend order (fire)');
    }
    navigation.replace('menuLapOrderDetailTrainer', { ordno: next.ordno, ordstatus: '0' });
  });

  return { cancel, finish, answerCancel, extend, busy: cancelling || finishing || answering || extending };
}

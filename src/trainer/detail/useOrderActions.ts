import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';

import { advice } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import { onSessionChanged, readSession } from '#/core/session/session';
import { snackSuccess, snackWarning } from '#/core/ui/toast';
import { notifyTrainer, orderNotice, sender } from '#/trainer/notify';
import { watchOrder } from '#/trainer/orderWatch';
import { createPair, outletStatus, setStatus, trainerData } from '#/trainer/records';

import { mAccBatal, mApproveSelesai, mExtendOrder, mRejectBatal, mRequestPembatalan } from './documents';
import { askOrder, keyOf, type Order, waitingOrders } from './order';

const lost = `Gagal mengambil data! ${advice}`;

type Extension = { ordid: number | null; ordno: string | null; ordnama_asal?: string | null; idponsel?: string | null };

/** By order number, what the back office may have done though nobody could tell: the rest follows once the order shows it. */
const doubtful = new Map<string, { ordstatus: number; follow: () => Promise<void> }>();
onSessionChanged(() => doubtful.clear());

/** What the outlet does with an order: the back office first, then the two records, then the trainer's phone. One at a time. */
export function useOrderActions(order: Order, navigation: ScreenProps['navigation'], reload: () => void) {
  const client = useApolloClient();
  const { ordno, uid_tujuan, uid_asal, uponsel } = order;
  const key = keyOf(order);
  const subject = (ordalasan: string) => ({ uid_tujuan, ordno, user_id: uid_asal, ordalasan });

  useEffect(() => {
    const step = doubtful.get(ordno);
    if (step?.ordstatus !== order.ordstatus) return;
    doubtful.delete(ordno);
    void step?.follow();
  }, [ordno, order.ordstatus]);

  /** Lets the records and the trainer follow once the order has become what it should, also after a lost answer. Else says what went wrong. */
  const isDone = async (
    answer: Answer<unknown>,
    ordstatus: number,
    follow: () => Promise<void>,
    failed = `MMM008 - ${lost}`,
  ): Promise<boolean> => {
    doubtful.delete(ordno);
    const now = answer.kind === 'done' ? undefined : await askOrder(client, ordno);
    if (answer.kind === 'done' || (now?.kind === 'done' && now.data.data?.ordstatus === ordstatus)) {
      await follow();
      return true;
    }
    if (now?.kind !== 'done') doubtful.set(ordno, { ordstatus, follow });
    snackWarning(answer.kind === 'refused' && answer.message ? answer.message : failed);
    reload();
    return false;
  };
  const tellTrainer = (title: string, text: string) =>
    void notifyTrainer({ to: uponsel ?? '', title, text, data: { navigate: 'TerimaOrder', dataOrder: order } });
  /** The back office has changed the order: a record that can't be written now is written later. */
  const record = (status: string) => setStatus(key, status).catch(() => snackWarning(`MMM008 - ${lost}`));

  const [cancel, cancelling] = useAction(async (reason: string) => {
    const request = client.mutate({ mutation: mRequestPembatalan, variables: subject(reason) });
    const follow = async () => {
      await record('8');
      tellTrainer('Pengajuan Pembatalan', `${await sender()} mengajukan pembatalan untuk order ${ordno}.`);
    };
    if (await isDone(await answerOf(request, 'traRequestPembatalan'), 8, follow)) navigation.popTo('menuLapOrderTrainer', { ordstatus: 1 });
  });

  const [finish, finishing] = useAction(async (reason: string) => {
    const request = client.mutate({ mutation: mApproveSelesai, variables: subject(reason) });
    const follow = async () => {
      await record('3');
      tellTrainer('Order Selesai', `Order ${ordno} sudah selesai. Saldo Dompi Anda akan secara otomatis bertambah.`);
    };
    if (await isDone(await answerOf(request, 'traApproveSelesai'), 3, follow)) navigation.popTo('menuLapOrderTrainer', { ordstatus: 3 });
  });

  const [answerCancel, answering] = useAction(async (accept: boolean) => {
    const answer = accept
      ? await answerOf(client.mutate({ mutation: mAccBatal, variables: { ordno } }), 'updateOrderAccBatal')
      : await answerOf(client.mutate({ mutation: mRejectBatal, variables: { ordno } }), 'updateOrderRejectBatal');
    const ordstatus = accept ? 4 : 1;
    const follow = () => setStatus(key, ordstatus).catch(() => undefined);
    if (!(await isDone(answer, ordstatus, follow, answer.kind === 'failed' ? `MMM007 - ${lost}` : `MMM006 - ${lost}.`))) return;
    reload();
    snackSuccess(`Berhasil ${accept ? 'menerima' : 'menolak'} pengajuan pembatalan pesanan.`);
  });

  /** An extension whose answer got lost: the back office has it, and no record tells the trainer. */
  const findExtension = async (ordidextend: number | null | undefined): Promise<Extension | undefined> => {
    const list = await waitingOrders(client);
    const found = list.kind === 'done' ? list.data.data?.find((one) => one?.ordid === ordidextend) : undefined;
    if (!found?.ordno) return undefined;
    const told = await outletStatus({ ...key, ordno: found.ordno }).catch(() => 'unknown');
    return told === null ? found : undefined;
  };

  /** The extension as the back office has it; nothing, after a message, when there is none, or nobody can tell. */
  const askForHours = async (hours: number): Promise<Extension | undefined> => {
    const { uid } = await readSession('uid');
    let now = await askOrder(client, ordno);
    if (now.kind === 'done' && now.data.data?.ordstatus === 1) {
      const variables = { user_id: Number(uid), ordid: Number(order.ordid), durasi: String(hours) };
      const answer = await answerOf(client.mutate({ mutation: mExtendOrder, variables }), 'extendOrder');
      if (answer.kind === 'refused') return void snackWarning('Terjadi kesalahan saat extend Order');
      if (answer.kind === 'done') return answer.data;
      now = await askOrder(client, ordno);
    }
    if (now.kind !== 'done' || now.data.data?.ordstatus === 1)
      return void snackWarning(`[PG0] Terjadi Kesalahan saat extend order! ${maybeSaved}`);
    const found = await findExtension(now.data.data?.ordidextend);
    if (!found) reload();
    return found;
  };
  /** Without hours it goes on with an extension that the trainer may not have heard of. */
  const [extend, extending] = useAction(async (hours?: number) => {
    const made = hours ? await askForHours(hours) : await findExtension(order.ordidextend);
    if (!made) {
      if (!hours && String(await outletStatus(key).catch(() => '3')) !== '3') void record('3');
      return;
    }
    const { uid, deviceid } = await readSession('uid', 'deviceid');
    const { ordid, ordno: newNo } = made;
    const next = { ...key, uid, ordno: newNo ?? '' };
    const place = { ordlat_asal: order.ordlat_asal, ordlong_asal: order.ordlong_asal };
    try {
      const trainer = await trainerData(next).catch(() => null);
      const forTrainer = { ...place, ordlat_tujuan: order.ordlat_asal, ordlong_tujuan: order.ordlong_asal };
      await createPair(
        next,
        { ...forTrainer, ordid, ordnama_asal: made.ordnama_asal ?? order.ordnama_asal, uponsel_asal: made.idponsel ?? deviceid },
        {},
      );
      const text = `Ada Extend order ${newNo} dari ${await sender()}.`;
      const sent = await notifyTrainer({ to: trainer?.uponsel ?? uponsel ?? '', title: 'Extend Order', text, ...orderNotice });
      if (sent.kind === 'failed') throw sent.error;
    } catch {
      snackWarning('Terjadi Kesalahan saat extend order (fire)');
    }
    // the order that was extended has ended
    void record('3');
    watchOrder(client, next);
    navigation.replace('menuLapOrderDetailTrainer', { ordno: next.ordno, ordstatus: '0' });
  });
  // the app may have closed before the trainer was told, or nobody could say what had become of it
  const isExtended = order.ordstatus === 3 && Boolean(order.ordidextend);
  useEffect(() => {
    if (isExtended) void extend();
  }, [isExtended, extend]);

  return { cancel, finish, answerCancel, extend, busy: cancelling || finishing || answering || extending };
}

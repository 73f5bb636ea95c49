import { useApolloClient } from '@apollo/client/react';

import { useAction } from '#/core/hooks/useAction';
import { maybeSaved } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import { readSession } from '#/core/session/session';
import { snackSuccess, snackWarning } from '#/core/ui/toast';
import { catchUp, follow, handOver, lost } from '#/trainer/changes';
import { forgetOrder, keepOrder } from '#/trainer/kept';
import { takeUp, watchOrder } from '#/trainer/orderWatch';
import type { OrderKey } from '#/trainer/records';
import { orderState } from '#/trainer/status';

import { mAccBatal, mApproveSelesai, mExtendOrder, mRejectBatal, mRequestPembatalan } from './documents';
import { askOrder, keyOf, type Order } from './order';

/**
 * What the outlet does with an order: the back office first, then the two records, then the trainer's phone. One at a time. Should the
 * app close, or nobody be able to tell what has become of it, the phone lets them follow later.
 */
export function useOrderActions(order: Order, navigation: ScreenProps['navigation'], reload: () => void) {
  const client = useApolloClient();
  const { ordno, uid_tujuan, uid_asal } = order;
  const key = keyOf(order);
  const subject = (ordalasan: string) => ({ uid_tujuan, ordno, user_id: uid_asal, ordalasan });

  /** Whether the order has become what it should, also after a lost answer. Else says what went wrong. */
  const bring = async (
    ordstatus: number,
    ask: () => Promise<Answer<unknown>>,
    failed = (_: Answer<unknown>['kind']) => `MMM008 - ${lost}`,
  ): Promise<boolean> => {
    const changed = { ...key, changed: { at: Date.now(), to: ordstatus } };
    await keepOrder(changed);
    const answer = await ask();
    const now = answer.kind === 'done' ? undefined : await askOrder(client, ordno);
    if (answer.kind === 'done' || (now?.kind === 'done' && now.data.data?.ordstatus === ordstatus)) {
      try {
        await follow(order, ordstatus);
        await forgetOrder(changed);
      } catch {
        snackWarning(`MMM008 - ${lost}`);
        void takeUp(client, changed);
      }
      return true;
    }
    void takeUp(client, changed);
    snackWarning(answer.kind === 'refused' && answer.message ? answer.message : failed(answer.kind));
    reload();
    return false;
  };

  const [cancel, cancelling] = useAction(async (reason: string) => {
    const ask = () => answerOf(client.mutate({ mutation: mRequestPembatalan, variables: subject(reason) }), 'traRequestPembatalan');
    if (await bring(orderState.cancelAskedByOutlet, ask)) navigation.popTo('menuLapOrderTrainer', { ordstatus: orderState.booked });
  });

  const [finish, finishing] = useAction(async (reason: string) => {
    const ask = () => answerOf(client.mutate({ mutation: mApproveSelesai, variables: subject(reason) }), 'traApproveSelesai');
    if (await bring(orderState.finished, ask)) navigation.popTo('menuLapOrderTrainer', { ordstatus: orderState.finished });
  });

  const [answerCancel, answering] = useAction(async (accept: boolean) => {
    const ask = () =>
      accept
        ? answerOf(client.mutate({ mutation: mAccBatal, variables: { ordno } }), 'updateOrderAccBatal')
        : answerOf(client.mutate({ mutation: mRejectBatal, variables: { ordno } }), 'updateOrderRejectBatal');
    const failed = (kind: Answer<unknown>['kind']) => (kind === 'failed' ? `MMM007 - ${lost}` : `MMM006 - ${lost}.`);
    if (!(await bring(accept ? orderState.cancelled : orderState.booked, ask, failed))) return;
    reload();
    snackSuccess(`Berhasil ${accept ? 'menerima' : 'menolak'} pengajuan pembatalan pesanan.`);
  });

  const [extend, extending] = useAction(async (hours: number) => {
    const { uid } = await readSession('uid');
    const change = { at: Date.now(), to: orderState.finished };
    const changed = { ...key, changed: change };
    await keepOrder(changed);
    const now = await askOrder(client, ordno);
    let next: OrderKey | undefined;
    let failed = `[PG0] Terjadi Kesalahan saat extend order! ${maybeSaved}`;
    if (now.kind === 'done' && now.data.data?.ordstatus === orderState.booked) {
      const variables = { user_id: Number(uid), ordid: Number(order.ordid), durasi: String(hours) };
      const answer = await answerOf(client.mutate({ mutation: mExtendOrder, variables }), 'extendOrder');
      if (answer.kind === 'done') next = await handOver(order, answer.data).catch(() => undefined);
      if (answer.kind === 'refused') failed = 'Terjadi kesalahan saat extend Order';
    }
    next ??= (await catchUp(client, key, change).catch(() => undefined))?.next;
    if (!next) {
      void takeUp(client, changed);
      snackWarning(failed);
      return reload();
    }
    await forgetOrder(changed);
    watchOrder(client, next);
    navigation.replace('menuLapOrderDetailTrainer', { ordno: next.ordno, ordstatus: orderState.unanswered });
  });

  return { cancel, finish, answerCancel, extend, busy: cancelling || finishing || answering || extending };
}

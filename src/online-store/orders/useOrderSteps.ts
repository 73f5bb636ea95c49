import { useApolloClient } from '@apollo/client/react';

import { getSekarang, jamMntDtk } from '#/core/format/dates';
import { orderStatus } from '#/core/format/orderStatus';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import { joinUrl, postForm } from '#/core/server/post';
import { branch } from '#/core/stage/branch';
import { wentWrong } from '#/core/ui/toast';
import { type OrderRead, useSteps } from '#/online-store/useSteps';

import {
  mAjukanPembatalan,
  mKomplainSelesai,
  mPembatalanTerima,
  mPembatalanTolak,
  mSedangDiantar,
  mSiapDiambil,
  mSiapDiantar,
  mSudahDiambil,
  mTerimaOrder,
  mTolakOrder,
  type Order,
} from './documents';
import type { OrderSession } from './useOrder';

/** What the server is asked for, each step in the words that it knows; `mn_kode` is the menu that they are taken from. */
export function useOrderSteps(order: Order, { appid, reg, uid }: OrderSession, read: OrderRead, mn_kode = '54.6') {
  const { pjnofaktur, pjstatus } = order;
  const client = useApolloClient();
  const { take, progress } = useSteps(read, order);
  const answered = { done: 'Berhasil', tells: [0, 2], refused: `${wentWrong} (status E0)`, failed: `${wentWrong} (status C0)` };
  const named = { a: appid, id: pjnofaktur ?? '', reg, uid };
  const input = { ...named, device: 'kora' };
  const variables = { pjnofaktur, appid, reg, uid, device: 'mobile', mn_kode };
  const moves: Record<number, () => Promise<Answer<{ message: string | null }>>> = {
    [orderStatus.acceptedDelivery]: () => answerOf(client.mutate({ mutation: mSiapDiantar, variables }), 'siapDiantarV2'),
    [orderStatus.acceptedPickup]: () => answerOf(client.mutate({ mutation: mSiapDiambil, variables }), 'siapDiambilV2'),
    [orderStatus.readyForPickup]: () => answerOf(client.mutate({ mutation: mSudahDiambil, variables }), 'sudahDiambilV2'),
    [orderStatus.readyForDelivery]: () => answerOf(client.mutate({ mutation: mSedangDiantar, variables }), 'updateSedangDiantarV2'),
  };
  return {
    progress,
    /** To the next status; what it is depends on this one. */
    goOn: async () => {
      const move = moves[Number(pjstatus)];
      return move ? take(move, { refused: `${wentWrong} (status != 1)` }) : false;
    },
    accept: () =>
      take(
        () =>
          answerOf(
            client.mutate({ mutation: mTerimaOrder, variables: { ...named, uid: parseInt(uid, 10), time: jamMntDtk(new Date()) } }),
            'lapTransTerimaOrder',
          ),
        { refused: `${wentWrong} (status 0)`, failed: `${wentWrong} 111` },
      ),
    reject: (alasan: string) =>
      take(
        () => answerOf(client.mutate({ mutation: mTolakOrder, variables: { ...named, alasan, t: getSekarang() } }), 'lapTransTolakOrder'),
        {
          refused: `${wentWrong} (status != 1)`,
        },
      ),
    askToCancel: (alasan: string) =>
      take(
        () => answerOf(client.mutate({ mutation: mAjukanPembatalan, variables: { input: { ...input, alasan } } }), 'ajukanPembatalanObat'),
        answered,
      ),
    answerCancelling: (yes: boolean) =>
      take(
        () =>
          yes
            ? answerOf(client.mutate({ mutation: mPembatalanTerima, variables: { input } }), 'pembatalanObatTerima')
            : answerOf(client.mutate({ mutation: mPembatalanTolak, variables: { input } }), 'pembatalanObatTolak'),
        answered,
      ),
    cancelAtPlatform: (alasan: string) =>
      take(
        () =>
          postForm(joinUrl(branch.serverUrl, 'appenjualan-mobile/cancel-order-v4'), {
            appid,
            pjnofaktur,
            reg,
            uid,
            alasan,
            device: 'kora',
            tanggal: getSekarang(),
          }),
        {
          done: 'Permintaan Pembatalan Berhasil.',
          tells: [0, 2],
          refused: 'Permintaan Pembatalan Gagal!',
          failed: `${wentWrong} (status SC0)`,
        },
      ),
    closeComplaint: () =>
      take(() =>
        answerOf(
          client.mutate({
            mutation: mKomplainSelesai,
            variables: { appid, pjnofaktur, tgl_acc: getSekarang(), uid: parseInt(uid, 10) },
          }),
          'komplainSelesai',
        ),
      ),
  };
}

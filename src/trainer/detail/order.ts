import type { ApolloClient } from '@apollo/client';

import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import type { DataOf } from '#/core/server/graphql';
import { readSession } from '#/core/session/session';
import { qLapOrder } from '#/trainer/documents';
import type { OrderKey } from '#/trainer/records';
import { orderState } from '#/trainer/status';

import { qOrderDetail } from './documents';

type Answered = DataOf<typeof qOrderDetail>;
/** An order as the back office has it, with its number. */
export type Order = Answered & { ordno: string };

/** The order as the back office has it now; without `data`, or refused, when there is none. */
export const askOrder = (client: ApolloClient, ordno: string) =>
  answerOf(client.query({ query: qOrderDetail, variables: { ordno }, fetchPolicy: 'no-cache' }), 'lapOrderDetailTrainer');

/** The user's orders that stand so, or all with -1: by default those that no trainer has answered yet. The phone's clock may be wrong: of any day. */
export async function ownOrders(client: ApolloClient, ordstatus = orderState.unanswered) {
  const { uid } = await readSession('uid');
  const variables = { uid: Number(uid), ordstatus, offset: 0, limit: 50, tanggalawal: '2000-01-01', tanggalakhir: '2999-12-31' };
  return answerOf(client.query({ query: qLapOrder, variables, fetchPolicy: 'no-cache' }), 'lapOrderTrainer');
}

/**
 * An order whose fate isn't known: nothing when there is none, or it no longer stands in one of these ways. Fails when nobody can tell, as
 * a refusal doesn't.
 */
export async function findOrder(
  client: ApolloClient,
  ordno: string,
  standing = [orderState.unanswered, orderState.unpaid],
): Promise<Answer<Answered | undefined>> {
  const asked = await askOrder(client, ordno);
  if (asked.kind === 'done' && asked.data.data) return { kind: 'done', data: asked.data.data };
  for (const ordstatus of standing) {
    const list = await ownOrders(client, ordstatus);
    if (list.kind !== 'done' || list.data.data?.some((one) => one?.ordno === ordno))
      return { kind: 'failed', error: new Error(`the back office does not tell of ${ordno}`) };
  }
  return { kind: 'done', data: undefined };
}

/** A payment may begin: nothing has been paid, and no QRIS code waits to be. */
export const awaitsPayment = (order?: Pick<Answered, 'ordstatus' | 'ordqrstring'> | null): boolean =>
  order?.ordstatus === orderState.unpaid && !order.ordqrstring;

export const keyOf = ({ uid_asal, uid_tujuan, utglreg, ordno }: Order): OrderKey => ({
  uid: String(uid_asal),
  trainerUid: String(uid_tujuan),
  utglreg: utglreg ?? '',
  ordno,
});

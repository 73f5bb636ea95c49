import type { ApolloClient } from '@apollo/client';

import { answerOf } from '#/core/server/graphAnswer';
import type { DataOf } from '#/core/server/graphql';
import { readSession } from '#/core/session/session';
import { qLapOrder } from '#/trainer/documents';
import type { OrderKey } from '#/trainer/records';

import { qOrderDetail } from './documents';

type Answered = DataOf<typeof qOrderDetail>;
/** An order as the back office has it, with its number. */
export type Order = Answered & { ordno: string };

/** The order as the back office has it now; without `data`, or refused, when there is none. */
export const askOrder = (client: ApolloClient, ordno: string) =>
  answerOf(client.query({ query: qOrderDetail, variables: { ordno }, fetchPolicy: 'no-cache' }), 'lapOrderDetailTrainer');

/** The user's orders that no trainer has answered yet. The phone's clock may be wrong: of any day. */
export async function waitingOrders(client: ApolloClient) {
  const { uid } = await readSession('uid');
  const variables = { uid: Number(uid), ordstatus: 0, offset: 0, limit: 50, tanggalawal: '2000-01-01', tanggalakhir: '2999-12-31' };
  return answerOf(client.query({ query: qLapOrder, variables, fetchPolicy: 'no-cache' }), 'lapOrderTrainer');
}

/** A payment may begin: nothing has been paid, and no QRIS code waits to be. */
export const awaitsPayment = (order?: Pick<Answered, 'ordstatus' | 'ordqrstring'> | null): boolean =>
  order?.ordstatus === 5 && !order.ordqrstring;

export const keyOf = ({ uid_asal, uid_tujuan, utglreg, ordno }: Order): OrderKey => ({
  uid: String(uid_asal),
  trainerUid: String(uid_tujuan),
  utglreg: utglreg ?? '',
  ordno,
});

import type { ResultOf } from '#/core/server/graphql';
import type { qOrderDetail } from '#/trainer/documents';
import type { OrderKey } from '#/trainer/records';

type Answered = NonNullable<NonNullable<ResultOf<typeof qOrderDetail>['lapOrderDetailTrainer']>['data']>;
/** An order as the back office has it, with its number. */
export type Order = Answered & { ordno: string };

export const keyOf = ({ uid_asal, uid_tujuan, utglreg, ordno }: Order): OrderKey => ({
  uid: String(uid_asal),
  trainerUid: String(uid_tujuan),
  utglreg: utglreg ?? '',
  ordno,
});

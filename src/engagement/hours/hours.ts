import type { ApolloClient } from '@apollo/client';

import type { Slot } from '#/core/schedule/slots';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import type { ResultOf } from '#/core/server/graphql';

import { qJadwal } from './documents';

type Row = NonNullable<NonNullable<NonNullable<ResultOf<typeof qJadwal>['jadOprLoad']>['data']>[number]>;

export type HoursSlot = Slot & { joid: number; on: boolean };

export const toSlot = ({ joid, johari, jojamawal, jojamakhir, jo24jam, jostatus }: Row): HoursSlot => ({
  joid: joid ?? 0,
  day: johari ?? 0,
  // the server may add seconds
  from: jojamawal?.slice(0, 5) ?? '',
  to: jojamakhir?.slice(0, 5) ?? '',
  allDay: jo24jam === 1,
  on: jostatus === 1,
});

/** All of them: a week has only so many. */
export const everySlot = (appid: string) => ({ appid, limit: 1000, offset: 0 });

const sameTime = (a: Slot, b: Slot) => a.day === b.day && a.allDay === b.allDay && (a.allDay || (a.from === b.from && a.to === b.to));

/** Whether the outlet has such a slot already. */
export async function hasSlot(client: ApolloClient, appid: string, wanted: Slot): Promise<Answer<boolean>> {
  const answer = await answerOf(
    client.query({ query: qJadwal, variables: everySlot(appid), fetchPolicy: 'no-cache' }),
    'jadOprLoad',
    'any',
  );
  if (answer.kind !== 'done') return answer as Answer<never>;
  return { kind: 'done', data: (answer.data.data ?? []).some((row) => row && sameTime(toSlot(row), wanted)) };
}

import type { ApolloClient } from '@apollo/client';

import { rowsThere } from '#/core/lists/rowsThere';
import type { Slot } from '#/core/schedule/slots';
import type { RowOf } from '#/core/server/graphql';

import { qJadwal } from './documents';

type Row = RowOf<typeof qJadwal>;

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

export const sameTime = (a: Slot, b: Slot) =>
  a.day === b.day && a.allDay === b.allDay && (a.allDay || (a.from === b.from && a.to === b.to));

/** The outlet's latest slot that is like one of these, and isn't one of the others. */
export async function findSlot(
  client: ApolloClient,
  appid: string,
  wanted: Slot[],
  others: HoursSlot[] = [],
): Promise<HoursSlot | undefined> {
  const rows = await rowsThere(client, { query: qJadwal, variables: everySlot(appid) }, ({ jadOprLoad }) => jadOprLoad);
  const slots = rows.flatMap((row) => (row ? toSlot(row) : []));
  return slots.findLast(({ joid, ...slot }) => !others.some((one) => one.joid === joid) && wanted.some((one) => sameTime(one, slot)));
}

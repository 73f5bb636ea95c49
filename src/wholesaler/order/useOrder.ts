import type { ApolloClient } from '@apollo/client';
import { useMemo } from 'react';

import { useOrderAnswer } from '#/core/orders/useOrderAnswer';
import type { Numeric } from '#/core/server/answer';
import { waitFor } from '#/core/server/graphClient';
import { graphql, type ResultOf } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { recordIn } from '#/wholesaler/answers';

import type { OrderedItem, PbfOrder } from './totals';

const qDetailPesanan = graphql(`
  query ($input: String) {
    LapPbfDetailPesananObat(input: $input) {
      status
      data
    }
  }
`);

export type OrderRecord = PbfOrder & {
  /** The parcel that brings it. */
  pjnoresi?: string | null;
  kurir?: string | null;
  /** What was sent back after a complaint, under the names of either side. */
  popnoresikomplain?: string | null;
  popkurirkomplain?: string | null;
  pjnoresikomplain?: string | null;
  pjkurirkomplain?: string | null;
};

const hasItems = (record: Partial<OrderRecord> | undefined): record is OrderRecord =>
  Array.isArray(record?.obats) &&
  record.obats.length > 0 &&
  record.obats.every((item: OrderedItem | null) => item && typeof item === 'object');

const askFor = (a: string, id: Numeric) => ({ input: JSON.stringify({ a, id, dummy: 0 }) });

const orderIn = (answer: ResultOf<typeof qDetailPesanan> | undefined): OrderRecord | undefined => {
  const found = answer?.LapPbfDetailPesananObat;
  const record = Number(found?.status) === 1 ? recordIn<OrderRecord>(found) : undefined;
  return hasItems(record) ? record : undefined;
};

/** Reads an order once, for who only wants to know how it stands; nothing if nobody can tell soon. */
export const readOrder = (client: ApolloClient, appid: string, popid: Numeric): Promise<OrderRecord | undefined> =>
  client.query({ query: qDetailPesanan, variables: askFor(appid, popid), context: waitFor(10_000), fetchPolicy: 'no-cache' }).then(
    ({ data }) => orderIn(data),
    () => undefined,
  );

/** One order as the server holds it. What it doesn't know, or can't be read, is no order. */
export function useOrder(popid: Numeric | undefined) {
  const session = useSession('appid', 'uid', 'app_jenis', 'nama_lengkap');
  const asked = session && popid !== undefined && askFor(session.appid, popid);
  const { answer, ...read } = useOrderAnswer(qDetailPesanan, asked || undefined);
  const order = useMemo(() => orderIn(answer), [answer]);
  return { ...read, session, order };
}

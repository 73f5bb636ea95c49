import { useMemo } from 'react';

import { useOrderAnswer } from '#/core/orders/useOrderAnswer';
import type { Numeric } from '#/core/server/answer';
import { graphql } from '#/core/server/graphql';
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

/** One order as the server holds it. What it doesn't know, or can't be read, is no order. */
export function useOrder(popid: Numeric | undefined) {
  const session = useSession('appid', 'uid', 'app_jenis', 'nama_lengkap');
  const asked = session && popid !== undefined && { input: JSON.stringify({ a: session.appid, id: popid, dummy: 0 }) };
  const { answer, ...read } = useOrderAnswer(qDetailPesanan, asked || undefined);
  const found = answer?.LapPbfDetailPesananObat;
  const order = useMemo(() => {
    const record = Number(found?.status) === 1 ? recordIn<OrderRecord>(found) : undefined;
    return hasItems(record) ? record : undefined;
  }, [found]);
  return { ...read, session, order };
}

import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useRef, useState } from 'react';

import type { Id } from '#/core/server/answer';
import { loadFeatures } from '#/core/server/customFeatures';
import { hasFeature } from '#/core/server/featureNames';
import { snackWarning } from '#/core/ui/toast';

import { buildBatchRows, type Counted, type CountRow } from './batchRows';
import type { Found } from './documents';
import { type CountKind, kinds } from './kinds';
import { loadBatches, type Who } from './save';

/** An item's batches while they are being counted; `sent` are the counts that were sent without an answer. */
export type Table = Counted & { sent?: CountRow[] };

type Place = { gudid?: Id; showZero: boolean };

/** The batches of one item at a time. */
export function useBatches(kind: CountKind, who: Who) {
  const client = useApolloClient();
  const startZero = useStartZero(kind);
  const [table, setTable] = useState<Table | 'loading' | 'none' | 'failed'>();
  /** The item that was asked for last: what comes for another one is dropped. */
  const asked = useRef<Found>(undefined);
  /** The rows as they came, before anything was typed. */
  const untouched = useRef<CountRow[]>([]);

  /** Gives what came of it; nothing when another item was asked for meanwhile. */
  const getMsh = async (item: Found, { gudid, showZero }: Place) => {
    const mine = { ...item, gudid: gudid ? Number(gudid) : item.gudid };
    asked.current = mine;
    setTable('loading');
    const answer = await loadBatches({ client, kind, who }, mine, showZero);
    if (asked.current !== mine) return undefined;
    const counted = answer.kind === 'done' && buildBatchRows(answer.data, { showZero, startZero });
    const batches = !counted ? 'failed' : counted.datamsh.length ? counted : 'none';
    if (counted) untouched.current = counted.dataGroupobat;
    setTable(batches);
    return batches;
  };
  const forget = () => {
    asked.current = undefined;
    setTable(undefined);
  };
  const edit = useCallback((changes: (row: CountRow) => boolean, change: Partial<CountRow>) => {
    setTable((now) =>
      typeof now === 'object'
        ? { ...now, dataGroupobat: now.dataGroupobat.map((row) => (changes(row) ? { ...row, ...change } : row)) }
        : now,
    );
  }, []);
  /** Whether something was counted, or noted, that isn't saved. */
  const isChanged = () =>
    typeof table === 'object' &&
    table.dataGroupobat.some(({ stoknyata, ket }, at) => {
      const before = untouched.current[at];
      return stoknyata !== before?.stoknyata || ket !== before.ket;
    });
  return { table, setTable, asked, getMsh, forget, edit, isChanged };
}

/** Whether counts start at "0.00". Until that is known they start empty. */
function useStartZero(kind: CountKind): boolean {
  const client = useApolloClient();
  const [startZero, setStartZero] = useState(false);
  useEffect(() => {
    loadFeatures({ client }).then(
      (features) => setStartZero(hasFeature(features, 'countsFromZero')),
      () => kind === kinds.consigned && snackWarning('Terjadi kesalahan saat mengambil data. [SO001]'),
    );
  }, [client, kind]);
  return startZero;
}

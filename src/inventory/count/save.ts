import type { ApolloClient } from '@apollo/client';

import { tglSpasi } from '#/core/format/dates';
import { plainCurrency } from '#/core/format/money';
import { maybeSaved } from '#/core/hooks/useCreate';
import { catatLog } from '#/core/server/activityLog';
import type { Answer } from '#/core/server/answer';
import { EventBusSync } from '#/core/server/eventBus';
import { answerOf } from '#/core/server/graphAnswer';
import type { VariablesOf } from '#/core/server/graphql';
import { inTime } from '#/core/server/inTime';

import { type CountRow, countTotals, haveCome, withCounts } from './batchRows';
import { type Batch, batches, batchesv2, type CheckedBatch, stokUpdatev2 } from './documents';
import { type CountKind, kinds } from './kinds';

export type Who = Record<'appid' | 'reg' | 'uid' | 'kl_id', string>;
type Item = Pick<VariablesOf<typeof batches>['input'], 'obatid' | 'gudid' | 'sodid'>;
type Asking = { client: ApolloClient; kind: CountKind; who: Who };

const present = <R>(rows: readonly (R | null)[] | null | undefined): R[] => (rows ?? []).filter((row) => row !== null);

/** An item's batches in a warehouse. */
export async function loadBatches(
  { client, kind, who }: Asking,
  { obatid, gudid, sodid }: Item,
  showZero: boolean,
): Promise<Answer<Batch[]>> {
  const { appid: affid, reg } = who;
  const input = { affid, obatid, gudid, sodid, obatjenis: kind.obatjenis, notmsh: showZero, reg };
  const answer = await answerOf(
    client.mutate({ mutation: batches, variables: { input }, fetchPolicy: 'no-cache' }),
    'utilitasGroupbatch',
    'any',
  );
  if (answer.kind !== 'done') return answer as Answer<Batch[]>;
  const { status, Items } = answer.data;
  // a busy server doesn't know that there are none
  if (status === 0 && !Items) return { kind: 'failed', error: new Error('the answer has no batches') };
  return { kind: 'done', data: present(Items) };
}

type Outcome =
  | { kind: 'saved' | 'refused' | 'failed'; message: string }
  /** It was sent, and nobody has answered. */
  | { kind: 'unanswered' }
  /** The stock is another one than when the counting began. `arrived`: by the counts that were sent, which have been corrected since. */
  | { kind: 'changed'; arrived?: boolean };

type Said = readonly ({ message: string | null } | null)[] | null;
const refused = (errors?: Said): Outcome => ({ kind: 'refused', message: errors?.[0]?.message || 'Proses gagal' });
const saved = (errors?: Said): Outcome => ({ kind: 'saved', message: errors?.[0]?.message || 'Stok opname sudah tersimpan' });

type Count = {
  /** What is counted, as its batches were asked for. */
  item: Item;
  /** As they were when the counting began. */
  batches: Batch[];
  rows: CountRow[];
  showZero: boolean;
  /** The counts that were sent without an answer. */
  sent?: CountRow[];
};
const equal = (one: number, other: number) => Math.abs(one - other) < 0.005;

/**
 * Has the counts checked, logs them batch by batch, and saves them. The server books the difference to the stock that the phone
 * saw, so that has to be the stock still: sent twice, a difference would be taken off twice.
 */
export async function saveCount(asking: Asking, { item, batches: seen, rows, showZero, sent }: Count): Promise<Outcome> {
  const { client, kind, who } = asking;
  const { obatid, gudid, sodid } = rows[0]!;
  const tenant = { affid: who.appid, reg: who.reg, uid: who.uid };
  const input = { ...tenant, obatid, gudid, sodid, obatjenis: kind.obatjenis, notmsh: showZero, cart: rows };
  // the check knows only the batches that were counted. It comes last: what it says has to hold until they are saved
  const failed: Outcome = { kind: 'failed', message: `Gagal mengambil data Stok obat${sent ? `. ${maybeSaved}` : ''}` };
  const now = await loadBatches(asking, item, showZero);
  if (now.kind !== 'done') return failed;
  const checked = await answerOf(
    client.mutate({ mutation: batchesv2, variables: { input }, fetchPolicy: 'no-cache' }),
    'utilitasGroupbatchv2',
    'any',
  );
  const { status, errors, file_name, Items, ItemsValidasi } = checked.kind === 'done' ? checked.data : {};
  if (status === 0) return refused(errors);
  const limit = present(Items).length;
  const validated = present(ItemsValidasi).slice(0, limit);
  if (!validated.length) return failed;

  const isAsSeen = (batch: CheckedBatch) => {
    const before = seen.find(({ mshid }) => Number(mshid) === Number(batch.mshid));
    return equal(countTotals({ ...batch, ...before }).book, countTotals(batch).book);
  };
  const isSame = validated.every(isAsSeen);
  if (isSame && haveCome(seen, now.data)) return { kind: 'changed' };
  if (!isSame) {
    const isAsSent = (batch: CheckedBatch) => equal(countTotals(batch).book, countTotals(withCounts(batch, sent!)).counted);
    // else something was sold, or another phone has counted: before the shelf was looked at or after it, nobody can tell
    if (!sent || !validated.every(isAsSent)) return { kind: 'changed' };
    if (sent.some(({ stoknyata, ket }, at) => stoknyata !== rows[at]!.stoknyata || ket !== rows[at]!.ket))
      return { kind: 'changed', arrived: true };
    tellOthers(asking, rows);
    return saved();
  }

  let waiting = true;
  for (const batch of validated) {
    const logged = log(batch, asking);
    // on a dead connection each would take a minute
    if (waiting) waiting = (await inTime(logged, 3000).catch(() => ({ status: 0 }))).status !== 0;
  }

  const date = new Date();
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].join(':');
  const count = { ...tenant, filename: file_name ?? '', tgl: tglSpasi(date), time, limit };
  const own = kind === kinds.consigned ? { obatjenis: kind.obatjenis, klid: 0 } : { klid: Number(who.kl_id), cart: rows };
  const answer = await answerOf(
    client.mutate({ mutation: stokUpdatev2, variables: { input: { ...count, ...own } }, fetchPolicy: 'no-cache' }),
    'stokOpnamebatchv2',
    'any',
  );
  if (answer.kind === 'done') tellOthers(asking, rows);
  if (answer.kind !== 'done' || answer.data.gak === null) return { kind: 'unanswered' };
  return Number(answer.data.gak) === 0 ? saved(answer.data.errors) : refused(answer.data.errors);
}

const tellOthers = ({ kind, who: { appid, reg } }: Asking, [row]: CountRow[]) =>
  kind === kinds.consigned && void EventBusSync({ products: [row!.obatid!], appid, reg });

function log(batch: CheckedBatch, { kind, who }: Asking) {
  const { counted, book, text } = countTotals(batch);
  const amount = (total: number) => `${plainCurrency(total, 2)} ${batch.sonama1}`;
  return catatLog({
    keterangan: `Daftar stokopname obat ${batch.obatnama} No. Batch ${batch.mshnobatch} menjadi ${text} dari Ravika Mobile`,
    menu: 'Utilitas Apotek - Stok Opname',
    ip: '',
    url: kind.url,
    a: who.appid,
    uid: who.uid,
    reg: who.reg,
    before: JSON.stringify({ 'stok awal': amount(book) }),
    after: JSON.stringify({ 'stok nyata': amount(counted) }),
  });
}

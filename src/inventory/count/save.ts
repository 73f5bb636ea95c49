import type { ApolloClient } from '@apollo/client';

import { tglSpasi } from '#/core/format/dates';
import { plainCurrency } from '#/core/format/money';
import { catatLog } from '#/core/server/activityLog';
import type { Answer } from '#/core/server/answer';
import { EventBusSync } from '#/core/server/eventBus';
import { answerOf } from '#/core/server/graphAnswer';
import type { ResultOf, VariablesOf } from '#/core/server/graphql';
import { maybeSaved } from '#/core/ui/useCreate';

import { type CountRow, countTotals, type Totals } from './batchRows';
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
  return answer.kind === 'done' ? { kind: 'done', data: present(answer.data.Items) } : (answer as Answer<Batch[]>);
}

/** A count that was sent off without an answer. */
export type Sent = { rows: CountRow[]; totals: Totals[] };

export type Outcome =
  | { kind: 'saved' | 'refused'; message: string }
  | { kind: 'failed'; message: string; sent?: Sent }
  /** Something was sold meanwhile, or the first try got through and the count is another one by now. */
  | { kind: 'changed' };

type Count = { rows: CountRow[]; showZero: boolean; sent?: Sent };

/**
 * Has the counts checked, logs them batch by batch, and saves them. The server books the difference: sent twice, it is taken
 * off twice. So after a lost answer the stock tells whether the first try got through.
 */
export async function saveCount(asking: Asking, { rows, showZero, sent }: Count): Promise<Outcome> {
  const { client, kind, who } = asking;
  const { appid: affid, reg, uid, kl_id } = who;
  const { obatid, gudid, sodid } = rows[0]!;
  const consigned = kind === kinds.consigned;
  const tellOthers = () => consigned && void EventBusSync({ products: [obatid!], appid: affid, reg });

  if (sent) {
    const now = await loadBatches(asking, { obatid, gudid, sodid }, true);
    if (now.kind !== 'done') return { kind: 'failed', message: `Gagal mengambil data Stok obat. ${maybeSaved}`, sent };
    const stands = (at: 'book' | 'counted') =>
      sent.totals.every((batch) => {
        const stock = Number(now.data.find(({ mshid }) => mshid === batch.mshid)?.stok ?? 0);
        return Math.abs(stock - batch[at]) < 0.005;
      });
    if (!stands('book')) {
      const same = sent.rows.every(({ stoknyata }, at) => stoknyata === rows[at]!.stoknyata);
      if (!same || !stands('counted')) return { kind: 'changed' };
      tellOthers();
      return { kind: 'saved', message: 'Stok opname sudah tersimpan' };
    }
  }

  const { obatjenis } = kind;
  const toCheck = { affid, obatid, gudid, sodid, obatjenis, notmsh: showZero, reg, cart: rows, uid };
  const checked = await answerOf(
    client.mutate({ mutation: batchesv2, variables: { input: toCheck }, fetchPolicy: 'no-cache' }),
    'utilitasGroupbatchv2',
    'any',
  );
  const said = (errors?: readonly ({ message: string | null } | null)[] | null) => errors?.[0]?.message || 'Proses gagal';
  if (checked.kind === 'done' && checked.data.status === 0) return { kind: 'refused', message: said(checked.data.errors) };
  const found = checked.kind === 'done' ? present(checked.data.Items) : [];
  if (checked.kind !== 'done' || !found.length) return { kind: 'failed', message: 'Gagal mengambil data Stok obat' };

  const validated = present(checked.data.ItemsValidasi).slice(0, found.length);
  for (const batch of validated) await log(batch, kind, { a: affid, uid, reg });

  const now = new Date();
  const answer = await answerOf(
    client.mutate({
      mutation: stokUpdatev2,
      variables: {
        input: {
          affid,
          reg,
          uid,
          filename: checked.data.file_name ?? '',
          tgl: tglSpasi(now),
          time: [now.getHours(), now.getMinutes(), now.getSeconds()].join(':'),
          limit: found.length,
          ...(consigned ? { obatjenis, klid: 0 } : { klid: Number(kl_id), cart: rows }),
        },
      },
      fetchPolicy: 'no-cache',
    }),
    'stokOpnamebatchv2',
    'any',
  );
  const result: Partial<NonNullable<ResultOf<typeof stokUpdatev2>['stokOpnamebatchv2']>> = answer.kind === 'done' ? answer.data : {};
  if (answer.kind === 'done') tellOthers();
  if (result.gak == null)
    return { kind: 'failed', message: `Proses gagal. ${maybeSaved}`, sent: { rows, totals: validated.map(countTotals) } };
  return { kind: Number(result.gak) === 0 ? 'saved' : 'refused', message: said(result.errors) };
}

function log(batch: CheckedBatch, { url }: CountKind, who: Record<'a' | 'uid' | 'reg', string>) {
  const { counted, book, text } = countTotals(batch);
  const amount = (total: number) => `${plainCurrency(total, 2)} ${batch.sonama1}`;
  return catatLog({
    keterangan: `Daftar stokopname obat ${batch.obatnama} No. Batch ${batch.mshnobatch} menjadi ${text} dari Ravika Mobile`,
    menu: 'Utilitas Apotek - Stok Opname',
    ip: '',
    url,
    ...who,
    before: JSON.stringify({ 'stok awal': amount(book) }),
    after: JSON.stringify({ 'stok nyata': amount(counted) }),
  });
}

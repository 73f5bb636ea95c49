import { tglDDMMMYYYY } from '#/core/format/dates';
import { pembulatan, readAmount, readNumber } from '#/core/format/numbers';
import { empty } from '#/core/format/text';

import type { Batch, CheckedBatch } from './documents';

/** Units of an item, the smallest first. */
const levels = [1, 2, 3, 4] as const;

/** The units that a batch is counted in. */
export const levelsOf = (batch: Batch) => levels.filter((level) => batch[`sodid${level}`]);

/** One batch in one unit, as the server wants it. */
const rowsOf = (batch: Batch, { startZero = false, today = new Date() }: Options) => {
  const { obatid, obatjenis, obatkode, obatnama, gudid, gudnama, lokid, loknama, mshid, mshhpp } = batch;
  const mshnobatch = batch.mshnobatch ?? '-';
  const mshtglexpired = batch.mshnobatch === null ? '1970-01-01' : batch.mshtglexpired;
  return levelsOf(batch).map((level) => {
    const [soid, sodid, sodurut] = [batch[`soid${level}`], batch[`sodid${level}`], batch[`sodurut${level}`]];
    return {
      batchkey: [obatid, mshid, soid, sodid, sodurut, mshnobatch, mshtglexpired].join(' '),
      gudid,
      gudnama,
      jumlah: 0,
      ket: '',
      loknama,
      lokid,
      mshidall: `${mshnobatch} ${sodurut}`,
      mshid,
      mshkonversi: batch[`kon${level}`],
      mshhpp,
      mshnobatch,
      mshtanggal: tglDDMMMYYYY(today),
      mshtglexpired,
      obatid,
      obatjenis,
      obatkode,
      obatnama,
      selisih: 0,
      sodbarcode: batch[`sodbarcode${level}`],
      sodid,
      sodurut,
      soid,
      sonama: batch[`sonama${level}`],
      stok: batch[`stok${level}`],
      stoknyata: startZero ? '0.00' : '',
    };
  });
};
export type CountRow = ReturnType<typeof rowsOf>[number];

type Options = {
  /** Batches without stock count too. */
  showZero?: boolean;
  /** Counts start at "0.00", not empty. */
  startZero?: boolean;
  today?: Date;
};

/** What expires first comes first, what has no expiry last. */
const sortByExpiry = (batches: Batch[]): Batch[] => {
  const expiry = ({ mshtglexpired }: Batch) => mshtglexpired ?? '9';
  return [...batches].sort((one, other) => (expiry(one) < expiry(other) ? -1 : Number(expiry(one) > expiry(other))));
};

const newest = ([first, ...others]: Batch[]): Batch[] =>
  first ? [others.reduce((found, batch) => (Number(batch.mshid) > Number(found.mshid) ? batch : found), first)] : [];

const hasStock = ({ stok }: Batch) => readNumber(stok) !== 0;

/** An item's batches as they are shown, and their rows as they are saved. */
export type Counted = { datamsh: Batch[]; dataGroupobat: CountRow[] };

/**
 * The batches to count, in the order of their expiry, and their rows. Of an item without any stock it is the newest batch; a
 * batch without a unit can't be counted.
 */
export function buildBatchRows(answered: Batch[], options: Options): Counted {
  const countable = answered.filter((batch) => levelsOf(batch).length);
  const stocked = options.showZero ? countable : countable.filter(hasStock);
  const taken = stocked.length ? stocked : newest(countable);
  return { datamsh: sortByExpiry(taken), dataGroupobat: taken.flatMap((batch) => rowsOf(batch, options)) };
}

/** Whether goods lie there now in a batch that wasn't shown: on the shelf they may have been counted with those that were. */
export const haveCome = (shown: Batch[], now: Batch[]) =>
  now.some((batch) => levelsOf(batch).length && hasStock(batch) && !shown.some(({ mshid }) => mshid === batch.mshid));

/**
 * The batches as they are now, with what was counted of those whose stock is still the same; the others are counted again. `sent`: a
 * difference may have been booked already, and sold since, so that only counts without one are kept.
 */
export function keepCounts(before: Counted, now: Counted, sent = false): Counted {
  const stocks = ({ datamsh }: Counted) => new Map(datamsh.map(({ mshid, stok }) => [mshid, stok]));
  const [old, current] = [stocks(before), stocks(now)];
  const rows = before.dataGroupobat;
  const isKept = ({ mshid }: CountRow) => old.get(mshid) === current.get(mshid) && !(sent && !isStock(rows, rows, mshid));
  return takeCounts(before, now, isKept);
}

/** The same once the counts that were `sent` are the stock: what was corrected since stays, unless something has been sold meanwhile. */
export const correctCounts = (before: Counted, now: Counted, sent: CountRow[]): Counted =>
  takeCounts(before, now, ({ mshid }) => isStock(sent, now.dataGroupobat, mshid));

/** What a batch comes to in the smallest unit. */
const totalOf = (rows: CountRow[], mshid: CountRow['mshid'], field: 'stok' | 'stoknyata') =>
  rows.reduce((sum, row) => (row.mshid === mshid ? sum + readAmount(row[field]) * readAmount(row.mshkonversi) : sum), 0);

/** Whether as much was counted of a batch as there is in these rows. */
const isStock = (counted: CountRow[], now: CountRow[], mshid: CountRow['mshid']) =>
  Math.abs(totalOf(counted, mshid, 'stoknyata') - totalOf(now, mshid, 'stok')) < 0.005;

/**
 * Whether two batches look the same. The same goods may be several: some were bought dearer, or came for nothing. On the shelf nobody can
 * tell them apart.
 */
export const isAlike = (one: CountRow, other: CountRow) => one.mshnobatch === other.mshnobatch && one.mshtglexpired === other.mshtglexpired;

/** A batch whose count was typed for another one that looks the same, too: its shelf may have been counted for both. */
export const countedTwice = (rows: CountRow[]) =>
  rows.find((row) => {
    const found = totalOf(rows, row.mshid, 'stoknyata');
    return (
      found > 0 &&
      rows.some((other) => other.mshid !== row.mshid && isAlike(other, row) && totalOf(rows, other.mshid, 'stoknyata') === found)
    );
  });

/** The batches as they are now, with these of the counts, and all notes. Once more goods have come, everything is counted again. */
function takeCounts(before: Counted, now: Counted, isKept: (row: CountRow) => boolean): Counted {
  const rows = new Map(before.dataGroupobat.map((row) => [row.batchkey, row]));
  const more = haveCome(before.datamsh, now.datamsh);
  const counted = (row: CountRow): CountRow => {
    const { stoknyata = '', ket = '' } = rows.get(row.batchkey) ?? {};
    return { ...row, stoknyata: !more && isKept(row) ? stoknyata : '', ket };
  };
  return { ...now, dataGroupobat: now.dataGroupobat.map(counted) };
}

/** A checked batch as it would be with other counts. */
export function withCounts(batch: CheckedBatch, rows: CountRow[]): CheckedBatch {
  const own = rows.filter(({ mshid }) => Number(mshid) === Number(batch.mshid));
  const counts = levels.map((level) => [`stoknyata${level}`, own.find(({ sodid }) => sodid === batch[`sodid${level}`])?.stoknyata ?? '0']);
  return { ...batch, ...(Object.fromEntries(counts) as Partial<CheckedBatch>) };
}

/** A typed count as it stands in its field once that is left: 7 as 7.00; an empty one stays empty. */
export const formatStok = (typed: string): string => typed && pembulatan(typed).toFixed(2);

/** What was found of a batch, and what the system had, in the smallest unit; `text` tells it in every unit: "1 Strip 3 Tablet". */
export function countTotals(batch: CheckedBatch) {
  const used = levels.filter((level) => level === 1 || (!empty(batch[`sonama${level}`]) && batch[`sonama${level}`] !== '-'));
  const total = (field: 'stok' | 'stoknyata') =>
    used.reduce((sum, level) => {
      const size = level === 1 ? 1 : readAmount(batch[`sodhasilkonversi${level}`]);
      return sum + readAmount(batch[`${field}${level}`]) * size;
    }, 0);
  const text = used
    .map((level) => `${batch[`stoknyata${level}`]} ${batch[`sonama${level}`]}`)
    .reverse()
    .join(' ');
  return { counted: total('stoknyata'), book: total('stok'), text };
}

import { buildBatchRows, correctCounts, countTotals, formatStok, keepCounts } from './batchRows';
import type { Batch, CheckedBatch } from './documents';

const batch = (fields: Partial<CheckedBatch>) =>
  ({ obatid: 5, mshid: 1, mshnobatch: 'A', mshtglexpired: '2028-01-01', stok: 10, soid1: 3, sodid1: 50, sodurut1: 1, ...fields }) as Batch;
const today = new Date(2027, 4, 9);

test('a batch without a number is still a row of its own, in each unit that the item has', () => {
  const strip = { soid2: 4, sodid2: 51, sodurut2: 2, sonama2: 'Strip', kon2: 10, stok2: 1 };
  const { dataGroupobat: rows } = buildBatchRows([batch({ mshnobatch: null, ...strip })], { startZero: true, today });
  expect(rows.map(({ batchkey }) => batchkey)).toEqual(['5 1 3 50 1 - 1970-01-01', '5 1 4 51 2 - 1970-01-01']);
  expect(rows[1]).toMatchObject({ mshidall: '- 2', mshtanggal: '09 May 2027', mshkonversi: 10, stok: 1, stoknyata: '0.00' });
});

const late = batch({ mshid: 3, mshtglexpired: '2029-01-01' });
const gone = batch({ mshid: 12, mshtglexpired: '2027-01-01', stok: 0 });
const open = batch({ mshid: 2, mshtglexpired: null });
const unitless = batch({ mshid: 20, sodid1: null });
test.each([
  ['those with stock, the first to expire first', [open, late, batch({}), gone], {}, [1, 3, 2], [2, 3, 1]],
  ['the empty ones too', [late, gone], { showZero: true }, [12, 3], [3, 12]],
  ['the newest, when all are empty', [batch({ mshid: 9, stok: 0 }), gone, batch({ stok: 0 }), unitless], {}, [12], [12]],
  ['none, when none has a unit', [unitless], { showZero: true }, [], []],
])('to be counted are %s', (_, answered, options, shown, sent) => {
  const { datamsh, dataGroupobat } = buildBatchRows(answered, options);
  expect([datamsh, dataGroupobat].map((rows) => rows.map(({ mshid }) => mshid))).toEqual([shown, sent]);
});

test.each([
  ['a stock has changed, only the batch concerned is', [batch({ stok: 9 }), late], ['', '0.00']],
  ['goods have come back to an empty batch, all are', [batch({}), late, { ...gone, stok: 2 }], ['', '', '']],
])('when %s counted again; no note is lost', (_, answered, counts) => {
  const before = buildBatchRows([batch({}), late, gone], { startZero: true });
  for (const row of before.dataGroupobat) row.ket = '2 botol pecah';
  const { dataGroupobat } = keepCounts(before, buildBatchRows(answered, {}));
  expect(dataGroupobat.map(({ stoknyata }) => stoknyata)).toEqual(counts);
  expect(dataGroupobat.slice(0, 2).map(({ ket }) => ket)).toEqual(['2 botol pecah', '2 botol pecah']);
});

test('once a lost count has arrived, a batch that was sold from since is counted again', () => {
  const count = (counts: string[], stok = 10) => {
    const { datamsh, dataGroupobat } = buildBatchRows([batch({ stok1: stok }), { ...late, stok1: 10 }], {});
    return { datamsh, dataGroupobat: dataGroupobat.map((row, at) => ({ ...row, mshkonversi: 1, stoknyata: counts[at]! })) };
  };
  const [sent, corrected, now] = [count(['8.00', '10.00']), count(['8.00', '12.00']), count(['', ''], 7)];
  expect(correctCounts(corrected, now, sent.dataGroupobat).dataGroupobat.map(({ stoknyata }) => stoknyata)).toEqual(['', '12.00']);
});

test('totals are in the smallest unit; a unit without a name is none', () => {
  const counted = { stoknyata1: 3, sonama1: 'Tablet', stoknyata2: 1, sonama2: 'Strip', sodhasilkonversi2: 10, sonama3: '-', stoknyata3: 8 };
  const checked = { ...counted, sodhasilkonversi3: 100, stok1: 5, stok2: 2, stok3: 1 } as CheckedBatch;
  expect(countTotals(checked)).toMatchObject({ counted: 13, book: 25, text: '1 Strip 3 Tablet' });
});

test.each([
  ['7', '7.00'],
  ['2.345', '2.35'],
  ['1.000', '1.00'],
  ['.', '0.00'],
  ['', ''],
])('"%s" becomes "%s" when its field is left', (typed, formed) => expect(formatStok(typed)).toBe(formed));

import { closingData, closingFigures, untouched } from './closing';

const record = {
  shfid: 7,
  shfawal: 200000,
  shfnote: 'Pagi',
  shfuid: null,
  shfuser: 'Rina',
  shfpenjualan: 500000.5,
  shfreturpenjualan: 20000,
  shfpembayaranpiutang: 100000,
};

test.each([
  [
    'the record stands where nothing was typed or told',
    {},
    { shfnote: 'Pagi', shfuid: null, shfuser: 'Rina', hslpenjualan: 500000.5, rtrpenjualan: 20000 },
    780000.5,
  ],
  [
    'what was typed and told goes first',
    { nama: 'Ani ', catatan: 'Lebih', hslpenjualan: 1000, rtrpenjualan: 500 },
    { shfnote: 'Lebih', shfuser: 'Ani', hslpenjualan: 1000 },
    300500,
  ],
  ['a user takes over, and no name goes with it', { diserahkan: 2, nama: 'Ani' }, { shfuid: 2, shfuser: null }, 780000.5],
])('%s', (_, typed, sent, saldoAkhir) => {
  const figures = closingFigures(record, { ...untouched, ...typed, saldokasir: 790000 });
  expect(closingData(figures, 1)).toMatchObject({ ...sent, shfid: 7, saldokasir: 790000, updateuseronly: 1 });
  expect(figures).toMatchObject({ saldoAkhir, selisih: 790000 - saldoAkhir });
});

import { printerBytes } from '#/core/printing/bytes';
import { readStrip, stripText } from '#/core/printing/strip';
import { previewRows } from '#/payment/print/preview';
import { print58 } from '#/payment/print/print58';
import { type PaidTotals, type ReceiptLine, type StoredSale, susunStruk } from '#/payment/print/receipt';

const vitamin: ReceiptLine = {
  pjdnama: 'Vitamin C 500 mg',
  sonama: 'strip',
  pjdjumlah: 2,
  hargajual: 25000,
  pjdtotal: 25000,
  pjdhrgid: '12',
};

const sale = (header: StoredSale['header'], detail: ReceiptLine[] = [vitamin], more: Partial<StoredSale> = {}): StoredSale => ({
  identitas: { kl_nama: 'Apotek Sehat Sentosa', kl_alamat: 'Jl. Merdeka 10, Bandung', kl_tlp: '022-1234567' },
  header: { pjtanggal: '2026-12-20 14:05:09', pjnofaktur: 'PJ2612200001', pjresep: '', ...header },
  detail,
  promo: '',
  setting: null,
  ...more,
});

const datastruk = (stored: StoredSale, cstmbralon = false, paid?: PaidTotals) =>
  susunStruk(stored, { username: 'budi', nama_lengkap: 'Budi Santoso', cstmbralon, paid });

const printed = (stored: StoredSale, cstmbralon = false) =>
  stripText(readStrip(printerBytes(print58(datastruk(stored, cstmbralon)))))
    .split('\n')
    .map((line) => line.trimEnd());

const shown = (stored: StoredSale, cstmbralon = false, paid?: PaidTotals) =>
  previewRows(datastruk(stored, cstmbralon, paid)).map((row) => {
    if (row.kind === 'centred') return row.text;
    if (row.kind === 'rule') return row.double ? '=' : '-';
    return row.kind === 'pair' ? `${row.left}|${row.right}` : `${row.label} : ${row.value}`;
  });

test('a cash sale on 32 columns', () => {
  expect(printed(sale({ pjjenis: 'tunai', pjtunai: 50000 }))).toEqual([
    '      Apotek Sehat Sentosa',
    '    Jl. Merdeka 10, Bandung',
    '          022-1234567',
    '',
    'Tanggal      : 2026-12-20',
    '               14:05:09',
    'No. Faktur   : PJ2612200001',
    'Kasir        : budi (Budi',
    '               Santoso)',
    '================================',
    'Vitamin C 500 mg;strip',
    '2 x 12,500.00            25.000',
    '--------------------------------',
    '1 item',
    'Subtotal              25,000.00',
    'Total                 25,000.00',
    '================================',
    'Terbilang    : Dua Puluh Lima',
    '               Ribu Rupiah',
    'Pembayaran   : Tunai',
    'Jumlah Tunai :        50,000.00',
    'Kembalian    :        25,000.00',
    '',
    '',
    '',
  ]);
});

const mixture: ReceiptLine[] = [
  { pjdnama: 'Puyer Batuk', pjdjumlah: 10, pjdhrgid: 'racikan1', pjdflax: 'racikan1', pjdtotal: 0 },
  ...[12000, 8000, 10000].map((pjdtotal, i) => ({
    pjdnama: `Bahan ${i}`,
    pjdjumlah: 5,
    pjdhrgid: `${i}_racikan1`,
    pjdflax: 'racikan1',
    pjdtotal,
  })),
  { pjdnama: 'Resep dr. Ratna', pjdjumlah: 1, pjdhrgid: 'resep1', pjdflax: 'resep1', pjdtotal: 0 },
  { ...vitamin, pjddiskontext: 1000, hargajual: 24000, pjdtotal: 24000, pjdnobatch: '["B01","B02"]' },
];
const batches = { setting: { dataFindPrinter: [{ stgexpired1: 1, stgterbilang1: 0 }] } };

test('a mixture is one item with the price of its components, a prescription only a name', () => {
  const stored = sale({ pjjenis: 'qris' }, mixture, batches);
  expect(printed(stored).slice(10, -3)).toEqual([
    'Puyer Batuk      ;Racikan',
    '10 x 3,000.00            30.000',
    'Resep dr. Ratna  ;Resep',
    'Vitamin C 500 mg;strip',
    'B01,B02',
    '2 x 12,500.00            24.000',
    'Diskon 1.000',
    '--------------------------------',
    '2 items',
    'Subtotal              54,000.00',
    'Total                 54,000.00',
    '================================',
    'Pembayaran   : QRIS / Dompet',
    '               Digital',
  ]);
  expect(shown(stored)).toEqual(
    expect.arrayContaining(['Puyer Batuk| ;Racikan', '10 x 3,000.00|30,000.00', 'B01,B02|', 'Diskon 1,000.00|', '2 items|']),
  );
});

test("a mixture's fees are paid once, however often it is made", () => {
  const fees = { pjdflaxR: 'racikan1', pjdtuslah: 500, pjdemba: 250 };
  const [head, one, other] = mixture.map((row) => ({ ...row, ...fees }));
  // 10 x (450 + 750) and 10 x (50 + 750)
  expect(printed(sale({ pjjenis: 'qris' }, [head!, one!, other!]))).toEqual(
    expect.arrayContaining(['10 x 650.00               6.500', 'Subtotal               6,500.00', 'Total                  6,500.00']),
  );
});

test('a component without its mixture does not stop the receipt', () => {
  expect(printed(sale({ pjjenis: 'qris' }, [mixture[1]!, mixture[0]!]))).toContain('10 x 1,200.00            12.000');
});

test('rounding to hundreds: the paper adds it below the total, the screen has it in the total', () => {
  const stored = sale({ pjjenis: 'tunai', pjtunai: 20000, pjpromo: 1, pjnominalpromo: 272.25 }, [{ ...vitamin, pjdtotal: 12000 }]);
  expect(printed(stored, true)).toEqual(
    expect.arrayContaining([
      'Diskon Member            272.25',
      'Total                 11,728.00',
      'Pembulatan                72.00',
      'Kembalian    :         8,200.00',
    ]),
  );
  expect(shown(stored, true)).toEqual(
    expect.arrayContaining([
      'Pembulatan|72.00',
      'Total|11,800.00',
      'Terbilang : Sebelas Ribu Delapan Ratus Rupiah',
      'Kembalian : 8,200.00',
    ]),
  );
  expect(shown(stored)).toEqual(expect.arrayContaining(['Total|11,728.00', 'Kembalian : 8,272.00']));
});

test('right after its payment the receipt tells what was paid, not what the rounded lines add up to', () => {
  const stored = sale(
    { pjjenis: 'tunai', pjtunai: 1000 },
    [1, 2, 3].map(() => ({ ...vitamin, pjdtotal: 334 })),
  );
  expect(shown(stored)).toEqual(expect.arrayContaining(['Total|1,002.00', 'Kembalian : 0.00']));
  const paid = { total: 1000, subtotal: 1000.2, totalTanpaPembulatan: 1000, selisihPembulatan: 0, change: 0 };
  expect(shown(stored, false, paid)).toEqual(
    expect.arrayContaining(['Subtotal|1,000.00', 'Total|1,000.00', 'Terbilang : Seribu Rupiah', 'Kembalian : 0.00']),
  );
});

test.each([
  [
    { pjjenis: 'kredit', pjdeadline: '2027-01-20', pjhari: 30, pjdp: 0 },
    ['Pembayaran   : Kredit', 'Uang Muka    :             0.00', 'Jatuh Tempo  : 20 - 01 - 2027', '               (30 hari)'],
  ],
  [
    { pjjenis: 'kartu', pjkartucash: 7000, pjkartu: 20000, pjket: '' },
    ['Pembayaran   : Kartu', 'Jumlah Tunai :         7,000.00', 'Jumlah Kartu :        20,000.00', 'Kembalian    :            2.000'],
  ],
  [{ pjjenis: 'voucher', pjtunai: 50000 }, ['Terbilang    : Dua Puluh Lima', '               Ribu Rupiah', 'Pembayaran   : voucher']],
])('how it was paid: %j', (header, rows) => {
  expect(printed(sale(header)).slice(-3 - rows.length, -3)).toEqual(rows);
});

test('a promotion note ends the receipt, unless it is switched off', () => {
  const promo = 'Gratis cek tensi';
  const off = { dataFindPrinter: [{ stgpromostatus1: 2 }] };
  expect(printed(sale({ pjjenis: 'qris' }, [vitamin], { promo })).slice(-5)).toEqual(['', '        Gratis cek tensi', '', '', '']);
  expect(printed(sale({ pjjenis: 'qris' }, [vitamin], { promo, setting: off }))).not.toContain('        Gratis cek tensi');
});

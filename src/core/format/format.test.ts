import 'dayjs/locale/id';

import dayjs from 'dayjs';

import * as dates from '#/core/format/dates';
import { calcDistance } from '#/core/format/distance';
import { formatIfHasDecimal, plainCurrency, toCurrency, toCurrencyv2 } from '#/core/format/money';
import { formatMoney, pembulatan, pembulatanStg } from '#/core/format/numbers';
import { getStatusCaptionPbf, statusCaption, statusIcon } from '#/core/format/orderStatus';
import { empty, isValidURL, isValidUsername, truncate, wordWrap } from '#/core/format/text';
import { typedNumber } from '#/core/format/typedNumber';

test.each([
  // value, decimals, unrounded, rounded first, plain
  [1234.5, 0, '1.235', '1.235', '1235'],
  [1234.5, 2, '1.234,50', '1.234,50', '1234.50'],
  ['1234567.891', 2, '1.234.567,89', '1.234.567,89', '1234567.89'],
  [0, 2, '0,00', '0,00', '0.00'],
  [0.499, 0, '0', '1', '1'],
  [1.005, 2, '1,00', '1,01', '1.01'],
  [-0.125, 2, '-0,13', '-0,12', '-0.12'],
  [-0.001, 0, '-0', '0', '0'],
  ['abc', 0, '0', '0', '0'],
  [undefined, 2, '0,00', '0,00', '0.00'],
])('money: %p with %p decimals', (value, decimals, plainly, rounded, numeric) => {
  expect([plainCurrency(value, decimals), toCurrency(value, decimals), toCurrencyv2(value, decimals)]).toEqual([plainly, rounded, numeric]);
});

test('money with a prefix, other separators, decimals only where there are some', () => {
  expect(formatMoney(-1234.5, 0, 'Rp ')).toBe('Rp -1.235');
  expect(toCurrency(1234.5, 2, '', ',', '.')).toBe('1,234.50');
  expect([1234.5, 1234, '12.30', null].map(formatIfHasDecimal)).toEqual(['1.234,50', '1.234', '12,30', '0']);
});

test('rounding takes ties up and no error from the binary form', () => {
  expect([1.005, 2.675, -0.125, null, 'x', 1e-7, 1e21].map((value) => pembulatan(value))).toEqual([1.01, 2.68, -0.12, 0, 0, 0, 1e21]);
  expect([pembulatan(2.5, 0), pembulatan(-2.5, 0)]).toEqual([3, -2]);
  expect([1200, 1200.01, '1201', -150].map((value) => pembulatanStg(value, 100))).toEqual([1200, 1300, 1300, -100]);
  expect([pembulatanStg(142.08 * 1.5625, 1), pembulatanStg(1.1, 0.1)]).toEqual([222, 1.1]);
});

test('typed numbers: each area by its own rule', () => {
  const { point, amount, comma, grouped, mask } = typedNumber;
  expect(['1,5', '.5', '2 box', '-'].map(point.read)).toEqual([1.5, 0.5, 2, NaN]);
  expect(['1.000', '0.125', '-5.000', '1.250.000,5', '12.50', '1.2345', '1,5'].map(amount.read)).toEqual([
    1000, 0.125, -5000, 1250000.5, 12.5, 1.2345, 1.5,
  ]);
  expect(['1.250,5', '1.25,00', '1.250', '12.5', '0.125', '3,5', ''].map(comma.read)).toEqual([1250.5, 125, 1250, 12.5, 0.125, 3.5, 0]);
  expect([comma.type('1a.2-5,0'), comma.show(1250.5)]).toEqual(['1.25,0', '1.250,50']);
  expect(['200000', '1.2000', '02', '12,505', ',5', 'Rp', ''].map(grouped.type)).toEqual([
    '200.000',
    '12.000',
    '2',
    '12,50',
    '0,5',
    '',
    '',
  ]);
  expect([grouped.read('12.000,50'), grouped.read(''), grouped.show(1250.5), grouped.show(-200000)]).toEqual([
    12000.5,
    0,
    '1.250,50',
    '-200.000',
  ]);
  expect(['1', '0,017', '1,700', '170,000', '0,0'].map(mask.type)).toEqual(['0,01', '0,17', '17,00', '1.700,00', '']);
  expect([mask.read('1.700,00'), mask.show(170), mask.show(0)]).toEqual([1700, '170,00', '']);
});

test('dates for servers keep English months when people read Indonesian', () => {
  dayjs.locale('id');
  const date = new Date(2024, 4, 7, 4, 5, 6);
  expect([dates.tglSpasi(date), dates.tglDashdmy(date), dates.tglDashNoSpace(date)]).toEqual([
    '07 May 2024',
    '07 - 05 - 2024',
    '07-05-2024',
  ]);
  expect([dates.tglDMY_HMS(date), dates.getSekarang(date)]).toEqual(['07 May 2024 04:05:06', '2024-05-07 04:05:06']);
  expect(dates.tglKonversiID('2024-03-08')).toBe('Jumat, 8 Maret 2024');
  expect([null, '-', '0000-00-00'].map(dates.tglSpasi)).toEqual(['', '', '']);
  expect(
    ['2025-05-07 08:00:00', '07 May 2025', '7 May 2025', '0000-00-00', '2025-02-30', 'Invalid date', null].map(dates.tglPendek),
  ).toEqual([...Array(3).fill('7 May 2025'), ...Array(4).fill('')]);
  dayjs.locale('en');
});

test('dates and names for people', () => {
  expect(dates.getTGLFULL('2024-03-05 14:07:33')).toBe('05 Maret 2024, 14:07');
  expect(dates.getTGLFULL('2024-08-05 14:07:33', { bulansingkat: true })).toBe('05 Ags 2024, 14:07');
  expect(['', '0000-00-00 00:00:00'].map((text) => dates.getTGLFULL(text))).toEqual(['', '']);
  expect(dates.getTGLSimpel(`${dates.getSekarang(undefined, true)} 14:07:33`)).toBe('14:07');
  expect(dates.getTGLSimpel('2024-03-05 14:07:33')).toBe('05/03');
  expect([dates.getBulan('03'), dates.getBulan(13), dates.getHariV2(5), dates.getBulan2(0), dates.getBulanShort2(11)]).toEqual([
    'Maret',
    '',
    "Jum'at",
    'Januari',
    'Dec',
  ]);
  expect(dates.years(3).map((entry) => entry.value)).toEqual([2, 1, 0].map((back) => new Date().getFullYear() - back));
  const leapDay = new Date(2024, 1, 29);
  expect([dates.tglDashymd(dates.tambahTahun(leapDay, 1)), dates.tglDashymd(leapDay)]).toEqual(['2025-03-01', '2025-03-01']);
  expect([0, 1, 86_400_001].map((end) => dates.dateDurasi({ start: 0, end }))).toEqual([0, 1, 2]);
});

test('text checks', () => {
  expect([null, '', ' ', 0, '0.00', false, []].map(empty)).not.toContain(false);
  expect(['a', 1, {}, [0], true].map(empty)).not.toContain(true);
  expect(wordWrap('aaaaaaaaaa bbb ccc', 5)).toBe('aaaaaaaaaa\nbbb\nccc');
  expect(wordWrap('Jl. Merdeka\nNo. 10 Blok C', 12)).toBe('Jl. Merdeka\nNo. 10 Blok\nC');
  expect([truncate('Paracetamol 500 mg', 17), truncate('Paracetamolx', 8), truncate('abc', 8)]).toEqual(['Paracetamol ...', ' ...', 'abc']);
  expect(['abc', `a${'1'.repeat(29)}`, 'ab', '1abc', `a${'1'.repeat(30)}`].map(isValidUsername)).toEqual([true, true, false, false, false]);
  expect(['a-b.id/x?y=1#z', 'HTTP://10.0.0.1:80', 'a b.id', 'javascript:alert(1)', '-a.id', `${'a'.repeat(60)}!`].map(isValidURL)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
});

test('order statuses compare numbers and texts alike', () => {
  expect([statusIcon(6), statusIcon('6'), statusIcon(''), statusIcon(99), statusIcon(undefined)]).toEqual([
    'clock',
    'clock',
    'hand-holding-usd',
    '',
    '',
  ]);
  expect([statusCaption('10'), getStatusCaptionPbf('4'), getStatusCaptionPbf(12)]).toEqual([
    'Pesanan siap diambil',
    'Pembayaran Berhasil',
    '',
  ]);
});

test('distance', () => expect(calcDistance(-6.2, 106.8, -6.3, 106.9)).toBe('15.68'));

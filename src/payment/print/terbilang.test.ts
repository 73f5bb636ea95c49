import { nominalTerbilang } from './terbilang';

test.each([
  ['1000', 'Seribu Rupiah'],
  ['21000', 'Dua Puluh Satu Ribu Rupiah'],
  ['101000', 'Seratus Satu Ribu Rupiah'],
  ['1001000', 'Satu Juta Seribu Rupiah'],
  ['115500', 'Seratus Lima Belas Ribu Lima Ratus Rupiah'],
  ['1000000', 'Satu Juta Rupiah'],
  ['410011210', 'Empat Ratus Sepuluh Juta Sebelas Ribu Dua Ratus Sepuluh Rupiah'],
  ['0', ' Rupiah'],
  ['1000000000000000', 'Diluar Batas Rupiah'],
])('%s in words', (digits, words) => expect(nominalTerbilang(digits)).toBe(words));

import { enkrip, shownAccount } from './accountNumber';
import { isWrongCode } from './codes';

test.each([
  ['Kode verifikasi salah', true],
  ['Kode OTP tidak valid', true],
  ['Kode yang Anda masukkan salah', true],
  ['Kode verifikasi sudah tidak berlaku', false],
  ['Kode bank salah', false],
  ['Saldo tidak mencukupi', false],
])('"%s" is the refusal of a code: %s', (message, wrong) => {
  expect(isWrongCode({ kind: 'refused', message, status: 0, data: {} })).toBe(wrong);
});

test.each([
  ['PT. BANK CENTRAL ASIA TBK.', '0081234567', 'BANK CENTRAL ASIA *4567', '******4567'],
  ['PT BANK NEGARA INDONESIA TBK', '4567', 'BANK NEGARA INDONESIA TBK *4567', '4567'],
])('%s, %s', (banknama, banknorek, shown, masked) => {
  expect(shownAccount({ bankid: 1, bankkode: '', bankpemilik: '', banknama, banknorek })).toBe(shown);
  expect(enkrip(banknorek)).toBe(masked);
});

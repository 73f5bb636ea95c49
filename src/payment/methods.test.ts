import { intialfakturdetail } from '#/sale/state';
import type { Invoice } from '#/sale/types';

import { dueOn } from './invoiceFields';
import { type Method, methods } from './methods';

jest.useFakeTimers({ now: new Date(2026, 11, 20, 21, 10) });

const short = 'Total pembayaran kurang!';
const downPayment = 'Pembayaran jenis PIUTANG, Uang muka tidak boleh sama dengan Total.';

const chosen = (pjjenis: Method) => ({ ...methods[pjjenis].choose(50000), pjjenis });

test.each<[Method, Partial<Invoice>, string | undefined]>([
  ['tunai', { pjtunai: '49999' }, short],
  ['tunai', { pjtunai: '50000' }, undefined],
  ['kartu', { pjkartu: '' }, 'Jumlah kartu tidak boleh kurang dari 1 Rupiah'],
  ['kartu', { pjkartu: '40000', jmltunai: '9000', bankid: '11' }, short],
  ['kartu', { pjkartu: '40000', jmltunai: '10000' }, 'Harap pilih akun bank!'],
  ['kartu', { bankid: '11' }, undefined],
  ['kredit', { pjdp: '50000' }, downPayment],
  ['kredit', { pjdp: '60000' }, downPayment],
  ['kredit', { pjdp: '' }, 'Apakah Anda akan menyimpan tanpa uang muka ?'],
  ['kredit', { pjdp: '10000' }, undefined],
])('%s with %o', (method, typed, message) => {
  const invoice = { ...intialfakturdetail(), ...chosen(method), ...typed };
  expect(methods[method].trouble(invoice, 50000)?.message).toBe(message);
});

test('another method takes over nothing of the one before', () => {
  const paidByCard = { ...intialfakturdetail(), ...chosen('kartu'), bankid: '11', jmltunai: '5000', pjket: 'BCA 123' };
  expect({ ...paidByCard, ...chosen('tunai') }).toMatchObject({
    pjkartu: '0.00',
    jmltunai: '0.00',
    bankid: '',
    pjket: 'BCA 123',
  });
  const onCredit = { ...intialfakturdetail(), ...chosen('kredit'), durasihari: '30', pjdeadline: new Date('2027-01-31') };
  const dueAgain = { ...onCredit, ...chosen('tunai'), ...chosen('kredit') };
  expect([dueAgain.durasihari, dueOn(dueAgain, new Date()).toDateString()]).toEqual(['0', 'Sun Dec 20 2026']);
});

import dayjs from 'dayjs';

import { customerDetail, type CustomerRow } from './choices';
import { agedAs, bornOn, customerErrors, customerModel, emptyCustomer } from './newCustomer';
import { doctorErrors, emptyDoctor } from './newDoctor';

const row = {
  pasid: 5,
  pasnama: 'Sari',
  idravika: '12',
  pasidgen: '12',
  pasjenisharga: '3',
  pasjenissatuan: '2',
  jumKupon: null,
  saldoPoin: 2500,
} as CustomerRow;

test.each([
  [{}, { jenisharga: 3, jenissatuan: 2, pasmember: true, pasjumkupon: 0, passaldopoin: 2500 }],
  [
    { pasjenisharga: '', pasjenissatuan: null },
    { jenisharga: 1, jenissatuan: 1 },
  ],
  [{ idravika: 12 as unknown as string }, { pasmember: true }],
  [{ idravika: '', pasidgen: '' }, { pasmember: false }],
  [{ pasidgen: '13' }, { pasmember: false }],
])('a customer with %j brings %j', (part, detail) => expect(customerDetail({ ...row, ...part })).toMatchObject(detail));

test.each([
  [{ nama: '' }, { nama: 'Nama harus diisi.' }],
  [{ nama: 'Al', notelp: '8' }, { nama: 'Nama tidak boleh kurang dari 3 karakter.' }],
  [{ notelp: '812' }, { notelp: 'No. WA harus diawali dengan angka 0.' }],
  [{ notelp: '0812a' }, { notelp: 'No. WA harus diawali dengan angka 0.' }],
  [{ notelp: '0812' }, undefined],
  [{}, undefined],
])('a new customer %j: %j', (part, errors) => expect(customerErrors({ ...emptyCustomer(), nama: 'Ani', ...part })).toEqual(errors));

test.each([
  [{}, undefined],
  [{ password: 'rahasia' }, { passwordrepeat: 'Kata Sandi tidak cocok' }],
  [{ password: 'rahasia', passwordrepeat: 'rahasia' }, { username: 'Username harus diisi.' }],
  [{ username: 'drani' }, { password: 'Kata Sandi harus diisi' }],
  [{ username: 'drani', password: 'rahas', passwordrepeat: 'rahas' }, { password: 'Kata Sandi kurang dari 6 karakter' }],
  [{ username: 'dr', password: 'rahasia', passwordrepeat: 'rahasia' }, { username: 'Username tidak boleh kurang dari 3 karakter.' }],
  [{ username: 'drani', password: 'rahasia', passwordrepeat: 'rahasia' }, undefined],
])('a new doctor %j: %j', (part, errors) => expect(doctorErrors({ ...emptyDoctor(), nama: 'dr. Ani', ...part })).toEqual(errors));

test('age and day of birth follow each other; a picked day stays when the age is only looked at', () => {
  const birthday = dayjs().subtract(30, 'year').subtract(100, 'day').format('YYYY-MM-DD');
  expect(bornOn(birthday)).toEqual({ tgllahir: birthday, umur: '30' });
  expect(agedAs({ tgllahir: birthday, umur: '30' })).toBe(birthday);
  expect(agedAs({ tgllahir: birthday, umur: '' })).toBe(birthday);
  expect(agedAs({ tgllahir: birthday, umur: '31' })).toBe(dayjs().subtract(31, 'year').format('YYYY-MM-DD'));
});

test('a cleared record number is the proposed one again', () => {
  expect(['', 'B-7'].map((norm) => customerModel({ ...emptyCustomer(), norm }, '000055').pasrm)).toEqual(['000055', 'B-7']);
});

import dayjs from 'dayjs';

import {
  agedAs,
  bornOn,
  customerErrors,
  customerModel,
  emptyCustomer,
  isSameCustomer,
  isSamePerson,
  type NewCustomer,
} from './newCustomer';
import { doctorErrors, doctorModel, emptyDoctor } from './newDoctor';

test.each([
  [{ nama: '' }, { nama: 'Nama harus diisi.' }],
  [{ nama: 'Al ' }, { nama: 'Nama tidak boleh kurang dari 3 karakter.' }],
  [{ nama: 'Al', notelp: '8' }, { nama: 'Nama tidak boleh kurang dari 3 karakter.' }],
  [{ umur: '131', notelp: '812' }, { umur: 'Umur tidak boleh lebih dari 130 tahun.' }],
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
  expect(agedAs({ tgllahir: birthday, umur: '408' })).toBe(birthday);
  expect(agedAs({ tgllahir: birthday, umur: '31' })).toBe(dayjs().subtract(31, 'year').format('YYYY-MM-DD'));
});

test('the blanks that a keyboard adds belong to no name, number or login', () => {
  const typed = { nama: ' Ani ', norm: 'B-7 ', username: 'drani ' };
  expect(customerModel({ ...emptyCustomer(), ...typed }, '')).toMatchObject({ pasnama: 'Ani', pasrm: 'B-7' });
  expect(doctorModel({ ...emptyDoctor(), ...typed })).toMatchObject({ doknama: 'Ani', username: 'drani' });
});

test('a cleared record number is the proposed one again', () => {
  expect(['', 'B-7'].map((norm) => customerModel({ ...emptyCustomer(), norm }, '000055').pasrm)).toEqual(['000055', 'B-7']);
});

test.each<[Partial<NewCustomer>, Partial<NewCustomer>, boolean | undefined]>([
  [{ notelp: '0812' }, { notelp: '0812', alamat: 'Jl. Melati' }, true],
  [{ notelp: '0812', pasnoktp: '1' }, { notelp: '0812', pasnoktp: '2' }, false],
  [{ notelp: '0812', umur: '30' }, { notelp: '0812', umur: '3' }, false],
  [{ notelp: '0812' }, { notelp: '0812', nama: 'Ani' }, false],
  [{ notelp: '0812' }, { notelp: '0813', umur: '30' }, undefined],
])('whether %j and %j are one Siti: %s', (one, other, same) => {
  const [first, second] = [one, other].map((part) => customerModel({ ...emptyCustomer(), nama: 'Siti', ...part }, ''));
  expect(isSamePerson(first!, second!)).toBe(same);
});

test('a customer sent without a record number is nobody else of that name', () => {
  const sent = { pasrm: '', pasnama: 'Siti ', pastelp: '0812', pasalamat: '' };
  const listed = { pasrm: '000012', pasnama: 'Siti', pastelp: '0812', pasalamat: null };
  expect([listed, { ...listed, pastelp: '0813' }].map((one) => isSameCustomer(sent, one))).toEqual([true, false]);
});

import { isChosen, toggled } from '#/core/orders/filter';

import { defaultFilter, filterGroups } from './filter';

const groups = filterGroups(['jne'], [{ text: 'Halo Sehat', kode: '5' }]);
const choice = (text: string) => groups.flatMap(({ options }) => options).find((one) => one.text === text)!.value;

test.each([
  ['Menunggu Konfirmasi', { listStatus: [6, 7, 43] }],
  ['Selesai', { listStatus: [3, 50] }],
  ['JNE', { listPengiriman: [{ pjjenis: 2, pjkurir: 'jne' }] }],
  ['Dirozadevi', { platformOnline: [0] }],
  ['Halo Sehat', { platformOnline: ['5'] }],
  ['Home Care', { listJenisOrder: ['homecare'] }],
])('%s is put into the filter whole, and taken out again', (text, sent) => {
  const all = defaultFilter();
  const chosen = toggled(all, choice(text));
  expect(chosen).toEqual({ ...all, ...sent });
  expect(isChosen(chosen, choice(text))).toBe(true);
  expect(toggled(chosen, choice(text))).toEqual(all);
});

test('what a notice leads to keeps the codes that no choice stands for', () => {
  const { listStatus } = groups
    .at(-1)!
    .options.reduce((filter, { value }) => (isChosen(filter, value) ? toggled(filter, value) : filter), defaultFilter(1));
  expect(listStatus).toEqual([15, 21, 73, 74, 77, 79]);
});

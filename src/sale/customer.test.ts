import type { CustomerRow } from '#/customers/choices';

import { customerDetail } from './customer';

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

import type { ApolloClient } from '@apollo/client';
import AsyncStorage from '@react-native-async-storage/async-storage';

import { payment } from '#/payment/save/fixtures';

import { phone } from './phone';

const { kept, others } = phone({} as ApolloClient);
const { identitas } = payment();
const siti = { ...identitas, uid: '2' };

test('what a phone without room has to note holds from then on, and is written once there is room; a sale is refused', async () => {
  jest.spyOn(console, 'log').mockImplementation(() => {});
  const sent = { kind: 'sale' as const, payment: payment(), request: { path: 'bayar', fields: {} } };
  const back = 'Stok habis';
  await kept(identitas, () => [sent]);

  const write = jest.mocked(AsyncStorage.setItem);
  const works = write.getMockImplementation()!;
  write.mockRejectedValue(new Error('database or disk is full'));
  await kept(identitas, () => [{ kind: 'sale', payment: payment(), back }]);
  await expect(kept(identitas, (all) => [...all, sent], true)).rejects.toThrow('full');
  expect([await kept(identitas), await others(siti)]).toMatchObject([[{ back }], [{ back }]]);

  write.mockImplementation(works);
  await kept(identitas);
  expect(await AsyncStorage.getItem('pembayaran_101_1')).toContain(back);
});

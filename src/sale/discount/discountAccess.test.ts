import type { ApolloClient } from '@apollo/client';
import { waitFor } from '@testing-library/react-native';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { createGraphClient } from '#/core/server/graphClient';
import { makeStore, resetForSession } from '#/core/store/store';
import { cekBlockList } from '#/sale/menuBlock';

import { bukaDiskon, getAksesDiskon, kunciDiskon } from './discountAccess';

jest.mock('#/core/cloud/jsonCache', () => ({ uploadJSONS3: jest.fn() }));

const office = testOffice();
let client: ApolloClient;
let store: ReturnType<typeof makeStore>;
beforeAll(async () => {
  client = await createGraphClient();
});
beforeEach(() => {
  store = makeStore();
});
const sale = () => store.getState().transaksipenjualanReducer;
const unlock = (username: string, password = 'rahasia') => store.dispatch(bukaDiskon({ client, username, password }));

test.each([
  ['budi', true],
  ['siti', false],
])('%s gives discounts: %s', async (username, may) => {
  await signInAs(office, username);
  await store.dispatch(getAksesDiskon({ client }));
  expect(sale()).toMatchObject({ activeDiskonUser: may, activeDiskon: may });
});

test('a colleague with the right opens discounts for the cashier, who locks that opening again', async () => {
  await signInAs(office, 'siti');
  expect(await unlock('', '')).toBe('username dan password tidak boleh kosong!');
  expect(office.received).toHaveLength(0);
  expect(await unlock('budi', 'salah')).toBe('Username atau password salah!');
  expect(sale().activeDiskon).toBe(false);

  expect(await unlock('budi')).toBeUndefined();
  expect(sale()).toMatchObject({ activeDiskon: true, activeDiskonUser: false });
  const { open_id } = sale();

  office.trouble({ match: 'closeAksesDiskon', does: 'lost' });
  expect(await store.dispatch(kunciDiskon({ client }))).toBe('[CCA1] Gagal menutup akses diskon!');
  expect(sale().activeDiskon).toBe(true);
  expect(await store.dispatch(kunciDiskon({ client }))).toBeUndefined();
  expect(sale().activeDiskon).toBe(false);
  expect(JSON.parse(office.bodies('closeAksesDiskon').at(-1).variables.cekdiskon)).toMatchObject({ open_id });
});

test('a failed check keeps what the same user had; its late answer never reaches the next user', async () => {
  await signInAs(office, 'budi');
  await store.dispatch(getAksesDiskon({ client }));
  office.trouble({ match: 'cekAksesDiskon', does: 'lost' });
  await store.dispatch(getAksesDiskon({ client }));
  expect(sale().activeDiskonUser).toBe(true);

  office.trouble({ match: 'cekAksesDiskon', does: 'late', ms: 100 });
  const late = store.dispatch(getAksesDiskon({ client }));
  await waitFor(() => expect(office.bodies('cekAksesDiskon')).toHaveLength(3));
  await signInAs(office, 'siti');
  store.dispatch(resetForSession());
  await late;
  expect(sale().activeDiskonUser).toBe(false);
});

test('a menu under maintenance leaves its notice in the store', async () => {
  await signInAs(office, 'siti');
  const route = 'menuGantishift';
  expect(await store.dispatch(cekBlockList({ client, route }))).toBe(false);
  office.do('block-menu', { menu: route, header: 'Ganti Shift', title: 'Pemeliharaan', message: 'Kembali pukul 10.00' });
  expect(await store.dispatch(cekBlockList({ client, route }))).toBe(true);
  expect(store.getState().sistemReducer.cekMenu).toEqual({
    mnHeader: 'Ganti Shift',
    mnTitle: 'Pemeliharaan',
    mnMessage: 'Kembali pukul 10.00',
  });
});

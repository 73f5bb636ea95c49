import type { ApolloClient } from '@apollo/client';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { createGraphClient } from '#/core/server/graphClient';
import { defaultWarehouse, loadWarehouses } from '#/core/server/warehouses';

import { getSatuanDataS3, loadMembership, loadQrisSettings, loadSettings } from './settings';

const mockFiles = new Map<string, string>();
const path = (name: string) => `data_json/public/rilis/101/${name}V2.json`;
jest.mock('#/core/cloud/storage', () => ({
  get: async (_: unknown, key: string) => {
    if (!mockFiles.has(key)) throw new Error('no such file');
    return new Response(mockFiles.get(key));
  },
  put: async (_: unknown, key: string, text: string) => void mockFiles.set(key, text),
}));

const office = testOffice();
let client: ApolloClient;
beforeAll(async () => {
  client = await createGraphClient();
});
beforeEach(async () => {
  mockFiles.clear();
  await signInAs(office, 'budi');
  office.do('sale-settings', { a: '101', tax: 11, serviceFee: 500 });
});

const warehouses = () => loadWarehouses(client, { affid: '101', reg: '1' });
const units = () => getSatuanDataS3({ client, obatid: 1 });
const loaders: [string, () => Promise<unknown>, string, unknown, string[]][] = [
  [
    'fees, tax and banks',
    () => loadSettings({ client }),
    'PengaturanxBank',
    { stgApp: { stgppn: 11, stgtuslah: 500 } },
    ['pengaturanAplikasi', 'listBank'],
  ],
  ['units', units, 'TransSatuanObat', [{ sonama: 'Strip' }, { sonama: 'Box' }, { sonama: 'Tablet' }], ['TransSatuanObat/1']],
  [
    'QRIS limits',
    () => loadQrisSettings({ client }),
    'qrisLoadBiaya',
    { stgqrisaktif: 1, qrisMinBelanja: 1000 },
    ['PenjualanMultiBatch/QrisLoadBiaya'],
  ],
  ['member promotions', loadMembership, 'get-stg-promo', { stgmemberdiskonstatus: '1' }, ['membership']],
  ['warehouses', warehouses, 'UtilStokOpnameLoadGudang', [{ gudid: 1, gudnama: 'Gudang Utama' }, {}], ['ListGudang']],
];

test.each(loaders)('%s are asked for once, then read from the cache', async (_, load, call, expected, names) => {
  const first = await load();
  expect(first).toMatchObject(expected as object);
  expect([...mockFiles.keys()]).toEqual(names.map(path));
  expect(await load()).toEqual(first);
  expect(office.received.filter(({ name }) => name.includes(call))).toHaveLength(1);
});

test('settings without banks are asked for again, and so are units without an id, no warehouses and what is no promotion', async () => {
  mockFiles.set(path('membership'), '{"status":0,"message":"Sedang sibuk"}');
  expect(await loadMembership()).toHaveProperty('stgmemberdiskonstatus');
  mockFiles.set(path('ListGudang'), '{"UtilStokOpnameLoadGudang":[]}');
  expect(await warehouses()).not.toHaveLength(0);
  mockFiles.set(path('pengaturanAplikasi'), '{"items":[{"stgppn":5}]}');
  mockFiles.set(path('listBank'), '{"items":[]}');
  mockFiles.set(path('TransSatuanObat/1'), '{"data":{"TransSatuanObat":{"satuan":[{"sonama":"STRIP"}]}}}');
  expect(await loadSettings({ client })).toMatchObject({ stgApp: { stgppn: 11 } });
  expect(await units()).toHaveLength(3);
  expect(JSON.parse(mockFiles.get(path('listBank')) ?? '').items).not.toHaveLength(0);
});

test('without an answer there are no units, no settings, and no file', async () => {
  office.trouble({ match: 'TransSatuanObat', does: 'lost' });
  office.trouble({ match: 'PengaturanxBank', does: 'lost' });
  expect(await units()).toBe(false);
  await expect(loadSettings({ client })).rejects.toThrow();
  office.trouble({
    match: 'PengaturanxBank',
    does: 'answer',
    body: { data: { PengaturanxBank: { status: 0, pengaturan: null, listbank: null } } },
  });
  await expect(loadSettings({ client })).rejects.toThrow();
  expect(mockFiles.size).toBe(0);
});

test('a tenant that has marked no warehouse sells from its first', () => {
  const rows = [{ guddefault: 0 }, { guddefault: '1' }, { guddefault: null }];
  expect([defaultWarehouse(rows), defaultWarehouse([rows[0]!, rows[2]!])]).toEqual([rows[1], rows[0]]);
});

import { Office } from '@backoffice/server/office';
import { issueTokens } from '@backoffice/server/tokens';
import { users } from '@backoffice/world/people';

const office = new Office({ quiet: true });
let url = '';
beforeAll(async () => {
  office.reset('2026-12-21');
  url = await office.start();
});
afterAll(() => office.stop());

test('a search answers bar codes, names and services the way the item search tells them apart', async () => {
  const { token } = issueTokens(office.world, users(office.world)[0]!);
  const ask = async (obatnama: string, page = {}) => {
    const input = {
      affid: '101',
      reg: '1',
      klid: 11,
      gudid: 1,
      listCustom: [],
      jenisharga: 1,
      jenissatuan: 1,
      obatnama,
      limit: 10,
      offset: 0,
      limitJasa: 10,
      offsetJasa: 0,
      ...page,
    };
    const query =
      'query ($input: reqTransaksi!) { TransPencarianObatbatchPjV2(inputTransaksi: $input) { status type obat { obatnama stok hrgjual1 } } }';
    const headers = { 'content-type': 'application/json', 'x-token': token };
    const reply = await fetch(`${url}/graphql`, { method: 'POST', headers, body: JSON.stringify({ query, variables: { input } }) });
    return ((await reply.json()) as { data: { TransPencarianObatbatchPjV2: { status: number; type: string; obat: object[] } } }).data
      .TransPencarianObatbatchPjV2;
  };
  expect(await ask('8991234000001')).toEqual({
    status: 1,
    type: 'barcodeobat',
    obat: [{ obatnama: 'Paracetamol 500 mg', stok: 300, hrgjual1: 4900 }],
  });
  expect(await ask('para')).toMatchObject({ type: 'namakodeobat', obat: { length: 10 } });
  expect(await ask('cek ')).toMatchObject({ type: 'namakodejasa', obat: { length: 3 } });
  expect(await ask('cek ', { klid: '11' })).toBeNull();
});

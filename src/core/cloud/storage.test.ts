import { stored } from '@backoffice/cloud/storage';
import { testOffice, until } from '@backoffice/server/testOffice';
import { cachedLookup, getJSONS3 } from '#/core/cloud/jsonCache';
import { UploadGambarS3 } from '#/core/cloud/pictures';
import { get, put, remove, signedLink } from '#/core/cloud/storage';
import { s3KORAConfig, s3MartConfig } from '#/core/stage/config';

// pictures of these tests are data URLs
jest.mock('#/core/device/files', () => jest.requireActual('#/core/device/files.web'));

const office = testOffice();
const staff = s3KORAConfig();
const mart = s3MartConfig();
const file = (key: string) => stored(office.world).get(key)?.data.toString();
const settled = () => new Promise((done) => setTimeout(done, 50));

test('an object is written, read, linked and removed under any name', async () => {
  const key = "status/public/local/101/it's (a) picture-2027-01-01T00:00:00.000Z &+é.jpeg";
  await put(mart.config, key, 'content', 'image/jpeg');
  expect(stored(office.world).get(`mart/${key}`)).toEqual({ type: 'image/jpeg', data: Buffer.from('content') });
  const linked = await fetch(await signedLink(mart.config, key));
  expect([linked.headers.get('content-type'), await linked.text()]).toEqual(['image/jpeg', 'content']);
  await remove(mart.config, key);
  await expect(get(mart.config, key)).rejects.toThrow('404');
});

test('what a hotspot answers in its place stores nothing', async () => {
  office.trouble({ match: 'PUT /s3', does: 'answer', body: '<html>Login WiFi</html>' });
  await expect(put(mart.config, 'a', '1', 'text/plain')).rejects.toThrow('somebody else');
});

test('a changed link is refused', async () => {
  await put(staff.config, 'a', '1', 'text/plain');
  const link = await signedLink(staff.config, 'a');
  expect((await fetch(link)).status).toBe(200);
  expect((await fetch(link.replace('/a?', '/b?'))).status).toBe(400);
  expect((await fetch(link, { method: 'DELETE' })).status).toBe(400);
});

test('a bucket setting may name a folder inside the bucket', async () => {
  await put({ ...staff.config, bucket: 'kora/data_json' }, 'x/y.json', '{}', 'application/json');
  expect(file('kora/data_json/x/y.json')).toBe('{}');
});

test('uploads to two buckets at once each land in their own', async () => {
  const picture = 'data:image/jpeg;base64,AAAA';
  const [post, scan] = await Promise.all([
    UploadGambarS3(picture, 'image', 'local/101', { bucket: mart.config }),
    UploadGambarS3(picture, 'budi_ktp_1', 'rilis/registrasi_dokter', {
      bucket: staff.config,
      customPrefix: { public: 'gambar_web/public/' },
      keepName: true,
    }),
    UploadGambarS3(picture, '101_7_18', 'rilis', { bucket: staff.config, keepName: true, png: true }),
    getJSONS3({ affid: '101', name: 'dataCustom' }),
  ]);
  expect(post).toEqual({ status: 1, url: '', name: expect.stringMatching(/^image-\d{4}-\d\d-\d\dT[\d:.]{12}Z$/) });
  expect(scan).toEqual({ status: 1, url: '', name: 'budi_ktp_1' });
  expect(file(`mart/status/public/local/101/${post.status && post.name}.jpeg`)).toHaveLength(3);
  expect(file('kora/gambar_web/public/rilis/registrasi_dokter/budi_ktp_1.jpeg')).toHaveLength(3);
  expect(file('kora/status/public/rilis/101_7_18.png')).toHaveLength(3);
});

test('lookup data is asked for once, then read from its file', async () => {
  const fetch = jest.fn(async () => ({ items: [{ cst_id: 82 }] }));
  const look = () => cachedLookup({ tenant: '123', name: 'aksesDiskon/7', fetch });
  expect(await look()).toEqual({ items: [{ cst_id: 82 }] });
  const key = 'kora/data_json/public/rilis/123/aksesDiskon/7V2.json';
  await until(() => file(key));
  expect(file(key)).toBe('{"items":[{"cst_id":82}]}');
  expect(await look()).toEqual({ items: [{ cst_id: 82 }] });
  expect(fetch).toHaveBeenCalledTimes(1);
});

test('a file that will not do is replaced, an answer that will not do is not kept', async () => {
  const look = (rows: string[]) =>
    cachedLookup({
      tenant: '124',
      name: 'ListGudang',
      usable: ({ list }: { list: string[] }) => list.length > 0,
      fetch: async () => rows,
      toFile: (list) => ({ list }),
    });
  expect(await look([])).toEqual({ list: [] });
  await settled();
  expect(await getJSONS3({ affid: '124', name: 'ListGudang' })).toBe(false);
  expect(await look(['Utama'])).toEqual({ list: ['Utama'] });
  await settled();
  expect(await look(['Lain'])).toEqual({ list: ['Utama'] });
});

test('storage that accepts and never answers costs two seconds, once; what was read is kept for the session', async () => {
  const name = 'TransSatuanObat/1';
  await put(staff.config, `data_json/public/rilis/125/${name}V2.json`, '{"a":1}', 'application/json');
  expect(await getJSONS3({ affid: '125', name })).toEqual({ a: 1 });
  office.trouble({ match: 's3/', does: 'hang', times: 9 });
  const look = (tenant: string) => cachedLookup({ tenant, name, fetch: async () => ({ fresh: true }) });
  const started = Date.now();
  expect([await look('125'), await look('126'), await look('127')]).toEqual([{ a: 1 }, { fresh: true }, { fresh: true }]);
  expect(Date.now() - started).toBeLessThan(3000);
});

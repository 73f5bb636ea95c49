import { ServerError } from '#/core/server/post';
import { createQris, type QrisWorld } from '#/payment/qris/createQris';
import { payment, type Reply, world } from '#/payment/save/fixtures';
import type { Request } from '#/payment/save/payment';
import { saveSale } from '#/payment/save/saveSale';

const saved = { status: 1, pjid: 77, faktur: 'PJ-0001' };
const lost = new Error('Network request failed');
const restarting = { status: 0, errorMessage: 'SQLSTATE[HY000] [2002] Connection refused' };
const unreadable = { status: 0, message: '(kode:01) Gagal membaca data' };
const modelOf = ({ fields }: Request) => (fields as { model: Record<string, unknown> }).model;

beforeEach(() => void jest.spyOn(console, 'log').mockImplementation(() => {}));

test('after an hour without a network the same request arrives', async () => {
  const { world: phone, posts, uploads } = world([...Array<Error>(720).fill(lost), restarting, saved]);
  expect(await saveSale(payment(), phone)).toEqual({ kind: 'saved', pjid: 77, faktur: 'PJ-0001' });
  expect(posts.at(-1)?.at).toBe(3605);
  expect(new Set(posts.map(({ fields }) => JSON.stringify(fields))).size).toBe(1);
  expect(uploads).toHaveLength(1);
});

test("a cart file that the server can't read is sent again under a new name, and the sale under its old time stamp", async () => {
  const { world: phone, posts, uploads } = world([unreadable, saved]);
  expect(await saveSale(payment(), phone)).toMatchObject({ kind: 'saved' });
  expect(posts.map(({ at, fields }) => [at, (fields as { cart: string }).cart, (fields as { ts: string }).ts])).toEqual([
    [0, uploads[0], '2026-12-21 09:05:03.1230'],
    [1, uploads[1], '2026-12-21 09:05:03.1230'],
  ]);
  expect(uploads[1]).not.toBe(uploads[0]);
});

test.each<[string, (Reply | Error)[], Partial<QrisWorld>, object]>([
  [
    'a refusal',
    [{ status: 0, message: 'Stok habis' }],
    {},
    { kind: 'failed', message: 'Proses Gagal ketika submit penjualan, \nStok habis' },
  ],
  ['a refusal without a word', [{ status: 0 }], {}, { message: 'Proses Gagal ketika submit penjualan, \n[S0]' }],
  ['no shift', [{ status: 3 }], {}, { kind: 'no-shift' }],
  ['an unknown status that stays', [{ status: 9 }], {}, { kind: 'open' }],
  ['an empty status that stays', [{ status: null as never }], {}, { kind: 'open' }],
  ['a success without its number that stays', [{ status: 1 }], {}, { kind: 'open' }],
  ['a server that stays broken', [new ServerError(500, '')], {}, { kind: 'open' }],
  [
    'a log that refuses',
    [saved],
    { log: async () => ({ status: 0 }) },
    { message: 'Gagal menyimpan penjualan, silakan coba kembali. [L00]' },
  ],
  ['a log that fails', [saved], { log: () => Promise.reject(lost) }, { message: 'Gagal menyimpan penjualan, silakan coba kembali. [L01]' }],
  [
    "features that can't be had",
    [saved],
    { features: () => Promise.reject(lost) },
    { message: '[APC0] Proses Gagal ketika submit penjualan.' },
  ],
])('%s ends the attempt', async (_, replies, changes, outcome) => {
  expect(await saveSale(payment(), world(replies, changes).world)).toMatchObject(outcome);
});

test('useless answers are followed by another try, and a refusal after one is asked for again', async () => {
  const { world: phone, posts } = world([new ServerError(200, '<html>'), { status: 1 }, { status: 0, message: 'Sedang diproses' }, saved]);
  expect(await saveSale(payment(), phone)).toMatchObject({ kind: 'saved', pjid: 77 });
  expect(new Set(posts.map(({ fields }) => JSON.stringify(fields))).size).toBe(1);
});

test('a tenant whose features never come may give up after the third try; nothing was sent', async () => {
  let asked = 0;
  const offered: number[] = [];
  const offerCancel = (cancel?: () => void) => {
    if (cancel) offered.push(asked);
    cancel?.();
  };
  const { world: phone, posts, logs } = world([saved], { features: async () => (asked++, []), offerCancel });
  expect(await saveSale(payment(), phone)).toEqual({ kind: 'given-up' });
  expect([offered, posts, logs]).toEqual([[3], [], []]);
});

const soon: QrisWorld['later'] = (_ms, run) => {
  setTimeout(run);
  return () => {};
};

test.each<[string, Reply[], Partial<QrisWorld>, typeof saveSale | typeof createQris]>([
  ['whose file never arrives', [saved], { upload: async () => 'Gagal upload file' }, saveSale],
  ['whose file is on its way for half a minute', [saved], { upload: () => new Promise(() => {}), later: soon }, saveSale],
  ['that the server never can read', [unreadable], {}, saveSale],
  ['that never gets its code', [saved, unreadable], {}, createQris],
])('a sale %s may be given up', async (_, replies, changes, save) => {
  const { world: phone, uploads, posts } = world(replies, { ...changes, offerCancel: (cancel) => cancel?.() });
  expect(await save(payment(), phone)).toEqual({ kind: 'given-up' });
  expect(Math.max(uploads.length, posts.length)).toBeLessThan(5);
});

test('a connection that has died in silence lets the cashier go on; the sale may be saved', async () => {
  // the first half minute is over before the request goes out
  const later: QrisWorld['later'] = (ms, run) => (ms > 30_000 ? soon(ms, run) : () => {});
  const { world: phone } = world([saved], { post: () => new Promise(() => {}), later, offerCancel: (cancel) => cancel?.() });
  expect(await saveSale(payment(), phone)).toEqual({ kind: 'open' });
});

test('the invoice says what was charged, in the form of its screen', async () => {
  const { world: phone, posts, logs } = world([saved], { features: async () => [{ cst_id: '128' }] });
  await saveSale(payment(), phone);
  await saveSale(payment({ wholePercents: true, step: 0, fakturdetail: { ...payment().fakturdetail, durasihari: '' } }), phone);
  const [quick, detailed] = posts;
  expect(quick?.path).toBe('appenjualanobat-batch/bayarpenjualan-v3-tovra');
  expect(quick?.fields).toMatchObject({ time: '9:5:3', custommap: { 82: '11' } });
  expect(modelOf(quick!)).toMatchObject({
    pjgrandtotal: 10050,
    pjtotal: 11200,
    pjgrandtotal1: 11200,
    pjbulat: 44,
    pjdiskon: 12.35,
    kmbtunai: 8800,
    pjtanggal: '21 Dec 2026',
    kasir: 'Budi Santoso',
  });
  expect(modelOf(detailed!)).toMatchObject({ pjtotal: 11156, pjbulat: '0', pjdiskon: 12, hari: 0, pjhari: 0 });
  expect(logs[0]).toBe('Melakukan Penjualan Obat Tanggal Faktur : 21 Dec 2026, Gudang : Gudang Utama, No. Resep R-7, Jenis : TUNAI');
});

test('credit for 30 days counts from the day on which the sale is saved; a day that was chosen stays', async () => {
  const credit = { ...payment().fakturdetail, pjjenis: 'kredit' as const, durasihari: '30' };
  const { world: phone, posts } = world([saved], { now: () => new Date(2026, 11, 22, 0, 1) });
  for (const pjdeadline of [undefined, new Date(2027, 0, 20, 23, 59)])
    await saveSale(payment({ fakturdetail: { ...credit, pjdeadline } }), phone);
  expect(posts.map((sent) => modelOf(sent).pjdeadline)).toEqual(['21 Jan 2027', '20 Jan 2027']);
});

test('a QRIS sale that is saved is never saved again: only the step that failed is repeated, and nothing of another method is in it', async () => {
  const qris = { external_id: 'qr-1', qr_string: '000201' };
  const { world: phone, posts } = world([lost, saved, lost, unreadable, restarting, { status: 1, qris }]);
  const card = { ...payment().fakturdetail, pjkartu: '5000.00', bankid: '11', pjdp: '100', pjket: 'BCA' };
  const outcome = await createQris(payment({ fakturdetail: card }), phone);
  expect(outcome).toEqual({ kind: 'waiting', code: { ReferenceId: 'qr-1', pjid: 77, pjnofaktur: 'PJ-0001', qr_string: '000201' } });
  expect(posts.map(({ path }) => path.split('/')[1])).toEqual([
    'bayarpenjualan-qris-v3',
    'bayarpenjualan-qris-v3',
    'qris-v3',
    'qris-v3',
    'qris-v3',
    'qris-v3',
  ]);
  expect(modelOf(posts[0]!)).toMatchObject({ pjjenis: 'qris', pjtunai: 11200, pjkartu: 0, pjdp: 0, bankid: '', pjket: '', kmbtunai: 0 });
});

test("a database that can't be reached holds no code back, and hears of it later", async () => {
  let reached = () => {};
  const later = new Promise<void>((done) => (reached = done));
  const nodes: string[] = [];
  const { world: phone } = world([saved, { status: 1, qris: { external_id: 'qr-1', qr_string: '000201' } }], {
    wait: (ms) => (ms > 5000 ? Promise.resolve() : later),
    writeNode: async (_appid, id) => void (nodes.push(id) === 1 && (await Promise.reject(new Error('PERMISSION_DENIED')))),
  });
  expect(await createQris(payment(), phone)).toMatchObject({ kind: 'waiting', code: { ReferenceId: 'qr-1' } });
  expect((await phone.kept(payment().identitas))[0]).toHaveProperty('request.path');
  reached();
  await new Promise((done) => setTimeout(done));
  expect(nodes).toEqual(['qr-1', 'qr-1']);
});

test.each([
  [[{ status: 0, message: 'Stok habis' }], 'Kode: [QR10]\nStok habis'],
  [[{ status: 0 }], 'Kode: [QR11]\nError saat qris payment penjualan'],
  [[saved, { status: 1, message: 'Gateway sibuk' }], 'Kode: [QR12]\nGateway sibuk'],
  [[saved, { status: 0 }], 'Kode: [QR14]\nError saat qris payment penjualan'],
])("a code that can't be had: %j", async (replies, message) => {
  expect(await createQris(payment(), world(replies).world)).toEqual({ kind: 'failed', message });
});

import { waitFor } from '@testing-library/react-native';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { papersOf, stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';
import { tglPendek } from '#/core/format/dates';
import { makeStore } from '#/core/store/store';

import { apiPemCariPending, apiPemPilihPending, apiPencarian, firstPage } from './api';
import { plain } from './arithmetic';
import { addItem, emptyCart } from './entryCart';
import { cartLine, type Order } from './lines';
import { type Act, type CartKind, onProsesSimpanPembelian } from './save';
import { editLine, fillFromOrder, recount, renewDay, setHeader, setPurchase, startPurchase, takeOver } from './state';

// a file's address is what it holds
jest.mock('#/core/device/files', () => ({
  writeDocument: async (_name: string, text: string) => text,
  deleteFile: async () => {},
  appendFile: async (form: FormData, field: string, { uri, name, type }: Record<'uri' | 'name' | 'type', string>) =>
    form.append(field, new Blob([uri], { type }), name),
}));

const office = testOffice();
const { dispatch, getState } = makeStore();
const purchase = () => getState().pembelianReducer;

/** Enters an invoice with one strip of Paracetamol. */
async function enter(pemofaktur: string) {
  await signInAs(office, 'budi');
  await dispatch(startPurchase());
  dispatch(setHeader({ pemofaktur, supid: 2 }));
  const [item] = await apiPencarian({ ...firstPage, gudid: 1, pemojenis: 'TUNAI', cariItem: 'PCT500' }, 'obatkode_obatnama');
  await dispatch(addItem(item!));
  dispatch(editLine(0, (line) => ({ ...line, pemdonobatch: 'B1', pemdoexpired: '5 Mar 2029' })));
}

/** Takes over the one purchase that waits with this status. */
async function take(pemostatus: number, carimobile = 'F1') {
  await dispatch(startPurchase());
  const today = tglPendek(new Date());
  const rows = await apiPemCariPending({ ...firstPage, carimobile, tanggalawal: today, tanggalakhir: today, pemostatus });
  expect(rows).toHaveLength(1);
  const { pembelian, detail_pembelian } = await apiPemPilihPending(rows[0]!.pemoid);
  dispatch(takeOver(pembelian, detail_pembelian.map(cartLine)));
}

test('a purchase goes from hand to hand, and the log tells of each', async () => {
  await enter('F1');
  const road: [CartKind, Act, status: number, operation: string, said: string][] = [
    ['entry', 'PENDING', 3, 'create-pending', 'Pembelian berhasil disimpan'],
    ['entry', 'PENDING', 3, 'update-pending', 'Pembelian pending berhasil diupdate'],
    ['entry', 'SIMPAN', 4, 'update-pending', 'Pembelian berhasil disimpan'],
    ['verification', 'PENDING', 4, 'update-pending', 'Pembelian berhasil dipending.'],
    ['verification', 'BATAL', 3, 'update-pending', 'Pembelian berhasil dibatalkan dari verifikasi.'],
    ['entry', 'SIMPAN', 4, 'update-pending', 'Pembelian berhasil disimpan'],
    ['verification', 'SIMPAN', 1, 'create', 'Pembelian telah berhasil disimpan.'],
  ];
  for (const [at, [cart, act, status, operation, message]] of road.entries()) {
    if (at) await take(road[at - 1]![2]);
    expect(await dispatch(onProsesSimpanPembelian(cart, act))).toEqual({ done: true, title: 'Proses Berhasil', message });
    expect(office.bodies(`mob-pembelian/${operation}`).at(-1)).toMatchObject({ model: { pemostatus: String(status), pemofaktur: 'F1' } });
  }
  // the entry cart and a booking tell before the request, too; nothing was changed on the way
  const entries = () => office.bodies('purchasing/log-user');
  await waitFor(() => expect(entries()).toHaveLength(12));
  expect(entries().at(-1)).toMatchObject({
    keterangan: expect.stringMatching(/^Melakukan Proses Verifikasi .* No. PO : -, No. Faktur : F1, .* Jenis : Tunai \(Kas\)$/),
    before: '{"-":""}',
    after: expect.stringMatching('Paracetamol 500 mg - \\(B1 - 5 Mar 2029\\) - 1 Strip'),
  });
});

test('somebody else has entered the invoice; a refusal is told in its own words; nothing is lost', async () => {
  await enter('F1');
  dispatch(setHeader({ uid: 2 }));
  expect(await dispatch(onProsesSimpanPembelian('entry', 'SIMPAN'))).toMatchObject({ done: true });
  await enter('F1');
  const before = purchase();
  expect(await dispatch(onProsesSimpanPembelian('entry', 'SIMPAN'))).toMatchObject({ done: false, title: 'No. Faktur sudah digunakan' });
  dispatch(setHeader({ pemofaktur: 'F2' }));
  office.trouble({ match: 'create-pending', does: 'answer', status: 500, body: { message: 'Server penuh' } });
  expect(await dispatch(onProsesSimpanPembelian('entry', 'SIMPAN'))).toMatchObject({
    done: false,
    message: expect.stringMatching('Server penuh'),
  });
  expect(purchase().cart).toEqual(before.cart);
});

test('what was entered, changed or submitted on another phone meanwhile is not written over', async () => {
  const press = (act: Act) => dispatch(onProsesSimpanPembelian('entry', act));
  await enter('F1');
  await press('PENDING');
  await enter('F1');
  expect(await press('SIMPAN')).toMatchObject({ done: false, title: 'No. Faktur sudah digunakan' });

  await take(3);
  const here = purchase();
  await press('SIMPAN');
  for (const field of ['pemHeader', 'cart', 'pemLogBefore'] as const) dispatch(setPurchase(field, here[field]));
  expect(await press('PENDING')).toMatchObject({ done: false, message: 'Faktur F1 sudah diproses.' });
  expect(papersOf(booksAt(office.world, '101'), ['purchase'], undefined, ['draft']).find(({ no }) => no === 'F1')?.status).toBe(4);
});

test('what colleagues have made of a purchase whose save got no answer is neither written over nor entered again', async () => {
  const books = booksAt(office.world, '101');
  const stored = () => papersOf(books, ['purchase'], undefined, ['draft', 'booked']).filter(({ no }) => /^F\d$/.test(no));
  const press = () => dispatch(onProsesSimpanPembelian('entry', 'PENDING'));
  await enter('F1');
  office.trouble({ match: 'create-pending', does: 'answer-lost' });
  expect(await press()).toMatchObject({ done: false, message: expect.stringMatching('Mungkin sudah tersimpan') });
  post(books, { ...stored()[0]!, gudid: 2 });
  expect(await press()).toMatchObject({ done: false, message: expect.stringMatching('^Faktur F1 sudah diubah pengguna lain') });

  await enter('F2');
  office.trouble({ match: 'create-pending', does: 'answer-lost' });
  await press();
  post(books, { ...stored()[1]!, state: 'booked', status: 1, due: '2029-01-31' });
  dispatch(setHeader({ pemofaktur: 'F3' }));
  expect(await press()).toMatchObject({ done: false, message: 'Faktur F2 sudah diproses.' });
  expect(stored()).toMatchObject([{ no: 'F1', gudid: 2 }, { no: 'F2' }]);
});

test("whose number was wrong enters his invoice under the right one, also when a colleague's has the wrong one by now", async () => {
  await enter('F1');
  office.trouble({ match: 'create-pending', does: 'lost' });
  await dispatch(onProsesSimpanPembelian('entry', 'PENDING'));
  const his = purchase();
  await enter('F1');
  dispatch(setHeader({ uid: 2 }));
  expect(await dispatch(onProsesSimpanPembelian('entry', 'PENDING'))).toMatchObject({ done: true });
  for (const field of ['pemHeader', 'cart', 'unanswered'] as const) dispatch(setPurchase(field, his[field]));
  expect(await dispatch(onProsesSimpanPembelian('entry', 'PENDING'))).toMatchObject({ title: 'No. Faktur sudah digunakan' });
  dispatch(setHeader({ pemofaktur: 'F2' }));
  expect(await dispatch(onProsesSimpanPembelian('entry', 'PENDING'))).toMatchObject({ done: true });
});

test("the next supplier's order leaves an invoice alone that may be saved", async () => {
  await enter('F1');
  office.trouble({ match: 'create-pending', does: 'answer-lost' });
  await dispatch(onProsesSimpanPembelian('entry', 'PENDING'));
  const { cart } = purchase();
  dispatch(fillFromOrder({ data_po: { poid: 0, pono: '', supid: 1 }, detail_po: [] } as unknown as Order, plain));
  dispatch(setPurchase('cart', cart));
  dispatch(recount());
  dispatch(setHeader({ pemofaktur: 'F2' }));
  expect(await dispatch(onProsesSimpanPembelian('entry', 'PENDING'))).toMatchObject({ done: true });
  expect(papersOf(booksAt(office.world, '101'), ['purchase'], undefined, ['draft']).slice(-2)).toMatchObject([{ no: 'F1' }, { no: 'F2' }]);
});

test.each([
  ['a bonus', () => editLine(0, (line) => ({ ...line, pemdobonusjumlah: '2', batch_bonus: 'B9', exp_bonus: '5 Mar 2029' }))],
  ['the day of the invoice', () => setHeader({ pemotanggal: '2 Jan 2025' })],
])('%s that a colleague has entered meanwhile is not written over', async (_, change) => {
  const press = () => dispatch(onProsesSimpanPembelian('entry', 'PENDING'));
  await enter('F1');
  await press();
  await take(3);
  const here = purchase();
  dispatch(change());
  expect(await press()).toMatchObject({ done: true });
  for (const field of ['pemHeader', 'cart', 'pemLogBefore'] as const) dispatch(setPurchase(field, here[field]));
  expect(await press()).toMatchObject({ done: false, message: expect.stringMatching('^Faktur F1 sudah diubah pengguna lain') });
});

test('of two verifiers of one purchase the second is told that its prices have changed', async () => {
  const press = (act: Act) => dispatch(onProsesSimpanPembelian('verification', act));
  await enter('F1');
  await dispatch(onProsesSimpanPembelian('entry', 'SIMPAN'));
  await take(4);
  const here = purchase();
  dispatch(editLine(0, (line) => ({ ...line, hrgjual1: '9900' })));
  expect(await press('PENDING')).toMatchObject({ done: true });
  for (const field of ['pemHeader', 'cart', 'pemLogBefore'] as const) dispatch(setPurchase(field, here[field]));
  expect(await press('SIMPAN')).toMatchObject({ done: false, message: expect.stringMatching('^Faktur F1 sudah diubah pengguna lain') });
  await take(4);
  expect(purchase().cart[0]!.hrgjual1).toBe('9900');
  expect(await press('SIMPAN')).toMatchObject({ done: true });
});

test('a kept purchase whose removal got no answer leaves the cart with the next try', async () => {
  await enter('F1');
  await dispatch(onProsesSimpanPembelian('entry', 'PENDING'));
  await take(3);
  office.trouble({ match: 'hapus-pending', does: 'answer-lost' });
  await expect(dispatch(emptyCart())).rejects.toThrow('Gagal menghapus data pending pembelian');
  expect(purchase().cart).toHaveLength(1);
  await expect(dispatch(emptyCart())).rejects.toThrow('Faktur F1 sudah dihapus.');
  expect(purchase()).toMatchObject({ cart: [], pemHeader: { pemoid: '', pemostatus: '1' } });
});

test('goods for nothing still have their costs, but not those of the cart before', async () => {
  await enter('F1');
  dispatch(setHeader({ pemobiaya: '7000.00' }));
  await dispatch(emptyCart());
  expect(purchase().pemHeader.pemobiaya).toBe('0');
  dispatch(setHeader({ pemobiaya: '5000.00' }));
  const [item] = await apiPencarian({ ...firstPage, gudid: 1, pemojenis: 'TUNAI', cariItem: 'PCT500' }, 'obatkode_obatnama');
  await dispatch(addItem({ ...item!, hrgbeli: 0 }));
  expect(purchase().pemHeader.pemograndtotal).toBe('5000.00');
});

const requests = ['mob-pembelian/cek', 'upload-json', 'create', 'log-user', 'before-sync'];
test.each(requests.flatMap((match) => (['lost', 'answer-lost'] as const).map((does) => [match, does] as const)))(
  'whoever presses again when %s is %s has bought once',
  async (match, does) => {
    const until = async (cart: CartKind) => {
      office.trouble({ match, does });
      const press = () => dispatch(onProsesSimpanPembelian(cart, 'SIMPAN')).catch(() => undefined);
      for (let tries = 1; !(await press())?.done; tries++) expect(tries).toBeLessThan(3);
    };
    await enter('F3');
    const books = booksAt(office.world, '101');
    const before = stockOf(books, 1, 1);
    await until('entry');
    await take(4, 'F3');
    await until('verification');
    expect(papersOf(books, ['purchase'], undefined, ['draft', 'booked']).filter(({ no }) => no === 'F3')).toMatchObject([
      { state: 'booked' },
    ]);
    expect(stockOf(books, 1, 1) - before).toBe(10);
  },
);

test('an invoice in a cart that has been open since yesterday is of today; a due date that was chosen stays', () => {
  const [yesterday, pemodeadline] = ['1 Jan 2025', '1 Mar 2025'];
  dispatch(setPurchase('begun', yesterday));
  dispatch(setHeader({ pemofaktur: '', pemotanggal: yesterday, pemodeadline }));
  dispatch(renewDay());
  expect(purchase().pemHeader).toMatchObject({ pemotanggal: tglPendek(new Date()), pemodeadline });
  // so is another one in a cart that was emptied
  dispatch(setPurchase('begun', yesterday));
  dispatch(setHeader({ pemofaktur: 'F1', pemotanggal: yesterday }));
  dispatch(renewDay());
  expect(purchase().pemHeader).toMatchObject({ pemotanggal: yesterday });
  dispatch(renewDay(true));
  expect(purchase().pemHeader).toMatchObject({ pemotanggal: tglPendek(new Date()) });
});

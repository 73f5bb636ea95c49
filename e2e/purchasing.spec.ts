import type { Locator } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import { papersOf, stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { button, expect, nextCode, open, phone, scan, screen, signedIn, test } from './office';
import { cart, enter, idle, openEntry, say, takeForVerification } from './purchasing';

const papers = (office: Office, number: string) =>
  papersOf(booksAt(office.world, '101'), ['purchase'], undefined, ['draft', 'booked']).filter(({ no }) => no === number);

test('an invoice is entered, verified and booked; the till sells at its price', async ({ page, office }) => {
  await openEntry(page, office);
  await enter(page, office, 'INV-1');
  // a phone held sideways shows a line whole, too
  await page.setViewportSize({ width: 640, height: 360 });
  await expect(button(page, /^Paracetamol 500 mg/)).toBeInViewport({ ratio: 1 });
  await page.setViewportSize(phone);
  await button(page, 'AJUKAN VERIFIKASI').click();
  await say(page, 'YA');
  await expect(page.getByText('Pembelian berhasil disimpan')).toBeVisible();
  await expect(button(page, 'LANJUTKAN')).toBeAttached();
  // a code of the next purchase doesn't close the message unread
  await page.waitForTimeout(300);
  await scan(page, '8991234000002');
  await say(page, 'OK');
  await expect(page.getByText('1 barcode menunggu nomor faktur')).toBeVisible();
  await expect(button(page, 'Klik untuk mengisi nomor faktur')).toBeVisible();
  const [waiting] = papers(office, 'INV-1');
  expect(waiting).toMatchObject({ state: 'draft', status: 4, lines: [{ nobatch: 'B77' }, { nobatch: 'B77' }] });

  const stock = () => stockOf(booksAt(office.world, '101'), 1, 1);
  const before = stock();
  await takeForVerification(page, 'INV-1');
  await button(page, 'PROSES VERIFIKASI').click();
  await say(page, 'YA');
  await expect(page.getByText('Pembelian telah berhasil disimpan.')).toBeVisible();
  await say(page, 'OK');
  expect(papers(office, 'INV-1')).toMatchObject([{ state: 'booked' }]);
  expect(stock() - before).toBe(30);

  // one that was entered at the price before doesn't bring it back unasked
  post(booksAt(office.world, '101'), { ...waiting!, id: undefined, key: undefined, no: 'INV-0' });
  await idle(page);
  await button(page, 'Klik untuk memilih faktur').click();
  await screen(page, 'menuVerifikasiPembelianCari').getByText('INV-0').click();
  await button(page, 'PROSES VERIFIKASI').click();
  await say(page, 'YA');
  await expect(page.getByRole('dialog').getByText(/Harga Jual 1 : .*, sekarang 5\.200,00/)).toBeVisible();
  await button(page, 'PAKAI HARGA SEKARANG').click();
  await expect(page.getByText('Pembelian telah berhasil disimpan.')).toBeVisible();
  await say(page, 'OK');

  await idle(page);
  await open(page, 'Home', { screen: 'menuSearchObat' });
  const search = page.getByLabel('Cari Barcode / Kode Obat / Nama Obat');
  await search.fill('PCT500');
  await search.press('Enter');
  await expect(screen(page, 'menuSearchObat').getByText('5.200')).toBeVisible();
  await open(page, 'Home', { screen: 'menuLapPembelian' });
  await expect(screen(page, 'menuLapPembelian').getByText('INV-1')).toBeVisible();
});

test('whatever gets lost or is pressed twice, an invoice is there once and the cart stays until then', async ({ page, office }) => {
  await openEntry(page, office);
  await enter(page, office, 'INV-2', { warehouse: 'Etalase Depan' });
  const submit = async (answer: string | RegExp) => {
    await button(page, 'AJUKAN VERIFIKASI').dblclick();
    await page.getByRole('dialog').getByRole('button', { name: 'YA' }).dblclick();
    await expect(page.getByRole('dialog').getByText(answer)).toBeVisible();
    await say(page, 'OK');
  };
  office.trouble({ match: 'mob-pembelian/cek', does: 'lost' });
  await submit('Proses Cek Faktur gagal');
  office.trouble({ match: 'sys/upload-json', does: 'answer', status: 500 });
  await submit('Terjadi kesalahan ketika upload file');
  office.trouble({ match: 'create-pending', does: 'answer', body: { status: 0, message: 'Tutup buku' } });
  await submit('Tutup buku');
  office.trouble({ match: 'create-pending', does: 'answer-lost' });
  await submit(/Mungkin sudah tersimpan/);
  await expect(screen(page, cart).getByText('B77')).toBeVisible();
  // who gives up the cart doesn't give up what the server may have
  await button(page, 'Kosongkan keranjang').click();
  await expect(page.getByRole('dialog').getByText(/Faktur INV-2 mungkin sudah tersimpan/)).toBeVisible();
  await say(page, 'TIDAK');
  // its number is in use by itself
  await page.getByText('Faktur : INV-2').click();
  await screen(page, 'menuPembelianDetail').getByRole('button', { name: 'SIMPAN' }).click();
  await say(page, 'YA');
  await submit('Pembelian berhasil disimpan');
  expect(papers(office, 'INV-2')).toMatchObject([{ state: 'draft', status: 4, lines: [{ base: 20 }, { base: 10, cost: 0 }] }]);

  // the outlet's own warehouse isn't that of the purchase, however late it becomes known
  await page.reload();
  office.trouble({ match: 'sup_akun', does: 'lost' });
  await open(page, 'Home', { screen: 'menuVerifikasiPembelian' });
  await expect(page.getByText('Gagal mengambil data detail pembelian')).toBeVisible();
  await say(page, 'OK');
  await takeForVerification(page, 'INV-2');
  const stock = () => stockOf(booksAt(office.world, '101'), 1, 2);
  const before = stock();
  const book = async (answer: string | RegExp) => {
    await button(page, 'PROSES VERIFIKASI').click();
    await say(page, 'YA');
    await expect(page.getByRole('dialog').getByText(answer)).toBeVisible();
    await say(page, 'OK');
  };
  office.trouble({ match: 'mob-pembelian/create', does: 'answer-lost' });
  await book(/Mungkin sudah tersimpan/);
  await book('Pembelian telah berhasil disimpan.');
  expect(stock() - before).toBe(30);
});

test('orders and invoices that were left fill the cart after a question; a kept one can be removed', async ({ page, office }) => {
  await openEntry(page, office);
  const books = booksAt(office.world, '101');
  const order = papersOf(books, ['order']).at(-1)!;
  const kept = papersOf(books, ['purchase'], undefined, ['draft']).find(({ status }) => status === 3)!;
  const entry = screen(page, cart);
  await scan(page, '8991234000001');
  await expect(page.getByText('1 barcode menunggu nomor faktur')).toBeVisible();
  await button(page, 'Klik untuk mengisi nomor faktur').click();
  const invoice = screen(page, 'menuPembelianDetail');
  const number = invoice.getByPlaceholder('No. PO');
  await number.fill('tidak ada');
  await number.press('Enter');
  await expect(page.getByText('Data PO tidak ditemukan')).toBeVisible();
  await say(page, 'OK');
  await idle(page);
  // with the blank that a keyboard puts behind a word, here and below
  await number.fill(`${order.no} `);
  await number.press('Enter');
  await say(page, 'YA');
  const lines = entry.getByRole('button', { name: /^Hapus / });
  await expect(lines).toHaveCount(order.lines.length);

  await button(page, 'Klik untuk mengisi nomor faktur').click();
  await invoice.getByRole('button', { name: 'Cari', exact: true }).click();
  const orders = screen(page, 'menuPembelianCariPo');
  await orders.getByRole('button', { name: /^Tanggal Awal/ }).click();
  await page.locator('input[type=date]').fill('2020-01-01');
  await page.keyboard.press('Enter');
  await orders.getByText(order.no).click();
  await expect(page.getByText('Sudah ada item di keranjang')).toBeVisible();
  await say(page, 'YA');
  await expect(number).toHaveValue(order.no);
  await invoice.getByLabel('No. Faktur').fill('INV-3');
  await invoice.getByRole('button', { name: 'SIMPAN' }).click();
  await say(page, 'YA');
  // what was ordered isn't bought once more for having been scanned before
  await expect(page.getByText('1 barcode dipindai sebelum ada nomor faktur.')).toBeVisible();
  await say(page, 'TIDAK');
  await idle(page);

  await button(page, 'Kosongkan keranjang').click();
  await say(page, 'YA');
  await button(page, 'LANJUTKAN').click();
  const pending = screen(page, 'menuPembelianCariPending');
  // another phone has submitted it meanwhile
  const refuse = () => office.trouble({ match: 'hapus-pending', does: 'answer', body: { status: 0, message: 'Faktur sudah diproses.' } });
  const remove = async (what: Locator, answer: string) => {
    await what.click();
    await say(page, 'YA');
    await expect(page.getByText(answer)).toBeVisible();
    await say(page, 'OK');
  };
  refuse();
  await remove(pending.getByRole('button', { name: /^Hapus / }), 'Faktur sudah diproses.');
  await pending.getByRole('button', { name: /^Pilih / }).click();
  await expect(lines).toHaveCount(kept.lines.length);
  refuse();
  await remove(button(page, 'Kosongkan keranjang'), 'Faktur sudah diproses.');
  await expect(lines).toHaveCount(0);
  await button(page, 'LANJUTKAN').click();
  await pending.getByRole('button', { name: /^Pilih / }).click();
  await expect(lines).toHaveCount(kept.lines.length);
  // a colleague has changed it: it takes the place of the cart once it is picked again
  post(books, { ...kept, gudid: 2 });
  const keep = async (answer: string) => {
    await button(page, 'SIMPAN').click();
    await say(page, 'YA');
    await expect(page.getByText(answer)).toBeVisible();
    await say(page, 'OK');
  };
  await keep('Silakan pilih kembali faktur itu.');
  await pending.getByRole('button', { name: /^Pilih / }).click();
  await say(page, 'YA');
  await keep('Pembelian pending berhasil diupdate');
  expect(papers(office, kept.no)).toMatchObject([{ state: 'draft', status: 3, gudid: 2 }]);
  await button(page, 'LANJUTKAN').click();
  await pending.getByRole('button', { name: /^Pilih / }).click();
  await remove(button(page, 'Kosongkan keranjang'), 'Proses hapus data pending berhasil');
  await button(page, 'LANJUTKAN').click();
  await expect(pending.getByText('Tidak ada data yang ditemukan')).toBeVisible();
});

test('a new supplier and a new warehouse can be chosen at once; no scan is lost; leaving asks first', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuStokopnamebatch' });
  // the first count after a start asks where
  await expect(page.getByRole('dialog', { name: 'Pilih Gudang' }).getByText('Gudang Utama')).toBeVisible();
  await openEntry(page, office);
  // who has the goods in hand scans them before there is an invoice
  await scan(page, '8991234000002', '8991234000003');
  await expect(page.getByText('2 barcode menunggu nomor faktur')).toBeVisible();
  await screen(page, cart).getByPlaceholder('Cari Barcode/Kode/Nama Obat').click();
  await scan(page, '8991234000002');
  await expect(page.getByText('No. Faktur tidak boleh kosong')).toBeVisible();
  await say(page, 'OK');
  await button(page, 'Klik untuk mengisi nomor faktur').click();
  const invoice = screen(page, 'menuPembelianDetail');
  // the way back keeps the number, also before there is a supplier, without the blank that a keyboard puts behind a word
  await invoice.getByLabel('No. Faktur').fill('INV-4 ');
  await invoice.getByRole('button', { name: 'Kembali' }).click();
  await say(page, 'YA');
  const quantities = screen(page, cart).getByLabel(/^Jumlah /);
  await expect(quantities).toHaveCount(2);
  await expect(quantities.first()).toHaveValue('2,00');
  await page.getByText('Faktur : INV-4').click();
  await expect(invoice.getByLabel('No. Faktur')).toHaveValue('INV-4');
  office.trouble({ match: 'UtilStokOpnameLoadGudang', does: 'lost' });
  for (const [kind, name] of [
    ['Supplier', 'PT Obat Baru'],
    ['Gudang', 'Gudang Lantai 2'],
  ] as const) {
    await invoice.getByRole('button', { name: new RegExp(`^${kind}`) }).click();
    office.trouble({ match: 'getkode', does: 'lost' });
    await button(page, `Tambah ${kind}`).click();
    const form = screen(page, `menuPembelianTambah${kind}`);
    await expect(page.getByText(`Gagal mendapatkan kode ${kind.toLowerCase()}`)).toBeVisible();
    await say(page, 'OK');
    await form.getByRole('button', { name: 'SIMPAN' }).click();
    await expect(page.getByRole('dialog').getByText('Nama tidak boleh kosong')).toBeVisible();
    await say(page, 'OK');
    await form.getByLabel('Nama', { exact: true }).fill(`${name} `);
    office.trouble({ match: `ap${kind.toLowerCase()}/create`, does: 'answer-lost' });
    await form.getByRole('button', { name: 'SIMPAN' }).click();
    await say(page, 'YA');
    await say(page, 'OK');
    // whoever goes back instead finds it in the list
    if (kind === 'Gudang') await form.getByRole('button', { name: 'BATAL' }).click();
    else {
      await form.getByRole('button', { name: 'SIMPAN' }).click();
      await say(page, 'YA');
      await expect(page.getByText(`${kind} berhasil ditambah`)).toBeVisible();
      await say(page, 'OK');
    }
    await button(page, `Pilih ${name}`).click();
    await expect(invoice.getByText(name)).toBeVisible();
  }
  const made = [...booksAt(office.world, '101').suppliers.values()].filter(({ supnama }) => supnama === 'PT Obat Baru');
  expect(made).toEqual([expect.objectContaining({ supkode: expect.stringMatching(/./) })]);
  // who opens the list again has counts and reports hear of the new warehouse, too
  await invoice.getByRole('button', { name: /^Gudang/ }).click();
  // none is called like an item
  await page.getByPlaceholder('Ketik Nama Gudang').click();
  await scan(page, '8991234000002');
  await button(page, 'Pilih Gudang Utama').click();

  await invoice.getByRole('button', { name: 'Kembali' }).click();
  await say(page, 'YA');
  await expect(quantities.first()).toHaveValue('3,00');
  await idle(page);
  // a scan during a message neither answers it nor is lost
  await screen(page, cart).getByPlaceholder('Cari Barcode/Kode/Nama Obat').click();
  await scan(page, '0000000000001');
  await expect(page.getByText('Obat tidak ditemukan')).toBeVisible();
  await scan(page, '8991234000001');
  await say(page, 'OK');
  const quantity = screen(page, cart).getByLabel('Jumlah Paracetamol 500 mg');
  await expect(quantity).toHaveValue('1,00');
  // nor after a tap on what nobody can type into, or behind the words of the search before
  await quantity.click({ force: true });
  await nextCode(page);
  const search = screen(page, cart).getByPlaceholder('Cari Barcode/Kode/Nama Obat');
  await search.fill('PCT500');
  await search.press('Enter');
  await expect(quantity).toHaveValue('2,00');
  await search.press('End');
  await scan(page, '8991234000001');
  await expect(quantity).toHaveValue('3,00');
  // what was bought still stands in the search: its icon leads to the others
  await screen(page, cart).getByRole('button', { name: 'Cari', exact: true }).click();
  await screen(page, 'menuPembelianCari').getByRole('button', { name: 'Kembali' }).click();
  await expect(quantity).toHaveValue('3,00');
  for (const left of ['2,00', '1,00']) {
    await button(page, 'Kurangi Paracetamol 500 mg').click();
    await expect(quantity).toHaveValue(left);
  }

  // nor does one during a question, here or on a screen above: it waits for the answer
  await screen(page, cart).getByRole('button', { name: 'Kembali' }).click();
  await scan(page, '8991234000001');
  await expect(quantity).toHaveValue('1,00');
  await say(page, 'TIDAK');
  await expect(quantity).toHaveValue('2,00');
  await page.getByText('Faktur : INV-4').click();
  await invoice.getByRole('button', { name: 'Kembali' }).click();
  await scan(page, '8991234000001');
  await say(page, 'YA');
  await expect(quantity).toHaveValue('3,00');

  // on the search one code takes the place of the other
  await screen(page, cart).getByRole('button', { name: 'Kosongkan', exact: true }).click();
  await screen(page, cart).getByRole('button', { name: 'Cari', exact: true }).click();
  await expect(screen(page, 'menuPembelianCari').getByText('Paracetamol 500 mg')).toBeVisible();
  for (const [code, found] of [
    ['8991234000002', 'Amoxicillin 500 mg'],
    ['8991234000001', 'Paracetamol 500 mg'],
  ] as const) {
    await nextCode(page);
    await scan(page, code);
    await expect(screen(page, 'menuPembelianCari').getByRole('button', { name: /^Pilih / })).toHaveAccessibleName(`Pilih ${found}`);
  }
  const looked = screen(page, 'menuPembelianCari').getByPlaceholder('Cari Barcode/Kode/Nama Obat');
  await looked.click();
  await scan(page, '8991234000002');
  await expect(looked).toHaveValue('8991234000002');
  await screen(page, 'menuPembelianCari').getByRole('button', { name: 'Kembali' }).click();

  // a code that is scanned into the bonus is no quantity
  await screen(page, cart)
    .getByRole('button', { name: /^Paracetamol 500 mg/ })
    .click();
  const editor = screen(page, 'menuPembelianUbah');
  await editor.getByRole('button', { name: 'Bonus', exact: true }).click();
  await editor.getByLabel('Jumlah', { exact: true }).last().click();
  await scan(page, '8991234000001');
  await editor.getByRole('button', { name: 'SIMPAN' }).click();
  await expect(page.getByText('8991234000001 adalah barcode, bukan jumlah bonus')).toBeVisible();
  await say(page, 'OK');
  await editor.getByRole('button', { name: 'Kembali' }).click();
  await screen(page, cart).getByRole('button', { name: 'Kembali' }).click();
  await say(page, 'YA');
  await expect(page.getByRole('tab', { name: 'Akun' })).toBeVisible();
  // what lies in the new warehouse can be counted
  await open(page, 'Home', { screen: 'menuStokopnamebatch' });
  await expect(page.getByText('Gudang Lantai 2')).toBeVisible();
});

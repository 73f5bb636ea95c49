import type { Page } from '@playwright/test';

import { stored } from '@backoffice/cloud/storage';
import { linksOf } from '@backoffice/inventory/matching';
import { activityLog, stockNotices } from '@backoffice/logs/feature';
import type { Office } from '@backoffice/server/office';
import { papersOf, stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { button, expect, nextCode, open, scan, screen, signedIn, test } from './office';

const paracetamol = '8991234000001';
const store = 3;

/** Puts goods on the shelf of a warehouse that holds nothing else. */
function shelve(office: Office, obatid: number, batches: Record<string, [base: number, expired: string]>, cost = 400) {
  const books = booksAt(office.world, '101');
  books.warehouses.set(store, { gudid: store, gudkode: 'GD03', gudnama: 'Lemari Baru', guddefault: 0 });
  const lines = Object.entries(batches).map(([nobatch, [base, expired]]) => ({
    ...{ obatid, sodid: obatid * 10, qty: base, base, price: 0, total: 0, cost },
    ...{ nobatch, expired },
  }));
  post(books, { kind: 'opening', state: 'booked', no: 'AWAL', at: office.world.now, uid: 1, gudid: store, lines, total: 0 });
}

/** One tablet goes over the counter. */
function sellOne(office: Office) {
  const lines = [{ obatid: 1, sodid: 10, qty: 1, base: 1, price: 500, total: 500 }];
  const sale = { kind: 'sale', state: 'booked', no: 'PJ', at: office.world.now, uid: 1, gudid: store, lines, total: 500 } as const;
  post(booksAt(office.world, '101'), sale, [{ akid: 1, amount: 500, method: 'tunai' }]);
}

async function chooseWarehouse(page: Page, name: string, asked = false) {
  if (!asked) await page.getByRole('button', { name: /^Gudang/ }).click();
  await page.getByRole('dialog').getByText(name).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

async function openCount(page: Page, office: Office, route = 'menuStokopnamebatch') {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: route });
  // the first count after a start asks for it
  await chooseWarehouse(page, 'Lemari Baru', true);
}

async function find(page: Page, code: string) {
  await page.getByLabel('Ketik Barcode / Nama Obat').click();
  await scan(page, code);
}

const stock = (office: Office, obatid = 1) => stockOf(booksAt(office.world, '101'), obatid, store);
const counts = (office: Office) => papersOf(booksAt(office.world, '101'), ['count']).filter(({ gudid }) => gudid === store);

test('three batches are counted, the first to expire first; one that has changed is counted again', async ({ page, office }) => {
  shelve(office, 1, { LAMA: [125, '2098-03-01'], BARU: [10, '2099-01-01'], DEKAT: [9, '2097-09-01'] });
  await openCount(page, office);
  await find(page, paracetamol);
  const fields = page.getByLabel(/^Stok Nyata /);
  await expect(fields).toHaveCount(9);
  await expect(fields.first()).toHaveAccessibleName('Stok Nyata DEKAT Tablet');
  const found = (batch: string, unit: string) => page.getByLabel(`Stok Nyata ${batch} ${unit}`);

  await found('DEKAT', 'Tablet').fill('7');
  await button(page, 'Proses').click();
  await expect(page.getByText('Kolom Stok Nyata tidak boleh kosong ( LAMA, BARU, DEKAT )')).toBeVisible();
  await button(page, 'OK').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await found('DEKAT', 'Tablet').focus();
  // a code that was meant for the search is no stock, also that of a whole strip
  await scan(page, `${paracetamol}1`);
  await expect(page.getByText(`${paracetamol}1 adalah barcode, bukan jumlah stok`)).toBeVisible();
  await button(page, 'OK').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(found('DEKAT', 'Tablet')).toHaveValue('7.00');
  await found('DEKAT', 'Tablet').focus();
  await scan(page, '7', '0', '0', '5', '2', '1', '0', '1', '0');
  await expect(found('LAMA', 'Strip')).toHaveValue('2.00');
  // one is sold: before its shelf was counted, or after?
  sellOne(office);
  await button(page, 'Proses').click();
  await expect(page.getByText('Stok obat berubah selama penghitungan, silakan hitung ulang.')).toBeVisible();
  await button(page, 'OK').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await found('DEKAT', 'Tablet').focus();
  await scan(page, '6', '0', '0');

  office.trouble({ match: 'stokOpnamebatchv2', does: 'late', ms: 1500 });
  await button(page, 'Proses').click();
  // the next item is scanned while this one is saved
  await nextCode(page);
  await scan(page, paracetamol);
  await expect(page.getByText('Stok opname berhasil disimpan')).toBeVisible();
  // two were missing, and one was sold
  expect(stock(office)).toBe(144 - 2 - 1);
  expect(activityLog(office.world).slice(-3)).toMatchObject([
    {
      keterangan: expect.stringContaining('LAMA menjadi 1 Box 2 Strip 5 Tablet'),
      before: '{"stok awal":"125,00 Tablet"}',
      url: 'stokopname',
    },
    { keterangan: expect.stringContaining('BARU') },
    { keterangan: expect.stringContaining('DEKAT menjadi 0 Box 0 Strip 6 Tablet'), after: '{"stok nyata":"6,00 Tablet"}' },
  ]);
  expect(stockNotices(office.world)).toEqual([]);

  // it is there while the message still is
  await found('BARU', 'Tablet').fill('3');
  await button(page, 'Ok').click();
  await page.waitForTimeout(300);
  await expect(found('BARU', 'Tablet')).toHaveValue('3.00');

  // from the search a tap leads back to the counts
  await button(page, 'Cari obat lain').click();
  await page.getByLabel('Ketik Barcode / Nama Obat').click();
  await found('DEKAT', 'Tablet').click();
  await page.waitForTimeout(300);
  await expect(found('DEKAT', 'Tablet')).toBeFocused();

  // another warehouse has batches of its own
  await page.getByRole('button', { name: /^Gudang/ }).click();
  await page.getByRole('dialog').getByText('Gudang Utama').click();
  await button(page, 'Ya').click();
  await expect(fields.first()).toBeVisible();
  await expect(found('BARU', 'Tablet')).toHaveCount(0);

  // and doesn't close the list of what was found
  await button(page, 'Cari obat lain').click();
  await find(page, 'paracetamol');
  await expect(button(page, 'Pilih Paracetamol 500 mg')).toBeVisible();
  await chooseWarehouse(page, 'Lemari Baru');
  await page.waitForTimeout(300);
  await expect(button(page, 'Pilih Paracetamol 500 mg')).toBeVisible();

  // nor does a click into its search, from which one tap leads to the counts
  await page.getByLabel('Ketik Barcode / Nama Obat').click();
  await page.waitForTimeout(300);
  await button(page, 'Pilih Paracetamol 500 mg').click();
  await expect(found('BARU', 'Tablet')).toBeVisible();
});

test('where counts begin with 0, nobody takes a whole stock off by a tap too many', async ({ page, office }) => {
  shelve(office, 1, { A1: [10, '2098-03-01'] });
  office.do('sale-settings', { a: '101', features: [118] });
  await openCount(page, office);
  await find(page, paracetamol);
  await expect(page.getByLabel('Stok Nyata A1 Tablet')).toHaveValue('0.00');
  await button(page, 'Proses').click();
  await expect(page.getByText('Stok nyata Paracetamol 500 mg belum diisi. Catat semuanya sebagai 0?')).toBeVisible();
  await button(page, 'Batal').click();
  expect(office.bodies('stokOpnamebatchv2')).toEqual([]);
});

test('goods that came for nothing are a batch of their own: nobody books what is on the shelf for both', async ({ page, office }) => {
  shelve(office, 1, { A1: [20, '2098-03-01'] });
  await openCount(page, office);
  await find(page, paracetamol);
  await page.getByLabel('Stok Nyata A1 Tablet').focus();
  // they come while somebody counts
  shelve(office, 1, { A1: [10, '2098-03-01'] }, 0);
  await scan(page, '30', '0', '0');
  await button(page, 'Proses').click();
  await expect(page.getByText('Stok obat berubah selama penghitungan, silakan hitung ulang.')).toBeVisible();
  await button(page, 'OK').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByLabel('Stok Nyata A1 Tablet').first()).toHaveValue('');
  await expect(page.getByText('Batch ini ada di 2 kartu. Bagi jumlah di rak, jangan diisi 2 kali.')).toHaveCount(2);
  await page.getByLabel('Stok Nyata A1 Tablet').first().focus();
  // the second time in strips
  await scan(page, '30', '0', '0', '0', '3', '0');
  await button(page, 'Proses').click();
  await expect(page.getByText('Jumlah yang sama diisi di dua kartu batch A1.')).toBeVisible();
  await button(page, 'Batal').click();
  expect(stock(office)).toBe(30);
  await page.getByLabel('Stok Nyata A1 Strip').last().fill('0');
  await button(page, 'Proses').click();
  // at that moment the next item is scanned
  await page.getByText('Stok opname berhasil disimpan').waitFor();
  await scan(page, paracetamol);
  await expect(page.getByLabel('Stok Nyata A1 Tablet')).toHaveCount(2);
  expect(stock(office)).toBe(30);
});

test('whatever gets lost, a count stays on the screen and is taken off once', async ({ page, office }) => {
  shelve(office, 1, { A1: [9, '2028-03-01'] });
  await openCount(page, office);
  // a busy server doesn't know that there is no batch
  const busy = { data: { utilitasGroupbatch: { status: 0, Items: null, errors: null } } };
  office.trouble({ match: 'utilitasGroupbatch', does: 'answer', body: busy });
  // nobody has to tap the search once the warehouse is chosen
  await nextCode(page);
  await scan(page, paracetamol);
  await button(page, 'Coba lagi').click();
  const tablets = page.getByLabel('Stok Nyata A1 Tablet');
  await tablets.focus();
  await scan(page, '7', '0', '0');
  const save = async (answer: string | RegExp) => {
    await button(page, 'Proses').click();
    await expect(page.getByRole('dialog').getByText(answer)).toBeVisible();
    await button(page, 'OK').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(tablets).toHaveValue('7.00');
  };
  office.trouble({ match: 'utilitasGroupbatchv2', does: 'lost' });
  await save('Gagal mengambil data Stok obat');
  office.trouble({ match: 'stokOpnamebatchv2', does: 'lost' });
  await save(/^Proses gagal\. Mungkin sudah tersimpan/);
  office.trouble({ match: 'stokOpnamebatchv2', does: 'answer', body: { data: { stokOpnamebatchv2: { gak: null, errors: null } } } });
  await save(/^Proses gagal\. Mungkin sudah tersimpan/);
  expect(counts(office)).toEqual([]);
  office.trouble({ match: 'stokOpnamebatchv2', does: 'answer-lost' });
  await save(/^Proses gagal\. Mungkin sudah tersimpan/);
  await button(page, 'Proses').click();
  await expect(page.getByText('Stok opname sudah tersimpan')).toBeVisible();
  expect(counts(office)).toHaveLength(1);
  expect(stock(office)).toBe(7);

  // one was sold before the shelf was counted: it isn't missing too
  await expect(page.getByLabel('Ketik Barcode / Nama Obat')).toBeFocused();
  await scan(page, paracetamol);
  await tablets.focus();
  sellOne(office);
  await scan(page, '6', '0', '0');
  const recount = async (value: string) => {
    await button(page, 'Proses').click();
    await expect(page.getByText('Stok obat berubah selama penghitungan, silakan hitung ulang.')).toBeVisible();
    await button(page, 'OK').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(tablets).toHaveValue(value);
  };
  // the check comes through, the new stock doesn't
  for (const does of ['late', 'late', 'lost'] as const) office.trouble({ match: 'utilitasGroupbatch', does, ms: 0 });
  await recount('6.00');
  await recount('');
  expect(stock(office)).toBe(6);

  // nobody can tell any more what the stock says
  await tablets.focus();
  await scan(page, '5', '0', '0');
  office.trouble({ match: 'stokOpnamebatchv2', does: 'answer-lost' });
  await button(page, 'Proses').click();
  await button(page, 'OK').click();
  sellOne(office);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await recount('');
  expect(stock(office)).toBe(4);

  // an empty answer isn't an empty shelf
  await tablets.focus();
  await scan(page, '0', '0', '0');
  office.trouble({ match: 'stokOpnamebatchv2', does: 'lost' });
  await button(page, 'Proses').click();
  await button(page, 'OK').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  office.trouble({ match: 'utilitasGroupbatch', does: 'answer', body: busy });
  await button(page, 'Proses').click();
  await expect(page.getByText(/^Gagal mengambil data Stok obat. Mungkin sudah tersimpan/)).toBeVisible();
});

test('the next code opens its item, in the warehouse that is being chosen; what was typed is never given up unasked', async ({
  page,
  office,
}) => {
  const amoxicillin = '8991234000002';
  shelve(office, 1, { P1: [9, '2098-03-01'] });
  shelve(office, 2, { A1: [8, '2098-03-01'] });
  await openCount(page, office);
  const [tablets, capsules] = [page.getByLabel('Stok Nyata P1 Tablet'), page.getByLabel('Stok Nyata A1 Kapsul')];
  const answer = async (text: string | RegExp, choice: string) => {
    await expect(page.getByRole('dialog').getByText(text)).toBeVisible();
    await button(page, choice).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await chooseWarehouse(page, 'Gudang Utama');
  await page.getByRole('button', { name: /^Gudang/ }).click();
  const list = page.getByRole('dialog', { name: 'Pilih Gudang' });
  await nextCode(page);
  await scan(page, paracetamol);
  await page.waitForTimeout(500);
  await list.getByText('Lemari Baru').click();
  await expect(tablets).toBeVisible();
  await nextCode(page);
  await scan(page, amoxicillin);
  await expect(capsules).toBeVisible();

  await capsules.fill('0');
  await page.getByText('DATA DETAIL OBAT').click();
  await nextCode(page);
  await scan(page, paracetamol);
  await answer(/^Stok nyata Amoxicillin 500 mg belum diproses/, 'OK');
  const lost = 'Perubahan yang belum disimpan akan hilang. Lanjutkan?';
  for (const way of ['Beranda', 'Menu']) {
    await button(page, way).click();
    await answer(lost, 'Tidak');
  }
  // the first press leads to the search, the second one out
  await page.keyboard.press('Escape');
  await expect(page.getByLabel('Ketik Barcode / Nama Obat')).toBeVisible();
  await page.keyboard.press('Escape');
  await answer(lost, 'Tidak');
  await nextCode(page);
  await scan(page, paracetamol);
  await answer(lost, 'Tidak');
  await expect(capsules).toHaveValue('0.00');
  await find(page, 'paracetamol');
  await button(page, 'Pilih Paracetamol 500 mg').click();
  await answer(lost, 'Ya');
  await expect(tablets).toHaveValue('');
  await button(page, 'Beranda').click();
  await expect(page.getByTestId('screen stokOpnamebatchScreen')).toHaveCount(0);
});

test('consigned goods are found by name and counted by themselves; the others are told', async ({ page, office }) => {
  shelve(office, 7, { K1: [50, '2028-03-01'] });
  await openCount(page, office, 'menuStokOpnamekonsinyasibatch');
  await find(page, paracetamol);
  await expect(page.getByText(`Obat "${paracetamol}" tidak ditemukan`)).toBeVisible();
  await find(page, 'masker');
  await button(page, 'Pilih Masker Medis 3 Lapis').click();
  for (const typed of ['12,5', '1.250.000']) {
    await page.getByLabel('Stok Nyata K1 Lembar').fill(typed);
    await expect(page.getByText('Input stok nyata harus berupa angka')).toBeVisible();
    await button(page, 'OK').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
  await page.getByLabel('Stok Nyata K1 Lembar').fill('48');
  await page.getByLabel('Stok Nyata K1 Box').fill('0');
  office.trouble({ match: 'create-baru', does: 'hang' });
  await button(page, 'Proses').click();
  await expect(page.getByText('Stok opname berhasil disimpan')).toBeVisible();
  expect(stock(office, 7)).toBe(48);
  await expect.poll(() => stockNotices(office.world)).toEqual([{ appid: '101', products: ['7'] }]);
  await expect(screen(page, 'stokOpnamekonsinyasibatchScreen').getByLabel('Ketik Barcode / Nama Obat')).toBeFocused();
});

const index = 'menuDataMatchingObat';
const name = 'Paracetamol 500 mg';

test('an item is linked to its catalogue entry, unlinked, proposed and withdrawn; the index follows', async ({ page, office }) => {
  const link = () => linksOf(office.world, '101').get(1);
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: index });
  const list = screen(page, index);
  const search = list.getByLabel('Cari Barcode / Kode / Nama Item');
  // one code after the other
  for (const [code, found] of [
    ['8991234000002', 'Amoxicillin 500 mg'],
    [paracetamol, name],
  ] as const) {
    await nextCode(page);
    await scan(page, code);
    await expect(list.getByRole('button', { name: /^PILIH / })).toHaveAccessibleName(`PILIH ${found}`);
  }
  await search.fill(name);
  await search.press('Enter');
  await expect(list.getByText(/item belum terhubung/)).toBeVisible();
  const asked = office.bodies('qMatchingIndex').map(({ variables: { input } }) => input);
  expect(asked.filter(({ c, o }) => c === name && !o).map(({ t }) => t)).toEqual(['barcode', 'kode', 'name']);

  await button(page, `PILIH ${name}`).click();
  const pick = screen(page, 'menuMatchingPilihItem');
  await expect(pick.getByText('[100%] PARACETAMOL 500 MG', { exact: true })).toBeVisible();
  await pick.getByRole('button', { name: 'PILIH PARACETAMOL 500 MG', exact: true }).click();
  const form = screen(page, 'menuMatchingPilihItemConnected');
  const least = form.getByLabel('Masukkan Minimal Pembelian');
  await least.focus();
  await scan(page, paracetamol);
  await button(page, 'HUBUNGKAN').click();
  await expect(page.getByText(`${paracetamol} adalah barcode, bukan minimal pembelian`)).toBeVisible();
  await least.fill('0');
  await button(page, 'HUBUNGKAN').click();
  await expect(page.getByText('Minimal Pembelian tidak boleh 0')).toBeVisible();
  await least.fill('');
  office.trouble({ match: 'mHubungkanObat', does: 'answer', body: { data: { mHubungkanObat: { status: 0 } } } });
  await button(page, 'HUBUNGKAN').click();
  await expect(page.getByText('Terjadi kesalahan saat menghubungkan Obat')).toBeVisible();
  await button(page, 'HUBUNGKAN').click();
  await expect(button(page, `PILIH ${name}`)).toHaveCount(0);
  await expect(search).toHaveValue(name);
  expect(link()).toBe('RVK1');
  expect(stockNotices(office.world)).toEqual([{ appid: '101', products: ['1'] }]);

  await list.getByRole('tab', { name: 'Sudah Terhubung' }).click();
  await button(page, `PILIH ${name}`).click();
  await expect(page.getByText('PARACETAMOL 500 MG', { exact: true })).toBeVisible();
  office.trouble({ match: 'mPutusHubunganObat', does: 'answer-lost' });
  await button(page, 'UBAH DATA').click();
  await expect(page.getByText('Terjadi keselahan')).toBeVisible();
  // a busy server knows of no link, nor of the item
  office.trouble({ match: 'qMatchingIndex', does: 'answer', body: { data: { qMatchingIndex: { status: 0, data: [] } } }, times: 20 });
  await button(page, 'UBAH DATA').click();
  await expect(page.getByText('Terjadi keselahan')).toBeVisible({ timeout: 15_000 });
  office.calm();
  // a colleague's new link isn't the one that was to end
  linksOf(office.world, '101').set(1, 'RVK2');
  await button(page, 'UBAH DATA').click();
  await expect(list.getByRole('tab', { name: 'Belum Terhubung', selected: true })).toBeVisible();
  expect(link()).toBe('RVK2');
  linksOf(office.world, '101').delete(1);
  await expect(async () => {
    // the list may still be reading what was there before
    await search.press('Enter');
    await button(page, `PILIH ${name}`).click({ timeout: 2000 });
  }).toPass();
  await button(page, 'AJUKAN ITEM').click();
  const propose = async (answer: string | RegExp) => {
    await screen(page, 'menuMatchingAjukanItem')
      .getByRole('button', { name: /AJUKAN|BATALKAN/ })
      .click();
    await button(page, 'Ya').click();
    await expect(page.getByRole('dialog').getByText(answer)).toBeVisible();
    await button(page, 'OK').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  office.trouble({ match: 'mMatchingAjukanBaru', does: 'answer-lost' });
  await propose(/Mungkin sudah tersimpan/);
  const proposed = screen(page, 'menuMatchingAjukanItem').getByLabel('Masukkan Minimal Pembelian');
  await proposed.fill(paracetamol);
  await screen(page, 'menuMatchingAjukanItem').getByRole('button', { name: 'AJUKAN ITEM' }).click();
  await expect(page.getByText(`${paracetamol} adalah barcode, bukan minimal pembelian`)).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await proposed.fill('5');
  await propose(/Item sudah diajukan\. Minimal pembelian yang tersimpan mungkin berbeda/);
  expect(link()).toBe('pengajuan');
  await expect(search).toHaveValue('');
  await list.getByRole('tab', { name: 'Proses Pengajuan' }).click();
  await button(page, `PILIH ${name}`).click();
  office.trouble({ match: 'mMatchingAjukanBatal', does: 'answer-lost' });
  await propose(/Mungkin sudah tersimpan/);
  await propose('Pengajuan item sudah dibatalkan');
  expect(link()).toBeUndefined();

  // linked without an answer: the index has asked again by the time one is back
  await button(page, `PILIH ${name}`).click();
  await pick.getByRole('button', { name: 'PILIH PARACETAMOL 500 MG', exact: true }).click();
  office.trouble({ match: 'mHubungkanObat', does: 'answer-lost' });
  await button(page, 'HUBUNGKAN').click();
  await expect(page.getByText('Terjadi keselahan')).toBeVisible();
  await button(page, 'BATAL').click();
  await button(page, 'KEMBALI').click();
  await expect(button(page, 'PILIH Amoxicillin 500 mg')).toBeVisible();
  await expect(button(page, `PILIH ${name}`)).toHaveCount(0);
});

test('a new picture is shown at once, stays until it is saved, and stands in the list', async ({ page, office }) => {
  const { items } = booksAt(office.world, '101');
  const photo = () => items.get(1)!.obatfoto;
  for (const id of [2, 3, 4, 5]) items.set(id, { ...items.get(id)!, obatjenis: 'JASA' });
  await signedIn(page, office, 'budi');
  // out of reach in both places, for once
  office.trouble({ match: 'pct500', does: 'answer', status: 503, times: 2 });
  const missed = page.waitForResponse(/foto-obat.*pct500/);
  await open(page, 'Home', { screen: 'menuDataGambarObat' });
  const list = screen(page, 'menuDataGambarObat');
  const row = list.getByRole('button', { name: `Gambar ${name}`, exact: true });
  await missed;
  await row.click();
  const details = screen(page, 'menuDetailGambarObat');
  await expect(details.getByText('PCT500')).toBeVisible();
  await expect(details.locator('img')).toHaveAttribute('src', /pct500/);
  await details.getByRole('button', { name: 'Kembali' }).click();
  await expect(row.locator('img')).toHaveAttribute('src', /pct500/);
  await row.click();

  const choose = async () => {
    await details.getByRole('button', { name: 'Ubah gambar' }).click();
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Pilih dari galery...').click();
    await (await chooser).setFiles('img/icon.png');
    await expect(details.locator('img')).toHaveAttribute('src', /^(blob|data):/);
  };
  const save = async (answer: string) => {
    await details.getByRole('button', { name: 'Simpan' }).click();
    await expect(page.getByText(answer)).toBeVisible();
  };
  // given up after its answer got lost: the old one is back
  await choose();
  office.trouble({ match: 'UpdateFotoObatV2', does: 'answer-lost' });
  await save('Gagal menyimpan pembaruan data! Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.');
  expect(photo()).toMatch(/^101\/1-/);
  await details.getByRole('button', { name: 'Kembali' }).click();
  await button(page, 'Ya').click();
  await expect(details).toHaveCount(0);
  expect(photo()).toBe('pct500');
  await row.click();

  await choose();
  await details.getByRole('button', { name: 'Kembali' }).click();
  await button(page, 'Tidak').click();
  office.trouble({ match: 'PUT /s3/obat', does: 'lost' });
  await save('Harap periksa jaringan Anda.');
  office.trouble({ match: 'UpdateFotoObatV2', does: 'answer', body: { data: { UpdateFotoObatV2: { status: false } } } });
  await save('Gagal menyimpan pembaruan data!');
  expect(photo()).toBe('pct500');
  await save('Berhasil menyimpan data.');
  await expect(details.getByRole('button', { name: 'Simpan' })).toHaveCount(0);
  expect(photo()).toMatch(/^101\/1-\d{4}-.*Z$/);
  expect(stored(office.world).get(`obat/gambar_obat/public/local/${photo()}.jpeg`)?.type).toBe('image/jpeg');

  await details.getByRole('button', { name: 'Lihat gambar' }).click();
  await screen(page, 'menuFullImageUbahGambar').getByRole('button', { name: 'Kembali' }).click();
  await details.getByRole('button', { name: 'Kembali' }).click();
  await expect(row.locator('img')).toHaveAttribute('src', /101\/1-/);
  // seven of the first ten are services, which don't count: the second page has nothing new
  const offsets = () => office.bodies('MasterobatV2').map(({ variables: { inputMasobat } }) => inputMasobat.offset);
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 3000);
  await expect(list.getByText('OBT00012')).toBeVisible();
  expect(offsets()).toContain(3);
  await nextCode(page);
  await scan(page, '8991234000006');
  await expect(list.getByRole('button', { name: /^Gambar / })).toHaveAccessibleName('Gambar Salep Kulit 10 g');
  // also into the field, where the one before still stands
  await list.getByPlaceholder('Ketik Barcode / Kode / Nama Obat').click();
  await scan(page, paracetamol);
  await expect(list.getByRole('button', { name: /^Gambar / })).toHaveAccessibleName(`Gambar ${name}`);
});

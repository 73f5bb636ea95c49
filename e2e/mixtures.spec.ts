import type { Page } from '@playwright/test';

import { fillCart } from './cart';
import { button, expect, nextCode, scan, screen, signedIn, tablet, test } from './office';
import { openTill, receipt, till } from './payment';

const mixture = 'menuDetailRacikan';
const prescription = 'menuDetailResep';
const templates = 'menuSearchRacikan';
const total = (page: Page, text: string) => expect(screen(page, till).getByRole('button', { name: /^Bayar / })).toHaveAccessibleName(text);

/** Finds items from the cart on top, takes one of each, and comes back. */
async function take(page: Page, from: string, ...names: string[]) {
  await screen(page, from).getByRole('button', { name: 'Cari Obat' }).click();
  const search = screen(page, 'menuSearchObat');
  for (const name of names) {
    await search.getByRole('textbox', { name: /^Cari/ }).fill(name);
    await search.getByRole('textbox', { name: /^Cari/ }).press('Enter');
    await search.getByRole('button', { name: `Tambah ${name}`, exact: true }).click();
    await expect(search.getByRole('textbox', { name: `Jumlah ${name}`, exact: true })).toHaveValue('1');
  }
  await search.getByRole('button', { name: 'Keranjang' }).click();
}

async function name(page: Page, text: string) {
  await screen(page, mixture).getByRole('textbox', { name: 'Masukkan Nama Racikan' }).fill(text);
  await page.keyboard.press('Enter');
}

async function save(page: Page, from: string, amount: string) {
  await screen(page, from)
    .getByRole('button', { name: `Simpan ${amount}` })
    .click();
  await button(page, 'Ya').click();
}

test('a mixture of three parts, made five times, in a prescription with two items: priced, saved and printed to the rupiah', async ({
  page,
  office,
}) => {
  await signedIn(page, office, 'budi');
  await openTill(page);
  await button(page, 'Resep').click();
  await take(page, prescription, 'Paracetamol Sirup 60 ml', 'Salep Kulit 10 g');
  await screen(page, prescription).getByRole('button', { name: 'Racikan' }).click();
  const cart = screen(page, mixture);
  await name(page, 'Puyer Anak');
  await take(page, mixture, 'Paracetamol 500 mg', 'Amoxicillin 500 mg', 'Antasida DOEN');
  await cart.getByRole('button', { name: 'Satuan Paracetamol 500 mg: Strip' }).click();
  // who types on while the price is looked up finds the quantity in the new unit
  office.trouble({ match: 'TransUbahHargabatchV2', does: 'late', ms: 1500 });
  await page.getByRole('radio', { name: 'Tablet' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await cart.getByRole('textbox', { name: 'Jumlah Paracetamol 500 mg' }).fill('1,5');
  await expect(cart.getByRole('button', { name: 'Satuan Paracetamol 500 mg: Tablet' })).toBeVisible();
  await save(page, mixture, '13.650');

  const list = screen(page, prescription);
  for (let more = 2; more <= 5; more++) await list.getByRole('button', { name: 'Tambah Puyer Anak' }).click();
  // 300 capsules are enough for 30 of them
  await expect(list.getByRole('textbox', { name: 'Jumlah Puyer Anak' })).toHaveValue('5');
  await save(page, prescription, '98.250');
  await total(page, 'Bayar 98.250, 1 Item');

  await screen(page, till)
    .getByRole('button', { name: /^Bayar / })
    .click();
  await button(page, '100.000').click();
  await button(page, 'TUNAI').click();
  await button(page, 'Ya').click();
  const paper = screen(page, receipt);
  await expect(paper.getByText('5 x 13,650.00')).toBeVisible();
  await expect(paper.getByText('98,250.00', { exact: true }).first()).toBeVisible();
  await expect(paper.getByText('1,750.00', { exact: true })).toBeVisible();
});

test('a template is found by name, counted up by its code, and refused whole when one part is short', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await openTill(page);
  const search = async (text: string) => {
    await button(page, 'Racikan').click();
    await screen(page, mixture).getByRole('button', { name: 'Cari', exact: true }).click();
    await screen(page, templates).getByRole('textbox', { name: /^Cari/ }).fill(text);
    await page.keyboard.press('Enter');
  };
  // who doesn't wait for an answer can go on at the till
  office.trouble({ match: 'TransPencarianRacikan', does: 'hang', times: 3 });
  await search('demam');
  await expect.poll(() => office.bodies('TransPencarianRacikan').length).toBe(3);
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await search('demam');
  await button(page, 'Tambah Puyer Demam').click();
  await save(page, mixture, '1.175');
  await total(page, 'Bayar 1.175, 1 Item');

  await search('RCK002');
  await save(page, mixture, '1.175');
  await total(page, 'Bayar 2.350, 1 Item');

  await search('RCK005');
  await expect(page.getByText('Stok tidak mencukupi (Paket Posko Bencana)!')).toBeVisible();
  await button(page, 'OK').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  office.trouble({ match: 'TransRacikanDetail', does: 'lost', times: 9 });
  await screen(page, templates).getByRole('textbox', { name: /^Cari/ }).fill('RCK004');
  await page.keyboard.press('Enter');
  await expect(page.getByText(/^Gagal menambahkan \(Paket Obat Perjalanan\) ke keranjang!/)).toBeVisible();
  office.calm();
  await button(page, 'Tambah Paket Obat Perjalanan').click();
  await save(page, mixture, '27.030');
  await total(page, 'Bayar 29.380, 2 Item');

  // who has left the search meanwhile stays where he is
  office.trouble({ match: 'TransRacikanDetail', does: 'late', ms: 3000 });
  await search('radang');
  await button(page, 'Tambah Kapsul Radang').click();
  await page.keyboard.press('Escape');
  await expect(screen(page, mixture).getByText('Keranjang racikan')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText(/^Gagal menambahkan \(Kapsul Radang\) ke keranjang!/)).toBeVisible();
  await total(page, 'Bayar 29.380, 2 Item');

  // half a tablet is left
  await fillCart(page, office, { PCT500: 29.95 });
  await search('RCK002');
  await expect(page.getByText('Stok tidak mencukupi (Puyer Demam)!')).toBeVisible();
});

test('what was changed in a mixture is taken back as a whole, and never touches another one', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await openTill(page);
  await fillCart(page, office, { PCTSIR: 1 });
  for (const name of ['Puyer Demam', 'Kapsul Radang']) {
    await button(page, 'Racikan').click();
    await screen(page, mixture).getByRole('button', { name: 'Cari', exact: true }).click();
    await button(page, `Tambah ${name}`).click();
    await screen(page, mixture)
      .getByRole('button', { name: /^Simpan/ })
      .click();
    await button(page, 'Ya').click();
  }
  await total(page, 'Bayar 15.075, 3 Item');
  const removePart = async () => {
    await button(page, 'Ubah Puyer Demam').click();
    await screen(page, mixture).getByRole('button', { name: 'Hapus Paracetamol 500 mg' }).click();
    await button(page, 'Ya').click();
    await expect(screen(page, mixture).getByRole('button', { name: 'Simpan 675' })).toBeVisible();
  };
  await removePart();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Apakah anda yakin tidak menyimpan perubahan?')).toBeVisible();
  await button(page, 'Ya').click();
  await total(page, 'Bayar 15.075, 3 Item');

  // nor does a change come that was still being looked up
  await button(page, 'Ubah Puyer Demam').click();
  office.trouble({ match: 'TransUbahHargabatchV2', does: 'late', ms: 2000 });
  await screen(page, mixture).getByRole('button', { name: 'Satuan Paracetamol 500 mg: Tablet' }).click();
  await page.getByRole('radio', { name: 'Strip' }).click();
  await screen(page, mixture).getByRole('button', { name: 'Cari Obat' }).click();
  const items = screen(page, 'menuSearchObat');
  await items.getByRole('textbox', { name: /^Cari/ }).fill('SLPKLT');
  await page.keyboard.press('Enter');
  await items.getByRole('button', { name: /^Tambah Salep/ }).click();
  await page.keyboard.press('Escape');
  await expect(items).toHaveCount(0);
  await page.keyboard.press('Escape');
  await button(page, 'Ya').click();
  await expect(page.getByRole('dialog', { name: 'Memuat' })).toHaveCount(0);
  await page.waitForTimeout(2500);
  await total(page, 'Bayar 15.075, 3 Item');
  await removePart();
  await save(page, mixture, '675');
  await total(page, 'Bayar 14.575, 3 Item');

  // what an app that closed has left behind is not this sale's
  await button(page, 'Ubah Puyer Demam').click();
  await page.reload();
  await openTill(page);
  await fillCart(page, office, { SLPKLT: 1 });
  await button(page, 'Racikan').click();
  await name(page, 'Salep racik');
  // what is scanned here, and in the search that opens, goes into the mixture
  await nextCode(page);
  await scan(page, '8991234000006');
  await expect(screen(page, 'menuSearchObat').getByRole('textbox', { name: 'Jumlah Salep Kulit 10 g' })).toHaveValue('1');
  // nobody saves the mixture before that is there, also who doesn't wait for it
  office.trouble({ match: 'TransPencarianObatbatchPjV2', does: 'late', ms: 1500 });
  await scan(page, '8991234000001');
  await button(page, 'Keranjang').click();
  await expect(screen(page, mixture).getByRole('button', { name: 'Simpan 17.500' })).toBeDisabled();
  await expect(screen(page, 'menuSearchObat').getByRole('textbox', { name: 'Jumlah Paracetamol 500 mg' })).toHaveValue('1');
  await button(page, 'Keranjang').click();
  await expect(screen(page, mixture).getByRole('button', { name: 'Simpan 22.400' })).toBeVisible();
  await page.keyboard.press('Escape');
  await button(page, 'Ya').click();
  await expect(screen(page, mixture).getByText('Keranjang racikan')).toBeVisible();
  await page.keyboard.press('Escape');
  await total(page, 'Bayar 17.500, 1 Item');
});

test.describe('on a tablet', () => {
  test.use({ viewport: tablet });

  test('search and mixture stand side by side', async ({ page, office }) => {
    await signedIn(page, office, 'budi');
    await openTill(page);
    await button(page, 'Resep').click();
    await screen(page, prescription).getByRole('textbox', { name: /^Cari/ }).click();
    await scan(page, '8991234000003');
    await expect(button(page, 'Simpan 12.500')).toBeVisible();
    await screen(page, prescription).getByRole('button', { name: 'Racikan' }).click();
    await screen(page, mixture).getByRole('textbox', { name: /^Cari/ }).click();
    await scan(page, 'RCK002');
    await expect(screen(page, mixture).getByRole('button', { name: 'Simpan 1.175' })).toBeVisible();
    await save(page, mixture, '1.175');
    await expect(button(page, 'Simpan 13.675')).toBeVisible();

    // scanned again it is counted up, and stays when its editor is left
    await screen(page, prescription).getByRole('button', { name: 'Racikan' }).click();
    await screen(page, mixture).getByRole('textbox', { name: /^Cari/ }).click();
    await scan(page, 'RCK002');
    await expect(screen(page, mixture).getByRole('button', { name: 'Simpan 1.175' })).toBeVisible();
    await page.keyboard.press('Escape');
    await button(page, 'Ya').click();
    await save(page, prescription, '14.850');
    await expect(page.getByLabel('Total 14.850', { exact: true })).toBeVisible();
  });

  test('codes of templates that are scanned at once each become a mixture; a name that is still being typed counts', async ({
    page,
    office,
  }) => {
    await signedIn(page, office, 'budi');
    await openTill(page);
    await button(page, 'Racikan').click();
    await screen(page, mixture).getByRole('textbox', { name: /^Cari/ }).click();
    office.trouble({ match: 'TransRacikanDetail', does: 'late', ms: 500 });
    await scan(page, 'RCK002', 'RCK003');
    await save(page, mixture, '1.400');
    await expect(page.getByLabel('Total 2.575', { exact: true })).toBeVisible();

    await button(page, 'Racikan').click();
    const typed = screen(page, mixture).getByRole('textbox', { name: 'Masukkan Nama Racikan' });
    await typed.fill('Salep racik');
    await page.keyboard.press('Escape');
    await button(page, 'Tidak').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(typed).toHaveValue('Salep racik');
    // the first part is scanned without leaving the name, right behind its last letters
    await typed.press('End');
    await page.keyboard.type('an');
    await scan(page, '8991234000001');
    await expect(button(page, 'Simpan 4.900')).toBeVisible();
    await expect(typed).toHaveValue('Salep racikan');
    await page.keyboard.press('Escape');
    await button(page, 'Ya').click();
    await expect(typed).toHaveValue('');
    await page.keyboard.press('Escape');
    await expect(page.getByLabel('Total 2.575', { exact: true })).toBeVisible();
  });
});

import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';

import { fillCart } from './cart';
import { expect, nextCode, open, scan, screen, signedIn, tablet, tapTwice, test } from './office';

const name = 'Paracetamol 500 mg';
const barcode = '8991234000001';

async function openTill(page: Page, office: Office) {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await expect(page.getByRole('dialog', { name: 'Memuat' })).toHaveCount(0);
}

const button = (page: Page, label: string | RegExp) => page.getByRole('button', { name: label, exact: true });
const quantity = (page: Page) => page.getByRole('textbox', { name: `Jumlah ${name}`, exact: true });
const pay = (page: Page) => button(page, /^Bayar /);

async function enter(page: Page, field: string, text: string) {
  await page.getByRole('textbox', { name: field }).fill(text);
  await page.getByRole('textbox', { name: field }).press('Enter');
}
const atTill = 'Cari Data Obat';
const atSearch = 'Cari Barcode / Kode Obat / Nama Obat';

test('found by name, an item is added and counted as far as the stock goes', async ({ page, office }) => {
  await openTill(page, office);
  await enter(page, atTill, 'para');
  const add = button(page, `Tambah ${name}`);
  office.trouble({ match: 'TransSatuanObat', does: 'lost', times: 9 });
  await add.click();
  await expect(page.getByText(`Gagal menambahkan (${name}) ke keranjang!`)).toBeVisible();
  await button(page, 'OK').click();
  office.calm();
  // whoever has read a message isn't back sooner
  await page.waitForTimeout(700);
  // the second tap finds the plus that has come there
  const { x, y, width } = (await add.boundingBox())!;
  await tapTwice(page, x + width - 10, y + 20);
  await expect(quantity(page)).toHaveValue('1');
  await page.waitForTimeout(400);
  await add.click();
  await add.click();
  await expect(quantity(page)).toHaveValue('3');

  // 300 tablets are 30 strips
  await quantity(page).fill('30');
  await add.click();
  await expect(page.getByText(`Stok tidak mencukupi (${name})!`)).toBeVisible();
  await button(page, 'OK').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await quantity(page).fill('3');
  // the phone's back button, with the quantity still being typed
  await page.keyboard.press('Escape');
  await expect(pay(page)).toHaveAccessibleName('Bayar 14.700, 1 Item');
});

test('what was found goes on to the services, and ends; another text hides it until it is sent off', async ({ page, office }) => {
  await openTill(page, office);
  await enter(page, atTill, 'ek');
  await expect(button(page, /^Tambah Vitamin B Kompleks/).first()).toBeVisible();
  await expect(async () => {
    await page.mouse.move(200, 500);
    await page.mouse.wheel(0, 5000);
    await expect(page.getByText('Sudah tidak ada data.')).toBeVisible({ timeout: 200 });
  }).toPass();
  await expect(button(page, 'Tambah Cek Gula Darah')).toBeVisible();
  await page.getByRole('textbox', { name: atSearch }).fill('cek');
  await expect(button(page, 'Tambah Cek Gula Darah')).toBeHidden();
  await page.getByRole('textbox', { name: atSearch }).press('Enter');
  await button(page, 'Tolak Obat Cek Gula Darah').click();
  const refusal = new URL((await page.locator('iframe').getAttribute('src'))!);
  expect([...refusal.searchParams].map((field) => field.join())).toEqual([
    'a,101',
    expect.any(String),
    'username,budi',
    'uid,1',
    'edit,searchObat',
    'obatkode,JSGULA',
  ]);
});

test('a code puts its item into the sale, counts it up, or opens the search', async ({ page, office }) => {
  await openTill(page, office);
  await enter(page, atTill, barcode);
  await expect(quantity(page)).toHaveValue('1');
  await expect(page.getByRole('textbox', { name: atTill })).toBeFocused();
  await enter(page, atTill, 'pct500');
  await expect(quantity(page)).toHaveValue('2');

  office.trouble({ match: 'BarcodeKode', does: 'lost', times: 9 });
  await enter(page, atTill, barcode);
  await expect(page.getByText('Gagal terhubung keserver!')).toBeVisible();
  office.calm();
  await button(page, 'OK').click();
  await expect(quantity(page)).toHaveValue('2');

  await enter(page, atTill, 'amox');
  await expect(page.getByRole('textbox', { name: atSearch })).toHaveValue('amox');
  await expect(button(page, 'Tambah Amoxicillin 500 mg')).toBeVisible();
  // what is typed here is only looked for; what is scanned is sold, also to a cashier who doesn't wait for it
  await enter(page, atSearch, 'vitc500');
  await expect(button(page, /^Tambah Vitamin C/)).toBeVisible();
  await scan(page, barcode, '8991234000002');
  await expect(page.getByRole('textbox', { name: 'Jumlah Amoxicillin 500 mg' })).toHaveValue('1');
  await page.getByText('JASA').click();
  await nextCode(page);
  await scan(page, '8991234000002');
  await expect(page.getByRole('textbox', { name: 'Jumlah Amoxicillin 500 mg' })).toHaveValue('2');
  office.trouble({ match: 'TransPencarianObatbatchPjV2', does: 'late', ms: 700 });
  await scan(page, barcode);
  await button(page, 'Keranjang').click();
  await expect(quantity(page)).toHaveValue('4');
  await expect(page.getByRole('textbox', { name: atTill })).toHaveValue('');
});

test('the editor changes a line in its unit, at its price, and only when it is saved', async ({ page, office }) => {
  await openTill(page, office);
  await enter(page, atTill, barcode);
  await button(page, `Ubah ${name}`).click();
  const editor = screen(page, 'menuDetailObat');
  const field = editor.getByRole('textbox', { name: 'Jumlah' });
  const unit = (text: string) => editor.getByRole('radio', { name: text });
  // what is filled in while the editor still takes the keyboard to its field would be lost
  await expect(field).toBeFocused();
  await field.fill('2');
  // of two quick choices the last one counts, whichever answer comes first
  office.trouble({ match: 'TransUbahHargabatchV2', does: 'late', ms: 700 });
  await unit('Tablet').click();
  await unit('Box').click();
  await expect(unit('Box')).toBeChecked();
  await page.waitForTimeout(900);
  await expect(unit('Box')).toBeChecked();
  await unit('Strip').click();
  await expect(unit('Strip')).toBeChecked();
  await unit('Box').click();
  await expect(unit('Box')).toBeChecked();

  // 300 tablets are 3 boxes
  await field.fill('4');
  await editor.getByRole('button', { name: /^Simpan/ }).click();
  await expect(page.getByText(`Stok tidak mencukupi (${name})!`)).toBeVisible();
  await button(page, 'OK').click();
  await expect(field).toHaveValue('2');
  await editor.getByRole('button', { name: 'Kembali' }).last().click();
  await expect(page.getByText('Apakah anda yakin tidak menyimpan perubahan?')).toBeVisible();
  await button(page, 'Tidak').click();
  // a code that is scanned here, also into a fee, is none of the line's: its item is in the cart after the way back
  await nextCode(page);
  await scan(page, '8991234000002');
  await editor.getByRole('textbox', { name: 'Tuslah' }).click();
  await scan(page, '8991234000002');
  await editor.getByRole('button', { name: 'Simpan 96.000' }).click();
  await button(page, 'Ya').click();
  await expect(pay(page)).toHaveAccessibleName('Bayar 113.800, 2 Item');
  await expect(button(page, `Satuan ${name}: Box`)).toBeVisible();
});

test.describe('on a tablet held sideways', () => {
  test.use({ viewport: tablet });

  test('search and cart stand side by side and in step; scanned codes go in by themselves; turning it loses nothing', async ({
    page,
    office,
  }) => {
    await openTill(page, office);
    const total = (text: string) => expect(page.getByLabel(`Total ${text}`, { exact: true })).toBeVisible();
    const field = page.getByRole('textbox', { name: atSearch });
    // a toast over it has one, too
    const ok = page.getByRole('dialog').getByRole('button', { name: 'OK' }).first();
    // the search, or what takes codes while nobody types
    const ready = () => expect(page.locator('input:focus')).toHaveCount(1);
    await field.click();
    // the scanner doesn't wait for the answers
    office.trouble({ match: 'TransPencarian', does: 'late', ms: 1000, times: 2 });
    office.trouble({ match: 'TransSatuanObat', does: 'late', ms: 1000 });
    await scan(page, barcode, '8991234000002', barcode);
    await total('18.700');
    await expect(quantity(page)).toHaveValue('2');

    // back from another screen the next code has its field, also for who taps it first
    await pay(page).click();
    await button(page, 'Kembali').last().click();
    await button(page, 'Ya').click();
    await nextCode(page);
    await scan(page, barcode);
    await total('23.600');
    await field.click();
    await scan(page, barcode);
    await total('28.500');

    // codes that aren't in the cart have to be read, one after the other; the message comes when all have been scanned
    office.trouble({ match: 'TransPencarian', does: 'lost', ms: 1000 });
    await scan(page, '8991234000003', '0000000000001', '0000000000002');
    await expect(page.getByText('Gagal menambahkan (8991234000003) ke keranjang!')).toBeVisible();
    await ok.click();
    for (const code of ['0000000000001', '0000000000002']) {
      await expect(page.getByText(`${code}: Tidak ada Data`)).toBeVisible();
      await ok.click();
    }

    // a scan during a message neither answers it nor is lost
    await ready();
    await fillCart(page, office, { PCT500: 30 });
    await scan(page, barcode);
    const warning = page.getByText(`Stok tidak mencukupi (${name})!`);
    await expect(warning).toBeVisible();
    await scan(page, '8991234000002');
    await expect(warning).toBeVisible();
    await ok.click();
    await total('155.900');
    await ready();

    // nor does its own message take the place of one that is being read
    office.trouble({ match: 'TransPencarian', does: 'late', ms: 1000 });
    await enter(page, atSearch, 'para');
    await expect(quantity(page)).toHaveCount(2);
    // the list and the cart have asked once
    const asked = office.bodies('TransPencarian').map(({ variables }) => variables.input);
    expect(asked.filter(({ obatnama, offset }) => obatnama === 'para' && !Number(offset))).toHaveLength(1);
    const more = button(page, `Tambah ${name}`).first();
    await more.click();
    await expect(warning).toBeVisible();
    await scan(page, '0000000000003');
    await page.waitForTimeout(500);
    await expect(warning).toBeVisible();
    await ok.click();
    await expect(page.getByText('0000000000003: Tidak ada Data')).toBeVisible();
    await ok.click();
    await more.click();
    await expect(warning).toBeVisible();
    await ok.click();

    await fillCart(page, office, { PCT500: 2, AMX500: 1 });
    await enter(page, atSearch, 'para');
    await expect(quantity(page)).toHaveCount(2);
    await button(page, `Tambah ${name}`).first().click();
    await expect(quantity(page).last()).toHaveValue('3');
    await button(page, `Kurangi ${name}`).last().click();
    await expect(quantity(page).first()).toHaveValue('2');

    await button(page, 'Pilih Pelanggan').click();
    await button(page, 'Tambah Pelanggan').click();
    await page.getByRole('dialog').getByRole('button', { name: 'Kembali' }).click();
    // what is scanned while the customer is looked for is sold to him
    await nextCode(page);
    await scan(page, '8991234000002');
    await enter(page, 'Cari No. WA / Nama / Alamat Pelanggan', 'makmur');
    await nextCode(page);
    await scan(page, '8991234000002');
    await button(page, 'Pilih Toko Obat Makmur').click();
    await expect(button(page, 'Toko Obat Makmur')).toBeVisible();
    await expect(page.getByRole('textbox', { name: 'Jumlah Amoxicillin 500 mg' })).toHaveValue('3');
    await button(page, 'Kurangi Amoxicillin 500 mg').click({ clickCount: 2, delay: 100 });
    await total('17.900');

    await page.setViewportSize({ width: tablet.height, height: tablet.width });
    await expect(page.getByText('Budi Santoso', { exact: true }).last()).toBeVisible();
    await total('17.900');
    await expect(field).toHaveValue('para');
    await expect(quantity(page)).toHaveCount(2);

    // the results show what the last sale has left
    await expect(page.getByText('30,00 Strip')).toBeVisible();
    await pay(page).click();
    await button(page, '20.000').click();
    await button(page, 'TUNAI').click();
    await button(page, 'Ya').click();
    await button(page, 'Batal').click();
    await expect(page.getByText('28,00 Strip')).toBeVisible();

    await button(page, 'Kembali').click();
    await button(page, 'Keluar').click();
    await expect(page.getByRole('tab', { name: 'Akun' })).toBeVisible();
  });
});

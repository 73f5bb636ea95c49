import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';

import { chooseCustomer, fillCart } from './cart';
import { expect, nextCode, open, scan, screen, signedIn, test } from './office';

const till = 'menuTransPenjualanObat';

async function openTill(page: Page, office: Office, username = 'budi') {
  await signedIn(page, office, username);
  await open(page, 'Home', { screen: till });
  await expect(page.getByRole('dialog', { name: 'Memuat' })).toHaveCount(0);
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const total = (page: Page, text: string) => expect(page.getByRole('button', { name: /^Bayar / })).toHaveAccessibleName(text);

test('the cashier changes quantities and units as far as the stock goes', async ({ page, office }) => {
  await openTill(page, office);
  await expect(page.getByText('Keranjang belanja anda kosong')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Bayar / })).toBeDisabled();
  await fillCart(page, office, { PCT500: 1, AMX500: 1 });
  await expect(button(page, 'Gudang: Gudang Utama')).toBeDisabled();

  await button(page, 'Tambah Paracetamol 500 mg').click();
  await button(page, 'Tambah Paracetamol 500 mg').click();
  const quantity = page.getByRole('textbox', { name: 'Jumlah Paracetamol 500 mg' });
  await expect(quantity).toHaveValue('3');
  await total(page, 'Bayar 23.600, 2 Item');

  // 300 tablets are 30 strips or 3 boxes
  await quantity.fill('31');
  await quantity.blur();
  await expect(page.getByText('Stok tidak mencukupi (Paracetamol 500 mg)!')).toBeVisible();
  await button(page, 'OK').click();
  await expect(quantity).toHaveValue('3');

  await button(page, 'Satuan Paracetamol 500 mg: Strip').click();
  await page.getByRole('radio', { name: 'Box' }).click();
  await total(page, 'Bayar 152.900, 2 Item');
  await button(page, 'Tambah Paracetamol 500 mg').click();
  await expect(page.getByText('Stok tidak mencukupi (Paracetamol 500 mg)!')).toBeVisible();
  await button(page, 'OK').click();

  await button(page, 'Kurangi Amoxicillin 500 mg').click();
  await expect(page.getByText('Obat Amoxicillin 500 mg telah dihapus dari keranjang.')).toBeVisible();
  await button(page, 'OK').click();
  await total(page, 'Bayar 144.000, 1 Item');
});

test('scanned codes wait their turn, also during a message, which no Enter of theirs answers; a word opens the search', async ({
  page,
  office,
}) => {
  const [paracetamol, amoxicillin] = ['8991234000001', '8991234000002'];
  await openTill(page, office);
  const search = page.getByRole('textbox', { name: 'Cari Data Obat' });
  // a till that is still opening takes no tap, and a scanner has no field
  await search.click();
  office.trouble({ match: 'BarcodeKode', does: 'late', ms: 800 });
  await scan(page, paracetamol, amoxicillin, paracetamol);
  await total(page, 'Bayar 18.700, 2 Item');
  await expect(search).toBeFocused();
  // the first of two alike is in the cart when the second one has all its digits, but no Enter yet
  office.trouble({ match: 'BarcodeKode', does: 'late', ms: 800 });
  await scan(page, amoxicillin);
  await page.keyboard.type(amoxicillin);
  await total(page, 'Bayar 27.600, 2 Item');
  await page.keyboard.press('Enter');
  await total(page, 'Bayar 36.500, 2 Item');

  await fillCart(page, office, { PCT500: 30 });
  await scan(page, paracetamol);
  const warning = page.getByText('Stok tidak mencukupi (Paracetamol 500 mg)!');
  // also after a tap beside its button
  await warning.click();
  await nextCode(page);
  await scan(page, amoxicillin);
  await expect(warning).toBeVisible();
  await expect(page.getByText('1 barcode menunggu')).toBeVisible();
  await button(page, 'OK').click();
  await total(page, 'Bayar 155.900, 2 Item');
  await expect(search).toBeFocused();

  // nothing that comes after an unknown code is lost, nor what is scanned while a quantity has the focus
  await fillCart(page, office, { PCT500: 1 });
  await scan(page, '0000000000001');
  await expect(page.getByText('0000000000001: Tidak ada Data')).toBeVisible();
  office.trouble({ match: 'BarcodeKode', does: 'late', ms: 2000 });
  await scan(page, amoxicillin);
  await button(page, 'OK').click();
  await nextCode(page);
  await scan(page, amoxicillin);
  await total(page, 'Bayar 22.700, 2 Item');
  await fillCart(page, office, { PCT500: 1, AMX500: 1 });
  // the quantity that is tapped right after a scan keeps the focus; what is scanned into it is no quantity
  const quantity = page.getByRole('textbox', { name: 'Jumlah Paracetamol 500 mg' });
  await quantity.click();
  await page.waitForTimeout(500);
  await expect(quantity).toBeFocused();
  office.trouble({ match: 'BarcodeKode', does: 'late', ms: 2000 });
  await scan(page, amoxicillin);
  // nor is the next one lost, which comes before the answer
  await page.waitForTimeout(500);
  await scan(page, amoxicillin);
  await total(page, 'Bayar 31.600, 2 Item');
  // after a quantity the next item is scanned as ever
  await quantity.fill('2');
  await page.keyboard.press('Enter');
  await nextCode(page);
  await scan(page, amoxicillin);
  await total(page, 'Bayar 45.400, 2 Item');
  // whoever scans on without leaving the quantity has typed one, all the same
  await quantity.click();
  // a browser selects it a moment after the focus; no thumb is that fast
  await page.waitForTimeout(50);
  await page.keyboard.type('1');
  await page.waitForTimeout(600);
  await scan(page, amoxicillin);
  await total(page, 'Bayar 49.400, 2 Item');
  // so it is while a unit is chosen
  await button(page, 'Satuan Paracetamol 500 mg: Strip').click();
  await expect(page.getByRole('dialog', { name: 'Pilih Satuan' })).toBeVisible();
  await nextCode(page);
  await scan(page, amoxicillin);
  office.trouble({ match: 'TransUbahHargabatchV2', does: 'late', ms: 1500 });
  await page.getByRole('radio', { name: 'Tablet' }).click();
  // and while its price is looked up
  await expect(page.getByRole('dialog', { name: 'Memuat' })).toBeVisible();
  await nextCode(page);
  await scan(page, amoxicillin, amoxicillin);
  // or a promotion explained
  await button(page, 'Info Promo Member').click();
  await expect(page.getByRole('dialog', { name: 'Info Promo Member' })).toBeVisible();
  await page.waitForTimeout(300);
  await scan(page, amoxicillin);
  await button(page, 'TUTUP').click();
  await expect(page.getByRole('textbox', { name: 'Jumlah Amoxicillin 500 mg' })).toHaveValue('9');
  // or while a list stands open that had to load first
  await button(page, 'Pilih Sales').click();
  await expect(page.getByRole('dialog').getByPlaceholder(/^Cari/)).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await nextCode(page);
  await scan(page, amoxicillin);
  await page.getByRole('dialog').getByPlaceholder(/^Cari/).click();
  await scan(page, amoxicillin);
  await button(page, 'Tutup').click();
  await expect(page.getByRole('textbox', { name: 'Jumlah Amoxicillin 500 mg' })).toHaveValue('11');

  const payAndReturn = async () => {
    await page.getByRole('button', { name: /^Bayar / }).click();
    await button(page, 'Kembali').last().click();
    await button(page, 'Ya').click();
  };
  // after a screen above the till a quick hand types where it wants to
  await payAndReturn();
  await page.getByText('Tulis No. Resep').click();
  await page.waitForTimeout(400);
  await expect(page.getByRole('textbox', { name: 'No. Resep' })).toBeFocused();
  await page.keyboard.press('Escape');
  // and the next customer's items are scanned while the receipt of the last one is in sight
  await page.getByRole('button', { name: /^Bayar / }).click();
  await button(page, '100.000').click();
  await button(page, 'TUNAI').click();
  await button(page, 'Ya').click();
  const receipt = screen(page, 'menuTransPenjObatbatchV2Preview');
  await expect(receipt.getByRole('button', { name: 'Cetak' })).toBeVisible();
  await nextCode(page);
  await scan(page, amoxicillin, paracetamol, amoxicillin);
  office.trouble({ match: 'BarcodeKode', does: 'late', ms: 1500, times: 3 });
  await receipt.getByRole('button', { name: 'Batal' }).click();
  // and the rest of them while those are looked up
  await expect.poll(() => page.evaluate(() => ravika.store.getState().transaksipenjualanReducer.cart.length)).toBe(1);
  await scan(page, amoxicillin);
  await total(page, 'Bayar 31.600, 2 Item');

  // what comes last stands where it can be seen
  await fillCart(page, office, 9);
  await scan(page, '8991234000020');
  await expect(page.getByText('Amlodipine 10 mg (Nusa Farma)')).toBeInViewport({ ratio: 1 });
  const bottomOf = async (text: string) => {
    const { y, height } = (await page.getByText(text).boundingBox())!;
    return y + height;
  };
  const { y: floating } = (await button(page, 'Batalkan penjualan').boundingBox())!;
  await expect.poll(() => bottomOf('OBT00020')).toBeLessThan(floating);

  await scan(page, 'para');
  await expect(screen(page, 'menuSearchObat').getByText('Paracetamol Sirup 60 ml')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Ubah Amlodipine 10 mg (Nusa Farma)')).toBeVisible();
});

test('a quantity that is tapped twice is still replaced by what is typed, and its price is in sight at once', async ({ page, office }) => {
  await openTill(page, office);
  await fillCart(page, office, { PCT500: 2 });
  const twice = async (name: string) => {
    const quantity = page.getByRole('textbox', { name, exact: true });
    await quantity.click();
    await page.waitForTimeout(600);
    await quantity.click({ position: { x: 20, y: 30 } });
    // no thumb is faster
    await page.waitForTimeout(50);
    await page.keyboard.type('3');
    await expect(quantity).toHaveValue('3');
  };
  await twice('Jumlah Paracetamol 500 mg');
  await button(page, 'Ubah Paracetamol 500 mg').click();
  await twice('Jumlah');
  await expect(button(page, 'Simpan 14.700')).toBeVisible();
});

test('who raises a quantity right after a scan is not taken for one who taps twice', async ({ page, office }) => {
  await openTill(page, office);
  await fillCart(page, office, { PCT500: 1 });
  const quantity = page.getByRole('textbox', { name: 'Jumlah Paracetamol 500 mg' });
  const raise = button(page, 'Tambah Paracetamol 500 mg');
  await raise.click();
  const { x, y } = (await raise.boundingBox())!;
  await page.waitForTimeout(1000);
  await page.getByRole('textbox', { name: 'Cari Data Obat' }).focus();
  await scan(page, '8991234000001');
  await expect(quantity).toHaveValue('3');
  await page.waitForTimeout(100);
  await page.mouse.click(x + 15, y + 15);
  await expect(quantity).toHaveValue('4');
});

test('another customer buys in other units at other prices; the last choice counts', async ({ page, office }) => {
  await openTill(page, office);
  await fillCart(page, office, { PCT500: 2, VITC500: 1 });
  await total(page, 'Bayar 23.030, 2 Item');
  await chooseCustomer(page, office, 'Toko Obat Makmur');
  await total(page, 'Bayar 22.000, 2 Item');

  // the answer for the clinic, which buys in boxes, comes when somebody else is the customer
  office.trouble({ match: 'TransUbahHargabatchV2', does: 'late', ms: 800, times: 2 });
  await chooseCustomer(page, office, 'Klinik Harapan');
  await chooseCustomer(page, office, 'Andi Wijaya');
  await expect.poll(() => office.bodies('TransUbahHargabatchV2').length).toBe(2);
  await page.waitForTimeout(1000);
  await total(page, 'Bayar 23.030, 2 Item');

  office.trouble({ match: 'TransUbahHargabatchV2', does: 'lost' });
  await chooseCustomer(page, office, 'Klinik Harapan');
  await expect(page.getByText('Harga untuk Klinik Harapan belum bisa diambil. Pelanggan dan harga tetap seperti semula.')).toBeVisible();
  await button(page, 'OK').click();
  await expect(button(page, 'Andi Wijaya')).toBeVisible();
  await total(page, 'Bayar 23.030, 2 Item');

  // two tablets don't become two strips for whoever buys in the same units
  await button(page, 'Satuan Paracetamol 500 mg: Strip').click();
  await page.getByRole('radio', { name: 'Tablet' }).click();
  await total(page, 'Bayar 14.230, 2 Item');
  await chooseCustomer(page, office, 'Toko Obat Makmur');
  await total(page, 'Bayar 13.600, 2 Item');

  // the clinic was chosen by mistake: two boxes don't become two strips
  await chooseCustomer(page, office, 'Andi Wijaya');
  await button(page, 'Satuan Paracetamol 500 mg: Tablet').click();
  await page.getByRole('radio', { name: 'Box' }).click();
  await total(page, 'Bayar 109.230, 2 Item');
  await chooseCustomer(page, office, 'Klinik Harapan');
  await expect(page.getByRole('button', { name: /^Satuan .*: Box$/ })).toHaveCount(2);
  await chooseCustomer(page, office, 'Andi Wijaya');
  await total(page, 'Bayar 109.230, 2 Item');
});

test('a member over a tier gets the discount; totals round up where the tenant wants it', async ({ page, office }) => {
  office.do('sale-settings', { a: '101', features: [82, 109], tax: 11 });
  await openTill(page, office);
  await fillCart(page, office, { PCT500: 11 });
  await total(page, 'Bayar 59.900, 1 Item');
  await chooseCustomer(page, office, 'Sari Puspita');
  await expect(page.getByText('Anda mendapatkan diskon member 5,00%')).toBeVisible();
  await total(page, 'Bayar 56.900, 1 Item');
  await button(page, 'Info Promo Member').click();
  await expect(page.getByText('• Diskon 10% dengan minimum belanja 250.000')).toBeVisible();
});

test('what is lost at the opening is asked for again; until it is known the till says so, and nobody pays', async ({ page, office }) => {
  office.do('sale-settings', { a: '101', features: [82], tax: 11, ownWarehouse: { 1: 2 } });
  for (const match of ['PengaturanxBank', 'customAll', 'get-stg-promo', 'pengaturan-gudang'])
    office.trouble({ match, does: 'lost', times: 2 });
  await openTill(page, office);
  await fillCart(page, office, { PCT500: 11 });
  await expect(page.getByText('Pengaturan penjualan belum bisa dimuat, dicoba lagi...')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Bayar / })).toBeDisabled();
  await total(page, 'Bayar 59.829, 1 Item');
  await expect(page.getByRole('button', { name: /^Bayar / })).toBeEnabled();
  await expect(button(page, 'Gudang: Etalase Depan')).toBeVisible();
  await chooseCustomer(page, office, 'Sari Puspita');
  await expect(page.getByText('Anda mendapatkan diskon member 5,00%')).toBeVisible();
});

test('nobody sells without a shift, also when its menu is under maintenance', async ({ page, office }) => {
  office.do('block-menu', {
    menu: 'menuGantishift',
    header: 'Info',
    title: 'Sedang diperbarui',
    message: 'Menu shift kembali pukul 22.00.',
  });
  await openTill(page, office, 'siti');
  const notice = page.getByRole('dialog', { name: 'Pergantian Shift' });
  await expect(notice).toBeVisible();
  await page.keyboard.press('Escape');
  await button(page, 'Buka Shift').click();
  await expect(page.getByText('Menu shift kembali pukul 22.00.')).toBeVisible();
  await button(page, 'OK').click();
  await expect(notice).toBeVisible();

  office.do('block-menu', { menu: 'menuGantishift' });
  await button(page, 'Buka Shift').click();
  await expect(screen(page, 'menuGantishift')).toBeVisible();
});

test('without an answer about the shift the till closes', async ({ page, office }) => {
  office.trouble({ match: 'apgantishift/index', does: 'lost', times: 3 });
  await openTill(page, office);
  await expect(page.getByText('Terjadi kesalahan saat get status shift.')).toBeVisible();
  await button(page, 'OK').click();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
});

test('leaving asks first, and empties the cart', async ({ page, office }) => {
  await openTill(page, office);
  await fillCart(page, office, { PCT500: 1 });
  await button(page, 'Kembali').click();
  await button(page, 'Batal').click();
  await expect(page.getByText('Keluar Menu Penjualan')).toHaveCount(0);
  await total(page, 'Bayar 4.900, 1 Item');
  await page.keyboard.press('Escape');
  await button(page, 'Keluar').click();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
  await open(page, 'Home', { screen: till });
  await total(page, 'Bayar 0, 0 Item');
});

test("what is scanned while the cashier is asked whether to cancel a sale is the next customer's", async ({ page, office }) => {
  await openTill(page, office);
  await fillCart(page, office, { PCT500: 1 });
  await button(page, 'Batalkan penjualan').click();
  await nextCode(page);
  await scan(page, '8991234000002');
  await button(page, 'Ya').click();
  await total(page, 'Bayar 8.900, 1 Item');
});

test("a customer who leaves before anything was scanned isn't the next one's", async ({ page, office }) => {
  await openTill(page, office);
  await chooseCustomer(page, office, 'Klinik Harapan');
  await button(page, 'Batalkan penjualan').click();
  await button(page, 'Ya').click();
  await expect(button(page, 'Pilih Pelanggan')).toBeVisible();
  await expect(button(page, 'Batalkan penjualan')).toBeHidden();
});

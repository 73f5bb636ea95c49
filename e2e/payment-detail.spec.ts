import { tglSpasi } from '../src/core/format/dates';
import { button, expect, scan, screen, test } from './office';
import { atPayment, choose, openPayment, receipt } from './payment';

/** 2027-01-31 */
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toLocaleDateString('sv', { timeZone: 'Asia/Jakarta' });

test('a card payment names the bank account that receives it', async ({ page, office }) => {
  await atPayment(page, office);
  await choose(page, 'KARTU');
  await button(page, 'Bayar').click();
  await expect(page.getByText('Harap pilih akun bank!')).toBeVisible();
  await button(page, 'OK').click();

  await choose(page, 'Mandiri 1310009876543');
  // the card pays what the sale comes to in the end
  await button(page, 'Nominal Diskon 0').click();
  await button(page, '7').click();
  await button(page, '0').click();
  await button(page, '0').click();
  await button(page, 'Bayar').click();
  await button(page, 'Ya').click();
  await expect(screen(page, receipt)).toContainText('14,000');
  expect(office.bodies('bayarpenjualan-v3')).toMatchObject([{ model: { pjjenis: 'kartu', bankid: '12', pjkartu: '14000', pjtunai: '0' } }]);
});

test('credit for 30 days is due 30 days from today; the whole total is no down payment', async ({ page, office }) => {
  await atPayment(page, office);
  await choose(page, 'PIUTANG');
  await page.getByLabel('Hari').pressSequentially('30');
  await expect(page.getByLabel('Hari')).toHaveValue('30');
  await button(page, `Jatuh Tempo ${tglSpasi(inDays(30))}`).click();
  await page.locator('input[type=date]').fill(inDays(10));
  await button(page, 'OK').click();
  await expect(page.getByLabel('Hari')).toHaveValue('10');
  await page.getByLabel('Hari').fill('30');
  // whoever scans on without leaving the field doesn't sell until the year 2111
  await page.waitForTimeout(600);
  await scan(page, '8991234000002');
  await expect(page.getByLabel('Hari')).toHaveValue('30');
  // nor does a sold item become a tax number
  const taxNumber = page.getByLabel('No. Faktur Pajak');
  await taxNumber.click();
  await scan(page, '8991234000003');
  await expect(taxNumber).toHaveValue('');
  await button(page, /^Uang Muka/).click();
  await button(page, '9').click();
  await button(page, '000').click();
  await button(page, '0').click();
  await button(page, 'Bayar').click();
  await expect(page.getByText('Pembayaran jenis PIUTANG, Uang muka tidak boleh sama dengan Total.')).toBeVisible();
  await button(page, 'OK').click();

  await button(page, 'Uang Muka 14.700').click();
  await button(page, 'C').click();
  await button(page, 'Bayar').click();
  await expect(page.getByText('Apakah Anda akan menyimpan tanpa uang muka ?')).toBeVisible();
  // the second tap of a double one isn't the answer to the next question
  await button(page, 'Ya').dblclick();
  await expect(page.getByText('Apakah Anda yakin melanjutkan proses penjualan?')).toBeVisible();
  await button(page, 'Ya').click();
  await expect(page.getByText('8991234000002, 8991234000003 dipindai saat pembayaran: barangnya belum dijual.')).toBeVisible();
  await button(page, 'OK').click();
  await expect(screen(page, receipt)).toBeVisible();
  const due = tglSpasi(inDays(30));
  expect(office.bodies('bayarpenjualan-v3')).toMatchObject([
    { model: { pjjenis: 'kredit', pjdeadline: due, tgl: due, pjhari: '30', pjdp: '0' } },
  ]);
});

test('without its QRIS settings the payment closes, and the cart stays', async ({ page, office }) => {
  office.trouble({ match: 'qrisLoadBiaya', does: 'lost' });
  await openPayment(page, office);
  await expect(page.getByText('Proses gagal saat cek pengaturan!. Kode:0909')).toBeVisible();
  await button(page, 'OK').click();
  await expect(page.getByText('Proses gagal saat cek pengaturan!. Kode:0911')).toBeVisible();
  await button(page, 'OK').click();
  await expect(button(page, 'Bayar 14.700, 1 Item')).toBeVisible();
});

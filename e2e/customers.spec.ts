import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import { booksAt } from '@backoffice/world/outlets';

import { fillCart } from './cart';
import { expect, open, phone, press, scan, screen, signedIn, test } from './office';

const till = 'menuTransPenjualanObat';

async function openTill(page: Page, office: Office) {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: till });
  await expect(page.getByRole('dialog', { name: 'Memuat' })).toHaveCount(0);
  return screen(page, till);
}

test('a customer is found and becomes the sale’s, and nobody’s with a second tap', async ({ page, office }) => {
  const sale = await openTill(page, office);
  await fillCart(page, office, { PCT500: 2 });
  await sale.getByRole('button', { name: 'Pilih Pelanggan' }).click();
  const picker = screen(page, 'menuTransPenjualanDetailPasien');
  await picker.getByRole('button', { name: /^Andi Wijaya/ }).click();
  await expect(picker.getByText('Status Member')).toBeHidden();
  await picker.getByRole('button', { name: /^Sari Puspita/ }).click();
  await expect(picker.getByText(': 2.500 Poin')).toBeVisible();

  await picker.getByText('Andi Wijaya').hover();
  await expect(async () => {
    await page.mouse.wheel(0, 5000);
    await expect(picker.getByText('Sudah tidak ada data')).toBeInViewport({ timeout: 200 });
  }).toPass();
  const pages = () => office.bodies('TransaksiPasienList').map(({ variables: { input } }) => [input.cari, input.offset, input.limit]);
  expect(pages().slice(0, 3)).toEqual([
    ['', 0, 10],
    ['', 10, 5],
    ['', 15, 5],
  ]);

  const search = picker.getByPlaceholder('Cari No. WA / Nama / Alamat Pelanggan');
  await search.fill('makmur');
  await expect(picker.getByRole('button', { name: /^Pilih / })).toHaveCount(0);
  await search.press('Enter');
  const choose = picker.getByRole('button', { name: 'Pilih Toko Obat Makmur' });
  await choose.dblclick();
  await expect(picker.getByText('Toko Obat Makmur')).toHaveCount(2);
  await picker.getByRole('button', { name: 'Kembali' }).click();
  await expect(sale.getByText('Toko Obat Makmur')).toBeVisible();
  await expect(sale.getByRole('button', { name: /^Bayar 9.400/ })).toBeVisible();

  await sale.getByText('Toko Obat Makmur').click();
  await search.fill('makmur');
  await search.press('Enter');
  await choose.click();
  await expect(picker.getByText(/^No. RM/)).toHaveCount(0);
  // a father and his son
  const { customers } = booksAt(office.world, '101');
  const andi = [...customers.values()].find(({ pasnama }) => pasnama === 'Andi Wijaya')!;
  customers.set(9000, { ...andi, pasid: 9000, pasrm: 'B-7' });
  await search.fill('Andi Wijaya');
  await search.press('Enter');
  await expect(picker.getByText(/^No. RM/)).toHaveText([`No. RM ${andi.pasrm}`, 'No. RM B-7']);
  await picker.getByRole('button', { name: 'Kembali' }).click();
  await expect(sale.getByText('Pilih Pelanggan')).toBeVisible();
  await expect(sale.getByRole('button', { name: /^Bayar 9.800/ })).toBeVisible();
});

test('a new customer is registered from the sale, also when the first answer never comes', async ({ page, office }) => {
  office.do('sale-settings', { a: '101', features: [76, 82] });
  // an empty cart covers nothing on a phone held sideways
  await page.setViewportSize({ width: 640, height: 360 });
  const sale = await openTill(page, office);
  await sale.getByRole('button', { name: 'Pilih Pelanggan' }).click();
  await page.setViewportSize(phone);
  // nobody is called like an item
  const search = page.getByPlaceholder(/^Cari No. WA/);
  await search.click();
  await page.waitForTimeout(100);
  await page.keyboard.type('rat');
  await scan(page, '8991234000002');
  await expect(search).toHaveValue('rat');
  await page.getByRole('button', { name: 'Tambah', exact: true }).click();
  const form = screen(page, 'menuTransPenjualanDetailTambahPasien');
  await expect(form.getByLabel('No. RM')).toHaveValue('000055');
  await form.getByLabel('Nama', { exact: true }).fill('Ratna Dewi');
  // what is scanned meanwhile is sold to her: it doesn't become part of a text, nor the whole of one
  for (const [label, typed, pause, text] of [
    ['Nama', '', 600, 'Ratna Dewi'],
    ['Alamat', '', 0, ''],
    ['Kota', 'Solo ', 0, 'Solo '],
    ['Golongan Darah', '', 0, ''],
    ['Umur', '40', 200, '40'],
    ['No. WA', '', 0, ''],
    ['NIK / No. KTP', '', 0, ''],
  ] as const) {
    const field = form.getByLabel(label, { exact: true });
    await field.focus();
    // a browser selects what stands there a moment later
    await page.waitForTimeout(100);
    await page.keyboard.type(typed);
    await page.waitForTimeout(pause);
    await scan(page, '8991234000002');
    await expect(field).toHaveValue(text);
  }
  await form.getByLabel('No. WA').fill('812');
  await form.getByLabel('Umur').fill('30');
  await form.getByRole('radio', { name: 'Perempuan' }).click();
  await form.getByLabel('Alergi Obat').fill('Penisilin');
  await form.getByRole('button', { name: 'SIMPAN' }).click();
  await expect(form.getByText('No. WA harus diawali dengan angka 0.')).toBeInViewport({ ratio: 1 });
  await form.getByLabel('No. WA').fill('0812 3456-7890');

  for (const does of ['lost', 'answer-lost'] as const) {
    office.trouble({ match: 'Transaksipasienregrm', does });
    await form.getByRole('button', { name: 'SIMPAN' }).click();
    await press(page, 'OK');
    await expect(form.getByLabel('Nama', { exact: true })).toHaveValue('Ratna Dewi');
  }
  await form.getByRole('button', { name: 'SIMPAN' }).click();
  await expect(sale.getByText('Ratna Dewi')).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Jumlah Amoxicillin 500 mg' })).toHaveValue('8');
  const { model, customrm } = office.bodies('Transaksipasienregrm')[1].variables.input;
  expect(customrm).toBe('[{"76":"11"}]');
  expect(model).toMatchObject({ pasrm: '000055', pastelp: '081234567890', umur: '30' });
  const kept = { pasjk: 'Perempuan', pastgllahir: model.pastgllahir, pasalergi: 'Penisilin' };
  expect([...booksAt(office.world, '101').customers.values()].at(-1)).toMatchObject(kept);
  expect(Number(office.world.today.slice(0, 4)) - Number(model.pastgllahir.slice(0, 4))).toBe(30);
});

test('a new doctor with a login is registered from the sale', async ({ page, office }) => {
  const sale = await openTill(page, office);
  await sale.getByRole('button', { name: 'Pilih Dokter' }).click();
  await page.getByRole('button', { name: 'Tambah', exact: true }).click();
  const form = screen(page, 'menuTransPenjualanDetailTambahDokter');
  await form.getByLabel('Nama', { exact: true }).fill('dr. Melati Sukma, Sp.A');
  // typed as fast as a busy phone takes it in, a number is still hers
  for (const [label, number] of [
    ['No. Telepon', '081234567890'],
    ['No. STR', '3121100220123456'],
  ] as const) {
    await form.getByLabel(label).focus();
    await scan(page, number);
    await expect(form.getByLabel(label)).toHaveValue(number);
  }
  await form.getByLabel('Username').fill('drmelati');
  await form.getByLabel('Kata Sandi', { exact: true }).fill('rahasia');
  await form.getByRole('button', { name: 'SIMPAN' }).click();
  await expect(form.getByText('Kata Sandi tidak cocok')).toBeVisible();
  await form.getByLabel('Konfirmasi Kata Sandi').fill('rahasia');
  await form.getByRole('button', { name: 'SIMPAN' }).click();
  await expect(page.getByText('Dokter dr. Melati Sukma, Sp.A sudah terdaftar.')).toBeVisible();
  await press(page, 'OK');
  await form.getByLabel('Nama', { exact: true }).fill('dr. Melati Sukma Ayu');
  office.trouble({ match: 'TransaksiDokterRegV2', does: 'answer-lost' });
  await form.getByRole('button', { name: 'SIMPAN' }).click();
  await press(page, 'OK');
  // the server has no way to change a doctor: the first name stays, and nobody is there twice
  await form.getByLabel('Nama', { exact: true }).fill('dr. Melati Sukma Ayuni');
  await form.getByRole('button', { name: 'SIMPAN' }).click();
  await expect(page.getByText('"dr. Melati Sukma Ayu" sudah tersimpan pada percobaan sebelumnya.')).toBeVisible();
  await press(page, 'OK');
  await expect(sale.getByText('dr. Melati Sukma Ayu', { exact: true })).toBeVisible();
  expect(office.bodies('TransaksiDokterRegV2')).toHaveLength(2);
});

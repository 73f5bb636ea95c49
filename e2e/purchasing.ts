import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';

import { button, expect, nextCode, open, scan, screen, signedIn } from './office';

const paracetamol = '8991234000001';
export const cart = 'menuPembelianIndex';

export const say = (page: Page, answer: 'YA' | 'TIDAK' | 'OK') =>
  page.getByRole('dialog').getByRole('button', { name: answer, exact: true }).click();
export const idle = (page: Page) => expect(page.getByRole('dialog')).toHaveCount(0);

export async function openEntry(page: Page, office: Office) {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuPembelianObat' });
  await idle(page);
  await nextCode(page);
}

type Invoice = { warehouse?: string; credit?: boolean };

async function fillInvoice(page: Page, number: string, { warehouse, credit }: Invoice) {
  await button(page, 'Klik untuk mengisi nomor faktur').click();
  const invoice = screen(page, 'menuPembelianDetail');
  await invoice.getByLabel('No. Faktur').fill(number);
  await invoice.getByRole('button', { name: /^Supplier/ }).click();
  await button(page, 'Pilih PT Medika Distribusi').click();
  if (warehouse) {
    await invoice.getByRole('button', { name: /^Gudang/ }).click();
    await button(page, `Pilih ${warehouse}`).click();
  }
  if (credit) await invoice.getByRole('radio', { name: 'HUTANG' }).click();
  await invoice.getByRole('button', { name: 'SIMPAN' }).click();
  await say(page, 'YA');
  await expect(screen(page, cart).getByText(`Faktur : ${number} - PT Medika Distribusi`)).toBeVisible();
}

/** Gives the first line its batch, its expiry and a strip for nothing. */
async function giveBatch(page: Page) {
  await screen(page, cart)
    .getByRole('button', { name: /^Paracetamol 500 mg/ })
    .click();
  const editor = screen(page, 'menuPembelianUbah');
  // with the blank that a keyboard puts behind a word
  await editor.getByLabel('No. Batch', { exact: true }).fill('B77 ');
  await editor.getByRole('button', { name: /^Tanggal Expired/ }).click();
  await page.locator('input[type=date]').fill('2099-05-31');
  await page.keyboard.press('Enter');
  await expect(editor.getByRole('button', { name: 'Tanggal Expired 31 Mei 2099' })).toBeVisible();
  await editor.getByRole('button', { name: 'Bonus', exact: true }).click();
  const bonus = editor.getByLabel('Jumlah', { exact: true }).last();
  await bonus.focus();
  // a browser selects what stands in a field a moment later
  await expect.poll(() => bonus.evaluate((field: HTMLInputElement) => field.selectionEnd)).toBe(1);
  // which is not fifteen
  await page.keyboard.type('1,5');
  await editor.getByRole('button', { name: 'SIMPAN' }).click();
  await say(page, 'YA');
}

/** An invoice with two strips of Paracetamol that lacks nothing. */
export async function enter(page: Page, office: Office, number: string, invoice: Invoice = {}) {
  await fillInvoice(page, number, invoice);
  const entry = screen(page, cart);
  await entry.getByPlaceholder('Cari Barcode/Kode/Nama Obat').click();
  // the line is opened before the second code has been found
  office.trouble({ match: 'pembeliancari', does: 'late', ms: 500, times: 2 });
  await scan(page, paracetamol, paracetamol);
  await giveBatch(page);
  await expect(entry.getByText('B77')).toBeVisible();
  await expect(entry.getByLabel('Jumlah Paracetamol 500 mg')).toHaveValue('2,00');
}

/** A verifier takes the purchase and gives it a selling price. */
export async function takeForVerification(page: Page, number: string) {
  await open(page, 'Home', { screen: 'menuVerifikasiPembelian' });
  await idle(page);
  await button(page, 'Klik untuk memilih faktur').click();
  await screen(page, 'menuVerifikasiPembelianCari').getByText(number).click();
  await expect(page.getByText('1,00 Strip (Batch : B77, ED : 31 Mei 2099)')).toBeVisible();
  await button(page, 'Ubah Harga Jual Paracetamol 500 mg').click();
  await page.getByLabel('Harga Jual 1', { exact: true }).fill('5.150');
}

import fs from 'node:fs';
import type { Page } from '@playwright/test';

import { Office } from '@backoffice/server/office';

import { expect, open, screen, signedIn, test } from './office';

const usrInfo = { uid: '1', username: 'budi', nama_lengkap: 'Budi Santoso', kl_nama: 'Apotek Sehat Sentosa' };

/** Opens a page in the app as a menu does. */
async function openPage(page: Page, office: Office, url: string, params = {}) {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'screenWebView', initial: false, params: { url, usrInfo, ...params } });
  return page.frameLocator('iframe[title="Halaman"]');
}

const photo = 'img/icon.png';

test('a page of the back office knows the user and gets pictures, files and the position from the phone', async ({
  page,
  office,
  context,
  baseURL,
}) => {
  const inside = await openPage(page, office, `${baseURL}/pages/staff/kpi/dashboard/1`);
  await expect(screen(page, 'screenWebView').getByRole('heading', { name: 'Dashboard KPI' })).toBeVisible();
  await expect(inside.getByText('Budi Santoso (budi) - Apotek Sehat Sentosa')).toBeVisible();

  for (const wish of ['Pilih gambar', 'Gambar dengan teks']) {
    await inside.getByRole('button', { name: wish }).click();
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Pilih dari galery...' }).click();
    await (await chooser).setFiles(photo);
    await expect(inside.getByText('Gambar untuk "foto" diterima.')).toBeVisible();
    const picture = inside.getByAltText('Gambar yang dipilih');
    await expect(picture).toHaveJSProperty('naturalWidth', 500);
    await inside.getByRole('button', { name: 'Zona waktu' }).click();
    await expect(inside.getByText('{"offset":420,"timeOffset":"+07:00"}')).toBeVisible();
  }

  const download = page.waitForEvent('download');
  await inside.getByRole('button', { name: 'Simpan file' }).click();
  const file = await download;
  expect([file.suggestedFilename(), fs.readFileSync(await file.path(), 'utf8')]).toEqual(['catatan.txt', 'Stok aman\n']);
  await expect(page.getByText('Berhasil mendownload file.')).toBeVisible();
  await expect(screen(page, 'screenWebView')).toBeVisible();

  await inside.getByRole('button', { name: 'Lokasi saya' }).click();
  await expect(page.getByText('Gagal mengambil lokasi terkini, pastikan memberi izin lokasi dan lokasi anda sudah menyala!')).toBeVisible();
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: -7.8, longitude: 110.4 });
  await inside.getByRole('button', { name: 'Lokasi saya' }).click();
  await expect(inside.getByText('{"latitude":-7.8,"longitude":110.4,"offset":420,"timeOffset":"+07:00"}')).toBeVisible();

  const known = () => page.evaluate(() => localStorage.getItem('usrInfo'));
  expect(await known()).toBeTruthy();
  await screen(page, 'screenWebView').getByRole('button', { name: 'Kembali' }).first().click();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
  expect(await known()).toBeNull();
});

test('a page of any other origin learns nothing and may only go back', async ({ page, office }) => {
  const stranger = new Office({ quiet: true });
  try {
    const inside = await openPage(page, office, `${await stranger.start()}/pages/staff/lacak-pengiriman`);
    await expect(inside.getByText('Belum ada yang masuk.')).toBeVisible();
    await inside.getByRole('button', { name: 'Pilih gambar' }).click();
    await inside.getByRole('button', { name: 'Simpan file' }).click();
    await inside.getByRole('button', { name: 'Tahan tombol kembali' }).click();
    await inside.getByRole('button', { name: 'Zona waktu' }).click();
    await expect(inside.getByText(/timeOffset/)).toBeHidden();
    await expect(page.getByText('Pilih Gambar', { exact: true })).toBeHidden();
    await page.getByRole('button', { name: 'Kembali' }).click();
    await expect(screen(page, 'screenDashboard')).toBeVisible();
  } finally {
    await stranger.stop();
  }
});

test('the back button is shared with the page', async ({ page, office, baseURL }) => {
  const inside = await openPage(page, office, `${baseURL}/pages/doctor/prd-struk-setting/8`, { useHeader: false, useBackHandler: true });
  await inside.getByRole('link', { name: 'Halaman berikutnya' }).click();
  await expect(inside.getByText('Budi Santoso')).toBeVisible();
  await inside.getByRole('button', { name: 'Tahan tombol kembali' }).click();
  await inside.getByRole('button', { name: 'Kembali', exact: true }).click();
  await expect(inside.getByText('Tombol kembali ditekan.')).toBeVisible();
  await inside.getByRole('button', { name: 'Tutup halaman' }).click();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
});

test('without a network the page says so, and comes once it is back', async ({ page, office, context, baseURL }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  await expect(screen(page, 'screenDashboard')).toBeVisible();
  await context.setOffline(true);
  await open(page, 'Home', { screen: 'screenWebView', params: { url: `${baseURL}/pages/staff/kpi/laporan/1`, usrInfo } });
  await expect(page.getByText('Gagal mengambil data! Silakan cek koneksi internet Anda.')).toBeVisible();
  await context.setOffline(false);
  await page.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(page.frameLocator('iframe[title="Halaman"]').getByText('Budi Santoso')).toBeVisible();
});

import { calendars } from '@backoffice/engagement/calendar';

import { expect, open, screen, signedIn, test } from './office';

test('the server lays out the dashboards; each period has its own figures, a failure its reason', async ({ page, office }) => {
  await signedIn(page, office, 'drandi');
  await open(page, 'HomeDokter');
  const home = screen(page, 'dashboardDokterHome0');
  await expect(home.getByText('Kunjungan Pasien Baru')).toBeVisible();
  await home.getByRole('radio', { name: 'Bulan Ini' }).click();
  await expect(home.getByRole('button', { name: /^Jan 27: / }).first()).toBeVisible();
  const periods = office.bodies('mDashboardHomeIndex2').map(({ variables }) => JSON.parse(variables.input).periode);
  expect(periods).toEqual([1, 2]);

  office.trouble({ match: 'mDashboardHomeIndex2', does: 'lost' });
  await home.getByRole('radio', { name: 'Tahun Ini' }).click();
  await expect(home.getByText('[C0] Gagal mengambil data!')).toBeVisible();
  await home.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(home.getByRole('button', { name: /^2027: / }).first()).toBeVisible();

  await home.getByRole('button', { name: 'Belum Terhubung Satu Sehat' }).click();
  const page9 = /pages\/doctor\/pengaturan-satu-sehat\?dctid=9$/;
  await expect(page.locator('iframe[title="Halaman"]')).toHaveAttribute('src', page9);
});

test('the menu opens pages with the doctor filled in; at a clinic the doctor has that account’s rights', async ({ page, office }) => {
  await signedIn(page, office, 'drratna', 'rina');
  await open(page, 'HomeDokter');
  await page.getByRole('tab', { name: 'Akun' }).click();
  const account = screen(page, 'dashboardDokterAkun2');
  await expect(account.getByRole('button', { name: 'PCare' })).toBeVisible();
  await account.getByRole('button', { name: 'Pelayanan' }).click();
  // as the server calls it
  await expect(account.getByRole('button', { name: 'Laporan Kunjungan Pasien' })).toBeVisible();
  await account.getByRole('button', { name: 'Billing' }).click();
  await account.getByRole('button', { name: 'Pengaturan Struk' }).click();
  await expect(page.locator('iframe[title="Halaman"]')).toHaveAttribute('src', /pages\/doctor\/prd-struk-setting\/8$/);
  await page.keyboard.press('Escape');

  await account.getByRole('button', { name: 'Tambah Akun Lain' }).click();
  await page.getByRole('dialog', { name: 'Akun' }).getByRole('radio', { name: 'Klinik Melati' }).click();
  await page.getByRole('tab', { name: 'Keuangan' }).click();
  await expect(screen(page, 'keuangansScreen').getByText('Total Aset').first()).toBeVisible();
});

test('practice hours belong to one doctor', async ({ page, office }) => {
  await signedIn(page, office, 'drratna');
  await open(page, 'HomeDokter', { screen: 'screenJadwalDokter' });
  const list = screen(page, 'screenJadwalDokter');
  await list.getByRole('button', { name: 'Tambah Jadwal' }).click();
  const form = screen(page, 'screenFormJadwalDokter');
  await form.getByRole('radio', { name: 'Selasa' }).click();
  await form.getByRole('button', { name: 'Tambah Jadwal' }).click();
  await expect(list.getByRole('switch', { name: /^Selasa/ })).toBeChecked();

  const hours = calendars(office.world);
  expect([...hours].filter(([, { slots }]) => slots.some(({ johari }) => johari === 2)).map(([whose]) => whose)).toEqual(['101', 'dk13/8']);
});

test('a page of the practice has something printed', async ({ page, office }) => {
  await signedIn(page, office, 'drratna');
  const datastruk = [
    ['printText', 'Praktik dr. Ratna\n\r', {}],
    ['printColumn', [16, 15], [0, 2], ['Pemeriksaan', '50.000'], {}],
  ];
  await open(page, 'HomeDokter', { screen: 'screenCetak', params: { datastruk } });
  await page.getByLabel('Pilih RPP02N').click();
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
  await expect(page.getByLabel('Struk tercetak')).toContainText('Pemeriksaan');
});

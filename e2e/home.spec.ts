import type { Locator, Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import { users } from '@backoffice/world/people';

import { expect, open, screen, signedIn, test } from './office';

async function openAccount(page: Page, office: Office, ...usernames: string[]) {
  await signedIn(page, office, ...usernames);
  await open(page, 'Home');
  await page.getByRole('tab', { name: 'Akun' }).click();
  return screen(page, 'akunsScreen');
}

/** What the menu lists, without its icons. */
const listed = async (account: Locator) =>
  (await account.getByRole('list', { name: 'Menu' }).getByRole('button').allInnerTexts()).map((text) =>
    text.replace(/[\p{Co}\s]+/gu, ' ').trim(),
  );

const staffPages = ['KPI (Key Performance Indicator)', 'Absensi Pegawai', 'Penggajian'];
const pharmacy = [
  'Data Obat',
  'Transaksi',
  'Utilitas',
  'Laporan Apotek',
  'Laporan Keuangan',
  'Pesan Obat Online',
  'Manajemen Order Online',
  'Laporan Grafik',
];

for (const [username, menu] of Object.entries({
  budi: ['Dashboard Dokter', ...pharmacy, ...staffPages, 'Trainer', 'Sistem', 'Keluar dari akun Budi Santoso'],
  siti: ['Transaksi', 'Laporan Apotek', 'Manajemen Order Online', staffPages[0], 'Keluar dari akun Siti Aminah'],
  hendra: [
    'Master Data',
    'Purchase',
    'Sales',
    'Stock',
    'Laporan Keuangan',
    'Laporan Statistik',
    'Pesanan Online',
    ...staffPages,
    'Sistem',
    'Keluar dari akun Hendra Wijaya',
  ],
  rina: [
    'Dashboard Dokter',
    'Pendaftaran Klinik',
    'Pelayanan Klinik',
    'Billing Kasir',
    ...pharmacy,
    ...staffPages,
    'Trainer',
    'Sistem',
    'Keluar dari akun Rina Wulandari',
  ],
})) {
  test(`${username} sees what the rights of the user's group open`, async ({ page, office }) => {
    const account = await openAccount(page, office, username);
    await expect.poll(() => listed(account)).toEqual(menu);
  });
}

test('a section shows its entries; one opens its screen, another its page with the user filled in', async ({ page, office }) => {
  users(office.world).find(({ username }) => username === 'siti')!.username = 'siti & co';
  office.do('something-waits', { a: '101', notif_order: 1 });
  const account = await openAccount(page, office, 'siti & co');
  const section = account.getByRole('button', { name: 'Transaksi' });
  await section.click();
  await expect
    .poll(() => listed(account))
    .toEqual(expect.arrayContaining(['Transaksi', 'Penjualan Obat', 'Buka/Tutup Shift', 'Penolakan Obat', 'Laporan Apotek']));
  await account.getByRole('button', { name: 'Penolakan Obat' }).click();
  const address = `${new URL(page.url()).origin}/pages/wholesaler/penolakan-obat?a=101&reg=1&username=siti%20%26%20co&uid=2&edit=null`;
  await expect(page.locator('iframe[title="Halaman"]')).toHaveAttribute('src', address);
  await expect(page.frameLocator('iframe[title="Halaman"]').getByText('Siti Aminah (siti & co) - Apotek Sehat Sentosa')).toBeVisible();
  await page.keyboard.press('Escape');

  await account.getByRole('button', { name: 'Manajemen Order Online' }).click();
  await expect(account.getByRole('button', { name: 'Penjualan Obat' })).toHaveCount(0);
  await expect(account.getByRole('button', { name: 'Data Order Online Baru' })).toBeVisible();
  await section.click();
  await account.getByRole('button', { name: 'Penjualan Obat' }).click();
  await expect(screen(page, 'menuTransPenjualanObat')).toBeVisible();
});

test('another account gets its own home and menu; one logs out, then all', async ({ page, office }) => {
  let account = await openAccount(page, office, 'budi', 'rina', 'hendra');
  const accounts = page.getByRole('dialog', { name: 'Akun' });
  await account.getByRole('button', { name: 'Lihat Cabang Lain' }).click();
  await accounts.getByRole('radio', { name: 'Apotek Sehat Sentosa' }).click();
  await expect(page.getByText('Anda memilih akun yang sekarang!')).toBeVisible();
  await expect(accounts).toBeHidden();

  await account.getByRole('button', { name: 'Lihat Cabang Lain' }).click();
  office.trouble({ match: 'mutGroupUserV2', does: 'lost' });
  await accounts.getByRole('radio', { name: 'Klinik Melati' }).click();
  await expect(page.getByText('Network request failed')).toBeVisible();
  await accounts.getByRole('radio', { name: 'Klinik Melati' }).click();
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  await page.getByRole('tab', { name: 'Akun' }).click();
  account = screen(page, 'akunsScreen');
  await expect(account.getByRole('heading', { name: 'Klinik Melati' })).toBeVisible();
  await expect(account.getByRole('button', { name: 'Billing Kasir' })).toBeVisible();

  await account.getByRole('button', { name: 'Keluar dari akun Rina Wulandari' }).click();
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
  // the next account's home, not the one that is being left
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  await page.getByRole('tab', { name: 'Akun' }).click();
  await expect(account.getByRole('heading', { name: 'PBF Nusa Farma' })).toBeVisible();

  await account.getByRole('button', { name: 'Lihat Cabang Lain' }).click();
  await accounts.getByRole('button', { name: 'Keluar dari Semua Akun' }).click();
  office.received = [];
  office.trouble({ match: 'ravklogout', does: 'lost', times: 2 });
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
  await expect(screen(page, 'roleScreen')).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('token'))).toBeNull();
  // the servers hear of it at the next start
  await expect.poll(() => office.bodies('ravklogout')).toHaveLength(2);
  await page.reload();
  await expect.poll(() => office.bodies('ravklogout')).toHaveLength(4);
});

test('requests that fail or never end leave the menu as it is; without any menu there is still the way out', async ({ page, office }) => {
  for (const match of ['customAll', 'notification']) office.trouble({ match, does: 'lost', times: 9 });
  for (const match of ['mainMenuWhiteList', 'mutFollowerCount']) office.trouble({ match, does: 'hang', times: 9 });
  const account = await openAccount(page, office, 'budi');
  await expect(account.getByRole('button', { name: 'Keluar dari akun Budi Santoso' })).toBeVisible();
  await account.getByRole('button', { name: 'Transaksi' }).click();
  await expect(account.getByRole('button', { name: 'Penjualan Obat' })).toBeVisible();

  await page.evaluate(() => localStorage.setItem('aksesMenu', '[{"mn_url":'));
  await page.reload();
  await page.getByRole('tab', { name: 'Akun' }).click();
  await expect(account.getByText('Gagal memuat menu!')).toBeVisible();
  await expect(account.getByRole('button', { name: 'Keluar dari akun Budi Santoso' })).toBeVisible();
});

test('what gets lost is shown as unknown, and the menu keeps the rows that it had', async ({ page, office }) => {
  const account = await openAccount(page, office, 'budi');
  await account.getByRole('button', { name: 'Transaksi' }).click();
  await expect(account.getByRole('button', { name: 'Pembelian Obat' })).toBeVisible();
  for (const match of ['customAll', 'dataCustom', 'mainMenuWhiteList', 'mutFollowerCount'])
    office.trouble({ match, does: 'lost', times: 9 });
  await page.reload();
  await page.getByRole('tab', { name: 'Akun' }).click();
  await expect(account.getByText('Rp -')).toHaveCount(2);
  await account.getByRole('button', { name: '- Follower Apotek' }).click();
  await expect(page.getByText('Network request failed').first()).toBeVisible();
  await account.getByRole('button', { name: 'Transaksi' }).click();
  await expect(account.getByRole('button', { name: 'Pembelian Obat' })).toBeVisible();

  office.calm();
  const half = { status: 1, data: null, saldoDompi: null, saldoTikro: null };
  office.trouble({ match: 'mutFollowerCount', does: 'answer', body: { data: { mutFollowerCount: half } } });
  await page.reload();
  await page.getByRole('tab', { name: 'Akun' }).click();
  await expect.poll(() => office.bodies('mainMenuWhiteList').length).toBeGreaterThan(2);
  await expect(account.getByRole('button', { name: '- Follower Apotek' })).toBeVisible();
});

import type { Locator, Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import { shortages, stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { lastPeriods, periodCaption } from '../src/core/ui/charts/periods';
import { fillCart } from './cart';
import { amountIn, button, comeBack, expect, open, screen, signedIn, test } from './office';
import { openTill } from './payment';

const tabs = {
  Home: 'dashboardScreen',
  Obat: 'obatsScreen',
  Keuangan: 'keuangansScreen',
  Forecast: 'smartsScreen',
  Customer: 'loyalsScreen',
};

async function openTab(page: Page, name: keyof typeof tabs): Promise<Locator> {
  await page.getByRole('tab', { name, exact: true }).click();
  return screen(page, tabs[name]);
}

/** The amount on a card: 602.700,00 is 602700. */
const amountOn = (tab: Locator, title: string) => amountIn(tab.getByRole('button', { name: new RegExp(`^${title} .*Rp`) }));

const asked = (office: Office, field: string) => office.bodies(field).map((body) => body.variables);

test('a sale raises what the home shows for today; each period asks for its own figures', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  const home = screen(page, 'dashboardScreen');
  const before = await amountOn(home, 'Penjualan Kasir');

  await openTill(page);
  await fillCart(page, office, { PCTSIR: 1, SLPKLT: 2 });
  await button(page, 'Bayar 47.500, 2 Item').click();
  await button(page, '50.000').click();
  await page.getByText('TUNAI', { exact: true }).click();
  await page.getByText('Ya', { exact: true }).click();
  await expect(screen(page, 'menuTransPenjObatbatchV2Preview').getByText('47,500.00').first()).toBeVisible();
  await open(page, 'screenDashboard');

  await home.getByRole('radio', { name: 'Bulan Ini' }).click();
  await expect(home.getByRole('button', { name: `${periodCaption(2, office.world.today.slice(0, 7))}: ` })).toHaveCount(3);
  await home.getByRole('radio', { name: 'Hari Ini' }).click();
  await expect.poll(() => amountOn(home, 'Penjualan Kasir')).toBe(before + 47_500);
  expect(
    asked(office, 'mainMenuDashboard')
      .slice(-3)
      .map(({ periode }) => periode),
  ).toEqual([1, 2, 1]);

  await home.getByRole('button', { name: /^Penjualan Kasir .*Rp/ }).click();
  await expect(screen(page, 'menuLapPenjualan')).toBeVisible();
});

test('a phone held sideways shows every entry of the quick menu', async ({ page, office }) => {
  await page.setViewportSize({ width: 640, height: 360 });
  await signedIn(page, office, 'budi');
  await page.getByRole('button', { name: 'Menu cepat' }).click();
  for (const name of ['Pembelian Obat', 'Stok Opname Konsinyasi'])
    await expect(page.getByRole('button', { name, exact: true })).toBeInViewport({ ratio: 1 });
});

test('figures are asked for anew when the user comes back after a while, and stay where that fails', async ({ page, office }) => {
  await page.clock.install({ time: `${office.world.today}T08:00:00+07:00` });
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  const home = screen(page, tabs.Home);
  const before = await amountOn(home, 'Penjualan Kasir');
  const books = booksAt(office.world, '101');
  const sale = { kind: 'sale', state: 'booked', channel: 'till', at: office.world.now, uid: 1, party: 1, lines: [], total: 5000 } as const;
  post(books, { ...sale, no: 'PJ-1', due: office.world.today });
  const comeBack = async (sold: number) => {
    const times = asked(office, 'mainMenuDashboard').length;
    await openTab(page, 'Customer');
    await page.clock.fastForward('05:00');
    await openTab(page, 'Home');
    await expect.poll(() => asked(office, 'mainMenuDashboard').length).toBe(times + 1);
    await expect.poll(() => amountOn(home, 'Penjualan Kasir')).toBe(sold);
  };
  office.trouble({ match: 'mainMenuDashboard', does: 'lost' });
  await comeBack(before);
  await comeBack(before + 5000);

  // these come card by card
  const finance = await openTab(page, 'Keuangan');
  await expect(finance.getByText('Grafik')).toBeVisible();
  const assets = await amountOn(finance, 'Total Aset');
  const times = asked(office, 'mainMenuKeuangan').length;
  await openTab(page, 'Customer');
  await page.clock.fastForward('05:00');
  office.trouble({ match: 'mainMenuKeuangan', does: 'late', ms: 0 });
  office.trouble({ match: 'mainMenuKeuangan', does: 'lost', times: times - 1 });
  await openTab(page, 'Keuangan');
  await expect.poll(() => asked(office, 'mainMenuKeuangan').length).toBe(2 * times);
  expect(await amountOn(finance, 'Total Aset')).toBe(assets);
});

test('a wholesaler finds a page of the back office on the home, and hears of a message when he comes back', async ({ page, office }) => {
  await page.clock.install({ time: `${office.world.today}T08:00:00+07:00` });
  await signedIn(page, office, 'hendra');
  await open(page, 'Home');
  const source = /pbf-sys-dashboard\?a=103&domain=pbfnusa&gr_id=1$/;
  await expect(page.locator('iframe[title="Halaman"]')).toHaveAttribute('src', source);
  for (const field of ['mainMenuDashboard', 'infoPopUpV3', 'mutCekVersiZuMob']) expect(office.bodies(field)).toEqual([]);

  office.do('something-waits', { a: '103', 'Chat PBF': 1 });
  await comeBack(page, `${office.world.today} 08:02`);
  await expect((await openTab(page, 'Obat')).getByRole('button', { name: 'Chat Pelanggan' })).toBeVisible();
});

test('what is sold out counts; a menu under maintenance says so and asks for no figures', async ({ page, office }) => {
  const books = booksAt(office.world, '101');
  const before = shortages(books, 1).length;
  const base = stockOf(books, 3, 1);
  const lines = [{ obatid: 3, sodid: 30, qty: base, base, price: 0, total: 0 }];
  post(books, { no: 'X1', kind: 'sale', state: 'booked', at: office.world.now, uid: 1, total: 0, gudid: 1, lines });
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  const tab = await openTab(page, 'Obat');
  await expect(tab.getByRole('button', { name: /^Obat Stok Habis/ })).toContainText(`${before + 1} Obat`);
  await tab.getByRole('button', { name: /^Obat Stok Habis/ }).click();
  await expect(screen(page, 'menuLapstokHabis')).toBeVisible();

  office.do('block-menu', { menu: 'screenNewDashboard', header: 'Obat', title: 'Pemeliharaan', message: 'Kembali pukul 10.00' });
  const asked = office.bodies('loadDashboardObat').length;
  await page.reload();
  await openTab(page, 'Obat');
  await expect(tab.getByText('Menu Obat')).toBeVisible();
  await expect(tab.getByText('Kembali pukul 10.00')).toBeVisible();
  expect(office.bodies('loadDashboardObat')).toHaveLength(asked);
});

test('finance loads its frame, then card after card; a card that fails leaves the others standing', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  office.trouble({ match: 'mainMenuKeuangan', does: 'late', ms: 0 });
  office.trouble({ match: 'mainMenuKeuangan', does: 'late', ms: 0 });
  office.trouble({ match: 'mainMenuKeuangan', does: 'lost' });
  const tab = await openTab(page, 'Keuangan');
  await expect(tab.getByText('Sebagian data gagal dimuat')).toBeVisible();
  await expect(tab.getByText('Total Cash', { exact: true })).toHaveCount(1);
  await expect(tab.getByRole('button', { name: /^Laba Rugi .*Rp/ })).toBeVisible();
  const requests = asked(office, 'mainMenuKeuangan').map(({ akses }) => akses.indexOf('true'));
  expect(requests).toEqual([-1, 0, 1, 2, 3, 4, 5, 6, 7, -1]);

  await tab.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(tab.getByRole('button', { name: /^Total Cash .*Rp/ })).toBeVisible();
  await expect(tab.getByRole('button', { name: 'Total Piutang Apotek', exact: true })).toBeVisible();

  // a slow card of the old period
  office.trouble({ match: 'mainMenuKeuangan', does: 'late', ms: 600, times: 2 });
  await tab.getByRole('radio', { name: 'Bulan Ini' }).click();
  await tab.getByRole('radio', { name: 'Tahun Ini' }).click();
  const bar = (period: 2 | 3) => tab.getByRole('button', { name: `${lastPeriods(period, office.world.today, 1)[0]}: ` });
  await expect(bar(3).first()).toBeVisible();
  await expect(bar(2)).toHaveCount(0);

  await tab.getByRole('button', { name: /^Hutang Obat Jatuh Tempo / }).click();
  await expect(screen(page, 'menuLapHutang').getByRole('radio', { name: 'Jatuh Tempo', checked: true })).toBeVisible();
});

test('the forecast and the customers are worked out when the user says so', async ({ page, office }) => {
  await page.clock.install({ time: new Date('2027-01-31T20:00:00+07:00') });
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  const forecast = await openTab(page, 'Forecast');
  await expect(forecast.getByText('Okt 2026 - Des 2026')).toBeVisible();
  await forecast.getByRole('radio', { name: '12 Bulan' }).click();
  await forecast.getByRole('button', { name: 'PROSES' }).click();
  await expect(forecast.getByText('Kategori Obat Terlaris')).toBeVisible();
  expect(asked(office, 'mainMenuForecast')).toMatchObject([{ bulan: 'Jan 2026', bulan1: 'Des 2026', jenis: '1', cari: 3 }]);

  await forecast.getByRole('radio', { name: '3 Bulan' }).click();
  await expect(page.getByText('Apakah anda mau mengulangi Proses Smart Forecast ?')).toBeVisible();
  await button(page, 'TIDAK').click();
  await expect(forecast.getByText('Kategori Obat Terlaris')).toBeVisible();
  await forecast.getByRole('radio', { name: '3 Bulan' }).click();
  await button(page, 'YA').click();
  await expect(forecast.getByRole('button', { name: 'PROSES' })).toBeVisible();

  const customers = await openTab(page, 'Customer');
  await customers.getByRole('button', { name: 'PROSES' }).click();
  await expect(customers.getByRole('button', { name: /^Nov 26: / }).first()).toBeVisible();
  expect(asked(office, 'mainMenuCustomer')).toMatchObject([{ bulan: 'Nov 2026', bulan1: 'Jan 2027', combomob: 1 }]);
  await customers.getByRole('button', { name: /^Kunjungan Pasien Bulan Ini/ }).click();
  await expect(screen(page, 'menuLapPenjualan')).toBeVisible();

  // the app stays open over night
  await page.clock.setSystemTime(new Date('2027-02-01T07:00:00+07:00'));
  await screen(page, 'menuLapPenjualan').getByRole('button', { name: 'Kembali' }).click();
  await openTab(page, 'Forecast');
  await expect(forecast.getByText('Nov 2026 - Jan 2027')).toBeVisible();
  const home = await openTab(page, 'Home');
  await expect(home.getByText('01 Februari 2027')).toBeVisible();
  await expect.poll(() => asked(office, 'mainMenuDashboard').at(-1)?.tanggal).toBe('2027-02-01');
});

test('without a network every tab says so, and fills itself at the next try', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  for (const match of ['mainMenu', 'loadDashboardObat', 'mutcekMn']) office.trouble({ match, does: 'lost', times: 99 });
  await open(page, 'Home');
  for (const name of Object.keys(tabs) as (keyof typeof tabs)[]) {
    const tab = await openTab(page, name);
    if (name === 'Obat') await button(page, 'OK').click();
    if (name === 'Forecast' || name === 'Customer') await tab.getByRole('button', { name: 'PROSES' }).click();
    await expect(tab.getByText(/error|terjadi kesalahan/i).first()).toBeVisible();
  }
  office.calm();
  for (const name of Object.keys(tabs) as (keyof typeof tabs)[]) {
    const tab = await openTab(page, name);
    await tab.getByRole('button', { name: 'Coba lagi' }).click();
    await expect(tab.getByRole('heading', { name: 'Grafik' })).toBeVisible();
  }
});

test('a message is shown once a day, whoever signs in; an old app stays shut until it is updated', async ({ page, office }) => {
  office.do('announce', { imjudul: 'Libur Nasional', imketerangan: 'Kantor tutup' });
  office.do('announce', { banner: true, imjudul: 'Promo Obat' });
  const message = page.getByRole('dialog', { name: 'Libur Nasional' });
  // who has gone on to work isn't disturbed, and still reads it when the phone has closed the app meanwhile
  for (const start of [1, 2]) {
    let gone = () => {};
    office.trouble({ match: 'infoPopUpV3', does: 'late', until: new Promise((done) => (gone = done)) });
    await (start === 1 ? signedIn(page, office, 'budi', 'rina') : page.reload());
    await open(page, 'Home');
    await open(page, 'menuLapPenjualan');
    await expect(screen(page, 'menuLapPenjualan')).toBeVisible();
    gone();
    await expect.poll(() => office.bodies('mutCekVersiZuMob')).toHaveLength(start);
    await expect(message).toHaveCount(0);
  }
  await screen(page, 'menuLapPenjualan').getByRole('button', { name: 'Kembali' }).click();
  await message.getByRole('button', { name: 'TUTUP' }).click();
  await expect(message).toHaveCount(0);
  await expect(button(page, 'Promo Obat')).toBeVisible();

  office.do('least-version', { least: 999, level: 'info', type: 'Versi Baru', message: 'Ada versi baru' });
  await page.getByRole('tab', { name: 'Akun' }).click();
  await page.getByRole('button', { name: 'Lihat Cabang Lain' }).click();
  await page.getByRole('dialog', { name: 'Akun' }).getByRole('radio', { name: 'Klinik Melati' }).click();
  const update = page.getByRole('dialog', { name: 'Versi Baru' });
  await update.getByRole('button', { name: 'TUTUP' }).click();
  await expect(update).toHaveCount(0);
  await expect(message).toHaveCount(0);

  office.do('least-version', { level: '' });
  await page.reload();
  await expect(update.getByRole('button', { name: 'UPDATE' })).toBeVisible();
  await expect(update.getByRole('button', { name: 'TUTUP' })).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(update).toBeVisible();
});

test('followers come page by page', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  await page.getByRole('tab', { name: 'Akun' }).click();
  await page.getByRole('button', { name: /Follower Apotek/ }).click();
  const list = screen(page, 'menuFollower');
  await expect(list.getByText('Andi Wijaya').first()).toBeVisible();
  await list.getByText('Andi Wijaya').first().hover();
  await expect(async () => {
    await page.mouse.wheel(0, 2000);
    expect(asked(office, 'loadFollower').map(({ offset }) => offset)).toEqual(expect.arrayContaining([0, 15, 30]));
  }).toPass();
});

import type { Locator, Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import type { Paper } from '@backoffice/world/books';
import { plus } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { pay, post } from '@backoffice/world/writer';

import { amountIn, comeBack, expect, nextCode, open, scan, screen, signedIn, tablet, test } from './office';

const broken = 'Terjadi kegagalan proses, mohon reload menu (ulangi proses/ pindah ke menu yang lain, lalu kembali ke menu ini)';
const end = 'Sudah tidak ada data.';

async function openReport(page: Page, route: string, params = {}): Promise<Locator> {
  await open(page, 'Home', { screen: route, params });
  return screen(page, route);
}

async function pickDay(page: Page, box: Locator, day: string) {
  await box.click();
  await page.getByRole('dialog').getByLabel('Tanggal').fill(day);
  await page.getByRole('button', { name: 'OK', exact: true }).click();
}

const sell = ({ world }: Office, affid: string, no: string, total: number, more: Partial<Paper> = {}) =>
  post(
    booksAt(world, affid),
    { kind: 'sale', state: 'booked', no, at: world.now, uid: 1, lines: [], total, ...more },
    more.due ? [] : [{ akid: 1, amount: total, method: 'tunai' }],
  );

const sent = (office: Office, field: string) => office.bodies(field).map(({ variables }) => variables.input);

test('sales: today, page by page, found, sorted, of another day and of a branch', async ({ page, office }) => {
  for (let at = 1; at <= 12; at++) sell(office, '101', `PJ-UJI-${at}`, at * 1000, { party: 2 });
  sell(office, '111', 'PJ-CABANG', 70_000);
  await signedIn(page, office, 'budi');
  const report = await openReport(page, 'menuLapPenjualan');
  await expect(report.getByText('Grand Total')).toBeVisible();
  const last = report.getByText('PJ-UJI-12');
  await expect(async () => {
    await report.getByText(/^PJ/).last().scrollIntoViewIfNeeded();
    await expect(last).toBeVisible({ timeout: 100 });
  }).toPass();
  await expect(report.getByText(end)).toBeVisible();

  const box = report.getByLabel('No faktur / pasien / dokter');
  await box.fill('pj-uji');
  expect(sent(office, 'LaporanPenjualanObatV3').every(({ carimobile }) => carimobile === '')).toBe(true);
  await box.press('Enter');
  await expect(report.getByText('Rp 78.000,00')).toBeVisible();
  const byTotal = report.getByRole('button', { name: 'Urutkan Total' });
  await byTotal.click();
  await expect(report.getByText(/^PJ-UJI/).first()).toHaveText('PJ-UJI-1');
  await byTotal.click();
  await expect(report.getByText(/^PJ-UJI/).first()).toHaveText('PJ-UJI-12');

  // the answer for the old day comes after the one for the new day
  office.trouble({ match: 'LaporanPenjualanObatV3', does: 'late', ms: 1500 });
  await byTotal.click();
  const yesterday = plus(office.world.today, -1);
  await pickDay(page, report.getByRole('button', { name: /Tanggal awal/ }), yesterday);
  await pickDay(page, report.getByRole('button', { name: /Tanggal akhir/ }), yesterday);
  await expect(report.getByText('Tidak ada data yang ditemukan')).toBeVisible();
  await page.waitForTimeout(1600);
  await expect(report.getByText(/^PJ-UJI/)).toHaveCount(0);

  await box.fill('cabang');
  await box.press('Enter');
  await pickDay(page, report.getByRole('button', { name: /Tanggal akhir/ }), office.world.today);
  await report.getByRole('button', { name: 'Cabang Apotek Sehat Sentosa' }).click();
  office.trouble({ match: 'LaporanPenjualanObatV3', does: 'lost' });
  await page.getByRole('radio', { name: 'Apotek Sehat Godean' }).click();
  await expect(report.getByText(broken)).toBeVisible();
  await report.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(report.getByText('PJ-CABANG')).toBeVisible();
  expect(sent(office, 'LaporanPenjualanObatV3').at(-1)).toMatchObject({ affid: '111', carimobile: 'cabang', offset: 0, limit: 10 });

  // the next code takes the place of what was looked for
  await nextCode(page);
  await scan(page, 'PJ500');
  await expect(box).toHaveValue('PJ500');
  await expect.poll(() => sent(office, 'LaporanPenjualanObatV3').at(-1)).toMatchObject({ carimobile: 'PJ500' });
});

test('a wholesaler sees from the dashboard what is due, until it is paid', async ({ page, office }) => {
  const { today } = office.world;
  const at = `${plus(today, -20)} 09:00:00`;
  const bill = sell(office, '103', 'PJ-LAMA', 123_456_789, { at, due: plus(today, -6), party: 3 });
  sell(office, '103', 'PJ-NANTI', 5000, { at, due: plus(today, 10), party: 3 });
  await signedIn(page, office, 'hendra');
  const report = await openReport(page, 'menuLapTagihanPiutang', { val: plus(today, -20), deadline: '0' });
  await expect(report.getByRole('radio', { name: 'Jatuh Tempo' })).toBeChecked();
  const box = report.getByLabel('Cari No. Faktur/Pasien');
  await box.fill('pj-');
  await box.press('Enter');
  await expect(report.getByText('PJ-LAMA')).toBeVisible();
  await expect(report.getByText('PJ-NANTI')).toHaveCount(0);
  await expect(report.getByText('Rp 123.456.789,00')).toBeVisible();

  pay(booksAt(office.world, '103'), bill.id, { akid: 1, amount: 123_456_789, method: 'transfer' }, office.world.now);
  await report.getByRole('radio', { name: '15 Hari' }).click();
  await expect(report.getByText('PJ-NANTI')).toBeVisible();
  await expect(report.getByText('PJ-LAMA')).toHaveCount(0);
});

test("a clinic's visits: the total has a query of its own, and a period the wrong way round is refused", async ({ page, office }) => {
  const { today } = office.world;
  const { visits } = booksAt(office.world, '102');
  const some = [...visits.values()].filter(({ at }) => at && at >= plus(today, -3));
  const before = some.length;
  const visit = () => visits.set(1e6 + visits.size, { ...some[0]!, kunid: 1e6 + visits.size });
  await page.clock.install({ time: `${today}T08:00:00+07:00` });
  await signedIn(page, office, 'rina');
  const report = await openReport(page, 'menuKllapkunjunganpasien', { tglawal: plus(today, -3) });
  const total = report.getByText('Total Kunjungan :').locator('..');
  await expect(total).toHaveText(new RegExp(`:${before}$`));
  // rows and total are of the same moment, whatever renews them
  visit();
  await comeBack(page, `${today} 09:00`);
  await expect(total).toHaveText(new RegExp(`:${before + 1}$`));
  visit();
  await report.getByRole('button', { name: 'Urutkan Nama' }).click();
  await expect(total).toHaveText(new RegExp(`:${before + 2}$`));
  await pickDay(page, report.getByRole('button', { name: /Tanggal awal/ }), plus(today, 2));
  await expect(page.getByText('Tanggal awal tidak boleh sesudah tanggal akhir.')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();

  office.trouble({ match: 'Laporankunjungancount', does: 'lost' });
  const box = report.getByLabel('No. Rm / Poli / Dokter');
  await box.fill('gigi');
  await box.press('Enter');
  await expect(report.getByText('Gagal mengambil data Laporan Kunjungan')).toBeVisible();
  await expect(report.getByText('Poli Gigi')).toHaveCount(0);
  await report.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(report.getByText('Poli Gigi').first()).toBeVisible();
  await expect(report.getByText('Poli Umum')).toHaveCount(0);
});

test("on a small phone held sideways a report shows its rows, and nothing lies under the phone's own buttons", async ({ page, office }) => {
  await page.setViewportSize({ width: 640, height: 360 });
  const browser = await page.context().newCDPSession(page);
  await browser.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 24, right: 48 } });
  // on some mornings nobody else has bought anything
  for (const no of ['PJ1', 'PJ2']) sell(office, '101', no, 1000);
  await signedIn(page, office, 'budi');
  const report = await openReport(page, 'menuLapPenjualan');
  await expect(report.getByText(/^PJ\d+$/).nth(1)).toBeInViewport({ ratio: 1 });
  const endOf = async (button: Locator) => await button.boundingBox().then((box) => box!.x + box!.width);
  expect(await endOf(report.getByRole('button', { name: 'Menu' }))).toBeLessThanOrEqual(640 - 48);
  await open(page, 'Home', { screen: 'menuTransPas', params: { screen: 'menuTransPasien' } });
  await page.getByRole('button', { name: 'Filter' }).click();
  expect(await endOf(page.getByRole('button', { name: 'Cari Data Order' }))).toBeLessThanOrEqual(640 - 48);
});

test('balance sheet and profit and loss add up, of the head office with its branches and of a branch', async ({ page, office }) => {
  await page.setViewportSize(tablet);
  await page.clock.install({ time: `${office.world.today}T08:00:00+07:00` });
  await signedIn(page, office, 'budi');
  const line = (report: Locator, name: string) => report.getByText(name, { exact: true }).last().locator('..');
  const balance = await openReport(page, 'menuLapKeuanganNeraca');
  const assets: number[] = [];
  for (const branch of ['Apotek Sehat Sentosa', 'Apotek Sehat Godean']) {
    if (assets.length) {
      await balance.getByRole('button', { name: /^Cabang/ }).click();
      await page.getByRole('radio', { name: branch }).click();
      await expect.poll(() => sent(office, 'Neraca')).toHaveLength(2);
    }
    await expect(balance.getByText('TOTAL AKTIVA')).toBeVisible();
    assets.push(await amountIn(line(balance, 'TOTAL AKTIVA')));
    expect(assets.at(-1)).toBe(await amountIn(line(balance, 'TOTAL KEWAJIBAN DAN MODAL')));
  }
  expect(new Set(assets).size).toBe(2);
  sell(office, '111', 'PJ-BARU', 5000);
  await comeBack(page, `${office.world.today} 12:00`);
  await expect.poll(() => amountIn(line(balance, 'TOTAL AKTIVA'))).toBe(assets[1]! + 5000);

  const result = await openReport(page, 'menuLapKeuanganLabaRugi');
  await result.getByRole('button', { name: 'Periode Tanggal' }).click();
  await page.getByRole('radio', { name: 'Tahun' }).click();
  await result.getByRole('button', { name: /^Tahun/ }).click();
  const year = (before: number) => page.getByRole('radio', { name: String(Number(office.world.today.slice(0, 4)) - before) });
  // what stands in the middle is chosen
  await year(0).hover();
  await page.mouse.wheel(0, 91);
  await expect(year(0)).not.toBeChecked();
  await year(1).click();
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  await expect(result.getByText('Gaji Karyawan')).toBeVisible();
  const [income, goods, gross, costs, net] = await Promise.all(
    ['Total Pemasukan', 'Total Harga Pokok Penjualan', 'Laba Kotor', 'Total Pengeluaran', 'Laba Bersih'].map((name) =>
      amountIn(line(result, name)),
    ),
  );
  expect([gross, net]).toEqual([income! - goods!, gross! - costs!]);
});

test('a graph of purchases for one supplier and another time', async ({ page, office }) => {
  const year = Number(office.world.today.slice(0, 4)) - 1;
  await signedIn(page, office, 'budi');
  const report = await openReport(page, 'menuGrafik');
  await report.getByRole('button', { name: 'Supplier Semua Supplier' }).click();
  await page.getByRole('radio', { name: 'PT Bina Obat' }).click();
  await report.getByRole('button', { name: 'Pilihan Berdasarkan Bulan' }).first().click();
  await page.getByRole('radio', { name: 'Berdasarkan Tahun' }).click();
  await report
    .getByRole('button', { name: /Periode Awal/ })
    .first()
    .click();
  await report
    .getByRole('button', { name: /^Tahun/ })
    .first()
    .click();
  await page.getByRole('radio', { name: String(year) }).click();
  await report.getByRole('button', { name: 'OK Grafik Pembelian Obat' }).click();
  await report.getByRole('button', { name: new RegExp(`^${year} : Rp`) }).click();
  expect(sent(office, 'GrafikPembelian2').at(-1)).toMatchObject({ supid: '5', cari: '2', tahunawal: String(year) });
  expect(sent(office, 'GrafikTerlaris2')).toHaveLength(1);
});

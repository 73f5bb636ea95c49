import { careRows } from '@backoffice/online-store/schedules';

import { expect, open, press, screen, signedIn, test } from './office';
import { services } from './online-store';

test('a home-care visit is accepted and begun; another one is given up because the patient asks', async ({ page, office }) => {
  const order = { a: '102', homecare: true, dokid: 1, items: { [services(office)]: 1 }, quiet: true };
  const slots = (year: number) => [[`${year}-01-04 09:00:00`, `${year}-01-04 11:30:00`]];
  office.do('incoming-order', { ...order, key: 'HC-1', slots: slots(2020) });
  office.do('incoming-order', { ...order, key: 'HC-2', slots: slots(2090) });
  await signedIn(page, office, 'rina');
  await open(page, 'Home', { screen: 'menuTransPas' });
  const list = screen(page, 'menuTransPasien');
  const detail = screen(page, 'menuDetailHomeCare');
  await list.getByRole('button', { name: /^HC-1/ }).click();
  await expect(detail.getByText('(2 Jam)')).toBeVisible();
  await press(page, 'Terima');
  await press(page, 'Iya');
  await page.getByRole('button', { name: 'Mulai', exact: true }).dblclick();
  await expect(detail.getByText('Layanan Sedang Berjalan')).toBeVisible();
  expect(office.bodies('homecareKonfirmasiSelesai')).toHaveLength(1);
  await press(page, 'Kembali');

  office.do('order-step', { a: '102', key: 'HC-2', step: 'accept' });
  office.do('order-step', { a: '102', key: 'HC-2', step: 'customer asks to cancel', change: { cancelling: 'Sudah sembuh' } });
  await list.getByRole('button', { name: /^HC-2/ }).click();
  await expect(detail.getByText('Sudah sembuh')).toBeVisible();
  await press(page, 'Terima Pembatalan');
  await press(page, 'Ya');
  await expect(detail.getByText('Pesanan Dibatalkan')).toBeVisible();
});

test("a visit can be begun from its start on, also on a screen that was open before, but not by a tap on what hasn't come yet", async ({
  page,
  office,
}) => {
  office.reset(() => '2027-01-04 08:59:00');
  await page.clock.install({ time: new Date('2027-01-04T08:59:00+07:00') });
  const slots = [['2027-01-04 09:00:00', '2027-01-04 10:00:00']];
  office.do('incoming-order', { a: '102', key: 'HC-1', homecare: true, items: { [services(office)]: 1 }, quiet: true, slots });
  office.do('order-step', { a: '102', key: 'HC-1', step: 'accept' });
  await signedIn(page, office, 'rina');
  await open(page, 'Home', { screen: 'menuTransPas' });
  const row = screen(page, 'menuTransPasien').getByRole('button', { name: /^HC-1/ });
  await row.click();
  await expect(page.getByRole('button', { name: 'Ajukan Pembatalan' })).toBeVisible();
  await page.clock.fastForward('01:00');
  const begin = page.getByRole('button', { name: 'Mulai', exact: true });
  const { x, y } = (await begin.boundingBox())!;
  await press(page, 'Kembali');

  office.trouble({ match: 'homecareLapDetail', does: 'late', ms: 1500 });
  await row.click();
  await page.waitForTimeout(200);
  await page.mouse.click(x + 20, y + 20);
  // however long a busy machine takes for the next tap, it is the moment after
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 100));
  await begin.waitFor();
  await page.mouse.click(x + 20, y + 20);
  await page.clock.resume();
  await page.waitForTimeout(500);
  expect(office.bodies('homecareKonfirmasiSelesai')).toEqual([]);
  await begin.click();
  await expect(screen(page, 'menuDetailHomeCare').getByText('Layanan Sedang Berjalan')).toBeVisible();
});

test("a doctor's times: those that touch are refused, a lost answer makes none twice, a refused switch changes nothing", async ({
  page,
  office,
}) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuHomeCare' });
  await page.getByRole('button', { name: /^dr. Hendra Kusuma/ }).click();
  const list = screen(page, 'detailJadwalHomeCare');
  const editor = screen(page, 'tambahUbahJadwalHomeCare');
  await expect(list.getByText('24 jam')).toBeVisible();
  const name = await list.getByRole('heading').last().innerText();
  // days that the filter hides count too
  await press(page, 'Filter Jadwal');
  await page.getByRole('checkbox', { name: 'Senin' }).click();
  await press(page, 'Terapkan');
  await expect(list.getByText('24 jam')).toBeHidden();
  // nobody deletes or switches days that he doesn't see
  const wholeService = list.getByRole('switch', { name, exact: true }).or(list.getByRole('button', { name: `Hapus ${name}`, exact: true }));
  await expect(wholeService).toHaveCount(0);
  office.trouble({ match: 'loadJadwalPerLayanan', does: 'lost' });
  await list.getByRole('button', { name: 'Ubah Jadwal' }).click();
  await press(page, 'OK');
  await list.getByRole('button', { name: 'Ubah Jadwal' }).click();
  await expect(editor.getByRole('button', { name: 'Hapus Jadwal' })).toHaveCount(3);
  await press(page, 'Batal');
  await press(page, 'Filter Jadwal');
  await press(page, 'Reset');
  await expect(list.getByText('24 jam')).toBeVisible();
  await expect(wholeService).toHaveCount(2);

  await list.getByRole('button', { name: 'Ubah Jadwal' }).click();
  await editor.getByRole('button', { name: 'Tambah Jadwal' }).click();
  await press(page, 'Simpan');
  await expect(page.getByText('Terdapat jadwal yang bertabrakan pada hari yang sama.')).toBeVisible();
  await press(page, 'OK');
  await editor.getByRole('radio', { name: 'Selasa' }).last().click();
  office.trouble({ match: 'simpanJadwal', does: 'answer-lost' });
  await press(page, 'Simpan');
  await expect(page.getByText('Terjadi Kesalahan, harap coba lagi beberapa saat.')).toBeVisible();
  await press(page, 'OK');
  await press(page, 'Simpan');
  await expect(list.getByRole('switch', { name: 'Selasa 24 jam' })).toBeChecked();
  expect(office.bodies('simpanJadwal')).toHaveLength(1);

  await list.getByRole('button', { name: 'Ubah Jadwal' }).click();
  await editor.getByRole('button', { name: 'Tambah Jadwal' }).click();
  await editor.getByRole('radio', { name: 'Sabtu' }).last().click();
  office.trouble({ match: 'simpanJadwal', does: 'answer-lost' });
  await press(page, 'Simpan');
  await press(page, 'OK');
  await editor.getByRole('button', { name: 'Tambah Jadwal' }).click();
  await editor.getByRole('radio', { name: 'Minggu' }).last().click();
  await press(page, 'Simpan');
  await expect(list.getByRole('switch', { name: 'Minggu 24 jam' })).toBeChecked();
  await expect(list.getByRole('switch', { name: 'Sabtu 24 jam' })).toHaveCount(1);

  office.trouble({ match: 'toggleLayanan', does: 'answer', body: { data: { toggleLayanan: { status: 0, message: '' } } } });
  await list.getByRole('switch', { name, exact: true }).click();
  await expect(page.getByText('Terjadi kesalahan saat toggle Layanan (status 0)')).toBeVisible();
  for (const one of await list.getByRole('switch').all()) await expect(one).toBeChecked();
  await list.getByRole('switch', { name, exact: true }).click();
  for (const one of await list.getByRole('switch').all()) await expect(one).not.toBeChecked();
  expect(careRows(office.world).filter(({ a, jhstatus }) => a === '101' && jhstatus === 1)).toEqual([]);
});

import fs from 'node:fs';
import type { Locator, Page } from '@playwright/test';

import { calendars } from '@backoffice/engagement/calendar';
import { busEvents } from '@backoffice/logs/feature';
import { pcareVisits } from '@backoffice/practice/bridges';
import { doctorOf, patientsOf, savePatient } from '@backoffice/practice/patients';
import type { Office } from '@backoffice/server/office';
import { plus } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';

import { tglSingkatID } from '../src/core/format/dates';
import { lastPeriods, periodDate } from '../src/core/ui/charts/periods';
import { button, comeBack, expect, nextCode, open, scan, screen, signedIn, test } from './office';
import { registration, takeIn } from './practice';

test('the server lays out the dashboards; each period has its own figures, a failure its reason', async ({ page, office }) => {
  await signedIn(page, office, 'drandi');
  await open(page, 'HomeDokter');
  const home = screen(page, 'dashboardDokterHome0');
  await expect(home.getByText('Kunjungan Pasien Baru')).toBeVisible();
  await home.getByRole('radio', { name: 'Bulan Ini' }).click();
  const bar = (period: 2 | 3) => home.getByRole('button', { name: `${lastPeriods(period, office.world.today, 1)[0]}: ` });
  await expect(bar(2).first()).toBeVisible();
  const periods = office.bodies('mDashboardHomeIndex2').map(({ variables }) => JSON.parse(variables.input).periode);
  expect(periods).toEqual([1, 2]);

  office.trouble({ match: 'mDashboardHomeIndex2', does: 'lost' });
  await home.getByRole('radio', { name: 'Tahun Ini' }).click();
  await expect(home.getByText('[C0] Gagal mengambil data!')).toBeVisible();
  await home.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(bar(3).first()).toBeVisible();

  await home.getByRole('button', { name: 'Belum Terhubung Satu Sehat' }).click();
  const page9 = /pages\/doctor\/pengaturan-satu-sehat\?dctid=9$/;
  await expect(page.locator('iframe[title="Halaman"]')).toHaveAttribute('src', page9);
  // the doctor does what the page is for
  office.trouble({ match: 'get-organization-id', does: 'answer', body: { status: 1 } });
  await page.goBack();
  await expect(button(page, 'Belum Terhubung Satu Sehat')).toHaveCount(0);
});

test.describe('in the east of the country', () => {
  test.use({ timezoneId: 'Asia/Makassar' });
  test('the dashboards name the day whose figures they show', async ({ page, office }) => {
    await signedIn(page, office, 'drandi');
    await page.clock.setFixedTime(`${office.world.today}T23:30:00+07:00`);
    await open(page, 'HomeDokter');
    await expect(screen(page, 'dashboardDokterHome0').getByText(periodDate(1, office.world.today))).toBeVisible();
  });
});

test('the menu opens pages with the doctor filled in; at a clinic the doctor has that account’s rights', async ({ page, office }) => {
  await signedIn(page, office, 'drratna', 'rina');
  await open(page, 'HomeDokter');
  await page.getByRole('tab', { name: 'Akun' }).click();
  const account = screen(page, 'dashboardDokterAkun2');
  await expect(account.getByRole('button', { name: 'PCare' })).toBeVisible();
  // half answers and lost ones take nothing away
  office.trouble({ match: 'get-custom', does: 'lost' });
  office.trouble({ match: 'get-profil', does: 'answer', body: { status: 1, data: {} } });
  await page.reload();
  await page.getByRole('tab', { name: 'Akun' }).click();
  await expect.poll(() => office.bodies('get-profil')).toHaveLength(2);
  await expect(account.getByRole('button', { name: 'PCare' })).toBeVisible();
  await expect(account.getByRole('button', { name: 'Keluar dari akun dr. Ratna Sari' })).toBeVisible();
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
    ['printPic', fs.readFileSync('img/ravikaico.jpg', 'base64'), { width: 200 }],
    ['printText', 'Praktik dr. Ratna\n\r', {}],
    ['printColumn', [16, 15], [0, 2], ['Pemeriksaan', '50.000'], {}],
  ];
  await open(page, 'HomeDokter', { screen: 'screenCetak', params: { datastruk } });
  await page.getByLabel('Pilih RPP02N').click();
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
  await expect(page.getByLabel('Struk tercetak')).toContainText('Pemeriksaan');
  await expect(page.getByLabel('Struk tercetak').getByAltText('Gambar').first()).toBeVisible();
});

const patients = ({ world }: Office) => patientsOf(world, doctorOf(world, '8'));
const visits = ({ world }: Office) => [...booksOf(world, doctorOf(world, '8')).visits.values()];
const ok = (page: Page) => button(page, 'OK').click();
const choose = async (page: Page, label: string, name: string) => {
  await button(page, new RegExp(`^${label} `)).click();
  await page
    .getByRole('dialog', { name: `Data ${label}` })
    .getByText(name)
    .click();
};

test('a new patient with an insurance card is filled in, saved once, and his visit registered', async ({ page, office }) => {
  // the list of polis never comes
  office.trouble({ match: 'get-data-pcare', does: 'answer', body: { metaData: { code: 500 }, response: null }, times: 99 });
  await signedIn(page, office, 'drratna');
  await open(page, 'HomeDokter', { screen: registration });
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText('Harap memilih pasien terlebih dahulu.')).toBeVisible();
  await ok(page);
  await button(page, 'Pasien Baru').click();
  const form = screen(page, 'menuTambahPasienRegistrasiDokterPribadi');
  await expect(form.getByLabel('No. RM')).toHaveValue('000055');
  await form.getByLabel('No. BPJS').first().fill('0009990000002');
  await button(page, 'Cari No. BPJS').click();
  await expect(page.getByText('[CPC01] Pasien BPJS tidak aktif : PREMI BELUM LUNAS')).toBeVisible();
  await ok(page);
  await form.getByLabel('No. BPJS').first().fill('0009990000001');
  await button(page, 'Cari No. BPJS').click();
  await expect(page.getByText('Pasien aktif')).toBeVisible();
  await ok(page);
  await expect(form.getByLabel('Nama Pasien')).toHaveValue('Wulan Pertiwi');
  // born in 1992
  await expect(form.getByLabel('Tahun')).toHaveValue(/^[3-9]\d$/);
  await button(page, 'Cari ID Satu Sehat').click();
  await expect(form.getByLabel('ID Satu Sehat').first()).not.toHaveValue('');
  await button(page, 'Simpan').click();
  await expect(page.getByText('Harap isi data Provinsi, Kota, dan Kecamatan.')).toBeVisible();
  await ok(page);

  await choose(page, 'Provinsi', 'DI Yogyakarta');
  await choose(page, 'Kota', 'Kabupaten Sleman');
  await choose(page, 'Kecamatan', 'Mlati');
  // another province has other cities
  await choose(page, 'Provinsi', 'Jawa Barat');
  await expect(button(page, 'Kota Pilih Kota')).toBeVisible();
  await choose(page, 'Kota', 'Kota Bandung');
  await choose(page, 'Kecamatan', 'Coblong');

  office.trouble({ match: 'get-agama', does: 'lost' });
  await form.getByRole('button', { name: /^Agama / }).click();
  await expect(page.getByText('Gagal mengambil data. Silakan coba kembali')).toBeVisible();
  await choose(page, 'Agama', 'Lain-lain (Isi Sendiri)');
  await form.getByLabel('Agama').last().fill('Kejawen');

  await form.getByLabel('Nama Lengkap').fill('Sari');
  const before = patients(office).length;
  office.trouble({ match: 'pasien-v2/create', does: 'answer-lost' });
  await button(page, 'Simpan').click();
  await expect(page.getByText(/Mungkin sudah tersimpan/)).toBeVisible();
  await ok(page);
  // found again, and corrected, but that answer is lost too
  await form.getByLabel('Nama Pasien').fill('Wulan Pertiwi Sari');
  office.trouble({ match: 'pasien-v2/update', does: 'answer-lost' });
  await button(page, 'Simpan').click();
  await expect(
    page.getByText(/atas nama:\sWulan Pertiwi, lahir 15 Mar 1992\s+Apakah nomor ini benar untuk Wulan Pertiwi Sari\?/),
  ).toBeVisible();
  await button(page, 'Ya').click();
  await expect(page.getByText(/Mungkin sudah tersimpan/)).toBeVisible();
  await ok(page);
  await form.getByLabel('Pekerjaan').fill('Guru');
  await form.getByLabel('No. Telepon').fill('0812');
  // whoever taps until something happens taps once or twice too often: nobody has asked for the visit yet
  office.trouble({ match: 'pasien-v2/update', does: 'late', ms: 1300 });
  const save = (await button(page, 'Simpan').boundingBox())!;
  for (let tap = 0; tap < 5; tap++) {
    await page.mouse.click(save.x + save.width / 2, save.y + save.height / 2);
    await page.waitForTimeout(600);
  }
  await expect(page.getByRole('dialog')).toHaveCount(0);
  const visit = screen(page, registration);
  await expect(visit.getByText('Wulan Pertiwi').first()).toBeVisible();
  expect(patients(office)).toHaveLength(before + 1);
  expect(patients(office).at(-1)).toMatchObject({
    pasnobpjs: '0009990000001',
    paspekerjaan: 'Guru',
    pennama: 'Sari',
    pentelp: '0812',
    kecamatan: 'Coblong',
    pasagama: 'Kejawen',
  });

  const count = visits(office).length;
  await expect(visit.getByText('0114U163 - Klinik Pratama Bandung')).toBeVisible();
  await button(page, 'Daftar Kunjungan').dblclick();
  await expect(page.getByText('Lanjutkan dengan poli 001?')).toBeVisible();
  await button(page, 'Ya').click();
  await expect(page.getByText('Berhasil membuat kunjungan pasien.')).toBeVisible();
  await ok(page);
  expect(visits(office)).toHaveLength(count + 1);
  expect(visits(office).at(-1)).toMatchObject({ pcare: 'A1' });
  // nobody waits for it
  await expect.poll(() => busEvents(office.world)).toMatchObject([{ path: 'kunjungan', params: { appid: 'dk13' } }]);
  await button(page, 'Lanjut Pemeriksaan Pasien').click();
  await expect(page.locator('iframe[title="Halaman"]')).toHaveAttribute(
    'src',
    /prd-tra-pemeriksaan-pasien\/create\?kid=\d+&pid=\d+&dctid=8/,
  );
});

test('the insurer’s data fill what is missing; they replace nothing on record, and no number unless the doctor says so', async ({
  page,
  office,
}) => {
  await signedIn(page, office, 'drratna');
  await open(page, 'HomeDokter', { screen: 'menuPilihPasienRegistrasiDokterPribadi' });
  await button(page, 'Ubah Lia Nugraha').click();
  const form = screen(page, 'menuTambahPasienRegistrasiDokterPribadi');
  const lia = () => patients(office).find(({ pasnama }) => pasnama === 'Lia Nugraha')!;
  const { pastelp, pasnoktp } = lia();
  await button(page, 'Cari No. BPJS').click();
  await ok(page);
  await form.getByLabel('No. NIK').first().fill('3273010503110099');
  await button(page, 'Cari ID Satu Sehat').click();
  await expect(form.getByLabel('ID Satu Sehat').first()).toHaveValue('P02503110099');
  await button(page, 'Cari No. BPJS').click();
  await expect(page.getByText(new RegExp(`3273010503110099[^]*${pasnoktp}`))).toBeVisible();
  await button(page, 'Di formulir').click();
  await ok(page);
  await button(page, 'Simpan').click();
  await expect(page.getByText(`Ubah No. NIK Lia Nugraha dari ${pasnoktp} menjadi 3273010503110099?`)).toBeVisible();
  await button(page, 'Ya').click();
  await expect(button(page, 'Tambah Pasien')).toBeVisible();
  const kept = { pastelp, pasnoktp: '3273010503110099', pasid_satusehat: 'P02503110099' };
  expect(lia()).toMatchObject({ ...kept, paspekerjaan: 'Karyawan Swasta' });

  // a mother, and her baby with the same card
  for (const name of ['Wulan Pertiwi', 'By Ny Wulan']) {
    await button(page, /^(Tambah Pasien|Pasien Baru)$/).click();
    await form.getByLabel('No. BPJS').first().fill('0009990000001');
    await form.getByLabel('Nama Pasien').fill(name);
    // an age says only about when she was born
    if (name === 'Wulan Pertiwi') await form.getByLabel('Tahun').fill(String(Number(office.world.today.slice(0, 4)) - 1992));
    await choose(page, 'Provinsi', 'Jawa Barat');
    await choose(page, 'Kota', 'Kota Bandung');
    await choose(page, 'Kecamatan', 'Coblong');
    await button(page, 'Simpan').click();
    if (name === 'By Ny Wulan') {
      await button(page, 'Ya').click();
      await button(page, 'Di formulir').click();
      await expect(page.getByText(`By Ny Wulan lahir pada ${tglSingkatID(office.world.today)}`)).toBeVisible();
      await button(page, 'Ya').click();
    }
    await expect(screen(page, registration).getByText(name).first()).toBeVisible();
  }
  await expect(screen(page, registration).getByText('0009990000001 a.n. Wulan Pertiwi')).toBeVisible();
  expect(patients(office).slice(-2)).toMatchObject([
    { pasnoktp: '3273015503920001', pastgllahir: '1992-03-15', pasjk: 'Perempuan' },
    { pasnoktp: '', pastgllahir: office.world.today },
  ]);
});

test('somebody else’s card goes out of a patient’s form again, with all that came with it', async ({ page, office }) => {
  await signedIn(page, office, 'drratna');
  await open(page, 'HomeDokter', { screen: 'menuTambahPasienRegistrasiDokterPribadi' });
  const form = screen(page, 'menuTambahPasienRegistrasiDokterPribadi');
  const [card, number] = [form.getByLabel('No. BPJS').first(), form.getByLabel('No. NIK').first()];
  const refuse = async () => {
    await expect(
      page.getByText(/atas nama:\sWulan Pertiwi, lahir 15 Mar 1992\s+Apakah nomor ini benar untuk Rudi Hartono\?/),
    ).toBeVisible();
    await page.getByRole('button', { name: 'Tidak', exact: true }).click();
    await ok(page);
    await expect(card).toHaveValue('');
    await expect(number).toHaveValue('');
  };
  await card.fill('0009990000001');
  await button(page, 'Cari No. BPJS').click();
  await ok(page);
  await expect(number).toHaveValue('3273015503920001');
  // typed over the one whom the wrong digit has brought
  await form.getByLabel('Nama Pasien').fill('Rudi Hartono');
  await choose(page, 'Provinsi', 'Jawa Barat');
  await choose(page, 'Kota', 'Kota Bandung');
  await choose(page, 'Kecamatan', 'Coblong');
  await button(page, 'Simpan').click();
  await refuse();
  await expect(form.getByLabel('No. WA')).toHaveValue('');
  await expect(form.getByLabel('Tahun')).toHaveValue('0');

  await card.fill('0009990000001');
  await button(page, 'Cari No. BPJS').click();
  await refuse();
  expect(office.bodies('pasien-v2/create')).toEqual([]);
});

test('what the insurer took is not sent to him again; a visit that may exist only when the doctor says so', async ({ page, office }) => {
  const form = await takeIn(page, office);
  await expect(form.getByText('0114U163 - Klinik Pratama Bandung')).toBeVisible();
  const count = visits(office).length;
  // whoever empties the number to look for somebody takes it from nobody
  const number = form.getByLabel('No. RM');
  const own = await number.inputValue();
  await number.fill('');
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText('No. RM harus diisi')).toBeVisible();
  await ok(page);
  await number.fill(own);
  // the next patient's card makes no longer number, and not his number this one's
  await number.click();
  await scan(page, '000012');
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText(`Ubah No. RM Lia Nugraha dari ${own} menjadi 000012?`)).toBeVisible();
  await button(page, 'Tidak').click();
  await expect(number).toHaveValue(own);

  await form.getByLabel('NIK', { exact: true }).fill('3273010101600001');
  await form.getByRole('button', { name: 'Kembali' }).click();
  await button(page, 'Tidak').click();
  office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body: { status: 0, message: 'Server sedang sibuk' } });
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText('Server sedang sibuk')).toBeVisible();
  await ok(page);

  office.trouble({ match: 'kunjungan-v2/create', does: 'answer-lost' });
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText(/Mungkin sudah terdaftar. Periksa dulu./)).toBeVisible();
  await ok(page);
  expect(pcareVisits(office.world)).toHaveLength(1);
  expect(visits(office)).toHaveLength(count + 1);

  // also when he only comes back to it the next morning
  await page.clock.setFixedTime(`${plus(office.world.today, 1)}T08:00:00+07:00`);
  const registerThatDay = async () => {
    await button(page, 'Daftar Kunjungan').click();
    await expect(page.getByText(`dicatat pada ${tglSingkatID(office.world.today)}, bukan hari ini`)).toBeVisible();
    await button(page, 'Ya').click();
  };
  await registerThatDay();
  await page.getByRole('button', { name: 'Tidak', exact: true }).click();
  await expect(page.getByText(/^Apakah kunjungan pada .* itu sudah terdaftar\?/)).toBeVisible();
  await page.getByRole('button', { name: 'Tidak', exact: true }).click();
  expect(visits(office)).toHaveLength(count + 1);
  await registerThatDay();
  await form.getByLabel('No. Telepon').fill('0812');
  office.trouble({ match: 'pasien-v2/update', does: 'lost' });
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
  await expect(page.getByText(/^Berhasil membuat kunjungan pasien.*TP0001/s)).toBeVisible();
  await ok(page);
  await button(page, 'Simpan Pasien').click();
  await expect(button(page, 'Simpan Pasien')).toHaveCount(0);
  expect(patients(office).find(({ pennik }) => pennik === '3273010101600001')).toMatchObject({ pentelp: '0812' });
  expect(visits(office)).toHaveLength(count + 2);
  await expect(form.getByLabel(`Tanggal Kunjungan ${tglSingkatID(office.world.today)}`)).toBeVisible();
  await expect(form.getByLabel('Keluhan')).not.toBeEditable();
  // what is corrected of the patient after that isn't lost either
  await form.getByLabel('No. Telepon').fill('0813');
  for (const way of [form.getByRole('button', { name: 'Kembali' }).first(), button(page, 'Lanjut Pemeriksaan Pasien')]) {
    await way.click();
    await button(page, 'Tidak').click();
  }
  await button(page, 'Simpan Pasien').click();
  await expect(button(page, 'Simpan Pasien')).toHaveCount(0);
  expect(patients(office).find(({ pennik }) => pennik === '3273010101600001')).toMatchObject({ pentelp: '0813' });
  // the new guardian is made once
  expect(office.bodies('pasien-v2/update').map(({ data }) => data.insertpen)).toEqual(['1', '0', '0', '0', '0']);
  expect(pcareVisits(office.world)).toHaveLength(1);
});

test('a visit that the insurer wasn’t told of says so, also once the practice turns out to be connected', async ({ page, office }) => {
  await page.clock.install();
  office.trouble({ match: 'get-custom', does: 'lost', times: 99 });
  const form = await takeIn(page, office);
  await button(page, 'Daftar Kunjungan').click();
  await button(page, 'Ya').click();
  await expect(page.getByText('Berhasil membuat kunjungan pasien.')).toBeVisible();
  await ok(page);
  office.calm();
  await page.clock.fastForward('01:00');
  await expect.poll(() => office.bodies('get-data-pcare')).toHaveLength(1);
  await expect(form.getByRole('radio', { name: 'Tidak' })).toBeChecked();
});

test('a practice that turns out to be connected while the doctor is asked registers no visit without the insurer', async ({
  page,
  office,
}) => {
  await page.clock.install();
  office.trouble({ match: 'get-custom', does: 'lost', times: 99 });
  const form = await takeIn(page, office);
  await expect(form.getByRole('radio', { name: 'Tidak' })).not.toBeChecked();
  const count = visits(office).length;
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText(/Lanjutkan tanpa pendaftaran PCare\?/)).toBeVisible();
  office.calm();
  await page.clock.fastForward('01:00');
  await expect(form.getByText('0114U163 - Klinik Pratama Bandung')).toBeVisible();
  await button(page, 'Ya').click();
  await expect(page.getByText(/^Praktik Anda terhubung dengan PCare/)).toBeVisible();
  await ok(page);
  expect(visits(office)).toHaveLength(count);
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText('Berhasil membuat kunjungan pasien.')).toBeVisible();
  expect(visits(office).at(-1)).toMatchObject({ pcare: 'A1' });
});

test('a patient’s card that is scanned looks for him, also while another one’s form or finished visit is open', async ({
  page,
  office,
}) => {
  const [first, next, last] = patients(office)
    .filter(({ pasnobpjs, pasaktif }) => !pasnobpjs && pasaktif === 1)
    .slice(2);
  await signedIn(page, office, 'drratna');
  await open(page, 'HomeDokter', { screen: registration });
  await expect(page.getByText('Belum ada pasien')).toBeVisible();
  await scan(page, first!.pasrm);
  // those who came later have the number in their phone numbers
  const found = screen(page, 'menuPilihPasienRegistrasiDokterPribadi').getByRole('button', { name: /Thn/ });
  await expect(found.first()).toContainText(first!.pasnama);
  await found.first().click();

  await nextCode(page);
  await scan(page, next!.pasrm);
  await expect(found.first()).toContainText(next!.pasnama);
  await found.first().click();
  // a card that comes while the visit is being saved waits until that has been read
  office.trouble({ match: 'kunjungan-v2/create', does: 'late', ms: 2000 });
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText('Loading...')).toBeVisible();
  await nextCode(page);
  await scan(page, next!.pasrm);
  await expect(page.getByText('Berhasil membuat kunjungan pasien.')).toBeVisible();
  await expect(page.getByText('1 barcode menunggu')).toBeVisible();
  await ok(page);
  await found.first().click();
  // an assistant, or the card, takes him in again
  const count = visits(office).length;
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText(`${next!.pasnama} sudah terdaftar untuk kunjungan pada ${tglSingkatID(office.world.today)}`)).toBeVisible();
  await button(page, 'Tidak').click();
  await nextCode(page);
  await scan(page, last!.pasrm);
  await expect(found.first()).toContainText(last!.pasnama);
  expect(visits(office)).toHaveLength(count);
});

test('an age is typed from field to field; a code that is scanned into it changes nothing', async ({ page, office }) => {
  const form = await takeIn(page, office, 'Bella Kartika');
  const [years, months, days] = ['Tahun', 'Bulan', 'Hari'].map((part) => form.getByLabel(part)) as [Locator, Locator, Locator];
  await years.fill('30');
  for (const [next, number] of [
    [months, '2'],
    [days, '5'],
  ] as const) {
    await page.keyboard.press('Enter');
    await expect(next).toBeFocused();
    await next.fill(number);
  }
  const born = (await button(page, /^Tanggal Lahir/).getAttribute('aria-label'))!;
  for (const field of [years, months, days]) {
    // whoever has typed by hand needs a moment for the scanner
    await page.waitForTimeout(600);
    await field.click();
    // a patient's card looks for him
    await scan(page, '000012');
    await button(page, 'Tidak').click();
    await expect(button(page, /^Tanggal Lahir/)).toHaveAccessibleName(born);
  }
  await expect(years).toHaveValue('30');
});

test('a check for the patient before never lands in this one’s form', async ({ page, office }) => {
  office.trouble({ match: 'get-pasien-bpjs', does: 'late', ms: 1500 });
  const form = await takeIn(page, office);
  await button(page, 'Ganti Pasien').click();
  const list = screen(page, 'menuPilihPasienRegistrasiDokterPribadi');
  await expect(list.getByText('Pasien ini sudah dipilih.')).toBeVisible();
  await list
    .getByRole('button', { name: /Lia Permata/ })
    .first()
    .click();
  await expect(form.getByText('Lia Permata').first()).toBeVisible();
  await page.waitForTimeout(1500);
  await expect(form.getByRole('radio', { name: 'Tidak' })).toBeChecked();
  await expect(form.getByText(/Klinik Pratama/)).toHaveCount(0);

  // the day that is chosen today isn't that of the patients who come tomorrow
  const tomorrow = plus(office.world.today, 1);
  await button(page, /^Tanggal Kunjungan/).click();
  await ok(page);
  await comeBack(page, `${tomorrow} 08:00`);
  await expect(button(page, `Tanggal Kunjungan ${tglSingkatID(tomorrow)}`)).toBeVisible();

  // an earlier one counts, also right after midnight, but not on the next morning
  await page.clock.setFixedTime(`${plus(tomorrow, 1)}T00:10:00+07:00`);
  await button(page, /^Tanggal Kunjungan/).click();
  await page.getByLabel('Tanggal', { exact: true }).last().fill(tomorrow);
  await ok(page);
  await expect(button(page, `Tanggal Kunjungan ${tglSingkatID(tomorrow)}`)).toBeVisible();
  await comeBack(page, `${plus(tomorrow, 2)} 08:00`);
  await expect(button(page, `Tanggal Kunjungan ${tglSingkatID(plus(tomorrow, 2))}`)).toBeVisible();
});

test('a patient who comes into the list under the finger isn’t taken in for another', async ({ page, office }) => {
  await signedIn(page, office, 'drratna');
  await open(page, 'HomeDokter', { screen: 'menuPilihPasienRegistrasiDokterPribadi' });
  const card = (name: RegExp) => screen(page, 'menuPilihPasienRegistrasiDokterPribadi').getByRole('button', { name });
  const row = (await card(/Thn.*Lia Permata/).boundingBox())!;
  await button(page, 'Ubah Lia Nugraha').click();
  savePatient(office.world, doctorOf(office.world, '8'), { pasnama: 'Gunawan', pasrm: '81', pastgllahir: '1990-12-12' });
  await page.goBack();
  await card(/Thn.*Gunawan/).waitFor();
  await page.mouse.click(row.x + 20, row.y + 20);
  await page.waitForTimeout(300);
  await expect(screen(page, registration)).toHaveCount(0);
  await card(/Thn.*Gunawan/).click();
  await expect(screen(page, registration).getByText('Gunawan').first()).toBeVisible();
});

test('patients are changed, deleted and taken back; a related one fills in the guardian', async ({ page, office }) => {
  await signedIn(page, office, 'drratna');
  await open(page, 'HomeDokter', { screen: 'menuPilihPasienRegistrasiDokterPribadi' });
  const list = screen(page, 'menuPilihPasienRegistrasiDokterPribadi');
  // the rows aren't those that are being looked for, until the text is sent off or left
  await page.getByPlaceholder(/^Cari No. WA/).fill('Budi');
  await expect(button(page, 'Ubah Lia Nugraha')).toHaveCount(0);
  await page.getByPlaceholder(/^Cari No. WA/).blur();
  // each code takes the place of what was looked for before
  for (const name of ['Lia Kartika', 'Lia Nugraha']) {
    await nextCode(page);
    await scan(page, patients(office).find(({ pasnama }) => pasnama === name)!.pasrm);
    await expect(button(page, /^Ubah /)).toHaveAccessibleName(`Ubah ${name}`);
  }
  await button(page, 'Ubah Lia Nugraha').click();
  const form = screen(page, 'menuTambahPasienRegistrasiDokterPribadi');
  await form.getByRole('button', { name: /^Hubungan dengan pasien lain/ }).click();
  await list.getByRole('button', { name: /Lia Kartika/ }).click();
  await expect(form.getByLabel('Nama Lengkap')).toHaveValue('Lia Kartika');
  // a touch selects nothing that the next key would replace
  await form.getByLabel('Nama Pasien').click();
  await scan(page, ' Sari');
  await form.getByRole('button', { name: 'Kembali' }).click();
  await button(page, 'Tidak').click();
  // the new guardian is made once
  office.trouble({ match: 'pasien-v2/update', does: 'answer-lost' });
  await button(page, 'Simpan').click();
  await expect(page.getByText(/TP0001/)).toBeVisible();
  await ok(page);
  // he may be picked before the list has come again
  office.trouble({ match: 'DokTransaksiPasienList', does: 'late', ms: 60_000 });
  await button(page, 'Simpan').click();
  await expect(list.getByText('Lia Nugraha Sari')).toBeVisible();
  expect(office.bodies('pasien-v2/update').map(({ data }) => data.insertpen)).toEqual(['1', '0']);
  await expect.poll(() => office.bodies('log-user/create-baru-dok').at(-1)?.after).toContain('"Nama Pasien":"Lia Nugraha Sari"');

  // another guardian has another day of birth
  await button(page, 'Ubah Lia Nugraha Sari').click();
  await form.getByLabel('NIK', { exact: true }).fill('327301999999999');
  await button(page, 'Simpan').click();
  await expect(page.getByText('NIK penanggung jawab 327301999999999 terdiri dari 15 angka, seharusnya 16.')).toBeVisible();
  await button(page, 'Tidak').click();
  await form.getByLabel('NIK', { exact: true }).fill('3273019999999999');
  office.trouble({ match: 'DokTransaksiPasienList', does: 'lost' });
  await button(page, 'Simpan').click();
  await expect(list.getByText('Lia Nugraha Sari')).toBeVisible();
  expect(office.bodies('pasien-v2/update').at(-1).data).toMatchObject({ insertpen: '1', pentgllahir: '' });

  await button(page, 'Hapus Lia Nugraha Sari').click();
  office.trouble({ match: 'DokTransaksiPasienList', does: 'late', ms: 60_000 });
  await button(page, 'Ya').click();
  await expect(page.getByText('Data pasien berhasil dihapus')).toBeVisible();
  await ok(page);
  await expect(list.getByText('Lia Nugraha Sari')).toHaveCount(0);
  await list.getByRole('radio', { name: 'Non Aktif' }).click();
  office.trouble({ match: 'pasien-v2/aktif', does: 'answer-lost' });
  await button(page, 'Aktifkan').click();
  await button(page, 'Ya').click();
  await ok(page);
  await expect(list.getByText('Data tidak ditemukan')).toBeVisible();

  await list.getByRole('radio', { name: 'Aktif', exact: true }).click();
  await button(page, 'Hapus Lia Nugraha Sari').click();
  await button(page, 'Ya').click();
  await ok(page);
  await list.getByRole('radio', { name: 'Non Aktif' }).click();
  await button(page, 'Aktifkan').click();
  await button(page, 'Ya').click();
  await ok(page);
  await expect(button(page, 'Hapus Lia Nugraha Sari')).toBeVisible();
});

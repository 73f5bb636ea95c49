import fs from 'node:fs';
import type { Page } from '@playwright/test';

import { stored } from '@backoffice/cloud/storage';
import { recordsOf } from '@backoffice/dental/feature';
import type { Office } from '@backoffice/server/office';
import { plus } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';

import { rina, waiting } from './dental';
import { button, expect, nextCode, open, scan, screen, signedIn, tablet, tapTwice, test } from './office';

const index = 'menuRekamMedisGigiIndex';
const editor = 'menuRekamMedisGigiPasien';

/** Those that were begun in this test. */
const made = (office: Office) => recordsOf(office.world, rina(office)).filter(({ locked, fields }) => !locked || fields.rmjenisodonto);
const pictures = ({ world }: Office) => [...stored(world).keys()].filter((key) => /foto_rekam_medis.*T.*Z/.test(key));

const tooth = (page: Page, number: number) => page.getByRole('dialog', { name: `Gigi ${number}` });

/** Reads a message, and goes on. */
async function told(page: Page, text: string | RegExp) {
  await expect(page.getByText(text)).toBeVisible();
  await button(page, 'OK').click();
  await expect(button(page, 'OK')).toHaveCount(0);
}

async function openIndex(page: Page, office: Office) {
  await signedIn(page, office, 'rina');
  await open(page, 'Home', { screen: index });
}

async function examine(page: Page, office: Office) {
  await openIndex(page, office);
  await button(page, 'Periksa Sari Puspita').click();
  await expect(button(page, 'Gigi 18')).toBeVisible();
}

// pressed twice, as people do: it counts once
const save = (page: Page) => screen(page, editor).getByRole('button', { name: 'Simpan' }).dblclick();
const saveTooth = (page: Page, number: number) => tooth(page, number).getByRole('button', { name: 'Simpan' }).dblclick();
/** The window is gone, not only covered by another one. */
const toothClosed = (page: Page) => expect(page.getByText('Bagian Gigi')).toHaveCount(0);

async function addPhoto(page: Page, slot: string, file = 'img/icon.png') {
  await button(page, slot).click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Pilih dari galery...').click();
  await (await chooser).setFiles(file);
  await expect(button(page, slot).locator('img[src^="blob:"], img[src^="data:"]')).toBeVisible();
}

async function findOnTooth(page: Page, condition: string) {
  await button(page, 'Pilih Kondisi Gigi').click();
  const list = page.getByRole('dialog', { name: 'Kondisi Gigi' });
  await list.getByPlaceholder('Pilih Kondisi Gigi').fill(condition);
  await page.keyboard.press('Enter');
  await list.getByRole('button', { name: condition }).click();
  await expect(button(page, `Hapus ${condition}`).last()).toBeInViewport({ ratio: 1 });
}

test('a visit is examined: teeth, findings, a diagnosis and photos make one record, which opens as it was left', async ({
  page,
  office,
}) => {
  waiting(office);
  await examine(page, office);
  await button(page, 'Gigi 18').click();
  await page.getByRole('radio', { name: 'Warna hijau' }).click();
  await button(page, 'Warna atas').click();
  await findOnTooth(page, 'Gigi Hilang');
  await saveTooth(page, 18);
  await toothClosed(page);

  await button(page, 'Data Medis Umum').click();
  await page.getByLabel('Keluhan Utama').fill('Gigi belakang nyeri');
  // her card is no complaint, a number that somebody types may be one
  const { pasrm } = [...booksOf(office.world, rina(office)).customers.values()].find(({ pasnama }) => pasnama === 'Sari Puspita')!;
  await scan(page, pasrm);
  await expect(page.getByLabel('Keluhan Utama')).toHaveValue('Gigi belakang nyeri');
  await page.getByLabel('Keluhan Tambahan').pressSequentially('081234\n', { delay: 120 });
  await expect(page.getByLabel('Keluhan Tambahan')).toHaveValue('081234\n');
  await page.getByLabel('Tinggi Badan').click();
  await scan(page, pasrm);
  await expect(page.getByLabel('Tinggi Badan')).not.toBeFocused();
  await expect(page.getByLabel('Tinggi Badan')).toHaveValue('');
  await page.getByLabel('Tinggi Badan').pressSequentially('170,5');
  await button(page, 'Diagnosis dan Terapi').click();
  await button(page, 'Diagnosa Utama Pilih Diagnosa Utama').click();
  await page.getByText('K00.0 - Anodontia').click();
  await button(page, 'Diagnosa Sekunder Pilih Diagnosa Sekunder').click();
  await page.getByRole('dialog').getByText('K00.0 - Anodontia').click();
  await told(page, 'Diagnosa Sekunder Tidak Boleh Sama dengan Diagnosa Utama dan/atau Diagnosa Tambahan!');
  await button(page, 'Tutup').click();
  await button(page, 'Foto').click();
  await addPhoto(page, 'Foto Sebelum Diperiksa 1');
  await addPhoto(page, 'Foto Sebelum Diperiksa 2');
  await save(page);
  await told(page, 'Data rekam medis berhasil disimpan.');

  expect(made(office)).toHaveLength(1);
  const { fields } = made(office)[0]!;
  expect(fields).toMatchObject({
    rmkeluhanutama: 'Gigi belakang nyeri',
    rmtinggi: '170.5',
    rmuppright18: 'mis',
    rmuppright17: 'sou',
    rmjenisodonto: '1',
    icdid: '1',
    rmfotoA1: expect.stringMatching(/^102_\d+_sebelum1_.*Z\.jpeg$/),
    rmfotoA2: expect.stringMatching(/^102_\d+_sebelum2_.*Z\.jpeg$/),
  });
  const drawing = fields.rmgigi18;
  expect(drawing).toMatch(/^102_\d+_18_.*Z\.png$/);
  expect(pictures(office)).toHaveLength(3);

  // the list knows it by now, and the tooth is as it was
  await button(page, 'Kembali').click();
  // what was scanned beside the record was nothing to look for here
  await expect(page.getByPlaceholder(/^Cari No. RM/)).toHaveValue('');
  await button(page, 'Ubah Sari Puspita').click();
  await button(page, 'Data Medis Umum').click();
  await expect(page.getByLabel('Keluhan Utama')).toHaveValue('Gigi belakang nyeri');
  await expect(page.getByLabel('Tinggi Badan')).toHaveValue('170,5');
  await button(page, 'Gigi 18').click();
  await expect(page.getByText('Gigi Hilang')).toBeVisible();
  // a colleague writes into the same record meanwhile, also about this tooth
  Object.assign(made(office)[0]!.fields, { rmuppright17: 'une', rmuppright18: 'mis-une' });
  await saveTooth(page, 18);
  await toothClosed(page);
  Object.assign(made(office)[0]!.fields, { rmterapi: 'Cabut' });
  await save(page);
  await told(page, 'Data sama. Tidak ada peubahan yang disimpan.');
  expect(made(office)).toMatchObject([{ fields: { rmgigi18: drawing, rmuppright18: 'mis-une', rmuppright17: 'une', rmterapi: 'Cabut' } }]);
  expect(pictures(office)).toHaveLength(3);
});

test('whatever gets lost while a record is saved: it is told, nothing that was entered is gone, and there is one record', async ({
  page,
  office,
}) => {
  waiting(office);
  await examine(page, office);
  const trouble = 'Telah terjadi kesalahan. Silakan coba lagi.';
  await button(page, 'Gigi 46').click();
  await button(page, 'Arsir tengah').click();
  await findOnTooth(page, 'Fraktur Mahkota');
  for (const [match, does, text] of [
    ['qKlTraRekMedGigiPasienDetail', 'lost', trouble],
    ['mKlTraRekMedGigiInsertPasien', 'answer-lost', `${trouble} Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.`],
    ['PUT', 'lost', trouble],
    ['mKlTraRekMedGigiUpdatePasienLite', 'answer-lost', trouble],
  ] as const) {
    office.trouble({ match, does });
    await saveTooth(page, 46);
    await told(page, text);
    await expect(page.getByText('Fraktur Mahkota')).toBeVisible();
  }
  // given up here, it has arrived all the same: the tooth opens with it, also when a busy server says that nothing was found
  await button(page, 'TUTUP').click();
  await button(page, 'Ya').click();
  await toothClosed(page);
  const none = { data: { qKlTraRekMedGigiPopulateDetailRekMed: { status: 0, data: null } } };
  office.trouble({ match: 'qKlTraRekMedGigiPopulateDetailRekMed', does: 'answer', body: none });
  await button(page, 'Gigi 46').click();
  await expect(page.getByText('Fraktur Mahkota')).toBeVisible();
  await expect(tooth(page, 46).locator('img[src*="_46_"]')).toHaveCount(1);
  await button(page, 'TUTUP').click();
  await toothClosed(page);

  await button(page, 'Data Medis Umum').click();
  await page.getByLabel('Alergi').fill('Penisilin');
  await page.getByLabel('Bad Oral Habit').fill('Salah pasien');
  await button(page, 'Foto').click();
  await addPhoto(page, 'Foto Setelah Diperiksa 1');
  office.trouble({
    match: 'UpdatePasien',
    does: 'answer',
    body: { data: { mKlTraRekMedGigiUpdatePasien: { status: 0, message: 'Sedang sibuk' } } },
  });
  await save(page);
  await told(page, 'Sedang sibuk');
  office.trouble({ match: 'UpdatePasien', does: 'answer-lost' });
  await save(page);
  await told(page, trouble);
  // it has arrived, and doesn't come back
  await page.getByLabel('Bad Oral Habit').fill('');
  await addPhoto(page, 'Foto Setelah Diperiksa 2');
  office.trouble({ match: 'PUT', does: 'lost' });
  await save(page);
  await told(page, /berhasil disimpan.\s+Foto ini belum tersimpan: Foto Setelah Diperiksa 2/);
  await save(page);
  await told(page, 'Data rekam medis berhasil disimpan.');

  expect(made(office)).toHaveLength(1);
  expect(made(office)[0]!.fields).toMatchObject({
    rmalergi: 'Penisilin',
    rmoral: '',
    rmlowright46: 'cfr',
    rmgigi46: expect.stringContaining('_46_'),
    rmfotoB1: expect.stringContaining('_sesudah1_'),
    rmfotoB2: expect.stringContaining('_sesudah2_'),
  });
});

test('a refused first save tries once more with all that was entered', async ({ page, office }) => {
  waiting(office);
  await examine(page, office);
  await page.getByRole('radio', { name: 'Anak' }).click();
  const body = { data: { mKlTraRekMedGigiInsertPasien: { status: 0, message: 'Ditolak', getinsertedid: null } } };
  office.trouble({ match: 'mKlTraRekMedGigiInsertPasien', does: 'answer', body });
  await save(page);
  await told(page, 'Data rekam medis berhasil disimpan.');
  // only the update, which needs the record's id, carries the kind of chart
  expect(made(office)).toMatchObject([{ fields: { rmjenisodonto: '2' } }]);
});

test('what was drawn on one tooth never turns up on another', async ({ page, office }) => {
  waiting(office);
  await examine(page, office);
  await button(page, 'Gigi 13').click();
  await button(page, 'Warna seluruh gigi').click();
  await findOnTooth(page, 'Gigi Hilang');
  const figure = async (number: number) => tooth(page, number).locator('svg').first().innerHTML();
  const drawn = await figure(13);
  await button(page, 'TUTUP').click();
  await button(page, 'Tidak').click();
  await expect(button(page, 'Tidak')).toHaveCount(0);
  expect(await figure(13)).toEqual(drawn);
  await page.keyboard.press('Escape');
  await button(page, 'Ya').click();
  await toothClosed(page);
  await button(page, 'Gigi 12').click();
  await expect(button(page, 'Pilih Kondisi Gigi')).toBeVisible();
  await expect(page.getByText('Gigi Hilang')).toHaveCount(0);
  const clean = await figure(12);
  expect(clean).not.toEqual(drawn);
  await button(page, 'Warna seluruh gigi').click();
  await button(page, 'Warna seluruh gigi').click();
  expect(await figure(12)).toEqual(clean);
  // nor does the second tap on a condition draw what lies below its window
  const below = (await button(page, 'Arsir atas').boundingBox())!;
  await button(page, 'Pilih Kondisi Gigi').click();
  await page.getByRole('button', { name: ' - ' }).first().click({ trial: true });
  await tapTwice(page, below.x + 20, below.y + 20);
  await button(page, /^Hapus /).click();
  expect(await figure(12)).toEqual(clean);
  // closed with the next tap, it is saved all the same
  const places = [tooth(page, 12).getByRole('button', { name: 'Simpan' }), button(page, 'TUTUP')];
  const boxes = await Promise.all(places.map((place) => place.boundingBox()));
  await Promise.all(boxes.map((box) => page.touchscreen.tap(box!.x + 20, box!.y + 20)));
  await toothClosed(page);
  expect(made(office)[0]!.fields).toMatchObject({ rmuppright12: 'sou', rmuppright13: 'sou', rmgigi13: null });
});

test('conditions that are added to a drawn tooth, and taken away again, leave the rest of its picture as it was', async ({
  page,
  office,
}) => {
  waiting(office);
  await page.setViewportSize({ width: 360, height: 640 });
  await examine(page, office);
  const drawings = {
    16: ['Warna kiri', 'Warna tengah', 'Arsir kiri', 'Arsir bawah', 'Garis tebal kanan'],
    31: ['Warna atas', 'Arsir kanan', 'Arsir seluruh gigi', 'Garis tebal bawah', 'Garis tebal seluruh gigi'],
  };
  for (const [number, parts] of Object.entries(drawings)) {
    const pictureAfter = async (change: () => Promise<void>) => {
      await button(page, `Gigi ${number}`).click();
      await expect(button(page, 'Pilih Kondisi Gigi')).toBeVisible();
      await change();
      await saveTooth(page, Number(number));
      await toothClosed(page);
      const { [`rmgigi${Number(number)}` as const]: name } = made(office)[0]!.fields;
      return [...stored(office.world)].find(([key]) => key.endsWith(name!))![1].data.toString('base64');
    };
    const before = await pictureAfter(async () => {
      await page.getByRole('radio', { name: 'Warna hijau' }).click();
      for (const part of parts) await button(page, part).click();
    });
    const found = await pictureAfter(async () => {
      for (const condition of ['Gigi Hilang', 'Fraktur Mahkota']) await findOnTooth(page, condition);
    });
    expect(found).not.toEqual(before);
    const after = await pictureAfter(async () => {
      for (const condition of ['Gigi Hilang', 'Fraktur Mahkota']) await button(page, `Hapus ${condition}`).click();
    });
    expect(after).toEqual(before);
  }
});

test('another visit of the patient is opened only once the unsaved entries are given up; photos stay with theirs', async ({
  page,
  office,
}) => {
  const older = waiting(office, 'Sari Puspita', plus(office.world.today, -1));
  const newer = waiting(office);
  await openIndex(page, office);
  await button(page, /Hari Ini/).click();
  await page.getByRole('radio', { name: 'Semua Tanggal' }).click();
  await button(page, 'Terapkan').click();
  // a window that closes gives the focus back
  await expect(page.getByText('Pilih Periode Kunjungan')).toHaveCount(0);
  await page.getByPlaceholder(/^Cari No. RM/).fill('Sari');
  await page.keyboard.press('Enter');
  for (const number of [older, newer]) {
    // takes the place of what was looked for before
    await nextCode(page);
    await scan(page, number);
    await expect(button(page, /^Periksa /)).toHaveCount(1);
    await button(page, 'Periksa Sari Puspita').click();
    await save(page);
    await told(page, /disimpan/);
    if (number === older) await button(page, 'Kembali').click();
  }
  // old visits may have two records
  recordsOf(office.world, rina(office)).push({ ...made(office)[0]!, rmid: 99999, tgl: 'kedua', fields: {} });
  await button(page, 'Kembali').click();
  await button(page, 'Ubah Sari Puspita').click();
  await button(page, 'Foto').click();
  await addPhoto(page, 'Foto Sebelum Diperiksa 1');
  const strip = page.getByRole('radio', { name: `kedua ${older}` });
  await strip.click();
  await button(page, 'Tidak').click();
  await expect(button(page, 'Foto Sebelum Diperiksa 1').locator('img')).toBeVisible();
  await strip.click();
  await button(page, 'Ya').click();
  await expect(strip).toBeChecked();
  await expect(button(page, 'Foto Sebelum Diperiksa 1').locator('img')).toHaveCount(0);
  await button(page, 'Data Medis Umum').click();
  await page.getByLabel('Keluhan Utama').fill('Kontrol');
  await save(page);
  await told(page, 'Data rekam medis berhasil disimpan.');
  const texts = made(office).map(({ fields }) => [fields.rmkeluhanutama ?? '', fields.rmfotoA1 ?? '']);
  expect(texts).toEqual([
    ['', ''],
    ['', ''],
    ['Kontrol', ''],
  ]);
});

test('during a first examination an earlier record can be read; what is being entered stays, and goes nowhere else', async ({
  page,
  office,
}) => {
  const number = waiting(office, 'Sari Puspita', plus(office.world.today, -1));
  const visit = [...booksOf(office.world, rina(office)).visits.values()].find(({ kunnomer }) => kunnomer === number)!;
  const fields = { rmalergi: 'Penisilin' };
  recordsOf(office.world, rina(office)).push({
    rmid: 99999,
    kunid: visit.kunid,
    locked: false,
    tgl: 'kemarin',
    fields,
    charted: new Map(),
  });
  waiting(office);
  await examine(page, office);
  await button(page, 'Data Medis Umum').click();
  await page.getByLabel('Keluhan Utama').fill('Gigi nyeri');
  await page.getByRole('radio', { name: `kemarin ${number}` }).click();
  const earlier = screen(page, editor);
  await earlier.getByRole('button', { name: 'Cetak' }).waitFor();
  await earlier.getByRole('button', { name: 'Data Medis Umum' }).click();
  await expect(earlier.getByLabel('Alergi')).toHaveValue('Penisilin');
  await expect(earlier.getByLabel('Alergi')).not.toBeEditable();
  await button(page, 'Kembali').click();
  await expect(page.getByLabel('Keluhan Utama')).toHaveValue('Gigi nyeri');
});

test('a locked examination can only be read and printed; its form shows the chart, and a name is only a name', async ({ page, office }) => {
  waiting(office);
  const { customers } = booksOf(office.world, rina(office));
  const patient = [...customers.values()].find(({ pasnama }) => pasnama === 'Sari Puspita')!;
  await page.setViewportSize(tablet);
  // the browser's own window stays closed
  await page.addInitScript(() => (window.print = () => {}));
  await examine(page, office);
  await button(page, 'Gigi 21').click();
  await button(page, 'Garis tebal kiri').click();
  await saveTooth(page, 21);
  await toothClosed(page);
  await button(page, 'Kembali').click();
  await button(page, 'Selesai Sari Puspita').click();
  await expect(page.getByText(`Sari Puspita (${patient.pasrm})`)).toBeVisible();
  await button(page, 'BATAL').click();
  await button(page, 'Selesai Sari Puspita').click();
  // the list says so, also where it can't be asked for again
  office.trouble({ match: 'qKlTraRekMedGigiDashboard', does: 'lost' });
  await button(page, 'YA').click();
  await told(page, 'Data pemeriksaan berhasil dikunci.');

  customers.set(patient.pasid, { ...patient, pasnama: '<b>A/B</b>' });
  await button(page, 'Lihat Sari Puspita').click();
  await expect(button(page, 'Gigi 21')).toBeDisabled();
  await expect(button(page, 'Simpan')).toHaveCount(0);
  await button(page, 'Data Medis Umum').click();
  await expect(page.getByLabel('Keluhan Utama')).not.toBeEditable();
  await button(page, 'Cetak').click();
  await expect(page.locator('iframe')).toHaveCount(1);
  const form = page.frameLocator('iframe');
  await expect(form.getByText('<b>A/B</b>')).toBeVisible();
  await expect(form.getByText('FORMULIR PEMERIKSAAN ODONTOGRAM (DEWASA)')).toBeVisible();
  await expect(form.locator('img[src*="_21_"]')).toHaveCount(1);
});

test('a photo that is taken away makes room for those behind it, stored or not; that of a colleague keeps its place', async ({
  page,
  office,
}) => {
  waiting(office);
  await examine(page, office);
  await button(page, 'Foto').click();
  await expect(button(page, 'Foto Sebelum Diperiksa 2')).toBeDisabled();
  for (const slot of [1, 2, 3]) await addPhoto(page, `Foto Sebelum Diperiksa ${slot}`);
  await save(page);
  await told(page, 'Data rekam medis berhasil disimpan.');
  const third = made(office)[0]!.fields.rmfotoA3;

  await addPhoto(page, 'Foto Sebelum Diperiksa 2', 'img/qris.png');
  await button(page, 'Foto Sebelum Diperiksa 1').click();
  await button(page, 'Hapus Gambar').click();
  await button(page, 'Foto Sebelum Diperiksa 1').click();
  await button(page, 'Lihat Gambar').click();
  await expect(page.getByText('Preview Gambar')).toBeVisible();
  await screen(page, 'menuFullImage').getByRole('button', { name: 'Kembali' }).click();
  await addPhoto(page, 'Foto Setelah Diperiksa 1');
  const colleagues = third!.replace('sebelum3', 'sesudah1');
  Object.assign(made(office)[0]!.fields, { rmfotoB1: colleagues });
  await save(page);
  await told(page, 'Data rekam medis berhasil disimpan.');
  const { rmfotoA1, rmfotoA2, rmfotoA3, rmfotoB1, rmfotoB2 } = made(office)[0]!.fields;
  expect([rmfotoA2, rmfotoA3, rmfotoB1, rmfotoB2]).toEqual([third, '', colleagues, expect.stringContaining('_sesudah1_')]);
  const kept = [...stored(office.world)].find(([key]) => key.endsWith(rmfotoA1!))!;
  expect(kept[1].data.equals(fs.readFileSync('img/qris.png'))).toBe(true);
});

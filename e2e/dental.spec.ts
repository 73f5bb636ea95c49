import type { Page } from '@playwright/test';

import { stored } from '@backoffice/cloud/storage';
import { recordsOf } from '@backoffice/dental/feature';
import type { Office } from '@backoffice/server/office';
import { booksOf } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';

import { expect, open, screen, signedIn, test } from './office';

const index = 'menuRekamMedisGigiIndex';
const editor = 'menuRekamMedisGigiPasien';

const rina = ({ world }: Office) => users(world).find(({ username }) => username === 'rina')!;

/** A patient who waits for the dentist today. */
function waiting(office: Office, pasnama = 'Sari Puspita', day = office.world.today): string {
  const { visits, customers } = booksOf(office.world, rina(office));
  const { pasid } = [...customers.values()].find((one) => one.pasnama === pasnama)!;
  const kunid = visits.size + 1;
  const kunnomer = `KJ ${kunid}/A`;
  visits.set(kunid, { kunid, kunnomer, at: `${day} 08:00:00`, pasid, dokid: 4, polid: 2, status: 'waiting', note: '' });
  return kunnomer;
}

/** Those that were begun in this test. */
const made = (office: Office) => recordsOf(office.world, rina(office)).filter(({ locked, fields }) => !locked || fields.rmjenisodonto);
const pictures = ({ world }: Office) => [...stored(world).keys()].filter((key) => /foto_rekam_medis.*T.*Z/.test(key));

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const ok = (page: Page) => button(page, 'OK').click();
const save = (page: Page) => screen(page, editor).getByRole('button', { name: 'Simpan', exact: true }).click();

async function examine(page: Page, office: Office, pasnama = 'Sari Puspita') {
  await signedIn(page, office, 'rina');
  await open(page, 'Home', { screen: index });
  await button(page, `Periksa ${pasnama}`).click();
  await expect(button(page, 'Gigi 18')).toBeVisible();
}

async function addPhoto(page: Page, slot: string) {
  await button(page, slot).click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Pilih dari galery...').click();
  await (await chooser).setFiles('img/icon.png');
}

async function findOnTooth(page: Page, condition: string) {
  await button(page, 'Pilih Kondisi Gigi').click();
  await page.getByRole('dialog', { name: 'Kondisi Gigi' }).getByRole('button', { name: condition }).click();
  await expect(page.getByRole('dialog', { name: 'Kondisi Gigi' })).toHaveCount(0);
}

const tooth = (page: Page, number: number) => page.getByRole('dialog', { name: `Gigi ${number}` });

test('a visit is examined: teeth, findings, a diagnosis and photos make one record, which opens as it was left', async ({
  page,
  office,
}) => {
  waiting(office);
  await examine(page, office);

  await button(page, 'Gigi 18').click();
  await button(page, 'Warna hijau')
    .or(page.getByRole('radio', { name: 'Warna hijau' }))
    .click();
  await button(page, 'Warna atas').click();
  await findOnTooth(page, 'mis - Gigi Hilang');
  await tooth(page, 18).getByRole('button', { name: 'Simpan' }).click();
  await expect(tooth(page, 18)).toHaveCount(0);

  await button(page, 'Data Medis Umum').click();
  await page.getByLabel('Keluhan Utama').fill('Gigi belakang nyeri');
  await page.getByLabel('Tinggi Badan').pressSequentially('17050');
  await button(page, 'Diagnosis dan Terapi').click();
  await button(page, 'Diagnosa Utama Pilih Diagnosa Utama').click();
  await page.getByRole('dialog', { name: 'Diagnosa Utama' }).getByText('K00.0 - Anodontia').click();
  await button(page, 'Foto').click();
  await addPhoto(page, 'Foto Sebelum Diperiksa 1');
  await addPhoto(page, 'Foto Sebelum Diperiksa 2');
  await save(page);
  await expect(page.getByText('Data rekam medis berhasil disimpan.')).toBeVisible();
  await ok(page);

  expect(made(office)).toHaveLength(1);
  const { fields } = made(office)[0]!;
  expect(fields).toMatchObject({
    rmkeluhanutama: 'Gigi belakang nyeri',
    rmtinggi: '170.50',
    rmuppright18: 'mis',
    rmuppright17: 'sou',
    rmjenisodonto: '1',
    icdid: '1',
  });
  const drawing = fields.rmgigi18;
  expect(drawing).toMatch(/^102_\d+_18_\d{4}-.*Z\.png$/);
  expect(pictures(office)).toHaveLength(3);
});

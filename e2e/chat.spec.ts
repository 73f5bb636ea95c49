import fs from 'node:fs';
import type { Page } from '@playwright/test';

import { stored as objects } from '@backoffice/cloud/storage';
import { chats } from '@backoffice/engagement/chat';
import type { Office } from '@backoffice/server/office';
import { plus } from '@backoffice/world/facts';

import { comeBack, expect, open, screen, signedIn, test } from './office';

const patient = { appid: '101', userid: 88 };

const openTalk = (page: Page) =>
  open(page, 'Home', { screen: 'menuChatDetail', params: { ...patient, pasien: { nama_lengkap: 'Sari Puspita', logo: null } } });

async function talk(page: Page, office: Office) {
  await signedIn(page, office, 'budi');
  await openTalk(page);
  await expect(page.getByText('Pagi, Kak. Batuknya sudah berkurang')).toBeVisible();
}

async function say(page: Page, text: string) {
  await page.getByLabel('Tanya Pasien').fill(text);
  await page.getByRole('button', { name: 'Kirim', exact: true }).click();
}

/** The texts on the screen, the oldest first. */
const shown = (page: Page, ...texts: string[]) =>
  page.evaluate((all) => {
    const places = all.flatMap((text) =>
      [...document.querySelectorAll('div[dir=auto]')]
        .filter((one) => one.textContent === text)
        .map((one) => ({ text, y: one.getBoundingClientRect().y })),
    );
    return places.sort((a, b) => a.y - b.y).map(({ text }) => text);
  }, texts);

const stored = (office: Office) =>
  chats(office.world)
    .get('101_88')!
    .map(({ chat }) => chat);

test('two sides write at once, one loses its network: each message once and in order, with its ticks', async ({
  page,
  context,
  office,
}) => {
  await talk(page, office);
  await Promise.all([say(page, 'Berapa suhunya?'), office.do('patient-writes', { ...patient, chat: 'Halo?' })]);
  await expect(page.getByText('Halo?')).toBeVisible();
  await expect(page.getByLabel('Terkirim')).toHaveCount(1);
  const both = ['Berapa suhunya?', 'Halo?'];
  await expect.poll(() => shown(page, ...both)).toEqual(stored(office).filter((text) => both.includes(text)));
  office.do('patient-reads', patient);
  await expect(page.getByLabel('Terkirim')).toHaveCount(0);

  await context.setOffline(true);
  office.do('chat-line', { down: true });
  await say(page, 'Satu');
  await say(page, 'Dua');
  office.do('patient-writes', { ...patient, chat: '38,2' });
  await expect(page.getByLabel('Menunggu jaringan')).toHaveCount(2);
  office.do('chat-line', { down: false });
  await context.setOffline(false);
  await expect(page.getByText('38,2')).toBeVisible({ timeout: 15_000 });
  await expect(page.getByLabel('Terkirim')).toHaveCount(2);
  expect(stored(office).slice(-3)).toEqual(['38,2', 'Satu', 'Dua']);
  await expect.poll(() => shown(page, 'Satu', 'Dua', '38,2')).toEqual(['38,2', 'Satu', 'Dua']);
});

test('a message of today is one of yesterday for whoever has left the conversation open overnight', async ({ page, office }) => {
  await talk(page, office);
  const { today } = office.world;
  await comeBack(page, `${today} 20:15`);
  await say(page, 'Sudah siap');
  await expect(page.getByText('20:15', { exact: true })).toBeVisible();
  await comeBack(page, `${plus(today, 1)} 08:00`);
  await expect(page.getByText(/^\d\d \S+ \d{4} 20:15$/)).toBeVisible();
});

test('a lost answer, a request that never arrived, a refusal', async ({ page, office, another }) => {
  await talk(page, office);
  const colleague = await another('budi');
  await openTalk(colleague);
  await expect(colleague.getByText('Pagi, Kak. Batuknya sudah berkurang')).toBeVisible();
  // it is there: the next look at the server says so, and who has the conversation open hears of it
  office.trouble({ match: 'insertChat', does: 'answer-lost' });
  await say(page, 'Sudah sampai');
  await expect(page.getByLabel('Terkirim')).toHaveCount(1);
  await expect(colleague.getByText('Sudah sampai')).toBeVisible();
  // nobody knows: only the user sends it again
  office.trouble({ match: 'insertChat', does: 'lost' });
  await say(page, 'Tidak sampai');
  await expect(page.getByText('Belum pasti terkirim')).toBeVisible();
  await page.waitForTimeout(6000);
  expect(stored(office).filter((text) => text === 'Tidak sampai')).toEqual([]);
  await page.getByText('Kirim lagi').click();
  await expect(page.getByText('Belum pasti terkirim')).toBeHidden();
  await expect(page.getByLabel('Terkirim')).toHaveCount(2);
  expect(stored(office).slice(-2)).toEqual(['Sudah sampai', 'Tidak sampai']);
  // surely not there: text and medicine are back
  await page.getByRole('button', { name: 'Lampiran' }).click();
  await page.getByText('Obat', { exact: true }).last().click();
  await page.getByText('Vitamin C 500 mg').click();
  office.trouble({
    match: 'insertChat',
    does: 'answer',
    body: { data: { insertChat: { status: 0, message: 'Chat ditutup', data: null } } },
  });
  await say(page, 'Ini vitaminnya');
  await expect(page.getByText('Chat ditutup')).toBeVisible();
  await expect(page.getByLabel('Tanya Pasien')).toHaveValue('Ini vitaminnya');
  await expect(page.getByText('Vitamin C 500 mg')).toHaveCount(1);
  await page.getByRole('button', { name: 'Kirim', exact: true }).click();
  await expect(page.getByText('Rp. ').last()).toBeVisible();
  expect(chats(office.world).get('101_88')!.at(-1)).toMatchObject({ chat: 'Ini vitaminnya', obatid: { obatnama: 'Vitamin C 500 mg' } });
  // while one waits the way back is free
  await page.getByRole('button', { name: 'Lampiran' }).click();
  await page.getByText('Obat', { exact: true }).last().click();
  await page.getByRole('dialog').getByText('Vitamin C 500 mg').click();
  await expect(page.getByRole('button', { name: 'Hapus obat' })).toBeVisible();
  await page.getByRole('button', { name: 'Kembali' }).click();
  await expect(page.getByLabel('Tanya Pasien')).toBeHidden();
});

test('a picture goes out beside the text, and stays on the screen when its upload fails', async ({ page, office }) => {
  await talk(page, office);
  await page.getByLabel('Tanya Pasien').fill('Seperti ini?');
  const choose = async () => {
    await page.getByRole('button', { name: 'Lampiran' }).click();
    const chooser = page.waitForEvent('filechooser');
    await page.getByText('Galeri').click();
    await (await chooser).setFiles('img/icon.png');
  };
  office.trouble({ match: 'PUT /s3/mart', does: 'lost' });
  await choose();
  await expect(page.getByText('Terjadi kesalahan saat upload gambar S3.')).toBeVisible();
  await expect(page.getByText('Gagal terkirim')).toBeVisible();
  await page.getByText('Kirim lagi').click();
  await expect(page.getByLabel('Terkirim')).toHaveCount(1);
  const sent = stored(office).at(-1)!;
  expect(sent).toMatch(/^##IMAGECODE&&image-[\d-]+T[\d:.]+Z$/);
  expect([...objects(office.world).keys()]).toContain(`mart/chat_apoteker/public/local/101_88/${sent.slice(13)}.jpeg`);
  await expect(page.getByLabel('Tanya Pasien')).toHaveValue('Seperti ini?');
  await page.getByRole('button', { name: 'Gambar' }).click();
  await expect(screen(page, 'menuFullImage').locator('img')).toBeVisible();
});

test('what is written while the conversation cannot be fetched is seen', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  office.trouble({ match: 'loadDetailChat', does: 'lost', times: 2 });
  await openTalk(page);
  await expect(page.getByText('Telah Terjadi kesalahan')).toBeVisible();
  await say(page, 'Masih demam?');
  await expect(page.getByText('Masih demam?')).toBeVisible();
  await expect(page.getByLabel('Terkirim')).toHaveCount(1);
  await page.getByRole('button', { name: 'Coba lagi' }).click();
  await expect.poll(() => shown(page, 'Masih demam?', 'Berdahak, sudah tiga hari')).toEqual(['Berdahak, sudah tiga hari', 'Masih demam?']);
});

test('a picture can still be seen hours later', async ({ page, office }) => {
  const name = 'image-2026-01-01T00:00:00.000Z';
  objects(office.world).set(`mart/chat_apoteker/public/local/101_88/${name}.jpeg`, {
    type: 'image/png',
    data: fs.readFileSync('img/icon.png'),
  });
  office.do('patient-writes', { ...patient, chat: `##IMAGECODE&&${name}` });
  await page.clock.install();
  await talk(page, office);
  const picture = page.getByRole('button', { name: 'Gambar' }).locator('img');
  await expect(picture).toHaveAttribute('src', /X-Amz-Date/);
  const link = (await picture.getAttribute('src'))!;
  await screen(page, 'menuChatDetail').getByRole('button', { name: 'Kembali' }).click();
  await page.clock.fastForward('02:00:00');
  // links of one second are the same: the server's clock goes on as ever
  await page.waitForTimeout(1000);
  await openTalk(page);
  await expect(picture).not.toHaveAttribute('src', link);
  await expect(picture).toHaveAttribute('src', /X-Amz-Date/);
});

test('a medicine in a message opens its page in the web shop', async ({ page, office }) => {
  await talk(page, office);
  const shop = page.waitForEvent('popup');
  await page.getByRole('button', { name: /Rp\. / }).click();
  expect((await shop).url()).toMatch(/\/shop\/o\/sehat\/3$/);
});

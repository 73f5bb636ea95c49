import fs from 'node:fs';

import { stored as objects } from '@backoffice/cloud/storage';
import { calendars } from '@backoffice/engagement/calendar';
import { posts } from '@backoffice/engagement/posts';
import { discussions, reviews } from '@backoffice/engagement/voices';
import { plus } from '@backoffice/world/facts';

import { button, comeBack, expect, open, press, screen, signedIn, tapTwice, test } from './office';

test('opening hours: a slot is added once although its answer got lost, switched off and removed', async ({ page, office }) => {
  const slots = () => calendars(office.world).get('101')!.slots;
  const before = slots().length;
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuJadwalOperasional' });
  const list = screen(page, 'menuJadwalOperasionalIndex');
  await list.getByRole('button', { name: 'Tambah Jadwal' }).click();
  const form = screen(page, 'menuJadwalOperasionalForm');
  const save = form.getByRole('button', { name: 'Tambah Jadwal' });
  await save.click();
  await expect(page.getByText('Silakan memilih hari terlebih dahulu!')).toBeVisible();
  await form.getByRole('radio', { name: 'Minggu' }).click();
  await form.getByRole('radio', { name: '24 Jam' }).click();
  office.trouble({ match: 'jadOprTambah', does: 'answer-lost' });
  await save.click();
  await expect(page.getByText('Mungkin sudah tersimpan.')).toBeVisible();
  await save.click();
  await expect(list.getByRole('switch', { name: 'Minggu 24 jam' })).toBeChecked();
  expect(await page.getByText('Mungkin sudah tersimpan.').count()).toBe(0);
  expect(slots()).toHaveLength(before + 1);

  for (const match of ['jadOprToggle', 'jadOprLoad']) office.trouble({ match, does: 'lost' });
  await list.getByRole('switch', { name: 'Minggu 24 jam' }).click();
  await expect(page.getByText('Terjadi kesalahan pada server.')).toBeVisible();
  await list.getByRole('switch', { name: 'Minggu 24 jam' }).click();
  await expect(list.getByRole('switch', { name: 'Minggu 24 jam' })).not.toBeChecked();
  expect(slots().at(-1)).toMatchObject({ johari: 7, jo24jam: 1, jostatus: 2 });
  await list.getByRole('button', { name: 'Hapus Minggu 24 jam' }).click();
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
  await expect(list.getByText('24 jam')).toBeHidden();
  expect(slots()).toHaveLength(before);
});

test('a tap counts that comes in the moment in which a window goes', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuJadwalOperasional' });
  const first = page.getByRole('switch').first();
  let answer = () => {};
  office.trouble({ match: 'jadOprToggle', does: 'late', until: new Promise<void>((done) => (answer = done)) });
  await first.click();
  await page.getByRole('dialog').waitFor();
  const { x, y, width, height } = (await first.boundingBox())!;
  // the finger goes down before the app does anything else, and finds the same switch under it when it goes up
  const stays = ([clientX, clientY]: [number, number]) =>
    new Promise((done) => {
      const look = (_: unknown, watch: MutationObserver) => {
        if (document.querySelector('[role=dialog]')) return;
        watch.disconnect();
        const under = document.elementFromPoint(clientX, clientY)!;
        under.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, clientX, clientY }));
        setTimeout(() => done(document.elementFromPoint(clientX, clientY) === under), 50);
      };
      new MutationObserver(look).observe(document.body, { childList: true, subtree: true });
    });
  const stayed = page.evaluate(stays, [x + width / 2, y + height / 2] as [number, number]);
  answer();
  expect(await stayed).toBe(true);
});

test('a new slot whose day was wrong at first leaves the one of that day as it is', async ({ page, office }) => {
  calendars(office.world).get('101')!.slots = [{ joid: 1, johari: 7, jojamawal: '00:00', jojamakhir: '00:00', jo24jam: 1, jostatus: 1 }];
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuJadwalOperasional' });
  await expect(page.getByRole('switch', { name: 'Minggu 24 jam' })).toBeChecked();
  await page.getByRole('button', { name: 'Tambah Jadwal' }).click();
  const form = screen(page, 'menuJadwalOperasionalForm');
  await form.getByRole('radio', { name: '24 Jam' }).click();
  office.trouble({ match: 'jadOprTambah', does: 'lost' });
  for (const day of ['Minggu', 'Senin']) {
    await form.getByRole('radio', { name: day }).click();
    await form.getByRole('button', { name: 'Tambah Jadwal' }).click();
  }
  await expect(page.getByRole('switch', { name: 'Senin 24 jam' })).toBeChecked();
  await expect(page.getByRole('switch', { name: 'Minggu 24 jam' })).toBeChecked();
});

test('the shop stays open for the phone while the server keeps it open', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuJadwalOperasional' });
  const shop = page.getByRole('switch', { name: 'Status Operasional Apotek / Klinik' });
  await expect(page.getByText('BUKA')).toBeVisible();
  office.trouble({ match: 'update-status-toko', does: 'answer', body: { status: 0 } });
  await shop.click();
  await expect(page.getByText('Terjadi kesalahan pada server.')).toBeVisible();
  await expect(page.getByText('BUKA')).toBeVisible();
  await shop.click();
  await expect(page.getByText('TUTUP')).toBeVisible();
  expect(calendars(office.world).get('101')!.shop).toBe(2);
});

test("whoever asks twice how the shop stands isn't told an older answer last", async ({ page, office }) => {
  office.trouble({ match: 'load-jadwal', does: 'lost' });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuJadwalOperasional' });
  office.trouble({ match: 'load-jadwal', does: 'late', ms: 1000 });
  await page.getByRole('button', { name: 'Coba lagi' }).dblclick();
  await expect(page.getByText('BUKA')).toBeVisible();
  expect(office.bodies('load-jadwal')).toHaveLength(2);
});

test('a shop without a switch shows none, also when the first answer got lost', async ({ page, office }) => {
  calendars(office.world).get('101')!.shop = 0;
  office.trouble({ match: 'load-jadwal', does: 'lost' });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuJadwalOperasional' });
  await page.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(page.getByText('Status Operasional Apotek / Klinik')).toBeHidden();
});

test('a holiday that ends before it begins is refused; a right one stands in the list at once', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuJadwalLibur' });
  await page.getByRole('button', { name: 'Tambah Jadwal Libur' }).click();
  const year = new Date().getFullYear() + 1;
  const choose = async (name: string, day: string) => {
    await page.getByRole('button', { name }).click();
    await page.getByLabel('Tanggal', { exact: true }).last().fill(day);
    await press(page, 'OK');
  };
  await choose('Tanggal Awal', `${year}-08-17`);
  await page.getByRole('button', { name: 'SIMPAN' }).click();
  await expect(page.getByText('Tanggal libur yang dimasukkan tidak valid.')).toBeVisible();
  await choose('Tanggal Akhir', `${year}-08-18`);
  await page.getByRole('button', { name: 'SIMPAN' }).click();
  await expect(page.getByText(`17 Aug ${year} - 18 Aug ${year}`)).toBeVisible();
});

test('a new holiday begins with today, also on a screen that was open overnight', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuJadwalLibur' });
  await button(page, 'Tambah Jadwal Libur').waitFor();
  const tomorrow = plus(office.world.today, 1);
  await comeBack(page, `${tomorrow} 08:00`);
  await press(page, 'Tambah Jadwal Libur');
  await press(page, 'SIMPAN');
  const days = { jltanggalawal: tomorrow, jltanggalakhir: tomorrow };
  await expect.poll(() => office.bodies('jadLibTambah')).toMatchObject([{ variables: { datain: days } }]);
});

test('a message moves its conversation to the top and marks it unread, until it is opened', async ({ page, office, context }) => {
  // more than the screen shows at once
  for (let userid = 200; userid < 208; userid += 1) office.do('patient-writes', { appid: '101', userid, chat: 'Halo', quiet: true });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuChat' });
  const list = screen(page, 'menuChatList');
  const row = (name: string) => list.getByRole('button').filter({ hasText: name });
  const height = async (name: string) => (await row(name).boundingBox())!.y;
  const onTop = (name: string, other: string) => expect.poll(async () => (await height(name)) < (await height(other))).toBe(true);
  await expect(row('Sari Puspita')).toBeVisible();
  await onTop('Sari Puspita', 'Yanto Wibowo');
  // what came while the line was down is asked for until it is there, and what is shown stays meanwhile
  office.trouble({ match: 'loadListChat', does: 'lost' });
  office.do('chat-line', { down: true });
  office.do('patient-writes', { appid: '101', userid: 88, chat: 'Masih buka?' });
  const asked = office.bodies('loadListChat').length;
  office.do('chat-line', { down: false });
  await expect.poll(() => office.bodies('loadListChat').length).toBeGreaterThan(asked);
  await expect(row('Yanto Wibowo')).toBeVisible();
  await expect(row('Sari Puspita')).toContainText('Masih buka?', { timeout: 10_000 });
  office.do('patient-writes', { appid: '101', userid: 97, chat: 'Saya pesan dua kotak' });
  await expect(row('Yanto Wibowo')).toContainText('Saya pesan dua kotak');
  await expect(row('Yanto Wibowo').getByLabel('Belum dibaca')).toBeVisible();
  await onTop('Yanto Wibowo', 'Sari Puspita');
  await expect(row('Yanto Wibowo')).toBeInViewport();
  // what was missed without a network is there afterwards
  await context.setOffline(true);
  office.do('chat-line', { down: true });
  office.do('patient-writes', { appid: '101', userid: 93, chat: 'Satu lagi, Kak' });
  office.do('chat-line', { down: false });
  await context.setOffline(false);
  await expect(row('Dewi Anggraini')).toContainText('Satu lagi, Kak', { timeout: 15_000 });
  await onTop('Dewi Anggraini', 'Yanto Wibowo');
  await row('Dewi Anggraini').click();
  const chat = screen(page, 'menuChatDetail');
  await expect(chat.getByText('Satu lagi, Kak')).toBeVisible();
  office.do('patient-writes', { appid: '101', userid: 93, chat: 'Sudah saya ambil' });
  await expect(chat.getByText('Sudah saya ambil')).toBeVisible();
  await chat.getByRole('button', { name: 'Kembali' }).click();
  await expect(row('Dewi Anggraini')).toContainText('Sudah saya ambil');
  await expect(row('Dewi Anggraini').getByLabel('Belum dibaca')).toBeHidden();
  await expect(row('Yanto Wibowo').getByLabel('Belum dibaca')).toBeVisible();
  // who leaves at once has told the patient all the same, also on a slow line that sends several things together
  await page.route('**/socket.io/**', async (route) => {
    // the line doesn't stand yet when the message is saved
    if (route.request().method() === 'POST') await new Promise((done) => setTimeout(done, 1500));
    await route.fulfill({ response: await route.fetch() });
  });
  await row('Dewi Anggraini').click();
  await chat.getByLabel('Tanya Pasien').fill('Terima kasih, Bu');
  office.trouble({ match: 'insertChat', does: 'late', ms: 500 });
  await chat.getByRole('button', { name: 'Kirim', exact: true }).click();
  await chat.getByRole('button', { name: 'Kembali' }).click();
  await expect(row('Dewi Anggraini')).toContainText('Terima kasih, Bu');
});

test('without the right to the chat there is no conversation to see', async ({ page, office }) => {
  await signedIn(page, office, 'siti');
  await page.evaluate(() => localStorage.setItem('aksesMenu', '[]'));
  await open(page, 'Home', { screen: 'menuChatDetail', params: { appid: '101', userid: 88, pasien: { nama_lengkap: 'Sari Puspita' } } });
  await expect(page.getByText('Anda tidak memiliki akses menu!')).toBeVisible();
  await press(page, 'OK');
  await expect(page.getByRole('tab', { name: 'Akun' })).toBeVisible();
  expect(office.bodies('loadDetailChat')).toEqual([]);
});

test('a reply in a discussion stands there once although its answer got lost', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuDiskusiProduk' });
  await page.getByText('Apakah aman untuk ibu menyusui?').click();
  const thread = screen(page, 'menuDiskusiProdukDetail');
  await expect(thread.getByText('Data tidak ditemukan')).toBeVisible();
  await thread.getByLabel('Tulis komentar Anda').fill('Aman, Pak.');
  office.trouble({ match: 'actionTambahDiskusi', does: 'answer-lost' });
  await thread.getByRole('button', { name: 'Kirim' }).click();
  await expect(page.getByText('Mungkin sudah tersimpan.')).toBeVisible();
  await expect(thread.getByText('Penjual')).toBeVisible();
  await press(page, 'OK');
  await thread.getByRole('button', { name: 'Kirim' }).click();
  await expect(thread.getByText('Penjual')).toBeVisible();
  await expect(thread.getByLabel('Tulis komentar Anda')).toHaveValue('');
  office.trouble({ match: 'loadChatDiskusi', does: 'late', ms: 10_000 });
  await thread.getByLabel('Tulis komentar Anda').fill('Sama-sama.');
  await thread.getByRole('button', { name: 'Kirim' }).click();
  await expect(thread.getByText('Sama-sama.')).toBeVisible();
  expect(discussions(office.world)[0]!.replies.map(({ diskusi }) => diskusi)).toEqual(['Aman, Pak.', 'Sama-sama.']);
  const row = screen(page, 'menuDiskusiProduk').getByRole('button').filter({ hasText: 'ibu menyusui' });
  // who leaves without a network still has the list
  office.trouble({ match: 'loadListDiskusi', does: 'lost' });
  const lost = page.waitForEvent('requestfailed');
  await thread.getByRole('button', { name: 'Kembali' }).click();
  await lost;
  await row.click();
  await thread.getByRole('button', { name: 'Kembali' }).click();
  await expect(row).toContainText(/2$/);
});

test('an answered review moves to the answered ones; a refused answer stays in its form', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuUlasan' });
  const list = screen(page, 'menuUlasanProduk');
  await expect(list.getByText('Kotaknya penyok')).toBeVisible();
  await list.getByRole('button', { name: 'balas Ulasan' }).last().click();
  const form = screen(page, 'menuUlasanProdukBalas');
  await expect(form.getByText('Kotaknya penyok')).toBeVisible();
  await form.getByLabel('Balas Ulasan').fill('Maaf, kami ganti.');
  office.trouble({
    match: 'actionTambahBalasan',
    does: 'answer',
    body: { data: { actionTambahBalasan: { status: 0, message: 'Coba besok' } } },
  });
  await form.getByRole('button', { name: 'Simpan' }).click();
  await expect(page.getByText('Coba besok')).toBeVisible();
  await form.getByRole('button', { name: 'Simpan' }).click();
  await expect(list.getByRole('button', { name: 'balas Ulasan' })).toHaveCount(1);
  await expect(list.getByText('Kotaknya penyok')).toBeHidden();
  // a colleague is faster
  await list.getByRole('button', { name: 'balas Ulasan' }).click();
  await form.getByLabel('Balas Ulasan').fill('Terima kasih');
  reviews(office.world)[0]!.balasan = 'Terima kasih, Bu Dewi!';
  await form.getByRole('button', { name: 'Simpan' }).click();
  await expect(page.getByText('Ulasan sudah dibalas')).toBeVisible();
  await form.getByRole('button', { name: 'Kembali' }).click();
  await expect(list.getByText('Sudah tidak ada data.')).toBeVisible();
  await list.getByRole('tab', { name: 'SUDAH DIBALAS' }).click();
  await expect(list.getByText('Maaf, kami ganti.')).toBeVisible();
});

test('of three posts one after the other, the one whose picture fails stays in the form', async ({ page, office }) => {
  const mine = () => posts(office.world).filter(({ banyak }) => banyak > 0);
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuStatus' });
  await page.getByRole('button', { name: 'Tambah Status' }).click();
  await page.getByRole('button', { name: 'Banyak Status' }).click();
  const form = screen(page, 'menuAddStatus');
  const save = () => form.getByRole('button', { name: 'Simpan' }).click();
  const text = form.getByLabel('Ketik Informasi Status');
  await form.getByRole('button', { name: 'Obat' }).click();
  await page.getByRole('dialog', { name: 'Pilih Obat' }).getByText('Vitamin C 500 mg').click();

  await text.fill('Promo stu');
  office.trouble({ match: 'insertStatus2', does: 'answer-lost' });
  await save();
  await expect(page.getByText('Mungkin sudah tersimpan.')).toBeVisible();
  await text.fill('Promo satu');
  await save();
  await expect(text).toHaveValue('');
  await text.fill('Promo dua');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  const { x, y } = (await form.getByRole('button', { name: 'Simpan' }).boundingBox())!;
  await tapTwice(page, x + 20, y + 20);
  await expect(text).toHaveValue('');
  await expect(page.getByText('Harap isi status!')).toBeHidden();

  await text.fill('Promo tiga');
  const chooser = page.waitForEvent('filechooser');
  await form.getByRole('button', { name: 'Galeri' }).click();
  await (await chooser).setFiles('img/icon.png');
  office.trouble({ match: 'PUT /s3/mart', does: 'lost' });
  await save();
  await expect(page.getByText('Terjadi kesalahan saat upload gambar S3.')).toBeVisible();
  await expect(text).toHaveValue('Promo tiga');
  expect(mine().map(({ status, banyak, obatid }) => [status, banyak, obatid])).toEqual([
    ['Promo dua', 2, 4],
    ['Promo satu', 1, 4],
  ]);
  await save();
  await expect(text).toHaveValue('');
  expect(mine()[0]).toMatchObject({ status: 'Promo tiga', statusgambar: expect.stringMatching(/^image-/) });
  await form.getByRole('button', { name: 'Selesai' }).click();
  await expect(screen(page, 'menuListStatus').getByText('Promo tiga')).toBeVisible();
});

test('a changed post keeps its picture; a refused removal says so, a deleted post leaves the list', async ({ page, office }) => {
  const picture = { type: 'image/png', data: fs.readFileSync('img/icon.png') };
  objects(office.world).set('mart/status/public/local/101/image-1.jpeg', picture);
  const post = posts(office.world)[0]!;
  post.statusgambar = 'image-1';
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuStatus' });
  const list = screen(page, 'menuListStatus');
  await list.getByRole('button', { name: 'Lihat Selengkapnya' }).click();
  await expect(list.getByRole('button', { name: 'Lebih Sedikit' })).toBeVisible();
  await page.context().route('https://sehat.test/**', (route) => route.fulfill({ body: 'Vaksin' }));
  const vaccines = page.waitForEvent('popup');
  await list.getByRole('link').click();
  await expect(await vaccines).toHaveURL('https://sehat.test/vaksin');
  await list.getByRole('button', { name: 'Ubah' }).first().click();
  const form = screen(page, 'menuAddStatus');
  await form.getByLabel('Ketik Informasi Status').fill('Diskon 20%');
  await form.getByRole('button', { name: 'Simpan' }).click();
  await expect(list.getByText('Diskon 20%')).toBeVisible();
  expect(post).toMatchObject({ status: 'Diskon 20%', statusgambar: 'image-1', obatid: 4 });

  const remove = async () => {
    await list.getByRole('button', { name: 'Hapus' }).first().click();
    await page.getByRole('button', { name: 'Ya', exact: true }).click();
  };
  office.trouble({ match: 'deleteStatus', does: 'answer', body: { data: { deleteStatus: { status: 0, message: '' } } } });
  await remove();
  await expect(page.getByText('Terjadi kesalahan saat hapus status.')).toBeVisible();
  await expect(list.getByText('Diskon 20%')).toBeVisible();
  await remove();
  await expect(list.getByText('Diskon 20%')).toBeHidden();
  // somebody else was faster
  posts(office.world).shift();
  await remove();
  await expect(list.getByText('Jadwal vaksin')).toBeHidden();
});

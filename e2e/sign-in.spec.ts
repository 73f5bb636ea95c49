import path from 'node:path';
import type { Page } from '@playwright/test';

import { realtime } from '@backoffice/cloud/realtime';
import { stored } from '@backoffice/cloud/storage';
import type { Office } from '@backoffice/server/office';

import { fillCart } from './cart';
import { expect, open, phone, screen, signedIn, test } from './office';

const kept = (page: Page, key: string) => page.evaluate((name) => localStorage.getItem(name), key);

/** From the choice of the account kind to its form. */
async function choose(page: Page, kind?: string) {
  const role = screen(page, 'roleScreen');
  if (kind) await role.getByRole('button', { name: kind }).click();
  await role.getByRole('button', { name: 'LOGIN' }).click();
}

async function login(page: Page, { domain, username, password = 'rahasia' }: { domain?: string; username: string; password?: string }) {
  const form = screen(page, 'loginScreen');
  if (domain) await form.getByLabel('Domain').fill(domain);
  await form.getByLabel('Username').fill(username);
  await form.getByLabel('Password', { exact: true }).fill(password);
  await form.getByRole('button', { name: 'LOGIN' }).click();
}

test('the first sign-in asks for the terms; from then on the app starts at home', async ({ page }) => {
  // a phone held sideways shows where it goes on, too
  await page.setViewportSize({ width: 640, height: 360 });
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'LOGIN' })).toBeInViewport({ ratio: 1 });
  await page.setViewportSize(phone);
  await choose(page);
  await login(page, { domain: 'pbfnusa', username: 'hendra' });
  await expect(page.getByRole('alert')).toHaveText('Pastikan memasukkan data login yang benar');

  await login(page, { domain: 'https://Sehat.ravika.test/ ', username: 'budi ' });
  await expect(page.getByText('Anda menyetujui syarat dan ketentuan diatas.')).toBeVisible();
  expect(await page.getByRole('alert').count()).toBe(0);
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'SETUJU' }).click();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
  await page.reload();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
});

test('an account is added beside the one that is signed in; nothing of the first one stays open', async ({ page, office }) => {
  await signedIn(page, office, 'siti');
  await page.evaluate(() => localStorage.setItem('agreement', 'true'));
  await open(page, 'roleScreen', { domain: 'sehat' });
  await choose(page, 'PBF');
  // the way back leads to the choice, and from there to the home; a login that is still on its way changes nothing there
  office.trouble({ match: 'zulogin', does: 'late', ms: 800 });
  await login(page, { domain: 'pbfnusa', username: 'hendra' });
  await screen(page, 'loginScreen').getByRole('button', { name: 'Kembali' }).click();
  await screen(page, 'roleScreen').getByRole('button', { name: 'Kembali' }).click();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
  await page.waitForTimeout(1000);
  expect(await kept(page, 'username')).toBe('siti');

  await open(page, 'roleScreen', { domain: 'sehat' });
  await choose(page, 'Praktik Mandiri');
  await login(page, { username: 'drratna' });
  await expect(screen(page, 'screenDashboardDokter')).toBeVisible();
  await expect(page.getByTestId('screen screenDashboard')).toHaveCount(0);
  expect(JSON.parse((await kept(page, 'listAkun'))!)).toHaveLength(2);
  await page.getByRole('tab', { name: 'Akun' }).click();
  await page.getByRole('button', { name: 'Keluar dari akun dr. Ratna Sari' }).click();
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
});

const wrong = { domain: 'sehat', username: 'budi' };
const network = ' Network request failed, Periksa versi aplikasi dan koneksi internet Anda!';
const cases: [what: string, who: Parameters<typeof login>[1], text: string, trouble?: Parameters<Office['trouble']>[0]][] = [
  ['a wrong password', { ...wrong, password: 'salah' }, 'Username atau password salah'],
  ['an unknown domain', { ...wrong, domain: 'entah' }, 'Domain tidak ditemukan'],
  ['no network', wrong, network, { match: 'zulogin', does: 'lost' }],
  ['a server error', wrong, network, { match: 'zulogin', does: 'answer', status: 500 }],
];
test('whatever keeps somebody out is said once, and the form stays as it was', async ({ page, office }) => {
  await page.clock.install();
  await page.goto('/');
  await choose(page);
  for (const [at, [what, who, text, trouble]] of cases.entries()) {
    if (trouble) office.trouble(trouble);
    await login(page, who);
    await expect(page.getByRole('alert'), what).toHaveText(text.trim());
    await expect(page.getByText('OK', { exact: true }), what).toHaveCount(0);
    await expect(screen(page, 'loginScreen').getByLabel('Domain')).toHaveValue(who.domain!);
    await expect(screen(page, 'loginScreen').getByLabel('Password', { exact: true })).toHaveValue(who.password ?? 'rahasia');
    expect(office.bodies('zulogin'), what).toHaveLength(at + 1);
    await page.clock.runFor(3000);
    await expect(page.getByRole('alert')).toHaveCount(0);
  }
  office.trouble({ match: 'zulogin', does: 'late', ms: 500 });
  await screen(page, 'loginScreen').getByRole('button', { name: 'LOGIN' }).dblclick();
  await expect(page.getByRole('button', { name: 'SETUJU' })).toBeVisible();
  expect(office.bodies('zulogin')).toHaveLength(cases.length + 1);
});

test('whoever is disabled while signed in is told once, and only that account leaves; also after a restart', async ({ page, office }) => {
  await signedIn(page, office, 'siti', 'drgmaya', 'budi');
  await open(page, 'Home');
  await expect.poll(() => realtime(office).get('status_user/101/2/date')).toBeTruthy();
  const asked = () => office.bodies('cek-status').length;
  const before = asked();
  // the start has asked for the user, and the database doesn't answer yet
  office.trouble({ match: 'signInWithPassword', does: 'late', ms: 3000, times: 2 });
  await page.reload();
  await open(page, 'Home');
  await expect.poll(asked).toBeGreaterThanOrEqual(before + 2);

  const told = page.getByText('Anda tidak bisa masuk. Silakan menghubungi Admin. Terima kasih');
  office.do('disable-user', { username: 'siti' });
  office.do('disable-user', { username: 'siti' });
  await expect(told).toBeVisible();
  await expect(told).toHaveCount(1);
  await page.getByText('Keluar', { exact: true }).click();
  await expect(told).toHaveCount(0);
  await expect.poll(() => kept(page, 'username')).toBe('budi');
  await expect(screen(page, 'screenDashboard')).toBeVisible();
  expect(JSON.parse((await kept(page, 'listAkun'))!)).toHaveLength(2);
});

test('whoever the server has signed out is told after the switch, and finds the login filled in; Enter signs in', async ({
  page,
  office,
}) => {
  await signedIn(page, office, 'budi', 'rina');
  await page.evaluate(() => {
    const accounts = JSON.parse(localStorage.getItem('listAkun')!);
    accounts[1].token = { token: 'old', refreshToken: 'old' };
    localStorage.setItem('listAkun', JSON.stringify(accounts));
  });
  await open(page, 'Home', { screen: 'screenDashboard', params: { screen: 'akunsScreen' } });
  await screen(page, 'akunsScreen').getByRole('button', { name: 'Lihat Cabang Lain' }).click();
  await page.getByRole('radio', { name: 'Klinik Melati' }).click();
  await expect(page.getByText('Sesi akun Rina Wulandari sudah berakhir. Silakan masuk kembali.')).toHaveCount(1);
  await page.getByRole('button', { name: 'Masuk', exact: true }).click();
  const form = screen(page, 'loginScreen');
  await expect(form.getByLabel('Domain')).toHaveValue('melati');
  await expect(form.getByLabel('Username')).toHaveValue('rina');
  await form.getByLabel('Password', { exact: true }).fill('rahasia');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'SETUJU' }).click();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
  expect(JSON.parse((await kept(page, 'listAkun'))!)).toHaveLength(2);
  expect(await kept(page, 'token')).toMatch(/^4\./);
});

test('a sale under way is still there once the cashier has signed in again', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'screenDashboard' });
  await fillCart(page, office, { PCT500: 3 });
  await page.evaluate(() => ['token', 'refreshToken'].forEach((key) => localStorage.setItem(key, 'old')));
  // the home may have asked for something else by now, and the notice lies over its tabs
  await open(page, 'Home', { screen: 'screenDashboard', params: { screen: 'keuangansScreen' } });
  await page.getByRole('button', { name: 'Masuk', exact: true }).click();
  await screen(page, 'loginScreen').getByLabel('Password', { exact: true }).fill('rahasia');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'SETUJU' }).click();
  await expect(screen(page, 'screenDashboard')).toBeVisible();
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await expect(page.getByRole('textbox', { name: 'Jumlah Paracetamol 500 mg' })).toHaveValue('3');
});

test('whoever was disabled while the app was closed is told when it opens', async ({ page, office }) => {
  office.do('disable-user', { username: 'drandi' });
  // also on a phone without room
  await page.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new Error('database or disk is full');
    };
  });
  await signedIn(page, office, 'drandi');
  await page.getByText('Keluar', { exact: true }).click();
  await expect(screen(page, 'roleScreen')).toBeVisible();
});

test('a forgotten password: what is missing is named, a refusal stays, an accepted reset leads back', async ({ page, office }) => {
  await page.clock.install();
  await page.goto('/');
  await choose(page);
  await screen(page, 'loginScreen').getByLabel('Domain').fill('sehat');
  await screen(page, 'loginScreen').getByText('Lupa Password?').click();
  const form = screen(page, 'forgotpasswordScreen');
  const reset = async (domain: string, email: string, text: string) => {
    await form.getByLabel('Domain').fill(domain);
    await form.getByLabel('Email').fill(email);
    await form.getByRole('button', { name: 'RESET PASSWORD' }).click();
    await expect(page.getByText(text)).toBeVisible();
  };
  await expect(form.getByLabel('Domain')).toHaveValue('sehat');
  await reset('0', '', 'Pastikan anda sudah mengisi domain dan email!');
  await page.getByText('OK', { exact: true }).click();
  await reset('sehat', 'entah@sehat.test', 'Email tidak terdaftar');
  await page.getByText('OK', { exact: true }).click();
  office.trouble({ match: 'ravkresetuser', does: 'lost' });
  await reset('sehat', 'budi@sehat.test', network.trim());
  await reset('sehat ', 'budi@sehat.test', 'telah dikirim ke budi@sehat.test');
  await page.clock.runFor(5500);
  await expect(screen(page, 'loginScreen')).toBeVisible();
  expect(office.bodies('ravkresetuser')).toHaveLength(3);
});

test('a doctor signs up with three scans; a taken user name sends none of them and loses nothing', async ({ page, office }) => {
  await page.goto('/');
  await choose(page, 'Praktik Mandiri');
  await screen(page, 'loginScreen').getByRole('button', { name: 'Buat Akun' }).click();
  const form = screen(page, 'registerDokterPribadiScreen');
  const fill = async (fields: Record<string, string>) => {
    for (const [label, text] of Object.entries(fields)) await form.getByLabel(label, { exact: true }).fill(text);
  };
  const press = (name: string) => form.getByRole('button', { name, exact: true }).click();
  const pick = async (title: string, name: string) => {
    await form.getByRole('button', { name: `${title} ` }).click();
    await page.getByRole('dialog').getByRole('radio', { name, exact: true }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };

  await fill({ 'Nama Lengkap': 'dr. Sari <Dewi>', Spesialisasi: 'Anak', 'Nomor WA': '081234567890', Alamat: 'Jl. Kaliurang 5' });
  await pick('Provinsi', 'Jawa Barat');
  await pick('Kota', 'Kota Bandung');
  await pick('Provinsi', 'DI Yogyakarta');
  await expect(form.getByText('Pilih Kota')).toBeVisible();
  await pick('Kota', 'Kabupaten Sleman');
  await pick('Kecamatan', 'Depok');
  await press('Lanjut');
  await fill({ Email: 'sari@praktik.test', Username: 'drratna ', Password: 'rahasia1', 'Konfirmasi Password': 'rahasia1' });
  await press('Lanjut');
  await fill({ 'Nomor KTP': '3404010101900001', 'Nomor Surat Tanda Registrasi (STR)': 'STR-1', 'Nomor Surat Izin Praktik (SIP)': 'SIP-1' });
  for (const scan of ['Upload Scan KTP', 'Upload Scan No STR', 'Upload Scan No SIP']) {
    const chooser = page.waitForEvent('filechooser');
    await press(`Pilih File, ${scan}`);
    await (await chooser).setFiles(path.join(__dirname, '../img/payment.png'));
    await expect(form.getByLabel(scan, { exact: true })).toBeVisible();
  }
  await press('Daftar');
  await expect(page.getByText('Anda harus menyetujui Syarat dan Ketentuan beserta Kebijakan Privasi')).toBeVisible();
  await page.getByText('OK', { exact: true }).click();
  await form.getByRole('checkbox').click();
  await press('Daftar');
  await expect(page.getByText('Username telah digunakan, harap gunakan username yang lain')).toBeVisible();
  await page.getByText('OK', { exact: true }).click();
  expect(office.received.filter(({ name }) => name.includes('check-email') || name.includes('PUT'))).toEqual([]);

  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(form.getByLabel('Email')).toHaveValue('sari@praktik.test');
  await fill({ Username: 'drsari' });
  await press('Lanjut');
  office.received = [];
  await press('Daftar');
  await expect(page.getByText(/Berhasil Registrasi Dokter\s+Registrasi berhasil, silakan menunggu aktivasi/)).toBeVisible();
  await expect(screen(page, 'loginScreen')).toBeVisible();
  const sent = office.received.map(({ name }) => name).filter((name) => /registrasi/.test(name));
  expect(
    sent.map((name) =>
      name
        .replace(/_\d+\.jpeg$/, '')
        .split('/')
        .at(-1),
    ),
  ).toEqual(['check-username', 'check-email', 'drsari_ktp', 'drsari_str', 'drsari_sip', 'registrasi']);
  const { model, email2 } = office.bodies('POST /doctor/backend-data-registrasi/registrasi')[0];
  expect(model).toMatchObject({
    username: 'drsari',
    ket_suspend: 'Anak',
    keterangan: 'STR-1',
    klkota: '3404',
    user_ktp: expect.stringMatching(/^drsari_ktp_\d{14}\.jpeg$/),
  });
  expect(stored(office.world).has(`kora/gambar_web/public/rilis/registrasi_dokter/${model.user_sip}`)).toBe(true);
  expect(email2.setHtmlBody).toContain('dr. Sari &#60;Dewi&#62;');
});

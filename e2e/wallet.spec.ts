import type { Locator, Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import { accounts } from '@backoffice/wallet/accounts';
import { cash, papersOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { expect, open, press, screen, signedIn, test } from './office';

const [wallet, coins] = [21, 22];

/** 200.000 more come into the wallet, or come back as coins. */
function earn(office: Office, akid = wallet, account = 'Bonus') {
  const { now } = office.world;
  const paper = { kind: 'income', state: 'booked', no: 'TOPUP-1', at: now, uid: 1, lines: [], total: 200_000, account } as const;
  post(booksAt(office.world, '101'), paper, [{ akid, amount: 200_000, method: 'transfer' }]);
}

const code =
  (office: Office, username = 'budi') =>
  () =>
    office.do('mailed-code', { username }) as string;

async function verify(page: Page, route: string, kode: string | (() => string)) {
  const field = screen(page, route).getByRole('textbox');
  // by then the code has been e-mailed
  await expect(field).toBeVisible();
  // copied from the mail together with a blank
  await field.fill(` ${typeof kode === 'string' ? kode : kode()}`);
  await screen(page, route).getByRole('button', { name: 'Verifikasi' }).click();
}

test('a payout is made once, though codes are mistyped and its answer gets lost; the ledger and the balance show it', async ({
  page,
  office,
}) => {
  const rupiah = (amount: number) => `Rp ${amount.toLocaleString('id-ID', { minimumFractionDigits: 2 })}`;
  const books = booksAt(office.world, '101');
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'screenDashboard', params: { screen: 'akunsScreen' } });
  await expect(page.getByText(rupiah(cash(books).get(wallet)!))).toBeVisible();
  // what came in since then
  earn(office);
  const before = cash(books).get(wallet)!;
  await open(page, 'Home', { screen: 'menuDompiRiwayat' });
  const ledger = screen(page, 'menuDompiRiwayat');
  await expect(ledger.getByText(rupiah(before))).toBeVisible();
  await expect(ledger.getByText('TOPUP-1')).toBeVisible();
  await ledger.getByRole('button', { name: 'Penarikan' }).click();

  const amount = screen(page, 'menuDompiPenarikan');
  const next = amount.getByRole('button', { name: 'Lanjutkan' });
  await expect(amount.getByText('- Minimal jumlah penarikan adalah Rp 55.000,00')).toBeVisible();
  await next.click();
  await expect(page.getByText('Harap pilih rekening bank')).toBeVisible();
  await press(page, 'OK');
  await amount.getByRole('button', { name: 'Pilih rekening bank' }).click();
  await screen(page, 'menuDompiPilihBank').getByText('******4567').click();
  await expect(amount.getByText('BANK CENTRAL ASIA *4567')).toBeVisible();
  const field = amount.getByLabel('Jumlah Penarikan Dana');
  await field.fill('5499900');
  await next.click();
  await expect(page.getByText('Minimal penarikan adalah Rp 55.000,00', { exact: true })).toBeVisible();
  await press(page, 'OK');
  await field.fill('99999999900');
  await expect(field).toHaveValue('54.999,00');
  await field.fill('5500000');
  await next.click({ trial: true });
  const place = (await next.boundingBox())!;
  const tap = () => page.mouse.click(place.x + 60, place.y + 20);
  await tap();
  // a second tap on "Lanjutkan" doesn't press the button that has just opened in its place
  await page.waitForTimeout(200);
  await tap();

  const confirm = screen(page, 'menuDompiKonfirmasi');
  await expect(confirm.getByText('Rp 50.000,00')).toBeVisible();
  await confirm.getByRole('button', { name: 'Konfirmasi' }).click();
  await expect(screen(page, 'menuDompiVerif').getByRole('textbox')).toBeFocused();
  for (const wrong of ['000000', 'ABCDEF']) {
    await verify(page, 'menuDompiVerif', wrong);
    await expect(page.getByText('Kode Verifikasi yang Anda masukkan salah!')).toBeVisible();
    await press(page, 'OK');
  }
  office.trouble({ match: 'penarikanDompiCreate', does: 'answer-lost' });
  await verify(page, 'menuDompiVerif', code(office));
  await expect(page.getByText('Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.')).toBeVisible();
  const again = screen(page, 'menuDompiVerif').getByRole('button', { name: 'Verifikasi' });
  office.trouble({ match: 'penarikanDompiCek', does: 'answer', body: { data: { penarikanDompiCek: { status: null } } } });
  await again.click();
  await expect(page.getByText('Telah terjadi kesalahan. Silakan coba lagi.', { exact: true })).toBeVisible();
  await again.click();
  await expect(page.getByText('Anda telah melakukan penarikan!')).toBeVisible();
  expect(await page.getByRole('alert').count()).toBe(0);
  await press(page, 'OK');
  expect(cash(books).get(wallet)).toBe(before - 55_000);
  await expect(ledger.getByText(rupiah(before - 55_000))).toBeVisible();
  await ledger.getByRole('radio', { name: 'Penarikan' }).click();
  await expect(ledger.getByText('TOPUP-1')).toHaveCount(0);
  await expect(ledger.getByText('- 55.000,00')).toHaveCount(1);
  await ledger.getByRole('button', { name: 'Penarikan' }).click();
  await expect(page.getByText('Anda telah melakukan penarikan!')).toBeVisible();
  await press(page, 'OK');

  earn(office, coins, 'Pengembalian Biaya Trainer');
  await open(page, 'Home', { screen: 'menuTikroRiwayat' });
  await screen(page, 'menuTikroRiwayat').getByRole('radio', { name: 'Pengembalian' }).click();
  await expect(screen(page, 'menuTikroRiwayat').getByText('+ 200.000,00')).toBeVisible();
});

/** From the ledger to where the code is typed. */
async function askCode(page: Page, fill: (amount: Locator) => Promise<void>) {
  await screen(page, 'menuDompiRiwayat').getByRole('button', { name: 'Penarikan' }).click();
  const amount = screen(page, 'menuDompiPenarikan');
  await amount.getByRole('button', { name: /^Tarik saldo dari Dompi ke/ }).click();
  await screen(page, 'menuDompiPilihBank').getByText('******4567').click();
  await fill(amount);
  await amount.getByRole('button', { name: 'Lanjutkan' }).click();
  await screen(page, 'menuDompiKonfirmasi').getByRole('button', { name: 'Konfirmasi' }).click();
}

test('after a lost answer another payout is not taken for it, and its own is found though the bank has carried it out', async ({
  page,
  office,
}) => {
  earn(office);
  const books = booksAt(office.world, '101');
  const before = cash(books).get(wallet)!;
  const ledger = screen(page, 'menuDompiRiwayat');
  const fill = (amount: Locator) => amount.getByLabel('Jumlah Penarikan Dana').fill('5500000');
  const told = async () => {
    await expect(page.getByText('Anda telah melakukan penarikan!')).toBeVisible();
    await press(page, 'OK');
  };
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuDompiRiwayat' });
  await askCode(page, fill);
  office.trouble({ match: 'penarikanDompiCreate', does: 'lost' });
  await verify(page, 'menuDompiVerif', code(office));
  await expect(page.getByText('Mungkin sudah tersimpan.')).toBeVisible();
  // another phone was faster
  const paper = { kind: 'transfer', state: 'booked', no: 'TD-OTHER', at: office.world.now, uid: 1, lines: [], total: 0 } as const;
  const moved = (akid: number, amount: number) => ({ akid, amount, method: 'transfer' as const });
  post(books, paper, [moved(wallet, -60_000), moved(11, 60_000)]);
  await screen(page, 'menuDompiVerif').getByRole('button', { name: 'Verifikasi' }).click();
  await told();
  await expect(ledger.getByText('TD-OTHER')).toBeVisible();

  await askCode(page, fill);
  office.trouble({ match: 'penarikanDompiCreate', does: 'answer-lost' });
  await verify(page, 'menuDompiVerif', code(office));
  await expect(page.getByText('Mungkin sudah tersimpan.')).toBeVisible();
  office.do('paid-out', { username: 'budi' });
  for (const route of ['menuDompiVerif', 'menuDompiKonfirmasi', 'menuDompiPenarikan'])
    await screen(page, route).getByRole('button', { name: 'Kembali' }).click();
  await expect(ledger.getByText('- 55.000,00')).toBeVisible();
  await expect(ledger.getByText(`Rp ${(before - 115_000).toLocaleString('id-ID')},00`)).toBeVisible();
  await ledger.getByRole('button', { name: 'Penarikan' }).click();
  await told();
  expect(cash(books).get(wallet)).toBe(before - 115_000);

  await askCode(page, fill);
  await verify(page, 'menuDompiVerif', code(office));
  await expect(screen(page, 'menuDompiRincian').getByText('0081234567')).toBeVisible();
  await screen(page, 'menuDompiRincian').getByRole('button', { name: 'Selesai' }).click();
  await expect(ledger.getByText('- 55.000,00')).toHaveCount(2);
});

test('five wrong codes end a payout, and nothing is paid', async ({ page, office }) => {
  earn(office);
  const transfers = () => papersOf(booksAt(office.world, '101'), ['transfer']).length;
  const before = transfers();
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuDompiRiwayat' });
  await askCode(page, (amount) => amount.getByRole('switch', { name: 'Tarik semua saldo' }).click());
  for (let count = 0; count < 5; count++) {
    await verify(page, 'menuDompiVerif', '000000');
    await press(page, 'OK');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
  await verify(page, 'menuDompiVerif', '111111');
  await expect(page.getByText('Anda telah salah memasukkan Kode Verifikasi sebanyak 5 kali.')).toBeVisible();
  await press(page, 'OK');
  await expect(screen(page, 'menuDompiRiwayat').getByText('Saldo Dompi')).toBeVisible();
  expect(transfers()).toBe(before);
});

test('a payout account is added once although its answer got lost, then changed and deleted, each with its code', async ({
  page,
  office,
}) => {
  const mine = () => accounts(office.world).filter(({ user_id }) => user_id === 4);
  await signedIn(page, office, 'rina');
  await open(page, 'Home', { screen: 'menuBank' });
  const list = screen(page, 'menuBankIndex');
  const form = screen(page, 'menuBankForm');
  const save = form.getByRole('button', { name: 'Simpan' });
  await list.getByRole('button', { name: 'Tambah Akun' }).click();
  await save.click();
  await expect(page.getByText('Harap Pilih Bank terlebih dahulu')).toBeVisible();
  await press(page, 'OK');
  await form.getByRole('button', { name: 'Nama Bank' }).click();
  await page.getByLabel('Cari Nama Bank').fill('mandiri');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'PT. BANK MANDIRI (PERSERO) TBK.' }).click();
  await form.getByLabel('Nomor Rekening').fill('123');
  await form.getByRole('button', { name: 'Akun' }).click();
  await page.getByRole('button', { name: /^Mandiri/ }).click();
  await save.click();
  await expect(page.getByText('Nomor rekening tidak ditemukan di bank tersebut')).toBeVisible();
  await press(page, 'OK');
  await form.getByLabel('Nomor Rekening').fill('1370001112222');
  await save.click();
  office.trouble({ match: 'bankinsertV3', does: 'answer-lost' });
  await verify(page, 'menuBankOtp', code(office, 'rina'));
  await expect(page.getByText('Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.')).toBeVisible();
  await press(page, 'OK');
  // a digit was wrong
  await screen(page, 'menuBankOtp').getByRole('button', { name: 'Kembali' }).click();
  await form.getByLabel('Nomor Rekening').fill('1370001112223');
  await save.click();
  await verify(page, 'menuBankOtp', code(office, 'rina'));
  await expect(list.getByText('*********2223')).toBeVisible();
  await expect(list.getByRole('button', { name: 'Tambah Akun' })).toHaveCount(0);
  expect(mine()).toHaveLength(1);

  const payout = { screen: 'menuDompiRiwayat', params: { screen: 'menuDompiPenarikan', params: { data: { saldo: 0 } } } };
  await open(page, 'Home', payout);
  await screen(page, 'menuDompiPenarikan').getByRole('button', { name: 'Pilih rekening bank' }).click();
  await screen(page, 'menuDompiPilihBank').getByText('*********2223').click();
  await expect(screen(page, 'menuDompiPenarikan').getByText('*2223')).toBeVisible();
  await open(page, 'Home', { screen: 'menuBank' });

  await list.getByRole('button', { name: /^Ubah/ }).click();
  let answered = () => {};
  office.trouble({ match: 'bankReqOtp', does: 'late', until: new Promise<void>((done) => (answered = done)) });
  const late = page.waitForResponse((response) => Boolean(response.request().postData()?.includes('bankReqOtp')));
  await save.click();
  await form.getByRole('button', { name: 'Kembali' }).click();
  answered();
  await late;
  await list.getByRole('button', { name: /^Ubah/ }).click();
  await form.getByLabel('Nomor Rekening').fill('1370009998887');
  await save.click();
  await verify(page, 'menuBankOtp', '000000');
  await expect(page.getByText('Kode OTP tidak valid.')).toBeVisible();
  await press(page, 'OK');
  /** The code has been used up by then. */
  const verifyTwice = async (change: string) => {
    office.trouble({ match: change, does: 'answer-lost' });
    await verify(page, 'menuBankOtp', code(office, 'rina'));
    await press(page, 'OK');
    await screen(page, 'menuBankOtp').getByRole('button', { name: 'Verifikasi' }).click();
  };
  await verifyTwice('bankupdateV3');
  await expect(list.getByText('*********8887')).toBeVisible();
  // a payout would still go to the old number
  await open(page, 'Home', payout);
  await expect(screen(page, 'menuDompiPenarikan').getByText('Pilih rekening bank')).toBeVisible();
  await open(page, 'Home', { screen: 'menuBank' });

  await list.getByRole('button', { name: /^Hapus/ }).click();
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
  await verifyTwice('bankdelete');
  await expect(list.getByRole('button', { name: 'Tambah Akun' })).toBeVisible();
  expect(mine()).toEqual([]);
});

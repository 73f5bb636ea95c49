/** npm run screens [-- NAME...]: every built screen, or those whose route begins so, on one sheet: build/screens.png. */
import { execSync } from 'node:child_process';
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { type Browser, chromium, type Page } from '@playwright/test';

import { Office } from '@backoffice/server/office';
import { visits } from '@backoffice/trainer/visits';
import { papersOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';

import { type BuiltScreen, doctorScreens, outletScreens } from '../e2e/builtScreens';
import { chooseCustomer, fillCart } from '../e2e/cart';
import { open, signedIn } from '../e2e/office';
import { opening } from '../src/core/navigation/routes';
import { findChromium } from './chromium';

type Size = { width: number; height: number };
const sizes: Size[] = [
  { width: 360, height: 640 },
  { width: 412, height: 892 },
  { width: 1280, height: 800 },
];
/** How many browser pages share the screens of one size and user. */
const pagesEach = 3;
/** On a busy machine everything takes longer. */
const patience = 120_000;

type Stop = BuiltScreen & { name: string; user: string };
/** What only a wholesaler or a clinic sees is drawn for one. */
const viewer = ({ way }: BuiltScreen, user: string, first = way[0]!) =>
  /^menuAntarPBF$|^TransPasienStatusPBF$|^menuLap.*pbf$/i.test(first) && first !== 'menuLaporanPesananPbf'
    ? 'hendra'
    : /^menuKl|^ListJanji|^screenDashboardDokter$|^menuRekamMedis/.test(first) || way.includes('menuDetailHomeCare')
      ? 'rina'
      : user;
const stopsOf = (user: string, screens: BuiltScreen[]) =>
  screens.map((one): Stop => ({ ...one, name: one.way.at(-1)!, user: user === 'budi' ? viewer(one, user) : user }));
// a screen that stands in several stacks is drawn once
const everyStop = [
  ...new Map([...stopsOf('drratna', doctorScreens), ...stopsOf('budi', outletScreens)].map((stop) => [stop.name, stop])).values(),
];

/** What shows something that was tapped on another screen: that screen, and what to tap there or to type first. */
const tapped: Record<string, [on: string, ...steps: (RegExp | string)[]]> = {
  menuDetailObat: ['menuTransPenjualanObat', /^Ubah /],
  menuPembelianUbah: ['menuPembelianCari', /^Pilih Paracetamol/],
  menuFollower: ['akunsScreen', /Follower/],
  menuChatDetail: ['menuChatList', /Sari Puspita/],
  menuTransPasienDetail: ['menuTransPasien', /^PO/],
  menuDetailHomeCare: ['menuTransPasien', /^PO.*Menunggu Konfirmasi/],
  menuAntarDetail: ['menuAntarList', /^PO/],
  menuLaporanPesananDetailPbf: ['menuLaporanPesananPbf', /^PO/],
  menuAntarDetailPBF: ['menuAntarListPBF', /^PO/],
  menuChatPesananPbf: ['menuLaporanPesananPbf', /^Tanya PBF/],
  detailJadwalHomeCare: ['jadwalHomeCare', /^dr\./],
  menuDiskusiProdukDetail: ['menuDiskusiProduk', /Andi Wijaya/],
  menuMatchingPilihItem: ['menuDataMatchingObat', /^PILIH /],
  menuMatchingPilihItemConnected: ['menuMatchingPilihItem', /^PILIH /],
  menuMatchingAjukanItem: ['menuMatchingPilihItem', /^AJUKAN ITEM/],
  menuMatchingPutusItem: ['menuDataMatchingObat', /^Sudah Terhubung/, /^PILIH /],
  menuDetailGambarObat: ['menuDataGambarObat', /^Gambar /],
  menuDetailRacikan: ['menuSearchRacikan', 'demam', /^Tambah Puyer Demam/],
  TransPasienStatus: ['menuTransPasienDetail', /^Status /],
  TransStatusPBF: ['menuLaporanPesananDetailPbf', /^Status /],
  TransPasienStatusPBF: ['menuAntarDetailPBF', /^Status /],
  menuLapOrderDetailTrainer: ['menuLapOrderTrainer', /KLV/],
  menuRiwayatStatusOrderTrainer: ['menuLapOrderDetailTrainer', /^Status /],
  ChatOrder: ['menuLapOrderDetailTrainer', /^Chat/],
  menuPembayaranTrainer: ['menuLapOrderDetailTrainer', /^Pembayaran/],
  menuEwalletWebview: ['menuKonfirmasiPembayaranTrainer', /^Bayar dengan/],
  menuRekamMedisGigiPasien: ['menuRekamMedisGigiIndex', /^(Periksa|Lihat)/],
  menuUlasanProdukBalas: ['menuUlasanProduk', /balas/],
  screenLaporanKunjungan: ['dashboardDokterAkun2', /^Pelayanan/, /^Laporan Kunjungan/],
  screenLaporanRekammedis: ['dashboardDokterAkun2', /^Pelayanan/, /^Laporan Rekam Medis/],
  screenLaporanPembayaran: ['dashboardDokterAkun2', /^Billing/, /^Laporan Pembayaran/],
};

/** What other screens are given by the one before them. What the seeded year has nothing of happens here. */
function given(office: Office): Record<string, object> {
  const complained = { a: '101', key: 'PO-KOMPLAIN' };
  office.do('incoming-order', { ...complained, quiet: true });
  for (const step of ['accept', 'ready to be delivered', 'on its way', 'delivered']) office.do('order-step', { ...complained, step });
  office.do('order-step', { ...complained, step: 'complain', change: { complaint: 'Stripnya sobek' } });

  const { ordno, uid_tujuan } = visits(office.world).at(-1)!;
  office.do('visit-becomes', { ordno, status: 5 });
  office.do('trainer-says', { ordno, text: 'Saya di jalan' });
  const order = { uid: '1', trainerUid: String(uid_tujuan), utglreg: '2023-11-20 14:03:11', ordno: 'KLV1' };
  const price = { biaya_per_jam: 150_000, biaya_diskon: 10_000, biaya_persentase_diskon: 0, biaya_jasa: 5000, biaya_persentase_jasa: 0 };
  const place = { alamatInput: 'Lantai 2', alamat: 'Jl. Gejayan No. 1, Sleman', asal: { latitude: -7.77, longitude: 110.39 } };
  const tglTraining = new Date(Date.now() + 3 * 86_400_000);
  const wish = { ...price, ...place, tglTraining, durasi: 2, jenis: 2, notelp: '081234567890', catatan: 'Kasir baru', total: 280_000 };

  const bank = { bankid: 1, bankkode: '014', banknama: 'BANK CENTRAL ASIA', bankpemilik: 'Budi Santoso', banknorek: '0081234567' };
  const data = { saldo: 2_500_000, bank, jumlahTarik: 1_000_000, jumlahMasuk: 995_000, biayaPenarikan: 5000 };
  const photos = [1, 2].map((at) => `/patient/foto/komplain-${at}.png`);
  const booked = { data: { pjidorderkurir: 'BTS-1001' } };
  return {
    menuTransPenjObatbatchV2Preview: {
      pjid: papersOf(booksAt(office.world, '101'), ['sale']).findLast(({ channel }) => channel === 'till')?.id,
    },
    menuKomplainLihat: { appid: '101', pjnofaktur: complained.key, pjstatus: 30 },
    menuLacakPengiriman: { data: { pjnoresi: 'JNE0012345678', kurir: 'jne' } },
    menuLacakPengirimanBiteship: booked,
    menuLacakPengirimanPbfBiteship: booked,
    screenWebView: { url: '/site/syarat-dan-ketentuan' },
    menuLacakPengirimanWebView: { url: '/site/parcel/BTS-1001' },
    menuFullImage: { uri: photos[0], uris: photos, title: 'Foto 1 Paracetamol 500 mg' },
    menuFullImageUbahGambar: { uri: photos[0] },
    menuListTrainer: { wish },
    menuRincianOrderKolvan: { order, ordnama_tujuan: 'Dimas Prakoso', wish, jarak: 3.2, transport: 15_000 },
    menuKonfirmasiPembayaranTrainer: { ordno, uid_tujuan, total_biaya: 295_000, utglreg: '2023-11-20 14:03:11', metode: 'dana' },
    menuDompiKonfirmasi: { data },
    menuDompiRincian: { data: { ...data, tgl_penarikan: office.world.now } },
  };
}

const root = path.join(__dirname, '..');
const dist = path.join(root, 'dist');
const pictures = path.join(root, 'build/screens');
const picture = ({ name }: Stop, { width }: Size) => path.join(pictures, `${name}-${width}.png`);

function buildWhatChanged() {
  const built = fs.existsSync(dist) ? fs.statSync(dist).mtimeMs : 0;
  const files = ['src', 'img', 'stages'].flatMap((from) =>
    fs.readdirSync(path.join(root, from), { recursive: true }).map((file) => path.join(root, from, String(file))),
  );
  if (files.every((file) => fs.statSync(file).mtimeMs < built)) return;
  console.log('Building the app ...');
  const env = { ...process.env, STAGE: 'local', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
  execSync('npx expo export -p web --output-dir dist', { cwd: root, env, stdio: 'pipe' });
}

/** Leaves all screens and dialogs behind. */
const startOver = (page: Page) => page.evaluate(() => ravika.reset({ index: 0, routes: [{ name: 'roleScreen' }] }));

/** Opens a screen, by way of the one on which it was tapped. */
async function reach(page: Page, stop: Stop, params: Record<string, object>) {
  const [on, ...steps] = tapped[stop.name] ?? [];
  const before = everyStop.find((other) => other.name === on);
  if (before) await reach(page, before, params);
  else await open(page, stop.route[0], stop.name in params ? opening(stop.way, params[stop.name]) : stop.route[1]);
  await page.waitForTimeout(700);
  if (!before) return;
  const top = page.getByTestId(`screen ${before.name}`).last();
  for (const name of steps) {
    if (typeof name === 'string') {
      await top.getByRole('textbox').first().fill(name);
      await page.keyboard.press('Enter');
    } else await top.getByRole('button', { name }).or(top.getByRole('tab', { name })).first().click();
    await page.waitForTimeout(700);
  }
}

/** Takes the picture once nothing moves: charts grow for a while. */
async function portray(page: Page, file: string) {
  const take = () => page.screenshot({ path: file, animations: 'disabled' });
  let last = await take();
  for (let tries = 0; tries < 8; tries++) {
    await page.waitForTimeout(400);
    const now = await take();
    if (now.equals(last)) return;
    last = now;
  }
}

/** Opens the screens one after the other, with a sale under way. */
type Place = { office: Office; url: string; params: Record<string, object> };
async function draw(browser: Browser, { office, url, params }: Place, stops: Stop[], size: Size) {
  const context = await browser.newContext({ baseURL: url, viewport: size, locale: 'id-ID', timezoneId: 'Asia/Jakarta', hasTouch: true });
  context.setDefaultTimeout(patience);
  const page = await context.newPage();
  await signedIn(page, office, stops[0]!.user);
  for (const stop of stops) {
    await open(page, 'roleScreen');
    await startOver(page);
    await fillCart(page, office, 5);
    await chooseCustomer(page, office, 'Sari Puspita');
    await reach(page, stop, params);
    const busy = page
      .getByRole('progressbar')
      .or(page.getByRole('dialog', { name: 'Memuat' }))
      .or(page.getByText(/^Loading \.+$/));
    await busy
      .first()
      .waitFor({ state: 'hidden', timeout: 10_000 })
      .catch(() => undefined);
    await portray(page, picture(stop, size));
  }
  await context.close();
}

/** All pictures on one page, as square as they go; a few are drawn in full size. */
async function drawSheet(browser: Browser, stops: Stop[], file: string) {
  const zoom = stops.length > 4 ? 0.5 : 1;
  const [cellWidth, cellHeight] = [2100 * zoom, 930 * zoom];
  const columns = Math.max(1, Math.round(Math.sqrt((stops.length * cellHeight) / cellWidth)));
  const cell = (stop: Stop) => `<figure>
    ${sizes.map((size) => `<img src="${pathToFileURL(picture(stop, size)).href}" width="${size.width * zoom}">`).join('')}
    <figcaption>${stop.name}</figcaption></figure>`;
  const html = `<style>
    body { margin: 16px; width: max-content; background: #ccc; font: bold 20px sans-serif; display: grid; gap: 24px; grid-template-columns: repeat(${columns}, auto) }
    figure { margin: 0 } img { vertical-align: top; margin-right: 12px }</style>${stops.map(cell).join('')}`;
  const page = await browser.newPage();
  fs.writeFileSync(path.join(pictures, 'sheet.html'), html);
  await page.goto(pathToFileURL(path.join(pictures, 'sheet.html')).href);
  await page.screenshot({ path: file, fullPage: true, timeout: patience });
}

async function run(wanted: string[]) {
  const stops = everyStop.filter(({ name }) => !wanted.length || wanted.some((start) => name.startsWith(start)));
  if (!stops.length) throw new Error(`No built screen's route begins with ${wanted.join(' or ')}.`);
  buildWhatChanged();
  fs.rmSync(pictures, { recursive: true, force: true });
  fs.mkdirSync(pictures, { recursive: true });
  const office = new Office({ web: dist, quiet: true });
  const url = await office.start();
  const params = given(office);
  const browser = await chromium.launch({ executablePath: findChromium() });
  const shares = [...new Set(stops.map(({ user }) => user))].flatMap((user) => {
    const own = stops.filter((stop) => stop.user === user);
    const share = Math.ceil(own.length / pagesEach);
    return Array.from({ length: Math.ceil(own.length / share) }, (_, at) => own.slice(at * share, (at + 1) * share));
  });
  await Promise.all(sizes.flatMap((size) => shares.map((share) => draw(browser, { office, url, params }, share, size))));
  const sheet = path.join(root, 'build/screens.png');
  await drawSheet(browser, stops, sheet);
  await browser.close();
  await office.stop();
  console.log(`${stops.length} screens: ${path.relative(process.cwd(), sheet)}`);
}

run(process.argv.slice(2)).catch((error: unknown) => {
  console.error(error);
  process.exit(1);
});

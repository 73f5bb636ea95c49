/** npm run screens [-- NAME...]: every built screen, or those whose route begins so, on one sheet: build/screens.png. */
import { execSync } from 'node:child_process';
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { type Browser, chromium, type Page } from '@playwright/test';

import { Office } from '@backoffice/server/office';

import { type BuiltScreen, doctorScreens, outletScreens } from '../e2e/builtScreens';
import { chooseCustomer, fillCart } from '../e2e/cart';
import { open, signedIn } from '../e2e/office';
import { findChromium } from './chromium';

type Size = { width: number; height: number };
const sizes: Size[] = [
  { width: 360, height: 640 },
  { width: 412, height: 892 },
  { width: 1280, height: 800 },
];
/** How many browser pages share the screens of one size and user. */
const pagesEach = 3;

type Stop = BuiltScreen & { name: string; user: string };
/** What only a wholesaler or a clinic sees is drawn for one. */
const viewer = ({ way: [first = ''] }: BuiltScreen, user: string) =>
  /^menuAntarPBF$|^TransPasienStatusPBF$|^menuLap.*pbf$/i.test(first) && first !== 'menuLaporanPesananPbf'
    ? 'hendra'
    : /^menuKl|^ListJanji|^screenDashboardDokter$|^menuRekamMedis/.test(first)
      ? 'rina'
      : user;
const stopsOf = (user: string, screens: BuiltScreen[]) =>
  screens.map((one): Stop => ({ ...one, name: one.way.at(-1)!, user: user === 'budi' ? viewer(one, user) : user }));
// a screen that stands in several stacks is drawn once
const everyStop = [
  ...new Map([...stopsOf('drratna', doctorScreens), ...stopsOf('budi', outletScreens)].map((stop) => [stop.name, stop])).values(),
];

/** What shows something that was tapped on another screen: that screen, and what to tap. */
const tapped: Record<string, [on: string, name: RegExp]> = {
  menuDetailObat: ['menuTransPenjualanObat', /^Ubah /],
  menuPembelianUbah: ['menuPembelianCari', /^Pilih Paracetamol/],
  menuFollower: ['akunsScreen', /Follower/],
  menuChatDetail: ['menuChatList', /Sari Puspita/],
  menuTransPasienDetail: ['menuTransPasien', /^PO/],
  menuAntarDetail: ['menuAntarList', /^PO/],
  menuLaporanPesananDetailPbf: ['menuLaporanPesananPbf', /^PO/],
  menuAntarDetailPBF: ['menuAntarListPBF', /^PO/],
  menuChatPesananPbf: ['menuLaporanPesananPbf', /^Tanya PBF/],
  detailJadwalHomeCare: ['jadwalHomeCare', /^dr\./],
  menuDiskusiProdukDetail: ['menuDiskusiProduk', /Andi Wijaya/],
  menuMatchingPilihItem: ['menuDataMatchingObat', /^PILIH /],
  menuDetailGambarObat: ['menuDataGambarObat', /^Gambar /],
  menuMatchingHubungkanItem: ['menuMatchingPilihItem', /^PILIH/],
  TransPasienStatus: ['menuTransPasienDetail', /^Status /],
  TransStatusPBF: ['menuLaporanPesananDetailPbf', /^Status /],
  TransPasienStatusPBF: ['menuAntarDetailPBF', /^Status /],
  menuLapOrderDetailTrainer: ['menuLapOrderTrainer', /KLV/],
  menuRekamMedisGigiPasien: ['menuRekamMedisGigiIndex', /^(Periksa|Lihat)/],
  menuUlasanProdukBalas: ['menuUlasanProduk', /balas/],
};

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
const startOver = (page: Page) =>
  page.evaluate(() =>
    (globalThis as unknown as { ravika: { reset: (state: object) => void } }).ravika.reset({ index: 0, routes: [{ name: 'roleScreen' }] }),
  );

/** Opens a screen, by way of the one on which it was tapped. */
async function reach(page: Page, stop: Stop) {
  const [on, name] = tapped[stop.name] ?? [];
  const before = everyStop.find((other) => other.name === on);
  if (before) await reach(page, before);
  else await open(page, ...stop.route);
  await page.waitForTimeout(700);
  if (!before || !name) return;
  await page.getByTestId(`screen ${before.name}`).last().getByRole('button', { name }).first().click();
  await page.waitForTimeout(700);
}

/** Opens the screens one after the other, with a sale under way. */
async function draw(browser: Browser, { office, url }: { office: Office; url: string }, stops: Stop[], size: Size) {
  const context = await browser.newContext({ baseURL: url, viewport: size, locale: 'id-ID', timezoneId: 'Asia/Jakarta', hasTouch: true });
  const page = await context.newPage();
  await signedIn(page, office, stops[0]!.user);
  for (const stop of stops) {
    await open(page, 'roleScreen');
    await startOver(page);
    await fillCart(page, office, 5);
    await chooseCustomer(page, office, 'Sari Puspita');
    await reach(page, stop);
    const busy = page.getByRole('progressbar').or(page.getByRole('dialog', { name: 'Memuat' }));
    await busy
      .first()
      .waitFor({ state: 'hidden', timeout: 3000 })
      .catch(() => undefined);
    await page.screenshot({ path: picture(stop, size), animations: 'disabled' });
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
  await page.screenshot({ path: file, fullPage: true });
}

async function run(wanted: string[]) {
  const stops = everyStop.filter(({ name }) => !wanted.length || wanted.some((start) => name.startsWith(start)));
  if (!stops.length) throw new Error(`No built screen's route begins with ${wanted.join(' or ')}.`);
  buildWhatChanged();
  fs.rmSync(pictures, { recursive: true, force: true });
  fs.mkdirSync(pictures, { recursive: true });
  const office = new Office({ web: dist, quiet: true });
  const url = await office.start();
  const browser = await chromium.launch({ executablePath: findChromium() });
  const shares = [...new Set(stops.map(({ user }) => user))].flatMap((user) => {
    const own = stops.filter((stop) => stop.user === user);
    const share = Math.ceil(own.length / pagesEach);
    return Array.from({ length: Math.ceil(own.length / share) }, (_, at) => own.slice(at * share, (at + 1) * share));
  });
  await Promise.all(sizes.flatMap((size) => shares.map((share) => draw(browser, { office, url }, share, size))));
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

import type { Page } from '@playwright/test';

import { priceRow } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';

import { open, signedIn } from '../e2e/office';
import { type Bench, median } from './run';

const field = 'Cari Barcode / Kode Obat / Nama Obat';

/** Types eight letters and gives the longest time between two frames meanwhile, in milliseconds. */
async function longestFrame(page: Page): Promise<number> {
  await page.getByRole('textbox', { name: field }).focus();
  await page.evaluate(`{
    window.longest = 0;
    let last = performance.now();
    const next = (now) => {
      window.longest = Math.max(window.longest, now - last);
      last = now;
      window.frames = requestAnimationFrame(next);
    };
    window.frames = requestAnimationFrame((now) => next((last = now)));
  }`);
  await page.keyboard.type('ibuprofe', { delay: 120 });
  await page.waitForTimeout(300);
  return page.evaluate<number>('(cancelAnimationFrame(window.frames), window.longest)');
}

export async function measure({ office, url, slowPage, report }: Bench) {
  const page = await slowPage('about:blank', { baseURL: url });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await page.getByText(/^SHF-/).waitFor();
  await open(page, 'Home', { screen: 'menuSearchObat' });
  await page.getByRole('textbox', { name: field }).waitFor();
  const books = booksAt(office.world, '101');
  const obat = [...books.items.values()].slice(0, 500).map((item) => priceRow(books, 1, item));
  const alone: number[] = [];
  const listed: number[] = [];
  for (let run = 0; run < 5; run++) {
    await page.getByRole('textbox', { name: field }).fill('');
    alone.push(await longestFrame(page));
    office.trouble({
      match: 'TransPencarianObatbatchPjV2',
      does: 'answer',
      body: { data: { TransPencarianObatbatchPjV2: { status: 1, type: 'namakodeobat', obat } } },
    });
    await page.getByRole('textbox', { name: field }).fill(`run ${run}`);
    await page.keyboard.press('Enter');
    await page.getByRole('button', { name: 'Tambah Paracetamol 500 mg', exact: true }).waitFor();
    await page.waitForTimeout(1000);
    listed.push(await longestFrame(page));
  }
  const rate = (slowest: number[]) => `${Math.round(1000 / median(slowest))} frames a second at the slowest`;
  report('search: typing over 500 results', rate(listed), `${rate(alone)} with none`);
  await page.context().close();
}

import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { open, screen, signedIn } from '../e2e/office';
import type { Bench } from './run';
import { swiping, toTheEnd } from './scrolling';

export async function measure({ office, url, slowPage, report }: Bench) {
  const books = booksAt(office.world, '101');
  const at = office.world.now;
  for (let sale = 1; sale <= 500; sale++)
    post(
      books,
      { kind: 'sale', state: 'booked', no: `PJ-UKUR-${sale}`, at, uid: 1, party: 1 + (sale % 50), lines: [], total: sale * 1000 },
      [{ akid: 1, amount: sale * 1000, method: 'tunai' }],
    );
  const page = await slowPage('about:blank', { baseURL: url, viewport: { width: 360, height: 640 }, isMobile: true });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuLapPenjualan' });
  const sales = screen(page, 'menuLapPenjualan');
  await sales.getByRole('button', { name: 'TUTUP FILTER' }).click();
  await toTheEnd(page, sales.getByText('PJ-UKUR-500'));
  report('reports: scrolling through 500 rows', await swiping(page, 'up'), '60 at rest');
  await page.context().close();
}

import { plus } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';

import { tglKonversiID } from '../src/core/format/dates';
import { comeBack, expect, open, screen, signedIn, test } from './office';

test("a doctor's day: the queues, and the appointments behind their number", async ({ page, office }) => {
  const { world } = office;
  const { visits, customers } = booksAt(world, '102');
  const pasid = [...customers.keys()][0]!;
  const appoint = (at: number, note: string) => {
    const kunid = 90_000 + at;
    const appointed = `${world.today} 1${at}:30:00`;
    visits.set(kunid, { kunid, kunnomer: `KUN${kunid}`, appointed, pasid, dokid: at === 1 ? 2 : 1, polid: 1, status: 'booked', note });
  };
  ['Kontrol gigi', 'Cabut gigi', ''].forEach((note, at) => appoint(at, note));
  await page.clock.install({ time: `${world.today}T08:00:00+07:00` });
  await signedIn(page, office, 'drgmaya');
  office.trouble({ match: 'dashboardDokter', does: 'lost' });
  await open(page, 'Home', { screen: 'screenDashboardDokter' });
  const dashboard = screen(page, 'screenDashboardDokter');
  await dashboard.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(dashboard.getByText('Poli Gigi')).toBeVisible();
  const appointments = dashboard.getByRole('button', { name: 'Jumlah Janji dengan Pasien' });
  const count = Number.parseInt(await appointments.innerText());
  await appointments.click();

  const list = screen(page, 'ListJanji');
  await expect(list.getByText('Tidak ada keterangan')).toBeVisible();
  await expect(list.getByText(/, \d\d:\d\d$/)).toHaveCount(count);
  await list.getByRole('button', { name: 'Tampilkan' }).click();
  const box = list.getByLabel('Pencarian Pasien, No Rm, atau Keterangan');
  await box.fill('gigi');
  await expect(list.getByText('Tidak ada keterangan')).toBeVisible();
  await box.press('Enter');
  await expect(list.getByText('Kontrol gigi')).toBeVisible();
  await expect(list.getByText('Tidak ada keterangan')).toHaveCount(0);
  await expect(list.getByText('Cabut gigi')).toHaveCount(0);

  appoint(3, 'Tambal gigi');
  await comeBack(page, `${world.today} 12:00`);
  await expect(list.getByText('Tambal gigi')).toBeVisible();
  // the app is still open the next day
  const tomorrow = plus(world.today, 1);
  await comeBack(page, `${tomorrow} 08:00`);
  await expect(list.getByText('Kontrol gigi')).toHaveCount(0);
  await open(page, 'Home', { screen: 'screenDashboardDokter' });
  await expect(dashboard.getByText(tglKonversiID(tomorrow))).toBeVisible();
});

import type { Page } from '@playwright/test';

import { plus } from '@backoffice/world/facts';

import { periodDate } from '../src/core/ui/charts/periods';
import { button, expect, open, screen, signedIn, test } from './office';
import { takeIn } from './practice';

/** What the home counts today; asked anew unless it does so by itself. */
async function count(doctor: Page, title: string, byItself = false) {
  await open(doctor, 'HomeDokter', { screen: 'screenDashboardDokter', params: { screen: 'dashboardDokterHome0' }, pop: true });
  const home = screen(doctor, 'dashboardDokterHome0');
  await expect(home.getByText(title).first()).toBeVisible();
  if (!byItself) await home.getByRole('radio', { name: 'Hari Ini' }).click();
  await expect(home.getByRole('progressbar')).toHaveCount(0);
  return Number(new RegExp(`${title}\\s[^]*?(\\d+)\\s`).exec(await home.innerText())?.[1]);
}

test('a private doctor: a visit counts at once, and only in this practice; both tabs know as many patients', async ({
  page,
  office,
  another,
}) => {
  const colleague = await another('drandi');
  const { today } = office.world;
  await page.clock.install({ time: `${today}T08:00:00+07:00` });
  await signedIn(page, office, 'drratna');
  const visits = 'Total Kunjungan Pasien';
  const before = [await count(page, visits), await count(colleague, visits)] as const;
  await takeIn(page, office);
  await button(page, 'Daftar Kunjungan').click();
  await expect(page.getByText('Berhasil membuat kunjungan pasien.')).toBeVisible();
  await button(page, 'OK').click();
  await page.clock.setFixedTime(`${today}T12:00:00+07:00`);
  await expect.poll(() => count(page, visits, true)).toBe(before[0] + 1);
  expect(await count(colleague, visits)).toBe(before[1]);

  const patients = (await count(page, 'Laki-laki')) + (await count(page, 'Perempuan'));
  await page.getByRole('tab', { name: 'Akun' }).click();
  await expect(screen(page, 'dashboardDokterAkun2').getByText(String(patients), { exact: true })).toBeVisible();

  // the app is still open the next morning
  const tomorrow = plus(today, 1);
  await page.clock.setFixedTime(`${tomorrow}T08:00:00+07:00`);
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(screen(page, 'dashboardDokterHome0').getByText(periodDate(1, tomorrow))).toBeVisible();
});

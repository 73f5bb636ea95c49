import type { Locator } from '@playwright/test';

import { stored } from '@backoffice/cloud/storage';
import { recordsOf } from '@backoffice/dental/feature';
import { users } from '@backoffice/world/people';

import { open, signedIn } from '../e2e/office';
import { drawingFields } from '../src/dental/tooth/teeth';
import { type Bench, median } from './run';

/** Milliseconds from a tap until what it does is on the display. */
const tap = (control: Locator) =>
  control.evaluate(
    (element: HTMLElement) =>
      new Promise<number>((done) => {
        const start = performance.now();
        element.click();
        requestAnimationFrame(() => setTimeout(() => done(performance.now() - start)));
      }),
  );

export async function measure({ office, url, slowPage, report }: Bench) {
  const user = users(office.world).find(({ username }) => username === 'rina')!;
  const record = recordsOf(office.world, user)[0]!;
  record.locked = false;
  const key = [...stored(office.world).keys()].find((one) => one.endsWith('gigidepan.png'))!;
  for (const name of drawingFields) {
    record.fields[name] = `${name}.png`;
    stored(office.world).set(key.replace('gigidepan', name), stored(office.world).get(key)!);
  }
  const page = await slowPage('about:blank', { baseURL: url });
  await signedIn(page, office, 'rina');
  await open(page, 'Home', { screen: 'menuRekamMedisGigiPasien', params: { data: { kunid: record.kunid, pasid: 1, kunstatus: '3' } } });
  const [adult, child] = ['Dewasa', 'Anak'].map((name) => page.getByRole('radio', { name }));
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const charts: number[] = [];
  for (let run = 0; run < 5; run++) {
    await tap(adult!);
    charts.push(await tap(child!));
  }
  report('dental: the chart of 52 teeth is drawn', `${Math.round(median(charts))} ms`, '100 ms are wanted');

  await page.waitForTimeout(3000);
  await button('Data Medis Umum').click();
  const asked = office.received.length;
  await page.getByLabel('Keluhan Utama').pressSequentially('Gigi belakang nyeri');
  report('dental: pictures asked for while typing', `${office.received.length - asked}`, 'none');

  await button('Gigi 18').click();
  const painted: number[] = [];
  for (let run = 0; run < 5; run++) painted.push(await tap(button('Warna atas')));
  report('dental: a tap colours a surface', `${Math.round(median(painted))} ms`, '100 ms are wanted');
  await page.context().close();
}

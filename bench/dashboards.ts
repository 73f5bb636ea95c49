import { open, signedIn } from '../e2e/office';
import { type Bench, median } from './run';

const tabs = ['Home', 'Obat', 'Keuangan', 'Forecast', 'Customer', 'Akun'];

/** Taps a tab and gives the time until it is drawn as the chosen one, in milliseconds. */
const change = (name: string) => `new Promise((done) => {
  const tab = [...document.querySelectorAll('[role=tab]')].find((one) => one.innerText.includes('${name}'));
  const start = performance.now();
  tab.click();
  const look = () => (tab.ariaSelected === 'true' ? requestAnimationFrame(() => done(performance.now() - start)) : requestAnimationFrame(look));
  look();
})`;

export async function measure({ office, url, slowPage, report }: Bench) {
  const page = await slowPage('about:blank', { baseURL: url });
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  for (const name of tabs) {
    await page.getByRole('tab', { name, exact: true }).click();
    if (name === 'Forecast' || name === 'Customer') await page.getByRole('button', { name: 'PROSES' }).last().click();
    await page.waitForTimeout(4000);
  }
  const times: number[] = [];
  for (const name of [...tabs, ...tabs, ...tabs]) {
    times.push(await page.evaluate<number>(change(name)));
    await page.waitForTimeout(300);
  }
  report('dashboards: changing the tab', `${Math.round(median(times))} ms`, `${Math.round(Math.max(...times))} ms at most`);
  await page.context().close();
}

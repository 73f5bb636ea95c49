import { badDay } from '@backoffice/payment/badDay';

import type { Bench } from './run';

export async function measure({ office, url, report }: Bench) {
  const { log } = console;
  console.log = () => {};
  const { sold, lost, doubled, wrong, troubles, closed } = await badDay(office, url, { count: 1000, seed: Date.now() });
  console.log = log;
  report('sales over a network that fails', `${lost} lost, ${doubled} saved twice, ${wrong} reported wrongly`, `${sold} sales, ${troubles} requests disturbed, app closed ${closed} times`);
}

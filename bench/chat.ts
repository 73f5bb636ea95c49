import dayjs from 'dayjs';

import { write } from '@backoffice/engagement/chat';

import { open, signedIn } from '../e2e/office';
import type { Bench } from './run';

const texts = [
  'Baik',
  'Apakah obat ini bisa diminum bersama vitamin? Saya juga minum obat tekanan darah setiap pagi.',
  'Ada, Bu. Harganya sama seperti kemarin.',
];
const who = { appid: '101', userid: 88 };

/** The list of messages: the only thing on the page that scrolls so far. */
const list = `[...document.querySelectorAll('div')].filter((one) => one.scrollHeight > one.clientHeight + 5 && getComputedStyle(one).overflowY === 'auto').at(-1)`;

export async function measure({ office, url, slowPage, report }: Bench) {
  for (let at = 0; at < 1000; at++) {
    const tgldetail = dayjs()
      .subtract(1000 - at, 'minute')
      .format('YYYY-MM-DD HH:mm:ss');
    write(office.world, {
      ...who,
      sender: at % 3 ? 1 : 2,
      chat: `${at} ${texts[at % texts.length]}`,
      apoteker: 1,
      tgldetail,
      obatid: at % 11 ? null : 1,
    });
  }
  const page = await slowPage('about:blank', { baseURL: url, viewport: { width: 360, height: 640 }, isMobile: true });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuChatDetail', params: { ...who, pasien: { nama_lengkap: 'Sari Puspita' } } });
  await page.getByText('999 Baik').waitFor();
  while (!(await page.getByText('0 Baik', { exact: true }).count())) {
    await page.evaluate(`{ const list = ${list}; list.scrollTop = list.scrollHeight; }`);
    await page.waitForTimeout(50);
  }
  const finger = await page.context().newCDPSession(page);
  await page.evaluate(
    `{ window.frames = []; const next = (now) => requestAnimationFrame(next, window.frames.push(now)); requestAnimationFrame(next); }`,
  );
  for (let swipe = 0; swipe < 16; swipe++) {
    const way = swipe < 8 ? -1 : 1;
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 180, y: 300 - way * 180 }] });
    for (let step = 1; step <= 9; step++) {
      await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 180, y: 300 + way * (step * 40 - 180) }] });
      await page.waitForTimeout(12);
    }
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }
  const rate = await page.evaluate<number>('(1000 * (frames.length - 1)) / (frames.at(-1) - frames[0])');
  report('chat: scrolling through 1,000 messages', `${Math.round(rate)} frames a second`, '60 at rest');
  await page.context().close();
}

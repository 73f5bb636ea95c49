import dayjs from 'dayjs';

import { write } from '@backoffice/engagement/chat';

import { open, signedIn } from '../e2e/office';
import type { Bench } from './run';
import { swiping, toTheEnd } from './scrolling';

const texts = [
  'Baik',
  'Apakah obat ini bisa diminum bersama vitamin? Saya juga minum obat tekanan darah setiap pagi.',
  'Ada, Bu. Harganya sama seperti kemarin.',
];
const who = { appid: '101', userid: 88 };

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
  await toTheEnd(page, page.getByText('0 Baik', { exact: true }));
  const rate = await swiping(page, 'down');
  report('chat: scrolling through 1,000 messages', rate, '60 at rest');
  await page.context().close();
}

import { plus } from '@backoffice/world/facts';

import { openFromHome } from './day';
import { waiting } from './dental';
import { button, comeBack, expect, open, screen, signedIn, test } from './office';

test('a dentist: who waits is examined, and leaves the queue of every phone', async ({ page: dentist, office, another }) => {
  const owner = await another('rina');
  const queue = async () => {
    await open(owner, 'Home', { screen: 'screenDashboard', pop: true });
    await open(owner, 'Home', { screen: 'screenDashboardDokter' });
    const section = screen(owner, 'screenDashboardDokter').getByRole('heading', { name: 'Poli Gigi' }).locator('..');
    return (await section.innerText()).split('\n').filter((text) => /^\d+$/.test(text));
  };
  const { today } = office.world;
  await dentist.clock.install({ time: `${today}T08:00:00+07:00` });
  await signedIn(dentist, office, 'drgmaya');
  const list = await openFromHome(dentist, 'menuRekamMedisGigiIndex');
  await expect(list.getByRole('progressbar')).toHaveCount(0);
  // it stays lit while patients come
  waiting(office, 'Andi Wijaya');
  await dentist.clock.fastForward('04:00');
  await expect(button(dentist, 'Periksa Andi Wijaya')).toBeVisible();
  // the phone lies there while patients come, and later until the next morning
  waiting(office);
  await comeBack(dentist, `${today} 12:00`);
  await expect(button(dentist, 'Periksa Sari Puspita')).toBeVisible();
  const patients = await list.getByRole('button', { name: /^Periksa / }).count();
  expect(await queue()).toEqual([String(patients), '000']);

  await button(dentist, 'Periksa Sari Puspita').click();
  await button(dentist, 'Data Medis Umum').click();
  await dentist.getByLabel('Keluhan Utama').fill('Gigi nyeri');
  await screen(dentist, 'menuRekamMedisGigiPasien').getByRole('button', { name: 'Simpan' }).click();
  await button(dentist, 'OK').click();
  expect(await queue()).toEqual([String(patients - 1), expect.not.stringMatching('000')]);

  await button(dentist, 'Kembali').click();
  await button(dentist, 'Selesai Sari Puspita').click();
  await button(dentist, 'YA').click();
  await button(dentist, 'OK').click();
  expect(await queue()).toEqual([String(patients - 1), '000']);

  await comeBack(dentist, `${plus(today, 1)} 08:00`);
  await expect(list.getByText('Sari Puspita')).toHaveCount(0);

  const report = await openFromHome(owner, 'menuKllapkunjunganpasien');
  await expect(report.getByText('Sari Puspita').first()).toBeVisible();
  await expect(report.getByText('Poli Gigi').first()).toBeVisible();
});

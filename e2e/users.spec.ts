import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';

import { expect, open, screen, signedIn, test } from './office';

const refusal = 'Gagal mengubah status User. Pastikan anda terhubung dengan internet';

async function openUsers(page: Page, office: Office, username: string) {
  await signedIn(page, office, username);
  await open(page, 'Home', { screen: 'menuManageUser' });
  const users = screen(page, 'menuManageUser');
  return { users, toggle: (name: string) => users.getByRole('switch', { name: `${name} aktif` }) };
}

test('users page to the end, a search starts over, a lost page can be asked for again', async ({ page, office }) => {
  const { users } = await openUsers(page, office, 'budi');
  await expect(users.getByText('Siti Aminah')).toBeVisible();
  office.trouble({ match: 'mnguserLoad', does: 'lost' });
  await users.getByText('Siti Aminah').hover();
  const scroll = () => page.mouse.wheel(0, 5000);
  await scroll();
  await users.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(async () => {
    await scroll();
    await expect(users.getByText('Sudah tidak ada data.')).toBeInViewport({ timeout: 200 });
  }).toPass();
  await expect(users.getByText('Yanti Oktaviani')).toBeVisible();
  expect(office.bodies('mnguserLoad').map((body) => body.variables.offset)).toEqual([0, 20, 20]);

  const search = users.getByPlaceholder('Cari Nama, Username, Group, Email, Alamat');
  await search.fill('apoteker');
  await search.press('Tab');
  expect(office.bodies('mnguserLoad')).toHaveLength(3);
  await users.getByRole('button', { name: 'Cari' }).click();
  await expect(users.getByText('Lestari Handayani')).toBeVisible();
  await expect(users.getByText('Siti Aminah')).toBeHidden();
  await search.fill('tidak ada');
  await search.press('Enter');
  await expect(users.getByText('Lestari Handayani')).toBeHidden();
  await expect(users.getByText('Sudah tidak ada data.')).toBeVisible();
});

test('a switch moves once, and back when the server refuses or does not answer', async ({ page, office }) => {
  // whoever is quick sends the outlet's features too
  office.trouble({ match: 'customAll', does: 'late', ms: 1000, times: 9 });
  const { toggle } = await openUsers(page, office, 'budi');
  office.trouble({ match: 'mnguserSetStatus', does: 'late', ms: 500 });
  await toggle('Siti Aminah').click();
  await toggle('Siti Aminah').click();
  await expect(toggle('Siti Aminah')).not.toBeChecked();
  await toggle('Joko Susilo').click();
  await expect
    .poll(() => office.bodies('mnguserSetStatus').map(({ variables }) => [variables.id, variables.action, variables.listCustom]))
    .toEqual([
      [2, 'ubah', [{ cst_id: 82 }]],
      [3, 'aktif', [{ cst_id: 82 }]],
    ]);

  office.trouble({
    match: 'mnguserSetStatus',
    does: 'answer',
    body: { data: { mnguserSetStatus: { status: 0, message: '. User sedang dipakai.' } } },
  });
  await toggle('Wahyu Nugroho').click();
  await expect(page.getByText(`${refusal}. User sedang dipakai.`)).toBeVisible();
  await expect(toggle('Wahyu Nugroho')).toBeChecked();
  office.trouble({ match: 'mnguserSetStatus', does: 'lost' });
  await toggle('Fajar Hidayat').click();
  await expect(page.getByText(refusal, { exact: true })).toBeVisible();
  await expect(toggle('Fajar Hidayat')).toBeChecked();
  office.trouble({ match: 'mnguserSetStatus', does: 'answer-lost' });
  await toggle('Maya Kusuma').click();
  await expect.poll(() => office.bodies('mnguserLoad').at(-1).variables.cari).toBe('maya.kusuma');
  await expect(toggle('Maya Kusuma')).not.toBeChecked();
  // nobody can tell how he stands: the next tap switches him off again
  office.trouble({ match: 'mnguserSetStatus', does: 'answer-lost' });
  office.trouble({ match: 'mnguserLoad', does: 'lost' });
  await toggle('Fajar Hidayat').click();
  await expect(page.getByText(`${refusal}. Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.`)).toBeVisible();
  await toggle('Fajar Hidayat').click();
  await expect(toggle('Fajar Hidayat')).not.toBeChecked();
});

for (const [username, name, open] of [
  ['budi', 'Budi Santoso', 'Wahyu Nugroho'],
  ['wahyu.nugroho', 'Wahyu Nugroho', 'Budi Santoso'],
  ['siti', 'Budi Santoso', ''],
] as const) {
  test(`${username} may switch ${open || 'nobody'}`, async ({ page, office }) => {
    const { users, toggle } = await openUsers(page, office, username);
    await expect(toggle(name)).toBeDisabled();
    if (open) await expect(toggle(open)).toBeEnabled();
    else await expect(users.getByRole('switch', { disabled: false })).toHaveCount(0);
  });
}

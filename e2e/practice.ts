import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';

import { button, expect, open, screen, signedIn } from './office';

export const registration = 'menuRegistrasiPasienDokterPribadi';

/** The doctor has taken in a patient with an insurance card. */
export async function takeIn(page: Page, office: Office, name = 'Lia Nugraha') {
  await signedIn(page, office, 'drratna');
  await open(page, 'HomeDokter', { screen: registration });
  await button(page, 'Pilih Pasien').click();
  await page.getByPlaceholder(/^Cari No. WA/).fill(name);
  await page.keyboard.press('Enter');
  const list = screen(page, 'menuPilihPasienRegistrasiDokterPribadi');
  await expect(list.getByRole('button', { name: /Thn/ })).toHaveCount(1);
  await list.getByRole('button', { name: /Thn/ }).click();
  const form = screen(page, registration);
  await expect(form.getByText(name).first()).toBeVisible();
  return form;
}

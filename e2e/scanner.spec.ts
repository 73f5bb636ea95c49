import { filmOf } from './film';
import { expect, nextCode, open, scan, screen, signedIn, test } from './office';

const paracetamol = '8991234000001';

test.use({
  permissions: ['camera'],
  launchOptions: [
    async ({ launchOptions }, use) => {
      const camera = ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${await filmOf(paracetamol)}`];
      await use({ ...launchOptions, args: [...(launchOptions.args ?? []), ...camera] });
    },
    { scope: 'worker' },
  ],
});

test('the camera reads a code into the search that asked for it', async ({ page, office, baseURL }) => {
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuSearchObat' });
  await page.getByRole('button', { name: 'Pindai barcode' }).click();
  await expect(screen(page, 'menuSearchObat').getByText('Paracetamol 500 mg')).toBeVisible();
  expect(asked.filter((url) => url.startsWith('http') && !url.startsWith(baseURL))).toEqual([]);
});

test('a scanner that stays open reads the next code when the search is left', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'BarcodePenjualanbatchV2' });
  for (const searches of [1, 2]) {
    await expect.poll(() => office.bodies('TransPencarianObatbatchPjV2')).toHaveLength(searches);
    await expect(screen(page, 'menuSearchObat').getByText('Paracetamol 500 mg')).toBeVisible();
    await screen(page, 'menuSearchObat').getByRole('button', { name: 'Kembali' }).click();
  }
});

test.describe('without a camera', () => {
  test.use({ permissions: [] });

  test('the scanner says what to do, and takes a typed code, or one of a hand scanner', async ({ page, office }) => {
    await signedIn(page, office, 'budi');
    await open(page, 'Home', { screen: 'menuSearchObat' });
    await page.getByRole('button', { name: 'Pindai barcode' }).click();
    const scanner = screen(page, 'menuScanBarcode');
    await expect(scanner.getByRole('alert')).toContainText('Izinkan kamera');
    await scanner.getByRole('textbox', { name: 'Ketik atau pindai kode' }).fill(paracetamol);
    await page.keyboard.press('Enter');
    await expect(screen(page, 'menuSearchObat').getByText('Paracetamol 500 mg')).toBeVisible();
    await page.getByRole('button', { name: 'Pindai barcode' }).click();
    await expect(scanner.getByRole('alert')).toBeVisible();
    await nextCode(page);
    await scan(page, '8991234000002');
    await expect(screen(page, 'menuSearchObat').getByText('Amoxicillin 500 mg')).toBeVisible();
    await expect(scanner).toHaveCount(0);
  });
});

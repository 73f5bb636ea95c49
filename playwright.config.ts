import { defineConfig } from '@playwright/test';

import { findChromium } from './scripts/chromium';

/** Flows in a real browser, side by side: each worker has a back office of its own. */
export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: Number(process.env.E2E_WORKERS) || '75%',
  // generous, for a machine that is busy with other things: they cost nothing while all is well
  timeout: 300_000,
  expect: { timeout: 30_000 },
  // a machine that stumbles once doesn't stop a landing; what passed only the second time is listed as flaky
  retries: process.env.CI ? 1 : 0,
  reporter: [['list'], ['json', { outputFile: 'test-results/flows.json' }]],
  use: {
    viewport: { width: 412, height: 892 },
    hasTouch: true,
    locale: 'id-ID',
    timezoneId: 'Asia/Jakarta',
    screenshot: 'only-on-failure',
    actionTimeout: 30_000,
    launchOptions: {
      executablePath: findChromium(),
      args: ['--disable-background-networking', '--disable-component-update', '--disable-sync'],
    },
  },
});

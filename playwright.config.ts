import { defineConfig } from '@playwright/test';
import { findBrowser } from './scripts/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.spec.ts',
  fullyParallel: true,
  workers: '75%',
  forbidOnly: !!process.env.CI,
  retries: 1,
  // Longer than the defaults: on a busy machine, pages and tests take more time.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  reporter: 'list',
  // Leaves the back end to Node. Otherwise Playwright would translate its routes and samples anew in each worker.
  build: { external: ['backend/**'] },
  use: {
    launchOptions: { executablePath: findBrowser() },
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    // Recording every test slows all of them down. `--trace on` records one that needs a closer look.
    trace: 'on-first-retry',
  },
});

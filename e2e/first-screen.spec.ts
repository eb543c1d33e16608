import type { Locator, Page } from '@playwright/test';
import { expect, test } from './support/test.ts';

const LIMIT_KB = 250;
/** Longer than anything waits that the application fetches ahead. */
const QUIET_MS = 5000;

/** Opens the application and weighs all that comes unasked, also once the screen stands. */
async function expectLight(page: Page, who: string, sign: Locator): Promise<void> {
  const answers: Promise<[path: string, bytes: number]>[] = [];
  page.on('requestfinished', (request) => {
    const { pathname } = new URL(request.url());
    answers.push(
      request.sizes().then((size) => [pathname, size.responseHeadersSize + size.responseBodySize]),
    );
  });
  // The map does not count. Without WebGL there is none.
  await page.addInitScript(() => (HTMLCanvasElement.prototype.getContext = () => null));
  await page.goto('/');
  await expect(sign).toBeVisible();
  for (let seen = 0; seen < answers.length; await page.waitForTimeout(QUIET_MS)) seen = answers.length;

  const files = (await Promise.all(answers)).sort(([, a], [, b]) => b - a);
  const size = Math.round(files.reduce((sum, [, bytes]) => sum + bytes, 0) / 1000);
  console.log(`➜ The first screen of ${who} takes ${size} kB over the wire (limit: ${LIMIT_KB}).`);
  expect(size).toBeGreaterThan(0);
  expect(size, files.map(([path, bytes]) => `${bytes} ${path}`).join('\n')).toBeLessThanOrEqual(LIMIT_KB);
}

test('the first screen of a visitor is light', async ({ page }) => {
  await expectLight(page, 'a visitor', page.getByRole('dialog').getByRole('heading').first());
});

test('the first screen of a host is light', async ({ page, signIn }) => {
  await signIn();
  await expectLight(page, 'a host', page.getByRole('main').getByRole('heading').first());
});

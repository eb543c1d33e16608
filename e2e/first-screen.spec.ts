import { expect, test } from './support/test.ts';

const LIMIT_KB = 250;

test('the first screen is light', async ({ page }) => {
  const responses: Promise<{ responseHeadersSize: number; responseBodySize: number }>[] = [];
  page.on('requestfinished', (request) => responses.push(request.sizes()));
  // The map does not count. Without WebGL there is none.
  await page.addInitScript(() => (HTMLCanvasElement.prototype.getContext = () => null));
  await page.goto('/');
  await expect(page.getByRole('dialog').getByRole('heading')).toBeVisible();
  // What comes unasked once the screen stands counts as well.
  let seen = 0;
  while (seen < responses.length) {
    seen = responses.length;
    await page.waitForTimeout(1000);
  }

  const bytes = (await Promise.all(responses)).map(
    (sizes) => sizes.responseHeadersSize + sizes.responseBodySize,
  );
  const size = Math.round(bytes.reduce((sum, one) => sum + one, 0) / 1000);
  console.log(`➜ The first screen takes ${size} kB over the wire (limit: ${LIMIT_KB}).`);
  expect(size).toBeGreaterThan(0);
  expect(size).toBeLessThanOrEqual(LIMIT_KB);
});

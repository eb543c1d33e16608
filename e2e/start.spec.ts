/*
 * Checks what the page does before or without the application's main code: its policy stops
 * injected script, an old Safari or iOS gets a notice, and a far older browser is sent elsewhere.
 * Browsers are imitated by user agent alone, and routes and init scripts are set before the page
 * opens, so that its first load meets them.
 */
import { expect, test } from './support/test.ts';

const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 (KHTML, like Gecko)';
const iPhone = (system: string) =>
  `Mozilla/5.0 (iPhone; CPU iPhone OS ${system} like Mac OS X) AppleWebKit/605.1.15`;

test('markup that got into the page runs no script', async ({ page, faults }) => {
  await page.goto('/');
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.evaluate(() =>
    document.body.insertAdjacentHTML('beforeend', `<img src="x.png" onerror="window.hasRun = true">`),
  );
  await expect.poll(() => faults).toEqual([expect.stringContaining('Content Security Policy')]);
  // Emptied in place, so that whatever else holds this array sees the expected fault gone too.
  faults.length = 0;
  expect(await page.evaluate(() => 'hasRun' in window)).toBe(false);
});

// Null stands for no notice. Chrome 120 on an iPhone still gets one, worded for iOS 15.6.1, while
// Safari 16.0 gets none.
for (const [userAgent, language, notice] of [
  [
    `${MAC} Version/15.6.1 Safari/605.1.15`,
    'en',
    'Unsupported VersionYou are using Safari 15.6.1, which may',
  ],
  [`${iPhone('15_6_1')} CriOS/120.0 Mobile/15E148 Safari/604.1`, 'de', 'Sie verwenden iOS 15.6.1, das'],
  [`${MAC} Version/16.0 Safari/605.1.15`, 'en', null],
  [`${iPhone('17_2')} Version/17.2 Mobile/15E148 Safari/604.1`, 'en', null],
] as const) {
  test.describe(() => {
    test.use({ userAgent });
    test(`${userAgent} is ${notice ? '' : 'not '}told that it is too old`, async ({ page }) => {
      // As in a browser that cannot read the application's code.
      await page.route('**/main-*.js', (route) => route.abort());
      await page.addInitScript((code) => localStorage.setItem('language', code), language);
      await page.goto('/');
      const alert = page.getByRole('alertdialog');
      if (notice) {
        await expect(alert).toContainText(notice);
        await alert.getByRole('button', { name: 'OK' }).click();
      }
      await expect(alert).toHaveCount(0);
    });
  });
}

test.describe(() => {
  test.use({ userAgent: 'Mozilla/5.0 (Windows NT 10.0; Trident/7.0; rv:11.0) like Gecko' });
  test('a browser that is far too old is sent to the secure web app', async ({ page }) => {
    await page.route('https://secure.example/', (route) => route.fulfill({ body: '' }));
    await page.route('**/overview', async (route) => {
      const html = await (await route.fetch()).text();
      // If the page lacks this exact text, replace changes nothing and the address stays empty.
      const body = html.replace('"secure-app" content=""', '"secure-app" content="https://secure.example/"');
      await route.fulfill({ body, contentType: 'text/html' });
    });
    // Waits only until the response begins, as the page may leave for the other address before it
    // has loaded.
    await page.goto('/overview', { waitUntil: 'commit' });
    await expect(page).toHaveURL('https://secure.example/');
  });
});

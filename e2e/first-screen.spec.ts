/*
 * Weighs what the browser loads for the first screen, for visitors in three languages, for hosts,
 * for a home and on a phone, and holds the sum and the share of the translations against limits.
 * The weighing listens from before the page is opened until the network has been quiet for a
 * while, so what is fetched ahead counts too. A last test records the texts that appear and
 * vanish, to catch English ones that a translation replaces too late.
 */
import { readFileSync } from 'node:fs';
import type { Locator, Page } from '@playwright/test';
import { expect, phone, test } from './support/test.ts';

const LIMIT_KB = 250;
const TEXTS_LIMIT_KB = 30;
/** Longer than anything waits that the application fetches ahead. */
const QUIET_MS = 5000;

/** Opens the application and weighs all that comes unasked, also once the screen stands. */
async function expectLight(page: Page, who: string, sign: Locator): Promise<void> {
  // The sizes are only known after a further call, so promises are gathered here and awaited
  // together once the loading has ended.
  const answers: Promise<[path: string, bytes: number]>[] = [];
  page.on('requestfinished', (request) => {
    const { pathname } = new URL(request.url());
    answers.push(
      request.sizes().then((size) => [pathname, size.responseHeadersSize + size.responseBodySize]),
    );
  });
  await page.addInitScript(() => {
    // The map does not count. Without WebGL there is none.
    HTMLCanvasElement.prototype.getContext = () => null;
  });
  await page.goto('/');
  await expect(sign).toBeVisible();
  // Waits until a whole pause brings nothing new. With 40 answers at first and 43 after one pause,
  // it waits once more, finds 43 again and ends.
  for (let seen = 0; seen < answers.length; await page.waitForTimeout(QUIET_MS)) seen = answers.length;

  const files = (await Promise.all(answers)).sort(([, a], [, b]) => b - a);
  // Adds up headers and bodies as sent, in units of 1000 bytes. The pattern /^/ matches any path
  // and so gives the total.
  const weigh = (pattern: RegExp) =>
    files.filter(([path]) => pattern.test(path)).reduce((sum, [, bytes]) => sum + bytes, 0) / 1000;
  const size = Math.round(weigh(/^/));
  console.log(`➜ The first screen of ${who} takes ${size} kB over the wire (limit: ${LIMIT_KB}).`);
  // Had the listener caught nothing, a sum of 0 would pass the limit.
  expect(size).toBeGreaterThan(0);
  expect(size, files.map(([path, bytes]) => `${bytes} ${path}`).join('\n')).toBeLessThanOrEqual(LIMIT_KB);
  expect(weigh(/i18n/)).toBeLessThanOrEqual(TEXTS_LIMIT_KB);
}

/**
 * Runs before the scripts of the page, so the application finds the language in place when it
 * starts.
 */
const speak = (page: Page, language: string) =>
  page.addInitScript((wanted) => localStorage.setItem('language', wanted), language);

for (const language of ['en', 'de', 'ru']) {
  test(`the first screen of a visitor is light (${language})`, async ({ page }) => {
    await speak(page, language);
    await expectLight(page, `a visitor (${language})`, page.getByRole('dialog').getByRole('heading').first());
  });

  test(`the first screen of a host is light (${language})`, async ({ page, signIn }) => {
    await signIn();
    await speak(page, language);
    await expectLight(page, `a host (${language})`, page.getByRole('main').getByRole('heading').first());
  });
}

test('the first screen of a home is light', async ({ page, signIn }) => {
  await signIn('home@example.com');
  await expectLight(page, 'a home', page.getByRole('main').getByRole('heading').first());
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the first screen of a host is light', async ({ page, signIn }) => {
    await signIn();
    await expectLight(page, 'a host on a phone', page.getByRole('main').getByRole('heading').first());
  });
});

test('no text is English first where another language is spoken', async ({ page, signIn }) => {
  await signIn();
  await speak(page, 'de');
  await page.addInitScript(() => {
    const texts = () => {
      const nodes = document.createTreeWalker(document.body ?? document, NodeFilter.SHOW_TEXT);
      const found = [];
      while (nodes.nextNode()) found.push(nodes.currentNode.nodeValue!.trim());
      return found;
    };
    const seen = new Set<string>();
    // Gives the texts that stood on the page at some time and no longer do.
    Object.assign(window, { passedTexts: () => [...seen].filter((text) => !texts().includes(text)) });
    // Watches the document, since the body may not exist yet when this runs.
    new MutationObserver(() => texts().forEach((text) => seen.add(text))).observe(document, {
      subtree: true,
      childList: true,
      characterData: true,
    });
  });
  // The wordings of the pages come after all else.
  await page.route('**/i18n/de-pages.json', async (route) => {
    // Holds the wordings back for 1.5 seconds, so that a page which does not wait for them would
    // show its English texts long enough to be recorded.
    await new Promise((done) => setTimeout(done, 1500));
    await route.continue();
  });

  await page.goto('/');
  await expect(page.getByRole('main').getByRole('heading').first()).toBeVisible();
  await page.getByRole('link', { name: 'Rechnungen' }).click();
  await expect(page.getByRole('heading', { name: 'Rechnungen' })).toBeVisible();
  await expect(page.getByText('Auftragsdatum').first()).toBeVisible();

  const passed = await page.evaluate(() => (window as unknown as { passedTexts(): string[] }).passedTexts());
  // Reads the built files relative to the working directory, so the application has to be built
  // first.
  const tables = ['de', 'de-pages'].map((name) => readFileSync(`dist/assets/i18n/${name}.json`, 'utf8'));
  const wordings = Object.assign({}, ...tables.map((table) => JSON.parse(table) as object)) as object;
  // An empty list would mean that nothing was recorded, and the next check would pass without
  // proving anything.
  expect(passed).not.toEqual([]);
  // The keys of the tables are the English texts. One that has vanished counts unless it is also a
  // translation, as with a word that is the same in both languages.
  expect(
    passed.filter((text) => Object.hasOwn(wordings, text) && !Object.values(wordings).includes(text)),
  ).toEqual([]);
});

/*
 * Times presses in the menu in two states: the first press on each entry after a load, and, on a
 * phone, a press on a tab visited before. Both start by waiting for the scripts to stop coming, so
 * that fetching code in advance doesn't disturb the times.
 */
import type { Locator, Page } from '@playwright/test';
import { drawnAfterInput, expect, measure, test } from '../support/bench.ts';
import { phone } from '../support/test.ts';

const ROUNDS = 5;

const entries = (page: Page) => page.getByRole('navigation', { name: 'Menu' }).getByRole('link');
const entryTo = (page: Page, path: string) =>
  page.getByRole('navigation', { name: 'Menu' }).locator(`a[href="${path}"]`);

/** Opens the application, and waits until it has fetched the main pages' code. */
async function start(page: Page): Promise<string[]> {
  let scripts = 0;
  page.on('request', (request) => (scripts += Number(request.resourceType() === 'script')));
  await page.goto('/');
  await expect(entries(page).first()).toBeVisible();
  // Ends once two seconds pass without a new script request. Starting at -1 makes it wait at least
  // once, even if none has been counted.
  for (let seen = -1; seen < scripts; await page.waitForTimeout(2000)) seen = scripts;
  const paths = await entries(page).evaluateAll((links) => links.map((link) => link.getAttribute('href')!));
  // The Overview is left out of the measured paths; the test on a phone uses it as the page to
  // leave from.
  return paths.filter((path) => path !== '/overview');
}

/** The time from the press until the page stands, with all its data where they are cached. */
function press(page: Page, path: string, sign: Locator): Promise<number> {
  const open = async () => {
    await entryTo(page, path).click();
    // Until then the sign is the last page's.
    await page.waitForURL(`**${path}`);
  };
  return drawnAfterInput(open, sign);
}

test('a first press in the side menu', async ({ page, signIn }) => {
  await signIn();
  // A first press can be had only once per load, so each round loads the application anew and
  // times all entries. The calls of measure below merely read these times out by round, and so may
  // ask for no more than ROUNDS of them.
  const rounds: Map<string, number>[] = [];
  while (rounds.length < ROUNDS) {
    const times = new Map<string, number>();
    for (const path of await start(page))
      times.set(path, await press(page, path, page.locator('main h1').first()));
    rounds.push(times);
  }
  for (const path of rounds[0]!.keys()) {
    await measure(`The first press on ${path}`, 100, async (index) => rounds[index]!.get(path)!);
  }
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a press on a tab whose data are cached', async ({ page, signIn }) => {
    await signIn();
    const paths = await start(page);
    // Each page brings its own tabs.
    const open = (path: string) => press(page, path, entryTo(page, path).and(page.locator('[aria-current]')));
    // This round is not timed: it visits each page so that its data are cached.
    for (const path of paths) {
      await open(path);
      await page.waitForTimeout(500);
    }
    for (const path of paths) {
      await measure(`A press on the tab ${path}`, 100, async () => {
        // Leaves the tab first, as a press on the current one would change nothing.
        await open('/overview');
        return open(path);
      });
    }
  });
});

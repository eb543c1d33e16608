import type { CDPSession, Page } from '@playwright/test';
import { expect, phone, test } from '../support/test.ts';

/** One page of each area. A round through them comes back to where it began. */
const PAGES = [
  'chat',
  'schedule',
  'messages',
  'bills',
  'inventory',
  'maintenance',
  'assets',
  'checklists',
  'upsells',
  'my-pros',
  'automations/summary',
  'more',
  'reports',
  'past-jobs',
  'billing-history',
  'users',
  'active-integrations',
  'book',
  'properties',
  'overview',
];
const ROUNDS = 10;
/** The browser frees some things in its own time, and a poll may be under way. One thing a round is more than this. */
const withPlay = (count: number) => count * 1.05 + 4;
/** Cached data wait so long, or longer, for their end. */
const EXPIRY_MS = 60_000;

declare const liveTimers: Set<number>;

function watchTimers(longest: number): void {
  const live = new Set<number>();
  Object.assign(window, { liveTimers: live });
  performance.setResourceTimingBufferSize(10_000);
  const setTimeout = window.setTimeout.bind(window);
  const setInterval = window.setInterval.bind(window);
  const clearTimeout = window.clearTimeout.bind(window);
  window.setTimeout = ((work: () => void, time?: number, ...values: unknown[]) => {
    const run = () => (live.delete(id), work.apply(window, values as []));
    const id = setTimeout(run, time);
    if (!time || time < longest) live.add(id);
    return id;
  }) as typeof setTimeout;
  window.setInterval = ((work: () => void, time?: number) => {
    const id = setInterval(work, time);
    live.add(id);
    return id;
  }) as typeof setInterval;
  // The browser ends both kinds with either.
  window.clearTimeout = window.clearInterval = (id) => (live.delete(id as number), clearTimeout(id));
}

/** Goes there as a step through the history does, without a reload. */
async function visit(page: Page, path: string): Promise<void> {
  await page.evaluate((path) => {
    history.pushState({}, '', `/${path}`);
    dispatchEvent(new PopStateEvent('popstate', { state: {} }));
  }, path);
  await page.waitForTimeout(50);
}

/** Until nothing new has been fetched for a while. */
async function settle(page: Page): Promise<void> {
  const fetched = () => page.evaluate(() => performance.getEntriesByType('resource').length);
  for (let seen = -1; seen < (await fetched()); await page.waitForTimeout(400)) seen = await fetched();
}

async function count(page: Page, session: CDPSession) {
  await page.waitForTimeout(1000);
  // Some things are only free for the next collection.
  for (let time = 0; time < 3; time++) await session.send('HeapProfiler.collectGarbage');
  const { nodes, jsEventListeners: listeners } = await session.send('Memory.getDOMCounters');
  return { nodes, listeners, timers: await page.evaluate(() => liveTimers.size) };
}

for (const [width, options] of Object.entries({ wide: {}, narrow: phone })) {
  test.describe(width, () => {
    test.use(options);

    test('after 200 pages the browser holds what it held after 20', async ({ page, signIn }) => {
      await signIn();
      await page.addInitScript(watchTimers, EXPIRY_MS);
      await page.goto('/');
      const session = await page.context().newCDPSession(page);
      for (const path of PAGES) {
        await visit(page, path);
        // A main page is kept as it was left: with its data, or without.
        await settle(page);
      }
      const first = await count(page, session);
      for (let round = 1; round < ROUNDS; round++) {
        for (const path of PAGES) await visit(page, path);
      }
      const last = await count(page, session);

      for (const kind of ['nodes', 'listeners', 'timers'] as const) {
        console.log(`➜ ${kind} after 20 and 200 pages, ${width}: ${first[kind]}, ${last[kind]}`);
        expect.soft(last[kind], kind).toBeLessThanOrEqual(withPlay(first[kind]));
      }
    });
  });
}

import type { Page } from '@playwright/test';

/**
 * The device sleeps until this moment, in ms, and wakes up. Its timers stand still meanwhile, so no request that is
 * under way runs out of time. The test installs the clock before.
 */
export async function sleepUntil(page: Page, time: number): Promise<void> {
  await page.clock.setSystemTime(time);
  await page.clock.runFor(15_000);
}

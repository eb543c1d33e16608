import { measure } from '../support/bench.ts';
import { expect, test } from '../support/test.ts';

// Without the log of changes, whose own work would count.
test.use({ savesData: false });

/** A phone of the middle class against this machine. */
const SLOWER = 4;

test('the start of the application', async ({ page, signIn }) => {
  await signIn('home@example.com');
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  await page.addInitScript(() => {
    // The map comes after the screen, and machines without a graphics card draw it by hand.
    HTMLCanvasElement.prototype.getContext = () => null;
    const blocked: number[] = [];
    Object.assign(window, { blocked });
    new PerformanceObserver((list) =>
      blocked.push(...list.getEntries().map(({ duration }) => duration - 50)),
    ).observe({ type: 'longtask', buffered: true });
  });

  // What a press has to wait for, beyond the 50 ms that nobody notices.
  await measure('The first screen keeps presses waiting', 400, async () => {
    await page.goto('/overview');
    await expect(page.getByRole('heading', { name: 'Timeline' })).toBeVisible();
    await page.waitForTimeout(2000);
    return page.evaluate(() =>
      (window as unknown as { blocked: number[] }).blocked.reduce((sum, time) => sum + time, 0),
    );
  });
});

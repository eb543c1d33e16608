/**
 * For the measurements of `npm run bench`:
 *
 *     await measure('The list after its data', 200, () => drawnAfterData(/jobs/, () => page.goto('/jobs'), firstRow));
 *
 * "Drawn" is changed and laid out. The wait for the screen's next refresh is not the application's, and not counted.
 */
import type { Locator } from '@playwright/test';
import { test as base, expect } from './test.ts';

const ROUNDS = 5;

interface Log {
  changes: { time: number; records: MutationRecord[] }[];
  lastInput: number;
}

declare const benchLog: Log;

function startLog(): void {
  const log: Log = { changes: [], lastInput: 0 };
  Object.assign(window, { benchLog: log });
  performance.setResourceTimingBufferSize(10_000);
  for (const type of ['keydown', 'click']) {
    addEventListener(type, () => (log.lastInput = performance.now()), { capture: true });
  }
  new MutationObserver((records) => {
    document.body?.getBoundingClientRect();
    log.changes.push({ time: performance.now(), records });
  }).observe(document, { subtree: true, childList: true, characterData: true });
}

export const test = base.extend({
  // As for most people.
  savesData: false,
  page: async ({ page }, use) => {
    await page.addInitScript(startLog);
    await use(page);
  },
});

/** Prints the median of five rounds beside the goal, both in ms. A missed goal fails the run, at its end. */
export async function measure(name: string, goal: number, round: (index: number) => Promise<number>) {
  const times: number[] = [];
  for (let index = 0; index < ROUNDS; index++) times.push(await round(index));
  const median = times.sort((a, b) => a - b)[Math.floor(ROUNDS / 2)]!;
  console.log(`➜ ${name}: ${median.toFixed(1)} ms (goal: ${goal})${median > goal ? ', MISSED' : ''}`);
  expect.soft(median, name).toBeLessThanOrEqual(goal);
}

/** The time from the end of the last answer whose address matches until `result` is drawn. */
export async function drawnAfterData(address: RegExp, act: () => Promise<unknown>, result: Locator) {
  await act();
  const drawn = await timeOfDrawing(result);
  const answers = await result.page().evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).map(
      ({ name, responseEnd }) => ({
        name,
        responseEnd,
      }),
    ),
  );
  const ends = answers.filter(({ name }) => address.test(name)).map(({ responseEnd }) => responseEnd);
  const before = ends.filter((end) => end < drawn);
  if (!before.length) throw new Error(`No answer from ${address} came before the drawing.`);
  return drawn - Math.max(...before);
}

/** The time from the last key or click of `act` until `result` is drawn. */
export async function drawnAfterInput(act: () => Promise<unknown>, result: Locator) {
  await act();
  const time = (await timeOfDrawing(result)) - (await result.page().evaluate(() => benchLog.lastInput));
  if (time < 0) throw new Error('The input has changed nothing there: name what only it makes true.');
  return time;
}

/** What a fast turn of the wheel adds to the page's work for a frame, over so many frames from the top. */
export async function scrollWork(scroller: Locator, frames = 60): Promise<number> {
  const session = await scroller.page().context().newCDPSession(scroller.page());
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const work = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
  const workPerFrame = async (step: number) => {
    const before = await work();
    await scroller.evaluate(
      async (element, { frames, step }) => {
        element.scrollTop = 0;
        for (let frame = 0; frame < frames; frame++) {
          element.scrollTop += step;
          await new Promise((done) => requestAnimationFrame(done));
        }
      },
      { frames, step },
    );
    return ((await work()) - before) / frames;
  };
  const added = (await workPerFrame(120)) - (await workPerFrame(0));
  await session.detach();
  return added;
}

/** When the element came, or last changed inside. */
async function timeOfDrawing(result: Locator): Promise<number> {
  await expect(result).toBeVisible();
  return result.evaluate((element) => {
    const concerns = ({ target, addedNodes }: MutationRecord) =>
      element.contains(target) || [...addedNodes].some((node) => node.contains(element));
    return benchLog.changes.findLast(({ records }) => records.some(concerns))?.time ?? 0;
  });
}

export { expect };

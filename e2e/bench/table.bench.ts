import { drawnAfterInput, measure, test } from '../support/bench.ts';

const FRAMES = 60;

test('a table of 5,000 rows', async ({ page }) => {
  await page.goto('/component-showcase');
  const table = page.getByRole('table').filter({ has: page.getByRole('columnheader', { name: 'Min #' }) });
  await table.scrollIntoViewIfNeeded();
  // The only thing on its page, as in the application, where no other hundred examples are drawn along.
  await page.addStyleTag({ content: 'section:not([id="Table Component"]) { display: none }' });

  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const work = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
  /** What the page works for a frame while the table moves by so many pixels in each. */
  const workPerFrame = async (step: number) => {
    const before = await work();
    await table.locator('..').evaluate(
      async (element, { frames, step }) => {
        element.scrollTop = 0;
        for (let frame = 0; frame < frames; frame++) {
          element.scrollTop += step;
          await new Promise((done) => requestAnimationFrame(done));
        }
      },
      { frames: FRAMES, step },
    );
    return ((await work()) - before) / FRAMES;
  };
  // A fast turn of the wheel: three rows a frame.
  await measure(
    'Scrolling 5,000 rows, per frame',
    16,
    async () => (await workPerFrame(120)) - (await workPerFrame(0)),
  );

  const sort = () => table.getByRole('button', { name: 'Item' }).click();
  await measure('Sorting 5,000 rows', 100, () => drawnAfterInput(sort, table.locator('tbody')));
});

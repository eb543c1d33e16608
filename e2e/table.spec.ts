import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { expect, test } from './support/test.ts';

// Recording the page is work too.
test.use({ trace: 'off' });

async function openTable(page: Page) {
  await page.goto('/component-showcase');
  const table = page.getByRole('table').filter({ has: page.getByRole('columnheader', { name: 'Min #' }) });
  await table.scrollIntoViewIfNeeded();
  return table;
}

/** Whatever else the machine does only adds time, so the best of a few rounds says what the table takes. */
async function bestOf(rounds: number, measure: () => Promise<number>): Promise<number> {
  const times = [];
  for (let round = 0; round < rounds; round++) times.push(await measure());
  return Math.min(...times);
}

test('5,000 rows scroll without a stutter', async ({ page }) => {
  const table = await openTable(page);
  // The only thing on its page, as in the application, where no other hundred examples are drawn along.
  await page.addStyleTag({ content: 'section:not([id="Table Component"]) { display: none }' });
  const area = table.locator('..');
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const work = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
  /** What the page works for a frame while the table moves by so many pixels in each; what others do doesn't count. */
  const workPerFrame = async (step: number) => {
    const frames = 60;
    const before = await work();
    await area.evaluate(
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

  // A fast turn of the wheel: three rows a frame.
  const perFrame = await bestOf(5, async () => (await workPerFrame(120)) - (await workPerFrame(0)));
  console.log(`Scrolling 5,000 rows: ${perFrame.toFixed(1)} ms of work per frame`);
  // A frame has 16.7 ms; on a busy machine the same work takes longer.
  expect(perFrame).toBeLessThan(20);

  await expect(async () => {
    // The last rows are measured once they are drawn, and then the end lies a little further down.
    await area.evaluate((element) => (element.scrollTop = element.scrollHeight));
    await expect(table.getByText('Paper towels 5000')).toBeInViewport({ timeout: 500 });
  }).toPass();
  expect(await table.getByRole('row').count()).toBeLessThan(60);
});

test('5,000 rows are sorted at once', async ({ page }) => {
  const table = await openTable(page);
  const header = table.getByRole('button', { name: 'Item' });
  const time = await bestOf(8, () =>
    header.evaluate(async (button: HTMLElement) => {
      const body = button.closest('table')!.tBodies[0]!;
      const times = [];
      for (const _order of ['ascending', 'descending', 'as before']) {
        const before = body.textContent;
        const start = performance.now();
        button.click();
        while (body.textContent === before) await new Promise((done) => setTimeout(done));
        times.push(performance.now() - start);
      }
      return Math.max(...times);
    }),
  );
  console.log(`Sorting 5,000 rows: ${time.toFixed(0)} ms`);
  expect(time).toBeLessThan(100);
});

test('all rows are selected and exported, whatever the window shows', async ({ page }) => {
  const table = await openTable(page);
  await table.getByRole('checkbox', { name: 'Select all' }).check();
  await expect(page.getByText('5000 selected')).toBeVisible();
  await table.getByRole('checkbox', { name: 'Select row 2', exact: true }).uncheck();
  await expect(page.getByText('4999 selected')).toBeVisible();

  const download = page.waitForEvent('download');
  const example = page.locator('app-example').filter({ has: table });
  await example.getByRole('button', { name: 'Export' }).click();
  const file = await download;
  expect(file.suggestedFilename()).toBe('VESK-export.csv');
  expect((await readFile(await file.path(), 'utf8')).split('\r\n')).toHaveLength(5001);
});

test('a quantity and a switch are changed in their cells', async ({ page }) => {
  const table = await openTable(page);
  const row = table.getByRole('row', { name: 'Coffee 3' }).first();
  await row.getByRole('button', { name: '4' }).click();
  await page.keyboard.type('-1x2');
  await page.keyboard.press('Enter');
  await expect(row.getByRole('button', { name: '12' })).toBeFocused();

  const alert = row.getByRole('switch', { name: 'Alert' });
  await alert.click();
  await expect(alert).not.toBeChecked();
});

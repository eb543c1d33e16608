import { drawnAfterInput, measure, scrollWork, test } from '../support/bench.ts';

test('a table of 5,000 rows', async ({ page }) => {
  await page.goto('/component-showcase');
  const table = page.getByRole('table').filter({ has: page.getByRole('columnheader', { name: 'Min #' }) });
  await table.scrollIntoViewIfNeeded();
  // The only thing on its page, as in the application, where no other hundred examples are drawn along.
  await page.addStyleTag({ content: 'section:not([id="Table Component"]) { display: none }' });

  await measure('Scrolling 5,000 rows, per frame', 16, () => scrollWork(table.locator('..')));

  const sort = () => table.getByRole('button', { name: 'Item' }).click();
  await measure('Sorting 5,000 rows', 100, () => drawnAfterInput(sort, table.locator('tbody')));
});

import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { expect, test } from './support/test.ts';

async function openTable(page: Page) {
  await page.goto('/component-showcase');
  const table = page.getByRole('table').filter({ has: page.getByRole('columnheader', { name: 'Min #' }) });
  await table.scrollIntoViewIfNeeded();
  return table;
}

test('only the visible ones of 5,000 rows are drawn, down to the last', async ({ page }) => {
  const table = await openTable(page);
  const area = table.locator('..');
  await expect(async () => {
    // The last rows are measured once they are drawn, and then the end lies a little further down.
    await area.evaluate((element) => (element.scrollTop = element.scrollHeight));
    await expect(table.getByText('Paper towels 5000')).toBeInViewport({ timeout: 500 });
  }).toPass();
  expect(await table.getByRole('row').count()).toBeLessThan(60);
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

test('a table whose rows fit does not scroll, and a window that grows is filled', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.setViewportSize({ width: 1280, height: 600 });
  await page.goto('/upsells');
  const area = page.getByRole('table').locator('..');
  await expect(area.getByRole('row')).toHaveCount(4);
  expect(await area.evaluate((element) => element.scrollHeight - element.clientHeight)).toBe(0);

  await page.goto('/more/reservations');
  await expect(page.getByRole('table')).toHaveAttribute('aria-rowcount', '26');
  await page.setViewportSize({ width: 1280, height: 1600 });
  await expect(page.getByRole('table')).toHaveAttribute('aria-rowcount', '51');
});

test('a table that is scrolled aside keeps the names of its rows', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  const table = await openTable(page);
  const row = table.getByRole('row', { name: 'Coffee 3' }).first();
  await table.locator('..').evaluate((element) => (element.scrollLeft = element.scrollWidth));
  await expect(row.getByRole('switch')).toBeInViewport({ ratio: 1 });
  await expect(row.getByText('Coffee 3')).toBeInViewport({ ratio: 1 });
});

test('a phone breaks the texts of a table between their words', async ({ page, signIn }) => {
  await signIn();
  await page.setViewportSize({ width: 390, height: 844 });
  await page.addInitScript(() => localStorage.setItem('language', 'de'));
  await page.goto('/automations/summary');
  const name = page.getByRole('cell').getByText('Workflow zur automatischen Planung').first();
  const lines = await name.evaluate(({ firstChild: text }) => {
    const range = document.createRange();
    const start = text!.textContent!.indexOf('automatischen');
    range.setStart(text!, start);
    range.setEnd(text!, start + 'automatischen'.length);
    return range.getClientRects().length;
  });
  expect(lines).toBe(1);
});

import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { expect, test } from './support/test.ts';

const ADDRESSES = 'api/v1/customer/addresses';
const home = { address1: '2 Elm Street', city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };

const example = (page: Page, name: string) =>
  page.locator('app-example').filter({ has: page.getByRole('heading', { name, exact: true }) });

test('a name that looks like markup reads as it was typed', async ({ page, signUp }) => {
  const name = '<b>Casa</b> & <Verde>';
  const { id } = await (await signUp()).post(ADDRESSES, { ...home, address_name: name });

  for (const path of ['overview', 'properties', `edit-property/${id}`]) {
    await page.goto(`/${path}`);
    await expect(page.getByText(name).filter({ visible: true }).first()).toBeVisible();
    await expect(page.locator('b', { hasText: 'Casa' })).toHaveCount(0);
  }

  await page.goto('/component-showcase');
  const list = example(page, 'Property Filter');
  await list.getByRole('cell', { name }).click();
  await expect(page.getByRole('alertdialog')).toContainText(name);
  await page.getByRole('button', { name: 'Go Back' }).click();
  const download = page.waitForEvent('download');
  await list.getByRole('button', { name: 'Export' }).click();
  expect(await readFile(await (await download).path(), 'utf8')).toContain(`\r\n${name},Austin`);
});

test('a list is narrowed to some properties and widened again', async ({ page, signUp }) => {
  const client = await signUp();
  for (const name of ['Elm', 'Oak', 'Pine']) {
    await client.post(ADDRESSES, { ...home, address1: `2 ${name} Street`, address_name: name });
  }
  await page.goto('/component-showcase');
  const list = example(page, 'Property Filter');
  const rows = list.getByRole('row').filter({ hasText: 'Austin' });

  await list.getByRole('button', { name: 'All Properties' }).click();
  await page.getByRole('button', { name: 'Oak', exact: true }).click();
  await expect(rows).toHaveText([/Oak/]);

  await list.getByRole('combobox').first().click();
  await page.getByRole('option', { name: 'Pine' }).click();
  await expect(rows).toHaveText([/Oak/, /Pine/]);
  const all = page.getByRole('option', { name: 'All Properties' });
  await all.click();
  await expect(rows).toHaveCount(3);
  await all.click();
  await expect(page.getByRole('option', { selected: true })).toHaveText(['All Properties']);
  await page.getByRole('option', { name: 'Elm' }).click();
  await expect(page.getByRole('option', { selected: true })).toHaveText(['Elm']);
});

test('pages are turned, and a list without end grows to its last row', async ({ page }) => {
  await page.goto('/component-showcase');
  const paged = example(page, 'Paginator');
  const next = paged.getByRole('button', { name: 'Next page' });
  await next.click();
  await expect(paged.getByText('Job 6', { exact: true })).toBeVisible();

  // Rows that come above it move the button while it is held.
  await next.hover();
  await page.mouse.down();
  await paged.evaluate((element) => (element.style.paddingTop = '120px'));
  await page.mouse.up();
  await expect(paged.getByText('Job 11', { exact: true })).toBeVisible();

  await paged.getByRole('button', { name: '5', exact: true }).click();
  await page.getByRole('button', { name: '100', exact: true }).click();
  await next.click();
  await expect(paged.getByRole('status')).toHaveText('101–112 / 112');
  await expect(next).toBeDisabled();

  const endless = page.getByRole('region', { name: 'Jobs', exact: true });
  await endless.scrollIntoViewIfNeeded();
  await expect(async () => {
    await endless.evaluate((element) => element.scrollTo(0, element.scrollHeight));
    await expect(endless.getByText('Job 112')).toBeVisible({ timeout: 300 });
  }).toPass();
  expect(await endless.locator('[data-index]').count()).toBeLessThan(40);
});

test('a page header keeps its controls and what was typed when the window changes', async ({ page }) => {
  await page.goto('/component-showcase');
  const header = page.locator('vesk-page-header');
  await header.getByRole('searchbox').fill('Ana');
  for (const width of [390, 1280]) {
    await page.setViewportSize({ width, height: 800 });
    await expect(header.getByRole('button', { name: 'Export' })).toBeVisible({ visible: width > 710 });
    await expect(header.getByRole('button', { name: 'Add Pro' })).toBeVisible();
    await expect(header.getByRole('searchbox')).toHaveValue('Ana');
  }
});

const filterByHouse = async (page: Page) => {
  await page.getByRole('button', { name: 'Filter', exact: true }).click();
  await page.getByRole('button', { name: /^Toggle Property/ }).click();
  await page.getByRole('checkbox', { name: 'Hillcrest House' }).check();
  await page.keyboard.press('Escape');
};
const chooseHouse = async (page: Page) => {
  await page.getByRole('button', { name: 'All Properties' }).click();
  await page.getByRole('button', { name: 'Hillcrest House', exact: true }).click();
};
const searchHouse = async (page: Page) => {
  await page.getByRole('searchbox').fill('hillcrest');
  await expect(page.getByText('No results')).toBeVisible();
};

for (const [path, add, narrow, start] of [
  ['schedule', 'Add Job', filterByHouse, 'La Jolla Cottage'],
  ['maintenance', 'Add Maintenance', filterByHouse, 'La Jolla Cottage'],
  ['recurring-maintenance', 'Add Recurring Maintenance', filterByHouse, 'La Jolla Cottage'],
  // A guest's stay is not guessed.
  ['more/reservations', 'Add Reservation', chooseHouse, ''],
  ['upsells', 'Add Upsell', searchHouse, ''],
] as const) {
  test(`"${add}" starts at the property that the list is narrowed to`, async ({ page, signIn }) => {
    const homes: { id: number; address_name: string }[] = await (await signIn()).get(ADDRESSES);
    const current = homes.find(({ address_name }) => address_name === 'La Jolla Cottage');
    await page.addInitScript((id) => localStorage.setItem('addressId', id), String(current?.id));
    const property = page.getByRole('combobox', { name: 'Property', exact: true });
    const press = () => page.getByRole('button', { name: add, exact: true }).first().click();

    await page.goto(`/${path}`);
    await press();
    await expect(property).toHaveText(start);
    await page.reload();
    await narrow(page);
    await press();
    await expect(property).toHaveText('Hillcrest House');
  });
}

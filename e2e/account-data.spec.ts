import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import papa from 'papaparse';
import { type Account, expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();

async function importFile(page: Page, name: string, content: string) {
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Import Inventory').click();
  // As some systems report such a file.
  await (
    await chooser
  ).setFiles({ name, mimeType: 'application/vnd.ms-excel', buffer: Buffer.from(content) });
}

test.use(phone);

test('the inventory is exported, changed and imported; a bad file changes nothing', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.goto('/more/bulk-upload');
  await page.getByRole('radio', { name: 'Reservations' }).check();
  await button(page, 'Import Reservations').click();
  await expect(page.getByText('Please select an option')).toBeVisible();

  await page.getByRole('radio', { name: 'Inventory' }).check();
  const downloading = page.waitForEvent('download');
  await button(page, 'Export Inventory').click();
  const download = await downloading;
  expect(download.suggestedFilename()).toBe('Inventory.csv');
  const rows = papa.parse<Record<string, string>>(await readFile(await download.path(), 'utf8'), {
    header: true,
  }).data;
  const changed = rows.find(({ type }) => type === 'consumable')!;

  await importFile(page, 'Inventory.xls', '');
  await expect(page.getByText('Please import a CSV file.')).toBeVisible();

  changed['name'] = 'Café, "extra"';
  await importFile(page, 'Inventory.csv', papa.unparse(rows));
  await expect(page.getByText('will replace all Inventory. You cannot undo this change.')).toBeVisible();
  await button(page, 'Confirm').click();
  await expect(page.getByText('Inventory imported successfuly!')).toBeVisible();
  await expect(page.getByText('Import CSV?')).toHaveCount(0);

  changed['name'] = 'Never saved';
  await importFile(page, 'Inventory.csv', papa.unparse([...rows, { ...changed, current_quantity: 'lots' }]));
  await button(page, 'Confirm').click();
  await expect(page.getByText('Import failed. We recommend')).toBeVisible();
  await expect(page.getByText('Import CSV?')).toHaveCount(0);

  await page.goto('/inventory');
  await expect(page.getByText('Café, "extra"').first()).toBeVisible();
});

interface Price {
  id: number;
  name: string;
  prices: { base_price: number | null };
}

const pricesAt = async (account: Account, id: number): Promise<Price[]> =>
  (await account.get(`${api}/no-team-address-services?filters[address_ids]=${id}`)).filter(
    ({ prices }: Price) => prices.base_price,
  );

/** Its label writes the name as a title. */
const fieldOf = (page: Page, { name }: Price) =>
  page.getByRole('textbox', { name: new RegExp(`^${name}$`, 'i') });

test('prices are saved to the property whose prices are shown, with their cents', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const [home, other] = await account.get(`${api}/addresses`);
  const [kept, edited] = (await pricesAt(account, home.id)) as [Price, Price];
  await account.post(`${api}/addresses/${home.id}/change-services-prices`, {
    new_prices: [{ no_team_address_service_id: kept.id, price: 8750 }],
  });
  const ofOther = await pricesAt(account, other.id);

  await page.goto('/my-prices');
  await expect(page.getByText('$87.50')).toBeVisible();
  await page.getByRole('radio', { name: 'Charge After' }).check();
  await expect(page.getByText('$96', { exact: true })).toBeVisible();
  await button(page, 'Edit Prices').click();
  await expect(fieldOf(page, kept)).toHaveValue('$87.50');
  const field = fieldOf(page, edited);
  await field.fill('');
  await button(page, 'Save Changes').click();
  await expect(page.getByText('Please select a price.')).toBeVisible();
  await field.fill('1234.5');

  const held = Promise.withResolvers<void>();
  await page.route('**/no-team-address-services?*', async (route) => {
    if (!route.request().url().endsWith(`=${other.id}`)) return route.fallback();
    await held.promise;
    await route.fulfill({ status: 422, json: { error: { message: 'Not now.' } } });
  });
  const filter = page.getByRole('combobox').last();
  await filter.click();
  await page.getByRole('option', { name: other.address_name, exact: true }).click();
  await button(page, 'Discard').click();
  await expect(button(page, 'Save Changes')).toBeDisabled();
  held.resolve();
  await expect(page.getByText('Not now.')).toBeVisible();
  await expect(filter).toContainText(home.address_name);

  await button(page, 'Save Changes').click();
  await expect(page).toHaveURL(/my-prices/);
  await expect(page.getByText('$1,234.50')).toBeVisible();
  expect((await pricesAt(account, home.id)).slice(0, 2).map(({ prices }) => prices.base_price)).toEqual([
    8750, 123450,
  ]);
  expect(await pricesAt(account, other.id)).toEqual(ofOther);
});

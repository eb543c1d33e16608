import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { categoryNamed } from '../backend/inventory/catalogue.ts';
import { addItem, useUpForStay } from '../backend/inventory/stock.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true }).last();
const text = (page: Page, name: string) => page.getByText(name, { exact: true }).last();
const search = (page: Page) => page.getByRole('searchbox', { name: 'Search', exact: true }).last();
const rows = (page: Page) => page.locator('tbody').getByRole('row');
const row = (page: Page, name: string, property: string) =>
  rows(page).filter({ hasText: name }).filter({ hasText: property });
const summary = (page: Page) => page.locator('app-item-summary').getByRole('button').first();

async function choose(page: Page, name: string, ...options: string[]) {
  await page.getByRole('combobox', { name }).click();
  for (const option of options) await page.getByRole('option', { name: option, exact: true }).click();
  if (options.length > 1) await page.keyboard.press('Escape');
  await expect(page.getByRole('listbox')).toHaveCount(0);
}

async function pickFile(page: Page, name: string, mimeType: string, buffer: Buffer) {
  const dialog = page.waitForEvent('filechooser');
  await button(page, name).click();
  await (await dialog).setFiles({ name: 'photo', mimeType, buffer });
}

const pickPhoto = async (page: Page, name: string) =>
  pickFile(page, name, 'image/png', await page.screenshot({ clip: { x: 0, y: 0, width: 200, height: 400 } }));

const failOnce = (page: Page, address: string | RegExp) =>
  page.route(address, (route) => route.fulfill({ status: 422, json: { error: { message: 'Not now.' } } }), {
    times: 1,
  });

const itemsNamed = (account: Account, name: string) =>
  account.get(`${api}/room-objects?includes=with_address_details&per_page=500&filters[name_search]=${name}`);

async function itemAt(account: Account, name: string, property: string) {
  const items = await itemsNamed(account, name);
  return items.find(
    ({ address }: { address: { address_name: string } }) => address.address_name === property,
  );
}

test('a supply goes to three properties through a new shop, once, though the last request fails', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const { address_id } = await itemAt(account, 'Coffee', 'Sunset Loft');
  await page.addInitScript((id) => localStorage.setItem('addressId', id), String(address_id));
  const posted: string[] = [];
  page.on(
    'request',
    (request) => request.method() === 'POST' && posted.push(request.url().split('/').at(-1)!),
  );
  await page.goto('/inventory');
  await button(page, 'Add Item').click();
  await button(page, 'Toilet Paper').click();
  await choose(page, 'Add to properties', 'La Jolla Cottage', 'Hillcrest House');
  await field(page, 'Name').fill('Soft Rolls');
  await field(page, 'Max Price').fill('1234.5');
  await choose(page, 'Where to order', 'Pantry Porter');
  await field(page, 'Using checklists').check();
  await button(page, 'Add Item').click();
  await expect(text(page, 'Please enter a username')).toBeVisible();
  await expect(text(page, 'Please select a checklist and card to add the item to')).toBeVisible();
  const lists = page.getByRole('group', { name: 'Sunset Loft - Which checklists?' });
  await lists.getByLabel('Turnover Checklist', { exact: true }).check();
  await lists.locator('app-counting-cards').getByRole('checkbox').first().check();
  await field(page, 'Username').fill('host');
  await field(page, 'Password').fill('open sesame');
  await field(page, 'Notes').fill('Leave it at the door');

  await failOnce(page, /create-many/);
  await button(page, 'Add Item').click();
  await expect(text(page, 'Not now.')).toBeVisible();
  await expect(field(page, 'Password')).toHaveCount(0);
  await button(page, 'Add Item').click();
  await expect(field(page, 'Name')).toHaveCount(0);
  expect(posted.filter((path) => /sources|models/.test(path))).toEqual([
    'guest-reservation-sources',
    'object-models',
  ]);
  expect(await itemsNamed(account, 'Soft Rolls')).toHaveLength(3);

  await search(page).fill('soft');
  await expect(rows(page)).toHaveCount(3);
  await text(page, 'Soft Rolls').click();
  await expect(page.getByText('min / $1,234.50')).toBeVisible();
  await expect(page.getByText('Where to Order: Pantry Porter')).toBeVisible();
  await expect(page.getByText('Inventory Settings: Using checklists')).toBeVisible();
  await summary(page).click();
  await expect(field(page, 'Max Price')).toHaveValue('$1,234.50');
});

test('a count below the minimum is marked, makes one task and is found from the Overview', async ({
  page,
  signIn,
  context,
}) => {
  const account = await signIn();
  const { id, address_id, current_quantity } = await itemAt(account, 'Paper Towels', 'Sunset Loft');
  await page.goto('/inventory');
  await search(page).fill('paper towels');
  await expect(rows(page).filter({ hasText: 'Toilet Paper' })).toHaveCount(0);
  const count = row(page, 'Paper Towels', 'Sunset Loft').getByRole('cell').nth(2);
  const type = async (value: string) => {
    await count.getByRole('button').click();
    await field(page, 'Current #').fill(value);
    await page.keyboard.press('Enter');
  };

  await context.route(`**/room-objects/${id}`, (route) => route.abort(), { times: 1 });
  const refused = page.waitForEvent('requestfailed');
  await type('1');
  await refused;
  await expect(count).toHaveText(String(current_quantity));
  await expect(count.locator('vesk-image')).toHaveCount(0);

  await type('2');
  await type('1');
  await expect(count.locator('vesk-image')).toBeVisible();
  await expect.poll(async () => (await account.get(`${api}/room-objects/${id}`)).current_quantity).toBe(1);
  await row(page, 'Paper Towels', 'Sunset Loft').getByText('Paper Towels').click();
  await expect(page.locator('app-task-titles').getByText('Paper Towels')).toHaveCount(1);
  await expect(text(page, 'Quantity Change From 2 to 1')).toBeVisible();

  await page.goto(`/overview?propertyId=${address_id}`);
  const line = page.getByRole('button', { name: /LOW INVENTORY/ });
  await line.click();
  await expect(rows(page)).toHaveText([/Toilet Paper.*Sunset Loft/, /Paper Towels.*Sunset Loft/]);
  await page.locator('vesk-filter-chips').getByRole('button', { name: 'Low Inventory' }).click();
  await expect(rows(page)).toHaveCount(9);
  await page.goBack();
  await line.click();
  await expect(rows(page)).toHaveCount(2);
});

test('stays use an item up only while automatic counting is on', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  const { id, address_id, current_quantity, model } = await itemAt(account, 'Trash Bags', 'Sunset Loft');
  const checkOut = () => {
    useUpForStay(backEnd, account.accountId, address_id, new Date().toJSON());
    return account.get(`${api}/room-objects/${id}`);
  };
  await page.goto(`/item-details/${id}`);
  await summary(page).click();
  await field(page, 'Automatically after each reservation').check();
  await field(page, '# used per reservation').fill('3');
  await button(page, 'Update Item').click();
  await expect(text(page, 'Inventory Settings: Automatically')).toBeVisible();
  expect(await checkOut()).toMatchObject({
    current_quantity: current_quantity - 3,
    model,
  });

  await summary(page).click();
  await expect(field(page, 'Current')).toHaveValue(String(current_quantity - 3));
  await field(page, 'Automatically after each reservation').uncheck();
  await button(page, 'Update Item').click();
  await expect(text(page, 'Inventory Settings:')).toBeVisible();
  expect(await checkOut()).toMatchObject({
    current_quantity: current_quantity - 3,
  });
});

test('a save keeps a count that has changed meanwhile, unless one was typed', async ({ page, signIn }) => {
  const account = await signIn();
  const { id } = await itemAt(account, 'Toilet Paper', 'Sunset Loft');
  await page.goto(`/item-details/${id}`);
  await summary(page).click();
  await choose(page, 'Pull inventory from', 'La Jolla Cottage');
  await account.put(`${api}/room-objects/${id}`, { current_quantity: 3 });
  await button(page, 'Update Item').click();
  await expect(page.getByText('Pulls from: La Jolla Cottage')).toBeVisible();
  await expect(summary(page)).toContainText('Current Quantity: 3');
  // While the old form fades out, it would take what is typed for the next one.
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await summary(page).click();
  await expect(page.getByRole('combobox', { name: 'Pull inventory from' })).toContainText('La Jolla Cottage');
  await field(page, 'Current').fill('12');
  await expect(field(page, 'Current')).toHaveValue('12');
  await button(page, 'Update Item').click();
  await expect(summary(page)).toContainText('Current Quantity: 12');
});

for (const [width, device] of Object.entries({ wide: {}, narrow: phone })) {
  test.describe(width, () => {
    test.use(device);

    test('the usual appliances are added, and one is described, kept and deleted', async ({
      page,
      signIn,
    }) => {
      const account = await signIn();
      await page.goto('/assets');
      await expect(rows(page).first()).toBeVisible();
      await button(page, 'Add Asset').click();
      await expect(button(page, 'Refrigerator')).toHaveAttribute('aria-pressed', 'false');
      await button(page, 'Deselect All').click();
      await button(page, 'Scan Your Property').click();
      await expect(text(page, 'Number of Bedrooms')).toBeVisible();
      await (width === 'wide' ? button(page, 'Back').click() : page.goBack());
      await button(page, 'Add 5 Assets').click();
      await expect(text(page, 'Please select at least one property.')).toBeVisible();
      // A second press within half a second counts as a double tap.
      await button(page, 'Select All').click({ delay: 500 });
      await button(page, 'Add 5 assets to 12 properties').click();
      await expect(text(page, '60 assets added successfully')).toBeVisible();
      await expect(button(page, 'Oven')).toHaveCount(0);
      expect(await itemsNamed(account, 'Dishwasher')).toHaveLength(
        (await itemsNamed(account, 'Refrigerator')).length,
      );

      await search(page).fill('dishw');
      await row(page, 'Dishwasher', 'Sunset Loft').getByText('Dishwasher').click();
      await summary(page).click();
      await field(page, 'Name or Model #').fill('Quiet 900');
      await choose(page, 'Year Installed', '2015');
      await pickPhoto(page, 'Add Photo');
      await expect(button(page, 'Remove Photo')).toBeVisible();
      await failOnce(page, /room-objects\/\d+$/);
      await button(page, 'Update Item').click();
      await expect(text(page, 'Not now.')).toBeVisible();
      await button(page, 'Update Item').click();

      const note = page.locator('app-item-notes').getByRole('textbox');
      await note.fill('<b>Receipt</b> in the drawer');
      await failOnce(page, /text-notes/);
      await button(page, 'Send').click();
      await expect(text(page, 'Failed to add note. Please try again.')).toBeVisible();
      await button(page, 'Send').click();
      await expect(note).toHaveValue('');
      await pickFile(page, 'Attach File', 'application/pdf', Buffer.from('%PDF-1.7'));
      await expect(text(page, 'Failed to upload photo. Please try again.')).toBeVisible();
      await pickPhoto(page, 'Attach File');
      // The whole picture: a receipt has its shop at the top and its total at the foot.
      await expect(page.locator('app-item-notes img')).toHaveJSProperty('naturalHeight', 400);
      await expect(page.locator('app-item-notes img')).toHaveJSProperty('height', 240);
      await button(page, 'Edit').click();
      await text(page, 'Serial number').click();
      await field(page, 'Value').fill('SN-77');
      await button(page, 'Save').click();
      await expect(field(page, 'Value')).toHaveCount(0);
      await expect(text(page, '2 custom field(s)')).toBeVisible();
      await (width === 'wide' ? button(page, 'Back').click() : page.goBack());
      await expect(text(page, 'Serial number: SN-77')).toBeVisible();

      await page.reload();
      for (const line of [
        'Year Installed: 2015',
        '<b>Receipt</b> in the drawer',
        'You',
        'Serial number: SN-77',
      ]) {
        await expect(text(page, line)).toBeVisible();
      }
      await expect(page.locator('img[alt="Quiet 900"]')).toHaveJSProperty('naturalWidth', 200);
      await expect(note).toHaveValue('');

      await button(page, 'Delete Item').click();
      await page.locator('.app-modal').getByRole('button', { name: 'Delete Item' }).click();
      await expect(page).toHaveURL(/\/assets$/);
      await expect(search(page)).toHaveValue('dishw');
      await expect(text(page, 'Quiet 900')).toHaveCount(0);
      expect(await itemsNamed(account, 'Quiet 900')).toEqual([]);

      // Its model is still in the catalogue, and is offered to the next one.
      await row(page, 'Dishwasher', 'La Jolla Cottage').getByText('Dishwasher').click();
      await summary(page).click();
      const name = page.getByRole('combobox', { name: 'Name or Model #' });
      await name.click();
      await expect(page.getByRole('option', { name: 'Quiet 900' })).toBeVisible();
      await name.fill('Quiet 900');
      await button(page, 'Update Item').click();
      await expect(summary(page)).toContainText('Quiet 900');
    });

    test('a link opens the 250th asset, and the list is where it was left', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const account = await signIn();
      const { address_id } = await itemAt(account, 'Coffee', 'Sunset Loft');
      const category_id = categoryNamed('Chair').id;
      const names = [...Array.from({ length: 249 }, (_, index) => `Chair ${index}`), '=SUM(1,2), too'];
      const last = names
        .map((name) => addItem(backEnd, account.accountId, { address_id, category_id, name }))
        .at(-1)!;
      const leave = async () => {
        await (width === 'wide' ? button(page, 'Close').click() : page.goBack());
        await expect(summary(page)).toHaveCount(0);
        await expect(page).toHaveURL(/\/assets$/);
      };
      for (const link of [
        `/assets/${address_id}/${last.id}`,
        `/assets?addressId=${address_id}&assetId=${last.id}`,
      ]) {
        await page.goto(link);
        await expect(summary(page)).toContainText('=SUM(1,2), too');
        await leave();
      }

      await expect(rows(page).first()).toBeVisible();
      await page.locator('.vesk-table-wrapper__content').evaluate((area) => (area.scrollTop = 2400));
      await page.locator('tr[aria-rowindex="64"]').getByRole('cell').first().click();
      await expect(summary(page)).toBeVisible();
      await leave();
      await expect(page.locator('tr[aria-rowindex="64"]')).toBeInViewport();
      if (width === 'narrow') return;

      const download = page.waitForEvent('download');
      await button(page, 'Export CSV').click();
      const lines = (await readFile(await (await download).path(), 'utf8')).trim().split(/\r?\n/);
      expect(lines).toHaveLength(
        1 + (await account.get(`${api}/room-objects?per_page=999&filters[consumable]=false`)).length,
      );
      expect(lines.at(-1)).toContain(`"'=SUM(1,2), too"`);
    });
  });
}

test("an asset that is added from a new task goes to the task's property, and what was typed is never lost", async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const { address_id } = await itemAt(account, 'Coffee', 'La Jolla Cottage');
  const former = await itemsNamed(account, 'Chair');
  await page.goto('/maintenance');
  await button(page, 'Add Maintenance').click();
  await field(page, 'Title').fill('Chair wobbles');
  await choose(page, 'Property', 'La Jolla Cottage');
  const addAsset = async () => {
    await button(page, 'Edit Assets').click();
    await button(page, 'Add Asset').click();
    await expect(button(page, 'Refrigerator')).toBeVisible();
    await expect(button(page, 'Coffee Filters')).toHaveCount(0);
  };

  await addAsset();
  await button(page, 'Chair').click();
  await button(page, 'Add 1 Asset').click();
  await expect(field(page, 'Title')).toHaveValue('Chair wobbles');
  const chairs = await itemsNamed(account, 'Chair');
  expect(chairs).toHaveLength(former.length + 1);
  expect(chairs.at(-1)).toMatchObject({ address_id });

  await addAsset();
  await button(page, 'Back').click();
  await expect(field(page, 'Title')).toHaveValue('Chair wobbles');
  await addAsset();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button(page, 'Add Maintenance').click();
  await expect(field(page, 'Title')).toHaveValue('Chair wobbles');
  await button(page, 'Save').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button(page, 'Add Maintenance').click();
  await expect(field(page, 'Title')).toHaveValue('');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('an account without stock sees samples until the introduction is dismissed', async ({
    page,
    signUp,
  }) => {
    await signUp();
    await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'restocking:true'));
    await page.goto('/inventory');
    await expect(text(page, 'Wine Glasses')).toBeVisible();
    await button(page, 'Back').focus();
    await button(page, 'Add Item').focus();
    await expect(button(page, 'Back')).toBeFocused();
    await button(page, 'Ok').click();
    await expect(text(page, 'Wine Glasses')).toHaveCount(0);
  });

  test('an account with stock of its own sees no samples', async ({ page, signIn }) => {
    await signIn();
    await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'restocking:true'));
    await page.goto('/inventory');
    await expect(button(page, 'Ok')).toBeVisible();
    await expect(text(page, 'Toilet Paper').first()).toBeVisible();
    await expect(text(page, 'Wine Glasses')).toHaveCount(0);
  });
});

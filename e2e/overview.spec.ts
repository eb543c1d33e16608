import type { Page } from '@playwright/test';
import { expect, phone, test } from './support/test.ts';

const list = (page: Page) => page.getByRole('region', { name: 'Properties', exact: true });
const panel = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const choose = (page: Page, name: string) => list(page).getByRole('button', { name }).click();
const goBack = (page: Page, name: string) =>
  panel(page, name).getByRole('button', { name: 'All Properties' }).click();

/** What only this property has. */
const CODE = { 'Sunset Loft': 'The code is 2480.', 'Hillcrest House': 'The code is 3035.' };

async function enterAddress(page: Page) {
  await page.getByRole('combobox', { name: 'Address' }).pressSequentially('123 main st aus');
  await page.getByRole('option', { name: '123 Main Street, Austin, TX, USA' }).click();
  await expect(page.getByText('Austin, Texas')).toBeVisible();
}

for (const [width, options] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(`on a ${width} window`, () => {
    test.use(options);

    test('a visitor looks into the example and signs up with a property of their own', async ({ page }) => {
      await page.goto('/');
      await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
      await choose(page, 'Desert Oasis');
      await expect(panel(page, 'Desert Oasis').getByText('AC blows warm air', { exact: true })).toBeVisible();
      await goBack(page, 'Desert Oasis');

      await page.getByRole('button', { name: 'Enter your address' }).click();
      await enterAddress(page);
      await page.getByRole('button', { name: 'Add Property' }).click();
      const dialog = page.getByRole('dialog');
      await dialog.getByLabel('First Name').fill('Ana');
      await dialog.getByLabel('Last Name').fill('Reis');
      await dialog.getByLabel('Email').fill(`ana.${width}.${Date.now()}@example.com`);
      await dialog.getByLabel('Password', { exact: true }).fill('a long secret');
      await dialog.getByRole('button', { name: 'Create Account' }).last().click();
      await dialog.getByRole('radio', { name: 'Rental' }).check();
      await dialog.getByRole('button', { name: 'Create Account' }).last().click();
      await expect(panel(page, '123 Main Street').getByText('No upcoming jobs')).toBeVisible();
    });

    test('a host picks a property on the map and in the list', async ({ page, signIn }) => {
      await signIn();
      await page.goto('/');
      const notes = panel(page, 'Hillcrest House').getByText(CODE['Hillcrest House']);
      await choose(page, 'Hillcrest House');
      await expect(notes).toBeVisible();
      await expect(page).toHaveURL(/propertyId=\d+/);
      await goBack(page, 'Hillcrest House');
      await expect(page).not.toHaveURL(/propertyId/);

      // The map shows what was searched for.
      await list(page).getByRole('searchbox').fill('hillcrest');
      await page
        .getByRole('group', { name: 'Properties on the map' })
        .getByRole('button', { name: 'Hillcrest House' })
        .click();
      await expect(notes).toBeVisible();
    });
  });
}

test('a late answer never shows on the property that was chosen meanwhile', async ({ page, signIn }) => {
  const client = await signIn();
  const properties: { id: number; address_name: string }[] = await client.get('api/v1/customer/addresses');
  const first = properties.find((property) => property.address_name === 'Sunset Loft')!;
  let answer = () => {};
  const isDelayed = new Promise<void>((resolve) => (answer = resolve));
  const itsRecord = new RegExp(`/addresses/${first.id}\\?`);
  const answered = page.waitForResponse(itsRecord);
  await page.route(itsRecord, async (route) => {
    await isDelayed;
    await route.continue();
  });

  await page.goto('/');
  await choose(page, 'Sunset Loft');
  await goBack(page, 'Sunset Loft');
  await choose(page, 'Hillcrest House');
  const shown = panel(page, 'Hillcrest House');
  await expect(shown.getByText(CODE['Hillcrest House'])).toBeVisible();
  answer();
  await answered;
  await expect(shown.getByText(CODE['Hillcrest House'])).toBeVisible();
  await goBack(page, 'Hillcrest House');
  await choose(page, 'Sunset Loft');
  await expect(panel(page, 'Sunset Loft').getByText(CODE['Sunset Loft'])).toBeVisible();
});

test('a failed load says so and offers another try', async ({ page, signIn }) => {
  await signIn();
  const calendar = '**/api/v1/customer/calendar-view?*';
  await page.route(calendar, (route) => route.abort());
  await page.goto('/');
  const failure = list(page).getByText('No connection.');
  await expect(failure).toBeVisible();
  await expect(list(page).getByText('Gate does not lock')).toBeVisible();
  await page.unroute(calendar);
  await list(page).getByRole('button', { name: 'Try Again' }).click();
  await expect(failure).toBeHidden();
  await expect(list(page).getByText('New guests arrive today')).toBeVisible();

  // The next visit begins with what the device remembers.
  await page.route('**/api/v1/customer/**', (route) => route.abort());
  await page.reload();
  await expect(failure).toBeVisible();
  await expect(list(page).getByText('Hillcrest House')).toBeVisible();
});

test('a link to a property of somebody else leads to the own ones', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/overview?propertyId=999999');
  await expect(page).toHaveURL('/overview');
  await expect(list(page).getByText('Hillcrest House')).toBeVisible();
});

test('a property is added and its details are corrected', async ({ page, signUp }) => {
  const client = await signUp();
  const home = { city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };
  await client.post('api/v1/customer/addresses', { ...home, address1: '1 Elm Street' });
  await page.goto('/');
  await panel(page, '1 Elm Street').getByRole('button', { name: 'Add Property' }).click();
  await enterAddress(page);
  await page.getByLabel('Property Nickname').fill('Casa Verde');
  await page.getByRole('dialog').getByRole('button', { name: 'Add Property' }).click();

  const shown = panel(page, 'Casa Verde');
  await shown.getByRole('button', { name: 'Edit', exact: true }).click();
  await shown.getByLabel('Bedrooms').fill('2.5');
  await shown.getByRole('button', { name: 'Save' }).click();
  await expect(shown.getByText('Must be a whole number (0–99)')).toBeVisible();
  await shown.getByLabel('Bedrooms').fill('3');
  await shown.getByRole('button', { name: 'Save' }).click();
  await expect(shown.getByLabel('Bedrooms')).toBeHidden();
  await expect(shown.getByText('Bedrooms3')).toBeVisible();
});

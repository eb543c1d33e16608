import type { Page } from '@playwright/test';
import { enterAddress } from './support/booking.ts';
import { expect, phone, test } from './support/test.ts';

const list = (page: Page) => page.getByRole('region', { name: 'Properties', exact: true });
const panel = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const choose = (page: Page, name: string) => list(page).getByRole('button', { name }).click();
const goBack = (page: Page, name: string) =>
  panel(page, name).getByRole('button', { name: 'All Properties' }).click();

/** What only this property has. */
const CODE = { 'Sunset Loft': 'The code is 2480.', 'Hillcrest House': 'The code is 3035.' };

async function enterAustin(page: Page) {
  await enterAddress(page, 'Austin, TX');
  await expect(page.getByText('Austin, Texas')).toBeVisible();
}

for (const [width, options] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(`on a ${width} window`, () => {
    test.use(options);

    test('a new home account adds its first property and edits its details', async ({ page, signUp }) => {
      const client = await signUp({ account_type: 'regular' });
      await page.goto('/');
      await expect(page.getByRole('combobox', { name: 'Address' })).toBeFocused();
      await expect(page.getByText('Worth every penny.')).toBeVisible();
      const add = page.getByRole('button', { name: 'Add Property' });
      await expect(add).toBeDisabled();
      await enterAustin(page);
      await page.getByLabel('Nickname (optional)').fill('Casa Verde');
      await add.click();

      const shown = panel(page, 'Casa Verde');
      await expect(shown.getByText('No past jobs')).toBeVisible();
      await expect(shown.getByRole('listitem')).toHaveText(['Log Job', 'Today', 'Add Job']);
      await expect(shown.getByText('UNPAID BILLS')).toBeHidden();
      await expect(add).toBeInViewport();

      const edit = shown.getByRole('button', { name: 'Edit', exact: true });
      const save = shown.getByRole('button', { name: 'Save' });
      await edit.click();
      await shown.getByLabel('Bedrooms').fill('2.5');
      await save.click();
      await expect(shown.getByText('Must be a whole number (0–99)')).toBeVisible();
      const top = async (label: string) => (await shown.getByLabel(label).boundingBox())!.y;
      await expect.poll(async () => (await top('Bedrooms')) - (await top('Bathrooms'))).toBe(0);
      expect(await shown.locator('..').evaluate((area) => area.scrollWidth - area.clientWidth)).toBe(0);
      await shown.getByLabel('Bedrooms').fill('3');
      await shown.getByLabel('Bathrooms').fill('2');
      await save.click();
      await expect(shown.getByText('Bedrooms3')).toBeVisible();

      await edit.click();
      await shown.getByLabel('Bedrooms').fill('');
      await shown.getByLabel('Bathrooms').fill('0');
      await save.click();
      await expect(save).toBeHidden();
      await expect(shown.getByText('Bedrooms')).toBeHidden();
      expect(await client.get('api/v1/customer/addresses')).toMatchObject([
        { address_name: 'Casa Verde', address1: '123 Main Street', bed_count: null, bath_count: 0 },
      ]);
    });

    test('a visitor looks into the example and signs up with a property of their own', async ({ page }) => {
      await page.addInitScript(() => localStorage.setItem('guest_view_type', 'regular'));
      await page.goto('/');
      await choose(page, 'My Home');
      await expect(panel(page, 'My Home').getByText('Example')).toBeVisible();
      await panel(page, 'My Home').getByRole('button', { name: 'Back', exact: true }).click();
      await page.getByRole('button', { name: 'For Your Home' }).click();
      await page.getByRole('option', { name: 'Property Manager' }).click();
      await expect(list(page).getByText('Trusted by')).toBeVisible();
      await list(page).getByText('Modern Apartment').scrollIntoViewIfNeeded();
      await page.mouse.wheel(0, 300);
      await expect(page.getByText('Usage Summary')).toHaveCount(width === 'narrow' ? 1 : 0);

      await enterAustin(page);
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

    test('a host picks a property, and finds it again at the next visit', async ({ page, signIn }) => {
      await signIn();
      await page.goto('/');
      const notes = panel(page, 'Hillcrest House').getByText(CODE['Hillcrest House']);
      await choose(page, 'Hillcrest House');
      await expect(notes).toBeVisible();
      await expect(page).toHaveURL(/propertyId=\d+/);
      await goBack(page, 'Hillcrest House');
      await expect(page).not.toHaveURL(/propertyId/);
      await choose(page, 'Hillcrest House');
      await expect(notes).toBeVisible();
      await page.goBack();

      await list(page).getByRole('searchbox').fill('hillcrest');
      await expect(list(page).getByRole('listitem')).toHaveCount(1);
      await choose(page, 'Hillcrest House');
      await page.getByRole('button', { name: 'Pests' }).click();
      await expect(page.getByText('No pest data available')).toBeInViewport();

      await page.goto('/');
      await expect(notes).toBeVisible();
      await expect(page).toHaveURL(/propertyId=\d+/);
    });
  });
}

test.describe('on a phone', () => {
  test.use(phone);

  test('the way back from a job leads to where it was opened', async ({ page, signIn }) => {
    await signIn();
    const back = page.getByRole('button', { name: 'Back', exact: true });
    await page.goto('/');
    await choose(page, 'Sunset Loft');
    await page.getByRole('button', { name: 'NEXT JOB' }).click();
    await expect(page).toHaveURL(/\/job\//);
    await back.click();
    await expect(panel(page, 'Sunset Loft')).toBeVisible();

    await page.goto('/reports');
    await page.getByRole('table').getByRole('button').first().click();
    await expect(page).toHaveURL(/\/job\//);
    await back.click();
    await expect(page).toHaveURL(/\/reports/);
  });

  test('back closes a sheet over the property, not the property', async ({ page, signIn }) => {
    await signIn();
    await page.goto('/');
    await choose(page, 'Sunset Loft');
    await page.getByRole('button', { name: 'Weather' }).click();
    const sheet = page.getByRole('dialog', { name: 'Weather' });
    await expect(sheet).toBeVisible();
    await page.goBack();
    await expect(sheet).toBeHidden();
    await expect(panel(page, 'Sunset Loft')).toBeVisible();
  });
});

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

test('without a connection the device shows the last state, but no access notes', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.goto('/');
  await choose(page, 'Hillcrest House');
  const shown = panel(page, 'Hillcrest House');
  const state = shown.locator('app-status-fields, app-timeline');
  await expect(shown.getByText(CODE['Hillcrest House'])).toBeVisible();
  await expect(shown.getByText('Loading...')).toHaveCount(0);
  const before = await state.allTextContents();

  await page.route('**/api/v1/customer/**', (route) => route.abort());
  await page.reload();
  await expect(shown.getByText('No connection.')).toBeVisible();
  await expect(state).toHaveText(before);
  await expect(shown.getByText(CODE['Hillcrest House'])).toBeHidden();

  await page.unroute('**/api/v1/customer/**');
  await shown.getByRole('button', { name: 'Try Again' }).click();
  await expect(shown.getByText(CODE['Hillcrest House'])).toBeVisible();
});

test("the timeline is shown even if the items and the summary can't be read", async ({ page, signIn }) => {
  await signIn();
  await page.route(/\/room-objects\?|\/addresses\/\d+\?/, (route) => route.abort());
  await page.goto('/');
  await choose(page, 'Hillcrest House');
  const shown = panel(page, 'Hillcrest House');
  await expect(shown.getByText('No connection.')).toBeVisible();
  await expect(shown.locator('time').first()).toBeVisible();
  await expect(shown.getByText('No upcoming jobs')).toBeHidden();
});

test('a link with a stray "%" opens its property; the open facts stay with the next one', async ({
  page,
  signIn,
}) => {
  const [first, second] = await (await signIn()).get('api/v1/customer/addresses');
  await page.goto(`/login?offer=20%&propertyId=${first.id}`);
  await panel(page, first.address_name).getByRole('button', { name: 'Weather' }).click();
  await expect(page).toHaveURL(/\/overview\?offer=/);
  await goBack(page, first.address_name);
  await choose(page, second.address_name);
  await expect(panel(page, second.address_name).getByText('No weather data available')).toBeVisible();
});

test('a link to a property of somebody else leads to the own ones', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/overview?propertyId=999999');
  await expect(page).toHaveURL('/overview');
  await expect(list(page).getByText('Hillcrest House')).toBeVisible();
});

test('a guest adds a second property and is asked to save their progress', async ({ page }) => {
  await page.setViewportSize(phone.viewport);
  await page.goto('/create-account/regular');
  await enterAustin(page);
  await page.getByRole('button', { name: 'Add Property' }).click();
  await panel(page, '123 Main Street').getByRole('button', { name: 'Add Property' }).click();
  await enterAustin(page);
  await page.getByLabel('Nickname (optional)').fill('Casa Verde');
  await page.getByRole('dialog').getByRole('button', { name: 'Add Property' }).click();
  await expect(panel(page, 'Casa Verde').getByText('Save Your Progress:')).toBeVisible();
});

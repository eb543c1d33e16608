import { type Client, signInAs } from '../backend/tests/client.ts';
import { findPage } from './support/menu.ts';
import { expect, test } from './support/test.ts';

test('the account sits at the foot of the menu, with the look and the way out', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/overview');
  const account = page.getByRole('button', { name: 'Maya Torres' });
  await account.focus();
  await page.keyboard.press('Enter');
  const logout = page.getByRole('button', { name: 'Logout' });
  await expect(logout).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(logout).toBeHidden();
  await expect(account).toBeFocused();

  const look = await page.locator('body').getAttribute('class');
  await account.click();
  await page.getByRole('button', { name: /^(Light|Dark) Mode$/ }).click();
  await expect(page.locator('body')).not.toHaveClass(look!);

  await page.goto('/contact-info');
  await page.getByLabel('First Name').fill('Mia');
  await findPage(page, 'Subscription');
  await expect(page.getByRole('dialog', { name: 'Subscription' })).toBeVisible();
  await page.keyboard.press('Escape');
  await account.click();
  await logout.click();
  await page
    .getByRole('alertdialog', { name: 'Discard Changes?' })
    .getByText('Discard', { exact: true })
    .click();
  await expect(page).toHaveURL('/overview');
  await expect(page.getByRole('button', { name: 'Sign In' }).first()).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('vesk_token'))).toBeNull();
});

test('the menu stays as narrow as it was left', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/overview');
  const menu = page.locator('app-desktop-nav');
  const width = async () => (await menu.boundingBox())!.width;
  await expect.poll(width).toBeGreaterThan(200);
  await menu.getByRole('button', { name: 'Menu' }).click();
  await expect.poll(width).toBeLessThan(60);
  await page.reload();
  await expect.poll(width).toBeLessThan(60);
  // The words are gone from the eye only.
  await expect(menu.getByRole('button', { name: 'Search', exact: true })).toBeVisible();
});

test('the search opens by its key, and a page by the arrow keys', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/more');
  await expect(page.getByRole('link', { name: 'More' })).toHaveAttribute('aria-current', 'page');
  await page.keyboard.press('Control+k');
  const search = page.getByRole('combobox', { name: 'Search' });
  await expect(search).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(search).toBeHidden();

  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await search.fill('contact in');
  await page.keyboard.press('ArrowDown');
  await expect(page.getByRole('option', { selected: true })).toHaveText('Contact Info');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Contact Info' })).toBeVisible();
  await expect(search).toBeHidden();
});

test('a property that is found is shown, on the Overview too', async ({ page, signIn }) => {
  const client = await signIn();
  const properties = await client.get('api/v1/customer/addresses');
  await page.goto('/overview');
  for (const { id, address_name } of properties.slice(0, 2)) {
    await page.keyboard.press('Control+k');
    await page.getByRole('combobox', { name: 'Search' }).fill(address_name);
    await page.getByRole('option', { name: address_name }).click();
    await expect(page).toHaveURL(`/overview?propertyId=${id}`);
    await expect(page.getByRole('heading', { name: address_name })).toBeVisible();
  }
});

test('a link to a booking opens its job over the schedule', async ({ page, signIn }) => {
  const { id } = await bookingAhead(await signIn());
  await page.goto(`/booking/${id}`);
  await expect(page).toHaveURL('/schedule');
  await expect(page.getByRole('dialog')).toBeVisible();
});

for (const [record, list] of [
  ['booking', '/schedule'],
  ['bill', '/bills'],
] as const) {
  test(`a visitor signs in and goes on to the ${record} of the link`, async ({ page, backEnd }) => {
    const client = await signInAs(backEnd, 'rental@example.com');
    const [bill] = await client.get('api/v1/customer/invoices');
    const { id } = record === 'bill' ? bill : await bookingAhead(client);
    await page.goto(`/${record}/${id}`);
    // All other links begin with the welcome.
    if (record === 'bill') await page.getByRole('dialog').getByRole('button', { name: 'Sign In' }).click();
    await page.getByLabel('Email').fill('rental@example.com');
    await page.getByLabel('Password', { exact: true }).fill('welcome home');
    await page.keyboard.press('Enter');
    await expect(page).toHaveURL(list);
    await expect(page.locator('#right-side-dialog')).toBeVisible();
  });
}

async function bookingAhead(client: Client): Promise<{ id: number }> {
  const bookings = await client.get('api/v1/customer/bookings?includes=current_job');
  return bookings.find(isAhead);
}

function isAhead({ current_job }: { current_job: { status: string } | null }): boolean {
  return current_job?.status === 'scheduled';
}

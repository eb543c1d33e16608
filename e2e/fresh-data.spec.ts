/*
 * Saves the contact info in a panel over the overview and expects a property in the list beneath
 * to show its new name. The name is changed behind the application's back while the save is on its
 * way, so the list can only learn of it by loading its data again.
 */
import { expect, test } from './support/test.ts';

const ADDRESSES = 'api/v1/customer/addresses';

test('all that a save in the panel has changed shows on the page below', async ({ page, signUp }) => {
  const client = await signUp({ account_type: 'rental' });
  const home = { city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };
  const property = await client.post(ADDRESSES, { ...home, address1: '1 Elm Street' });
  await client.post(ADDRESSES, { ...home, address1: '2 Elm Street' });
  // The save has a consequence of which neither its service nor the Overview knows.
  await page.route('**/api/v1/customer/settings', async (route) => {
    // Only the save triggers the renaming, and it is awaited before the save goes on. Whatever is
    // loaded after the answer therefore has the new name.
    if (route.request().method() === 'PUT')
      await client.put(`${ADDRESSES}/${property.id}`, { address_name: 'Harbour House' });
    await route.continue();
  });

  await page.goto('/overview');
  const list = page.getByRole('region', { name: 'Properties', exact: true });
  await expect(list.getByRole('button', { name: '1 Elm Street' })).toBeVisible();
  await page.getByRole('button', { name: /Moss/ }).click();
  await page.getByTestId('user-dropdown-contact-info').click();
  await page.getByLabel('Company Name').fill('Harbour Stays');
  await page.getByRole('textbox', { name: 'Phone' }).fill('6195550142');
  await page.getByRole('button', { name: 'Save Changes' }).click();
  await expect(page.getByText('Contact Info Saved')).toBeVisible();
  await page.keyboard.press('Escape');

  // Nothing has reloaded the page or left it since the save.
  await expect(list.getByRole('button', { name: 'Harbour House' })).toBeVisible();
});

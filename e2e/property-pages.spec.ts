import type { Page } from '@playwright/test';
import { expect, test } from './support/test.ts';

const ADDRESSES = 'api/v1/customer/addresses';
const home = { city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };

const names = (page: Page) => page.locator('app-addresses-page .name');

test('a file of 200 rows is imported once, whatever the connection does', async ({ page, signUp }) => {
  const client = await signUp();
  const rows = Array.from(
    { length: 200 },
    (_, index) => `"${index + 1} Calle Ñandú, Rear", ,Austin,78701,"Casa ""${index}""",US`,
  );
  const file = [
    'Address,Unit,City,Zip,Nickname,Country Code',
    ...rows.slice(0, 90),
    '',
    ',,,,No address,US',
    ...rows.slice(90),
  ];
  await page.goto('/import-properties');
  const dialog = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Select CSV' }).click();
  const buffer = Buffer.from(file.join('\n'));
  await (await dialog).setFiles({ name: 'homes.csv', mimeType: 'text/csv', buffer });
  await expect(page.getByText('200 properties ready to be added!')).toBeVisible();
  await expect(page.getByText('State: Texas')).toHaveCount(200);
  await expect(page.getByText('Row 93')).toBeVisible();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await page.getByRole('button', { name: 'Keep Editing' }).click();

  let count = 0;
  await page.route(`**/${ADDRESSES}`, async (route) => {
    // This one arrives, but its answer does not.
    if (++count === 100) await route.fetch();
    if (count >= 100) await route.abort();
    else await route.continue();
  });
  const add = page.getByRole('button', { name: 'Add Properties' });
  await add.click();
  await expect(page.getByText('No connection.')).toBeVisible();
  await expect(page.getByText('99 added')).toBeVisible();
  await page.unroute(`**/${ADDRESSES}`);
  await add.click();

  await expect(page).toHaveURL('/properties');
  const created = await client.get(ADDRESSES);
  expect(created.map(({ address1 }: { address1: string }) => address1)).toEqual(
    rows.map((_, index) => `${index + 1} Calle Ñandú, Rear`),
  );
  expect(created[7]).toMatchObject({ address_name: 'Casa "7"', address2: '', add_state: 'Texas' });
});

test('a property is edited, and photos stay on the page until they have arrived', async ({
  page,
  signUp,
}) => {
  const client = await signUp();
  const field = { field_type: 'integer', model_type: 'Address', is_visible_to_homekeeper: true };
  const { field_key } = await client.post('api/v1/customer/custom-fields', {
    ...field,
    field_name: 'Spare keys',
  });
  const { id } = await client.post(ADDRESSES, {
    ...home,
    address1: '2 Elm Street',
    address_name: 'Elm',
    home_access: 'Code 1234',
  });
  await page.goto(`/edit-property/${id}`);

  await page.getByLabel('Property Name').fill('');
  await page.getByLabel('How do they access the property?').fill('');
  await page.getByLabel('Spare keys').fill('3');
  const card = page.locator('vesk-card', { hasText: 'How to Get In' });
  const dialog = page.waitForEvent('filechooser');
  await card.getByRole('button', { name: 'Add Photo' }).click();
  await (await dialog).setFiles({ name: 'gate.png', mimeType: 'image/png', buffer: await page.screenshot() });
  await card.getByLabel('Add the photo caption').fill('The gate');

  await page.route('**/storage/**', (route) => route.abort());
  const save = page.getByRole('button', { name: 'Save Changes' });
  await save.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(page.getByText('Property Saved')).toBeHidden();
  await page.unroute('**/storage/**');
  const sent = ['/photo-notes', '?includes=plan,custom_fields'].map((end) =>
    page.waitForRequest((request) => request.url().endsWith(`${ADDRESSES}/${id}${end}`)),
  );
  await save.click();
  await Promise.all(sent);
  // Nothing lies behind a page that was opened by its address.
  await expect(page).toHaveURL(/\/overview/);
  expect(await client.get(`${ADDRESSES}/${id}`)).toMatchObject({
    address_name: '',
    home_access: '',
    custom_fields: { [field_key]: 3 },
    photo_notes: [{ photo_note_caption: 'The gate' }],
  });
});

test('a property is deleted, unless jobs are still to come there', async ({ page, signIn }) => {
  const client = await signIn();
  const properties: { id: number; plans: unknown[] }[] = await client.get(`${ADDRESSES}?includes=plans`);
  const remove = page.getByRole('button', { name: 'Delete Property' });
  const planned = properties.find(({ plans }) => plans.length)!.id;
  await page.goto(`/edit-property/${planned}`);
  await remove.dblclick();
  await expect(page.getByText('This property has scheduled jobs.')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toBeHidden();

  await page.evaluate((id) => localStorage.setItem('addressId', String(id)), planned);
  await page.goto('/access-notes');
  await remove.click();
  await expect(page.getByText('This address has scheduled jobs.')).toBeVisible();
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  await expect(page).toHaveURL('/more');

  const { id } = await client.post(ADDRESSES, { ...home, address1: '3 Elm Street' });
  await page.goto(`/edit-property/${id}`);
  await remove.click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete Property' }).click();
  await expect(page).toHaveURL('/overview');
  expect((await client.send('GET', `${ADDRESSES}/${id}`)).status).toBe(404);
});

test('an account without properties is offered its first one', async ({ page, signUp }) => {
  await signUp();
  for (const path of ['/access-notes', '/edit-property-detail', '/property-colors']) {
    await page.goto(path);
    await expect(page.getByText('You have no properties yet.')).toBeVisible();
  }
});

test('colours are saved once every property has one', async ({ page, signUp }) => {
  const client = await signUp();
  const addresses = Array.from({ length: 60 }, (_, index) => ({
    ...home,
    address1: `${index} Main Street`,
    color: index === 50 ? 'url(/seen.png)' : '#112233',
  }));
  await client.post(`${ADDRESSES}/create-many`, { addresses });
  const changes: unknown[] = [];
  page.on('request', (request) => request.method() === 'PUT' && changes.push(request.postDataJSON()));
  await page.goto('/property-colors');
  const save = page.getByRole('button', { name: 'Save Changes' }).first();
  await save.click();
  const row = page.getByRole('listitem').filter({ hasText: '50 Main Street' });
  await expect(row.getByText('Please enter a color in hex format')).toBeInViewport();

  await row.getByRole('button', { name: 'Choose' }).click();
  await page.getByRole('button', { name: 'Select', exact: true }).click();
  await save.click();
  await expect(page.getByText('Colors successfully saved.')).toBeVisible();
  expect(changes).toEqual([{ color: '#41cab7' }]);
});

test("a building's details are arranged and saved", async ({ page, signUp }) => {
  const client = await signUp();
  const { id } = await client.post(ADDRESSES, { ...home, address1: '4 Elm Street', address_name: 'Elm' });
  await page.goto('/edit-property-detail');
  const order = page.getByRole('switch', { name: 'Edit Order' });
  await order.click();
  const arranged = page.waitForResponse((response) => response.url().endsWith('/metadata'));
  await page.getByRole('button', { name: 'Move Down' }).nth(1).press('Enter');
  await arranged;
  await page.reload();
  await order.click();
  await expect(page.locator('#details-right li')).toHaveText(['Roof Type', 'Square Feet']);

  await order.click();
  await page.getByLabel('Property Nickname').fill('');
  await page.getByLabel('Square Feet').fill('1200');
  // A colleague knows the roof.
  const roof = { address_id: id, address_details: [{ key: 'roof_type', value: 'tile' }] };
  await client.post('api/v1/customer/address-details', roof);
  await page.route('**/address-details', (route) => route.abort(), { times: 1 });
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await save.click();
  await expect(page.getByText('No connection.')).toBeVisible();
  await save.click();
  await expect(page).toHaveURL(`/overview?propertyId=${id}`);
  expect(await client.get(`${ADDRESSES}/${id}`)).toMatchObject({
    address_name: '',
    details: { square_feet: '1200', roof_type: 'tile' },
  });
});

test('properties are put in order, and go back when that cannot be saved', async ({ page, signUp }) => {
  const client = await signUp();
  const addresses = ['A', 'B', 'C'].map((name) => ({ ...home, address1: `${name} Street` }));
  await client.post(`${ADDRESSES}/create-many`, { addresses });
  const order = async () =>
    (await client.get(ADDRESSES)).map(({ address1 }: { address1: string }) => address1[0]).join('');
  await page.goto('/properties');
  await page.getByRole('switch', { name: 'Edit Order' }).click();
  await expect(page.getByRole('button', { name: 'Move Down' }).first()).toBeAttached();

  const first = await names(page).first().boundingBox();
  const last = await names(page).last().boundingBox();
  await page.mouse.move(first!.x + 5, first!.y + 5);
  await page.mouse.down();
  await page.mouse.move(last!.x + 5, last!.y + 10, { steps: 10 });
  await page.mouse.up();
  await expect(names(page)).toHaveText([/^B/, /^C/, /^A/]);
  await expect.poll(order).toBe('BCA');

  await page.getByRole('button', { name: 'Move Down' }).first().press('ArrowDown');
  await expect.poll(order).toBe('CBA');

  await page.route('**/set-addresses-display-order', (route) => route.abort());
  await page.getByRole('button', { name: 'Move Up' }).last().press('Enter');
  await expect(names(page)).toHaveText([/^C/, /^A/, /^B/]);
  await expect(page.getByText('The new order could not be saved.')).toBeVisible();
  await expect(names(page)).toHaveText([/^C/, /^B/, /^A/]);
});

test('one of 1,000 properties is found by typing', async ({ page, signUp }) => {
  const client = await signUp();
  const addresses = Array.from({ length: 1000 }, (_, index) => ({
    ...home,
    address1: `${index} Main Street`,
  }));
  await client.post(`${ADDRESSES}/create-many`, { addresses });
  await page.goto('/properties');
  await expect(names(page).first()).toHaveText('0 Main Street');
  expect(await names(page).count()).toBeLessThan(60);
  await page.getByRole('searchbox').pressSequentially('777 MAIN');
  await expect(names(page)).toHaveText(['777 Main Street']);
  await names(page).click();
  await expect(page).toHaveURL(/overview\?propertyId=\d+$/);
  await page.goBack();
  await expect(names(page)).toHaveText(['777 Main Street']);
});

import type { Page } from '@playwright/test';
import { failOnce, loseAnswer } from './support/failing-requests.ts';
import { expect, phone, test } from './support/test.ts';

const ADDRESSES = 'api/v1/customer/addresses';

const card = (page: Page, number: number) => page.locator('vesk-card', { hasText: `Property #${number}` });

const photo = async (page: Page) => ({
  name: 'gate.png',
  mimeType: 'image/png',
  buffer: await page.screenshot(),
});

async function chooseAddress(page: Page, number: number, typed: string, suggestion: string) {
  await card(page, number).getByRole('combobox', { name: 'Address' }).pressSequentially(typed);
  await page.getByRole('option', { name: suggestion }).click();
  await expect(card(page, number).getByLabel('Postal Code')).not.toHaveValue('');
}

test('the access notes of one property and a photo of another are saved, and nothing else changes', async ({
  page,
  signIn,
}) => {
  const client = await signIn();
  const read = (): Promise<Record<string, unknown>[]> => client.get(ADDRESSES);
  const before = await read();
  await page.goto('/onboarding/selectAccessNotes');
  const property = (index: number) =>
    page.getByRole('region', { name: String(before[index]!['address_name']), exact: true });
  await property(0).getByLabel('How do they access the property?').fill('Code 4711');

  const file = await photo(page);
  const dialog = page.waitForEvent('filechooser');
  await property(1).locator('vesk-card', { hasText: 'How to Get In' }).getByText('Add Photo').click();
  await (await dialog).setFiles(file);
  const captions = property(1).getByLabel('Add the photo caption');
  await expect(captions).toHaveCount(2);
  await captions.last().fill('The gate');

  await page.route('**/storage/**', (route) => route.abort());
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await save.click();
  await expect(page.getByText('No connection.')).toBeVisible();
  expect((await read())[0]).toMatchObject({ home_access: 'Code 4711' });
  await page.unroute('**/storage/**');
  await save.click();
  await expect(page.getByText('Access notes saved successfully')).toBeVisible();

  const after = await read();
  const photos = (index: number, list: typeof after) => list[index]!['photo_notes'] as object[];
  expect(photos(1, after)).toHaveLength(photos(1, before).length + 1);
  expect(photos(1, after).at(-1)).toMatchObject({ type: 'access', photo_note_caption: 'The gate' });
  const expected = structuredClone(before);
  expected[0]!['home_access'] = 'Code 4711';
  expected[1]!['photo_notes'] = photos(1, after);
  expect(after).toEqual(expected);
});

test('properties are added only once, whichever later step fails', async ({ page, signUp }) => {
  const client = await signUp();
  await client.put('api/v1/customer/settings', { profile: { phone: '+15125550100' } });
  await page.goto('/onboarding/selectAccessNotes');
  await chooseAddress(page, 1, '123 main st aus', '123 Main Street, Austin, TX, USA');
  await page.getByText('+ Add Another Property').click();
  const add = page.getByRole('button', { name: 'Add Properties' });
  await add.click();
  await expect(page.getByText('Property 2: We could not validate your address')).toBeVisible();
  expect(await client.get(ADDRESSES)).toEqual([]);

  await chooseAddress(page, 2, '5 high st', '5 High Street, New York, NY, USA');
  await loseAnswer(page, `${ADDRESSES}/create-many`);
  await failOnce(page, 'api/v1/customer/settings', 'PUT');
  await add.click();
  await expect(page.getByText('No connection.').first()).toBeVisible();
  await card(page, 2).getByLabel('Property Nickname').fill('The loft');
  await add.click();
  await expect(page.getByText('Out of order.').first()).toBeVisible();
  await add.click();

  await expect(page).toHaveURL('/onboarding/selectAccessNotes');
  await expect(page.getByRole('region', { name: 'The loft' })).toBeVisible();
  const created = await client.get(ADDRESSES);
  expect(created).toMatchObject([{ address1: '123 Main Street' }, { address_name: 'The loft' }]);
  expect((await client.get('api/v1/customer/settings')).profile).toMatchObject({
    account_type: 'rental',
    phone: '+15125550100',
  });
});

test('a calendar without a property leads to adding one, and then goes on', async ({ page, signUp }) => {
  await signUp();
  await page.goto('/onboarding/selectIntegration');
  await page.getByText('No', { exact: true }).click();
  await page.getByText('AirBnB', { exact: true }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  const link = page.getByLabel('iCal link');
  await link.fill('https://calendar.example/1.ics');
  await page.getByRole('button', { name: 'Add Properties' }).click();
  await chooseAddress(page, 1, '123 main st aus', '123 Main Street, Austin, TX, USA');
  await page.getByRole('button', { name: 'Add Property' }).click();
  await expect(page.getByText('Properties added successfully')).toBeVisible();
  await expect(link).toHaveValue('https://calendar.example/1.ics');
  await expect(page.getByRole('combobox', { name: 'Property' })).toContainText('123 Main Street');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a file of properties leads to the step that waited for one, and a look aside loses nothing', async ({
    page,
    signUp,
  }) => {
    await signUp();
    const lookInto = async (name: RegExp, step: string) => {
      await page.getByRole('button', { name }).click();
      await expect(page).toHaveURL(`/onboarding/${step}`);
    };
    await page.goto('/more');
    await page.goto('/onboarding/selectAccessNotes');
    await page.getByLabel('Property Nickname').fill('Home');
    await lookInto(/^Import CSV/, 'importCSV');
    await page.goBack();
    await expect(page.getByLabel('Property Nickname')).toHaveValue('Home');
    await lookInto(/^Import CSV/, 'importCSV');
    const dialog = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Select CSV' }).click();
    const rows = ['Address,Unit,City,Zip,Nickname,Country Code', '1 Elm Street,,Austin,78701,Elm,US'];
    const buffer = Buffer.from(rows.join('\n'));
    await (await dialog).setFiles({ name: 'homes.csv', mimeType: 'text/csv', buffer });
    await page.getByRole('button', { name: 'Add Properties' }).click();

    await expect(page.getByText('Properties added successfully')).toBeVisible();
    await expect(page.getByRole('region', { name: 'Elm' })).toBeVisible();
    const access = page.getByLabel('How do they access the property?');
    await access.fill('Code 4711');
    const photoDialog = page.waitForEvent('filechooser');
    await page.getByText('Add Photo').first().click();
    await (await photoDialog).setFiles(await photo(page));
    const caption = page.getByLabel('Add the photo caption');
    await caption.fill('The gate');
    await lookInto(/^Upload Access Notes/, 'createConciergeAction');
    await page.goBack();
    await expect(access).toHaveValue('Code 4711');
    await expect(caption).toHaveValue('The gate');
    await lookInto(/^Upload Access Notes/, 'createConciergeAction');
    await page.getByRole('button', { name: 'Save Access Notes' }).click();
    await expect(page.getByText('Action added')).toBeVisible();
    await expect(access).toHaveValue('Code 4711');
    await expect(caption).toHaveValue('The gate');
    await page.goBack();
    await page.getByRole('button', { name: 'Discard' }).click();
    await expect(page).toHaveURL('/getting-started');
  });
});

import type { Page } from '@playwright/test';
import { reservations } from '../backend/records/reservation.ts';
import { openWith } from './support/open-with.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });
const cell = (page: Page, name: string) => page.getByText(name, { exact: true }).last();

async function choose(page: Page, name: string, option: string) {
  await page.getByRole('combobox', { name }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await expect(page.getByRole('listbox')).toHaveCount(0);
}

test('a field is defined from More, found, renamed and deleted', async ({ page, signIn }) => {
  const account = await signIn();
  const names = async () =>
    (await account.get(`${api}/custom-fields?model_type=IssueReport`)).map(
      (field: { field_name: string }) => field.field_name,
    );
  await page.goto('/more');
  await cell(page, 'Custom Fields').click();
  await choose(page, 'Model Type', 'Job');
  await expect(page.getByText('2 custom field(s)')).toBeVisible();
  await page.getByRole('textbox', { name: 'Search', exact: true }).last().fill('nothing');
  await expect(page.getByText('No Custom Fields')).toBeVisible();
  await press(page, 'Add Custom Field');

  await expect(field(page, 'Field Name')).toBeVisible();
  await press(page, 'Add Custom Field');
  await expect(page.getByText('Please enter a name.')).toBeVisible();
  await field(page, 'Field Name').fill('<b>Cost</b> code');
  await choose(page, 'Field Type', 'Number');
  await choose(page, 'Visibility', 'Private (Visible to only you)');
  await choose(page, 'Model Type', 'Task');
  await press(page, 'Add Custom Field');
  await expect(page.getByText('Custom field added successfully')).toBeVisible();
  await expect(field(page, 'Field Name')).toHaveCount(0);

  await page.goto('/more/custom-fields');
  await cell(page, '<b>Cost</b> code').click();
  await field(page, 'Field Name').fill('Budget');
  await press(page, 'Save');
  await expect(field(page, 'Fallback Value')).toHaveCount(0);
  await cell(page, 'Budget').click();
  await press(page, 'Delete Custom Field');
  await expect(page.getByText('Are you sure you want to delete "Budget"?')).toBeVisible();
  await press(page, 'Delete');
  await expect(page.getByText('Budget', { exact: true })).toHaveCount(0);
  expect(await names()).not.toContain('Budget');
});

test.describe('on a phone', () => {
  test.use(phone);

  test("a reservation's value is set, and written only when it was changed", async ({
    page,
    signIn,
    backEnd,
  }) => {
    const account = await signIn();
    const [id] = backEnd.store.ids(reservations, account.accountId);
    const stay = `${api}/guest-reservations/${id}`;
    const { field_key: key } = await account.post(`${api}/custom-fields`, {
      ...{ field_name: 'Cribs', field_type: 'integer', default_value: '1' },
      ...{ is_visible_to_homekeeper: true, model_type: 'GuestReservation' },
    });
    const stored = async () => (await account.get(`${stay}/details`)).custom_fields[key];
    await openWith(page, 'reservation', { reservationId: id });
    await expect(page.getByText('Cribs: 1')).toBeVisible();
    await press(page, 'Edit');
    await cell(page, 'Cribs').click();
    await expect(field(page, 'Value')).toHaveValue('1');
    await field(page, 'Value').fill('2');
    await press(page, 'Save');
    await expect(page.getByText('1 custom field(s)')).toBeVisible();
    expect(await stored()).toBe(2);

    await cell(page, 'Cribs').click();
    await expect(field(page, 'Value')).toHaveValue('2');
    await account.put(stay, { custom_fields: { [key]: 3 } });
    await press(page, 'Save');
    await expect(page.getByText('1 custom field(s)')).toBeVisible();
    expect(await stored()).toBe(3);

    // Emptied, the field falls back to its default.
    await cell(page, 'Cribs').click();
    await field(page, 'Value').fill('');
    await press(page, 'Save');
    await expect(page.getByText('1 custom field(s)')).toBeVisible();
    expect(await stored()).toBe(1);

    await cell(page, 'Cribs').click();
    await field(page, 'Value').fill('4');
    await choose(page, 'Model Type', 'Property');
    await press(page, 'Save');
    await expect(page.getByText('No Custom Fields')).toBeVisible();
    expect(Number(await stored())).toBe(4);
  });

  async function newRefrigerator(account: Account) {
    const [{ id: addressId }] = await account.get(`${api}/addresses`);
    const [{ id: category_id }] = await account.get(`${api}/genome/categories?filters[name]=Refrigerator`);
    const { id } = await account.post(`${api}/room-objects/create-many`, {
      address_id: addressId,
      category_id,
    });
    const wish = `address_id=${addressId}&upcoming_days=730&filters[room_object_ids]=${id}`;
    return { addressId, due: () => account.get(`${api}/room-object-maintenance-instances/to-do?${wish}`) };
  }

  test('a maintenance is marked complete', async ({ page, signIn }) => {
    const { addressId, due } = await newRefrigerator(await signIn());
    const [maintenance] = await due();
    await openWith(page, 'item-maintenance', { maintenance, addressId });
    for (const text of ['Never completed before', '6 month(s)', 'STEP 2', 'Brush the coils']) {
      await expect(page.getByText(text)).toBeVisible();
    }
    await press(page, 'Mark Complete');
    await expect(page).not.toHaveURL(/item-maintenance/);
    expect(await due()).toContainEqual(expect.objectContaining({ last_maintenance_at: expect.any(String) }));
  });

  test('the maintenances of a new item are answered one by one', async ({ page, signIn }) => {
    const { addressId, due } = await newRefrigerator(await signIn());
    await openWith(page, 'item-maintenances', { maintenances: await due(), addressId });
    await expect(page.getByText('Refrigerator Added')).toBeVisible();
    await press(page, '2-5 Years');
    await expect(page.getByText('Check the door seals')).toHaveCount(0);
    await press(page, 'Within a month');
    await expect(page).toHaveURL(new RegExp(`overview\\?propertyId=${addressId}`));
    expect(await due()).not.toContainEqual(expect.objectContaining({ last_maintenance_at: null }));
  });
});

import type { Page } from '@playwright/test';
import { saveCard } from '../backend/money/methods.ts';
import { autoSchedules, saveAutoSchedule } from '../backend/records/auto-schedule.ts';
import { cardToken } from '../backend/samples/cards.ts';
import { failOnce } from './support/failing-requests.ts';
import { chooseGoals } from './support/new-account.ts';
import { openWith } from './support/open-with.ts';
import { press, typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const HOUSE = { address1: '1 Elm Street', city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };

async function doneSteps(account: Account): Promise<string[]> {
  const goals = await account.get(`${API}/user-goals`);
  return goals
    .flatMap((goal: { user_goal_steps: object[] }) => goal.user_goal_steps)
    .filter((step: { state: string }) => step.state === 'done')
    .map((step: { title: string }) => step.title);
}

async function attach(page: Page, name: string): Promise<void> {
  // A card takes no second press within half a second.
  await expect(async () => {
    const [dialog] = await Promise.all([
      page.waitForEvent('filechooser', { timeout: 1000 }),
      page.getByRole('button', { name: /^Upload Your Checklist/ }).click(),
    ]);
    await dialog.setFiles({ name, mimeType: 'text/csv', buffer: Buffer.from(name) });
  }).toPass();
  await expect(page.getByRole('group', { name: name.replaceAll(' ', '') })).toBeVisible();
}

for (const [width, device] of Object.entries({ wide: {}, narrow: phone })) {
  test.describe(width, () => {
    test.use(device);

    test('auto-schedule is switched on, and its step marked as done, only once there is a card', async ({
      page,
      signUp,
      backEnd: { store },
    }) => {
      const account = await signUp();
      await chooseGoals(account);
      const homes = [
        await account.post(`${API}/addresses`, HOUSE),
        await account.post(`${API}/addresses`, HOUSE),
      ];
      await page.goto('/onboarding/enableAutomaticBooking');
      await press(page, 'Save Settings');
      await typeCard(page, '4242424242424242');
      expect(store.list(autoSchedules, account.accountId)).toEqual([]);
      expect(await doneSteps(account)).toEqual([]);

      await press(page, 'Enable Autopilot');
      await expect(page.getByText('Card saved and automatic booking settings saved')).toBeVisible();
      expect(store.list(autoSchedules, account.accountId)).toMatchObject(
        homes.map(({ id }) => ({ address_id: id, automatic_booking_enabled: true })),
      );
      await expect.poll(() => doneSteps(account)).toEqual(['Automatic scheduling settings']);
    });

    test('a rental system is found, connected, and finishes the step', async ({ page, signUp }) => {
      const account = await signUp();
      await chooseGoals(account);
      await page.goto('/onboarding/selectIntegration');
      await press(page, 'Next');
      await expect(page.getByText('Please select an option.')).toBeVisible();
      await page.getByRole('radio', { name: 'Yes' }).check();
      await press(page, 'Next');
      await expect(page.getByRole('button', { name: /OwnerRez/ })).toBeVisible();
      await expect(page.getByRole('button', { name: /Airbnb/ })).toHaveCount(0);
      await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('hostaw');
      await expect(page.getByRole('button', { name: /OwnerRez/ })).toHaveCount(0);
      await page.getByRole('button', { name: /Hostaway/ }).click();
      await page.getByLabel('Account ID').fill('7');
      await page.getByLabel('API key').fill('key');
      await press(page, 'Add Integration');
      await expect(page.getByRole('heading', { name: 'Hostaway Integration Syncing' })).toBeVisible();
      await expect.poll(() => doneSteps(account)).toEqual(['Integrate']);
      await press(page, 'Ok');
      // A host enters their own pros before anybody is asked to clean.
      await expect(page.getByRole('button', { name: /^Automate Scheduling/ })).toBeVisible();
    });
  });
}

test.describe('on a phone', () => {
  test.use(phone);

  test('with a card, a refused auto-schedule leaves the step open, and the next press ends in success', async ({
    page,
    signUp,
    backEnd: { store },
  }) => {
    const account = await signUp();
    saveCard(store, account.accountId, cardToken());
    await chooseGoals(account);
    const { id: address_id } = await account.post(`${API}/addresses`, HOUSE);
    await account.post(`${API}/addresses`, HOUSE);
    const service_keys = ['regular_cleaning.two_and_a_half_hours', 'laundry.one_hour'];
    saveAutoSchedule(store, account.accountId, { address_id, automatic_booking_enabled: true, service_keys });
    await page.goto('/onboarding/enableAutomaticBooking');
    await failOnce(page, 'automatic-booking-settings/create-many', 'POST');
    await press(page, 'Save Settings');
    await expect(page.getByText('Out of order.')).toBeVisible();
    expect(await doneSteps(account)).toEqual([]);
    await press(page, 'Save Settings');
    await expect(page.getByRole('heading', { name: 'Auto-Schedule Enabled' })).toBeVisible();
    await expect.poll(() => doneSteps(account)).toEqual(['Automatic scheduling settings']);
    // What runs at one property is there for the other.
    expect(store.list(autoSchedules, account.accountId)).toMatchObject([{ service_keys }, { service_keys }]);
    await press(page, 'Ok');
    await expect(page).toHaveURL(/getting-started/);
  });

  test('a listing site opens its form, or all integrations where the catalogue lacks it', async ({
    page,
    signUp,
  }) => {
    await signUp();
    await page.route('**/guest-reservation-source-types*', async (route) => {
      const response = await route.fetch();
      const types: { name: string }[] = await response.json();
      await route.fulfill({ response, json: types.filter(({ name }) => name !== 'Vrbo') });
    });
    await page.goto('/onboarding/selectIntegration');
    await page.getByRole('radio', { name: 'No', exact: true }).check();
    await press(page, 'Next');
    await expect(page.getByText('Please select the primary way you rent properties.')).toBeVisible();
    await page.getByRole('radio', { name: 'AirBnB' }).check();
    await press(page, 'Next');
    await expect(page.locator('app-catalogue-entry').getByText('Airbnb', { exact: true })).toBeVisible();
    await page.goBack();
    await page.getByRole('radio', { name: 'VRBO' }).check();
    await press(page, 'Next');
    await expect(page.getByText('Vrbo is not among the integrations.')).toBeVisible();
    await expect(page).toHaveURL(/integrations\/all/);
  });
});

test('files and a note become one task, though the step is marked at the second try only', async ({
  page,
  signUp,
}) => {
  const account = await signUp();
  await chooseGoals(account);
  await openWith(page, 'onboarding/createConciergeAction', { flow: 'toDos' });
  await attach(page, 'old list.csv');
  await attach(page, 'new list.csv');
  await page.getByRole('group', { name: 'oldlist.csv' }).getByRole('button', { name: 'remove' }).click();
  await page.getByLabel('Notes for Concierge (optional)').fill('Kitchen first');
  await failOnce(page, 'mark-as-done', 'POST');
  await press(page, 'Save Checklist');
  await expect(page.getByText('Out of order.')).toBeVisible();
  await press(page, 'Save Checklist');
  await expect(page.getByText('Action added')).toBeVisible();

  const items = await account.get(`${API}/concierge-items`);
  expect(items).toHaveLength(1);
  expect(items[0]).toMatchObject({
    type: 'support.concierge_task',
    metadata: { request_data: { subject: 'Please add my checklists', body: 'Kitchen first' } },
    attachments: [{ file_url: expect.stringMatching(/newlist\.csv$/) }],
  });
  expect(await doneSteps(account)).toEqual(['Create checklists']);
});

test('a popular rule fills the empty field, and a refused one is sent alone at the next press', async ({
  page,
  signUp,
}) => {
  const account = await signUp();
  const rules = page.getByRole('textbox', { name: 'Rule', exact: true });
  const add = (text: string) =>
    page.getByRole('group', { name: text }).getByRole('button', { name: 'Add', exact: true }).click();
  await page.goto('/onboarding/createConciergeRules');
  await press(page, 'Save Rule');
  await expect(page.getByText('Please fill out all fields')).toBeVisible();
  await add('Before and after photos');
  await expect(rules).toHaveValue(/^Before and after photos/);
  await add('For short-term rental');
  await expect(rules).toHaveCount(2);
  await failOnce(page, 'concierge-rules', 'POST', 'For short-term');
  await press(page, 'Save Rules');
  await expect(page.getByText('Out of order.')).toBeVisible();
  await expect(rules).toHaveValue(/^For short-term/);
  await press(page, 'Save Rule');
  await expect(page.getByText('Rules saved succesfully')).toBeVisible();
  expect(await account.get(`${API}/concierge-rules`)).toHaveLength(2);
});

test('the page that follows a form in the modal opens below it', async ({ page, signIn }) => {
  const account = await signIn('new.host@example.com');
  await account.post(`${API}/addresses`, HOUSE);
  await page.goto('/component-showcase');
  const example = page.locator('app-example', { hasText: 'A Flow in a Modal' });
  await example.getByRole('combobox').click();
  await page.getByRole('option', { name: 'enableAutomaticBooking', exact: true }).click();
  await example.getByRole('button', { name: 'Open Flow' }).click();
  const modal = page.getByRole('dialog', { name: 'Getting Started: Auto-Schedule' });
  await modal.getByRole('button', { name: 'Set Up Auto-Schedule' }).click();
  await modal.getByRole('button', { name: 'Save Settings' }).click();
  await expect(page.getByRole('heading', { name: 'Auto-Schedule Enabled' })).toBeVisible();
  await expect(modal).toBeHidden();
});

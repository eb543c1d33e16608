import type { Page } from '@playwright/test';
import { saveCard } from '../backend/money/methods.ts';
import { cardToken } from '../backend/samples/cards.ts';
import { failOnce, loseAnswer } from './support/failing-requests.ts';
import { openStep } from './support/getting-started.ts';
import { addProperties, chooseGoals } from './support/new-account.ts';
import { enterPro } from './support/new-pros.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const CREATE = `${API}/homekeepers/create-many`;
const POOL = 12;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function addPros(account: Account, names: string[]) {
  const address_ids = await addProperties(account, 'Home');
  const homekeepers = names.map((name) => ({
    name,
    email: `${name.replace(' ', '.')}@example.com`,
    phone: '+15125550123',
    add_to_address_homekeeper_list: { address_ids, service_type_ids: [POOL] },
  }));
  await account.post(CREATE, { homekeepers });
}

async function stepStates(account: Account, ...titles: string[]): Promise<string[]> {
  const goals: { user_goal_steps: { title: string; state: string }[] }[] = await account.get(
    `${API}/user-goals?includes=user_goal_steps`,
  );
  const steps = goals.flatMap((goal) => goal.user_goal_steps);
  return titles.map((title) => steps.find((step) => step.title === title)!.state);
}

async function finishSteps(account: Account, ...titles: string[]) {
  const goals: { user_goal_steps: { id: number; title: string }[] }[] = await account.get(
    `${API}/user-goals`,
  );
  for (const { id, title } of goals.flatMap((goal) => goal.user_goal_steps)) {
    if (titles.includes(title)) await account.post(`${API}/user-goal-steps/${id}/mark-as-done`, {});
  }
}

const prosOf = (account: Account) => account.get(`${API}/homekeepers?includes=address_homekeeper_priorities`);
for (const [width, device] of [
  ['a wide window', {}],
  ['a phone', phone],
] as const) {
  test.describe(`on ${width}`, () => {
    test.use(device);

    test('two numbers are bought once each, although one request fails', async ({
      page,
      signUp,
      backEnd,
    }) => {
      const account = await signUp();
      await chooseGoals(account);
      saveCard(backEnd.store, account.accountId, cardToken());
      await page.goto('/onboarding/enableGuestSmartNumber');
      const [pros, guests] = ['Pro', 'Guest'].map((kind) =>
        page.getByRole('switch', { name: `${kind} Smart Number` }),
      );
      await pros!.check();
      await guests!.check();
      await failOnce(page, `${API}/shared-inbox/create-proxy-number`, 'POST', 'guest');
      await button(page, 'Save').click();
      await expect(page.getByText('Out of order.')).toBeVisible();
      await expect(pros!).toBeDisabled();
      await expect(pros!).toBeChecked();
      await button(page, 'Save').click();
      await expect(page.getByText('Settings saved successfully')).toBeVisible();
      expect(await stepStates(account, 'Add smart number (recommended)')).toEqual(['done']);

      await page.goto('/onboarding/messageAutomation');
      await expect(page.getByRole('switch', { name: 'Smart Number' })).toBeDisabled();
      await page.getByRole('radio', { name: /^High/ }).check();
      await button(page, 'Save Settings').click();
      await expect(page.getByText('Settings saved succesfully')).toBeVisible();
      expect(await account.get(`${API}/shared-inbox/list-proxy-numbers`)).toHaveLength(2);
      expect(await account.get(`${API}/charges`)).toMatchObject([{ amount: 3000 }, { amount: 3000 }]);

      await page.goto('/onboarding/messageAutomation');
      await expect(page.getByRole('radio', { name: /^High/ })).toBeChecked();
    });

    test('a later visit only notifies the pro whom the first did not reach', async ({
      page,
      signUp,
      backEnd,
    }) => {
      const account = await signUp();
      await chooseGoals(account);
      await addPros(account, ['Ann Lee', 'Bo Park', 'Cy Young']);
      await finishSteps(account, 'Add pros');
      saveCard(backEnd.store, account.accountId, cardToken());
      await page.goto('/onboarding/notifyProsOfChange');
      await expect(page.getByText('Please complete the following step to notify')).toBeVisible();
      await button(page, 'Add Smart Number').click();
      await page.getByRole('switch', { name: 'Pro Smart Number' }).check();
      await button(page, 'Save').click();

      const text = page.getByRole('textbox', { name: 'Message to send' });
      await expect(text).toHaveValue(/^Hi, it's Ada Moss from Ada Moss\.\n/);
      const message = await text.inputValue();
      const bo = (await prosOf(account)).find(({ name }: { name: string }) => name === 'Bo Park');
      await failOnce(page, `${API}/shared-inbox/send-message`, 'POST', `"to_homekeeper_id":${bo.id}`);
      await button(page, 'Send SMS to Pros').click();
      await expect(page.getByText('Message sent to 2 pros. Failed for 1 pros.')).toBeVisible();
      await expect(page.getByText('❌ Failed: Out of order.')).toBeVisible();

      await page.goto('/more');
      await page.goto('/getting-started');
      await openStep(page, 'Notify Pros of Change', 'Notify pros of change');
      await expect(page.getByText('✅ Sent')).toHaveCount(2);
      await button(page, 'Send SMS to Pros').dblclick();
      await expect(page.getByText('Onboarding step completed!')).toBeVisible();
      await expect(page).toHaveURL('/getting-started');
      const conversations: { chat_rooms: { key: string }[] }[] = await account.get(
        `${API}/shared-inbox/latest-messages`,
      );
      const texts = await Promise.all(
        conversations
          .flatMap(({ chat_rooms }) => chat_rooms)
          .map(async ({ key }) => {
            const sent: { content: { text: string } }[] = await account.get(
              `${API}/shared-inbox/messages?filters[chat_room_key]=${key}`,
            );
            return sent.map(({ content }) => content.text);
          }),
      );
      expect(texts).toEqual([[message], [message], [message]]);
    });
  });
}

test('pros whose first answer was lost are not added again, even after a reload', async ({
  page,
  signUp,
}) => {
  const account = await signUp();
  await addProperties(account, 'Home');
  await page.goto('/onboarding/addPros');
  await enterPro(page, 1, 'Dana Reyes', { phone: '5125550123' });
  await loseAnswer(page, CREATE);
  await page.route('**/homekeepers?*', (route) => route.abort());
  await button(page, 'Add Pros').click();
  await expect(page.getByText('No connection.')).toBeVisible();

  await page.unroute('**/homekeepers?*');
  await page.reload();
  await expect(page.getByLabel('Pro Name')).toBeDisabled();
  await button(page, 'Add Pros').click();
  await expect(page.getByText('Pros added successfully')).toBeVisible();
  expect(await prosOf(account)).toHaveLength(1);
});

test('finding new pros and the answers about bills are kept', async ({ page, signUp }) => {
  const account = await signUp();
  const properties = await addProperties(account, 'Home', 'Cabin');
  await page.goto('/onboarding/selectFindNewPros');
  // What the lists say, before anything is chosen here.
  await expect(page.getByRole('switch', { name: 'Find New Pros' })).toBeChecked();
  await page.getByRole('switch', { name: 'Find New Pros' }).uncheck();
  const saving = page.waitForRequest('**/set-dynamic-sa');
  await button(page, 'Save Settings').click();
  const { settings } = (await saving).postDataJSON();
  expect(settings).toContainEqual({ address_ids: properties, enabled: false, service_type_id: POOL });
  await expect(page.getByText('Find new pros settings saved succesfully')).toBeVisible();
  await page.goto('/onboarding/selectFindNewPros');
  await expect(page.getByRole('switch', { name: 'Find New Pros' })).not.toBeChecked();

  await page.goto('/onboarding/bills');
  await page.getByRole('radio', { name: 'Yes' }).check();
  await button(page, 'Save Bill Settings').click();
  await expect(page.getByText('Please fill in all fields')).toBeVisible();
  await page.getByRole('radio', { name: 'No' }).last().check();
  await button(page, 'Save Bill Settings').click();
  await expect(page.getByText('Bill settings saved succesfully')).toBeVisible();
  await page.goto('/onboarding/bills');
  await expect(page.getByRole('radio', { name: 'Yes' }).first()).toBeChecked();
  await expect(page.getByRole('radio', { name: 'No' }).last()).toBeChecked();
});

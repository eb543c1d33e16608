import type { Page } from '@playwright/test';
import { refuse } from './support/checklists.ts';
import { openWith } from './support/open-with.ts';
import { press, typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const settingsOf = async (account: Account, agent: string) =>
  (await account.get('api/v1/customer/ai-agents')).find(({ key }: { key: string }) => key === agent)
    .user_settings;
const instructions = (page: Page) => page.getByRole('textbox', { name: 'Instructions', exact: true });
const choice = (page: Page, name: string) => page.getByRole('combobox', { name, exact: true });
const openAgent = (page: Page, name: string) =>
  page.getByRole('main').getByText(name, { exact: true }).click();

async function say(page: Page, text: string): Promise<void> {
  await page.getByLabel('Send Message').fill(text);
  await page.keyboard.press('Enter');
}

test('the wizard configures an agent, and switching it on leads to the card first', async ({
  page,
  signUp,
}) => {
  const account = await signUp();
  await page.goto('/more');
  await openAgent(page, 'Messages Agent');
  await expect(page.getByText('How do you currently handle messages from pros or clients?')).toBeVisible();
  await expect(page.getByLabel('Send Message')).toBeFocused();
  await expect(page.getByRole('switch')).toBeHidden();

  await page.getByLabel('Send Message').fill('I read them');
  await expect(page.getByRole('button', { name: 'Send', exact: true })).toBeEnabled();
  await press(page, 'Close');
  await press(page, 'Keep Editing');

  await say(page, 'I read them <b>hourly</b>.');
  await expect(page.getByText('2. What should it never do without asking you?')).toBeVisible();
  // Typed, and not sent.
  await page.getByLabel('Send Message').fill('Never promise a discount.');
  await page.route(
    /autosuggest$/,
    (route) => route.fulfill({ json: { result: { enabledTriggers: 'all' } } }),
    {
      times: 1,
    },
  );
  await press(page, 'Generate Initial Configuration');
  await expect(page.getByText('Failed to generate recommendations. Please try again.')).toBeVisible();
  await expect(page.getByText('Creating your recommended configuration')).toBeHidden();
  await press(page, 'Generate Initial Configuration');
  await expect(page.getByText('• Every hour')).toBeVisible();

  await refuse(page, /set-user-settings$/);
  await press(page, 'Apply Configuration');
  await expect(page.getByText('Not now')).toBeVisible();
  await expect(page.getByText('Agent configured successfully!')).toBeHidden();
  await press(page, 'Apply Configuration');
  await expect(page.getByText('Agent configured successfully!')).toBeVisible();
  const said = 'I read them <b>hourly</b>.\nNever promise a discount.';
  await expect(instructions(page)).toHaveValue(said);
  const configured = {
    global: { instructions: said, block_actions: ['reply_to_pros', 'reschedule_booking', 'cancel_booking'] },
    triggers: {
      'scheduled.every_hour': {
        enabled: true,
        input_values: { timezone: 'US/Eastern', trigger_on_weekends: 'yes' },
      },
      'custom.job.start_within': { enabled: false, input_values: { start_within_value: 24 } },
    },
  };

  await page.getByRole('switch', { name: 'Messages Agent' }).click();
  await typeCard(page, '4242424242424242');
  expect(await settingsOf(account, 'messages_agent')).toMatchObject({ ...configured, enabled: false });
  await press(page, 'Enable Autopilot');
  await expect(page.getByText('Card saved and agent enabled')).toBeVisible();
  expect(await settingsOf(account, 'messages_agent')).toMatchObject({ ...configured, enabled: true });
});

test('changes save themselves, even an instruction typed just before closing', async ({ page, signIn }) => {
  const account = await signIn();
  await page.goto('/more');
  await openAgent(page, 'Bill Agent');
  await expect(page.getByText('No activity yet.')).toBeVisible();
  await page.getByRole('switch', { name: 'Bill Agent' }).click();
  await press(page, 'Instructions');
  await page.getByRole('checkbox', { name: 'Every month' }).check();
  await expect(choice(page, 'Time')).toHaveText('9:00 AM');
  await choice(page, 'Day of month').click();
  await page.getByRole('option', { name: '22nd' }).click();
  await press(page, 'All Triggers');
  await press(page, 'Every month');
  await expect(instructions(page)).toHaveValue('');
  await instructions(page).fill('Sum them up.');
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();

  await openAgent(page, 'Bill Agent');
  await expect(page.getByRole('switch', { name: 'Bill Agent' })).toBeChecked();
  await expect
    .poll(() => settingsOf(account, 'bills_agent'))
    .toMatchObject({
      enabled: true,
      global: { instructions: 'Tell me about every bill above $200.', block_actions: ['pay_bill'] },
      triggers: {
        'scheduled.every_week': { enabled: null, instructions: '' },
        'scheduled.every_month': {
          enabled: true,
          instructions: 'Sum them up.',
          input_values: { date_of_the_month: 22 },
        },
      },
    });
});

test.describe('on a phone', () => {
  test.use(phone);

  test('unreadable settings show no form, and a failed activity list leaves the rest alone', async ({
    page,
    signIn,
  }) => {
    await signIn();
    const unavailable = { status: 422, json: { message: 'Not now' } };
    await page.route(/ai-agents(\/.*)?$/, (route) => route.fulfill(unavailable));
    await openWith(page, 'agent', { flow: 'schedule_agent', pageName: 'Schedule Agent' });
    await expect(page.getByText('Not now')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Instructions' })).toBeHidden();

    await page.unrouteAll({ behavior: 'wait' });
    await press(page, 'Try Again');
    await press(page, 'Instructions');
    await expect(choice(page, 'Time')).toHaveText('7:30 AM');
    await expect(page.getByRole('switch', { name: 'Schedule Agent' })).toBeChecked();
    await press(page, 'Activity');
    await press(page, 'Try Again');
    await expect(page.getByText('Looked at the coming week: every job has its pro.')).toBeVisible();
  });

  test('without questions the wizard goes straight on, and a failure leads back to the start', async ({
    page,
    signIn,
  }) => {
    await signIn();
    await openWith(page, 'agent', { flow: 'maintenance_agent', pageName: 'Triage Agent' });
    const results = [{ questions: [] }, undefined, { questions: [] }];
    await page.route(/autosuggest$/, (route) =>
      results.length ? route.fulfill({ json: { result: results.shift() } }) : route.fallback(),
    );
    await say(page, 'I call Rosa.');
    await expect(page.getByText('Failed to process your response. Please try again.')).toBeVisible();
    await expect(page.getByLabel('Send Message')).toHaveValue('I call Rosa.');
    await say(page, 'I call Rosa or Jamal.');
    await expect(page.getByText('• None')).toBeVisible();
    await expect(page.locator('.message.own')).toHaveText(['I call Rosa or Jamal.']);
  });

  test('the page of an agent leads on to "More" if it is opened without an agent', async ({
    page,
    signIn,
  }) => {
    await signIn();
    await page.goto('/agent');
    await expect(page).toHaveURL(/\/more$/);
  });
});

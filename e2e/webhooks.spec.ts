import type { Page } from '@playwright/test';
import { Client } from '../backend/tests/client.ts';
import { expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const text = (page: Page, words: string) => page.getByText(words, { exact: true });
const box = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });
const answer = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true });

for (const [size, device] of Object.entries({ wide: {}, phone })) {
  test.describe(size, () => {
    test.use(device);

    test('a webhook is added, tested, edited and deleted', async ({ page, signUp }) => {
      const account = await signUp();
      await page.goto('/webhooks');
      await button(page, 'Add Endpoint').click();
      const submit = page.locator('form').getByRole('button', { name: 'Add Endpoint' });
      await submit.click();
      await expect(text(page, 'Please input a URL.')).toBeVisible();
      await expect(text(page, 'Please select events to listen to.')).toBeVisible();
      await page.getByLabel('Endpoint URL').fill('/local/hooks/mine');
      await box(page, 'Job Scheduled').check();
      await submit.click();
      const channel = page.getByRole('radio', { name: 'Standard Webhook' });
      await expect(channel).toBeFocused();
      await channel.check();
      await submit.click();
      await expect(text(page, 'The request to your endpoint was successfull!')).toBeVisible();
      expect(await account.get('local/hooks/mine')).toHaveLength(1);
      expect(await page.evaluate(() => JSON.stringify(history.state))).not.toContain('hooks/mine');

      await button(page, 'Ok').click();
      await button(page, 'Edit Webhook').click();
      await expect(box(page, 'Job Scheduled')).toBeChecked();
      await box(page, 'Job Completed').check();
      await page.getByLabel('Endpoint URL').fill('https://example.com/hook');
      await button(page, 'Save Changes').click();
      await page.getByRole('button', { name: /example.com.*Job Scheduled, Job Completed/ }).click();
      await button(page, 'Test Webhook').click();
      await expect(text(page, 'Error:')).toBeVisible();
      await button(page, 'Ok').click();
      await expect(page.getByRole('button', { name: /Failed/ })).toBeVisible();

      await page.route('**/webhooks/*', (route) => route.abort(), { times: 1 });
      await button(page, 'Delete Webhook').click();
      await answer(page, 'Delete Webhook').click();
      await expect(page.getByRole('alertdialog')).toContainText('No connection');
      await answer(page, 'Delete Webhook').click();
      await expect(text(page, 'No Active Webhooks')).toBeVisible();
      await expect(page).toHaveURL(/\/webhooks$/);
    });
  });
}

test('a group gets a Slack channel, which goes with its last event', async ({ page, signIn }) => {
  const account = await signIn();
  const added = async () =>
    (await account.get(`${api}/webhooks`)).find(
      (webhook: { webhook_url: string }) => webhook.webhook_url === '/local/hooks/crew',
    );
  await page.goto('/account-notifications');
  await button(page, 'Add Notifications').click();
  await page.getByRole('combobox', { name: 'What group do you want to notify?' }).click();
  await page.getByRole('option', { name: 'Austin', exact: true }).click();
  await page.getByRole('radio', { name: 'Slack' }).check();
  await page.getByLabel('Endpoint URL').fill('/local/hooks/crew');
  for (const event of ['Job Started', 'Task Updated']) await box(page, event).check();
  await button(page, 'Add Account Notification').click();
  await button(page, 'Ok').click();
  expect(await added()).toMatchObject({ channel: 'slack', customer_account_team: { name: 'Austin' } });

  for (const event of ['Job Started', 'Task Updated']) {
    const remove = button(page, `Remove ${event} from Slack: /local/hooks/crew`);
    await remove.click();
    await answer(page, 'Remove').click();
    await expect(page.getByRole('alertdialog')).toBeHidden();
    await expect(remove).toBeHidden();
  }
  expect(await added()).toBeUndefined();
});

test('a new key works from outside and is in the logs; deleted, it is refused', async ({
  page,
  signUp,
  backEnd,
}) => {
  await signUp();
  await page.goto('/more/developers');
  await button(page, 'Enable Developer Features').first().click();
  await expect(text(page, 'Developer Features Enabled')).toBeVisible();
  await page.goto('/more/developers');
  await button(page, 'API Keys').click();
  await button(page, 'Create New API Key').click();
  await expect(page.getByRole('code')).toHaveText(/^•+$/);
  await button(page, 'Show').click();
  await expect(page.getByRole('code')).toHaveText(/^\w+$/);
  const program = new Client(backEnd, await page.getByRole('code').innerText());
  await program.get(`${api}/addresses`);

  await button(page, 'Delete Key').click();
  await expect(box(page, 'Yes I want to delete this key.')).toBeVisible();
  await button(page, 'Delete Key').click();
  await expect(text(page, 'Please confirm that you want to delete the key.')).toBeVisible();
  await box(page, 'Yes I want to delete this key.').check();
  await button(page, 'Delete Key').click();
  await button(page, 'Create New API Key').click();
  expect((await program.send('GET', `${api}/addresses`)).status).toBe(401);
  await button(page, 'Delete Key').click();
  await expect(box(page, 'Yes I want to delete this key.')).not.toBeChecked();

  await page.goto('/logs');
  await page.getByRole('button', { name: '200 GET /api/v1/customer/addresses' }).click();
  await expect(text(page, 'Request GET body')).toBeVisible();
});

test('pages that are opened without their subject lead to their list', async ({ page, signUp }) => {
  await signUp();
  for (const [path, list] of [
    ['webhook-attempt', 'webhooks'],
    ['edit-webhook', 'webhooks'],
    ['log-details', 'logs'],
  ]) {
    await page.goto(`/${path}`);
    await expect(page).toHaveURL(`/${list}`);
  }
});

import type { Page } from '@playwright/test';
import { notify } from '../backend/records/notification.ts';
import { expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const rows = (page: Page) => page.getByRole('list', { name: 'Notifications' }).getByRole('button');
const search = (page: Page) => page.locator('app-notification-center-page').getByRole('searchbox');

async function choose(page: Page, field: string, option: string): Promise<void> {
  const list = page.getByRole('combobox', { name: field }).last();
  await list.click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await expect(page.getByRole('option')).toHaveCount(0);
  await expect(list).toContainText(option);
}

for (const [size, device] of Object.entries({ wide: {}, phone })) {
  test.describe(size, () => {
    test.use(device);

    test('notifications open their job, past job and dispute, and the way back keeps the search', async ({
      page,
      signIn,
    }) => {
      await signIn();
      await page.goto(size === 'wide' ? '/my-pros' : '/notification-center');
      if (size === 'wide') await page.getByRole('button', { name: /^Notifications/ }).click();
      await expect(rows(page).first()).toBeVisible();

      for (const [words, opened] of [
        ['friendly reminder', 'app-job-page'],
        ['for parking', 'app-past-job-page'],
        ['your dispute', 'app-dispute-resolution-page'],
      ] as const) {
        await search(page).fill(words);
        const row = rows(page).filter({ hasText: words }).first();
        await expect(row).toHaveClass('unread');
        await row.click();
        await expect(page.locator(opened).locator('vesk-card').first()).toBeVisible();
        await button(page, 'Back').click();
        await expect(search(page)).toHaveValue(words);
        await expect(row).not.toHaveClass('unread');
      }
    });

    test('channels, days and hours save themselves, even after a failure', async ({ page, signUp }) => {
      const account = await signUp();
      const stored = async () => {
        const [{ active_channels, allowed_time_ranges }] = await account.get(`${api}/notification-settings`);
        return [
          active_channels,
          allowed_time_ranges?.slice(0, 3).map((day: { ranges: unknown }) => day.ranges),
        ];
      };
      await page.goto('/notification-settings');
      const type = page.getByRole('group', { name: 'Message Received' });
      const box = (name: string) => type.getByRole('checkbox', { name, exact: true });
      await expect(type.getByText('SMS forwarding enabled')).toBeVisible();
      await type.getByRole('button', { name: 'Help' }).click();
      const help = page.locator('.cdk-overlay-pane').getByText('We forward chats');
      await expect(help).toBeVisible();
      // A press elsewhere may only close the help.
      await page.keyboard.press('Escape');
      await expect(help).toBeHidden();

      await type.getByRole('button', { name: 'Email' }).click();
      await button(page, 'Monday').click();
      await button(page, '+ Add Time Restriction').click();
      await choose(page, 'Earliest', '9:00am');
      await box('Tuesday').uncheck();
      await expect.poll(stored).toEqual([
        ['email', 'push_notification'],
        [null, [], null],
      ]);

      await page.route(
        '**/notification-settings',
        (route) => route.fulfill({ status: 422, json: { error: { message: 'Not now.' } } }),
        { times: 1 },
      );
      await choose(page, 'Latest', '5:00pm');
      await expect(page.getByText('Not now.')).toBeVisible();
      await box('Push Notification').uncheck();
      await expect.poll(stored).toEqual([['email'], [['09:00-17:00'], [], null]]);

      await page.reload();
      await type.getByRole('button', { name: 'Email' }).click();
      await expect(box('Tuesday')).not.toBeChecked();
      await expect(box('Wednesday')).toBeChecked();
      await button(page, 'Monday').click();
      await expect(page.getByRole('combobox', { name: 'Latest' })).toContainText('5:00pm');
      await button(page, 'Remove').click();
      await expect.poll(stored).toEqual([['email'], [null, [], null]]);
    });
  });
}

test('a channel that a colleague has switched off stays off', async ({ page, signUp }) => {
  const account = await signUp();
  const stored = async () => (await account.get(`${api}/notification-settings`))[0];
  await page.goto('/notification-settings');
  const type = page.getByRole('group', { name: 'Message Received' });
  const box = (name: string) => type.getByRole('checkbox', { name, exact: true });
  let isSaved = false;
  const readAgain = page.waitForResponse((answer) => {
    const method = answer.url().endsWith('notification-settings') && answer.request().method();
    isSaved ||= method === 'PUT';
    return isSaved && method === 'GET';
  });
  await box('Text Message').check();
  await readAgain;

  const { notification_type_id } = await stored();
  const settings = { channels: ['email', 'push_notification'], allowed_time_ranges: [] };
  await account.put(`${api}/notification-settings`, { notification_type_id, settings });
  await box('Email').uncheck();
  await expect(box('Text Message')).not.toBeChecked();
  await expect.poll(async () => (await stored()).active_channels).toEqual(['push_notification']);
});

test('the bell counts new notifications, and those that are folded into one row are read together', async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  const arrive = (title: string, data = {}) =>
    notify(backEnd, account.accountId, {
      address_id: null,
      title,
      template_key: 'customer.chat.message_received',
      page_data: { name: 'no_page', data },
    });
  arrive('<b>Welcome</b>');
  const listening = page.waitForResponse('**/sse?*');
  await page.goto('/notification-center');
  const bell = page.getByRole('button', { name: /^Notifications/ });
  await expect(rows(page)).toHaveText([/<b>Welcome<\/b>/]);
  await listening;
  for (const title of ['One', 'Two', 'Three']) arrive(title, { chat_room_key: 'room' });
  await expect(bell).toContainText('4');
  await expect(rows(page)).toHaveCount(1);

  await page.reload();
  await rows(page).filter({ hasText: 'Three (+2 more)' }).click();
  await expect(bell).toContainText('1');
  await page.locator('vesk-drop-down-menu').getByRole('button').click();
  await page.getByRole('menuitem', { name: 'Mark All As Read' }).click();
  await expect(bell).toHaveText('Notifications');
  await expect(rows(page).last()).not.toHaveClass('unread');

  await page.locator('vesk-drop-down-menu').getByRole('button').click();
  await page.getByRole('menuitem', { name: 'Notification Settings' }).click();
  await expect(heading(page, 'Message Received')).toBeVisible();
});

test('the notification of a request leads on to what its pro was sent', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/notification-center');
  await search(page).fill('looking for a pro for your job');
  await rows(page).filter({ hasText: 'looking for a pro for your job' }).first().click();
  await page
    .locator('app-search-step')
    .getByRole('button', { name: /declined/ })
    .first()
    .click();
  await button(page, 'Details').first().click();
  await expect(page.locator('app-notification-details-page')).toContainText('New job request');
});

test('a filter reaches beyond the first hundred notifications, even if a page fails', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.route(
    '**/notifications?page=2&*',
    (route) => route.fulfill({ status: 422, json: { error: { message: 'Not now.' } } }),
    { times: 1 },
  );
  await page.goto('/notification-center');
  await search(page).fill('Welcome to VESK');
  await button(page, 'Try Again').click();
  await expect(rows(page)).toHaveCount(1);
  await choose(page, 'Type', 'Invoices');
  await expect(page.getByText('No notifications yet')).toBeVisible();
  await search(page).fill('proposal');
  await expect(page.getByRole('combobox', { name: 'Type' })).toContainText('All');
  await expect(rows(page).first()).toContainText('sent you a proposal');
});

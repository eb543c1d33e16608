import type { Page } from '@playwright/test';
import { staffReplies } from '../backend/outside/support-staff.ts';
import { addresses } from '../backend/records/address.ts';
import { pros } from '../backend/records/pro.ts';
import { Place } from '../backend/samples/place.ts';
import { failOnce, loseAnswer } from './support/failing-requests.ts';
import { openWith } from './support/open-with.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const ITEMS = 'api/v1/customer/concierge-items';
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const itemsNamed = async (account: Account, subject: string) =>
  (await account.get(ITEMS)).filter((item: { header_text: string }) => item.header_text === subject);

async function attach(page: Page, name: string, control = 'Add Attachment') {
  const dialog = page.waitForEvent('filechooser');
  await button(page, control).click();
  await (await dialog).setFiles({ name, mimeType: 'text/plain', buffer: Buffer.from(name) });
  await expect(page.getByText(name, { exact: true }).first()).toBeVisible();
}

for (const [width, device] of Object.entries({ wide: {}, narrow: phone })) {
  test.describe(width, () => {
    test.use(device);

    test('an issue with a job is reported with a file, answered by staff and answered back', async ({
      page,
      backEnd,
      signIn,
    }) => {
      const account = await signIn('home@example.com');
      const { store } = backEnd;
      const place = new Place(backEnd, account.accountId, store.list(addresses, account.accountId)[0]!);
      const people = store.list(pros, account.accountId).slice(0, 1);
      const job = place.report(
        place.book('regular_cleaning.one_hour', -1, '05:10', people, { price: 5000 }).job,
      );
      await page.goto('/concierge');
      await expect(page.getByText('Nothing pending…')).toBeVisible();
      await button(page, 'Add Request').click();
      await button(page, /Issue with a Job/).click();
      await button(page, / 5:10am /).click();
      await button(page, 'Other service issue (slowest)').click();
      await button(page, 'Send to Concierge').click();
      await expect(page.getByText('Please enter a subject')).toBeVisible();
      await field(page, 'Subject').fill('The <b>door</b> was open');
      await attach(page, 'door.txt');
      await button(page, 'Send to Concierge').click();
      await expect(page.getByText('Support requested')).toBeVisible();
      if (width === 'narrow') await expect(page).toHaveURL(`/past-job/${job.id}`);
      else await expect(button(page, /The <b>door<\/b> was open Waiting on VESK/)).toBeVisible();
      const [item] = await account.get(ITEMS);
      expect(item).toMatchObject({
        type: 'support.job_issue',
        metadata: { custom: { job_id: job.id, privateJob: false, subtype: '2_pro_job' } },
      });

      staffReplies(backEnd, account.accountId, { id: item.id, content: 'Is anything **missing**?' });
      await page.goto('/concierge');
      await button(page, /was open Waiting on customer/).click();
      await expect(page.getByText('Is anything missing?')).toBeVisible();
      await expect(button(page, 'door.txt')).toBeVisible();
      await expect(field(page, 'Reply')).toBeFocused();
      await field(page, 'Reply').fill('Nothing is.');
      await field(page, 'Reply').press('Enter');
      await expect(page.getByRole('article').last()).toContainText('Nothing is.');
      await expect(field(page, 'Reply')).toHaveValue('');
      await failOnce(page, 'ticket-comments', 'POST', 'list.txt');
      await attach(page, 'list.txt', 'Attach');
      await expect(page.getByText('Out of order.')).toBeVisible();
      await button(page, 'Send').click();
      await expect(page.getByRole('article')).toHaveCount(4);
      await button(page, width === 'narrow' ? 'Back' : 'Close').click();
      await expect(button(page, /was open Waiting on VESK/)).toBeVisible();
    });

    test('a support request whose answer is lost is made once, and opens in the chat', async ({
      page,
      signIn,
    }) => {
      const account = await signIn();
      await openWith(page, 'contact-concierge', { title: 'To-Do Help', type: 'support.to_do_help' });
      await expect(page.getByText(/within 2 business hours\. .* rental@example\.com\./)).toBeVisible();
      await field(page, 'Subject').fill('Counting towels');
      await field(page, 'Message').fill('Can a to-do ask for a number?');
      await attach(page, 'first.txt');
      await button(page, 'Add Email CC').click();
      await button(page, 'Send to Concierge').click();
      await expect(page.getByText('Please enter a valid email')).toBeVisible();
      await field(page, 'Email CC').fill('cohost@example.com');
      await page.waitForFunction(() => history.state.entered?.email);
      await page.reload();
      await button(page, 'remove').click();
      await loseAnswer(page, 'concierge-items');
      await button(page, 'Send to Concierge').click();
      await expect(page.getByText('No connection.').first()).toBeVisible();
      await button(page, 'Send to Concierge').click();
      await expect(page.getByRole('log', { name: 'Messages' })).toContainText('ask for a number?');
      expect(await itemsNamed(account, 'Counting towels')).toMatchObject([
        { metadata: { request_data: { emails: ['cohost@example.com'], attachments: [] } } },
      ]);
    });
  });
}

test('the list of actions is paged, searched and narrowed to a period', async ({ page, signIn }) => {
  await signIn();
  await openWith(page, 'concierge-items', { type: 'support.concierge_task' });
  const rows = page.getByRole('button', { name: /\(updated / });
  await expect(rows).toHaveCount(5);
  await button(page, 'Next page').click();
  await expect(rows).toHaveText([/Arrange window washing\s*Closed/]);
  await page.getByRole('combobox', { name: /^Date/ }).click();
  await page.getByRole('option', { name: 'Last Week' }).click();
  await expect(rows).toHaveCount(4);
  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('CARPET');
  await expect(rows).toHaveText([/Find a carpet cleaner\s*Waiting on vesk/]);
});

test('a task for the concierge needs no description, and survives a failure', async ({ page, signIn }) => {
  const account = await signIn();
  const opened = { title: 'Concierge Action', type: 'support.concierge_task', isAddingPro: true };
  await openWith(page, 'contact-concierge', opened);
  await expect(field(page, 'Task name')).toHaveValue('Add New Pro(s)');
  await failOnce(page, 'concierge-items', 'POST');
  await button(page, 'Create Task').click();
  await expect(page.getByText('Out of order.')).toBeVisible();
  await button(page, 'Create Task').click();
  await expect(page.getByText('Task Created')).toBeVisible();
  expect(await itemsNamed(account, 'Add New Pro(s)')).toHaveLength(1);

  // The same words with a file are another task, which the first one must not pass for.
  await openWith(page, 'contact-concierge', opened);
  await attach(page, 'pros.txt');
  await failOnce(page, 'concierge-items', 'POST');
  await button(page, 'Create Task').click();
  await expect(page.getByText('Out of order.')).toBeVisible();
  await button(page, 'Create Task').click();
  await expect(page.getByText('Task Created')).toBeVisible();
  expect(await itemsNamed(account, 'Add New Pro(s)')).toHaveLength(2);
});

test('a ticket shows without the e-mail address, and a reply whose answer is lost stands in it once', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const [{ id }] = await itemsNamed(account, 'Towels were left in the dryer');
  await page.route(/api\/v1\/customers\/\d+$/, (route) => route.fulfill({ status: 403, json: {} }));
  await page.goto(`/concierge-message/${id}`);
  await expect(page.getByText('We will reply both in the app and to your email.')).toBeVisible();
  await expect(button(page, 'Tap here')).toBeVisible();
  await button(page, 'Reply').click();
  await button(page, 'Send Reply').click();
  await expect(page.getByText('Please enter a reply.')).toBeVisible();
  await field(page, 'Reply').fill('We found them.');
  await loseAnswer(page, 'ticket-comments');
  await button(page, 'Send Reply').click();
  await expect(page.getByText('No connection.').first()).toBeVisible();
  await button(page, 'Send Reply').click();
  await expect(page).toHaveURL(`/concierge-message/${id}`);
  await expect(page.getByRole('article')).toHaveText([/no towels/, /We found them\./]);
});

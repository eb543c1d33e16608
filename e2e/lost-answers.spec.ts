import type { Locator, Page } from '@playwright/test';
import { disputes } from '../backend/records/dispute.ts';
import { jobs } from '../backend/records/job.ts';
import { messages } from '../backend/records/message.ts';
import { parkingRequests } from '../backend/records/parking-request.ts';
import type { RunningServer } from '../backend/server.ts';
import { breakLine, failOnce, loseAnswer } from './support/failing-requests.ts';
import { openWith } from './support/open-with.ts';
import { pastJobId } from './support/past-jobs.ts';
import { press, solveCaptcha, typeCard } from './support/paying.ts';
import { type Account, expect, test } from './support/test.ts';

// What is sent arrives, its answer does not, and the line is down for a while. People who press again get it once.

const API = 'api/v1/customer';

interface Road {
  name: string;
  /** The page, or what leads to it. Gives the address of the list that is counted where that has an id. */
  open: string | ((page: Page, account: Account, backEnd: RunningServer) => Promise<string | void>);
  fill?: (page: Page) => Promise<unknown>;
  press: string;
  /** What is said when there is no line, where it isn't the usual. */
  failure?: string;
  /** The end of the address that creates. */
  creates: string;
  /** What tells that it is done. */
  says: string;
  list?: string;
  as?: string;
}

const choose = async (page: Page, field: string, option: string | RegExp) => {
  await page.getByRole('combobox', { name: field }).click();
  await page.getByRole('option', { name: option }).first().click();
};
const firstOf = async (account: Account, list: string) => (await account.get(`${API}/${list}`))[0];

const roads: Road[] = [
  {
    name: 'a group',
    open: '/add-team',
    fill: (page) => page.getByLabel('Group Name').fill('Coast'),
    press: 'Add Group',
    creates: 'account-teams',
    says: 'Coast',
  },
  {
    name: 'a user',
    open: '/add-new-user',
    fill: async (page) => {
      await page.getByLabel('First Name').fill('Ada');
      await page.getByLabel('Last Name').fill('Moss');
      await page.getByLabel('Email').fill('ada@example.com');
      await page.getByLabel('Password', { exact: true }).fill('a long secret');
      await choose(page, 'User Type', 'Account Admin');
    },
    press: 'Add User',
    creates: 'customer-members',
    says: 'User Added',
  },
  {
    name: 'a webhook',
    open: '/add-webhook',
    fill: async (page) => {
      await page.getByLabel('Endpoint URL').fill('https://hooks.example.com/jobs');
      await page.getByRole('radio', { name: 'Standard Webhook' }).check();
      await page.getByRole('group', { name: 'Events to listen to:' }).getByRole('checkbox').first().check();
    },
    press: 'Add Endpoint',
    creates: 'webhooks',
    says: 'Webhook Added',
  },
  {
    name: 'a custom field',
    open: '/integrations/add-custom-field',
    fill: async (page) => {
      await page.getByLabel('Field Name').fill('Gate side');
      await choose(page, 'Field Type', /./);
      await choose(page, 'Visibility', /^Public/);
      await choose(page, 'Model Type', /./);
    },
    press: 'Add Custom Field',
    creates: 'custom-fields',
    says: 'Custom field added successfully',
  },
  {
    name: "an item's note",
    open: async (page, account) => {
      const { id } = await firstOf(account, 'room-objects');
      await page.goto(`/item-details/${id}`);
      return `room-objects/${id}?includes=text_notes`;
    },
    fill: (page) => page.getByLabel('Add a note...').fill('The key hangs inside'),
    press: 'Send',
    failure: 'Failed to add note.',
    creates: 'text-notes',
    says: 'The key hangs inside',
  },
  {
    name: "a bill's note",
    open: async (page, account) => {
      const { id } = await firstOf(account, 'invoices?state=active&per_page=1&page=1');
      await page.goto(`/bill/${id}`);
      return `invoice-notes?invoice_id=${id}`;
    },
    fill: (page) => page.getByLabel('Add Note').fill('Paid by phone'),
    press: 'Send',
    creates: 'invoice-notes',
    says: 'Paid by phone',
  },
  {
    name: "a job's note",
    open: async (page, { accountId }, { store }) => {
      const { booking_id: bookingId } = store.list(jobs, accountId)[0]!;
      await openWith(page, 'booking-note', { bookingId });
      return `booking-notes?booking_id=${bookingId}`;
    },
    fill: (page) => page.getByLabel('Job Note').fill('Mind the cat'),
    press: 'Save Note',
    creates: 'booking-notes',
    // Where the page leaves to.
    says: 'All Properties',
  },
  {
    name: "a home's first checklist",
    open: async (page, account) => {
      const { id } = await firstOf(account, 'addresses');
      await openWith(page, 'create-list', { addressId: id, addressName: 'Home' });
    },
    press: 'Create Checklist',
    creates: 'home-size',
    // A column of the checklists, where a wide window ends up.
    says: 'Remote Inspection',
    list: 'task-lists?per_page=1000&page=1',
  },
  {
    name: 'a ready workflow',
    open: async (page, account) => {
      const { id } = await firstOf(account, 'workflow-templates');
      await openWith(page, 'workflow-template', { workflowTemplateId: id });
    },
    press: 'Add Workflow',
    creates: 'create-from-workflow-template',
    says: 'Template Added!',
    list: 'workflows',
  },
  {
    name: 'a damage claim',
    open: '/damage-claim',
    fill: async (page) => {
      await expect(page.getByRole('textbox')).toHaveCount(4);
      for (const answer of await page.getByRole('textbox').all()) await answer.fill('A vase');
    },
    press: 'Submit Claim',
    creates: 'concierge-items',
    says: 'Damage Claim Submitted',
  },
  {
    name: 'a card',
    open: '/payment-methods/payment-method-form',
    fill: async (page) => {
      await typeCard(page, '5555555555554444');
      await solveCaptcha(page);
    },
    press: 'Save',
    creates: 'payment-methods',
    says: 'Credit Card Added',
  },
  {
    name: 'a bank account',
    open: '/payment-methods/payment-method-form',
    fill: async (page) => {
      await page.getByRole('radio', { name: 'Bank Account' }).check();
      await page.getByLabel("Account Holder's Full Name").fill('Ada Moss');
      await solveCaptcha(page);
    },
    press: 'Next',
    creates: 'payment-methods',
    says: 'Link Now',
  },
  {
    name: 'assets',
    open: async (page, account) => {
      const { id } = await firstOf(account, 'addresses');
      await openWith(page, 'add-item', { addressId: id, showAddressSelect: false });
    },
    press: 'Add 5 Assets',
    failure: 'Error adding assets.',
    creates: 'create-many',
    says: '5 assets added successfully',
    list: 'room-objects',
  },
  {
    name: 'a reservation',
    open: '/add-reservation',
    fill: async (page) => {
      await choose(page, 'Property', 'Sunset Loft');
      for (const [field, day] of Object.entries({ 'Check In Date': '14', 'Check Out Date': '17' })) {
        await page.getByLabel(field).click();
        // No other stay is known that far ahead.
        for (let months = 0; months < 8; months++) await press(page, 'Next month');
        await page.locator('mat-calendar').getByText(day, { exact: true }).click();
        await expect(page.locator('mat-calendar')).toBeHidden();
      }
    },
    press: 'Add Reservation',
    creates: 'guest-reservations',
    says: 'Reservation created successfully',
    list: 'guest-reservations?per_page=1000&page=1',
  },
  {
    name: "a gift code's credit",
    open: '/use-gift-card',
    fill: (page) => page.getByLabel('Gift Card Code').fill('MARLOWVIP3'),
    press: 'Apply Code',
    creates: 'billing/gift/redeem',
    says: 'Gift Code Applied!',
    list: 'billing/history',
  },
  {
    name: 'an employee',
    as: 'employer@example.com',
    open: '/employer-add-employee',
    fill: async (page) => {
      await page.getByLabel('First Name *').fill('Ada');
      await page.getByLabel('Last Name *').fill('Moss');
      await page.getByLabel('Email *').fill('ada@example.com');
    },
    press: 'Add Employee',
    creates: 'customer-employees',
    says: 'Ada Moss',
  },
];

for (const road of roads) {
  test(`${road.name} is made once`, async ({ page, signIn, backEnd }) => {
    const account = await signIn(road.as);
    const opened =
      typeof road.open === 'string' ? await page.goto(road.open) : await road.open(page, account, backEnd);
    const list = `${API}/${typeof opened === 'string' ? opened : (road.list ?? road.creates)}`;
    const count = async () => {
      const records = await account.get(list);
      return (Array.isArray(records) ? records : records.text_notes).length;
    };
    const before = await count();
    await road.fill?.(page);
    const mendLine = await breakLine(page, road.creates);
    await page.getByRole('button', { name: road.press, exact: true }).dblclick();
    await expect.poll(count).toBeGreaterThan(before);
    await expect(page.getByText(road.failure ?? 'No connection.').first()).toBeVisible();
    const made = await count();

    mendLine();
    await press(page, road.press);
    await expect(page.getByText(road.says).first()).toBeVisible();
    await expect(page.getByRole('textbox').filter({ hasText: road.says })).toHaveCount(0);
    expect(await count()).toBe(made);
  });
}

interface Decision {
  name: string;
  as?: string;
  /** Leads to the button. */
  open: (page: Page, account: Account, backEnd: RunningServer) => Promise<unknown>;
  press: string;
  /** The end of the address that decides. */
  decides: string;
  failure?: string;
  /** What tells that it is done, or what goes with it. */
  says?: string;
  removes?: (page: Page) => Locator;
}

const decisions: Decision[] = [
  {
    name: 'a suggested task is rejected',
    open: async (page, account) => {
      const [, ...others] = await account.get(`${API}/maintenance-suggestions`);
      for (const { id } of others) await account.post(`${API}/maintenance-suggestions/${id}/reject`, {});
      await page.goto('/maintenance');
    },
    press: 'Reject Suggestion',
    decides: 'reject',
    failure: 'Failed to reject suggestion',
    says: 'Log maintenance for your assets',
  },
  {
    name: 'a suggested time is taken',
    open: async (page, { accountId }, { store }) => {
      const entry = store
        .list(messages, accountId)
        .find((message) => message.suggestion?.name === 'reschedule_booking');
      const { id, address_id } = store.get(jobs, accountId, entry?.job_id ?? 0)!;
      await page.goto(`/job/${address_id}/${id}`);
      await press(page, 'Message');
    },
    press: 'Yes',
    decides: 'perform',
    says: 'Job rescheduled successfully',
  },
  {
    name: 'a fee is waived',
    open: async (page) => {
      await page.goto('/billing-history');
    },
    press: 'Waive Fee',
    decides: 'waive-cancellation-fee',
    says: 'Fee Waived',
  },
  {
    name: 'a bank account is confirmed',
    open: (page) => page.goto('/payment-methods'),
    press: 'Confirm Payment Method',
    decides: 'confirm',
    says: 'Bank account confirmed successfully.',
  },
  {
    name: 'a bank account is validated',
    open: async (page) => {
      await page.goto('/payment-methods');
      await press(page, 'Validate Bank Account');
      await page.getByRole('radio', { name: 'Code' }).check();
      await page.getByLabel('Enter the code').fill('SM11AA');
    },
    press: 'Confirm',
    decides: 'verify-microdeposits',
    says: 'Bank account validated successfully.',
  },
  {
    name: "a private pro's job is marked complete",
    open: async (page, account) => {
      await page.goto(`/past-private-job/${await pastJobId(account, 'notCompleted')}`);
      await press(page, 'Mark Complete');
      await choose(page, 'Job duration', '1.5 hours');
    },
    press: 'Mark as Complete',
    decides: 'complete',
    says: 'Job marked complete',
  },
  {
    name: "a pro's parking is paid",
    open: (page, { accountId }, { store }) =>
      page.goto(`/past-job/${store.list(parkingRequests, accountId)[0]?.job_id}`),
    press: 'Accept Request - Pay $15',
    decides: 'response',
    removes: (page) => page.getByText('Parking Reimbursement Request'),
  },
  {
    name: "a pro's offer in a dispute is accepted",
    open: async (page, { accountId }, { store }) => {
      const dispute = store.list(disputes, accountId).find(({ state }) => state === 'countered');
      await page.goto(`/dispute-resolution/${dispute?.concierge_item_id}`);
    },
    press: 'Accept Proposal',
    decides: 'action',
    says: 'Your response has been submitted.',
  },
  {
    name: "a pro's other time is booked",
    as: 'home@example.com',
    open: async (page) => {
      await page.goto('/schedule-list');
      await press(page, 'View Other Times');
      await page.getByRole('radio').first().check();
      await press(page, 'Confirm & Book');
    },
    press: 'Book Now',
    decides: 'accept',
    says: 'Job Booked',
  },
  {
    name: "a pro's quote is taken",
    as: 'weekly@example.com',
    open: async (page) => {
      await page.goto('/schedule-list');
      await page.getByText('View Bids').click();
      await page.getByRole('group', { name: /^Gus / }).getByRole('radio', { name: '10:00am' }).click();
      await press(page, 'Review Booking');
    },
    press: 'Confirm',
    decides: 'accept-potential-homekeeper',
    removes: (page) => page.getByRole('heading', { name: 'For Home' }),
  },
  {
    name: 'one pro of two is kept',
    open: async (page, { accountId }, { store }) => {
      const { id, address_id } = store
        .list(jobs, accountId)
        .find((job) => job.pros_needed === 2 && job.search)!;
      await page.goto(`/job/${address_id}/${id}`);
      await press(page, 'Keep One Pro');
    },
    press: 'Confirm',
    decides: 'mark-half-cleaning-as-ok',
    says: 'Kept One Pro',
  },
  {
    name: 'a proposal is rejected',
    open: async (page) => {
      await page.goto('/proposals/pending');
      await page.getByRole('button', { name: /Deep Cleaning/ }).click();
      await press(page, 'Reject Proposal');
    },
    press: 'Confirm',
    decides: 'reject',
    says: 'Proposal Rejected',
  },
  {
    name: 'a lock is disconnected',
    open: async (page) => {
      await page.goto('/active-integrations');
      const lock = page.locator('section').filter({ has: page.getByRole('heading', { name: 'RemoteLock' }) });
      await lock.getByRole('button').first().click();
      await page.getByText('Disable Integration', { exact: true }).click();
    },
    press: 'Disable',
    decides: 'deactivate',
    removes: (page) => page.getByRole('heading', { name: 'RemoteLock' }),
  },
  {
    name: "an employee's credit is taken back",
    as: 'employer@example.com',
    open: async (page) => {
      await page.goto('/employer-dashboard/employer-dashboard');
      await page.getByText('Jonas Berg', { exact: true }).click();
      await press(page, 'Remove');
    },
    press: 'Confirm',
    decides: 'cancel-employee-credit',
    removes: (page) => page.getByRole('alertdialog'),
  },
];

for (const decision of decisions) {
  test(`${decision.name}, also by a second press`, async ({ page, signIn, backEnd }) => {
    await decision.open(page, await signIn(decision.as), backEnd);
    const button = page.getByRole('button', { name: decision.press, exact: true }).first();
    await expect(button).toBeVisible();
    const mendLine = await breakLine(page, decision.decides);
    await button.click();
    await expect(page.getByText(decision.failure ?? 'No connection.').first()).toBeVisible();
    // The page's own reads may have said so before the press has ended.
    await expect(button).toBeEnabled();

    mendLine();
    await button.click();
    if (decision.says) await expect(page.getByText(decision.says).first()).toBeVisible();
    if (decision.removes) await expect(decision.removes(page)).toBeHidden();
    await expect(page.getByText(/already been|does not exist|No Longer/)).toHaveCount(0);
  });
}

test('a photo is on its task, though its answer was lost', async ({ page, signIn }) => {
  const { id, address_id } = await firstOf(await signIn(), 'issue-reports');
  await page.goto(`/tasks/${address_id}/${id}`);
  await loseAnswer(page, 'issue-report-photos');
  const dialog = page.waitForEvent('filechooser');
  await press(page, 'Add Photo');
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 20, height: 20 } });
  await (await dialog).setFiles({ name: 'leak.png', mimeType: 'image/png', buffer });
  await expect(page.getByRole('img', { name: 'leak.png' })).toHaveCount(1);
  await expect(page.getByText('No connection.')).toHaveCount(0);
});

test('after a workflow template could not be added, another one and then the first can still be added', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const [first, second] = await account.get(`${API}/workflow-templates`);
  await failOnce(page, 'create-from-workflow-template', 'POST');
  for (const [template, answer] of [
    [first, 'Out of order.'],
    [second, 'Template Added!'],
    [first, 'Template Added!'],
  ]) {
    await openWith(page, 'workflow-template', { workflowTemplateId: template.id });
    await press(page, 'Add Workflow');
    await expect(page.getByText(answer)).toBeVisible();
  }
  const names = (await account.get(`${API}/workflows`)).map(({ name }: { name: string }) => name);
  expect(names).toEqual(expect.arrayContaining([first.name, second.name]));
});

import type { Page } from '@playwright/test';
import { acceptRequest } from '../backend/outside/pros-asked.ts';
import { callOut } from '../backend/outside/pros-at-work.ts';
import { sendProposal } from '../backend/outside/pros.ts';
import { createPro } from '../backend/pros/private-pros.ts';
import { users } from '../backend/records/account.ts';
import { addresses } from '../backend/records/address.ts';
import { invoices } from '../backend/records/invoice.ts';
import { jobs } from '../backend/records/job.ts';
import { sharesOf } from '../backend/records/job-pro.ts';
import { proposals } from '../backend/records/proposal.ts';
import type { RunningServer } from '../backend/server.ts';
import { Client } from '../backend/tests/client.ts';
import { press } from './support/paying.ts';
import { expect, phone, test } from './support/test.ts';

const NEWCOMER = 'new.client@example.com';
const ACTIVE = 'client@example.com';
const CLEANING = 1;

async function openHub(page: Page, backEnd: RunningServer, email: string): Promise<string> {
  const [mail] = await new Client(backEnd).get(`local/mails?to=${email}`);
  const link = String(mail.text).split(' ').at(-1)!;
  await page.goto(link);
  return link;
}

const accountOf = ({ store }: RunningServer, email: string) => store.find(users, email)!.account_id;
const proposalOf = (backEnd: RunningServer, email: string, name: string) =>
  backEnd.store.list(proposals, accountOf(backEnd, email)).find((one) => one.service_name === name)!;
const openRow = (page: Page, name: string) => page.getByRole('button', { name }).click();
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });

for (const [who, device, other] of [
  ['a visitor on a phone', phone, null],
  ['somebody in another account', {}, 'home@example.com'],
] as const) {
  test.describe(() => {
    test.use(device);

    test(`${who} accepts a proposal, signs up and books the second property`, async ({
      page,
      backEnd,
      signIn,
    }) => {
      const { store } = backEnd;
      const { account_id, homekeeper_id, address_ids } = proposalOf(backEnd, NEWCOMER, 'spring cleaning');
      if (other) await signIn(other);
      await openHub(page, backEnd, NEWCOMER);
      await expect(page.getByText('Welcome Dana!')).toBeVisible();
      await openRow(page, 'Spring Cleaning');
      await expect(page.getByText('Valid At: All Properties')).toBeVisible();
      await press(page, 'Accept Proposal');
      await press(page, 'Schedule Now');

      await press(page, 'Next');
      await expect(page.getByText('Please select a property.')).toBeVisible();
      await field(page, 'Garden Flat').check();
      await press(page, 'Next');

      await field(page, 'First Name').fill('Dana');
      await field(page, 'Last Name').fill('Whitfield');
      await field(page, 'Password').fill('open sesame');
      await field(page, 'I agree to the').uncheck();
      await press(page, 'Next');
      await expect(page.getByText('You must agree to the terms to continue.')).toBeVisible();
      await field(page, 'I agree to the').check();
      await press(page, 'Next');

      await expect(page.getByRole('combobox', { name: 'Pro' })).toContainText('Ines');
      await page.getByRole('radio', { name: 'One Time', exact: true }).click();
      await page.getByRole('combobox', { name: 'Select Date' }).click();
      await page.getByRole('option').nth(3).click();
      await page.getByRole('radiogroup', { name: 'Select Time' }).getByRole('radio').first().click();
      await press(page, 'Review Booking');
      await expect(page.getByText('$240').first()).toBeVisible();
      await press(page, 'Book Now');

      const booked = () => store.where(jobs, account_id, 'address_id', address_ids[1]!);
      await expect.poll(booked).toHaveLength(1);
      const job = booked()[0]!;
      expect(sharesOf(store, account_id, job)).toMatchObject([{ homekeeper_id, rate: 24_000 }]);
      expect(job.service_type_key).toBe('regular_cleaning.four_hours');
    });
  });
}

test('a client with an account can book a proposal only after signing in as themselves', async ({
  page,
  backEnd,
}) => {
  const hub = await openHub(page, backEnd, ACTIVE);
  await openRow(page, 'Regular Cleaning');
  await expect(page.getByText('Valid At: 268 Chenery Street, 94131')).toBeVisible();
  await press(page, 'Schedule Job');
  await press(page, 'Nevermind, Book Later');
  await expect(page).toHaveURL(hub);
  await openRow(page, 'Regular Cleaning');
  await press(page, 'Schedule Job');

  for (const [email, password, answer] of [
    ['home@example.com', 'welcome home', 'This proposal was sent to a different user.'],
    [ACTIVE, 'wrong', 'did not match our records'],
    [ACTIVE, 'welcome home', 'For Home'],
  ] as const) {
    await field(page, 'Email').fill(email);
    await field(page, 'Password').fill(password);
    await press(page, 'Next');
    await expect(page.getByText(answer)).toBeVisible();
  }
  // The property has a job already, whose plan must not take the proposal's place.
  await expect(page.getByRole('radio', { name: 'Regular Cleaning $110' })).toBeChecked();
  await expect(page).toHaveURL('/proposals/accepted');
});

test('the proposal is still there after signing in through "Forgot Password?"', async ({
  page,
  backEnd,
  signIn,
}) => {
  await signIn('home@example.com');
  await openHub(page, backEnd, ACTIVE);
  await openRow(page, 'Regular Cleaning');
  await press(page, 'Schedule Job');
  await press(page, 'Forgot Password?');
  await press(page, 'Send Reset Instructions');
  await press(page, 'Back to Sign In');
  await page.getByRole('dialog').getByLabel('Password', { exact: true }).fill('welcome home');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('radio', { name: 'Regular Cleaning $110' })).toBeChecked();
});

test('a guest who signs up as the client takes over what the pro has entered', async ({ page, backEnd }) => {
  await page.goto('/create-account/consumer');
  await press(page, 'Create Account');
  await field(page, 'First Name').fill('Dana');
  await field(page, 'Last Name').fill('Whitfield');
  await field(page, 'Email').fill(NEWCOMER);
  await field(page, 'Password').fill('open sesame');
  const restart = page.waitForEvent('load');
  await page.keyboard.press('Enter');
  await restart;
  expect(await page.evaluate('localStorage.customer_id')).toBe(String(accountOf(backEnd, NEWCOMER)));
});

test('only a plan for the same work can give way to a proposal, and a blocked pro is not booked', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn('cabin@example.com');
  const [{ id, plans }] = await account.get('api/v1/customer/addresses?includes=plans');
  const homekeeper_id = plans[0].team.owner.id;
  const ana = createPro(backEnd.store, account.accountId, {
    name: 'Ana Lima',
    email: 'ana@example.com',
    phone: null,
    address_ids: [id],
    service_type_ids: [CLEANING],
  });
  // A substitute for the next visit does not take over the plan.
  const [next] = backEnd.store.list(jobs, account.accountId);
  callOut(backEnd, account.accountId, { job_id: next!.id, homekeeper_id });
  acceptRequest(backEnd, account.accountId, { job_id: next!.id, homekeeper_id: ana.id });
  const accept = async (service_type_key: string, service_name: string, homekeeper_id: number) => {
    const offer = { homekeeper_id, address_ids: [id], service_type_key, service_name, description: '' };
    const { uuid } = sendProposal(backEnd, account.accountId, { ...offer, price: 19_000 });
    await page.goto(`/pending-proposal/${uuid}`);
    await press(page, 'Accept Proposal');
    await press(page, 'Schedule Now');
  };
  await accept('regular_cleaning.four_hours', 'deep cleaning', ana.id);
  await expect(page.getByText('With Carla')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Reschedule Current Plan' })).toBeVisible();
  await press(page, 'Add One Time Job');
  await expect(page.getByRole('radio', { name: 'Deep Cleaning $190' })).toBeChecked();

  await accept('pool_cleaning.one_hour', 'weekly pool care', homekeeper_id);
  await expect(page.getByRole('radio', { name: 'Weekly Pool Care $190' })).toBeChecked();
  await expect(page.getByText('Weekly', { exact: true })).toBeVisible();

  await account.post('api/v1/customer/blacklisted-homekeepers', { homekeeper_ids: [homekeeper_id] });
  await page.goto('/proposals/accepted');
  await openRow(page, 'Weekly Pool Care');
  await press(page, 'Schedule Job');
  await expect(page.getByText('is blocked. Please unblock them first.')).toBeVisible();
});

test("an admin's booking begins with the proposal's pro and service", async ({ page, signIn }) => {
  await signIn('rental.admin@example.com');
  await page.goto('/proposals/pending');
  await openRow(page, 'Deep Cleaning');
  await press(page, 'Accept Proposal');
  await press(page, 'Schedule Now');
  await field(page, 'La Jolla Cottage').check();
  await press(page, 'Next');
  await expect(page.getByRole('combobox', { name: 'Pro', exact: true })).toContainText('Rosa Delgado');
  await expect(page.getByRole('combobox', { name: 'Service', exact: true })).toContainText('Deep Cleaning');
  await expect(page.getByText('$210', { exact: true })).toBeVisible();
});

test('the hub shows three of a list, and a rejected proposal leaves it', async ({ page, backEnd }) => {
  const hub = await openHub(page, backEnd, NEWCOMER);
  const receipts = page.getByRole('button', { name: '$110 Receipt' });
  await expect(receipts).toHaveCount(3);
  await press(page, 'Show all bills');
  await expect(receipts).toHaveCount(4);
  await openRow(page, '$110 Bill');
  await expect(page.getByRole('dialog').getByLabel('Password', { exact: true })).toBeVisible();
  await press(page, 'Close');

  await openRow(page, 'Carpet Shampoo');
  await press(page, 'Reject Proposal');
  await press(page, 'Confirm');
  await expect(page).toHaveURL(hub);
  await expect(page.getByRole('group', { name: 'Pending Proposals' }).getByRole('button')).toHaveText([
    /Spring Cleaning/,
  ]);
});

test("the pro's page leads to a proposal, and the accepted list books it at its own property, or at the chosen one", async ({
  page,
  backEnd,
  signIn,
}) => {
  await signIn(ACTIVE);
  const { account_id, homekeeper_id } = proposalOf(backEnd, ACTIVE, 'carpet shampoo');
  const flat = backEnd.store.list(addresses, account_id).at(-1)!;
  sendProposal(backEnd, account_id, {
    homekeeper_id,
    address_ids: [flat.id],
    service_type_key: 'pool_cleaning.one_hour',
    service_name: 'pool care',
    description: '<b>Filter</b> and tiles.',
    price: 7700,
  });
  await page.goto(`/my-pro/${homekeeper_id}`);
  await openRow(page, 'Pool Care');
  await expect(page.getByText('<b>Filter</b> and tiles.')).toBeVisible();
  await press(page, 'Accept Proposal');
  await press(page, 'Schedule Later');
  await expect(page).toHaveURL('/job-request-workflows');

  await page.goto('/proposals/accepted');
  await openRow(page, 'Pool Care');
  await expect(page.getByText('To: Theo Abara')).toBeVisible();
  await expect(page.getByText('Valid At: 915 Cole Street, Unit 2, 94117')).toBeVisible();
  await press(page, 'Schedule Job');
  await expect(page.getByRole('combobox', { name: 'Pro' })).toContainText('Ines');
  await expect(page.getByRole('dialog').getByText('$77').first()).toBeVisible();

  await page.goto('/proposals/accepted');
  await openRow(page, 'Quick Tidy-up');
  await press(page, 'Schedule Job');
  await field(page, 'Garden Flat').check();
  await press(page, 'Next');
  await expect(page.getByRole('dialog').getByText('For Garden Flat')).toBeVisible();
});

test('thumbnails are light, and links that lead nowhere say so', async ({ page, backEnd }) => {
  await page.addInitScript(() =>
    Object.assign(localStorage, { vesk_theme_mode: 'dark', vesk_theme_user_set: 'true' }),
  );
  const { uuid, account_id } = proposalOf(backEnd, NEWCOMER, 'spring cleaning');
  await page.goto(`/thumbnail/proposal/${uuid}`);
  await expect(page.getByText('Valid At: All Addresses')).toBeVisible();
  await expect(page.getByText('Proposal From')).toHaveCSS('color', 'rgb(29, 33, 37)');
  await page.goto(`/thumbnail/invoice/${backEnd.store.list(invoices, account_id).at(-1)!.uuid}`);
  await expect(page.getByText('To: Dana Whitfield')).toBeVisible();

  for (const [path, notice] of [
    ['client/none', 'Client Hub Not Avaliable'],
    ['thumbnail/invoice/none', 'Client Hub Not Avaliable'],
    ['thumbnail/proposal/none', 'Proposal No Longer Valid'],
    ['pending-proposal/none', 'Proposal No Longer Valid'],
    ['log-in-to-book', 'Proposal No Longer Valid'],
  ] as const) {
    await page.goto(`/${path}`);
    await expect(page.getByText(notice)).toBeVisible();
    await expect(page).not.toHaveURL(`/${path}`);
  }
});

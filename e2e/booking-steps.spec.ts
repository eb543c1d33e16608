import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { paidFor } from '../backend/money/ledger.ts';
import { makePrimary, saveCard, setGroupCard } from '../backend/money/methods.ts';
import { giveCredit } from '../backend/outside/billing-staff.ts';
import { giftCards } from '../backend/records/credit.ts';
import { groups } from '../backend/records/group.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { setPrice } from '../backend/records/price.ts';
import type { RunningServer } from '../backend/server.ts';
import { cardToken } from '../backend/samples/cards.ts';
import { platform } from '../backend/store.ts';
import { freeAllDays } from './support/booking.ts';
import { openWith } from './support/open-with.ts';
import { press, typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const SEARCH = '**/available-times-for-range*';

const choose = (page: Page, name: string | RegExp) => page.getByRole('radio', { name }).first().click();
const times = (page: Page, day: number) =>
  page.locator('app-day-times vesk-card').nth(day).getByRole('radio');
const lastStep = (page: Page) => page.locator('app-confirm-step');
const openStep = (page: Page) => page.locator('[aria-current="step"]');

async function select(page: Page, option: string | RegExp): Promise<void> {
  await page.locator('app-book-page').getByRole('combobox').first().click();
  await page.getByRole('option', { name: option }).click();
}

/** Days count from today. */
async function markWindow(page: Page, days: number[], hours: string[]): Promise<void> {
  for (const day of days)
    await page.getByRole('group', { name: 'Days' }).getByRole('button').nth(day).click();
  for (const hour of hours) await press(page, hour);
  await press(page, 'Continue');
}

/** What is made from now on, and what the page has posted for it. */
function watch(page: Page, { store }: RunningServer, { accountId }: Account) {
  const known = store.list(jobs, accountId).map(({ id }) => id);
  const made = () => store.list(jobs, accountId).filter(({ id }) => !known.includes(id));
  const posted: unknown[] = [];
  page.on('request', (request) => {
    if (
      request.method() === 'POST' &&
      /(plans|bookings|reschedule|availability-requests)$/.test(request.url())
    )
      posted.push(request.postDataJSON());
  });
  const paid = () =>
    made().reduce((sum, { id }) => sum + paidFor(store, accountId, { purpose: 'job', job_id: id }), 0);
  return { made, posted, paid };
}

for (const [width, device] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(width, () => {
    test.use(device);

    test('a cleaning at any time is booked at the first free one, and once though the answer is lost', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const { made, paid } = watch(page, backEnd, await signIn('qavo905@example.com'));
      await page.goto('/book/cleaning-any-time');
      await expect(page.getByRole('heading', { level: 2 })).toHaveText([
        'Location',
        'Details',
        'Date & Time',
        'Confirm',
      ]);
      await expect(page.getByRole('button', { name: 'Date & Time' })).toBeDisabled();
      await choose(page, /^2.5 Hour Cleaning/);
      await choose(page, 'One Time (+25%)');
      await markWindow(page, [3, 6], ['11am', '5pm']);
      await page.reload();
      await expect(lastStep(page).getByText('$156', { exact: true })).toBeVisible();

      // A search that gets no answer does not mean that nothing is free.
      await page.route(SEARCH, (route) =>
        route.fulfill({ status: 500, json: { error: { message: 'Down.' } } }),
      );
      await press(page, 'Request Now');
      await expect(lastStep(page).getByRole('alert').first()).not.toBeEmpty();
      expect(made()).toEqual([]);
      await page.unroute(SEARCH);

      await page.route(`**/${API}/bookings`, (route) => route.fetch().then(() => route.abort()), {
        times: 1,
      });
      await press(page, 'Request Now');
      await expect.poll(() => made().length).toBe(1);
      await expect(page.getByRole('button', { name: 'Back', exact: true }).last()).toBeEnabled();
      await press(page, 'Request Now');
      await expect(page).toHaveURL(/\/schedule/);
      expect(made()).toMatchObject([{ start_time: '11:00', requested_until: null }]);
      expect(paid()).toBe(15600);
    });

    test('a cleaning twice a week takes two listed times and a first card', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const { posted, paid } = watch(page, backEnd, await signIn('realtor@example.com'));
      await page.goto('/book/cleaning-select-time');
      await choose(page, /^2.5 Hour Cleaning/);
      await choose(page, '2x Per Week');
      await times(page, 1).first().click();
      await expect(page.getByText('Select Second Time:')).toBeVisible();
      await expect(page.locator('app-day-times vesk-card')).toHaveCount(6);
      await times(page, 0).first().click();
      await expect(openStep(page)).toHaveText('Confirm & Pay');

      await press(page, 'Date & Time');
      await expect(page.getByText('Select Second Time:')).toBeVisible();
      await times(page, 1).nth(1).click();
      await expect(page.getByRole('radio', { name: 'Pay Now - $125' })).toBeChecked();
      await typeCard(page, '4242424242424242');
      await press(page, 'Book Now');
      await expect(page.getByText("You're Scheduled!").first()).toBeVisible();
      expect(posted).toMatchObject([{ frequency: 'twice_a_week', hk_rating: '4_6_rating', dates: [{}, {}] }]);
      expect(paid()).toBe(12500);
    });

    test('plumbing is requested with its answers and without the frequency of a cleaning chosen before', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const account = await signIn('cabin@example.com');
      const { posted } = watch(page, backEnd, account);
      giveCredit(backEnd, account.accountId, { amount: 5000, reason: 'other' });
      await page.goto('/book/all-categories-any-time');
      await press(page, 'House Cleaning');
      await choose(page, /^1 Hour Cleaning/);
      await choose(page, 'Weekly');
      await press(page, 'Service');
      await page.getByRole('searchbox', { name: 'Describe what you need' }).fill('nothing of the kind');
      await expect(page.getByText('No services match your search.')).toBeVisible();
      await page.getByRole('searchbox', { name: 'Describe what you need' }).fill('plumb');
      await page.getByRole('button', { name: 'Plumbing' }).last().click();

      await page.getByLabel('Which room is it in?').fill('Kitchen');
      await expect(page.getByRole('button', { name: 'Continue' })).toBeDisabled();
      await choose(page, 'A leak');
      await press(page, 'Continue');
      await expect(page.getByText('Which room is it in? Kitchen')).toBeVisible();
      await markWindow(page, [2, 4], ['8am']);
      await expect(page.getByText('You will not be charged until the job is complete.')).toBeVisible();
      await expect(page.getByText('in credit that will automatically be used for this job.')).toBeVisible();
      await typeCard(page, '4242424242424242');
      await press(page, 'Request Now');
      await expect(page.getByText('Job Requested!').first()).toBeVisible();
      expect(posted).toMatchObject([
        {
          booking: { service_type_key: 'plumbing.one_hour', request_type: 'waterfall' },
          booking_form: { input_answers: [{}, {}] },
        },
      ]);
    });

    test('a pro whose rate is too high is booked at the raised price that the last step names', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const { paid } = watch(page, backEnd, await signIn('weekly@example.com'));
      await page.goto('/book/all-categories-select-time');
      await select(page, /Sofia/);
      await choose(page, /^2.5 Hour Cleaning/);
      await choose(page, 'One Time');
      await press(page, 'Change Rates to $160');
      await times(page, 0).first().click();
      await expect(lastStep(page).getByText('$160', { exact: true })).toBeVisible();
      expect((await new AxeBuilder({ page }).include('app-book-page').analyze()).violations).toEqual([]);

      // Another service needs another time, so the last step is locked again.
      await press(page, 'Details');
      await choose(page, /^1 Hour Cleaning/);
      await expect(page.getByRole('button', { name: 'Confirm' })).toBeDisabled();
      await choose(page, /^2.5 Hour Cleaning/);
      await choose(page, 'One Time');
      await times(page, 0).first().click();
      await press(page, 'Book Now');
      await expect(page).toHaveURL(/\/schedule/);
      expect(paid()).toBe(16000);
    });
  });
}

test.describe('on a phone', () => {
  test.use(phone);

  test('Back goes one step back, and a booking that was begun goes on later', async ({ page, signIn }) => {
    await signIn('qavo905@example.com');
    await page.goto('/book');
    await choose(page, /^2.5 Hour Cleaning/);
    await choose(page, 'Weekly');
    await expect(openStep(page)).toHaveText('Date & Time');
    await page.goBack();
    await expect(openStep(page)).toHaveText('Details');
    await press(page, 'Continue');
    await expect(openStep(page)).toHaveText('Date & Time');
    await page.goto('/schedule');
    await page.goto('/book');
    await expect(openStep(page)).toHaveText('Date & Time');
  });
});

test('a pro who is fully booked is sent a request for two days', async ({ page, signIn, backEnd }) => {
  const { posted } = watch(page, backEnd, await signIn('weekly@example.com'));
  await page.goto('/book');
  await select(page, /Felix/);
  await choose(page, /^2.5 Hour Cleaning/);
  await choose(page, 'Weekly');
  await expect(page.getByText('Fully Booked')).toBeVisible();
  await page.getByRole('button', { name: 'Request Job with Felix' }).click();
  for (const day of [4, 2]) await page.getByRole('checkbox').nth(day).check();
  await press(page, 'Continue');
  await expect(lastStep(page).getByText('2 days requested')).toBeVisible();
  await press(page, 'Request Now');
  await expect(page).toHaveURL(/\/schedule/);
  const day = { times: [{ start_time: '08:00', end_time: '11:00' }] };
  expect(posted).toMatchObject([{ frequency: 'every_week', request_time_blocks: [day, day] }]);
});

test('a window without a free time is requested with its frequency', async ({ page, signIn, backEnd }) => {
  const { posted } = watch(page, backEnd, await signIn('qavo905@example.com'));
  await page.goto('/book/cleaning-select-time');
  await choose(page, /^2.5 Hour Cleaning/);
  await choose(page, 'Weekly');
  await press(page, 'Request time');
  await page.route(SEARCH, (route) => route.fulfill({ json: { available_times: [] } }));
  for (const hour of ['2pm', '3:30pm']) await press(page, hour);
  await expect(page.getByText('Choose a window that is long enough for the job.')).toBeVisible();
  await markWindow(page, [3], ['2pm']);
  await press(page, 'Request Now');
  await expect(page).toHaveURL(/\/schedule/);
  const window = { start_time_no_earlier_than: '14:00', end_time_no_later_than: '16:30' };
  expect(posted).toMatchObject([{ frequency: 'every_week', dates: [window] }]);
});

test('a job that is rescheduled by a request is cancelled only once the request stands', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('weekly@example.com');
  const job = backEnd.store
    .list(jobs, account.accountId)
    .findLast((job) => job.service_type_key.startsWith('regular'))!;
  const isGone = () =>
    isCancelled(backEnd.store.list(jobs, account.accountId).find(({ id }) => id === job.id)!);
  const { made } = watch(page, backEnd, account);
  await openWith(page, 'book', {
    bookingType: 'reschedule_job',
    bookingId: job.booking_id,
    address: { id: job.address_id },
  });
  await choose(page, /^2.5 Hour Cleaning/);
  await markWindow(page, [4, 5], ['8am', '2pm']);
  await page.route(SEARCH, (route) => route.fulfill({ json: { available_times: [] } }));
  const refusal = { status: 422, json: { error: { message: 'Not now.' } } };
  await page.route(`**/${API}/bookings`, (route) => route.fulfill(refusal), { times: 1 });
  await press(page, 'Request Now');
  await expect(page.getByText('Not now.')).toBeVisible();
  expect(isGone()).toBe(false);
  await press(page, 'Request Now');
  await expect(page).toHaveURL(/\/schedule/);
  expect([isGone(), made().length]).toEqual([true, 1]);
});

test('a gift stays in the price when the first press fails, and books nothing once somebody else has used it', async ({
  page,
  signIn,
  backEnd: { store },
}) => {
  const { accountId } = await signIn('qavo905@example.com');
  await page.addInitScript(() => localStorage.setItem('appliedGiftCode', '{"code":"WELCOME25"}'));
  await page.goto('/book/cleaning-select-time');
  await choose(page, /^2.5 Hour Cleaning/);
  await choose(page, 'Weekly');
  await times(page, 1).first().click();
  await expect(lastStep(page).getByText('$100', { exact: true })).toBeVisible();
  await page.route(/gift\/redeem$/, (route) => route.abort(), { times: 1 });
  await press(page, 'Book Now');
  await expect(page.getByText('No connection.')).toBeVisible();
  await expect(lastStep(page).getByText('$100', { exact: true })).toBeVisible();

  const before = store.list(jobs, accountId).length;
  store.update(giftCards, platform, store.find(giftCards, 'WELCOME25')!.id, { redeemed: true });
  await press(page, 'Book Now');
  await expect(page.getByText('This code has already been used.')).toBeVisible();
  expect(store.list(jobs, accountId)).toHaveLength(before);
});

test('after a declined card, another one books once, at the price shown', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('qavo905@example.com');
  const { store } = backEnd;
  makePrimary(store, account.accountId, saveCard(store, account.accountId, cardToken('0341', 'fails')));
  const { made, paid } = watch(page, backEnd, account);
  await page.goto('/book/cleaning-select-time');
  await choose(page, /^2.5 Hour Cleaning/);
  await choose(page, 'One Time');
  await times(page, 1).first().click();
  await press(page, 'Book Now');
  await expect(page.getByText('Your card was declined. Please update your card')).toBeVisible();
  await typeCard(page, '4242424242424242');

  // In another window.
  const [home] = await account.get(`${API}/addresses`);
  const key = 'regular_cleaning.two_and_a_half_hours';
  setPrice(store, account.accountId, { address_id: home.id, key, base_price: 20_000 });
  await press(page, 'Book Now');
  await expect(page.getByText('The price has changed.')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Pay Now - $250' })).toBeChecked();
  await press(page, 'Book Now');
  await expect(page).toHaveURL(/\/schedule/);
  expect([made().length, paid()]).toEqual([1, 25_000]);
});

test("a group's card that is declined is not asked for at another property", async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('office@example.com');
  freeAllDays(backEnd, account.accountId);
  const { store } = backEnd;
  const [office, studio] = await account.get(`${API}/addresses`);
  const team = { name: 'Offices', address_ids: [office.id], parent_team_id: null };
  const { id: group } = store.create(groups, account.accountId, team);
  const declined = saveCard(store, account.accountId, cardToken('0341', 'fails'));
  setGroupCard(store, account.accountId, group, declined);
  const { made } = watch(page, backEnd, account);
  const card = page.getByLabel('Card number');

  await openWith(page, 'book/cleaning-select-time', { address: { id: office.id } });
  await choose(page, /^2.5 Hour Cleaning/);
  await choose(page, 'One Time');
  await times(page, 1).first().click();
  await press(page, 'Book Now');
  await expect(card).toBeVisible();
  await page.getByRole('button', { name: /^Location/ }).click();
  await select(page, studio.address_name);
  await press(page, 'Continue');
  await times(page, 1).first().click();
  await expect(card).toBeHidden();
  await press(page, 'Book Now');
  await expect(page).toHaveURL(/\/schedule/);
  expect(made()).toMatchObject([{ address_id: studio.id }]);
});

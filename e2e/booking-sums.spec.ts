/*
 * Books or requests a cleaning in the browser and compares the price on the page with the sum in
 * the ledger once the job is done. Whatever changes the price is put into the back end first, and
 * the page is opened after that. The booking_id in the reply leads to the job, which is then
 * completed directly in the back end; a request has to be accepted by a pro before that. The test
 * of a changed price on a plain booking ends at the booked heading instead.
 */
import type { Page } from '@playwright/test';
import { addDays, todayAt } from '../backend/jobs/times.ts';
import { paidFor } from '../backend/money/ledger.ts';
import { acceptRequest } from '../backend/outside/pros-asked.ts';
import { completeJob } from '../backend/outside/pros-at-work.ts';
import { accounts } from '../backend/records/account.ts';
import { jobOfBooking } from '../backend/records/job.ts';
import { setPrice } from '../backend/records/price.ts';
import { pros } from '../backend/records/pro.ts';
import { platform } from '../backend/store.ts';
import { chooseCleaning, freeAllDays } from './support/booking.ts';
import { openWith } from './support/open-with.ts';
import { press, typeCard } from './support/paying.ts';
import { expect, test } from './support/test.ts';

// The application and the back end each work out a job's price. Here the two meet.

const API = 'api/v1/customer';
/**
 * Used both for the price set in the store and for the service in the request, so the two must
 * stay the same.
 */
const key = 'regular_cleaning.two_and_a_half_hours';
/** With cents, so that a rounding in the wrong place shows. */
const BASE_PRICE = 12545;

/**
 * A flag is true or left out, so Object.keys gives just the terms in force for the test title.
 */
interface Case {
  isWeekly?: true;
  hasPlan?: true;
  paysAfter?: true;
  isSubscriber?: true;
  isToday?: true;
}

/**
 * The sums fit steps that each round to whole dollars. A single job: 125.45 times 1.25 is 156.81,
 * so $157; paid afterwards, 157 times 1.1 is 172.7, so $173. Without the first rounding it would
 * be 172.49 and end at $172.
 */
const cases: [Case, string][] = [
  [{}, '$157'],
  [{ hasPlan: true }, '$125.45'],
  [{ isSubscriber: true }, '$125.45'],
  [{ isWeekly: true }, '$125.45'],
  [{ isToday: true }, '$188'],
  [{ paysAfter: true }, '$173'],
  [{ paysAfter: true, hasPlan: true }, '$138'],
  [{ paysAfter: true, isSubscriber: true }, '$138'],
  [{ paysAfter: true, isWeekly: true }, '$138'],
  [{ paysAfter: true, isToday: true }, '$207'],
];

/** A request that a pro can take today. */
const requestFor = (home: { id: number; timezone: string }) => ({
  kind: 'request',
  body: {
    address_id: home.id,
    booking: {
      service_type_key: key,
      start_date_no_earlier_than: todayAt(home),
      start_time_no_earlier_than: '08:00',
      end_date_no_later_than: addDays(todayAt(home), 1),
      end_time_no_later_than: '18:30',
    },
  },
});

/** At night the next time by day would be tomorrow. */
const tonight = (home: { timezone: string }) => ({ date: todayAt(home), time: '23:59' });

/** Turns the booking on the confirm page into a request that a pro can take today. Gives that pro. */
async function askForToday(page: Page, home: { id: number; timezone: string }): Promise<number> {
  // The old body is taken out of the draft because requestFor brings its own; it is still needed
  // for the pro's id.
  const { body, ...draft } = await page.evaluate(() => history.state.draft);
  await openWith(page, 'confirm-booking', { draft: { ...draft, ...requestFor(home) } });
  return body.homekeeper_ids[0];
}

for (const [terms, sum] of cases) {
  test(`${sum} is shown and charged for ${Object.keys(terms).join(', ') || 'a single job'}`, async ({
    page,
    signIn,
    backEnd,
  }) => {
    const { store } = backEnd;
    // The plan comes with the account, while the other terms are added to an account below.
    const account = await signIn(terms.hasPlan ? 'weekly@example.com' : 'qavo905@example.com');
    const { accountId } = account;
    const [home] = await account.get(`${API}/addresses`);
    setPrice(store, accountId, { address_id: home.id, key, base_price: BASE_PRICE });
    if (terms.paysAfter) {
      // Spreading billing keeps its other fields; just the charge is replaced.
      store.update(accounts, platform, accountId, ({ billing }) => ({
        billing: { ...billing, charge: { type: 'after_cleaning' as const } },
      }));
    }
    if (terms.isSubscriber) {
      await account.put(`${API}/subscriptions/subscribe`, {
        plan_type_key: 'vesk_plus_yearly_subscription_not_trial',
      });
    }

    await page.goto('/book-job');
    await page.getByRole('radio', { name: /^2\.5 Hour Cleaning \$/ }).check();
    await page.getByRole('radio', { name: terms.isWeekly ? 'Weekly' : 'One Time' }).click();
    await page.locator('app-day-times').getByRole('radio').last().click();
    // A booking for today becomes one on the confirm page, so up to here the summary shows the
    // price of another day.
    if (!terms.isToday) await expect(page.locator('app-running-summary')).toContainText(sum);
    await expect(page.getByRole('button', { name: 'Review Booking' })).toBeInViewport();
    await press(page, 'Review Booking');
    // The visible total tells that the confirm page is there, and askForToday reads the draft from
    // that page's history state.
    const total = page.getByText('Total:');
    await expect(total).toBeVisible();
    // Stays undefined unless the job is for today, so below it also decides between a request and
    // a plain booking.
    const proId = terms.isToday && (await askForToday(page, home));
    await expect(proId ? page.getByText('the job price will be') : total).toContainText(sum);

    // Waiting starts before the press, or a quick reply could be missed.
    const reply = page.waitForResponse(new RegExp(`${API}/(bookings|plans)$`));
    await press(page, proId ? 'Request Job' : 'Book Now');
    const job_id = jobOfBooking(store, accountId, (await (await reply).json()).booking_id).id;
    if (proId) acceptRequest(backEnd, accountId, { job_id, homekeeper_id: proId, ...tonight(home) });
    completeJob(backEnd, accountId, { job_id });
    // The ledger counts in cents: 12545 gives "$125.45" and 15700 gives "$157", without trailing
    // zeros, just as the cases are written.
    expect(`$${paidFor(store, accountId, { purpose: 'job', job_id }) / 100}`).toBe(sum);
  });
}

test('a price that has changed since the confirm page was opened is shown before it is charged', async ({
  page,
  signIn,
  backEnd: { store },
}) => {
  const account = await signIn('weekly@example.com');
  const [home] = await account.get(`${API}/addresses`);
  await page.goto('/book-job');
  // No visit of the plan lies on that day.
  await chooseCleaning(page, { frequency: 'One Time', day: 4 });
  await expect(page.getByText('Total: $125')).toBeVisible();

  // The page is already open with $125, so its price is now out of date.
  setPrice(store, account.accountId, { address_id: home.id, key, base_price: 20_000 });
  // The second click must not accept a price nobody has read: the message and the new total have
  // to be there afterwards, and a separate press books.
  await page.getByRole('button', { name: 'Book Now' }).dblclick({ delay: 100 });
  await expect(page.getByText('The price has changed.')).toBeVisible();
  await expect(page.getByText('Total: $200')).toBeVisible();
  await press(page, 'Book Now');
  await expect(page.getByRole('heading', { name: '2.5 Hour Cleaning Booked' })).toBeVisible();
});

for (const [path, button] of [
  ['confirm-booking', 'Request Job'],
  ['confirm-booking-payment', 'Request Now'],
] as const) {
  test(`"${button}" tells hosts with own pros what anybody else costs`, async ({ page, signIn, backEnd }) => {
    const { store } = backEnd;
    const account = await signIn();
    const { accountId } = account;
    const [home] = await account.get(`${API}/addresses`);
    freeAllDays(backEnd, accountId);
    // With $100 as the price, 100 times 1.25 is 125, and 125 times 1.1 is 137.5, which gives the
    // $138 expected first.
    const outdated = { price: 10_000, billingType: 'flat_rate', serviceType: { id: 1 } };
    await openWith(page, path, {
      hasPrivatePros: true,
      draft: {
        ...requestFor(home),
        addressId: home.id,
        bookingType: 'add_one_time_job',
        service: { key, title: '2.5 hour cleaning', ...outdated },
      },
    });
    const price = page.getByText('If somebody other than your own pros takes the job');
    await expect(price).toContainText('it costs $138.');
    if (button === 'Request Now') await typeCard(page, '4242424242424242');
    // This press only brings up the new price; the same button has to be pressed again to send the
    // request.
    await press(page, button);
    await expect(page.getByText('The price has changed.')).toBeVisible();
    await expect(price).toContainText('it costs $172.');
    await expect(page.getByText('the job price will be')).toContainText('$207');

    // Set up after the first press, so that it catches the reply to the second.
    const reply = page.waitForResponse(new RegExp(`${API}/bookings$`));
    await press(page, button);
    const job_id = jobOfBooking(store, accountId, (await (await reply).json()).booking_id).id;
    // The price in question is the one for somebody other than the hosts' own pros, so a pro who
    // is not private has to take the job.
    const { id: homekeeper_id } = store.list(pros, accountId).find((pro) => !pro.is_private)!;
    acceptRequest(backEnd, accountId, { job_id, homekeeper_id, ...tonight(home) });
    completeJob(backEnd, accountId, { job_id });
    expect(paidFor(store, accountId, { purpose: 'job', job_id })).toBe(20_700);
  });
}

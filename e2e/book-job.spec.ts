/*
 * Drives the booking pages in a browser and checks both what the screen says and what the back end
 * holds afterwards. The helpers at the top cover the steps that the tests share: opening a page
 * with handed-over values, choosing a service, frequency and time, picking a pro and entering a
 * code. Three journeys run once on a wide screen and once on a phone, the others a single time.
 * Failures are staged by intercepting requests in the browser or by changing the back end's
 * records directly, and these have to be in place before the press that meets them. Amounts in the
 * records are in cents, those on the page in dollars.
 */
import type { Page } from '@playwright/test';
import { DateTime } from 'luxon';
import { makePrimary, saveCard } from '../backend/money/methods.ts';
import { callOut } from '../backend/outside/pros-at-work.ts';
import { raiseRate } from '../backend/outside/pros-on-the-market.ts';
import { bookings } from '../backend/records/booking.ts';
import { charges, credits } from '../backend/records/credit.ts';
import { sharesOf } from '../backend/records/job-pro.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { plans } from '../backend/records/plan.ts';
import { proRequests } from '../backend/records/pro-request.ts';
import { cardToken } from '../backend/samples/cards.ts';
import { freeAllDays } from './support/booking.ts';
import { press, typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
/**
 * A glob for intercepting and awaiting requests. It ends at "plans", so a path that goes on after
 * that word does not match.
 */
const PLANS = `**/${API}/plans`;

/**
 * Playwright applies "exact" to strings alone. 'One Time' therefore has to be the whole label and
 * does not match 'One Time (+25%)', while a pattern may match any part of the label.
 */
const radio = (page: Page, name: string | RegExp) => page.getByRole('radio', { name, exact: true });
/** The times of the list's day at this position. */
const day = (page: Page, index: number) =>
  page
    .getByRole('radiogroup', { name: /day \w{3} \d/ })
    .nth(index)
    .getByRole('radio');
/**
 * More than one summary can be in the page at a time, and a locator that matches several elements
 * fails in most checks, so the last one is taken.
 */
const summary = (page: Page) => page.locator('app-running-summary').last();
/**
 * Gives 0 for an empty list, so an account without charges needs no special case.
 */
const sum = (records: { amount: number }[]) => records.reduce((total, { amount }) => total + amount, 0);

/**
 * A property for an account that has just signed up, created through the API so that the test can
 * begin at the booking itself.
 */
async function addHome(account: Account): Promise<number> {
  const home = {
    address1: '1 Elm Street',
    city: 'San Diego',
    zip: '92101',
    add_state: 'CA',
    country_code: 'US',
  };
  return (await account.post(`${API}/addresses`, home)).id;
}

/** With the values that an opener would hand over. */
async function open(page: Page, path: string, values: object): Promise<void> {
  // A page of the app has to be loaded first, because pushState accepts only addresses of the
  // origin that is open. The wait for a text box makes sure that the app has rendered before its
  // history is touched.
  await page.goto('/contact-info');
  await expect(page.getByRole('textbox').first()).toBeVisible();
  await page.evaluate(
    ([state, url]) => {
      // The new entry counts as one step further than the current one. Without a trail the
      // position is taken as 0, so the pushed entry gets 1.
      const pageTrail = { position: (history.state?.pageTrail?.position ?? 0) + 1, behind: [] };
      // This changes the address and the state but loads nothing and fires no popstate, so the app
      // does not notice it yet.
      history.pushState({ ...state, pageTrail }, '', url);
    },
    [values, path] as const,
  );
  // The browser keeps the state of a history entry through a reload, so the app now starts at the
  // new path and finds the values there.
  await page.reload();
}

/**
 * Takes the third listed day, since positions count from 0, and its first time. The service has to
 * come first, and the day's locator waits until times are listed.
 */
async function choose(page: Page, frequency: string | RegExp): Promise<void> {
  await radio(page, /^2\.5 Hour Cleaning \$/).check();
  await radio(page, frequency).click();
  await day(page, 2).first().click();
}

async function choosePro(page: Page, name: RegExp): Promise<void> {
  await page.getByRole('combobox', { name: 'Pro' }).click();
  await page.getByRole('option', { name }).click();
}

/**
 * Waits for the success message, so that the press that follows in a test does not overtake the
 * check of the code.
 */
async function enterCode(page: Page): Promise<void> {
  await press(page, 'Referral / Gift Code');
  await page.getByLabel('Referral/Gift Code').fill('WELCOME25');
  await expect(page.getByText('Code successfully applied!')).toBeVisible();
}

// Each entry makes its own group, so the tests inside run twice under titles that differ by the
// width. The empty object leaves the default device as it is.
for (const [width, device] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(width, () => {
    test.use(device);

    test('a new homeowner books a weekly cleaning once, for the sum shown, whatever fails on the way', async ({
      page,
      signUp,
      backEnd: { store },
    }) => {
      const account = await signUp({ account_type: 'regular' });
      await addHome(account);
      await page.goto('/schedule-list');
      const refusal = { status: 422, json: { error: { message: 'Not now.' } } };
      // With times set to 1 the route answers a single request and then steps aside, so "Try
      // Again" reaches the real back end.
      await page.route('**/payment-methods*', (route) => route.fulfill(refusal), { times: 1 });
      await press(page, 'Book Job(s)');
      await press(page, 'Try Again');
      await expect(page.getByRole('button', { name: 'Review Booking' })).toBeDisabled();
      // The pro is chosen before the service here, and the choice has to survive both the service
      // and the way to the confirm page and back.
      await choosePro(page, /Any Rating/);
      await choose(page, 'Weekly');
      await expect(summary(page)).toContainText(/2\.5 Hour Cleaning - Weekly.*Starts .*\$125/);
      // Kept word for word, to compare with the summary after the return from the confirm page.
      const chosen = await summary(page).innerText();
      await press(page, 'Review Booking');
      await expect(radio(page, /^Pay Now - \$125/)).toBeChecked();

      // The wide layout has a back button of its own, while the phone run uses the browser's back.
      // Both must lead to the same restored choice.
      await (width === 'wide' ? page.getByRole('button', { name: /back/i }).last().click() : page.goBack());
      // The expected text was read with innerText, so the check has to read it the same way. The
      // default, textContent, also includes text that CSS hides and treats line breaks
      // differently.
      await expect(summary(page)).toHaveText(chosen, { useInnerText: true });
      await expect(page.getByRole('combobox', { name: 'Pro' })).toContainText('Any Rating');
      await expect(day(page, 2).first()).toBeChecked();
      await press(page, 'Review Booking');

      await typeCard(page, '4242424242424242');
      await enterCode(page);
      // This refusal never reaches the back end, so no plan exists after the first press, although
      // card and code were already entered.
      await page.route(PLANS, (route) => route.fulfill(refusal), { times: 1 });
      await press(page, 'Complete Booking');
      await expect(page.getByText('Not now.')).toBeVisible();
      // Here the request is carried out by the back end and only its answer is dropped. The plan
      // exists, but the page sees a lost connection, so the third press must end in that plan and
      // not in a second one.
      await page.route(PLANS, (route) => route.fetch().then(() => route.abort()), { times: 1 });
      await press(page, 'Complete Booking');
      await expect(page.getByText('No connection.')).toBeVisible();
      await press(page, 'Complete Booking');
      await expect(page.getByText("You're Scheduled!").first()).toBeVisible();

      if (width === 'narrow') {
        await page.goBack();
        await expect(page.getByRole('heading', { name: '2.5 Hour Cleaning Booked' })).toBeVisible();
      }
      const { accountId } = account;
      // Three presses with the same card must leave one saved card, and the line after it asks the
      // same of the plan.
      expect(await account.get(`${API}/payment-methods`)).toHaveLength(1);
      expect(store.list(plans, accountId)).toHaveLength(1);
      // The code is worth $25, so its credit is found by the amount 2500. A code redeemed on more
      // than one of the presses would show up here as further entries.
      const gifts = store.list(credits, accountId).filter(({ amount }) => amount === 2500);
      // The cleaning costs 12500 and the gift covers 2500, so the charges must come to 10000.
      // Comparing both values in one array shows them together when the check fails.
      expect([gifts.length, sum(store.list(charges, accountId))]).toEqual([1, 10000]);
      await page.goto('/schedule-list');
      // A second button with this name proves that the weekly plan put more than one visit on the
      // schedule.
      await expect(page.getByRole('button', { name: /^2\.5 Hour Cleaning/ }).nth(1)).toBeVisible();
    });

    test('a raised rate and a declined card end in one booking', async ({ page, signIn, backEnd }) => {
      const { store } = backEnd;
      const { accountId } = await signIn('qavo905@example.com');
      // The account may have earlier charges, so the final check looks at the difference from this
      // sum.
      const before = sum(store.list(charges, accountId));
      await page.goto('/book-job');
      await choose(page, 'One Time (+25%)');
      // $125 with 25% on top is $156.25, which the page shows as $156.
      await expect(summary(page)).toContainText('$156');
      await press(page, 'Review Booking');
      await expect(page.getByText('Total: $156')).toBeVisible();

      // The confirm page keeps the draft in its history state, which is where the test finds the
      // pros that the booking will ask for.
      const { draft } = await page.evaluate(() => history.state);
      // The rate goes up for each pro in the draft, so none of them is left at the old one. At
      // 6400 an hour, 2.5 hours come to $160, and the 25% for a single job makes it the $200
      // offered below.
      for (const homekeeper_id of draft.body.homekeeper_ids)
        raiseRate(backEnd, { homekeeper_id, minimum_rate: 6400 });
      // Done while the confirm page is already open, so the page learns of the declining card when
      // it books. The raised price is met first, then the card.
      makePrimary(store, accountId, saveCard(store, accountId, cardToken('0341', 'fails')));
      await press(page, 'Book Now');
      await press(page, 'Raise My Price to $200 & Book');
      await typeCard(page, '4242424242424242');
      await press(page, 'Save & Book');
      await expect(page.getByText('2.5 Hour Cleaning Booked').first()).toBeVisible();
      expect(store.list(jobs, accountId)).toHaveLength(1);
      // Only charges that succeeded count, so a record of the declined attempt cannot add to the
      // 20000.
      expect(
        sum(store.list(charges, accountId).filter(({ status }) => status === 'succeeded')) - before,
      ).toBe(20000);
    });

    test('a plan has as many times as the frequency on the screen', async ({ page, signIn }) => {
      await signIn('qavo905@example.com');
      // Only a time is handed over, without a date, so the day is still open while 11:00am is
      // already preferred.
      await open(page, '/book-job', { providedStartTime: '11:00AM' });
      await radio(page, /^2\.5 Hour Cleaning \$/).check();
      await press(page, 'More');
      await radio(page, '3x Per Week').click();
      const modal = page.getByRole('dialog', { name: 'Select Times' });
      await expect(modal).toContainText('at 11:00am');
      await expect(modal.getByRole('radiogroup')).toHaveCount(6);
      await modal.getByRole('radiogroup').nth(1).getByRole('radio').first().click();
      // Picking a time shortens the list from six days to four. Waiting for that keeps the next
      // press from landing on the old list.
      await expect(modal.getByRole('radiogroup')).toHaveCount(4);
      // Two times are pressed in the modal. Together with the 11:00am that the page was opened
      // with, they make the three starts expected in the summary.
      await modal.getByRole('radio').first().click();
      // What is picked counts, also when the modal is left by the browser's back.
      if (width === 'narrow') await page.goBack();
      await expect(summary(page).getByText('Starts')).toHaveCount(3);

      // Going back to one visit a week must drop the two extra times, both in the summary and in
      // the request that is sent.
      await radio(page, 'Weekly').click();
      await expect(summary(page).getByText('Starts')).toHaveCount(1);
      await press(page, 'Review Booking');
      // The wait begins before the press, since a request that is already gone would not be
      // caught.
      const sent = page.waitForRequest(PLANS);
      await press(page, 'Book Now');
      // toMatchObject allows further fields in objects but compares the length of arrays, so
      // exactly one date may be sent. The 11:00am of the screen travels as 11:00.
      expect((await sent).postDataJSON()).toMatchObject({
        frequency: 'every_week',
        dates: [{ time: '11:00' }],
      });
    });
  });
}

test('German names the same sums', async ({ page, signIn }) => {
  const account = await signIn('qavo905@example.com');
  await account.post(`${API}/metadata`, { key: 'language', value: 'de' });
  // The service comes with the values, so the test need not find it by a translated name.
  await open(page, '/book-job', { defaultBookingKey: 'regular_cleaning.two_and_a_half_hours' });
  // The pattern stops before the percent sign and so depends neither on the translated words nor
  // on how German spaces the sign.
  await radio(page, /\(\+25/).click();
  await page.locator('app-day-times').getByRole('radio').first().click();
  await expect(summary(page)).toContainText('$156');
  await press(page, 'Buchung prüfen');
  await expect(page.locator('app-confirm-booking-page')).toContainText('$156');
});

test('VESK+ lowers the price once it is added, and no longer once it is removed on the confirm page', async ({
  page,
  signIn,
}) => {
  await signIn('qavo905@example.com');
  await page.goto('/book-job');
  await expect(page.getByText('Select Service').first()).toBeVisible();
  // localStorage belongs to an origin, so it can be set only once a page of the app is open. The
  // reload lets the app start with the value in place.
  await page.evaluate(() => localStorage.setItem('bookingExperiment', 'rental-v3'));
  await page.reload();
  await radio(page, /^2\.5 Hour Cleaning \$/).check();
  await radio(page, 'One Time').click();
  await press(page, 'Add VESK+ to Checkout');
  // The sum without VESK+ stays in front of the lowered one: $156 with the 25% for a single job,
  // $125 without it.
  await expect(summary(page)).toContainText('$156 $125');
  await day(page, 2).first().click();
  await press(page, 'Review Booking');
  await press(page, 'remove');
  await press(page, 'Go Back');
  // The removal happened on the confirm page, so this checks that it travelled back to the page
  // before. The button for removing must be gone as well, or the two pages would disagree.
  await expect(summary(page)).not.toContainText('$125');
  await expect(page.getByRole('button', { name: 'Remove Subscription' })).toBeHidden();
});

test("VESK+ that is removed on the confirm page also stays removed after the panel's back arrow", async ({
  page,
  signUp,
}) => {
  await addHome(await signUp({ account_type: 'regular' }));
  await page.goto('/schedule-list');
  await press(page, 'Book Job(s)');
  await choose(page, 'One Time (+25%)');
  await page.evaluate(() => localStorage.setItem('bookingExperiment', 'rental-v2a'));
  await press(page, 'Review Booking');
  await press(page, 'Back');
  await press(page, 'Add VESK+');
  await press(page, 'Review Booking');
  await press(page, 'remove');
  // Waits until the removal has taken effect before stepping back. Otherwise the panel could
  // return with the state from before it.
  await expect(page.getByRole('button', { name: 'remove' })).toBeHidden();
  await press(page, 'Back');
  await expect(page.getByRole('button', { name: 'Add VESK+' })).toBeVisible();
});

test('the day and time that were pressed on the schedule are chosen, and a request starts on that day', async ({
  page,
  signIn,
}) => {
  const account = await signIn('qavo905@example.com');
  const [{ timezone }] = await account.get(`${API}/addresses`);
  // Counted in the property's time zone, because the machine that runs the test may already be on
  // another date.
  const pressed = DateTime.now().setZone(timezone).plus({ days: 9 });
  await open(page, '/book-job', {
    providedStartDate: pressed.toFormat('MM-dd-yyyy'),
    providedStartTime: '9:30am',
  });
  await radio(page, /^2\.5 Hour Cleaning \$/).check();
  await radio(page, 'One Time (+25%)').click();
  // The handed-over day and hour have to be chosen without a press on the list, for instance as
  // "Tue Mar 4 9:30am".
  await expect(summary(page)).toContainText(`${pressed.toFormat('EEE MMM d')} 9:30am`);
  await press(page, 'Request time');
  const start = page.getByRole('group', { name: 'Earliest Start' });
  await expect(start.getByLabel('Date')).toHaveValue(pressed.toFormat('MMMM d, yyyy'));
});

test('the list of times opens at the day that was pressed when its hour is not on offer', async ({
  page,
  signIn,
}) => {
  const account = await signIn('qavo905@example.com');
  const [{ timezone }] = await account.get(`${API}/addresses`);
  const pressed = DateTime.now().setZone(timezone).plus({ days: 9 });
  await open(page, '/book-job', {
    providedStartDate: pressed.toFormat('MM-dd-yyyy'),
    providedStartTime: '6:00am',
  });
  await radio(page, /^2\.5 Hour Cleaning \$/).check();
  await radio(page, 'One Time (+25%)').click();
  // Being in the page is not enough, since a later day in a long list is there but scrolled out of
  // sight. The heading has to be inside the viewport.
  await expect(page.getByRole('heading', { name: pressed.toFormat('EEEE MMM d') })).toBeInViewport();
});

test('a job that was booked elsewhere for the same day is not taken for the reviewed one', async ({
  page,
  signIn,
}) => {
  const account = await signIn('qavo905@example.com');
  await page.goto('/book-job');
  await choose(page, 'Weekly');
  await press(page, 'Review Booking');
  await expect(page.getByText('Total: $125')).toBeVisible();
  // Reading the property, service and date from the draft makes the other job as similar as it can
  // be. Only the time is set apart, to 14:00.
  const { address_id, service_type_key, dates } = await page.evaluate(() => history.state.draft.body);
  const booking = { service_type_key, preferred_start_date: dates[0].date, preferred_start_time: '14:00' };
  // Sent through the API, so the open page hears nothing of it until it is visited again.
  await account.post(`${API}/bookings`, { address_id, booking });
  await press(page, 'Go Back');
  await press(page, 'Review Booking');
  // The button still being there shows that the page did not take the other job for a finished
  // booking of its own draft.
  await expect(page.getByRole('button', { name: 'Book Now' })).toBeVisible();
});

test('a pro without times says why, and has times at the rate that they ask', async ({ page, signIn }) => {
  await signIn('weekly@example.com');
  await open(page, '/book-job', { bookingType: 'add_one_time_job' });
  await choosePro(page, /Felix/);
  await radio(page, /^2\.5 Hour Cleaning \$/).check();
  // One pro has no times at all, while the next has some as soon as the rate is raised. The page
  // has to tell these two cases apart.
  await expect(page.getByRole('heading', { name: 'Fully Booked' })).toBeVisible();
  await choosePro(page, /Sofia/);
  await press(page, 'Change Rates to $160');
  await expect(page.getByText('Rates updated!')).toBeVisible();
  await expect(day(page, 0).first()).toBeVisible();
  await expect(summary(page)).toContainText('$160');
});

test("a private pro's time stays while another day is listed, and needs no card", async ({
  page,
  signIn,
  backEnd,
}) => {
  const { accountId } = await signIn('cabin@example.com');
  freeAllDays(backEnd, accountId);
  await open(page, '/book-job', { bookingType: 'add_one_time_job' });
  await page.locator('app-service-cards').getByRole('radio').first().check();
  await page.getByRole('radiogroup', { name: 'Select Time' }).getByRole('radio').first().click();
  // The placeholder disappears once a time is chosen, so the text that is read next is the
  // finished summary.
  await expect(summary(page)).not.toContainText('Select Date & Time');
  const chosen = await summary(page).innerText();
  await page.getByRole('combobox', { name: 'Select Date' }).click();
  await page.getByRole('option').nth(3).click();
  // The newly listed day has no checked time, yet the summary below must still name the one chosen
  // before. The choice is thus not tied to the list that is showing.
  await expect(
    page.getByRole('radiogroup', { name: 'Select Time' }).getByRole('radio', { checked: true }),
  ).toBeHidden();
  await expect(summary(page)).toHaveText(chosen, { useInnerText: true });
  await press(page, 'Review Booking');
  await press(page, 'Book Now');
  await expect(page.getByText(/Booked/).first()).toBeVisible();
});

test('"Click here" leads from a private pro to all times, with service and frequency kept', async ({
  page,
  signIn,
}) => {
  await signIn('cabin@example.com');
  await open(page, '/book-job', { bookingType: 'add_one_time_job' });
  await page.locator('app-service-cards').getByRole('radio').first().check();
  await page.getByRole('radiogroup', { name: 'Select Time' }).getByRole('radio').first().click();
  await press(page, 'Click here');
  // Nothing is chosen again after the link, so the page can search only with what it kept from
  // before.
  await expect(page.getByText('Unfortunately there is no availability in your area')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Review Booking' })).toBeDisabled();
});

test('a job is moved within its own category, with the answers that it had', async ({ page, signIn }) => {
  await signIn('qavo905@example.com');
  await open(page, '/book-job', { bookingType: 'add_one_time_job', categoryId: 74 });
  await radio(page, /^Drain Cleaning/).check();
  await day(page, 2).first().click();
  await press(page, 'Review Booking');
  await expect(page.getByText('Please fill out all required fields.')).toBeVisible();
  // The first review is meant to fail: the page must name the problem and put the focus on an
  // unanswered question.
  await expect(page.getByLabel('Which room is it in?')).toBeFocused();
  await page.getByLabel('Which room is it in?').fill('Kitchen');
  await radio(page, 'A clog').check();
  await press(page, 'Review Booking');
  // Set up before the press so that the answer cannot be missed. The booking's id in it is needed
  // for the move below.
  const reply = page.waitForResponse(`**/${API}/bookings`);
  await press(page, 'Book Now');
  const { booking_id: bookingId } = await (await reply).json();

  // The original job's data is handed over empty, so the answer "Kitchen" cannot come from there.
  await open(page, '/book-job', { bookingType: 'reschedule_job', bookingId, originalJobData: {} });
  await radio(page, /^Drain Cleaning/).check();
  await expect(page.getByLabel('Which room is it in?')).toHaveValue('Kitchen');
  await day(page, 4).first().click();
  await press(page, 'Review Booking');
  const moved = page.waitForResponse(`**/${API}/bookings/${bookingId}/reschedule`);
  await press(page, 'Book Now');
  expect((await moved).ok()).toBe(true);
});

test('a job or a plan that is moved stays until the one pro who is asked says yes', async ({
  page,
  signIn,
  backEnd: { store },
}) => {
  const { accountId } = await signIn('weekly@example.com');
  const [visit] = store
    .list(bookings, accountId)
    .filter(({ service_type_key: key, plan_id }) => key.startsWith('regular') && plan_id)
    .slice(1);
  // The second matching visit of a plan is taken, and its booking and plan serve the two cases
  // below. The sample data has to hold at least two such visits, or this fails at once.
  const { id: bookingId, plan_id: planId } = visit!;
  // One case moves a single job, the other the whole plan. The presence of planId tells them apart
  // in the steps that differ, such as choosing a frequency.
  for (const [moved, text] of [
    [{ bookingType: 'reschedule_job', bookingId }, /^The job on \w{3} \d+ stays until Felix says yes\.$/],
    [{ bookingType: 'reschedule_plan', planId }, 'The plan stays until Felix says yes.'],
  ] as const) {
    await open(page, '/book-job', moved);
    await choosePro(page, /Felix/);
    await radio(page, /^2\.5 Hour Cleaning/).check();
    if ('planId' in moved) await radio(page, /^Weekly/).click();
    await press(page, 'Request Job with Felix Adeyemi');
    // Late in the day, no day is chosen yet.
    await page.getByRole('dialog').getByRole('checkbox', { name: /day / }).nth(1).check();
    await press(page, 'Review Request');
    await expect(page.getByText(text)).toBeVisible();
    await press(page, 'Request Pro');
    await expect(page.getByText('Felix Requested')).toBeVisible();
    const request = store.list(proRequests, accountId).at(-1);
    // For a job the request must name that very booking and no plan. For a plan it names the plan,
    // and the visit that it replaces may be any, so only its type is checked.
    expect([request?.replaces[0], request?.replaced_plan_id]).toEqual([
      'planId' in moved ? expect.any(Number) : bookingId,
      'planId' in moved ? planId : undefined,
    ]);
  }
  // Both requests are still unanswered, so no job may be cancelled yet.
  expect(store.list(jobs, accountId).some(isCancelled)).toBe(false);
});

test('a substitute for a private pro costs what the page says', async ({ page, signIn, backEnd }) => {
  const account = await signIn('home@example.com');
  const { accountId } = account;
  await account.put(`${API}/settings`, { billing: { charge: { type: 'after_cleaning' } } });
  const { store } = backEnd;
  const job = store.list(jobs, accountId).findLast(({ job_progress }) => job_progress === 'scheduled')!;
  const [share] = sharesOf(store, accountId, job);
  // The job needs a pro who drops out before a substitute can be asked for, so the pro with the
  // first share in it is called out.
  callOut(backEnd, accountId, { job_id: job.id, homekeeper_id: share!.homekeeper_id });

  await page.goto(`/job/${job.address_id}/${job.id}`);
  await expect(page.getByText('takes the job, it costs $138.')).toBeVisible();
  await page.goto(`/request-substitute/${job.id}`);
  // Times end in "am" or "pm", so the pattern finds the ordinary ones and passes over boxes whose
  // names end otherwise.
  await page.getByRole('checkbox', { name: /m$/ }).first().check();
  await press(page, 'Review Request');
  await expect(page.getByText('Total: $138')).toBeVisible();
  await press(page, 'Go Back');
  await page.getByRole('checkbox', { name: 'confirmed' }).first().click();
  await expect(page.getByText('Total: $138')).toBeVisible();
  await press(page, 'Book Now');
  // Polled, because the press returns before the back end has stored the new price. The $138 of
  // the page must arrive as 13800 cents.
  await expect.poll(() => store.get(bookings, accountId, job.booking_id)?.price).toBe(13_800);
});

test('a job without its pro gets a substitute request, and backup times', async ({
  page,
  signIn,
  backEnd: { store },
}) => {
  const account = await signIn('weekly@example.com');
  const [home] = await account.get(`${API}/addresses`);
  const { substitute_available_for_job_id: jobId } = await account.get(
    `${API}/addresses/${home.id}/substitute-available`,
  );
  await page.goto(`/request-substitute/${jobId}`);
  await press(page, 'Review Request');
  await expect(page.getByText('Please select one or more times for the request.')).toBeVisible();
  const ordinary = page.getByRole('checkbox', { name: /m$/ });
  for (const index of [0, 1, 2]) await ordinary.nth(index).check();
  // Three boxes are ticked and the middle one is cleared again, so two times remain. They are the
  // two that the backup page must show as checked.
  await ordinary.nth(1).uncheck();
  // Pressing a confirmed time turns the request into a direct booking. After going back, the
  // review must offer the request with the ordinary times again.
  await page.getByRole('checkbox', { name: 'confirmed' }).first().click();
  await expect(page.getByRole('button', { name: 'Book Now' })).toBeVisible();
  await press(page, 'Go Back');
  await press(page, 'Review Request');
  await press(page, 'Request Job');
  await expect(page.getByText('Substitute Requested').first()).toBeVisible();

  const bookingId = store.get(jobs, account.accountId, jobId)?.booking_id;
  await open(page, '/job-backup-times', { bookingId });
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(2);
  const lastDay = page.getByRole('group', { name: /day / }).last();
  await lastDay.getByRole('button', { name: 'Add Backup Times' }).click();
  await lastDay.getByRole('checkbox').last().check();
  await press(page, 'Save Changes');
  // Leaving the page marks the end of saving, so the API is not asked too early.
  await expect(page).not.toHaveURL(/job-backup-times/);
  const saved: { selected: boolean }[] = await account.get(`${API}/bookings/${bookingId}/backup-times`);
  // Two times from the request and one added on the last day make three.
  expect(saved.filter(({ selected }) => selected)).toHaveLength(3);
});

test('the boxes that testers tick decide how the pros are offered', async ({ page, signIn }) => {
  await signIn('qavo905@example.com');
  await page.goto('/schedule-list');
  await press(page, 'Book Job(s)');
  await press(page, 'Control');
  // A hidden check also passes while the page is still empty, so the test first waits for
  // something that does appear.
  await expect(page.getByText('Select Service').first()).toBeVisible();
  await expect(page.getByText('Star Rating')).toBeHidden();
});

test('a person without a property adds one and goes on with the booking', async ({ page, signUp }) => {
  await signUp({ account_type: 'regular' });
  await page.goto('/book-job');
  await page.getByLabel('Address').fill('123 Main Street, Austin, TX 78701');
  // The typed text alone is not enough here; the address is taken from the suggestions.
  await page.getByRole('option').first().click();
  await press(page, 'Add Property');
  await expect(page.getByText('Select Service').first()).toBeVisible();
});

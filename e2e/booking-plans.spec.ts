/*
 * Drives the customer pages in a browser against a running backend and checks how bids, plans and
 * single jobs are booked, moved and cancelled. A test signs in, prepares jobs through the API or
 * by calling backend functions directly, acts on the page, and then compares visible text or
 * stored jobs with what it expects. Store and page show the same account, so a change made behind
 * the page's back, such as a dearer quote, meets the page as news. The first group of tests runs
 * at two screen sizes, and the rest run once.
 */
import type { Page } from '@playwright/test';
import { DateTime } from 'luxon';
import { createJob, requestJob } from '../backend/jobs/new-jobs.ts';
import { addDays, todayAt, windowFrom } from '../backend/jobs/times.ts';
import { paidFor } from '../backend/money/ledger.ts';
import { makePrimary, saveCard } from '../backend/money/methods.ts';
import { sendQuote } from '../backend/outside/pros-asked.ts';
import { completeJob } from '../backend/outside/pros-at-work.ts';
import { createPro } from '../backend/pros/private-pros.ts';
import { bids } from '../backend/records/bid.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { cardToken } from '../backend/samples/cards.ts';
import type { RunningServer } from '../backend/server.ts';
import { loseAnswer } from './support/failing-requests.ts';
import { openWith } from './support/open-with.ts';
import { press, typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const WEEKLY = 'weekly@example.com';
/**
 * The number that stands for plumbing both in a pro's service types and in the category that a
 * page is opened with.
 */
const PLUMBING = 74;

/**
 * Reads the store and not the page, so it shows what was really booked. The kind is a prefix:
 * 'pool' finds 'pool_cleaning.one_hour', and 'regular_cleaning.one' finds the one-hour cleanings
 * but not 'regular_cleaning.two_and_a_half_hours'. Callers rely on the date order when they take
 * the jobs apart by position, and on cancelled jobs being left out.
 */
const jobsOf = ({ store }: RunningServer, { accountId }: Account, kind: string) =>
  store
    .list(jobs, accountId)
    .filter((job) => !isCancelled(job) && job.service_type_key.startsWith(kind))
    .sort((a, b) => a.date.localeCompare(b.date));

/** A request that waits for a pro, in the plan of the single jobs. */
async function requestPoolCleaning(backEnd: RunningServer, account: Account): Promise<void> {
  const [home] = await account.get(`${API}/addresses`);
  const order = { address_id: home.id, service_type_key: 'pool_cleaning.one_hour' };
  // The day is counted from today at the property, not from today where the test runs, as the two
  // can differ around midnight.
  const window = windowFrom(addDays(todayAt(home), 2), '09:00', order.service_type_key);
  requestJob(backEnd, account.accountId, order, window);
}

/**
 * Both names are matched exactly, because Playwright otherwise accepts a part of a name: 'Pro'
 * would also find 'Property', and two hits make the click fail.
 */
async function choose(page: Page, name: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name, exact: true }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
  // Waits until the list has closed. Otherwise the next choice could look for its option in the
  // list that is still open.
  await expect(page.getByRole('option')).toHaveCount(0);
}

/** On the page that books: the first free time of a later day. `told` is what the next page says about the old work. */
async function bookLaterTime(page: Page, told = ''): Promise<void> {
  // Matches group names like "Monday Jan 5". Counting starts at zero, so the next line takes the
  // fifth such day.
  const days = page.getByRole('radiogroup', { name: /day \w{3} \d/ });
  await days.nth(4).getByRole('radio').last().click();
  await press(page, 'Review Booking');
  if (told) await expect(page.getByText(told)).toBeVisible();
  // The wait begins before the press, since an answer that came in between would be missed.
  // Awaiting it afterwards also makes sure that the backend has finished before a caller reads the
  // store.
  const moved = page.waitForResponse('**/reschedule');
  await press(page, 'Book Now');
  expect((await moved).ok()).toBe(true);
}

// With `as const` the first entry keeps the type 'wide' or 'narrow', so the comparisons with
// `width` below are checked by the compiler. Each test in the loop is registered once for each
// size.
for (const [width, device] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(width, () => {
    test.use(device);

    test('a bid is accepted for the price shown, and not for another', async ({ page, signIn, backEnd }) => {
      const account = await signIn(WEEKLY);
      const { accountId } = account;
      await page.goto('/schedule-list');
      await page.getByText('View Bids').click();
      // The pattern ends in a space, so it matches a first name that is followed by something
      // else. Both locators are looked up anew at each use and so survive the page being drawn
      // again.
      const [gus, noor] = [/^Gus /, /^Noor /].map((name) => page.getByRole('group', { name }));
      await expect(gus!).toContainText(/\$145\s*Parts are extra\./);
      await expect(page.getByRole('button', { name: 'Review Booking' })).toBeDisabled();
      // Choosing Noor's time first and Gus's after it shows that the bids share one choice: the
      // summary follows the first, and after the second just one radio is checked on the page.
      await noor!.getByRole('radio', { name: '10:00am' }).click();
      await expect(page.locator('app-running-summary')).toContainText('$150');
      await gus!.getByRole('radio', { name: '10:00am' }).click();
      await expect(page.getByRole('radio', { checked: true })).toHaveCount(1);
      await press(page, 'Review Booking');
      await expect(page.getByRole('heading', { name: 'For Home' })).toBeVisible();
      await expect(page.getByText('Total: $160')).toBeVisible();

      // The bid with notes is the one whose group showed "Parts are extra." above, so this finds
      // Gus's bid without knowing his id. Its job_id serves until the end of the test.
      const { job_id, homekeeper_id, offers } = backEnd.store
        .list(bids, accountId)
        .find(({ notes }) => notes)!;
      // Amounts are in cents, so 17000 is $170. Every offer gets the same new amount, so the
      // chosen 10:00am costs more than the $160 on the page, whichever offer it came from.
      const dearer = offers.map((offer) => ({ ...offer, amount: 17000 }));
      // The quote changes while the page still shows the old total. The Confirm that follows must
      // therefore be refused and not booked at either price.
      sendQuote(backEnd, accountId, { job_id, homekeeper_id, offers: dearer });
      await press(page, 'Confirm');
      await expect(page.getByText('The price of this quote has changed.')).toBeVisible();

      await press(page, 'Go Back');
      // Going back keeps the chosen pro and time but shows the new price, so the person agrees to
      // $170 before confirming again.
      await expect(page.locator('app-running-summary')).toContainText(/Gus .* 10:00am\s*\$170/);
      await press(page, 'Review Booking');
      const { store } = backEnd;
      // The failing card becomes the primary one after the new price has been reviewed. The next
      // Confirm can thus fail because of the card and no longer because of the price.
      makePrimary(store, accountId, saveCard(store, accountId, cardToken('0341', 'fails')));
      await press(page, 'Confirm');
      await expect(page.getByText('Your card was declined. Please update your card here:')).toBeVisible();
      await typeCard(page, '4242424242424242');
      await press(page, 'Confirm');
      // The two layouts end differently: the narrow one moves on to the schedule, while the wide
      // one stays and closes its dialog.
      if (width === 'narrow') await expect(page).toHaveURL(/\/schedule$/);
      else await expect(page.getByRole('dialog')).toHaveCount(0);
      if (width === 'narrow') {
        // One step back must lead to the list and not to the confirmation, from which the same bid
        // could be accepted again.
        await page.goBack();
        await expect(page).toHaveURL(/\/schedule-list$/);
      }
      await expect(page.getByText('View Bids')).toBeHidden();
      // An array in toMatchObject must have the same length, so this also proves that exactly one
      // live plumbing job is left. With `search` null, it is no longer looking for a pro.
      expect(jobsOf(backEnd, account, 'plumbing')).toMatchObject([{ start_time: '10:00', search: null }]);
      completeJob(backEnd, accountId, { job_id });
      // The ledger must hold the $170 that was confirmed last, not the $160 that was first
      // reviewed.
      expect(paidFor(backEnd.store, accountId, { purpose: 'job', job_id })).toBe(17000);
    });

    test('one plan is moved and another cancelled', async ({ page, signIn, backEnd }) => {
      const account = await signIn(WEEKLY);
      // Gives the account a single job beside its weekly cleaning, so that the plans page has two
      // groups and each action can be checked against the other one.
      await requestPoolCleaning(backEnd, account);
      const before = jobsOf(backEnd, account, 'regular_cleaning');
      // Used twice, because moving the plan leaves this page. Loading it again also makes the
      // second half start from what the backend has stored.
      const openPlans = async () => {
        await page.goto('/schedule-list');
        await page.getByRole('button', { name: /Edit Plan/ }).click();
      };
      await openPlans();
      await expect(page.getByRole('group', { name: /Week/ })).toContainText(/\w{3} \w{3} \d+ at 9:30am/i);
      await expect(page.getByRole('group', { name: 'One Time Job' })).toContainText(
        /With Pros from VESK\s*1 Pending Job Request\s*Reschedule Job\s*Add Job\s*Cancel Job/,
      );
      await press(page, 'Reschedule Plan');
      // The name is anchored at its start and the dot is escaped, so that just a label that begins
      // with "2.5 Hour Cleaning $" fits.
      await page.getByRole('radio', { name: /^2\.5 Hour Cleaning \$/ }).check();
      await page.getByRole('radio', { name: 'Weekly', exact: true }).click();
      await bookLaterTime(page, '1 job of the current plan before then is cancelled.');
      const after = jobsOf(backEnd, account, 'regular_cleaning');
      // More than one job shows that the moved plan still repeats and has not shrunk to a single
      // visit. The next line makes sure that no live cleaning keeps the start time of the old
      // plan's first job.
      expect(after.length).toBeGreaterThan(1);
      expect(after.map(({ start_time }) => start_time)).not.toContain(before[0]?.start_time);

      await openPlans();
      await press(page, 'Cancel Job');
      // The page behind the question has a "Cancel Job" button too, so the clicks below are
      // limited to the dialog.
      const question = page.getByRole('alertdialog', { name: 'Cancel Job?' });
      const refusal = { status: 422, json: { error: { message: 'Not now.' } } };
      // Answers just one request with the refusal. The first click shows the message and leaves
      // the question open, and the second click reaches the real backend.
      await page.route('**/cancel', (route) => route.fulfill(refusal), { times: 1 });
      await question.getByRole('button', { name: 'Cancel Job' }).click();
      await expect(question).toContainText('Not now.');
      await question.getByRole('button', { name: 'Cancel Job' }).click();
      await expect(page).toHaveURL(width === 'wide' ? /\/schedule$/ : /\/schedule-list$/);
      expect(jobsOf(backEnd, account, 'pool')).toEqual([]);
      // Comparing the complete jobs, not just their number, shows that cancelling the pool request
      // changed nothing in the plan.
      expect(jobsOf(backEnd, account, 'regular_cleaning')).toEqual(after);
    });

    test('one job is skipped and another moved; the rest stay', async ({ page, signIn, backEnd }) => {
      const account = await signIn(WEEKLY);
      // The jobs come in date order, so the second is skipped, the third is moved, and the first
      // and the later ones must come through unchanged.
      const [first, skipped, moved, ...rest] = jobsOf(backEnd, account, 'regular_cleaning');
      await openWith(page, 'reschedule-cancel', { bookingId: skipped!.booking_id });
      await press(page, 'Skip Job');
      await page.getByRole('alertdialog').getByRole('button', { name: 'Skip Job' }).click();
      await expect(page.getByText('Job skipped')).toBeVisible();
      await expect(page).not.toHaveURL(/reschedule-cancel/);

      await openWith(page, 'reschedule-cancel', { bookingId: moved!.booking_id });
      // The job's own time must not keep its pro busy.
      const search = page.waitForRequest(new RegExp(`available-times.*reschedule_job_id=${moved!.id}\\b`));
      await press(page, 'Reschedule Job');
      await expect(page.getByRole('combobox', { name: 'Pro' })).toContainText('Ingrid');
      await page.getByRole('radio', { name: /^2\.5 Hour Cleaning \$/ }).check();
      // The wait was set up before the press, since the page may ask for free times as soon as it
      // opens. The `\b` in its pattern keeps job 12 from being taken for job 123.
      await search;
      await bookLaterTime(page);
      const after = jobsOf(backEnd, account, 'regular_cleaning');
      // The moved job is taken out by its id. What is left must be equal to the untouched jobs, so
      // the skipped one has to be gone from the live jobs.
      expect(after.filter(({ id }) => id !== moved!.id)).toEqual([first, ...rest]);
      expect(after.find(({ id }) => id === moved!.id)?.date).not.toBe(moved!.date);
    });
  });
}

test('a plan that a host moves, and moves on after a lost answer, keeps its pro and repeats as before', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const properties = await account.get(`${API}/addresses?includes=plans`);
  const casa = properties.find((one: { address_name: string }) => one.address_name === 'South Congress Casa');
  const loss = page.getByText('This cancels all coming jobs of the plan.');
  // One complete move through the page, made once with a lost answer and once without. The check
  // of the pro in the second round shows that the first attempt did not take Elena off the plan.
  const moveTo = async (time: string) => {
    await openWith(page, 'plans', { address: { id: casa.id } });
    await press(page, 'Reschedule Plan');
    await expect(page.getByRole('combobox', { name: 'Pro', exact: true })).toHaveText('Elena Petrova');
    await choose(page, 'Job time', time);
    // Turning the plan into a single job would end it, so the warning must appear. It must go away
    // when Weekly is chosen again, and the form is then sent as a weekly plan.
    await choose(page, 'Frequency', 'One Time');
    await expect(loss).toBeVisible();
    await choose(page, 'Frequency', 'Weekly');
    await expect(loss).toBeHidden();
    await page.getByTestId('submit-job').click();
  };
  // Has to be in place before the first submit. The page then reports no connection, whatever
  // became of the move itself.
  await loseAnswer(page, 'customer/plans');
  await moveTo('2:30pm');
  await expect(page.getByText('No connection.')).toBeVisible();
  await moveTo('3:00pm');
  await expect(page.getByText('Job rescheduled')).toBeVisible();
  // Leaves out today's job and the other properties.
  const coming = jobsOf(backEnd, account, 'pool').filter(
    ({ address_id, date }) => address_id === casa.id && date > todayAt(casa),
  );
  expect(coming.length).toBeGreaterThan(1);
  // A set drops repeated values, so this holds only if every coming job starts at 3:00pm. One job
  // left at the 2:30pm of the first attempt would add '14:30' and fail.
  expect(new Set(coming.map(({ start_time }) => start_time))).toEqual(new Set(['15:00']));
});

test('a job that becomes a plan keeps its note', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  // Taken before anything is moved, because the new plan's jobs are recognised below by not being
  // among these.
  const known = jobsOf(backEnd, account, 'regular');
  // The list is in date order, so searching from the end gives the latest scheduled job of a
  // private pro.
  const job = known.findLast(({ job_progress, is_private }) => job_progress === 'scheduled' && is_private)!;
  await account.post(`${API}/booking-notes`, { booking_id: job.booking_id, type: 'text', text: 'Side gate' });
  await openWith(page, 'reschedule-cancel', { bookingId: job.booking_id });
  await press(page, 'Reschedule Job');
  await expect(page.getByLabel('Job note (optional)')).toHaveValue('Side gate');
  await choose(page, 'Frequency', 'Weekly');
  await page.getByTestId('submit-job').click();
  await expect(page.getByText('Job rescheduled')).toBeVisible();
  // New jobs have higher ids than the known ones: with 3, 7 and 9 known, 12 counts as new and 8
  // does not. The date order makes the hit the first job of the new plan.
  const first = jobsOf(backEnd, account, 'regular').find(({ id }) => known.every((plan) => plan.id < id));
  // The note was written for the old booking and is looked for under the new one, so it must have
  // been carried over.
  expect(await account.get(`${API}/booking-notes?booking_id=${first!.booking_id}`)).toMatchObject([
    { text: 'Side gate' },
  ]);
});

test('a single job that is moved from the plans brings its note, its pro and its day', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const properties = await account.get(`${API}/addresses`);
  const studio = properties.find(
    (one: { address_name: string }) => one.address_name === 'Ocean Beach Studio',
  );
  const order = { address_id: studio.id, service_type_key: 'regular_cleaning.two_and_a_half_hours' };
  const pros = await account.get(`${API}/homekeepers`);
  const rosa = pros.find((one: { first_name: string }) => one.first_name === 'Rosa');
  const start = { date: addDays(todayAt(studio), 20), time: '10:00', homekeeper_ids: [rosa.id] };
  // Books in the backend directly, so the page first meets this job when the plans are opened. The
  // date of 20 days ahead comes back below as the expected value of the form.
  const { booking } = createJob(backEnd, account.accountId, order, start);
  await account.post(`${API}/booking-notes`, { booking_id: booking.id, type: 'text', text: 'Side gate' });
  await openWith(page, 'plans', { address: { id: studio.id } });
  await press(page, 'Reschedule Job');
  await expect(page.getByLabel('Job note (optional)')).toHaveValue('Side gate');
  await expect(page.getByRole('combobox', { name: 'Pro', exact: true })).toHaveText('Rosa Delgado');
  // The stored day '2030-03-05' is shown as 'March 5, 2030'.
  await expect(page.getByLabel('Job date')).toHaveValue(
    DateTime.fromISO(start.date).toFormat('MMMM d, yyyy'),
  );
});

test("a homeowner's single job is moved with the own pro who does it, and another one added", async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('home@example.com');
  const [home] = await account.get(`${API}/addresses?includes=plans`);
  // Its pro would be the usual one.
  await account.post(`${API}/plans/${home.plans[0].id}/cancel`);
  const pros = await account.get(`${API}/homekeepers`);
  const amara = pros.find((one: { first_name: string }) => one.first_name === 'Amara');
  const order = { address_id: home.id, service_type_key: 'regular_cleaning.two_and_a_half_hours' };
  const start = { date: addDays(todayAt(home), 3), time: '11:00', homekeeper_ids: [amara.id] };
  createJob(backEnd, account.accountId, order, start);
  // Neither round sends the form, so the same single job is still there for the second one. Both
  // ways must begin with the pro of that job.
  for (const way of ['Reschedule Job', 'Add Job']) {
    await page.goto('/plans');
    await expect(page.getByRole('group', { name: 'One Time Job' })).toContainText('With Amara Nwosu');
    await press(page, way);
    await expect(page.getByRole('combobox', { name: 'Pro', exact: true })).toHaveText('Amara Nwosu');
  }
});

test("a homeowner who adds a job beside a plumber's begins with the usual cleaner", async ({
  page,
  signIn,
  backEnd,
}) => {
  const { accountId, get } = await signIn('home@example.com');
  const [home] = await get(`${API}/addresses`);
  // Gus is registered for plumbing alone. That is why the added job below begins with Amara,
  // whereas in the test before this one it began with the pro of the existing job.
  const gus = createPro(backEnd.store, accountId, {
    name: 'Gus Weber',
    email: 'gus@example.com',
    phone: null,
    address_ids: [home.id],
    service_type_ids: [PLUMBING],
  });
  const order = { address_id: home.id, service_type_key: 'plumbing.one_hour' };
  const start = { date: addDays(todayAt(home), 3), time: '11:00', homekeeper_ids: [gus.id] };
  createJob(backEnd, accountId, order, start);
  await page.goto('/plans');
  await expect(page.getByRole('group', { name: 'One Time Job' })).toContainText('With Gus Weber');
  await press(page, 'Add Job');
  await expect(page.getByRole('combobox', { name: 'Pro', exact: true })).toHaveText('Amara Nwosu');
});

test('the chosen one of several single jobs is moved, and the others stay', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn(WEEKLY);
  const [home] = await account.get(`${API}/addresses`);
  // Three equal jobs, 5, 8 and 11 days ahead and without a pro, can be told apart by their day
  // alone.
  const [first, second, third] = [5, 8, 11].map((days) => {
    const start = { date: addDays(todayAt(home), days), time: '10:00', homekeeper_ids: [] };
    const order = { address_id: home.id, service_type_key: 'regular_cleaning.one_hour' };
    return createJob(backEnd, account.accountId, order, start).job;
  });
  await requestPoolCleaning(backEnd, account);
  await page.goto('/plans');
  await press(page, 'Reschedule Jobs');
  // Positions start at zero, so this picks the second job, the one 8 days ahead.
  await page.getByRole('dialog').getByRole('button', { name: '1 Hour Cleaning' }).nth(1).click();
  await bookLaterTime(page);
  const left = [...jobsOf(backEnd, account, 'regular_cleaning.one'), ...jobsOf(backEnd, account, 'pool')];
  // Three one-hour cleanings and the pool request make four: nothing was cancelled and nothing was
  // booked twice.
  expect(left).toHaveLength(4);
  // The order is left open, because the moved job may now come before or after the others.
  expect(left).toEqual(expect.arrayContaining([first, third]));
  expect(left.find(({ id }) => id === second!.id)?.date).not.toBe(second!.date);
});

test('a plan for the pool is not moved as a house cleaning', async ({ page, signIn, backEnd }) => {
  await requestPoolCleaning(backEnd, await signIn(WEEKLY));
  await page.goto('/plans');
  // The pool request is the single job here, so the form must offer pool services and not those of
  // the weekly cleaning.
  await press(page, 'Reschedule Job');
  await expect(page.getByRole('radio', { name: /^Pool/ })).toBeVisible();
});

test('a booking starts at the chosen property, even if the stored one is gone', async ({ page, signIn }) => {
  const account = await signIn(WEEKLY);
  // Has no address_name, so the page lists this property by its street, and the test chooses it by
  // address1.
  const loft = { address1: '1 Elm Street', city: 'San Diego', zip: '92101', add_state: 'CA' };
  await account.post(`${API}/addresses`, { ...loft, country_code: 'US' });
  const [first] = await account.get(`${API}/addresses`);
  // Runs before the page's own scripts on each load, so the page finds an id that belongs to none
  // of the account's properties. It must then fall back to the first one.
  await page.addInitScript(() => localStorage.setItem('addressId', '987654'));
  await page.goto('/select-property');
  await expect(page.getByRole('combobox')).toContainText(first.address_name || first.address1);
  await choose(page, 'Select property', 'Home');
  await press(page, 'Next');
  await expect(page.getByRole('button', { name: 'Reschedule Plan' })).toBeVisible();
  await choose(page, 'Property', loft.address1);
  await expect(page.getByText('No plans booked.')).toBeVisible();
  await press(page, 'Book Job(s)');
  await expect(page.getByRole('button', { name: 'Review Booking' })).toBeVisible();
});

test("a proposal's pro takes over the private plan", async ({ page, signIn }) => {
  const account = await signIn('cabin@example.com');
  const [{ id, plans }] = await account.get(`${API}/addresses?includes=plans`);
  // The pro of the proposal is the owner of the team that already does the plan, which makes this
  // a change of the plan and not a second one beside it.
  await openWith(page, 'book-with-pro', { address: { id }, proId: plans[0].team.owner.id, proName: 'Carla' });
  await expect(page.getByText('What would you like to book with Carla?')).toBeVisible();
  await press(page, 'Reschedule Current Plan');
  await expect(page.getByRole('combobox', { name: 'Pro' })).toContainText('Carla');
});

test('people book a pro of their own, go back and request a job, or add a pro where there is none', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize(phone.viewport);
  await signIn(WEEKLY);
  await openWith(page, 'book-or-request', { bookingType: 'add_one_time_job' });
  await expect(page.getByRole('heading', { name: 'For Home' })).toBeVisible();
  await press(page, 'View More');
  await press(page, 'Felix');
  await expect(page.getByRole('combobox', { name: 'Pro' })).toContainText('Felix');
  // Back from the form that Felix's button opened, the choice page must still work and let the
  // person request a job instead.
  await page.goBack();
  await page.getByRole('button', { name: /^Request Cleaning/ }).click();
  await expect(page).toHaveURL(/request-job$/);

  await openWith(page, 'book-or-request', { categoryId: PLUMBING });
  await expect(page.getByRole('button', { name: 'Add Pro' })).toBeVisible();
  await page.getByRole('button', { name: /^Request Plumbing/ }).click();
  await expect(page.getByRole('radio', { name: /^Drain Cleaning/ })).toBeVisible();
});

test("the partner's pros are searched without our token and opened after the next steps", async ({
  page,
  context,
  signIn,
}) => {
  await signIn(WEEKLY);
  // Set on the context and not on the page, because the partner's site opens in a new tab that the
  // page's own routes would not cover.
  await context.route('https://example.com/**', (route) => route.fulfill({ body: 'A pro' }));
  const search = page.waitForRequest('**/discoverylite/pros?*');
  await page.goto('/browse-pros');
  expect((await search).url()).toContain('zip_code=94117&category_pk=219264413294461288&utm_source=cma-vesk');
  // Playwright gives header names in lower case, so this one spelling is enough. Awaiting `search`
  // twice is fine, since a settled promise gives the same request again.
  expect(Object.keys((await search).headers())).not.toContain('authorization');

  await choose(page, 'Service Type', 'Plumbing');
  await expect(page.getByText('Alder & Finch Plumbing')).toBeVisible();
  await page.getByRole('button', { name: 'Select & Continue' }).first().click();
  // The wait for the new tab starts before Next is pressed. Selecting a pro is just a choice, and
  // the tab belongs to the step after it.
  const opened = context.waitForEvent('page');
  await press(page, 'Next');
  await expect(await opened).toHaveURL(/example\.com\/pros\/Alder/);

  // A 401 from the partner must read as an empty result.
  await page.route('**/discoverylite/pros?*', (route) => route.fulfill({ status: 401, json: {} }));
  await choose(page, 'Service Type', 'Handyman');
  await expect(page.getByText('No results found. Please try another category.')).toBeVisible();
});

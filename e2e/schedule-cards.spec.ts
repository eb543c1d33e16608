/*
 * Checks the cards for jobs, requests, plans and stays, and the pages they lead to, by clicking
 * through them in a browser. Most tests first build a situation in the back end: a fresh property
 * from addPlace, then bookings, requests, stays or a pro's reply entered through the same store
 * that serves the page. The page is then opened or reloaded, the user's steps are taken, and the
 * outcome is read from the page, the API or the store. Changes made behind an open page need a
 * reload to be seen. Days are mostly offsets that a Place turns into dates.
 */
import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { DateTime } from 'luxon';
import type { BackEnd } from '../backend/http.ts';
import { reportNoShow } from '../backend/feedback/no-show.ts';
import { requestPro } from '../backend/jobs/pro-requests.ts';
import { addReservation } from '../backend/outside/guests.ts';
import { acceptRequest, counterRequest } from '../backend/outside/pros-asked.ts';
import { callOut } from '../backend/outside/pros-at-work.ts';
import { addresses } from '../backend/records/address.ts';
import { saveAutoSchedule } from '../backend/records/auto-schedule.ts';
import { charges } from '../backend/records/credit.ts';
import { jobs } from '../backend/records/job.ts';
import { proRequests } from '../backend/records/pro-request.ts';
import { pros } from '../backend/records/pro.ts';
import { Place } from '../backend/samples/place.ts';
import { platform } from '../backend/store.ts';
import { openWith } from './support/open-with.ts';
import { typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const CLEANING = 'regular_cleaning.two_and_a_half_hours';
/**
 * The message is looked for on the page, so the tests can tell this failure from any other.
 */
const FAILURE = { status: 500, json: { message: 'That did not work.' } };

/**
 * Finds a property of the account by its exact name. A name that is not there stops the test at
 * the non-null assertion.
 */
async function sample(account: Account, name: string): Promise<number> {
  const all: { id: number; address_name: string }[] = await account.get(`${API}/addresses`);
  return all.find(({ address_name }) => address_name === name)!.id;
}

/** A property without anything on its calendar. */
async function addPlace(
  backEnd: BackEnd,
  account: Account,
  name: string,
  isAutoScheduled: boolean,
): Promise<Place> {
  const where = {
    address1: '1 Elm Street',
    city: 'Austin',
    zip: '78701',
    add_state: 'TX',
    country_code: 'US',
  };
  // The property is created through the API, which yields its id, and its auto-schedule is then
  // written straight to the store. The record is read back because Place takes the whole record
  // and not just an id.
  const { id } = await account.post(`${API}/addresses`, { ...where, address_name: name });
  saveAutoSchedule(backEnd.store, account.accountId, {
    address_id: id,
    automatic_booking_enabled: isAutoScheduled,
    book_when_days_left_to_check_in_date_is_within: 21,
  });
  const property = backEnd.store.get(addresses, account.accountId, id);
  return new Place(backEnd, account.accountId, property!);
}

/**
 * Both days are offsets that place.day turns into dates. The extra fields are spread last, so they
 * win over the defaults.
 */
const addStay = (place: Place, from: number, until: number, more?: object) =>
  addReservation(place.backEnd, place.account, {
    address_id: place.property.id,
    check_in_date: place.day(from),
    check_out_date: place.day(until),
    ...more,
  });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * The button that opens a dialog often has the same name as the one that confirms it, such as Skip
 * Job or Cancel Plan. Searching inside the dialog keeps the two apart.
 */
const answer = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true });

test.describe('on a phone', () => {
  test.use(phone);

  test('the headings of jobs, requests and plans are translated', async ({ page, signIn }) => {
    await signIn('weekly@example.com');
    // The script runs before those of the page on each load, so the language is already set when
    // the app first reads it.
    await page.addInitScript(() => localStorage.setItem('language', 'de'));
    await page.goto('/schedule-list');
    await expect(page.getByText('2,5 Stunden Reinigung', { exact: true }).first()).toBeVisible();
    // Absence proves something only once the list is there, which the German heading above has
    // made sure of.
    await expect(page.getByText('2.5 Hour Cleaning')).toHaveCount(0);
    await expect(page.getByText(/^Jede Woche: /)).toBeVisible();
  });

  test('a proposed time is booked once, and no way leads back to the proposal', async ({
    page,
    signIn,
    backEnd,
  }) => {
    const account = await signIn('home@example.com');
    const jobCount = () => backEnd.store.list(jobs, account.accountId).length;
    const before = jobCount();
    await page.goto('/schedule-list');
    await button(page, 'View Other Times').click();
    await expect(button(page, 'Confirm & Book')).toBeDisabled();

    await page.getByRole('radio', { name: '9:00am' }).first().check();
    // The second choice is made in the last group and must replace the first. After the reload a
    // single radio is still checked, and the booking below is for 9:30am, so the later choice is
    // the one that was kept.
    await page.getByRole('radio', { name: '9:30am' }).last().check();
    await page.reload();
    await expect(page.getByRole('radio', { checked: true })).toHaveCount(1);
    await button(page, 'Confirm & Book').click();
    // The double click sends two presses in quick succession. The count of jobs may still rise by
    // no more than one.
    await answer(page, 'Book Now').dblclick();

    await expect(page.getByRole('heading', { name: 'Job Booked' })).toBeVisible();
    expect(jobCount()).toBe(before + 1);
    // Going back must lead to the booked job and not to the proposal, which could otherwise be
    // confirmed again.
    await page.goBack();
    await expect(page.getByRole('button', { name: /at 9:30am/ })).toBeVisible();
    await expect(button(page, 'View Other Times')).toBeHidden();
  });

  test('a proposed time is booked with a card that is entered where there is none', async ({
    page,
    signIn,
    backEnd,
  }) => {
    const { accountId } = await signIn('realtor@example.com');
    const { store } = backEnd;
    // Wraps a property the account already has, which gives the test its day offsets.
    const place = new Place(backEnd, accountId, store.list(addresses, accountId)[0]!);
    const { id } = requestPro(backEnd, accountId, {
      address_id: place.property.id,
      service_type_key: CLEANING,
      homekeeper_id: store.list(pros, platform)[0]!.id,
      price: 12500,
      request_times: [{ date: place.day(2), times: ['08:00'] }],
    });
    // The request asked for 8:00 on day 2 and the pro answers with 9:00 on day 3. It is this
    // answer that makes the request a proposal with times to choose from.
    counterRequest(backEnd, accountId, {
      request_id: id,
      request_times: [{ date: place.day(3), times: ['09:00'] }],
    });
    await page.goto('/schedule-list');
    await button(page, 'View Other Times').click();
    await page.getByRole('radio', { name: '9:00am' }).check();
    await button(page, 'Confirm & Book').click();
    await answer(page, 'Book Now').click();
    // Without a card the first confirmation books nothing and asks for one. The whole confirmation
    // is then repeated, as entering the card does not book by itself.
    await expect(page.getByText('Please add a card.')).toBeVisible();
    await typeCard(page, '4242424242424242');
    await button(page, 'Confirm & Book').click();
    await answer(page, 'Book Now').click();
    await expect(page.getByRole('heading', { name: 'Job Booked' })).toBeVisible();
    // The array must match in length too, so there is exactly one charge and the first attempt
    // left none. Its amount is the 12500 of the request.
    expect(store.list(charges, accountId)).toMatchObject([{ amount: 12500, status: 'succeeded' }]);
  });

  test('a declined proposal books nothing, an accepted weekly one a plan', async ({
    page,
    signIn,
    backEnd,
  }) => {
    const account = await signIn();
    const place = await addPlace(backEnd, account, 'Elm House', false);
    // Makes a weekly request and answers it at once with another time on day 3, so each call
    // leaves one open proposal.
    const propose = (time: string) => {
      const { id } = requestPro(backEnd, account.accountId, {
        address_id: place.property.id,
        service_type_key: CLEANING,
        homekeeper_id: backEnd.store.list(pros, account.accountId)[0]!.id,
        frequency: 'every_week',
        request_times: [{ date: place.day(2), times: ['08:00'] }],
      });
      const request_times = [{ date: place.day(3), times: [time] }];
      counterRequest(backEnd, account.accountId, { request_id: id, request_times });
    };
    // The two times tell the proposals apart. The first card is declined, and the 2:00pm radio
    // further down belongs to the one that remains.
    ['09:00', '14:00'].forEach(propose);
    await openWith(page, 'schedule-list', { addressId: place.property.id });

    await button(page, 'View Other Times').first().click();
    await button(page, 'Decline Proposal').click();
    await answer(page, 'Decline').click();
    await expect(page.getByRole('heading', { name: 'Proposal Declined' })).toBeVisible();
    await page.goBack();
    // One proposal left and no jobs booked show that declining affected just the one card and
    // booked nothing.
    await expect(button(page, 'View Other Times')).toHaveCount(1);
    await expect(page.getByText('No jobs booked.')).toBeVisible();

    await button(page, 'View Other Times').click();
    await page.getByRole('radio', { name: '2:00pm' }).check();
    await button(page, 'Confirm & Book').click();
    await expect(page.getByRole('alertdialog')).toContainText(/Book Plan\?.*Every Week with/);
    await answer(page, 'Book Now').click();
    await expect(page.getByRole('heading', { name: 'Plan Booked' })).toBeVisible();
    await page.goBack();
    await expect(page.getByRole('button', { name: /^Every Week On .* Edit Plan$/ })).toBeVisible();
    // Accepting one proposed time fills the calendar with twelve jobs, each at the 2:00pm that was
    // chosen.
    await expect(page.getByRole('button', { name: /Cleaning .* at 2:00pm/ })).toHaveCount(12);
  });

  test('a job that is rescheduled from its card keeps its kind of work', async ({
    page,
    signIn,
    backEnd,
  }) => {
    const account = await signIn();
    const place = await addPlace(backEnd, account, 'Elm House', false);
    const { job } = place.book('regular_cleaning.four_hours', 3, '12:00', []);
    const pool = place.book('pool_cleaning.one_hour', 4, '12:00', []);
    // Both jobs get an issue that makes their cards offer a new time. It is written to the store
    // before the page is opened, so the cards show it from the start.
    for (const { id } of [job, pool.job])
      backEnd.store.update(jobs, account.accountId, id, { issue: 'hk_reported_client_cancellation' });
    await openWith(page, 'schedule-list', { addressId: place.property.id });

    // The position picks the card: the cleaning is on day 3 and the pool job on day 4, so they are
    // found at 0 and 1. Two kinds of work are needed, since a form that always began with the same
    // service would pass with one.
    for (const [position, work] of [/4 hour cleaning/i, /pool/i].entries()) {
      await button(page, 'Book New Time').nth(position).click();
      await button(page, 'Send Job Request').first().click();
      await expect(page.getByRole('combobox').filter({ hasText: work }).first()).toBeVisible();
      // The next turn looks for its button on the list again, so the form has to be left first.
      await page.goBack();
    }
  });

  test('a skip that fails once cancels one job and leaves auto-schedule on', async ({
    page,
    signIn,
    backEnd,
  }) => {
    const account = await signIn();
    const place = await addPlace(backEnd, account, 'Elm House', true);
    // The stay ends on day 3, the day of the job that is skipped. The job on day 5 lies outside it
    // and has to survive.
    const stay = addStay(place, 1, 3);
    const { job } = place.book(CLEANING, 3, '12:00', []);
    backEnd.store.update(jobs, account.accountId, job.id, { issue: 'hk_confirmed_no_access' });
    place.book(CLEANING, 5, '13:30', []);
    // The route answers one request and then steps aside, so the second press in the same dialog
    // reaches the back end.
    await page.route('**/bookings/*/cancel', (route) => route.fulfill(FAILURE), { times: 1 });

    await openWith(page, 'schedule-list', { addressId: place.property.id });
    await button(page, 'Skip Job').click();
    await expect(page.getByLabel('Keep Auto-Schedule On')).toBeChecked();
    await answer(page, 'Skip Job').click();
    await expect(page.getByRole('alertdialog')).toContainText('That did not work.');
    await answer(page, 'Skip Job').click();

    await expect(page.getByText('Job skipped')).toBeVisible();
    // The array allows a single job card. The 12:00 job is gone, the 1:30pm one is left, and the
    // failed attempt did not cancel anything extra.
    await expect(page.getByRole('button', { name: /Cleaning .* at / })).toHaveText([/1:30pm/]);
    await expect(page.getByText('That did not work.')).toBeHidden();
    // The setting is read for the stay itself, because the page could show the switch as on
    // without it being stored that way.
    const details = await account.get(`${API}/guest-reservations/${stay.id}/details`);
    expect(details.automatic_booking_settings[0].is_automatic_booking_enabled).toBe(true);

    await page.getByRole('link', { name: 'Properties' }).click();
    await page.getByRole('searchbox', { name: 'Search properties' }).fill('Elm');
    await page
      .getByRole('region', { name: 'Properties', exact: true })
      .getByRole('button', { name: 'Elm House' })
      .click();
    // Written in the form the property's panel uses, with a fixed locale so that the month does
    // not depend on the machine. The next job is now the one on day 5.
    const nextDay = DateTime.fromISO(place.day(5)).toFormat('MMM d', { locale: 'en-US' });
    await expect(page.locator('app-status-fields')).toContainText(nextDay);
  });

  test('the cards name missing account details only once these are known, and are still there after "Add Property"', async ({
    page,
    signUp,
    backEnd,
  }) => {
    const account = await signUp();
    const place = await addPlace(backEnd, account, 'Elm House', true);
    await addPlace(backEnd, account, 'Oak House', false);
    place.book(CLEANING, 2, '12:00', [], { plan_id: undefined });
    // Check-in is 30 days away and the property books within 21, so the card explains when booking
    // will start.
    addStay(place, 30, 33);
    const reads = /payment-methods|customer\/settings|cards\/list/;
    // The route has no limit on its uses, so repeated requests fail as well until the routes are
    // removed.
    await page.route(reads, (route) => route.fulfill(FAILURE));

    await page.goto('/schedule-list');
    await expect(button(page, 'Try Again')).toBeVisible({ timeout: 15_000 });
    // The route registered last is asked first. The cards now come through while payment methods
    // and settings keep failing, which is the state the next lines are about.
    await page.route(/cards\/list/, (route) => route.continue());
    await button(page, 'Try Again').click();
    await expect(page.getByText('is within 21 days of the check in date.')).toBeVisible();
    // A read that failed is not the same as a detail that is missing, so the cards must not ask
    // for a card or a phone number yet.
    await expect(page.getByText(/Payment Info Needed|Missing Phone number/)).toHaveCount(0);

    await page.unrouteAll();
    await page.reload();
    // With all answers in, both details are known to be missing and both are named.
    await expect(page.getByText(/Payment Info Needed|Missing Phone number/)).toHaveCount(2);

    const choose = async (name: string) => {
      await page.getByRole('combobox').click();
      await page.getByRole('option', { name }).click();
    };
    await choose('Oak House');
    await expect(page.getByText('Why VESK?')).toBeVisible();
    await choose('Add Property');
    await expect(page.getByRole('combobox', { name: 'Address' })).toBeVisible();
    // Add Property leads to another page. Coming back must restore the chosen Oak House along with
    // its cards.
    await page.goBack();
    await expect(page.getByRole('combobox', { name: 'Property' })).toContainText('Oak House');
    await expect(page.getByText('You have no jobs booked at this property.')).toBeVisible();
  });

  test('a pro who needs help can be called once the account has a number', async ({ page, signIn }) => {
    const account = await signIn();
    // The route below reads this variable at each request, so assigning it later changes what the
    // page is told about the account's phone.
    let number: string | null = null;
    // The request still goes to the back end, and just the phone in its answer is replaced.
    // Everything else in the settings stays real.
    await page.route(`**/${API}/settings`, async (route) => {
      const settings = await (await route.fetch()).json();
      await route.fulfill({ json: { ...settings, profile: { ...settings.profile, phone: number } } });
    });
    await openWith(page, 'schedule-list', { addressId: await sample(account, 'Ocean Beach Studio') });
    await button(page, 'Contact Omar').click();
    await expect(button(page, 'Call Omar')).toBeDisabled();

    await button(page, 'Add Phone Number').click();
    // Set before saving, so that the answer to the save and any read after it already carry the
    // number. The page then shows it as (619) 555-0142.
    number = '6195550142';
    await page.getByRole('textbox', { name: 'Phone' }).fill(number);
    await button(page, 'Save Changes').click();
    await expect(page.getByText('Contact Info Saved')).toBeVisible();
    await page.goBack();
    await expect(page.getByText('Please use phone number on file: (619) 555-0142')).toBeVisible();
    await expect(button(page, 'Call Omar')).toBeEnabled();
  });
});

test('cancelling a request from the month leaves that of another property', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  // The month view begins with the day at the most western property.
  const today = DateTime.now().setZone('America/Los_Angeles').setLocale('en-US');
  // The 15th is well inside the month that one press of Next leads to. Adding a month first clamps
  // the day where needed: January 31 becomes February 28 and then February 15.
  const day = today.plus({ months: 1 }).set({ day: 15 });
  // With its year if that is not the device's.
  const label = new RegExp(`^${day.toFormat('EEEE, MMMM d')}\\b`);
  const homekeeper_id = backEnd.store.list(pros, account.accountId)[0]!.id;
  // Each call makes a property of its own but asks the same pro for the same day and times, so the
  // two requests differ in their property and nothing else.
  const askAt = async (name: string) => {
    const { property } = await addPlace(backEnd, account, name, false);
    const request_times = [{ date: day.toISODate()!, times: ['09:00', '10:00'] }];
    const request = { address_id: property.id, service_type_key: CLEANING, homekeeper_id, request_times };
    return requestPro(backEnd, account.accountId, request);
  };
  // The calls run one after the other, so Birch One is asked for before Birch Two.
  const [kept, cancelled] = [await askAt('Birch One'), await askAt('Birch Two')];

  await page.goto('/schedule');
  // Both new names contain Birch, so the search leaves these two and hides the sample properties,
  // whose entries would otherwise mix with theirs.
  await page.getByRole('searchbox').fill('Birch');
  await page.getByRole('searchbox').press('Enter');
  await expect(button(page, 'Birch Two')).toBeVisible();
  await expect(button(page, 'Hillcrest House')).toBeHidden();
  await page.locator('.mode').getByRole('button').click();
  await button(page, 'Month').click();
  await button(page, 'Next').click();
  const cell = page.getByRole('group', { name: label });
  await expect(cell.getByRole('button', { name: /Birch/ })).toBeVisible();
  // The day is opened with the keyboard, which shows that its button can be used without a mouse.
  await button(page, label).press('Enter');
  const summary = page.locator('vesk-summary-of-day');
  await expect(summary.getByRole('heading')).toHaveText(['Birch One', 'Birch Two']);
  // Both requests have the same hours, so the button's name cannot tell them apart. The headings
  // were just checked to be in order, which makes the last one that of Birch Two.
  await summary
    .getByRole('button', { name: /9:00am - 10:00am/ })
    .last()
    .click();
  await button(page, 'Cancel Request').click();
  await answer(page, 'Cancel Request').click();

  const statusOf = ({ id }: { id: number }) => backEnd.store.get(proRequests, account.accountId, id)?.status;
  // Polling gives the cancellation time to reach the store. Both statuses are compared together,
  // so cancelling the wrong request or both of them would fail.
  await expect.poll(() => [kept, cancelled].map(statusOf)).toEqual(['pending', 'cancelled']);
  await expect(cell.getByRole('button', { name: /Birch/ })).toHaveText([/Birch One/]);

  // An old way into the cancelled request must say that it is closed instead of offering it again.
  await openWith(page, 'pending-pro-request', {
    availabilityRequestId: cancelled.id,
    addressId: cancelled.address_id,
  });
  await expect(page.getByText('This request is no longer open.')).toBeVisible();
});

test('a job for two that has lost a pro goes on with one', async ({ page, signIn }) => {
  await openWith(page, 'schedule-list', { addressId: await sample(await signIn(), 'Hillcrest House') });
  await expect(page.getByText('Message from Omar:')).toBeVisible();
  await expect(page.getByText('Are there pets? A dog')).toBeVisible();
  // The scan covers the list page alone and the rules of WCAG 2 at levels A and AA. It runs after
  // the messages are visible, so that the cards are part of it.
  const { violations } = await new AxeBuilder({ page })
    .include('app-schedule-list-page')
    .withTags(['wcag2a', 'wcag2aa'])
    .analyze();
  // Flattened to one line for each element, so that a failure prints the rule and the markup
  // concerned.
  expect(violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))).toEqual([]);
  await button(page, 'Keep One Pro').click();
  await answer(page, 'Confirm').click();
  await expect(page.getByRole('heading', { name: 'Kept One Pro' })).toBeVisible();
  // The dialog is closed first, and the card behind it must then have lost the pro's message.
  await page.keyboard.press('Escape');
  await expect(page.getByText('Message from Omar:')).toBeHidden();
});

test('a job for two goes on with the substitute when the other pro never comes', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { accountId } = account;
  const place = await addPlace(backEnd, account, 'Elm House', false);
  // The names have to match the records exactly, accent included.
  const [nina, omar, chloe] = ['Nina', 'Omar', 'Chloé'].map((name) =>
    backEnd.store.list(pros, accountId).find(({ first_name }) => first_name === name)!,
  );
  const service = 'regular_cleaning.turnover_two_and_a_half_hours';
  // The job is booked for both Nina and Omar. Its price of 27,500 is in cents and appears as $275
  // in the sentence below.
  const { id: job_id } = place.bookIn(-30, service, [nina!, omar!], { price: 27_500 }).job;
  callOut(backEnd, accountId, { job_id, homekeeper_id: omar!.id });
  await openWith(page, 'job', { jobId: job_id });
  await expect(page.getByText('The job then costs $275.')).toBeVisible();

  // The order makes the situation: Omar has already called out, Chloé takes his place, and then
  // Nina is reported as absent. That leaves Chloé as the one pro the job can go on with.
  acceptRequest(backEnd, accountId, { job_id, homekeeper_id: chloe!.id });
  reportNoShow(backEnd, accountId, { job_id, homekeeper_id: nina!.id, credit: 0, block: false });
  // The last two changes were made behind the open page, which has to load again to show them.
  await page.reload();
  // Kept as a locator because the same sentence is expected on the job's page and again on its
  // card in the list.
  const report = page.getByText('You reported that Nina did not show up to the job.');
  await expect(report).toBeVisible();
  await button(page, 'More').click();
  await page.getByText('Reschedule / Skip').click();
  await expect(button(page, 'Skip Job')).toBeVisible();
  // Skip Job is awaited first, so the menu is open when Reschedule Job is found to be missing. The
  // card below must leave it out as well.
  await expect(button(page, 'Reschedule Job')).toBeHidden();

  await openWith(page, 'schedule-list', { addressId: place.property.id });
  await expect(report).toBeVisible();
  await expect(button(page, 'Assign a Pro')).toBeVisible();
  await expect(button(page, 'Reschedule Job')).toBeHidden();
  await button(page, 'Keep One Pro').click();
  await answer(page, 'Confirm').click();
  await expect(page.getByRole('heading', { name: 'Kept One Pro' })).toBeVisible();
});

test('going on with only a private pro shows what is returned of the price for two', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { accountId } = account;
  // Sets when the account is charged. It comes before the job is requested, so the whole course of
  // the job runs under this setting.
  await account.put(`${API}/settings`, { billing: { charge: { type: 'before_cleaning' } } });
  const place = await addPlace(backEnd, account, 'Elm House', false);
  const { id: job_id } = place.request('regular_cleaning.turnover_one_hour', 3, { price: 10_000 }).job;
  // Pros are stored by owner, so those of the platform and those of the account are joined before
  // searching. If a first name occurred in both, the platform's pro would be found first.
  const known = [platform, accountId].flatMap((owner) => backEnd.store.list(pros, owner));
  const [nina, rosa] = ['Nina', 'Rosa'].map(
    (name) => known.find(({ first_name }) => first_name === name)!.id,
  );
  // Both have to accept before one can call out. Rosa then remains as the pro who is kept.
  for (const homekeeper_id of [nina!, rosa!]) acceptRequest(backEnd, accountId, { job_id, homekeeper_id });
  callOut(backEnd, accountId, { job_id, homekeeper_id: nina! });

  await openWith(page, 'job', { jobId: job_id });
  await button(page, 'Keep One Pro').click();
  await answer(page, 'Confirm').click();
  // The job cost 10,000 cents, or $100, for two pros. Going on with one returns half, which is
  // $50.
  await expect(page.getByText('$50 is back as credit.')).toBeVisible();
});

test('a stay shows what is in its way, and its switch what is stored', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  const place = await addPlace(backEnd, account, 'Elm House', true);
  // The summary contains tags that must appear as plain text, and the nested guest must appear as
  // JSON. The page lists the keys by name, so guest comes before summary although it was given
  // second.
  addStay(place, 2, 6, { source_data: { summary: '<b>Ines</b>', guest: { language: 'pt' } } });
  // This stay covers days 1 to 4 and the one above days 2 to 6, so they overlap and each is in the
  // other's way. The two stays from day 10 overlap in the same manner.
  addStay(place, 1, 4, { total_guests: 3 });
  const next = addStay(place, 10, 12);
  addStay(place, 10, 13);
  place.book(CLEANING, 6, '12:00', []);
  const filters = {
    status: ['completed'],
    type: ['job'],
    service: [],
    address: [place.property.id],
    propertyName: [],
    pro: [],
  };

  await openWith(page, 'reservations-of-day', { day: place.day(6), filters });
  await button(page, 'View source data').click();
  await expect(page.getByText('•')).toHaveText(['• guest: {"language":"pt"}', '• summary: <b>Ines</b>']);
  await page.getByRole('button', { name: /^Check Out/ }).click();

  const stay = page.locator('app-reservation-page');
  await expect(stay.getByRole('button', { name: /Cleaning .* at 12:00pm/ })).toBeVisible();
  // The locator always means the switch of the stay that is open, so it is used again below for
  // two other stays.
  const tick = stay.getByLabel('Enable auto-schedule for this reservation');
  await page.route('**/automatic-booking-settings', (route) => route.fulfill(FAILURE), { times: 1 });
  await tick.click();
  await expect(page.getByText('That did not work.')).toBeVisible();
  // After a failed save the switch must go back to what is stored, which is still on. The next
  // click then succeeds and turns it off.
  await expect(tick).toBeChecked();
  await tick.click();
  await expect(stay.getByText('Status: Auto-schedule is off')).toBeVisible();
  await expect(page.getByText('Auto-schedule updated successfully')).toBeVisible();
  await expect(tick).not.toBeChecked();
  const keptJobs = stay.getByText('Booked jobs and open job requests stay.');
  await expect(keptJobs).toBeHidden();

  // Leads from the first stay to the one that overlaps it, recognised by its 3 guests. Its switch
  // is still on, so turning off the first stay changed that stay alone.
  await stay.getByRole('button', { name: /Check in:/ }).click();
  await expect(stay.getByText('Guests: 3 guests')).toBeVisible();
  await expect(tick).toBeChecked();
  await button(page, 'Delete Reservation').click();
  await answer(page, 'Delete').click();
  await expect(page.getByText('Reservation deleted successfully')).toBeVisible();
  await expect(stay).toBeHidden();

  // The page is opened for another stay by its id, since the one before was deleted and its page
  // has closed.
  await openWith(page, 'reservation', { reservationId: next.id });
  await tick.click();
  await expect(keptJobs).toBeVisible();
  // The guest stays longer, so their job is not cancelled.
  await button(page, 'Delete Reservation').click();
  await expect(page.getByText('Are you sure you want to delete this reservation?')).toBeVisible();
});

test("a stay's auto-schedule needs that of its property", async ({ page, signIn, backEnd }) => {
  // The property has its auto-schedule off, so the stay cannot have its own turned on.
  const stay = addStay(await addPlace(backEnd, await signIn(), 'Elm House', false), 2, 6);
  await openWith(page, 'reservation', { reservationId: stay.id });
  const tick = page.getByLabel('Enable auto-schedule for this reservation');
  await tick.click();
  await expect(
    page.getByText('Please Enable Auto-Schedule for This Property', { exact: true }),
  ).toBeVisible();
  // The refused click must not leave the switch looking as if it were on. The dialog then offers
  // the way to the page where the property's setting can be changed.
  await expect(tick).not.toBeChecked();
  await page.getByRole('button', { name: 'View Automations', exact: true }).click();
  await expect(page).toHaveURL(/automations\/summary$/);
});

test('a plan is cancelled with its jobs', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  const place = await addPlace(backEnd, account, 'Elm House', false);
  const { booking } = place.book(CLEANING, 4, '12:00', [], { plan_id: undefined });
  // The plan's id comes from the booking just made, so the page edits the plan that this job
  // belongs to.
  await openWith(page, 'edit-plan', { plan: { id: booking.plan_id }, type: 'plan' });
  await button(page, 'Cancel Plan').click();
  await answer(page, 'Cancel Plan').click();
  await expect(page).toHaveURL(/\/schedule$/);
  // The cards are read once and not polled, so the change of address above is awaited first. An
  // empty list means that the plan's jobs have gone with it, as the property had nothing else.
  expect(await account.get(`${API}/addresses/${place.property.id}/cards/list`)).toEqual([]);
});

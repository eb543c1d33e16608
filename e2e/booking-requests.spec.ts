/*
 * Drives the pages where customers assign a pro, send a request or move a job, and checks the
 * result in the backend's store. Most tests call `worldOf` before they book, because it remembers
 * the jobs known at that moment and later reports the newer ones as `made()`. Pros answer through
 * backend functions, as they have no page here. Where time matters, the browser's clock is moved
 * while the backend keeps the real one, so days are counted from today at the property and moments
 * are built in its time zone.
 */
import type { Page } from '@playwright/test';
import { DateTime } from 'luxon';
import { addDays, todayAt } from '../backend/jobs/times.ts';
import { paidFor } from '../backend/money/ledger.ts';
import { saveCard, setGroupCard } from '../backend/money/methods.ts';
import { acceptRequest, counterRequest, sendQuote } from '../backend/outside/pros-asked.ts';
import { completeJob } from '../backend/outside/pros-at-work.ts';
import { groups } from '../backend/records/group.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { proRequests } from '../backend/records/pro-request.ts';
import { cardToken } from '../backend/samples/cards.ts';
import type { RunningServer } from '../backend/server.ts';
import { freeAllDays } from './support/booking.ts';
import { openWith } from './support/open-with.ts';
import { press, typeCard } from './support/paying.ts';
import { sleepUntil } from './support/sleep-until.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
/**
 * The service type that the request page is opened with when the work is plumbing.
 */
const PLUMBING = 74;

/**
 * The name is exact, because 'Pro' would otherwise also match 'Property'. The result is a locator
 * that is looked up at each use, so it can be asked again after the page has changed.
 */
const field = (page: Page, name: string) => page.getByRole('combobox', { name, exact: true });
const submit = (page: Page) => page.getByTestId('submit-job').click();
/**
 * Turns the stored form of a day into the one that the pages take: '2030-03-05' becomes
 * '03-05-2030'.
 */
const pageDay = (day: string) => `${day.slice(5)}-${day.slice(0, 4)}`;

/**
 * Returns once the field shows the chosen option, so a caller can go on at once.
 */
async function choose(page: Page, name: string, option: string): Promise<void> {
  await field(page, name).click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await expect(page.getByRole('option')).toHaveCount(0);
  // The list closes before the page shows what the choice changes.
  await expect(field(page, name)).toHaveText(option);
}

/** Moves the job to the day before or after. */
async function changeDay(page: Page, arrow: 'ArrowLeft' | 'ArrowRight'): Promise<void> {
  await page.getByLabel('Job date').click();
  // The arrow key goes to whatever has the focus. Without this wait it could be pressed before the
  // calendar has taken the focus, and the day would stay as it was.
  await expect(page.locator('.mat-calendar-body-active')).toBeFocused();
  await page.keyboard.press(arrow);
  await page.keyboard.press('Enter');
}

/** The account's properties and pros, and what is booked from now on. */
async function worldOf({ store }: RunningServer, account: Account) {
  const properties = await account.get(`${API}/addresses`);
  const pros = await account.get(`${API}/homekeepers`);
  // Read once, when `worldOf` is called. A job that a test books before that call counts as known
  // and does not appear in `made()`.
  const known = store.list(jobs, account.accountId).map(({ id }) => id);
  // Gives undefined for an unknown first name, and reading the id of that then fails at the place
  // where the name was used.
  const pro = (name: string) => pros.find(({ first_name }: { first_name: string }) => first_name === name);
  // `bookWith` spreads `more` last, so it can add fields such as a booking form or replace those
  // above it. The functions read the store at each call, so they can be asked again after every
  // step.
  return {
    home: properties[0],
    inAustin: properties.find(({ city }: { city: string }) => city === 'Austin'),
    pro,
    /** Books a job at a fixed time with one of these pros. */
    bookWith: (name: string, place: { id: number }, service: string, date: string, time: string, more = {}) =>
      account.post(`${API}/bookings`, {
        address_id: place.id,
        booking: {
          service_type_key: service,
          preferred_start_date: date,
          preferred_start_time: time,
        },
        rating_options: { hk_rating: 'specific_hk', rating_chosen: false },
        homekeeper_ids: [pro(name).id],
        ...more,
      }),
    // Cancelled jobs are included, which lets tests check what became of the old one. Those that
    // must not count them filter with isCancelled.
    made: () => store.list(jobs, account.accountId).filter(({ id }) => !known.includes(id)),
    // Unlike `made`, this includes requests from before the test, so tests look at the last
    // entries.
    requests: () => store.list(proRequests, account.accountId),
  };
}

// Registers the tests below once at the wide size and once with the phone's settings.
for (const [width, device] of Object.entries({ wide: {}, narrow: phone })) {
  test.describe(width, () => {
    test.use(device);

    test('a host assigns three jobs a week at another property than the current one', async ({
      page,
      backEnd,
      signIn,
    }) => {
      const { inAustin, pro, made } = await worldOf(backEnd, await signIn());
      const day = addDays(todayAt(inAustin), 40);
      await openWith(page, 'select-category', { date: pageDay(day) });
      await choose(page, 'Frequency', '3x Per Week');
      await choose(page, 'Property', inAustin.address_name);
      // This pro cannot be assigned, so the form must say so and stay locked. Choosing Hana
      // afterwards shows that the lock goes away with the pro.
      await choose(page, 'Pro', 'Chloé Martin');
      await expect(page.getByText('This pro does not allow assignments.')).toBeVisible();
      await expect(page.getByTestId('submit-job')).toBeDisabled();
      await choose(page, 'Pro', 'Hana Sato');
      await choose(page, 'Third job time', '2:30pm');
      // What has been filled in must survive a reload. The third time is checked because it was
      // changed by hand.
      await page.reload();
      await expect(field(page, 'Third job time')).toHaveText('2:30pm');

      // The wait begins before the form is sent, so a quick request is not missed.
      const sent = page.waitForRequest(`**/${API}/plans`);
      await submit(page);
      await expect(page.getByText('Job added')).toBeVisible();
      await expect(page).toHaveURL(/schedule/);
      const homekeeper_ids = [pro('Hana').id];
      // Three jobs a week fall on the chosen day and two and four days after it. The first two
      // keep the 11:00 that the form began with, and the third has the 2:30pm from above, sent as
      // '14:30'.
      expect((await sent).postDataJSON()).toMatchObject({
        frequency: 'thrice_a_week',
        hk_rating: 'specific_hk',
        dates: [
          { date: day, time: '11:00', homekeeper_ids },
          { date: addDays(day, 2), time: '11:00', homekeeper_ids },
          { date: addDays(day, 4), time: '14:30', homekeeper_ids },
        ],
      });
      // A set of one address shows that each new job is in Austin, although the page was opened
      // without naming that property.
      expect([...new Set(made().map((job) => job.address_id))]).toEqual([inAustin.id]);
    });

    test('a plumbing request with a photo gets a bid, which is accepted', async ({
      page,
      backEnd,
      signIn,
    }) => {
      const account = await signIn('weekly@example.com');
      const { home, pro, made } = await worldOf(backEnd, account);
      const day = addDays(todayAt(home), 6);
      await openWith(page, 'request-job', {
        address: { id: home.id },
        serviceTypeId: PLUMBING,
        cameFromBookOrRequest: true,
        providedStartDate: pageDay(day),
      });
      await page.getByRole('radio', { name: /Water Heater/ }).check();
      await expect(page.getByText(/estimates a \d+% chance/)).toBeVisible();
      // The first attempt has no picture and must be stopped with a message. The same button works
      // further down, once the room, the symptom and the picture are given.
      await press(page, 'Review Request');
      await expect(page.getByText('Please upload an image')).toBeVisible();

      await page.getByLabel('Which room is it in?').fill('The garage');
      await page.getByRole('radio', { name: 'No hot water' }).check();
      // A small piece of the page itself serves as a real PNG, so the test needs no image file on
      // disk.
      const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 80, height: 80 } });
      // The file dialog opens as soon as the button is pressed, so the wait for it has to start
      // earlier.
      const dialog = page.waitForEvent('filechooser');
      await press(page, 'Add Image');
      await (await dialog).setFiles({ name: 'label.png', mimeType: 'image/png', buffer });
      await expect(page.getByText(/^label\./)).toBeVisible();
      await page.getByLabel('Job note (optional)').pressSequentially('Ring twice');
      await press(page, 'Review Request');
      // Goes back from the review and forward again to show that the form keeps what was typed.
      await press(page, 'Go Back');
      await expect(page.getByLabel('Job note (optional)')).toHaveValue('Ring twice');
      await press(page, 'Review Request');
      await press(page, 'Request Job');
      await expect(page.getByText('Job Requested')).toBeVisible();

      expect(made()).toHaveLength(1);
      // The check before this allows just one new job, so the first entry is the one requested
      // here. Both of its ids are needed: bids and payments go by the job, notes and answers by
      // the booking.
      const { id: job_id, booking_id } = made()[0]!;
      expect(await account.get(`${API}/booking-notes?booking_id=${booking_id}`)).toMatchObject([
        { text: 'Ring twice' },
      ]);
      const answers = await account.get(`${API}/customer-booking-form-answers?booking_id=${booking_id}`);
      // The answers are compared as one line of text, so the test does not depend on how they are
      // nested. It does need the room to come before the file name.
      expect(JSON.stringify(answers)).toMatch(/The garage.*label\.png/);

      // The amount is in cents, so 18000 is $180. The same offer goes into the bid and into its
      // acceptance, so day, time and price cannot differ between the two.
      const offer = { date: day, time: '09:30', amount: 18000 };
      const homekeeper_id = pro('Felix').id;
      sendQuote(backEnd, account.accountId, { job_id, homekeeper_id, offers: [offer] });
      // Accepts the bid over the API, without the page.
      await account.post(`${API}/bookings/${booking_id}/accept-potential-homekeeper`, {
        ...offer,
        booking_id,
        homekeeper_id,
        instant_booking: true,
      });
      completeJob(backEnd, account.accountId, { job_id });
      // The job must cost exactly what the accepted bid said.
      expect(paidFor(backEnd.store, account.accountId, { purpose: 'job', job_id })).toBe(18000);
    });

    test('a request to one pro, at a raised rate, is accepted and costs what was shown', async ({
      page,
      backEnd,
      signIn,
    }) => {
      const account = await signIn('weekly@example.com');
      const { home, pro, made, requests } = await worldOf(backEnd, account);
      const day = addDays(todayAt(home), 4);
      // The pro's id has a prefix here, while other tests open the same page with the bare number.
      // Both must lead to the pro.
      await openWith(page, 'request-pro', {
        address: { id: home.id },
        pro: { id: `homekeeper:${pro('Sofia').id}` },
        providedStartDate: pageDay(day),
      });
      await page.getByRole('radio', { name: /2\.5 Hour Cleaning/ }).check();
      await page.getByText('Weekly', { exact: true }).click();
      await press(page, 'Change My Rate to $160');
      await expect(page.getByText('Rates updated!')).toBeVisible();
      await page.getByText('Weekly', { exact: true }).click();
      // This is looked up at each use, so it means whichever boxes are checked at that moment.
      // Unchecking through it needs exactly one, because Playwright refuses to act on several.
      const ticked = page.getByRole('checkbox', { checked: true });
      await ticked.uncheck();
      await page.getByText('One Time', { exact: true }).click();
      await expect(ticked).toHaveCount(0);
      // The boxes stand for the days from today on, so position 4 is the day four days ahead, the
      // same as `day`.
      await page.getByRole('checkbox').nth(4).check();
      await expect(page.getByText('Your Price Is Low')).toHaveCount(0);
      // The first range already fills the day from 8:00am to 9:30pm. There is no room for a second
      // one, so the button that adds it is disabled.
      await expect(field(page, 'Time')).toHaveText(['8:00am', '9:30pm']);
      await expect(page.getByRole('button', { name: 'Add time range' })).toBeDisabled();
      await field(page, 'Time').first().click();
      await page.getByRole('option', { name: '9:30am' }).click();
      await press(page, 'Add time range');
      // A list of texts is compared with all the fields in order, so there must be two ranges now:
      // 9:30am to 12:30pm and 2:00pm to 5:00pm.
      await expect(field(page, 'Time')).toHaveText(['9:30am', '12:30pm', '2:00pm', '5:00pm']);
      await expect(page.locator('app-running-summary')).toContainText('$160');

      await press(page, 'Review Request');
      await press(page, 'Request Pro');
      await expect(page.getByText('Sofia Requested')).toBeVisible();
      // Requests from before the test are in the list too, and the one just sent is the last.
      const request_id = requests().at(-1)!.id;
      // 14:00 lies in the second range, and a cleaning of two and a half hours from then ends at
      // 16:30, before the range does at 17:00.
      const job = acceptRequest(backEnd, account.accountId, { request_id, date: day, time: '14:00' });
      expect(made()).toMatchObject([{ date: day, start_time: '14:00' }]);
      // 16000 cents are the $160 that the summary showed after the rate was raised.
      expect(paidFor(backEnd.store, account.accountId, { purpose: 'job', job_id: job.id })).toBe(16000);
    });
  });
}

test('a refused reschedule leaves the old job, and a lost answer books nothing twice', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { inAustin, pro, made, bookWith } = await worldOf(backEnd, account);
  const day = addDays(todayAt(inAustin), 40);
  // The form answer is sent with the booking, so that the test can see whether it comes back when
  // the job is moved.
  const { booking_id } = await bookWith('Elena', inAustin, 'pool_cleaning.one_hour', day, '09:00', {
    booking_form: { input_answers: [{ input_id: 1, value: 'Green water' }] },
  });
  await account.post(`${API}/booking-notes`, { booking_id, type: 'text', text: 'Side gate' });
  await openWith(page, 'select-category', {
    bookingType: 'reschedule_job',
    isRescheduling: true,
    originalJobData: {
      originalAddress: inAustin.id,
      serviceType: 12,
      serviceKey: 'pool_cleaning.one_hour',
      originalPro: pro('Elena').id,
      originalDate: `${day}T09:00:00-05:00`,
      originalTime: '09:00',
      originalBookingId: booking_id,
    },
  });
  // Time, note and form answer of the old booking must be filled in before anything is changed, as
  // they would otherwise be lost with the move.
  await expect(field(page, 'Job time')).toHaveText('9:00am');
  await expect(page.getByLabel('Job note (optional)')).toHaveValue('Side gate');
  await expect(page.locator('app-dynamic-booking-form').getByRole('textbox')).toHaveValue('Green water');
  await choose(page, 'Job time', '3:00pm');
  // The start times of the jobs made here that are not cancelled. One list thus shows both whether
  // the old job still stands and whether a new one was booked.
  const standing = () => made().flatMap((job) => (isCancelled(job) ? [] : job.start_time));

  const refusal = { status: 422, json: { message: 'Not on that day.' } };
  // Refuses one request before it reaches the backend. The old job must still be there, so it may
  // not be given up before the new one is booked.
  await page.route(`**/${API}/bookings`, (route) => route.fulfill(refusal), { times: 1 });
  await submit(page);
  await expect(page.getByText('Not on that day.')).toBeVisible();
  expect(standing()).toEqual(['09:00']);

  // Lets the backend do the work and then drops its answer. The page sees a failure although the
  // job has moved, which is the case where a second try could book twice.
  await page.route(`**/${API}/bookings`, (route) => route.fetch().then(() => route.abort()), { times: 1 });
  await submit(page);
  // Clicking does not wait for the backend, so the store is asked again and again until the old
  // 9:00 job has given way to the one at 15:00.
  await expect.poll(standing).toEqual(['15:00']);
  await submit(page);
  await expect(page.getByText('Job rescheduled')).toBeVisible();
  // The repeated submit must be recognised as the same wish: a second booking would show as
  // ['15:00', '15:00'].
  expect(standing()).toEqual(['15:00']);
  // The last job made is the one that stands, and the note must have come along to its booking.
  const notes = await account.get(`${API}/booking-notes?booking_id=${made().at(-1)!.booking_id}`);
  expect(notes).toMatchObject([{ text: 'Side gate' }]);
});

test('a job that is moved stays the same work, on its day, with the pro who still comes', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { home, made, bookWith } = await worldOf(backEnd, account);
  const day = addDays(todayAt(home), 7);
  const { booking_id } = await bookWith('Rosa', home, 'regular_cleaning.four_hours', day, '11:00');
  await openWith(page, 'reschedule-cancel', { bookingId: booking_id });
  await press(page, 'Reschedule Job');
  // Rosa's own list has only shorter cleanings.
  await expect(field(page, 'Pro')).toHaveText('Rosa Delgado');
  // The form must leave the service open and stay locked. Filling in a shorter cleaning would
  // quietly change the work.
  await expect(field(page, 'Service')).toHaveText('Select Service');
  await expect(page.getByTestId('submit-job')).toBeDisabled();
  // A request is not bound to the pro's own list, so the four hours are back here. Going to and
  // fro between the two tabs must not lose the pro either.
  await press(page, 'Send Job Request');
  await expect(field(page, 'Service')).toHaveText('4 Hour Cleaning');
  await press(page, 'Assign Pro');
  await expect(field(page, 'Pro')).toHaveText('Rosa Delgado');
  await press(page, 'Send Job Request');
  await submit(page);
  await expect(page.getByText('Job Requested')).toBeVisible();
  // The last job made carries the old day and the old length, so the move changed neither.
  expect(made().at(-1)).toMatchObject({ date: day, service_type_key: 'regular_cleaning.four_hours' });

  // Takes a turnover job that has a search on it. It is then opened in two ways, by its own
  // address and from the schedule, and both must begin with the same pro.
  const forTwo = backEnd.store
    .list(jobs, account.accountId)
    .find(({ search, service_type_key }) => search && service_type_key.includes('turnover'))!;
  await page.goto(`/request-substitute/${forTwo.id}`);
  await expect(field(page, 'Pro')).toHaveText('Nina Kowalski');
  await expect(field(page, 'Service')).toHaveText('2.5 Hour Cleaning');
  await openWith(page, 'schedule-list', { addressId: forTwo.address_id });
  await press(page, 'Reschedule Job');
  await expect(field(page, 'Pro')).toHaveText('Nina Kowalski');
});

test('pros join the list from the page, and a request to one of them needs times', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { home, pro, requests } = await worldOf(backEnd, account);
  freeAllDays(backEnd, account.accountId);
  await openWith(page, 'select-category', { address: { id: home.id }, selectedTab: 'request' });
  await expect(field(page, 'Pro')).toHaveText('Pro Search Agent');
  await expect(page.getByText(/^If somebody other than your own pros .+ costs \$\d+\.$/)).toBeVisible();
  // A time this late brings up the hint about when new pros can be searched for.
  await choose(page, 'Latest Finish Time', '11:30pm');
  await expect(page.getByText(/Find New Pros feature only works/)).toBeVisible();

  // This entry of the list is not a pro but opens the form for a new one. The first press of its
  // button, with empty fields, must end in a message.
  await choose(page, 'Pro', '+ Add pro');
  await press(page, 'Add Pro');
  await expect(page.getByText('Please enter a name.')).toBeVisible();
  await page.getByLabel('Pro Name').fill('Ada Quinn');
  await page.getByLabel('Pro Email').fill('ada@example.com');
  await press(page, 'Add Pro');
  // The new pro is chosen at once, without a second look through the list.
  await expect(field(page, 'Pro')).toHaveText('Ada Quinn');

  await choose(page, 'Pro', 'Tom Brandt');
  await expect(page.getByText('Add Tom Brandt to Cleaning Workflow?')).toBeVisible();
  // Saying no must also undo the choice, or the request would go to a pro who was not added. The
  // same choice is then made again and agreed to.
  await press(page, 'No');
  await expect(field(page, 'Pro')).not.toHaveText('Tom Brandt');
  await choose(page, 'Pro', 'Tom Brandt');
  await press(page, 'Add Pro');
  await expect(page.getByRole('checkbox')).toHaveCount(5);
  // None of the five days is checked yet, so this submit has to be stopped.
  await submit(page);
  await expect(page.getByText('Please select at least one time.')).toBeVisible();

  await press(page, 'View More Days');
  // There were five boxes before more days were shown. Position 27 is the day 27 days from now,
  // which the stored request has to name below.
  await page.getByRole('checkbox').nth(27).check();
  // The last field is the end of the range. With 8:30am there, the range is too short for the job.
  await field(page, 'Time').last().click();
  await page.getByRole('option', { name: '8:30am' }).click();
  await submit(page);
  await expect(page.getByText('One or more time ranges cannot fit the length of the job.')).toBeVisible();
  // Moves the start past the 8:30am end that was chosen before. The request must then go through,
  // with 09:00 as its one possible start.
  await field(page, 'Time').first().click();
  await page.getByRole('option', { name: '9:00am' }).click();
  await submit(page);
  await expect(page.getByText('Tom Requested')).toBeVisible();
  expect(requests().at(-1)).toMatchObject({
    homekeeper_id: pro('Tom').id,
    request_times: [{ date: addDays(todayAt(home), 27), times: ['09:00'] }],
  });
});

/** In so many days, at a full hour there. */
const momentAt = ({ timezone: zone }: { timezone: string }, days: number, hour: number) =>
  DateTime.now().setZone(zone).plus({ days }).startOf('day').set({ hour }).toMillis();

test('a pro of the platform who comes today costs what the page says', async ({ page, backEnd, signIn }) => {
  const account = await signIn();
  const { home, requests } = await worldOf(backEnd, account);
  freeAllDays(backEnd, account.accountId);
  // In the evening, no time of today is left to ask for.
  await page.clock.setFixedTime(momentAt(home, 1, 8));
  await openWith(page, 'select-category', { address: { id: home.id }, selectedTab: 'request' });
  await choose(page, 'Pro', 'Nina Kowalski');
  await choose(page, 'Service', '2.5 Hour Cleaning');
  await expect(page.getByText('$172', { exact: true })).toBeVisible();
  // The page's clock stands at 8:00 in the morning one day ahead, so the first box is today for
  // the page.
  await page.getByRole('checkbox').first().check();
  // A visit on the same day costs $207 and not $172, and the page has to say so before the request
  // is sent.
  await expect(page.getByText('the job price will be')).toContainText('$207');
  await submit(page);
  await expect(page.getByText('Nina Requested')).toBeVisible();
  // Both prices are stored, in cents: 17,200 for another day and 20,700 for the same day.
  expect(requests().at(-1)).toMatchObject({ price: 17_200, same_day_price: 20_700 });
});

// `wait` and `hour` say to which moment the page's clock jumps, and `day` which date must be sent,
// all counted from today. The form begins with tomorrow. At 8:00 tomorrow its time is still ahead,
// so day 1 stays. At 13:00 it has passed, so day 2 is sent. At 8:00 on the third day the form
// moves on to day 4, again the day after.
for (const [name, wait, hour, day] of [
  ['keeps the day that was read when midnight passes before it is sent', 1, 8, 1],
  ['moves on from a time that has passed', 1, 13, 2],
  ['moves on from a day that has passed', 3, 8, 4],
] as const) {
  test(`an assignment ${name}`, async ({ page, backEnd, signIn }) => {
    const { home } = await worldOf(backEnd, await signIn());
    const expected = addDays(todayAt(home), day);
    // The clock has to be taken over before the page loads, so that the page runs on it from the
    // start.
    await page.clock.install();
    await openWith(page, 'select-category', { address: { id: home.id } });
    await choose(page, 'Pro', 'Rosa Delgado');
    // The day must have been read before the clock jumps. Otherwise the form would begin with the
    // later day and the test would prove nothing.
    await expect(page.getByLabel('Job date')).toBeVisible();
    await sleepUntil(page, momentAt(home, wait, hour));
    const sent = page.waitForRequest(`**/${API}/bookings`);
    await submit(page);
    // Checks what the page sent and not what was booked, because the backend's clock has not moved
    // with the page's.
    expect((await sent).postDataJSON().booking.preferred_start_date).toBe(expected);
  });
}

test("a job begins at its day's next free time, also late, unless an hour was pressed", async ({
  page,
  backEnd,
  signIn,
}) => {
  const { home, made } = await worldOf(backEnd, await signIn());
  // Called today from the page's point of view, since its clock is set to 21:00 one day ahead. For
  // the backend this day is tomorrow.
  const today = { address: { id: home.id }, date: pageDay(addDays(todayAt(home), 1)) };
  await page.clock.install({ time: momentAt(home, 1, 21) });
  // An hour that was pressed in the schedule is kept, although at 21:00 the 9:00am is long past.
  await openWith(page, 'select-category', { ...today, providedStartTime: '9:00am' });
  await expect(field(page, 'Job time')).toHaveText('9:00am');
  // Without a pressed hour the form takes the next time that is left, which at 21:00 is 9:30pm.
  await openWith(page, 'select-category', today);
  await expect(field(page, 'Job time')).toHaveText('9:30pm');
  // On a day that has not begun, the form starts at 11:00am again. Going back must work out the
  // late time anew and not keep the 11:00am.
  await changeDay(page, 'ArrowRight');
  await expect(field(page, 'Job time')).toHaveText('11:00am');
  await changeDay(page, 'ArrowLeft');
  await expect(field(page, 'Job time')).toHaveText('9:30pm');

  // The next morning at 8:00 the chosen 9:30pm is over. This day was chosen, so the page must
  // refuse and not move on by itself to another one.
  await sleepUntil(page, momentAt(home, 2, 8));
  await submit(page);
  await expect(page.getByText('This time has passed. Please choose another one.')).toBeVisible();
  expect(made()).toEqual([]);
});

test('a chosen time that passes before it is sent is refused, but work that is done can be logged', async ({
  page,
  backEnd,
  signIn,
}) => {
  const { home, made } = await worldOf(backEnd, await signIn());
  await page.clock.install();
  await openWith(page, 'select-category', { address: { id: home.id } });
  await choose(page, 'Pro', 'Rosa Delgado');
  // Choosing a time by hand makes the difference to the assignments above, where an untouched time
  // moves on. Here the page must ask again.
  await choose(page, 'Job time', '9:30am');
  await sleepUntil(page, momentAt(home, 1, 13));
  await submit(page);
  await expect(page.getByText('This time has passed. Please choose another one.')).toBeVisible();
  expect(made()).toEqual([]);
  // 10:00am has passed at 13:00 as well, but this time it was chosen after it had passed. That
  // counts as logging work that is done, and it is accepted.
  await choose(page, 'Job time', '10:00am');
  await submit(page);
  await expect(page.getByText('Job added')).toBeVisible();
  expect(made()).toMatchObject([{ date: addDays(todayAt(home), 1), start_time: '10:00' }]);
});

test('a job that is moved to an hour that has passed stays where it was', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { home, made, bookWith } = await worldOf(backEnd, account);
  const date = addDays(todayAt(home), 2);
  const service = 'regular_cleaning.two_and_a_half_hours';
  const { booking_id: bookingId } = await bookWith('Rosa', home, service, date, '11:00');
  // The page believes it is 15:00 one day ahead, and the job is on the day after that at 11:00.
  await page.clock.install({ time: momentAt(home, 1, 15) });
  await openWith(page, 'reschedule-cancel', { bookingId });
  await press(page, 'Reschedule Job');
  // One day earlier is the page's today, where 11:00am passed four hours ago.
  await changeDay(page, 'ArrowLeft');
  await expect(field(page, 'Job time')).toHaveText('11:00am');
  await submit(page);
  await expect(page.getByText('This time has passed. Please choose another one.')).toBeVisible();
  // The list has one entry, with its old day and time and no cancellation, so the refused move
  // neither booked nor cancelled anything.
  expect(made()).toMatchObject([{ date, start_time: '11:00', cancelled_at: null }]);
});

test('a job to which nobody has come is offered for the rest of its window', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { home, pro, made } = await worldOf(backEnd, account);
  const day = addDays(todayAt(home), 1);
  // Booked with a window from 10:30 to 16:00 in place of a fixed time, and without naming a pro.
  const { booking_id: bookingId } = await account.post(`${API}/bookings`, {
    address_id: home.id,
    booking: {
      service_type_key: 'regular_cleaning.two_and_a_half_hours',
      start_date_no_earlier_than: day,
      start_time_no_earlier_than: '10:30',
      end_date_no_later_than: day,
      end_time_no_later_than: '16:00',
    },
  });
  // Rosa accepts by job and pro and names no time, so the job keeps its window.
  acceptRequest(backEnd, account.accountId, { job_id: made()[0]!.id, homekeeper_id: pro('Rosa').id });
  await page.clock.setSystemTime(momentAt(home, 1, 12));
  await openWith(page, 'reschedule-cancel', { bookingId });
  await press(page, 'Reschedule Job');
  // At 12:00 the first start that is left is 12:30pm. The cleaning would end at 15:00 and so still
  // fits before 16:00.
  await expect(field(page, 'Job time')).toHaveText('12:30pm');
  await press(page, 'Send Job Request');
  // The start of the window has moved up to what is left of it, while its end stays at 4:00pm.
  await expect(field(page, 'Earliest Start Time')).toHaveText('12:30pm');
  await expect(field(page, 'Latest Finish Time')).toHaveText('4:00pm');
});

test('a host who requests more pros on a day with an agreed job is asked each time what the request replaces', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { accountId } = account;
  const { home, made, requests, bookWith } = await worldOf(backEnd, account);
  freeAllDays(backEnd, accountId);
  const day = addDays(todayAt(home), 3);
  await bookWith('Rosa', home, 'regular_cleaning.two_and_a_half_hours', day, '11:00');
  const question = page.getByRole('alertdialog');
  // Sends a request for the same day to one pro. `moved` is filled when an existing job is being
  // moved: the page must then state that the job stays until the pro agrees, and without a
  // `bookingId` it must not show that sentence.
  const ask = async (name: string, moved = {}) => {
    await openWith(page, 'select-category', { address: { id: home.id }, selectedTab: 'request', ...moved });
    await choose(page, 'Pro', name);
    await expect(page.getByText(`stays until ${name.split(' ')[0]} says yes.`)).toHaveCount(
      'bookingId' in moved ? 1 : 0,
    );
    // Finds the day by its name, such as "Wednesday Jan 5", so the box is right wherever that day
    // stands in the list.
    await page
      .getByRole('group', { name: DateTime.fromISO(day).toFormat('EEEE MMM d') })
      .getByRole('checkbox')
      .check();
    await submit(page);
  };
  // Checks the text before pressing, as two questions can follow each other in the same dialog and
  // the answer must go to the right one.
  const answer = async (text: RegExp, button: string) => {
    await expect(question).toContainText(text);
    await question.getByRole('button', { name: button, exact: true }).click();
  };

  await ask('Marcus Webb');
  await answer(/with Rosa on .+ 11:00am.+ stays until Marcus says yes/, 'Replace');
  await expect(page.getByText('Marcus Requested')).toBeVisible();
  // "Replace" does not cancel Rosa's job yet. It stands until Marcus says yes, so the property is
  // not left without a pro if he declines.
  expect(made().map(isCancelled)).toEqual([false]);

  await ask('Nina Kowalski');
  // Two things stand in the way of this request, the agreed job and the request to Marcus, and
  // each gets its own question.
  await answer(/with Rosa on .+ 11:00am/, 'Keep Both');
  await answer(/have asked Marcus Webb for .+ \w{3} \d+\. Does/, 'Replace');
  await expect(page.getByText('Nina Requested')).toBeVisible();
  // The last two requests are the ones to Marcus and to Nina. Replacing a request takes effect at
  // once, unlike replacing an agreed job.
  const [first, second] = requests().slice(-2);
  expect([first?.status, second?.status]).toEqual(['cancelled', 'pending']);
  acceptRequest(backEnd, accountId, { request_id: second!.id, date: day, time: '14:00' });
  // Nina has said yes, but Rosa's job was to be kept, so both jobs stand.
  expect(made().map(isCancelled)).toEqual([false, false]);

  // A pro who proposes another day would leave this one without a cleaning.
  await ask('Omar Haddad');
  await answer(/with Rosa on .+ 11:00am/, 'Replace');
  await expect(page.getByText('Omar Requested')).toBeVisible();
  // One day later than the agreed job that was to be replaced.
  const request_times = [{ date: addDays(day, 1), times: ['12:00'] }];
  counterRequest(backEnd, accountId, { request_id: requests().at(-1)!.id, request_times });
  await openWith(page, 'schedule-list', { addressId: home.id });
  await press(page, 'View Other Times');
  await page.getByRole('radio', { name: '12:00pm' }).check();
  await press(page, 'Confirm & Book');
  // Taking the proposal would cancel Rosa's job on its own day, so the host must agree to that
  // once more before the booking.
  await answer(/cancels the job on .+ 11:00am/, 'Book Now');
  await expect(page.getByRole('heading', { name: 'Job Booked' })).toBeVisible();
  // In the order of booking: Rosa's job is cancelled now, while Nina's and the new one with Omar
  // stand.
  expect(made().map(isCancelled)).toEqual([true, false, false]);

  // Whoever moves a job is not asked, but told.
  await ask('Marcus Webb', { bookingType: 'reschedule_job', bookingId: made().at(-1)!.booking_id });
  await expect(page.getByText('Marcus Requested')).toBeVisible();
  // The job that is being moved is the last one, and it stays too until Marcus answers.
  expect(made().map(isCancelled)).toEqual([true, false, false]);
});

test('an edited request replaces the old one', async ({ page, backEnd, signIn }) => {
  const account = await signIn();
  const { home, pro } = await worldOf(backEnd, account);
  const date = addDays(todayAt(home), 9);
  const order = { service_type_key: 'regular_cleaning.two_and_a_half_hours', frequency: 'every_week' };
  // Creates the old request over the API, with its day and frequency, so that the page has
  // something to edit.
  const { id } = await account.post(`api/v2/customer/addresses/${home.id}/availability-requests`, {
    ...order,
    address_id: home.id,
    homekeeper_id: pro('Rosa').id,
    request_time_blocks: [{ date, times: [{ start_time: '08:00', end_time: '12:00' }] }],
  });
  // Names the old request by its id and asks for the day after its date, which is the change that
  // this test makes.
  await openWith(page, 'request-pro', {
    address: { id: home.id },
    pro: { id: pro('Rosa').id },
    cameFromEditRequest: true,
    availabilityRequestId: id,
    serviceType: order.service_type_key,
    frequency: order.frequency,
    providedStartDate: pageDay(addDays(date, 1)),
  });
  await expect(page.getByText('Request Pending')).toBeVisible();
  await press(page, 'Review Request');
  await press(page, 'Request Pro');
  await expect(page.getByText('Rosa Requested')).toBeVisible();
  // Looks at what is still pending at this property. With the old request left standing there
  // would be two entries, and the comparison below allows one.
  const standing = backEnd.store
    .where(proRequests, account.accountId, 'address_id', home.id)
    .filter(({ status }) => status === 'pending');
  expect(standing).toMatchObject([{ frequency: 'every_week', request_times: [{ date: addDays(date, 1) }] }]);
});

test.describe('in the place of a job', () => {
  test.use(phone);

  // The two buttons lead to different forms, so each brings its own way of sending: the request
  // passes through a review first.
  for (const [button, send] of [
    ['Request Substitute', (page: Page) => submit(page)],
    ['Request Job', (page: Page) => press(page, 'Review Request').then(() => press(page, 'Request Job'))],
  ] as const) {
    test(`"${button}" on a job without a plan leaves one job, at the old time and with its note`, async ({
      page,
      backEnd,
      signIn,
    }) => {
      const account = await signIn();
      const { made } = await worldOf(backEnd, account);
      const properties: { id: number; address_name: string }[] = await account.get(`${API}/addresses`);
      const { id } = properties.find(({ address_name }) => address_name === 'Hyde Park Craftsman')!;
      // A job whose search for a pro has failed, which is the case where the schedule offers these
      // buttons.
      const old = backEnd.store
        .where(jobs, account.accountId, 'address_id', id)
        .find(({ search }) => search === 'failed')!;
      await account.post(`${API}/booking-notes`, {
        booking_id: old.booking_id,
        type: 'text',
        text: 'Side gate',
      });
      // localStorage holds text, so the id is passed as a string. The script runs before the
      // page's own code, so the schedule opens at this property.
      await page.addInitScript((current) => localStorage.setItem('addressId', current), String(id));
      await page.goto('/schedule-list');
      await press(page, button);
      // A substitute has to be named, while the request is sent without choosing a pro.
      if (button === 'Request Substitute') await choose(page, 'Pro', 'Hana Sato');
      await expect(page.getByLabel('Job note (optional)')).toHaveValue('Side gate');
      await send(page);
      await expect(page.getByText(/^Job (rescheduled|Requested)$/)).toBeVisible();

      // Reads the job again by its id to see its present state, and does not rely on the copy
      // taken at the start.
      expect(isCancelled(backEnd.store.get(jobs, account.accountId, old.id)!)).toBe(true);
      const { service_type_key, date, start_time } = old;
      // One new job with the same place, service, day and time means that the old one was replaced
      // and not doubled.
      expect(made()).toMatchObject([{ address_id: id, service_type_key, date, start_time }]);
      const notes = await account.get(`${API}/booking-notes?booking_id=${made()[0]!.booking_id}`);
      expect(notes).toMatchObject([{ text: 'Side gate' }]);
    });
  }

  for (const path of ['request-job', 'select-category']) {
    test(`${path} starts no second plan beside the job's own`, async ({ page, backEnd, signIn }) => {
      const { accountId } = await signIn('weekly@example.com');
      const openFor = async (kind: string) => {
        const job = backEnd.store.list(jobs, accountId).find((one) => one.service_type_key.startsWith(kind))!;
        // Until this answer has come, the page cannot tell whether the job belongs to a plan.
        // Opening the list of frequencies earlier could show choices that are then taken away.
        const planIsKnown = page.waitForResponse(`**/jobs/cards/${job.id}?*`);
        await openWith(page, path, { bookingType: 'reschedule_job', bookingId: job.booking_id });
        await planIsKnown;
        await field(page, 'Frequency').click();
      };
      // The plumbing job has no plan, so it may become a weekly one. The cleaning belongs to a
      // plan already, so a single job is all that may be offered.
      await openFor('plumbing');
      await expect(page.getByRole('option', { name: 'Weekly', exact: true })).toBeVisible();
      await openFor('regular_cleaning');
      await expect(page.getByRole('option')).toHaveText(['One Time']);
    });
  }
});

test('a job starts at the first property if the current one is gone, and stays there after a choice', async ({
  page,
  backEnd,
  signIn,
}) => {
  const { home, inAustin } = await worldOf(backEnd, await signIn());
  // Sets the current property as the browser remembers it, from the next load on.
  const makeCurrent = (id: number) =>
    page.addInitScript((current) => localStorage.setItem('addressId', current), String(id));
  // An id that none of the account's properties has, so the page must begin with the first one.
  await makeCurrent(987654);
  await page.goto('/select-category');
  await expect(field(page, 'Property')).toHaveText(home.address_name);
  await choose(page, 'Frequency', 'Weekly');
  // Another property becomes the current one in the meantime. After the reload the form must still
  // hold its own property, because the person has already begun to fill it in.
  await makeCurrent(inAustin.id);
  await page.reload();
  await expect(field(page, 'Frequency')).toHaveText('Weekly');
  await expect(field(page, 'Property')).toHaveText(home.address_name);
});

test('a job that is added from the schedule goes to the chosen pro, and closes the panel over it', async ({
  page,
  backEnd,
  signIn,
}) => {
  const { made } = await worldOf(backEnd, await signIn());
  await page.goto('/schedule');
  await page.getByRole('button', { name: /^Add/ }).first().click();
  await choose(page, 'Pro', 'Rosa Delgado');
  // She works there too.
  await choose(page, 'Property', 'Hillcrest House');
  // The tab is pressed already. Pressing it once more must not start the form afresh and lose the
  // pro.
  await page.getByRole('button', { name: 'Assign Pro', pressed: true }).click();
  await expect(field(page, 'Pro')).toHaveText('Rosa Delgado');
  await submit(page);
  await expect(page.getByText('Job added')).toBeVisible();
  // The form was opened in a panel over the schedule, so it has to be gone once the job is added.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(made()).toHaveLength(1);
});

test.describe('the way back after a request was sent', () => {
  test.use(phone);

  // Each entry names a page, the button that sends its request and the text that tells of success.
  for (const [path, button, result] of [
    ['request-job', 'Request Job', 'Job Requested'],
    ['request-pro', 'Request Pro', 'Felix Requested'],
  ] as const) {
    test(`shows the result in place of the filled ${path} page`, async ({ page, backEnd, signIn }) => {
      const { home, pro } = await worldOf(backEnd, await signIn('weekly@example.com'));
      await openWith(page, path, {
        address: { id: home.id },
        pro: { id: pro('Felix').id },
        serviceKey: 'regular_cleaning.two_and_a_half_hours',
        addingOneTimeJob: true,
        providedStartDate: pageDay(addDays(todayAt(home), 6)),
      });
      await press(page, 'Review Request');
      await press(page, button);
      await expect(page.getByText(result)).toBeVisible();
      // The position that the app keeps in the browser's history state. A lower number proves that
      // the browser really went back, which the text alone could not show, since it is the same
      // before and after.
      const position = () => page.evaluate(() => history.state.pageTrail.position);
      const before = await position();
      await page.goBack();
      // The state may change a little after goBack returns, so it is read until the number has
      // dropped.
      await expect.poll(position).toBeLessThan(before);
      await expect(page).toHaveURL(/success/);
      await expect(page.getByText(result)).toBeVisible();
      // The filled form must not be reachable with the back button, as the same request could then
      // be sent twice.
      await expect(page.getByRole('button', { name: 'Review Request' })).toHaveCount(0);
    });
  }
});

test('a person without a property is led to adding one', async ({ page, signUp }) => {
  await signUp();
  // Each of these pages needs a property to work with, so each must offer to add one and not show
  // an empty form.
  for (const path of ['/select-category', '/request-job', '/request-pro', '/book']) {
    await page.goto(path);
    await expect(page.getByRole('button', { name: 'Add Property' })).toBeVisible();
  }
});

test("a request is sent with another card if the group's card is declined, and other properties need no new card", async ({
  page,
  backEnd,
  signIn,
}) => {
  const { store } = backEnd;
  const account = await signIn();
  const { home, inAustin, made } = await worldOf(backEnd, account);
  const austin = store.list(groups, account.accountId).find(({ name }) => name === 'Austin');
  const declined = saveCard(store, account.accountId, cardToken('0341', 'fails'));
  // The failing card belongs to the Austin group alone, so a request for a home outside that group
  // must not ask for a new one.
  setGroupCard(store, account.accountId, austin!.id, declined);
  const card = page.getByLabel('Card number');

  await openWith(page, 'select-category', { address: { id: home.id }, selectedTab: 'request' });
  await choose(page, 'Property', inAustin.address_name);
  await submit(page);
  await expect(card).toBeVisible();
  // Another property is paid with another card, so the card field must go. Coming back to Austin
  // and submitting has to bring it up again.
  await choose(page, 'Property', home.address_name);
  await expect(card).toBeHidden();
  await choose(page, 'Property', inAustin.address_name);
  await submit(page);
  await typeCard(page, '4242424242424242');
  await submit(page);
  await expect(page).toHaveURL(/schedule/);
  // The form was submitted three times in all, twice with the declined card, and just one job may
  // come of it.
  expect(made()).toHaveLength(1);
});

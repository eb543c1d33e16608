import type { Page } from '@playwright/test';
import { addDays, todayAt } from '../backend/jobs/times.ts';
import { createJob } from '../backend/jobs/new-jobs.ts';
import { callOut } from '../backend/outside/pros-at-work.ts';
import { bookings } from '../backend/records/booking.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { pros } from '../backend/records/pro.ts';
import { searchSteps } from '../backend/records/search-step.ts';
import type { RunningServer } from '../backend/server.ts';
import { autoSchedule } from '../backend/stays/auto-schedule.ts';
import { platform } from '../backend/store.ts';
import { freeAllDays } from './support/booking.ts';
import { loseAnswer } from './support/failing-requests.ts';
import { openWith } from './support/open-with.ts';
import { press } from './support/paying.ts';
import { sleepUntil } from './support/sleep-until.ts';
import { type Account, expect, phone, test } from './support/test.ts';

// Nothing is booked twice, lost or made dearer by what goes wrong between the press and its answer.

const API = 'api/v1/customer';
const BOOKINGS = `**/${API}/bookings`;
const key = 'regular_cleaning.two_and_a_half_hours';
const refusal = { status: 422, json: { error: { message: 'Not now.' } } };

test.use(phone);

async function worldOf({ store }: RunningServer, account: Account) {
  const [home] = await account.get(`${API}/addresses`);
  const known = store.list(jobs, account.accountId).map(({ id }) => id);
  const made = () => store.list(jobs, account.accountId).filter(({ id }) => !known.includes(id));
  const bookingOf = (id: number | undefined) => store.get(bookings, account.accountId, id ?? 0)!;
  return {
    address: { id: home.id },
    made,
    bookingOf,
    bookOne: async () => {
      const from = addDays(todayAt(home), 5);
      const search = `address_id=${home.id}&start_date=${from}&end_date=${addDays(from, 7)}&service_type_key=${key}`;
      const [day] = (await account.get(`api/v1/calendar/available-times-for-range?${search}`))
        .available_times;
      const booking = {
        service_type_key: key,
        preferred_start_date: day.date,
        preferred_start_time: day.times[0].time,
      };
      return bookingOf((await account.post(`${API}/bookings`, { address_id: home.id, booking })).booking_id);
    },
  };
}

test('single jobs give way to a request once it is made, which costs the sum shown', async ({
  page,
  signIn,
  backEnd,
}) => {
  const { address, made, bookOne, bookingOf } = await worldOf(backEnd, await signIn('qavo905@example.com'));
  const old = await bookOne();
  await openWith(page, 'book', { bookingType: 'reschedule_plan', planId: old.plan_id, address });
  await page.getByRole('radio', { name: /^2.5 Hour Cleaning/ }).click();
  await page.getByRole('radio', { name: 'One Time' }).click();
  for (const day of [8, 9])
    await page.getByRole('group', { name: 'Days' }).getByRole('button').nth(day).click();
  await press(page, '8am');
  await press(page, 'Continue');
  await page.route('**/available-times-for-range*', (route) =>
    route.fulfill({ json: { available_times: [] } }),
  );
  await page.route(BOOKINGS, (route) => route.fulfill(refusal), { times: 1 });
  await press(page, 'Request Now');
  await expect(page.getByText('Not now.')).toBeVisible();
  expect(made().map(isCancelled)).toEqual([false]);

  await page.reload();
  await expect(page.locator('app-confirm-step').getByText('$125', { exact: true })).toBeVisible();
  await press(page, 'Request Now');
  await expect(page).toHaveURL(/\/schedule/);
  expect(made().map(isCancelled)).toEqual([true, false]);
  expect(bookingOf(made()[1]?.booking_id).price).toBe(12500);
});

test('a host who moves a single job pays the sum that the page names', async ({ page, signIn, backEnd }) => {
  const { address, made, bookOne, bookingOf } = await worldOf(backEnd, await signIn('qavo905@example.com'));
  const old = await bookOne();
  await openWith(page, 'select-category', {
    address,
    bookingType: 'reschedule_plan',
    isRescheduling: true,
    originalJobData: {
      originalPlanId: old.plan_id,
      originalDate: old.start_date_no_earlier_than,
      serviceKey: key,
    },
  });
  await expect(page.getByText('$125', { exact: true })).toBeVisible();
  await press(page, 'Reschedule Job');
  await expect(page.getByText('Job Requested')).toBeVisible();
  expect(made().map(isCancelled)).toEqual([true, false]);
  expect(bookingOf(made()[1]?.booking_id).price).toBe(12500);
});

test('a note whose answer is lost is saved once, even if the page was reloaded in between', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { address, made } = await worldOf(backEnd, account);
  const pros = await account.get(`${API}/homekeepers`);
  const pro = pros.find(({ first_name }: { first_name: string }) => first_name === 'Rosa');
  await openWith(page, 'select-category', { address, selectedPro: { is_private: true, homekeeper: pro } });
  await page.getByLabel('Job note (optional)').fill('Ring twice');
  await loseAnswer(page, 'booking-notes');
  await page.getByTestId('submit-job').click();
  await expect(page.getByText('The booking is made, but its note is not saved yet.').first()).toBeVisible();
  await page.reload();
  await page.getByTestId('submit-job').click();
  await expect(page.getByText('Job added')).toBeVisible();
  expect(made()).toHaveLength(1);
  const notes = await account.get(`${API}/booking-notes?booking_id=${made()[0]!.booking_id}`);
  expect(notes).toMatchObject([{ text: 'Ring twice' }]);
});

test('after a lost answer, a new window shows the booking, and the person may book another job', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { address, made } = await worldOf(backEnd, account);
  const pros = await account.get(`${API}/homekeepers`);
  const pro = pros.find(({ first_name }: { first_name: string }) => first_name === 'Rosa');
  freeAllDays(backEnd, account.accountId);
  const [home] = await account.get(`${API}/addresses`);
  const day = (count: number) => addDays(todayAt(home), count);
  const chooseTime = async (window: Page, date: string, time: string) => {
    await openWith(window, 'select-category', {
      address,
      date,
      selectedPro: { is_private: true, homekeeper: pro },
    });
    await window.getByRole('combobox', { name: 'Job time' }).click();
    await window.getByRole('option', { name: time, exact: true }).click();
  };
  const submit = (window: Page) => window.getByTestId('submit-job').click();
  const loseBooking = async (window: Page, date: string, time: string) => {
    await chooseTime(window, date, time);
    await loseAnswer(window, 'customer/bookings');
    await submit(window);
    await expect(window.getByText('No connection.')).toBeVisible();
  };

  await loseBooking(page, day(2), '3:00pm');
  const second = await page.context().newPage();
  await chooseTime(second, day(2), '3:00pm');
  await submit(second);
  await expect(second.getByText('Job added')).toBeVisible();
  expect(made()).toHaveLength(1);

  await loseBooking(second, day(3), '4:00pm');
  const third = await page.context().newPage();
  await chooseTime(third, day(4), '5:00pm');
  await submit(third);
  await expect(third.getByText(/^Your earlier booking for .* 4:00pm has arrived/)).toBeVisible();
  expect(made()).toHaveLength(2);
  await submit(third);
  await expect(third.getByText('Job added')).toBeVisible();
  expect(made().map(({ start_time }) => start_time)).toEqual(['15:00', '16:00', '17:00']);
});

test('a job that arrived without an answer can be skipped and booked anew, or moved on, at once', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { address, made } = await worldOf(backEnd, account);
  const pros = await account.get(`${API}/homekeepers`);
  const pro = pros.find(({ first_name }: { first_name: string }) => first_name === 'Rosa');
  const submitAt = async (time: string) => {
    await page.getByRole('combobox', { name: 'Job time' }).click();
    await page.getByRole('option', { name: time, exact: true }).click();
    await page.getByTestId('submit-job').click();
  };
  const book = async () => {
    await openWith(page, 'select-category', { address, selectedPro: { is_private: true, homekeeper: pro } });
    await submitAt('3:00pm');
  };
  const moveTo = async (time: string) => {
    await openWith(page, 'reschedule-cancel', { bookingId: made().at(-1)!.booking_id });
    await press(page, 'Reschedule Job');
    await submitAt(time);
  };

  await loseAnswer(page, 'customer/bookings');
  await book();
  await expect(page.getByText('No connection.')).toBeVisible();
  await account.post(`${API}/bookings/${made()[0]!.booking_id}/cancel`);
  await book();
  await expect(page.getByText('Job added')).toBeVisible();
  expect(made().map(isCancelled)).toEqual([true, false]);

  await loseAnswer(page, 'customer/bookings');
  await moveTo('4:00pm');
  await expect(page.getByText('No connection.')).toBeVisible();
  await moveTo('5:00pm');
  await expect(page.getByText('Job rescheduled')).toBeVisible();
  expect(made().map(isCancelled)).toEqual([true, true, true, false]);

  // So can a later visit of a plan.
  await loseAnswer(page, 'customer/plans');
  await openWith(page, 'select-category', { address, selectedPro: { is_private: true, homekeeper: pro } });
  await page.getByRole('combobox', { name: 'Frequency' }).click();
  await page.getByRole('option', { name: 'Weekly', exact: true }).click();
  await submitAt('3:00pm');
  await expect(page.getByText('No connection.')).toBeVisible();
  const last = made().at(-1)!;
  await moveTo('5:00pm');
  await expect(page.getByText('Job rescheduled')).toBeVisible();
  expect(made().at(-1)).toMatchObject({ date: last.date, start_time: '17:00' });
});

test('the first free time of a morning is booked once, though the answer is lost', async ({
  page,
  signIn,
  backEnd,
}) => {
  const { address, made } = await worldOf(backEnd, await signIn('qavo905@example.com'));
  await openWith(page, 'book', { address });
  await page.getByRole('radio', { name: /^2.5 Hour Cleaning/ }).click();
  await page.getByRole('radio', { name: 'One Time' }).click();
  await page.getByRole('group', { name: 'Days' }).getByRole('button').nth(9).click();
  await press(page, '8am');
  await press(page, 'Continue');
  await loseAnswer(page, 'customer/bookings');
  const send = page.getByRole('button', { name: /^(Book|Request) Now$/ });
  await send.click();
  await expect(page.getByText('No connection.')).toBeVisible();
  await send.click();
  await expect(page).toHaveURL(/\/schedule/);
  expect(made()).toHaveLength(1);
});

test.describe('after going back from the confirm page of a request, a person', () => {
  async function review(page: Page, values: object): Promise<void> {
    await openWith(page, 'request-job', { serviceKey: key, ...values });
    await press(page, 'Review Request');
    await expect(page.getByRole('button', { name: 'Request Job' })).toBeVisible();
  }

  test("doesn't see another job in the same window as theirs", async ({ page, signIn, backEnd }) => {
    const account = await signIn('qavo905@example.com');
    const { address, made } = await worldOf(backEnd, account);
    await review(page, { address });
    await page.route(BOOKINGS, (route) => route.abort(), { times: 1 });
    await press(page, 'Request Job');
    await expect(page.getByText('No connection.')).toBeVisible();
    const body = await page.evaluate(() => history.state.draft.body);
    await account.post(`${API}/bookings`, {
      ...body,
      booking: { ...body.booking, end_date_no_later_than: addDays(body.booking.end_date_no_later_than, 1) },
    });

    await page.goBack();
    await press(page, 'Review Request');
    await press(page, 'Request Job');
    await press(page, 'Keep Both');
    await expect(page.getByRole('heading', { name: 'Job Requested' })).toBeVisible();
    expect(made()).toHaveLength(2);
  });

  test('hears that the old job still stands, and the next press only cancels it', async ({
    page,
    signIn,
    backEnd,
  }) => {
    const { address, made, bookOne } = await worldOf(backEnd, await signIn('qavo905@example.com'));
    await review(page, { address, bookingId: (await bookOne()).id });
    await loseAnswer(page, 'customer/bookings');
    await press(page, 'Request Job');
    await expect(page.getByText('No connection.')).toBeVisible();

    await page.route(`${BOOKINGS}/*/cancel*`, (route) => route.fulfill(refusal), { times: 1 });
    await page.goBack();
    await expect(
      page.getByText('The new booking is made, but the old one is not cancelled yet.'),
    ).toBeVisible();
    await press(page, 'Request Job');
    await expect(page.getByRole('heading', { name: 'Job Requested' })).toBeVisible();
    expect(made().map(isCancelled)).toEqual([true, false]);
  });
});

test('a job of the day on which another has lost its pro may take its place', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('qavo905@example.com');
  const { address, made } = await worldOf(backEnd, account);
  await openWith(page, 'request-job', { serviceKey: key, address });
  await press(page, 'Review Request');
  await expect(page.getByRole('button', { name: 'Request Job' })).toBeVisible();
  const date = await page.evaluate(() => history.state.draft.body.booking.start_date_no_earlier_than);
  const homekeeper_id = backEnd.store.list(pros, platform)[0]!.id;
  const order = { address_id: address.id, service_type_key: key };
  const start = { date, time: '11:00', homekeeper_ids: [homekeeper_id] };
  const { job } = createJob(backEnd, account.accountId, order, start);
  callOut(backEnd, account.accountId, { job_id: job.id, homekeeper_id });
  await press(page, 'Request Job');
  await expect(page.getByRole('alertdialog')).toContainText(
    /2\.5 Hour Cleaning on .+ 11:00am, still without a pro/,
  );
  await page.keyboard.press('Escape');
  await expect(page.getByText('The job is not booked yet.')).toBeVisible();
  expect(made()).toHaveLength(1);
  await press(page, 'Request Job');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Replace', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Job Requested' })).toBeVisible();
  expect(made().map(isCancelled)).toEqual([true, false]);
});

for (const [answer, left] of [
  ['Keep Both', 2],
  ['Replace', 1],
] as const) {
  test(`a host who answers "${answer}" has ${left} cleaning(s) on that day, and is asked once`, async ({
    page,
    signIn,
    backEnd,
  }) => {
    const { store } = backEnd;
    const account = await signIn();
    const { accountId } = account;
    const [home] = await account.get(`${API}/addresses`);
    const agreed = store
      .list(jobs, accountId)
      .filter(({ booking_id }) => store.get(bookings, accountId, booking_id)?.free_time)
      .find(
        (job) => job.service_type_key === key && job.date > addDays(todayAt(home), 10) && !isCancelled(job),
      )!;
    const { address_id, date } = agreed;
    await openWith(page, 'select-category', { address: { id: address_id }, date });
    await page.route(BOOKINGS, (route) => route.fulfill(refusal), { times: 1 });
    await page.getByTestId('submit-job').click();
    const question = page.getByRole('alertdialog');
    await expect(question).toContainText(/2\.5 Hour Cleaning with Rosa on .+ 11:00am/);
    await question.getByRole('button', { name: answer, exact: true }).click();
    await expect(page.getByText('Not now.')).toBeVisible();
    await page.getByTestId('submit-job').click();
    await expect(page.getByText('Job added')).toBeVisible();

    autoSchedule(backEnd, accountId, [address_id]);
    const standing = store
      .where(jobs, accountId, 'address_id', address_id)
      .filter((job) => job.date === date && job.service_type_key === key && !isCancelled(job));
    expect(standing).toHaveLength(left);
  });
}

test('a host who begins with a past day is asked about other requests, too', async ({ page, signIn }) => {
  const account = await signIn();
  const [home] = await account.get(`${API}/addresses`);
  const day = (count: number) => addDays(todayAt(home), count);
  const window = {
    start_date_no_earlier_than: day(0),
    start_time_no_earlier_than: '08:00',
    end_date_no_later_than: day(2),
    end_time_no_later_than: '18:00',
  };
  await account.post(`${API}/bookings`, {
    address_id: home.id,
    booking: { service_type_key: key, ...window },
  });
  await openWith(page, 'select-category', {
    address: { id: home.id },
    date: day(-1),
    selectedTab: 'request',
  });
  await page.getByTestId('submit-job').click();
  await expect(page.getByRole('alertdialog')).toContainText('still without a pro');
});

test('a past job is logged once, though the answer is lost', async ({ page, signIn, backEnd }) => {
  const account = await signIn('cabin@example.com');
  const { address, made } = await worldOf(backEnd, account);
  const [home] = await account.get(`${API}/addresses`);
  await openWith(page, 'book-job', {
    address,
    isLoggingJob: true,
    providedStartDate: addDays(todayAt(home), -3),
  });
  await page.locator('app-service-cards').getByRole('radio').first().check();
  await page.getByRole('radiogroup', { name: 'Select Time' }).getByRole('radio').first().click();
  await press(page, 'Review Booking');
  await loseAnswer(page, 'customer/bookings');
  await press(page, 'Add Job');
  await expect(page.getByText('No connection.')).toBeVisible();
  await press(page, 'Add Job');
  await expect(page.getByRole('heading', { name: /Booked/ })).toBeVisible();
  expect(made()).toMatchObject([{ date: addDays(todayAt(home), -3) }]);
});

test('a booking with a pro of one’s own that stays open beyond its time is refused', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('cabin@example.com');
  const { address, made } = await worldOf(backEnd, account);
  const pros: { id: number; is_private: boolean }[] = await account.get(`${API}/homekeepers`);
  const hkId = pros.find((pro) => pro.is_private)?.id;
  await page.clock.install();
  await openWith(page, 'book-job', { address, hkId, filterByPro: true });
  await page.locator('app-service-cards').getByRole('radio').first().check();
  await page.getByRole('radio', { name: 'One Time' }).click();
  await page.getByRole('radiogroup', { name: 'Select Time' }).getByRole('radio').first().click();
  await press(page, 'Review Booking');
  await expect(page.getByRole('button', { name: 'Book Now' })).toBeVisible();
  await sleepUntil(page, Date.now() + 3 * 24 * 3_600_000);
  await press(page, 'Book Now');
  await expect(page.getByText('This time has passed. Please choose another one.')).toBeVisible();
  expect(made()).toEqual([]);
});

test('the pros are asked for a substitute once, though the answer is lost', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('weekly@example.com');
  const { address } = await worldOf(backEnd, account);
  const { substitute_available_for_job_id: jobId } = await account.get(
    `${API}/addresses/${address.id}/substitute-available`,
  );
  await page.goto(`/request-substitute/${jobId}`);
  await page.getByRole('checkbox', { name: /m$/ }).first().check();
  await press(page, 'Review Request');
  await loseAnswer(page, 'request-substitutes');
  await press(page, 'Request Job');
  await expect(page.getByText('No connection.')).toBeVisible();
  const asked = backEnd.store.list(searchSteps, account.accountId);
  await press(page, 'Request Job');
  await expect(page.getByRole('heading', { name: 'Substitute Requested' })).toBeVisible();
  expect(backEnd.store.list(searchSteps, account.accountId)).toEqual(asked);
});

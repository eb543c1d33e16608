/*
 * Checks how cleanings are booked from guests' stays, and what switching that on or off does to
 * settings, jobs and payments. Properties, stays and earlier settings are prepared through the API
 * or straight in the store; then the forms are used in the browser, and the store or the API is
 * read again. Most expectations rest on addHouseWithStay, which gives a property one stay, so that
 * the number and the date of the jobs are known beforehand. The store belongs to the same back end
 * that the page talks to, so what it holds after a save is the outcome of that save.
 */
import type { Page } from '@playwright/test';
import { addDays, todayAt } from '../backend/jobs/times.ts';
import { paidFor } from '../backend/money/ledger.ts';
import { publishFeed } from '../backend/outside/calendar-feeds.ts';
import { acceptRequest } from '../backend/outside/pros-asked.ts';
import { autoSchedules, saveAutoSchedule } from '../backend/records/auto-schedule.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { listings } from '../backend/records/listing.ts';
import { createSource } from '../backend/stays/sources.ts';
import { sync } from '../backend/stays/sync.ts';
import { platform } from '../backend/store.ts';
import { press, typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
/**
 * Counts from today in the time zone of Austin, where the houses stand, so that the dates do not
 * depend on the clock of the machine that runs the tests.
 */
const day = (days: number) => addDays(todayAt({ timezone: 'America/Chicago' }), days);
const toggle = (page: Page, name = 'Auto-Schedule') => page.getByRole('switch', { name, exact: true });
const field = (page: Page, name: string) => page.getByRole('combobox', { name });

/**
 * The name has to match as a whole, since "2:00pm" is also a part of "12:00pm". The list must be
 * gone before the next step, as it could still lie over the field that is used next.
 */
async function choose(page: Page, name: string, option: string): Promise<void> {
  await field(page, name).click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await expect(page.getByRole('listbox')).toBeHidden();
}

/**
 * The stay ends on day(5), the day on which a cleaning is expected. Another country code changes
 * nothing else: the rest of the address stays in Austin.
 */
async function addHouseWithStay(
  account: Account,
  address_name: string,
  country_code = 'US',
): Promise<number> {
  const place = {
    address1: '1 Main Street',
    city: 'Austin',
    zip: '78701',
    add_state: 'TX',
    country_code,
  };
  const { id } = await account.post(`${API}/addresses`, { ...place, address_name });
  await account.post(`${API}/guest-reservations`, {
    address_id: id,
    check_in_date: day(3),
    check_out_date: day(5),
  });
  return id as number;
}

for (const [width, device] of Object.entries({ wide: {}, narrow: phone })) {
  test.describe(width, () => {
    test.use(device);

    test('without a card, the second property gets its cleanings by way of Autopilot, and no other', async ({
      page,
      signUp,
      backEnd,
    }) => {
      const account = await signUp();
      await addHouseWithStay(account, 'Elm House');
      const second = await addHouseWithStay(account, 'Oak House');
      // A function, so that the store is read anew before and after the settings are saved. The
      // job is reduced to the three values that matter: where, when and what.
      const booked = () =>
        backEnd.store
          .list(jobs, account.accountId)
          .map((job) => [job.address_id, job.date, job.service_type_key]);

      await page.goto('/automatic-booking');
      // The capitals are deliberate: the search must find "Oak House" regardless of them.
      await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('OAK');
      await expect(page.getByRole('button', { name: /Elm House/ })).toBeHidden();
      await page.getByRole('button', { name: /Oak House No Integration Synced/ }).click();
      await toggle(page).click();
      await choose(page, 'Latest finish time', '2:00pm');
      await press(page, 'Save Settings');
      // A 4 hour job needs 5.5 hours between the earliest start and the latest finish, and a
      // finish at 2:00pm leaves less. The hint stands in two places. With a job of 1 hour the same
      // times are enough, and both disappear.
      await expect(page.getByText('at least 5.5 hours apart for 4 hour jobs.')).toHaveCount(2);
      await choose(page, 'Default job name', '1 Hour Cleaning');
      await expect(page.getByText('hours apart')).toHaveCount(0);
      await expect(page.getByText('own pros takes the job, it costs $50.')).toBeVisible();

      await page.getByRole('button', { name: /^Integration\(s\) 0 Added/ }).click();
      await expect(page.locator('app-catalogue-entry').first()).toBeVisible();
      // While the panel fades out, a step back would show the form twice.
      await expect(page.getByRole('dialog')).toBeHidden();
      await page.goBack();
      // The time was chosen but not saved before the visit to the integrations, so the form must
      // have kept it.
      await expect(field(page, 'Latest finish time')).toContainText('2:00pm');

      await press(page, 'Save Settings');
      await typeCard(page, '4242424242424242');
      // A typed card alone books nothing; the press that follows saves the card and the settings
      // together.
      expect(booked()).toEqual([]);
      await press(page, 'Enable Autopilot');
      await expect(page.getByText('Card saved and automatic booking settings saved')).toBeVisible();
      // Both houses have the same stay, but just the second was switched on. Its one job falls on
      // the day the guests leave.
      expect(booked()).toEqual([[second, day(5), 'regular_cleaning.one_hour']]);

      const { store } = backEnd;
      const { id: job_id } = store.list(jobs, account.accountId)[0]!;
      const { homekeeper_id } = store.list(listings, platform)[0]!;
      // Lets a pro who is not the owner's accept the job, which is the case the form had named a
      // price for. The $50 from that text appear as 5000, in cents.
      acceptRequest(backEnd, account.accountId, { job_id, homekeeper_id });
      expect(paidFor(store, account.accountId, { purpose: 'job', job_id })).toBe(5000);
    });
  });
}

test('the price of other pros is named where such pros are searched', async ({ page, signUp }) => {
  const account = await signUp();
  // The property in Portugal is added first. The text must pass over it and name Elm House, where
  // other pros are searched.
  await addHouseWithStay(account, 'Casa Azul', 'PT');
  const address_id = await addHouseWithStay(account, 'Elm House');
  const price = page.getByText('If somebody other than your own pros takes the job');
  await page.goto('/onboarding/enableAutomaticBooking');
  await expect(price).toContainText('the job at Elm House, it costs $200.');

  // Begins with a setting that is switched off, so that the switch on the page turns it on.
  const off = { address_ids: [address_id], enabled: false, service_type_id: 1 };
  await account.post(`${API}/address-homekeeper-priorities/set-dynamic-sa`, { settings: [off] });
  await page.goto(`/automatic-booking-property/${address_id}`);
  await toggle(page).click();
  await press(page, 'Add Another Job');
  // The form now has two fields of this name, and the last one belongs to the job just added.
  await field(page, 'Default job name').last().click();
  await page.getByRole('option', { name: 'Small Repairs' }).click();
  // Only for the repairs, not for the cleaning above them.
  await expect(price).toContainText('the job, it costs $65/hr.');
});

test('switching auto-schedule off from the schedule needs no card and cancels nothing, even after a failed save', async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  const { store } = backEnd;
  const address_id = await addHouseWithStay(account, 'Elm House');
  const service_keys = ['regular_cleaning.four_hours', 'laundry.one_hour'];
  const setting = { address_id, service_keys, booking_start_time_no_earlier_than: '11:00' };
  const { id } = saveAutoSchedule(store, account.accountId, setting);
  // Switched on through the API, which books the jobs for the stay: two services for one stay make
  // the two requests counted at the end.
  await account.put(`${API}/automatic-booking-settings/${id}`, { automatic_booking_enabled: true });

  await page.goto('/schedule-list');
  await page.locator('app-account-alerts').getByText('Edit', { exact: true }).click();
  await expect(page.getByText('would add a 4 Hour Cleaning and Laundry to start')).toBeVisible();
  // The laundry does not add to the time: the cleaning of 4 hours needed the same 5.5 hours in the
  // first test.
  await expect(page.getByText('at least 5.5 hours apart')).toBeVisible();
  await toggle(page).click();
  const refusal = { status: 422, json: { error: { message: 'That did not work.' } } };
  // Refuses the first save and lets the second through. The switch is not touched in between, so
  // the form must still hold the wish to turn it off.
  await page.route('**/create-many', (route) => route.fulfill(refusal), { times: 1 });
  await press(page, 'Save Settings');
  await expect(page.getByText('That did not work.')).toBeVisible();
  await press(page, 'Save Settings');
  await expect(page.getByRole('heading', { name: 'Auto-Schedule Disabled' })).toBeVisible();
  await expect(page.getByText('2 job requests stay open. You can skip them on the schedule.')).toBeVisible();

  expect(store.list(autoSchedules, account.accountId)).toMatchObject([
    { automatic_booking_enabled: false, service_keys },
  ]);
  // Cancelled jobs would stay in the list, so they are filtered out before counting.
  expect(store.list(jobs, account.accountId).filter((job) => !isCancelled(job))).toHaveLength(2);
});

test('auto-schedule keeps its settings when it is switched off, at one property and at all', async ({
  page,
  signIn,
  backEnd: { store },
}) => {
  const account = await signIn();
  const { accountId } = account;
  // Reads the store at each call, while the list taken next stays as the state to compare with.
  const settings = () => store.list(autoSchedules, accountId);
  const before = settings();
  const first = before[0]!;
  const save = async (outcome: string) => {
    await press(page, 'Save Settings');
    await expect(page.getByRole('heading', { name: `Auto-Schedule ${outcome}` })).toBeVisible();
  };

  await page.goto(`/automatic-booking-property/${first.address_id}`);
  await choose(page, 'Earliest start time', '12:00pm');
  await toggle(page).click();
  await save('Disabled');
  // The start time was changed on the form before the switch was turned off, but it is not saved:
  // the setting differs from before in the switch alone, and the other properties are untouched.
  expect(settings()).toEqual(before.with(0, { ...first, automatic_booking_enabled: false }));

  await page.goto('/onboarding/enableAutomaticBooking');
  await toggle(page).click();
  await save('Disabled');
  // The switch for the whole account reaches all properties and again leaves their other values as
  // they were.
  expect(settings()).toEqual(before.map((setting) => ({ ...setting, automatic_booking_enabled: false })));

  await page.goto(`/automatic-booking-property/${first.address_id}`);
  await toggle(page).click();
  const warning = page.getByText('Jobs that do not fit these times may lose their pro.');
  // The warning follows the choice without a save. A later start brings it up, and going back to
  // 11:00am, the time from before, takes it away.
  await choose(page, 'Earliest start time', '12:00pm');
  await expect(warning).toBeVisible();
  await choose(page, 'Earliest start time', '11:00am');
  await expect(warning).toBeHidden();
  await save('Enabled');
  // Off and on again leads back to the very setting from the beginning.
  expect(settings()[0]).toEqual(first);

  // Here auto-schedule has booked nothing yet.
  const address_id = await addHouseWithStay(account, 'Elm House');
  saveAutoSchedule(store, accountId, { address_id, automatic_booking_enabled: true });
  await page.goto(`/automatic-booking-property/${address_id}`);
  // Listening starts before the choice, and the answer is awaited after it. The warning could
  // otherwise be found missing simply because the page had not heard from the back end yet.
  const coming = page.waitForResponse(/cards\/list/);
  await choose(page, 'Earliest start time', '12:00pm');
  await coming;
  await expect(warning).toBeHidden();
});

test('a workflow that is switched on without a card stays off, and starts once there is one', async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  const address_id = await addHouseWithStay(account, 'Elm House');
  // The calendar has no entries: the source is there to make the integration active, and the sync
  // below reads it once.
  const url = publishFeed(backEnd, 'elm', []);
  const feed = { name: 'Airbnb', format: 'icalendar', address_id, url } as const;
  sync(backEnd, account.accountId, createSource(backEnd.store, account.accountId, feed));
  await account.post(`${API}/workflows/create-from-workflow-template`, { workflow_template_id: 1 });

  await page.goto('/active-integrations');
  await press(page, 'Edit Auto-Schedule Settings (OFF)');
  await press(page, 'Save Settings');
  await press(page, 'Ok');
  // Auto-schedule was saved while it was off, so no card is asked for on the way here.
  await expect(page).toHaveURL(/integrations\/all/);

  await page.goto('/active-integrations');
  const isRunning = toggle(page, 'Airbnb: Welcome the Guest');
  await isRunning.click();
  await expect(page.getByLabel('Card number')).toBeVisible();
  // The press has opened the form for the card and must not show the workflow as running before it
  // does.
  await expect(isRunning).not.toBeChecked();
  await typeCard(page, '4242424242424242');
  await press(page, 'Enable Autopilot');
  await expect(page.getByText('Card saved and workflow enabled')).toBeVisible();
  // A workflow without a time of pausing is running. The account has this one alone, which the
  // list with a single entry confirms.
  expect(await account.get(`${API}/workflows`)).toMatchObject([{ paused_at: null }]);
});

import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { DateTime } from 'luxon';
import type { BackEnd } from '../backend/http.ts';
import { cancelJob } from '../backend/jobs/cancelling.ts';
import { acceptRequest, declineJob } from '../backend/outside/pros-asked.ts';
import { callOut, markToDo, reportCancellation } from '../backend/outside/pros-at-work.ts';
import { addresses } from '../backend/records/address.ts';
import { checklists } from '../backend/records/checklist.ts';
import { sharesOf } from '../backend/records/job-pro.ts';
import { findJob, jobs, timeJob } from '../backend/records/job.ts';
import { proPriorities } from '../backend/records/pro-priority.ts';
import { pros } from '../backend/records/pro.ts';
import { stepsOf } from '../backend/records/search-step.ts';
import { workThrough } from '../backend/samples/checklists.ts';
import { Place } from '../backend/samples/place.ts';
import { openWith } from './support/open-with.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const CLEANING = 'regular_cleaning.two_and_a_half_hours';
const FAILURE = { status: 500, json: { message: 'That did not work.' } };

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

function samplesOf(backEnd: BackEnd, { accountId }: Account) {
  const { store } = backEnd;
  return {
    place: (name: string) =>
      new Place(
        backEnd,
        accountId,
        store.list(addresses, accountId).find((one) => one.address_name === name)!,
      ),
    pro: (name: string) => store.list(pros, accountId).find(({ first_name }) => first_name === name)!,
  };
}

const pathOf = ({ job }: { job: { id: number; address_id: number } }) => `/job/${job.address_id}/${job.id}`;

for (const [width, device] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(`on a ${width} window`, () => {
    test.use(device);

    test('a job opens from the Overview, a booking link and its id alone', async ({
      page,
      signIn,
      backEnd,
    }) => {
      test.slow();
      const account = await signIn('home@example.com');
      const { store } = backEnd;
      const job = store
        .list(jobs, account.accountId)
        .map((job) => timeJob(store, account.accountId, job))
        .find((job) => job.job_progress === 'scheduled' && job.start.toMillis() > Date.now())!;
      await account.post(`${API}/booking-notes`, {
        booking_id: job.booking_id,
        type: 'text',
        text: 'Mind the cat',
      });

      await page.goto('/overview');
      await page
        .getByRole('button', { name: /Next job/i })
        .first()
        .click();
      await expect(heading(page, 'Job Instructions')).toBeVisible();

      await page.goto(`/booking/${job.booking_id}`);
      await expect(page.getByText('Mind the cat')).toBeVisible();

      await openWith(page, 'job', { jobId: job.id });
      await expect(page.getByText('Mind the cat')).toBeVisible();
    });

    test('note, checklist and custom field are changed and outlast a reload', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const account = await signIn();
      const { place, pro } = samplesOf(backEnd, account);
      const work = place('Sunset Loft').book(CLEANING, 20, '07:00', [pro('Marcus')]);
      await page.goto(pathOf(work));
      await expect(page.getByText('No instructions')).toBeVisible();

      await button(page, 'Add Note').click();
      await page.getByRole('textbox', { name: 'Job Note' }).fill('Mind the <b>cat</b>\nand the dog');
      await button(page, 'Save').click();
      await button(page, 'Add Checklist').click();
      await page.getByRole('combobox', { name: 'Checklist' }).click();
      await page.getByRole('option', { name: 'Turnover Checklist' }).click();
      await button(page, 'Save').click();
      await expect(
        page.getByText('Checklist and photos will appear here as Marcus updates them.'),
      ).toBeVisible();
      await button(page, 'Edit Work order').click();
      await expect(page.getByRole('textbox', { name: 'Work order' })).toHaveValue('');
      await page.getByRole('textbox', { name: 'Work order' }).fill('WO-7');
      await button(page, 'Save').click();
      await expect(page.getByText('Work order: WO-7')).toBeVisible();

      markToDo(backEnd, account.accountId, { job_id: work.job.id, title: 'Restock supplies', values: ['9'] });
      await page.reload();
      for (const text of [
        'Mind the <b>cat</b> and the dog',
        'Turnover Checklist',
        'Work order: WO-7',
        'Next guest: N/A',
        'Input: 9',
      ])
        await expect(page.getByText(text)).toBeVisible();
      await expect(page.getByText('None Added (After Photo Requested)')).toBeVisible();
      expect((await new AxeBuilder({ page }).include('app-job-page').analyze()).violations).toEqual([]);
    });
  });
}

test('a note whose save could not be read back is not made twice', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  const { place, pro } = samplesOf(backEnd, account);
  const work = place('Sunset Loft').book(CLEANING, 20, '07:00', [pro('Marcus')]);
  const save = async (text: string) => {
    await button(page, /^(Add|Edit) Note$/).click();
    await page.getByRole('textbox', { name: 'Job Note' }).fill(text);
    await button(page, 'Save').click();
    await expect(page.getByRole('dialog', { name: 'Job Note' })).toBeHidden();
    const notes: { text: string }[] = await account.get(`${API}/booking-notes?booking_id=${work.booking.id}`);
    return notes.map((note) => note.text);
  };
  await page.goto(pathOf(work));
  await expect(button(page, 'Add Note')).toBeVisible();

  let isSaved = false;
  page.on('response', (response) => (isSaved ||= response.url().endsWith('/booking-notes')));
  await page.route('**/booking-details/**', (route) =>
    isSaved ? route.fulfill({ ...FAILURE, status: 422 }) : route.fallback(),
  );
  expect(await save('First')).toEqual(['First']);
  await page.unroute('**/booking-details/**');
  expect(await save('Second')).toEqual(['Second']);
  expect(await save('  ')).toEqual([]);
});

test("a new pro gets the job at the second try, once, and at the job's property", async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { store } = backEnd;
  const { place } = samplesOf(backEnd, account);
  const [loft, other] = [place('Sunset Loft'), place('Hillcrest House')];
  const work = loft.request('window_washing.one_hour', 3);
  await page.addInitScript((id) => localStorage.setItem('addressId', id), String(other.property.id));
  await openWith(page, 'job', { bookingId: work.booking.id });
  await expect(heading(page, 'Pro Search Agent')).toBeVisible();
  await page.route('**/replace-team', (route) => route.fulfill(FAILURE), { times: 1 });

  await button(page, 'Assign Pro').click();
  await page.getByLabel('Add & assign a new pro').check();
  await button(page, 'Add & Assign Pro').click();
  await expect(page.getByText('Please enter a name.')).toBeVisible();
  await page.getByLabel('Their Name*').fill('Quinn Ashby');
  await page.getByLabel('Their Email*').fill('quinn@example.com');
  await button(page, 'Add & Assign Pro').click();
  await expect(page.getByText('That did not work.')).toBeVisible();
  await button(page, 'Add & Assign Pro').click();

  await expect(heading(page, 'Quinn Ashby')).toBeVisible();
  await expect(heading(page, 'Pro Search Agent')).toBeHidden();
  expect(await page.evaluate(() => localStorage.getItem('addressId'))).toBe(String(other.property.id));
  const added = store.list(pros, account.accountId).filter(({ name }) => name === 'Quinn Ashby');
  expect(sharesOf(store, account.accountId, work.job).map((share) => share.homekeeper_id)).toEqual(
    added.map(({ id }) => id),
  );
  const places = store
    .list(proPriorities, account.accountId)
    .filter((entry) => entry.homekeeper_id === added[0]?.id);
  expect(places.map((entry) => entry.address_id)).toEqual([loft.property.id, loft.property.id]);

  await page.goto('/schedule');
  // Only the rows in sight are drawn, and their order changes with the day.
  await page.getByRole('searchbox', { name: 'Search' }).fill('Sunset Loft');
  await expect(page.getByRole('group', { name: 'Sunset Loft' }).getByText('Quinn Ashby')).toBeVisible();
});

test('a job that is over opens in the job history, where its checklist is corrected', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { place, pro } = samplesOf(backEnd, account);
  const loft = place('Sunset Loft');
  const cancelled = loft.request(CLEANING, 20);
  cancelJob(backEnd, account.accountId, { job_id: cancelled.job.id });
  await page.goto(pathOf(cancelled));
  await expect(page).toHaveURL(`/past-job/${cancelled.job.id}`);

  const unanswered = place('Ocean Beach Studio').request(CLEANING, -1);
  await account.delete(`${API}/addresses/${unanswered.job.address_id}`);
  await page.goto(pathOf(unanswered));
  await expect(page).toHaveURL(`/past-job/${unanswered.job.id}`);

  const done = loft.book(CLEANING, -2, '07:00', [pro('Marcus')]);
  const list = backEnd.store
    .list(checklists, account.accountId)
    .find(({ title }) => title === 'Turnover Checklist')!;
  workThrough(backEnd, account.accountId, done.job, list);
  loft.report(done.job);
  await page.goto(pathOf(done));
  await expect(page).toHaveURL(`/past-private-job/${done.job.id}`);

  await button(page, 'Clean the oven: Marked as not performed by pro').click();
  await expect(button(page, 'Clean the oven: Marked as performed by pro')).toBeVisible();
  await button(page, /What was refilled/).click();
  await page.getByLabel('Salt').check();
  await page.getByLabel('Soap').uncheck();
  await page.route('**/to-dos', (route) => route.fulfill(FAILURE), { times: 1 });
  await button(page, 'Save').click();
  await expect(page.getByText('Error saving. Please try again.')).toBeVisible();
  await button(page, 'Save').click();
  await expect(page.getByText('Input: Sponges, Salt')).toBeVisible();
  await page.reload();
  await expect(page.getByText('Input: Sponges, Salt')).toBeVisible();
  await expect(button(page, 'Clean the oven: Marked as performed by pro')).toBeVisible();
});

test('new times for a job request replace it, with its service, window and note', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { store } = backEnd;
  const work = samplesOf(backEnd, account).place('Sunset Loft').request(CLEANING, 20);
  await account.post(`${API}/booking-notes`, {
    booking_id: work.booking.id,
    type: 'text',
    text: 'Mind the cat',
  });
  await page.goto(pathOf(work));
  await button(page, 'Update Requested Times').click();
  await expect(page.getByRole('textbox', { name: /^Job note/ })).toHaveValue('Mind the cat');
  await button(page, 'Reschedule Job').click();

  await expect.poll(() => findJob(store, account.accountId, work.job.id).job_progress).toMatch(/cancelled/);
  const made = store.list(jobs, account.accountId).filter(({ id }) => id > work.job.id);
  expect(made).toMatchObject([
    {
      service_type_key: CLEANING,
      date: work.job.date,
      start_time: '09:00',
      requested_until: `${work.job.date}T17:00`,
    },
  ]);
  // The page of the old request shows the new one.
  await expect(page).toHaveURL(new RegExp(`/job/\\d+/${made[0]?.id}$`));
});

test('a job that a pro has accepted stays, though new times were being chosen for it', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { place, pro } = samplesOf(backEnd, account);
  const requested = place('Sunset Loft').request(CLEANING, 20);
  const marcus = pro('Marcus');
  const lost = place('Sunset Loft').book(CLEANING, 22, '09:00', [marcus]);
  callOut(backEnd, account.accountId, { job_id: lost.job.id, homekeeper_id: marcus.id });
  for (const { job } of [requested, lost]) {
    await page.goto(pathOf({ job }));
    await button(page, 'Update Requested Times').click();
    await button(page, 'Send Job Request').click();
    await expect(page.getByTestId('submit-job')).toBeEnabled();
    acceptRequest(backEnd, account.accountId, { job_id: job.id, homekeeper_id: pro('Nina').id });
    await page.getByTestId('submit-job').click();
    await expect(page.getByText(/^Nina has accepted this job for/)).toBeVisible();
    expect(findJob(backEnd.store, account.accountId, job.id).job_progress).toBe('scheduled');
  }
});

test("finding another pro for a job begins with the job's own time", async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  const { place, pro } = samplesOf(backEnd, account);
  const marcus = pro('Marcus');
  const work = place('Sunset Loft').book(CLEANING, 20, '07:00', [marcus]);
  callOut(backEnd, account.accountId, { job_id: work.job.id, homekeeper_id: marcus.id });
  await page.goto(pathOf(work));
  await button(page, 'Update Requested Times').click();
  await page.getByRole('combobox', { name: 'Pro', exact: true }).click();
  await page.getByRole('option', { name: 'Rosa Delgado' }).click();
  await expect(page.getByRole('combobox', { name: 'Job time' })).toHaveText('7:00am');
});

test('new times start on the day of the request, also without a pro of their own', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('realtor@example.com');
  const work = samplesOf(backEnd, account).place('Open House').request(CLEANING, 5);
  await page.goto(pathOf(work));
  await button(page, 'Update Requested Times').click();
  const day = DateTime.fromISO(work.job.date).toFormat('MMMM d, yyyy');
  await expect(page.getByRole('group', { name: 'Earliest Start' }).getByLabel('Date')).toHaveValue(day);
});

test('each open step of the search shows its own reason, and what its pro was sent', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { store } = backEnd;
  const work = samplesOf(backEnd, account).place('Sunset Loft').request(CLEANING, 20);
  const names: string[] = [];
  for (const reason of ['On holiday', 'Too <i>far</i>']) {
    const { homekeeper_id } = stepsOf(store, account.accountId, work.job).find((step) => !step.resolved_at)!;
    declineJob(backEnd, account.accountId, { job_id: work.job.id, homekeeper_id, reason });
    names.push(store.get(pros, account.accountId, homekeeper_id!)!.name);
  }
  await page.goto(pathOf(work));
  for (const name of names) await button(page, `${name}: declined`).click();

  const step = (index: number) => page.locator('app-search-step', { hasText: names[index]! });
  await expect(step(0)).toContainText('Decline reason: On holiday');
  await expect(step(1)).toContainText('Decline reason: Too <i>far</i>');
  await step(0).getByRole('listitem').filter({ hasText: 'via email' }).getByRole('button').click();
  await expect(
    page.getByText(`VESK successfully sent this email to ${names[0]!.split(' ')[0]}:`),
  ).toBeVisible();
});

test('the page of the note keeps the text as it was typed, and removes an emptied one', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { place, pro } = samplesOf(backEnd, account);
  const { booking } = place('Sunset Loft').book(CLEANING, 20, '07:00', [pro('Marcus')]);
  for (const [text, stored] of [
    [' ', [{ text: ' ' }]],
    ['', []],
  ] as const) {
    await openWith(page, 'booking-note', { bookingId: booking.id, backPage: 'contact-info' });
    await page.getByRole('textbox', { name: 'Job Note' }).fill(text);
    await button(page, 'Save Note').click();
    await expect(page).toHaveURL(/contact-info/);
    expect(await account.get(`${API}/booking-notes?booking_id=${booking.id}`)).toMatchObject([...stored]);
  }
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a cancellation that a pro has reported is confirmed', async ({ page, signIn, backEnd }) => {
    const account = await signIn();
    const { place, pro } = samplesOf(backEnd, account);
    const work = place('Sunset Loft').book(CLEANING, 20, '07:00', [pro('Marcus')]);
    reportCancellation(backEnd, account.accountId, { job_id: work.job.id });
    await page.goto(pathOf(work));
    await button(page, 'Confirm Cancellation').click();
    await button(page, 'Skip Job').click();
    await expect(page).toHaveURL(/schedule-list/);
    expect(findJob(backEnd.store, account.accountId, work.job.id).job_progress).toBe('client_cancelled');
  });

  test('the page "Change Pro" gives a job to an existing pro', async ({ page, signIn, backEnd }) => {
    const account = await signIn();
    const { place, pro } = samplesOf(backEnd, account);
    const work = place('Sunset Loft').book(CLEANING, 20, '07:00', [pro('Marcus')]);
    await openWith(page, 'assign-pro', { bookingId: work.booking.id });
    await page.getByLabel(pro('Hana').name).check();
    await button(page, 'Change Pro').click();
    await expect(page.getByText(`Successfully assigned ${pro('Hana').name}!`)).toBeVisible();
    await expect(page).toHaveURL(/schedule-list/);
    expect(sharesOf(backEnd.store, account.accountId, work.job)).toMatchObject([
      { homekeeper_id: pro('Hana').id },
    ]);
  });
});

import { addDays, todayAt } from '../backend/jobs/times.ts';
import { bids } from '../backend/records/bid.ts';
import { findJob } from '../backend/records/job.ts';
import { openWith } from './support/open-with.ts';
import { press } from './support/paying.ts';
import { type Account, expect, test } from './support/test.ts';

// A colleague has decided something since the page was opened.

const API = 'api/v1/customer';

/** A job of a host, and how a colleague moves it. */
async function movedLater(account: Account) {
  const [home] = await account.get(`${API}/addresses`);
  const pros = await account.get(`${API}/homekeepers`);
  const rosa = pros.find(({ first_name }: { first_name: string }) => first_name === 'Rosa');
  const book = (preferred_start_time: string, more = {}) =>
    account.post(`${API}/bookings`, {
      address_id: home.id,
      booking: {
        service_type_key: 'regular_cleaning.one_hour',
        preferred_start_date: addDays(todayAt(home), 30),
        preferred_start_time,
      },
      homekeeper_ids: [rosa.id],
      ...more,
    });
  const { booking_id } = await book('09:00');
  return { booking_id, move: () => book('15:00', { reschedule_booking_id: booking_id }) };
}

test('a note for a job that was moved meanwhile is saved to the new job', async ({ page, signIn }) => {
  const account = await signIn();
  const { booking_id, move } = await movedLater(account);
  await openWith(page, 'booking-note', { bookingId: booking_id });
  await page.getByLabel('Job Note').fill('Side gate');
  const moved = await move();
  await press(page, 'Save Note');
  await expect
    .poll(() => account.get(`${API}/booking-notes?booking_id=${moved.booking_id}`))
    .toMatchObject([{ text: 'Side gate' }]);
});

test('a job that was moved meanwhile is not skipped, and shown at its new time', async ({ page, signIn }) => {
  const { booking_id, move } = await movedLater(await signIn());
  await openWith(page, 'reschedule-cancel', { bookingId: booking_id });
  await press(page, 'Skip Job');
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('This will cancel the job');
  await move();
  await question.getByRole('button', { name: 'Skip Job' }).click();
  await expect(question).toContainText('This job was already rescheduled.');
  await question.getByRole('button', { name: 'Go Back' }).click();
  await expect(page.getByText('3:00pm').first()).toBeVisible();
});

test('a property that was deleted meanwhile is no longer the current one', async ({ page, signIn }) => {
  const account = await signIn();
  const [home] = await account.get(`${API}/addresses`);
  await page.addInitScript(() => localStorage.setItem('addressId', '999999'));
  await page.goto('/my-pros');
  await press(page, 'Find New Pro');
  await expect(page.getByRole('combobox', { name: 'Property' })).toHaveText(home.address_name);
  await page.goto('/checklists');
  await press(page, 'Add Checklist');
  await press(page, /^Standard Clean/);
  await expect(page.getByRole('heading', { name: 'Standard Clean' })).toBeVisible();
});

test("a suggestion that was rejected meanwhile can't be accepted", async ({ page, signIn }) => {
  const account = await signIn();
  const [{ id }] = await account.get(`${API}/maintenance-suggestions`);
  await openWith(page, 'suggestion', { suggestionId: id });
  const accept = page.getByRole('button', { name: 'One Time' });
  await expect(accept).toBeVisible();
  await account.post(`${API}/maintenance-suggestions/${id}/reject`, {});
  await accept.click();
  await expect(page.getByText('This suggestion is gone.').first()).toBeVisible();
});

test("a quote can't be accepted once a colleague has accepted another of its times", async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('weekly@example.com');
  const { job_id, homekeeper_id, offers } = backEnd.store.list(bids, account.accountId)[0]!;
  const { booking_id } = findJob(backEnd.store, account.accountId, job_id);
  const other = offers.find(({ time }) => time !== '10:00');
  await page.goto('/schedule-list');
  await page.getByText('View Bids').click();
  await page.getByRole('group', { name: /^Gus / }).getByRole('radio', { name: '10:00am' }).click();
  await press(page, 'Review Booking');
  await expect(page.getByRole('button', { name: 'Confirm' })).toBeVisible();
  await account.post(`${API}/bookings/${booking_id}/accept-potential-homekeeper`, {
    homekeeper_id,
    ...other,
  });
  await press(page, 'Confirm');
  await expect(page.getByText('This job already has its pro.')).toBeVisible();
});

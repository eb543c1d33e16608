import type { Page } from '@playwright/test';
import { addDays, todayAt } from '../backend/jobs/times.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { paymentMethods } from '../backend/records/payment-method.ts';
import type { RunningServer } from '../backend/server.ts';
import { openWith } from './support/open-with.ts';
import { press, typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const WITHOUT_CARD = 'realtor@example.com';
const METHODS = 'api/v1/customer/payment-methods';
const ENABLED = 'Card saved.';

function jobsFromNowOn({ store }: RunningServer, { accountId }: Account): () => number {
  const before = store.list(jobs, accountId).length;
  return () => store.list(jobs, accountId).length - before;
}

async function sendRequest(page: Page): Promise<void> {
  await page.goto('/select-category');
  await page.getByLabel('Job note (optional)').fill('Lockbox');
  await page.getByTestId('submit-job').click();
  await expect(page.getByLabel('Card number')).toBeVisible();
}

for (const [width, device] of Object.entries({ wide: {}, narrow: phone })) {
  test.describe(width, () => {
    test.use(device);

    test('a request goes out once with one card, though the first answers are lost', async ({
      page,
      backEnd,
      signIn,
    }) => {
      const account = await signIn(WITHOUT_CARD);
      const newJobs = jobsFromNowOn(backEnd, account);
      await page.goto('/more');
      await sendRequest(page);
      const lost = new Set<string>();
      await page.route(/payment-methods$|requests?$|bookings$/, async (route) => {
        const url = route.request().url();
        if (route.request().method() !== 'POST' || lost.has(url)) return route.fallback();
        lost.add(url);
        await route.fetch();
        await route.abort();
      });
      const noConnection = page.getByText('No connection.');

      await typeCard(page, '4242424242424242');
      await press(page, 'Enable Autopilot');
      await expect(noConnection).toBeVisible();
      await press(page, 'Enable Autopilot');
      await expect(page.getByText('ending in 4242')).toBeVisible();
      await expect(noConnection).toBeVisible();
      await press(page, 'Enable Autopilot');

      await expect(page.getByText('Card saved and job request sent')).toBeVisible();
      await expect(page).toHaveURL(/\/schedule/);
      expect(await account.get(METHODS)).toHaveLength(1);
      await page.goBack();
      await expect(page).toHaveURL(/\/more/);
      expect(newJobs()).toBe(1);
    });

    test('a request that was abandoned is not sent by a later visit', async ({ page, backEnd, signIn }) => {
      const newJobs = jobsFromNowOn(backEnd, await signIn(WITHOUT_CARD));
      await sendRequest(page);
      await page.goto('/go-live');
      await typeCard(page, '4242424242424242');
      await press(page, 'Enable Autopilot');
      await expect(page.getByText(ENABLED)).toBeVisible();
      await expect(page.getByRole('button', { name: 'Enable Autopilot' })).toHaveCount(0);
      expect(newJobs()).toBe(0);
    });
  });
}

test.describe('on a phone', () => {
  test.use(phone);

  test('a reschedule that waits for a card ends the old job, even after a failure and a reload', async ({
    page,
    backEnd: { store },
    signIn,
  }) => {
    const account = await signIn();
    const [home] = await account.get('api/v1/customer/addresses');
    const day = addDays(todayAt(home), 40);
    const serviceKey = 'regular_cleaning.one_hour';
    const known = store.ids(jobs, account.accountId);
    const standing = () =>
      store
        .list(jobs, account.accountId)
        .flatMap((job) => (known.includes(job.id) || isCancelled(job) ? [] : job.booking_id));
    const { booking_id } = await account.post('api/v1/customer/bookings', {
      address_id: home.id,
      booking: { service_type_key: serviceKey, preferred_start_date: day, preferred_start_time: '09:00' },
      rating_options: { hk_rating: 'specific_hk', rating_chosen: false },
      homekeeper_ids: [(await account.get('api/v1/customer/homekeepers'))[0].id],
    });
    for (const id of store.ids(paymentMethods, account.accountId)) {
      store.remove(paymentMethods, account.accountId, id);
    }
    await openWith(page, 'select-category', {
      bookingType: 'reschedule_job',
      isRescheduling: true,
      selectedTab: 'request',
      originalJobData: { originalAddress: home.id, serviceKey, originalBookingId: booking_id },
    });
    await page.getByTestId('submit-job').click();
    await typeCard(page, '4242424242424242');
    expect(standing()).toEqual([booking_id]);

    await page.route(new RegExp(`/${booking_id}(/cancel.*)?$`), (route) =>
      route.request().method() === 'GET' ? route.fallback() : route.abort(),
    );
    await press(page, 'Enable Autopilot');
    await expect(
      page.getByText('The new booking is made, but the old one is not cancelled yet.'),
    ).toBeVisible();
    const [replacement] = standing();
    expect(replacement).not.toBe(booking_id);
    await page.unrouteAll();
    await page.reload();
    await press(page, 'Enable Autopilot');
    await expect(page.getByText('Card saved and job request sent')).toBeVisible();
    expect(standing()).toEqual([replacement]);
  });
});

test("an unknown action doesn't count as a success, and the saved card is shown only while it is on file", async ({
  page,
  signIn,
}) => {
  const account = await signIn(WITHOUT_CARD);
  await openWith(page, 'go-live/enable-autopilot', { pendingAction: { type: 'constructor', payload: {} } });
  await typeCard(page, '4242424242424242');
  await press(page, 'Enable Autopilot');
  await expect(page.getByText('An error occurred while completing the action')).toBeVisible();
  await page.reload();
  await expect(page.getByText('ending in 4242')).toBeVisible();

  const [card] = await account.get(METHODS);
  await account.delete(`${METHODS}/${card.id}`);
  await page.reload();
  await expect(page.getByLabel('Card number')).toBeVisible();
});

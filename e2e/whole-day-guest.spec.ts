import type { Locator, Page } from '@playwright/test';
import { DateTime } from 'luxon';
import { counterDispute } from '../backend/outside/pros-after-the-job.ts';
import { completeJob } from '../backend/outside/pros-at-work.ts';
import { addresses } from '../backend/records/address.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { Client } from '../backend/tests/client.ts';
import { chooseCleaning, enterAddress } from './support/booking.ts';
import { typeCard } from './support/paying.ts';
import { expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().click();
const shown = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();

/** All amounts before this word on the page, in cents. */
async function sumOf(page: Page, word: string): Promise<number> {
  const text = await page.locator('app-billing-row').allInnerTexts();
  const amounts = [...text.join('\n').matchAll(new RegExp(`\\$([\\d.]+) ${word}`, 'g'))];
  return amounts.reduce((sum, [, dollars]) => sum + Math.round(Number(dollars) * 100), 0);
}

for (const [width, options] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(`on a ${width} window`, () => {
    test.use(options);

    test("a visitor's weekly cleaning, from the first look to a refund", async ({ page, backEnd }) => {
      // A whole day takes half a minute, and more on a busy machine.
      test.slow();
      const { store } = backEnd;

      await test.step('looks around, adds a home and signs up to book', async () => {
        await page.goto('/');
        await page.getByRole('dialog').getByRole('button', { name: 'For Your Home' }).click();
        await enterAddress(page);
        await press(page, 'Add Property');
        await press(page, 'Book a Cleaning');
        const form = page.getByRole('dialog').filter({ hasText: 'Create Account to Book' });
        await form.getByLabel('First Name').fill('Ida');
        await form.getByLabel('Last Name').fill('Berg');
        await form.getByLabel('Email').fill('ida.berg@example.com');
        await form.getByLabel('Password', { exact: true }).fill('a long secret');
        await form.getByRole('button', { name: 'Create Account', exact: true }).click();
      });

      await test.step('books every week with a new card', async () => {
        await chooseCleaning(page, { frequency: 'Weekly' });
        await typeCard(page, '4242424242424242');
        await press(page, 'Complete Booking');
        await shown(page, "You're Scheduled!");
        await page.getByRole('textbox', { name: 'Phone' }).fill('6195550123');
        await press(page, 'Save');
        await expect(page.getByText("You're Scheduled!")).toBeHidden();
      });

      const guest = new Client(backEnd, (await page.evaluate(() => localStorage.getItem('vesk_token')))!);
      const account = Number((await guest.get(`${API}/me`)).customer_account.id);
      const planned = store.list(jobs, account).sort((a, b) => a.date.localeCompare(b.date));
      const [done, near, later] = planned.map(({ id }) => id) as [number, number, number];
      const read = (id: number) => store.get(jobs, account, id)!;

      // Some time later: the first job was today, and the second is near.
      const now = DateTime.now().setZone(store.list(addresses, account)[0]!.timezone);
      const takesPlace = (id: number, time: DateTime) =>
        store.update(jobs, account, id, { date: time.toISODate()!, start_time: time.toFormat('HH:mm') });
      takesPlace(done, now.minus({ hours: 5 }));
      takesPlace(near, now.plus({ hours: 12 }));
      completeJob(backEnd, account, { job_id: done });

      await test.step('loves the work and gives a tip', async () => {
        await page.goto('/overview');
        await page
          .getByRole('button', { name: /^Notifications/ })
          .first()
          .click();
        await page.getByText('Your job at 123 Main Street is complete.').click();
        await press(page, 'Love It');
        await page.getByText('Custom Tip', { exact: true }).click();
        await page.getByLabel('Enter custom tip').fill('12.35');
        await press(page, 'Submit Review');
        await press(page, 'Cancel');
        await shown(page, 'Thanks For Your Feedback!');
      });

      await test.step('skips the next job too late, and moves the following one', async () => {
        const card = page.getByRole('button', { name: /^2\.5 Hour Cleaning/ });
        const change = async (job: Locator) => {
          await job.click();
          await press(page, 'More');
          await page.getByText('Reschedule / Skip').last().click();
        };
        await page.goto('/schedule-list');
        await change(card.first());
        await press(page, 'Skip Job');
        await page.getByRole('alertdialog').getByRole('button', { name: 'Skip Job' }).click();
        await shown(page, 'Job skipped');

        const { date } = read(later);
        await change(card.filter({ hasText: `${DateTime.fromISO(date).toFormat('MMM d')} at` }));
        await press(page, 'Reschedule Job');
        await chooseCleaning(page, { day: 8 });
        await press(page, 'Book Now');
        await shown(page, '2.5 Hour Cleaning Booked');

        expect(planned.filter(({ id }) => isCancelled(read(id))).map(({ id }) => id)).toEqual([near]);
        expect(read(later).date).not.toBe(date);
        expect(planned.slice(3).map(({ id }) => read(id))).toEqual(planned.slice(3));
      });

      await test.step('finds the oven dirty after all, and gets a part back', async () => {
        await page.goto(`/past-job/${done}`);
        await press(page, 'Other Issue');
        await press(page, /Issue with this Job/);
        await press(page, 'The service quality was bad');
        await shown(page, /want to dispute this directly/);
        await expect(page.getByText('You left them a negative review.')).toBeHidden();
        await press(page, /want to dispute this directly/);
        await page.getByLabel('What Happened?').fill('The oven was not cleaned.');
        await page.getByLabel('What % of the job cost').pressSequentially('33');
        await page.getByText('Refund', { exact: true }).click();
        await press(page, 'Open Job Dispute');
        await shown(page, 'Dispute Opened');

        counterDispute(backEnd, account, { job_id: done, percentage: 15 });
        await page.goto(`/past-job/${done}`);
        await press(page, /Dispute Counter-Proposal/);
        await press(page, 'Accept Proposal');
        await shown(page, 'Your response has been submitted.');
      });

      await test.step('reads the same sums on the job and in the billing history', async () => {
        const billing = page.locator('app-job-billing');
        await expect(billing).toContainText(/\$106\.25 Cost\s*\(paid in full\)\s*\+ \$12\.35 Tip/);
        await expect(billing).toContainText('= $118.60 Total');
        await expect(billing).toContainText('$106.25 of $125 charge');

        await page.goto('/more');
        await press(page, /^Billing History/);
        const row = (text: string) => page.locator('app-billing-row').filter({ hasText: text });
        await expect(row('$125 charge on card 4242')).toContainText('$18.75 refunded');
        await expect(row('$62.50 charge on card 4242')).toContainText('last minute cancellation');
        const [charged, used, refunded] = [
          await sumOf(page, 'charge'),
          await sumOf(page, 'used'),
          await sumOf(page, 'refunded'),
        ];
        expect([charged, used, refunded]).toEqual([12500 + 1235 + 6250, 10625 + 1235 + 6250, 1875]);

        const charges: { amount: number }[] = await guest.get(`${API}/charges`);
        expect(charges.reduce((sum, { amount }) => sum + amount, 0)).toBe(charged);
        const costs = [done, near].map((id) => guest.get(`${API}/cleanings/${id}/billing/info`));
        expect((await Promise.all(costs)).map(({ amount_cleaning }) => amount_cleaning)).toEqual([
          10625, 6250,
        ]);
        expect((await guest.get(`${API}/billing/balance-history`)).balance).toBe(0);
      });
    });
  });
}

import type { Page } from '@playwright/test';
import { DateTime } from 'luxon';
import { publishFeed } from '../backend/outside/calendar-feeds.ts';
import { acceptRequest } from '../backend/outside/pros-asked.ts';
import { completeJob, markToDo, reportProgress } from '../backend/outside/pros-at-work.ts';
import { reportIssue } from '../backend/outside/pros-reports.ts';
import { proWrites, sendBill } from '../backend/outside/pros.ts';
import { jobs } from '../backend/records/job.ts';
import { pros } from '../backend/records/pro.ts';
import { Client } from '../backend/tests/client.ts';
import { staysArrive } from './support/arriving-stays.ts';
import { importProperties, openGoals, openStep } from './support/getting-started.ts';
import { goTo, isNarrow } from './support/menu.ts';
import { enterPro } from './support/new-pros.ts';
import { typeCard } from './support/paying.ts';
import { expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const QUESTION = 'Where do the fresh towels lie?';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const press = (page: Page, name: string | RegExp) => button(page, name).click();
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true }).last();

async function choose(page: Page, name: string, option: string) {
  await page.getByRole('combobox', { name, exact: true }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

/** Main pages introduce themselves to a newcomer. */
async function meet(page: Page, name: string) {
  await goTo(page, name);
  await press(page, 'Ok');
}

for (const [width, options] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(`on a ${width} window`, () => {
    test.use(options);

    test("a host's first day, from signing up to a paid cleaning", async ({ page, backEnd }) => {
      test.slow();
      // The day after the guest has left, where the property is.
      const departure = DateTime.now().setZone('America/Chicago').plus({ days: 1 });
      const day = departure.toFormat('MMM d');

      await test.step('signs up', async () => {
        await page.goto('/');
        await press(page, 'For Property Managers / Hosts');
        await goTo(page, 'More');
        await press(page, isNarrow(page) ? 'Sign In' : 'Create Account');
        await field(page, 'First Name').fill('Ines');
        await field(page, 'Last Name').fill('Duarte');
        await field(page, 'Email').fill('ines@example.com');
        await field(page, 'Password').fill('a long secret');
        await press(page, isNarrow(page) ? 'Create Account' : 'Save Account');
        await expect(page.getByText(/^Account (created|saved) successfully!$/)).toBeVisible();
      });
      const host = new Client(backEnd, (await page.evaluate(() => localStorage.getItem('vesk_token')))!);
      const { customer_account } = await host.get(`${API}/me`);
      const account = Number(customer_account.id);

      await test.step('imports properties and adds a pro', async () => {
        await openGoals(page);
        await openStep(page, 'Automate Scheduling', 'Add pros');
        await importProperties(page, 'Harbor Loft', 'Elm Cottage');
        await enterPro(page, 1, 'Dana Reyes', { phone: '5125550123' }, 'Regular Cleaning');
        await press(page, 'Add Pros');
        await expect(page.getByText('Pros added successfully')).toBeVisible();
      });

      await test.step('connects a calendar and switches auto-schedule on', async () => {
        await openStep(page, 'Automate Scheduling', 'Integrate');
        await page.getByRole('radio', { name: 'No' }).check();
        await page.getByRole('radio', { name: 'AirBnB' }).check();
        await press(page, 'Next');
        await field(page, 'iCal link').fill(publishFeed(backEnd, 'harbor-loft', []));
        await press(page, 'Add Integration');
        await page.getByRole('switch', { name: 'Auto-Schedule' }).check();
        await press(page, 'Save Settings');
        await typeCard(page, '4242424242424242');
        await press(page, 'Enable Autopilot');
        await expect(page.getByText('Automate Scheduling (3/6 Completed)').first()).toBeVisible();
      });

      await test.step('adds a checklist, on which the toilet paper is counted', async () => {
        await openGoals(page);
        await openStep(page, 'Automate Job Quality Checks', 'Create checklists');
        await press(page, /^Start with Template/);
        await press(page, /^Rental Turnover/);
        await expect(page.getByText('(1/2 Completed)')).toBeVisible();

        await meet(page, 'Checklists');
        if (isNarrow(page)) {
          await page.getByRole('button', { name: 'More', exact: true }).first().click();
          await page.getByText('List Settings').click();
        } else await press(page, 'Defaults');
        await choose(page, 'Default list', 'Rental Turnover');
        await expect(page.getByText('Successfully updated checklist settings')).toBeVisible();

        await meet(page, 'Restocking');
        await press(page, 'Add Item');
        await press(page, 'Toilet Paper');
        await field(page, 'Name').fill('Soft Rolls');
        await field(page, 'Using checklists').check();
        await field(page, 'Rental Turnover').check();
        await field(page, 'Bathrooms').check();
        await press(page, 'Add Item');
        await expect(page.getByRole('row', { name: /Soft Rolls.*Harbor Loft.*16.*8/ })).toBeVisible();
      });

      await test.step('finds a cleaning after the stay that has arrived', async () => {
        await meet(page, 'Schedule');
        await goTo(page, 'Properties');
        staysArrive(backEnd, account, 'harbor-loft', [
          {
            uid: 'first',
            check_in_date: departure.minus({ days: 3 }).toISODate()!,
            check_out_date: departure.toISODate()!,
          },
        ]);
        await goTo(page, 'Schedule');
        await expect(page.getByText(`Next Job: ${day}`)).toBeVisible();
        await expect(page.getByText('Requested')).toBeVisible();
      });

      const [job] = backEnd.store.list(jobs, account);
      const [dana] = backEnd.store.list(pros, account);
      const work = { job_id: job!.id, homekeeper_id: dana!.id };
      await test.step('hears of the pro who does it', async () => {
        acceptRequest(backEnd, account, work);
        reportProgress(backEnd, account, { ...work, progress: 'in_progress' });
        markToDo(backEnd, account, { ...work, title: 'Count Soft Rolls', values: ['5'] });
        reportIssue(backEnd, account, { ...work, description: 'The shower head drips.' });
        proWrites(backEnd, account, { ...work, text: QUESTION });
        completeJob(backEnd, account, { ...work, minutes: 230 });
        sendBill(backEnd, account, { ...work, address_id: job!.address_id, amount: 14250 });
        await goTo(page, 'Properties');
        await goTo(page, 'Schedule');
        await expect(page.getByText('Completed')).toBeVisible();
        await expect(page.getByText('Dana Reyes')).toBeVisible();
      });

      await test.step('answers the question', async () => {
        await meet(page, 'Messages');
        await page.getByText(QUESTION).first().click();
        await field(page, 'Send Message').fill('In the hall closet.');
        await field(page, 'Send Message').press('Enter');
        await expect(field(page, 'Send Message')).toHaveValue('');
        await goTo(page, 'Messages');
        // The answer stands where the question was.
        const conversations = page.getByRole('list', { name: 'Conversations' }).getByRole('listitem');
        await expect(conversations).toHaveText([
          /Dana Reyes for Completed Job @ Harbor Loft.*In the hall closet/,
        ]);
      });

      await test.step('pays the bill', async () => {
        await meet(page, 'Bills');
        // In the table the pro's name leads to the pro, on the card to the bill.
        await page.getByText(isNarrow(page) ? 'Dana Reyes' : '4 Hour Cleaning').click();
        await expect(page.getByText('$142.50 + $4.13 (2.9% processing fee)')).toBeVisible();
        await press(page, 'Pay Bill');
        await expect(page.getByText('Invoice Paid')).toBeVisible();
        await expect(page.getByText('No pending bills')).toBeVisible();
      });

      await test.step('finds all of it everywhere, in the same words', async () => {
        await goTo(page, 'Properties');
        await press(page, /^Harbor Loft/);
        const facts = page.locator('app-status-fields');
        await expect(facts).toContainText('No upcoming jobs');
        await expect(facts).toContainText(`4 Hour Cleaning - ${day.replace(' ', '\u00a0')}`);
        await expect(facts).toContainText(/Low Inventory\s*1/i);
        await expect(facts).toContainText(/Unpaid Bills\s*0/i);

        await goTo(page, 'Maintenance');
        await expect(page.getByText('Restock Soft Rolls')).toBeVisible();
        await press(page, 'Damage');
        await expect(field(page, 'Description')).toHaveValue('The shower head drips.');

        await goTo(page, 'Restocking');
        await expect(page.getByRole('row', { name: /Soft Rolls.*Harbor Loft.*5.*8/ })).toBeVisible();

        await goTo(page, 'Job History');
        const entry = page.getByRole('button', { name: /4 Hour Cleaning/ });
        for (const fact of [`${day} at 10:30am`, 'Harbor Loft', 'Completed'])
          await expect(entry).toContainText(fact, { ignoreCase: true });

        await goTo(page, 'Billing History');
        await expect(page.getByText('$146.63 charge on card 4242')).toBeVisible();
        await expect(page.getByText('$142.50 used from card ending in 4242 at Harbor Loft')).toBeVisible();

        await goTo(page, 'Reports');
        await press(page, 'Scheduled Jobs');
        await page.getByText('Completed Jobs').click();
        const row = page.getByRole('row', { name: /Harbor Loft/ });
        for (const fact of [day, '10:30am', '4 Hour Cleaning', 'Dana Reyes', 'Completed', '142.50'])
          await expect(row).toContainText(fact);
      });

      const [bill, ...otherBills] = await host.get(`${API}/invoices`);
      expect([bill.amount, bill.full_paid, otherBills]).toEqual([14250, true, []]);
      expect(await host.get(`${API}/cleanings/history`)).toHaveLength(1);
    });
  });
}

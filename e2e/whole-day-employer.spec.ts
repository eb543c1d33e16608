import type { Page } from '@playwright/test';
import { giveCredit, startCampaign } from '../backend/outside/billing-staff.ts';
import { Client, signUp } from '../backend/tests/client.ts';
import { chooseCleaning, enterAddress } from './support/booking.ts';
import { typeCard } from './support/paying.ts';
import { expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const DASHBOARD = '/employer-dashboard/employer-dashboard';

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().click();
const shown = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();
const row = (page: Page, text: string) => page.locator('app-billing-row').filter({ hasText: text });

for (const [width, options] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(`on a ${width} window`, () => {
    test.use(options);

    test("an employer's credit pays for a part of an employee's cleaning", async ({
      page,
      browser,
      backEnd,
    }) => {
      test.slow();
      const company = { email: 'rosa@example.com', account_type: 'employer', account_name: 'Lind Maps' };
      const employer = await signUp(backEnd, company);

      await test.step('the employer signs in and adds an employee', async () => {
        await page.goto('/login');
        await page.getByLabel('Email').fill(company.email);
        await page.getByLabel('Password', { exact: true }).fill('open sesame');
        await press(page, 'Sign In');
        await shown(page, 'Company Credit: $0');
        await press(page, 'Add Employee');
        await page.getByLabel('First Name *').fill('Ola');
        await page.getByLabel('Last Name *').fill('Nyman');
        await page.getByLabel('Email *').fill('ola@example.com');
        await press(page, 'Add Employee');
        await expect(page.getByLabel('Email *')).toBeHidden();
      });

      // A bank transfer has arrived.
      const account = Number((await employer.get(`${API}/me`)).customer_account.id);
      giveCredit(backEnd, account, { amount: 50000, reason: 'wire', label: 'bank transfer' });
      startCampaign(backEnd, account, { name: 'Home Office', frequency: 'Monthly', description: '' });

      await test.step('the employer sends $100', async () => {
        await page.goto(DASHBOARD);
        await shown(page, 'Company Credit: $500');
        await page.getByText('Ola Nyman', { exact: true }).click();
        await page
          .locator('app-employer-edit-employee-page')
          .getByRole('button', { name: 'Add Credit', exact: true })
          .first()
          .click();
        await page.getByLabel('Amount to add').fill('100');
        await press(page, 'Add Credit');
        await shown(page, '$100 remaining of $100 credit');
        await shown(page, 'Company Credit: $400');
      });

      const theirs = await browser.newPage({ baseURL: backEnd.address });
      await test.step('the employee follows the mail, and books with the credit', async () => {
        const [mail] = await employer.get('local/mails?to=ola@example.com');
        expect(mail.subject).toBe('Lind Maps gives you credit for your home');
        await theirs.goto(/http\S+/.exec(mail.text)![0]);
        await theirs.getByLabel('Password', { exact: true }).fill('a long secret');
        await theirs.getByLabel('Confirm password').fill('a long secret');
        await press(theirs, 'Save Password');
        await shown(theirs, 'You have $100 in credit from Lind Maps.');
        await enterAddress(theirs);
        await press(theirs, 'Add Property');
        await press(theirs, /^Find New Pro/);
        await chooseCleaning(theirs, { frequency: 'One Time (+25%)' });
        await shown(theirs, /You have \$100 in credit from Lind Maps that will automatically be used/);
        await shown(theirs, 'Pay Now - $156');
        await typeCard(theirs, '4242424242424242');
        await press(theirs, 'Complete Booking');
        await shown(theirs, "You're Scheduled!");
      });

      await test.step('both read the same sums', async () => {
        await theirs.goto('/billing-history');
        await expect(row(theirs, '$56 charge on card 4242')).toContainText('$56 used');
        await expect(row(theirs, '$100 credit')).toContainText('$100 used from Lind Maps credit');
        await shown(theirs, 'Current Credit: $0');

        await page.goto(DASHBOARD);
        await expect(page.locator('tbody tr').getByRole('cell')).toContainText(['Ola Nyman', '$0', '$100']);

        const token = (await theirs.evaluate(() => localStorage.getItem('vesk_token')))!;
        expect(await new Client(backEnd, token).get(`${API}/charges`)).toMatchObject([{ amount: 5600 }]);
        expect(await employer.get(`${API}/employer/employee-credit-balance`)).toMatchObject([
          { lifetime_amount_sent: 10000, lifetime_amount_used: 10000 },
        ]);
      });
      await theirs.close();
    });
  });
}

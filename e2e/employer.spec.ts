import type { Page } from '@playwright/test';
import { createJob } from '../backend/jobs/new-jobs.ts';
import { balanceOf } from '../backend/money/ledger.ts';
import { pay } from '../backend/money/paying.ts';
import { users } from '../backend/records/account.ts';
import { addresses } from '../backend/records/address.ts';
import { transfers } from '../backend/records/employee.ts';
import { failOnce } from './support/failing-requests.ts';
import { expect, phone, test } from './support/test.ts';

const DASHBOARD = '/employer-dashboard/employer-dashboard';
const EMPLOYER = 'employer@example.com';

/** The panel and the questions come after the page below them. */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const shown = (page: Page, text: string) => expect(page.getByText(text, { exact: true })).toBeVisible();
const row = (page: Page, name: string) => page.locator('tbody tr').filter({ hasText: name });
const companyCredit = (page: Page) => page.locator('h2').filter({ hasText: 'Company Credit:' });
const employeePage = (page: Page) => page.locator('app-employer-edit-employee-page');

async function signInByModal(page: Page, email: string): Promise<void> {
  await page.goto('/login');
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Password', { exact: true }).fill('welcome home');
  await press(page, 'Sign In');
  await expect(page).toHaveURL(DASHBOARD);
}

async function openEmployee(page: Page, name: string): Promise<void> {
  await row(page, name).getByText(name, { exact: true }).click();
  await expect(employeePage(page).getByRole('heading', { name })).toBeVisible();
}

async function enterAmount(page: Page, amount: string): Promise<void> {
  await employeePage(page).getByRole('button', { name: 'Add Credit', exact: true }).click();
  await page.getByLabel('Amount to add').fill(amount);
}

for (const [width, options] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(`on a ${width} window`, () => {
    test.use(options);

    test('an employer signs in, adds an employee, sends $12.50 and renames her', async ({ page }) => {
      await signInByModal(page, EMPLOYER);
      await expect(companyCredit(page)).toHaveText('Company Credit: $2,705');

      await press(page, 'Add Employee');
      await page.getByLabel('First Name *').fill('<b>Ada');
      await page.getByLabel('Last Name *').fill('Moss');
      await page.setViewportSize({ width: page.viewportSize()!.width, height: 1000 });
      await page.getByLabel('Email *').fill('ada@example.com');
      await press(page, 'Add Employee');
      await expect(page.getByLabel('Email *')).toBeHidden();
      await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('ADA@');
      await expect(page.locator('tbody tr')).toHaveCount(1);

      await openEmployee(page, '<b>Ada Moss');
      await shown(page, 'None');
      await enterAmount(page, '12.5');
      await press(page, 'Add Credit');
      await shown(page, '$12.50 remaining of $12.50 credit');
      await shown(page, 'You currently have $2,692.50 credit you can add for employees.');
      await expect(row(page, 'Ada Moss')).toContainText('$12.50');
      await expect(companyCredit(page)).toHaveText('Company Credit: $2,692.50');

      await press(page, 'Edit');
      await page.getByLabel('First name *').fill('Adele');
      await press(page, 'Save');
      await expect(employeePage(page).getByRole('heading', { name: 'Adele Moss' })).toBeVisible();
      await expect(page.locator('tbody tr')).toHaveText([/Adele Moss/]);
    });

    test('credit whose answer is lost is sent once, and too much is refused', async ({
      page,
      signIn,
      backEnd: { store },
    }) => {
      const { accountId } = await signIn(EMPLOYER);
      const before = {
        cents: balanceOf(store, accountId),
        transfers: store.ids(transfers, accountId).length,
      };
      await page.goto(DASHBOARD);
      await openEmployee(page, 'Victor Lindgren');
      await enterAmount(page, '9000');
      await press(page, 'Add Credit');
      await shown(page, 'This amount is more than your company credit.');

      let isCut = false;
      await page.route('**/employee-credit-balance', (route) => (isCut ? route.abort() : route.fallback()));
      await page.route('**/add-employee-credit', async (route) => {
        await route.fetch();
        isCut = true;
        await route.abort();
      });
      await page.getByLabel('Amount to add').fill('100');
      await press(page, 'Add Credit');
      await shown(page, 'No connection. Please check your internet and try again.');
      isCut = false;
      await press(page, 'Add Credit');

      await shown(page, '$100 remaining of $100 credit');
      expect(balanceOf(store, accountId)).toBe(before.cents - 10000);
      expect(store.ids(transfers, accountId)).toHaveLength(before.transfers + 1);
    });

    test('what an employee has not spent is taken back, and the employee removed', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const { store } = backEnd;
      const home = store.find(users, 'home@example.com')!.account_id;
      const [address_id = 0] = store.ids(addresses, home);
      const order = { address_id, service_type_key: 'regular_cleaning.one_hour', plan_id: null };
      const { job } = createJob(backEnd, home, order, {
        date: '2040-03-06',
        time: '10:00',
        homekeeper_ids: [],
      });
      pay(backEnd, home, { purpose: 'job', job_id: job.id, amount: 9500 });

      await signIn(EMPLOYER);
      await page.goto(DASHBOARD);
      const noah = row(page, 'Noah Lindqvist').getByRole('cell');
      await expect(noah).toContainText(['home@example.com', '$55', '$95', 'Active']);
      await openEmployee(page, 'Noah Lindqvist');
      await press(page, 'Remove');
      await expect(page.getByText('Remove $55 credit?')).toBeVisible();
      await press(page, 'Confirm');
      await expect(employeePage(page)).toBeHidden();
      await expect(companyCredit(page)).toHaveText('Company Credit: $2,760');
      await expect(noah).toContainText(['$0', '$95']);

      await failOnce(page, 'customer-employees/*', 'DELETE');
      await openEmployee(page, 'Noah Lindqvist');
      await press(page, 'Delete Employee');
      await press(page, 'Remove Employee');
      await shown(page, 'Out of order.');
      await press(page, 'Remove Employee');
      await expect(employeePage(page)).toBeHidden();
      await expect(row(page, 'Noah Lindqvist')).toBeHidden();
      await expect(page).toHaveURL(DASHBOARD);
    });

    test('the owner links an HR system at the second try', async ({ page, signIn }) => {
      const owner = await signIn(EMPLOYER);
      await page.goto('/employer-settings');
      await press(page, 'Add Integration');
      await press(page, 'Cancel');
      await expect(page.getByRole('dialog')).toBeHidden();
      expect(await owner.get('api/v1/customer/customer-integrations')).toEqual([]);

      await press(page, 'Add Integration');
      await press(page, 'Staffnook');
      await expect(page.getByRole('heading', { name: 'Integration Added' })).toBeVisible();
      await press(page, 'Ok');
      await expect(page).toHaveURL(DASHBOARD);
      await expect(row(page, 'Imani Walker')).toHaveCount(1);
      await expect(row(page, 'Jonas Berg')).toHaveCount(1);
      await page.goto('/employer-settings');
      await shown(page, 'Staffnook');
    });

    test('a visitor sees the sample portal without any data, and no more', async ({ page }) => {
      const requests: string[] = [];
      page.on('request', (request) => request.url().includes('/api/') && requests.push(request.url()));
      for (const [path, text] of [
        ['integrations', 'Add Integrations'],
        ['employees', 'Simone Baptiste'],
        ['compliance', 'Next Campaign Cycle'],
        ['get-started', 'Step 1: HRIS Integration'],
      ] as const) {
        await page.goto(`/employer-${path}`);
        await shown(page, text);
      }
      await page.getByRole('button', { name: 'Step 5' }).click();
      await shown(page, 'Monthly Janitorial');
      await expect(page).toHaveURL('/employer-campaign');
      expect(requests).toEqual([]);

      for (const path of [DASHBOARD, '/employer-add-credit']) {
        await page.goto(path);
        await expect(page).toHaveURL('/overview');
      }
    });
  });
}

test('an admin, and an employee page without its employee, are led to the dashboard', async ({
  page,
  backEnd: { store },
}) => {
  const { account_id } = store.find(users, EMPLOYER)!;
  await signInByModal(page, store.list(users, account_id).find(({ role }) => role === 'admin')!.email);
  for (const path of ['/employer-settings', '/employer-add-employee-credit', '/overview']) {
    await page.goto(path);
    await expect(page).toHaveURL(DASHBOARD);
  }
});

test("correcting a customer's email asks whether it is another person, who then gets the credit", async ({
  page,
  signIn,
}) => {
  await signIn(EMPLOYER);
  await page.goto(DASHBOARD);
  await openEmployee(page, 'Noah Lindqvist');
  await press(page, 'Edit');
  await page.getByLabel('Email *').fill('noah@example.com');
  await press(page, 'Save');
  await shown(page, 'Please say whether this is another person.');
  await page.getByLabel('Yes, they get what is left of the credit').check();
  await press(page, 'Save');
  await shown(page, '$150 remaining of $150 credit');
  await expect(row(page, 'noah@example.com')).toContainText('$150');
});

test('links in the live portal lead to live pages, and those in the sample portal to sample pages', async ({
  page,
  signIn,
}) => {
  await signIn(EMPLOYER);
  const menu = page.locator('app-desktop-nav');
  await page.goto('/employer-get-started/employer-get-started');
  await expect(menu).toContainText('Grace Kim');
  await page.getByRole('button', { name: 'Step 2' }).click();
  await shown(page, 'Home Office Cleaning');

  await page.goto('/employer-employees');
  await expect(menu).toContainText('Jordan Ellis');
  await menu.getByRole('link', { name: 'Campaigns' }).click();
  await shown(page, 'Monthly Janitorial');
});

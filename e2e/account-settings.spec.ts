import type { Page } from '@playwright/test';
import { pay } from '../backend/money/paying.ts';
import { settleCharge } from '../backend/outside/banks.ts';
import { giveCredit } from '../backend/outside/billing-staff.ts';
import { charges } from '../backend/records/credit.ts';
import { isToCome, jobs, timeJob } from '../backend/records/job.ts';
import { signIns } from '../backend/samples/samples.ts';
import { press } from './support/paying.ts';
import { expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==';

const entry = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });

const openFromMenu = (page: Page, name: string) => page.getByRole('link', { name, exact: true }).click();

/** Begins on "More" and ends on the Overview. */
async function expectBrandedRental(page: Page): Promise<void> {
  await expect(page.locator('body')).toHaveCSS('--account-color', '#402060');
  await expect(page.locator('app-desktop-nav').getByAltText('Logo')).toHaveJSProperty('naturalWidth', 1);
  await expect(page.getByRole('link', { name: 'Restocking' })).toBeVisible();
  await expect(entry(page, 'Account Type Rental')).toBeVisible();
  await expect(page.getByText('Referral Code')).toHaveCount(0);
  await openFromMenu(page, 'Properties');
  await expect(page.getByText('UNPAID BILLS').first()).toBeVisible();
}

async function upload(page: Page, name: string, mimeType: string): Promise<void> {
  const dialog = page.waitForEvent('filechooser');
  await press(page, 'Upload a Logo image');
  await (await dialog).setFiles({ name, mimeType, buffer: Buffer.from(PIXEL, 'base64') });
}

test('a home becomes a rental with a colour and a logo, without a reload and in every browser', async ({
  page,
  browser,
  signIn,
}) => {
  test.slow();
  await signIn('home@example.com');
  await page.goto('/overview');
  await expect(page.getByText('NEXT JOB').first()).toBeVisible();
  await expect(page.getByText('UNPAID BILLS')).toHaveCount(0);
  await openFromMenu(page, 'More');
  await expect(page.getByText('Referral Code')).toBeVisible();
  let loads = 0;
  page.on('request', (request) => (loads += Number(request.isNavigationRequest())));
  await entry(page, 'Account Type Residential').click();
  await page.getByLabel('I Manage an Airbnb/Rental').check();
  await press(page, 'Save Account Type');
  await press(page, 'Ok');

  await entry(page, 'Branding').click();
  await press(page, 'Color #1D2125');
  await page.getByRole('textbox', { name: 'Color' }).fill('#402060');
  await press(page, 'Select');
  await page.getByLabel('Upload image').check();
  await upload(page, 'logo.html', 'text/html');
  await expect(page.getByText('Please upload a PNG or JPEG file.')).toBeVisible();
  await page.getByLabel('Default logo').check();
  await expect(page.getByText('Please upload a PNG or JPEG file.')).toHaveCount(0);
  await page.getByLabel('Upload image').check();
  await upload(page, 'our #1 logo?.png', 'image/png');
  await expect(page.getByText('Attachment:')).toBeVisible();
  await press(page, 'Save Changes');

  await expectBrandedRental(page);
  expect(loads).toBe(0);

  const elsewhere = await browser.newPage();
  await elsewhere.goto('/login');
  await elsewhere.getByLabel('Email').first().fill('home@example.com');
  await elsewhere.getByLabel('Password', { exact: true }).fill(signIns[0]!.password);
  await elsewhere.getByLabel('Password', { exact: true }).press('Enter');
  await openFromMenu(elsewhere, 'More');
  await expectBrandedRental(elsewhere);
  await elsewhere.close();
});

test('backup times need both a start and an end, and the settings page shows them even if another summary fails', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.route(/customer\/webhooks/, (route) =>
    route.fulfill({ status: 422, json: { message: 'Down' } }),
  );
  await page.goto('/account-settings');
  await entry(page, 'Default Backup Times Tue 11:00am - 3:00pm Thu 9:30am - 2:00pm').click();
  const choose = async (day: string, field: number, time: string) => {
    await page.getByRole('group', { name: day }).getByRole('combobox', { name: 'Time' }).nth(field).click();
    await page.getByRole('option', { name: time, exact: true }).click();
    await expect(page.getByRole('option')).toHaveCount(0);
  };
  await page.getByRole('checkbox', { name: 'Thursday' }).uncheck();
  await choose('Tuesday', 0, '3:00pm');
  await press(page, 'Save Changes');
  await expect(page.getByText('Please select both a start time')).toBeVisible();
  await choose('Tuesday', 1, '10:00pm');
  await press(page, 'Save Changes');
  await press(page, 'Ok');
  await expect(entry(page, 'Default Backup Times Tue 3:00pm - 10:00pm$')).toBeVisible();
});

test('a service name that failed to save is sent again, even if the page is closed at once', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  await page.goto('/more');
  await entry(page, 'Default Services').click();
  const field = (name: string) => page.getByRole('group', { name, exact: true }).getByRole('textbox');
  await expect(field('Window Washing')).toHaveValue('Windows & Glass Doors');
  await page.route(/required-team-services\/\d+\/update/, (route) => route.abort(), { times: 1 });
  await field('Laundry').fill(' Linens ');
  await expect(page.locator('vesk-alert', { hasText: 'No connection.' })).toBeVisible();
  await field('Window Washing').clear();
  await page.keyboard.press('Escape');

  const ownNames = async () =>
    (await account.get(`${API}/required-team-services`)).flatMap((service: Record<string, string>) =>
      service['name'] === service['original_name'] ? [] : [service['name']],
    );
  await expect.poll(ownNames).toEqual(['Linens']);

  // Signing out waits for what was typed last.
  await page.goto('/service-rename');
  await field('Laundry').fill('Sheets');
  await page.getByRole('button', { name: 'Maya Torres' }).click();
  await press(page, 'Logout');
  await page.waitForURL('**/overview');
  expect(await ownNames()).toEqual(['Sheets']);
});

test('the bills page leads to the address for bills, and back', async ({ page, signIn }) => {
  const account = await signIn();
  await page.goto('/bills');
  await press(page, 'Bill Settings');
  const field = page.getByLabel('Email to send bills to');
  await expect(field).toHaveValue('rental@example.com');
  await field.fill('books');
  await press(page, 'Save Changes');
  await expect(page.getByText('Please enter a valid email.')).toBeVisible();
  await field.fill('books@example.com');
  await press(page, 'Save Changes');
  await expect(field).toHaveCount(0);
  await expect(page).toHaveURL('/bills');
  expect((await account.get(`${API}/settings`)).invoices.alt_email).toBe('books@example.com');
});

test('an account is deleted once no charge is pending, and nothing of it stays', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { store } = backEnd;
  const pending = store
    .list(charges, account.accountId)
    .filter(({ status }) => ['pending', 'processing'].includes(status));
  // More than the cancelled jobs cost.
  giveCredit(backEnd, account.accountId, { amount: 90_000, reason: 'other' });
  const coming = () =>
    store
      .list(jobs, account.accountId)
      .filter((job) => isToCome(timeJob(store, account.accountId, job)))
      .map(({ id }) => id);
  const before = coming();
  pay(backEnd, account.accountId, { purpose: 'job', job_id: before.at(-1), amount: 80_000 });
  const open = async () => {
    await press(page, 'Cancellation Options');
    await press(page, 'Cancel Jobs & Delete Data');
    await page.getByLabel('no outstanding job').check();
    await page.getByLabel('no outstanding billing').check();
  };
  await page.goto('/more');
  await open();
  await press(page, 'Cancel Account');
  await expect(page.getByText('Please confirm above')).toBeVisible();
  await page.getByLabel('cannot be un-done').check();
  await press(page, 'Cancel Account');
  await expect(page.getByText('Cancellation Failed')).toBeVisible();
  expect(coming()).toEqual(before);

  for (const { id } of pending) settleCharge(backEnd, account.accountId, { charge_id: id });
  await page.reload();
  await open();
  await page.getByLabel('cannot be un-done').check();
  await expect(
    page.getByText(/^\d+ jobs are cancelled\..* credit is lost\. The 4 other users lose the account too\./),
  ).toBeVisible();
  await press(page, 'Cancel Account');
  await expect(page.getByText(/^Your jobs are cancelled, and \$[\d,.]+ is back as credit\./)).toBeVisible();
  expect(coming()).toEqual([]);
  await press(page, 'Cancel Account');
  await expect(page).toHaveURL('/login');
  await expect(page.getByText('Your account is deleted.')).toBeVisible();
  await expect(page.getByLabel('Email').first()).toBeVisible();
  expect((await account.send('GET', `${API}/me`)).status).toBe(401);
  const device = JSON.stringify(await page.context().storageState({ indexedDB: true }));
  expect(device).not.toMatch(/Torres|rental@example|vesk_token|6195550142/);

  await page.goBack();
  await expect(page).not.toHaveURL('/more');
  await expect(page.getByText('Torres')).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a group manager cancels all jobs, and is told when that fails', async ({ page, signIn }) => {
    await signIn('rental.manager@example.com');
    await page.goto('/cancellation-options');
    await page.route(/cancel-all/, (route) => route.abort(), { times: 1 });
    await press(page, 'Cancel All Jobs');
    const confirm = page.getByRole('alertdialog').getByRole('button', { name: 'Cancel All Jobs' });
    await confirm.click();
    await expect(page.getByText('No connection.')).toBeVisible();
    await expect(page.getByText('Cancel Account & Delete Data')).toHaveCount(0);
    await confirm.click();
    await expect(page).toHaveURL(/schedule/);
  });
});

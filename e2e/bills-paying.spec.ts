import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { saveCard } from '../backend/money/methods.ts';
import { giveCredit } from '../backend/outside/billing-staff.ts';
import { sendBill, writeBillNote } from '../backend/outside/pros.ts';
import { ownerOf } from '../backend/records/account.ts';
import { addresses } from '../backend/records/address.ts';
import { paymentMethods } from '../backend/records/payment-method.ts';
import { pros } from '../backend/records/pro.ts';
import { cardToken } from '../backend/samples/cards.ts';
import type { RunningServer } from '../backend/server.ts';
import { issueToken } from '../backend/tokens.ts';
import { openWith } from './support/open-with.ts';
import { press, solveCaptcha, typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';

/** At the account's first property. home@ has $150 of an employer's credit and no other bill. */
function billFrom(backEnd: RunningServer, { accountId }: Account, name: string, amount: number) {
  const pro = backEnd.store.list(pros, accountId).find(({ first_name }) => first_name === name)!;
  const [address_id = 0] = backEnd.store.ids(addresses, accountId);
  return sendBill(backEnd, accountId, { homekeeper_id: pro.id, address_id, amount });
}

const chargesOf = async (account: Account, cents: number) =>
  (await account.get(`${API}/charges`)).filter(({ amount }: { amount: number }) => amount === cents);
const balanceOf = async (account: Account) => (await account.get(`${API}/billing/balance-history`)).balance;
const amountField = (page: Page) => page.getByRole('textbox', { name: 'Amount', exact: true });

/** The back end gets the request, and the page no answer. */
const cutAnswer = (page: Page, address: string) =>
  page.route(address, async (route) => {
    await route.fetch();
    await route.abort();
  });

test('a bill is paid from the Overview with some credit and the card, at the total of its summary', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { address_id } = billFrom(backEnd, account, 'Rosa', 1999);
  const { length: count } = await account.get(`${API}/invoices?status=pending&address_ids=${address_id}`);
  const spent = async () => {
    const history: { details: { amount_used: number }[] }[] = await account.get(`${API}/billing/history`);
    return history.flatMap(({ details }) => details).reduce((sum, { amount_used }) => sum + amount_used, 0);
  };
  const before = await spent();
  await page.goto(`/overview?propertyId=${address_id}`);
  const unpaid = page.locator('app-status-fields div').filter({ hasText: 'UNPAID BILLS' });
  await expect(unpaid).toContainText(String(count));
  await press(page, 'UNPAID BILLS');
  await expect(page.locator('tbody [role=row]')).toHaveCount(count);
  await page.getByRole('cell', { name: '$19.99' }).click();
  await expect(amountField(page)).toHaveValue('$19.99');
  await expect(page.getByText('Total Cost: $19.99')).toBeVisible();

  await amountField(page).fill('5');
  await expect(page.getByRole('button', { name: 'Pay Bill' })).toBeDisabled();
  await expect(page.getByText('How do you want to pay the remaining $14.99 balance?')).toBeVisible();
  await expect(page.getByText('Credit Card - $14.99 + $0.43 (2.9% processing fee)')).toBeVisible();
  await expect(page.getByText('Total Cost: $20.42')).toBeVisible();
  await press(page, 'Pay Bill');
  await expect(page.locator('tbody [role=row]')).toHaveCount(count - 1);
  expect(await spent()).toBe(before + 2042);

  await press(page, 'Filter');
  await press(page, 'Toggle Status');
  await page.getByRole('checkbox', { name: 'Paid' }).check();
  await page.keyboard.press('Escape');
  await page.getByRole('cell', { name: '$19.99' }).click();
  await expect(page.locator('app-bill-card')).toContainText(/Total\s*\$20\.42/);
  await page.goBack();
  await expect(page.locator('app-bill-card')).toBeHidden();
  await page.goBack();
  await expect(page).toHaveURL(/overview/);
  await expect(unpaid).not.toContainText(String(count));
});

test('a declined card changes nothing, and a payment whose answer is lost is made once', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('home@example.com');
  const { id } = billFrom(backEnd, account, 'Amara', 25_000);
  for (const card of backEnd.store.ids(paymentMethods, account.accountId)) {
    backEnd.store.remove(paymentMethods, account.accountId, card);
  }
  saveCard(backEnd.store, account.accountId, cardToken('0341', 'fails'));
  await page.goto(`/customer/invoices/${id}`);
  await expect(page).toHaveURL(/\/bills$/);
  await press(page, 'Pay Bill');
  await expect(page.getByText('Your card was declined.')).toBeVisible();
  expect(await balanceOf(account)).toBe(15_000);

  await page.getByRole('radio', { name: 'Use new card' }).check();
  await typeCard(page, '4242424242424242');
  await solveCaptcha(page);
  await press(page, 'Save Card');
  await expect(page.getByRole('radio', { name: /ends in 4242/ })).toBeChecked();
  await cutAnswer(page, '**/invoices/*/pay');
  await press(page, 'Pay Bill');
  await expect(page.getByText('Invoice Paid')).toBeVisible();
  await expect(page.getByText('No pending bills')).toBeVisible();
  expect(await chargesOf(account, 10_290)).toHaveLength(1);
});

test('a page of bills that fails is asked for again, and the export holds every bill', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const paid: { id: number }[] = await account.get(`${API}/invoices?status=paid`);
  let isBroken = true;
  await page.route(/invoices\?.*per_page=25&page=2&status=paid/, (route) =>
    isBroken
      ? route.fulfill({ status: 500, json: { error: { message: 'Out of order' } } })
      : route.fallback(),
  );
  await page.goto('/bills');
  await press(page, 'Filter');
  await press(page, 'Toggle Status');
  await page.getByRole('checkbox', { name: 'Paid' }).check();
  await expect(page.getByRole('checkbox', { name: 'Pending' })).not.toBeChecked();
  await page.keyboard.press('Escape');

  const seen = new Set<string>();
  const scrollUntil = (isDone: () => Promise<boolean> | boolean) =>
    expect(async () => {
      await page.mouse.move(700, 400);
      await page.mouse.wheel(0, 400);
      const rows = page.locator('vesk-table tbody [role=row]');
      for (const text of await rows.allTextContents()) seen.add(text);
      expect(await isDone()).toBe(true);
    }).toPass({ intervals: [100], timeout: 20_000 });
  await scrollUntil(() => page.getByText('Out of order').isVisible());
  isBroken = false;
  await press(page, 'Try Again');
  await scrollUntil(() => seen.size >= paid.length);
  expect(seen.size).toBe(paid.length);

  const download = page.waitForEvent('download');
  await press(page, 'Export CSV');
  const lines = (await readFile(await (await download).path(), 'utf8')).trim().split('\n');
  expect(lines).toHaveLength(paid.length + 1);
  expect(lines[1]).toMatch(/Paid.*\d{4}-\d\d-\d\d/);
});

test('an employee adds a pro and pays more than the credit, with a card added on the way', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('realtor@example.com');
  giveCredit(backEnd, account.accountId, {
    amount: 5000,
    reason: 'employer_credit',
    from: 'Tidewater <Labs>',
  });
  const user = ownerOf(backEnd.store, account.accountId);
  await page.context().setStorageState({ cookies: [], origins: [] });
  // They have looked around before, as a guest.
  await page.goto('/create-account/consumer');
  await expect(page).toHaveURL('/overview');
  await page.goto(`/password-recovery/${issueToken(backEnd.store, 'password', user)}`);
  for (const label of ['Password', 'Confirm password'])
    await page.getByLabel(label, { exact: true }).fill('a new password');
  await page.keyboard.press('Enter');
  await expect(page.getByText('You have $50 credit from Tidewater <Labs>.')).toBeVisible();
  await page.getByRole('button', { name: /^Add Pro/ }).click();
  await page.getByLabel('Their Name').fill('Ivy Stone');
  await page.getByLabel(/Their Email/).fill('ivy@example.com');
  await press(page, 'Add Pro');
  await page.getByRole('button', { name: /^Send Job Request/ }).click();
  await expect(page.getByRole('combobox', { name: 'Pro', exact: true })).toHaveText('Ivy Stone');
  await expect(page.getByTestId('submit-job')).toHaveText('Send Job Request');
  await page.goBack();
  await page.getByRole('button', { name: /^Send Payment/ }).click();

  await amountField(page).fill('0');
  await press(page, 'Send Payment');
  await expect(page.getByText('Please select an amount.')).toBeVisible();
  await amountField(page).fill('150');
  await expect(page.getByRole('button', { name: 'Send Payment' })).toBeDisabled();
  await expect(page.getByText('Total Cost: $152.90')).toBeVisible();
  await press(page, 'Send Payment');
  await press(page, 'Add Credit/Debit Card');
  await typeCard(page, '4242424242424242');
  await solveCaptcha(page);
  await press(page, 'Save');
  await expect(page.getByLabel('Card number')).toBeHidden();

  await cutAnswer(page, '**/send-payment');
  await press(page, 'Send Payment');
  await expect(page.getByText('Payment Sent')).toBeVisible();
  await expect(page).toHaveURL(/my-pro\/\d+/);

  // A second part for the same job, and its answer is lost, too.
  await page.getByRole('button', { name: /^Send Payment/ }).click();
  await amountField(page).fill('150');
  await expect(page.getByText('Total Cost: $154.35')).toBeVisible();
  await page.locator('app-send-payment-page').getByRole('button', { name: 'Send Payment' }).click();
  await expect(amountField(page)).toBeHidden();
  // The new password has ended the other sessions.
  account.token = issueToken(backEnd.store, 'access', user);
  expect(await chargesOf(account, 10_290)).toHaveLength(1);
  expect(await chargesOf(account, 15_435)).toHaveLength(1);
  expect(await balanceOf(account)).toBe(0);
});

test('autopay gets its limit before it is switched on', async ({ page, signIn, backEnd }) => {
  const account = await signIn('home@example.com');
  const writes: unknown[] = [];
  page.on('request', (request) => {
    if (request.method() === 'PUT' && request.url().endsWith('team-settings'))
      writes.push(request.postDataJSON().value);
  });
  await openWith(page, 'invoice-autopay', {
    proId: billFrom(backEnd, account, 'Amara', 100).homekeeper_data.id,
  });
  await page.getByRole('switch', { name: 'Autopay' }).click();
  await press(page, 'Save Settings');
  await expect(page.getByText('Please enter a maximum amount to pay.')).toBeVisible();
  await page.getByLabel('Maximum amount to pay').fill('150');
  await page.getByLabel('Maximum amount to pay').press('Enter');
  await expect(page).toHaveURL(/my-pro\/\d+/);
  expect(writes).toEqual([15_000, true]);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the link of a bill shows others the document, and lets its account write a note and mark it as paid', async ({
    page,
    signIn,
    signUp,
    backEnd,
  }) => {
    const account = await signIn();
    const { id, uuid } = billFrom(backEnd, account, 'Jamal', 4550);
    for (const text of ['One', 'Two', 'Three', '<b>Four</b>']) {
      writeBillNote(backEnd, account.accountId, { invoice_id: id, text });
    }
    for (const become of [() => page.context().setStorageState({ cookies: [], origins: [] }), signUp]) {
      await become();
      await page.goto(`/client-pending-bill/${uuid}`);
      await expect(page.getByText('Bill From')).toBeVisible();
      await expect(page.getByText(/Bill Notes|Pay Bill/)).toBeHidden();
      // An open page would start anew at the next sign-in.
      await page.goto('about:blank');
    }

    await signIn();
    await page.goto(`/bill/${id}`);
    await press(page, 'Show All Notes');
    await expect(page.getByText('<b>Four</b>')).toBeVisible();
    await page.getByLabel('Add Note').fill('Paid by phone');
    await page.getByRole('checkbox', { name: /^Bundle credit/ }).uncheck();
    await page.getByRole('radio', { name: 'Other options' }).check();
    await page.getByRole('combobox', { name: 'Select payment method' }).click();
    await page.getByRole('option', { name: 'ACH Debit' }).click();
    await expect(page.getByRole('button', { name: 'Mark as Paid' })).toBeDisabled();
    await press(page, 'here');
    await expect(page).toHaveURL(/load-credit$/);
    await page.goBack();
    await expect(page.getByLabel('Add Note')).toHaveValue('Paid by phone');
    await press(page, 'Send');
    await expect(page.locator('app-message').last()).toContainText('Paid by phone');
    await page.reload();
    await expect(page.getByLabel('Add Note')).toBeEmpty();

    await page.getByRole('checkbox', { name: /^Bundle credit/ }).uncheck();
    await page.getByRole('radio', { name: 'Other options' }).check();
    await page.getByRole('combobox', { name: 'Select payment method' }).click();
    await page.getByRole('option', { name: 'Venmo (preferred)' }).click();
    await expect(page.getByText('@fresh-linen')).toBeVisible();
    await press(page, 'Mark as Paid');
    await expect(page).toHaveURL(/\/bills$/);
    expect((await account.get(`${API}/invoices/${id}`)).full_paid).toBe(true);
    expect(await balanceOf(account)).toBe(12_500);
  });
});

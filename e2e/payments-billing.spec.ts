import type { Page } from '@playwright/test';
import { settleCharge } from '../backend/outside/banks.ts';
import { breakLine } from './support/failing-requests.ts';
import { press, solveCaptcha } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';

const balanceOf = async (account: Account): Promise<number> =>
  (await account.get(`${API}/billing/balance-history`)).balance;
const chargesOf = async (account: Account, amount: number) =>
  ((await account.get(`${API}/charges`)) as { id: number; amount: number }[]).filter(
    (charge) => charge.amount === amount,
  );
const row = (page: Page, text: string) => page.locator('app-billing-row').filter({ hasText: text });

async function choose(page: Page, field: string, option: string | RegExp): Promise<void> {
  await page.getByRole('combobox', { name: field }).click();
  await page.getByRole('option', { name: option }).click();
}

test('a bank account is linked by micro-deposits, and its money is credit once it has arrived', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('realtor@example.com');
  const before = await balanceOf(account);
  await page.goto('/payment-methods/load-credit');
  await expect(page.getByText('Please add a payment method to load credit.')).toBeVisible();
  await press(page, 'Add Payment Method');
  await page.getByRole('radio', { name: /Bank/ }).check();
  await page.getByLabel("Account Holder's Full Name").fill('Maya Torres');
  await solveCaptcha(page);
  await press(page, 'Next');
  await page.getByRole('button', { name: /micro-?deposits/i }).click();
  await expect
    .poll(() => account.get(`${API}/payment-methods`))
    .toMatchObject([{ action_required: 'collect_microdeposit_info' }]);

  await page.goto('/payment-methods');
  await press(page, 'Validate Bank Account');
  await page.getByLabel('Enter the first amount').fill('0.32');
  await page.getByLabel('Enter the second amount').fill('0.45');
  await press(page, 'Confirm');
  await expect.poll(() => account.get(`${API}/payment-methods`)).toMatchObject([{ status: 'succeeded' }]);

  await page.goto('/payment-methods/load-credit');
  await page.getByLabel('Amount').fill('0.00');
  await press(page, 'Add Credit');
  await expect(page.getByText('Please fill in all fields')).toBeVisible();
  await page.getByLabel('Amount').fill('19.99');
  await press(page, 'Add Credit');
  await expect(page.getByText('Pending Credit: $19.99')).toBeVisible();
  await expect(row(page, '$19.99 debit')).toContainText('Processing');
  expect(await balanceOf(account)).toBe(before);

  const [charge] = await chargesOf(account, 1999);
  settleCharge(backEnd, account.accountId, { charge_id: charge!.id });
  await page.reload();
  await expect(row(page, '$19.99 credit from account')).toBeVisible();
  await expect(page.getByText('Pending Credit')).toBeHidden();
  expect(await balanceOf(account)).toBe(before + 1999);
});

test('a charge whose answer is lost is made once, and reported', async ({ page, signIn }) => {
  const account = await signIn();
  let line: 'drops answers' | 'breaks with the answer' | 'down' | 'up' = 'drops answers';
  await page.route(/customer\/(charges|billing\/buy-bundle)$/, async (route) => {
    const isCharge = route.request().method() === 'POST';
    if (line === 'down') return route.abort();
    if (line === 'up' || !isCharge) return route.continue();
    await route.fetch();
    if (line === 'breaks with the answer') line = 'down';
    await route.abort();
  });

  await page.goto('/payment-methods/load-credit');
  await page.getByLabel('Amount').fill('41.50');
  await press(page, 'Add Credit');
  await expect(page.getByText('Credit added successfully')).toBeVisible();
  await expect(row(page, '$41.50 charge on card 4242')).toBeVisible();
  expect(await chargesOf(account, 4150)).toHaveLength(1);

  // The account has bought a bundle before, which must not pass for this one.
  const bundles = (await chargesOf(account, 50_000)).length;
  line = 'breaks with the answer';
  await page.goto('/buy-bundle');
  await press(page, 'Pay $500 for Bundle');
  await expect(page.getByText('No connection.')).toBeVisible();
  line = 'up';
  await page.reload();
  await press(page, 'Pay $500 for Bundle');
  await expect(page.getByText('Bundle Bought')).toBeVisible();
  expect(await chargesOf(account, 50_000)).toHaveLength(bundles + 1);

  // So too for who closes the page and opens it again.
  const loadCredit = async () => {
    await page.getByRole('button', { name: 'Load Credit' }).click();
    await page.getByLabel('Amount').fill('12');
    await press(page, 'Add Credit');
  };
  line = 'breaks with the answer';
  await page.goto('/more');
  await loadCredit();
  await expect(page.getByText('Error adding credit: No connection.')).toBeVisible();
  line = 'up';
  await page.getByRole('dialog', { name: 'Load Credit' }).getByLabel('Close').click();
  await press(page, 'Discard');
  await expect(page.getByLabel('Amount')).toBeHidden();
  await loadCredit();
  await expect(page.getByText('Credit added successfully')).toBeVisible();
  expect(await chargesOf(account, 1200)).toHaveLength(1);
});

test('a charge that never arrived is sent again, though one like it was made before', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const before = (await chargesOf(account, 7500)).length;
  let isLost = true;
  await page.route('**/customer/charges', (route) =>
    isLost && route.request().method() === 'POST' ? route.abort() : route.continue(),
  );
  await page.goto('/payment-methods/load-credit');
  await page.getByLabel('Amount').fill('75');
  await press(page, 'Add Credit');
  await expect(page.getByText('Error adding credit: No connection.')).toBeVisible();
  isLost = false;
  await press(page, 'Add Credit');
  await expect(page.getByText('Credit added successfully')).toBeVisible();
  expect([before, (await chargesOf(account, 7500)).length]).toEqual([1, 2]);
});

for (const [where, device] of [
  ['in the panel', {}],
  ['on a phone', phone],
] as const) {
  test.describe(where, () => {
    test.use(device);

    test('balance and row follow a refund', async ({ page, signIn }) => {
      const properties: { id: number; plans: unknown[] }[] = await (
        await signIn()
      ).get(`${API}/addresses?includes=plans`);
      const withPlan = properties.find(({ plans }) => plans.length)!;
      await page.addInitScript((id) => localStorage.setItem('addressId', String(id)), withPlan.id);
      await page.goto('/more');
      await page.getByRole('button', { name: 'Billing History' }).click();
      await expect(page.getByText('Current Credit: $125')).toBeVisible();
      await row(page, '$75 charge on card 4242').getByRole('button', { name: 'Billing Item Help' }).click();
      await press(page, 'Get Refund');
      await press(page, 'Submit');
      await expect(page.getByText('Please select a reason.')).toBeVisible();
      await page.getByLabel('Moving/traveling').check();
      const mendLine = await breakLine(page, 'billing/refund');
      await press(page, 'Submit');
      await expect(page.getByText('No connection.').first()).toBeVisible();
      mendLine();
      await press(page, 'Submit');
      await expect(page.getByText('Refund successful.')).toBeVisible();
      await expect(page.getByText(/Your next cleaning is on \d+\/\d+ at \d+:\d\d[AP]M/)).toBeVisible();
      await press(page, 'Ok');
      await expect(page.getByText('Current Credit: $50')).toBeVisible();
      await expect(row(page, '$75 charge on card 4242')).toContainText('(Refunded)');
    });
  });
}

test('a fee far down the list is waived', async ({ page, signIn }) => {
  const account = await signIn();
  const before = await balanceOf(account);
  await page.goto('/more');
  await page.getByRole('button', { name: 'Billing History' }).click();
  await page.getByText('Current Credit').hover();
  await expect(async () => {
    await page.mouse.wheel(0, 400);
    await expect(page.getByRole('button', { name: 'Waive Fee' }).first()).toBeVisible({ timeout: 200 });
  }).toPass({ intervals: [50] });
  await row(page, '$60 used').getByRole('button', { name: 'Waive Fee' }).click();
  await expect(page.getByText('Fee Waived')).toBeVisible();
  expect(await balanceOf(account)).toBe(before + 6000);
});

test("the history narrows to a property and to a pro, and a member's shows no credit", async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.goto('/billing-history');
  await expect(row(page, '$250 debit')).toBeVisible();
  await press(page, 'All Properties');
  await page.getByText('Sunset Loft', { exact: true }).click();
  await expect(row(page, 'at Sunset Loft').first()).toBeVisible();
  await expect(row(page, '$250 debit')).toBeHidden();
  await choose(page, 'Billing History', 'Rosa History');
  await expect(page.getByText(/This is Rosa \w+'s billing history with you/)).toBeVisible();
  await expect(page.getByText('Current Credit: $25')).toBeVisible();
  await expect(page.getByText('All Properties')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Billing Item Help' })).toHaveCount(0);

  // An open page would follow the change of account.
  await page.goto('about:blank');
  await signIn('rental.manager@example.com');
  await page.goto('/more/billing-history');
  await choose(page, 'Billing History', 'Hana History');
  await choose(page, 'Billing History', 'VESK History');
  await expect(page.getByText('Please contact us in the Concierge section')).toBeVisible();
  await expect(page.getByText(/Current Credit|refundable/)).toBeHidden();
});

test('the payment options lead to the charge timing and the gift code, which show why they refuse', async ({
  page,
  signUp,
}) => {
  await signUp();
  await page.goto('/more/payment-options');
  await expect(page.getByRole('button', { name: 'Card on File' })).toContainText('No card on file');
  await page.getByRole('button', { name: 'Use a Gift Card' }).click();
  await page.getByLabel('Gift Card Code').fill('NOPE');
  await press(page, 'Apply Code');
  await expect(page.getByText('This code does not exist.')).toBeVisible();
  await press(page, 'Go Back');
  await press(page, 'Discard');

  await page.getByRole('button', { name: 'Payment Settings' }).click();
  await expect(page.getByLabel('Charge in advance (save 10%)')).toBeChecked();
  await page.getByLabel('Charge after job').check();
  await press(page, 'Save Changes');
  await expect(
    page.getByText('You can change your payment settings only after booking a job.'),
  ).toBeVisible();
});

import { pay } from '../backend/money/paying.ts';
import { mailQuoteLink, suspendAccount } from '../backend/outside/billing-staff.ts';
import { signInAs } from '../backend/tests/client.ts';
import { press, solveCaptcha, typeCard } from './support/paying.ts';
import { expect, test } from './support/test.ts';

const API = 'api/v1/customer';
const SUBSCRIPTIONS = `${API}/subscription/subscriptions`;
const METHODS = `${API}/payment-methods`;

test('a debt is charged once, though the change of plan needs a second press', async ({ page, signIn }) => {
  const account = await signIn('owing@example.com');
  const before = (await account.get(`${API}/charges`)).length;
  await page.route('**/subscriptions/subscribe', (route) => route.abort(), { times: 1 });
  await page.goto('/subscription');
  await expect(page.getByText('Your Subscription Payment Failed')).toBeVisible();
  await press(page, 'Pay Balance & Update Subscription');

  const panel = page.locator('app-change-subscription-page');
  const save = panel.getByRole('button', { name: 'Pay Balance & Update Subscription' });
  await expect(page.getByLabel('Primary credit card on file (ends in 0341)')).toBeChecked();
  await expect(page.getByLabel('Pay Monthly')).toBeChecked();
  await expect(panel.getByText('Balance: $20')).toBeVisible();
  await save.click();
  await expect(page.getByText('Your card was declined.')).toBeVisible();
  await page.getByLabel('Card ending in 4242').check();
  await panel.getByRole('button', { name: /^Autopilot/ }).click();
  await expect(save).toBeDisabled();
  await panel.getByRole('button', { name: /^Flex/ }).click();
  await save.click();
  await expect(page.getByText('No connection.')).toBeVisible();
  await save.click();

  await expect(page.getByText('Subscription updated successfully.')).toBeVisible();
  await expect(page.getByText('Your Subscription Payment Failed')).toHaveCount(0);
  await expect(page.locator('app-subscription-page')).toContainText('Flex');
  expect((await account.get(SUBSCRIPTIONS)).at(-1)).toMatchObject({ plan: { key: 'flex' } });
  expect(await account.get(`${API}/charges`)).toHaveLength(before + 1);
  expect(await account.get(`${API}/billing/balance-history`)).toMatchObject({ balance: 0 });
  // The next renewals are not left to the card that was declined.
  const cards = await account.get(METHODS);
  expect(cards.find((card: { is_primary: boolean }) => card.is_primary).metadata.last4).toBe('4242');
});

test('a suspended account confirms its plan with a new card, which is saved once', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('realtor@example.com');
  pay(backEnd, account.accountId, { purpose: 'number', amount: 12_500, unattended: true });
  await page.goto('/change-subscription');
  await expect(page.getByRole('button', { name: 'Change Subscription Now' })).toBeDisabled();

  suspendAccount(backEnd, account.accountId);
  await page.route('**/subscriptions/subscribe', (route) => route.abort(), { times: 1 });
  await page.reload();
  await expect(page.getByText('Plan Canceled Due to Failed Payment')).toBeVisible();
  await expect(page.getByText('With the change you also pay the $125 that you owe.')).toBeVisible();
  await typeCard(page, '4242424242424242');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Please check that you are not a robot.')).toBeInViewport();
  await solveCaptcha(page);
  await press(page, 'Change Subscription Now');
  await expect(page.getByText('No connection.')).toBeVisible();
  await press(page, 'Change Subscription Now');
  await expect(page.getByText('Subscription Billing History:')).toBeVisible();
  await expect(page.getByText('Plan Canceled Due to Failed Payment')).toBeHidden();
  expect(await account.get(METHODS)).toHaveLength(1);
});

const QUOTE = {
  plan: '<b>Standard</b>',
  plan_cost: '$90 & up',
  plan_cost_description: 'For ten homes',
  onboarding_costs: 'None',
  deadline: 'May 1',
};

test('the card that is entered for a quote is saved to the quoted account, and a used link saves no card', async ({
  page,
  signIn,
  backEnd,
}) => {
  const quoted = await signInAs(backEnd, 'realtor@example.com');
  const mailQuote = async () =>
    mailQuoteLink(backEnd, (await quoted.get(`${API}/me`)).customer_account.id, QUOTE);
  const agree = async () => {
    await typeCard(page, '5555555555554444');
    await solveCaptcha(page);
    await press(page, 'I Agree');
  };
  /** The device holds another account, so the link asks first. */
  const open = async (link: string) => {
    await page.goto(link);
    const question = page.getByRole('alertdialog').filter({ hasText: 'signs you in as realtor@example.com' });
    await question.getByRole('button', { name: 'Sign In' }).click();
  };
  const link = await mailQuote();
  const other = await signIn('home@example.com');
  const cardsOfOther = await other.get(METHODS);

  await open(link);
  await page.waitForURL(/link_used/);
  await expect(page.getByRole('heading', { name: '<b>Standard</b>' })).toBeVisible();
  await expect(page.getByText('Cost: $90 & up')).toBeVisible();
  await expect(page.getByText('The card is added to the account of realtor@example.com.')).toBeVisible();
  await agree();
  await expect(page.getByText('Card Added')).toBeVisible();
  expect(await quoted.get(METHODS)).toMatchObject([{ is_primary: true, metadata: { last4: '4444' } }]);

  // An open page would follow the change of account.
  await page.goto('about:blank');
  await signIn('home@example.com');
  const expired = page.getByText('This link is expired, please try again').first();
  await page.goto(link);
  await expect(expired).toBeVisible();
  expect(page.url()).not.toContain('token');
  await page.reload();
  await agree();
  await expect(expired).toBeVisible();

  // An account that has a card has accepted already.
  await open(await mailQuote());
  await expect(page).toHaveURL(/overview/);
  // So too on a device where nobody is signed in.
  await page.goto('about:blank');
  await page.context().setStorageState({ cookies: [], origins: [] });
  await page.goto(await mailQuote());
  await expect(page).toHaveURL(/overview/);
  expect(await other.get(METHODS)).toEqual(cardsOfOther);
  expect(await quoted.get(METHODS)).toHaveLength(1);
});

for (const holder of ['realtor@example.com', 'home@example.com']) {
  test(`a quote's link that is used up lets its customer sign in where ${holder} was`, async ({
    page,
    signIn,
    backEnd,
  }) => {
    const { accountId } = await signIn('realtor@example.com');
    const link = mailQuoteLink(backEnd, accountId, QUOTE);
    const ready = page.getByText('The card is added to the account of realtor@example.com.');
    const openAgain = async () => {
      await page.goto('about:blank');
      await signIn(holder);
      await page.goto(link);
      await page.getByRole('button', { name: 'Sign In' }).click();
      await page.getByLabel('Email').fill('realtor@example.com');
      await page.getByLabel('Password', { exact: true }).fill('welcome home');
      await page.keyboard.press('Enter');
    };
    // The application may start anew for the link. Only then does the page look for a card.
    const hasStarted = page.waitForResponse('**/payment-methods*');
    await page.goto(link);
    await hasStarted;
    await expect(ready).toBeVisible();

    await openAgain();
    await expect(ready).toBeVisible();
    await expect(page.getByText('This link is expired')).toHaveCount(0);
    await typeCard(page, '5555555555554444');
    await solveCaptcha(page);
    await press(page, 'I Agree');
    await expect(page.getByText('Card Added')).toBeVisible();

    await openAgain();
    await expect(page).toHaveURL(/overview/);
  });
}

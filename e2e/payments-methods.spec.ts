import type { Page } from '@playwright/test';
import { groups } from '../backend/records/group.ts';
import { cardToken } from '../backend/samples/cards.ts';
import { watchOutsideServices } from './support/outside-services.ts';
import { press, solveCaptcha, typeCard } from './support/paying.ts';
import { expect, phone, test } from './support/test.ts';

const METHODS = 'api/v1/customer/payment-methods';

const method = (page: Page, name: string) => page.getByRole('group', { name, exact: true });

/** Everything that the browser keeps for the page: both storages, the device store, the address and the history entry. */
const keptByBrowser = async (page: Page) =>
  JSON.stringify([
    await page.context().storageState({ indexedDB: true }),
    await page.evaluate(() => [{ ...sessionStorage }, location.href, history.state]),
  ]);

test('cards are saved, declined, made primary and deleted, and no number leaves the field', async ({
  page,
  signIn,
}) => {
  const account = await signIn('home@example.com');
  const outside = await watchOutsideServices(page);
  const traces: string[] = [];
  page.on('request', (request) => traces.push(`${request.url()} ${request.postData()}`));
  await page.goto('/payment-methods');

  await press(page, 'Add Payment Method');
  await typeCard(page, '5555555555554445');
  await expect(page.getByText('Your card number is invalid.')).toBeVisible();
  await typeCard(page, '5555555555554444');
  await press(page, 'Save');
  await expect(page.getByText('Please check that you are not a robot.')).toBeVisible();
  await solveCaptcha(page);
  traces.push(await keptByBrowser(page));
  await press(page, 'Save');
  await expect(page.getByText('Credit Card Added')).toBeVisible();

  await page.goto('/payment-methods/payment-method-form');
  await typeCard(page, '4000000000000002');
  await solveCaptcha(page);
  await press(page, 'Save');
  await expect(page.getByText('Your credit card was declined.')).toBeVisible();
  await press(page, 'Save');
  await expect(page.getByText('Please wait a few minutes to try a new credit card.')).toBeVisible();
  traces.push(await keptByBrowser(page));

  await page.goto('/payment-methods');
  const added = method(page, 'Card ending in 4444');
  await added.getByRole('button', { name: 'Make Primary' }).click();
  await expect(page.getByText('Make card **** **** **** 4444 primary?')).toBeVisible();
  await press(page, 'Confirm');
  await expect(added).toContainText('(primary)');
  await method(page, 'Card ending in 4242').getByRole('button', { name: 'Delete' }).click();
  await press(page, 'Remove');
  await expect(method(page, 'Card ending in 4242')).toBeHidden();
  expect(await account.get(METHODS)).toMatchObject([{ is_primary: true, metadata: { last4: '4444' } }]);

  await expect.poll(() => outside.analytics.length).toBeGreaterThan(0);
  const everything = [...traces, ...Object.values(outside).flat()].join('\n');
  expect(everything).toContain('tok_mastercard_4444');
  expect(everything).not.toMatch(/5555\W*5555\W*5555\W*444|4000\W*0000\W*0000\W*0002/);
});

test('a card that was saved is not saved again when giving it to the group failed', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('home@example.com');
  const team = { name: 'Home', parent_team_id: null, address_ids: [] };
  const { id: teamId } = backEnd.store.create(groups, account.accountId, team);
  await page.addInitScript((values) => history.replaceState(values, ''), { teamId });
  await page.route('**/set-payment-method', (route) => route.abort(), { times: 1 });
  await page.goto('/payment-methods/payment-method-form');

  await typeCard(page, '5555555555554444');
  await solveCaptcha(page);
  await press(page, 'Save');
  await expect(page.getByText('No connection.')).toBeVisible();
  await press(page, 'Save');
  await expect(page.getByText('Card added to team successfully.')).toBeVisible();
  expect(await account.get(`${METHODS}?includes=account_teams`)).toMatchObject([
    { is_primary: true, account_teams: [] },
    { account_teams: [{ id: teamId }] },
  ]);
});

test('the filters stay set while bank accounts are completed', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/payment-methods');
  await page.getByRole('combobox', { name: 'Status' }).click();
  await page.getByRole('option', { name: 'Action Required' }).click();
  await page.keyboard.press('Escape');
  const shown = page.locator('vesk-payment-method-card');
  await expect(shown).toHaveCount(3);

  await press(page, 'Confirm Payment Method');
  await expect(shown).toHaveCount(2);

  await press(page, 'Add Missing Bank Info');
  await page.getByLabel("Account Holder's Full Name").fill('Maya Torres');
  await solveCaptcha(page);
  await press(page, 'Next');
  await press(page, 'Link Now');
  await expect(page.getByText('Bank account added successfully.')).toBeVisible();
  await expect(method(page, 'Bank Account ending in 6789')).toContainText('Confirm Payment Method');
  await expect(shown).toHaveCount(2);
  expect(await keptByBrowser(page)).not.toContain('seti_');
});

test("if the vendors' keys are set, the vendors' scripts make the card token and solve the captcha", async ({
  page,
  signIn,
}) => {
  const account = await signIn('realtor@example.com');
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const body = (await response.text()).replace(/\b(stripe_key|recaptcha_site_key):(``|"")/g, '$1:"key"');
    await route.fulfill({ response, body });
  });
  const serve = (address: RegExp, body: string) =>
    page.route(address, (route) => route.fulfill({ contentType: 'text/javascript', body }));
  await serve(
    /js\.stripe\.com/,
    `const card = { on() {}, update() {}, destroy() {}, mount: (host) => (host.textContent = 'Their field') };
     window.Stripe = () => ({
       elements: () => ({ create: () => card }),
       createToken: async () => ({ token: { id: '${cardToken('1111')}' } }),
     });`,
  );
  await serve(
    /recaptcha\/api/,
    `window.grecaptcha = {
       ready: (go) => go(),
       render: (host, { callback }) => Object.assign(host, { textContent: 'Their check', onclick: callback }),
     };`,
  );

  await page.goto('/more');
  await page.getByRole('button', { name: 'Payment Methods' }).click();
  await press(page, 'Add Payment Method');
  await expect(page.getByText('Their field')).toBeVisible();
  await page.getByText('Their check').click();
  await press(page, 'Save');
  await expect(page.getByText('Card saved and added as primary payment method.')).toBeVisible();
  expect(await account.get(METHODS)).toMatchObject([{ metadata: { last4: '1111' } }]);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('one bank account is linked at the second try and validated by its deposits', async ({
    page,
    signUp,
  }) => {
    const account = await signUp();
    await page.goto('/payment-methods');
    await expect(page.getByText('No payment methods on file.')).toBeVisible();
    await press(page, 'Add Payment Method');
    await page.getByRole('radio', { name: 'Bank Account' }).check();
    await solveCaptcha(page);
    await press(page, 'Next');
    await expect(page.getByText("Please enter the account holder's full name.")).toBeVisible();

    await page.getByLabel("Account Holder's Full Name").fill('Ada Moss');
    await press(page, 'Next');
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
    await expect(page.getByText('Please complete the Stripe onboarding process')).toBeVisible();
    await press(page, 'Next');
    await press(page, 'Verify by Microdeposits');

    await press(page, 'Validate Bank Account');
    await page.getByLabel('Enter the first amount').fill('32');
    await page.getByLabel('Enter the second amount').fill('0.45');
    await press(page, 'Confirm');
    await expect(page.getByText('Amounts must be in cents (e.g., $0.20)')).toBeVisible();
    // It is chosen already.
    await page.getByRole('radio', { name: 'Amount' }).click();
    await page.getByLabel('Enter the first amount').fill('0.32');
    await press(page, 'Confirm');
    await expect(method(page, 'Bank Account ending in 6789')).toContainText('Test Bank | CHECKING');
    expect(await account.get(METHODS)).toMatchObject([{ status: 'succeeded' }]);
  });
});

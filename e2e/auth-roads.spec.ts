/*
 * Drives a browser through the links and dialogs by which a visitor gets an account and a first
 * property, and then checks the result in the back end. The page and the checks meet in local
 * storage: account() takes the token that the page has stored and puts it into a Client, so the
 * API is asked about the person on the screen. fillForm enters a phone number and the beginning of
 * an address but settles on no suggestion, so a test can pick one, or leave the choice open until
 * the form asks. The group about guests starts from an account that its beforeEach opens by a
 * link.
 */
import type { Page } from '@playwright/test';
import { Client, signIn } from '../backend/tests/client.ts';
import { readSettings } from '../scripts/settings.ts';
import { enterAddress } from './support/booking.ts';
import { expect, phone, test } from './support/test.ts';

/**
 * The token is read once, at the call. The client therefore goes on speaking for that account even
 * if the page changes to another one later. The page must have loaded the application before, as a
 * blank page has no such storage. Without a stored token the client is made without one.
 */
const account = async (page: Page, backEnd: { address: string }) =>
  new Client(backEnd, (await page.evaluate(() => localStorage.getItem('vesk_token'))) ?? undefined);

/**
 * Leaves the address typed but not chosen, and sends nothing. The address is typed key by key
 * because a list of suggestions reacts to typing, while the phone number can be set in one go.
 */
async function fillForm(page: Page): Promise<void> {
  // An inexact label would also match longer ones that contain the word. The number has no country
  // code here; the first test finds it saved as +12125550123.
  await page.getByLabel('Phone', { exact: true }).fill('2125550123');
  // Below a dialog, the Overview has such a field too.
  await page.getByRole('combobox', { name: 'Address' }).last().pressSequentially('123 main st aus');
}

test('a link opens an account, whose first property is added only once even if a later step fails', async ({
  page,
  backEnd,
}) => {
  await page.goto('/create-account/company?utm_source=letter');
  // The redirect is awaited before the token is read below, since the account is opened on the
  // way.
  await expect(page).toHaveURL('/overview');
  // The logo covers it no longer.
  await page.getByRole('button', { name: 'Create Account' }).click({ trial: true });
  // Taken before the property is added and used again at the end, so the final checks prove that
  // the property went to the account the link had opened.
  const guest = await account(page, backEnd);
  expect((await guest.get('api/v1/customer/me')).customer_account.account_type).toBe('company');

  await page.goto('/add-first-property/rental');
  await fillForm(page);
  await page.getByRole('option', { name: '123 Main Street, Austin, TX, USA' }).click();
  const add = page.getByRole('button', { name: 'Add Property' });
  // Fails the request for the settings and lets the others through. The first press can thus add
  // the address and still end with an error, which is the state that a second press must cope
  // with.
  await page.route('**/api/v1/customer/settings', (route) => route.abort());
  await add.click();
  await expect(page.getByText('No connection.')).toBeVisible();
  await page.unroute('**/api/v1/customer/settings');
  // Nothing is entered again, so the form must have kept the phone number and the chosen address
  // through the failure.
  await add.click();
  await expect(page.getByRole('heading', { name: 'Create Account to Book' })).toBeVisible();
  // The button was pressed twice. A second press that started from the beginning would leave two
  // addresses here.
  expect(await guest.get('api/v1/customer/addresses')).toHaveLength(1);
  // The account began as a company. The last part of the second link, "rental", has replaced that
  // type together with the saving of the phone number.
  expect((await guest.get('api/v1/customer/settings')).profile).toMatchObject({
    phone: '+12125550123',
    account_type: 'rental',
  });
});

test("a pro's link asks visitors and guests for a first property for that pro, but not people who have one", async ({
  page,
}) => {
  // The first visit makes them a guest.
  for (let visit = 1; visit <= 2; visit++) {
    await page.goto('/create-account/85/marcus/webb');
    await expect(page).toHaveURL('/add-first-property/private');
  }
  // From here on the guest becomes a person with a property of their own, who must come to the
  // Overview instead of the form seen twice above.
  await page.getByRole('button', { name: 'Log In' }).click();
  await page.getByLabel('Email').fill('home@example.com');
  await page.getByLabel('Password', { exact: true }).fill('welcome home');
  await page.keyboard.press('Enter');
  // A pattern, unlike the whole addresses above, also accepts a query after the path.
  await expect(page).toHaveURL(/\/overview/);
});

test('"View App" leads to a form that adds a property and leaves the account type as it is', async ({
  page,
  signUp,
}) => {
  const realtor = await signUp({ account_type: 'realtor' });
  await page.goto('/rental-get-started');
  await page.getByRole('button', { name: 'View App' }).click();
  await fillForm(page);
  // No suggestion is taken. The next press of the button therefore gets a question with radio
  // buttons instead of saving.
  await page.keyboard.press('Escape');
  const add = page.getByRole('button', { name: 'Add Property' });
  await add.click();
  await page.getByRole('radio', { name: '123 Main Street, Austin, TX, USA' }).click();
  // The code is not typed by the test, so five digits show that the details of the chosen address
  // have arrived. The unit is filled in after that, and the second press saves both.
  await expect(page.getByLabel('Postal Code')).toHaveValue(/\d{5}/);
  await page.getByLabel('Unit / Apartment').fill('4B');
  await add.click();
  await expect(page).toHaveURL(/\/overview/);
  expect(await realtor.get('api/v1/customer/addresses')).toMatchObject([{ address2: '4B' }]);
  // The way in was a page for rentals, and that must not turn a realtor's account into a rental
  // one.
  expect((await realtor.get('api/v1/customer/me')).customer_account.account_type).toBe('realtor');
});

test.describe('a guest, whose password everybody knows,', () => {
  // Each test has a browser context of its own, and so a guest of its own. Waiting for the
  // Overview matters, because the tests go to another page at once and could otherwise break off
  // the opening of the account.
  test.beforeEach(async ({ page }) => {
    await page.goto('/create-account/consumer');
    await expect(page).toHaveURL('/overview');
  });

  test('chooses a new password together with a real e-mail address', async ({ page, backEnd }) => {
    // A locator is looked up anew at each use, so this one serves for all three ways to the
    // dialog: the contact page, the list of users and the "More" page.
    const saveAccount = page.getByRole('heading', { name: 'Save Your Account' });
    await page.goto('/contact-info');
    await expect(saveAccount).toBeVisible();
    // A count of zero means that the field is not in the document at all; a hidden check would
    // also pass for a field that is merely invisible.
    await expect(page.getByLabel('Email to send bills to')).toHaveCount(0);
    await page.keyboard.press('Escape');
    await expect(page).toHaveURL('/overview');

    await page.goto('/users');
    await page
      .getByRole('main')
      .getByRole('button', { name: /^Guest/ })
      .click();
    await page.getByRole('button', { name: 'Edit' }).click();
    await expect(saveAccount).toBeVisible();
    await expect(page.getByLabel('Their Phone')).toHaveCount(0);

    await page.goto('/more');
    await page.getByRole('button', { name: /^Contact Info/ }).click();
    await expect(saveAccount).toBeVisible();
    // The time keeps the address new when the tests run again on a back end that still has the
    // earlier account.
    const email = `saved${Date.now()}@example.com`;
    await page.getByLabel('First Name').fill('Ana');
    await page.getByLabel('Last Name').fill('Reis');
    await page.getByLabel('Email').fill(email);
    await page.getByLabel('Password', { exact: true }).fill('a long secret');
    await page.getByRole('button', { name: 'Save Account' }).click();
    await expect(page.getByLabel('Email to send bills to')).toHaveValue(email);
    // The guest password must not open the account under its new address. The refusal is what the
    // test wants, so the call is expected to reject.
    await expect(signIn(backEnd, email, readSettings().guest_password)).rejects.toThrow();
  });

  test('uses a gift code in their existing account after signing in to it', async ({ page, backEnd }) => {
    await page.goto('/use-gift-card');
    await page.getByLabel('Gift Card Code').fill('WELCOME25');
    await page.getByRole('button', { name: 'Apply Code' }).click();
    await page.getByRole('button', { name: 'Sign in instead' }).click();
    // The form that it replaces has an e-mail address and a password, too.
    await expect(page.getByLabel('First Name')).toBeHidden();
    await page.getByLabel('Email').fill('home@example.com');
    await page.getByLabel('Password', { exact: true }).fill('welcome home');
    await page.keyboard.press('Enter');
    await expect(page.getByText('Noah Lindqvist')).toBeVisible();
    // The code is not typed a second time: it has to survive the change from the guest to the
    // existing account.
    await page.getByRole('button', { name: 'Apply Code' }).click();
    await expect(page.getByRole('heading', { name: 'Gift Code Applied!' })).toBeVisible();
    // A separate sign-in with the person's own password reads the result, independent of the token
    // in the page.
    const home = await signIn(backEnd, 'home@example.com', 'welcome home');
    const [newest] = await home.get('api/v1/customer/billing/history');
    expect(newest.amount).toBe(2500);
  });

  test("signs up to book, also after a partner's link", async ({ page }) => {
    await page.goto('/add-first-property/uzohomes');
    await expect(page.getByRole('heading', { name: 'Uzo Homes offers a 15% discount' })).toBeVisible();
    await page.goto('/book');
    await expect(page.getByRole('heading', { name: 'Create Account to Book' })).toBeVisible();
  });
});

test("a partner's link that leads to no offer says so, and asks nothing more", async ({ page }) => {
  await page.goto('/add-first-property/nobody');
  await expect(page.getByText('Could not load partner data. Please try again.')).toBeVisible();
  // No dialog comes in between.
  await enterAddress(page);
  await expect(page).toHaveURL('/overview');
});

test('a guest who goes back from the first page is asked anew and keeps the account', async ({
  page,
  backEnd,
}) => {
  // A new tab begins at about:blank, so this is the first entry of the application. The test
  // depends on that when it goes back for the last time.
  await page.goto('/overview');
  await page.getByRole('dialog').getByRole('button', { name: 'For Your Home' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await page.goBack();
  await page.getByRole('dialog').getByRole('button', { name: 'For the Office' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  const { customer_account } = await (await account(page, backEnd)).get('api/v1/customer/me');
  // The second answer counts: "For Your Home" was given first and "For the Office" after going
  // back.
  expect(customer_account.account_type).toBe('company');
  await expect(page).toHaveURL('/overview');
  // Once is enough.
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});

test('a visitor who goes back from a sign-up that was begun is asked before it is lost', async ({ page }) => {
  const dialog = page.getByRole('dialog');
  await page.goto('/overview');
  await dialog.getByRole('button', { name: 'Sign In' }).click();
  await dialog.getByRole('button', { name: 'Sign Up' }).click();
  await page.getByLabel('First Name').fill('Ana');
  // The first step back leaves the form for the question it started from. The second would leave
  // the application, and there the typed name has to be given up explicitly.
  await page.goBack();
  await expect(dialog.getByRole('button', { name: 'For Your Home' })).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(page).toHaveURL('about:blank');
});

test('a gift code in a link is shown at once, and on later visits by a banner until it is dismissed', async ({
  page,
  signIn,
}) => {
  await signIn();
  const banner = page.locator('app-gift-code-banner');
  // Both kinds of link end in the same state, with the code in capitals. The second code also
  // takes the place of the first, which the banner still held from the round before.
  for (const [path, code] of [
    ['/r/spring25', 'SPRING25'],
    ['/ovlu', 'OVLU'],
  ] as const) {
    await page.goto(path);
    await expect(page.getByText(`"${code}" code applied! It will be used at checkout.`)).toBeVisible();
    await expect(page).toHaveURL('/overview');
    await expect(banner).toHaveText('');
    await page.reload();
    await expect(banner).toContainText(`Gift code "${code}"`);
  }
  await page.getByRole('button', { name: 'Remove gift code' }).click();
  await page.reload();
  // The link shows that the page has been drawn. Without this wait, the check for a missing button
  // would pass on a page that is still empty.
  await expect(page.getByRole('link', { name: 'More' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Remove gift code' })).toBeHidden();
});

test.describe('on a phone', () => {
  test.use(phone);

  test("a partner's link leads to the offer, an account and its first property", async ({
    page,
    backEnd,
  }) => {
    await page.goto('/add-first-property/uzohomes');
    await expect(page.getByRole('heading', { name: 'Uzo Homes offers a 15% discount' })).toBeVisible();
    await expect(page.getByRole('dialog').getByRole('button', { name: 'Close' })).toHaveCount(0);
    await fillForm(page);
    // Pressed without a choice, the button asks which address is meant. The answer is enough.
    const add = page.getByRole('dialog').getByRole('button', { name: 'Add Property' });
    await add.click();
    // Set after the first press and before the answer, because the answer itself sends the
    // address. It fails once, so the next press of the button gets through.
    await page.route('**/api/v1/customer/addresses', (route) => route.abort(), { times: 1 });
    await page.getByRole('radio', { name: '123 Main Street, Austin, TX, USA' }).click();
    await expect(page.getByText('No connection.')).toBeVisible();
    // The account exists although its address could not be saved. Its token is kept to show below
    // that the repeated attempt opens no second account.
    const visitor = await account(page, backEnd);
    await add.click();
    await expect(page.getByRole('heading', { name: 'Select Service' })).toBeVisible();
    await expect(page.getByText('Uzo Homes offers a 15% discount on all cleanings.')).toBeVisible();
    expect(await visitor.get('api/v1/customer/addresses')).toHaveLength(1);
    expect((await account(page, backEnd)).token).toBe(visitor.token);
    expect((await visitor.get('api/v1/customer/settings')).profile).toMatchObject({
      first_name: 'Client',
      last_name: '1',
      phone: null,
    });

    // They say who they are when they pay.
    await page.goto('/book');
    await expect(page).toHaveTitle('Book');
  });
});

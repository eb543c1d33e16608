/*
 * Takes visitors through the welcome, signing up, signing in, Google, mailed links and being
 * signed out, and checks what is left in the browser and in the back end. The helpers fill in the
 * forms; signIn also sends its form, while fillSignUp and fillGoogle leave the last press to the
 * test, which may want to go back or listen for a request first. accountOf turns the token stored
 * by the page into a Client, so that the API is asked about the same account. Several tests make a
 * request fail or hang before they press a button, and then repeat the press to see that nothing
 * was lost or done twice.
 */
import type { Page } from '@playwright/test';
import { Client, signInAs, signUp } from '../backend/tests/client.ts';
import { clientsOf, readSettings } from '../scripts/settings.ts';
import { watchOutsideServices } from './support/outside-services.ts';
import { expect, phone, test } from './support/test.ts';

/**
 * A text must be the whole name, so 'Sign In' does not find 'Sign in instead'; a pattern decides
 * for itself. When several buttons share a name, the last one in the document is pressed, where
 * Playwright would otherwise refuse to choose.
 */
const press = (page: Page, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .last()
    .click();
const welcome = (page: Page) => page.getByRole('heading', { name: 'Easily keep properties clean' });

let people = 0;
/**
 * The counter tells the addresses of one process apart, even within the same millisecond, and the
 * time tells one run from the next. The first call gives visitor1 and the second visitor2, each
 * followed by its time.
 */
const newEmail = () => `visitor${++people}.${Date.now()}@example.com`;

/**
 * Does not send the form. The caller can therefore test what happens to the input before an
 * account exists.
 */
async function fillSignUp(page: Page, email: string, password = 'a long secret'): Promise<void> {
  await page.getByLabel('First Name').fill('Ana');
  await page.getByLabel('Last Name').fill('Reis');
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Password', { exact: true }).fill(password);
}

/**
 * Sends the form but does not wait for the outcome, so that refused and unanswered attempts can
 * use it as well.
 */
async function signIn(page: Page, email: string, password: string): Promise<void> {
  // The form for signing up has the same fields, and stays for a moment.
  await expect(page.getByRole('group', { name: 'Sign In' })).toBeVisible();
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await press(page, 'Sign In');
}

/**
 * Opens the dialog and enters a person whose address is new at each call. "Continue" is left to
 * the caller, who may have to listen for the request before it is sent.
 */
async function fillGoogle(page: Page): Promise<void> {
  await press(page, 'Google');
  const identity = page.getByRole('dialog', { name: 'Who are you?' });
  await identity.getByLabel('First Name').fill('Ana');
  await identity.getByLabel('Email').fill(newEmail());
}

/** The signed-in account past the screen. */
async function accountOf(page: Page, backEnd: { address: string }): Promise<Client> {
  // The token is copied at this moment. A client made for a guest keeps the guest's token,
  // whatever the page stores afterwards.
  return new Client(backEnd, (await page.evaluate(() => localStorage.getItem('vesk_token'))) ?? undefined);
}

for (const [width, options] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(`on a ${width} window`, () => {
    test.use(options);

    test('a visitor looks around as a guest and keeps everything as Ana', async ({ page, backEnd }) => {
      await page.goto('/overview');
      await press(page, 'For Property Managers / Hosts');
      await expect(welcome(page)).toBeHidden();
      // Made while the visitor is still a guest and used again after the sign-up. That works as
      // long as signing up turns the guest's account into Ana's; if it opened another one, the
      // name and the e-mail address below would be missing here.
      const account = await accountOf(page, backEnd);
      // Something to recognise the account by. It is written as "note" and read back below as
      // "external.note".
      await account.post('api/v1/customer/metadata', { key: 'note', value: 'from the guest' });

      await page.goto('/book');
      const title = page.getByRole('heading', { name: 'Create Account to Book' });
      await expect(title).toBeVisible();
      const email = newEmail();
      await fillSignUp(page, email);
      await press(page, 'Create Account');
      await expect(title).toBeHidden();
      await expect(page).toHaveURL('/book');

      // Loads the application anew: with an account, it must not ask who is there again.
      await page.goto('/overview');
      await expect(page.getByRole('dialog')).toBeHidden();
      const { customer_account } = await account.get('api/v1/customer/me');
      // The type comes from the answer to the welcome, given before the sign-up, which did not ask
      // for it.
      expect(customer_account).toMatchObject({ name: 'Ana Reis', email, account_type: 'rental' });
      expect(await account.get('api/v1/customer/metadata?keys[]=external.note')).toHaveLength(1);
    });
  });
}

// Each row has the label of the radio button, the type that the back end stores for it and the
// page to start from. The label and the type can differ: "Consumer" is stored as "regular". A row
// without a third entry starts at /login.
for (const [choice, type, link = '/login'] of [
  ['Consumer', 'regular'],
  // A new account does not have somebody else's job.
  ['Rental', 'rental', '/booking/1'],
  ['Company', 'company'],
] as const) {
  test(`a ${type} account is opened by signing up`, async ({ page, backEnd }) => {
    await page.goto(link);
    await press(page, 'Sign Up');
    await fillSignUp(page, newEmail());
    await press(page, 'Create Account');
    await expect(page.getByRole('radio', { name: choice })).toBeVisible();
    // The question about the type is a step of its own in the history. Going back leads to the
    // form with its input, and the next press leads to the question again.
    await page.goBack();
    await expect(page.getByLabel('First Name')).toHaveValue('Ana');
    await press(page, 'Create Account');
    await page.getByRole('radio', { name: choice }).check();
    await press(page, 'Create Account');
    await expect(page.getByText('Account created successfully!')).toBeVisible();
    await expect(page.getByRole('dialog')).toBeHidden();
    const account = await accountOf(page, backEnd);
    const { customer_account } = await account.get('api/v1/customer/me');
    expect(customer_account.account_type).toBe(type);
    // The goals may be saved a little after the account, so they are asked for until there are
    // some.
    await expect.poll(() => account.get('api/v1/customer/user-goals')).not.toHaveLength(0);
    await expect(page).toHaveURL('/overview');
  });
}

test('a host who comes by Google says what the account is for, too', async ({ page, backEnd }) => {
  await page.goto('/login');
  await fillGoogle(page);
  await press(page, 'Continue');
  // Signing up through Google does not tell what the account is for, so the same question follows
  // as after the form.
  await page.getByRole('radio', { name: 'Rental' }).check();
  await press(page, 'Create Account');
  await expect(page.getByRole('dialog')).toBeHidden();
  const { customer_account } = await (await accountOf(page, backEnd)).get('api/v1/customer/me');
  expect(customer_account.account_type).toBe('rental');
});

test('a refused or unanswered form stays, says why, and works the next time', async ({ page }) => {
  // The clock has to be in place before the page loads, so that the timers of the application are
  // already the ones that can be moved forward below.
  await page.clock.install();
  await page.goto('/login');
  const email = page.getByLabel('Email');
  const alert = page.getByRole('dialog').getByRole('alert');

  await signIn(page, 'rental@example.com', 'guessed');
  await expect(alert).toHaveText('Invalid email or password. Please try again.');
  await expect(email).toHaveValue('rental@example.com');

  // A handler that neither answers nor aborts leaves the request hanging, which is how a timeout
  // is brought about.
  await page.route('**/api/v1/token', () => undefined);
  await signIn(page, 'rental@example.com', 'welcome home');
  // Jumps over the 20 seconds instead of waiting for them, so the limit of the application runs
  // out at once.
  await page.clock.fastForward(20_000);
  await expect(alert).toContainText('There was a timeout error.');
  await page.unroute('**/api/v1/token');

  await press(page, 'Sign Up');
  // Its own password does not make it a new account.
  await fillSignUp(page, 'rental@example.com', 'welcome home');
  await press(page, 'Create Account');
  await page.getByRole('radio', { name: 'Rental' }).check();
  await press(page, 'Create Account');
  await expect(alert).toHaveText('Email has already been taken');
  await expect(email).toHaveValue('rental@example.com');

  // Each tab has kept what was typed into it.
  await press(page, 'Sign In');
  await press(page, 'Sign Up');
  await expect(page.getByLabel('First Name')).toHaveValue('Ana');
  await press(page, 'Sign In');
  await expect(page.getByLabel('First Name')).toBeHidden();
  // The press before this one changed the tab, and this one sends the form. Nothing is typed in
  // between: the right password from the attempt that timed out must still be there.
  await press(page, 'Sign In');
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a guest who signs in to an account of their own starts with that account only', async ({
  page,
  backEnd,
}) => {
  await page.goto('/overview');
  await press(page, 'For the Office');
  await expect(welcome(page)).toBeHidden();
  await page.goto('/book');
  await press(page, 'Sign in instead');
  await signIn(page, 'home@example.com', 'welcome home');
  await expect(page).toHaveURL('/book');
  await expect(page.getByRole('dialog')).toBeHidden();
  // The copy into a plain object is what can be handed from the page to the test. It holds the
  // values of the new account, not those of the office guest.
  expect(await page.evaluate(() => ({ ...localStorage }))).toMatchObject({
    customer_email: 'home@example.com',
    accountType: 'regular',
  });
  // A key from the time as a guest has to be gone; merely writing the new keys over the old ones
  // would leave it behind.
  expect(await page.evaluate(() => localStorage.getItem('guest_view_type'))).toBeNull();
  const { current_user } = await (await accountOf(page, backEnd)).get('api/v1/customer/me');
  expect(current_user.name).toBe('Noah Lindqvist');
});

test("after another person has signed in, going back shows a form without the earlier person's input", async ({
  page,
}) => {
  await page.goto('/login');
  await signIn(page, 'rental@example.com', 'welcome home');
  await expect(page.getByRole('dialog')).toBeHidden();
  await page.goto('/contact-concierge');
  const message = page.getByLabel('Message');
  await message.fill('The key box opens with 4711.');
  // Leaving the field and loading the page again shows that the draft really is kept in the
  // browser. Otherwise the empty field at the end would prove nothing.
  await message.blur();
  await page.reload();
  await expect(message).toHaveValue('The key box opens with 4711.');

  await press(page, /Maya Torres/);
  await press(page, 'Logout');
  // Logging out would lose the draft, so it is confirmed first.
  await press(page, 'Discard');
  await page.waitForURL('**/overview');
  await page.goto('/login');
  // Of the same account.
  await signIn(page, 'rental.manager@example.com', 'welcome home');
  await expect(page.getByRole('dialog')).toBeHidden();
  // Past the question who is there, which has an entry of its own, and the Overview page. Not at once: the step leaves
  // the document, and the call would have no answer.
  await page.evaluate(() => void setTimeout(() => history.go(-3)));
  await page.waitForURL('**/contact-concierge');
  // Both people belong to one account. A draft that was kept by account alone, and not by person,
  // would show up here.
  await expect(message).toHaveValue('');
});

test('the welcome stays until it is answered, and a lost answer makes no second guest', async ({
  page,
  backEnd,
}) => {
  // A set, so that two requests with the same address count as one. A second guest would have an
  // address of its own and make a second entry.
  const emails = new Set<string>();
  let isFirst = true;
  await page.route('**/api/v1/customers', async (route) => {
    emails.add(route.request().postDataJSON().customer.email);
    // The request does reach the back end, and the answer is held back from the page afterwards.
    // So after the first attempt the guest exists, while the page has learnt of no account.
    const response = await route.fetch();
    await (isFirst ? route.abort() : route.fulfill({ response }));
    isFirst = false;
  });
  // Nobody books without an account, so that this link begins with the welcome too.
  await page.goto('/book');
  await expect(welcome(page)).toBeVisible();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Close' })).toHaveCount(0);
  // Neither the key nor a click beside the dialog may close it. The button pressed next is inside
  // the dialog and could not be found if one of them did.
  await page.keyboard.press('Escape');
  await page.mouse.click(5, 5);
  await press(page, 'For Your Home');
  await expect(page.getByText('No connection.')).toBeVisible();
  await press(page, 'For the Office');
  await expect(welcome(page)).toBeHidden();
  const { customer_account } = await (await accountOf(page, backEnd)).get('api/v1/customer/me');
  // Two attempts were made with one address, and it is the address of the account that the page
  // now uses.
  expect([...emails]).toEqual([customer_account.email]);
  // The repeated attempt carries the second answer, "For the Office", although the guest was
  // created with the first.
  expect(customer_account.account_type).toBe('company');
});

for (const [account, next] of [
  ['the account', '/book'],
  ['a new account', '/add-first-property/normal'],
] as const) {
  // In the second case the token request goes out with a content type as its sole header of those
  // the page had set. The back end cannot tell from the headers who the guest is, and the person
  // goes on to add a first property to the new account instead of staying at /book.
  test(`a guest who signs up to book by Google, with ${account}, goes on to ${next}`, async ({ page }) => {
    // Runs before the scripts of each document, so the list exists when the application starts. It
    // is also empty again after each full load.
    await page.addInitScript(() => Object.assign(window, { upfluence: [] }));
    await page.goto('/create-account/consumer');
    await expect(page).toHaveURL('/overview');
    await page.goto('/book');
    // A back end that opens another account for them, so that the application starts anew.
    if (account === 'a new account')
      await page.route('**/api/v1/token', (route) =>
        route.continue({ headers: { 'content-type': 'application/json' } }),
      );
    await fillGoogle(page);
    // Waiting begins before the press and is awaited after it. Started later, it could miss the
    // request.
    const request = page.waitForRequest('**/api/v1/token');
    await press(page, 'Continue');
    // The names of the fields are joined with commas and searched at once, so one match anywhere
    // among them fails the test.
    expect(Object.keys((await request).postDataJSON()).join()).not.toMatch(/utm_|homekeeper_id|date_added/);
    await expect(page).toHaveURL(next);
    // Given as text, because the variable exists in the page and not in the test. The entry may
    // come after the change of address, so it is polled.
    await expect.poll(() => page.evaluate('JSON.stringify(upfluence)')).toContain('social account signup');
  });
}

test('a forgotten password is replaced through the mail', async ({ page, backEnd }) => {
  // An account of its own, since its password is changed and other tests must still be able to
  // sign in to theirs.
  const { email } = await signUp(backEnd);
  await page.goto('/login');
  await page.getByLabel('Email').fill(email);
  await press(page, 'Forgot password?');
  await press(page, 'Send Reset Instructions');
  await expect(page.getByText('Password reset instructions have been sent')).toBeVisible();

  const [mail] = await new Client(backEnd).get(`local/mails?to=${email}`);
  // Just the path is taken from the mail, so that it is opened on the server under test.
  const link = /\/password-recovery\/\w+/.exec(mail.text)![0];
  // With one argument both fields get the same password; the second argument is there to make them
  // differ.
  const choose = async (password: string, again = password) => {
    await page.getByLabel('Password', { exact: true }).fill(password);
    await page.getByLabel('Confirm password').fill(again);
    await press(page, 'Save Password');
  };
  await page.goto(link);
  await choose('');
  await expect(page.getByText('Invalid Password.')).toBeVisible();
  await choose('found again', 'found agian');
  await expect(page.getByText('The passwords you entered do not match.')).toBeVisible();
  // The password is changed, but the way in fails: the next press goes on from there.
  await page.route('**/api/v1/customer/me?*', (route) => route.abort(), { times: 2 });
  await choose('found again');
  await expect(page.getByRole('alert')).toContainText('No connection.');
  await press(page, 'Save Password');
  await expect(page).toHaveURL('/overview');
  await expect(page.getByRole('dialog')).toBeHidden();

  // The link was used up when the password changed, although the first sign-in after that had
  // failed.
  await page.goto(link);
  await choose('once more please');
  await expect(page.getByText('This link is expired, please try again')).toBeVisible();
  await press(page, 'Send a new link');
  await expect(page.getByRole('heading', { name: 'Reset Password' })).toBeVisible();
});

test('an expired link leads to the welcome, an invalid token signs out once', async ({ page }) => {
  await page.goto('/login/used');
  await expect(welcome(page)).toBeVisible();
  // The message stands above the dialog.
  const message = page.getByRole('alert').filter({ hasText: 'This login link is expired or invalid.' });
  await message.getByRole('button', { name: 'Close' }).click();

  // Lists the pages that are loaded from now on. The handler is set before the visit, so that the
  // visit itself is in the list.
  const documents: string[] = [];
  page.on('request', (request) => {
    if (request.isNavigationRequest()) documents.push(new URL(request.url()).pathname);
  });
  await page.evaluate(() => {
    Object.assign(localStorage, {
      vesk_token: 'expired',
      vesk_token_type: 'Bearer',
      customer_email: 'somebody@example.com',
      vesk_theme_mode: 'light',
      vesk_theme_user_set: 'true',
    });
  });
  await page.goto('/schedule');
  await expect(welcome(page)).toBeVisible();
  // Gives a further redirect the time to happen before the list is compared.
  await page.waitForLoadState('networkidle');
  // One visit and one way out. Signing out repeatedly would add more entries.
  expect(documents).toEqual(['/schedule', '/overview']);
  const kept = await page.evaluate(() => Object.keys(localStorage));
  expect(kept).toEqual(expect.arrayContaining(['vesk_theme_mode', 'vesk_theme_user_set']));
  // The search goes by parts of the names, so a key with personal data is found even if it is not
  // one of those written above.
  expect(kept.filter((key) => /token|customer|email|name/i.test(key))).toEqual([]);
});

test('a sign-in by link sends no secret to outside services', async ({ page, backEnd }) => {
  const { email } = await signUp(backEnd);
  const visitor = new Client(backEnd);
  const { client_credentials, password } = clientsOf(readSettings());
  await visitor.post('api/v1/customers/recover-password', { email });
  const [mail] = await visitor.get(`local/mails?to=${email}`);
  const token = /\/login\/(\w+)/.exec(mail.text)![1]!;

  // Has to start before the first visit, because services can be sent something while the page
  // loads.
  const sent = await watchOutsideServices(page);
  await page.clock.install();
  // Slow enough to be reported.
  await page.route('**/api/v1/token', async (route) => {
    await page.clock.fastForward(6000);
    await route.continue();
  });
  // The address of the first page is sent along with the sign-in. It must hold the placeholder
  // ":token" where the link had the real one.
  const request = page.waitForRequest('**/api/v1/token');
  await page.goto(`/login/${token}`);
  expect((await request).postDataJSON().track_data.first_url_viewed).toContain('login/:token');
  await expect(page).toHaveURL('/overview');
  // Lets timers that send reports with a delay run out, so that their texts are there to be
  // searched.
  await page.clock.runFor(10_000);

  const accessToken = await page.evaluate(() => localStorage.getItem('vesk_token')!);
  const secrets = [token, accessToken, password.client_secret, client_credentials.client_secret];
  for (const [service, texts] of Object.entries(sent)) {
    // First makes sure that the service has received the address at all. If it had been sent
    // nothing, the search for secrets would pass without meaning.
    await expect.poll(() => texts.join(), service).toContain('/login/:token');
    for (const secret of secrets) expect(texts.join('\n'), service).not.toContain(secret);
  }
});

test('a person who is signed out during a save signs in again, and their input is saved', async ({
  page,
  backEnd,
  signIn: enter,
}) => {
  // The fixture has another name here because this file has a function signIn of its own.
  await enter();
  await page.goto('/contact-info');
  const company = page.getByLabel('Company Name');
  await company.fill('Harbour Stays');
  // A second session of the same person. Changing the password there ends the session in the page,
  // which notices it at the next save.
  const elsewhere = await signInAs(backEnd, 'rental@example.com');
  const password = 'another long secret';
  const change = { password, confirm_password: password, current_password: 'welcome home' };
  await elsewhere.post('api/v1/customers/change-password', change);

  await press(page, 'Save Changes');
  await expect(page.getByText('You have been signed out. Please sign in again.')).toBeVisible();
  await expect(company).toBeHidden();
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByLabel('Email')).toBeVisible();
  // Closing this dialog would give up the unsaved company name, so Escape brings a question first,
  // and "Keep Editing" returns to the form for signing in.
  await page.keyboard.press('Escape');
  await press(page, 'Keep Editing');
  await dialog.getByLabel('Email').fill('rental@example.com');
  await dialog.getByLabel('Password', { exact: true }).fill(password);
  await press(page, 'Sign In');
  await expect(company).toHaveValue('Harbour Stays');
  await expect(page.getByText('Something went wrong')).toBeHidden();
  // Signing in restores the input but does not save it, so the button has to be pressed once more.
  await press(page, 'Save Changes');
  await expect(page.getByText('Contact Info Saved')).toBeVisible();
});

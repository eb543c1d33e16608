import { pressUntil } from './support/press-until.ts';
import { expect, phone, test } from './support/test.ts';

test('a language shows at once, but only stays if it is saved', async ({ page, signUp }) => {
  await signUp();
  await page.goto('/more');
  const field = page.getByRole('combobox', { name: 'Language' });
  const choose = async (name: string) => {
    await pressUntil(field, page.getByRole('button', { name: /^Display Language/ }));
    await field.click();
    await page.getByRole('option', { name }).click();
  };
  await choose('French');
  await expect(page.getByRole('heading', { name: 'Modifier la langue' })).toBeVisible();
  await page.getByRole('button', { name: 'Fermer' }).click();
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();

  await choose('German');
  await page.getByRole('button', { name: 'Sprache speichern' }).click();
  await expect(page.getByText('Sprache geändert!')).toBeVisible();
  await page.reload();
  await expect(page.getByRole('button', { name: /^Anzeigesprache Deutsch/ })).toBeVisible();
});

test('contact info is saved and shown', async ({ page, signUp }) => {
  await signUp({ account_type: 'rental' });
  await page.goto('/more');
  await page.getByRole('button', { name: /^Contact Info/ }).click();
  await page.getByLabel('Company Name').fill('Harbour Stays');
  await page.getByLabel('First Name').fill(' ');
  await page.getByRole('textbox', { name: 'Phone' }).fill('6195550142');
  await page.getByRole('button', { name: 'Save Changes' }).click();
  await expect(page.getByText('Please enter your first name.')).toBeVisible();
  await page.getByLabel('First Name').fill('Grace');
  await page.getByRole('button', { name: 'Save Changes' }).click();
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  await page.reload();
  await expect(
    page.getByRole('button', { name: /Harbour Stays.*Grace Moss.*\(619\) 555-0142/ }),
  ).toBeVisible();
});

test('the language and look that were chosen on another device apply at the next start', async ({
  page,
  signUp,
}) => {
  const elsewhere = await signUp();
  await page.goto('/more');
  await expect(page.getByText('Ada Moss').first()).toBeVisible();
  const mode = (await page.locator('body.dark-mode').count()) ? 'light' : 'dark';
  await elsewhere.post('api/v1/customer/metadata', { key: 'language', value: 'de' });
  await elsewhere.post('api/v1/customer/metadata', { key: 'theme_mode', value: mode });
  await page.reload();
  await expect(page.getByRole('button', { name: /^Anzeigesprache Deutsch/ })).toBeVisible();
  await expect(page.locator('body')).toContainClass(`${mode}-mode`);
});

test("a group manager's contact info is sent only if it has changed, and only what has changed", async ({
  page,
  signIn,
}) => {
  await signIn('rental.manager@example.com');
  const sent: unknown[] = [];
  page.on('request', (request) => request.method() === 'PUT' && sent.push(request.postDataJSON()));
  const save = async (lastName?: string) => {
    await page.goto('/more');
    await page.getByRole('button', { name: /^Contact Info/ }).click();
    if (lastName) await page.getByLabel('Last Name').fill(lastName);
    await page.getByRole('button', { name: 'Save Changes' }).click();
    await expect(page.getByText('Contact Info Saved')).toBeVisible();
  };
  await save();
  await save(' Reis ');
  expect(sent).toEqual([{ profile: { last_name: 'Reis' } }]);
});

test('an admin who saves a phone number does not get the bills of the account', async ({ page, signIn }) => {
  const admin = await signIn('rental.admin@example.com');
  await page.goto('/contact-info');
  await page.getByRole('textbox', { name: 'Phone' }).fill('6195550143');
  await page.getByRole('button', { name: 'Save Changes' }).click();
  await expect(page.getByText('Contact Info Saved')).toBeVisible();
  const { profile, invoices } = await admin.get('api/v1/customer/settings');
  expect([profile.phone, invoices.alt_email]).toEqual(['+16195550143', null]);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the More page is the way to sign out', async ({ page, signUp }) => {
    await signUp();
    await page.goto('/more');
    await page.getByRole('button', { name: 'Logout' }).click();
    await page.waitForURL('**/overview');
    expect(await page.evaluate(() => localStorage.getItem('vesk_token'))).toBeNull();
  });

  test('a guest is asked before they sign out, because they could not come back', async ({
    page,
    signUp,
  }) => {
    const client = await signUp();
    const home = { address1: '1 Elm Street', city: 'Austin', zip: '78701', add_state: 'TX' };
    await client.post('api/v1/customer/addresses', { ...home, country_code: 'US' });
    await page.addInitScript(() => localStorage.setItem('isGuestAccount', 'true'));
    await page.goto('/more');
    await page.getByRole('button', { name: 'Logout' }).click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Go Back' }).click();
    await page.getByRole('button', { name: 'Sign In' }).click();
    await expect(page.getByRole('dialog').getByRole('button', { name: 'Create Account' })).toBeVisible();
  });

  test('signing out also works without the back end', async ({ page, signUp }) => {
    await signUp();
    await page.route('**/api/**', (route) => route.abort());
    await page.goto('/more');
    await expect(page.getByText('No connection.')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Logout' })).toBeVisible();
    await page.unroute('**/api/**');
    await page.getByRole('button', { name: 'Try Again' }).click();
    await expect(page.getByText('Ada Moss')).toBeVisible();
    await expect(page.getByText('No connection.')).toBeHidden();
  });
});

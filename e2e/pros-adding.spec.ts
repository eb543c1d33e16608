import type { Page } from '@playwright/test';
import { requestJob } from '../backend/jobs/new-jobs.ts';
import type { RunningServer } from '../backend/server.ts';
import { addProperties } from './support/new-account.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const PROS = `${API}/homekeepers?includes=address_homekeeper_priorities`;
const POOL = 12;
const CLEANING = 1;

async function addHomeAndCabin(account: Account): Promise<{ home: number; cabin: number }> {
  const [home, cabin] = await addProperties(account, 'Home', 'Cabin');
  return { home: home!, cabin: cabin! };
}

const addPro = (account: Account, name: string, address_id: number, category = POOL) =>
  account.post(`${API}/homekeepers`, {
    name,
    email: `${name.replace(' ', '.').toLowerCase()}@example.com`,
    phone: '+15125550123',
    add_to_address_homekeeper_list: { address_id, service_type_ids: [category] },
  });

function requestPoolCleaning(backEnd: RunningServer, account: Account, address_id: number): number {
  const order = { address_id, service_type_key: 'pool_cleaning.one_hour' };
  const window = {
    start_date_no_earlier_than: '2040-05-07',
    start_time_no_earlier_than: '09:00',
    end_date_no_later_than: '2040-05-07',
    end_time_no_later_than: '17:00',
  };
  return requestJob(backEnd, account.accountId, order, window).booking.id;
}

async function prosOnJob(account: Account, bookingId: number): Promise<string[]> {
  const { current_job } = await account.get(`${API}/bookings/${bookingId}?includes=current_job`);
  const { homekeepers } = await account.get(`api/v1/me/jobs/cards/${current_job.id}`);
  return homekeepers.map(({ name }: { name: string }) => name);
}

async function openAddPro(page: Page, values: object) {
  await page.addInitScript((state) => history.state ?? history.replaceState(state, ''), values);
  await page.goto('/add-pro');
}

async function enterPro(page: Page) {
  await page.getByLabel('Their Name').fill('Dana Reyes');
  await page.getByLabel('Their Email').fill('dana@example.com');
}

async function choose(page: Page, field: string, ...options: string[]) {
  await page.getByRole('combobox', { name: field }).click();
  for (const name of options) await page.getByRole('option', { name }).click();
  await page.keyboard.press('Escape');
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a pro is added for all properties once, although the first answer is lost', async ({
  page,
  signUp,
}) => {
  const account = await signUp();
  const { home, cabin } = await addHomeAndCabin(account);
  await openAddPro(page, { noAddressSelected: true });
  await page.getByRole('radio', { name: 'Select Properties' }).check();
  await button(page, 'Add Pro').click();
  for (const complaint of ['at least one property.', 'a name.', 'a valid email.', 'at least one service.']) {
    await expect(page.getByText(complaint)).toBeVisible();
  }

  await page.getByRole('radio', { name: 'All Properties' }).check();
  await enterPro(page);
  await choose(page, 'Services Offered', 'Pool Cleaning');
  await page.route(`**/${API}/homekeepers`, (route) => route.fetch().then(() => route.abort()), { times: 1 });
  await button(page, 'Add Pro').click();
  await expect(page.getByText('No connection.')).toBeVisible();

  await page.getByLabel('Their Phone').fill('5125550123');
  await button(page, 'Add Pro').click();
  await expect(page.getByText('Would you like to send a job request to Dana?')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Pro Added' })).toBeVisible();
  expect(await account.get(PROS)).toMatchObject([
    {
      name: 'Dana Reyes',
      phone: '+15125550123',
      address_homekeeper_priorities: [home, cabin].map((address_id) => ({
        address_id,
        service_type_id: POOL,
      })),
    },
  ]);
});

test('"Add & Assign Pro" goes on after a failed assignment', async ({ page, signUp, backEnd }) => {
  const account = await signUp();
  const { cabin } = await addHomeAndCabin(account);
  const bookingId = requestPoolCleaning(backEnd, account, cabin);
  await openAddPro(page, { cameFromAssignPro: true, bookingId });
  await expect(page.getByText('For Cabin')).toBeVisible();
  await enterPro(page);
  await page.route('**/replace-team', (route) => route.abort(), { times: 1 });
  await button(page, 'Add & Assign Pro').click();
  await expect(page.getByText('No connection.')).toBeVisible();

  await button(page, 'Add & Assign Pro').click();
  await expect(page.getByText('Successfully assigned Dana Reyes!')).toBeVisible();
  await expect(page).toHaveURL(new RegExp(`/job/${cabin}/`));
  expect(await account.get(PROS)).toMatchObject([
    { phone: null, address_homekeeper_priorities: [{ address_id: cabin, service_type_id: POOL }] },
  ]);
  expect(await prosOnJob(account, bookingId)).toEqual(['Dana Reyes']);
});

test('a pro of another property gets the job, also at the second try', async ({ page, signUp, backEnd }) => {
  const account = await signUp();
  const { home, cabin } = await addHomeAndCabin(account);
  await addPro(account, 'Ann Lee', home);
  const bookingId = requestPoolCleaning(backEnd, account, cabin);
  await openAddPro(page, { cameFromAssignPro: true, bookingId });
  await choose(page, 'Select the Pro(s) to add', 'Ann Lee');
  await page.route('**/replace-team', (route) => route.abort(), { times: 1 });
  await button(page, 'Add & Assign Pro').click();
  await expect(page.getByText('No connection.')).toBeVisible();

  await button(page, 'Add & Assign Pro').click();
  await expect(page.getByText('Successfully assigned Ann Lee!')).toBeVisible();
  expect(await prosOnJob(account, bookingId)).toEqual(['Ann Lee']);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('pros of another property and of another list join a list', async ({ page, signUp }) => {
    const account = await signUp();
    const { home, cabin } = await addHomeAndCabin(account);
    await addPro(account, 'Ann Lee', home);
    // Already at the cabin, for other work.
    await addPro(account, 'Bo Park', cabin, CLEANING);
    await openAddPro(page, { addressId: cabin, categoryId: POOL });
    await button(page, 'Add Pro').click();
    await expect(page.getByText('Please select at least one pro to add.')).toBeVisible();

    await choose(page, 'Select the Pro(s) to add', 'Ann Lee', 'Bo Park');
    await button(page, 'Add Pros').click();
    await expect(page.getByRole('heading', { name: 'Pros Added' })).toBeVisible();
    const { favorited } = await account.get(
      `${API}/addresses/${cabin}/homekeeper-list?service_type_id=${POOL}`,
    );
    expect(favorited).toMatchObject([{ object: { name: 'Ann Lee' } }, { object: { name: 'Bo Park' } }, {}]);
    await button(page, 'View Pros').click();
    await expect(page).toHaveURL(/job-request-workflows$/);
  });

  test('after a switch to "New Pro" the typed pro is added, not the ticked one', async ({ page, signUp }) => {
    const account = await signUp();
    const { home, cabin } = await addHomeAndCabin(account);
    await addPro(account, 'Ann Lee', home);
    await openAddPro(page, { addressId: cabin });
    await choose(page, 'Select the Pro(s) to add', 'Ann Lee');
    await page.getByRole('radio', { name: 'New Pro' }).check();
    await enterPro(page);
    await button(page, 'Add Pro').click();
    await expect(page.getByText('job request to Dana?')).toBeVisible();
    expect(await account.get(PROS)).toMatchObject([
      { name: 'Ann Lee', address_homekeeper_priorities: [{ address_id: home }] },
      { name: 'Dana Reyes', address_homekeeper_priorities: [{ address_id: cabin, service_type_id: 1 }] },
    ]);
  });
});

test('without a property the page leads to adding one', async ({ page, signUp }) => {
  await signUp();
  await page.goto('/add-pro');
  await expect(page).toHaveURL(/add-property$/);
});

test("a pending pro's details are changed, and an emptied phone is taken away", async ({ page, signUp }) => {
  const account = await signUp();
  const { home } = await addHomeAndCabin(account);
  const [ann, bo] = [await addPro(account, 'Ann Lee', home), await addPro(account, 'Bo Park', home)];
  await page.goto(`/edit-pro/${ann.id}`);
  await page.getByLabel('Email').fill(bo.email);
  await button(page, 'Save Changes').click();
  await expect(page.getByText('You already have a pro with this email.')).toBeVisible();

  await page.getByLabel('Email').fill('ann@example.com');
  await page.getByRole('textbox', { name: 'Phone Number' }).clear();
  await button(page, 'Save Changes').click();
  await expect(page).toHaveURL(new RegExp(`my-pro/${ann.id}$`));
  expect((await account.get(PROS))[0]).toMatchObject({
    name: 'Ann Lee',
    email: 'ann@example.com',
    phone: null,
  });
});

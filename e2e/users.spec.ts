import type { Page } from '@playwright/test';
import { sendBill } from '../backend/outside/pros.ts';
import { pros } from '../backend/records/pro.ts';
import { choose } from './support/choose.ts';
import { type Account, expect, phone, test } from './support/test.ts';

interface Group {
  id: number;
  name: string;
  parent_team_id: number | null;
  address_ids: number[];
  team_members: { customer_member_name: string }[];
}

const api = 'api/v1/customer';
const groupsOf = (account: Account): Promise<Group[]> =>
  account.get(`${api}/account-teams?includes=team_members`);
const groupOf = async (account: Account, name: string) =>
  (await groupsOf(account)).find((group) => group.name === name)!;
const membersOf = async (account: Account) =>
  (await groupsOf(account)).flatMap(({ name, team_members }) =>
    team_members.map((member) => `${name}: ${member.customer_member_name}`),
  );
const userOf = async (account: Account, name: string) =>
  (await account.get(`${api}/customer-members?filters[first_name]=${name}`))[0];

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const press = (page: Page, name: string | RegExp) => button(page, name).last().click();
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });

const failOnce = (page: Page, path: string) =>
  page.route(
    `**/${path}`,
    (route) => route.fulfill({ status: 500, json: { error: { message: 'Out of order' } } }),
    { times: 1 },
  );

test('a first group manager is added in spite of a failure, sees only their group, and is signed out when deleted', async ({
  page,
  context,
  browser,
  signUp,
  backEnd,
}) => {
  const owner = await signUp();
  for (const address_name of ['Cedar', 'Birch']) {
    const place = {
      address1: '1 Bay Street',
      city: 'Austin',
      add_state: 'TX',
      zip: '78701',
      country_code: 'US',
    };
    await owner.post(`${api}/addresses`, { ...place, address_name });
  }
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.goto('/users');
  await press(page, 'Add User');
  await field(page, 'First Name').fill('Iris');
  await field(page, 'Last Name').fill('<b>Cole');
  await field(page, 'Email').fill('home@example.com');
  await field(page, 'Password').fill('first words');
  await choose(page, 'User Type', 'Group Manager');
  await press(page, 'Add User');
  await expect(page.getByText('Please enter the first name of the group.')).toBeVisible();
  await field(page, 'Group Name').fill('North');
  await press(page, 'Add User');
  await expect(page.getByText('Someone is already using this email.')).toBeVisible();

  await field(page, 'Email').fill('iris@example.com');
  await failOnce(page, 'account-team-members');
  await press(page, 'Add User');
  await expect(page.getByText('Out of order')).toBeVisible();
  await expect(field(page, 'Password')).toBeDisabled();
  await press(page, 'Add User');
  await press(page, 'Copy Text');
  await expect(page.getByText('Copied')).toBeVisible();
  expect(await page.content()).not.toContain('first words');
  expect(await owner.get(`${api}/customer-members`)).toHaveLength(2);
  expect(await groupsOf(owner)).toHaveLength(1);
  expect(await membersOf(owner)).toEqual(['North: Iris <b>Cole']);
  const [greeting, link, password] = (await page.evaluate(() => navigator.clipboard.readText())).split(
    /\r?\n/,
  );
  expect(greeting).toBe('I added you to my account in VESK.');

  const iris = await browser.newPage({ baseURL: backEnd.address, ...phone });
  await iris.goto(link!.replace('Click here to log in: ', ''));
  await field(iris, 'Email').fill('iris@example.com');
  await field(iris, 'Password').fill(password!.replace('Use this password: ', ''));
  await field(iris, 'Password').press('Enter');
  await iris.waitForURL(/overview/);
  await iris.goto('/properties');
  await expect(iris.getByText('No property has been given to you yet.')).toBeVisible();

  await press(page, 'Ok');
  await press(page, /^Iris <b>Cole/);
  await press(page, 'North');
  await press(page, 'Add Property');
  await choose(page, 'Add to Property', 'Cedar');
  await press(page, 'Add Property to Group');
  await expect(button(page, 'Remove Cedar')).toBeVisible();
  await iris.reload();
  await expect(iris.getByRole('main').getByRole('listitem')).toHaveText([/Cedar/]);

  await press(page, 'Iris <b>Cole');
  await press(page, 'Delete User');
  await press(page, 'Confirm');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(button(page, 'Add User')).toBeVisible();
  await expect(button(page, /^Iris/)).toBeHidden();
  await iris.reload();
  await expect(iris.getByText('You have been signed out. Please sign in again.')).toBeVisible();
  await expect(iris.getByText('Cedar')).toBeHidden();
  await iris.close();
});

test('an admin becomes a group manager and an admin again, and a second try sends only the role', async ({
  page,
  signIn,
}) => {
  const owner = await signIn();
  const before = await membersOf(owner);
  await page.goto('/users');
  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('OKA');
  await expect(button(page, /^Lucía Vega/)).toBeHidden();
  await press(page, /^Ben Okafor/);
  await press(page, 'Add to Group');
  await expect(page.getByText('Adding an admin to a group will change')).toBeVisible();
  await choose(page, 'Add to Group', 'New Listings');
  await press(page, 'Add to Group');
  await press(page, 'Ben Okafor');
  await expect(page.getByText('User Type: Group Manager')).toBeVisible();

  await failOnce(page, 'change-role');
  await press(page, 'Remove New Listings');
  await press(page, 'Confirm');
  await expect(page.getByRole('alertdialog').getByText('Out of order')).toBeVisible();
  await expect(page.getByText('Not on any groups')).toBeVisible();
  await press(page, 'Confirm');
  await expect(page.getByText('User Type: Admin')).toBeVisible();
  expect(await membersOf(owner)).toEqual(before);
});

test('an admin is offered no change of the owner, and keeps their own user type', async ({
  page,
  signIn,
}) => {
  const admin = await signIn('rental.admin@example.com');
  await page.goto(`/user/${(await userOf(admin, 'Maya')).id}`);
  await expect(page.getByText('User Type: Owner')).toBeVisible();
  await expect(button(page, 'Edit')).toBeHidden();
  await page.goto(`/user/${(await userOf(admin, 'Ben')).id}`);
  await press(page, 'Edit');
  await expect(field(page, 'First Name').last()).toHaveValue('Ben');
  await expect(page.getByRole('combobox', { name: 'User Type' })).toBeHidden();
  await expect(button(page, /^(Delete User|Add to Group)$/)).toBeHidden();
});

test('an employer adds and deletes admins, and makes a group manager an admin', async ({ page, signIn }) => {
  const owner = await signIn('employer@example.com');
  const { id: customer_account_team_id } = await owner.post(`${api}/account-teams`, { name: 'Benefits' });
  for (const name of ['Marcus', 'Ines']) {
    const { id: customer_member_id } = await userOf(owner, name);
    const membership = { customer_member_id, customer_account_team_id, role: 'manage' };
    await owner.post(`${api}/account-team-members`, membership);
    await owner.post(`${api}/customer-members/${customer_member_id}/change-role`, { role: 'member' });
  }
  await page.goto('/employer-admins/employer-admins');
  await press(page, /^Marcus Bell Group Manager/);
  await choose(page, 'User Type', 'Account Admin');
  await press(page, 'Update Info');
  await expect(button(page, /^Marcus Bell Admin/)).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(await membersOf(owner)).toEqual(['Benefits: Ines Duarte']);

  await press(page, 'Add Admin');
  await field(page, 'First Name').fill('Ida');
  await field(page, 'Last Name').fill('Berg');
  await field(page, 'Email').fill('ida@example.com');
  await field(page, 'Password').fill('a long secret');
  await expect(page.getByRole('combobox', { name: 'User Type' })).toBeHidden();
  await press(page, 'Add Admin');
  await press(page, 'Ok');
  for (const [name, size] of [
    ['Ida Berg', { width: 1280, height: 800 }],
    ['Marcus Bell', phone.viewport],
  ] as const) {
    await page.setViewportSize(size);
    await press(page, new RegExp(`^${name} Admin`));
    await press(page, 'Delete User');
    await press(page, 'Delete Account');
    await expect(button(page, new RegExp(`^${name}`))).toBeHidden();
    await expect(button(page, 'Add Admin')).toBeVisible();
  }
});

test('a group gets a sub-group, is renamed and moved, and deleted once its bills are paid', async ({
  page,
  signIn,
  backEnd,
}) => {
  const owner = await signIn();
  const { address_ids } = await groupOf(owner, 'Austin');
  const { id: homekeeper_id } = backEnd.store.list(pros, owner.accountId)[0]!;
  sendBill(backEnd, owner.accountId, { homekeeper_id, address_id: address_ids[0]!, amount: 4500 });
  await page.goto('/teams');
  await press(page, 'Toggle Austin');
  await press(page, 'Add Sub-Group');
  await field(page, 'Group Name').fill('Lakeside');
  await press(page, 'Add Group');
  await expect(button(page, 'Lakeside')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  await press(page, 'Austin');

  await button(page, 'Edit').last().click();
  await choose(page, 'Parent Group', 'Lakeside');
  await press(page, 'Save');
  await expect(page.getByText('A group cannot be moved below itself')).toBeVisible();
  await choose(page, 'Parent Group', 'New Listings');
  await press(page, 'Save');
  await button(page, 'Edit').first().click();
  await field(page, 'Group Name').fill('Texas');
  await press(page, 'Save');
  await expect(page.getByText('Group Name: Texas')).toBeVisible();
  await expect(page.getByText('Parent Group: New Listings')).toBeVisible();

  await press(page, 'Delete Group');
  await expect(page.getByText('This group has properties with pending invoices.')).toBeVisible();
  for (const { id } of await owner.get(`${api}/invoices?status=pending&address_ids=${address_ids.join()}`)) {
    await owner.post(`${api}/invoices/${id}/pay`, { payment_method: { type: 'default_payment_method' } });
  }
  // Any sooner, it would count as a double tap.
  await page.waitForTimeout(500);
  await press(page, 'Delete Group');
  await press(page, 'Confirm');
  await expect(page.getByText('Group Detail')).toBeHidden();
  await press(page, 'Toggle New Listings');
  await expect(button(page, 'Lakeside')).toBeVisible();
  expect(await groupOf(owner, 'Texas')).toBeUndefined();
});

test("a group's page takes off a channel, the card and a member of two groups", async ({ page, signIn }) => {
  const owner = await signIn();
  await page.goto(`/team/${(await groupOf(owner, 'Austin')).id}`);
  const channels = button(page, /^Remove Task Created from/);
  await expect(channels).toHaveCount(2);
  await channels.last().click();
  await press(page, 'Remove');
  await expect(channels).toHaveCount(1);
  await press(page, 'Remove from Group');
  await press(page, 'Remove');
  await expect(button(page, 'Add Card')).toBeVisible();

  await page.goto(`/team/${(await groupOf(owner, 'Beaches')).id}`);
  await expect(page.getByText('No notifications added')).toBeVisible();
  await press(page, 'Remove Dana Whitfield');
  await expect(page.getByText('Are you sure you want to remove Dana Whitfield from Beaches?')).toBeVisible();
  await press(page, 'Confirm');
  await expect(page.getByText('No group members')).toBeVisible();
  expect((await userOf(owner, 'Dana')).role).toBe('member');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a user is edited and deleted, and a page without its record says so or leads to the list', async ({
    page,
    signIn,
  }) => {
    const owner = await signIn('home@example.com');
    const { id } = await userOf(owner, 'Elin');
    await page.goto('/more/user');
    await press(page, 'Elin Lindqvist');
    await press(page, 'Edit');
    await expect(field(page, 'Email')).toHaveValue('elin.lindqvist@example.com');
    await expect(page.getByText('User Type')).toBeHidden();
    await field(page, 'Their Phone').fill('4155550199');
    await press(page, 'Update Info');
    await expect(page).toHaveURL(`/user/${id}`);
    expect(await userOf(owner, 'Elin')).toMatchObject({ phone: '+14155550199', role: 'admin' });

    await press(page, 'Edit');
    await expect(button(page, 'Update Info')).toBeVisible();
    await press(page, 'Delete User');
    await press(page, 'Delete Account');
    await expect(page).toHaveURL('/users');
    await page.goto(`/user/${id}`);
    await expect(page.getByText('This record does not exist any more.')).toBeVisible();
  });

  test('a group manager sees their group although its card fails to load, and no way to become an admin', async ({
    page,
    signIn,
  }) => {
    await signIn('rental.manager@example.com');
    await page.route('**/payment-methods?filters*', (route) =>
      route.fulfill({ status: 422, json: { error: { message: 'Out of order' } } }),
    );
    await page.goto('/teams');
    await press(page, 'Austin');
    await expect(page.getByText('Out of order')).toBeVisible();
    await expect(button(page, 'Lucía Vega').last()).toBeVisible();
    await expect(button(page, 'Remove Lucía Vega')).toBeHidden();
    await page.goto('/users');
    await expect(page).toHaveURL(/overview/);
  });
});

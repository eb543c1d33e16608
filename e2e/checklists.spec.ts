import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { completeJob, markToDo } from '../backend/outside/pros-at-work.ts';
import { addresses } from '../backend/records/address.ts';
import { pros } from '../backend/records/pro.ts';
import { Place } from '../backend/samples/place.ts';
import { choose } from './support/choose.ts';
import { loseAnswer } from './support/failing-requests.ts';
import { addProperties } from './support/new-account.ts';
import { openWith } from './support/open-with.ts';
import { type Account, expect, phone, test } from './support/test.ts';
import { wheelTo } from './support/wheel-to.ts';

interface List {
  id: number;
  title: string;
  default_list_settings: { key: string }[];
}

const api = 'api/v1/customer';
const FAILURE = { status: 500, json: { error: { message: 'Out of order' } } };

const listsOf = (account: Account): Promise<List[]> => account.get(`${api}/task-lists`);
const listOf = async (account: Account, title: string) =>
  (await listsOf(account)).find((list) => list.title === title)!;
const keysOf = async (account: Account, title: string) =>
  (await listOf(account, title)).default_list_settings.map(({ key }) => key);

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().click();
const cell = (page: Page, name: string) => page.getByRole('cell', { name, exact: true });

/** Lets the request of this number fail; the first is 1. */
async function failAt(page: Page, address: RegExp, number = 1) {
  let count = 0;
  await page.route(address, (route) => (++count === number ? route.fulfill(FAILURE) : route.fallback()));
}

test('the table asks again for a page that failed, and is searched and filtered', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.route(/task-lists\?.*page=2$/, (route) => route.fulfill(FAILURE));
  await page.goto('/checklists');
  await expect(page.getByRole('row', { name: /Hyde Park Craftsman Checklist/ })).toContainText('None');
  expect((await new AxeBuilder({ page }).include('app-all-to-do-lists-page').analyze()).violations).toEqual(
    [],
  );
  await page.getByRole('table').hover();
  await wheelTo(page.getByText('Out of order'));
  await page.unrouteAll();
  await press(page, 'Try Again');

  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('zilker');
  await expect(cell(page, 'Zilker Garden House (4 Hour Cleaning (2 Pros))')).toBeVisible();
  await expect(page.getByRole('row')).toHaveCount(2);
  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('hyde');
  await expect(cell(page, 'Hyde Park Craftsman Checklist')).toBeVisible();
  await press(page, 'Filter');
  await press(page, 'Toggle Properties');
  await page.getByRole('checkbox', { name: 'Hillcrest House' }).check();
  await page.keyboard.press('Escape');
  await expect(page.getByText('No results')).toBeVisible();

  await page.getByRole('searchbox', { name: 'Search', exact: true }).clear();
  await page.getByRole('row').nth(1).click();
  await press(page, /^Used next|^Not used/);
  const box = page.getByLabel('Use as default list for future jobs');
  await expect(page.locator('vesk-card', { has: box })).toContainText('Hillcrest House');
});

test('a newcomer without goals sees examples until the introduction is dismissed', async ({
  page,
  signUp,
}) => {
  await signUp();
  await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'checklists:true'));
  await page.goto('/checklists', { waitUntil: 'networkidle' });
  await expect(page.getByRole('row', { includeHidden: true }).nth(1)).toBeVisible();
  await press(page, 'Ok');
  await expect(page.getByText('No checklists created')).toBeVisible();
});

test('if adding a template breaks off, the next press completes the checklist', async ({ page, signIn }) => {
  const account = await signIn();
  await page.goto('/checklists');
  await press(page, 'Add Checklist');
  await failAt(page, /\/tasks$/, 9);
  await press(page, /^Standard Clean/);
  await expect(page.getByText('Out of order')).toBeVisible();
  // A card takes no second press within half a second.
  await page.waitForTimeout(500);
  await press(page, /^Standard Clean/);
  await expect(page.getByText('Start From Template')).toBeHidden({ timeout: 15_000 });

  const [list, next] = await listsOf(account);
  expect([list?.title, next?.title]).toEqual(['Standard Clean', 'Guest-Ready Inspection']);
  const cards: { name: string; tasks: { title: string }[] }[] = await account.get(
    `${api}/task-lists/${list?.id}/tasks`,
  );
  expect(cards.map(({ name, tasks }) => `${name} ${tasks.length}`)).toEqual([
    'Kitchen 6',
    'Bathrooms 5',
    'Bedrooms 3',
    'Living Areas 4',
    'Before You Leave 2',
  ]);
  expect(cards[1]?.tasks[2]?.title).toBe('Wipe the sink, counter and mirror');
});

test('defaults move from list to list, and a choice that failed is put back', async ({ page, signIn }) => {
  const account = await signIn();
  await page.goto('/checklists');
  await press(page, 'Defaults');
  await choose(page, 'Property', 'La Jolla Cottage');
  const label = 'Default checklist for La Jolla Cottage';
  await choose(page, label, 'Pool Care');
  await expect(page.getByText('Successfully updated checklist settings')).toBeVisible();
  await choose(page, label, 'Bike Check');
  await expect(page.getByRole('row', { name: /Bike Check/ })).toContainText('La Jolla Cottage');
  expect(await keysOf(account, 'Pool Care')).toEqual([]);

  await failAt(page, /\/settings$/);
  await choose(page, label, 'No Default');
  await expect(page.getByText('Out of order')).toBeVisible();
  await expect(page.getByRole('combobox', { name: label })).toContainText('Bike Check');
  await choose(page, label, 'No Default');
  await expect.poll(() => keysOf(account, 'Bike Check')).toEqual([]);
});

test('a job gets the default or the chosen checklist, and a finished job keeps its answers when the checklist is deleted', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { store } = backEnd;
  const title = 'Guest-Ready Inspection';
  const book = (name: string) => {
    const property = store.list(addresses, account.accountId).find((one) => one.address_name === name)!;
    const team = store.list(pros, account.accountId).filter(({ first_name }) => first_name === 'Marcus');
    return new Place(backEnd, account.accountId, property).book('handyman.one_hour', 20, '07:00', team).job;
  };
  const [byDefault, byChoice] = [book('Sunset Loft'), book('Hillcrest House')];
  await page.goto('/list-settings');
  await choose(page, 'Default checklist for Sunset Loft', title);
  await expect(page.getByText('Successfully updated checklist settings')).toBeVisible();
  await page.goto(`/job/${byChoice.address_id}/${byChoice.id}`);
  await press(page, 'Add Checklist');
  await choose(page, 'Checklist', title);
  await press(page, 'Save');
  await expect(page.getByRole('combobox', { name: 'Checklist' })).toBeHidden();
  await expect(page.getByText(title)).toBeVisible();
  await page.goto(`/job/${byDefault.address_id}/${byDefault.id}`);
  await expect(page.getByText(title)).toBeVisible();

  markToDo(backEnd, account.accountId, {
    job_id: byChoice.id,
    title: 'Count the toilet paper',
    values: ['37'],
  });
  completeJob(backEnd, account.accountId, { job_id: byChoice.id });
  await page.goto('/inventory');
  await page.getByRole('searchbox', { name: 'Search', exact: true }).last().fill('Toilet Paper');
  await expect(page.getByRole('row', { name: /Hillcrest House/ })).toContainText('37');
  await page.goto('/checklists');
  await cell(page, title).click();
  await page
    .getByRole('dialog')
    .getByRole('banner')
    .getByRole('button', { name: 'More', exact: true })
    .click();
  await page.getByRole('menuitem', { name: 'Edit Name/Description' }).click();
  await press(page, 'Delete List');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete List' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(cell(page, title)).toBeHidden();
  await page.goto(`/past-private-job/${byChoice.id}`);
  await expect(page.getByText('Input: 37')).toBeVisible();
});

test('a default checklist is changed despite a failed save, and a property can do without one', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const key = 'default_list.plumbing.drain_cleaning';
  await page.goto('/default-lists');
  await press(page, 'Plumbing Visit');
  await choose(page, 'Default List', 'Pool Care');
  await failAt(page, /\/settings$/, 2);
  await press(page, 'Save');
  await expect(page.getByText('Out of order')).toBeVisible();
  expect(await keysOf(account, 'Plumbing Visit')).toEqual([key]);
  await press(page, 'Save');
  await expect(page.getByRole('button', { name: 'Pool Care' })).toBeVisible();

  const [{ id: addressId }] = await account.get(`${api}/addresses?filters[address_name]=Hyde Park Craftsman`);
  await openWith(page, 'select-default-list', { addressId, cameFromApplyListToJobs: true });
  await press(page, 'Set New Default List');
  await expect(page.getByText('Please select an option')).toBeVisible();
  await page.getByLabel("Don't use checklists by default").check();
  await press(page, 'Set New Default List');
  await expect(page.getByText('Not Using Checklists')).toBeVisible();
  expect(await keysOf(account, 'Hyde Park Craftsman Checklist')).toEqual([]);
});

test('the first list is the default for cleanings, and can be chosen for all work', async ({
  page,
  signUp,
}) => {
  const account = await signUp();
  await addProperties(account, 'Elm Cottage');
  await account.post(`${api}/task-lists`, { title: 'Turnover' });
  await page.goto('/list-settings');
  const box = page.getByRole('region', { name: 'Account Default' }).getByRole('combobox');
  await expect(box).toContainText('Turnover (Regular Cleaning)');
  await box.click();
  await page.getByRole('option', { name: 'Turnover', exact: true }).click();
  await expect(page.getByText('Successfully updated checklist settings')).toBeVisible();
  await page.goto('/default-lists');
  await expect(page.getByRole('button', { name: 'Turnover', exact: true })).toBeVisible();
});

test("a shared list never offers another property's link", async ({ page, context, signIn }) => {
  const account = await signIn();
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await openWith(page, 'share-list', { taskListId: (await listOf(account, 'Pool Care')).id });
  const link = page.getByText(/\/#\/checklist\//);
  const first = await link.innerText();
  await failAt(page, /shared-links$/);
  await choose(page, 'Property', 'Hillcrest House');
  await expect(page.getByText('Out of order')).toBeVisible();
  await expect(link).toBeHidden();

  await choose(page, 'Property', 'La Jolla Cottage');
  await expect(link).not.toHaveText(first);
  await press(page, 'Copy Checklist Link');
  await expect(page.getByText('Copied', { exact: true })).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(await link.innerText());
});

test('remote inspection needs a to-do', async ({ page, signIn }) => {
  const account = await signIn();
  await openWith(page, 'remote-inspection', { taskListId: (await listOf(account, 'New Listing Setup')).id });
  await page.getByRole('switch', { name: 'Remote Inspection' }).check();
  await press(page, 'Save Settings');
  await expect(page.getByText('Please add at least one checklist item to this list')).toBeVisible();

  await openWith(page, 'remote-inspection', { taskListId: (await listOf(account, 'Pool Care')).id });
  await expect(page.getByLabel('Videos', { exact: true })).toBeChecked();
  await page.getByLabel('After the job', { exact: true }).check();
  await press(page, 'Save Settings');
  await expect
    .poll(() => listOf(account, 'Pool Care'))
    .toMatchObject({ before_after_photos_state: 'after_video_only' });
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a first list is added once in spite of a failure, renamed and deleted', async ({ page, signIn }) => {
    const account = await signIn('realtor@example.com');
    await page.goto('/checklists');
    await expect(page.getByText('No checklists created')).toBeVisible();
    await press(page, 'Add Checklist');
    await page.getByRole('switch', { name: 'Remote Inspection' }).check();
    await press(page, 'Add Checklist');
    for (const text of ['enter the name of the list', 'select how to inspect', 'select when to inspect'])
      await expect(page.getByText(`Please ${text}.`)).toBeVisible();

    await page.getByLabel('List Name').fill('Showing');
    await page.getByLabel('Set as default list at all properties').check();
    await page.getByLabel('Videos', { exact: true }).check();
    await page.getByLabel('Before the job', { exact: true }).check();
    await loseAnswer(page, 'task-lists');
    await press(page, 'Add Checklist');
    await expect(page.getByText('No connection.')).toBeVisible();
    await failAt(page, /\/settings$/);
    await press(page, 'Add Checklist');
    await expect(page.getByText('Out of order')).toBeVisible();
    await page.getByLabel('List Name').fill('Open <b>House</b>');
    await press(page, 'Add Checklist');
    await expect(page.getByText('Start From Template')).toBeHidden();
    const lists = await listsOf(account);
    expect(lists).toMatchObject([
      {
        title: 'Open <b>House</b>',
        before_after_photos_state: 'before_video_only',
        default_list_settings: [{ key: 'default_list.account' }],
      },
    ]);

    const values = { taskListId: lists[0]?.id };
    await openWith(page, 'rename-list', values);
    await expect(page.getByLabel('List Name')).toHaveValue('Open <b>House</b>');
    await page.getByLabel('Description').fill('Sundays');
    await page.getByRole('switch', { name: 'Require Custom Fields' }).check();
    await press(page, 'Save Changes');
    await expect(page).toHaveURL(/to-dos$/);
    expect(await listsOf(account)).toMatchObject([
      { description: 'Sundays', block_complete_on_missing_fields: true },
    ]);

    await openWith(page, 'rename-list', values);
    await press(page, 'Delete List');
    await page.getByRole('alertdialog').getByRole('button', { name: 'Delete List' }).click();
    await expect(page).toHaveURL(/to-dos$/);
    expect(await listsOf(account)).toEqual([]);
  });
});

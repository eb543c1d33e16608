/*
 * Drives the reports page in a browser and checks what it shows against the back end. Each test
 * signs an account in or up; the tests that need particular jobs, stays or filters also write to
 * the store, then open a report and work it by the names a user sees. Results are read from the
 * page, from the exported CSV or straight from the store. Anything put into the back end has to be
 * there before the page that shows it is loaded, and waits for a response or download start before
 * the click that causes it.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { createJob } from '../backend/jobs/new-jobs.ts';
import { addDays, longDate, todayAt } from '../backend/jobs/times.ts';
import { completeJob } from '../backend/outside/pros-at-work.ts';
import { addresses } from '../backend/records/address.ts';
import { jobs } from '../backend/records/job.ts';
import { pros } from '../backend/records/pro.ts';
import { reports } from '../backend/records/report.ts';
import { failOnce, loseAnswer } from './support/failing-requests.ts';
import { addManyStays } from './support/many-stays.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const REPORTS = 'api/v1/customer/dashboard/reports';

/**
 * An exact match keeps a short name apart from a longer one that contains it. A click also fails
 * when several buttons match, so a name passed to press must be unique on the page.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const press = (page: Page, name: string) => button(page, name).click();
const card = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const edit = (page: Page, name: string) => card(page, name).getByText('Edit', { exact: true }).click();
const reportSwitch = (page: Page) => page.locator('vesk-header-select > button');
const dateField = (page: Page) => page.locator('vesk-header-datepicker > button');

async function select(page: Page, label: string, option: string) {
  await page.getByRole('combobox', { name: label }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

async function choosePeriod(page: Page, name: string) {
  await dateField(page).click();
  await card(page, 'Period').getByRole('button', { name, exact: true }).click();
}

/**
 * Ids are looked up by name in the account's own list. An unknown name makes find return
 * undefined, and the test stops here on reading its id.
 */
async function idOf(account: Account, name: string): Promise<number> {
  const list: { id: number; name: string }[] = await account.get(REPORTS);
  return list.find((report) => report.name === name)!.id;
}

test('a job stands in "Scheduled Jobs", then in "Completed Jobs", and its date opens it', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { accountId } = account;
  const { store } = backEnd;
  // Address and service are taken from one existing private job, so the new job combines two
  // values that already go together.
  const { address_id, service_type_key } = store.list(jobs, accountId).find((job) => job.is_private)!;
  // The date doubles as the name of the button that is pressed below. A day 900 days ahead keeps
  // it apart from the dates of nearer jobs.
  const date = addDays(todayAt(store.get(addresses, accountId, address_id)!), 900);
  const start = {
    date,
    time: '10:00',
    homekeeper_ids: [store.list(pros, accountId).find((pro) => pro.is_private)!.id],
  };
  const { job } = createJob(backEnd, accountId, { address_id, service_type_key, checklist_id: null }, start);
  // With the latest date first, the job 900 days ahead comes before any that are nearer.
  store.update(reports, accountId, await idOf(account, 'Scheduled Jobs'), {
    sort: { field_key: 'jobs.date', sort: 'desc' },
  });

  // Without its filter, this report also has the jobs to come.
  const completedId = await idOf(account, 'Completed Jobs');
  // The filters are kept so that they can be put back below. The later steps rely on this report
  // leaving the job out until it is completed.
  const { filters } = store.get(reports, accountId, completedId)!;
  store.update(reports, accountId, completedId, { filters: [] });
  await page.goto(`/reports/${completedId}`);
  await press(page, longDate(date));
  await expect(page.getByText('Change Pro')).toBeVisible();
  store.update(reports, accountId, completedId, { filters });

  // The report behind the map is not shown here.
  await page.goto(`/reports/${await idOf(account, 'Overview')}`);
  await expect(reportSwitch(page)).toHaveText('Scheduled Jobs');
  // The wait starts before the press, since a quick response could otherwise be missed. The word
  // boundary keeps job 12 from matching a request for job 123.
  const opened = page.waitForResponse(new RegExp(`jobs/cards/${job.id}\\b`));
  await press(page, longDate(date));
  await opened;

  completeJob(backEnd, accountId, { job_id: job.id });
  await page.goto('/reports');
  // An empty table would also pass the count of zero on the next line, so a loaded row is awaited
  // first.
  await expect(page.getByRole('cell', { name: 'Scheduled', exact: true }).first()).toBeVisible();
  await expect(button(page, longDate(date))).toHaveCount(0);
  await reportSwitch(page).click();
  // An array must match in number and order as well as in text, so this also proves that Overview
  // is not offered in the list.
  await expect(card(page, 'Reports').getByRole('button')).toHaveText([
    'Scheduled Jobs',
    'Completed Jobs',
    'Maintenances',
    'Reservations',
    'Long Stays',
  ]);
  await press(page, 'Completed Jobs');
  await expect(button(page, longDate(date))).toBeVisible();

  // The narrow screen comes after a report was chosen on the wide one. Opening the bare address
  // again must bring back Completed Jobs, and the date now leads to a page of its own.
  await page.setViewportSize(phone.viewport);
  await page.goto('/reports');
  await expect(reportSwitch(page)).toHaveText('Completed Jobs');
  await press(page, longDate(date));
  await expect(page).toHaveURL(`/past-private-job/${job.id}`);
});

test('the export holds every row of the chosen period', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  addManyStays(backEnd, account.accountId, 200);
  await page.goto(`/reports/${await idOf(account, 'Reservations')}`);
  await choosePeriod(page, 'Custom');
  await page.getByLabel('Start Date').fill('2001-02-01');
  await page.getByLabel('End Date').fill('2001-04-30');
  await press(page, 'Apply');
  // Row 0 holds the column headings, so row 1 is the first stay.
  await expect(page.getByRole('row').nth(1)).toContainText('Feb 1, 2001');
  // The period has to outlive a reload, so the export below works from what was kept and not from
  // what was just typed.
  await page.reload();
  await expect(dateField(page)).toHaveText('Feb 1 - Apr 30');
  // The row count includes the heading: 51 is 1 + 50, the first portion of the 89 stays.
  await expect(page.getByRole('table')).toHaveAttribute('aria-rowcount', '51');

  const download = page.waitForEvent('download');
  await press(page, 'Export CSV');
  const lines = (await readFile(await (await download).path(), 'utf8')).trim().split('\r\n');
  expect(lines[0]).toBe('Check-in,Check-out,Property,Property Name,Nights,Guests,Source');
  // February 1 to April 30, 2001 spans 28 + 31 + 30 = 89 days, which gives 89 stays and one
  // heading line. The export therefore goes beyond the 50 rows loaded in the table.
  expect(lines).toHaveLength(1 + 89);

  // The parent of the table is the element that scrolls. Reaching its end loads the remaining 39
  // rows, so the count goes from 51 to 90.
  await page
    .getByRole('table')
    .locator('..')
    .evaluate((area) => area.scrollTo(0, area.scrollHeight));
  await expect(page.getByRole('table')).toHaveAttribute('aria-rowcount', '90');
});

test('a report is added and shaped, and a failure loses no filter', async ({ page, signIn, backEnd }) => {
  // Triples the time limit, as this one test goes through many dialogs and saves.
  test.slow();
  const account = await signIn();
  // Reads the store afresh at each call. Reports with a default name are left out, and so is the
  // first one without, so that index 0 is the report added here.
  const stored = () =>
    backEnd.store
      .list(reports, account.accountId)
      .filter(({ default_name }) => !default_name)
      .slice(1);
  await page.goto('/reports');
  await press(page, 'Add Report');
  await press(page, 'Next');
  await expect(page.getByText('Please select a report type.')).toBeVisible();
  await select(page, 'Report Type', 'Jobs');
  // The first attempt ends in an error and the second goes through. The count of one below shows
  // that trying again does not leave two reports behind.
  await loseAnswer(page, REPORTS);
  await press(page, 'Next');
  await expect(page.locator('form > vesk-error-message')).not.toBeEmpty();
  await page.getByLabel('Report Name').fill('All Jobs');
  await press(page, 'Next');
  await expect(reportSwitch(page)).toHaveText('All Jobs');
  expect(stored()).toHaveLength(1);

  await press(page, 'Report Settings');
  await edit(page, 'Report Name');
  await page.getByRole('textbox', { name: 'Report Name' }).fill('Overview');
  await press(page, 'Save Name');
  await expect(page.getByText('The name "Overview" is reserved.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Report Name' }).fill('Costs');
  await press(page, 'Save Name');
  await expect(card(page, 'Report Name')).toContainText('Costs');
  await expect(reportSwitch(page)).toHaveText('Costs');

  // The sentence about the column belongs to the open dialog, so its absence means that the save
  // is through. It contains the report's name and works only after the renaming to Costs.
  const save = async () => {
    await press(page, 'Save Changes');
    await expect(page.getByText('This column is in Costs.')).toHaveCount(0);
  };
  await edit(page, 'Amount ($)');
  await page.getByLabel('Sort by this column by default').check();
  await select(page, 'Sort order', 'Descending');
  await page.getByText('Add Filter').click();
  await press(page, 'Save Changes');
  await expect(page.getByText('Please select a value.')).toBeVisible();
  await select(page, 'Condition', '>');
  await page.getByLabel('The following value').fill('50');
  await save();

  await press(page, 'Report Settings');
  await expect(card(page, 'Amount ($)')).toContainText(/Descending order.*>: 50/);
  // Hiding the column and filtering by it are independent: Status is missing from the headings
  // below, while its filter value completed is still stored.
  await edit(page, 'Status');
  await page.getByLabel('Show this column').uncheck();
  await select(page, 'Select job statuses', 'Completed');
  await page.keyboard.press('Escape');
  await save();
  await expect(page.getByRole('columnheader')).toHaveText([
    'Date',
    'Time',
    'Property',
    'Property Name',
    'Service',
    'Pro',
    'Amount ($)',
    'Payment Method',
  ]);
  // A locator is resolved anew at each use, so this one still finds the first data row after the
  // filters change. Cell 2 is the third column, Property.
  const property = page.getByRole('row').nth(1).getByRole('cell').nth(2);
  await expect(property.getByRole('button').last()).toBeVisible();
  await expect(page.getByRole('table').locator('vesk-tag').first()).toBeVisible();

  // Sorting makes the comparison independent of stored order. Digits come before letters and
  // letters before the brace, which gives 50, completed, {today}.
  const filters = () =>
    stored()[0]!
      .filters.map(({ value }) => value)
      .sort();
  await choosePeriod(page, 'In the Past');
  // Choosing a period does not wait for the save, so the store is polled until the new value
  // arrives.
  await expect.poll(filters).toEqual(['50', 'completed', '{today}']);
  // One failed change must leave both sides as they were: the date field returns to In the Past
  // and the three stored filters remain. The second try then takes away just the {today} value.
  await failOnce(page, 'filters', 'PUT', 'operator');
  await choosePeriod(page, 'All Time');
  await expect(page.getByText('Out of order.')).toBeVisible();
  await expect(dateField(page)).toHaveText('In the Past');
  expect(filters()).toEqual(['50', 'completed', '{today}']);
  await choosePeriod(page, 'All Time');
  await expect.poll(filters).toEqual(['50', 'completed']);

  await press(page, 'Report Settings');
  await edit(page, 'Status');
  // Removing the filter of Status must not touch the one on the amount, so 50 is what remains.
  await page.getByText('Remove', { exact: true }).click();
  await save();
  expect(filters()).toEqual(['50']);

  await property.getByRole('button').last().click();
  await expect(page).toHaveURL(/overview\?propertyId=\d+/);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a new account gets its reports, and is asked for a property first', async ({ page, signUp }) => {
    await signUp();
    // Listening starts before the page is opened, and the response is awaited before the switch is
    // used, so the list of properties is in when Add Report is pressed.
    const properties = page.waitForResponse(/customer\/addresses/);
    await page.goto('/reports');
    await expect(page.getByText('There are no results for this report.')).toBeVisible();
    await properties;
    await reportSwitch(page).click();
    await press(page, 'Reservations');
    await expect(page.getByRole('button', { name: /^Integrate/ })).toBeVisible();
    await reportSwitch(page).click();
    await press(page, 'Add Report');
    await expect(page.getByText('Please add a property before viewing this page.')).toBeVisible();
    // The refused Add Report must not change which report is open.
    await expect(reportSwitch(page)).toHaveText('Reservations');
  });
});

test('the map shows the properties that pass the filter of its report', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  const { store } = backEnd;
  const id = await idOf(account, 'Overview');
  const name = store.list(addresses, account.accountId)[0]!.address_name!;
  await page.goto('/overview/report-settings/overview');
  await expect(page.getByText('Dashboard Settings')).toBeVisible();
  await edit(page, 'Property Name');
  await page.getByText('Add Filter').click();
  await page.getByLabel('The following value').fill(name);
  await press(page, 'Save Changes');
  await expect(page.getByText('Report updated successfully')).toBeVisible();

  await page.goto('/overview');
  // The one-element array demands exactly one mark on the map. The longer limit gives the map time
  // to load.
  await expect(page.locator('app-map-marks').getByRole('button')).toHaveText([name], { timeout: 20_000 });
  await expect
    .poll(() => store.get(reports, account.accountId, id)?.sort.field_key)
    .toBe('address.address_1');
});

import type { Page } from '@playwright/test';
import { saveCard } from '../backend/money/methods.ts';
import { saveAutoSchedule } from '../backend/records/auto-schedule.ts';
import { cardToken } from '../backend/samples/cards.ts';
import { press, typeCard } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';
import { box, button, card, says } from './support/workflows.ts';

const API = 'api/v1/customer';
const LINENS = 'Linens for Large Groups';
const REFUSAL = { status: 422, json: { message: 'Not now' } };

const toggle = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });
const row = (page: Page, name: string) => page.getByRole('row').filter({ hasText: name });
const runs = (page: Page) => page.locator('app-workflow-history-page app-run-heading');

async function stored(account: Account, name: string) {
  const workflows = await account.get(`${API}/workflows?includes=published_version`);
  return workflows.find((workflow: { name: string }) => workflow.name === name);
}

async function pick(page: Page, from: string, choice: string) {
  await page.getByRole('button', { name: from }).click();
  await says(page.locator('.cdk-overlay-container'), choice).click();
}

test('a workflow is read, paused and deleted from the summary, which keeps its filter', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  await page.goto('/automations/summary');
  await expect(row(page, 'Auto-Schedule Workflow').first()).toBeVisible();
  await pick(page, 'All Automations', 'Custom Workflows');
  await row(page, LINENS).getByText(LINENS).click();

  await expect(says(page, 'You have a newer unpublished version.')).toBeVisible();
  await expect(card(page, 'Trigger')).toContainText(/Property Filter:\s*All Property/);
  await expect(card(page, 'Action 1')).toContainText(
    /Only continue if\s*Guest Count \(Number\) Greater than 5/,
  );
  await expect(says(card(page, 'Action 2'), 'Guest Count')).toBeVisible();
  await expect(card(page, 'Action 2')).not.toContainText('sets each');

  await page.route('**/pause', (route) => route.fulfill(REFUSAL), { times: 1 });
  await toggle(page, LINENS).click();
  await expect(says(page, 'Not now')).toBeVisible();
  await expect(toggle(page, LINENS)).toBeChecked();
  await toggle(page, LINENS).click();
  await expect(row(page, LINENS)).toContainText('Disabled');

  await press(page, 'Delete Workflow');
  await button(page.getByRole('alertdialog'), 'Delete').click();
  await expect(says(page, 'Templates')).toBeVisible();
  await button(page, 'Close').first().click();
  await expect(says(page, 'Templates')).toBeHidden();
  await expect(page.getByRole('row')).toHaveText([/Name/, /Welcome Basket/, /Quotes for Damage/]);
  expect(await stored(account, LINENS)).toBeUndefined();
});

test('the summary reads auto-schedule for some properties at a time, and asks again for those that failed', async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  for (let number = 10; number < 27; number++) {
    const place = {
      address1: `${number} Main Street`,
      city: 'Austin',
      zip: '78701',
      add_state: 'TX',
      country_code: 'US',
    };
    const { id } = await account.post(`${API}/addresses`, place);
    if (number >= 18)
      saveAutoSchedule(backEnd.store, account.accountId, {
        address_id: id,
        service_keys: ['laundry.one_hour'],
      });
  }
  let slices = 0;
  await page.route(/automatic-booking-settings\?/, (route) =>
    ++slices === 2 ? route.fulfill(REFUSAL) : route.fallback(),
  );
  await page.goto('/automations/summary');
  await expect(says(page, 'Not now')).toBeVisible();
  await expect(row(page, 'Book Laundry')).toHaveCount(7);
  await press(page, 'Try Again');
  await expect(row(page, 'Book Laundry')).toHaveCount(9);

  await pick(page, 'All Properties', '26 Main Street');
  await expect(row(page, 'Book Laundry')).toHaveText([/26 Main Street/]);
  await says(page, 'Auto-Schedule Workflow').click();
  await expect(page.locator('vesk-automatic-booking-form')).toContainText('26 Main Street');
});

test('the history opens as it was left, and shows why a run failed', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/automations/workflow-history/workflow-run');
  await pick(page, 'Last Week', 'All Time');
  await expect(runs(page)).toHaveCount(10);
  const [request] = await Promise.all([page.waitForRequest(/version-runs/), press(page, 'Next page')]);
  expect(request.url()).toContain('page=2');

  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('Sam Whitfield');
  await expect(runs(page).first()).toContainText('Failed');
  await expect(runs(page)).not.toHaveCount(10);
  const found = await runs(page).allTextContents();
  await page.reload();
  await expect(runs(page)).toHaveText(found);
  await expect(page.getByRole('searchbox', { name: 'Search', exact: true })).toHaveValue('Sam Whitfield');

  await button(page, 'View log data for Send Email').first().click();
  await expect(says(page, '• to: linens@example.com')).toBeVisible();
  await runs(page).first().click();
  await expect(page.getByText("The receiver's mailbox is full.")).toBeVisible();
  await expect(page.locator('pre')).toContainText('"guest_name": "Sam Whitfield"');
});

test('a host requests a trigger that does not exist yet, and the popular workflow is added only once', async ({
  page,
  signUp,
}) => {
  await signUp();
  await page.goto('/automations/summary');
  await press(page, 'Add Workflow');
  await page.getByRole('button', { name: /^Custom Workflow Trigger workflows/ }).click();
  await page.getByRole('searchbox', { name: 'Search workflows...' }).fill('JOBS');
  await expect(page.getByRole('button', { name: /^When a reservation/ })).toBeHidden();
  await page.getByRole('button', { name: /^When a job is completed/ }).click();
  await button(card(page, 'Trigger'), 'More').click();
  await page.getByRole('menuitem', { name: 'Change Trigger' }).click();
  await press(page, 'Guest Review Received');

  const notes = box(page, 'Any notes for our concierge?');
  await expect(notes).toHaveValue(/^Please look through the photos/);
  await notes.fill('For all houses');
  const [request] = await Promise.all([
    page.waitForRequest(/feature-requests/),
    press(page, 'Request Trigger'),
  ]);
  expect(request.postDataJSON()).toEqual({
    key: 'guest_review_received',
    note: 'Selected Feature: trigger Guest Review Received / Instructions for vendors: For all houses',
  });
  await expect(says(page, 'Feature Requested')).toBeVisible();
  await press(page, 'Ok');
  await expect(row(page, 'Job Completed')).toHaveCount(1);

  for (const header of ['Feature Requested', 'Feature Already Requested']) {
    await page.goto('/automations/feature-request');
    await press(page, 'Request Trigger');
    await expect(says(page, header)).toBeVisible();
  }
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the days of a period can be chosen beside another filter', async ({ page, signIn }) => {
    await signIn();
    await page.goto('/automations/workflow-history');
    await pick(page, 'Last Week', 'Custom');
    await expect(button(page, 'Apply')).toBeInViewport({ ratio: 1 });
  });

  test('a template whose answer is lost is added once, and starts by way of Autopilot', async ({
    page,
    signUp,
  }) => {
    const account = await signUp();
    const name = 'Airbnb: Welcome the Guest';
    await page.route(/create-from-workflow-template/, async (route) => {
      await route.fetch();
      await route.fulfill({ status: 502, json: { message: 'Not now' } });
    });
    await page.goto('/automations/workflows');
    await expect(says(page, 'No Workflows Added')).toBeVisible();
    await button(card(page, name), 'Add').click();
    await expect(says(page, 'Not now')).toBeVisible();
    await expect(async () => {
      await button(card(page, name), 'Add').click({ timeout: 1000 });
      await expect(says(page, 'Template Added!')).toBeVisible({ timeout: 2000 });
    }).toPass();
    await expect(box(page, 'Workflow Title')).toHaveValue(name);
    await page.goBack();

    await toggle(page, name).click();
    await typeCard(page, '4242424242424242');
    await press(page, 'Enable Autopilot');
    await expect(row(page, name)).toHaveText([/Enabled/]);
    expect(await account.get(`${API}/workflows`)).toHaveLength(1);
  });

  test('from More, a published workflow stays off without a card, and starts once there is one', async ({
    page,
    signUp,
  }) => {
    const account = await signUp();
    const path = `${API}/workflows/create-from-workflow-template?includes=draft_version`;
    const { name, draft_version } = await account.post(path, { workflow_template_id: 4 });
    await account.post(`${API}/workflow-versions/${draft_version.id}/publish`);

    await page.goto('/more');
    await page.getByRole('button', { name: /Use events to trigger actions or agents/ }).click();
    await says(page, name).click();
    await expect(card(page, 'Action 1')).toContainText(/Send To\s*Me/);
    await toggle(page, name).click();
    await typeCard(page, '4242424242424242');
    expect((await stored(account, name)).paused_at).not.toBeNull();
    await press(page, 'Enable Autopilot');
    await expect(row(page, name)).toHaveText([/Enabled/]);
  });

  test('switching off what was paused elsewhere starts nothing', async ({ page, signUp, backEnd }) => {
    const account = await signUp();
    saveCard(backEnd.store, account.accountId, cardToken());
    const { id, name } = await account.post(`${API}/workflows/create-from-workflow-template`, {
      workflow_template_id: 1,
    });
    await page.goto(`/automations/workflow/${id}`);
    await expect(box(page, 'Workflow Title')).toHaveValue(name);

    await page.goto('/automations/workflows');
    const switchIt = async () => {
      await Promise.all([page.waitForResponse(/pause$/), toggle(page, name).click()]);
      await expect(says(page, 'All Changes Saved.')).toBeVisible();
    };
    await switchIt();
    expect(await stored(account, name)).toMatchObject({ paused_at: null, published_version: {} });
    await account.post(`${API}/workflows/${id}/pause`);
    await switchIt();
    await expect(toggle(page, name)).not.toBeChecked();
    expect((await stored(account, name)).paused_at).not.toBeNull();
  });
});

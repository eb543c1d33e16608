import type { Locator, Page } from '@playwright/test';
import { addDays, todayAt } from '../backend/jobs/times.ts';
import { saveCard } from '../backend/money/methods.ts';
import { cardToken } from '../backend/samples/cards.ts';
import { actions } from '../backend/workflows/actions.ts';
import { step } from '../backend/workflows/templates.ts';
import { triggers } from '../backend/workflows/triggers.ts';
import type { DraftStep } from '../backend/workflows/versions.ts';
import { pickPhotos } from './support/checklists.ts';
import { typeCard } from './support/paying.ts';
import { pressUntil } from './support/press-until.ts';
import { type Account, expect, phone, test } from './support/test.ts';
import { box, button, card, says } from './support/workflows.ts';

const API = 'api/v1/customer';
const SAVE = /save-draft$/;
/** With a source's name in it, a workflow is listed beside that source, from where it opens in the panel. */
const NAME = 'Airbnb Arrival Notes';

const read = (account: Account, id: number) =>
  account.get(`${API}/workflows/${id}?includes=published_version,draft_version`);
const valuesOf = (version?: { workflow_version_actions: { input_values: Record<string, unknown> }[] }) =>
  version?.workflow_version_actions.map(({ input_values }) => input_values) ?? [];

async function addWorkflow(account: Account, trigger_data: DraftStep, ...actions_data: DraftStep[]) {
  const { id } = await account.post(`${API}/workflows`, { name: NAME });
  const draft = { workflow_id: id, trigger_data, actions_data };
  const version = await account.post(`${API}/workflow-versions/save-draft`, draft);
  return { id: id as number, versionId: version.id as number, address: `/automations/workflow/${id}/edit` };
}

async function choose(within: Locator, field: string, option: string) {
  await within.getByRole('combobox', { name: field }).click();
  await within.page().getByRole('option', { name: option, exact: true }).click();
  await expect(within.page().getByRole('listbox')).toBeHidden();
}

async function fromMenu(within: Locator, entry: string) {
  await button(within, 'More').click();
  await within.page().getByRole('menuitem', { name: entry }).click();
}

async function typeAtEnd(field: Locator, text: string) {
  await field.focus();
  await field.press('ControlOrMeta+End');
  await field.pressSequentially(text);
}

async function publish(page: Page) {
  await button(page, 'Publish').click();
  await button(page.getByRole('alertdialog'), 'Publish').click();
}

async function openFromList(page: Page) {
  await pressUntil(box(page, 'Workflow Title'), page.getByRole('button', { name: NAME }));
  await expect(box(page, 'Workflow Title')).toHaveValue(NAME);
}

async function closePanel(page: Page) {
  await button(page, 'Close').first().click();
  await expect(box(page, 'Workflow Title')).toBeHidden();
}

function watchWrites(page: Page): string[] {
  const writes: string[] = [];
  page.on('request', (request) => {
    if (request.method() !== 'GET' && request.url().includes('/workflow')) writes.push(request.url());
  });
  return writes;
}

test('a host builds a workflow for large groups, and only the stay of such a group sends its mail', async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  saveCard(backEnd.store, account.accountId, cardToken());
  const place = {
    address1: '1 Cass Street',
    city: 'San Diego',
    zip: '92109',
    add_state: 'CA',
    country_code: 'US',
  };
  const { id: address_id } = await account.post(`${API}/addresses`, place);

  await page.goto('/automations/workflow/new/edit');
  await expect(box(page, 'Workflow Title')).toHaveValue('Workflow 0');
  await box(page, 'Workflow Title').fill('');
  await button(page, 'Publish').click();
  await expect(says(page, 'Please enter a title.')).toBeVisible();
  await box(page, 'Workflow Title').fill('Large Groups');
  await button(page, 'Reservation Created').click();
  const [condition, mail] = [card(page, 'Action 1'), card(page, 'Action 2')];
  await button(condition, 'Condition').click();
  await expect(says(page, 'Draft Saved.')).toBeVisible();
  await choose(condition, 'Choose Field', 'Guest Count');
  await choose(condition, 'Choose Condition', '(Number) Greater than');
  await condition.getByRole('spinbutton', { name: 'Enter Value' }).fill('2');

  await button(page, '+ Add Action').click();
  await button(mail, 'Send Email').click();
  await box(mail, 'To').fill('desk@example.com');
  await page.getByRole('radio', { name: 'Trigger only on some properties' }).check();
  await button(page, 'Publish').click();
  await expect(says(page, 'Subject is required.')).toBeVisible();
  await expect(says(page, 'Please select an option.')).toBeVisible();
  await page.getByRole('radio', { name: 'Trigger on all properties' }).check();
  await box(mail, 'Subject').fill('A large group is coming');

  const body = box(mail, 'Body');
  await body.pressSequentially('Beds for  & tea');
  for (let left = 0; left < 6; left++) await body.press('ArrowLeft');
  await button(mail, 'Add outputs from the Reservation Created trigger').click();
  await button(mail, 'Guest Count').click();
  await expect(body).toHaveText('Beds for Guest Count & tea');
  await button(body, 'Remove Guest Count').click();
  await expect(body).not.toContainText('Guest Count');
  await body.press('ControlOrMeta+End');
  await page.keyboard.press('ControlOrMeta+z');
  await expect(body).toContainText('Guest Count');
  await body.press('ControlOrMeta+End');
  await page.keyboard.type('\nThanks');
  await publish(page);
  await expect(page).toHaveURL(/automations\/workflows$/);

  const day = (offset: number) => addDays(todayAt({ timezone: 'America/Los_Angeles' }), offset);
  for (const total_guests of [2, 4]) {
    const days = { check_in_date: day(total_guests * 2), check_out_date: day(total_guests * 2 + 2) };
    await account.post(`${API}/guest-reservations`, { address_id, total_guests, ...days });
  }
  expect(await account.get('local/mails?to=desk@example.com')).toMatchObject([
    { text: 'Beds for 4 & tea\nThanks' },
  ]);
  await page.goto('/automations/workflow-history');
  await expect(page.locator('app-run-heading')).toHaveText([
    /Large Groups\s*Completed/,
    /Large Groups\s*Stopped/,
  ]);
});

test('slow saves lose no character and mix up no step', async ({ page, signIn }) => {
  const account = await signIn();
  const { id } = await addWorkflow(
    account,
    step(triggers.reservationCreated),
    step(actions.createTask, { title: 'Greet {{1.reservation.guest_name}}' }),
    step(actions.createTask, { title: 'Between' }),
    step(actions.createTask, { title: 'After {{2.task.title}}' }),
  );
  await page.route(SAVE, async (route) => {
    await new Promise((done) => setTimeout(done, 2000));
    await route.fallback();
  });
  await page.goto('/active-integrations');
  await openFromList(page);

  await typeAtEnd(box(card(page, 'Action 1'), 'Title'), ' warmly');
  await typeAtEnd(box(card(page, 'Action 3'), 'Title'), ' is');
  await fromMenu(card(page, 'Action 2'), 'Remove Action');
  await expect(card(page, 'Action 3')).toBeHidden();
  await typeAtEnd(box(card(page, 'Action 2'), 'Title'), ' done');
  await closePanel(page);
  await openFromList(page);

  await expect(box(card(page, 'Action 1'), 'Title')).toHaveText('Greet Guest Name warmly', {
    timeout: 15_000,
  });
  await expect(box(card(page, 'Action 2'), 'Title')).toHaveText('After Task Title is done');
  expect((await read(account, id)).draft_version.workflow_version_actions).toMatchObject([
    { step_id: 2, input_values: { title: 'Greet {{1.reservation.guest_name}} warmly' } },
    { step_id: 4, input_values: { title: 'After {{2.task.title}} is done' } },
  ]);
});

test('a failed save says so, publishes nothing and keeps the text', async ({ page, signIn }) => {
  const account = await signIn();
  const request = step(actions.conciergeAction, { body: 'Please bring' });
  const { id } = await addWorkflow(account, step(triggers.reservationCreated), request);
  await page.route(SAVE, (route) => route.fulfill({ status: 503, json: { message: 'Not now' } }));
  await page.clock.install();
  await page.goto('/active-integrations');
  await openFromList(page);

  await typeAtEnd(box(page, 'Instructions'), ' fresh towels today');
  await expect(button(page, 'Try Again').last()).toBeVisible();
  const writes = watchWrites(page);
  await Promise.all([page.waitForResponse(SAVE), button(page, 'Publish').click()]);
  await expect(button(page, 'Try Again').last()).toBeVisible();
  await expect(says(page, 'Draft Saved.')).toBeHidden();
  await closePanel(page);
  await openFromList(page);
  await expect(box(page, 'Instructions')).toHaveText('Please bring fresh towels today');
  expect(writes.filter((address) => !SAVE.test(address))).toEqual([]);

  await page.unroute(SAVE);
  // Nobody is this quick: the application refuses the fourth identical request within a second.
  await page.clock.fastForward(1000);
  await publish(page);
  await expect(box(page, 'Instructions')).toBeHidden();
  const { published_version, paused_at } = await read(account, id);
  expect([valuesOf(published_version), paused_at]).toEqual([
    [{ body: 'Please bring fresh towels today' }],
    null,
  ]);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a popular workflow is made and filled once', async ({ page, signUp }) => {
    const account = await signUp();
    await page.goto('/automations/workflow/new/start');
    await page.getByRole('searchbox', { name: 'Search workflows...' }).fill('issues');
    await page.getByRole('button', { name: /^When an issue is reported/ }).click();
    const subject = box(card(page, 'Action 2'), 'Subject');
    await expect(subject).toHaveText('Issue at Property Name');
    await typeAtEnd(subject, '!');
    await fromMenu(card(page, 'Action 1'), 'Remove Action');
    await button(page, '+ Add Action').click();
    await button(page, 'Send Text Message').click();
    await expect(button(page, 'Request Action')).toBeVisible();
    await page.goBack();
    await expect(button(card(page, 'Action 2'), 'Send Text Message')).toBeVisible();
    await page.reload();

    await expect(box(card(page, 'Action 1'), 'Subject')).toHaveText('Issue at Property Name!');
    await expect(button(page, 'Delete Workflow')).toHaveCount(0);
    const workflows = await account.get(`${API}/workflows?includes=draft_version`);
    expect(workflows).toHaveLength(1);
    expect(valuesOf(workflows[0].draft_version)).toMatchObject([
      { subject: 'Issue at {{1.property.name}}!' },
    ]);
  });

  test('publishing without the address that a workflow listens to leads to its field', async ({
    page,
    signIn,
  }) => {
    const request = step(actions.conciergeAction, { body: 'Please call back' });
    const { address } = await addWorkflow(await signIn(), step(triggers.inboundEmail), request, request);
    await page.goto(address);
    await button(page, 'Publish').click();
    const field = box(page, 'Email Address');
    await expect(field).toBeInViewport();
    await expect(field).toHaveAccessibleDescription('Email Address is required.');
    await field.fill('desk');
    await expect(field).toHaveAccessibleDescription('');
  });

  test('publishing waits for a picture on its way, and for a card', async ({ page, signUp }) => {
    const account = await signUp();
    const mail = step(actions.sendEmail, { to: 'desk@example.com', subject: 'Hi', body: 'See the picture.' });
    const { id, address } = await addWorkflow(account, step(triggers.reservationCreated), mail);
    const upload = Promise.withResolvers<void>();
    await page.route(/workflow-attachments/, (route) => upload.promise.then(() => route.fallback()));
    await page.goto(address);
    await pickPhotos(page, button(page, 'Add Attachment'), 1);
    await expect(says(page, 'Saving Draft...')).toBeVisible();
    await button(page, 'Publish').click();
    upload.resolve();
    await button(page.getByRole('alertdialog'), 'Publish').click();

    await typeCard(page, '4242424242424242');
    expect((await read(account, id)).published_version).toBeNull();
    await button(page, 'Enable Autopilot').click();
    await expect(page).toHaveURL(/automations\/summary$/);
    const { published_version, paused_at } = await read(account, id);
    expect([valuesOf(published_version), paused_at]).toMatchObject([
      [{ attachments: [expect.stringMatching(/0\.png$/)] }],
      null,
    ]);
  });
});

test('publishing a workflow that is off says that it will run', async ({ page, signIn }) => {
  const account = await signIn();
  const request = step(actions.conciergeAction, { body: 'Please bring towels' });
  const { id, versionId, address } = await addWorkflow(account, step(triggers.reservationCreated), request);
  await account.post(`${API}/workflow-versions/${versionId}/publish`);
  await page.goto(address);
  await typeAtEnd(box(page, 'Instructions'), ' today');
  await button(page, 'Publish').click();
  await expect(page.getByRole('alertdialog')).toContainText('Publishing it switches it on.');
  await button(page.getByRole('alertdialog'), 'Publish').click();
  await expect.poll(async () => (await read(account, id)).paused_at).toBeNull();
});

test('the Delete key removes a whole chip, like a single letter', async ({ page, signIn }) => {
  const request = step(actions.conciergeAction, { body: '{{1.reservation.guest_name}} comes' });
  const { address } = await addWorkflow(await signIn(), step(triggers.reservationCreated), request);
  await page.goto(address);
  const text = box(page, 'Instructions');
  await text.click();
  await page.keyboard.press('Home');
  await page.keyboard.type('Dear ');
  await expect(text).toHaveText('Dear Guest Name comes');
  await page.keyboard.press('Delete');
  await expect(text).toHaveText('Dear comes');
});

test('a member reads a draft, and is offered no change', async ({ page, signIn }) => {
  const request = step(actions.conciergeAction, { body: 'Greet {{1.reservation.guest_name}}' });
  const { address } = await addWorkflow(await signIn(), step(triggers.reservationCreated), request);
  await signIn('rental.manager@example.com');
  await page.goto(address);
  await expect(card(page, 'Action 1')).toContainText('Greet Guest Name');
  await expect(page.locator('app-edit-workflow-page').getByRole('textbox')).toHaveCount(0);
  await expect(page.getByRole('button', { name: /^(Publish|Delete Workflow)$/ })).toHaveCount(0);
});

test('only what the person changes is written, and the rest goes out as it came', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const rule = (operator: string, right_value: string) => ({ left_value: '{{1.a}}', operator, right_value });
  const rules = [
    rule('money_greater_than', '1250'),
    rule('text_contains', '$5'),
    rule('date_equals', '03/04/2031'),
  ];
  const mail = { to: 'a@example.com', subject: 'Hi', body: 'One<div><font>Two</font></div>', later: [1] };
  const hook = step(triggers.inboundWebhook, { token: 'abcde', example_payload: '{"a": 1}', later: true });
  const { id, versionId, address } = await addWorkflow(
    account,
    hook,
    step(actions.condition, { filter_groups: [rules] }),
    step(actions.sendEmail, mail),
  );
  await account.post(`${API}/workflow-versions/${versionId}/publish`);
  const writes = watchWrites(page);
  await page.goto(address);
  const values = box(page, 'Enter Value');
  await expect(values.nth(0)).toHaveValue('$12.50');
  await expect(values.nth(2)).toHaveValue('March 4, 2031');
  await expect(button(page, 'Publish')).toBeDisabled();
  await box(page, 'Body').click();
  await fromMenu(card(page, 'Trigger'), 'Change Trigger');
  await expect(says(page, 'Select a trigger to add actions.')).toBeVisible();
  await page.reload();

  await values.nth(0).fill('1250.5');
  await expect(says(page, 'Draft Saved.')).toBeVisible();
  expect(writes).toHaveLength(1);
  const { draft_version } = await read(account, id);
  expect(draft_version.workflow_version_trigger.input_values).toEqual(hook.input_values);
  expect(valuesOf(draft_version)).toEqual([
    { filter_groups: [rules.with(0, rule('money_greater_than', '125050'))] },
    mail,
  ]);
});

test('choosing an integration fills the fields that depend on it, or changes nothing if that fails', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const request = step(actions.integrationRequest, { url: '/mine' });
  const { id, address } = await addWorkflow(account, step(triggers.reservationCreated), request);
  await page.goto(address);
  const action = card(page, 'Action 1');
  await page.route(/workflow_step_input_values/, (route) =>
    route.fulfill({ status: 422, json: { message: 'Not now' } }),
  );
  await choose(action, 'Integration', 'Beds24');
  await expect(says(page, 'Not now')).toBeVisible();
  await expect(action.getByRole('combobox', { name: 'Integration' })).not.toContainText('Beds24');
  await expect(box(action, 'URL')).toHaveText('/mine');

  await page.unrouteAll();
  await choose(action, 'Integration', 'Beds24');
  await expect(box(action, 'URL')).toHaveText('/reservations/Confirmation Code');
  await expect(box(action, 'Authorization')).toBeHidden();
  await choose(action, 'Integration', '+ Add Integration');
  await expect(page).toHaveURL(/integrations\/all$/);
  await expect
    .poll(async () => valuesOf((await read(account, id)).draft_version))
    .toMatchObject([
      {
        entity_type_id: 1,
        url: '/reservations/{{1.reservation.code}}',
        payload: expect.stringMatching(/^<pre/),
      },
    ]);
});

test('pictures and emptied texts are saved, a draft from another device appears, and the workflow is deleted', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const trigger = step(triggers.reservationCreated);
  const { id, address } = await addWorkflow(account, trigger, step(actions.sendEmail, { subject: 'Old' }));
  const stored = async () => valuesOf((await read(account, id)).draft_version);
  await page.goto(address);
  await pickPhotos(page, button(page, 'Add Attachment'), 1);
  await expect.poll(stored).toMatchObject([{ attachments: [expect.stringMatching(/0\.png$/)] }]);
  await button(page, 'Remove Attachment').click();
  await box(page, 'Subject').fill('');
  await expect.poll(stored).toEqual([{ subject: '', attachments: [] }]);
  await fromMenu(card(page, 'Action 1'), 'Remove Action');
  await expect.poll(stored).toEqual([]);
  await expect(says(page, 'Draft Saved.')).toBeVisible();

  const actions_data = [step(actions.conciergeAction, { body: 'From my phone' })];
  await account.post(`${API}/workflow-versions/save-draft`, {
    workflow_id: id,
    trigger_data: trigger,
    actions_data,
  });
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(box(page, 'Instructions')).toHaveText('From my phone');

  await button(page, 'Delete Workflow').last().click();
  await button(page.getByRole('alertdialog'), 'Delete').click();
  await expect(page).toHaveURL(/automations\/workflows$/);
  expect((await account.send('GET', `${API}/workflows/${id}`)).status).toBe(404);
});

/*
 * Checks that the onboarding pages for inventory, assets and workflows can be saved again after a
 * failure without doubling or losing anything. The tests provoke lost answers, refused requests or
 * a missing connection, and press the button again until the page reports success. Apart from the
 * last one, which relies on the messages, they then read the account to count what was really
 * stored. Where a goal's step is involved, its state is read as well, because it may turn to done
 * only after the items are saved.
 */
import type { Page } from '@playwright/test';
import { choose } from './support/choose.ts';
import { failOnce, loseAnswer } from './support/failing-requests.ts';
import { addProperties, chooseGoals } from './support/new-account.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';

/**
 * The goals bring the steps that stateOf looks up, and the three properties are the reason why the
 * counts below are multiples of three.
 */
async function begin(account: Account): Promise<void> {
  await chooseGoals(account);
  await addProperties(account, 'Home', 'Cabin', 'Loft');
}

/**
 * Searches the steps of all goals and takes the first with this title. The `!` is gone at run
 * time, so an unknown title ends in a TypeError instead of a state.
 */
async function stateOf(account: Account, title: string): Promise<string> {
  const goals: { user_goal_steps: { title: string; state: string }[] }[] = await account.get(
    `${API}/user-goals`,
  );
  return goals.flatMap(({ user_goal_steps }) => user_goal_steps).find((step) => step.title === title)!.state;
}

/** How often the account has each item. */
async function itemsOf(account: Account): Promise<Record<string, number>> {
  // The large page size keeps the list in one answer. With a shorter page the counts would come
  // out too low.
  const items: { name: string }[] = await account.get(`${API}/room-objects?per_page=1000`);
  return Object.fromEntries(
    [...Map.groupBy(items, ({ name }) => name)].map(([name, { length }]) => [name, length]),
  );
}

/**
 * Returns the promise of the assertion, so a call without `await` would check nothing in time.
 */
const toast = (page: Page, text: string) => expect(page.getByText(text)).toBeVisible();

test('restocks every property once, though an answer is lost and the step is not marked at first', async ({
  page,
  signUp,
}) => {
  const account = await signUp();
  await begin(account);
  // Two failures are laid on successive requests of the same save. The first press ends at the
  // lost answer, the second gets past the items and fails at the marking, and the third succeeds.
  await loseAnswer(page, 'room-objects/create-many');
  await failOnce(page, 'user-goal-steps/*/mark-as-done', 'POST');
  await page.goto('/onboarding/inventoryAutomation');
  await expect(page.getByRole('listitem').filter({ hasText: 'Toilet Paper' })).toHaveText(
    'Toilet Paper (Current: 40 / Min: 10 / Max: 60)',
  );

  const soap = page.getByRole('listitem').filter({ hasText: 'Dish Soap' });
  await choose(page, 'Item Name', 'Dish Soap');
  await page.getByRole('button', { name: '+ Add Item' }).click();
  // The list already holds Dish Soap, so adding it makes two rows. Removing one row takes both
  // away, as removal goes by the item and not by the row.
  await expect(soap).toHaveCount(2);
  await soap.first().getByRole('button', { name: 'Remove Dish Soap' }).click();
  await expect(soap).toHaveCount(0);

  const save = page.getByRole('button', { name: 'Save Items' });
  await page.getByLabel('eg: Amazon').fill('The corner shop');
  await save.click();
  await toast(page, 'No connection.');
  // Dish Soap is chosen again but "+ Add Item" is not pressed. What still stands in the form must
  // be saved too, as the last check of this test shows.
  await choose(page, 'Item Name', 'Dish Soap');
  await expect(page.getByLabel('Current #')).toHaveValue('3');
  // The suggested 3 is cleared to show that an empty field is stored as null and not as 0.
  await page.getByLabel('Current #').fill('');
  await save.click();
  await toast(page, 'Out of order.');
  // The items are stored by now, but the step must stay open as long as its marking has failed.
  expect(await stateOf(account, 'Add inventory')).toBe('open');
  await save.click();
  await toast(page, 'Items saved succesfully');

  expect(await stateOf(account, 'Add inventory')).toBe('done');
  const items = await itemsOf(account);
  // Twelve kinds, each found three times, make 36 items: one per kind and property, despite three
  // presses. The set of counts equals {3} only if no kind differs.
  expect(Object.keys(items)).toHaveLength(12);
  expect(new Set(Object.values(items))).toEqual(new Set([3]));
  expect(await account.get(`${API}/room-objects?filters[name_search]=Dish Soap`)).toMatchObject(
    Array(3).fill({ current_quantity: null, min_quantity: 1, where_to_order: 'The corner shop' }),
  );
});

test.describe('on a phone', () => {
  test.use(phone);

  test('adds the assets that are missing, and marks the step only once they are saved', async ({
    page,
    signUp,
  }) => {
    const account = await signUp();
    await begin(account);
    const [home]: { id: number }[] = await account.get(`${API}/addresses`);
    const categories: { id: number; name: string }[] = await account.get(`${API}/genome/categories`);
    const category_id = categories.find(({ name }) => name === 'Refrigerator')!.id;
    // Just the first of the three properties gets a refrigerator beforehand, so saving has to fill
    // up the other two and count this one as present.
    const present = { address_ids: [home!.id], room_objects: [{ category_id }] };
    await account.post(`${API}/room-objects/create-many`, present);
    await failOnce(page, 'room-objects/create-many', 'POST');
    await page.goto('/onboarding/selectMaintenance');
    await page.getByRole('button', { name: 'Start With Popular Items' }).click();

    const rows = page.getByRole('listitem');
    await expect(rows.filter({ hasText: 'Refrigerator' })).toHaveCount(1);
    // Toilet Paper belongs to the inventory page, and the combined stove is not offered here,
    // although Stove is.
    await expect(rows.filter({ hasText: /Stove \+ Oven Combo|Toilet Paper/ })).toHaveCount(0);
    await page.getByRole('button', { name: '+ Add Item' }).click();
    await expect(page.getByText('Please select an item.')).toBeVisible();
    await choose(page, 'Add new item', 'Refrigerator');
    await page.getByRole('button', { name: '+ Add Item' }).click();
    // A second refrigerator is added on purpose and appears at the top, so the list now asks for
    // two in each property.
    await expect(rows.first()).toHaveText('Refrigerator');
    await page.getByRole('button', { name: 'Remove Sofa' }).click();

    const save = page.getByRole('button', { name: 'Save Items' });
    await save.click();
    await toast(page, 'Out of order.');
    // After the refused request the account still holds nothing but the refrigerator from the
    // start, and the step is open.
    expect([await stateOf(account, 'Add assets'), await itemsOf(account)]).toEqual([
      'open',
      { Refrigerator: 1 },
    ]);
    await save.click();
    await toast(page, 'Items saved succesfully');
    expect(await stateOf(account, 'Add assets')).toBe('done');
    // Two refrigerators for three properties are 6, of which one was there and five are new.
    // Ignoring the present one would give 7. Stove has one row, hence 3.
    expect(await itemsOf(account)).toMatchObject({ Refrigerator: 6, Stove: 3 });
    expect(await itemsOf(account)).not.toHaveProperty('Sofa');
  });
});

test('makes each chosen workflow once, and removes those that were unselected', async ({ page, signUp }) => {
  const account = await signUp();
  const templates: { id: number; name: string }[] = await account.get(`${API}/workflow-templates`);
  // These two exist before the page is opened. One stays selected and must not be made again, the
  // other is unselected and must be deleted.
  for (const name of ['Job Alert', 'Friendly Reminder Email']) {
    const workflow_template_id = templates.find((template) => template.name === name)!.id;
    await account.post(`${API}/workflows/create-from-workflow-template`, { workflow_template_id });
  }
  await loseAnswer(page, 'workflows/create-from-workflow-template');
  await page.goto('/onboarding/automateWorkflows');

  const template = (name: string) => page.getByRole('checkbox', { name });
  // The clicks below toggle, so the preselection has to be in place first. Clicking earlier could
  // turn a box the wrong way.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(4);
  await template('Job Alert').click();
  await template('Airbnb: Welcome').click();
  await page.getByLabel('Describe any workflows').fill('Text me when a guest is late.');
  await page.getByRole('button', { name: 'Save' }).click();
  const question = page.getByRole('alertdialog', { name: 'Delete Workflow?' });
  await expect(question).toContainText('This deletes Job Alert.');
  await question.getByRole('button', { name: 'Delete' }).click();
  // The failure is shown inside the question, which stays open so that the same button can repeat
  // the save.
  await expect(question).toContainText('No connection.');
  await question.getByRole('button', { name: 'Delete' }).click();
  await toast(page, 'Workflows saved succesfully');

  const workflows: { name: string }[] = await account.get(`${API}/workflows`);
  // Four were selected, Job Alert went and the Airbnb one came, so four remain. The names are
  // sorted because their order does not matter here, and a workflow made twice would lengthen the
  // list.
  expect(workflows.map(({ name }) => name).sort()).toEqual([
    'Airbnb: Welcome the Guest',
    'Friendly Reminder Email',
    'Job Scheduled Email',
    'Same Day Job Scheduled Email',
  ]);
  const requests = await account.get(`${API}/concierge-items`);
  // The described wish is sent as a request of its own, and the repeated save must not send it
  // twice.
  expect(requests).toHaveLength(1);
  expect(requests[0].metadata.request_data).toMatchObject({
    subject: 'Request Workflow(s)',
    body: 'Text me when a guest is late.',
  });
});

test('makes several workflows at the second press after one without a connection', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.goto('/onboarding/automateWorkflows');
  const save = page.getByRole('button', { name: 'Save' });
  // The page must have its templates before the connection is cut, or there would be nothing to
  // save.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(4);
  await page.context().setOffline(true);
  await save.click();
  await toast(page, 'No connection.');
  await page.context().setOffline(false);
  await save.click();
  await toast(page, 'Workflows saved succesfully');
});

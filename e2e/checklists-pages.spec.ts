import type { Page } from '@playwright/test';
import { addSampleList } from '../backend/samples/checklists.ts';
import type { CalendarViewDay } from '../src/models/calendar-view-day.ts';
import type { ToDoCard } from '../src/models/to-do-card.ts';
import { pickPhotos, refuse } from './support/checklists.ts';
import { loseAnswer } from './support/failing-requests.ts';
import { openWith } from './support/open-with.ts';
import { pressUntil } from './support/press-until.ts';
import { type Account, test as base, expect, phone } from './support/test.ts';

const api = 'api/v1/customer';

interface Lake {
  account: Account;
  values: { taskListId: number; addressId: number; roomId: number };
  cards: () => Promise<ToDoCard[]>;
}

const test = base.extend<{ lake: Lake }>({
  lake: async ({ backEnd, signIn }, use) => {
    const account = await signIn();
    const list = addSampleList(backEnd.store, account.accountId, { title: 'Lake House' }, [
      {
        name: 'Porch',
        items: [
          { title: 'Sweep steps', note: 'Start at the top', photos: [{ photo: 'The steps', motif: 1 }] },
          { title: 'Take Before Video', task_type: 'take_before_video' },
          {
            title: 'Count candles',
            counts: { name: 'Candles', category_id: null, item_id: null },
            options: [
              { name: 'Take Inventory', notes: 'Count # of Candles' },
              { name: 'Text Area', notes: 'Which of the lanterns need a new glass or a new wick?' },
            ],
          },
        ],
      },
      { name: 'Dock', items: [] },
    ]);
    const properties: { id: number; address_name: string }[] = await account.get(`${api}/addresses`);
    const addressId = properties.find(({ address_name }) => address_name === 'Sunset Loft')!.id;
    await use({
      account,
      values: { taskListId: list.id, addressId, roomId: list.card_ids[0]! },
      cards: () => account.get(`${api}/task-lists/${list.id}/tasks?includes=tasks,notes,photos`),
    });
  },
});

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true }).last();
const toDoOf = async (lake: Lake, title: string) =>
  (await lake.cards()).flatMap(({ tasks }) => tasks).find((toDo) => toDo.title === title)!;

async function choose(page: Page, name: string, option: string) {
  await page.getByRole('combobox', { name }).last().click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

test('a to-do goes onto two cards once, each with all photos, though an answer is lost and an upload fails', async ({
  page,
  lake,
}) => {
  await openWith(page, 'card', lake.values);
  await button(page, 'Add').click();
  await button(page, 'Add Checklist Item').click();
  await page.getByRole('combobox', { name: 'To-Do' }).fill('Look at the rails');
  await field(page, 'Dock').check();
  await pickPhotos(page, button(page, 'Add Photos'), 2);
  await field(page, 'Add the photo caption').fill('Loose');
  await button(page, '+ Collect Information').click();
  await field(page, 'Field Label (what should the pro do?)').fill('State');
  await choose(page, 'Field Type', 'Select');
  await button(page, 'Add Option').click();
  await field(page, 'Option 1 Label').fill('Good, firm');
  await button(page, 'Add Checklist Item').click();
  await expect(page.getByText('Please add at least 2 options')).toBeVisible();
  await expect(page.getByText('Please remove any commas from the option label.')).toBeVisible();
  await field(page, 'Option 1 Label').fill('Good');
  await button(page, 'Add Option').click();
  await field(page, 'Option 2 Label').fill('Worn');

  await loseAnswer(page, 'tasks');
  await button(page, 'Add Checklist Item').click();
  await expect(page.getByText('No connection.')).toBeVisible();
  await refuse(page, /photo-notes$/, 3);
  await button(page, 'Add Checklist Item').click();
  await expect(page.getByText('Not now')).toBeVisible();
  await field(page, 'Add the photo caption').fill('Very loose');
  await button(page, 'Add Checklist Item').click();
  await expect(field(page, 'Option 1 Label')).toBeHidden();
  await expect(page.getByText('Select: State: Good, Worn')).toBeVisible();
  for (const { tasks } of await lake.cards()) {
    const added = tasks.filter(({ title }) => title === 'Look at the rails');
    expect(added.map(({ photo_notes }) => photo_notes?.map((photo) => photo.photo_note_caption))).toEqual([
      [null, 'Very loose'],
    ]);
  }
});

test('a hidden count field stays until the inventory section is closed', async ({ page, lake }) => {
  await openWith(page, 'card', lake.values);
  await button(page, 'Count candles').click();
  await choose(page, 'Item Category', 'Toilet Paper');
  await button(page, 'Save Checklist Item').click();
  // While the form fades out, its "Remove" is still there.
  await expect(page.getByRole('dialog')).toBeHidden();
  await pressUntil(button(page, 'Remove'), button(page, 'Count candles'));
  expect((await toDoOf(lake, 'Count candles')).options).toMatchObject([
    { name: 'Take Inventory' },
    { notes: 'Which of the lanterns need a new glass or a new wick?' },
  ]);
  await button(page, 'Remove').click();
  await button(page, 'Save Checklist Item').click();
  await expect(field(page, 'Mark as Important')).toBeHidden();
  expect(await toDoOf(lake, 'Count candles')).toMatchObject({
    room_object: null,
    options: [{ name: 'Text Area' }],
  });
});

test('a to-do is tied to an item, and its photo is deleted with the save', async ({ page, lake }) => {
  const { id: toDoId } = await toDoOf(lake, 'Sweep steps');
  await openWith(page, 'edit-to-do', { ...lake.values, toDoId });
  await choose(page, 'Estimated Time', '7 minutes');
  await page.getByRole('radio', { name: 'Toilet Paper', exact: true }).check();
  await button(page, 'add a custom count field').click();
  await page.getByRole('radio', { name: 'None', exact: true }).click();
  await button(page, 'Cancel').click();
  await expect(page.getByRole('radio', { name: 'Toilet Paper', exact: true })).toBeChecked();
  await button(page, 'Delete Photo').click();
  await refuse(page, /photo-notes\/\d+$/);
  await button(page, 'Save Changes').click();
  await expect(page.getByText('Not now')).toBeVisible();
  await button(page, 'Save Changes').click();
  await expect(button(page, 'Card Info')).toBeVisible();
  expect(await toDoOf(lake, 'Sweep steps')).toMatchObject({
    estimated_time: 7,
    photo_notes: [],
    room_object: { name: 'Toilet Paper' },
    options: [{ name: 'Take Inventory', notes: 'Count # of Toilet Papers', required: true }],
  });
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a card is put in order, gets a photo and a name, and is deleted', async ({ page, lake }) => {
    await openWith(page, 'card', lake.values);
    await field(page, 'Edit Priorities').click();
    const items = page.locator('vesk-drag-drop li');
    await refuse(page, /set-tasks-display-order/);
    await button(page, 'Move Up').press('Enter');
    await expect(page.getByText('Not now')).toBeVisible();
    await expect(items).toHaveText(['Sweep steps', 'Count candles']);
    await button(page, 'Move Up').press('Enter');
    await expect
      .poll(async () => (await lake.cards())[0]?.tasks.map(({ title }) => title))
      .toEqual(['Count candles', 'Take Before Video', 'Sweep steps']);

    await button(page, 'Add').click();
    await pickPhotos(page, button(page, 'Add Photos'), 1);
    await field(page, 'Add Caption').fill('Swing');
    await loseAnswer(page, 'photo-notes');
    await button(page, 'Save').click();
    await expect(page.getByText('No connection.')).toBeVisible();
    await button(page, 'Save').click();
    await button(page, 'Card Info').click();
    await field(page, 'Card Name').fill('Veranda');
    await field(page, 'Add the photo caption').fill('Old swing');
    await button(page, 'Save Changes').click();
    await expect(page.getByText('Old swing')).toBeVisible();
    expect((await lake.cards())[0]).toMatchObject({ name: 'Veranda', photos: [{ type: 'group' }] });

    await button(page, 'Delete Card').click();
    await button(page, 'Confirm').click();
    await expect(page).toHaveURL(/to-dos$/);
    expect(await lake.cards()).toMatchObject([{ name: 'Dock' }]);
  });

  test('a card is added once, though it first fails to reach the list, and is removed', async ({
    page,
    lake,
  }) => {
    await openWith(page, 'add-card', lake.values);
    await page.getByRole('combobox', { name: 'Card Name' }).fill('family');
    await page.getByRole('option', { name: 'Living Room / Family Room' }).click();
    await refuse(page, /add-to-task-list/);
    await button(page, 'Add Card').click();
    await expect(page.getByText('Not now')).toBeVisible();
    await refuse(page, /address-task-groups$/);
    await button(page, 'Add Card').click();
    await expect(page.getByRole('group', { name: 'Living Room', exact: true })).toBeVisible();

    await openWith(page, 'remove-room', lake.values);
    await button(page, 'Delete Porch').click();
    await button(page, 'Delete Room').click();
    await expect.poll(lake.cards).toMatchObject([{ name: 'Dock' }, { name: 'Living Room' }]);
  });

  test('the size of a home gives a checklist, which the editor opens', async ({ page, lake }) => {
    await openWith(page, 'create-list', { addressId: lake.values.addressId, addressName: 'Sunset Loft' });
    await choose(page, 'Number of Bedrooms', '3');
    const sent = page.waitForRequest(/home-size/);
    await button(page, 'Create Checklist').click();
    expect((await sent).postDataJSON()).toEqual({
      address_id: lake.values.addressId,
      address_instructions: { beds: 3, baths: 2, floors_amount: 2 },
    });
    await expect(page).toHaveURL(/to-dos$/);
    await expect(page.getByRole('group', { name: /^Bedroom/ }).first()).toBeVisible();
  });
});

test('a list is put on a job and made the default, and the job is given another choice', async ({
  page,
  lake,
}) => {
  const { taskListId, addressId } = lake.values;
  await openWith(page, 'apply-to-jobs', { taskListId, addressId });
  await button(page, 'Show More Jobs').click();
  await expect(button(page, 'Show More Jobs')).toBeHidden();
  await page.getByRole('listitem').getByRole('checkbox', { disabled: false }).last().check();
  await field(page, 'Use as default list for future jobs').check();
  const sent = page.waitForRequest(/assign-address-task-list-jobs/);
  await button(page, 'Save Changes').click();
  const [jobId] = (await sent).postDataJSON().job_ids;
  await expect(page).toHaveURL(/checklists$/);
  const listOfJob = async () => {
    const days: CalendarViewDay[] = await lake.account.get(`${api}/calendar-view`);
    return days.flatMap(({ jobs = [] }) => jobs).find(({ id }) => id === jobId)?.task_list?.id;
  };
  expect(await listOfJob()).toBe(taskListId);

  await openWith(page, 'apply-to-jobs', { taskListId, addressId });
  await expect(field(page, 'Use as default list for future jobs')).toBeChecked();
  await field(page, 'Use as default list for future jobs').uncheck();
  await button(page, 'Save Changes').click();
  await expect(page.getByText('Updates saved.')).toBeVisible();

  await openWith(page, 'apply-to-job', { jobId });
  await expect(page.getByText('Before Videos')).toBeVisible();
  await refuse(page, /assign-address-task-list-jobs/);
  await choose(page, 'Checklist', "Don't Use Checklists");
  await expect(page.getByText('Not now')).toBeVisible();
  await expect(page.getByRole('combobox', { name: 'Checklist' })).toHaveText('Lake House');
  await choose(page, 'Checklist', "Don't Use Checklists");
  await expect(page.getByText('Changed saved.')).toBeVisible();
  expect(await listOfJob()).toBeUndefined();
});

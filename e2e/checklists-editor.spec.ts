/*
 * Edits checklists in the browser, in the panel of the checklists page and on a phone's to-dos
 * page, and mostly compares the result with what the back end then holds. The stored fixture signs
 * in and adds a small list before the test opens a page, and the function it hands over reads that
 * list again through the API. Slow, refused and lost requests are arranged just before the action
 * they are meant for. Where a save may outlast the editor, the stored list is polled instead of
 * read once.
 */
import type { Locator, Page } from '@playwright/test';
import { addSampleList } from '../backend/samples/checklists.ts';
import type { ToDoCard } from '../src/models/to-do-card.ts';
import { pickPhotos, refuse } from './support/checklists.ts';
import { breakLine, loseAnswer } from './support/failing-requests.ts';
import { pressUntil } from './support/press-until.ts';
import { test as base, expect, phone } from './support/test.ts';

const TITLE = 'Lake House';
/**
 * Matches the address of a single to-do, but not the one that ends in /tasks, where new ones are
 * made.
 */
const TO_DO = /\/task-lists\/\d+\/tasks\/\d+$/;

/** Signs in to an account whose newest list is a small one, and tells what the back end holds of it. */
const test = base.extend<{ stored: (title?: string) => Promise<ToDoCard[]> }>({
  // Signing in and adding the list happen when a test names this fixture, even if it never calls
  // the function.
  stored: async ({ backEnd, signIn }, use) => {
    const account = await signIn();
    const video = { title: 'Take Before Video', task_type: 'take_before_video' } as const;
    // Porch holds three tasks and one text, which the back end returns apart: tasks[0] is "Sweep
    // steps", tasks[1] the video and tasks[2] "Water ferns". Dock starts empty, so whatever is
    // found there was made by the test.
    addSampleList(backEnd.store, account.accountId, { title: TITLE }, [
      {
        name: 'Porch',
        items: [{ title: 'Sweep steps' }, video, { text: 'Key is under the mat' }, { title: 'Water ferns' }],
      },
      { name: 'Dock', items: [] },
    ]);
    await use(async (title = TITLE) => {
      // The large page size keeps the list from falling onto a later page.
      const all: { id: number; title: string }[] = await account.get(
        'api/v1/customer/task-lists?per_page=1000',
      );
      // The title is compared by its beginning, so copies count too. Unless exactly one list fits,
      // the result is empty, and a duplicate makes the expectation fail instead of going
      // unnoticed.
      const lists = all.filter((list) => list.title.startsWith(title));
      if (lists.length !== 1) return [];
      return account.get(`api/v1/customer/task-lists/${lists[0]!.id}/tasks?includes=tasks,notes,photos`);
    });
  },
});

/**
 * Exact names keep "Save" from also finding "Save Photos", and "Photo" from finding "Add Photo".
 */
const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
const section = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const titleField = (page: Page) => page.getByLabel('What needs to be done?');
/**
 * Tasks and notes arrive as two arrays but share one order, so they are merged and sorted by
 * number, which puts 10 after 2. A task is told by its title, a text by its body.
 */
const orderOf = ({ tasks, notes }: ToDoCard) =>
  [...tasks, ...notes]
    .sort((a, b) => Number(a.order) - Number(b.order))
    .map((item) => ('title' in item ? item.title : item.body));

const listInMain = (page: Page) => page.getByRole('main').getByText(TITLE, { exact: true });

async function openInPanel(page: Page) {
  await listInMain(page).click();
  await expect(section(page, 'Porch')).toBeVisible();
}

async function delayWrites(page: Page, time: number) {
  // Reads pass at once. With fallback, route handlers that were added earlier still get their
  // turn.
  await page.route('**/api/**', async (route) => {
    if (route.request().method() !== 'GET') await new Promise((done) => setTimeout(done, time));
    await route.fallback();
  });
}

test('on a slow line every character is saved, whichever way an editor is left', async ({ page, stored }) => {
  // Each request is held for a second below, so the test gets three times the usual timeout.
  test.slow();
  await page.goto('/checklists');
  await openInPanel(page);
  // Added after the panel has opened, so that opening is not slowed. Unlike delayWrites, it holds
  // reads as well.
  await page.route('**/api/**', async (route) => {
    await new Promise((done) => setTimeout(done, 1000));
    await route.fallback();
  });

  await button(page, 'Sweep steps').click();
  await titleField(page).fill('');
  await titleField(page).pressSequentially('Wipe blinds outside');
  await page.keyboard.press('Enter');
  // 29 characters at 80 ms take about 2.3 seconds, longer than a request is held, so typing goes
  // on while a save begun by Enter is under way.
  await page.getByLabel('Notes (optional)').pressSequentially('Both sides, and the cords too', { delay: 80 });
  await button(page, 'Important').click();
  // Opening another item is one way to leave the editor; Escape below, which closes the whole
  // panel, is another. Neither is preceded by a press on Save.
  await button(page, 'Water ferns').click();
  // Moves the caret behind the title, so that the next words are added to it.
  await titleField(page).press('End');
  await page.keyboard.type(' twice');
  await page.keyboard.press('Escape');
  await expect(section(page, 'Porch')).toBeHidden();

  // The panel is gone before the held requests have to be finished, so the list is read until they
  // have arrived. The empty object stands for the video, which may have any content.
  await expect
    .poll(async () => (await stored())[0]!.tasks, { timeout: 10_000 })
    .toMatchObject([
      { title: 'Wipe blinds outside', note: 'Both sides, and the cords too', is_important: true },
      {},
      { title: 'Water ferns twice' },
    ]);
});

test('a refused save keeps its text beyond the panel, and the next one stores it', async ({
  page,
  stored,
}) => {
  // dispatchEvent returns false when a listener has called preventDefault, so true here means that
  // the page would ask before it is left. Nothing is really reloaded.
  const asksBeforeReload = () =>
    page.evaluate(() => !dispatchEvent(new Event('beforeunload', { cancelable: true })));
  await page.goto('/checklists');
  await openInPanel(page);
  await page.route(TO_DO, (route) => route.fulfill({ status: 500, json: {} }));
  await button(page, 'Sweep steps').click();
  await page.getByLabel('Notes (optional)').fill('Down to the gate');
  await button(page, 'Save').click();
  await expect(page.getByText('Failed to save changes')).toBeVisible();
  await expect(page.getByText('Saved', { exact: true })).toBeHidden();

  // Escape sends the text once more. That attempt has to be answered before the route is removed,
  // or it could get through and leave nothing unsaved to test.
  const lastTry = page.waitForResponse(TO_DO);
  await page.keyboard.press('Escape');
  await lastTry;
  expect(await asksBeforeReload()).toBe(true);
  await page.unroute(TO_DO);
  // While the panel fades out, the section still shows.
  await expect(section(page, 'Porch')).toBeHidden();
  await pressUntil(section(page, 'Porch'), listInMain(page));
  await expect(page.getByLabel('Notes (optional)')).toHaveValue('Down to the gate');
  // Leaving the field is enough to store the kept text; Save is not pressed again.
  await page.getByRole('heading', { name: 'Porch' }).click();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  expect((await stored())[0]!.tasks[0]!.note).toBe('Down to the gate');
  // Once the text is stored, the page must let go without asking.
  expect(await asksBeforeReload()).toBe(false);
});

test("a stored to-do's fields, item and photos are changed, and items are deleted", async ({
  page,
  stored,
}) => {
  const chooseSelect = async () => {
    await page.getByRole('combobox', { name: 'Field type...' }).click();
    await page.getByRole('option', { name: 'Select', exact: true }).click();
  };
  await page.goto('/checklists');
  await openInPanel(page);
  await page.getByText('Key is under the mat').click();
  // A text is deleted at once, whereas the to-do below needs a second button to confirm.
  await button(page, 'Delete').click();
  await button(page, 'Water ferns').click();
  await button(page, 'Delete').click();
  await button(page, 'Delete Checklist Item').click();

  await button(page, 'Sweep steps').click();
  await pickPhotos(page, button(section(page, 'Edit Checklist Item'), 'Add Photo'), 1);
  await button(page, 'Save Photos').click();
  // The label goes away when the photos are stored, so the following steps do not run into the
  // upload.
  await expect(page.getByText('New Photos (unsaved)')).toBeHidden();
  await button(page, '+ Collect Information').click();
  await chooseSelect();
  await page.getByLabel('What should pro do?').fill('Icy?');
  await page.getByLabel('Option 1').fill('Yes');
  await page.getByLabel('Option 2').fill('No');
  // Choosing the same type again keeps the options.
  await chooseSelect();
  await button(page, '+ Inventory').click();
  await page.getByLabel('Item name').fill('Toilet');
  // The suggestions have to be open before Escape is pressed, because the first Escape is meant
  // for them and not for the panel.
  await expect(page.getByRole('option')).not.toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(page.getByRole('option')).toHaveCount(0);
  await expect(page.getByLabel('Item name')).toBeFocused();
  // With the suggestions closed and the field still in focus, the second Escape closes the panel,
  // and the open editor has to be saved by that.
  await page.keyboard.press('Escape');
  await expect(section(page, 'Porch')).toBeHidden();

  // toMatchObject also compares the length of arrays, so two tasks and no notes prove both
  // deletions. The one photo is checked in the same way.
  await expect
    .poll(async () => (await stored())[0])
    .toMatchObject({
      notes: [],
      tasks: [
        {
          options: [{ name: 'Select', notes: 'Icy?', allowed_values: ['Yes', 'No'] }],
          room_object: { name: 'Toilet' },
          photo_notes: [{}],
        },
        { title: 'Take Before Video' },
      ],
    });
});

test('a new to-do that was left unsaved is in sight when its list opens again', async ({ page, signIn }) => {
  const list = page.getByRole('cell', { name: 'Hyde Park Craftsman Checklist', exact: true });
  await signIn();
  await page.goto('/checklists');
  await list.click();
  await expect(button(page, 'Add Section')).toBeVisible();
  // Counting from zero, this is the fifth such button, so the new editor opens some way down the
  // list.
  await button(page, 'Add Checklist Item').nth(4).click();
  await expect(button(page, 'Save')).toBeInViewport();
  await titleField(page).fill('Oil the hinges');
  // The panel is closed without saving; the text must survive until the list is opened again.
  await page.keyboard.press('Escape');
  await list.click();
  await expect(titleField(page)).toHaveValue('Oil the hinges');
  await expect(titleField(page)).toBeInViewport();
});

test('an item is dragged by its handle, a section as a whole', async ({ page, stored }) => {
  const drag = async (from: Locator, to: Locator) => {
    await from.hover();
    await page.mouse.down();
    // Measured after the mouse button is down, so that the target is aimed at where it lies once
    // the drag may have begun.
    const { x, y, height } = (await to.boundingBox())!;
    // Twelve steps send moves along the way instead of a single jump to the middle of the target's
    // height.
    await page.mouse.move(x + 20, y + height / 2, { steps: 12 });
    await page.mouse.up();
  };
  await page.goto('/checklists');
  await openInPanel(page);
  await button(page, 'Sweep steps').click();
  await button(page, 'Save').click();
  // While the item is open, it has no handle.
  await expect(button(page, 'Sweep steps')).toBeVisible();
  // "Sweep steps" is first, so the first handle is its own. Dropped on the last item, it ends up
  // behind it, and the others move up.
  await drag(page.locator('.vesk-drag-handle').first(), button(page, 'Water ferns'));
  await expect
    .poll(async () => orderOf((await stored())[0]!))
    .toEqual(['Key is under the mat', 'Take Before Video', 'Water ferns', 'Sweep steps']);

  await button(page, 'Add Section').click();
  // The section is taken by its middle, not by a handle. Dropped on the one above, it goes in
  // front of it.
  await drag(section(page, 'Dock'), section(page, 'Porch'));
  await expect.poll(async () => (await stored()).map(({ name }) => name)).toEqual(['Dock', 'Porch']);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a new to-do is made once, with all its photos, though an upload fails', async ({ page, stored }) => {
    await page.goto('/to-dos');
    const dock = section(page, 'Dock');
    await button(dock, 'Checklist Item').click();
    await expect(titleField(page)).toBeFocused();
    await page.keyboard.type('Check the towels');
    await button(dock, '+ Collect Information').click();
    await dock.getByRole('combobox', { name: 'Field type...' }).click();
    await page.getByRole('option', { name: 'Select', exact: true }).click();
    await dock.getByLabel('What should pro do?').fill('Dry?');
    await dock.getByLabel('Option 1').fill('Yes');
    await dock.getByLabel('Option 2').fill('No');
    await button(dock, '+ Inventory').click();
    await dock.getByLabel('Item name').fill('toilet');
    await page.getByRole('option', { name: /^Toilet Paper/ }).click();
    await pickPhotos(page, button(dock, 'Add Photo'), 2);
    await dock.getByLabel('Add caption (optional)').nth(1).fill('Folded');

    // Held writes leave time for the second Enter to arrive while the first save is still running.
    await delayWrites(page, 200);
    await refuse(page, /photo-notes$/, 2);
    // Two presses in a row must not make two to-dos.
    await titleField(page).press('Enter');
    await page.keyboard.press('Enter');
    await expect(page.getByText('Failed to add checklist item')).toBeVisible();
    // Trying again has to complete the to-do with the photos still lacking, not begin a new one.
    await titleField(page).press('Enter');
    await expect(dock.getByText('2 photos')).toBeVisible();
    // One entry in the array proves that no second to-do was made, and two photo notes that none
    // was lost or doubled. The estimated time and the option "Take Inventory" were not typed in;
    // the latter follows from the chosen item.
    expect((await stored())[1]!.tasks).toMatchObject([
      {
        title: 'Check the towels',
        estimated_time: 5,
        room_object: { name: 'Toilet Paper', genome_category_id: expect.any(Number) },
        options: [
          { name: 'Select', notes: 'Dry?', allowed_values: ['Yes', 'No'] },
          { name: 'Take Inventory', notes: 'Count # of Toilet Paper', required: true },
        ],
        photo_notes: [{}, { photo_note_caption: 'Folded' }],
      },
    ]);
  });

  test('input during the first save of a to-do or text goes into the same record', async ({
    page,
    stored,
  }) => {
    await page.goto('/to-dos');
    const dock = section(page, 'Dock');
    await button(dock, 'Checklist Item').click();
    // Making a record now takes at least 800 ms, so the input below falls into the time before its
    // answer.
    await delayWrites(page, 800);
    await titleField(page).fill('Coil the ropes');
    await page.keyboard.press('Enter');
    // 19 characters at 80 ms take about 1.5 seconds, so the note is begun before the to-do has
    // been answered and finished after it.
    await page.getByLabel('Notes (optional)').pressSequentially('Clockwise, all four', { delay: 80 });
    await button(section(page, 'Porch'), 'Text').click();
    await page.getByLabel('Enter text').fill('Mind');
    await button(section(page, 'Porch'), 'Save').click();
    // The text is changed while its first save is still held, so the second save must reach the
    // same note.
    await page.getByLabel('Enter text').fill('Mind the step');
    await button(section(page, 'Porch'), 'Save').click();
    await expect(page.getByLabel('Enter text')).toBeHidden();
    // Porch has its text from the start and a single new one; a separate record for "Mind" would
    // make three.
    expect(await stored()).toMatchObject([
      { notes: [{}, { body: 'Mind the step' }] },
      { tasks: [{ title: 'Coil the ropes', note: 'Clockwise, all four' }] },
    ]);
  });

  test('a new to-do and a new text are there once, with what was typed after their answers were lost', async ({
    page,
    stored,
  }) => {
    await page.goto('/to-dos');
    const dock = section(page, 'Dock');
    await button(dock, 'Checklist Item').click();
    // Returns the function that mends the line, to be called before the next try.
    let mendLine = await breakLine(page, 'tasks');
    await titleField(page).fill('Coil the ropes');
    await page.keyboard.press('Enter');
    await expect(page.getByText('Failed to add checklist item')).toBeVisible();
    mendLine();
    // The title differs from the first try, so it is not enough to find the earlier record: the
    // new words must get into it.
    await titleField(page).fill('Coil all ropes');
    await page.keyboard.press('Enter');
    await expect(titleField(page)).toBeHidden();

    await button(dock, 'Text').click();
    mendLine = await breakLine(page, 'text-notes');
    await page.getByLabel('Enter text').fill('Mind');
    await button(dock, 'Save').click();
    await expect(page.getByText('Failed to add note')).toBeVisible();
    mendLine();
    await page.getByLabel('Enter text').fill('Mind the step');
    await button(dock, 'Save').click();
    await expect(page.getByLabel('Enter text')).toBeHidden();
    // Porch is skipped, since both new items belong to Dock.
    const [, { tasks, notes }] = (await stored()) as [ToDoCard, ToDoCard];
    expect({ tasks, notes }).toMatchObject({
      tasks: [{ title: 'Coil all ropes' }],
      notes: [{ body: 'Mind the step' }],
    });
  });

  test('a tall editor that is saved from its end leaves its row in sight', async ({
    page,
    stored: _list,
  }) => {
    await page.goto('/to-dos');
    await button(page, 'Sweep steps').click();
    // Four more fields make the editor tall, so that Save lies far below the top of the row.
    for (let fields = 0; fields < 4; fields++) await button(page, '+ Collect Information').click();
    await button(page, 'Save').click();
    // When the editor closes, the page becomes much shorter; the row with its "Saved" must not be
    // left outside the screen.
    await expect(page.getByText('Saved', { exact: true })).toBeInViewport();
  });

  test('another list or property saves the open editor; the same property keeps the list', async ({
    page,
    stored,
  }) => {
    const choose = async (name: string, option: string) => {
      await page.getByRole('combobox', { name, exact: true }).click();
      await page.getByRole('option', { name: option, exact: true }).click();
      // Waits until the options are gone, so that they do not cover what is pressed next.
      await expect(page.getByRole('option')).toHaveCount(0);
    };
    await page.goto('/to-dos');
    await button(page, 'Sweep steps').click();
    await page.getByLabel('Notes (optional)').fill('Down to the gate');
    // The editor is still open with an unsaved note, so choosing a property has to save it. The
    // list stays, as "Water ferns" is opened from it next.
    await choose('Property', 'Hillcrest House');
    await button(page, 'Water ferns').click();
    await page.getByLabel('Notes (optional)').fill('Half a can');
    await choose('Checklist', 'Guest-Ready Inspection');
    // This property is already chosen, so the checklist must not change: Arrival, which is no
    // section of the small list, is expected below.
    await choose('Property', 'Hillcrest House');
    await expect
      .poll(async () => (await stored())[0]!.tasks)
      .toMatchObject([{ note: 'Down to the gate' }, {}, { note: 'Half a can' }]);
    await expect(section(page, 'Arrival')).toBeVisible();
  });

  test('sections are added once each, renamed and deleted; a refused order goes back', async ({
    page,
    stored,
  }) => {
    const names = page.getByRole('heading', { level: 2 });
    await page.goto('/to-dos');
    await button(page, 'Add Section').click();
    await delayWrites(page, 200);
    await refuse(page, /add-to-task-list$/, 2);
    const field = page.getByLabel('Type to add section');
    await expect(field).toBeFocused();
    // The empty line between the names must not make a section, and "Attic" is typed without
    // waiting for "Shed" to be stored.
    await page.keyboard.type('Shed\n\nAttic\n');
    await expect(page.getByText('Failed to add section')).toBeVisible();
    // The refused name stays in the field. It is not entered again, yet "Attic" is expected once
    // among the names below.
    await expect(field).toHaveValue('Attic');
    await button(section(page, 'Dock'), 'Edit').click();
    await expect(page.getByLabel('Name', { exact: true })).toBeFocused();
    // Nothing is cleared first, so the old name must be selected when the field gets the focus;
    // otherwise "Dock" would remain part of the new one.
    await page.keyboard.type('Jetty\n');
    await expect(names).toHaveText(['Porch', 'Jetty', 'Shed', 'Attic']);

    await refuse(page, /set-groups-display-order$/);
    await button(page, 'Move Down').first().press('Enter');
    await expect(page.getByText('Failed to update order')).toBeVisible();
    await expect(names).toHaveText(['Porch', 'Jetty', 'Shed', 'Attic']);
    // The same move now goes through and puts Porch behind Jetty. Without Shed, that leaves Jetty,
    // Porch, Attic.
    await button(page, 'Move Down').first().press('Enter');
    await button(section(page, 'Shed'), 'Delete').click();
    await button(page, 'Delete Section').click();
    await expect(names).toHaveText(['Jetty', 'Porch', 'Attic']);
    await button(page, 'Back').click();
    await expect(button(page, 'Add Section')).toBeVisible();
    expect((await stored()).map(({ name }) => name)).toEqual(['Jetty', 'Porch', 'Attic']);
  });

  test('items can be moved past a hidden one, and a copy that broke off is completed', async ({
    page,
    stored,
  }) => {
    // On the phone the video is hidden, so one step down swaps "Sweep steps" with the text, the
    // next item in sight. The video keeps its second place: first and third change, second and
    // fourth stay.
    const moved = ['Key is under the mat', 'Take Before Video', 'Sweep steps', 'Water ferns'];
    await page.goto('/to-dos');
    await button(page, 'Move Down').first().press('Enter');
    await expect(page.getByText('Take Before Video')).toBeHidden();

    // Breaks the copy off while its to-dos are being made, when the new list may already exist.
    await refuse(page, /\/tasks$/, 2);
    await button(page.locator('vesk-top-nav'), 'More').click();
    await page.getByRole('menuitem', { name: 'Copy Checklist' }).click();
    await button(page, 'Copy').click();
    await expect(page.getByRole('alertdialog').getByText('Not now')).toBeVisible();
    // Pressing again has to go on with the list already begun.
    await button(page, 'Copy').click();
    await expect(page.getByRole('combobox', { name: 'Checklist' })).toContainText(`${TITLE} (Copy)`);
    // The closing bracket is left out so that a title such as "(Copy 2)" would fit as well. A
    // second copy would then make the result empty. Dock has no items, hence the empty array.
    expect((await stored(`${TITLE} (Copy`)).map(orderOf)).toEqual([moved, []]);

    await button(page.locator('vesk-top-nav'), 'More').click();
    await page.getByRole('menuitem', { name: 'Delete Checklist' }).click();
    await button(page, 'Delete Checklist').click();
    // toHaveText compares the whole text, so the copy's longer title would not pass.
    await expect(page.getByRole('combobox', { name: 'Checklist' })).toHaveText(TITLE);
  });

  test('photos of a section are added and captioned, and closing an editor discards its changes', async ({
    page,
    stored,
  }) => {
    await page.goto('/to-dos');
    const porch = section(page, 'Porch');
    await porch.getByText('Key is under the mat').click();
    await page.getByLabel('Enter text').fill('Never mind');
    // Unlike the other ways of leaving an editor, Close drops the input, and the old text has to
    // be back.
    await button(porch, 'Close').click();
    await expect(porch.getByText('Key is under the mat')).toBeVisible();

    await pickPhotos(page, button(porch, 'Photo'), 1);
    await button(porch, 'Save').click();
    await button(porch, 'Edit Photo').click();
    await page.getByLabel('Caption', { exact: true }).fill('Like this');
    // The first save of the caption fails; the editor must stay open with the caption, since Save
    // is pressed again without new input.
    await refuse(page, /photo-notes\/\d+$/);
    await button(porch, 'Save').click();
    await expect(page.getByText('Failed to update caption')).toBeVisible();
    await button(porch, 'Save').click();
    await expect(porch.getByText('Like this')).toBeVisible();
    // A photo added to the section itself is found in the card's photos, not among the photo notes
    // of a to-do.
    expect((await stored())[0]!.photos).toMatchObject([{ photo_note_caption: 'Like this' }]);
  });

  test('without a checklist, the prompt is replaced by the most popular one', async ({ page, signIn }) => {
    const account = await signIn('realtor@example.com');
    await page.goto('/to-dos');
    // The page does not learn whether its request was carried out, so the second press must not
    // leave two checklists.
    await loseAnswer(page, 'signup/steps/home-size');
    await button(page, 'Use Most Popular').click();
    await expect(page.getByText('No connection.')).toBeVisible();
    await button(page, 'Use Most Popular').click();
    await expect(section(page, 'Kitchen')).toBeVisible();
    expect(await account.get('api/v1/customer/task-lists')).toHaveLength(1);

    const inspection = page.getByRole('switch', { name: 'Remote Inspection' });
    await refuse(page, /task-lists\/\d+$/);
    await inspection.click();
    await expect(page.getByText('Failed to update remote inspection setting.')).toBeVisible();
    // The switch has to go back to what the back end holds.
    await expect(inspection).not.toBeChecked();
    await inspection.click();
    await button(page, 'Photos').click();
    // Set up between the two presses, so that it waits for the choice made last. Requests without
    // a body have no post data, hence the optional call.
    const saved = page.waitForRequest((request) => !!request.postData()?.includes('"video"'));
    await button(page, 'Videos').click();
    await saved;
  });
});

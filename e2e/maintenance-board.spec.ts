import { readFile } from 'node:fs/promises';
import type { Locator, Page } from '@playwright/test';
import { addManyTasks } from './support/many-tasks.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';

interface Task {
  id: number;
  title: string;
  status: string;
  display_order: number;
}

const card = (page: Page, name: string) => page.getByRole('article', { name, exact: true });
const column = (page: Page, name: string) => page.getByRole('list', { name, exact: true });
const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
const mover = (page: Page, title: string, name: string) =>
  button(page.getByRole('listitem').filter({ has: card(page, title) }), name);

const taskNamed = async (account: Account, title: string) =>
  (await account.get(`${api}/issue-reports?filters[include_archived]=true&includes=members,bookings`)).find(
    (task: Task) => task.title === title,
  );

const numberOf = (title: string | null) => Number(title?.replace('Task ', ''));

async function stored(account: Account, status: string): Promise<number[]> {
  const tasks: Task[] = await account.get(`${api}/issue-reports`);
  return tasks
    .filter((task) => task.status === status)
    .sort((a, b) => a.display_order - b.display_order)
    .map(({ title }) => numberOf(title));
}

async function shown(page: Page, name: string): Promise<number[]> {
  const cards = column(page, name).getByRole('article', { name: /^Task/ });
  return (await cards.evaluateAll((all) => all.map((card) => card.ariaLabel))).map(numberOf);
}

interface Point {
  x: number;
  y: number;
}

/** `height`: how far down in it, from 0 to 1. */
async function pointIn(element: Locator, height = 0.25): Promise<Point> {
  const box = (await element.boundingBox())!;
  return { x: box.x + box.width / 2, y: box.y + box.height * height };
}

async function takeUp(page: Page, from: Point, to: Point) {
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(to.x, to.y, { steps: 8 });
}

async function byMouse(page: Page, from: Point, to: Point) {
  await takeUp(page, from, to);
  await page.mouse.up();
}

async function byFinger(page: Page, from: Point, to: Point, rest = 400) {
  const session = await page.context().newCDPSession(page);
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] });
  await new Promise((done) => setTimeout(done, rest));
  for (let step = 1; step <= 8; step++) {
    const point = { x: from.x + ((to.x - from.x) * step) / 8, y: from.y + ((to.y - from.y) * step) / 8 };
    await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] });
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

for (const [name, drag, device] of [
  ['mouse', byMouse, {}],
  ['touch', byFinger, { viewport: { width: 1024, height: 768 }, hasTouch: true }],
] as const) {
  test.describe(`by ${name}`, () => {
    test.use(device);

    test('cards go up, down, across and into an empty column, faster than they are saved', async ({
      page,
      signUp,
      backEnd,
    }) => {
      const account = await signUp();
      addManyTasks(backEnd.store, account.accountId, 6, (n) => ({ status: n > 4 ? 'approved' : 'reported' }));
      const saving = Promise.withResolvers<void>();
      await page.route('**/issue-reports/*', (route) => saving.promise.then(() => route.fallback()));
      await page.goto('/maintenance');
      const move = async (number: number, to: Locator, height: number) =>
        drag(page, await pointIn(card(page, `Task ${number}`)), await pointIn(to, height));

      await move(3, card(page, 'Task 1'), 0.2);
      await expect.poll(() => shown(page, 'New')).toEqual([3, 1, 2, 4]);
      // The cards below the one that is taken up close the gap.
      await move(1, card(page, 'Task 2'), 0.2);
      await expect.poll(() => shown(page, 'New')).toEqual([3, 2, 1, 4]);
      await move(4, card(page, 'Task 6'), 0.2);
      await expect.poll(() => shown(page, 'Approved')).toEqual([5, 4, 6]);
      await move(5, column(page, 'Done'), 0.5);
      await expect.poll(() => shown(page, 'Done')).toEqual([5]);

      saving.resolve();
      await expect.poll(() => stored(account, 'done')).toEqual([5]);
      await page.reload();
      await expect.poll(() => shown(page, 'New')).toEqual([3, 2, 1]);
      expect(await shown(page, 'Approved')).toEqual([4, 6]);
    });

    test('far down a filtered column a card lands between those around it', async ({
      page,
      signUp,
      backEnd,
    }) => {
      const account = await signUp();
      addManyTasks(backEnd.store, account.accountId, 300, (n) => ({ urgency: n % 2 ? 'low' : 'high' }));
      await page.goto('/maintenance');
      await button(page, 'Filter').click();
      await button(page, 'Toggle Urgency').click();
      await page.getByRole('checkbox', { name: 'High' }).check();
      await page.keyboard.press('Escape');
      await expect(card(page, 'Task 1')).toBeHidden();
      await expect(async () => {
        await column(page, 'New').evaluate((list) => list.scrollBy(0, 400));
        await expect(card(page, 'Task 60')).toBeAttached({ timeout: 100 });
      }).toPass({ intervals: [0] });
      await card(page, 'Task 60').evaluate((element) => element.scrollIntoView({ block: 'center' }));

      await drag(page, await pointIn(card(page, 'Task 62')), await pointIn(card(page, 'Task 58')));
      await expect
        .poll(async () => (await stored(account, 'reported')).slice(55, 60))
        .toEqual([56, 57, 62, 58, 59]);

      if (name !== 'touch') return;
      const top = () => column(page, 'New').evaluate((list) => list.scrollTop);
      const [before, order] = [await top(), await stored(account, 'reported')];
      await byFinger(page, await pointIn(card(page, 'Task 60')), await pointIn(card(page, 'Task 56')), 0);
      await expect.poll(top).toBeGreaterThan(before + 50);
      expect(await stored(account, 'reported')).toEqual(order);
    });
  });
}

test('a held card scrolls its column far away and back, and a refused drop returns to its place', async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  addManyTasks(backEnd.store, account.accountId, 100, () => ({}));
  await page.goto('/maintenance');
  const list = column(page, 'New');
  await takeUp(page, await pointIn(card(page, 'Task 2')), await pointIn(list, 0.99));
  await expect(card(page, 'Task 30')).toBeAttached({ timeout: 15_000 });
  const top = await pointIn(list, 0.01);
  await page.mouse.move(top.x, top.y, { steps: 4 });
  await expect.poll(() => list.evaluate(({ scrollTop }) => scrollTop), { timeout: 15_000 }).toBe(0);
  await page.mouse.up();
  await expect.poll(async () => (await stored(account, 'reported')).slice(0, 3)).toEqual([2, 1, 3]);

  await page.route('**/issue-reports/*', (route) =>
    route.fulfill({ status: 422, json: { error: { message: 'Not now.' } } }),
  );
  await byMouse(page, await pointIn(card(page, 'Task 1')), await pointIn(column(page, 'Doing')));
  await expect(page.getByText('Not now.')).toBeVisible();
  await expect.poll(async () => (await shown(page, 'New')).slice(0, 3)).toEqual([2, 1, 3]);
  expect(await shown(page, 'Doing')).toEqual([]);
});

test('the arrow keys move a card, which keeps the focus, and quick steps are one write', async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  addManyTasks(backEnd.store, account.accountId, 80, (n) => ({ description: n % 2 ? null : 'even' }));
  const writes: unknown[] = [];
  page.on('request', (request) => request.method() === 'PUT' && writes.push(request.postDataJSON()));
  await page.goto('/maintenance');
  await page.getByRole('main').getByRole('searchbox').fill('EVEN');
  await expect(card(page, 'Task 2')).toBeVisible();
  await expect(card(page, 'Task 1')).toBeHidden();

  await mover(page, 'Task 2', 'Move Down').focus();
  for (let step = 0; step < 20; step++) {
    await page.keyboard.press('ArrowDown');
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
  await expect(page.getByText('New: Moved to position 21')).toBeAttached();
  await expect.poll(async () => (await stored(account, 'reported')).slice(40, 43)).toEqual([42, 2, 43]);
  await expect(mover(page, 'Task 2', 'Move Down')).toBeFocused();

  await expect(page.getByRole('status', { name: 'Loading...' })).toBeHidden();
  writes.length = 0;
  for (const key of ['ArrowUp', 'ArrowRight', 'ArrowRight', 'ArrowRight', 'ArrowLeft']) {
    await page.keyboard.press(key);
  }
  await expect(mover(page, 'Task 2', 'Move Left')).toBeFocused();
  await expect(page.getByText('Doing: Moved to position 1')).toBeAttached();
  await expect.poll(() => stored(account, 'in_progress')).toEqual([2]);
  expect(writes).toEqual([{ params: { status: 'in_progress', display_order: null } }]);
});

test('the menus of a card change its people, jobs, urgency and property', async ({ page, signIn }) => {
  const account = await signIn();
  await page.goto('/maintenance');
  const leak = card(page, 'Refrigerator leaks');
  const read = () => taskNamed(account, 'Refrigerator leaks');
  await expect(leak).toContainText('+2');
  const saving = Promise.withResolvers<void>();
  await page.route('**/issue-report-attachments/*', (route) => saving.promise.then(() => route.fallback()));
  await button(leak, 'Edit Members').click();
  await page.getByRole('checkbox', { checked: true }).first().click();
  await expect(leak).toContainText('+1');
  saving.resolve();

  await button(leak, 'Edit Jobs').click();
  await page.getByRole('checkbox', { checked: false }).first().click();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(3);
  // The property no longer lists this job, so it has to stay in the menu to be linked again.
  const pastJob = page.getByRole('dialog', { name: 'Jobs' }).getByRole('checkbox').first();
  await pastJob.click();
  await expect(pastJob).not.toBeChecked();
  await button(leak, 'Edit Members').click();
  await expect(page.getByRole('dialog', { name: 'Members' })).toBeVisible();
  await page.keyboard.press('Escape');
  await button(leak, 'Edit Jobs').click();
  await pastJob.click();
  await expect(pastJob).toBeChecked();
  const jobOfLoft = await pastJob.innerText();
  await page.keyboard.press('Escape');
  await expect(button(leak, 'Edit Jobs')).toHaveAttribute('aria-expanded', 'false');

  await button(leak, 'Urgency: High').click();
  const write = page.waitForRequest((request) => request.method() === 'PUT');
  await page.getByRole('menuitem', { name: 'Emergency' }).click();
  expect((await write).postDataJSON()).toEqual({ params: { urgency: 'emergency' } });
  await expect(button(leak, 'Urgency: Emergency')).toHaveAttribute('aria-expanded', 'false');

  await leak.getByRole('button', { name: /^Sunset/ }).click();
  await page.getByRole('menuitem', { name: /^Hillcrest House/ }).click();
  await expect(leak).toContainText('Hillcrest House');
  await expect.poll(async () => (await read()).bookings).toEqual([]);
  await button(leak, 'Edit Jobs').click();
  await expect(pastJob).toBeVisible();
  await expect(pastJob).not.toHaveText(jobOfLoft);
  await page.keyboard.press('Escape');

  await page.route('**/issue-reports/*', (route) =>
    route.fulfill({ status: 422, json: { error: { message: 'Not now.' } } }),
  );
  await button(leak, 'Urgency: Emergency').click();
  await page.getByRole('menuitem', { name: 'Low' }).click();
  await expect(page.getByText('Not now.').first()).toBeVisible();
  await expect(button(leak, 'Urgency: Emergency')).toBeVisible();
});

test('a job menu at the foot of the window stays in sight when its jobs come, and adds a job at its property', async ({
  page,
  signIn,
}) => {
  await signIn();
  const listing = Promise.withResolvers<void>();
  await page.route(/calendar_start_date/, (route) => listing.promise.then(() => route.fallback()));
  await page.goto('/maintenance');
  const mark = button(card(page, 'Gate does not lock'), 'Edit Jobs');
  // There is room below the mark for the menu without its jobs.
  await page.setViewportSize({ width: 1280, height: Math.round((await pointIn(mark, 1)).y) + 180 });
  await mark.click();
  await expect(page.getByText('Loading jobs...')).toBeVisible();
  listing.resolve();
  await expect(page.getByRole('checkbox').first()).toBeVisible();
  await expect(button(page, 'Add Job')).toBeInViewport({ ratio: 1 });
  await button(page, 'Add Job').click();
  await expect(page.getByRole('combobox', { name: 'Property' })).toContainText('Hillcrest House');
});

test('on a small tablet the board scrolls sideways under a held card', async ({ page, signUp, backEnd }) => {
  const account = await signUp();
  addManyTasks(backEnd.store, account.accountId, 2, () => ({}));
  await page.setViewportSize({ width: 768, height: 1024 });
  await page.goto('/maintenance');
  await takeUp(page, await pointIn(card(page, 'Task 1')), { x: 745, y: 400 });
  await expect(column(page, 'Done')).toBeInViewport({ ratio: 0.99 });
  const { x, y } = await pointIn(column(page, 'Done'));
  await page.mouse.move(x, y, { steps: 4 });
  await page.mouse.up();
  await expect.poll(() => stored(account, 'done')).toEqual([1]);
});

test('after the last suggestion is rejected, an invitation leads to a new task', async ({ page, signIn }) => {
  const account = await signIn();
  const [last, ...others] = await account.get(`${api}/maintenance-suggestions`);
  for (const { id } of others) await account.post(`${api}/maintenance-suggestions/${id}/reject`, {});
  await page.goto('/maintenance');
  await page.getByRole('main').getByRole('searchbox').fill('no such task');
  await button(card(page, last.title), 'Reject Suggestion').click();
  await button(card(page, 'Log maintenance for your assets'), 'Accept').click();
  await expect(page.getByRole('textbox', { name: 'Title', exact: true })).toHaveValue('');
  expect(await account.get(`${api}/maintenance-suggestions`)).toEqual([]);
});

test('a new task that was left is found again on the whole board, but not for another property', async ({
  page,
  signIn,
}) => {
  await signIn();
  const title = page.getByRole('textbox', { name: 'Title', exact: true });
  const narrowTo = async (property: string) => {
    await button(page, 'Filter').click();
    await button(page, 'Toggle Property').click();
    await page.getByRole('checkbox', { name: property }).check();
    await page.keyboard.press('Escape');
    await button(page, 'Add Maintenance').click();
  };
  await page.goto('/maintenance');
  await narrowTo('Hillcrest House');
  await title.fill('Gate jams');
  await button(page, 'Close').click();
  await button(page, 'Remove filter Hillcrest House').click();
  await button(page, 'Add Maintenance').click();
  await expect(title).toHaveValue('Gate jams');
  await title.fill('Gate jams again');
  await page.reload();
  await narrowTo('Hillcrest House');
  await expect(title).toHaveValue('Gate jams again');
  await button(page, 'Close').click();
  await button(page, 'Remove filter Hillcrest House').click();
  await narrowTo('Zilker Garden House');
  await expect(title).toHaveValue('');
});

test('a title typed just before the panel closes is on the card, and in the export once', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.goto('/maintenance');
  await button(page, 'Gate does not lock').click();
  await page.getByRole('textbox', { name: 'Title', exact: true }).fill('Gate jams');
  await button(page, 'Close').click();
  await expect(card(page, 'Gate jams')).toBeVisible();

  const download = page.waitForEvent('download');
  await button(page, 'Export CSV').click();
  const file = await readFile(await (await download).path(), 'utf8');
  expect(file).toContain(
    'Title,Description,Type,Property,Urgency,Due Date,Reporter Name,Member,Status,Order',
  );
  expect(file.match(/updated field Title from Gate does not lock to Gate jams/g)).toHaveLength(1);
  expect(file).not.toContain('Repaint the balcony railing');
});

test('shared links open a task, an archived task and a plan', async ({ page, signIn }) => {
  const account = await signIn();
  const task = await taskNamed(account, 'Gate does not lock');
  const archived = await taskNamed(account, 'Repaint the balcony railing');
  const [plan] = await account.get(`${api}/maintenance-plans`);
  const title = page.getByRole('textbox', { name: 'Title', exact: true });
  for (const [link, list, name] of [
    [`tasks/${task.address_id}/${task.id}`, '/maintenance/', task.title],
    [`tasks/${archived.address_id}/${archived.id}`, '/archived-maintenance/', archived.title],
    [`recurring-tasks/${plan.address.id}/${plan.id}`, '/recurring-maintenance/', plan.name],
    [`archived-tasks/${archived.address_id}/${archived.id}`, '/archived-maintenance/', archived.title],
  ]) {
    await page.goto(`/${link}`);
    await expect(title).toHaveValue(name);
    expect(page.url()).toContain(list);
    await button(page, 'Close').click();
    await expect(page.getByRole('main').getByText(name, { exact: true }).first()).toBeVisible();
    await expect(title).toBeHidden();
  }

  await page.goto('/tasks/1/999999');
  await expect(page.getByRole('main').getByRole('alert')).toBeVisible();
  await expect(card(page, task.title)).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a suggestion accepted as recurring leaves the board and is one plan', async ({ page, signIn }) => {
    const account = await signIn();
    const [{ title }] = await account.get(`${api}/maintenance-suggestions`);
    const named = async (list: string) =>
      (await account.get(`${api}/${list}`)).filter(
        (record: Record<string, string>) => (record.name ?? record.title) === title,
      ).length;
    const before = await named('maintenance-suggestions');
    await page.goto('/maintenance');
    await page.getByRole('main').getByRole('searchbox').fill('no such task');
    await expect(button(page, 'New (0)')).toBeVisible();
    await button(card(page, title).first(), 'Accept').tap();
    await expect(page.getByText('Accept:')).toBeVisible();
    await button(page, 'Recurring').tap();

    await expect(button(page, 'New (0)')).toBeVisible();
    await expect(card(page, title)).toHaveCount(before - 1);
    await button(page, 'Approved (0)').tap();
    await expect(page.getByText('No approved maintenance items.')).toBeVisible();
    await button(page, 'Recurring').tap();
    await expect(page.getByRole('row').filter({ hasText: title })).toHaveCount(1);
    expect(await named('maintenance-plans')).toBe(1);
  });

  test('a link opens its task once, an archived one too', async ({ page, signIn }) => {
    const account = await signIn();
    const title = page.getByRole('textbox', { name: 'Title', exact: true });
    const archived = await taskNamed(account, 'Repaint the balcony railing');
    await page.goto(`/archived-tasks/${archived.address_id}/${archived.id}`);
    await expect(title).toHaveValue(archived.title);
    await page.goto(`/tasks/${archived.address_id}/${archived.id}`);
    await expect(title).toHaveValue(archived.title);
    await page.goBack();
    await button(page, 'Gate does not lock').tap();
    await expect(title).toHaveValue('Gate does not lock');
  });

  for (const [timezoneId, firstOfMay] of [
    ['Asia/Tokyo', '2099-04-30T15:00:00.000Z'],
    ['Pacific/Honolulu', '2099-05-01T10:00:00.000Z'],
  ] as const) {
    test.describe(timezoneId, () => {
      test.use({ timezoneId });

      test('the card and the list of plans show the day that was picked', async ({ page, signIn }) => {
        const account = await signIn();
        const { id, address_id, title } = await taskNamed(account, 'Gate does not lock');
        const plain = await taskNamed(account, 'Bathroom faucet drips');
        await account.put(`${api}/issue-reports/${id}`, { params: { due_date: firstOfMay } });
        await account.put(`${api}/issue-reports/${plain.id}`, { params: { due_date: '2099-05-01' } });
        await account.post(`${api}/maintenance-plans`, {
          ...{ name: 'Oil the gate', description: '', address_id, room_object_id: null, item_relation: 'no' },
          ...{ next_do_date: firstOfMay, frequency_number: 1, frequency: 'years' },
        });
        await page.goto('/maintenance');
        await expect(card(page, title)).toContainText('May 1');
        await expect(card(page, plain.title)).toContainText('May 1');
        await button(page, 'Recurring').tap();
        await expect(page.getByRole('row', { name: /Oil the gate/ })).toContainText('May 1');
      });
    });
  }
});

/*
 * Drives the maintenance pages in a browser through Playwright and checks how tasks, recurring
 * plans and logged issues survive detours, lost connections and leaving early. A test signs in,
 * works the page through the small locator helpers, and often reads the outcome back over the
 * account's API, since the page alone can't show a duplicate or a missing link. Requests are made
 * to fail, hang or lose their answer by handlers set up before the press that sends them. Waits on
 * the page usually come before an API read, which does not retry unless it is polled.
 */
import type { Page } from '@playwright/test';
import { choose } from './support/choose.ts';
import { breakLine, failOnce, loseAnswer } from './support/failing-requests.ts';
import { openWith } from './support/open-with.ts';
import { pastJobId } from './support/past-jobs.ts';
import { typeCard } from './support/paying.ts';
import { sleepUntil } from './support/sleep-until.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';
/**
 * The tests count members, bookings and room_objects on a task, so the query names these lists.
 */
const includes = 'includes=members,bookings,room_objects,issue_report_activities';

/**
 * Reads the whole list and compares titles exactly here, so a task that was made twice comes back
 * as two entries, and a title nobody uses gives an empty array.
 */
const tasksNamed = async (account: Account, title: string) =>
  (await account.get(`${api}/issue-reports?${includes}`)).filter(
    (task: { title: string }) => task.title === title,
  );
/**
 * Gives undefined when no task has the title, so callers that destructure the result rely on the
 * task being there.
 */
const taskNamed = async (account: Account, title: string) => (await tasksNamed(account, title))[0];

/**
 * Pages and dialogs can lie on top of each other with buttons of the same name, so the last one in
 * the document is taken. Playwright ignores exact when the name is a regular expression, which is
 * why the patterns in the tests bring their own anchors.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const box = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const feed = (page: Page) => page.getByRole('list', { name: 'Activity' });

/**
 * The content is a screenshot of the page, whatever the name and type say. A file called notes.pdf
 * therefore holds image bytes and differs only in what it claims to be.
 */
async function addPhoto(page: Page, name: string, mimeType: string) {
  // Presses again if no dialog opens: within half a second, the application takes a second press for a double tap.
  await expect(async () => {
    // The wait has to start before the click, or a dialog that opens at once would be missed. Its
    // short timeout ends a press without effect early enough for toPass to try again.
    const dialog = page.waitForEvent('filechooser', { timeout: 2000 });
    const [chooser] = await Promise.all([dialog, button(page, 'Add Photo').click({ timeout: 2000 })]);
    await chooser.setFiles({ name, mimeType, buffer: await page.screenshot() });
  }).toPass();
}

/** Picks the first of the next month, and tells how that day is written. */
async function pickFirstOfNextMonth(page: Page, label: string): Promise<string> {
  // The calendar is moved on by one month before a day is chosen, so the result lies in the future
  // whatever day the test runs on.
  await page.getByLabel(label, { exact: true }).click();
  // The anchors keep 1 from matching 10, 21 or 31. A locator is looked up anew at each use, so
  // after the month changes the same constant means the new month's cell.
  const day = page
    .getByRole('gridcell')
    .filter({ hasText: /^\s*1\s*$/ })
    .getByRole('button');
  const before = await day.getAttribute('aria-label');
  await page.getByRole('button', { name: 'Next month' }).click();
  // Waits until the label differs from the old month's. Without this the label could be read, and
  // the day clicked, before the calendar has turned.
  await expect(day).not.toHaveAttribute('aria-label', before!);
  // The first three letters are enough for a month written short or in full: a label with March in
  // it gives Mar, and the function returns "Mar 1".
  const month = /Jan|Feb|Mar|Apr|May|Jun|Jul|Aug|Sep|Oct|Nov|Dec/.exec(
    (await day.getAttribute('aria-label')) ?? '',
  );
  await day.click();
  return `${month?.[0]} 1`;
}

/** Leaves a new task half-written, with its menu of jobs open. */
async function beginTaskWithJobs(page: Page): Promise<void> {
  await page.goto('/maintenance');
  await button(page, 'Add Maintenance').click();
  await field(page, 'Title').fill('Door sticks');
  await button(page, 'Edit Jobs').click();
}

test('a task that stays open overnight goes on telling how long ago something happened', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const [{ address_id, id }] = await account.get(`${api}/issue-reports?${includes}`);
  // Renaming the task puts a fresh entry in its feed, which is what "just now" is read from.
  await account.put(`${api}/issue-reports/${id}`, { params: { title: 'Door sticks' } });
  // The clock must be installed before the page loads, so that the page's own timers and dates run
  // on it from the start.
  await page.clock.install();
  await page.goto(`/maintenance/${address_id}/${id}`);
  await expect(feed(page)).toContainText('just now');
  // Nine and a half hours leave half an hour to the whole hour on either side, so the seconds the
  // test itself takes can't turn the 9 into an 8 or a 10.
  await sleepUntil(page, Date.now() + 9.5 * 3_600_000);
  await expect(feed(page)).toContainText('9 hours ago');
});

test("booking a job from a new task leads back to the task's input", async ({ page, signIn }) => {
  await signIn();
  await beginTaskWithJobs(page);
  await button(page, 'Add Job').click();
  await page.getByTestId('submit-job').click();
  await expect(page.getByText('Job added')).toBeVisible();
  await expect(field(page, 'Title')).toHaveValue('Door sticks');
});

test("cancelling a plan from a new task leads back to the task's input", async ({ page, signIn }) => {
  await signIn('home@example.com');
  await beginTaskWithJobs(page);
  await button(page, 'Add Job').click();
  await button(page, 'Cancel Plan').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel Plan' }).click();
  await expect(field(page, 'Title')).toHaveValue('Door sticks');
});

test("paying a first booking from a new task leads back to the task's input", async ({ page, signIn }) => {
  await signIn('realtor@example.com');
  await beginTaskWithJobs(page);
  await button(page, 'Add Job').click();
  // The dot and the dollar sign are escaped to be taken literally, and the pattern stops before
  // the amount, so a change of price doesn't break the test.
  await page.getByRole('radio', { name: /^2\.5 Hour Cleaning \$/ }).check();
  await page.getByRole('radio', { name: 'Every 2 Weeks' }).click();
  const days = page.getByRole('radiogroup', { name: /day \w{3} \d/ });
  // Takes the last choice of the last day on offer.
  await days.last().getByRole('radio').last().click();
  await button(page, 'Review Booking').click();
  await typeCard(page, '4242424242424242');
  await button(page, 'Complete Booking').click();
  await expect(page.getByText('How to Park')).toBeVisible();
  await button(page, 'Save').click();
  await expect(field(page, 'Title')).toHaveValue('Door sticks');
});

test('a job that is skipped from a new task is not linked to it', async ({ page, signIn }) => {
  const account = await signIn();
  await beginTaskWithJobs(page);
  const jobs = page.getByRole('checkbox');
  // The job's name is read before the box is clicked, because it is needed twice: to open the job,
  // and later to show that it is gone from the menu.
  const skipped = (await jobs.nth(3).textContent())?.trim() ?? '';
  await jobs.nth(3).click();
  // A second job is chosen so that one link should remain. Two are ticked, one is skipped, and the
  // saved task must have exactly one booking.
  await jobs.nth(4).click();
  await button(page, `Open ${skipped}`).click();
  await button(page, 'More').click();
  await page.getByText('Reschedule / Skip').click();
  await button(page, 'Skip Job').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Skip Job' }).click();
  // Until the task is there, its buttons are those of the board below.
  await expect(field(page, 'Title')).toHaveValue('Door sticks');
  await button(page, 'Edit Jobs').click();
  await expect(page.getByRole('checkbox', { name: skipped })).toBeHidden();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(1);
  await page.keyboard.press('Escape');
  await button(page, 'Save').click();
  // Waits for the form to close, which tells that the save is through, before the task is read
  // from the API.
  await expect(field(page, 'Title')).toBeHidden();
  expect((await taskNamed(account, 'Door sticks')).bookings).toHaveLength(1);
});

test('a new task stays linked to its job when the job is moved, but not when the job is skipped', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const { address_id: home } = await taskNamed(account, 'Refrigerator leaks');
  const cards = await account.get(`${api}/addresses/${home}/cards/list`);
  // Opens the job of the last card in the property's list, so the new task starts out from a job's
  // page and is linked to it without the menu.
  await page.goto(`/job/${home}/${cards.at(-1).template_data.job.id}`);
  await button(page, 'Add Maintenance').click();
  await button(page, 'Add New Task').click();
  await field(page, 'Title').fill('Door sticks');
  // Finds a linked job by its time of day, such as 9:00am, or the end of 10:30am. No fixed time is
  // named, so the locator still finds the job after it has been moved.
  const linked = page.getByRole('region', { name: 'Jobs' }).getByText(/\d:\d\d[ap]m/);
  // Goes from the task to the reschedule menu of its one linked job. The name is read on each call
  // because moving the job changes it, and the count of one is awaited first because textContent
  // fails on more than one match.
  const changeJob = async () => {
    await expect(linked).toHaveCount(1);
    const name = (await linked.textContent())?.trim();
    await button(page, 'Edit Jobs').click();
    await button(page, new RegExp(`^Open ${name}`)).click();
    // The task's page can have a More button as well, so the search is kept inside the job's
    // dialog.
    const job = page.getByRole('dialog', { name: 'Job', exact: true });
    await job.getByRole('button', { name: 'More' }).click();
    await page.getByText('Reschedule / Skip').click();
  };
  await changeJob();
  await button(page, 'Reschedule Job').click();
  await page.getByTestId('submit-job').click();
  await expect(field(page, 'Title')).toHaveValue('Door sticks');
  await changeJob();
  await button(page, 'Skip Job').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Skip Job' }).click();
  await expect(field(page, 'Title')).toHaveValue('Door sticks');
  // Checked before saving, so the link has to vanish from the open form and not just from what is
  // stored.
  await expect(linked).toHaveCount(0);
  await button(page, 'Save').click();
  await expect(page.getByText('This job was cancelled.')).toBeVisible();
  expect((await taskNamed(account, 'Door sticks')).bookings).toEqual([]);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a new task outlives a look at a job and a failed link, and is made once with all its links', async ({
    page,
    signIn,
  }) => {
    const account = await signIn();
    const { address_id } = await taskNamed(account, 'Refrigerator leaks');
    await openWith(page, 'task', { addressId: address_id });
    await button(page, 'Save').click();
    await expect(page.getByText('Please enter a title')).toBeVisible();
    await field(page, 'Title').fill('Door sticks');
    await addPhoto(page, 'notes.pdf', 'application/pdf');
    await expect(page.getByText('Unable to attach photo.').first()).toBeVisible();

    await button(page, 'Edit Members').click();
    await box(page, 'Dana Whitfield').click();
    await box(page, 'Ben Okafor').click();
    await page.keyboard.press('Escape');
    await button(page, 'Edit Assets').click();
    await page.getByRole('searchbox', { name: 'Search assets' }).fill('refr');
    // Waits until the search has narrowed the list to one entry before it is ticked.
    await expect(page.getByRole('checkbox')).toHaveCount(1);
    await box(page, 'Refrigerator').click();
    await page.keyboard.press('Escape');
    await addPhoto(page, 'the door.png', 'image/png');
    // An image that failed to load has a natural width of 0, so this proves that the picture can
    // be shown, not just that an element is there. The name is expected without its space.
    await expect(page.getByRole('img', { name: 'thedoor.png' })).not.toHaveJSProperty('naturalWidth', 0);
    await button(page, 'Edit Jobs').click();
    // Negative positions count from the end, so these are the last and the second to last job.
    await page.getByRole('checkbox').nth(-1).click();
    await page.getByRole('checkbox').nth(-2).click();
    await button(page, /^Open .* - /).click();
    await expect(page.getByRole('heading', { name: 'Job Instructions' })).toBeVisible();
    await page.goBack();

    await expect(field(page, 'Title')).toHaveValue('Door sticks');
    // Going to another property and back before saving must not cost the task its jobs and asset;
    // the counts at the end of the test would show it.
    await choose(page, 'Property', 'Hillcrest House');
    await choose(page, 'Property', 'Sunset Loft');
    // One linking request fails during the first save, after which the form stays open with the
    // message. The second save must finish the same task instead of making another, and must also
    // carry the urgency that was changed in between.
    await failOnce(page, 'issue-report-attachments', 'POST', 'Booking');
    await button(page, 'Save').click();
    await expect(page.getByText('Out of order.')).toBeVisible();
    await choose(page, 'Urgency', 'High');
    await button(page, 'Save').click();
    await expect(page).not.toHaveURL(/task/);

    // Whatever follows the first match lands in twins, so an empty rest means the two saves made
    // one task.
    const [task, ...twins] = await tasksNamed(account, 'Door sticks');
    expect(twins).toEqual([]);
    expect(task).toMatchObject({ urgency: 'high', type_display_name: 'Other' });
    const lists = [task.members, task.bookings, task.room_objects, task.issue_report_photos];
    // In order: two members, two jobs, one asset and one photo. The refused notes.pdf is not among
    // them.
    expect(lists.map((list) => list.length)).toEqual([2, 2, 1, 1]);
    await expect(await page.request.get(task.issue_report_photos[0].photo_url)).toBeOK();
  });

  test('leaving a task while it is saved leaves an empty form for the next one', async ({ page, signIn }) => {
    const account = await signIn();
    await page.goto('/maintenance');
    await button(page, 'Add Maintenance').click();
    await field(page, 'Title').fill('Gutter leaks');
    // Holds back the request that creates the task until the test has left the form, so that the
    // answer arrives on another page each time and not by chance.
    const leaving = Promise.withResolvers<void>();
    await page.route(`**/${api}/issue-reports`, async (route) => {
      // Only the POST waits. Reading the list uses the same address and must go through, or the
      // board couldn't load in the meantime.
      if (route.request().method() === 'POST') await leaving.promise;
      await route.fallback();
    });
    await button(page, 'Save').click();
    await page.goBack();
    await expect(button(page, 'Add Maintenance')).toBeVisible();
    leaving.resolve();
    await expect(page.getByText('Gutter leaks')).toBeVisible();

    // Returns to the form that was left during the save. Its title must be empty, or the next save
    // could repeat the first task.
    await page.goForward();
    await expect(field(page, 'Title')).toHaveValue('');
    await field(page, 'Title').fill('Fence is down');
    await button(page, 'Save').click();
    await expect(page.getByText('Fence is down')).toBeVisible();
    expect(await tasksNamed(account, 'Gutter leaks')).toHaveLength(1);
  });

  test('the page on which a task was begun is empty once the task was saved on another', async ({
    page,
    signIn,
  }) => {
    await signIn();
    // The first round finds an empty form and leaves a title in it unsaved. The second opens the
    // form again and must find that title, so the same draft has now been on two pages of the
    // history.
    for (const title of ['', 'Gutter leaks']) {
      await page.goto('/maintenance');
      await button(page, 'Add Maintenance').click();
      await expect(field(page, 'Title')).toHaveValue(title);
      await field(page, 'Title').fill('Gutter leaks');
    }
    await button(page, 'Save').click();
    await expect(page.getByText('Task added')).toBeVisible();
    await page.goBack();
    await expect(field(page, 'Title')).toHaveValue('');
  });
});

test('a task whose answer was lost is made once, and an older one of its name is left alone', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  const older = await taskNamed(account, 'Gate does not lock');
  await openWith(page, 'task', { addressId: older.address_id });
  // Uses the title of a task that already exists, so the page can't find out by title alone
  // whether its own task was stored.
  await field(page, 'Title').fill(older.title);
  const mendLine = await breakLine(page, 'issue-reports');
  await button(page, 'Save').click();
  await expect(page.getByText('No connection.').first()).toBeVisible();
  mendLine();
  // Reloading drops what the page held in memory, so the second save has to work from what
  // outlasts a reload.
  await page.reload();
  await field(page, 'Title').fill('Gate squeaks');
  await button(page, 'Save').click();
  await expect(page).not.toHaveURL(/task/);
  // Matching against an array also checks its length: just the older task may have this title. Had
  // the first attempt left a task of its own behind, it would show up here.
  expect(await tasksNamed(account, older.title)).toMatchObject([{ id: older.id }]);
  expect(await tasksNamed(account, 'Gate squeaks')).toHaveLength(1);
});

test("a past job's tasks are linked, made and changed from its page, and a title survives leaving at once", async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  await page.goto(`/past-job/${await pastJobId(account, 'full')}`);
  const card = page.getByRole('region', { name: 'Tasks' });
  // The notice of the new task has such a button, too.
  const close = page.getByRole('dialog').getByRole('button', { name: 'Close', exact: true });
  await expect(card.getByText('None linked')).toBeVisible();
  await button(page, 'Add Maintenance').click();
  await button(page, 'Add New Task').click();
  // The new task shows a job time before anything was chosen, so the job it was begun from is
  // already linked.
  await expect(page.getByRole('region', { name: 'Jobs' })).toContainText(/\d:\d\d[ap]m/);
  await field(page, 'Title').fill('Loose hinge');
  await button(page, 'Save').click();
  await expect(field(page, 'Title')).toBeHidden();

  await card.getByRole('button', { name: 'Loose hinge' }).click();
  await expect(field(page, 'Title')).toHaveValue('Loose hinge');
  await field(page, 'Title').fill('Broken hinge');
  // Closes right after typing, with no wait for a save, so the change must not depend on the
  // dialog staying open.
  await close.click();
  await card.getByRole('button', { name: 'Broken hinge' }).click();
  // Exactly one entry, from the old title to the new, shows that the edit was recorded once and
  // without steps in between.
  await expect(feed(page).getByText(/updated field Title from Loose hinge to Broken hinge/)).toHaveCount(1);
  await close.click();

  await button(page, 'Add Maintenance').click();
  await failOnce(page, 'issue-report-attachments/*', 'DELETE');
  await box(page, 'Broken hinge').click();
  await expect(page.getByText('Out of order.')).toBeVisible();
  // The link could not be removed, so the box has to show it as still there. The next click then
  // tries the removal again and succeeds.
  await expect(box(page, 'Broken hinge')).toBeChecked();
  await box(page, 'Broken hinge').click();
  await expect(card.getByText('None linked')).toBeVisible();
});

test('moving a task to another property takes its jobs and items off until it is moved back; a task has notes, is shared, archived and deleted', async ({
  page,
  context,
  signIn,
  baseURL,
}) => {
  const account = await signIn();
  const { id, address_id, bookings } = await taskNamed(account, 'Refrigerator leaks');
  // Reads the task afresh on each call and gives members, jobs and items in that order, so [3, 2,
  // 1] means three members, two jobs and one item.
  const counts = async () => {
    const { members, bookings, room_objects } = await taskNamed(account, 'Refrigerator leaks');
    return [members.length, bookings.length, room_objects.length];
  };
  await openWith(page, 'task', { taskId: id });
  // Reading the clipboard from the page below needs this permission.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await expect(field(page, 'Title')).toHaveValue('Refrigerator leaks');
  await button(page, 'Share').click();
  await expect(page.getByText('Maintenance task URL copied to clipboard!')).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(
    `${baseURL}/tasks/${address_id}/${id}`,
  );

  await button(page, 'Edit Jobs').click();
  const pastJob = page.getByRole('checkbox').first();
  await pastJob.click();
  await expect(pastJob).not.toBeChecked();
  // The box may be disabled while its change is under way, so the second click waits until it can
  // be used again.
  await expect(pastJob).toBeEnabled();
  await pastJob.click();
  await expect(pastJob).toBeChecked();
  expect((await taskNamed(account, 'Refrigerator leaks')).bookings).toContainEqual(
    expect.objectContaining({ id: bookings[0].id }),
  );
  await page.keyboard.press('Escape');

  // The first move is refused, and both the page and the stored task must be as before: same
  // property, same counts.
  await failOnce(page, `issue-reports/${id}`, 'PUT');
  await choose(page, 'Property', 'Hillcrest House');
  await expect(
    page.getByText('Out of order. The task stays at its property, with its links.').first(),
  ).toBeVisible();
  await expect(page.getByRole('combobox', { name: 'Property' })).toContainText('Sunset Loft');
  expect(await counts()).toEqual([3, 2, 1]);
  await choose(page, 'Property', 'Hillcrest House');
  await expect(feed(page)).toContainText('updated field Address from Sunset Loft to Hillcrest House');
  // Members belong to the task wherever it is, while jobs and items belong to the property, so
  // only the last two counts drop to 0.
  expect(await counts()).toEqual([3, 0, 0]);
  await choose(page, 'Property', 'Sunset Loft');
  // Polled because nothing on the page is awaited after the move back, and the links may return a
  // little later than the property.
  await expect.poll(counts).toEqual([3, 2, 1]);

  // The tags are part of the text. The feed must show them as typed, since the filter below looks
  // for them literally and would not find a note rendered in bold.
  await field(page, 'Write a Note').fill('<b>Thawed</b>');
  await loseAnswer(page, 'issue-report-activities');
  await page.keyboard.press('Enter');
  await expect(page.getByText('No connection.').first()).toBeVisible();
  // After the lost answer the same note is sent a second time, and the feed must still hold it
  // only once.
  await field(page, 'Write a Note').press('Enter');
  await expect(field(page, 'Write a Note')).toHaveValue('');
  const answer = Promise.withResolvers<void>();
  // Keeps the next note on its way while more is typed. When the answer comes, only the sent part
  // may leave the field: of "Dried Next", "Next" remains, without its leading space.
  await page.route('**/issue-report-activities', (route) => answer.promise.then(() => route.fallback()));
  await field(page, 'Write a Note').fill('Dried');
  await page.keyboard.press('Enter');
  await page.keyboard.type(' Next');
  answer.resolve();
  await expect(field(page, 'Write a Note')).toHaveValue('Next');
  const note = feed(page).getByRole('listitem').filter({ hasText: '<b>Thawed</b>' });
  await expect(note).toHaveCount(1);
  await note.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(note).toHaveCount(0);

  await button(page, 'Archive Maintenance Task').click();
  await button(page, 'Archive').click();
  await expect(page).not.toHaveURL(/task/);
  // The archived task is no longer the open page, so it is opened by its id to be deleted.
  await openWith(page, 'task', { taskId: id });
  await button(page, 'Delete Maintenance Task').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page).not.toHaveURL(/task/);
  expect(await tasksNamed(account, 'Refrigerator leaks')).toEqual([]);
});

// One zone is nine hours ahead of UTC, the other ten behind. Midnight in Tokyo is still the
// previous day in UTC, and midnight UTC is still the previous day in Honolulu, so a day that is
// converted carelessly in either direction shifts in one of them.
for (const timezoneId of ['Asia/Tokyo', 'Pacific/Honolulu']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('the day that is picked is the day on the task and in its feed', async ({ page, signIn }) => {
      const { id } = await taskNamed(await signIn(), 'Gate does not lock');
      await openWith(page, 'task', { taskId: id });
      const day = await pickFirstOfNextMonth(page, 'Due Date');
      // The lookahead keeps a day such as "Mar 1" from being found in "Mar 10".
      await expect(feed(page)).toContainText(new RegExp(`Due Date from .* to ${day}(?!\\d)`));
      const shown = await page.getByLabel('Due Date', { exact: true }).inputValue();
      await page.reload();
      await expect(page.getByLabel('Due Date', { exact: true })).toHaveValue(shown);
    });
  });
}

test('a plan is added, then saves itself, and says so only when it has', async ({ page, signIn }) => {
  const account = await signIn();
  // Takes the last plan in the list, which is the one added here for as long as it exists.
  const stored = async () => (await account.get(`${api}/maintenance-plans`)).at(-1);
  await openWith(page, 'recurring-task', {});
  await button(page, 'Add Recurring Maintenance').click();
  await expect(page.getByText('Please fill out all the required fields.')).toBeVisible();
  await field(page, 'Title').fill('Descale');
  await pickFirstOfNextMonth(page, 'Due Next');
  await choose(page, 'Recur every', '6');
  await choose(page, 'Timeframe', 'Month(s)');
  await choose(page, 'Relate the task to an item?', 'Yes');
  await page.getByRole('combobox', { name: /^Item/ }).click();
  await page.getByRole('option', { name: 'Water Heater' }).click();
  // The request's answer is lost on the first try, yet one press must be enough to add the plan
  // and leave the page.
  await loseAnswer(page, 'maintenance-plans');
  await button(page, 'Add Recurring Maintenance').click();
  await expect(page).not.toHaveURL(/recurring-task/);
  const [other, plan] = (await account.get(`${api}/maintenance-plans`)).slice(-2);
  // If the plan had been sent and stored twice, the entry before it would be called Descale too.
  expect(other.name).not.toBe('Descale');
  expect(plan).toMatchObject({ name: 'Descale', frequency_number: 6, room_object: { name: 'Water Heater' } });

  await openWith(page, 'recurring-task', { planId: plan.id });
  await failOnce(page, 'maintenance-plans/*', 'PUT');
  await field(page, 'Title').fill('Descale the tank');
  await expect(page.getByText('Out of order.').first()).toBeVisible();
  // The failed save shows its error, and the notice of success must not appear beside it.
  await expect(page.getByText('All Changes Saved.')).toHaveCount(0);
  await choose(page, 'Property', 'Hillcrest House');
  await expect(page.getByText('All Changes Saved.')).toBeVisible();
  // The next change also brings along the title whose save had failed. The due date stays, but the
  // item is gone, as it belongs to the former property.
  expect(await stored()).toMatchObject({
    ...{ name: 'Descale the tank', next_do_date: plan.next_do_date, room_object: null },
    address: { address_name: 'Hillcrest House' },
  });
  await expect(page.getByRole('combobox', { name: /^Item/ })).toBeEnabled();
  await choose(page, 'Property', plan.address.address_name);
  // The item follows once the property's items have been read.
  await expect.poll(stored).toMatchObject({ address: plan.address, room_object: plan.room_object });
  await expect(page.getByText('All Changes Saved.')).toBeVisible();

  await field(page, 'Title').fill('');
  await field(page, 'Description').fill('With vinegar.');
  // An empty title is not stored, and it must not hold up the other fields: the description
  // arrives while the last good name stays.
  await expect.poll(stored).toMatchObject({ name: 'Descale the tank', description: 'With vinegar.' });

  await button(page, 'Delete Recurring Task').click();
  await button(page, 'Delete').click();
  // Once the plan is deleted, another one is last in the list. The check needs at least one other
  // plan to be there, which the comparison of the last two has shown.
  await expect.poll(async () => (await stored()).id).not.toBe(plan.id);
});

test('an issue is logged by its kind and description', async ({ page, signIn }) => {
  const account = await signIn('home@example.com');
  await page.goto('/log-issue');
  await button(page, 'Next').click();
  await button(page, 'Pest Report').click();
  await button(page, 'Log Issue').click();
  await expect(page.getByText('Please enter a description.')).toBeVisible();
  await field(page, 'Description').fill('Wasps');
  const mendLine = await breakLine(page, 'issue-reports');
  await button(page, 'Log Issue').click();
  await expect(page.getByText('No connection')).toBeVisible();
  mendLine();
  await addPhoto(page, 'nest.png', 'image/png');
  await expect(page.getByText('Photo 1')).toBeVisible();
  await page.reload();
  // The description has outlasted both the failed attempt and the reload. The photo has too, as
  // the count of 1 below confirms.
  await expect(field(page, 'Description')).toHaveValue('Wasps');
  await button(page, 'Log Issue').click();
  await expect(page).toHaveURL(/maintenance/);
  // The account's whole list is taken apart here, so the empty rest shows that the failed first
  // attempt left no second issue.
  const [issue, ...others] = await account.get(`${api}/issue-reports`);
  expect(issue).toMatchObject({ title: null, description: 'Wasps', type_display_name: 'Pest Report' });
  expect([issue.issue_report_photos.length, others]).toEqual([1, []]);
  // Going back must lead to the first step of a new report and not to the one already sent.
  await page.goBack();
  await expect(button(page, 'Next')).toBeVisible();
});

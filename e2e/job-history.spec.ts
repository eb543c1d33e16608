import type { Page } from '@playwright/test';
import { bookingNotes } from '../backend/records/booking-note.ts';
import { jobPros } from '../backend/records/job-pro.ts';
import { jobToDos } from '../backend/records/job-to-do.ts';
import { jobs } from '../backend/records/job.ts';
import { pros } from '../backend/records/pro.ts';
import { pastJobId } from './support/past-jobs.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const EVIL = `<b>"x"</b><img src=x onerror='alert(1)'>`;
const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==';
const png = { name: 'photo.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') };

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const section = (page: Page, name: string) => page.getByRole('region', { name });
const detailOf = (account: Account, id: number) => account.get(`api/v1/me/jobs/cards/${id}`);

test('after a look at a job, the list is as it was left', async ({ page, signIn }) => {
  await signIn('office@example.com');
  await page.goto('/past-jobs');
  const rows = page.getByRole('main').getByRole('listitem');
  await expect(rows).toHaveCount(10);

  await page.locator('vesk-property-filter').click();
  await press(page, 'Main Office');
  await press(page, 'All Time');
  const narrowed = page.waitForResponse(/history\?page=1&per_page=10&.*address_ids.*from_date.*until_date/);
  await press(page, 'Last Month');
  await narrowed;
  const second = page.waitForResponse(/history\?page=2/);
  await page.getByRole('button', { name: /next page/i }).click();
  await second;
  await expect(page.locator('[aria-busy=true]')).toHaveCount(0);
  await expect(rows.filter({ hasText: 'Main Office' })).toHaveCount(10);
  const shown = await rows.allTextContents();

  await rows.first().click();
  await expect(page).toHaveURL(/past-private-job\/\d+/);
  await press(page, 'Back');
  await expect(rows).toHaveText(shown);
  await expect(page.getByRole('button', { name: 'Last Month' })).toBeVisible();
  await expect(page.locator('vesk-property-filter')).toContainText('Main Office');
  await expect(page.getByText(/^11–20 \//)).toBeVisible();
});

test('photos are added together and removed, and one that fails loses no other', async ({ page, signIn }) => {
  const account = await signIn();
  const id = await pastJobId(account, 'full');
  const own = async () =>
    (await account.get(`api/v1/customer/job-medias/?job_ids=${id}`))
      .filter((media: { uploaded_by_type: string }) => media.uploaded_by_type !== 'User')
      .map((media: { media_url: string }) => media.media_url);
  await page.goto(`/past-job/${id}`);
  const before = section(page, 'Before Photos / Videos');
  const mine = before.getByRole('figure').filter({ hasText: 'Uploaded by: You' });
  await expect(before.getByRole('figure').first()).toContainText(
    /Nina Kowalski.*Location: 32\..*Timestamp:/s,
  );

  await before.getByLabel('Add Photo').setInputFiles([png, png, png]);
  await expect(mine).toHaveCount(3);
  const [first, , third] = await own();
  await mine.nth(1).getByRole('button', { name: 'Remove' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).click();
  await expect(mine).toHaveCount(2);
  expect(await own()).toEqual([first, third]);

  let isRefused = false;
  await page.route('**/*.jpeg', (route) => {
    // The photos on the screen are read from there too.
    if (isRefused || route.request().method() === 'GET') return route.fallback();
    isRefused = true;
    return route.fulfill({ status: 403 });
  });
  await before.getByLabel('Add Photo').setInputFiles([png, png, png]);
  await expect(page.getByText('Error uploading photo. Please try again.')).toBeVisible();
  await expect(mine).toHaveCount(4);
});

test('a changed tip shows once in job, report and billing history', async ({ page, signIn }) => {
  const account = await signIn();
  await page.goto(`/past-job/${await pastJobId(account, 'full')}`);
  const billing = section(page, 'Billing Breakdown');
  await expect(billing).toContainText('+ $10 Tip for Nina K.');
  await press(page, 'Edit Tip');
  const send = page.locator('form').getByRole('button', { name: 'Edit Tip' });
  await send.click();
  await expect(page.getByText('Please enter a valid amount.')).toBeVisible();
  await page.getByLabel('New Amount').pressSequentially('12.34');
  await send.dblclick();
  await expect(page.getByText('Tip for Nina K. Updated')).toBeVisible();
  await press(page, 'Ok');
  await expect(page.getByText('Tip for Nina K. Updated')).toBeHidden();
  await expect(billing.getByText('Tip for')).toHaveText('+ $12.34 Tip for Nina K.');
  await expect(billing).toContainText('= $270.34 Total');

  const opened = page.waitForEvent('popup');
  await press(page, 'Print PDF');
  const report = await opened;
  await expect(report.getByText('Tip for')).toHaveText('+ $12.34 Tip for Nina K.');
  await expect(report.getByText('$270.34 Total')).toBeVisible();
  await report.close();

  await page.goto('/billing-history');
  await expect(page.getByText('$12.34')).toHaveCount(1);
});

test('a private job is marked complete at its price; one without a price proposes none', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  await page.goto(`/past-private-job/${await pastJobId(account, 'notCompleted')}`);
  await expect(page.getByText('Job Duration: N/A')).toBeVisible();
  await press(page, 'Mark Complete');
  await expect(page.getByLabel('Job price')).toHaveValue('$45.50');
  await press(page, 'Mark as Complete');
  await expect(page.getByText('Please select a duration.')).toBeVisible();
  await page.getByLabel('Job duration').click();
  await page.getByRole('option', { name: '1.5 hours' }).click();
  const sent = page.waitForRequest(/complete$/);
  await press(page, 'Mark as Complete');
  expect((await sent).postDataJSON()).toEqual({ job_amount: 4550, job_duration: 90 });
  await expect(page.getByText('1 hour 30 minutes')).toBeVisible();
  await expect(page.getByText('Did they finish the job?')).toBeHidden();
  await expect(page.getByLabel('Job price')).toBeHidden();

  const rows = await account.get('api/v1/customer/cleanings/history');
  const open = rows.find(
    (row: { is_private: boolean; job_progress: string }) =>
      row.is_private && row.job_progress === 'scheduled',
  );
  const { homekeeper_jobs } = await detailOf(account, open.cleaning_id);
  backEnd.store.update(jobPros, account.accountId, homekeeper_jobs[0].id, { rate: null });
  await page.goto(`/past-private-job/${open.cleaning_id}`);
  await press(page, 'Mark Complete');
  await expect(page.getByLabel('Job price')).toHaveValue('');
});

test("a booking's link and a pro's page lead to the job", async ({ page, signIn }) => {
  const account = await signIn();
  const { id, booking, homekeepers } = await detailOf(account, await pastJobId(account, 'noBill'));
  await page.goto(`/booking/${booking.id}`);
  await expect(page).toHaveURL(`/past-private-job/${id}`);
  await press(page, 'Back');
  await expect(page).toHaveURL('/past-jobs');

  await page.goto(`/my-pro/${homekeepers[0].id}`);
  await page.locator('app-pro-past-jobs').getByRole('button').filter({ hasText: '6:30pm' }).click();
  const panel = page.getByRole('dialog');
  await expect(panel.getByRole('button', { name: 'Print PDF' })).toBeVisible();
  await panel.getByRole('button', { name: 'Share Job Link' }).click();
  await expect(panel.getByRole('heading', { name: 'Send Link to Marcus' })).toBeVisible();
});

test("the Overview's last job opens its page", async ({ page, signIn }) => {
  await signIn('home@example.com');
  await page.goto('/overview');
  await press(page, 'LAST JOB');
  await expect(page.getByRole('heading', { name: 'Past Job' })).toBeVisible();
  await expect(section(page, 'After Photos / Videos')).toBeVisible();
});

test('the page of a private job names its paid or open bill, or else the quoted price', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  await page.route('**/shared-inbox/**', (route) => route.fulfill({ status: 422 }));
  for (const [name, text] of [
    ['paidBill', 'You paid a $103 bill for this bill.'],
    ['openBill', 'Marcus sent you a $100 bill for this job'],
    ['noBill', 'The job was quoted to cost $100.'],
  ] as const) {
    await page.goto(`/past-private-job/${await pastJobId(account, name)}`);
    await expect(page.getByText(text)).toBeVisible();
    // The updates do not depend on the inbox.
    await expect(section(page, 'Marcus Webb')).toContainText('Marcus completed the job.');
  }
});

for (const [width, device] of [
  [1280, {}],
  [390, phone],
] as const) {
  test.describe(`at ${width}`, () => {
    test.use(device);

    test('the report shows markup as text, and the map', async ({ page, signIn, backEnd: { store } }) => {
      const account = await signIn();
      const id = await pastJobId(account, 'full');
      const { booking, homekeepers } = await detailOf(account, id);
      const [toDo] = store.where(jobToDos, account.accountId, 'job_id', id);
      const [note] = store.where(bookingNotes, account.accountId, 'booking_id', booking.id);
      store.update(jobToDos, account.accountId, toDo!.id, { title: EVIL });
      store.update(bookingNotes, account.accountId, note!.id, { text: EVIL });
      store.update(pros, account.accountId, homekeepers[0].id, { name: '<i>"Nina"</i> Kowalski' });
      await page.goto(`/past-job/${id}`);
      await expect(section(page, 'Job Note')).toContainText(EVIL);
      await expect(page.locator('app-job-map .marker')).toHaveCount(9);

      const opened = width > 710 ? page.waitForEvent('popup') : undefined;
      await press(page, 'View / Print Invoice');
      const report = (await opened) ?? page.getByRole('dialog').frameLocator('iframe');
      await expect(report.getByText(EVIL)).toBeVisible({ timeout: 15_000 });
      await expect(report.getByText('<i>"Nina"</i> K.')).toBeVisible();
      await expect(report.locator('script, [onerror], video')).toHaveCount(0);
      await expect(report.getByText(/^Location: 32\./).first()).toBeVisible();

      // The property's marker is the only strong blue on a map.
      const hasMarker = await report.getByAltText('Map').evaluate(async (image: HTMLImageElement) => {
        await image.decode();
        const pen = new OffscreenCanvas(image.naturalWidth, image.naturalHeight).getContext('2d')!;
        pen.drawImage(image, 0, 0);
        const { data } = pen.getImageData(0, 0, image.naturalWidth, image.naturalHeight);
        return data.some(
          (red, at) => at % 4 === 0 && data[at + 2]! - red > 100 && data[at + 2]! - data[at + 1]! > 50,
        );
      });
      expect(hasMarker).toBe(true);

      await report
        .locator('body')
        .evaluate((body) => void (window.print = () => (body.dataset['printed'] = 'yes')));
      await report.getByRole('button', { name: 'Export to PDF' }).click();
      await expect(report.locator('body')).toHaveAttribute('data-printed', 'yes');
    });
  });
}

test('the copied link shows the report to a visitor who blocks pop-ups', async ({
  page,
  signIn,
  browser,
  baseURL,
}) => {
  const account = await signIn();
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.goto(`/past-job/${await pastJobId(account, 'full')}`);
  await press(page, 'Copy Public Link');
  await expect(page.getByText('Copied to clipboard')).toBeVisible();
  const link = await page.evaluate(() => navigator.clipboard.readText());
  await page.goto('about:blank');

  const visitor = await browser.newPage();
  await visitor.addInitScript(() => (window.open = () => null));
  await visitor.goto(link);
  const report = visitor.getByRole('dialog').frameLocator('iframe');
  await expect(report.getByText('$268 Total')).toBeVisible({ timeout: 15_000 });
  await expect(report.getByText('Change the linens')).toBeVisible();
  await expect(report.getByAltText('Map')).toBeVisible();

  await visitor.goto(`${baseURL}/past-shared-job/0000`);
  await expect(visitor.getByText('This link does not exist any more.')).toBeVisible();
  await expect(visitor.getByAltText('Vesk', { exact: true })).toBeHidden();
  await visitor.close();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a fee is waived and the job shared, and Back leads to the list', async ({ page, signIn }) => {
    await signIn();
    await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
    await page.goto('/past-jobs');
    await page.getByLabel('Property', { exact: true }).click();
    await page.getByRole('option', { name: 'Mission Hills Casita' }).click();
    await page.keyboard.press('Escape');
    await page
      .getByRole('listitem')
      .filter({ hasText: /4:30pm.*cancelled/is })
      .click();

    await press(page, 'Share Job Link');
    await expect(page.getByRole('heading', { name: 'Send Link to Nina' })).toBeVisible();
    await press(page, 'Copy Job Link');
    await expect(page.getByText('Copied', { exact: true })).toBeVisible();
    expect(await page.evaluate(() => navigator.clipboard.readText())).toMatch(
      /^[\w.]+:\d+\/past-shared-job\/[\w-]{36}$/,
    );
    await press(page, 'Back');

    await expect(section(page, 'Billing Breakdown')).toContainText('$62.50 Cost (cancellation fee)');
    await press(page, 'Waive Fee');
    await expect(page.getByText('Fee Waived')).toBeVisible();
    await press(page, 'Ok');
    await expect(section(page, 'Billing Breakdown')).toContainText('Total');
    await expect(page.getByText('Waive Fee')).toBeHidden();
    await press(page, 'Back');
    await expect(page).toHaveURL(/past-jobs$/);
  });

  test('a coming job is shared with its pro, and marked complete from its own page', async ({
    page,
    signIn,
    backEnd: { store },
  }) => {
    const account = await signIn();
    const job = store
      .list(jobs, account.accountId)
      .find(({ date, is_private }) => is_private && Date.parse(date) > Date.now() + 86_400_000)!;
    const choose = async (name: string) => {
      await press(page, 'More');
      await page.getByRole('menuitem', { name, exact: true }).click();
    };
    await page.goto(`/job/${job.address_id}/${job.id}`);

    await choose('Share Job');
    await expect(page.getByText(/can see this job in the VESK Pro App/)).toBeVisible();
    await expect(page.getByText(/^[\w.]+:\d+\/#\/job\/[\w-]{36}$/)).toBeVisible();
    await press(page, 'Back');

    await choose('Mark Job as Complete');
    await press(page, 'Mark as Complete');
    await expect(page).toHaveURL(`/past-private-job/${job.id}`);
    await expect(page.getByText('Reported by Pro:')).toBeVisible();
    await press(page, 'Back');
    await expect(page).toHaveURL(/\/schedule[\w-]*$/);
  });

  test("a checklist's answers are saved beside the pro's", async ({ page, signIn }) => {
    const account = await signIn();
    const jobId = await pastJobId(account, 'full');
    await page.goto('/input-to-dos');
    await expect(page).toHaveURL(/past-jobs$/);
    // No control opens this page.
    await page.evaluate((state) => history.pushState(state, '', '/input-to-dos'), {
      jobId,
      nextPage: `past-job/${jobId}`,
    });
    await page.reload();

    await page.getByLabel('What did you find?').fill('Pasted text');
    await page.getByRole('group', { name: 'Clean the oven' }).getByLabel('Done', { exact: true }).check();
    await page.getByRole('group', { name: 'Hang fresh towels' }).getByLabel('Add Photo').setInputFiles(png);
    await expect(page.getByRole('group', { name: 'Hang fresh towels' }).locator('img')).toHaveCount(3);
    await press(page, 'Save Changes');
    await expect(page).toHaveURL(/past-job\/\d+$/);

    const [kitchen, bedroom, bathroom] = await account.get(`api/v1/customer/cleanings/${jobId}/rooms`);
    expect(kitchen.todos[2]).toMatchObject({
      performance: 'not_performed',
      customer_performance: 'performed',
    });
    expect(bedroom.todos[1].options[0]).toMatchObject({
      customer_value: 'Pasted text',
      value: expect.stringContaining('charger'),
    });
    const [towels] = bathroom.todos[1].options;
    expect(JSON.parse(towels.customer_value)).toEqual([
      ...towels.json_value,
      expect.stringMatching(/addressTask\/1\/2-/),
    ]);
  });
});

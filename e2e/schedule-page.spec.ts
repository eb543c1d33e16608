/*
 * Browser tests drive the schedule page through its modes, filters, sorting, search, assignments
 * and bookings, against a back end that runs beside them. A test signs in first, may then add
 * records straight to the store, and opens the page after that, so the first read already holds
 * them. The helpers at the top find elements by accessible name and wait for the visible result of
 * a step, which lets the next step act on a settled page. Dates are reckoned in the time zone of
 * the property, and the labels to look for are built from them in US English.
 */
import AxeBuilder from '@axe-core/playwright';
import type { Locator, Page } from '@playwright/test';
import { DateTime } from 'luxon';
import { addReservation } from '../backend/outside/guests.ts';
import { addresses } from '../backend/records/address.ts';
import { pros } from '../backend/records/pro.ts';
import { Place } from '../backend/samples/place.ts';
import type { RunningServer } from '../backend/server.ts';
import { type Account, expect, phone, test } from './support/test.ts';

/**
 * The failed-read test gives this same pattern to route and to unroute, because Playwright takes a
 * handler away by the pattern it was registered with.
 */
const CALENDAR = '**/calendar-view?*';
const CLEANING = 'regular_cleaning.two_and_a_half_hours';

/** One more property in San Diego, with a job of Rosa's at 11:00am in three days. */
function addHarborView(backEnd: RunningServer, { accountId }: Account) {
  const { store } = backEnd;
  // The signed-in account must already own a property in this time zone. The copy inherits the
  // zone, and the tests rely on it when they work out the property's today.
  const model = store.list(addresses, accountId).find(({ timezone }) => timezone === 'America/Los_Angeles')!;
  // The id of the model is overwritten, so that two properties do not share one id. The tests
  // later use the id of the new property in addresses, filters and reservations.
  const property = store.create(addresses, accountId, {
    ...model,
    id: undefined,
    address_name: 'Harbor View',
  });
  const place = new Place(backEnd, accountId, property);
  const rosa = store.list(pros, accountId).find(({ first_name }) => first_name === 'Rosa')!;
  const { job } = place.book(CLEANING, 3, '11:00', [rosa]);
  // The locale is fixed because the day is formatted into button names such as "Mon Mar 9", which
  // must not change with the language of the machine that runs the tests.
  return { place, rosa, job, day: DateTime.fromISO(job.date, { locale: 'en-US' }) };
}

/**
 * Exact matching applies to string names. Playwright ignores it for a regular expression, so a
 * pattern needs anchors of its own where a longer name could also match.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const row = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
/**
 * This reads the names that are there at the moment and does not wait for rows, so callers either
 * poll it or wait for a row first.
 */
const rowNames = (page: Page) => page.locator('app-property-cell .name > button').allTextContents();

async function chooseMode(page: Page, name: string) {
  const mode = page.locator('.mode').getByRole('button');
  await mode.click();
  await page.locator('.popover').getByRole('button', { name, exact: true }).click();
  // The button that opens the list also shows the current mode, so its text tells when the switch
  // has happened.
  await expect(mode).toHaveText(name);
}

/** Shows the next period, with its own days. */
async function goToNextPeriod(page: Page) {
  const period = page.locator('.period > span');
  // The old text has to be read before the click, as it is the only thing the new period can be
  // compared with.
  const before = await period.textContent();
  await button(page, 'Next').click();
  await expect(period).not.toHaveText(before!);
  // The heading can change before the days below it do. Waiting until no view is marked as
  // outdated keeps a test from measuring or counting the days of the previous period.
  await expect(page.locator('.view.outdated')).toHaveCount(0);
}

/**
 * The locator is resolved again after the click, so it must still match the same button once that
 * is pressed.
 */
async function sortBy(sort: Locator) {
  await sort.click();
  await expect(sort).toHaveAttribute('aria-pressed', 'true');
}

async function choose(page: Page, field: string, option: string) {
  await page.getByRole('combobox', { name: field, exact: true }).click();
  // The option is matched by a part of its text, unlike the field, so an option may carry more
  // than the given name.
  await page.getByRole('option', { name: option }).click();
}

async function search(page: Page, text: string) {
  await page.getByRole('searchbox').fill(text);
  await page.getByRole('searchbox').press('Enter');
}

// These zones are UTC+14 and UTC-10, a whole day apart: noon on Monday in Honolulu is noon on
// Tuesday in Kiritimati. A date taken from the device instead of the property would therefore show
// up as a wrong day.
for (const timezoneId of ['Pacific/Kiritimati', 'Pacific/Honolulu']) {
  test.describe(`on a device in ${timezoneId}`, () => {
    test.use({ timezoneId, viewport: { width: 1280, height: 1000 } });

    test('a job in San Diego stands on its own day and hour in every mode', async ({
      page,
      backEnd,
      signIn,
    }) => {
      const { day, place, rosa } = addHarborView(backEnd, await signIn());
      // The date is taken in the property's zone and then read again as a plain midnight. Both
      // ends of the later subtraction are midnights that way, and the difference is a whole number
      // of days, here 3.
      const today = DateTime.fromISO(DateTime.now().setZone(place.property.timezone).toISODate()!);
      const next = async (times: number) => {
        for (let step = 0; step < times; step++) await goToNextPeriod(page);
      };
      const card = button(page, `Rosa Delgado, ${day.toFormat('EEE MMM d')}, 11:00am, Scheduled`);
      // The card must begin more than 0 and less than 20 pixels to the right of its cell's left
      // edge. A card one day or hour off would miss that range by about a column.
      const expectUnder = async (cell: string) => {
        // A bounding box is null for an element that is not visible, so the card has to be awaited
        // before it is measured.
        await expect(card).toBeVisible();
        const [inner, outer] = [
          (await card.boundingBox())!,
          (await button(page, `Add Job: ${cell}`).boundingBox())!,
        ];
        expect(inner.x - outer.x).toBeGreaterThan(0);
        expect(inner.x - outer.x).toBeLessThan(20);
      };
      await page.goto('/schedule');
      await search(page, 'harbor view');
      await expect(page.locator('app-property-cell')).toHaveCount(1);
      // A job three days ahead lies within the period shown first, so no step is needed here.
      await expectUnder(day.toFormat('EEE MMM d'));

      await chooseMode(page, 'Week');
      // Luxon counts ISO weeks, which begin on Monday. From a Wednesday the job falls on Saturday
      // of the same week and takes no step; from a Friday it falls on Monday and takes one.
      await next(day.weekNumber === today.weekNumber ? 0 : 1);
      await expectUnder(day.toFormat('EEE MMM d'));

      await chooseMode(page, 'Day');
      // The steps are counted from today, so the day mode is expected to start there even if the
      // week mode was left on a later period.
      await next(day.diff(today, 'days').days);
      // The columns of a day are hours, so the cell is named after the hour and not the date.
      await expectUnder('11am');

      await chooseMode(page, 'Month');
      // Three days can cross one month boundary at most: 30 March leads to 2 April and one step,
      // 10 March to 13 March and none.
      await next(day.month === today.month ? 0 : 1);
      await row(page, day.toFormat('EEEE, MMMM d'))
        .getByRole('button', { name: /Harbor View/ })
        .hover();
      await expect(page.getByText(`${day.toFormat('MMM d, yyyy')} 11:00am`)).toBeVisible();

      await chooseMode(page, 'List');
      await button(page, 'This Month').click();
      await button(page, 'Custom').click();
      // Leaving the list and coming back shows that the custom range outlives a change of mode.
      await chooseMode(page, 'Day');
      await chooseMode(page, 'List');
      await expect(button(page, '← Other dates')).toBeVisible();
      await expect(page.getByRole('row').last()).toContainText(
        new RegExp(`${day.toFormat('EEE, MMM d')}\\s*11:00am`),
      );

      // At 11pm in San Diego it is still the evening of that day in Honolulu, but already the
      // evening of the next day in Kiritimati. "Today" must follow the property in both cases.
      place.book(CLEANING, 0, '23:00', [rosa]);
      // The job went straight into the store, so the open page has to be loaded again to learn of
      // it.
      await page.reload();
      await chooseMode(page, '7 Days');
      // The cell must name the next job even when the period on show no longer contains it.
      await goToNextPeriod(page);
      await expect(page.locator('app-property-cell')).toContainText(/Next Job:.*\(Today\)/);
    });
  });
}

test('the week fits the window, covers nothing and can be read by everybody', async ({ page, signIn }) => {
  await signIn();
  await page.setViewportSize({ width: 1280, height: 900 });
  await page.goto('/schedule');
  // Without this wait the measurement could run on an empty page, where nothing overlaps and the
  // test would pass for no reason.
  await expect(page.locator('app-stay-bar').first()).toBeVisible();
  const { overflow, covered } = await page.locator('.page-scroller').evaluate((scroller) => {
    const boxes = [...scroller.querySelectorAll('app-stay-bar, app-job-tile, app-request-tile')].map(
      (element) => element.getBoundingClientRect(),
    );
    // The comparisons are strict, so boxes that merely touch do not count: one that ends at 200
    // and one that starts at 200 are fine. Each rectangle is measured once, which lets identity
    // tell a box from itself.
    const covers = (a: DOMRect, b: DOMRect) =>
      a !== b && a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
    // The overflow is the width that could be scrolled sideways. The second number counts boxes
    // and not pairs, so two tiles that overlap give 2.
    return {
      overflow: scroller.scrollWidth - scroller.clientWidth,
      covered: boxes.filter((a) => boxes.some((b) => covers(a, b))).length,
    };
  });
  expect({ overflow, covered }).toEqual({ overflow: 0, covered: 0 });
  const { violations } = await new AxeBuilder({ page })
    .include('app-schedule-page')
    .withTags(['wcag2a', 'wcag2aa'])
    .analyze();
  // The violations are flattened to one string for each element, so a failure prints the rule
  // together with the markup that broke it.
  expect(violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))).toEqual([]);
});

test('filters narrow the rows and are kept; one whose property is gone is dropped', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { place } = addHarborView(backEnd, account);
  await page.goto('/schedule');
  await button(page, 'Filter').click();
  await button(page, 'Toggle Property Name').click();
  await page.getByRole('checkbox', { name: 'Harbor View' }).check();
  await expect.poll(() => rowNames(page)).toEqual(['Harbor View']);
  await button(page, 'Toggle Status').click();
  await page.getByRole('checkbox', { name: 'Completed' }).check();
  // The one job of Harbor View is scheduled, so the two filters together leave no row.
  await expect.poll(() => rowNames(page)).toEqual([]);
  await chooseMode(page, 'List');
  await expect(page.getByText('No results found')).toBeVisible();

  await page.reload();
  await chooseMode(page, '7 Days');
  // Nothing is filtered anew after the reload. That one row returns when this filter goes shows
  // that both had been kept.
  await button(page, 'Remove filter Completed').click();
  await expect.poll(() => rowNames(page)).toEqual(['Harbor View']);
  await search(page, 'nowhere');
  await expect(page.getByText('No results found')).toBeVisible();
  await search(page, '');

  // The stored filter still names Harbor View at this point. If it stayed in force, no remaining
  // property could match, so the appearance of another row proves that it was dropped.
  backEnd.store.remove(addresses, account.accountId, place.property.id);
  await page.reload();
  await expect(row(page, 'Hillcrest House')).toBeAttached();
});

test('a job is given to another pro from its card, and the rows stay where they are', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { place, job, day } = addHarborView(backEnd, account);
  const marcus = backEnd.store
    .list(pros, account.accountId)
    .filter(({ first_name }) => first_name === 'Marcus');
  // A second job at the same property gives the row another pro, whose menu can be open when
  // Rosa's is asked for.
  place.book(CLEANING, 5, '15:00', marcus);
  await page.setViewportSize({ width: 1280, height: 1400 });
  await page.goto('/schedule');
  // The rows are sorted by the very day whose job changes hands, where a new sort after the
  // assignment would be most likely to move them.
  await sortBy(button(page, `Sort ${day.toFormat('EEE MMM d')} ascending`));
  const harbor = row(page, 'Harbor View');
  await expect(harbor).toBeAttached();
  const order = await rowNames(page);
  const assign = async () => {
    // The exact name picks the button for the pro. The card itself has a longer name, which also
    // begins with Rosa's.
    await harbor.getByRole('button', { name: 'Rosa Delgado', exact: true }).click();
    await page.getByRole('menuitem', { name: 'Marcus Webb' }).click();
  };

  // Only the first request is refused; the second one goes through to the back end.
  await page.route(
    '**/replace-team',
    (route) => route.fulfill({ status: 422, json: { message: 'Not today.' } }),
    { times: 1 },
  );
  // The menu of another job gives way.
  await harbor.getByRole('button', { name: 'Marcus Webb', exact: true }).click();
  await expect(page.getByRole('menu', { name: 'Assign Pro' })).toBeVisible();
  await assign();
  await expect(page.getByText('Not today.')).toBeVisible();
  // The same helper works again only because the refused job still shows Rosa.
  await assign();
  await expect(page.getByText('Successfully assigned Marcus Webb!')).toBeVisible();
  await expect(harbor.getByRole('button', { name: /^Marcus Webb, .*, 11:00am, Scheduled$/ })).toBeVisible();
  expect(await rowNames(page)).toEqual(order);
  // The page could show a change that was never saved, so the job is read from the back end too.
  // The match requires an array of the same length, so Marcus must be its one pro.
  const stored = await account.get(`api/v1/me/jobs/cards/${job.id}`);
  expect(stored.homekeepers).toMatchObject([{ name: 'Marcus Webb' }]);
});

test('the month leads to a day and to its stays, the week to a stay and to a property', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { place, day } = addHarborView(backEnd, account);
  const today = place.now.setLocale('en-US');
  // The stay begins on the property's today, which is what the month view later counts as "1 in".
  const dates = { check_in_date: today.toISODate()!, check_out_date: today.plus({ days: 2 }).toISODate()! };
  addReservation(backEnd, account.accountId, { address_id: place.property.id, ...dates });
  // Each target is opened, checked and closed again, so that nothing is left lying over the next
  // one.
  const opens = async (target: Locator, shown: string, text = 'Harbor View') => {
    await target.click();
    await expect(page.locator(shown)).toContainText(text);
    await page.keyboard.press('Escape');
    await expect(page.locator(shown)).toHaveCount(0);
  };
  await page.goto('/schedule');
  await search(page, 'harbor view');
  // With a single row left, the pattern for a reservation below can match one button; Playwright
  // refuses to click when a locator finds several.
  await expect(page.locator('app-property-cell')).toHaveCount(1);
  await opens(button(page, /^Reservation /), 'app-reservation-page');
  await opens(
    button(page, 'Harbor View'),
    'app-schedule-list-page',
    `${day.toFormat('EEE MMM d')} at 11:00am`,
  );

  await chooseMode(page, 'Month');
  await opens(button(page, 'Reservations 1 in'), 'vesk-reservations-of-day');
  // The day has its year if the device is already in the next one.
  await opens(button(page, new RegExp(`^${today.toFormat('EEEE, MMMM d')}\\b`)), 'vesk-summary-of-day');

  await search(page, '');
  await button(page, 'Filter').click();
  await button(page, 'Toggle Status').click();
  await page.getByRole('checkbox', { name: 'Cancelled', exact: true }).check();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Remove filter Cancelled')).toBeVisible();
  const stays = page.locator('.entry.stays').first();
  // The numbers in the label add up to the cards that must open: a label with a 2 and a 1 in it
  // calls for 3 cards. They are read before the click, while the month is still in front.
  const counts = (await stays.getAttribute('aria-label'))!.match(/\d+/g)!.map(Number);
  await stays.click();
  await expect(page.locator('app-stay-event-card')).toHaveCount(counts.reduce((sum, count) => sum + count));
});

test('rows that a search had left out come back in the chosen order', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/schedule');
  const sort = button(page, /^Sort .* ascending$/).nth(2);
  await search(page, 'house');
  // The row must be gone before the sort is chosen, or the test would not cover a row that returns
  // afterwards.
  await expect(row(page, 'Little Italy Flat')).toHaveCount(0);
  await sort.click();
  await search(page, '');
  await expect(row(page, 'Little Italy Flat')).toBeAttached();
  const order = await rowNames(page);
  // Sorting the other way and back puts the complete set of rows in order afresh, and the result
  // must equal the order in which the left-out rows had come back.
  await sortBy(button(page, /^Sort .* descending$/).nth(2));
  await sortBy(sort);
  expect(await rowNames(page)).toEqual(order);
});

test('a failed read says so and can be tried again; without pros the schedule goes on', async ({
  page,
  signIn,
}) => {
  await signIn();
  const refusal = { status: 422, json: { message: 'The calendar is closed.' } };
  // This refusal stays in place to the end of the test, so all that follows happens without a list
  // of pros.
  await page.route('**/customer/homekeepers?*', (route) => route.fulfill(refusal));
  await page.goto('/schedule');
  await expect(page.locator('app-job-tile').first()).toBeVisible();

  // The calendar is refused only after the first period has loaded. The tiles of that period must
  // then disappear instead of standing under the wrong dates.
  await page.route(CALENDAR, (route) => route.fulfill(refusal));
  await button(page, 'Next').click();
  await expect(page.getByText('The calendar is closed.')).toBeVisible();
  await expect(page.locator('app-job-tile')).toHaveCount(0);
  // The handler has to go before the retry, or the second read would be refused as well.
  await page.unroute(CALENDAR);
  await button(page, 'Try Again').click();
  await expect(page.locator('app-job-tile').first()).toBeVisible();
});

test('a newcomer sees an example, and then the way to their first property', async ({ page, signUp }) => {
  await signUp();
  // An init script runs before the scripts of the page, so the application finds this entry at its
  // first read.
  await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'schedule:true'));
  await page.goto('/schedule');
  // A new account has no jobs of its own, so any tile here belongs to the example. It must be gone
  // once the introduction is closed.
  await expect(page.locator('app-job-tile').first()).toBeVisible();
  await button(page, 'Ok').click();
  await expect(page.getByText('Add a property to view your schedule.')).toBeVisible();
  await expect(page.locator('app-job-tile')).toHaveCount(0);
});

test('people who have already booked see their own schedule behind the introduction', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'schedule:true'));
  await page.goto('/schedule');
  await expect(page.getByText('Little Italy Flat')).toBeVisible();
  await expect(page.getByText('What you see here is an example.')).toHaveCount(0);
});

test('a narrowed window shows seven days from today, whatever the mode was', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/schedule');
  await chooseMode(page, 'Month');
  // Moving on first makes the last check meaningful: the seven days must return to today and not
  // start from the month that was on show.
  await button(page, 'Next').click();
  await page.setViewportSize(phone.viewport);
  await expect(page.locator('.heading')).toHaveCount(7);
  await expect(page.locator('.heading').first()).toHaveClass(/now/);
});

test('a job booked from a cell shows as a placeholder, then once, on that day', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/schedule');
  await search(page, 'little italy');
  await expect(page.locator('app-property-cell')).toHaveCount(1);
  // Counting does not wait, so the search has to have settled before this line.
  const jobs = await page.locator('app-job-tile').count();
  const add = page.locator('.cell:not(:has(app-job-tile)) .add').nth(2);
  // The locator for the button excludes cells with a job and is resolved anew on each use. After
  // the booking it would point to a different cell, so the label is kept to find this one again.
  const label = await add.getAttribute('aria-label');
  await add.press('Enter');
  await choose(page, 'Pro', 'Rosa Delgado');

  let answer!: () => void;
  // The request is held until the test lets it go. Otherwise the answer could arrive before the
  // placeholder is looked at. The function is assigned at once, as a promise runs its executor
  // synchronously.
  const answered = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/customer/{bookings,plans}', (route) => answered.then(() => route.continue()));
  await page.getByTestId('submit-job').click();
  const cell = page.locator('.cell', { has: page.locator(`[aria-label="${label}"]`) });
  await expect(cell.locator('.placeholder')).toHaveCount(1);
  await expect(cell.locator('app-job-tile')).toHaveCount(0);
  answer();
  await expect(cell.locator('app-job-tile')).toHaveCount(1);
  await expect(page.locator('app-schedule-page .placeholder')).toHaveCount(0);
  // One more than before means that the placeholder has become the job and has not been added to
  // it.
  await expect(page.locator('app-job-tile')).toHaveCount(jobs + 1);
});

test("a host's booking from the day view starts on the cell's day and hour", async ({ page, signIn }) => {
  // The schedule begins with the property's day.
  const day = DateTime.now().setZone('America/Los_Angeles').plus({ days: 3 }).setLocale('en-US');
  await signIn();
  await page.goto('/schedule');
  await chooseMode(page, 'Day');
  // Three steps from the property's today reach the day computed above, so 10 May leads to 13 May.
  for (let step = 0; step < 3; step++) await goToNextPeriod(page);
  await search(page, 'little italy');
  await expect(page.locator('app-property-cell')).toHaveCount(1);
  await button(page, 'Add Job: 3pm').press('Enter');
  await choose(page, 'Pro', 'Rosa Delgado');
  await expect(page.getByRole('combobox', { name: 'Job time' })).toHaveText('3:00pm');
  await expect(page.getByLabel('Job date')).toHaveValue(day.toFormat('MMMM d, yyyy'));
});

for (const [width, device] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(width, () => {
    test.use(device);

    test('a host opens a job and comes back to the same place', async ({ page, signIn }) => {
      await signIn();
      await page.goto('/schedule');
      await goToNextPeriod(page);
      await button(page, /^Sort .* descending$/)
        .first()
        .click();
      const scroller = page.locator('app-schedule-page .page-scroller');
      // The browser limits the scroll to what the content allows, so the position is read back
      // later and not assumed to be 200 and 150.
      await scroller.evaluate((element) => element.scrollTo(200, 150));
      const card = button(page, /, Scheduled$/).nth(2);
      // Focusing a card can scroll it into view. It is done before the place is recorded, so that
      // opening the card does not shift the position afterwards.
      await card.focus();
      const place = async () => ({
        period: await page.locator('.period').innerText(),
        sorts: await page.locator('.sorts [aria-pressed=true]').count(),
        scroll: await scroller.evaluate(({ scrollLeft, scrollTop }) => [scrollLeft, scrollTop]),
      });
      const before = await place();

      await card.press('Enter');
      await expect(page.locator('app-job-page')).toContainText(/Cleaning/);
      if (width === 'wide') await page.keyboard.press('Escape');
      else await button(page, 'Back').click();
      await expect(page.locator('app-job-page')).toHaveCount(0);
      await expect(page).toHaveURL('/schedule');
      // The scroll position may return a moment after the address does, hence the polling.
      await expect.poll(place).toEqual(before);
    });
  });
}

test.describe('on a phone', () => {
  test.use(phone);

  test('a look at a job leads back to the same period and search, or to its property', async ({
    page,
    backEnd,
    signIn,
  }) => {
    const { place, rosa } = addHarborView(backEnd, await signIn());
    // Ten days ahead lies in the second period of seven days, which covers days 7 to 13, so the
    // card is visible only if that period is kept on return.
    const { job } = place.book(CLEANING, 10, '09:30', [rosa]);
    await page.goto('/schedule');
    await button(page, 'Next').tap();
    await search(page, 'harbor view');
    const card = button(page, /^Rosa Delgado, .*, 9:30am, Scheduled$/);
    await expect(page.locator('app-property-cell')).toHaveCount(1);
    await card.tap();
    await expect(page).toHaveURL(`/job/${place.property.id}/${job.id}`);
    await button(page, 'Back').tap();
    await expect(card).toBeVisible();
    await expect(page.getByRole('searchbox')).toHaveValue('harbor view');

    await button(page, 'Harbor View').tap();
    await button(page, /Cleaning .* at 9:30am$/).tap();
    await expect(page).toHaveURL(`/job/${place.property.id}/${job.id}`);
    await button(page, 'Back').tap();
    // The same job page now leads back to the list of the property, as it was opened from there.
    await expect(page).toHaveURL('/schedule-list');
  });

  test('a cell starts a booking for its property and day', async ({ page, backEnd, signIn }) => {
    const { place, day } = addHarborView(backEnd, await signIn());
    await page.goto('/schedule');
    await search(page, 'harbor view');
    await expect(page.locator('app-property-cell')).toHaveCount(1);
    // The day before the job is two days ahead and has no job at this new property.
    const free = day.minus({ days: 1 });
    await button(page, `Add Job: ${free.toFormat('EEE MMM d')}`).press('Enter');
    await expect(page).toHaveURL('/select-category');
    // The booking page receives its property and day through the history entry and not the
    // address. The whole state is turned into text, so the checks do not depend on where the
    // values are nested. The id must be a number there, without quotes.
    const opened = await page.evaluate(() => JSON.stringify(history.state));
    expect(opened).toContain(`"address":{"id":${place.property.id}}`);
    expect(opened).toContain(`"providedStartDate":"${free.toFormat('MM-dd-yyyy')}"`);
  });
});

/*
 * Drives the fields of the showcase form in a browser, by keyboard, by mouse and by events sent
 * from script, and reads the outcome from the fields themselves or from a status element that
 * prints the form's value as JSON. The page is opened anew before a test, so no test builds on
 * what another has entered. Within a test the order of the keys matters, because a key goes to
 * whatever has the focus at that moment. The checks between the keys are therefore also waits that
 * hold back the next key until the page is ready for it.
 */
import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { expect, test } from './support/test.ts';

/**
 * Reads the status once and does not retry, so a caller first has to wait until the last change
 * shows there. Having gone through JSON, a date arrives as an ISO string.
 */
const value = async (page: Page) =>
  JSON.parse(await page.getByRole('status', { name: 'Value of the form' }).innerText()) as object;

// Each test goes through many fields.
test.describe.configure({ timeout: 90_000 });

// Loading the page does not mean that the form is drawn. Without the wait for a field of it, the
// first keys could go nowhere.
test.beforeEach(async ({ page }) => {
  await page.goto('/component-showcase');
  await page.locator('form').getByRole('combobox', { name: 'Property' }).waitFor();
});

test('a form of every kind of field is filled in by keyboard, and again by the page', async ({ page }) => {
  const form = page.locator('form');
  const keys = async (...names: string[]) => {
    for (const name of names) await page.keyboard.press(name);
  };
  // Midnight of tomorrow in the time zone of the test process, which has to be that of the browser
  // for the ISO strings below to agree. setDate rolls over by itself: on January 31 the day 32
  // becomes February 1.
  const tomorrow = new Date();
  tomorrow.setDate(tomorrow.getDate() + 1);
  tomorrow.setHours(0, 0, 0, 0);

  await form.getByLabel('Title').focus();
  await page.keyboard.type('Turnover');
  // Tab goes from the title to the property, and ArrowDown opens its list, where the search box
  // takes the focus.
  await keys('Tab', 'ArrowDown');
  await expect(page.getByRole('combobox', { name: 'Search', exact: true })).toBeFocused();
  await page.keyboard.type('canyon');
  await expect(page.getByRole('option')).toHaveText(['Canyon House']);
  // Enter takes the one option left and Tab goes on to the rooms, where the second Enter opens a
  // list of three.
  await keys('Enter', 'Tab', 'Enter');
  await expect(page.getByRole('option')).toHaveCount(3);
  // Several rooms can be chosen, so the list stays open after a choice: Enter takes the first, End
  // and Enter take the last, and only Escape closes it. Then Tab and Enter open the calendar of
  // the next field.
  await keys('Enter', 'End', 'Enter', 'Escape', 'Tab', 'Enter');
  // The calendar takes the keys a moment after it is drawn, and again after the next month is.
  const focused = page.getByRole('gridcell').locator('button:focus');
  // The locator is looked up afresh at each use, so it follows the focus from the cell of today to
  // that of tomorrow.
  await expect(focused).toBeVisible();
  await keys('ArrowRight');
  // On the last day of a month the next month has to be drawn first. Enter may only come once the
  // focused cell reads, say, 1 after 31, or it would choose the wrong day.
  await expect(focused).toHaveText(String(tomorrow.getDate()));
  await keys('Enter');
  // The chosen day closes the calendar and hands the focus back to the field. A Tab pressed
  // earlier would start from somewhere else.
  await expect(form.getByLabel('Day')).toBeFocused();
  await keys('Tab');
  // Typed without the space, this still finds "Deep clean".
  await page.keyboard.type('deepcl');
  await expect(page.getByRole('option')).toBeVisible();
  // Right after its options are drawn, the list forgets which of them the arrow keys have marked.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve)));
  await keys('ArrowDown', 'Enter', 'Tab');
  await page.keyboard.type('1234.5');
  await keys('Tab');
  await page.keyboard.type('2');
  // The choice of country loads after the page.
  await expect(form.locator('.iti__selected-country')).toBeVisible();
  // ArrowUp raises the 2 typed as hours to the 3 expected below. Tab and Enter then open the list
  // of countries.
  await keys('ArrowUp', 'Tab', 'Enter');
  await expect(page.locator('.iti__search-input:focus')).toBeVisible();
  await page.keyboard.type('germany');
  await expect(page.getByRole('option')).toHaveText([/Germany/]);
  await keys('Enter');
  await expect(form.getByLabel('Contact')).toBeFocused();
  // With Germany chosen, the leading zero gives way to the country code: 030901820 becomes
  // +4930901820.
  await page.keyboard.type('030901820');
  // ArrowRight moves the priority to "high", and Space ticks the box for telling the guests.
  await keys('Tab', 'ArrowRight', 'Tab', 'Space', 'Tab');
  await page.keyboard.type('Keys\nin the box');

  await expect(form.getByLabel('Price')).toHaveValue('$1,234.50');
  // The note was typed last. Once its end shows in the status, the single reading on the next line
  // sees the whole form.
  await expect(page.getByRole('status', { name: 'Value of the form' })).toContainText('in the box');
  expect(await value(page)).toEqual({
    title: 'Turnover',
    property: 'canyon-house',
    rooms: ['kitchen', 'bedroom'],
    day: tomorrow.toISOString(),
    service: 'Deep clean',
    price: '$1,234.50',
    hours: '3',
    contact: '+4930901820',
    priority: 'high',
    tellGuests: true,
    note: 'Keys\nin the box',
  });

  // The button after the note fills the form from code. Now the way is the reverse: each field has
  // to show a value that nobody typed, such as a phone number split into its country and the rest.
  await keys('Tab', 'Enter');
  await expect(form.getByLabel('Title')).toHaveValue('After check-out');
  await expect(form.getByRole('combobox', { name: 'Rooms' })).toHaveText('Kitchen, Bedroom');
  await expect(form.getByLabel('Day')).toHaveValue('March 5, 2027');
  await expect(form.getByLabel('Price')).toHaveValue('$120.00');
  await expect(form.getByLabel('Contact')).toHaveValue('2079460123');
  await expect(form.getByRole('button', { name: /United Kingdom/ })).toBeVisible();
  await expect(form.getByLabel('Note')).toHaveValue(/code is 1234/);
});

test('typing into a list and pressing Enter at once chooses what was typed', async ({ page }) => {
  const property = page.locator('form').getByRole('combobox', { name: 'Property' });
  await property.press('Enter');
  const search = page.getByRole('combobox', { name: 'Search', exact: true });
  await expect(search).toBeFocused();
  // On a busy device the keys arrive together.
  await search.evaluate(async (box: HTMLInputElement) => {
    // Only microtasks can run between these steps, no timer and no drawing. Enter thus arrives
    // before a list that filters with a delay has caught up with "can".
    for (const text of ['ca', 'can']) {
      box.value = text;
      box.dispatchEvent(new Event('input'));
      await Promise.resolve();
    }
    // An event made by script has a keyCode of 0 unless it is given one, and code that compares
    // keyCode with 13 would not see Enter.
    box.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', keyCode: 13 }));
  });
  await expect(search).toBeHidden();
  await expect(property).toHaveText('Canyon House');
});

test('a press anywhere on the box of a date opens its calendar', async ({ page }) => {
  const date = page.locator('vesk-datepicker').filter({ hasText: 'Select Date' });
  for (const part of ['.field-icon', '.chevrons']) {
    // The arrows let the press through to the box below them.
    await date.locator(part).click({ force: true });
    await expect(page.getByRole('gridcell').first()).toBeVisible();
    await page.keyboard.press('Escape');
    // The calendar has to be gone before the next round, or its old cells would pass for those of
    // a newly opened one.
    await expect(page.getByRole('gridcell')).toHaveCount(0);
  }
});

test('a form that was sent says what is missing, until it is there', async ({ page }) => {
  const form = page.locator('form');
  // People who look into a list and go on have chosen nothing.
  await form.getByRole('combobox', { name: 'Property' }).press('Enter');
  await expect(page.getByRole('combobox', { name: 'Search', exact: true })).toBeFocused();
  await page.keyboard.press('Tab');
  await form.getByRole('button', { name: 'Book Job' }).click();

  for (const [label, message] of [
    ['Title', 'Please enter a title.'],
    ['Property', 'Please choose a property.'],
    ['Day', 'Please choose a day.'],
    ['Contact', 'Please enter a phone number.'],
  ] as const) {
    // The message has to be tied to its field as the description, not merely stand near it, for a
    // screen reader to read it out.
    await expect(form.getByLabel(label)).toHaveAttribute('aria-invalid', 'true');
    await expect(form.getByLabel(label)).toHaveAccessibleDescription(message);
  }
  await form.getByLabel('Title').fill('Turnover');
  // The error goes as soon as the field is filled, without sending the form again.
  await expect(form.getByLabel('Title')).toHaveAttribute('aria-invalid', 'false');
  await expect(form.getByText('Please enter a title.')).toBeHidden();
});

test.describe('on a device whose keypad has a comma for the point', () => {
  test.use({ locale: 'de-DE' });

  test('an amount takes its cents after the comma', async ({ page }) => {
    const price = page.locator('form').getByLabel('Price');
    // Sends a key event for each character, as a keypad does, where fill would set the text in one
    // go. The comma is read as the decimal point, yet the amount is shown in the American way.
    await price.pressSequentially('1234,5');
    await price.blur();
    await expect(price).toHaveValue('$1,234.50');
  });
});

test('the lists and calendars of fields are accessible in both looks', async ({ page }) => {
  const form = page.locator('form');
  // Sent empty, the form marks its required fields as invalid, so the property and the day are
  // opened in that state.
  await form.getByRole('button', { name: 'Book Job' }).click();
  // The rest of the page is looked at elsewhere, and would only cost time.
  await page
    .locator('section')
    .evaluateAll((all) => all.filter((one) => !one.querySelector('form')).forEach((one) => one.remove()));

  for (const field of [
    form.getByRole('combobox', { name: 'Property' }),
    form.getByLabel('Day'),
    form.getByRole('button', { name: /United States/ }),
    page.getByRole('button', { name: 'Which jobs are open?' }),
  ]) {
    await field.press('Enter');
    // What opens is an overlay of the CDK, the list of countries or something beside a control
    // that is marked as expanded. The same selector serves the wait and limits what axe looks at.
    const opened = '.cdk-overlay-pane, .iti__country-selector, [aria-expanded=true]';
    await expect(page.locator(opened).first()).toBeVisible();
    for (const look of ['dark-mode', 'light-mode']) {
      // Replaces the whole class of the body, so the two looks never apply together.
      await page.evaluate((name) => (document.body.className = name), look);
      // A placeholder takes its new colour a little later.
      await page.waitForTimeout(200);
      const { violations } = await new AxeBuilder({ page }).include(opened).analyze();
      const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
      // Compares texts instead of counting, so that a failure names the rule and the HTML of the
      // elements that break it.
      expect(serious.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n')}`)).toEqual(
        [],
      );
    }
    await page.keyboard.press('Escape');
  }
});

test('photos are picked and shown, one wrong file refuses the pick', async ({ page }) => {
  const pixel =
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
  const png = { name: 'loft.png', mimeType: 'image/png', buffer: Buffer.from(pixel, 'base64') };
  const field = page.locator('vesk-file-upload').filter({ hasText: 'Upload Files' });
  const photos = field.getByRole('group');

  // The same picture twice, once declared as a GIF. The wrong type turns down the good file as
  // well, so the count stays at the one photo that is there from the start.
  await field.getByLabel('Upload Files').setInputFiles([png, { ...png, mimeType: 'image/gif' }]);
  await expect(page.getByText('Please upload a file with one of the following types')).toBeVisible();
  await expect(photos).toHaveCount(1);
  await field.getByLabel('Upload Files').setInputFiles([png, png]);
  // Both files are kept although name and content are the same: 1 + 2 = 3.
  await expect(photos).toHaveCount(3);
  await field.getByRole('button', { name: 'Delete' }).first().click();
  await expect(photos).toHaveCount(2);
});

test('the lists of a header work by keyboard, down to renaming an entry', async ({ page }) => {
  const keys = async (...names: string[]) => {
    for (const name of names) await page.keyboard.press(name);
  };
  await page.getByRole('button', { name: 'All properties', exact: true }).press('Enter');
  await expect(page.getByRole('searchbox', { name: 'Search', exact: true })).toBeFocused();
  await page.keyboard.type('canyon');
  await expect(page.getByRole('button', { name: 'Palm Court 4B' })).toBeHidden();
  // ArrowDown leads from the search box to the entry that is left. Once chosen, its name stands on
  // the button, which has the focus again.
  await keys('ArrowDown', 'Enter');
  await expect(page.getByRole('button', { name: 'Canyon House' })).toBeFocused();

  await page.getByRole('button', { name: 'Which jobs are open?' }).press('Enter');
  await expect(page.getByRole('button', { name: 'Which jobs are open? Today' })).toBeFocused();
  // ArrowRight goes from the entry to the control beside it, which turns the entry into an input
  // for its name.
  await keys('ArrowRight', 'Enter');
  await expect(page.locator('input:focus')).toHaveAccessibleName('Name');
  await page.keyboard.type('Open jobs');
  await keys('Enter');
  await expect(page.getByRole('button', { name: 'Open jobs' })).toBeFocused();

  // Left without a change, it closes too.
  await keys('Enter');
  await expect(page.getByRole('button', { name: 'Open jobs Today' })).toBeFocused();
  await keys('ArrowRight', 'Enter');
  await expect(page.locator('input:focus')).toHaveAccessibleName('Name');
  // A click elsewhere takes the focus from the input, which closes it with the name as it was.
  await page.getByRole('heading').first().click();
  await expect(page.getByRole('button', { name: 'Open jobs' })).toBeVisible();
});

/*
 * These tests check how pages are opened, stacked, closed and restored, both in a side panel over
 * the main page and as full pages on a phone. Most of them use a showcase page that prints its own
 * parameters, so the step number tells which page of the stack is in front. The browser's Back,
 * the arrow in the header, Escape and a click outside the panel are each compared with what should
 * remain. Drafts typed into a form serve as proof that a page was kept and not built anew.
 */
import type { Locator, Page } from '@playwright/test';
import { signUp } from '../backend/tests/client.ts';
import { findPage } from './support/menu.ts';
import { pressUntil } from './support/press-until.ts';
import { expect, phone, test } from './support/test.ts';

const PAGE = '/component-showcase';
/**
 * Pass the panel when one is open: the main page stays underneath and can show parameters of its
 * own.
 */
const steps = (within: Page | Locator) => within.getByLabel('Page parameters');
const press = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true }).click();

test('the panel is a stack of pages over the main page', async ({ page }) => {
  await page.goto(PAGE);
  const panel = page.getByRole('dialog', { name: 'Component Showcase' });
  const opener = page.getByRole('button', { name: 'Next Step' });
  await opener.click();
  await expect(steps(panel)).toContainText('"step": 1');
  // The focus has to move into the panel, so that the keyboard acts there and not on the page
  // below.
  await expect(panel).toBeFocused();
  // The showcase has an example of a header, with an arrow of its own.
  const back = panel.locator('> header').getByRole('button', { name: 'Back', exact: true });
  // The first page of a panel has nothing behind it in the stack, so it offers no arrow.
  await expect(back).toBeHidden();

  await press(panel, 'Next Step');
  await expect(steps(panel)).toContainText('"step": 2');
  await back.click();
  await expect(steps(panel)).toContainText('"step": 1');

  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  // Closing returns the focus to the button that opened the panel, so a keyboard user continues
  // from the same spot.
  await expect(opener).toBeFocused();
  // The steps inside the panel must not have changed the parameters of the main page.
  await expect(steps(page)).toHaveText('{}');
});

test('going back and reloading bring a page back as it was opened', async ({ page }) => {
  await page.goto(PAGE);
  await press(page, 'Next Page');
  await expect(steps(page)).toContainText('"step": 1');
  await press(page, 'Next Page');
  await expect(steps(page)).toContainText('"step": 2');
  const scroller = page.locator('.page-area');
  await scroller.evaluate((element) => element.scrollTo(0, 300));
  await page.reload();
  await expect(steps(page)).toContainText('"step": 2');
  // The content has to be laid out before it can be scrolled, so the position is polled after the
  // reload.
  await expect.poll(() => scroller.evaluate(({ scrollTop }) => scrollTop)).toBe(300);
  await page.goBack();
  await expect(steps(page)).toContainText('"step": 1');
  // Two pages were opened, and reloading must not have added or lost an entry: two steps back end
  // at the bare page.
  await page.goBack();
  await expect(steps(page)).toHaveText('{}');
});

test('a narrowed window has no panel', async ({ page }) => {
  await page.goto(PAGE);
  await press(page, 'Next Step');
  const panel = page.getByRole('dialog');
  await expect(steps(panel)).toBeVisible();
  // The panel must go when the window becomes too narrow for it, and the main page shows its own,
  // empty parameters.
  await page.setViewportSize({ width: 700, height: 800 });
  await expect(panel).toBeHidden();
  await expect(steps(page)).toHaveText('{}');
});

test('selecting text beyond the edge of the panel does not close the panel', async ({ page }) => {
  await page.goto(PAGE);
  await press(page, 'Next Step');
  const panel = page.getByRole('dialog');
  await panel.getByLabel('A draft').fill('half a sentence');
  await panel.getByRole('heading', { name: 'Component Showcase', exact: true }).hover();
  // The button goes down over the heading inside the panel and comes up outside it. Browsers then
  // report a click on a common ancestor, which must not be taken for a click beside the panel.
  await page.mouse.down();
  await page.mouse.move(20, 300);
  await page.mouse.up();
  // A click needs the field to be visible and uncovered, so it fails within two seconds if the
  // panel is closing.
  await panel.getByLabel('A draft').click({ timeout: 2000 });
  await expect(panel.getByLabel('A draft')).toHaveValue('half a sentence');

  // The same point does close the panel when the press begins there too, which shows that the drag
  // above really ended outside.
  await page.mouse.click(20, 300);
  await expect(panel).toBeHidden();
});

test('a page in a modal is in full sight, and the search does not open over it', async ({ page }) => {
  await page.goto(PAGE);
  await press(page, 'Page in a Modal');
  await expect(page.getByRole('dialog').getByText('Vesk UI Components Showcase').last()).toBeInViewport();
  await page.keyboard.press('Control+k');
  // This is a plain event without a key, so a listener that expects a string there would throw.
  await page.evaluate(() => dispatchEvent(new Event('keydown')));
  // The click succeeds only if no search lies over the modal.
  await page.getByRole('dialog').getByLabel('A draft').click();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a link opens a page with the side menu, even if the guards of the page say nothing of the menu', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.goto('/property-colors');
  await expect(page.getByRole('button', { name: 'Maya Torres' })).toBeVisible();
});

test('a tab starts anew when somebody else signs in in another tab', async ({ page, signIn, backEnd }) => {
  await signIn();
  await page.goto('/more');
  const account = page.getByRole('button', { name: 'Maya Torres' }).first();
  await expect(account).toBeVisible();

  // The second account is made directly at the back end, which leaves the first tab untouched.
  const { token } = await signUp(backEnd);
  const other = await page.context().newPage();
  // Pages of one browser context share local storage for the same origin. Opening a mere image
  // gives access to that storage without starting the application in the second tab.
  await other.goto('/assets/svg/close.svg');
  await other.evaluate((value) => {
    // The browser reports storage changes to the other tabs of the origin, so the first tab can
    // notice the new account although nothing is done in it.
    localStorage.clear();
    localStorage.setItem('vesk_token', value);
    localStorage.setItem('vesk_token_type', 'Bearer');
  }, token ?? '');
  // The first tab has to leave its page by itself and show the new person, with nothing left of
  // the previous one.
  await expect(page).toHaveURL('/overview');
  await expect(page.getByRole('button', { name: 'Ada Moss' })).toBeVisible();
  await expect(account).toBeHidden();
});

// An empty set of options keeps the default window, where pages open in the panel; the other run
// uses the phone settings for the same tests.
for (const [where, device] of [
  ['in the panel', {}],
  ['as a full page', phone],
] as const) {
  test.describe(where, () => {
    test.use(device);

    test('a page that closes hands values to the page before it', async ({ page }) => {
      await page.goto(PAGE);
      // The last main element is the page in front, in the panel as well as on the phone. The
      // locator is resolved on each use, so it follows the stack as pages open and close.
      const front = page.getByRole('main').last();
      await press(page, 'Next Step');
      await expect(steps(front)).toContainText('"step": 1');
      await press(front, 'Next Step');
      await expect(steps(front)).toContainText('"step": 2');
      // Closing returns to the page before and adds the color to its parameters: step 2 gives way
      // to step 1 with blue. The second press closes that page too and leaves the color alone on
      // the main page, which had no step.
      await press(front, 'Choose Blue');
      await expect(steps(front)).toHaveText('{ "step": 1, "color": "blue" }');
      await press(front, 'Choose Blue');
      await expect(steps(front)).toHaveText('{ "color": "blue" }');
    });

    test('Back goes through the pages one by one, and leaves the page below', async ({ page, signIn }) => {
      await signIn();
      await page.goto('/overview');
      const entry = page.getByRole('button', { name: /^Notifications/ });
      await entry.first().click();
      // The pages below may have menus of their own, so the last one is taken, which belongs to
      // the page in front.
      await page.locator('vesk-drop-down-menu').last().getByRole('button').click();
      const settings = page.getByRole('menuitem', { name: 'Notification Settings' });
      await expect(settings).toBeVisible();
      // This first step back may close the menu but not the page, or the same menu could not be
      // opened again below.
      await page.goBack();
      await expect(settings).toBeHidden();
      await page.locator('vesk-drop-down-menu').last().getByRole('button').click();
      await settings.click();
      await expect(page.getByText('Message Received').last()).toBeVisible();
      await page.goBack();
      await expect(page.getByText('Message Received')).toBeHidden();
      await expect(page.getByRole('heading', { name: 'Notifications' }).last()).toBeVisible();
      await page.goBack();
      await expect(page.getByRole('heading', { name: 'Notifications' })).toBeHidden();
      await expect(page).toHaveURL(/overview/);
    });

    test('Back stays in a visit that has just begun', async ({ page }) => {
      await page.goto('/login');
      await page.getByLabel('Email').fill('home@example.com');
      await page.getByLabel('Password', { exact: true }).fill('welcome home');
      await press(page.locator('form'), 'Sign In');
      await expect(page.getByLabel('Email')).toBeHidden();
      await findPage(page, 'Contact Info');
      await expect(page.getByLabel('First Name')).toBeVisible();
      await page.goBack();
      await expect(page.getByLabel('First Name')).toBeHidden();
      await expect(page).toHaveURL(/overview/);
      // The sign-in form must not remain in the history: one step back from the overview leaves
      // the application for the blank page the tab began with.
      await page.goBack();
      await expect(page).toHaveURL('about:blank');
    });

    test('Back closes an open calendar or list, and the form stays', async ({ page }) => {
      await page.goto(PAGE);
      await page.getByLabel('A draft').fill('half a sentence');
      // Each step back must be used up by the list that is open. If one of them left the page
      // instead, the next field would be missing or the draft would be lost.
      for (const [field, opened] of [
        [page.locator('vesk-datepicker input').first(), page.locator('mat-calendar')],
        [page.locator('vesk-select mat-select').first(), page.getByRole('listbox')],
        [page.locator('.iti button').first(), page.locator('.iti__country-list')],
      ] as const) {
        await field.click();
        await expect(opened).toBeVisible();
        await page.goBack();
        await expect(opened).toBeHidden();
      }
      await expect(page.getByLabel('A draft')).toHaveValue('half a sentence');
    });

    test('nothing that was typed is lost without a question', async ({ page, signIn }) => {
      await signIn();
      await page.goto('/more');
      const entry = page.getByRole('button', { name: /^Contact Info/ });
      const name = page.getByLabel('First Name');
      const question = page.getByRole('alertdialog', { name: 'Discard Changes?' });
      // A full page is left by its arrow, a panel by a click beside it. The comparison works by
      // identity, as the table above holds the same phone object.
      const leave = () => (device === phone ? press(page, 'Back') : page.mouse.click(20, 300));
      await entry.click();
      await expect(name).toHaveValue('Maya');
      await leave();
      // Nothing has been changed yet, so the page closes without a question.
      await expect(name).toBeHidden();

      await pressUntil(name, entry);
      // The stored name is awaited before typing, so that a late answer cannot replace the typed
      // one.
      await expect(name).toHaveValue('Maya');
      await name.fill('Mia');
      await leave();
      await press(question, 'Keep Editing');
      // Going to another page through the menu must ask as well, not just closing the form.
      await findPage(page, 'Schedule');
      await press(question, 'Keep Editing');
      // The panel run also narrows the window here, so the unsaved text has to survive the move
      // from panel to full page.
      if (device !== phone) await page.setViewportSize({ width: 390, height: 844 });
      // The application follows a new width after a moment.
      await page.waitForTimeout(700);
      await expect(name).toHaveValue('Mia');
      // The browser's own Back has to ask too. Discarding then completes the step that was held
      // up.
      await page.goBack();
      await press(question, 'Discard');
      await expect(name).toBeHidden();
      await expect(page).toHaveURL('/more');
    });

    test('a result replaces its form', async ({ page, signIn }) => {
      await signIn();
      await page.goto('/more');
      await page.getByRole('button', { name: /^Contact Info/ }).click();
      await page.getByLabel('First Name').fill('Mia');
      await press(page, 'Save Changes');
      await expect(page.getByText('Contact Info Saved')).toBeVisible();
      // The form must not wait behind its result. On a phone one step back therefore skips it,
      // while in the panel the result is the first page and has no arrow.
      if (device === phone) {
        await page.goBack();
        await expect(page).toHaveURL('/more');
      } else {
        await expect(
          page.getByRole('dialog').getByRole('button', { name: 'Back', exact: true }),
        ).toBeHidden();
      }
    });
  });
}

test.describe('on a phone', () => {
  test.use(phone);

  test('Back closes a modal and leaves the page below as it is', async ({ page }) => {
    await page.goto(PAGE);
    await press(page, 'Next Page');
    await expect(steps(page)).toContainText('"step": 1');
    await page.getByLabel('A draft').fill('half a sentence');
    await press(page, 'Delete Room');
    await expect(page.getByRole('alertdialog')).toBeVisible();

    await page.goBack();
    await expect(page.getByRole('alertdialog')).toBeHidden();
    // A router that had heard the step would have made the page anew by then.
    await page.waitForTimeout(500);
    // A page that was built again would have an empty field, so the draft shows that the modal
    // used up the step alone.
    await expect(page.getByLabel('A draft')).toHaveValue('half a sentence');
    await page.goBack();
    await expect(steps(page)).toHaveText('{}');
  });

  test('back arrows do not run in a circle, even in older browsers', async ({ page, signIn }) => {
    // This hides the browser's Navigation API before the application starts, on each load, so it
    // has to manage without it.
    await page.addInitScript(() => Object.defineProperty(window, 'navigation', { value: undefined }));
    await signIn();
    await page.goto('/more/properties');
    await page.getByRole('button', { name: 'Add Property' }).first().click();
    await expect(page).toHaveURL('/property');
    // A reload wipes what the application held in memory, so the arrow has to rely on what the
    // browser keeps.
    await page.reload();
    await press(page, 'Back');
    await expect(page.getByRole('heading', { name: 'Properties' })).toBeVisible();
    await press(page, 'Back');
    await expect(page).toHaveURL('/more');
    // The list of properties was the first page of the visit, so its arrow had nothing to go back
    // to and led to the parent page. One more step reaches the blank page, which shows that the
    // parent took the place of the list and was not added after it.
    await page.goBack();
    await expect(page).toHaveURL('about:blank');
  });

  test('a panel stays open when the phone is turned, and Back closes one of its pages', async ({ page }) => {
    await page.setViewportSize({ width: 844, height: 390 });
    await page.goto(PAGE);
    await press(page, 'Next Page');
    await expect(steps(page)).toContainText('"step": 1');
    await press(page, 'Open Panel');
    const panel = page.getByRole('dialog');
    // The main page stands at step 1 and the panel opens at step 2, so this press leads to step 3.
    // Going back twice must then show step 2 and close the panel, with step 1 still below.
    await press(panel, 'Next Step');
    await page.setViewportSize({ width: 390, height: 844 });
    // The application follows a new width after a moment.
    await page.waitForTimeout(700);
    await expect(steps(panel)).toContainText('"step": 3');
    await page.goBack();
    await expect(steps(panel)).toContainText('"step": 2');
    await page.goBack();
    await expect(panel).toBeHidden();
    await expect(steps(page)).toContainText('"step": 1');
  });

  test('turning the phone keeps the page and what was typed', async ({ page, signIn }) => {
    await signIn();
    await page.goto(PAGE);
    await press(page, 'Next Step');
    await expect(steps(page)).toContainText('"step": 1');
    // At the phone's upright width the same button opens a full page and not a panel.
    await expect(page.getByRole('dialog')).toBeHidden();
    const draft = page.getByLabel('A draft');
    await draft.fill('half a sentence');

    await page.setViewportSize({ width: 844, height: 390 });
    // Once there is room for a panel, the page moves into it and the overview takes its place
    // below. The draft must come along.
    await expect(page).toHaveURL('/overview');
    await expect(page.getByRole('dialog').getByLabel('A draft')).toHaveValue('half a sentence');

    await page.setViewportSize({ width: 390, height: 844 });
    // Turning back makes it a full page again under its own address, with the same draft and step.
    await expect(page).toHaveURL(PAGE);
    await expect(draft).toHaveValue('half a sentence');
    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(steps(page)).toContainText('"step": 1');

    // A page that is opened while it is turned has the first one behind it.
    await page.setViewportSize({ width: 844, height: 390 });
    await press(page.getByRole('dialog'), 'Next Step');
    await page.setViewportSize({ width: 390, height: 844 });
    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(steps(page)).toContainText('"step": 2');
    // The second page was opened in the panel, yet one step back in the browser must find the
    // first one, so the history has to match the stack after the turn.
    await page.goBack();
    await expect(steps(page)).toContainText('"step": 1');
  });
});

import type { Locator, Page } from '@playwright/test';
import { proWrites, sendBill } from '../backend/outside/pros.ts';
import { jobs } from '../backend/records/job.ts';
import { expect, test } from './support/test.ts';

// The days' commonest roads without a mouse. No step gives anything the focus but the keys themselves.

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

/** Goes on with Tab, and fails where that leads nowhere or out of sight. */
async function tabTo(page: Page, target: Locator): Promise<void> {
  await expect(target).toBeVisible();
  for (let steps = 0; steps < 80; steps++) {
    await page.keyboard.press('Tab');
    if (await target.evaluate((element) => element === document.activeElement)) break;
  }
  await expect(target).toBeFocused({ timeout: 1000 });
  await expect(target).toBeInViewport();
}

async function pressKeys(page: Page, ...keys: string[]): Promise<void> {
  for (const key of keys) await page.keyboard.press(key);
}

test('a cleaning is booked by keyboard', async ({ page, signIn, backEnd }) => {
  const { accountId } = await signIn('qavo905@example.com');
  const known = backEnd.store.ids(jobs, accountId).length;
  await page.goto('/book/cleaning-select-time');
  await tabTo(page, page.getByRole('radio', { name: /^1 Hour Cleaning/ }));
  await pressKeys(page, 'ArrowDown');
  await expect(page.getByRole('radio', { name: /^2.5 Hour Cleaning/ })).toBeChecked();
  await tabTo(page, page.getByRole('radio', { name: 'Weekly', exact: true }));
  await pressKeys(page, 'ArrowRight', 'ArrowRight', 'ArrowRight', 'Space');
  await expect(button(page, 'Date & Time')).toBeFocused();
  await tabTo(page, page.getByRole('radio', { name: /^\d+:\d\d[ap]m$/ }).first());
  await pressKeys(page, 'Enter');
  await expect(button(page, 'Confirm')).toBeFocused();
  await tabTo(page, button(page, 'Book Now'));
  await pressKeys(page, 'Enter');
  await expect(page).toHaveURL(/\/schedule/);
  expect(backEnd.store.ids(jobs, accountId)).toHaveLength(known + 1);
});

test('a bill is paid by keyboard, and the next one has the focus', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/bills');
  const rows = page.locator('tbody').getByRole('row');
  await tabTo(page, rows.first());
  await pressKeys(page, 'ArrowDown');
  await expect(rows.nth(1)).toBeFocused();
  const next = await rows.nth(2).innerText();
  await pressKeys(page, 'Enter');
  await tabTo(page, button(page, 'Pay Bill'));
  await pressKeys(page, 'Enter');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect.poll(() => rows.nth(1).innerText()).toBe(next);
  await expect(rows.nth(1)).toBeFocused();
});

test('a message is answered by keyboard', async ({ page, signIn, backEnd }) => {
  const account = await signIn('home@example.com');
  const pros: { id: number; name: string }[] = await account.get('api/v1/customer/homekeepers');
  const lena = pros.find(({ name }) => name.startsWith('Lena'))!;
  proWrites(backEnd, account.accountId, { homekeeper_id: lena.id, text: 'Which door is it?' });
  await page.goto('/messages');
  await tabTo(page, button(page, lena.name));
  await pressKeys(page, 'Enter');
  await expect(page.getByRole('log').getByText('Which door is it?')).toBeVisible();
  const box = page.getByRole('textbox', { name: 'Send Message' });
  await expect(box).toBeFocused();
  await page.keyboard.type('The red one.');
  await pressKeys(page, 'Enter');
  await expect(page.getByRole('log').getByText('The red one.')).toBeVisible();
  await expect(box).toBeFocused();
  await expect(box).toHaveValue('');
});

test('a task is opened, closed and moved by keyboard', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/maintenance');
  const task = button(page, 'Bathroom faucet drips');
  await tabTo(page, task);
  await pressKeys(page, 'Enter');
  await expect(page.getByRole('dialog')).toBeVisible();
  await pressKeys(page, 'Tab', 'Escape');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(task).toBeFocused();
  const card = page.getByRole('listitem').filter({ has: task });
  await tabTo(page, card.getByRole('button', { name: 'Move Right' }));
  await pressKeys(page, 'Enter', 'ArrowRight');
  await expect(page.getByRole('list', { name: 'Doing' }).filter({ has: task })).toBeVisible();
  await expect(card.getByRole('button', { name: 'Move Right' })).toBeFocused();
});

test('a button that disappears when pressed hands on the focus, and a held key presses once', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.goto('/bills');
  await tabTo(page, button(page, 'Filter'));
  await pressKeys(page, 'Enter');
  await tabTo(page, button(page, 'Toggle Pro'));
  await pressKeys(page, 'Enter');
  await tabTo(page, page.getByRole('checkbox', { name: 'Rosa D.' }));
  await pressKeys(page, 'Space', 'Escape');
  const crosses = button(page, /^Remove filter/);
  await expect(crosses).toHaveCount(2);
  await tabTo(page, crosses.first());
  await page.keyboard.down('Enter');
  await expect(crosses).toHaveCount(1);
  await expect(crosses).toBeFocused();
  await page.keyboard.down('Enter');
  await expect(crosses).toBeFocused();
  await page.keyboard.up('Enter');

  await page.goto('/automations/workflow/new/edit');
  await tabTo(page, button(page, 'Reservation Created'));
  await pressKeys(page, 'Enter');
  await expect(page.getByRole('group', { name: 'Trigger' }).locator(':focus')).toBeVisible();
  await tabTo(page, button(page, '+ Add Action'));
  await pressKeys(page, 'Enter');
  const action = page.getByRole('group', { name: 'Action 2' });
  await expect(action.getByRole('textbox', { name: 'Search' })).toBeFocused();
  await tabTo(page, action.getByRole('button', { name: 'Condition', exact: true }));
  await pressKeys(page, 'Enter');
  const fields = action.getByRole('combobox', { name: 'Choose Field' });
  await expect(fields).toBeFocused();
  await tabTo(page, button(page, 'And'));
  await pressKeys(page, 'Enter');
  await expect(fields.last()).toBeFocused();

  // The last event of a group goes with the group's heading.
  await page.goto('/account-notifications');
  for (const event of ['Job Scheduled', 'Job Completed', 'Job Cancelled']) {
    await tabTo(page, button(page, new RegExp(`^Remove ${event} from`)));
    await pressKeys(page, 'Enter');
    await tabTo(page, button(page, 'Remove'));
    // It waits until the question could be read.
    await expect(button(page, 'Remove')).toBeEnabled();
    await pressKeys(page, 'Enter');
    await expect(page.getByRole('alertdialog')).toBeHidden();
  }
  await expect(button(page, /^Slack: /).first()).toBeFocused();

  await page.route('**/invoices?*', (route) => route.fulfill({ status: 500, json: {} }));
  await page.goto('/bills');
  await tabTo(page, button(page, 'Try Again'));
  const failure = page.waitForResponse('**/invoices?*');
  await pressKeys(page, 'Enter');
  await failure;
  await expect(button(page, 'Try Again')).toBeFocused();
});

test("scrolling away from the focused row of a long list doesn't jump back to it", async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const [pro] = await account.get('api/v1/customer/homekeepers');
  const [property] = await account.get('api/v1/customer/addresses');
  for (let amount = 1000; amount < 1080; amount++)
    sendBill(backEnd, account.accountId, { homekeeper_id: pro.id, address_id: property.id, amount });
  await page.goto('/bills');
  const rows = page.locator('tbody').getByRole('row');
  await tabTo(page, rows.first());
  await pressKeys(page, 'ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowDown');
  const pulls = await page.evaluateHandle(() => {
    const targets: unknown[] = [];
    document.addEventListener('focusin', ({ target }) => targets.push((target as Element).textContent));
    return targets;
  });
  await rows.first().hover();
  for (let turn = 0; turn < 10; turn++) {
    await page.mouse.wheel(0, 400);
    // As long as it takes until the focus would go on.
    await page.waitForTimeout(250);
  }
  await expect(rows.first()).not.toHaveAttribute('data-index', '0');
  expect(await pulls.jsonValue()).toEqual([]);
});

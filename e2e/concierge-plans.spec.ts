import type { Page } from '@playwright/test';
import { failOnce, loseAnswer } from './support/failing-requests.ts';
import { openWith } from './support/open-with.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

test.describe('an action plan', () => {
  const title = 'Bathroom faucet drips';
  const theTask = async (account: Account) =>
    (await account.get(`${api}/issue-reports?includes=concierge_items`)).find(
      (task: { title: string }) => task.title === title,
    );
  const stepsOf = async (account: Account) =>
    (await theTask(account)).concierge_items.map(({ header_text }: { header_text: string }) => header_text);

  test('is made once with a changed and an added step, though the assignment fails once', async ({
    page,
    signIn,
  }) => {
    const account = await signIn();
    await page.goto('/maintenance');
    const openTask = () => page.getByRole('article', { name: title }).getByText(title).click();
    await openTask();
    await expect(field(page, 'Title')).toHaveValue(title);
    await button(page, 'Edit Members').click();
    await page.getByRole('checkbox', { name: 'Concierge' }).click();

    await button(page, 'Edit').click();
    await expect(button(page, 'Create Concierge Action Plan')).toBeDisabled();
    await field(page, 'Title').fill('Look at it again');
    await button(page, 'Save').click();
    await expect(page.getByText('Please select a date.')).toBeVisible();
    await page.getByLabel('Select date', { exact: true }).click();
    await button(page, 'Next month').click();
    await page.getByRole('gridcell').getByText('15', { exact: true }).click();
    await button(page, 'Save').click();
    await button(page, 'Add Action').click();
    await field(page, 'Title').fill('Tell the guests');
    await button(page, 'Save').click();

    await failOnce(page, 'issue-reports/*', 'PUT');
    await button(page, 'Create Concierge Action Plan').click();
    await expect(page.getByText('Out of order.')).toBeVisible();
    await button(page, 'Create Concierge Action Plan').click();
    await expect(page.getByText('Concierge action plan created!')).toBeVisible();
    await expect(page.getByText('Concierge Action Plan:')).toBeHidden();
    expect(await stepsOf(account)).toEqual([
      expect.stringContaining(title),
      'Look at it again',
      'Tell the guests',
    ]);
    const { assigned_to_concierge, concierge_items } = await theTask(account);
    expect(assigned_to_concierge).toBe(true);
    expect(concierge_items[1].metadata.request_data.scheduled).toMatch(/^\d{4}-\d\d-15$/);

    await openTask();
    await page.getByRole('button', { name: /Tell the guests/ }).click();
    await expect(page.getByText('Waiting on VESK')).toBeVisible();
    await expect(page.getByText('Scheduled to do immediately').last()).toBeVisible();
    await field(page, 'Reply').fill('They arrive at four.');
    await button(page, 'Send Reply').click();
    await expect(field(page, 'Title')).toHaveValue(title);
    const answered = await account.get(`${api}/concierge-items/${concierge_items[2].id}/comments`);
    expect(answered[0].content).toBe('They arrive at four.');
  });

  test('is skipped from the board, which only assigns the task', async ({ page, signIn }) => {
    const account = await signIn();
    await page.goto('/maintenance');
    await page.getByRole('article', { name: title }).getByRole('button', { name: 'Edit Members' }).click();
    await page.getByRole('checkbox', { name: 'Concierge' }).click();
    await button(page, 'Skip For Now').click();
    await expect(page.getByText('Concierge Action Plan:')).toBeHidden();
    expect(await theTask(account)).toMatchObject({ assigned_to_concierge: true, concierge_items: [] });
  });

  test.describe('on a phone', () => {
    test.use(phone);

    test('is not created again after a lost answer, and leads to the board', async ({ page, signIn }) => {
      const account = await signIn();
      await openWith(page, 'create-action-plan', { taskId: (await theTask(account)).id });
      await expect(button(page, 'Edit')).toBeVisible();
      await loseAnswer(page, 'create-many');
      await button(page, 'Create Concierge Action Plan').click();
      await expect(page.getByText('No connection.').first()).toBeVisible();
      await expect(button(page, 'Edit')).toBeHidden();
      await button(page, 'Create Concierge Action Plan').click();
      await expect(page).toHaveURL(/maintenance$/);
      expect(await stepsOf(account)).toHaveLength(2);
    });
  });
});

test.describe('rules', () => {
  test('of three new rules the refused one stays in the form, and the next press leaves three rules', async ({
    page,
    signIn,
  }) => {
    await signIn('home@example.com');
    await page.goto('/concierge-rules');
    await expect(page.getByText('None', { exact: true })).toBeVisible();
    await button(page, 'Add Rule').click();
    for (const [index, text] of ['No shoes', 'Call first', 'Lock up'].entries()) {
      const row = field(page, 'Rule').nth(index);
      // A link takes no second press within half a second.
      await expect(async () => {
        if (index && !(await row.count())) await button(page, '+ Add Another Rule').click();
        await row.fill(text, { timeout: 1000 });
      }).toPass();
    }
    await failOnce(page, 'concierge-rules', 'POST', 'Call first');
    await button(page, 'Add Rule(s)').click();
    await expect(page.getByText('Out of order.').first()).toBeVisible();
    await expect(field(page, 'Rule')).toHaveValue('Call first');
    await button(page, 'Add Rule(s)').click();
    await expect(page.getByText('Rules added')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Edit', exact: true })).toHaveCount(3);
  });

  test.describe('on a phone', () => {
    test.use(phone);

    test('a rule is found, changed and deleted', async ({ page, signIn }) => {
      await signIn();
      await page.goto('/concierge-rules');
      const edits = page.getByRole('button', { name: 'Edit', exact: true });
      await page.getByRole('searchbox').fill('SPEND');
      await expect(edits).toHaveCount(1);
      await edits.click();
      await expect(field(page, 'Rule')).toHaveValue(/\$200/);
      await field(page, 'Rule').fill('Spend what it takes.');
      await button(page, 'Save Change').click();
      await page
        .getByRole('listitem')
        .filter({ hasText: 'Spend what it takes.' })
        .getByRole('button')
        .click();
      await button(page, 'Delete Rule').click();
      await button(page, 'Remove').click();
      await expect(page.getByRole('heading', { name: 'Rules', exact: true })).toBeVisible();
      await page.getByRole('searchbox').fill('');
      await expect(edits).toHaveCount(2);
    });
  });
});

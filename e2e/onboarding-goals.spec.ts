import type { Page, Route } from '@playwright/test';
import { expect, phone, test } from './support/test.ts';
import { failOnce, loseAnswer } from './support/failing-requests.ts';

const NEW_HOST = 'new.host@example.com';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

test("a step that a person adds is neither lost nor added twice, and stays open if it can't be marked as done", async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  await page.goto('/getting-started');
  const task = page.getByLabel('New task');
  const add = button(page, '+ Add');
  await add.click();
  await expect(page.getByText('Please enter a task')).toBeVisible();

  await loseAnswer(page, 'api/v1/customer/user-goal-steps/advanced');
  await task.fill('Label the breakers');
  await add.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(task).toHaveValue('Label the breakers');
  await add.click();
  await expect(task).toHaveValue('');
  await expect(page.getByText('Please enter a task')).toBeHidden();

  // People who go on typing while a step is on its way keep the next one.
  let arrive = () => {};
  const typed = new Promise<void>((done) => (arrive = done));
  const held = async (route: Route) => typed.then(() => route.continue());
  await page.route('**/user-goal-steps/advanced', held, { times: 1 });
  await task.fill('Test the alarm');
  await task.press('Enter');
  await task.pressSequentially(' Oil the gate');
  arrive();
  await expect(task).toHaveValue('Oil the gate');

  await failOnce(page, 'api/v1/customer/user-goal-steps/*/mark-as-done', 'POST');
  const step = page.getByRole('checkbox', { name: 'Label the breakers' });
  await step.click();
  await expect(page.getByText('Out of order.')).toBeVisible();
  await expect(step).not.toBeChecked();
  await step.click();
  await expect(step).toBeDisabled();
  await expect(step).toBeChecked();
  // The tick shows before it is saved.
  const states = async () => {
    const goals: { user_goal_type: { title: string }; user_goal_steps: Record<string, string>[] }[] =
      await account.get('api/v1/customer/user-goals');
    const own = goals.find((goal) => goal.user_goal_type.title === 'Advanced');
    return own?.user_goal_steps
      .filter(({ description }) => description === 'Label the breakers')
      .map(({ state }) => state);
  };
  await expect.poll(states).toEqual(['done']);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the goals lie behind the card of More, keep the open one, and count what is done elsewhere', async ({
    page,
    signIn,
  }) => {
    const account = await signIn(NEW_HOST);
    await page.goto('/more');
    await button(page, '0% Automated').click();
    const goal = button(page, /^Automate Bills/);
    await goal.click();
    await page.getByRole('button', { name: 'Back', exact: true }).click();
    await expect(page).toHaveURL('/more');

    const goals = await account.get('api/v1/customer/user-goals');
    const bills = goals.find(
      (goal: { user_goal_type: { title: string } }) => goal.user_goal_type.title === 'Automate Bills',
    );
    await account.post(`api/v1/customer/user-goal-steps/${bills.user_goal_steps[0].id}/mark-as-done`);
    await page.reload();
    await button(page, '5% Automated').click();
    await expect(goal).toHaveAccessibleName('Automate Bills (1/1 Completed)');
    await expect(goal).toHaveAttribute('aria-expanded', 'true');
    await expect(page.locator('h2 button').last()).toHaveAccessibleName(/Automate Bills/);
  });
});

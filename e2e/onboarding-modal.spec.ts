import type { Page } from '@playwright/test';
import { failOnce, loseAnswer } from './support/failing-requests.ts';
import { addProperties } from './support/new-account.ts';
import { type Account, expect, phone, test } from './support/test.ts';

async function openFlow(page: Page, name: string) {
  await page.goto('/component-showcase');
  const example = page.locator('app-example', { hasText: 'A Flow in a Modal' });
  await example.getByRole('combobox').click();
  await page.getByRole('option', { name, exact: true }).click();
  await example.getByRole('button', { name: 'Open Flow' }).click();
}

async function tasksOf(account: Account): Promise<{ subject: string }[]> {
  const items = await account.get('api/v1/customer/concierge-items?concierge_item_type_key=concierge_task');
  return items.map(
    ({ metadata }: { metadata: { request_data: { subject: string } } }) => metadata.request_data,
  );
}

const windows = { wide: { viewport: { width: 1280, height: 900 } }, narrow: phone };

for (const [width, device] of Object.entries(windows)) {
  test.describe(width, () => {
    test.use(device);

    test('restocking goes from a few words to the list and back, and ends', async ({ page, signIn }) => {
      const account = await signIn('new.host@example.com');
      await addProperties(account, 'Home');
      await openFlow(page, 'inventoryAutomation');
      const modal = page.getByRole('dialog', { name: 'Getting Started: Restocking Automation' });
      await modal.getByRole('button', { name: 'Automate Restocking' }).click();

      await modal.getByRole('button', { name: 'Add Items Manually' }).click();
      await expect(modal.getByText('Toilet Paper').first()).toBeVisible();
      await modal.getByRole('button', { name: 'Back', exact: true }).click();
      await expect(modal.getByRole('button', { name: 'Back', exact: true })).toBeHidden();

      // Halfway, the way out leads to the few words again.
      await page.keyboard.press('Escape');
      await modal.getByRole('button', { name: 'Automate Restocking' }).click();
      await modal.getByRole('button', { name: 'Start with Most Popular' }).click();
      await modal.getByRole('button', { name: 'Save Items' }).click();
      await expect(page.getByText('Items saved succesfully')).toBeVisible();
      await expect(modal).toBeHidden();
      const goals = await account.get('api/v1/customer/user-goals');
      const steps = goals.flatMap((goal: { user_goal_steps: object[] }) => goal.user_goal_steps);
      expect(steps).toContainEqual(expect.objectContaining({ title: 'Add inventory', state: 'done' }));
    });
  });
}

test('the offers for guests reach the concierge once, even if the first answer is lost', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  await openFlow(page, 'upsell');
  await page.getByRole('button', { name: 'Get Started Upselling' }).click();
  for (const name of ['Mid-stay clean', 'Early check in', 'A PMS'])
    await page.getByRole('button', { name }).click();

  await loseAnswer(page, 'api/v1/customer/concierge-items');
  const save = page.getByRole('button', { name: 'Save Upsell Settings' });
  await save.click();
  await expect(page.getByText('No connection.')).toBeVisible();
  await save.click();
  await expect(page.getByText('Upsell settings saved')).toBeVisible();
  await expect(save).toBeHidden();

  const tasks = (await tasksOf(account)).filter(({ subject }) => subject === 'Upsell Settings');
  expect(tasks).toMatchObject([
    {
      body: 'What do you want to offer answers: Early check in, Mid-stay clean / How do you want guests to request upsells answers: A PMS',
    },
  ]);
});

test('a flow that needs a property begins with one, and what opens elsewhere ends the modal', async ({
  page,
  signUp,
}) => {
  const account = await signUp();
  await openFlow(page, 'toDos');
  await page.getByRole('button', { name: 'Set Up Checklists' }).click();
  const modal = page.getByRole('dialog', { name: 'Getting Started: Checklists' });
  await expect(modal.getByRole('heading', { name: 'Getting Started: Add Properties' })).toBeVisible();
  await expect(modal.getByText('Please add your properties before setting up checklists.')).toBeVisible();
  await page.keyboard.press('Escape');

  await addProperties(account, 'Home');
  await openFlow(page, 'toDos');
  await page.getByRole('button', { name: 'Set Up Checklists' }).click();
  await modal.getByRole('button', { name: /^Set Up Manually/ }).click();
  await expect(page.getByRole('dialog', { name: 'Add Checklist' })).toBeVisible();
  await expect(modal).toBeHidden();
});

test('the goals lead to a step with a header of its own, and the step leads back', async ({
  page,
  signIn,
}) => {
  await signIn('new.host@example.com');
  await openFlow(page, 'goals');
  const modal = page.getByRole('dialog', { name: 'Getting Started' });
  await modal.getByRole('button', { name: /^Automate Scheduling/ }).click();
  await modal.getByRole('button', { name: /^Add pros/ }).click();
  await expect(modal.getByText('Please add your properties before adding your pros.')).toBeVisible();
  await modal.getByRole('button', { name: /^Import CSV/ }).click();

  const back = modal.getByRole('button', { name: 'Back', exact: true });
  await back.click();
  await expect(modal.getByRole('heading', { name: 'Getting Started: Add Properties' })).toBeVisible();
  await back.click();
  await expect(modal.getByText('Complete goals to unlock features.')).toBeVisible();
});

test('each service name is saved by itself, and a refused one says why until it is', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  await openFlow(page, 'customizeServiceNames');
  await page.getByRole('button', { name: 'Customize Service Names' }).click();
  const row = page.getByRole('group', { name: 'Pool Cleaning' });
  await row.getByRole('textbox').fill('  Pool ');
  await failOnce(page, 'api/v1/customer/required-team-services/*/update', 'POST');
  await row.getByRole('button', { name: 'Save' }).click();
  const notice = page.locator('vesk-onboarding-modal').getByText('Out of order.');
  await expect(notice).toBeVisible();
  await row.getByRole('button', { name: 'Save' }).click();
  await expect(notice).toBeHidden();
  const names = async () => {
    const services = await account.get('api/v1/customer/required-team-services');
    return services.map(({ name }: { name: string }) => name);
  };
  expect(await names()).toContain('Pool');

  await row.getByRole('textbox').fill('Pool Cleaning');
  await row.getByRole('button', { name: 'Save' }).click();
  await expect.poll(names).toContain('Pool Cleaning');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Service names setup complete')).toBeVisible();
});

test('a step whose code did not come leads to the goals once the connection is back', async ({
  page,
  signIn,
}) => {
  await addProperties(await signIn('new.host@example.com'), 'Home');
  await openFlow(page, 'inventoryAutomation');
  await page.getByRole('button', { name: 'Automate Restocking' }).click();
  const step = page.getByRole('button', { name: 'Start with Most Popular' });
  await expect(step).toBeVisible();
  await page.context().setOffline(true);
  await step.click();
  const again = page.getByRole('button', { name: 'Try Again' });
  await expect(again).toBeVisible();
  await page.context().setOffline(false);
  await again.click();
  await expect(page).toHaveURL('/getting-started');
  await expect(page.getByText('Automate Restocking')).toBeVisible();
});

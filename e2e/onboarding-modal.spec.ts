import type { Page } from '@playwright/test';
import { failOnce } from './support/fail-once.ts';
import { type Account, expect, phone, test } from './support/test.ts';

async function openFlow(page: Page, name: string) {
  await page.goto('/component-showcase');
  const example = page.locator('app-example', { hasText: 'A Flow in a Modal' });
  await example.getByRole('combobox').click();
  await page.getByRole('option', { name, exact: true }).click();
  await example.getByRole('button', { name: 'Open Flow' }).click();
}

async function tasksOf(account: Account) {
  const items = await account.get('api/v1/customer/concierge-items?concierge_item_type_key=concierge_task');
  return items.map(({ metadata }: { metadata: { request_data: object } }) => metadata.request_data);
}

const windows = { wide: { viewport: { width: 1280, height: 900 } }, narrow: phone };

for (const [width, device] of Object.entries(windows)) {
  test.describe(width, () => {
    test.use(device);

    test('restocking goes from a few words to the list and back, and ends', async ({ page, signIn }) => {
      const account = await signIn();
      await openFlow(page, 'inventoryAutomation');
      const modal = page.getByRole('dialog', { name: 'Getting Started: Restocking Automation' });
      await modal.getByRole('button', { name: 'Automate Restocking' }).click();

      await modal.getByRole('button', { name: 'Add Items Manually' }).click();
      await expect(modal.getByText('Toilet Paper').first()).toBeVisible();
      await modal.getByRole('button', { name: 'Back' }).click();
      await expect(modal.getByRole('button', { name: 'Back' })).toBeHidden();

      // Halfway, the way out leads to the few words again.
      await page.keyboard.press('Escape');
      await modal.getByRole('button', { name: 'Automate Restocking' }).click();
      await modal.getByRole('button', { name: 'Pros Add from Checklist' }).click();
      await expect(modal).toBeHidden();
      const goals = await account.get('api/v1/customer/user-goals');
      const steps = goals.flatMap((goal: { user_goal_steps: object[] }) => goal.user_goal_steps);
      expect(steps).toContainEqual(expect.objectContaining({ title: 'Add inventory', state: 'done' }));
    });
  });
}

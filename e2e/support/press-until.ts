import { type Locator, expect } from '@playwright/test';

/**
 * Presses a control that was pressed a moment ago, until something shows. Within half a second, the application takes
 * the second press for a double tap.
 */
export async function pressUntil(shown: Locator, control: Locator): Promise<void> {
  await expect(async () => {
    if (!(await shown.isVisible())) await control.click({ timeout: 2000 });
    await expect(shown).toBeVisible({ timeout: 1000 });
  }).toPass();
}

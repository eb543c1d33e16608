import { type Locator, expect } from '@playwright/test';

/** Scrolls what the mouse is on to its end, where this comes into sight. A busy browser loses a turn of the wheel. */
export async function wheelTo(target: Locator): Promise<void> {
  await expect(async () => {
    await target.page().mouse.wheel(0, 5000);
    await expect(target).toBeVisible({ timeout: 3000 });
  }).toPass();
}

import { type Page, expect } from '@playwright/test';

/** Opens a page with the values that its opener would hand over. */
export async function openWith(page: Page, path: string, values: object): Promise<void> {
  await page.goto('/contact-info');
  await expect(page.getByLabel('First Name')).toBeVisible();
  await page.evaluate(([state, url]) => history.pushState(state, '', url), [values, `/${path}`] as const);
  await page.reload();
}

import type { Page } from '@playwright/test';

export const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).click();

export const solveCaptcha = (page: Page) => page.getByLabel("I'm not a robot").check();

export async function typeCard(page: Page, number: string): Promise<void> {
  await page.getByLabel('Card number').clear();
  await page.getByLabel('Card number').pressSequentially(number);
  await page.getByLabel('Expiration date').fill(`12/${(new Date().getFullYear() + 2) % 100}`);
  await page.getByLabel('Security code').fill('123');
}

import type { Locator, Page } from '@playwright/test';

export const button = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true });
export const box = (within: Page | Locator, name: string) =>
  within.getByRole('textbox', { name, exact: true });
/** The card of a step ("Trigger", "Action 2") or of a template. */
export const card = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
export const says = (within: Page | Locator, text: string) => within.getByText(text, { exact: true }).first();

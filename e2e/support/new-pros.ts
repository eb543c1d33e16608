/*
 * Finds and fills in the numbered cards on which pros are entered; saving is left to the caller.
 */
import type { Page } from '@playwright/test';

export const proCard = (page: Page, number: number) =>
  page.locator('vesk-card').filter({ has: page.getByRole('heading', { name: `Pro #${number}` }) });

export async function enterPro(
  page: Page,
  number: number,
  name: string,
  contact: { email?: string; phone?: string },
  service = 'Pool Cleaning',
) {
  const card = proCard(page, number);
  await card.getByLabel('Pro Name').fill(name);
  // A contact that is missing or empty leaves its field untouched.
  if (contact.email) await card.getByLabel('Email').fill(contact.email);
  if (contact.phone) await card.getByRole('textbox', { name: 'Phone' }).fill(contact.phone);
  await card.getByRole('combobox', { name: 'Services Offered' }).click();
  // Looked for in the whole page, not in the card like the fields above.
  await page.getByRole('option', { name: service }).click();
  await page.keyboard.press('Escape');
}

import type { Page } from '@playwright/test';

/** Into the field that looks for addresses while somebody types. */
export async function enterAddress(page: Page): Promise<void> {
  await page.getByRole('combobox', { name: 'Address' }).last().pressSequentially('123 main st san d');
  await page.getByRole('option', { name: '123 Main Street, San Diego, CA, USA' }).click();
}

/** On the page that books: a general cleaning, on the nth day that is offered. */
export async function chooseCleaning(page: Page, { frequency = '', day = 2 }): Promise<void> {
  await page.getByRole('radio', { name: /^2\.5 Hour Cleaning \$/ }).check();
  if (frequency) await page.getByRole('radio', { name: frequency, exact: true }).click();
  const days = page.getByRole('radiogroup', { name: /day \w{3} \d/ });
  await days.nth(day).getByRole('radio').first().click();
  await page.getByRole('button', { name: 'Review Booking' }).click();
}

import type { Page } from '@playwright/test';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();

/** From the side menu, or on a phone from the card of "More". */
export async function openGoals(page: Page) {
  await page.goto('/more');
  await press(page, /\d+% Automated$/);
}

export async function openStep(page: Page, goal: string, step: string) {
  const header = page.getByRole('button', { name: new RegExp(`^${goal} `) });
  if ((await header.getAttribute('aria-expanded')) === 'false') await header.click();
  await page.getByRole('listitem').getByRole('button', { name: step }).click();
}

/** On the page that adds properties: 1 Elm Street in Austin, and so on. */
export async function importProperties(page: Page, ...names: string[]) {
  await press(page, /^Import CSV/);
  const dialog = page.waitForEvent('filechooser');
  await press(page, 'Select CSV');
  const rows = names.map((name, index) => `${index + 1} Elm Street,,Austin,78701,${name},US`);
  const text = ['Address,Unit,City,Zip,Nickname,Country Code', ...rows].join('\n');
  await (await dialog).setFiles({ name: 'homes.csv', mimeType: 'text/csv', buffer: Buffer.from(text) });
  await press(page, 'Add Properties');
}

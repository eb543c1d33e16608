import { type Page, expect } from '@playwright/test';

/** On wide windows the side menu leads to all main pages but these. */
const ON_MORE = ['Job History', 'Billing History', 'Reports', 'Reservations'];
/** The tabs of a phone. All else is on the page of the last one. */
const TABS = ['Chat', 'Properties', 'Schedule', 'Messages', 'More'];

export const isNarrow = (page: Page): boolean => page.viewportSize()!.width <= 710;

/** Opens a page by the search, which every screen has. */
export async function findPage(page: Page, title: string): Promise<void> {
  await page.keyboard.press('Control+k');
  await page.getByRole('combobox', { name: 'Search' }).fill(title);
  await page.getByRole('group', { name: 'Pages' }).getByRole('option', { name: title, exact: true }).click();
}

/** Goes to a main page as a person does, without loading the application anew. */
export async function goTo(page: Page, name: string): Promise<void> {
  const menu = page.getByRole('navigation', { name: 'Menu' });
  // What lies above the main pages is left first: on wide windows a panel, on a phone a page without tabs.
  const panel = page.getByRole('dialog').getByRole('button', { name: 'Close', exact: true }).first();
  await expect(async () => {
    if (!isNarrow(page)) {
      if (await panel.isVisible()) await panel.click({ timeout: 2000 });
      await expect(panel).toBeHidden({ timeout: 2000 });
    } else if (!(await menu.isVisible())) {
      await page.getByRole('button', { name: 'Back', exact: true }).click({ timeout: 2000 });
      await expect(menu).toBeVisible({ timeout: 2000 });
    }
  }).toPass();

  // No tab and no card leads a phone to the board.
  if (name === 'Maintenance' && isNarrow(page)) return findPage(page, name);
  const isInMenu = isNarrow(page) ? TABS.includes(name) : !ON_MORE.includes(name);
  await menu.getByRole('link', { name: new RegExp(`^${isInMenu ? name : 'More'}`) }).click();
  if (isInMenu) return;
  // "Restocking Agent" is another page than "Restocking".
  await page
    .getByRole('button', { name: new RegExp(`^${name}(?! Agent)`) })
    .first()
    .click();
}

import type { Locator, Page } from '@playwright/test';
import { expect, phone, test } from './support/test.ts';

const PAGE = '/component-showcase';
const steps = (within: Page | Locator) => within.getByLabel('Page parameters');
const press = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true }).click();

test('the panel is a stack of pages over the main page', async ({ page }) => {
  await page.goto(PAGE);
  const panel = page.getByRole('dialog', { name: 'Component Showcase' });
  const opener = page.getByRole('button', { name: 'Next Step' });
  await opener.click();
  await expect(steps(panel)).toContainText('"step": 1');
  await expect(panel).toBeFocused();
  await expect(panel.getByRole('button', { name: 'Back' })).toBeHidden();

  await press(panel, 'Next Step');
  await expect(steps(panel)).toContainText('"step": 2');
  await press(panel, 'Back');
  await expect(steps(panel)).toContainText('"step": 1');

  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  await expect(opener).toBeFocused();
  await expect(steps(page)).toHaveText('{}');
});

test('going back and reloading bring a page back as it was opened', async ({ page }) => {
  await page.goto(PAGE);
  await press(page, 'Next Page');
  await press(page, 'Next Page');
  await expect(steps(page)).toContainText('"step": 2');
  await page.reload();
  await expect(steps(page)).toContainText('"step": 2');
  await page.goBack();
  await expect(steps(page)).toContainText('"step": 1');
  await page.goBack();
  await expect(steps(page)).toHaveText('{}');
});

test('a narrowed window has no panel', async ({ page }) => {
  await page.goto(PAGE);
  await press(page, 'Next Step');
  const panel = page.getByRole('dialog');
  await expect(steps(panel)).toBeVisible();
  await page.setViewportSize({ width: 700, height: 800 });
  await expect(panel).toBeHidden();
  await expect(steps(page)).toHaveText('{}');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('turning it keeps the page and what was typed', async ({ page, signIn }) => {
    await signIn();
    await page.goto(PAGE);
    await press(page, 'Next Step');
    await expect(steps(page)).toContainText('"step": 1');
    await expect(page.getByRole('dialog')).toBeHidden();
    const draft = page.getByLabel('A draft');
    await draft.fill('half a sentence');

    await page.setViewportSize({ width: 844, height: 390 });
    await expect(page).toHaveURL('/overview');
    await expect(page.getByRole('dialog').getByLabel('A draft')).toHaveValue('half a sentence');

    await page.setViewportSize({ width: 390, height: 844 });
    await expect(page).toHaveURL(PAGE);
    await expect(draft).toHaveValue('half a sentence');
    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(steps(page)).toContainText('"step": 1');
  });
});

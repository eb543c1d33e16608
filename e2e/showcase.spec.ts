/*
 * Puts the component page through four runs, two window sizes by two themes, and checks each for
 * grave accessibility faults, sideways overflow and console errors. The error listener and the
 * stored theme are set before the page opens, since the page's first code already needs them
 * there. A separate test works the colour picker without a mouse.
 */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, phone, test } from './support/test.ts';

const windows = { wide: { viewport: { width: 1280, height: 900 } }, narrow: phone };

for (const [width, device] of Object.entries(windows)) {
  for (const look of ['dark', 'light']) {
    test.describe(`${width} and ${look}`, () => {
      test.use(device);

      test('the kit shows without errors and is accessible', async ({ page }) => {
        const errors: string[] = [];
        page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
        await page.addInitScript((mode) => {
          localStorage.setItem('vesk_theme_user_set', 'true');
          localStorage.setItem('vesk_theme_mode', mode);
        }, look);

        await page.goto('/component-showcase');
        await expect(page.getByRole('heading', { name: 'Color Picker' }).first()).toBeVisible();
        // The lists are put in after the page.
        await expect(page.locator('vesk-select .closed, mat-select:not([aria-expanded])')).toHaveCount(0);
        const { violations } = await new AxeBuilder({ page }).include('app-component-showcase').analyze();
        // Findings of lesser impact are let through.
        const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');

        expect(serious.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n')}`)).toEqual(
          [],
        );
        const kit = page.locator('app-component-showcase');
        // Content 1300 pixels wide in a box of 1280 would give 20 here.
        expect(await kit.evaluate((element) => element.scrollWidth - element.clientWidth)).toBe(0);
        // Read last, so that errors logged during the analysis count too.
        expect(errors).toEqual([]);
      });
    });
  }
}

test('a colour is chosen by keyboard alone', async ({ page }) => {
  await page.goto('/component-showcase');
  const field = page.locator('vesk-color-picker').getByRole('button');
  await field.press('Enter');
  await page.getByRole('textbox', { name: 'Color' }).fill('#8a2e6a');
  await page.keyboard.press('Enter');
  await expect(field).toHaveText('Color #8a2e6a');
  // Focus has to come back to the field, or a keyboard user would lose their place.
  await expect(field).toBeFocused();
});

/*
 * Times how soon suggestions appear when an apostrophe follows a lone "I" in the chat's box.
 */
import { drawnAfterInput, measure, test } from '../support/bench.ts';

test('the type-ahead of the chat', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/chat');
  await page.getByRole('button', { name: 'New Chat' }).click();
  const box = page.getByRole('textbox', { name: 'What can we do for you?' });

  // No other two letters begin as many phrases.
  await measure("A keystroke's suggestions", 16, async () => {
    // Filling replaces the whole text, so each round starts from one letter.
    await box.fill('I');
    return drawnAfterInput(() => box.press("'"), page.getByRole('listbox', { name: 'Suggestions' }));
  });
});

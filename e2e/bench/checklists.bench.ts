/*
 * Times a phone-sized page with a checklist of 20 sections, first as it is drawn after its data
 * and then as a key is pressed in one of its to-dos. The list is written straight to the store.
 */
import { addSampleList } from '../../backend/samples/checklists.ts';
import { drawnAfterData, drawnAfterInput, expect, measure, test } from '../support/bench.ts';

test.use({ viewport: { width: 390, height: 844 } });

test('a checklist of 500 items', async ({ page, backEnd, signIn }) => {
  const { accountId } = await signIn();
  const cards = Array.from({ length: 20 }, (_, card) => ({
    name: `Room ${card + 1}`,
    items: Array.from({ length: 25 }, (_, index) => {
      // Numbers run on through the sections: the last item of the last is 19 * 25 + 24 + 1 = 500.
      const title = `Task ${card * 25 + index + 1}`;
      // Items 5 and 15 of each section are bare text, the others to-dos with a title.
      return index % 10 === 5
        ? { text: `**${title}**` }
        : { title, note: index % 3 ? '' : 'With a dry cloth' };
    }),
  }));
  addSampleList(backEnd.store, accountId, { title: 'Everything' }, cards);
  const row = (number: number) => page.getByText(`Task ${number}`, { exact: true });

  await measure('A checklist of 20 sections and 500 items after its data', 300, () =>
    drawnAfterData(/task-lists|customer\/addresses/, () => page.goto('/to-dos'), row(1)),
  );

  await expect(row(500)).toBeVisible();
  // Number 252 is item 1 of section 11, so it is a to-do with a title to edit.
  await row(252).click();
  const title = page.getByLabel('What needs to be done?');
  // The box draws its own letters. The last one's going brings the suggestions, which is the application's work.
  const suggestions = page.locator('app-to-do-form app-suggestion-links');
  await measure('A key in one of its to-dos', 16, async () => {
    // A letter hides the suggestions, so that Backspace, which empties the box, brings them back.
    await title.fill('x');
    await expect(suggestions).toBeHidden();
    return drawnAfterInput(() => title.press('Backspace'), suggestions);
  });
});

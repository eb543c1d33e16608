import { drawnAfterData, drawnAfterInput, expect, measure, test } from '../support/bench.ts';
import { addManyProperties } from '../support/big-account.ts';

test('1,000 properties', async ({ page, signUp }) => {
  await addManyProperties(await signUp());
  const list = page.getByRole('main');
  const first = list.getByText('Elm Court 1', { exact: true });
  await measure('The list of 1,000 properties after its data', 200, () =>
    drawnAfterData(/customer\/addresses/, () => page.goto('/properties'), first),
  );

  const search = page.getByRole('searchbox');
  await measure('A key in their search', 50, async () => {
    await search.fill('Court 9');
    await expect(list.getByText('Elm Court 9', { exact: true })).toBeVisible();
    return drawnAfterInput(() => search.press('9'), list.getByText('Elm Court 999', { exact: true }));
  });
});

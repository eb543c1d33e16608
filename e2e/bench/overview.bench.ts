/*
 * Times a key in the search and the choice of a property on an Overview of 1,000 properties, one
 * after the other on the same page.
 */
import { drawnAfterInput, expect, measure, test } from '../support/bench.ts';
import { addManyProperties } from '../support/big-account.ts';

test('the Overview of 1,000 properties', async ({ page, signUp }) => {
  await addManyProperties(await signUp());
  await page.goto('/');
  await expect(page.getByRole('group', { name: 'Properties on the map' })).toBeVisible();
  const list = page.getByRole('region', { name: 'Properties', exact: true });
  const line = (name: string) => list.getByText(name, { exact: true });

  const search = list.getByRole('searchbox');
  await measure('A key in the search of the Overview', 16, async () => {
    await search.fill('Court 9');
    await expect(line('Elm Court 9')).toBeVisible();
    // The key turns "Court 9" into "Court 99", which Elm Court 999 still fits.
    return drawnAfterInput(() => search.press('9'), line('Elm Court 999'));
  });

  // Rounds take Elm Court 990, 991 and so on, which fit the search text left above.
  await measure('A chosen property', 100, async (round) => {
    const name = `Elm Court 99${round}`;
    const time = await drawnAfterInput(() => line(name).click(), page.getByRole('heading', { name }));
    // Back to the list for the next round.
    await page.getByRole('button', { name: 'All Properties' }).click();
    return time;
  });
});

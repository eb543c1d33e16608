/*
 * Times the step for access notes with 1,000 properties, from the arrival of their data until a
 * field in the first property's region is drawn.
 */
import { drawnAfterData, measure, test } from '../support/bench.ts';
import { addManyProperties } from '../support/big-account.ts';

test('the access notes of 1,000 properties', async ({ page, signUp }) => {
  await addManyProperties(await signUp());
  const first = page.getByRole('region', { name: 'Elm Court 1', exact: true });
  await measure('The access notes of 1,000 properties after their data', 300, () =>
    drawnAfterData(
      /customer\/addresses/,
      () => page.goto('/onboarding/selectAccessNotes'),
      first.getByLabel('What should they do as they leave?'),
    ),
  );
});

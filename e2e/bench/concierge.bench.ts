/*
 * Times the list of upsells from the arrival of its first page of data until an "Early Check-in"
 * cell is drawn, with 120 in the account.
 */
import { drawnAfterData, measure, test } from '../support/bench.ts';
import { addManyUpsells } from '../support/many-upsells.ts';

test('a list of 120 upsells', async ({ page, signIn, backEnd }) => {
  addManyUpsells(backEnd, (await signIn()).accountId, 120);
  const request = page.getByRole('cell', { name: 'Early Check-in' }).first();
  await measure('The first 50 upsells after their list', 300, () =>
    drawnAfterData(/concierge-items\?.*page=1&/, () => page.goto('/upsells'), request),
  );
});

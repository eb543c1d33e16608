/*
 * Times the billing history from the arrival of its data until its first row is drawn.
 */
import { credits } from '../../backend/records/credit.ts';
import { drawnAfterData, measure, test } from '../support/bench.ts';

test('5,000 rows of billing history', async ({ page, signIn, backEnd: { store } }) => {
  const { accountId } = await signIn();
  // A credit with nothing left is the model for all rows; its id is not copied.
  const { id: _id, ...spent } = store.list(credits, accountId).find(({ amount_left }) => !amount_left)!;
  store.transaction(() => {
    // Each row is an hour older than the last, so they reach back about 208 days.
    for (let hours = 0; hours < 5000; hours++) {
      const created_at = new Date(Date.now() - hours * 3_600_000).toISOString();
      store.create(credits, accountId, { ...spent, created_at });
    }
  });
  await measure('A billing history of 5,000 rows after its data', 300, () =>
    drawnAfterData(
      /billing\/history/,
      () => page.goto('/billing-history'),
      page.locator('app-billing-row').first(),
    ),
  );
});

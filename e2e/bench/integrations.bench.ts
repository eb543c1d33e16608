/*
 * Times the opening of one very long audit log. A single sync run with 2,000 reservations is
 * stored, and its entry is pressed on the page of logs.
 */
import { syncRuns } from '../../backend/records/source.ts';
import { drawnAfterData, measure, test } from '../support/bench.ts';

test('an audit log of 10,000 lines', async ({ page, signUp, backEnd }) => {
  const { accountId } = await signUp();
  // Five lines each.
  const reservations = Array.from({ length: 2000 }, (_, id) => ({ id, outcome: 'added', is_paid: true }));
  backEnd.store.create(syncRuns, accountId, {
    source_id: 0,
    name: 'Guesty',
    format: 'api',
    address_ids: [],
    status: 'success',
    created_at: new Date().toISOString(),
    data: { reservations },
    failure_info: null,
  });

  const open = async () => {
    await page.goto('/audit-logs');
    await page.getByRole('button', { name: /^Guesty/ }).click();
  };
  // The pattern needs a number after sync-runs, so the time starts with the data of the one run,
  // not with the list's.
  await measure('An audit log of 10,000 lines after its data', 300, () =>
    drawnAfterData(/sync-runs\/\d+/, open, page.getByText('"outcome"').first()),
  );
});

import { drawnAfterData, measure, test } from '../support/bench.ts';
import { addManyStays } from '../support/many-stays.ts';

test('a report of 5,000 rows', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  addManyStays(backEnd, account.accountId, 5000);
  const reports: { id: number; name: string }[] = await account.get('api/v1/customer/dashboard/reports');
  const { id } = reports.find(({ name }) => name === 'Reservations')!;
  const first = page.getByRole('cell', { name: 'Jan 1, 2001', exact: true });
  await measure('A report of 5,000 rows after its data', 300, () =>
    drawnAfterData(/reports\/\d+\/report$/, () => page.goto(`/reports/${id}`), first),
  );
});

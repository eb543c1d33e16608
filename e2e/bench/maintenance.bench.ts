/*
 * Times the maintenance board with 2,000 tasks, from the arrival of their data until one card is
 * drawn.
 */
import { statuses, urgencies } from '../../backend/records/issue-report.ts';
import { drawnAfterData, measure, test } from '../support/bench.ts';
import { addManyTasks } from '../support/many-tasks.ts';

test('a board of 2,000 tasks', async ({ page, signIn, backEnd: { store } }) => {
  const owner = await signIn();
  const properties: { id: number }[] = await owner.get('api/v1/customer/addresses?fields=id');
  // The remainders spread the tasks evenly over the properties, all statuses and the first three
  // urgencies.
  addManyTasks(store, owner.accountId, 2000, (number) => ({
    address_id: properties[number % properties.length]!.id,
    status: statuses[number % statuses.length]!,
    urgency: urgencies[number % 3]!,
  }));

  // Without the exact match, Task 30 would fit as well.
  const card = page.getByRole('article', { name: 'Task 3', exact: true });
  await measure('The board of 2,000 tasks after its data', 300, () =>
    drawnAfterData(/issue-reports\?/, () => page.goto('/maintenance'), card),
  );
});

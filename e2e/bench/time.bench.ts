import { mock } from 'node:test';
import { setImmediate } from 'node:timers/promises';
import { users } from '../../backend/records/account.ts';
import { jobs } from '../../backend/records/job.ts';
import { startServer } from '../../backend/server.ts';
import { expect, measure, test } from '../support/bench.ts';

test('a host with 400 jobs comes back after 100 days', async ({ samples }) => {
  const again: number[] = [];
  await measure('The first use of the account', 1000, async () => {
    const server = await startServer({ template: samples });
    const account = server.store.find(users, 'rental@example.com')?.account_id ?? 0;
    mock.timers.enable({ apis: ['Date'], now: Date.now() + 100 * 86_400_000 });
    const use = () => {
      const begin = performance.now();
      const count = server.store.ids(jobs, account).length;
      const time = performance.now() - begin;
      expect(count).toBeGreaterThan(400);
      return time;
    };
    const first = use();
    // Time passes between two pieces of code only.
    await setImmediate();
    again.push(use());
    mock.timers.reset();
    await server.close();
    return first;
  });
  await measure('The next one', 5, (round) => Promise.resolve(again[round] ?? NaN));
});

/*
 * Times the list of 1,000 conversations, then checks that a refresh without news leaves its rows
 * untouched. The second part works on the page that the first left open, and relies on the
 * application's own polling to refresh it.
 */
import { at } from '../../backend/clock.ts';
import { textArrives } from '../../backend/outside/phones.ts';
import { drawnAfterData, expect, measure, test } from '../support/bench.ts';

test('1,000 conversations', async ({ page, signIn, backEnd }) => {
  const { accountId } = await signIn();
  const start = Date.now() - 3_600_000;
  // The texts come a second apart from an hour ago on, each from its own number, which makes
  // Question 1000 the newest.
  for (let number = 1; number <= 1000; number++) {
    const text = { phone_number: `+${14_085_550_000 + number}`, text: `Question ${number}` };
    at(start + number * 1000, () => textArrives(backEnd, accountId, { number_type: 'guest', ...text }));
  }

  const list = page.getByRole('list', { name: 'Conversations' });
  const newest = list.getByText('Question 1000', { exact: true });
  await measure('The list of 1,000 conversations after its data', 300, () =>
    drawnAfterData(
      /latest-messages|list-proxy-numbers|homekeepers|addresses/,
      () => page.goto('/messages'),
      newest,
    ),
  );

  // Waits for the next poll's answer to arrive in full, then half a second for the page to take it
  // in.
  const refresh = async () => {
    await (await page.waitForResponse(/latest-messages/, { timeout: 15_000 })).finished();
    await page.evaluate(() => new Promise((done) => setTimeout(done, 500)));
  };
  // One refresh passes before the watching starts, so late changes from loading are not counted.
  await refresh();
  // The handle keeps the array in the page, where the observer goes on filling it until its length
  // is read.
  const changes = await list.evaluateHandle((element) => {
    const records: MutationRecord[] = [];
    const everything = { subtree: true, childList: true, attributes: true, characterData: true };
    new MutationObserver((more) => records.push(...more)).observe(element, everything);
    return records;
  });
  await refresh();
  const count = await changes.evaluate((records) => records.length);
  console.log(`➜ Changes to the rows by a refresh that brings nothing: ${count} (goal: 0)`);
  expect(count).toBe(0);
});

/*
 * Times the next page of bills, then the scrolling, in a table that has already grown to 5,000
 * rows. Both measurements need the loop that scrolls there first.
 */
import { randomUUID } from 'node:crypto';
import { invoices } from '../../backend/records/invoice.ts';
import { drawnAfterData, expect, measure, scrollWork, test } from '../support/bench.ts';

test('5,000 bills', async ({ page, signIn, backEnd }) => {
  test.setTimeout(300_000);
  const { accountId } = await signIn();
  const { store } = backEnd;
  // An unpaid bill serves as the model; its id is left out and each copy gets its own uuid.
  const { id: _id, ...model } = store.list(invoices, accountId).find(({ full_paid }) => !full_paid)!;
  store.transaction(() => {
    // The 200 beyond 5,000 leave eight further pages of 25 for the rounds below.
    for (let count = 0; count < 5200; count++)
      store.create(invoices, accountId, { ...model, uuid: randomUUID() });
  });
  await page.goto('/bills');
  const area = page.locator('.vesk-table-wrapper__content');
  // The row count includes the header: 200 pages make 5,001.
  const withPages = (count: number) => page.locator(`table[aria-rowcount="${count * 25 + 1}"]`);
  const scrollToEnd = () => area.evaluate((element) => element.scrollTo(0, element.scrollHeight));
  for (let count = 1; count < 200; count++) {
    await withPages(count).waitFor();
    await scrollToEnd();
  }
  await expect(withPages(200)).toBeVisible();

  // Round 0 waits for page 201, round 1 for page 202.
  await measure('A further page of bills after its data', 100, (round) =>
    drawnAfterData(/customer\/invoices\?/, scrollToEnd, withPages(201 + round)),
  );
  await measure('A frame of scrolling 5,000 bills', 16, () => scrollWork(area));
});

/*
 * Times a search by name in an inventory of 15,000 items spread over 150 properties. The result
 * adds up the request's own duration and the drawing that follows it, so the server's part counts
 * too.
 */
import { categoryNamed } from '../../backend/inventory/catalogue.ts';
import { addItem } from '../../backend/inventory/stock.ts';
import { drawnAfterData, expect, measure, test } from '../support/bench.ts';
import { addManyProperties } from '../support/big-account.ts';

test('a search among 15,000 items', async ({ page, signUp, backEnd }) => {
  const account = await signUp();
  await addManyProperties(account, 150);
  const properties: { id: number }[] = await account.get('api/v1/customer/addresses?per_page=150');
  const category_id = categoryNamed('Toilet Paper').id;
  backEnd.store.transaction(() => {
    // Each property gets Supply 0 to Supply 99: items 0 to 99 go to the first, 14,900 to 14,999 to
    // the last. One name is thus found 150 times.
    for (let index = 0; index < 15_000; index++) {
      const item = { name: `Supply ${index % 100} pack`, min_quantity: 2, current_quantity: 5 };
      addItem(backEnd, account.accountId, {
        ...item,
        category_id,
        address_id: properties[Math.floor(index / 100)]!.id,
      });
    }
  });
  // Runs before the page's own scripts, so they find the value at their first reading.
  await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'restocking:false'));
  await page.goto('/inventory');
  // Row 1 is the header.
  const firstRow = page.locator('tr[aria-rowindex="2"]');
  await expect(firstRow).toBeVisible();

  await measure('A search among 15,000 items after its request', 300, async (round) => {
    // A new name each round, so the row waited for is not there from the last one.
    const name = `Supply ${50 + round} pack`;
    const search = () => page.getByRole('searchbox', { name: 'Search', exact: true }).last().fill(name);
    const drawing = await drawnAfterData(/name_search/, search, firstRow.filter({ hasText: name }));
    // Earlier rounds leave their entries too, so the last one is this round's.
    const request = await page.evaluate(
      () =>
        performance.getEntriesByType('resource').findLast((entry) => entry.name.includes('name_search'))!
          .duration,
    );
    return request + drawing;
  });
});

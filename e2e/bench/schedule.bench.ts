import { createPro } from '../../backend/pros/private-pros.ts';
import { addresses } from '../../backend/records/address.ts';
import { Place } from '../../backend/samples/place.ts';
import { drawnAfterData, drawnAfterInput, expect, measure, scrollWork, test } from '../support/bench.ts';
import { addManyProperties } from '../support/big-account.ts';

test('a week of 1,000 properties with 3,000 jobs', async ({ page, backEnd, signUp }) => {
  const { store } = backEnd;
  const client = await signUp();
  const account = client.accountId;
  await addManyProperties(client);
  const contact = { name: 'Ann Lee', email: 'ann@example.com', phone: null };
  const pro = createPro(store, account, { ...contact, address_ids: [], service_type_ids: [] });
  store.transaction(() => {
    for (const [index, property] of store.list(addresses, account).entries()) {
      const place = new Place(backEnd, account, property);
      for (const job of [0, 1, 2])
        place.book('regular_cleaning.one_hour', 1 + ((index + job * 2) % 5), '11:00', [pro]);
    }
  });
  await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'schedule:false'));

  const firstJob = page.locator('app-job-tile').first();
  await measure('The week after its data', 300, () =>
    drawnAfterData(/calendar-view|customer\/addresses/, () => page.goto('/schedule'), firstJob),
  );
  // As many frames as it takes to the end of a page.
  await measure('Scrolling the week, per frame', 16, () => scrollWork(page.locator('.page-scroller'), 15));
  await measure('Its next page', 100, () =>
    drawnAfterInput(
      () => page.getByRole('button', { name: 'Next Page' }).click({ delay: 500 }),
      page.locator('.grid'),
    ),
  );

  await page.locator('.mode').getByRole('button').click();
  await page.getByRole('button', { name: 'Day', exact: true }).click();
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await expect(firstJob).toBeVisible();
  await measure('Scrolling a day, per frame', 16, () => scrollWork(page.locator('.page-scroller')));
});

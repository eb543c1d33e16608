/*
 * Times two steps of adding a job in a large account: the page's first drawing after its data, and
 * the opening of its list of properties. The second continues on the page that the first left
 * open.
 */
import { drawnAfterData, drawnAfterInput, expect, measure, test } from '../support/bench.ts';
import { addManyProperties } from '../support/big-account.ts';

const API = 'api/v1/customer';

test('adding a job among 1,000 properties and 200 pros', async ({ page, signUp }) => {
  const account = await signUp();
  await addManyProperties(account);
  const properties: { id: number }[] = await account.get(`${API}/addresses`);
  for (let index = 0; index < 200; index++) {
    // Each pro gets five properties of their own: the first takes 0 to 4, the last 995 to 999.
    const address_ids = properties.slice(index * 5, index * 5 + 5).map(({ id }) => id);
    await account.post(`${API}/homekeepers`, {
      name: `Pat Number${index}`,
      email: `pat${index}@example.com`,
      add_to_address_homekeeper_list: { address_ids, service_type_ids: [1] },
    });
  }

  const data = /customer\/(addresses|homekeepers|service-types|team-address-services)/;
  await measure('The page that adds a job, after its data', 300, () =>
    drawnAfterData(data, () => page.goto('/select-category'), page.getByText('Job date')),
  );

  // An exact name is needed, as "Elm Court 1" also begins "Elm Court 10".
  const first = page.getByRole('option', { name: 'Elm Court 1', exact: true });
  await measure('Its list of properties after a press', 300, async () => {
    const property = page.getByRole('combobox', { name: 'Property', exact: true });
    const time = await drawnAfterInput(() => property.click(), first);
    // The list must be gone before the next round, or its press would not be what brings the
    // option up.
    await page.keyboard.press('Escape');
    await expect(first).toHaveCount(0);
    return time;
  });
});

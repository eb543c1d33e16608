import { drawnAfterData, measure, test } from '../support/bench.ts';
import { addManyProperties } from '../support/big-account.ts';

test('200 pros over 1,000 properties', async ({ page, signUp }) => {
  const account = await signUp();
  await addManyProperties(account);
  const properties: { id: number }[] = await account.get('api/v1/customer/addresses?per_page=1000');
  // Each property has five pros, for two kinds of work.
  const homekeepers = Array.from({ length: 200 }, (_, index) => ({
    name: `Pro Number${index + 1}`,
    email: `pro${index}@example.com`,
    add_to_address_homekeeper_list: {
      address_ids: properties.filter((_, place) => place % 40 === index % 40).map(({ id }) => id),
      service_type_ids: [1, 12],
    },
  }));
  await account.post('api/v1/customer/homekeepers/create-many', { homekeepers });

  // A new account sees an example first.
  await page.goto('/my-pros');
  await page.getByRole('button', { name: 'Ok', exact: true }).click();

  const first = page.getByText('Pro Number1', { exact: true });
  await measure('My Pros with 200 pros over 1,000 properties after its data', 300, () =>
    drawnAfterData(/customer\/(homekeepers|addresses|service-types)/, () => page.goto('/my-pros'), first),
  );
});

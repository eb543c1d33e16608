import { users } from '../../backend/records/account.ts';
import { groupMembers, groups } from '../../backend/records/group.ts';
import { drawnAfterData, measure, test } from '../support/bench.ts';
import { addManyProperties } from '../support/big-account.ts';

test('1,000 users in 500 groups', async ({ page, signUp, backEnd: { store } }) => {
  const owner = await signUp();
  const account_id = owner.accountId;
  await addManyProperties(owner);
  const properties: { id: number }[] = await owner.get('api/v1/customer/addresses?fields=id');
  for (let number = 1; number <= 500; number++) {
    const address_ids = properties.slice(number * 2 - 2, number * 2).map(({ id }) => id);
    const group = store.create(groups, account_id, {
      name: `Region ${number}`,
      parent_team_id: null,
      address_ids,
    });
    for (const first_name of ['Ana', 'Bo']) {
      const user = store.create(users, account_id, {
        account_id,
        first_name,
        last_name: `Lee ${number}`,
        email: `${first_name}${number}@example.com`,
        phone: null,
        role: 'member',
        password: null,
      });
      store.create(groupMembers, account_id, {
        customer_member_id: user.id,
        customer_account_team_id: group.id,
        role: 'manage',
      });
    }
  }

  const shown = (text: string) => page.getByRole('main').getByText(text, { exact: true });
  await measure('The list of 1,000 users after its data', 300, () =>
    drawnAfterData(/customer-members/, () => page.goto('/users'), shown('Ana Lee 1')),
  );
  await measure('The tree of 500 groups after its data', 300, () =>
    drawnAfterData(/account-teams/, () => page.goto('/teams'), shown('Region 1')),
  );
});

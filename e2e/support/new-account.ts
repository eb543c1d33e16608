import type { Account } from './test.ts';

const API = 'api/v1/customer';

/** Gives an account properties of these names, all at one place, and returns their ids. */
export async function addProperties(account: Account, ...names: string[]): Promise<number[]> {
  const place = {
    address1: '1 Elm Street',
    city: 'Austin',
    zip: '78704',
    add_state: 'TX',
    country_code: 'US',
  };
  const addresses = names.map((address_name) => ({ ...place, address_name }));
  const added: { id: number }[] = await account.post(`${API}/addresses/create-many`, { addresses });
  return added.map(({ id }) => id);
}

/** Chooses all goals of getting started, as a new host does. */
export async function chooseGoals(account: Account): Promise<void> {
  const types: { id: number }[] = await account.get(`${API}/user-goal-types`);
  const user_goals = types.map(({ id }) => ({ user_goal_type_id: id, chosen: true }));
  await account.post(`${API}/user-goals/create-many`, { user_goals });
}

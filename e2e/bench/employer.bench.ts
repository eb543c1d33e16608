/*
 * Times an employer's dashboard with 5,000 employees, written straight to the store in one
 * transaction, from the arrival of its data until the first employee's name is drawn.
 */
import { createAccount } from '../../backend/records/account.ts';
import { employees } from '../../backend/records/employee.ts';
import { drawnAfterData, measure, test } from '../support/bench.ts';

test('5,000 employees', async ({ page, signUp, backEnd: { store } }) => {
  const { accountId } = await signUp({ account_type: 'employer' });
  store.transaction(() => {
    for (let number = 1; number <= 5000; number++) {
      const person = { first_name: 'Ana', last_name: `Lee ${number}`, email: `ana${number}@example.com` };
      // Every employee is an account of their own, and the employer's record points to it by both
      // account and user id while repeating the name and email.
      const user = createAccount(store, { ...person, password: null });
      store.create(employees, accountId, {
        employee_customer_id: user.account_id,
        user_id: user.id,
        was_invited: true,
        source_user_first_name: person.first_name,
        source_user_last_name: person.last_name,
        source_user_email: person.email,
        inactivated_at: null,
      });
    }
  });

  // The name is matched exactly, since "Ana Lee 1" also begins "Ana Lee 10".
  await measure('The dashboard of 5,000 employees after its data', 300, () =>
    drawnAfterData(
      /customer-employees|employee-credit-balance/,
      () => page.goto('/employer-dashboard/employer-dashboard'),
      page.getByText('Ana Lee 1', { exact: true }),
    ),
  );
});

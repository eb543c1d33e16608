/*
 * Serves an employer's endpoints for its employees and for the credit it gives them. Each handler
 * asks for an employer session first, and the link token for the HR integration needs the
 * employer's owner. Handlers check the shape of the input and leave the work to the helpers for
 * staff, editing and credit. Sending and cancelling credit may touch several records, so each runs
 * in one transaction.
 */
import { z } from 'zod';
import type { Employee, EmployeeCampaign } from '../../src/employer/employee.ts';
import { creditBalances, sendCredit, takeCreditBack, tellOfLoss } from '../employer/credit.ts';
import { issueLinkToken } from '../employer/hr-link.ts';
import { signedInAsEmployer, signedInAsEmployerOwner } from '../employer/sessions.ts';
import { editEmployee, isCustomers } from '../employer/editing.ts';
import { addEmployee, removeEmployee } from '../employer/staff.ts';
import { body, given, id, type App, requiredName } from '../http.ts';
import { flag, query } from '../query.ts';
import { email } from '../records/account.ts';
import { campaigns, employees } from '../records/employee.ts';
import { find, sendList } from '../resource.ts';

const api = '/api/v1/customer';
const staff = `${api}/customer-employees`;

const newEmployee = z.object({
  first_name: requiredName('Please enter a first name.'),
  last_name: requiredName('Please enter a last name.'),
  email,
});
/**
 * Unlike a new employee, a changed one may come with an empty email. `editEmployee` receives that
 * '' as it is and has to deal with it.
 */
const changedEmployee = newEmployee.extend({
  email: z.literal('').or(email),
  is_same_person: given(z.boolean()),
});

const sending = z.object({
  transfer_from: z.object({ type: z.literal('Campaign'), id }),
  transfer_to: z.array(z.object({ customer_id: id, amount: z.number() })).min(1),
});
/**
 * At least one credit is required, and the sum in the cancel handler relies on this.
 */
const cancellation = z.object({ employee_customer_id: id, credit_ids: z.array(id).min(1) });

export default function (app: App): void {
  app.get(staff, (c) => {
    const session = signedInAsEmployer(c);
    const { exclude_inactive } = query(c, z.object({ exclude_inactive: flag.default(false) }));
    // Inactive employees are listed too, unless the client asks to leave them out. An employee
    // counts as inactive once `inactivated_at` is set.
    const listed = session
      .list(employees)
      .filter((employee) => !exclude_inactive || !employee.inactivated_at);
    return sendList(c, session, listed, {
      // Names each field, so a field added to the stored record stays out of the answer until it
      // is added here. `is_customers_email` is not read from the record but worked out for each
      // employee.
      view: (employee): Employee => ({
        id: employee.id,
        employee_customer_id: employee.employee_customer_id,
        source_user_first_name: employee.source_user_first_name,
        source_user_last_name: employee.source_user_last_name,
        source_user_email: employee.source_user_email,
        inactivated_at: employee.inactivated_at,
        is_customers_email: isCustomers(session.store, employee),
      }),
    });
  });

  app.post(staff, async (c) => {
    // The session is checked before the body is read, so a stranger gets no messages about the
    // input.
    const { account } = signedInAsEmployer(c);
    return c.json(addEmployee(c.var, account.id, await body(c, newEmployee)));
  });

  app.put(`${staff}/:id{[0-9]+}`, async (c) => {
    const session = signedInAsEmployer(c);
    const person = await body(c, changedEmployee);
    const employee = find(session, employees, c.req.param('id'));
    return c.json(editEmployee(c.var, session.account.id, employee, person));
  });

  app.delete(`${staff}/:id{[0-9]+}`, (c) => {
    const session = signedInAsEmployer(c);
    removeEmployee(session.store, session.account.id, find(session, employees, c.req.param('id')).id);
    return c.body(null, 204);
  });

  app.get(`${api}/customer-employee-campaigns`, (c) => {
    const session = signedInAsEmployer(c);
    // Campaigns go out as they are stored. `satisfies` just lets the compiler check that they fit
    // the client's type, and changes nothing at run time.
    return sendList(c, session, session.list(campaigns) satisfies readonly EmployeeCampaign[]);
  });

  app.get(`${api}/employer/employee-credit-balance`, (c) => {
    const { store, account } = signedInAsEmployer(c);
    return c.json(creditBalances(store, account.id));
  });

  app.post(`${api}/employer/add-employee-credit`, async (c) => {
    const { store, account } = signedInAsEmployer(c);
    const { transfer_from, transfer_to } = await body(c, sending);
    // Either all employees get their credit or none do: if the third of three transfers fails, the
    // first two are undone.
    store.transaction(() => {
      // `to` brings the `customer_id` and the `amount`, so each call gets one campaign, one
      // employee and one amount.
      for (const to of transfer_to) sendCredit(c.var, account.id, { campaign_id: transfer_from.id, ...to });
    });
    return c.json({});
  });

  app.post(`${api}/employer/cancel-employee-credit`, async (c) => {
    const { store, account } = signedInAsEmployer(c);
    const { employee_customer_id: customer_id, credit_ids } = await body(c, cancellation);
    store.transaction(() => {
      // Each call returns the cents it took back, which are added up below.
      const returned = credit_ids.map((credit_id) =>
        takeCreditBack(c.var, account.id, { customer_id, credit_id }),
      );
      // Tells the employee once, with the total: credits of 500 and 250 cents make one message
      // about 750. `reduce` has no start value and would throw on an empty array, which the
      // minimum in `cancellation` rules out.
      tellOfLoss(
        c.var,
        account.id,
        customer_id,
        returned.reduce((sum, cents) => sum + cents),
      );
    });
    return c.json({});
  });

  app.post(`${api}/customer-integrations/create-merge-link-token`, (c) => {
    // Stricter than the other handlers here, which accept any employer session.
    const { store, account } = signedInAsEmployerOwner(c);
    return c.json({ link_token: issueLinkToken(store, account.id) });
  });
}

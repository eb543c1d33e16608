import { at } from '../clock.ts';
import { sendCredit, takeCreditBack } from '../employer/credit.ts';
import { addEmployee, removeEmployee } from '../employer/staff.ts';
import { giveBack, pay } from '../money/paying.ts';
import { giveCredit, startCampaign } from '../outside/billing-staff.ts';
import type { Employee } from '../records/employee.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { daysAgo } from './place.ts';

/** The staff of Tidewater Labs. One of them is home@example.com, whose credit `sampleCredits` sends. */
export const sampleEmployer = new Sample((context) => {
  const { store, need } = context;
  const { employer, regular } = need(sampleAccounts);
  const account = employer.account_id;
  at(daysAgo(70), () =>
    giveCredit(context, account, { amount: 500000, reason: 'wire', label: 'bank transfer' }),
  );
  const campaign = startCampaign(context, account, {
    name: 'Home Office Cleaning',
    frequency: 'Monthly',
    description: 'A cleaning budget for everybody who works from home.',
  });
  startCampaign(context, account, {
    name: 'Welcome Gift',
    frequency: 'One Time',
    description: 'A first cleaning for new colleagues.',
  });

  const hire = (first_name: string, last_name: string) =>
    addEmployee(context, account, {
      first_name,
      last_name,
      email: `${first_name}.${last_name}@example.com`.toLowerCase(),
    });
  const send = ({ employee_customer_id: customer_id }: Employee, amount: number, days: number) => {
    const sending = { campaign_id: campaign.id, customer_id, amount };
    return at(daysAgo(days), () => ({
      customer_id,
      credit_id: sendCredit(context, account, sending).credit_id,
    }));
  };
  const spend = (employee: Employee, amount: number, days: number) =>
    at(daysAgo(days), () => pay(context, employee.employee_customer_id, { purpose: 'job', amount }));

  addEmployee(context, account, regular);
  for (const [first, last, sent, spent] of [
    ['Jonas', 'Berg', [10000], 0],
    ['Aiko', 'Tanaka', [10000, 10000], 13550],
    ['Mateo', 'Alvarez', [10000], 10000],
    ['Leila', 'Nasser', [120000], 0],
    ['Joanna', 'Pike', [10000], 9100],
    ['Kwame', 'Mensah', [7500, 5000], 0],
    ['Ruth', 'Okonkwo', [15000], 6000],
    ['Victor', 'Lindgren', [], 0],
  ] as const) {
    const employee = hire(first, last);
    sent.forEach((amount, month) => send(employee, amount, 60 - 30 * month));
    spend(employee, spent, 12);
  }

  const onLeave = hire('Hana', 'Novak');
  takeCreditBack(context, account, send(onLeave, 10000, 45));

  // Elena's unspent credit was taken back. Afterwards a part of her job's price was returned to her.
  const refunded = hire('Elena', 'Petrova');
  const partlyCancelled = send(refunded, 20000, 40);
  spend(refunded, 12000, 25);
  takeCreditBack(context, account, partlyCancelled);
  giveBack(context, refunded.employee_customer_id, { purpose: 'job', amount: 3000 });

  const gone = hire('Samuel', 'Ortiz');
  send(gone, 5000, 60);
  removeEmployee(store, account, gone.id);

  return { campaign };
});

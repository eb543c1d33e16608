import { chooseGoal, goalSteps, goalTypes } from '../records/goal.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';

const done = [
  'Integrate',
  'Add pros',
  'Automatic scheduling settings',
  'Add inventory',
  'Set up scheduling agent',
];

export const sampleGoals = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  for (const { id } of goalTypes) chooseGoal(store, account_id, id, true);
  for (const step of store.list(goalSteps, account_id)) {
    if (done.includes(step.title)) store.update(goalSteps, account_id, step.id, { state: 'done' });
  }
});

import { addOwnStep, chooseGoal, goalSteps, goalTypes } from '../records/goal.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';

const done = [
  'Integrate',
  'Add pros',
  'Automatic scheduling settings',
  'Add inventory',
  'Set up scheduling agent',
];

/**
 * The rental account has done some steps, and has added two of its own, which show because it is in advanced mode. The
 * new host has done none.
 */
export const sampleGoals = new Sample(({ store, need }) => {
  const { rental, newHost } = need(sampleAccounts);
  for (const { account_id } of [rental, newHost]) {
    for (const { id } of goalTypes) chooseGoal(store, account_id, id, true);
  }
  const { account_id } = rental;
  for (const step of store.list(goalSteps, account_id)) {
    if (done.includes(step.title)) store.update(goalSteps, account_id, step.id, { state: 'done' });
  }

  const own = (description: string) => addOwnStep(store, account_id, { title: 'Advanced', description });
  store.update(goalSteps, account_id, own('Move the linen order to the new supplier').id, { state: 'done' });
  own('Agree on a cleaning time with the La Jolla neighbors');
});

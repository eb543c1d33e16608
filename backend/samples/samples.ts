import type { Store } from '../store.ts';
import { addAccounts } from './account.ts';
import { addBills } from './bills.ts';
import { addIntegrations } from './integrations.ts';
import { addItems } from './inventory.ts';
import { addIssueReports } from './maintenance.ts';
import { addMessages } from './messages.ts';
import { addGoals } from './onboarding.ts';
import { addCredits } from './payments.ts';
import { addProperties } from './properties.ts';
import { addPros } from './pros.ts';
import { addSchedule } from './schedule.ts';
import { addGroups } from './users.ts';

export { signIns } from './account.ts';

/** Fills an empty store. Each step finds what the ones before it have added. */
export async function addSamples(store: Store): Promise<void> {
  const accounts = await addAccounts(store);
  const steps = [
    addProperties,
    addPros,
    addSchedule,
    addItems,
    addIssueReports,
    addBills,
    addCredits,
    addMessages,
    addGoals,
    addIntegrations,
    addGroups,
  ];
  store.transaction(() => {
    for (const step of steps) step(store, accounts);
  });
}

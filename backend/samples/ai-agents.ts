/*
 * Fills the rental account with settings for two agents and a short history of what one of them
 * did. It needs the account and property samples first, because the settings carry the account's
 * id and one act names a property.
 */
import { DateTime } from 'luxon';
import { agentActs } from '../outside/agents.ts';
import { agentSettings } from '../records/agent.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';

/** In the rental account, one agent is on, one is off but has instructions, and the others are new. */
export const sampleAgents = new Sample((context) => {
  const { store, need } = context;
  const { account_id } = need(sampleAccounts).rental;
  const { sunsetLoft } = need(sampleProperties).rental;

  store.create(agentSettings, account_id, {
    account_id,
    agent: 'schedule_agent',
    enabled: true,
    global: { instructions: 'Prefer mornings. Never book during a stay.', block_actions: [] },
    triggers: {
      'scheduled.every_day': {
        enabled: true,
        instructions: 'Look at the coming week.',
        block_actions: ['cancel_booking'],
        input_values: { timezone: 'US/Pacific', trigger_on_weekends: 'yes', time_of_day: '07:30' },
      },
    },
  });
  store.create(agentSettings, account_id, {
    account_id,
    agent: 'bills_agent',
    enabled: false,
    global: { instructions: 'Tell me about every bill above $200.', block_actions: ['pay_bill'] },
    triggers: {},
  });

  // Matches the daily trigger above: 07:30 in the Pacific time zone, whatever the zone of the
  // machine.
  const morning = DateTime.now().setZone('America/Los_Angeles').startOf('day').set({ hour: 7, minute: 30 });
  const deeds = [
    { text: 'Looked at the coming week and found nothing to change.' },
    { text: 'Told you that a check-out at Sunset Loft had no cleaning yet.', address_id: sunsetLoft.id },
    { text: 'Looked at the coming week: every job has its pro.' },
  ];
  // The acts fall two, three and four days back, so none lies in the future, even before 07:30.
  // Days are subtracted in the local zone, which keeps 07:30 across a clock change; the stored
  // time is UTC, such as 14:30 in summer.
  deeds.forEach((deed, index) => {
    const created_at = morning
      .minus({ days: index + 2 })
      .toJSDate()
      .toISOString();
    agentActs(context, account_id, { agent: 'schedule_agent', created_at, ...deed });
  });
});

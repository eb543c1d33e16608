import { DateTime } from 'luxon';
import { accounts } from '../records/account.ts';
import { webhooks } from '../records/webhook.ts';
import { Sample } from '../sample.ts';
import { platform } from '../store.ts';
import { deliver } from '../webhooks/deliver.ts';
import { sampleAccounts } from './account.ts';
import { sampleGroups } from './users.ts';

/**
 * The rental account uses the developer features. It has a webhook whose first address was wrong, and one for a group's
 * Slack.
 */
export const sampleWebhooks = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  store.update(accounts, platform, account_id, { developer: true });

  const office = store.create(webhooks, account_id, {
    webhook_url: 'http://localhost:4200/local/hooks/office',
    description: 'Keeps our office calendar up to date',
    channel: 'webhook',
    state: 'active',
    events: ['booking.scheduled', 'booking.completed', 'booking.cancelled'],
    account_team_id: null,
  });
  const test = (days: number) => ({
    event_type: 'booking.scheduled' as const,
    created_at: DateTime.utc().minus({ days }).toISO(),
    data: { test: true },
  });
  deliver(store, account_id, { ...office, webhook_url: 'https://office.example.com/hooks' }, test(3));
  deliver(store, account_id, office, test(2));

  const austin = store.create(webhooks, account_id, {
    webhook_url: 'http://localhost:4200/local/hooks/austin',
    description: '',
    channel: 'slack',
    state: 'active',
    events: ['booking.pro_cancelled', 'task.created'],
    account_team_id: need(sampleGroups).austin.id,
  });
  store.create(webhooks, account_id, {
    webhook_url: 'http://localhost:4200/local/hooks/austin-office',
    description: 'Office in Austin',
    channel: 'webhook',
    state: 'active',
    events: ['task.created'],
    account_team_id: austin.account_team_id,
  });
  return { office, austin };
});

import { expect, it } from 'vitest';
import { buildChannelName } from '../shared/webhooks/notification-settings';
import type { Webhook } from '../shared/webhooks/webhook';
import { notificationsByGroup } from './notifications-by-group';

const webhook = (id: number, key: string, more: Partial<Webhook> = {}): Webhook => ({
  id,
  webhook_url: `https://example.com/${id}`,
  description: '',
  channel: 'webhook',
  state: 'active',
  events: [{ key, display_name: 'Job Done' }],
  ...more,
});

it.each([
  ['https://www.example.com/a', 'Slack: example.com/a'],
  ['https:example.com', 'Slack: example.com'],
  ['http://example.com', 'Slack: http://example.com'],
  ['http://www.a.com/www.b', 'Slack: b'],
])('names the channel at %s', (address, name) => {
  expect(buildChannelName('slack', address)).toBe(name);
  expect(buildChannelName('slack', address, { withAddress: false })).toBe('Slack');
});

it('joins groups and events by name, while each channel keeps its own key', () => {
  const groups = notificationsByGroup([
    webhook(1, 'job.done', { customer_account_team: { id: 7, name: 'Coast' } }),
    webhook(2, 'job.done', { state: 'inactive' }),
    webhook(3, 'job.closed', { customer_account_team: { id: 8, name: 'Coast' } }),
  ]);
  const channels = [
    { name: 'Webhook: example.com/1', webhook_id: 1, key: 'job.done' },
    { name: 'Webhook: example.com/3', webhook_id: 3, key: 'job.closed' },
  ];
  expect(groups).toEqual([
    { name: null, notifications: [] },
    { name: 'Coast', notifications: [{ display_name: 'Job Done', key: 'job.done', channels }] },
  ]);
});

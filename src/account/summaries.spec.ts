import type { Webhook } from '~/integrations/shared/webhooks/webhook';
import { backupTimeLines, notificationLines } from './summaries';

const time = (week_day: number, start_time: string | null) => ({ week_day, start_time, end_time: '14:30' });

it.each([
  [undefined, []],
  [[time(0, null), time(1, '00:00')], ['None']],
  [
    [time(6, '08:00'), time(1, null), time(0, '13:00')],
    ['Sun 8:00am - 2:30pm', 'Mon 1:00pm - 2:30pm'],
  ],
])('sums up the backup times %j', (times, lines) => {
  expect(backupTimeLines(times)).toEqual(lines);
});

const webhook = (channel: string, state = 'active') =>
  ({ channel, state, webhook_url: 'https://example.com', events: [{ display_name: 'Job Done' }] }) as Webhook;
const LONGEST = 'A'.padEnd(37, 'a');

it.each([
  [undefined, []],
  [[webhook('slack', 'inactive')], ['None']],
  [[webhook(LONGEST), webhook(`${LONGEST}a`)], [`Job Done: ${LONGEST}, ${LONGEST}...`]],
])('sums up the notifications %#', (webhooks, lines) => {
  expect(notificationLines(webhooks)).toEqual(lines);
});

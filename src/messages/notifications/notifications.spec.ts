import type { Notification } from '../notification';
import type { AllowedTimeRanges } from '../notification-type-setting';
import { NOTIFICATION_DEFINITIONS } from './notification-definitions';
import { groupMessages } from './notification-entries';
import { getIcon } from './notification-icon';
import { buildSettingsUpdatePayload, changeDay, toggleChannel, typeEntry, withStart } from './type-entry';

const notification = (name: string, data = {}, template_key = 'customer.chat.message_received') =>
  ({ template_key, page_data: { name, data } }) as Notification;

it.each([
  ['AABA', [1, 0, 0]],
  ['A-A', [0, 0, 0]],
  ['--AAA', [0, 0, 2]],
])('the rooms %s fold into %j', (rooms, folded) => {
  const list = [...rooms].map((room) =>
    notification('chat_page', room === '-' ? {} : { chat_room_key: room }),
  );
  expect(groupMessages(list).map((entry) => entry.groupedMessagesArray.length)).toEqual(folded);
});

it.each([
  [notification('no_page', { chat_room_type: 'concierge_customer' }), 'concierge'],
  [notification('no_page'), 'information-blue'],
  [notification('no_page', {}, 'customers.sa.unassigned.140'), 'notifications/unassigned'],
  [notification('chat_page'), 'message'],
])('%j has the icon %s', (notification, icon) => {
  expect(getIcon(notification)).toBe(`assets/img/${icon}.svg`);
});

it('knows 224 types, titled by their keys unless they have a title of their own', () => {
  const titles = new Map(
    NOTIFICATION_DEFINITIONS.map((type) => [type.notification_key, type.notification_title]),
  );
  expect([NOTIFICATION_DEFINITIONS.length, titles.size]).toEqual([224, 224]);
  expect(titles.get('customers.sa.unassigned.')).toBe('Customers.Sa.Unassigned.');
  expect(titles.get('customers.sa.unassigned_success.7')).toBe('Customers.Sa.Unassigned Success.7');
  expect(titles.get('homekeeper-no-show-v1')).toBe('Homekeeper No Show V1');
  expect(titles.get('customer.chat.message_received')).toBe('New Message');
});

describe('the setting of a type', () => {
  const entryOf = (allowed_time_ranges: AllowedTimeRanges[] | null) =>
    typeEntry({
      notification_type_id: 1,
      title: 'job.was_booked',
      available_channels: ['e_mail', 'sms'],
      active_channels: ['e_mail'],
      possible_settings: [],
      allowed_time_ranges,
    });
  const week = (...days: (string[] | null)[]) =>
    days.map((ranges, week_day) => ({ week_day, ranges, channel: 'e_mail' }));
  const mixed = week(['09:00-12:00', '14:00-17:00'], [], null, null, null, [], []);

  it('is read back as it was sent', () => {
    expect(buildSettingsUpdatePayload(entryOf(mixed)).settings).toEqual({
      channels: ['e_mail'],
      allowed_time_ranges: mixed,
    });
  });

  it('allows every day of an active channel while it has no schedule', () => {
    const { title, channels } = entryOf(null);
    expect([title, channels[0]?.name]).toEqual(['job was booked', 'e mail']);
    expect(channels.map(({ days }) => days.filter((day) => day.checked).length)).toEqual([7, 0]);
  });

  it('drops a channel with its last day, and brings it back with all days and their complete spans', () => {
    const type = entryOf(mixed);
    const sent = (channel: (typeof type.channels)[number]) =>
      buildSettingsUpdatePayload({ ...type, channels: [channel] }).settings;
    const halfChosen = changeDay(type.channels[0]!, 2, { spans: [{ start_time: '09:00', end_time: '' }] });
    const off = [0, 2, 3, 4].reduce(
      (channel, day) => changeDay(channel, day, { checked: false }),
      halfChosen,
    );
    expect(sent(off)).toEqual({ channels: [], allowed_time_ranges: [] });
    expect(sent(toggleChannel(off, true)).allowed_time_ranges).toEqual(
      week(['09:00-12:00', '14:00-17:00'], null, null, null, null, null, null),
    );
  });

  it.each([
    ['11:30', '12:00'],
    ['12:00', ''],
    ['13:00', ''],
  ])('a span until noon whose start moves to %s ends at "%s"', (start, end) => {
    expect(withStart({ start_time: '09:00', end_time: '12:00' }, start).end_time).toBe(end);
  });
});

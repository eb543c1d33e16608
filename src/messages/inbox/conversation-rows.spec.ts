import { DateTime } from 'luxon';
import type { LatestMessagesEntry } from '~/models/latest-messages-entry';
import { buildRows, cardDate, searchRows } from './conversation-rows';

const abe = { id: 1, type: 'CustomerMember', first_name: 'Abe', last_name: 'Ortiz' };
const ana = { id: 12, type: 'Homekeeper', first_name: 'Ana', last_name: 'Lee' };
const guest = { id: 12, type: 'PhoneNumber', first_name: 'Guest', last_name: '' };

function entry(
  day: number,
  other: object | null,
  from_member: object,
  text: string | null,
  more: object = {},
) {
  const { job = null, ...room } = more as { job?: object };
  const last_chat_room_message = {
    sent_at: `2025-01-0${day}`,
    is_read: false,
    from_member,
    content: { text },
  };
  const all_chat_room_members = other ? [abe, other] : [abe];
  const chatRoom = { key: `room-${day}`, type: 'account', data: {}, all_chat_room_members, ...room };
  return { type: 'chat', job, chat_rooms: [{ ...chatRoom, last_chat_room_message }] } as LatestMessagesEntry;
}

const rows = buildRows(
  [
    entry(1, { ...ana, first_name: 'Abby' }, abe, null),
    entry(3, guest, guest, 'Hello', {
      type: 'proxy',
      data: { phone_number: '+15551234567', assigned_to: { id: 12, type: 'address' } },
    }),
    entry(4, null, abe, 'Nobody is here'),
    entry(2, ana, ana, 'Grab the keys', { job: { state: 'in_progress', address_id: 5 } }),
    entry(0, ana, abe, 'The house is sold', { job: { state: 'completed', address_id: 6 } }),
  ],
  [{ id: 5, address_name: '', address1: '1 Main St', address2: 'Unit 2' }],
  {
    homekeeper: [{ value: 12, viewValue: 'Ana Lee' }],
    address: [{ value: 12, viewValue: 'Beach House of the Sunset Villas, Room 12' }],
  },
);

describe('the conversations', () => {
  it('are named by phone, job or pro, the newest first, and never unread by an own message', () => {
    expect(rows.map(({ displayName, isUnread }) => [displayName, isUnread])).toEqual([
      ['Guest (555) 123-4567 @ Beach Hous … s, Room 12', true],
      ['Ana Lee for In progress Job @ 1 Main St, Unit 2', true],
      ['Abby Lee', false],
      ['Ana Lee for Completed Job', false],
    ]);
  });

  it.each([
    ['z', ['room-3', 'room-2', 'room-1', 'room-0']],
    ['AB', ['room-2', 'room-1']],
    ['ortiz', []],
    ['(555) 123', ['room-3']],
    ['sunset villas', ['room-3']],
    ['1 main st, unit', ['room-2']],
    ['ana lee', ['room-2', 'room-0']],
    ['job', []],
  ])('are found by "%s"', (search, keys) => {
    expect(searchRows(rows, search).map(({ chatRoom }) => chatRoom.key)).toEqual(keys);
  });

  it.each([
    ['2025-01-15T15:05', '3:05pm'],
    ['2025-01-09T00:00', 'Thursday'],
    ['2025-01-08T23:59', 'Jan 8'],
    ['2024-01-05T12:00', 'Jan 5 2024'],
    ['', ''],
  ])('date %s as "%s"', (sentAt, shown) => {
    expect(cardDate(sentAt, DateTime.fromISO('2025-01-15T18:00'))).toBe(shown);
  });
});

import { nameOf } from '~/core/format/name-of';
import type { ChatRoom } from '~/models/chat-room';
import type { Pro } from '~/models/pro';
import type { SelectItem } from '~/models/select-item';
import { type ProxyNumber, formatSmartNumber } from './shared/proxy-number';

/** Somebody whom the account can write to. Phones and pros are numbered apart, so a phone may have the id of a pro. */
export type Party = { name: string } & ({ room: ChatRoom; pro?: never } | { pro: Pro; room?: never });

/** What a number can be assigned to. */
export type Assignees = Record<'homekeeper' | 'address', SelectItem<number>[]>;

/** "Guest (555) 123-4567". */
export function phoneName({
  all_chat_room_members,
  data,
}: Pick<ChatRoom, 'all_chat_room_members' | 'data'>): string {
  const phone = all_chat_room_members.find(({ type }) => type === 'PhoneNumber');
  return nameOf({ first_name: phone?.first_name, last_name: formatSmartNumber(data.phone_number ?? '') });
}

/** The phones that have written to a smart number, then the pros. */
export function partiesOf(numbers: readonly ProxyNumber[], pros: readonly Pro[]): Party[] {
  const rooms = numbers.flatMap(({ chat_rooms }) => chat_rooms ?? []);
  return [
    ...rooms.map((room) => ({ name: phoneName(room), room })),
    ...pros.map((pro) => ({ name: nameOf(pro), pro })),
  ];
}

/** The key that the room with a pro's team has, or will get with its first message. */
export function teamRoomKey(accountId: number | null, teamId: number): string {
  return `customer_account_id-${accountId},team_id-${teamId}`;
}

/** The parameters that open the thread page for somebody. */
export function threadValues(other: { proId: number } | { chatRoomKey: string; pageTitle: string }) {
  return { backPage: 'messages', ...other };
}

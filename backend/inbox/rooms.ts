import type { ChatRoomMember } from '../../src/models/chat-room-member.ts';
import { fail } from '../http.ts';
import { existingPro } from '../jobs/assignment.ts';
import { chatRooms, smartNumbers, type ChatRoom, type PhoneRoom } from '../records/chat-room.ts';
import { jobPros } from '../records/job-pro.ts';
import type { Member } from '../records/message.ts';
import { findPro } from '../records/pro.ts';
import type { Store, Stored } from '../store.ts';

/** A phone that writes to one of the account's smart numbers. */
export type Texter = Pick<PhoneRoom, 'number_type' | 'phone_number'>;

/** The other side of a conversation: a pro, perhaps about one job, or a phone. */
export type Party = { homekeeper_id: number; job_id?: number | undefined } | Texter;

/** The room with this party. It is created when first needed, so call this in the transaction that adds a message. */
export function roomWith(store: Store, account: number, party: Party): Stored<ChatRoom> {
  const room = describeRoom(store, account, party);
  return store.find(chatRooms, room.key) ?? store.create(chatRooms, account, room);
}

function describeRoom(store: Store, account: number, party: Party): ChatRoom {
  if ('phone_number' in party) {
    const { number_type, phone_number } = party;
    const number =
      store.list(smartNumbers, account).find((own) => own.number_type === number_type) ??
      fail(422, 'This account has no such number.');
    const key = `proxy_number_id-${number.id},phone_number-${phone_number.replace(/\D/g, '')}`;
    return { key, type: 'proxy', number_type, phone_number, has_stopped_texts: false };
  }

  const { homekeeper_id, job_id } = party;
  const pro = { homekeeper_id, team_id: existingPro(store, account, homekeeper_id).main_team_id };
  if (!job_id)
    return { key: `customer_account_id-${account},team_id-${pro.team_id}`, type: 'account', ...pro };

  const { id, address_id } =
    store
      .where(jobPros, account, 'job_id', job_id)
      .findLast((share) => share.homekeeper_id === homekeeper_id) ??
    fail(422, 'This pro is not on this job.');
  const key = `homekeeper_job_id-${id}`;
  return { key, type: 'homekeeper_job', ...pro, address_id, job_id, homekeeper_job_id: id };
}

/** The person or phone on the other side of a room. */
export function counterpartOf(store: Store, account: number, room: Stored<ChatRoom>): Member {
  if (room.type === 'proxy') {
    const first_name = room.number_type === 'guest' ? 'Guest' : 'Pro';
    return { id: room.id, type: 'PhoneNumber', first_name, last_name: room.phone_number };
  }
  const { first_name = '', last_name = '' } = findPro(store, account, room.homekeeper_id) ?? {};
  const { homekeeper_id: id, team_id: main_team_id } = room;
  return { id, type: 'Homekeeper', first_name, last_name, main_team_id } satisfies ChatRoomMember;
}

export const ownMember = ({ id, first_name, last_name }: Omit<Member, 'type'>): Member => ({
  id,
  type: 'CustomerMember',
  first_name,
  last_name,
});

/** The property that a room is about, if it is about one. */
export function propertyOf(room: ChatRoom): number | null {
  if (room.type === 'homekeeper_job') return room.address_id;
  return room.type === 'proxy' && room.assigned_to?.type === 'address' ? room.assigned_to.id : null;
}

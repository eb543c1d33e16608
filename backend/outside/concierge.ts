import { randomUUID } from 'node:crypto';
import { DateTime } from 'luxon';
import type { BackEnd } from '../http.ts';
import { ownMember, roomWith, type Party } from '../inbox/rooms.ts';
import { addEntry, type Said } from '../inbox/writing.ts';
import { ownerOf } from '../records/account.ts';
import { jobOfBooking } from '../records/job.ts';
import type { Message, Suggestion } from '../records/message.ts';
import { sharedLinks, type SharedLink } from '../records/shared-link.ts';
import type { Store, Stored } from '../store.ts';

/** Writes to a pro or a phone in the account's name, as the concierge does. */
export function conciergeWrites(
  { store }: BackEnd,
  account: number,
  { text, ...party }: Party & { text: string },
): Stored<Message> {
  return writeForOwner(store, account, party, { text, was_sent_by: 'concierge' });
}

type Proposed =
  | { name: 'send_chat_room_message'; data: { message: string } }
  | { name: 'cancel_booking'; data: { booking_id: number } }
  | { name: 'reschedule_booking'; data: { booking_id: number; new_date?: string; new_start_time?: string } };

/** Proposes an action in a conversation, as the AI does. The entry and the suggestion share their id. */
export function suggestInChat(
  { store }: BackEnd,
  account: number,
  proposed: Party & Proposed,
): Stored<Message> {
  const data: Suggestion['data'] = {
    ...proposed.data,
    ...('homekeeper_id' in proposed && { homekeeper_id: proposed.homekeeper_id }),
  };
  const job = data.booking_id ? jobOfBooking(store, account, data.booking_id) : undefined;
  return writeForOwner(store, account, proposed, {
    type: 'chat_suggestion',
    suggestion: { name: proposed.name, status: 'waiting', date: job?.date, data },
    ...(job && { job_id: job.id }),
  });
}

function writeForOwner(store: Store, account: number, party: Party, said: Said): Stored<Message> {
  const from_member = ownMember(ownerOf(store, account));
  return store.transaction(() =>
    addEntry(store, account, roomWith(store, account, party), { ...said, from_member }),
  );
}

/** Asks for a card for an AI task. The link, "/shared-link/" and the uuid, works for a week by default. */
export function askForCard(
  { store }: BackEnd,
  account: number,
  {
    expires_at = DateTime.utc().plus({ weeks: 1 }).toISO(),
    concierge_item_id,
  }: { expires_at?: string; concierge_item_id?: number } = {},
): Stored<SharedLink> {
  return store.create(sharedLinks, account, {
    uuid: randomUUID(),
    account_id: account,
    link_origin_key: 'ai_task',
    action_type: 'ai_task_add_payment_method',
    expires_at,
    is_used: false,
    concierge_item_id,
  });
}

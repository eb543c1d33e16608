import { now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { fullName } from '../records/account.ts';
import type { ChatRoom } from '../records/chat-room.ts';
import { messages, type Message } from '../records/message.ts';
import { notify } from '../records/notification.ts';
import type { Store, Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import { counterpartOf, propertyOf, roomWith, type Party } from './rooms.ts';

export const undelivered = "We couldn't send your message, please try again later!";

/** The new entry. By default it is a text without files. */
export type Said = Partial<Omit<Message, 'chat_room_key' | 'from_member' | 'is_read' | 'sent_at'>>;

/** Adds an entry to a room. It is unread unless a user of the account wrote it. */
export function addEntry(
  store: Store,
  account: number,
  room: ChatRoom,
  entry: Said & Pick<Message, 'from_member'>,
): Stored<Message> {
  return store.create(messages, account, {
    type: 'text',
    text: '',
    files: [],
    sent_at: now(),
    ...(room.type === 'homekeeper_job' && { job_id: room.job_id }),
    ...entry,
    chat_room_key: room.key,
    is_read: entry.from_member.type === 'CustomerMember',
  });
}

export const isReachable = (room: ChatRoom): boolean => room.type !== 'proxy' || !room.has_stopped_texts;

/** Turns "Guest +12065550177" into the heading "Guest (206) 555-0177". */
const readable = (name: string) => name.replace(/\+1(\d{3})(\d{3})(\d{4})$/, '($1) $2-$3');

/** Adds a message or call from a pro or a phone. Users are notified. A message also triggers webhooks and workflows. */
export function receive(backEnd: BackEnd, account: number, party: Party, said: Said): Stored<Message> {
  const { store } = backEnd;
  return store.transaction(() => {
    const room = roomWith(store, account, party);
    const from_member = counterpartOf(store, account, room);
    const message = addEntry(store, account, room, { ...said, from_member });
    const address_id = propertyOf(room);
    if (message.type !== 'phone_call')
      announce(backEnd, account, 'message.received', { ...message, address_id });
    notify(backEnd, account, {
      address_id,
      template_key: 'customer.chat.message_received',
      title: `${readable(fullName(from_member))}: ${message.text || 'Sent an attachment.'}`,
      page_data: { name: 'chat_page', data: { chat_room_key: room.key, chat_room_type: room.type } },
    });
    return message;
  });
}

export function markAsRead(store: Store, account: number, roomKeys: readonly string[]): void {
  store.transaction(() => {
    for (const { id, chat_room_key, is_read } of store.list(messages, account)) {
      if (!is_read && roomKeys.includes(chat_room_key))
        store.update(messages, account, id, { is_read: true });
    }
  });
}

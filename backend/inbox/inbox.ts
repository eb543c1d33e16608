import { fail } from '../http.ts';
import { chatRooms, type ChatRoom } from '../records/chat-room.ts';
import { messages, type Message } from '../records/message.ts';
import { prosOfAccount, type Pro } from '../records/pro.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';

/**
 * The conversations that one user sees. A group manager sees those of their properties, and those with pros who are
 * listed or have worked there. Only the owner and admins see a conversation with a phone that is assigned to no
 * property or pro.
 */
export class Inbox {
  readonly #session: Session;

  constructor(session: Session) {
    this.#session = session;
  }

  get rooms(): Stored<ChatRoom>[] {
    return this.#session.list(chatRooms).filter((room) => this.#sees(room));
  }

  /** The pro's own room and the rooms of their jobs, as far as they exist. */
  roomsWith({ id }: Stored<Pro>): Stored<ChatRoom>[] {
    return this.rooms.filter((room) => room.type !== 'proxy' && room.homekeeper_id === id);
  }

  /** The entries of these rooms, the oldest first. */
  entriesOf(rooms: readonly ChatRoom[]): Stored<Message>[] {
    const keys = new Set(rooms.map(({ key }) => key));
    return this.#session
      .list(messages)
      .filter(({ chat_room_key }) => keys.has(chat_room_key))
      .sort((a, b) => Date.parse(a.sent_at) - Date.parse(b.sent_at));
  }

  room(isWanted: (room: Stored<ChatRoom>) => boolean): Stored<ChatRoom> {
    return this.rooms.find(isWanted) ?? fail(404, 'This conversation does not exist any more.');
  }

  roomByKey(key: string): Stored<ChatRoom> {
    return this.room((room) => room.key === key);
  }

  entry(id: number): Stored<Message> {
    const entry = this.#session.get(messages, id) ?? fail(404, 'This message does not exist any more.');
    this.roomByKey(entry.chat_room_key);
    return entry;
  }

  pro(isWanted: (pro: Stored<Pro>) => boolean): Stored<Pro> {
    const { store, account } = this.#session;
    const pro =
      prosOfAccount(store, account.id).find(isWanted) ?? fail(422, 'This pro does not exist any more.');
    return this.#session.seesPro(pro.id) ? pro : fail(403, 'This pro does not work at your properties.');
  }

  /** Job rooms need no check: the session leaves out those at other properties. */
  #sees(room: ChatRoom): boolean {
    if (room.type === 'homekeeper_job' || this.#session.user.role !== 'member') return true;
    if (room.type === 'account') return this.#session.seesPro(room.homekeeper_id);
    if (!room.assigned_to) return false;
    const { id, type } = room.assigned_to;
    return type === 'address' ? this.#session.properties.has(id) : this.#session.seesPro(id);
  }
}

import { DateTime } from 'luxon';
import { currentTime } from '~/core/format/current-time';
import { translateDateNames } from '~/core/format/date-names';
import { nameOf } from '~/core/format/name-of';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import type { ChatRoom } from '~/models/chat-room';
import type { ChatRoomMember } from '~/models/chat-room-member';
import type { LatestMessagesEntry } from '~/models/latest-messages-entry';
import { type Assignees, type Party, phoneName, teamRoomKey } from '../parties';

const SHORTEST_SEARCH = 2;
/** How many characters of a property's name fit on three lines, after a pro's name. */
const LONGEST_PROPERTY = 32;
const END = 10;

/** A conversation in the list. */
export interface ConversationRow {
  chatRoom: Omit<ChatRoom, 'last_chat_room_message'>;
  /** The other side: a pro or a phone. */
  homekeeper: ChatRoomMember;
  type: string;
  displayName: string;
  /** The whole name of the property or pro that the conversation is about. `displayName` may shorten it. */
  about: string;
  initials: string;
  /** The last message. Without a message, this and `sentAt` are empty. */
  message: string;
  files: readonly string[];
  sentAt: string;
  isUnread: boolean;
}

type Property = Pick<Address, 'id' | 'address_name' | 'address1' | 'address2'>;

/** A row for each room with a pro or a phone, the newest first. */
export function buildRows(
  entries: readonly LatestMessagesEntry[],
  properties: readonly Property[],
  assignees: Assignees,
): ConversationRow[] {
  const propertyById = new Map(properties.map((property) => [property.id, property]));
  const rows = entries.flatMap(({ chat_rooms, job, type }) =>
    chat_rooms.flatMap((chatRoom): ConversationRow[] => {
      const homekeeper = counterpartIn(chatRoom);
      if (!homekeeper) return [];
      const last = chatRoom.last_chat_room_message as ChatRoom['last_chat_room_message'] | null;
      const isPhone = chatRoom.type === 'proxy';
      const about = isPhone
        ? assigneeOf(chatRoom, assignees)
        : wholeName(job ? propertyById.get(job.address_id) : undefined);
      return [
        {
          chatRoom,
          homekeeper,
          type,
          displayName: isPhone ? assignedName(chatRoom, about) : proName(homekeeper, job, about),
          about,
          initials: initialsOf(homekeeper),
          message: last?.content.text ?? '',
          files: last?.content.files ?? [],
          sentAt: last?.sent_at ?? '',
          isUnread: last?.is_read === false && last.from_member?.type !== 'CustomerMember',
        },
      ];
    }),
  );
  return rows.sort((a, b) => Number(a.sentAt < b.sentAt) - Number(a.sentAt > b.sentAt));
}

/** The other side's name, without job or property. */
export const otherSideOf = ({ chatRoom, homekeeper }: ConversationRow): string =>
  chatRoom.type === 'proxy' ? phoneName(chatRoom) : nameOf(homekeeper);

/** A row for a conversation that the back end does not list yet. */
export function temporaryRow({ name, room, pro }: Party, accountId: number | null): ConversationRow {
  const [first_name = '', ...rest] = name.split(' ');
  const names = { first_name, last_name: rest.join(' ') };
  const homekeeper: ChatRoomMember = pro
    ? { ...names, id: pro.id, type: 'Homekeeper', main_team_id: pro.main_team_id }
    : { ...names, id: counterpartIn(room)?.id ?? 0, type: 'PhoneNumber' };
  const chatRoom = pro
    ? { key: teamRoomKey(accountId, pro.main_team_id), type: 'account', data: {}, all_chat_room_members: [] }
    : room;
  const nothingSaid = { message: '', files: [], sentAt: '', isUnread: false };
  return {
    chatRoom,
    homekeeper,
    type: 'chat',
    displayName: name,
    about: '',
    initials: initialsOf(names),
    ...nothingSaid,
  };
}

/** The rows, then the temporary rows that have no real row yet. */
export function withTemporary(
  rows: readonly ConversationRow[],
  temporary: readonly ConversationRow[],
): ConversationRow[] {
  const isSame = (row: ConversationRow, other: ConversationRow) =>
    row.chatRoom.key === other.chatRoom.key ||
    (row.homekeeper.id === other.homekeeper.id && row.displayName === other.displayName);
  return [...rows, ...temporary.filter((waiting) => !rows.some((row) => isSame(row, waiting)))];
}

export function rowWith(rows: readonly ConversationRow[], { room, pro }: Party): ConversationRow | undefined {
  return rows.find(({ chatRoom, homekeeper }) =>
    pro
      ? homekeeper.id === pro.id && homekeeper.main_team_id === pro.main_team_id
      : chatRoom.key === room.key,
  );
}

/** Searches the names of the other side and of what the conversation is about, and the last message. */
export function searchRows(rows: readonly ConversationRow[], search: string): readonly ConversationRow[] {
  if (search.length < SHORTEST_SEARCH) return rows;
  const matches = (text: string) => text.toLowerCase().includes(search.toLowerCase());
  return rows.filter((row) => {
    const others = row.chatRoom.all_chat_room_members.filter(({ type }) => type !== 'CustomerMember');
    return [row.message, row.about, otherSideOf(row), ...others.map(nameOf)].some(matches);
  });
}

/** "3:05pm" today, the weekday for a week, then "Jan 5", with the year if it is not the present one. */
export function cardDate(sentAt: string, now: DateTime = DateTime.fromMillis(currentTime())): string {
  if (!sentAt) return '';
  const moment = DateTime.fromISO(sentAt, { locale: 'en-US' });
  if (moment.hasSame(now, 'day')) return moment.toFormat('h:mma').toLowerCase();
  const date = moment.hasSame(now, 'year') ? 'MMM d' : 'MMM d yyyy';
  return translateDateNames(moment.toFormat(moment >= now.minus({ days: 6 }).startOf('day') ? 'EEEE' : date));
}

function counterpartIn({ all_chat_room_members }: ChatRoom): ChatRoomMember | undefined {
  return all_chat_room_members.find(({ type }) => type === 'Homekeeper' || type === 'PhoneNumber');
}

function initialsOf({ first_name, last_name }: Partial<ChatRoomMember>): string {
  return [first_name, last_name].map((name) => [...(name ?? '')][0] ?? '').join('');
}

function assigneeOf({ data: { assigned_to: to } }: ChatRoom, assignees: Assignees): string {
  return (to && assignees[to.type]?.find(({ value }) => value === Number(to.id))?.viewValue) ?? '';
}

function wholeName(property: Property | undefined): string {
  return property?.address_name || [property?.address1, property?.address2].filter(Boolean).join(', ');
}

function assignedName(room: ChatRoom, assignee: string): string {
  return assignee ? `${phoneName(room)} @ ${bothEnds(assignee)}` : phoneName(room);
}

function proName(pro: ChatRoomMember, job: LatestMessagesEntry['job'], property: string): string {
  if (!job) return nameOf(pro);
  const state = job.state.charAt(0).toUpperCase() + job.state.slice(1).replace('_', ' ');
  const name = translate('{name} for {job} @ {property}', {
    name: nameOf(pro),
    job: translate(`${state} Job`),
    property: bothEnds(property),
  });
  // Removes an "@" without a name: the job's property is gone.
  return name.replace(/ @ $/, '');
}

/** Cuts the middle out of a long name: often only the end tells the rooms of one house apart. */
function bothEnds(name: string): string {
  const characters = [...name];
  if (characters.length <= LONGEST_PROPERTY) return name;
  return `${characters.slice(0, END).join('').trim()} … ${characters.slice(-END).join('').trim()}`;
}

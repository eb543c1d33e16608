/*
 * Turns stored messages, rooms and jobs into the shapes that the application reads, without
 * writing anything. `showRooms` pairs each room that has a written message with its last one, and
 * `showLatest` groups rooms of that shape into conversations. Jobs are loaded through `timedJob`
 * and shown through `showJob`, so a message's subject and a conversation describe a job in the
 * same way.
 */
import type { ChatRoom as ShownRoom } from '../../src/models/chat-room.ts';
import type { ChatSuggestion } from '../../src/models/chat-suggestion.ts';
import type { LatestMessagesEntry } from '../../src/models/latest-messages-entry.ts';
import type { MessageSubject, SharedInboxMessage } from '../../src/models/shared-inbox-message.ts';
import { chatRooms, type ChatRoom } from '../records/chat-room.ts';
import { isCancelled, jobs, timeJob, type TimedJob } from '../records/job.ts';
import { messages, type Message, type Suggestion } from '../records/message.ts';
import { ownServiceName } from '../records/service-name.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { Inbox } from './inbox.ts';
import { counterpartOf, ownMember } from './rooms.ts';

/** `origin` is where people reach this server. The application needs complete addresses of files. */
export function showMessage(message: Stored<Message>, origin: string): SharedInboxMessage {
  const { id, type, sent_at, is_read, was_sent_by, from_member, suggestion } = message;
  // A file that starts with a slash gets the origin in front of it. Other files are passed on as
  // they are.
  const { text, files, phone_status, error_message } = message;
  return {
    id,
    type,
    sent_at,
    is_read,
    is_internal: false,
    was_sent_by,
    from_member,
    content: {
      text,
      files: files.map((file) => (file.startsWith('/') ? new URL(file, origin).href : file)),
      phone_status,
      error_message,
      chat_suggestion: suggestion && showSuggestion(id, suggestion),
    },
  };
}

/**
 * The id is that of the message which holds the suggestion, and performing or hiding a suggestion
 * looks it up by this same id.
 */
function showSuggestion(id: number, { name, status, data }: Suggestion): ChatSuggestion {
  const { message, booking_id, new_date, new_start_time, homekeeper_id } = data;
  return { id, name, status, data: { message, booking_id, new_date, new_start_time, homekeeper_id } };
}

/** What a message is about. */
export function showSubject({ job_id, suggestion, from_member }: Message, session: Session): MessageSubject {
  const job = timedJob(session, job_id);
  // A pro who wrote the message comes before the pro named in the suggestion. Without a job, the
  // fields taken from it stay undefined.
  return {
    homekeeper_id: from_member.type === 'Homekeeper' ? from_member.id : suggestion?.data.homekeeper_id,
    job: job && showJob(job),
    booking: job && { id: job.booking_id },
    address: job && { id: job.address_id },
    service_type_details: job && { name: ownServiceName(session, job.service_type_key) },
  };
}

/** The user's rooms with their members and last messages, the newest first. Suggestions don't count as messages. */
export function showRooms(session: Session, origin: string): ShownRoom[] {
  const { store, account } = session;
  const inbox = new Inbox(session);
  const { rooms } = inbox;
  // Suggestions are dropped before the last message is picked. Otherwise a newer suggestion would
  // hide the last real message.
  const written = inbox.entriesOf(rooms).filter(({ suggestion }) => !suggestion);
  // A map keeps the last value for a repeated key, so this needs the entries of a room in the
  // order oldest to newest.
  const latest = new Map(written.map((message) => [message.chat_room_key, message]));
  return rooms
    .flatMap((room) => {
      const last = latest.get(room.key);
      // A room without written messages, such as one that holds only a suggestion, is left out of
      // the list.
      if (!last) return [];
      return {
        ...showRoom(room, account.id),
        all_chat_room_members: [counterpartOf(store, account.id, room), ownMember(session.user)],
        last_chat_room_message: { ...showMessage(last, origin), chat_room_key: room.key },
      };
    })
    .sort((a, b) => b.last_chat_room_message.sent_at.localeCompare(a.last_chat_room_message.sent_at));
}

/** The rooms as conversations. All rooms of one job share an entry. */
export function showLatest(session: Session, rooms: ShownRoom[]): LatestMessagesEntry[] {
  // Grouping keeps the order in which subjects first appear. Rooms A (job 5), B (no job) and C
  // (job 5) become [A, C] and [B], so a list sorted newest first stays sorted by conversation.
  return [...Map.groupBy(rooms, (room) => room.data.job_id ?? room.key)].map(([subject, chat_rooms]) => {
    // A number is a job's id. Otherwise the subject is a room's key, and there is no job to load.
    const job = typeof subject === 'number' ? timedJob(session, subject) : undefined;
    return { type: chat_rooms[0]?.type ?? '', chat_rooms, job: job ? showJob(job) : null };
  });
}

/** A job's rooms with unread messages, for the calendar. */
export function showUnreadRooms({ store, account }: Session, job: { id: number }) {
  const unread = store.where(messages, account.id, 'job_id', job.id).filter(({ is_read }) => !is_read);
  // The set names a room once however many unread messages it has: three messages in two rooms
  // give two entries.
  return [...new Set(unread.map(({ chat_room_key }) => chat_room_key))].flatMap((key) => {
    const room = store.find(chatRooms, key);
    return room ? showRoom(room, account.id) : [];
  });
}

function showRoom(
  room: Stored<ChatRoom>,
  customer_account_id: number,
): Pick<ShownRoom, 'id' | 'key' | 'type' | 'data'> {
  const jobRoom = room.type === 'homekeeper_job' ? room : undefined;
  // A room of the second kind that belongs to no job gets an undefined `job_id`, which makes
  // `showLatest` group it by its own key.
  const data: ShownRoom['data'] =
    room.type === 'proxy'
      ? { phone_number: room.phone_number, number_type: room.number_type, assigned_to: room.assigned_to }
      : {
          customer_account_id,
          team_id: room.team_id,
          homekeeper_id: room.homekeeper_id,
          job_id: jobRoom?.job_id,
          homekeeper_job_id: jobRoom?.homekeeper_job_id,
        };
  return { id: room.id, key: room.key, type: room.type, data };
}

function timedJob(session: Session, id: number | undefined): TimedJob | undefined {
  const job = id ? session.get(jobs, id) : undefined;
  return job && timeJob(session.store, session.account.id, job);
}

function showJob(job: TimedJob): NonNullable<MessageSubject['job'] & LatestMessagesEntry['job']> {
  const { id, date, start_time, address_id, is_private } = job;
  // Luxon gives null for the zone and the ISO text of an invalid time. The fallbacks are UTC and
  // the plain date.
  const timezone_name = job.start.zoneName ?? 'UTC';
  const start_datetime = job.start.toISO() ?? date;
  return { id, date, start_time, start_datetime, timezone_name, state: stateOf(job), address_id, is_private };
}

function stateOf(job: TimedJob): string {
  // Cancellation is tested first, so a job cancelled while in progress is shown as cancelled.
  // Without a progress of completed or in progress, a job counts as scheduled.
  if (isCancelled(job)) return 'cancelled';
  return job.job_progress === 'completed' || job.job_progress === 'in_progress'
    ? job.job_progress
    : 'scheduled';
}

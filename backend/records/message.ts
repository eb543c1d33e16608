import { kind, type Store } from '../store.ts';
import { isClosed, isPast, jobOfBooking, timeJob } from './job.ts';

export interface Member {
  id: number;
  type: 'Homekeeper' | 'PhoneNumber' | 'CustomerMember';
  first_name: string;
  last_name: string;
  main_team_id?: number;
}

/** An action that the AI proposes. It has the id of its entry. */
export interface Suggestion {
  name: 'send_chat_room_message' | 'cancel_booking' | 'reschedule_booking';
  status: 'waiting' | 'performed' | 'hidden';
  /** The job's day at the time of the proposal. */
  date?: string;
  data: {
    message?: string;
    booking_id?: number;
    new_date?: string;
    new_start_time?: string;
    homekeeper_id?: number;
  };
}

/** Whether an unanswered suggestion is pointless: the job has another day or is closed, or the day has passed. */
export function isOutdated(
  store: Store,
  account: number,
  { status, date, data: { booking_id, new_date } }: Suggestion,
): boolean {
  if (status !== 'waiting' || !booking_id) return false;
  const job = timeJob(store, account, jobOfBooking(store, account, booking_id));
  const isOver = (day: string) => isPast(store, account, { ...job, date: day, time: '23:59' });
  return isClosed(job) || date !== job.date || isOver(job.date) || isOver(new_date ?? job.date);
}

/** An entry of a conversation. Everybody who sees the room sees it. */
export interface Message {
  chat_room_key: string;
  type: 'text' | 'phone_call' | 'chat_suggestion';
  /** The job that the entry is about. */
  job_id?: number;
  from_member: Member;
  was_sent_by?: 'concierge';
  text: string;
  /** Complete addresses, or paths on this server. */
  files: string[];
  /** "failed" if a text did not arrive. For a call, its length in seconds. */
  phone_status?: 'failed' | { duration: number };
  error_message?: string;
  suggestion?: Suggestion;
  /** Date and time in UTC, as ISO text. */
  sent_at: string;
  is_read: boolean;
}

export const messages = kind<Message>('message');

/** A user's opinion on a message of the concierge. A later one replaces it. */
export interface MessageFeedback {
  user_id: number;
  action_object_id: number;
  feedback_status: 'approved' | 'rejected';
  feedback_text: string | null;
}

export const messageFeedbacks = kind<MessageFeedback>(
  'message-feedback',
  ({ user_id, action_object_id }) => `${user_id}:${action_object_id}`,
);

import { kind, type Store } from '../store.ts';
import { isClosed, isPast, jobOfBooking, timeJob } from './job.ts';

export interface Member {
  id: number;
  type: 'Homekeeper' | 'PhoneNumber' | 'CustomerMember';
  first_name: string;
  last_name: string;
  main_team_id?: number;
}

/** What the AI proposes to do. It goes by the id of its entry. */
export interface Suggestion {
  name: 'send_chat_room_message' | 'cancel_booking' | 'reschedule_booking';
  status: 'waiting' | 'performed' | 'hidden';
  /** The day of its job when it was made. */
  date?: string;
  data: {
    message?: string;
    booking_id?: number;
    new_date?: string;
    new_start_time?: string;
    homekeeper_id?: number;
  };
}

/** Nobody has answered it, and it names a day that its job has no more or that is over; or nothing more happens to the job. */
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

/** An entry of a conversation. Everybody who sees its room sees it. */
export interface Message {
  chat_room_key: string;
  type: 'text' | 'phone_call' | 'chat_suggestion';
  /** The job that it is about. */
  job_id?: number;
  from_member: Member;
  was_sent_by?: 'concierge';
  text: string;
  /** Whole addresses, or paths on this server. */
  files: string[];
  /** A text that did not arrive, or the seconds of a call. */
  phone_status?: 'failed' | { duration: number };
  error_message?: string;
  suggestion?: Suggestion;
  /** ISO date-time in UTC. */
  sent_at: string;
  is_read: boolean;
}

export const messages = kind<Message>('message');

/** A user's word on a message that the concierge has sent. A later one takes its place. */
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

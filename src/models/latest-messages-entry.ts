import type { ChatRoom } from './chat-room';

/** The conversations about one thing, such as a job. */
export interface LatestMessagesEntry {
  type: string;
  chat_rooms: ChatRoom[];
  job: {
    id: number;
    /** "scheduled", "completed" … */
    state: string;
    address_id: number;
    is_private: boolean;
    timezone_name: string;
    /** ISO date-time. */
    start_datetime: string;
  } | null;
}

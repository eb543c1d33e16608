import type { ChatRoomMember } from './chat-room-member';
import type { ChatSuggestion } from './chat-suggestion';

/** An entry of a conversation with a pro or a guest. */
export interface SharedInboxMessage {
  /** Not unique: a suggestion may have the same id as a message. */
  id: number;
  /** "text", "phone_call" or "chat_suggestion". */
  type: string;
  /** ISO date-time. */
  sent_at: string;
  is_read: boolean;
  /** Whether the entry is a note for the account's users only. */
  is_internal: boolean;
  /** "concierge": written on behalf of the account. */
  was_sent_by?: string;
  chat_room_key?: string;
  from_member: ChatRoomMember;
  content: MessageContent;
  metadata?: MessageSubject;
}

export interface MessageContent {
  text: string;
  /** The addresses of the files. */
  files: string[];
  chat_suggestion?: ChatSuggestion;
  /** "failed" for a text message that did not arrive; for a call, its length in seconds. */
  phone_status?: string | { duration: number | null } | null;
  /** Why the text message did not arrive. */
  error_message?: string | null;
}

/** What a message is about. */
export interface MessageSubject {
  job?: {
    id: number;
    /** "yyyy-MM-dd" and "HH:mm" at the property. */
    date: string;
    start_time: string;
    /** ISO date-time. */
    start_datetime: string;
    /** "scheduled" while it is still to come. */
    state: string;
    address_id: number;
    is_private: boolean;
  };
  booking?: { id: number };
  address?: { id: number };
  service_type_details?: { name: string };
  homekeeper_id?: number;
}

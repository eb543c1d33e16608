import type { ChatRoomMember } from './chat-room-member';

/** A message of a conversation with a pro or a guest. */
export interface SharedInboxMessage {
  id: number;
  /** "text", for instance. */
  type: string;
  /** ISO date-time. */
  sent_at: string;
  is_read: boolean;
  /** A note for the users of the account only. */
  is_internal: boolean;
  /** "concierge": written on behalf of the account. */
  was_sent_by?: string;
  from_member: ChatRoomMember;
  /** The addresses of the files. */
  content: { text: string; files: string[] };
}

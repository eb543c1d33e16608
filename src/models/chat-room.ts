import type { ChatRoomMember } from './chat-room-member';
import type { SharedInboxMessage } from './shared-inbox-message';

/** A conversation. */
export interface ChatRoom {
  /** Names the conversation in every call. */
  key: string;
  /** "homekeeper_job", "account", "proxy" … */
  type: string;
  /** Of a conversation about a job. */
  data: {
    job_id?: number;
    team_id?: number;
    homekeeper_id?: number;
    homekeeper_job_id?: number;
    customer_account_id?: number;
  };
  all_chat_room_members: ChatRoomMember[];
  last_chat_room_message: SharedInboxMessage;
}

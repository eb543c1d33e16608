import type { ChatRoomMember } from './chat-room-member';
import type { SharedInboxMessage } from './shared-inbox-message';

/** The pro or the property that the texts of a phone number belong to. */
export interface ChatAssignee {
  id: number;
  type: 'homekeeper' | 'address';
}

/** A conversation. */
export interface ChatRoom {
  /** Names the conversation for `getMessages`. Not set in a conversation that the back end doesn't have yet. */
  id?: number;
  /** Names the conversation in all other calls. */
  key: string;
  /** "homekeeper_job", "account", "proxy" … */
  type: string;
  data: {
    // Set in a conversation through a smart number.
    /** The other side's number, with the country code. */
    phone_number?: string;
    number_type?: 'homekeeper' | 'guest';
    assigned_to?: ChatAssignee | null;

    // Set in a conversation with a pro.
    job_id?: number;
    team_id?: number;
    homekeeper_id?: number;
    homekeeper_job_id?: number;
    customer_account_id?: number;
  };
  all_chat_room_members: ChatRoomMember[];
  last_chat_room_message: SharedInboxMessage;
}

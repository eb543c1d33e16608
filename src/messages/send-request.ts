/** Whom a message goes to: a pro, a room that exists, the room of a smart number, or a pro's team. */
export type Addressee =
  | { to_homekeeper_id: number }
  | { to_chat_room_key: string }
  | { chat: { type: 'proxy'; key: string } | { type: 'account'; data: { team_id: number } } };

/** `files` are the addresses of uploaded files. */
export type SharedInboxSendRequest = Addressee & { message: { text: string; files: string[] } };

/** Somebody who takes part in a conversation. */
export interface ChatRoomMember {
  id: number;
  /** A pro, somebody who writes from a phone number, or a user of the account. */
  type: 'Homekeeper' | 'PhoneNumber' | 'CustomerMember';
  first_name: string;
  last_name: string;
  /** Only for a pro, whose conversation is read by the id of their team. */
  main_team_id?: number;
}

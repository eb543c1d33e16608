import { kind } from '../store.ts';

/** A message between the account and a pro's team. */
export interface Message {
  team_id: number;
  /** Both only where it is about a job. */
  job_id?: number;
  address_id?: number;
  from_member: { id: number; type: 'Homekeeper' | 'CustomerMember'; first_name: string; last_name: string };
  text: string;
  /** ISO date-time in UTC. */
  sent_at: string;
  is_read: boolean;
}

export const messages = kind<Message>('message');

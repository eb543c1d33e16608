import { kind } from '../store.ts';

/** The account's number for texts with its pros, or with its guests. */
export interface SmartNumber {
  number_type: 'homekeeper' | 'guest';
  phone_number: string;
}

export const smartNumbers = kind<SmartNumber>('smart-number');

export interface Assignee {
  id: number;
  type: 'homekeeper' | 'address';
}

interface WithPro {
  key: string;
  homekeeper_id: number;
  team_id: number;
}

/** The account's conversation with the team of a pro. */
export interface TeamRoom extends WithPro {
  type: 'account';
}

/** The conversation with one of a job's pros. */
export interface JobRoom extends WithPro {
  type: 'homekeeper_job';
  address_id: number;
  job_id: number;
  homekeeper_job_id: number;
}

/** The conversation with a phone that writes to a smart number. */
export interface PhoneRoom {
  key: string;
  type: 'proxy';
  number_type: SmartNumber['number_type'];
  /** The number of the other side. */
  phone_number: string;
  assigned_to?: Assignee;
  has_stopped_texts: boolean;
}

export type ChatRoom = TeamRoom | JobRoom | PhoneRoom;

export const chatRooms = kind<ChatRoom>('chat-room', (room) => room.key);

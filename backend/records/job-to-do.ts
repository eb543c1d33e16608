import { kind } from '../store.ts';
import type { Counted, ToDoField } from './checklist.ts';

// The job's own copy of its checklist, made when the work begins. Later changes of the list don't affect it.

export interface JobRoom {
  address_id: number;
  job_id: number;
  name: string;
  category: string;
}

export type Mark = 'performed' | 'not_performed' | null;

export interface JobToDoField extends ToDoField {
  /** Unique within the to-do. */
  id: number;
  value_type: 'text' | 'photo' | 'photos';
  /** The pro's answer. Several photos are in `json_value`. */
  value: string | null;
  json_value: string[] | null;
  /** The customer's correction. For photos, a list as JSON. */
  customer_value: string | null;
}

export interface JobToDo {
  address_id: number;
  job_id: number;
  room_id: number;
  title: string;
  note: string | null;
  important: boolean;
  performance: Mark;
  customer_performance: Mark;
  options: JobToDoField[];
  counts: Counted | null;
}

export const jobRooms = kind<JobRoom>('job-room');
export const jobToDos = kind<JobToDo>('job-to-do');

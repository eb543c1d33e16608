import { kind } from '../store.ts';
import type { Counted, ToDoField } from './checklist.ts';

// A job's own copy of its checklist, made when the work begins: later changes of the list leave it as it was.

export interface JobRoom {
  address_id: number;
  job_id: number;
  name: string;
  category: string;
}

export type Mark = 'performed' | 'not_performed' | null;

export interface JobToDoField extends ToDoField {
  /** Counts within its to-do. */
  id: number;
  value_type: 'text' | 'photo' | 'photos';
  /** The pro's answer; several photos are in `json_value`. */
  value: string | null;
  json_value: string[] | null;
  /** The customer's correction; of photos a list as JSON. */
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

import { kind } from '../store.ts';

export const planUnits = ['weeks', 'months', 'years'] as const;

/** Work at a property that comes back. Each time its day comes, it makes a task. */
export interface MaintenancePlan {
  address_id: number;
  room_object_id: number | null;
  name: string;
  description: string | null;
  /** A day, or the moment when it begins on the device that picked it. */
  next_do_date: string;
  /** The day that was picked, once another one follows from it: the 31st comes back after a shorter month. */
  counted_from?: string | null;
  frequency_number: number;
  frequency: (typeof planUnits)[number];
  /** The days for which it has made a task. A page that was open meanwhile sends such a day again. */
  served_days: string[];
}

export const maintenancePlans = kind<MaintenancePlan>('maintenance-plan');

/** An asset's maintenance that was suggested, and accepted or rejected. */
export interface AnsweredSuggestion {
  upkeep_id: number;
  /** When it falls due the next time, and is suggested anew, unless its task is open or its plan still there. */
  until: string;
  /** Its task, or of those of its plan the last one that was done. */
  issue_report_id?: number;
  maintenance_plan_id?: number;
}

export const answeredSuggestions = kind<AnsweredSuggestion>('answered-suggestion');

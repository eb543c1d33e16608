import { kind } from '../store.ts';

export const planUnits = ['weeks', 'months', 'years'] as const;

/** Regular work at a property. The plan makes a task each time it is due. */
export interface MaintenancePlan {
  address_id: number;
  room_object_id: number | null;
  name: string;
  description: string | null;
  /** A day, or the moment when this day begins on the device where it was chosen. */
  next_do_date: string;
  /** The day that was chosen first. Later days count from it, so the 31st comes back after a shorter month. */
  counted_from?: string | null;
  frequency_number: number;
  frequency: (typeof planUnits)[number];
  /** The days for which the plan has made a task. If an old page sends such a day again, no second task is made. */
  served_days: string[];
}

export const maintenancePlans = kind<MaintenancePlan>('maintenance-plan');

/** A suggested maintenance of an asset that was accepted or rejected. */
export interface AnsweredSuggestion {
  upkeep_id: number;
  /** When the maintenance is next due. It is then suggested again, unless its task is open or its plan still exists. */
  until: string;
  /** The task for the maintenance. If a plan makes the tasks, the last task that was done. */
  issue_report_id?: number;
  maintenance_plan_id?: number;
}

export const answeredSuggestions = kind<AnsweredSuggestion>('answered-suggestion');

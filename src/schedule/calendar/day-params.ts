import type { ScheduleFilters } from './schedule-filters';

/** The parameters of the pages about a single day. */
export interface DaySummaryParams {
  /** "yyyy-MM-dd". Without it: today. */
  day?: string;
  /** The properties that the schedule showed, in their order. Without it: all properties. */
  addressIds?: readonly number[];
  /** Filters and search as the schedule had them. */
  filters?: ScheduleFilters;
  search?: string;
}

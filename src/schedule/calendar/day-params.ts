import type { ScheduleFilters } from './schedule-filters';

/** The parameters of the pages about a single day. */
export interface DaySummaryParams {
  /** "yyyy-MM-dd"; by default today. */
  day?: string;
  /** The properties that the schedule showed, in their order; by default all. */
  addressIds?: readonly number[];
  /** Filters and search of the schedule. */
  filters?: ScheduleFilters;
  search?: string;
}

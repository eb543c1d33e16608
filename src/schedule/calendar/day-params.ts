import type { ScheduleFilters } from './schedule-filters';

/** What the pages of one day are opened with. */
export interface DaySummaryParams {
  /** "yyyy-MM-dd"; today without it. */
  day?: string;
  /** The properties that the schedule showed, in their order; all without it. */
  addressIds?: readonly number[];
  /** As the schedule had them. */
  filters?: ScheduleFilters;
  search?: string;
}

import type { ScheduleEvent } from '../calendar/schedule-event';
import { type ScheduleFilters, updateTableFilter, updateTableSearch } from '../calendar/schedule-filters';
import type { ScheduleProperty } from '../calendar/schedule-rows';

export interface PropertyWithEvents {
  id: number;
  name: string;
  items: ScheduleEvent[];
}

/**
 * The properties that have something on a day, each with its check-outs first, then jobs, check-ins and requests.
 * Filters and search apply only to the work: arrivals and departures at `rows` are always listed.
 */
export function parsePropertiesWithEvents(
  day: string,
  rows: readonly ScheduleProperty[],
  filters: ScheduleFilters,
  search: string,
): PropertyWithEvents[] {
  const narrowed = new Map(
    updateTableSearch(updateTableFilter(rows, filters), search).map((row) => [row.id, row]),
  );
  const isOnDay = ({ startDate }: { startDate: string }) => startDate === day;

  return rows.flatMap(({ id, name, address, reservations }) => {
    const work = narrowed.get(id);
    const items = [
      ...reservations
        .filter(({ period }) => period.endDate === day && !isOnDay(period))
        .sort((a, b) => a.period.startDate.localeCompare(b.period.startDate)),
      ...(work?.jobs.filter(isOnDay) ?? []),
      ...reservations.filter(({ period }) => isOnDay(period)),
      ...(work?.availabilityRequests.filter(isOnDay) ?? []),
    ];
    return items.length ? { id, name: name || address, items } : [];
  });
}

import { translate } from '~/core/translation/translation-service';
import type { JobStatusName } from '../shared/job-status';
import type { JobEvent } from './schedule-event';
import type { ScheduleProperty } from './schedule-rows';

export interface ScheduleFilters {
  status: readonly string[];
  /** "job", "reservation" or both. */
  type: readonly string[];
  /** The keys of service categories. */
  service: readonly string[];
  /** The ids of properties, chosen by street or by name. The back end applies these two filters and `pro`. */
  address: readonly number[];
  propertyName: readonly number[];
  pro: readonly number[];
}

export const NO_FILTERS: ScheduleFilters = {
  status: [],
  type: [],
  service: [],
  address: [],
  propertyName: [],
  pro: [],
};

/** The states to filter by, each with the word on its badge. */
export const STATUS_FILTERS: readonly { value: string; label: string; badge: JobStatusName }[] = [
  { value: 'scheduled', label: 'Scheduled', badge: 'scheduled' },
  { value: 'in_progress', label: 'In Progress', badge: 'in progress' },
  { value: 'having_issues', label: 'Having Issues', badge: 'having issues' },
  { value: 'request_waiting_reply', label: 'Requested', badge: 'requested' },
  { value: 'request_failed', label: 'Not Accepted', badge: 'not accepted' },
  { value: 'completed', label: 'Completed', badge: 'completed' },
  { value: 'cancelled', label: 'Cancelled', badge: 'cancelled' },
  { value: 'homekeeper_cancelled', label: 'Pro Cancelled', badge: 'pro cancelled' },
];

/** The filters that the back end applies. */
export function calendarViewFilters({ address, propertyName, pro }: ScheduleFilters) {
  return { addressIds: [...new Set([...address, ...propertyName])], proIds: pro };
}

/** The matching rows, with their matching events. Pro requests only have to match the status. */
export function updateTableFilter(
  rows: readonly ScheduleProperty[],
  filters: ScheduleFilters,
): readonly ScheduleProperty[] {
  const { status, type, service, address, propertyName, pro } = filters;
  if (![status, type, service, address, propertyName, pro].some((list) => list.length)) return rows;

  const allows = (list: readonly string[], ...values: string[]) =>
    !list.length || values.some((value) => list.includes(value));
  const passes = (job: JobEvent) =>
    allows(status, ...statesOf(job)) && allows(service, job.serviceCategory, job.object.service_category);
  const isAboutWork = (service.length > 0 || status.length > 0) && !type.includes('reservation');
  const picked = new Set([...address, ...propertyName]);

  return rows.flatMap((row) => {
    const jobs = allows(type, 'job') ? row.jobs.filter(passes) : [];
    const availabilityRequests = allows(status, 'request_waiting_reply') ? row.availabilityRequests : [];
    const reservations = allows(type, 'reservation') ? row.reservations : [];
    const hasWork = jobs.length > 0 || availabilityRequests.length > 0;
    const stays = hasWork || (!isAboutWork && (picked.has(row.id) || reservations.length > 0));
    return stays ? { ...row, jobs, availabilityRequests, reservations } : [];
  });
}

/** The states under which a job is found: its progress and its badge. */
function statesOf({ status, object }: JobEvent): string[] {
  const progress = object.job_progress === 'checked_in' ? 'scheduled' : object.job_progress;
  const byBadge = STATUS_FILTERS.find(({ badge }) => badge === status?.name)?.value;
  return [progress ?? '', byBadge ?? ''];
}

/** A matching property keeps all events, other rows only matching ones. If only stays match, all work stays, too. */
export function updateTableSearch(
  rows: readonly ScheduleProperty[],
  text: string,
): readonly ScheduleProperty[] {
  const wanted = text.trim().toLowerCase();
  if (!wanted) return rows;
  const matches = (...values: string[]) => values.some((value) => value.toLowerCase().includes(wanted));
  // Compares the word as the back end has it, and as it is shown.
  const matchesWord = (word = '') => matches(word, translate(word));

  return rows.flatMap((row) => {
    if (matches(row.name, row.address)) return row;
    const jobs = row.jobs.filter(
      (job) =>
        matchesWord(job.serviceCategory) || matchesWord(job.status?.name) || matches(job.homekeeperNames),
    );
    const availabilityRequests = row.availabilityRequests.filter(
      (request) => matchesWord(request.serviceCategory) || matches(request.title),
    );
    const reservations = row.reservations.filter((stay) => matches(stay.title));
    if (jobs.length || availabilityRequests.length)
      return { ...row, jobs, availabilityRequests, reservations };
    return reservations.length ? { ...row, reservations } : [];
  });
}

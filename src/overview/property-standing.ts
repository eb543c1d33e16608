import { buildAddressName } from '~/properties/property-names';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarReservation } from '~/models/calendar-reservation';
import type { IssueReport, IssueUrgency } from '~/models/issue-report';
import { clockText, dayText, daysFromToday } from '~/core/format/days';
import { isCancelled, jobState } from './job-state';
import type { MapProperty } from './overview-map/map-property';
import { serviceText } from './service-text';
import type { Tone } from './tone';

/** What wants a hand: the tag says how much, the text what it is. */
export interface Alert {
  tag: string;
  tone: Extract<Tone, 'red' | 'amber'>;
  text: string;
  /** What has to be looked at first has the lowest. */
  rank: number;
}

/** Where things stand at a property today, for its line in the list and its place on the map. */
export interface PropertyStanding extends MapProperty {
  alert: Alert | null;
  /** What happens there today, in the order of time, else what comes next. */
  now: string;
  jobs: number;
  hasArrival: boolean;
  hasGuests: boolean;
}

/** What a line and a place on the map are made of. */
export type ListedProperty = Pick<
  Address,
  'id' | 'address_name' | 'address1' | 'address2' | 'city' | 'latitude' | 'longitude' | 'color'
>;

export interface Happenings {
  /** Today. */
  jobs: readonly CalendarJob[];
  stays: readonly CalendarReservation[];
  /** After today. */
  coming: readonly CalendarJob[];
  /** The open ones. */
  issues: readonly IssueReport[];
}

/** Low ones can wait: they have their place among the details of the property. */
const ISSUE_TAGS: Record<IssueUrgency, Omit<Alert, 'text'> | null> = {
  emergency: { tag: 'Emergency', tone: 'red', rank: 0 },
  high: { tag: 'Urgent', tone: 'red', rank: 2 },
  normal: { tag: 'Issue', tone: 'amber', rank: 3 },
  low: null,
};

export function standingOf(
  property: ListedProperty,
  { jobs, stays, coming, issues }: Happenings,
): PropertyStanding {
  const work = jobs.filter((job) => !isCancelled(job));
  const alert = alertOf(work, stays, issues);
  const [nextJob] = work.filter(({ job_progress }) => job_progress !== 'completed');
  const stay = stays.find(({ reservation_status }) => reservation_status === 'stay');
  const until = stay && `${translate('Guests until')} ${dayText(stay.check_out_date)}`;

  return {
    id: property.id,
    name: buildAddressName(property),
    city: property.city,
    latitude: property.latitude,
    longitude: property.longitude,
    color: property.color,
    ...(alert
      ? { note: translate(alert.tag), tone: alert.tone }
      : nextJob
        ? { note: jobText(nextJob), tone: 'accent' }
        : until && { note: until, tone: 'blue' }),
    alert,
    now: eventsOf(work, stays).join(' · ') || until || nextText(coming),
    jobs: work.length,
    hasGuests: stays.length > 0,
    hasArrival: stays.some(({ reservation_status }) => reservation_status === 'check_in'),
  };
}

function nextText(coming: Happenings['coming']): string {
  const job = coming.find((job) => !isCancelled(job));
  return job ? `${serviceText(job)} ${dayText(job.date)}, ${clockText(job.start_time)}` : '';
}

/** Guests leave and others arrive today, and nobody comes to clean in between. */
export function isMissingCleaning(work: readonly CalendarJob[], stays: Happenings['stays']): boolean {
  const hasToday = (
    status: CalendarReservation['reservation_status'],
    date: 'check_in_date' | 'check_out_date',
  ) => stays.some((stay) => stay.reservation_status === status && daysFromToday(stay[date]) === 0);
  return (
    !work.some(({ service_category }) => service_category === 'regular_cleaning') &&
    hasToday('check_out', 'check_out_date') &&
    hasToday('check_in', 'check_in_date')
  );
}

export function issueTag({ urgency }: IssueReport): Omit<Alert, 'text'> | null {
  return ISSUE_TAGS[urgency];
}

/** The most urgent first. */
export function byUrgency(a: IssueReport, b: IssueReport): number {
  return (issueTag(a)?.rank ?? Infinity) - (issueTag(b)?.rank ?? Infinity) || 0;
}

function alertOf(
  work: CalendarJob[],
  stays: Happenings['stays'],
  issues: Happenings['issues'],
): Alert | null {
  const alerts: Alert[] = [];
  for (const job of work) {
    const { text: tag, tone } = jobState(job);
    if (tone === 'red') alerts.push({ tag, tone, text: jobText(job), rank: 1 });
    if (tone === 'amber') alerts.push({ tag, tone, text: jobText(job), rank: 3 });
  }
  if (isMissingCleaning(work, stays))
    alerts.push({ tag: 'No cleaning', tone: 'red', text: translate('New guests arrive today'), rank: 1 });
  for (const issue of issues) {
    const tag = issueTag(issue);
    if (tag) alerts.push({ ...tag, text: issue.title || issue.type_display_name || '' });
  }
  return alerts.sort((a, b) => a.rank - b.rank)[0] ?? null;
}

/** At the same hour guests leave before the work begins, and arrive after it. */
function eventsOf(work: CalendarJob[], stays: Happenings['stays']): string[] {
  const events = work.map((job) => ({ time: job.start_time, text: jobText(job) }));
  for (const { reservation_status: status, check_in_time, check_out_time } of stays) {
    if (status === 'check_out') events.unshift(eventOf('Check-out', check_out_time));
    if (status === 'check_in') events.push(eventOf('Check-in', check_in_time));
  }
  return events.sort((a, b) => a.time.localeCompare(b.time)).map(({ text }) => text);
}

function eventOf(name: string, time: string | null): { time: string; text: string } {
  return { time: time ?? '', text: translate(name) + (time ? ` ${clockText(time)}` : '') };
}

function jobText(job: CalendarJob): string {
  return `${serviceText(job)} ${clockText(job.start_time)}`;
}

import { translate } from '~/core/translation/translation-service';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarReservation } from '~/models/calendar-reservation';
import { type IssueReport, isOpenIssue } from '~/models/issue-report';
import type { JobCard } from '~/models/job-card';
import type { MaintenanceInstance } from '~/models/maintenance-instance';
import { type RoomObject, isRunningLow } from '~/models/room-object';
import type { AddressSummary } from '~/properties/addresses-service';
import { clockText, dayText, daysFromToday, distanceText } from '~/core/format/days';
import { type JobState, isCancelled, jobState } from './job-state';
import { byUrgency, issueTag, isMissingCleaning } from './property-standing';
import { type TimelineEvent, timelineOf } from './timeline';
import type { Tone } from './tone';

/** What is known of one property so far. */
export interface PropertyRecords {
  /** Nothing more is on its way. */
  isComplete: boolean;
  summary?: Pick<AddressSummary, 'next_job' | 'last_job' | 'unpaid_invoices_count' | 'home_access'>;
  jobs: readonly CalendarJob[];
  stays: readonly CalendarReservation[];
  /** Of jobs further away than the calendar reaches. */
  cards: readonly JobCard[];
  issues: readonly IssueReport[];
  items: readonly RoomObject[];
  maintenances: readonly MaintenanceInstance[];
}

export interface JobLine {
  id: number;
  service: string;
  /** When, and who does it: "Tomorrow 11am · Ana Reis". */
  text: string;
  state: JobState | null;
  isPrivate: boolean;
}

export interface AttentionLine {
  kind: 'cleaning' | 'issue' | 'inventory' | 'bills' | 'maintenance';
  /** Of the issue. */
  id?: number;
  title: string;
  text: string;
  tag: string;
  tone: Tone | null;
}

export interface StayLine {
  kind: 'check-in' | 'check-out';
  when: string;
  guests: number;
}

/** One property as its panel shows it. */
export interface PropertySummary {
  isComplete: boolean;
  /** Null: there is none. Undefined: not known yet. */
  nextJob: JobLine | null | undefined;
  lastJob: JobLine | null | undefined;
  attention: AttentionLine[];
  stays: StayLine[];
  timeline: TimelineEvent[];
  accessNotes: string;
}

/** Upkeep that is due later does not want a hand yet. */
const SOON_DAYS = 30;

export function summarize(records: PropertyRecords): PropertySummary {
  const { isComplete, summary, jobs, stays } = records;
  const nextJob = summary ? summary.next_job : jobs.find(isToCome);
  return {
    isComplete,
    nextJob: nextJob && jobLine(nextJob, records),
    lastJob: summary?.last_job && jobLine(summary.last_job, records),
    attention: attentionOf(records),
    stays: stayLines(stays),
    timeline: isComplete ? timelineOf(records) : [],
    accessNotes: summary?.home_access ?? '',
  };
}

/** The jobs that only a card can tell about. */
export function jobsBeyondCalendar({ summary, jobs }: Pick<PropertyRecords, 'summary' | 'jobs'>): number[] {
  const known = new Set(jobs.map(({ id }) => id));
  return [summary?.next_job?.id, summary?.last_job?.id].filter(
    (id) => id !== undefined && !known.has(id),
  ) as number[];
}

function isToCome(job: CalendarJob): boolean {
  return job.job_progress !== 'completed' && !isCancelled(job) && daysFromToday(job.date) >= 0;
}

function jobLine(
  job: Pick<CalendarJob, 'id' | 'date' | 'is_private'>,
  { jobs, cards }: PropertyRecords,
): JobLine {
  const line = { id: job.id, isPrivate: job.is_private };
  const planned = jobs.find(({ id }) => id === job.id);
  if (planned) {
    return {
      ...line,
      service: planned.service_name,
      text: textOf(
        `${dayText(planned.date)}, ${clockText(planned.start_time)}`,
        planned.homekeeper_jobs.map(({ homekeeper }) => homekeeper),
      ),
      state: jobState(planned),
    };
  }
  const card = cards.find(({ id }) => id.endsWith(`-${job.id}`))?.template_data;
  return {
    ...line,
    service: card?.job?.type?.name ?? translate('Cleaning'),
    text: textOf(dayText(job.date), card?.homekeepers),
    state: null,
  };
}

function textOf(when: string, pros: { name: string }[] = []): string {
  return [when, ...pros.map(({ name }) => name)].join(' · ');
}

function attentionOf({
  summary,
  jobs,
  stays,
  issues,
  items,
  maintenances,
}: PropertyRecords): AttentionLine[] {
  const lines: AttentionLine[] = [];
  const isToday = ({ date }: { date: string }) => daysFromToday(date) === 0;
  if (
    isMissingCleaning(
      jobs.filter((job) => isToday(job) && !isCancelled(job)),
      stays,
    )
  ) {
    const text = translate('New guests arrive today');
    lines.push({
      kind: 'cleaning',
      title: translate('No cleaning is planned'),
      text,
      tag: 'Urgent',
      tone: 'red',
    });
  }
  for (const issue of issues.filter(isOpenIssue).sort(byUrgency)) {
    const { id, title, type_display_name: type, due_date: due, created_at } = issue;
    const when = due
      ? `${translate('Due')}: ${distanceText(daysFromToday(due))}`
      : `${translate('Reported')}: ${distanceText(daysFromToday(created_at))}`;
    const { tag, tone } = issueTag(issue) ?? { tag: '', tone: null };
    lines.push({ kind: 'issue', id, title: title || type || translate('Issue'), text: when, tag, tone });
  }
  const low = items.filter(isRunningLow);
  if (low.length) {
    const title = low.map(({ name }) => name).join(', ');
    lines.push({ kind: 'inventory', title, text: translate('Running low'), tag: 'Restock', tone: 'amber' });
  }
  const unpaid = summary?.unpaid_invoices_count;
  if (unpaid) {
    const text = translate('From your pros');
    lines.push({ kind: 'bills', title: translate('Unpaid bills'), text, tag: String(unpaid), tone: 'amber' });
  }
  for (const { due_date, maintenance, room_object } of maintenances) {
    const days = daysFromToday(due_date);
    if (days > SOON_DAYS) continue;
    const text = [room_object?.name, distanceText(days)].filter(Boolean).join(' · ');
    const tone = days < 0 ? 'amber' : null;
    lines.push({ kind: 'maintenance', title: maintenance.name, text, tag: days < 0 ? 'Overdue' : '', tone });
  }
  return lines;
}

/** The next departure and the next arrival. */
function stayLines(stays: readonly CalendarReservation[]): StayLine[] {
  const lines = stays.flatMap((stay) => {
    const isArrival = stay.reservation_status === 'check_in';
    if (stay.reservation_status === 'stay') return [];
    const date = isArrival ? stay.check_in_date : stay.check_out_date;
    const time = isArrival ? stay.check_in_time : stay.check_out_time;
    const when = [dayText(date), time && clockText(time)].filter(Boolean).join(', ');
    const kind: StayLine['kind'] = isArrival ? 'check-in' : 'check-out';
    return daysFromToday(date) < 0
      ? []
      : [{ kind, when, guests: stay.total_guests, days: daysFromToday(date) }];
  });
  const next = (kind: StayLine['kind']) => lines.find((line) => line.kind === kind);
  return [next('check-out'), next('check-in')]
    .filter((line) => line !== undefined)
    .sort((a, b) => a.days - b.days);
}

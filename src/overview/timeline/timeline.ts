import { daysFromToday, distanceText } from '~/core/format/days';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { translate } from '~/core/translation/translation-service';
import type { CalendarJob } from '~/models/calendar-job';
import type { IssueReport } from '~/models/issue-report';
import type { DueMaintenance } from '~/models/maintenance-instance';
import { isCancelledProgress } from '~/schedule/shared/job-path';

/** An event at a property. Has the day itself, not "In 3 days": a device may show a kept event a week later. */
export interface Happening {
  day: string;
  title: string;
}

export interface TimelineEvent {
  type: 'past' | 'today' | 'future';
  title: string;
  /** "Yesterday", "In 3 days". */
  date: string;
}

interface Records {
  jobs?: readonly CalendarJob[];
  issues?: readonly IssueReport[];
  maintenances?: readonly DueMaintenance[];
}

/** How many events are shown before today, and how many after it. */
const MOST = 5;

export function happeningsOf({ jobs = [], issues = [], maintenances = [] }: Records): Happening[] {
  return [
    ...jobs.filter((job) => job.date && !isCancelledProgress(job.job_progress)).map(ofJob),
    ...issues.flatMap(ofIssue),
    ...maintenances.flatMap(({ due_date, room_object }) =>
      due(due_date, room_object?.name || translate('Maintenance')),
    ),
  ];
}

/** The events closest to the property's today, the earliest first. */
export function timelineOf(happenings: readonly Happening[], zone?: string): TimelineEvent[] {
  const events = happenings
    .map(({ day, title }) => ({ days: daysFromToday(day, zone), title }))
    .filter(({ days }) => !Number.isNaN(days))
    .sort((a, b) => a.days - b.days);
  const past = events.filter(({ days }) => days < 0).slice(-MOST);
  const today = events.filter(({ days }) => days === 0);
  const future = events.filter(({ days }) => days > 0).slice(0, MOST);
  return [...past, ...today, ...future].map(({ days, title }) => ({
    type: days < 0 ? 'past' : days > 0 ? 'future' : 'today',
    title,
    date: distanceText(days),
  }));
}

function ofJob({ date, service_name, service_type_key, service_category }: CalendarJob): Happening {
  return {
    day: date,
    title: serviceTitle(service_name || service_type_key || service_category || 'Cleaning'),
  };
}

function ofIssue({ type_display_name, status, resolved_at, due_date }: IssueReport): Happening[] {
  const name = translate(type_display_name || 'Issue');
  if (status !== 'done' || !resolved_at) return due(due_date, name);
  return [{ day: resolved_at, title: translate('{name} resolved', { name }) }];
}

function due(day: string | null, name: string): Happening[] {
  return day ? [{ day, title: translate('{name} due', { name }) }] : [];
}

import { translate } from '~/core/translation/translation-service';
import type { CalendarJob } from '~/models/calendar-job';
import type { IssueReport } from '~/models/issue-report';
import type { MaintenanceInstance } from '~/models/maintenance-instance';
import { daysFromToday, distanceText } from '~/core/format/days';
import { isCancelled } from './job-state';

export interface TimelineEvent {
  type: 'past' | 'today' | 'future';
  title: string;
  /** "Yesterday", "In 3 days". */
  date: string;
}

export interface TimelineSources {
  jobs: readonly CalendarJob[];
  issues: readonly IssueReport[];
  maintenances: readonly MaintenanceInstance[];
}

/** How many events are shown before today, and how many after it. */
const MOST = 5;

/** What has happened at a property and what is to come, the earliest first. */
export function timelineOf({ jobs, issues, maintenances }: TimelineSources): TimelineEvent[] {
  const events = [
    ...jobs.filter((job) => !isCancelled(job)).map((job) => eventOf(job.date, job.service_name)),
    ...issues.flatMap((issue) => {
      const name = issue.title || issue.type_display_name || translate('Issue');
      const { resolved_at, due_date } = issue;
      if (issue.status === 'done' && resolved_at)
        return eventOf(resolved_at, `${name}: ${translate('resolved')}`);
      return due_date ? eventOf(due_date, `${name}: ${translate('due')}`) : [];
    }),
    ...maintenances.map(({ due_date, maintenance }) => eventOf(due_date, maintenance.name)),
  ]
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

function eventOf(day: string, title: string): { days: number; title: string } {
  return { days: daysFromToday(day), title };
}

import { DateTime } from 'luxon';
import { serviceTitle } from '~/core/format/service-title-pipe';
import type { Address } from '~/models/address';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import type { ToDoList } from '~/models/to-do-list';
import { isPastProgress } from '~/schedule/shared/job-path';

export interface JobRow {
  id: number;
  service: string;
  property: string;
  /** ISO, in the job's time zone. */
  start: string;
  usesList: boolean;
  /** How the job has ended, after which its checklist cannot change. Null until then. */
  end: 'Completed' | 'Cancelled' | null;
}

type Titled = Pick<ToDoList, 'id' | 'title'>;

/** Whether a job uses `list`. If its checklist is none of the account's lists, the title decides. */
export function usesList(
  job: Pick<CalendarJob, 'task_list' | 'address_task_list'>,
  list: Titled,
  lists: readonly Titled[],
): boolean {
  const own = job.task_list ?? job.address_task_list;
  if (!own) return false;
  const ownId = Number(own.id);
  return ownId === list.id || (own.title === list.title && !lists.some(({ id }) => id === ownId));
}

function endOf({ job_progress }: CalendarJob): JobRow['end'] {
  if (!isPastProgress(job_progress)) return null;
  return job_progress === 'completed' ? 'Completed' : 'Cancelled';
}

/** The earliest job first. */
export function jobRows(
  days: readonly CalendarViewDay[],
  properties: readonly Address[],
  uses: (job: CalendarJob) => boolean,
): JobRow[] {
  const names = new Map(
    properties.map(({ id, address_name, address1, address2 }) => [
      id,
      address_name || [address1, address2].filter(Boolean).join(', '),
    ]),
  );
  const rows = days.flatMap(({ date, jobs = [] }) =>
    jobs.map((job) => ({
      id: job.id,
      service: serviceTitle(job.service_name || job.service_category),
      property: names.get(job.address_id) ?? '',
      start:
        DateTime.fromFormat(`${date} ${job.start_time || '00:00'}`, 'MMM d, yyyy HH:mm', {
          zone: job.timezone,
          locale: 'en-US',
        }).toISO() ?? '',
      usesList: uses(job),
      end: endOf(job),
    })),
  );
  return rows.sort((a, b) => Date.parse(a.start) - Date.parse(b.start));
}

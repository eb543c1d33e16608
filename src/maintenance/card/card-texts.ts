import { serviceTitle } from '~/core/format/service-title-pipe';
import { DateTime } from 'luxon';
import { currentTime } from '~/core/format/current-time';
import type { Linked, LinkedBooking } from '~/models/issue-report';
import type { CalendarJob } from '~/models/calendar-job';
import { isPastProgress } from '~/schedule/shared/job-path';
import { getJobStatusData } from '~/schedule/shared/job-status';
import { type JobEntry, linkedJob } from '../links/link-entries';

const ROOMY_FROM = 1536;

/** A property's name on the board: where room is scarce, linked jobs take some of it. */
export function boardPropertyName(name: string, jobCount = 0, windowWidth = ROOMY_FROM): string {
  const limit = windowWidth >= ROOMY_FROM || !jobCount ? 20 : jobCount === 1 ? 12 : 10;
  return name.length > limit ? `${name.slice(0, limit)}..` : name;
}

export function archivePropertyName(name: string, jobCount: number): string {
  const limit = jobCount === 1 ? 18 : 10;
  return jobCount && name.length >= limit ? `${name.slice(0, limit)}..` : name;
}

/** A plain day begins at midnight on the device. */
export function isOverdue(dueDate: string): boolean {
  return DateTime.fromISO(dueDate.replace(' ', 'T')).toMillis() < currentTime();
}

const withPro = (start: string, pro: string | null | undefined) => (pro ? `${start} - ${pro}` : start);

export function checkedJob(booking: Linked<LinkedBooking>): JobEntry {
  const entry = linkedJob(booking);
  return { ...entry, name: withPro(entry.name, booking.job_data?.homekeeper_jobs?.[0]?.homekeeper?.name) };
}

export function listedJob(job: CalendarJob): JobEntry {
  return {
    id: job.booking.id,
    name: withPro(`${job.date} ${job.start_time}`, job.homekeeper_jobs[0]?.homekeeper?.name),
    detail: serviceTitle(job.service_name),
    checked: false,
    job_id: job.id,
    is_private: job.is_private,
    isPastJob: isPastProgress(job.job_progress),
    icon_url: job.service_icon_url,
    status: getJobStatusData(job.homekeeper_jobs, job.job_progress),
  };
}

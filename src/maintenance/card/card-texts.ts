import { isoDay, readDay } from '~/core/format/days';
import { serviceTitle } from '~/core/format/service-title-pipe';
import type { CalendarJob } from '~/models/calendar-job';
import type { Linked, LinkedBooking } from '~/models/issue-report';
import { isPastProgress } from '~/schedule/shared/job-path';
import { getJobStatusData } from '~/schedule/shared/job-status';
import { type JobEntry, linkedJob } from '../links/link-entries';
import { dueDayText, momentText } from '../shared/task-words';

/** True from the day after the due date, by the property's calendar. */
export function isOverdue(dueDate: string, zone?: string): boolean {
  return dueDayText(dueDate, 'yyyy-MM-dd') < isoDay(0, zone);
}

const withPro = (start: string, pro: string | null | undefined) => (pro ? `${start} - ${pro}` : start);

export function checkedJob(booking: Linked<LinkedBooking>): JobEntry {
  const entry = linkedJob(booking);
  return { ...entry, name: withPro(entry.name, booking.job_data?.homekeeper_jobs?.[0]?.homekeeper?.name) };
}

export function listedJob(job: CalendarJob): JobEntry {
  const start = momentText(`${readDay(job.date)}T${job.start_time}`);
  return {
    id: job.booking.id,
    name: withPro(start, job.homekeeper_jobs[0]?.homekeeper?.name),
    detail: serviceTitle(job.service_name),
    checked: false,
    job_id: job.id,
    is_private: job.is_private,
    isPastJob: isPastProgress(job.job_progress),
    icon_url: job.service_icon_url,
    status: getJobStatusData(job.homekeeper_jobs, job.job_progress),
  };
}

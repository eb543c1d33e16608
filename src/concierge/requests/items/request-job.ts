import { aboutJob, kindForConcierge } from '~/job/shared/help/job-issue-rules';
import type { JobDetail } from '~/models/job-detail';
import type { JobHistoryEntry } from '~/models/job-history-entry';

/** What a request about a job tells the team. */
export interface RequestJob {
  job_id: number;
  job_datetime: string;
  privateJob: boolean;
  subtype: 'client_cancelled' | '2_pro_job';
}

const MOST_JOBS = 5;

/** The latest jobs that a request can be about. Empty if none has a service and a date. */
export function offeredJobs(history: readonly JobHistoryEntry[]): JobHistoryEntry[] {
  const jobs = history.filter((job) => !job.is_private && job.cleaning_id !== null);
  return jobs.some((job) => job.service && job.start_datetime_local) ? jobs.slice(0, MOST_JOBS) : [];
}

export function requestJob(detail: JobDetail, { is_private }: JobHistoryEntry): RequestJob {
  const subtype = isCancelled(detail) ? 'client_cancelled' : '2_pro_job';
  return { ...aboutJob(detail), privateJob: is_private, subtype };
}

/** Whether to offer several kinds of issues. For a turnover or a cancelled job, only the team can help. */
export const hasIssueKinds = (detail: JobDetail): boolean =>
  !isCancelled(detail) && !detail.booking.bookable_service?.key.includes('turnover');

function isCancelled(detail: JobDetail): boolean {
  return kindForConcierge(detail) === 'client_cancelled';
}

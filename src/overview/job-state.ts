import type { CalendarJob } from '~/models/calendar-job';
import type { JobProgress } from '~/models/job-progress';
import type { Tone } from './tone';

export interface JobState {
  text: string;
  tone: Tone;
}

const NO_PRO: JobState = { text: 'No pro yet', tone: 'red' };
const SEARCHING: JobState = { text: 'Finding a pro', tone: 'amber' };
const IN_PROGRESS: JobState = { text: 'In progress', tone: 'accent' };
const SCHEDULED: JobState = { text: 'Scheduled', tone: 'accent' };

const STATES: Partial<Record<JobProgress, JobState>> = {
  homekeeper_cancelled: NO_PRO,
  homekeeper_call_out: NO_PRO,
  homekeeper_no_show: NO_PRO,
  no_show: NO_PRO,
  request_failed: NO_PRO,
  request_waiting_reply: SEARCHING,
  substitute_requested: SEARCHING,
  having_issues: { text: 'Having issues', tone: 'red' },
  on_the_way: { text: 'On the way', tone: 'accent' },
  arrived_at_home: IN_PROGRESS,
  in_progress: IN_PROGRESS,
  completed: { text: 'Completed', tone: 'accent' },
};

/** Where a job stands, in two words. */
export function jobState({ job_progress: progress, homekeeper_jobs: pros }: CalendarJob): JobState {
  const state = progress && STATES[progress];
  return state ?? (pros.length ? SCHEDULED : SEARCHING);
}

/** The customer has called it off. */
export function isCancelled({ job_progress }: Pick<CalendarJob, 'job_progress'>): boolean {
  return job_progress === 'client_cancelled' || job_progress === 'request_cancelled';
}

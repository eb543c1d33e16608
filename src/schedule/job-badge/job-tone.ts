import type { JobStatusData, JobStatusName } from '../shared/job-status';

/**
 * Red jobs need a hand, amber ones wait, and accent ones are under way or done. Planned and cancelled jobs are plain.
 */
export type JobTone = 'red' | 'amber' | 'accent' | 'plain';

const TONES: Record<JobStatusName, JobTone> = {
  requested: 'amber',
  pending: 'amber',
  scheduled: 'plain',
  'on the way': 'accent',
  'in progress': 'accent',
  'having issues': 'red',
  completed: 'accent',
  cancelled: 'plain',
  'pro cancelled': 'red',
  'call out': 'red',
  'not accepted': 'red',
  'no show': 'red',
};

export function jobTone(status: JobStatusData | null | undefined): JobTone {
  return status ? TONES[status.name] : 'plain';
}

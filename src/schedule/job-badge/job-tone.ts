import type { JobStatusData, JobStatusName } from '../shared/job-status';

/** Red needs a hand, amber waits, accent is under way or done; what is simply planned or called off steps back. */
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

export type JobStatusName =
  | 'requested'
  | 'pending'
  | 'scheduled'
  | 'on the way'
  | 'in progress'
  | 'having issues'
  | 'completed'
  | 'cancelled'
  | 'pro cancelled'
  | 'call out'
  | 'not accepted'
  | 'no show';

/** The state of a job, as `app-job-badge` shows it. */
export interface JobStatusData {
  name: JobStatusName;
  icon_type: 'initials' | 'image' | 'none';
  icon?: string;
  initials?: string;
  class?: string;
  /** The job's progress, as the back end names it. */
  status: string | null | undefined;
}

type Badge = Omit<JobStatusData, 'status'>;

const picture = (name: JobStatusName, icon: string, look?: string): Badge => ({
  name,
  icon_type: 'image',
  icon,
  ...(look && { class: look }),
});

const FAILED = 'assets/img/request-failed.svg';
const CANCELLED = 'assets/img/canceled.svg';
const NOT_SENT = picture('requested', 'assets/img/briefcase-question.svg', 'wiggle-animation');
const SEARCHING = picture('requested', 'assets/icon/searching.svg', 'wiggle-animation');
const NOT_ACCEPTED = picture('not accepted', FAILED, 'grow-shrink-animation');

const PICTURES = new Map<string, Badge>([
  ['request_waiting_reply', SEARCHING],
  ['substitute_requested', SEARCHING],
  ['homekeeper_call_out', picture('call out', FAILED, 'grow-shrink-animation')],
  ['request_failed', NOT_ACCEPTED],
  ['request_cancelled', picture('cancelled', CANCELLED)],
  ['client_cancelled', picture('cancelled', CANCELLED)],
  ['homekeeper_cancelled', picture('pro cancelled', CANCELLED)],
  ['completed', picture('completed', 'assets/img/complete-checkmark.svg')],
  ['no_show', picture('no show', FAILED)],
  ['homekeeper_no_show', picture('no show', FAILED)],
]);

const SCHEDULED = 'pro-initials-scheduled';

const WITH_PRO = new Map<string, [name: JobStatusName, look: string]>([
  ['on_the_way', ['on the way', 'pro-initials-on-the-way']],
  ['arrived_at_home', ['in progress', 'pro-initials-arrived-at-home']],
  ['having_issues', ['having issues', 'pro-initials-having-issues']],
  ['in_progress', ['in progress', 'pro-initials-in-progress']],
  ['checked_in', ['scheduled', SCHEDULED]],
  ['scheduled', ['scheduled', SCHEDULED]],
]);

interface ProposedPro {
  name?: string | null;
  status?: string | null;
}

/**
 * The badge of a job. Undefined if the job has a pro and an unknown progress.
 *
 *     getJobStatusData(job.homekeeper_jobs, job.job_progress, job)
 */
export function getJobStatusData(
  pros: readonly { homekeeper?: { name?: string | null } | null }[] | null | undefined,
  status: string | null | undefined,
  job?: { potential_homekeeper?: ProposedPro | null },
): JobStatusData | undefined {
  const badge =
    proposalBadge(job?.potential_homekeeper) ?? progressBadge(status, pros?.[0]?.homekeeper?.name);
  return badge && { ...badge, status };
}

/** Completed, or cancelled by the customer. A job that its pro has cancelled still needs a pro. */
export function isOver(status: JobStatusData | undefined): boolean {
  return status?.name === 'completed' || status?.name === 'cancelled';
}

/** The first letters of the first and the last word: "Ann Lee" gives AL, "Ann" gives AA. */
export function proInitials(name: string): string {
  const words = name.split(' ');
  return [words[0], words.at(-1)].map((word = '') => [...word][0] ?? '').join('');
}

function proposalBadge(pro: ProposedPro | null | undefined): Badge | undefined {
  // Not translated: initials.
  const initials = pro?.name ? proInitials(pro.name) : 'BA';
  switch (pro?.status) {
    case 'accepted_by_customer':
      return { name: 'pending', icon_type: 'initials', initials, class: SCHEDULED };
    case 'accepted_by_both':
      return { name: 'scheduled', icon_type: 'initials', initials, class: SCHEDULED };
    case 'declined_by_homekeeper':
      return NOT_ACCEPTED;
    default:
      return undefined;
  }
}

function progressBadge(status: string | null | undefined, pro: string | null | undefined): Badge | undefined {
  if (!status) return NOT_SENT;
  if (PICTURES.has(status)) return PICTURES.get(status);
  if (!pro) return { name: 'scheduled', icon_type: 'none' };
  const [name, look] = WITH_PRO.get(status) ?? [];
  return name && { name, icon_type: 'initials', initials: proInitials(pro), class: look };
}

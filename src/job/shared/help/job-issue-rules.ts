import { translate } from '~/core/translation/translation-service';
import type { JobDetail } from '~/models/job-detail';

/** The type of the concierge's items about a job. */
export const JOB_ISSUE = 'support.job_issue';

/** Tells the concierge which job a request is about. */
export const aboutJob = ({ job }: JobDetail) => ({ job_id: job.id, job_datetime: job.start_datetime });

const isCancelledByCustomer = (progress: string | null, ...statuses: string[]): boolean =>
  progress === 'client_cancelled' ||
  progress === 'request_cancelled' ||
  statuses.some((text) => /^cancelled by you$/i.test(text));

/**
 * Why an issue with this job goes straight to the concierge. Null if the customer chooses its kind first. `status` is
 * the job's status in the job history.
 */
export function kindForConcierge(detail: JobDetail, status = ''): 'client_cancelled' | '2_pro_job' | null {
  const { job, booking, homekeeper_jobs: proJobs } = detail;
  if (isCancelledByCustomer(job.job_progress, status, job.status, job.state)) return 'client_cancelled';
  return booking.bookable_service?.key.includes('turnover') || !proJobs[0]?.id ? '2_pro_job' : null;
}

/** Says what a negative review has brought the customer. Empty without credits. */
export function negativeReviewSentence(credits: readonly { amount: number }[]): string {
  if (!credits.length) return '';
  const dollars = credits.reduce((sum, { amount }) => sum + amount, 0) / 100;
  const amount = `$${dollars}`;
  return dollars > 45
    ? translate(
        'You had the Satisfaction Guarantee coverage, and recieved {amount} credit, enough for a complimentary cleaning, depending on your settings.',
        { amount },
      )
    : translate('You recieved {amount} credit.', { amount });
}

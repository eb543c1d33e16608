export interface JobLocator {
  id: number;
  addressId: number;
  /** Whether an own pro of the account did the job. Matters only for a past job. */
  isPrivate?: boolean;
  isPast?: boolean;
}

/** The path of a job's page. The job history shows jobs that are over. */
export function jobPath({ id, addressId, isPrivate, isPast }: JobLocator): string {
  return isPast ? pastJobPath(id, isPrivate) : `job/${addressId}/${id}`;
}

/** Like `jobPath`, for a job that is known to be over. Needs no property. */
export function pastJobPath(id: number, isPrivate?: boolean): string {
  return `${isPrivate ? 'past-private-job' : 'past-job'}/${id}`;
}

/** Whether the customer has cancelled a job of this `job_progress`. */
export function isCancelledProgress(progress: string | null | undefined): boolean {
  return progress === 'client_cancelled' || progress === 'request_cancelled';
}

/** Whether a job of this `job_progress` is over: completed, or cancelled by the customer. */
export function isPastProgress(progress: string | null | undefined): boolean {
  return progress === 'completed' || isCancelledProgress(progress);
}

/** Whether the pro of a job with this `job_progress` is on the way or at work. The back end then refuses to move it. */
export function hasBegun(progress: string | null | undefined): boolean {
  return progress === 'on_the_way' || progress === 'arrived_at_home' || progress === 'in_progress';
}

/** Like `hasBegun`, but also true if the pro has met a problem, such as a closed door. */
export function isUnderWay(progress: string | null | undefined): boolean {
  return hasBegun(progress) || progress === 'having_issues';
}

export interface JobLocator {
  id: number;
  addressId: number;
  /** Done by one of the account's own pros. It matters once the job is past. */
  isPrivate?: boolean;
  isPast?: boolean;
}

/** The path of a job's page. A job that is over is shown by the job history. */
export function jobPath({ id, addressId, isPrivate, isPast }: JobLocator): string {
  return isPast ? pastJobPath(id, isPrivate) : `job/${addressId}/${id}`;
}

/** The same for a job that is known to be over, which needs no property. */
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

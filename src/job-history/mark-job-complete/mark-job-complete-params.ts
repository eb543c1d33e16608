export interface MarkJobCompleteParams {
  bookingId: number;
  jobId: number;
  /** The proposed price in dollars, such as "45.5". */
  price?: string | null;
  /** The proposed duration in minutes. */
  duration?: number | null;
}

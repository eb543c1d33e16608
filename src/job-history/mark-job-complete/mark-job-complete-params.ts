export interface MarkJobCompleteParams {
  bookingId: number;
  jobId: number;
  /** Proposed, in dollars: "45.5". */
  price?: string | null;
  /** Proposed, in minutes. */
  duration?: number | null;
}

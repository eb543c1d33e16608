import { Injectable } from '@angular/core';

/**
 * Notes which bookings were skipped or moved in this window. Pages that were opened with such a booking and have
 * something to save look here.
 */
@Injectable({ providedIn: 'root' })
export class ReplacedJobs {
  private readonly successors = new Map<number, number | undefined>();

  /** Notes a booking that was skipped, or moved to its successor. A moved job may also keep its booking. */
  note(bookingId: number, successorId?: number): void {
    if (successorId !== bookingId) this.successors.set(bookingId, successorId);
  }

  /** The present booking of a job. Undefined if the job was skipped. */
  currentId(bookingId: number): number | undefined {
    if (!this.successors.has(bookingId)) return bookingId;
    const successorId = this.successors.get(bookingId);
    return successorId && this.currentId(successorId);
  }
}

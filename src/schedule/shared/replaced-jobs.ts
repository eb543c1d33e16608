import { Injectable } from '@angular/core';

/**
 * Notes which bookings were skipped or moved in this window, for pages that were opened with them and have something to
 * save.
 */
@Injectable({ providedIn: 'root' })
export class ReplacedJobs {
  private readonly successors = new Map<number, number | undefined>();

  /** `successorId` is missing if the booking was skipped. A moved job may also keep its booking. */
  note(bookingId: number, successorId?: number): void {
    if (successorId !== bookingId) this.successors.set(bookingId, successorId);
  }

  /** The booking that a job has now. Undefined if the job was skipped. */
  currentId(bookingId: number): number | undefined {
    if (!this.successors.has(bookingId)) return bookingId;
    const successorId = this.successors.get(bookingId);
    return successorId && this.currentId(successorId);
  }
}

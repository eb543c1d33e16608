import { Injectable } from '@angular/core';

/** Which bookings were skipped or moved in this window, for what was begun with them and is not saved yet. */
@Injectable({ providedIn: 'root' })
export class ReplacedJobs {
  private readonly successors = new Map<number, number | undefined>();

  /** Without a successor the job was skipped. A moved one may also keep its booking. */
  note(bookingId: number, successorId?: number): void {
    if (successorId !== bookingId) this.successors.set(bookingId, successorId);
  }

  /** The booking that a job has now. None once it is skipped. */
  currentId(bookingId: number): number | undefined {
    if (!this.successors.has(bookingId)) return bookingId;
    const successorId = this.successors.get(bookingId);
    return successorId && this.currentId(successorId);
  }
}

import { Injectable, inject } from '@angular/core';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { saveTextNote, textNotes } from '~/schedule/shared/text-note';
import { BookJobService } from '../../shared/book-job-service';
import { RequestsService } from '../../shared/requests-service';
import { type BookingDraft, type Replaced, sentTypeOf } from '../../shared/sending/booking-draft';
import { type PaymentExtras, type Rescheduled, withAnswers } from '../booking-payloads';

/** Makes the right call for each kind of draft. Only `BookingSubmission` uses it. */
@Injectable({ providedIn: 'root' })
export class BookingSender {
  private readonly bookJob = inject(BookJobService);
  private readonly requests = inject(RequestsService);
  private readonly jobs = inject(ScheduleService);
  private readonly schedule = inject(ScheduleWrites);

  /** Resolves with the id of the new booking, if there is one. */
  async create(
    draft: BookingDraft,
    { referral_code, billing }: PaymentExtras = {},
  ): Promise<number | undefined> {
    if (draft.kind === 'substitute_request') {
      await this.requests.addRequestSubstitute(draft.body, draft.jobId);
      return undefined;
    }
    const extras = {
      ...rescheduledBy(draft),
      ...(draft.keeps && { keep_booking_ids: draft.keeps }),
      ...(referral_code && { referral_code }),
      ...(billing && { billing }),
    };
    if (draft.kind === 'pro_request') {
      const body = { ...withAnswers(draft.body), ...extras };
      return (await this.requests.addProRequest(draft.addressId, body)).booking_id ?? undefined;
    }
    const reply =
      draft.kind === 'booking'
        ? await this.bookJob.saveJob(
            sentTypeOf(draft),
            { ...withAnswers(draft.body), ...extras },
            draft.moves,
          )
        : 'booking' in draft.body
          ? await this.requests.addJobRequest({ ...withAnswers(draft.body), ...extras })
          : await this.bookJob.saveJob('add_job', { ...withAnswers(draft.body), ...extras });
    // For a plan, `id` is the plan's, not the booking's.
    return reply.booking_id ?? ('booking' in draft.body ? reply.id : undefined);
  }

  async cancel(addressId: number, { bookingId, planId, proRequestId }: Replaced): Promise<void> {
    if (proRequestId) await this.requests.deleteProRequest(addressId, proRequestId);
    else if (planId) await this.schedule.cancelPlan(planId, { isMoved: true });
    else if (bookingId) await this.schedule.cancelJob(bookingId, { isMoved: true });
  }

  /** Adds the note, or changes the note that moved work or an earlier press has left. */
  async saveNote(bookingId: number, texts: { before: string; entered: string }): Promise<void> {
    const [note] = textNotes(await this.jobs.bookingNotes(bookingId).fetch());
    await saveTextNote(this.schedule, bookingId, note, texts);
  }
}

function rescheduledBy({ replaces = {} }: BookingDraft): Rescheduled {
  const { planId, bookingId, proRequestId } = replaces;
  if (proRequestId) return { reschedule_request_id: proRequestId };
  return planId ? { reschedule_plan_id: planId } : bookingId ? { reschedule_booking_id: bookingId } : {};
}

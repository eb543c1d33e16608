import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import type { JobCard } from '~/models/job-card';
import { isCancelledProgress } from '~/schedule/shared/job-path';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import {
  type BookingDraft,
  type FixedDraft,
  frequencyOf,
  movedBy,
  startsOf,
} from '../../shared/sending/booking-draft';
import { cardsLike, cardsOf } from '../../shared/sending/card-checks';

/** A sign on the schedule that a draft has arrived. */
export interface Trace {
  mark: string;
  bookingId?: number;
}

/** Finds out from a property's schedule whether a draft has arrived. Only `BookingSubmission` uses it. */
@Injectable({ providedIn: 'root' })
export class BookingTraces {
  private readonly schedule = inject(ScheduleService);
  private readonly queries = inject(QueryClient);

  /** The cards of a property, at most `age` ms old. */
  cardsAt(addressId: number, age = 0): Promise<JobCard[]> {
    return this.queries.fetch(this.schedule.fullCards(addressId), age);
  }

  /** The marks of earlier work, not to be taken for the draft later. Call it before sending. */
  async known(draft: BookingDraft): Promise<string[]> {
    // Takes all cards: an older request may look new once a pro accepts it.
    const traces =
      draft.kind === 'request' || draft.kind === 'pro_request'
        ? (await this.cardsAt(draft.addressId)).map(traceOf)
        : await this.tracesOf(draft);
    return traces.map(({ mark }) => mark);
  }

  async arrival(draft: BookingDraft, known: readonly string[]): Promise<Trace | undefined> {
    return (await this.tracesOf(draft)).find(({ mark }) => !known.includes(mark));
  }

  /** Whether the new draft moves the work of an earlier draft, or another visit of the same plan. */
  async isMoved(
    { mark, draft: arrived }: Trace & { draft: BookingDraft },
    draft: BookingDraft,
  ): Promise<boolean> {
    const moved = movedBy(draft);
    if (!moved) return false;
    const cards = await this.cardsAt(draft.addressId);
    // Ignores the plan that single jobs share.
    const planId =
      frequencyOf(arrived) === 'once' ? null : cardsOf(moved, cards)[0]?.template_data.booking?.plan_id;
    return cardsOf(planId ? { planId } : moved, cards).some((card) => traceOf(card).mark === mark);
  }

  private async tracesOf(draft: BookingDraft): Promise<Trace[]> {
    if (draft.kind === 'booking' && draft.pro?.private) return this.inCalendar(draft);
    return cardsLike(draft, await this.cardsAt(draft.addressId)).map(traceOf);
  }

  /** Searches the calendar: a private pro's past job has no card. */
  private async inCalendar(draft: FixedDraft): Promise<Trace[]> {
    const [first] = startsOf(draft);
    if (!first) return [];
    const day = { start: first.date, end: first.date, scope: 'jobs', addressIds: [draft.addressId] } as const;
    return (await this.queries.fetch(this.schedule.calendar(day), 0))
      .flatMap(({ jobs }) => jobs ?? [])
      .filter((job) => job.start_time === first.start_time && !isCancelledProgress(job.job_progress))
      .map(({ id, booking }) => ({ mark: `job-${id}`, bookingId: booking.id }));
  }
}

/** Prefers the job's id: a card's id changes when its request is accepted. */
function traceOf({ id, template_data: { job, booking } }: JobCard): Trace {
  return { mark: job ? `job-${job.id}` : id, bookingId: booking?.id };
}

import { type Signal, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { ScheduleService } from '~/schedule/shared/schedule-service';

/**
 * Whether work that replaces this booking may repeat. It may not if the booking belongs to a recurring plan: that plan
 * goes on, and a second one would run beside it. False until known. Call it where `inject()` works.
 */
export function mayRepeatInPlaceOf(bookingId: number | undefined): Signal<boolean> {
  const schedule = inject(ScheduleService);
  const booking = query(() => (bookingId ? schedule.booking(bookingId) : null));
  const job = query(() => {
    const id = booking.data()?.booking.current_job.id;
    return id ? schedule.jobDetail(id) : null;
  });
  return computed(() => {
    const detail = job.data();
    return detail ? detail.plan_state !== 'active' || detail.plan_frequency === 'once' : !bookingId;
  });
}

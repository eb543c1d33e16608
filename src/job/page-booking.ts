import { computed, inject } from '@angular/core';
import { type Query, query } from '~/core/data/query';
import type { QueryClient } from '~/core/data/query-client';
import { PageParams } from '~/core/navigation/page-params';
import type { BookingDetails } from '~/models/booking-details';
import type { JobIds } from '~/schedule/shared/job-actions';
import { jobPath } from '~/schedule/shared/job-path';
import { ScheduleService } from '~/schedule/shared/schedule-service';

/**
 * The booking of the page's job, by `bookingId`, or else by `jobId`, which takes another read. Without either id it
 * fails as if the record were gone.
 */
export function pageBooking(): Query<BookingDetails> {
  const params = inject(PageParams);
  const schedule = inject(ScheduleService);

  const passed = Number(params.get('bookingId')) || null;
  const job = query(() => (passed ? null : schedule.jobDetail(Number(params.get('jobId')))));
  const bookingId = computed(() => passed ?? job.data()?.booking.id);
  const booking = query(() => {
    const id = bookingId();
    return id ? schedule.booking(id) : null;
  });
  const current = () => (bookingId() ? booking : job);
  return {
    data: booking.data,
    error: computed(() => current().error()),
    pending: computed(() => current().pending()),
    fetching: computed(() => current().fetching()),
    refetch: () => current().refetch(),
  };
}

/**
 * The booking as it is stored now, for a write: others may have changed it. If the job was moved, this is the booking
 * that has replaced it.
 */
export async function storedBooking(
  queries: QueryClient,
  schedule: ScheduleService,
  id: number,
): Promise<BookingDetails> {
  const details = await queries.fetch(schedule.booking(id), 0);
  const { successor_id } = details.booking;
  return successor_id ? queries.fetch(schedule.booking(successor_id), 0) : details;
}

export const pathOf = ({ booking }: BookingDetails): string =>
  jobPath({ id: booking.current_job.id, addressId: booking.address_id });

export const idsOf = ({ booking }: BookingDetails): JobIds => ({
  addressId: booking.address_id,
  jobId: booking.current_job.id,
  bookingId: booking.id,
});

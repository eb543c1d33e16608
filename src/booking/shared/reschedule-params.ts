import type { BookingDetails } from '~/models/booking-details';
import type { BookJobParams } from './book-job-params';

/** What the booking pages start with to move this job. */
export function rescheduleParams(details: BookingDetails): BookJobParams {
  const { booking, address, service_type_details: service } = details;
  const { current_job: job } = booking;
  const planId = booking.plan_id ?? undefined;
  const firstPro = job.homekeepers[0]?.id ?? undefined;
  return {
    address,
    bookingType: 'reschedule_job',
    jobId: job.id,
    bookingId: booking.id,
    planId,
    categoryId: service.service_category.id,
    ...(firstPro && job.homekeepers.length === 1 ? { hkId: firstPro, filterByPro: true } : {}),
    // The usual pro may be the one who has dropped out.
    shouldNotDefaultToLastPro: !firstPro,
    isRescheduling: true,
    originalJobData: {
      serviceType: service.service_category.id,
      serviceKey: service.key,
      originalDate: job.start_datetime_local,
      originalTime: job.start_time,
      originalPro: firstPro,
      lacksPro: !firstPro,
      originalAddress: address.id,
      originalBookingId: booking.id,
      originalPlanId: planId,
      originalJobNotes: details.booking_notes ?? [],
    },
  };
}

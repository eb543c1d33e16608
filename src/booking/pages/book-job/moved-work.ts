import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { isReschedule } from '../../services/booking-types';
import type { BookJobParams } from '../../shared/book-job-params';

/** Finds the booking and category of a job or plan that is moved, if the opener has not named them. */
export class MovedWork {
  private readonly schedule = inject(ScheduleService);

  private readonly givenCategory = computed(() => {
    const { categoryId, originalJobData, bookingType } = this.values();
    if (!isReschedule(bookingType)) return categoryId ?? CLEANING_CATEGORY_ID;
    return categoryId ?? originalJobData?.serviceType;
  });
  private readonly job = query(() => {
    const { bookingType, bookingId, jobId } = this.values();
    return bookingType === 'reschedule_job' && jobId && !bookingId ? this.schedule.jobDetail(jobId) : null;
  });
  readonly bookingId = computed(() => this.values().bookingId ?? this.job.data()?.booking.id);

  private readonly booking = query(() => {
    const id = this.bookingId();
    return id && !this.givenCategory() ? this.schedule.booking(id) : null;
  });
  private readonly cards = query(() => {
    const [id, { bookingType }] = [this.addressId(), this.values()];
    const isAsked = bookingType === 'reschedule_plan' && !this.givenCategory() && !this.bookingId();
    return id && isAsked ? this.schedule.cards(id) : null;
  });

  private readonly movedBooking = query(() => {
    const id = this.bookingId() ?? this.values().movedPlan?.bookingId;
    return id && isReschedule(this.values().bookingType) ? this.schedule.booking(id) : null;
  });
  /** The planned start of the moved job, or of the only job of a moved plan. */
  readonly start = computed(() => this.movedBooking.data()?.booking.current_job.start_datetime_local);

  readonly load = together(this.job, this.booking, this.cards);
  /** Undefined until the category is known. A plan without coming jobs is taken for a cleaning. */
  readonly categoryId = computed(() => {
    const cards = this.cards.data();
    const card = cards?.find(({ template_data }) => template_data.booking?.plan_id === this.values().planId);
    const service =
      this.booking.data()?.service_type_details ?? card?.template_data.job?.service_type_details;
    return this.givenCategory() ?? service?.service_category.id ?? (cards && CLEANING_CATEGORY_ID);
  });

  constructor(
    private readonly values: () => BookJobParams,
    private readonly addressId: () => number | null,
  ) {}
}

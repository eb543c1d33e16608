import { computed, effect, inject, untracked } from '@angular/core';
import { query, type Query } from '~/core/data/query';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import type { GuestReservationDetail } from '~/integrations/shared/guest-reservation-detail';
import { readDay } from '../calendar/calendar-dates';
import { parseCalendarJobs, parseCalendarReservations } from '../calendar/parse-events';
import type { EventAddress } from '../calendar/schedule-event';
import { ScheduleService } from '../shared/schedule-service';
import { blockingBookingIds, overlappingStays } from './reservation-facts';

/** The jobs and other stays that keep auto-schedule from booking for a stay. Create it where `inject()` works. */
export class ReservationConflicts {
  private readonly schedule = inject(ScheduleService);
  private readonly util = inject(UtilService);

  private readonly statuses = computed(() => this.stay()?.automatic_booking_statuses ?? []);
  private readonly bookingIds = computed(() => blockingBookingIds(this.statuses()));
  private readonly others = computed(() => overlappingStays(this.statuses()));
  private readonly period = computed(() => {
    const days = this.others()
      .flatMap((other) => [other.check_in_date, other.check_out_date])
      .map(readDay)
      .sort();
    return { startDate: days[0] ?? '', endDate: days.at(-1) ?? '' };
  });

  private readonly jobDays = query(() => {
    const stay = this.stay();
    if (!stay || !this.bookingIds().length) return null;
    return this.schedule.calendar({
      start: readDay(stay.check_in_date),
      end: readDay(stay.check_out_date),
      scope: 'jobs',
    });
  });
  private readonly stayDays = query(() => {
    const { startDate: start, endDate: end } = this.period();
    return start ? this.schedule.calendar({ start, end, scope: 'reservations' }) : null;
  });

  readonly isLoadingBlockedData = computed(() => this.jobDays.pending() || this.stayDays.pending());

  readonly blockingJobs = computed(() => {
    const jobs = this.jobDays.data()?.flatMap((day) => day.jobs ?? []) ?? [];
    return jobs
      .filter(({ booking }) => this.bookingIds().includes(booking.id))
      .flatMap((job) => parseCalendarJobs([job], { ...this.address(), id: job.address_id }));
  });

  readonly calendarReservations = computed(() => {
    const stays = this.stayDays.data()?.flatMap((day) => day.reservations ?? []) ?? [];
    const wanted = stays.filter(({ id }) => this.others().some((other) => other.id === id));
    return parseCalendarReservations(wanted, this.address(), this.period());
  });

  constructor(
    private readonly stay: () => GuestReservationDetail | undefined,
    private readonly address: () => EventAddress,
  ) {
    this.tellFailure(this.jobDays, 'Error checking for blocked jobs {message}');
    this.tellFailure(this.stayDays, 'Error checking for overlapped reservations {message}');
  }

  private tellFailure(read: Query<unknown>, sentence: string): void {
    effect(() => {
      const error = read.error();
      if (error) untracked(() => this.util.showError(failureWith(sentence, error)));
    });
  }
}

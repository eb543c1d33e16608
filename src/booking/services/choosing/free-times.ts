import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import type { Address } from '~/models/address';
import { type AvailableDay, AvailableTimesForRangeService } from '../available-times-service';
import type { BookingDate } from '../booking-payloads';
import type { BookingType } from '../booking-types';
import { type Frequency, getAmountFrequency } from '../frequencies';
import { readNotBookable } from '../not-bookable';
import { type ProChoice, isPrivatePro } from '../pro-choice';
import { ProChoicesService, type TimesSearch } from '../pro-choices-service';
import { requestableDates } from '../requestable-dates';
import { clockAt, getBookJobStartDate, getEndDay } from '../times/booking-days';
import { reportFailure } from './report-failure';
import { offeredTimes, timeDaysOf } from './time-days';

type Place = Pick<Address, 'id' | 'region_id' | 'timezone'>;

/** Work to be moved. Its own time counts as free in the search. */
type Moved = Pick<TimesSearch, 'reschedule_job_id' | 'reschedule_plan_id'>;

export interface TimesSubject {
  pro: ProChoice;
  property: Place;
  serviceKey: string;
  frequency: Frequency;
  moved?: Moved;
  /** The day that the person has asked for. For a private pro, only this day's times are listed. */
  day?: string | null;
  /** The values of the chosen times, in order. */
  picked?: readonly string[];
  /** Replaces a private pro's free times, as "HH:mm", for a job that is only logged. */
  fixedTimes?: readonly string[];
  /** For a private pro, the first day to list instead of the first bookable day: a logged job may be over. */
  firstDay?: string;
}

/** A search over all days on which a job can be booked at the property. */
export function timesSearch(property: Place, serviceKey: string, frequency: Frequency): TimesSearch {
  const start = getBookJobStartDate(clockAt(property.timezone));
  return {
    address_id: property.id,
    region_id: property.region_id,
    service_type_key: serviceKey,
    frequency,
    start_date: start,
    end_date: getEndDay(start),
  };
}

export function movedBy(type: BookingType, { jobId, planId }: { jobId?: number; planId?: number }): Moved {
  if (type === 'reschedule_job') return { reschedule_job_id: jobId };
  return type === 'reschedule_plan' ? { reschedule_plan_id: planId } : {};
}

/**
 * The free times for the person's choices, which of the picked times are still free, and why a pro has none. The
 * subject is null while a choice is missing. `app-free-times` shows it. Make it where `inject()` works.
 */
export class FreeTimes {
  private readonly choices = inject(ProChoicesService);
  private readonly availability = inject(AvailableTimesForRangeService);

  private readonly search = computed(() => {
    const subject = this.subject();
    if (!subject) return null;
    return { ...timesSearch(subject.property, subject.serviceKey, subject.frequency), ...subject.moved };
  });
  readonly isPrivate = computed(() => isPrivatePro(this.subject()?.pro));
  readonly askedDay = computed(() => this.subject()?.day);

  /** The days that can be chosen for a private pro. The page lists the times of one day at a time. */
  readonly privateDays = computed(() => {
    const first = this.subject()?.firstDay || this.search()?.start_date;
    return first && this.isPrivate() ? requestableDates(first).map(({ date }) => date) : [];
  });
  readonly privateDay = computed(() => {
    const days = this.privateDays();
    return days.find((day) => day === this.askedDay()) ?? days[0];
  });

  readonly load = query(() => this.timesFrom(this.privateDay()));
  readonly days = computed(() => timeDaysOf(this.load.data() ?? []));
  /** `hasDays` and `isEmpty` are both false until the answer arrives. */
  readonly hasDays = computed(() => this.days().length > 0);
  readonly isEmpty = computed(() => this.load.data()?.length === 0);

  // A private pro's time stays chosen while the person looks at another day.
  private readonly pickedDay = query(() => {
    const day = this.privateDays().find((one) => this.subject()?.picked?.[0]?.startsWith(one));
    return day ? this.timesFrom(day) : null;
  });

  /** How many times the frequency needs. */
  readonly needed = computed(() => getAmountFrequency(this.subject()?.frequency));
  readonly chosen = computed(() => {
    const days = this.isPrivate() ? timeDaysOf(this.pickedDay.data() ?? []) : this.days();
    return offeredTimes(days, this.subject()?.picked ?? [], this.needed());
  });
  readonly isComplete = computed(() => this.chosen().length === this.needed());
  /** For `buildBooking`. */
  readonly dates = computed(() =>
    this.chosen().map(({ date, time, pros }): BookingDate => ({ date, time, homekeeper_ids: pros })),
  );

  /** Only read for a pro of the platform who has no times. */
  readonly reason = query(() => {
    const subject = this.subject();
    if (subject?.pro.kind !== 'pro' || subject.pro.private || !this.isEmpty()) return null;
    return this.availability.notBookableReason(subject.property.id, subject.pro.id, subject.serviceKey);
  });
  readonly notBookable = computed(() => {
    const reason = this.reason.data();
    return reason && readNotBookable(reason);
  });

  constructor(private readonly subject: () => TimesSubject | null) {
    reportFailure(this.load, 'book-job-trying-get-calendar');
    reportFailure(this.reason);
  }

  private timesFrom(day: string | undefined): QuerySource<AvailableDay[]> | null {
    const [subject, search] = [this.subject(), this.search()];
    if (!subject || !search) return null;
    const { pro, fixedTimes } = subject;
    if (fixedTimes && day && isPrivatePro(pro)) {
      const times = fixedTimes.map((time) => ({ time, hk_ids: [pro.id] }));
      return { key: ['available-times', 'fixed', day, times], fetch: async () => [{ date: day, times }] };
    }
    return this.choices.freeTimes(pro, { ...search, start_date: day ?? search.start_date });
  }
}

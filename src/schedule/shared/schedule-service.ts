import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import type { QueryKey } from '~/core/data/query-keys';
import { isoDay } from '~/core/format/days';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { BookingDetails } from '~/models/booking-details';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import type { CleaningUpdatePageData } from '~/models/cleaning-update-page-data';
import type { CustomerBookingFormAnswer } from '~/models/customer-booking-form-answer';
import type { CustomerDataEvent } from '~/models/customer-data-event';
import type { JobCard } from '~/models/job-card';
import type { JobDetail } from '~/models/job-detail';
import type { JobNote } from '~/models/job-note';
import type { ContactData } from '~/models/job-pro';

export interface CalendarPeriod {
  /** "yyyy-MM-dd", both days included. */
  start: string;
  end: string;
  /** Without it: all properties. */
  addressIds?: readonly number[];
  /** Without it: all pros. */
  proIds?: readonly number[];
  /** Without it: all three lists. */
  scope?: 'jobs' | 'reservations' | 'availability_requests';
}

/** Reads jobs, stays and requests. `ScheduleWrites` changes them. */
@Injectable({ providedIn: 'root' })
export class ScheduleService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** All days, as far into the past and the future as the back end chooses. */
  readonly calendarAllDays = this.source<CalendarViewDay[]>(
    ['schedule', 'calendar', 'all'],
    'api/v1/customer/calendar-view?includes=service_category',
  );

  calendar({ start, end, scope, proIds = [], addressIds = [] }: CalendarPeriod) {
    const wanted = {
      calendar_start_date: start,
      calendar_end_date: end,
      scope,
      'filters[homekeeper_ids]': proIds,
      'filters[address_ids]': addressIds,
      includes: 'service_category',
    };
    return this.source<CalendarViewDay[]>(
      ['schedule', 'calendar', start, end, addressIds.join(), proIds.join(), scope ?? ''],
      api`api/v1/customer/calendar-view?${wanted}`,
    );
  }

  /** A property's jobs from a week ago until a month from now. */
  jobs(addressId: number): QuerySource<CalendarJob[]> {
    const days = this.calendar({
      start: isoDay(-7),
      end: isoDay(30),
      scope: 'jobs',
      addressIds: [addressId],
    });
    return {
      key: [...days.key, 'flat'],
      fetch: async () => {
        const answer = await days.fetch();
        return Array.isArray(answer) ? answer.flatMap((day) => day.jobs ?? []) : [];
      },
    };
  }

  /** A property's cards in their short form. */
  cards(addressId: number) {
    return this.cardList(addressId, [], 'minimum');
  }

  /** Like `cards`, but in their full form. */
  fullCards(addressId: number) {
    return this.cardList(addressId, [], 'full');
  }

  jobCards(addressId: number, jobIds: readonly number[]) {
    return this.cardList(addressId, jobIds, 'full');
  }

  jobCardsMinimum(addressId: number, jobIds: readonly number[]) {
    return this.cardList(addressId, jobIds, 'minimum');
  }

  async getJobCard(addressId: number, jobId: number): Promise<JobCard | undefined> {
    const [first, second] = await this.queries.fetch(this.jobCards(addressId, [jobId]));
    return first?.template === 'pending_coops' ? second : first;
  }

  /** The pros of a card, and whether the customer may call them now. */
  contactData(addressId: number, cardId: string) {
    return this.source<ContactData>(
      ['schedule', 'contact', addressId, cardId],
      api`api/v1/customer/addresses/${addressId}/cards/${cardId}/contact`,
    );
  }

  updatePage(updateId: number) {
    return this.source<CleaningUpdatePageData>(
      ['schedule', 'update', updateId],
      api`api/v1/customer/cleaning-updates/${updateId}/page`,
    );
  }

  jobDetail(jobId: number) {
    return this.source<JobDetail>(
      ['jobs', 'detail', jobId],
      api`api/v1/me/jobs/cards/${jobId}?includes=job_durations`,
    );
  }

  jobDetailWithPayment(jobId: number) {
    return this.source<JobDetail>(
      ['jobs', 'detail', jobId, 'payment'],
      api`api/v1/me/jobs/cards/${jobId}?includes=job_durations,payment`,
    );
  }

  booking(bookingId: number) {
    return this.source<BookingDetails>(
      ['bookings', 'details', bookingId],
      api`api/v1/customer/booking-details/${bookingId}?includes=booking_notes,custom_fields,address,activity_timelines`,
    );
  }

  jobEvents(bookingId: number) {
    return this.source<CustomerDataEvent[]>(
      ['bookings', 'events', bookingId],
      api`api/v1/customer/customer-data-events?booking_id=${bookingId}`,
    );
  }

  bookingNotes(bookingId: number) {
    return this.source<JobNote[]>(
      ['bookings', 'notes', bookingId],
      api`api/v1/customer/booking-notes?booking_id=${bookingId}`,
    );
  }

  jobBookingFormAnswers(bookingId: number) {
    return this.source<CustomerBookingFormAnswer[]>(
      ['bookings', 'answers', bookingId],
      api`api/v1/customer/customer-booking-form-answers?booking_id=${bookingId}`,
    );
  }

  proRequestBookingFormAnswers(requestIds: readonly number[]) {
    return this.source<CustomerBookingFormAnswer[]>(
      ['requests', 'answers', requestIds.join()],
      api`api/v1/customer/customer-booking-form-answers?filters[availability_request_ids]=${requestIds}`,
    );
  }

  private cardList(addressId: number, jobIds: readonly number[], format: 'minimum' | 'full') {
    return this.source<JobCard[]>(
      ['schedule', 'cards', addressId, jobIds.join(), format],
      api`api/v1/customer/addresses/${addressId}/cards/list?${{ job_ids: jobIds, response_format: format }}`,
    );
  }

  private source<T>(key: QueryKey, path: string): QuerySource<T> {
    return { key, fetch: () => this.http.get(path) };
  }
}

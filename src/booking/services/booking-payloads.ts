import type { ClientSettingsChange } from '~/models/client-settings';
import type { Frequency } from './frequencies';

// The bodies of requests that book a job or ask for one. Days are "yyyy-MM-dd", times "HH:mm", both at the property.

/** Which pros may take the work. By default, job requests use "same_day". */
export type HkRating =
  | '4_6_rating'
  | '4_2_rating'
  | '4_0_rating'
  | '4_rating'
  | 'any_rating'
  | 'specific_hk'
  | 'same_day'
  | 'more_times_skipped';

export interface BookingFormAnswer {
  input_id: number;
  /** A text, the address of a picture, several addresses, or the chosen options by their keys. */
  value: string | string[] | Record<string, string> | Record<string, string>[];
}

export interface BookingFormAnswers {
  input_answers: BookingFormAnswer[];
}

/** A start for the pros with these ids, or for any pro if the list is empty. */
export interface BookingDate {
  date: string;
  time: string;
  homekeeper_ids: number[];
}

export interface StartTime {
  date: string;
  start_time: string;
}

/** The time from the earliest start to the latest finish. */
export interface RequestWindow {
  start_date_no_earlier_than: string;
  start_time_no_earlier_than: string;
  end_date_no_later_than: string;
  end_time_no_later_than: string;
}

export interface RatingOptions {
  hk_rating: HkRating;
  rating_chosen: boolean;
}

/** The work that new work replaces, even if it is already cancelled. The new work then doesn't cost 25 % more. */
export interface Rescheduled {
  reschedule_plan_id?: number;
  reschedule_booking_id?: number;
  reschedule_request_id?: number;
  /** Bookings of the same kind and day that the new work must not replace. */
  keep_booking_ids?: number[];
}

/** What the payment adds to the body. */
export interface PaymentExtras {
  referral_code?: string;
  /** How the account pays from its first booking on. */
  billing?: ClientSettingsChange['billing'];
}

interface Extras extends Rescheduled, PaymentExtras {
  booking_form?: BookingFormAnswers;
}

/** A job at a fixed time. `address_id` is missing if a job is moved, because it stays at its property. */
export interface OneJobPayload extends Extras {
  address_id?: number;
  booking: { service_type_key: string; preferred_start_date: string; preferred_start_time: string };
  rating_options: RatingOptions;
  homekeeper_ids: number[];
  backup_times_blocks: StartTime[];
  /** "any_rating" if the chosen pro has raised their rate, and any other pro will do. */
  hk_rating?: HkRating;
}

/** A plan at fixed times, with a start for each visit of a week. */
export interface PlanPayload extends RatingOptions, Extras {
  address_id?: number;
  frequency: Frequency;
  service_type_key: string;
  dates: BookingDate[];
  backup_times_blocks: StartTime[];
}

export interface QuotePayload extends Extras {
  address_id: number;
  service_type_key: string;
  frequency: Frequency;
  is_quote: true;
}

/** The pictures and chosen options of the booking form once more, as the page for job requests sends them. */
interface RequestExtras extends Extras {
  attachments?: object[];
  selectedCheckboxes?: BookingFormAnswer[];
}

export interface OneJobRequestPayload extends RequestExtras {
  address_id: number;
  booking: RequestWindow & { service_type_key: string; request_type: 'waterfall' };
  rating_options: RatingOptions;
}

export interface PlanRequestPayload extends RatingOptions, RequestExtras {
  address_id: number;
  frequency: Frequency;
  service_type_key: string;
  dates: [RequestWindow & { homekeeper_ids: number[] }];
  backup_times_blocks: StartTime[];
}

export type BookingPayload = OneJobPayload | PlanPayload;

/** A request to the property's pros, one after the other. */
export type JobRequestPayload = OneJobRequestPayload | PlanRequestPayload;

export interface TimeRange {
  start_time: string;
  end_time: string;
}

/** The times that the customer offers on one day. */
export interface RequestTimeBlock {
  date: string;
  times: TimeRange[];
}

/** A request to one pro. */
export interface ProRequestPayload extends Rescheduled, PaymentExtras {
  address_id: number;
  homekeeper_id: number;
  service_type_key: string;
  frequency: Frequency;
  request_time_blocks: RequestTimeBlock[];
  booking_form?: BookingFormAnswers;
}

/** All times at which a substitute may come. */
export interface SubstituteRequestPayload {
  times: StartTime[];
}

/** The new record. Only the bookings path answers with a booking's id as `id`. */
export interface CreatedRecord {
  id?: number;
  booking_id?: number | null;
}

export interface JobRequestInput {
  addressId: number;
  serviceTypeKey: string;
  frequency: Frequency;
  window: RequestWindow;
  hkRating?: HkRating;
}

/** The body of a job request: for one job, or for a plan if the work repeats. */
export function buildJobRequest(input: JobRequestInput): JobRequestPayload {
  const { addressId: address_id, serviceTypeKey: service_type_key, frequency, window } = input;
  if (frequency === 'once') {
    return {
      address_id,
      booking: { service_type_key, ...window, request_type: 'waterfall' },
      rating_options: { hk_rating: input.hkRating ?? 'same_day', rating_chosen: false },
    };
  }
  return {
    address_id,
    frequency,
    service_type_key,
    dates: [{ ...window, homekeeper_ids: [] }],
    hk_rating: 'same_day',
    rating_chosen: false,
    backup_times_blocks: [],
  };
}

/** Adds `booking_form` to a body if a question was answered. */
export function withAnswers<Body extends { booking_form?: BookingFormAnswers }>(
  body: Body,
  answers: BookingFormAnswers | null | undefined = body.booking_form,
): Body {
  const answered = { ...body };
  if (answers?.input_answers.length) answered.booking_form = answers;
  else delete answered.booking_form;
  return answered;
}

export function checkIfSameDayJob(body: BookingPayload | JobRequestPayload): boolean {
  return ('rating_options' in body ? body.rating_options : body).hk_rating === 'same_day';
}

/*
 * Turns a completed `Wish` and the chosen time into a draft for sending: a booking at fixed dates,
 * a request for a window of time, or a request to one pro. The three builders fill a body of their
 * own, pass it through `withAnswers`, and take the remaining fields from `baseOf`. Work that is
 * being moved comes from `oldWorkOf`, and goes out as `moves` on a booking but as `replaces` on a
 * request.
 */
import { minutesOf, timeOf } from '~/core/format/times';
import {
  type BookingDate,
  type BookingFormAnswers,
  type RequestTimeBlock,
  type RequestWindow,
  buildJobRequest,
  withAnswers,
} from '../../services/booking-payloads';
import { type BookingType, buildBooking } from '../../services/booking-types';
import type { Frequency } from '../../services/frequencies';
import { type ProChoice, parseFilterToRating } from '../../services/pro-choice';
import type { FixedDraft, JobRequestDraft, ProRequestDraft } from '../../shared/sending/booking-draft';
import type { ServiceOption } from '../../shared/service-option';

/** All that the person has chosen, except the time. */
export interface Wish {
  addressId: number;
  service: ServiceOption;
  frequency: Frequency;
  who: ProChoice;
  bookingType: BookingType;
  /** Only used when work is moved. */
  moved: { planId?: number; bookingId?: number };
  answers: BookingFormAnswers;
  addsVeskPlus: boolean;
}

/**
 * 23:59 as minutes since midnight, 1439. It caps an extended window, whose start and end have to
 * fall on the same day.
 */
const LAST_MINUTE = 24 * 60 - 1;

export function bookingDraft(wish: Wish, dates: BookingDate[]): FixedDraft {
  const body = buildBooking(wish.bookingType, { ...inputOf(wish), dates, ratingChosen: false });
  return { ...baseOf(wish), kind: 'booking', body: withAnswers(body, wish.answers), moves: oldWorkOf(wish) };
}

export function requestDraft(wish: Wish, window: RequestWindow): JobRequestDraft {
  const body = buildJobRequest({
    ...inputOf(wish),
    window: withRoomForTheJob(window, wish.service.duration),
  });
  return {
    ...baseOf(wish),
    kind: 'request',
    body: withAnswers(body, wish.answers),
    replaces: oldWorkOf(wish),
  };
}

export function proRequestDraft(wish: Wish, proId: number, days: RequestTimeBlock[]): ProRequestDraft {
  const body: ProRequestDraft['body'] = {
    address_id: wish.addressId,
    homekeeper_id: proId,
    service_type_key: wish.service.key,
    frequency: wish.frequency,
    request_time_blocks: days,
  };
  return {
    ...baseOf(wish),
    kind: 'pro_request',
    body: withAnswers(body, wish.answers),
    replaces: oldWorkOf(wish),
  };
}

function inputOf({ addressId, service, frequency, who }: Wish) {
  return { addressId, frequency, serviceTypeKey: service.key, hkRating: parseFilterToRating(who) };
}

function baseOf({ addressId, service, bookingType, addsVeskPlus, who }: Wish) {
  // `pro` is filled only when one particular pro was chosen; with a rating it stays undefined.
  return { addressId, service, bookingType, addsVeskPlus, pro: who.kind === 'pro' ? who : undefined };
}

/** The moved work. A job is moved without its plan. */
function oldWorkOf({ bookingType, moved }: Wish): Wish['moved'] | undefined {
  if (bookingType === 'reschedule_job') return { bookingId: moved.bookingId };
  // New work gives undefined, even if `moved` happens to hold ids.
  return bookingType === 'reschedule_plan' ? { planId: moved.planId } : undefined;
}

/** Extends a window of one day and one hour, which would otherwise end as it starts. */
function withRoomForTheJob(window: RequestWindow, duration: number): RequestWindow {
  const { start_time_no_earlier_than: start, end_time_no_later_than: end } = window;
  // A window over several days may have equal hours, and passes unchanged. Otherwise the end
  // moves: 10:00 with a duration of 90 ends at 11:30, a duration of 0 counts as 60, and 23:30 plus
  // 60 stops at 23:59.
  if (window.start_date_no_earlier_than !== window.end_date_no_later_than || start !== end) return window;
  return {
    ...window,
    end_time_no_later_than: timeOf(Math.min(minutesOf(start) + (duration || 60), LAST_MINUTE)),
  };
}

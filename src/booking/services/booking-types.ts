import type { SelectItem } from '~/models/select-item';
import type { BookingDate, BookingPayload, HkRating, OneJobPayload, PlanPayload } from './booking-payloads';
import type { Frequency } from './frequencies';

/** What the person does: book work that may repeat, add a single job, move a plan, or move a job. */
export type BookingType = 'add_job' | 'add_one_time_job' | 'reschedule_plan' | 'reschedule_job';

export interface BookingPayloadInput {
  addressId: number;
  frequency: Frequency;
  serviceTypeKey: string;
  /** The starts, in the order of choosing. Never empty. */
  dates: BookingDate[];
  /** Whether the person has chosen the pro filter. */
  ratingChosen: boolean;
  hkRating: HkRating;
  backupTimesBlocks?: { date: string; time: string }[];
}

export interface BookingTypeConfig {
  title: string;
  confirm_button_text: string;
  /** If set, `frequency_value` is used, and the person can't choose a frequency. */
  hide_frequency: boolean;
  frequency_value: SelectItem<Frequency> | null;
  buildBookingData(input: BookingPayloadInput): BookingPayload;
}

const ANY_FREQUENCY = { confirm_button_text: 'Review Booking', hide_frequency: false, frequency_value: null };
const ONCE = {
  confirm_button_text: 'Review Booking',
  hide_frequency: true,
  frequency_value: { value: 'once', viewValue: 'One Time' },
} as const;

export const BOOKING_TYPES: Readonly<Record<BookingType, BookingTypeConfig>> = {
  add_job: {
    title: 'Book Jobs',
    ...ANY_FREQUENCY,
    buildBookingData: (input) => ({ address_id: input.addressId, ...plan(input) }),
  },
  add_one_time_job: {
    title: 'Add One Time Job',
    ...ONCE,
    buildBookingData: (input) => ({ address_id: input.addressId, ...oneJob(input) }),
  },
  reschedule_plan: {
    title: 'Reschedule',
    ...ANY_FREQUENCY,
    buildBookingData: (input) => ({ ...plan(input), backup_times_blocks: [] }),
  },
  reschedule_job: { title: 'Reschedule', ...ONCE, buildBookingData: oneJob },
};

export function isReschedule(type: BookingType | undefined): boolean {
  return type === 'reschedule_job' || type === 'reschedule_plan';
}

/** Builds the body for a booking. New work that doesn't repeat is a single job, not a plan. */
export function buildBooking(type: BookingType, input: BookingPayloadInput): BookingPayload {
  const isSingle = input.frequency === 'once' && !isReschedule(type);
  return BOOKING_TYPES[isSingle ? 'add_one_time_job' : type].buildBookingData(input);
}

function plan(input: BookingPayloadInput): PlanPayload {
  return {
    frequency: input.frequency,
    service_type_key: input.serviceTypeKey,
    dates: input.dates,
    rating_chosen: input.ratingChosen,
    hk_rating: input.hkRating,
    backup_times_blocks: backupTimes(input),
  };
}

function oneJob(input: BookingPayloadInput): OneJobPayload {
  const [first] = input.dates;
  if (!first) throw new Error('Please select at least one time.');
  return {
    booking: {
      service_type_key: input.serviceTypeKey,
      preferred_start_date: first.date,
      preferred_start_time: first.time,
    },
    rating_options: { hk_rating: input.hkRating, rating_chosen: input.ratingChosen },
    homekeeper_ids: first.homekeeper_ids,
    backup_times_blocks: backupTimes(input),
  };
}

function backupTimes({ backupTimesBlocks = [] }: BookingPayloadInput) {
  return backupTimesBlocks.map(({ date, time }) => ({ date, start_time: time }));
}

import { serviceTitle } from '~/core/format/service-title-pipe';
import { translate } from '~/core/translation/translation-service';
import type { AutomaticBookingChange } from '~/integrations/shared/guest-reservation';
import type { GuestReservationSource } from '~/integrations/shared/reservation-source';
import type { AutomaticBookingSetting } from '~/models/address';
import type { SelectItem } from '~/models/select-item';
import { isForTwoPros } from '~/models/service-type-details';
import { convertStringToMinutes, getCleaningHours } from './auto-schedule-options';

/** The values of the form. */
export interface AutoScheduleValues {
  automaticBooking: boolean;
  /** "HH:mm". */
  startTime: string;
  endTime: string;
  /** The service key of each job field: at least one, empty until a service is chosen. */
  jobs: string[];
  numberDaysPriorToCheckIn: number;
  maxDays: number;
}

type JobItems = readonly SelectItem<string>[];

/** The least time between earliest start and latest finish, beyond the job itself. */
const SPARE_MINUTES = 90;

export const MAX_DAYS_ITEMS: SelectItem<number>[] = [
  { value: 0, viewValue: 'The same day as the checkout' },
  { value: 1, viewValue: '1 day after checkout' },
  { value: 2, viewValue: '2 days after checkout' },
  { value: 3, viewValue: '3 days after checkout' },
];

export const daysPriorItems = (): SelectItem<number>[] =>
  Array.from({ length: 180 }, (_, index) => ({
    value: index + 1,
    viewValue: translate(index ? '{count} days before check in' : '{count} day before check in', {
      count: index + 1,
    }),
  }));

/** The services that can be booked at a property, and those of its auto-schedule. */
export function jobItemsOf(
  prices: readonly { key: string; name: string }[],
  settings: readonly AutomaticBookingSetting[],
): SelectItem<string>[] {
  const offered = prices.filter(({ name }) => !isForTwoPros({ name }));
  const booked = settings
    .flatMap((setting) => setting.required_team_service ?? [])
    .filter(({ key }) => !offered.some((price) => price.key === key));
  return [...offered, ...booked].map(({ key, name }) => ({
    value: key,
    viewValue: serviceTitle(name),
    isName: true,
  }));
}

export const defaultValues = (items: JobItems): AutoScheduleValues => ({
  automaticBooking: false,
  startTime: '10:30',
  endTime: '16:00',
  jobs: [items[2]?.value ?? ''],
  numberDaysPriorToCheckIn: 28,
  maxDays: 0,
});

/** The stored values, whether auto-schedule is on or off. `services` has an entry for each service of the setting. */
export function storedValues(
  setting: AutomaticBookingSetting | null | undefined,
  services: readonly AutomaticBookingSetting[],
  items: JobItems,
): AutoScheduleValues {
  const defaults = defaultValues(items);
  if (!setting) return defaults;
  const [first] = services;
  return {
    automaticBooking: setting.automatic_booking_enabled,
    startTime: setting.booking_start_time_no_earlier_than ?? defaults.startTime,
    endTime: setting.booking_end_time_no_later_than ?? defaults.endTime,
    jobs: first ? services.map((entry) => entry.required_team_service?.key ?? '') : defaults.jobs,
    numberDaysPriorToCheckIn:
      first?.book_when_days_left_to_check_in_date_is_within ?? defaults.numberDaysPriorToCheckIn,
    maxDays:
      setting.max_days_to_perform_job_after_checkout ??
      first?.max_days_to_perform_job_after_checkout ??
      defaults.maxDays,
  };
}

/** The first service from this position on that no field has chosen yet. */
export const nextJob = (jobs: readonly string[], items: JobItems, from: number): string =>
  items.slice(from).find(({ value }) => !jobs.includes(value))?.value ?? '';

/** Lists the services as "A, B and C". */
export function jobsList(jobs: readonly string[], items: JobItems): string {
  const names = [...new Set(jobs)]
    .flatMap((key) => items.find(({ value }) => value === key) ?? [])
    .map(({ viewValue }) => translate(viewValue));
  const next = names.pop() ?? '';
  return names.length ? translate('{first} and {next}', { first: names.join(', '), next }) : next;
}

/** A warning if auto-schedule leaves too little time for the first job, otherwise empty. */
export function checkTimeRange({
  automaticBooking,
  startTime,
  endTime,
  jobs: [job],
}: AutoScheduleValues): string {
  if (!automaticBooking || !job) return '';
  const length = convertStringToMinutes(getCleaningHours(job));
  const gap = length + SPARE_MINUTES;
  if (convertStringToMinutes(endTime) - convertStringToMinutes(startTime) >= gap) return '';
  return translate(
    'To support same day check ins and check outs, we recommend having an "earliest start" and "latest finish" at least {gap} hours apart for {length} hour jobs.',
    { gap: gap / 60, length: length / 60 },
  );
}

export function changeOf(
  values: AutoScheduleValues,
  items: JobItems,
  address_ids: number[],
): AutomaticBookingChange {
  const keys = [...new Set(values.jobs.filter(Boolean))];
  return {
    address_ids,
    booking_start_time_no_earlier_than: values.startTime,
    booking_end_time_no_later_than: values.endTime,
    automatic_booking_enabled: values.automaticBooking,
    max_days_to_perform_job_after_checkout: values.maxDays,
    book_when_days_left_to_check_in_date_is_within: values.numberDaysPriorToCheckIn,
    // Falls back to the first service: a setting needs one even while it is off.
    bookable_service_keys: keys.join(',') || (items[0]?.value ?? ''),
  };
}

/** How far the sync of a new source has come. Only calendar feeds have an auto-schedule setting of their own. */
export function integrationMessage(source: GuestReservationSource): string {
  if (source.guest_reservation_fetch_status !== 'pending') {
    return 'Sync Success! You can view all your synced guest reservations in the "Schedule" section.';
  }
  return source.address_automatic_booking_setting
    ? 'Sync Pending. It looks like the iCal link is valid, but sometimes it takes a few hours to sync data or you don\'t have any guest reservations yet. Please check your "Schedule" section later to ensure everything looks right.'
    : 'Sync Pending. Please check your "Schedule" section later to ensure everything looks right.';
}

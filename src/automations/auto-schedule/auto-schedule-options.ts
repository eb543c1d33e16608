import { selectTimeOpts } from '~/booking/shared/time-options';
import type { SelectItem } from '~/models/select-item';

/** The services that can be booked after a stay. */
export function getCleaningOptions(): SelectItem<string>[] {
  return [
    { viewValue: '1 Hour Cleaning', value: 'regular_cleaning.one_hour' },
    { viewValue: '2.5 Hour Cleaning', value: 'regular_cleaning.two_and_a_half_hours' },
    { viewValue: '4 Hour Cleaning', value: 'regular_cleaning.four_hours' },
    { viewValue: 'Handyman', value: 'handyman.one_hour' },
    { viewValue: 'Trash Service', value: 'trash_service.one_hour' },
    { viewValue: 'Pool Cleaning', value: 'pool_cleaning.one_hour' },
    { viewValue: 'Carpet Cleaning', value: 'carpet_cleaning.one_hour' },
    { viewValue: 'Window Washing', value: 'window_washing.one_hour' },
    { viewValue: 'Lawn & Garden Care', value: 'lawn_garden_care.one_hour' },
    { viewValue: 'Junk Removal', value: 'junk_removal.one_hour' },
    { viewValue: 'Pest Control', value: 'pest_control.one_hour' },
    { viewValue: 'Pressure Washing', value: 'pressure_washing.one_hour' },
    { viewValue: 'Tree Trimming', value: 'tree_trimming.one_hour' },
    { viewValue: 'Inspection', value: 'inspection.one_hour' },
    { viewValue: 'Laundry', value: 'laundry.one_hour' },
  ];
}

/** How long a service takes, as "H:mm". */
export function getCleaningHours(serviceKey: string): string {
  if (serviceKey.endsWith('.one_hour')) return '1:00';
  return serviceKey === 'regular_cleaning.two_and_a_half_hours' ? '2:30' : '4:00';
}

/** Turns "2:30" into 150. */
export function convertStringToMinutes(length: string): number {
  const [hours = 0, minutes = 0] = length.split(':').map(Number);
  return hours * 60 + minutes;
}

/** The earliest starts to choose from, all before `end`, and the latest finishes, all after `start`. */
export function getAutomaticBookingTimes(
  start?: string | null,
  end?: string | null,
): Record<'start' | 'end', SelectItem<string>[]> {
  const times = selectTimeOpts('07:00', '22:00');
  return {
    start: times.filter(({ value }) => !end || value < end),
    end: times.filter(({ value }) => !start || value > start),
  };
}

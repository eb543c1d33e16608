import type { SelectItem } from '~/models/select-item';

/** Ordered from the most jobs to the fewest. */
export const FREQUENCIES = [
  'every_day',
  'thrice_a_week',
  'twice_a_week',
  'every_week',
  'every_other_week',
  'every_four_weeks',
  'once',
] as const;

export type Frequency = (typeof FREQUENCIES)[number];

/** Translated when shown. Code compares the keys, never the labels. */
export const FREQUENCY_LABELS: Readonly<Record<Frequency, string>> = {
  every_day: 'Every Day',
  thrice_a_week: '3x Per Week',
  twice_a_week: '2x Per Week',
  every_week: 'Weekly',
  every_other_week: 'Every 2 Weeks',
  every_four_weeks: 'Every 4 Weeks',
  once: 'One Time',
};

/** What decides on the offered frequencies and their labels. */
export interface FrequencyTerms {
  /** Whether a private pro offers the service. */
  isPrivate: boolean;
  /** From `hasRentalTerms`. */
  isRental: boolean;
  /** Whether the label of a single job names its surcharge. */
  namesSurcharge: boolean;
}

/** How many start times a plan of this frequency needs. */
export function getAmountFrequency(frequency: string | null | undefined): number {
  return frequency === 'thrice_a_week' ? 3 : frequency === 'twice_a_week' ? 2 : 1;
}

export function getOneTimeViewValue(terms: Omit<FrequencyTerms, 'isRental'>): string {
  return terms.namesSurcharge && !terms.isPrivate ? 'One Time (+25%)' : 'One Time';
}

/** The choices for a service with these `frequency_options`, in the order in which they are shown. */
export function parseFrequencies(options: string | null, terms: FrequencyTerms): SelectItem<Frequency>[] {
  return offeredFrequencies(options, terms).map((value) => ({
    value,
    viewValue: value === 'once' ? getOneTimeViewValue(terms) : FREQUENCY_LABELS[value],
  }));
}

function offeredFrequencies(options: string | null, { isPrivate, isRental }: FrequencyTerms): Frequency[] {
  if (options === 'once') return ['once'];
  const common: Frequency[] = ['every_week', 'every_four_weeks'];
  const daily: Frequency[] = isPrivate || isRental ? ['every_day'] : [];
  if (options === 'recurring') {
    return isPrivate
      ? [...common, 'every_other_week', ...daily]
      : [...common, 'thrice_a_week', 'every_other_week', 'twice_a_week', ...daily];
  }
  const often: Frequency[] = isPrivate ? [] : ['twice_a_week', 'thrice_a_week'];
  return [...common, 'every_other_week', 'once', ...often, ...daily];
}

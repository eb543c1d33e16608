import { timesEvery } from '../../shared/time-options';

// The packages from before the back end had services. Older jobs still refer to them by `type`.

export interface CleaningType {
  type: string;
  name: string;
  /** In minutes. */
  duration: number;
  number_of_homekeepers: number;
  /** In cents, as part of a plan. */
  price?: number;
}

export interface PricedCleaningType extends Required<CleaningType> {
  start_times: string[];
  /** The prices of a single job, and of one today. */
  otc_price: number;
  sdc_price: number;
}

const LAST_START: Record<number, string> = { 60: '21:30', 150: '20:00', 240: '18:30' };

const CLEANING_TYPES: readonly PricedCleaningType[] = (
  [
    ['vesk', 60, 1, 4500, 5000, 6800],
    ['vesk_xl', 240, 1, 13500, 14900, 20300],
    ['plus', 150, 1, 9000, 9900, 13500],
    ['half_sturdy', 240, 1, 12500, 13800, 18800],
    ['turnover_vesk', 60, 2, 9000, 9900, 13500],
    ['turnover_plus', 150, 2, 18000, 19800, 27000],
    ['sturdy', 240, 2, 25000, 27500, 37500],
  ] as const
).map(([type, duration, number_of_homekeepers, price, otc_price, sdc_price]) => ({
  type,
  duration,
  number_of_homekeepers,
  price,
  otc_price,
  sdc_price,
  name: `${duration / 60} hour cleaning`,
  start_times: timesEvery(90, '08:00', LAST_START[duration] ?? '').map(({ value }) => value),
}));

// Not translated: names of products.
const serviceData: CleaningType[] = [
  { type: 'vesk', name: 'VESK', duration: 60, number_of_homekeepers: 1 },
  { type: 'plus', name: 'VESK+', duration: 150, number_of_homekeepers: 1 },
  { type: 'vesk_xl', name: 'VESK XL', duration: 240, number_of_homekeepers: 1 },
  { type: 'turnover_vesk', name: 'Turnover VESK', duration: 60, number_of_homekeepers: 2 },
  { type: 'turnover_plus', name: 'Turnover VESK+', duration: 150, number_of_homekeepers: 2 },
  { type: 'sturdy', name: 'STURDY', duration: 240, number_of_homekeepers: 2 },
];

export function getCleaningTypes(): PricedCleaningType[] {
  return [...CLEANING_TYPES];
}

export function findPlan<T extends CleaningType>(list: readonly T[], type: string): T | undefined {
  return list.find((record) => record.type === type);
}

export function getTypeOfPlan<T extends CleaningType>(pros: number, list: readonly T[]): T[] {
  return list.filter((record) => record.number_of_homekeepers === pros);
}

export function getNumberOfHk(type: string): number {
  return findPlan(CLEANING_TYPES, type)?.number_of_homekeepers ?? 0;
}

/** How long a cleaning of this type lasts, and how many pros do it. */
export function getCleaningTypeHkNumber(type: string): CleaningType | undefined {
  return findPlan(serviceData, type);
}

/** The packages with these prices, which later calls get, too. */
export function getStaticCLeaningTypes(prices: { service_type: string; amount: number }[]): CleaningType[] {
  for (const { service_type, amount } of prices) {
    const record = findPlan(serviceData, service_type);
    if (record) record.price = amount;
  }
  return serviceData;
}

// Not translated: no screen shows the classic packages.
export function getHkCleaningData() {
  return [
    { title: '1 Homekeeper', description: 'Save Money', hkNumber: 1, imageName: '1_hk' },
    { title: '2 Homekeepers', description: 'More Reliability', hkNumber: 2, imageName: '2_hks' },
  ];
}

export function hoursText(minutes: number): string {
  return `${minutes / 60} ${minutes > 60 ? 'hours' : 'hour'}`;
}

// Not translated: no screen shows the classic packages.
export function getPerson(type: string): string {
  const record = findPlan(serviceData, type);
  if (!record) return '';
  const pros = record.number_of_homekeepers;
  return `${hoursText(record.duration)} ${pros} ${pros > 1 ? 'persons' : 'person'} Cleaning ${record.name}`;
}

// Not translated: no screen shows the classic packages.
export function getPlanFrequencyMessages(type: string, place: string): string | undefined {
  return {
    vesk: `The VESK is a quick clean, best for focused needs or small ${place}s.`,
    plus: `The VESK+ is our most popular cleaning, good for general cleanings of most ${place}s.`,
    sturdy: `The STURDY is long enough for a deep, detailed cleaning in most ${place}s.`,
    vesk_xl: `The VESKXL is great for cleaning large ${place}s or deep cleaning small ${place}s.`,
  }[type];
}

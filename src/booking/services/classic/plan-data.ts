import { getAmountFrequency } from '../frequencies';
import { type PricedCleaningType, findPlan, getCleaningTypes, hoursText } from './cleaning-types';

// Titles, prices and request bodies for a plan with one of the classic packages.

// Not translated: no screen shows the classic packages.
const ACTIONS: Record<string, { title: string; done?: string }> = {
  'reschedule-cleaning': { title: 'Reschedule Cleaning', done: 'Cleaning Rescheduled' },
  'add-cleaning-airbnb': { title: 'Schedule Cleaning' },
  'add-cleaning': { title: 'Add Cleaning', done: 'Cleaning Added' },
  'reschedule-plan': { title: 'Reschedule Plan', done: 'Plan Rescheduled' },
  'schedule-plan': { title: 'Schedule Cleaning', done: 'Plan Scheduled' },
  'schedule-airbnb': { title: 'Schedule Cleaning' },
  'same-day-request': { title: 'Submit Request', done: 'Request Submitted!' },
};

const RATINGS = new Map([
  [0.1, 'same_day'],
  [0.5, 'more_times_skipped'],
  [0, '4_6_rating'],
  [1, '4_2_rating'],
  [2, '4_0_rating'],
  [3, 'any_rating'],
  [4, 'specific_hk'],
]);

interface PlanChoice {
  plan_frequency: string;
  labelService: string;
  job: { cleaning_service_type: string };
}

interface CleaningChoice {
  type: string;
  time: { date: string; time: string; homekeepers: number[] };
  rescheduleTimes?: unknown[];
}

export function getPlanTitle(action: string): string | undefined {
  return ACTIONS[action]?.title;
}

export function getScheduledText(action: string): string | undefined {
  return ACTIONS[action]?.done;
}

export function getHkRatingText(rating: number): string {
  return RATINGS.get(Math.min(rating, 4)) ?? '';
}

// Not translated: no screen shows the classic packages.
export function getDefaultRatings() {
  return [
    { viewValue: '4.6+ Star Rating', value: '4_6_rating' },
    { viewValue: '4.2+ Star Rating', value: '4_2_rating' },
    { viewValue: '4.0+ Star Rating', value: '4_0_rating' },
    { viewValue: 'Any Rating', value: 'any_rating' },
  ];
}

export function isMoreDays(choice: Pick<PlanChoice, 'plan_frequency'>): boolean {
  return getAmountFrequency(choice.plan_frequency) > 1;
}

/** In dollars. */
export function mountPrice({ price, otc_price, sdc_price }: PricedCleaningType) {
  return { price: price / 100, otcPrice: otc_price / 100, sdcPrice: sdc_price / 100 };
}

/** In whole dollars. */
export function getPrice(of: {
  isOtc?: boolean;
  typeRequest?: string;
  priceObject: ReturnType<typeof mountPrice>;
}): number {
  const { price, otcPrice, sdcPrice } = of.priceObject;
  return Math.round(of.typeRequest === 'same-day-request' ? sdcPrice : of.isOtc ? otcPrice : price);
}

// Not translated: no screen shows the classic packages.
export function getDurationText({
  duration,
  hkNumber,
  type,
}: {
  duration: number;
  hkNumber: number;
  type: string;
}) {
  const team = (pros: number) =>
    `${pros} ${pros === 1 ? 'Homekeeper' : 'Homekeepers'} for ${hoursText(duration)}`;
  return {
    airbnbDuration: team(hkNumber),
    residentialDuration: hoursText(duration),
    residentialDurationHomekeepers: team(type === 'sturdy' ? 2 : 1),
  };
}

export function setCleaningData(
  { type, time, rescheduleTimes = [] }: CleaningChoice,
  rating: string,
  isChosen: boolean,
) {
  const start = { date: time.date, start_time: time.time, homekeeper_ids: time.homekeepers };
  return {
    cleaning: { cleaning_type: type, ...start, hk_rating: rating, rating_chosen: isChosen },
    reschedule_times: rescheduleTimes,
  };
}

/** Undefined if the type is none of the packages. */
export function mountPlanData(choice: PlanChoice, regionId: number) {
  const record = findPlan(getCleaningTypes(), choice.job.cleaning_service_type);
  if (!record) return undefined;
  const priceObject = mountPrice(record);
  const plan = {
    duration: record.duration,
    region_id: regionId,
    timeSelected: '',
    price: priceObject.price,
    priceObject,
    hkNumber: 1,
    oneMoreDays: isMoreDays(choice),
    oneMoreTimeDays: isMoreDays(choice),
    frequency: choice.plan_frequency,
    name: choice.labelService,
    type: record.type,
    amountFrequency: getAmountFrequency(choice.plan_frequency),
  };
  return { ...plan, plan };
}

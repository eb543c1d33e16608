import { DateTime } from 'luxon';
import { addDays, daysBetween } from '~/core/format/days';
import type { JobCard } from '~/models/job-card';
import type { Pro } from '~/models/pro';
import { hasPrivatePro } from '~/pros/shared/pro-filters';
import type { BookJobParams, OriginalJobData } from '../../shared/book-job-params';
import type { Replaced } from '../../shared/sending/booking-draft';
import { DAYS_APART, movingStarts } from '../../shared/sending/card-checks';
import { FREQUENCIES, getAmountFrequency } from '../frequencies';
import { type PropertyClock, hasPassed } from '../times/booking-days';

export type Tab = 'assign' | 'request';

/** The value of the "Pro" field: the id of a pro, the search agent, or the entry that adds a pro. */
export type ProValue = number | 'all_my_pros' | 'add_pro' | null;

export interface JobStart {
  date: string;
  time: string;
}

/** A property's list of pros for one kind of work. */
export interface ProList {
  addressId: number;
  categoryId: number;
}

export function isOnList(pro: Pro, { addressId, categoryId }: ProList): boolean {
  return pro.address_homekeeper_priorities.some(
    (place) => place.address_id === addressId && place.service_type_id === categoryId,
  );
}

/**
 * The last of the account's pros who is on the list. Null if a job is moved, because it may just have lost that pro.
 */
export function defaultPro(opened: BookJobParams, pros: readonly Pro[], list: ProList): number | null {
  if (replacedBy(opened)?.bookingId) return null;
  return pros.findLast((pro) => isOnList(pro, list))?.id ?? null;
}

export function originalOf(opened: BookJobParams): OriginalJobData | undefined {
  return opened.isRescheduling ? opened.originalJobData : undefined;
}

/** Only private pros can be assigned. */
const tabFor = (pro: Pro): Tab => (pro.is_private ? 'assign' : 'request');

export function selectInitialProAndTab(
  opened: BookJobParams,
  pros: readonly Pro[],
  list: ProList,
): { tab: Tab; pro: ProValue } {
  const usual = (tab: Tab) => ({
    tab,
    pro: tab === 'request' ? ('all_my_pros' as const) : defaultPro(opened, pros, list),
  });
  const { selectedTab, selectedPro, filterByPro, hkId } = opened;
  const original = originalOf(opened);
  if (original) {
    const pro = pros.find(({ id }) => id === original.originalPro);
    if (pro) return { tab: selectedTab ?? tabFor(pro), pro: pro.id };
    return usual(selectedTab ?? (original.originalPro ? 'assign' : 'request'));
  }
  const wantedId = selectedPro?.homekeeper?.id ?? selectedPro?.id ?? (filterByPro ? hkId : undefined);
  const wanted = pros.find(({ id }) => id === wantedId);
  if (wanted) return { tab: selectedTab ?? tabFor(wanted), pro: wanted.id };
  return usual(selectedTab ?? (hasPrivatePro(pros) ? 'assign' : 'request'));
}

/** Turns a time of day, or a moment that is read in UTC, into "HH:mm". */
export function originalTimeOf(time: string | undefined): string | undefined {
  if (!time?.includes('T')) return time?.slice(0, 5);
  return DateTime.fromISO(time, { zone: 'utc' }).toFormat('HH:mm');
}

/** The work that is cancelled once the new work is made. */
export function replacedBy(opened: BookJobParams): Replaced | undefined {
  const { bookingType } = opened;
  const original = originalOf(opened);
  const lacksPro = opened.originalJobData?.lacksPro && { lacksPro: true };
  if (original) {
    return original.originalPlanId && bookingType === 'reschedule_plan'
      ? { planId: original.originalPlanId }
      : { bookingId: original.originalBookingId, ...lacksPro };
  }
  if (bookingType === 'reschedule_job') return { bookingId: opened.bookingId, ...lacksPro };
  return bookingType === 'reschedule_plan' ? { planId: opened.planId } : undefined;
}

/**
 * The days and times of a moved plan: its next job on each weekday, but not one to which the pro is already on the way.
 * For a job that was moved alone, takes the planned time.
 */
export function comingStarts(
  cards: readonly JobCard[],
  plan: Replaced | undefined,
  clock: PropertyClock,
  plannedFrequency: string | undefined,
): JobStart[] {
  if (!plan?.planId) return [];
  const starts = movingStarts(plan, cards, clock);
  const frequency = FREQUENCIES.find((one) => one === plannedFrequency) ?? 'every_week';
  const days = DAYS_APART[frequency];
  const rowOf = ({ date, time }: JobStart) =>
    starts.filter((other) => other.time === time && daysBetween(date, other.date) % days === 0);
  const firsts = starts
    .filter((start) => rowOf(start)[0] === start)
    .sort((a, b) => rowOf(b).length - rowOf(a).length);
  const movedAlone = firsts.splice(getAmountFrequency(frequency));
  return firsts
    .map((first) => {
      const former = { ...first, date: addDays(first.date, -days) };
      const isFree = movedAlone.some(({ date }) => date < first.date);
      return isFree && !hasPassed(clock, former.date, former.time) ? former : first;
    })
    .sort((a, b) => a.date.localeCompare(b.date));
}

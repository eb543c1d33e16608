import { addresses } from '../records/address.ts';
import { bookingOf } from '../records/booking.ts';
import { jobPros, sharesOf } from '../records/job-pro.ts';
import { isCancelled, jobs, type Job } from '../records/job.ts';
import type { ListName, ProPriority } from '../records/pro-priority.ts';
import { findPro } from '../records/pro.ts';
import { dailyLimit } from '../records/team-setting.ts';
import type { Store, Stored } from '../store.ts';
import { openList } from './lists.ts';

export interface Turn {
  /** Null if it is the turn of new pros. */
  homekeeper_id: number | null;
  /** Whether the pro gets the job without being asked. */
  is_auto_assign: boolean;
}

/**
 * The pros to ask about a job, round by round. All pros of a round are asked together. Leaves out blocked pros, and
 * those who already have as many jobs on that day as they may. For a deleted property, nobody is asked.
 */
export function prosToAsk(store: Store, account: number, request: ListName & { date: string }): Turn[][] {
  if (!store.get(addresses, account, request.address_id)) return [];
  const { favorited, approved } = openList(store, account, request);
  const rounds = [...Map.groupBy(favorited, (place) => place.priority).values(), approved];
  // After a no-show, a pro is not asked again for that day. A pro who has dropped out of a job at this property on that
  // day is asked last, and never gets another job there without being asked.
  const lost = store.list(jobPros, account).filter(({ left }) => left?.date === request.date);
  const absent = lost.filter(({ left }) => left?.cause === 'no_show').map((share) => share.homekeeper_id);
  const unsure = lost
    .filter(({ address_id }) => address_id === request.address_id)
    .map((share) => share.homekeeper_id);
  const isUnsure = ({ homekeeper_id: id }: ProPriority) => id !== null && unsure.includes(id);
  const isFree = ({ homekeeper_id: id }: ProPriority) =>
    id === null || (!absent.includes(id) && hasRoomOn(store, account, id, request.date));
  const turnOf = (place: ProPriority): Turn => ({
    homekeeper_id: place.homekeeper_id,
    is_auto_assign: place.ignore_homekeeper_availability && !isUnsure(place),
  });
  return [...rounds.map((round) => round.filter((place) => !isUnsure(place))), rounds.flat().filter(isUnsure)]
    .map((round) => round.filter(isFree).map(turnOf))
    .filter((round) => round.length);
}

/** Whether the account's daily limit allows a pro one more job on this day. Jobs in `moving` don't count. */
export function hasRoomOn(
  store: Store,
  account: number,
  homekeeper_id: number,
  date: string,
  moving: number[] = [],
): boolean {
  const pro = findPro(store, account, homekeeper_id);
  if (!pro) return false;
  const limit = dailyLimit(store, account, pro.main_team_id);
  if (limit === Infinity) return true;
  // Doesn't count replaced work, which still exists while new work is offered.
  const theirs = jobsOfProOn(store, account, pro.id, date).filter(
    (job) => !moving.includes(job.id) && !bookingOf(store, account, job).is_replaced,
  );
  return theirs.length < limit;
}

/** The account's jobs that a pro has on this day. */
export const jobsOfProOn = (
  store: Store,
  account: number,
  homekeeper_id: number,
  date: string,
): Stored<Job>[] =>
  store
    .where(jobs, account, 'date', date)
    .filter((job) => !isCancelled(job))
    .filter((job) => sharesOf(store, account, job).some((share) => share.homekeeper_id === homekeeper_id));

import { now } from '../clock.ts';
import { addDays } from '../jobs/times.ts';
import { arrivalOf, departureOf, reservations, type Reservation } from '../records/reservation.ts';
import { sources } from '../records/source.ts';
import type { Store, Stored } from '../store.ts';

type Stay = Stored<Reservation>;

/** Somebody who is at a home between two times, "yyyy-MM-ddTHH:mm" there. */
export interface Guest {
  comes: string;
  leaves: string;
  /** All entries that tell of them. */
  stays: Stay[];
}

/** An entry, with the days on which the guest whom it tells comes and leaves. */
interface Entry {
  stay: Stay;
  first: string;
  last: string;
}

/**
 * Who is at a home when: one guest for each day on which somebody comes, in that order. With one calendar this is the list of
 * its stays. Where several tell a guest differently, what was told first holds, unless it runs past the next arrival or the
 * host has entered a longer stay.
 * `cleaned` are the days for which a pro has agreed to clean.
 */
export function guestsAt(store: Store, account: number, address_id: number, cleaned: string[]): Guest[] {
  const stays = store
    .where(reservations, account, 'address_id', address_id)
    .filter(({ status }) => status !== 'inactive');
  const active = stays.filter(isActive);
  const changes = [...active.map((stay) => stay.check_in_date), ...cleaned];
  const entries = stays.map((stay) =>
    isActive(stay) ? withoutOthers(store, account, stay, active, cleaned) : untilChange(stay, changes),
  );
  const coming = Map.groupBy(entries, ({ first }) => first);
  const leaving = Map.groupBy(entries, ({ last }) => last);
  const days = [...coming.keys()].sort();
  return days.map((day, index) => {
    const all = coming.get(day) ?? [];
    const sites = new Set(all.flatMap(({ stay }) => (isActive(stay) ? stay.source_id : [])));
    // Some sites end a stay and tell it anew when its guest stays longer.
    const told = all.filter(({ stay }) => isActive(stay) || !sites.has(stay.source_id));
    const next = days[index + 1] ?? '9999';
    // What a site tells, the host cannot change. That somebody stays longer, they enter beside it.
    const [first = told[0], ...others] = told.filter(({ last }) => last <= next);
    const entered = others.filter(({ stay }) => !stay.source_id);
    const end = latest([first, ...entered].map((entry) => entry?.last ?? day));
    return {
      comes: earliest(told.map(({ stay }) => arrivalOf({ ...stay, check_in_date: day }))),
      // Nobody is sent to clean before the last hour that is told for a day.
      leaves: latest(
        (leaving.get(end) ?? []).map(({ stay }) => departureOf({ ...stay, check_out_date: end })),
      ),
      stays: all.map(({ stay }) => stay),
    };
  });
}

const isActive = ({ status }: Stay): boolean => status === 'active';
const earliest = (times: string[]): string => times.reduce((a, b) => (b < a ? b : a));
const latest = (times: string[]): string => times.reduce((a, b) => (b > a ? b : a));

/** Who has left early is gone when the next guest comes, or the pro who cleans after them. */
function untilChange(stay: Stay, changes: string[]): Entry {
  const { check_in_date: first, check_out_date: last } = stay;
  return { stay, first, last: earliest([last, ...changes.filter((day) => day > first)]) };
}

/** For so many days before or after a guest a site may take nobody, and tell these as part of the stay. */
const longestPause = 2;

/** Whether there is time for another guest between two days. */
const isApart = (from: string, until: string): boolean => addDays(from, longestPause) < until;

/**
 * Some sites tell guests who follow each other as one. The entry is then of the guest whom no other source tells, if there is
 * one: who comes after the first of them, once all have had time to hear of a change, or leaves before the last.
 */
function withoutOthers(store: Store, account: number, stay: Stay, all: Stay[], cleaned: string[]): Entry {
  const { source_id, check_in_date, check_out_date } = stay;
  let [first, last] = [check_in_date, check_out_date];
  // Who comes during a stay and leaves after it is no part of it, unless a pro has agreed to clean between the two: then
  // somebody stays longer. Of who came before it a site may tell only the days to come, but not the host.
  const isCrossed = ({ source_id: site, check_in_date: comes, check_out_date: leaves }: Stay) =>
    first < comes ? last < leaves && !cleaned.includes(comes) : !site && comes < first && leaves < last;
  if (source_id && isApart(first, last)) {
    const others = all
      .filter(
        (entry) =>
          entry.source_id !== source_id && entry.check_in_date < last && first < entry.check_out_date,
      )
      .filter((entry) => !isCrossed(entry))
      .sort((a, b) => a.check_in_date.localeCompare(b.check_in_date));
    for (const entry of others.toReversed())
      if (!isApart(entry.check_out_date, last)) last = earliest([last, entry.check_in_date]);
    if (isKnown(store, account, [stay, ...others]))
      for (const entry of others)
        if (!isApart(first, entry.check_in_date)) first = latest([first, entry.check_out_date]);
  }
  return isApart(first, last) ? { stay, first, last } : { stay, first: check_in_date, last: check_out_date };
}

/** Whether each source was read a day after these were told: by then its site has heard of them. */
function isKnown(store: Store, account: number, stays: Stay[]): boolean {
  const readings = stays.map(
    ({ source_id }) => (source_id && store.get(sources, account, source_id)?.last_sync_at) || now(),
  );
  const dayBefore = new Date(Date.parse(earliest(readings)) - 86_400_000).toISOString();
  return stays.every(({ dates_changed_at }) => dates_changed_at < dayBefore);
}

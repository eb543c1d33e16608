import { now } from '../clock.ts';
import { addDays } from '../jobs/times.ts';
import { arrivalOf, departureOf, reservations, type Reservation } from '../records/reservation.ts';
import { sources } from '../records/source.ts';
import type { Store, Stored } from '../store.ts';

type Stay = Stored<Reservation>;

/** A guest at a property, with arrival and departure as "yyyy-MM-ddTHH:mm" there. */
export interface Guest {
  comes: string;
  leaves: string;
  /** All entries for this guest. */
  stays: Stay[];
}

/** An entry with the days on which its guest arrives and leaves. The entry's own dates may differ. */
interface Entry {
  stay: Stay;
  first: string;
  last: string;
}

/**
 * The guests at a property, one for each day of arrival, the earliest first. With one calendar, these are its stays. If
 * several calendars report a guest differently, the first report counts, unless it goes beyond the next arrival or the
 * host has entered a longer stay. `cleaned` are the days for which a pro has agreed to clean.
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
    // Ignores ended stays if their site reports a new one: the guest stays longer.
    const told = all.filter(({ stay }) => isActive(stay) || !sites.has(stay.source_id));
    const next = days[index + 1] ?? '9999';
    // A stay that the host has entered can prolong a site's stay, which the host can't change.
    const [first = told[0], ...others] = told.filter(({ last }) => last <= next);
    const entered = others.filter(({ stay }) => !stay.source_id);
    const end = latest([first, ...entered].map((entry) => entry?.last ?? day));
    return {
      comes: earliest(told.map(({ stay }) => arrivalOf({ ...stay, check_in_date: day }))),
      // The latest hour that any entry reports, so that no pro comes too early.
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

/** The entry of a guest who left early. It ends when the next guest arrives, or when a pro cleans. */
function untilChange(stay: Stay, changes: string[]): Entry {
  const { check_in_date: first, check_out_date: last } = stay;
  return { stay, first, last: earliest([last, ...changes.filter((day) => day > first)]) };
}

/** A site may block up to so many days before or after a guest, and report them as part of the stay. */
const longestPause = 2;

/** Whether there is time for another guest between two days. */
const isApart = (from: string, until: string): boolean => addDays(from, longestPause) < until;

/**
 * Some sites report consecutive guests as one entry. Such an entry then stands for the guest whom no other source
 * reports, if there is one. This guest arrives when the one before them leaves, and leaves when the next one arrives.
 * The guest before them only counts once all sources have had time to report a change.
 */
function withoutOthers(store: Store, account: number, stay: Stay, all: Stay[], cleaned: string[]): Entry {
  const { source_id, check_in_date, check_out_date } = stay;
  let [first, last] = [check_in_date, check_out_date];
  // A guest who arrives during a stay and leaves after it is not part of it, unless a pro has agreed to clean on the
  // day of arrival: then the earlier guest has left, and somebody stays longer. A guest who arrived before the stay can
  // be part of it, because a site may only report the remaining days. But if the host has entered this guest, and they
  // leave before the stay ends, they are another guest.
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

/** Whether each source was read a day or more after these stays changed. By then, its site knows them. */
function isKnown(store: Store, account: number, stays: Stay[]): boolean {
  const readings = stays.map(
    ({ source_id }) => (source_id && store.get(sources, account, source_id)?.last_sync_at) || now(),
  );
  const dayBefore = new Date(Date.parse(earliest(readings)) - 86_400_000).toISOString();
  return stays.every(({ dates_changed_at }) => dates_changed_at < dayBefore);
}

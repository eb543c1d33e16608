import type { AcceptanceEstimate } from '../../src/models/acceptance-estimate.ts';
import type { Window } from '../records/booking.ts';
import { isInUse, proPriorities } from '../records/pro-priority.ts';
import type { Session } from '../session.ts';
import { Marketplace, minuteNowAt } from './marketplace.ts';
import { spanOf, type Subject } from './requested.ts';

/** Rises from 0 towards 1, and is halfway there at `half`. */
const approach = (value: number, half: number): number => Math.max(0, value) / (Math.max(0, value) + half);

/** How likely it is that a pro takes a job request, and what would make it more likely. */
export function estimate(session: Session, subject: Subject, window: Window): AcceptanceEstimate {
  const { property, service } = subject;
  const [from, end] = spanOf(window);
  // A window of a single moment is the job's start.
  const to = end === from ? from + service.duration_in_minutes : end;
  const now = minuteNowAt(property);
  const spareHours = (to - Math.max(from, now) - service.duration_in_minutes) / 60;
  const hoursAhead = (from - now) / 60;

  const market = new Marketplace(session, subject);
  const willing = market.pros.filter((pro) => market.takesPrice(pro));
  const own = session
    .at(property.id, proPriorities)
    .filter(
      (place) => place.service_type_id === service.category.id && place.homekeeper_id && isInUse(place),
    );
  const pros = new Set([...willing, ...own].map((pro) => pro.homekeeper_id)).size;

  const chance =
    (0.55 + 0.45 * approach(spareHours, 3)) * (0.55 + 0.45 * approach(hoursAhead, 16)) * (1 - 0.4 ** pros);
  const advice: [applies: boolean, factor: string][] = [
    [spareHours < 0, 'Choose a window that is long enough for the job.'],
    [spareHours >= 0 && spareHours < 8, 'Give pros a wider window.'],
    [hoursAhead < 48, 'Request the job further in advance.'],
    [willing.length * 2 < market.pros.length, 'Raise your price for this service.'],
    [pros < 3, 'Add more pros to this property.'],
  ];
  return {
    acceptance_probability: spareHours < 0 ? 0 : Math.round(100 * chance),
    factors: advice.filter(([applies]) => applies).map(([, factor]) => ({ factor })),
  };
}

import type { Address } from '~/models/address';
import {
  beachBungalow,
  cityView,
  cozyCottage,
  desertOasis,
  luxuryVilla,
  modernApartment,
  mountainRetreat,
  secludedCabin,
} from './demo-properties';

/** A stay at a rental. Its days count from today. */
export interface DemoStay {
  id: number;
  property: Address;
  arrival: number;
  departure: number;
  guests: number;
}

type Rhythm = [
  property: Address,
  /** The day on which the first stay begins. After the last one, they repeat. */
  arrival: number,
  ...stays: [nights: number, emptyDays: number, guests: number][],
];

const RHYTHMS: Rhythm[] = [
  [cityView, 0, [4, 0, 4], [3, 1, 2], [5, 0, 2]],
  [mountainRetreat, 0, [5, 0, 6], [3, 0, 4], [4, 1, 5]],
  [beachBungalow, 0, [3, 0, 3], [6, 1, 2], [4, 0, 3]],
  [cozyCottage, -1, [3, 1, 2], [4, 0, 2], [5, 0, 3]],
  [luxuryVilla, 1, [6, 0, 9], [4, 2, 8]],
  [desertOasis, -1, [5, 1, 3], [3, 0, 4], [4, 0, 2]],
  [secludedCabin, 1, [4, 2, 2], [6, 1, 2]],
  [modernApartment, -2, [3, 0, 1], [5, 1, 2], [2, 0, 1]],
];

/** Includes the stays whose guests arrive or leave on this day. */
export function staysOn(day: number): DemoStay[] {
  return RHYTHMS.flatMap(([property, first, ...stays]) => {
    const length = stays.reduce((sum, [nights, emptyDays]) => sum + nights + emptyDays, 0);
    // Begins with the round before, since its last guests may leave on this day.
    let arrival = first + (Math.floor((day - first) / length) - 1) * length;
    return [...stays, ...stays]
      .map(([nights, emptyDays, guests]) => {
        const id = property.id * 1000 + arrival + 500;
        const stay = { id, property, arrival, departure: arrival + nights, guests };
        arrival = stay.departure + emptyDays;
        return stay;
      })
      .filter((stay) => stay.arrival <= day && day <= stay.departure);
  });
}

import { z } from 'zod';
import { customFields, id } from '../http.ts';
import { clock, day } from '../query.ts';
import { hasSameDates, type Reservation } from '../records/reservation.ts';
import type { Stored } from '../store.ts';
import type { NewStay } from './stays.ts';

const wholeNumber = 'Please enter guests and pets as whole numbers.';
const count = z.int(wholeNumber).min(0, 'The number of guests or pets cannot be negative.').nullish();

/** What a person can enter for a stay. Nearly every field is also a column of the reservations' file. */
export const stayFields = z.object({
  address_id: id,
  check_in_date: day,
  check_out_date: day,
  check_in_time: clock.nullish(),
  check_out_time: clock.nullish(),
  total_guests: count,
  total_adults: count,
  total_children: count,
  total_infants: count,
  total_pets: count,
  custom_fields: customFields,
});

/** What is wrong with a stay that is entered by hand: its times are impossible, or the property already has it. */
export function faultOf(
  stay: NewStay & { id?: number },
  ofProperty: readonly Stored<Reservation>[],
): string | undefined {
  const { check_in_date: from, check_out_date: until, check_in_time, check_out_time } = stay;
  if (`${until}T${check_out_time ?? '24:00'}` <= `${from}T${check_in_time ?? ''}`) {
    return 'The check-out must be after the check-in.';
  }
  const others = ofProperty.filter((other) => other.id !== stay.id && other.status === 'active');
  // Whether the host prolongs a stay that they have entered. A site may have reported this already.
  const isExtended = others.some(
    (other) => !other.source_id && other.check_in_date === from && other.check_out_date < until,
  );
  const isThere = others.some((other) => hasSameDates(other, stay) && !(isExtended && other.source_id));
  return isThere ? 'This property already has a reservation for these dates.' : undefined;
}

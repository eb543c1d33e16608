import type { BackEnd } from '../http.ts';
import { addresses } from '../records/address.ts';
import { reservations, type Reservation } from '../records/reservation.ts';
import type { Stored } from '../store.ts';

type NewReservation = Pick<Reservation, 'address_id' | 'check_in_date' | 'check_out_date'> &
  Partial<Reservation>;

/** A guest books a stay, and the property's calendar feed brings it in. */
export function addReservation(
  { store }: BackEnd,
  account: number,
  stay: NewReservation,
): Stored<Reservation> {
  const { address_id, check_in_date, check_out_date } = stay;
  if (!store.get(addresses, account, address_id))
    throw new Error(`Account ${account} has no property ${address_id}.`);
  if (check_out_date < check_in_date) throw new Error('A stay cannot end before it begins.');
  return store.create(reservations, account, {
    check_in_time: '16:00',
    check_out_time: '11:00',
    total_guests: null,
    total_adults: null,
    total_children: null,
    total_infants: null,
    total_pets: null,
    status: 'active',
    source_type_name: 'iCal',
    source_data: { summary: 'Reserved', check_in_date, check_out_date },
    custom_fields: {},
    automatic_booking: {},
    ...stay,
  });
}

import { fail, type BackEnd } from '../http.ts';
import { departureOf, reservations, type Reservation } from '../records/reservation.ts';
import { sources } from '../records/source.ts';
import { merge, type Change, type Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';

// Every change of a stay goes through here. Whoever calls these runs `autoSchedule` once all changes are made.

export type NewStay = Pick<Reservation, 'address_id' | 'check_in_date' | 'check_out_date'> &
  Change<Reservation>;

/** A stay as others get to see it. */
export function showStay(stay: Stored<Reservation>) {
  return {
    ...stay,
    state: stay.status === 'active' ? 'active' : 'inactive',
    guest_reservation_source_type: { name: stay.source_type_name },
    gap: undefined,
    mapped_keys: undefined,
  };
}

export function addStay(backEnd: BackEnd, account: number, given: NewStay): Stored<Reservation> {
  const { address_id, check_in_date, check_out_date } = given;
  const stay = merge<Omit<Reservation, 'gap'>>(
    {
      address_id,
      check_in_date,
      check_out_date,
      check_in_time: null,
      check_out_time: null,
      total_guests: null,
      total_adults: null,
      total_children: null,
      total_infants: null,
      total_pets: null,
      status: 'active',
      source_id: null,
      external_id: null,
      source_type_name: 'Add Manually',
      source_data: null,
      custom_fields: {},
      mapped_keys: [],
      automatic_booking: {},
    },
    given,
  );
  const gap = { from: departureOf(stay), until: null };
  const added = backEnd.store.create(reservations, account, { ...stay, gap });
  announce(backEnd, account, 'reservation.created', showStay(added));
  return added;
}

/** What a host would call a change. */
const facts = (stay: Reservation): string =>
  JSON.stringify([
    stay.address_id,
    stay.status,
    stay.custom_fields,
    stay.check_in_date,
    stay.check_in_time,
    stay.check_out_date,
    stay.check_out_time,
    stay.total_guests,
    stay.total_adults,
    stay.total_children,
    stay.total_infants,
    stay.total_pets,
  ]);

/** Tells whether anything is different now. */
export function changeStay(
  backEnd: BackEnd,
  account: number,
  stay: Stored<Reservation>,
  change: Change<Reservation>,
): boolean {
  const changed =
    backEnd.store.update(reservations, account, stay.id, change) ??
    fail(404, 'This record does not exist any more.');
  if (facts(changed) === facts(stay)) return false;
  const hasEnded = stay.status === 'active' && changed.status !== 'active';
  announce(backEnd, account, hasEnded ? 'reservation.cancelled' : 'reservation.updated', showStay(changed));
  return true;
}

/** One that a source tells stays away, also after the next sync. */
export function removeStay(backEnd: BackEnd, account: number, stay: Stored<Reservation>): void {
  const { store } = backEnd;
  store.remove(reservations, account, stay.id);
  const { address_id, external_id } = stay;
  const source = store.get(sources, account, stay.source_id ?? 0);
  if (source && external_id) {
    const deleted_stays = [...(source.deleted_stays ?? []), { address_id, external_id }];
    store.update(sources, account, source.id, { deleted_stays });
  }
  if (stay.status === 'active') {
    announce(backEnd, account, 'reservation.cancelled', showStay({ ...stay, status: 'inactive' }));
  }
}

import type { BackEnd } from '../../backend/http.ts';
import { guestAsksForUpsell } from '../../backend/outside/guests.ts';
import { reservations } from '../../backend/records/reservation.ts';

/** Early check-ins, each for another stay. They are newer than those of the samples. */
export function addManyUpsells(backEnd: BackEnd, account: number, count: number): void {
  for (const { id } of backEnd.store.list(reservations, account).slice(0, count))
    guestAsksForUpsell(backEnd, account, { reservation_id: id, kind: 'early_checkin' });
}
